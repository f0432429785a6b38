"""Scatters trees, bushes, flowers and stones where nothing else is, the same way each time."""
import math

import numpy as np

from land import smooth

TREES = {"tree_round": 3, "tree_wide": 4, "tree_birch": 3, "tree_poplar": 2, "tree_autumn": 1, "tree_blossom": 1}
LOW = {"bush": 3, "bush_flower": 1, "flowers_warm": 2, "flowers_cool": 2, "rock_a": 1, "rock_b": 1}
SIZES = {"tree_palm": (1.9, 2.6), "tree_apple": (1.3, 1.5), "rock_a": (0.7, 1.6), "rock_b": (0.6, 1.3)}


class Ground:
    """Where there is still room: circles of what stands already, and what the land says."""

    def __init__(self, land):
        self.land, self.circles = land, []

    def take(self, x, z, size):
        self.circles.append((x, z, size))

    def is_free(self, x, z, size):
        return all((x - a) ** 2 + (z - b) ** 2 > (size + r) ** 2 for a, b, r in self.circles)


def pick(random, weights):
    names = list(weights)
    total = np.array([weights[n] for n in names], float)
    return names[random.choice(len(names), p=total / total.sum())]


def scatter(plan, land, ground):
    """Answers (model, x, z, turn, size) for each plant."""
    random = np.random.default_rng(plan["seed"] + 1)
    groves, steep = land.noise(34), land.steepness()
    plants = []
    cells = {}  # keeps trees apart without looking at all of them

    def has_room(x, z, apart):
        key = int(x // 8), int(z // 8)
        near = (p for i in (-1, 0, 1) for j in (-1, 0, 1) for p in cells.get((key[0] + i, key[1] + j), ()))
        if any((x - a) ** 2 + (z - b) ** 2 < max(apart, r) ** 2 for a, b, r in near):
            return False
        return ground.is_free(x, z, apart * 0.4)

    def add(model, x, z, apart):
        low, high = SIZES.get(model, (1.5, 2.3) if model.startswith("tree") else (1.2, 1.9))
        size = random.uniform(low, high)
        cells.setdefault((int(x // 8), int(z // 8)), []).append((x, z, apart))
        plants.append((model, x, z, random.uniform(0, 360), size))

    def hides_road(x, z):
        """Cameras look north: tall things south of the road would stand in front of it."""
        return min(float(land.sample(land.road, x, z + ahead)) for ahead in (7, 12, 17)) < 8

    for _ in range(plan["tries"]):
        x, z = random.uniform(land.west, land.east), random.uniform(land.south, land.north)
        road, coast = float(land.sample(land.road, x, z)), float(land.sample(land.coast, x, z))
        if road < 8.2 or coast < 3 or float(land.sample(steep, x, z)) > 0.75:
            continue
        wood = next((w for w in plan["woods"] if _is_in(w, x, z)), None)
        thickness = 0.9 if wood else float(smooth(0.0, 0.55, land.sample(groves, x, z))) * 0.75 + 0.05
        if random.random() > thickness:
            if random.random() < (0.08 if road < 24 else 0.004) and has_room(x, z, 2.2) and coast > 8:
                add(pick(random, LOW), x, z, 2.2)
            continue
        apart = 4.6 if wood else 5.4
        if coast < 9 and not wood:
            model = "tree_palm" if land.height_at(x, z) < 4 else "rock_b"
        else:
            model = pick(random, wood["trees"] if wood else TREES)
        if road < 11 or hides_road(x, z):
            if random.random() < 0.14 and has_room(x, z, 2.4):
                add(pick(random, LOW), x, z, 2.4)
        elif has_room(x, z, apart * (1.5 if model == "tree_palm" else 1)):
            add(model, x, z, apart)
    return plants


def _is_in(wood, x, z):
    return math.hypot((x - wood["at"][0]) / wood["size"][0], (z - wood["at"][1]) / wood["size"][1]) < 1
