"""Paints the picture that lies on a world's ground."""
import numpy as np
from land import PICTURE, color, distance_to_line, smooth
from PIL import Image


class Painting:
    def __init__(self, land, colors):
        self.land, self.colors = land, {name: color(text) for name, text in colors.items()}
        self.shape = round(PICTURE * (land.north - land.south) / (land.east - land.west)), PICTURE
        self.x, self.z = np.meshgrid(
            np.linspace(land.west, land.east, self.shape[1], dtype="f4"),
            np.linspace(land.south, land.north, self.shape[0], dtype="f4"),
        )
        self.road, self.coast = self.field(land.road), self.field(land.coast)
        # Lakes have narrow beaches.
        self.beach = self.coast * self.field(np.where(land.water > 0, 2.6, 1.0))
        self.pixels = np.zeros((*self.shape, 3), "f4")
        self.ragged = self.noise(6)
        self._paint_meadows()
        self.grow_tufts(420000)
        self.sow_flowers(110000)

    def field(self, values):
        picture = Image.fromarray(values.astype("f4"), "F")
        return np.asarray(picture.resize((self.shape[1], self.shape[0]), Image.BICUBIC))

    def noise(self, size):
        return self.land.noise(size, self.shape)

    def lay(self, name, strength, area=...):
        """Covers what is there with a colour, as strongly as given for each place of the area."""
        pixels = self.pixels[area]
        pixels += (self.colors[name].astype("f4") - pixels) * np.clip(strength, 0, 1).astype("f4")[..., None]

    def around(self, points, margin):
        """The part of the picture near some points."""
        x, z = np.array(points, float).T
        scale = self.shape[1] / (self.land.east - self.land.west)
        left, right = (x.min() - margin - self.land.west) * scale, (x.max() + margin - self.land.west) * scale
        low, high = (z.min() - margin - self.land.south) * scale, (z.max() + margin - self.land.south) * scale
        return slice(max(0, int(low)), max(0, int(high) + 1)), slice(max(0, int(left)), max(0, int(right) + 1))

    def _paint_meadows(self):
        self.lay("grass", np.ones(self.shape))
        self.lay("meadow", smooth(-0.1, 0.5, self.noise(70) + self.noise(16) * 0.5))
        self.lay("moss", smooth(0.1, 0.7, self.noise(48) + self.noise(11) * 0.6) * 0.8)
        self.lay("straw", smooth(0.45, 0.9, self.noise(36) + self.noise(8) * 0.3) * 0.5)

    def grow_tufts(self, count):
        """Blades that are darker below and lighter above."""
        rows = self.land.random.integers(1, self.shape[0] - 1, count)
        columns = self.land.random.integers(1, self.shape[1] - 1, count)
        for up, name, strength in ((0, "moss", 0.55), (1, "meadow", 0.6)):
            pixels = self.pixels[rows + up, columns]
            self.pixels[rows + up, columns] = pixels + (self.colors[name] - pixels) * strength

    def sow_flowers(self, count):
        """Specks of colour in loose drifts."""
        drifts, random = self.noise(20), self.land.random
        rows, columns = random.integers(1, self.shape[0] - 1, count), random.integers(1, self.shape[1] - 1, count)
        for name, chosen in zip(("daisy", "buttercup", "clover"), np.array_split(np.arange(count), 3)):
            row, column = rows[chosen], columns[chosen]
            grows = (drifts[row, column] > 0.12) & (self.road[row, column] > 7)
            self.pixels[row[grows], column[grows]] = self.colors[name]

    def finish(self, file):
        """Rocks, beaches and water go over everything else."""
        steep = self.field(self.land.steepness())
        edge = self.noise(9) * 0.12
        cliffs = (1 - smooth(24, 40, self.coast)) * (self.field(self.land.water) < 0.5)
        self.lay("rock", smooth(0.62, 0.85, steep + edge) * cliffs)
        self.lay("sand", 1 - smooth(5, 9, self.beach + self.noise(12) * 2.5 + smooth(0.2, 0.5, steep) * 6))
        self.lay("wet_sand", 1 - smooth(0.6, 2.2, self.coast))
        self.lay("foam", 1 - smooth(-0.2, 0.5, self.coast))
        depth = -self.coast + self.noise(10) * 0.7
        self.lay("shallow", smooth(0.7, 1.6, depth))
        self.lay("water", smooth(4, 15, depth))
        self.lay("deep", smooth(16, 55, depth))
        # Past its edges the picture goes on as it ends.
        edge = np.minimum.reduce(
            [self.x - self.land.west, self.land.east - self.x, self.z - self.land.south, self.land.north - self.z]
        )
        self.lay("deep", 1 - smooth(2, 60, edge))
        ripple = (
            smooth(4, 70, edge) * smooth(0.35, 0.6, self.noise(5) + self.noise(17) * 0.5) * smooth(3, 10, depth) * 0.1
        )
        self.lay("foam", ripple)
        grain = (
            1
            + smooth(4, 40, edge) * self.noise(1.6) * 0.018
            + smooth(4, 40, edge) * (self.noise(4) * 0.012 + self.noise(0.7) * 0.022)
        )
        pixels = np.clip(self.pixels * grain[..., None], 0, 255).astype("u1")
        Image.fromarray(pixels[::-1]).save(file, quality=92)

    def path(self, line, width, name):
        """A way that people walk."""
        area = self.around(line, width)
        away = distance_to_line(self.x[area], self.z[area], line) + self.ragged[area] * 0.35
        self.lay(name, 1 - smooth(width / 2 - 0.2, width / 2 + 0.3, away), area)

    def disc(self, at, size, name, soft=0.25):
        area = self.around([at], size + 3)
        self.lay(name, 1 - smooth(size - soft, size + soft, np.hypot(self.x[area] - at[0], self.z[area] - at[1])), area)

    def rectangle(self, at, turn, size, name, rows=None, other=None):
        """A field or a square, with rows of another colour where wanted."""
        area = self.around([at], max(size) * 0.75)
        sin, cos = np.sin(np.radians(turn)), np.cos(np.radians(turn))
        x, z = self.x[area] - at[0], self.z[area] - at[1]
        along, across = x * cos - z * sin, x * sin + z * cos
        border = np.maximum(np.abs(along) - size[0] / 2, np.abs(across) - size[1] / 2) + self.ragged[area] * 0.3
        inner = 1 - smooth(-0.4, 0.4, border)
        self.lay(name, inner, area)
        if rows:
            self.lay(other, inner * smooth(-0.2, 0.2, np.sin(along * 2 * np.pi / rows)), area)
