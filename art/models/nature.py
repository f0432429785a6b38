"""Trees, bushes, flowers, rocks, clouds and mountains."""
import math
import pathlib
import random
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from mathutils import Vector, noise

from kit import Node, Shape, ball, box, coarse, join, lathe, loft, mix, near, save, save_all, tube


def blob(r, seed=0, squash=0.9, rough=0.12, rings=2):
    """A soft lump of leaves or stone; no two seeds are alike."""
    offset = Vector((seed * 7.3, seed * 3.1, seed * 5.7))
    return ball(r, rings, squash).warp(lambda p: p * (1 + rough * noise.noise(p / r * 1.3 + offset)))


def trunk(height, r=0.34, colour="bark", lean=0.0):
    return (
        tube([(0, -0.05, 0), (lean * 0.3, height * 0.5, 0), (lean, height, 0)], [r * 1.35, r * 0.85, r * 0.7], 6)
        .without(lambda p: p.y < 0 or p.y > height * 0.99)
        .paint(colour)
    )


def leafy(low, high, lumps, height=2.4, wood="bark", extra=None):
    """A trunk with lumps of leaves: (x, y, z, radius)."""

    def make():
        crown = join(*[blob(r, k).move(x, y, z) for k, (x, y, z, r) in enumerate(lumps)]).paint(low, high)
        return [trunk(height, colour=wood), crown] + ([near(extra)] if extra else [])

    return make


ROUND = [(0.1, 4.3, 0, 1.8), (1.05, 3.3, 0.5, 1.25), (-1.0, 3.35, 0.35, 1.3)]
WIDE = [(-0.7, 3.6, 0.1, 1.55), (0.85, 3.9, -0.2, 1.65)]


def apples():
    spots = (
        (-1.2, 3.6, 1.2),
        (0.1, 4.4, 1.75),
        (1.6, 3.3, 1.3),
        (0.3, 3.1, 1.6),
        (-0.6, 5.0, 1.2),
        (1.5, 4.6, 0.7),
        (-1.7, 4.4, 0.2),
    )
    return join(*[ball(0.2, 1).move(*p) for p in spots]).paint("red")


def birch():
    marks = near(
        lambda: join(
            *[
                box(0.2, 0.1, 0.06, 0)
                .turn(y=a)
                .move(math.sin(math.radians(a)) * 0.18, y, math.cos(math.radians(a)) * 0.18)
                for a, y in ((0, 0.7), (60, 1.3), (-70, 1.7), (180, 1.1))
            ]
        ).paint("ink")
    )
    crown = join(blob(1.25, 3, 1.25).move(0.1, 4.1, 0), blob(0.85, 5, 1.1).move(-0.55, 3.1, 0.3)).paint(
        mix("leaf", "lime", 0.5), "lime"
    )
    return [trunk(2.9, 0.2, "white"), marks, crown]


def poplar():
    crown = lathe([(0.5, 0), (1.05, 0.6), (1.25, 1.9), (1.0, 3.9), (0.55, 5.3), (0, 6.1)], 8, 180)
    return [trunk(1.2, 0.24), crown.move(0, 0.95, 0).paint("forest", "leaf")]


def pine(snow=False):
    def make():
        tiers = []
        for r, y, h in ((1.75, 0.95, 2.1), (1.4, 2.15, 1.9), (1.0, 3.3, 1.8)):
            tiers.append(
                lathe([(r * 0.55, 0.12), (r, 0), (r * 0.86, 0.28), (0, h)], 9, 70)
                .move(0, y, 0)
                .paint(mix("forest", "navy", 0.25), "snow" if snow else mix("forest", "leaf", 0.35))
            )
        return [trunk(1.3, 0.26), *tiers]

    return make


def palm():
    stem = [(0, -0.05, 0), (0.15, 1.3, 0), (0.5, 2.6, 0), (1.05, 3.9, 0)]
    trunk_ = tube(stem, [0.33, 0.24, 0.21, 0.18], 7).paint("wood", "timber").without(lambda p: p.y < 0)
    leaves = []
    for k in range(7):
        reach, drop = 2.1 + 0.25 * (k % 2), 0.9 + 0.35 * (k % 3)
        spine = [(0, 0, 0), (0, 0.42, reach * 0.35), (0, 0.2, reach * 0.72), (0, -drop, reach)]
        width = [0.12, 0.46, 0.4, 0.03]
        points = [
            p for (x, y, z), w in zip(spine, width) for p in ((-w, y - w * 0.45, z), (0, y, z), (w, y - w * 0.45, z))
        ]
        faces = [(i, i + 3, i + 4, i + 1) for i in (0, 1, 3, 4, 6, 7)]
        leaf = Shape(points, faces, 60)
        under = leaf.copy().move(0, -0.03, 0).inside_out()
        leaves.append(join(leaf.paint("leaf"), under.paint("forest")).turn(y=k * 360 / 7 + 10).move(1.05, 3.88, 0))
    nuts = near(
        lambda: join(
            *[ball(0.19, 1).move(1.05 + math.sin(a) * 0.24, 3.72, math.cos(a) * 0.24) for a in (0.3, 2.4, 4.5)]
        ).paint("bark")
    )
    return [trunk_, *leaves, nuts]


