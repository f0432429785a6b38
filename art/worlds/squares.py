"""Round squares paved in wedges, as meshes that lie on the ground: crisp however near the camera comes."""
import math

import gltf
import numpy as np

WEDGES = 32
# How far out each ring reaches, how many wedges it has, and its colours by turns.
RINGS = [
    (0.16, 0, ["pale"]), (0.47, 8, ["rose", "sand"]), (0.53, 0, ["pale"]), (0.84, 16, ["sand", "pale"]),
    (0.9, 0, ["rose"]), (1.0, 0, ["pale"]),
]  # fmt: skip
COLORS = {"pale": "#EDE4D3", "sand": "#DDCCAE", "rose": "#DDA98F"}


def linear(text):
    return [(int(text[i : i + 2], 16) / 255) ** 2 for i in (1, 3, 5)] + [1]


def write(file, squares):
    """`squares` gives the middle and the size of each."""
    positions, colors, triangles = [], [], []
    for x, y, z, size in squares:
        inner = 0
        for reach, wedges, names in RINGS:
            for k in range(WEDGES):
                color = linear(COLORS[names[k * wedges // WEDGES % len(names)]])
                first = len(positions)
                for radius, turn in ((inner, k), (reach, k), (reach, k + 1), (inner, k + 1)):
                    a = math.tau * turn / WEDGES
                    positions.append((x + math.sin(a) * radius * size, y, z + math.cos(a) * radius * size))
                    colors.append(color)
                triangles += [(first, first + 1, first + 2)] + ([(first, first + 2, first + 3)] if inner else [])
            inner = reach
    points = np.array(positions)
    normals = np.tile([0.0, 1.0, 0.0], (len(points), 1))
    gltf.write(file, {"squares": (points, normals, None, np.array(triangles), np.array(colors))})
