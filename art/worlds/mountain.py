"""The mountain top of a world: the model, with a hole wherever a road goes in."""
import math

import gltf
import numpy as np

ARCH = [(math.cos(a) * 6.3, 3.6 + math.sin(a) * 4.4) for a in (math.pi * k / 8 for k in range(9))]
OPENING = [(6.3, -3), *ARCH, (-6.3, -3)]  # across and up, counterclockwise


def foot(corners, angle):
    """How far the mountain's foot reaches in a direction."""
    low = corners[corners[:, 1] < 0.5][:, :3]
    turns = np.arctan2(low[:, 0], low[:, 2])
    away = np.abs((turns - angle + np.pi) % (2 * np.pi) - np.pi)
    return float(np.hypot(low[:, 0], low[:, 2])[away < 0.25].max())


def split(polygon, a, b):
    """Cuts a polygon at the line from a to b, seen along the road. Answers what is right and left of it."""
    sides = [(b[0] - a[0]) * (p[1] - a[1]) - (b[1] - a[1]) * (p[0] - a[0]) for p, _ in polygon]
    right, left = [], []
    for i, ((place, corner), side) in enumerate(zip(polygon, sides)):
        (left if side >= 0 else right).append((place, corner))
        next_place, next_corner = polygon[(i + 1) % len(polygon)]
        next_side = sides[(i + 1) % len(polygon)]
        if (side >= 0) != (next_side >= 0):
            t = side / (side - next_side)
            between = (place + (next_place - place) * t, corner + (next_corner - corner) * t)
            left.append(between)
            right.append(between)
    return right, left


def cut(triangles, spot, turn):
    """Takes the road's opening out of the side that faces the given way."""
    forward, across = (math.sin(turn), math.cos(turn)), (math.cos(turn), -math.sin(turn))
    result = []
    for triangle in triangles:
        x, y, z = triangle[:, 0] - spot[0], triangle[:, 1] - spot[1], triangle[:, 2] - spot[2]
        u, ahead = x * across[0] + z * across[1], x * forward[0] + z * forward[1]
        if ahead.mean() < -16 or u.min() > 7 or u.max() < -7 or y.min() > 9:
            result.append(triangle)
            continue
        inside = [(np.array([p, q]), corner) for p, q, corner in zip(u, y, triangle)]
        for a, b in zip(OPENING, OPENING[1:] + OPENING[:1]):
            outside, inside = split(inside, a, b)
            for k in range(1, len(outside) - 1):
                result.append(np.array([outside[0][1], outside[k][1], outside[k + 1][1]]))
            if len(inside) < 3:
                break
    return result


def write(triangles, file):
    corners = np.concatenate(triangles)
    unique, numbers = np.unique(corners.round(4), axis=0, return_inverse=True)
    normals = unique[:, 3:6] / np.linalg.norm(unique[:, 3:6], axis=1, keepdims=True)
    gltf.write(file, {"mountaintop": (unique[:, :3], normals, None, numbers.reshape(-1, 3), unique[:, 6:])})
