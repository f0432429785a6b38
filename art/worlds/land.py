"""The ground of a world: its heights, its coast, and the picture painted on it."""
import math

import gltf
import numpy as np
from PIL import Image

CELL = 2.0  # of the fields that everything is computed on
STEP = 6.0  # of the mesh
SEA = 4  # steps on open water
PICTURE = 2560  # its width
REACH = 5.6 + STEP * 1.415  # from the road's middle to the corners of all triangles that its edge touches
FLAT = 13.0  # beside the road's middle the ground is level with it this far


def smooth(low, high, value):
    t = np.clip((value - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def color(text):
    return np.array([int(text[i : i + 2], 16) for i in (1, 3, 5)], float)


def closed_curve(points, steps=12):
    """A smooth line through all points and back to the first."""
    p = np.array(points, float)
    a, b, c, d = (np.roll(p, k, axis=0)[:, None] for k in (1, 0, -1, -2))
    t = (np.arange(steps) / steps)[None, :, None]
    curve = b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))
    return curve.reshape(-1, 2)


def distance_to_line(x, z, line):
    """From each place to the nearest point of a line, with that point's part along its piece and the piece."""
    best = np.full(x.shape, 1e9, x.dtype)
    for (ax, az), (bx, bz) in zip(line[:-1], line[1:]):
        dx, dz = bx - ax, bz - az
        t = np.clip(((x - ax) * dx + (z - az) * dz) / max(dx * dx + dz * dz, 1e-9), 0, 1)
        best = np.minimum(best, (x - ax - t * dx) ** 2 + (z - az - t * dz) ** 2)
    return np.sqrt(best)


def inside(x, z, ring):
    result = np.zeros(x.shape, bool)
    for (ax, az), (bx, bz) in zip(ring, np.roll(ring, -1, axis=0)):
        if az != bz:
            result ^= ((az > z) != (bz > z)) & (x < (bx - ax) * (z - az) / (bz - az) + ax)
    return result


