"""What the line-ups and celebrations need: light columns, the backdrop, confetti, and tokens."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import Node, colour, join, lathe, mix, prism, save, sheet, star


def spotlight():
    """One high and centred, as the game stretches it: brightest at its foot, gone at the top."""
    sides, warm = 20, colour("glow")
    rows = [(-0.5, 0.8, 0.34), (-0.2, 0.74, 0.2), (0.2, 0.66, 0.1), (0.5, 0.6, 0.03)]
    points, colours, faces = [], [], []
    for height, r, alpha in rows:
        for k in range(sides):
            a = math.tau * k / sides
            points.append((math.sin(a) * r, height, math.cos(a) * r))
            colours.append((*warm, alpha))
    for row in range(len(rows) - 1):
        for k in range(sides):
            low, high, n = row * sides, (row + 1) * sides, (k + 1) % sides
            faces.append((low + k, low + n, high + n, high + k))
    pool = len(points)
    points.append((0, -0.499, 0))
    colours.append((*warm, 0.5))
    faces += [(pool, k, (k + 1) % sides) for k in range(sides)]
    return sheet(points, faces, colours)


def backdrop():
    """One wide and one high, centred: a dusk that darkens upwards."""
    levels = [(-0.5, mix("plum", "navy", 0.45)), (0.0, mix("navy", "ink", 0.45)), (0.5, mix("ink", "navy", 0.2))]
    points = [(x, y, 0) for y, _ in levels for x in (-0.5, 0.5)]
    return sheet(points, [(0, 1, 3, 2), (2, 3, 5, 4)], [(*c, 1) for _, c in levels for _ in (0, 1)])


def scrap(outline):
    return sheet([(x, y, 0) for x, y in outline], [tuple(range(len(outline)))], [(1, 1, 1, 1)] * len(outline))


def curl():
    points = [(math.sin(t * 4.5) * 0.09, t * 0.5, math.cos(t * 4.5) * 0.09) for t in (k / 8 for k in range(9))]
    both = [p for x, y, z in points for p in ((x, y, z), (x, y + 0.07, z))]
    return sheet(both, [(2 * k, 2 * k + 2, 2 * k + 3, 2 * k + 1) for k in range(8)], [(1, 1, 1, 1)] * len(both))


if __name__ == "__main__":
    plain = dict(shade=0, grounded=False)
    save("spotlight", Node("spotlight", spotlight(), material="spotlight_mat"), **plain)
    save("backdrop", Node("backdrop", backdrop(), material="backdrop_mat"), **plain)
    round_ = [(math.cos(a) * 0.075, math.sin(a) * 0.075) for a in (math.tau * k / 7 for k in range(7))]
    for name, shape in (
        ("square", scrap([(-0.08, -0.06), (0.08, -0.06), (0.08, 0.06), (-0.08, 0.06)])),
        ("round", scrap(round_)),
        ("curl", curl()),
    ):
        save(
            f"confetti_{name}", Node(f"confetti_{name}", shape, material="confetti_mat"), **plain
        )  # white, for particles to tint
    rim = lathe([(0.62, -0.08), (0.7, -0.05), (0.7, 0.05), (0.62, 0.08)], 20).turn(x=90).paint("sun")
    face = join(*[star(0.46, 0.12).move(0, 0, 0.08).turn(y=a) for a in (0, 180)]).paint("snow")
    save("token_star", Node("token_star", rim, face), reach=0.4, grounded=False)
    save(
        "marker_arrow",
        Node("marker_arrow", prism([(-0.3, 0.32), (0.3, 0.32), (0, 0)], 0.12, 0.03).paint("snow")),
        **plain,
    )
