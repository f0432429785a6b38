"""Writes plain meshes as .glb files, in the form that the game reads."""
import json
import struct

import numpy as np


def write(file, meshes):
    """`meshes` gives for each name its positions, normals, texture places and triangles, in the game's axes, and
    perhaps linear colours. Texture places can be missing."""
    data, views, accessors, entries = bytearray(), [], [], []

    def add(array, component, kind, **more):
        views.append({"buffer": 0, "byteOffset": len(data), "byteLength": array.nbytes})
        data.extend(array.tobytes())
        accessors.append(
            {"bufferView": len(views) - 1, "componentType": component, "type": kind, "count": len(array), **more}
        )
        return len(accessors) - 1

    mirror = np.array([-1, 1, 1])  # model files have x pointing left
    for name, (positions, normals, places, triangles, *colors) in meshes.items():
        points = (positions * mirror).astype("<f4")
        attributes = {
            "POSITION": add(points, 5126, "VEC3", min=points.min(0).tolist(), max=points.max(0).tolist()),
            "NORMAL": add((normals * mirror).astype("<f4"), 5126, "VEC3"),
        }
        if places is not None:
            places = np.column_stack([places[:, 0], 1 - places[:, 1]])
            attributes["TEXCOORD_0"] = add(places.astype("<f4"), 5126, "VEC2")
        if colors:
            pixels = (np.clip(colors[0], 0, 1) * 65535).round().astype("<u2")
            attributes["COLOR_0"] = add(pixels, 5123, "VEC4", normalized=True)
        corners = add(triangles[:, ::-1].astype("<u4").reshape(-1), 5125, "SCALAR")
        entries.append({"name": name, "primitives": [{"attributes": attributes, "indices": corners}]})
    text = {
        "asset": {"version": "2.0"},
        "scene": 0,
        "scenes": [{"nodes": list(range(len(entries)))}],
        "nodes": [{"name": name, "mesh": i} for i, name in enumerate(meshes)],
        "meshes": entries,
        "accessors": accessors,
        "bufferViews": views,
        "buffers": [{"byteLength": len(data)}],
    }
    head = json.dumps(text, separators=(",", ":")).encode()
    head += b" " * (-len(head) % 4)
    chunks = struct.pack("<I4s", len(head), b"JSON") + head + struct.pack("<I4s", len(data), b"BIN\0") + data
    file.write_bytes(struct.pack("<4sII", b"glTF", 2, 12 + len(chunks)) + chunks)


def _text(data):
    return json.loads(data[20 : 20 + struct.unpack_from("<I", data, 12)[0]])


def count_triangles(file):
    text = _text(file.read_bytes())
    return sum(
        text["accessors"][part["indices"]]["count"] // 3 for mesh in text["meshes"] for part in mesh["primitives"]
    )


def height(file):
    text = _text(file.read_bytes())
    return max(accessor["max"][1] for accessor in text["accessors"] if "max" in accessor)


def read_triangles(file):
    """The first mesh of a model: for each triangle three corners with position, normal and linear colour."""
    data = file.read_bytes()
    text, start = _text(data), 28 + struct.unpack_from("<I", data, 12)[0]

    def values(number):
        accessor = text["accessors"][number]
        view = text["bufferViews"][accessor["bufferView"]]
        kind = {5126: "<f4", 5123: "<u2", 5125: "<u4"}[accessor["componentType"]]
        parts = {"SCALAR": 1, "VEC3": 3, "VEC4": 4}[accessor["type"]]
        array = np.frombuffer(data, kind, accessor["count"] * parts, start + view.get("byteOffset", 0))
        return array.reshape(-1, parts) / (65535 if accessor.get("normalized") else 1)

    part = text["meshes"][0]["primitives"][0]
    names = part["attributes"]
    mirror = np.array([-1, 1, 1])
    corners = np.column_stack(
        [values(names["POSITION"]) * mirror, values(names["NORMAL"]) * mirror, values(names["COLOR_0"])]
    )
    return corners[values(part["indices"]).astype(int).reshape(-1, 3)[:, ::-1]]