class Land:
    def __init__(self, plan, track):
        self.west, self.south, self.east, self.north = plan["land"]["box"]
        self.columns = int((self.east - self.west) / CELL) + 1
        self.rows = int((self.north - self.south) / CELL) + 1
        self.random = np.random.default_rng(plan["seed"])
        self.x, self.z = np.meshgrid(
            np.linspace(self.west, self.east, self.columns), np.linspace(self.south, self.north, self.rows)
        )
        self._measure_road(track)
        self._measure_coast(plan["land"])
        self._raise(plan["land"])

    def noise(self, size, shape=None):
        """Soft random values around 0, with lumps of that many metres."""
        rows, columns = shape or self.x.shape
        width, height = self.east - self.west, self.north - self.south
        grid = self.random.uniform(-1, 1, (max(2, round(height / size)) + 1, max(2, round(width / size)) + 1))
        picture = Image.fromarray(grid.astype("f4"), "F").resize((columns, rows), Image.BICUBIC)
        return np.asarray(picture)

    def _measure_road(self, track):
        """How far the road is, its height there, and the height of all roads around."""
        points = np.array([p for line in track.lines for p in line])
        self.road = np.empty(self.x.shape)
        self.road_height = np.empty(self.x.shape)
        self.highest = np.empty(self.x.shape)  # that the ground may be, to stay below the road between corners
        for row in range(self.rows):
            squares = (self.x[row][:, None] - points[:, 0]) ** 2 + (self.z[row][:, None] - points[:, 2]) ** 2
            nearest = squares.min(1)
            self.road[row] = np.sqrt(nearest)
            weights = np.exp(-(squares - nearest[:, None]) / (8 + nearest[:, None] * 0.6))
            self.road_height[row] = (weights * points[:, 1]).sum(1) / weights.sum(1)
            self.highest[row] = np.where(squares < REACH**2, points[:, 1], 1e9).min(1) - 0.2

    def _measure_coast(self, land):
        ring = closed_curve(land["coast"])
        sea = distance_to_line(self.x, self.z, np.vstack([ring, ring[:1]]))
        self.coast = np.where(inside(self.x, self.z, ring), sea, -sea) + self.noise(26) * 3.5
        self.water = np.zeros(self.x.shape)  # its level, around each lake
        for lake in land["lakes"]:
            shore = self._lake(lake)
            self.coast = np.minimum(self.coast, shore)
            self.water = np.where(shore < 30, lake["level"], self.water)
        for quay in land["quays"]:
            x, z = np.abs(self.x - quay["at"][0]), self.z - quay["at"][1]
            isFront = (x < quay["length"] / 2 + 1) & (z < 0) & (z > -16)
            self.coast = np.where(isFront, np.minimum(self.coast, z / 2 - 2), self.coast)
            self.coast = np.where(self._is_quay(quay), 20, self.coast)

    def _is_quay(self, quay):
        x, z = np.abs(self.x - quay["at"][0]), self.z - quay["at"][1]
        return (x <= quay["length"] / 2) & (z > 0) & (z < quay["depth"])

    def _lake(self, lake):
        turn = math.radians(lake.get("turn", 0))
        x, z = self.x - lake["at"][0], self.z - lake["at"][1]
        along, across = x * math.cos(turn) + z * math.sin(turn), z * math.cos(turn) - x * math.sin(turn)
        a, b = lake["size"]
        ratio = np.hypot(along / a, across / b)
        return (ratio - 1) * ratio / np.maximum(np.hypot(along / a**2, across / b**2), 1e-3) + self.noise(14) * 1.2

    def _raise(self, land):
        natural = self.road_height + self.noise(55) * 2.5 + self.noise(22) * 0.7
        for hill in land["hills"]:
            away = np.hypot(self.x - hill["at"][0], self.z - hill["at"][1]) / hill["size"]
            natural = natural + hill["height"] * np.exp(-(away**2) * 2.2)
        # Beaches are flat where the land is low, and cliffs rise where it is high.
        above = np.maximum(natural - self.water, 1.2)
        shore = smooth(0, 9, self.coast) * 0.8 + (above - 0.8) * smooth(5, 16 + above * 0.9, self.coast) + self.water
        near_road = smooth(FLAT, FLAT + 16, self.road)
        near_road = np.maximum(near_road, (1 - smooth(-1, 3, self.coast)) * smooth(8, 10, self.road))
        self.height = self.road_height * (1 - near_road) + shore * near_road - 0.12
        self.height = np.minimum(self.height, self.highest)
        self.height = np.where(self.coast < 0, self.water, np.maximum(self.height, self.water))
        for quay in land["quays"]:
            self.height = np.where(self._is_quay(quay), quay["height"], self.height)

    def level(self, x, z, size, height=None):
        """Makes room for a building. Answers the ground's height there."""
        height = self.height_at(x, z) if height is None else height
        away = np.hypot(self.x - x, self.z - z)
        part = 1 - smooth(size + 1.5, size + 9, away)
        part = part * smooth(FLAT - 4, FLAT + 2, self.road)
        level = np.minimum(self.height + (height - self.height) * part, self.highest)
        self.height = np.where(self.coast > 0, level, self.height)
        return height

    def sample(self, field, x, z):
        column, row = (np.asarray(x) - self.west) / CELL, (np.asarray(z) - self.south) / CELL
        i = np.clip(column.astype(int), 0, self.columns - 2)
        j = np.clip(row.astype(int), 0, self.rows - 2)
        u, v = np.clip(column - i, 0, 1), np.clip(row - j, 0, 1)
        low = field[j, i] * (1 - u) + field[j, i + 1] * u
        high = field[j + 1, i] * (1 - u) + field[j + 1, i + 1] * u
        return low * (1 - v) + high * v

    def height_at(self, x, z):
        return float(self.sample(self.height, x, z))

    def steepness(self):
        dz, dx = np.gradient(self.height, CELL)
        return np.hypot(dx, dz)

    def write_mesh(self, file, quays):
        """The land and the water around it, out to the horizon."""
        x = np.arange(self.west, self.east + 0.1, STEP)
        z = np.arange(self.south, self.north + 0.1, STEP)
        for quay in quays:  # their edges are sharp
            z = np.union1d(z, [quay["at"][1] - 1, quay["at"][1] + 1])
        far = np.array([400.0, 1200.0, 3000.0])
        x = np.concatenate([x[0] - far[::-1], x, x[-1] + far])
        z = np.concatenate([z[0] - far[::-1], z, z[-1] + far])
        gx, gz = np.meshgrid(x, z)
        y = self.sample(self.height, gx, gz)
        dz, dx = np.gradient(self.height, CELL)
        normals = np.stack([-self.sample(dx, gx, gz), np.ones(gx.shape), -self.sample(dz, gx, gz)], -1)
        normals /= np.linalg.norm(normals, axis=-1, keepdims=True)
        places = np.stack(
            [(gx - self.west) / (self.east - self.west), (gz - self.south) / (self.north - self.south)], -1
        )
        count = len(x)
        a = (np.arange(len(z) - 1)[:, None] * count + np.arange(count - 1)[None]).reshape(-1)
        b, c, d = a + count, a + count + 1, a + 1
        heights = y.reshape(-1)
        flip = np.abs(heights[a] - heights[c]) > np.abs(heights[b] - heights[d])  # along the slope, not across
        first = np.where(flip[:, None], np.stack([a, b, d], 1), np.stack([a, b, c], 1))
        second = np.where(flip[:, None], np.stack([b, c, d], 1), np.stack([a, c, d], 1))
        dry = (self.sample(self.coast, gx, gz) > 0).reshape(-1)
        isWet = ~dry[np.stack([a, b, c, d])].any(0).reshape(len(z) - 1, count - 1)
        fine, sea = np.ones(isWet.shape, bool), []
        for row in range(0, len(z) - SEA, SEA):  # large squares do where there is only water
            for column in range(0, count - SEA, SEA):
                block = slice(row, row + SEA), slice(column, column + SEA)
                if isWet[block].all() and heights[row * count + column] == 0:
                    fine[block] = False
                    low, high = row * count + column, (row + SEA) * count + column
                    sea += [(low, high, high + SEA), (low, high + SEA, low + SEA)]
        fine = fine.reshape(-1)
        triangles = np.concatenate([first[fine], second[fine], np.array(sea)])
        wet = ~dry[triangles].any(1)
        points = np.stack([gx, y, gz], -1).reshape(-1, 3)
        parts = {}
        for name, chosen in (("land", triangles[~wet]), ("water", triangles[wet])):
            used, corners = np.unique(chosen, return_inverse=True)
            parts[name] = (
                points[used],
                normals.reshape(-1, 3)[used],
                places.reshape(-1, 2)[used],
                corners.reshape(-1, 3),
            )
        gltf.write(file, parts)
        return len(triangles)
