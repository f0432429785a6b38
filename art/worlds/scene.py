"""Puts the scene of a world together, with everything that the game looks for in it."""
import json
import math

import cameras
from land import FLAT


class Place:
    def __init__(self, x, y, z, turn, size=1.0, height=0.0):
        self.x, self.y, self.z, self.turn, self.size, self.height = x, y, z, turn, size, height

    def entry(self, name, **more):
        entry = {"name": name, "position": [round(self.x, 2), round(self.y, 2), round(self.z, 2)]}
        if self.turn % 360:
            entry["rotation"] = [0, round(self.turn % 360, 1), 0]
        return {**entry, **more}


def facing(forward):
    return math.degrees(math.atan2(forward[0], forward[1]))


def group(name, *children, **more):
    return {"name": name, **more, "children": list(children)}


def scenery(model, places, **more):
    rounded = [[round(c, 2) for c in (p.x, p.y, p.z, p.turn % 360, p.size)] for p in places]
    return {"name": model, "Scenery": {"model": model, "places": rounded, **more}}


def locators(track, ground_height):
    """Where vehicles start, and where the pegs stand when the players line up."""
    start = track.start
    turn = facing(start.forward)
    seats = []
    for i in range(4):  # two lanes, two rows
        x, z = start.aside(2.4 if i % 2 == 0 else -2.4, 4.5 if i < 2 else -4.5)
        seats.append(Place(x, start.y, z, turn).entry(str(i)))
    orders = []
    for count in (2, 3, 4):
        pegs = []
        for i in range(count):
            x, z = start.aside((i - (count - 1) / 2) * 3, -35)
            pegs.append(Place(x, ground_height, z, turn + 180).entry(str(i)))
        orders.append(group(f"OrderOfPlay{count}", *pegs))
    return group("Locators", group("Player", group("Start", *seats), *orders))


def cutscenes(stage, houses, cast):
    """Each shows its place for two seconds, until the presentations fill them."""
    names = ["intro", "graduation", "marriage", "baby", "pet", "pension", "bucketlist"]
    names += ["buyhouse_" + house for house in houses]
    roots = []
    for name in names:
        camera = {
            "name": "Camera", "active": False, "position": [0, 4, 11], "rotation": [12, 180, 0],
            "VirtualCamera": {"rank": 100, "fieldOfView": 45},
        }  # fmt: skip
        timeline = {
            "name": "Timeline",
            "Timeline": {
                "duration": 2, "shown": [{"start": 0, "end": 2, "target": "Camera"}],
                "clips": [{"start": 0, "target": "Camera", "clip": "CutsceneDrift"}],
            },
            "children": [camera],
        }  # fmt: skip
        roots.append(cast.get(name, stage).entry("cutscene_" + name, active=False, children=[timeline]))
    actors = [(f"Player{i}", (i - 1.5) * 2.2 if i else 0, 0 if i == 0 else -2.6) for i in range(4)]
    actors += [("Spouse", 1.8, 0), ("FamilyMember", -1.8, 0.4)]
    actors += [(f"Extra{i}", (i - 2.5) * 2.4, -5) for i in range(6)]
    places = [Place(x, 0, z, 0).entry(name) for name, x, z in actors]
    return group("CutsceneDirector", stage.entry("Actors", children=places), *roots)


def confetti(name, at, **more):
    return {
        "name": name, "position": at, "active": False,
        "ParticleSystem": {
            "playOnStart": False, "lifetime": [2.5, 4], "size": [0.12, 0.24], "spin": [-300, 300], "flutter": True,
            "gravity": [0, -3, 0], "drag": 1.2, "colors": ["#F4675C", "#FFC73A", "#2F8FD8", "#62B546", "#EE7399"],
            "fade": [[0, 1], [0.8, 1], [1, 0]], **more,
        },
    }  # fmt: skip


def spotlights(track):
    x, z = track.start.aside(0, -29)
    place = Place(x, track.start.y, z, facing(track.start.forward))
    backdrop = {
        "name": "Background", "position": [0, 3, 0], "scale": [40, 8, 1],
        "MeshRenderer": {"mesh": "models/backdrop.glb#backdrop", "materials": ["Backdrop"], "castsShadow": False},
    }  # fmt: skip
    burst = {"burst": 70, "rate": 0, "duration": 0.2, "speed": [6, 11], "shape": "Cone", "angle": 32}
    drop = {"rate": 45, "duration": 3, "speed": [0, 1], "shape": "Box", "shapeSize": [7, 0.2, 2]}
    return place.entry(
        "Spotlights",
        active=False,
        children=[
            backdrop,
            confetti("ConfettiBurst", [0, 0.5, -7], **burst),
            confetti("ConfettiBurstBack", [0, 0.5, -2], **burst),
            confetti("ConfettiDrop", [0, 8, -5], **drop),
        ],
    )


def write(file, roots):
    """One line for each object down to the third level: changes stay readable."""

    def dump(entry, depth):
        children = entry.get("children")
        if depth > 2 or not children:
            return "    " * depth + json.dumps(entry, separators=(", ", ": "))
        head = json.dumps({k: v for k, v in entry.items() if k != "children"}, separators=(", ", ": "))[:-1]
        inner = ",\n".join(dump(child, depth + 1) for child in children)
        return "    " * depth + head + ', "children": [\n' + inner + "\n" + "    " * depth + "]}"

    file.parent.mkdir(exist_ok=True)
    file.write_text('{ "children": [\n' + ",\n".join(dump(root, 1) for root in roots) + "\n]}\n")