def bush(low, high, berries=None):
    def make():
        lumps = join(
            blob(0.8, 1).move(0, 0.5, 0), blob(0.6, 2).move(0.72, 0.36, 0.15), blob(0.52, 4).move(-0.68, 0.32, 0.12)
        )
        spots = (
            (0.1, 1.1, 0.55),
            (-0.35, 0.75, 0.68),
            (0.75, 0.7, 0.6),
            (0.45, 0.45, 0.83),
            (-0.8, 0.65, 0.45),
            (0.0, 1.2, -0.3),
        )
        return [
            lumps.paint(low, high).without(lambda p: p.y < 0),
            near(lambda: join(*[ball(0.12, 1).move(*p) for p in spots]).paint(berries)) if berries else Shape(),
        ]

    return make


def hedge():
    return [box(3.0, 1.1, 0.8, 0.22).paint("forest", "leaf")]


def flowers(*colours):
    def make():
        random.seed(len(colours))
        parts = []
        for k in range(9):
            a, d = k * 2.4, 0.16 + 0.75 * math.sqrt(k / 9)
            x, z, h = math.sin(a) * d, math.cos(a) * d, 0.34 + random.random() * 0.2
            petals = (
                lathe([(0.0, 0), (0.15, 0.07), (0, 0.12)], 6).turn(x=14).move(x, h, z).paint(colours[k % len(colours)])
            )
            stalk = box(0.05, h, 0.05, 0).move(x, 0, z).paint("leaf").without(lambda p, h=h: p.y > h * 0.9)
            parts += [petals, stalk]
        tuft = lathe([(0.75, 0), (0.55, 0.13), (0, 0.17)], 8, 180).paint("leaf")
        return [tuft, *parts]

    return make


def reeds():
    parts = []
    for k in range(9):
        a, d = k * 2.4, 0.5 * math.sqrt(k / 9)
        x, z, h = math.sin(a) * d, math.cos(a) * d, 1.1 + 0.5 * ((k * 5) % 4) / 4
        parts.append(tube([(x, -0.1, z), (x * 1.25, h, z * 1.25)], [0.05, 0.02], 3).paint("forest", "lime"))
        if k % 2 == 0:
            parts.append(
                near(
                    lambda x=x, z=z, h=h: lathe([(0, 0), (0.075, 0.05), (0.075, 0.32), (0, 0.38)], 5, 80)
                    .move(x * 1.25, h - 0.1, z * 1.25)
                    .paint("bark")
                )
            )
    return parts


def rock(seed, squash, size=1.0):
    def make():
        stone = blob(size, seed, squash, 0.45).move(0, size * squash * 0.45, 0).sharp(38)
        pebble = near(
            lambda: blob(size * 0.4, seed + 3, 0.75, 0.4).move(size * 1.05, size * 0.12, size * 0.35).sharp(38)
        )
        return [join(stone, pebble).paint("rock", mix("stone", "snow", 0.2)).without(lambda p: p.y < 0)]

    return make


def cloud(lumps):
    return (
        join(*[ball(r, 2, 0.8).move(x, y, z) for x, y, z, r in lumps])
        .paint(mix("mist", "sky", 0.25), "snow")
        .warp(lambda p: (p.x, p.y if p.y > 0 else p.y * 0.35, p.z))
    )


