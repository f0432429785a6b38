"""Writes plain meshes as .glb files, in the form that the game reads."""
import json
import struct

import numpy as np


def write(file, meshes):
    """`meshes` gives for each name its positions, normals, texture places and triangles, in the game's axes."""
    data, views, accessors, entries = bytearray(), [], [], []

    def add(array, component, kind, **more):
        views.append({"buffer": 0, "byteOffset": len(data), "byteLength": array.nbytes})
        data.extend(array.tobytes())
        accessors.append(
            {"bufferView": len(views) - 1, "componentType": component, "type": kind, "count": len(array), **more}
        )
        return len(accessors) - 1

    mirror = np.array([-1, 1, 1])  # model files have x pointing left
    for name, (positions, normals, places, triangles) in meshes.items():
        points = (positions * mirror).astype("<f4")
        attributes = {
            "POSITION": add(points, 5126, "VEC3", min=points.min(0).tolist(), max=points.max(0).tolist()),
            "NORMAL": add((normals * mirror).astype("<f4"), 5126, "VEC3"),
            "TEXCOORD_0": add(np.column_stack([places[:, 0], 1 - places[:, 1]]).astype("<f4"), 5126, "VEC2"),
        }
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
