"""The virtual cameras of a world, by the names under which the game looks for them."""
import math

FOLLOWING = [
    "career", "college", "college2", "teenage", "staysingle", "marriage", "marriage2", "youngadult", "investment",
    "family", "adult", "continuezovu", "onlinecourse", "midlife", "safe", "risky", "old",
]  # fmt: skip
FORKS = [
    ("Career", "College"), ("StaySingle", "Marriage"), ("Investment", "Family"), ("ContinueZovu", "OnlineCourse"),
    ("Safe", "Risky"),
]  # fmt: skip


def look(at, target):
    """The turn of a camera that sees a point in the middle of its picture."""
    x, y, z = (b - a for a, b in zip(at, target))
    return [round(-math.degrees(math.atan2(y, math.hypot(x, z))), 2), round(math.degrees(math.atan2(x, z)), 2), 0]


def still(name, at, target, view=50):
    return {
        "name": "vcam_" + name,
        "position": [round(c, 2) for c in at],
        "rotation": look(at, target),
        "VirtualCamera": {"fieldOfView": view},
    }


def following(name, dummy, body, offset, look_offset=(0, 1.5, 0), damping=0.5):
    return {
        "name": "vcam_" + name,
        "position": [0, 30, 0],
        "VirtualCamera": {
            "body": body, "follow": dummy, "offset": offset, "lookAt": dummy,
            "lookOffset": list(look_offset), "damping": damping,
        },
    }  # fmt: skip


def in_front(place, aside=0.35):
    """Where to stand to see the whole front of a building, a little from one side."""
    turn, away = math.radians(place.turn) + aside, max(21, place.height * 1.2 + 9)
    x, z = place.x + math.sin(turn) * away, place.z + math.cos(turn) * away
    return (x, place.y + 3 + place.height * 0.55, z), (place.x, place.y + place.height * 0.45, place.z)


def make(dummy, track, places, houses):
    start, end = track.start, track.at("Old", track.length("Old") - 1)
    spinner = places["Spinner"]
    lineup = (start.x - 54, start.y + 4.4, start.z)
    cameras = [
        still("start", lineup, (start.x - 34, start.y + 2.3, start.z), 35),
        still("spinner", (spinner.x, spinner.y + 13, spinner.z + 8), (spinner.x, spinner.y, spinner.z - 0.6)),
        still("map", (-22, 345, -352), (-22, 0, -26)),
        still("bank", *in_front(places["Bank"])),
        still("wedding", *in_front(places["Church"])),
        still("graduation", *in_front(places["School"])),
        still("end", (end.x + 21, end.y + 9, end.z - 19), (end.x - 4, end.y + 2.5, end.z)),
        still("pension", *in_front(places["PensionHome"])),
        still("bucket_list", *in_front(places["BucketList"], -0.5)),
        following("vehicle", dummy, "Behind", [0, 7.2, -13.5], (0, 2.6, 0), 0.35),
        following("vehicle_intro", dummy, "Behind", [5.5, 4.2, 9.5], (0, 1.8, 0), 0.3),
        following("vehicle_swap", dummy, "Behind", [-8, 4.5, 7], (0, 1.8, 0), 0.3),
        following("mapzoom", dummy, "Offset", [0, 74, -42], (0, 0, 4)),
    ]
    for i, name in enumerate(FOLLOWING):
        cameras.append(following(name, dummy, "Offset", [(-8, 1, 8)[i % 3], 11 + i % 2 * 2, -20], (0, 2, 0), 0.6))
    for pair in FORKS:
        spot = track.at(pair[0], 0) if pair[0] != "Career" else start
        back, up = {"Career": (6, 20), "Safe": (58, 42)}.get(pair[0], (24, 21))  # past the gate; over the mountain
        behind, ahead = spot.aside(0, -back), spot.aside(0, 30)
        cameras.append(
            still("fork_" + "_".join(pair).lower(), (behind[0], spot.y + up, behind[1]), (ahead[0], spot.y, ahead[1]))
        )
    cameras += [still("house_" + name, *in_front(places[name])) for name in houses]
    return cameras
