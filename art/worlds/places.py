"""Puts everything that people built in its place, and remembers where there is no room left."""
import json
import math
import re

import cameras
import gltf
import mountain
import numpy as np
import plants
import squares
from land import Land
from scene import Place, facing
from track import CONTENT, Track

NEVER_NEAR = 33  # metres from the road


class Site:
    def __init__(self, code):
        self.code, self.folder = code, CONTENT / "worlds" / code
        text = (self.folder / "plan.json").read_text()
        self.plan = json.loads(re.sub(r"^\s*//.*$", "", text, flags=re.M))
        self.track = Track(code)
        self.land = Land(self.plan, self.track)
        self.ground = plants.Ground(self.land)
        self.places, self.things, self.floating = {}, {}, []

    def build(self):
        for entry in self.plan["places"]:
            self.places[entry["name"]] = self.place(entry)
        self.pave_squares()
        for street in self.plan["streets"]:
            self.build_street(street)
        for lane in self.plan["lanes"]:
            self.build_lane(lane)
        self.stand_loose_things()
        self.light_streets()
        self.build_quays()
        self.build_fences()
        self.line_road()
        self.hang_clouds()
        self.cover_fork()
        self.people = self.invite_people()
        self.keep_views()

    def put(self, model, place):
        """Stands a thing in the land. Where no camera comes near, its simple version is enough."""
        isRemote = float(self.land.sample(self.land.road, place.x, place.z)) > NEVER_NEAR
        if isRemote and (CONTENT / "models" / (model + "_far.glb")).exists():
            model += "_far"
        self.things.setdefault(model, []).append(place)

    def place(self, entry):
        """Finds a building's place and makes room for it."""
        size = entry.get("size", 1)
        if "by" in entry:
            section, tile = entry["by"].split()
            spot = self.track.at(section, float(tile))
            x, z = spot.aside(entry["right"])
            turn = facing((spot.x - x, spot.z - z))
        else:
            (x, z), turn = entry["at"], entry["turn"]
        reach = entry.get("square", 5.5 * size)
        if float(self.land.sample(self.land.road, x, z)) < 6 + 3.5 * size:
            print(f"{entry} stands on the road")
        isAshore = float(self.land.sample(self.land.coast, x, z)) > 3
        y = self.land.level(x, z, reach) if isAshore else self.land.height_at(x, z)
        self.ground.take(x, z, reach + 1)
        height = gltf.height(CONTENT / "models" / f"{entry['model']}.glb") * size if "model" in entry else 0
        return Place(x, y, z, turn, size, height)

    def pave_squares(self):
        paved = []
        for x, z, size in self.plan["squares"]:
            y = self.land.level(x, z, size)
            self.ground.take(x, z, size)
            paved.append((x, y + 0.07, z, size))
        squares.write(self.folder / "squares.glb", paved)

    def build_street(self, street):
        tile, i, size = street["from"], 0, street["size"]
        while tile < street["to"]:
            model = street["models"][i % len(street["models"])]
            width = (12 if model.startswith("house") else 7) * size + street["gap"]
            entry = {
                "by": f"{street['by']} {tile + width / 42}",
                "right": street["right"],
                "size": size,
                "square": width * 0.45,
            }
            spot = self.track.at(street["by"], tile + width / 42).aside(street["right"])
            if self.ground.is_free(*spot, width * 0.4):
                self.put(model, self.place(entry))
            tile += width / 21
            i += 1

    def build_lane(self, lane):
        """A quiet street with houses on both sides, away from the track."""
        (ax, az), (bx, bz) = lane["line"]
        length = math.hypot(bx - ax, bz - az)
        ux, uz = (bx - ax) / length, (bz - az) / length
        count = int(length / lane["room"])
        for i in range(count):
            for side in (-1, 1):
                along, away = (i + 0.5) * length / count, side * lane["away"]
                x, z = ax + ux * along + uz * away, az + uz * along - ux * away
                model = lane["models"][(2 * i + (side > 0)) % len(lane["models"])]
                turn = facing((-uz * side, ux * side))
                if self.ground.is_free(x, z, 6 * lane["size"]):
                    self.put(model, self.place({"at": [x, z], "turn": turn, "size": lane["size"]}))

    def stand_loose_things(self):
        for model, places in self.plan["things"].items():
            floats = model.startswith(("boat", "ferry", "buoy", "duck"))
            for x, z, turn, *size in places:
                size = size[0] if size else 1.6 if model.startswith(("boat", "ferry")) else 1.2
                isBig = model.startswith(("mountain", "hill"))
                place = Place(x, self.land.height_at(x, z) - (4 * size if isBig else 0), z, turn, size)
                self.floating.append((model, place)) if floats else self.put(model, place)
                self.ground.take(x, z, 30 * size if isBig else 2.5)

    def light_streets(self):
        for row in self.plan["lamps"]:
            for i, tile in enumerate(np.arange(row["from"], row["to"], 0.75)):
                spot = self.track.at(row["by"], float(tile))
                x, z = spot.aside(7.6 if i % 2 else -7.6)
                if float(self.land.sample(self.land.road, x, z)) < 7.2:
                    continue
                self.put("lamp", Place(x, self.land.height_at(x, z), z, facing((spot.x - x, spot.z - z)), 1.25))
                self.ground.take(x, z, 1)

    def invite_people(self):
        """Some stand about; cutscenes borrow them."""
        people = []
        for i, (x, z, turn) in enumerate(self.plan["people"]):
            self.ground.take(x, z, 1)
            look = {
                "model": f"townsfolk_{'abcdef'[i % 6]}",
                "places": [[0, 0, 0, 0, 1.15]],
                "detailDistance": 60,
                "farthest": 170,
            }
            people.append(Place(x, self.land.height_at(x, z) + 0.05, z, turn).entry(f"Townsfolk{i}", Scenery=look))
        return people

    def hang_clouds(self):
        random = np.random.default_rng(self.plan["seed"] + 2)
        for i in range(self.plan["clouds"]):
            angle, away = i * 2.4 + random.uniform(-0.5, 0.5), random.uniform(420, 900)
            place = Place(
                math.sin(angle) * away, random.uniform(85, 170), math.cos(angle) * away, random.uniform(0, 360), 0
            )
            place.size = away * random.uniform(0.014, 0.024)
            self.put(f"cloud_{'abc'[i % 3]}", place)

    def build_fences(self):
        """A piece of fence every so often along each line."""
        for fence in self.plan["fences"]:
            for (ax, az), (bx, bz) in zip(fence["line"], fence["line"][1:]):
                length, size = math.hypot(bx - ax, bz - az), fence.get("size", 1.2)
                count = max(1, round(length / (fence["piece"] * size)))
                turn = facing((-(bz - az), bx - ax))
                for i in range(count):
                    t = (i + 0.5) / count
                    x, z = ax + (bx - ax) * t, az + (bz - az) * t
                    if float(self.land.sample(self.land.road, x, z)) > 8:
                        self.put(fence["model"], Place(x, self.land.height_at(x, z) - 0.05, z, turn, size))
                        self.ground.take(x, z, 1.5)

    def line_road(self):
        """Hedges, fences and walls beside the track."""
        for border in self.plan["borders"]:
            tile, size = border["from"], border.get("size", 1.3)
            while tile < border["to"]:
                spot = self.track.at(border["by"], tile)
                x, z = spot.aside(border["right"])
                if float(self.land.sample(self.land.road, x, z)) > 7.5 and self.ground.is_free(x, z, 1):
                    turn = facing(spot.forward) + 90
                    self.put(border["model"], Place(x, self.land.height_at(x, z) - 0.05, z, turn, size))
                    self.ground.take(x, z, 1.2)
                tile += border["piece"] * size / 21

    def cover_fork(self):
        """The mountain top over the last fork, with a tunnel mouth where each road meets its foot."""
        fork = self.track.at("Safe", 0)
        self.mountain = Place(fork.x, fork.y - 1, fork.z, 0)
        self.ground.take(fork.x, fork.z, 34)
        triangles = list(gltf.read_triangles(CONTENT / "models" / "mountaintop.glb"))
        corners = np.concatenate(triangles)
        for section, tile, step in (
            ("Midlife", self.track.length("Midlife") - 1, -0.02),
            ("Safe", 0, 0.02),
            ("Risky", 0, 0.02),
        ):
            spot = self.track.at(section, tile)
            while math.hypot(spot.x - fork.x, spot.z - fork.z) < mountain.foot(corners, self.angle(fork, spot)) + 0.5:
                tile += step
                spot = self.track.at(section, tile)
            inner = self.track.at(section, tile - math.copysign(0.55, step))  # the tunnel is straight, the road not
            turn = facing((spot.x - inner.x, spot.z - inner.z))
            self.put("tunnel", Place(spot.x, spot.y - 0.1, spot.z, turn, 1.05))
            opening = spot.x - self.mountain.x, spot.y - self.mountain.y, spot.z - self.mountain.z
            triangles = mountain.cut(triangles, opening, math.radians(turn))
        mountain.write(triangles, self.folder / "mountaintop.glb")

    @staticmethod
    def angle(a, b):
        return math.atan2(b.x - a.x, b.z - a.z)

    def build_quays(self):
        for quay in self.plan["land"]["quays"]:
            (x, z), length = quay["at"], quay["length"]
            count = round(length / 9.6)
            for i in range(count):
                self.put("quay", Place(x + (i + 0.5 - count / 2) * length / count, 0, z, 180, 1.2))

    def keep_views(self):
        """Nothing grows between a still camera and what it looks at."""
        self.cameras = cameras.make("VehicleDummy", self.track, self.places, self.houses())
        for camera in self.cameras:
            if "body" in camera["VirtualCamera"] or camera["name"] == "vcam_map":
                continue
            x, y, z = camera["position"]
            turn = math.radians(camera["rotation"][1])
            for step in range(0, 31, 3):
                self.ground.take(x + math.sin(turn) * step, z + math.cos(turn) * step, 1.5 + step * 0.34)

    def houses(self):
        return [name for name in self.places if re.fullmatch(r"ph\d\d", name)]