def peak(radius, height, seed, snow=0.6):
    """A stout peak with buttresses, under snow as thick as icing. Its foot sinks a little into the ground."""
    sides, rings = (12, 4) if coarse() else (22, 7)

    def surface(a, t, out=0.0):
        ridge = (
            noise.noise(Vector((math.cos(a) * 1.9, math.sin(a) * 1.9, seed))) * 0.3
            + noise.noise(Vector((math.cos(a) * 4.5, math.sin(a) * 4.5, seed + t * 1.5))) * 0.13
        )
        r = radius * (1 - t**1.45) * (1 + ridge) + out * (1 - t * 0.6)
        return (math.sin(a) * r, height * t + out * t - 0.5 * (1 - t), math.cos(a) * r)

    turns = [math.tau * k / sides for k in range(sides)]
    edge = [
        snow + 0.07 * math.sin(a * 5 + seed) + 0.05 * math.sin(a * 8 + seed * 2) if snow < 1 else 0.97 for a in turns
    ]
    stone = loft(
        [[surface(a, e * k / rings) for a, e in zip(turns, edge)] for k in range(rings + 1)], 34, (False, snow >= 1)
    )
    stone.paint(mix("rock", "plum", 0.2), mix("stone", "rose", 0.1))
    if snow >= 1:
        return stone
    thick = radius * 0.035
    rows = [[surface(a, e) for a, e in zip(turns, edge)]]
    rows += [[surface(a, e + (0.985 - e) * k, thick) for a, e in zip(turns, edge)] for k in (0, 0.35, 0.7, 1)]
    return join(stone, loft(rows, 70, (False, True)).paint(mix("mist", "snow", 0.5), "snow"))


def mound(radius, height, low=mix("forest", "leaf", 0.55), high=mix("leaf", "stone", 0.25)):
    """A round green hill."""
    top = ball(1, 3).without(lambda p: p.y < -0.12).warp(lambda p: (p.x * radius, p.y * height, p.z * radius))
    return top.warp(lambda p: p * (1 + 0.1 * noise.noise(p / radius * 1.6))).paint(low, high)


def mountain_a():
    return [
        peak(30, 46, 1.5),
        peak(21, 29, 4.1, 0.68).move(-25, 0, 7),
        peak(17, 21, 6.6, 1).move(24, 0, 9),
        mound(17, 9).move(-9, 0, 27),
        mound(14, 7).move(14, 0, 25),
        mound(13, 6).move(-36, 0, 20),
    ]


def mountain_b():
    return [
        peak(27, 34, 8.2, 0.66),
        peak(20, 25, 2.7, 0.74).move(24, 0, -3),
        mound(19, 10).move(-20, 0, 13),
        mound(16, 8).move(12, 0, 21),
    ]


def mountain_top():
    """One skin without anything behind it, as the game shows it half transparent."""
    return peak(33, 27, 4.2, 0.5)


if __name__ == "__main__":
    save_all(
        {
            "tree_round": leafy("forest", "leaf", ROUND),
            "tree_wide": leafy(mix("leaf", "forest", 0.3), "grass", WIDE),
            "tree_apple": leafy("forest", mix("leaf", "grass", 0.4), ROUND, extra=apples),
            "tree_blossom": leafy("rose", "pink", WIDE, wood="wood"),
            "tree_autumn": leafy("orange", "sun", ROUND, wood="wood"),
            "tree_birch": birch,
            "tree_poplar": poplar,
            "tree_pine": pine(),
            "tree_pine_snow": pine(True),
            "tree_palm": palm,
        },
        reach=2.0,
    )
    save_all(
        {
            "bush": bush("forest", "leaf"),
            "bush_flower": bush("forest", "leaf", "rose"),
            "bush_berry": bush("forest", "grass", "sun"),
            "hedge": hedge,
            "flowers_warm": flowers("coral", "sun", "white"),
            "flowers_cool": flowers("lilac", "white", "rose"),
            "reeds": reeds,
            "rock_a": rock(1, 0.8),
            "rock_b": rock(2, 1.15, 1.5),
            "rock_c": rock(6, 0.6, 2.2),
        },
        far=False,
        reach=0.9,
    )
    clouds = {
        "cloud_a": ((0, 1.6, 0, 3.0), (3.1, 0.8, 0.3, 2.1), (-3.0, 0.7, 0, 2.2), (5.2, 0.2, 0, 1.2)),
        "cloud_b": ((0, 1.1, 0, 2.3), (2.5, 0.6, 0.2, 1.6), (-2.1, 0.4, -0.2, 1.4)),
        "cloud_c": (
            (-1.5, 1.9, 0, 2.9),
            (2.0, 1.4, 0.4, 2.4),
            (-4.7, 0.7, 0, 1.8),
            (4.8, 0.5, 0, 1.7),
            (0.5, 0.5, 1.5, 1.9),
        ),
    }
    for name, lumps in clouds.items():
        save(name, Node(name, cloud(lumps), material="cloud_mat"), reach=2.5, grounded=False)
    save_all({"mountain_a": mountain_a, "mountain_b": mountain_b, "hill": lambda: [mound(24, 9)]}, reach=12)
    save("mountaintop", Node("mountaintop", mountain_top(), material="mountaintop_mat"), reach=9)
