"""The built track of a world, as the scene sees it: places and directions along its sections."""
import json
import math
import pathlib

CONTENT = pathlib.Path(__file__).parents[2] / "content"
STEPS = 8  # points on each curve piece


class Spot:
    """A place on the ground with the direction of travel there."""

    def __init__(self, x, y, z, forward):
        length = math.hypot(*forward) or 1
        self.x, self.y, self.z, self.forward = x, y, z, (forward[0] / length, forward[1] / length)

    def aside(self, right, ahead=0):
        """The point so far to the right of the road's middle, and further along."""
        fx, fz = self.forward
        return self.x + fz * right + fx * ahead, self.z - fx * right + fz * ahead


class Track:
    def __init__(self, world):
        text = json.loads((CONTENT / "templates" / f"{world}_Track.json").read_text())
        path = text["VehiclePath"]
        self._points, self._tiles = path["points"], path["tiles"]
        self.sections = {}
        self.lines = []
        for section in path["sections"]:
            self.sections[section["name"]] = self._line(section["tiles"])
        start = len(self._tiles) - 1
        for section in path["sections"]:
            first = section["tiles"][0]
            if any(piece["connectedTileId"] == start for piece in self._tiles[first]["enter"]):
                self.lines.append(self._line([start, first])[0])
        self.lines += [line for line, _ in self.sections.values()]
        self.start = self._spot(self.lines[0], 0)

    def _line(self, tiles):
        """The way through the tiles as points, and the position of each tile's middle among them."""
        line, middles = [], []
        for before, tile in zip([None] + tiles, tiles):
            if before is None:
                pieces = []
                exits = self._tiles[tile]["exit"]
                line.append(tuple(self._points[exits[0]["indices"][0]]))
            else:
                leave = next(p for p in self._tiles[before]["exit"] if p["connectedTileId"] == tile)
                enter = next(p for p in self._tiles[tile]["enter"] if p["connectedTileId"] == before)
                pieces = [leave, enter]
            for piece in pieces:
                points = [self._points[i] for i in piece["indices"]]
                for i in range(0, len(points) - 3, 3):
                    line += [_cubic(points[i : i + 4], k / STEPS) for k in range(1, STEPS + 1)]
            middles.append(len(line) - 1)
        return line, middles

    def at(self, section, tile):
        """A place on the road: at 2.5 it is the border between the section's tiles 2 and 3."""
        line, middles = self.sections[section]
        whole = min(int(tile), len(middles) - 2)
        here, there = middles[whole], middles[whole + 1]
        return self._spot(line, here + (there - here) * (tile - whole))

    @staticmethod
    def _spot(line, position):
        i = max(0, min(int(position), len(line) - 2))
        a, b, part = line[i], line[i + 1], position - i
        x, y, z = (p + (q - p) * part for p, q in zip(a, b))
        return Spot(x, y, z, (b[0] - a[0], b[2] - a[2]))

    def length(self, section):
        return len(self.sections[section][1])


def _cubic(points, t):
    weights = ((1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t**3)
    return tuple(sum(w * p[axis] for w, p in zip(weights, points)) for axis in range(3))
