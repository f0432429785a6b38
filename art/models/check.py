#!/usr/bin/env python3
"""Checks the models in content/models: names and places that the game looks up, triangles, and sizes.

Prints a line for each fault, then the totals; ends with 1 where there was a fault. With -v lists every model.
"""
import json
import pathlib
import struct
import sys

MODELS = pathlib.Path(__file__).resolve().parents[2] / "content" / "models"
WHEELS = ["fwl", "fwr", "bwl", "bwr"]
SPINNER = ["base", "ticker", "wheel", *(f"wheel/Tick{n}" for n in range(1, 11))]
HOUSES = [f"house_ph{n:02}" for n in range(1, 13)]
PLACES = [
    "school",
    "college",
    "workshop",
    "church",
    "bank",
    "pension_home",
    "lookout",
    "mountaintop",
    "lighthouse",
    "jetty",
    "spotlight",
    "backdrop",
    "confetti_square",
]
PEGS = [f"peg_{n}" for n in range(5)] + [
    "outfit_" + n
    for n in (
        "0",
        "1",
        "2",
        "3",
        "4",
        "5",
        "career",
        "college",
        "master",
        "wedding_blue",
        "wedding_pink",
        "wedding_purple",
    )
]
MATERIALS = {"mountaintop": "mountaintop_mat", "spotlight": "spotlight_mat", "backdrop": "backdrop_mat"}
# The most triangles by the start of the name; the first that fits counts.
BUDGETS = [
    ("Vehicle_", 5500),
    ("peg_", 2000),
    ("outfit_", 2000),
    ("townsfolk_", 900),
    ("spinner", 6500),
    ("house_", 3100),
    ("tree_palm", 300),
    ("tree_apple", 420),
    ("tree_", 270),
    ("", 3200),
]
ALL_BYTES = 12 << 20


class Model:
    def __init__(self, path):
        data = path.read_bytes()
        magic, version, length = struct.unpack_from("<4sII", data)
        size, kind = struct.unpack_from("<I4s", data, 12)
        if magic != b"glTF" or version != 2 or length != len(data) or kind != b"JSON":
            raise ValueError("is no .glb file")
        self.name, self.size = path.stem.removesuffix("_far"), len(data)
        self.label = path.stem
        self.text = json.loads(data[20 : 20 + size])
        self.paths = {}
        for root in self.text["scenes"][0]["nodes"]:
            self._walk(root, "")

    def _walk(self, index, path):
        node = self.text["nodes"][index]
        self.paths[path] = node
        for child in node.get("children", []):
            self._walk(child, f"{path}/{self.text['nodes'][child]['name']}".lstrip("/"))

    def triangles(self):
        return sum(
            self.text["accessors"][p["indices"]]["count"] // 3
            for m in self.text.get("meshes", [])
            for p in m["primitives"]
        )

    def materials(self, path):
        mesh = self.paths[path].get("mesh")
        return (
            []
            if mesh is None
            else [self.text["materials"][p["material"]]["name"] for p in self.text["meshes"][mesh]["primitives"]]
        )

    def place(self, path):
        """Where a part stands under the root, in the game's axes; no part on the way is turned or scaled."""
        place, names = [0, 0, 0], path.split("/")
        for k in range(len(names)):
            node = self.paths["/".join(names[: k + 1])]
            place = [a + b for a, b in zip(place, node.get("translation", [0, 0, 0]))]
        return [-place[0], place[1], place[2]]


def vehicle_faults(model):
    seats = int(model.name[-1])
    wanted = ["body", "body/chassis", "body/chassis/paint", *WHEELS]
    wanted += [f"body/chassis/p{n}/p{n}_locrot" for n in range(1, seats + 1)]
    missing = [path for path in wanted if path not in model.paths]
    if missing:
        return [f"lacks {', '.join(missing)}"]
    faults = []
    if f"body/chassis/p{seats + 1}" in model.paths:
        faults.append(f"has more than {seats} seats")
    if model.materials("body/chassis/paint") != ["vehicle_mat"]:
        faults.append("body/chassis/paint is not painted with vehicle_mat")
    if "translation" in model.paths["body"]:
        faults.append("body does not stand at the origin")
    for name in WHEELS:
        x, _, z = model.place(name)
        if (x < 0) != name.endswith("l") or (z > 0) != name.startswith("f"):
            faults.append(f"{name} is on the wrong side")
    if model.place("body/chassis/p1")[0] >= 0:
        faults.append("the driver does not sit on the left")
    return faults


def faults_of(model):
    faults = vehicle_faults(model) if model.name.startswith("Vehicle_") else []
    if model.name == "spinner":
        faults += [f"lacks {path}" for path in SPINNER if path not in model.paths]
    if model.name in MATERIALS and model.materials("") != [MATERIALS[model.name]]:
        faults.append(f"is not painted with {MATERIALS[model.name]}")
    for mesh in model.text.get("meshes", []):
        if any("COLOR_0" not in p["attributes"] for p in mesh["primitives"]):
            faults.append(f"{mesh['name']} has no colours")
    budget = next(most for start, most in BUDGETS if model.name.startswith(start))
    if model.triangles() > budget:
        faults.append(f"has {model.triangles()} triangles, more than {budget}")
    return faults


def main():
    models = [Model(path) for path in sorted(MODELS.glob("*.glb"))]
    names = {model.label for model in models if not model.label.endswith("_far")}
    faults = [f"{name}: is missing" for name in HOUSES + PLACES + PEGS + ["spinner"] if name not in names]
    packs = {}
    for name in names:
        if name.startswith("Vehicle_"):
            packs.setdefault(name.split("_")[1], set()).add(name[-1])
    faults += [f"vehicles: the pack {pack} is not for 2 and 8" for pack, seats in packs.items() if seats != {"2", "8"}]
    if len(packs) != 4:
        faults.append(f"vehicles: {len(packs)} packs instead of 4")
    for model in models:
        faults += [f"{model.label}: {fault}" for fault in faults_of(model)]
        if "-v" in sys.argv:
            print(f"{model.label:32} {model.triangles():6} triangles {model.size / 1024:7.1f} KB")
    size = sum(model.size for model in models)
    if size > ALL_BYTES:
        faults.append(f"all files together have {size >> 20} MB, more than {ALL_BYTES >> 20}")
    print("\n".join(faults + [f"{len(models)} models, {size / (1 << 20):.1f} MB, {len(faults)} faults"]))
    return 1 if faults else 0


if __name__ == "__main__":
    sys.exit(main())
