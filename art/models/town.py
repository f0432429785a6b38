"""The town: shops and houses along its streets, the square, and everything that stands on a pavement."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import Shape, ball, box, disc, heart, join, lathe, mix, near, prism, rounded, save_all, star, tube
from kit.building import Block, awning, chimney, column, door, flag, gable, hip, plinth, porthole, railing, window
from nature import blob
from places import clock


def shop(colour, trim, stripes, sign, floors=1, roof="flat", roof_colour="slate"):
    """A shop with an awning, its sign over the door, and homes above."""

    def make():
        wide, deep, ground = 6.4, 6.0, 3.5
        walls = Block(wide, ground + floors * 2.9, deep, colour)
        walls.on("front", 1.0, 0.55, window(3.4, 1.9, trim)).on("front", -2.1, 0, door(trim, 1.3, 2.4))
        walls.on("front", 0, ground - 0.25, awning(wide - 0.3, 1.25, 0.5, stripes))
        for f in range(floors):
            y = ground + 0.75 + f * 2.9
            walls.row("front", 2, 3.0, y, window(1.2, 1.45, "white", trim if f == 0 else None))
            walls.row("left", 2, 2.5, y, window(1.15, 1.45)).row("right", 2, 2.5, y, window(1.15, 1.45)).row(
                "back", 2, 3.0, y, window(1.15, 1.45)
            )
        top = ground + floors * 2.9
        board = sign().move(0, ground + 0.75 + (floors - 1) * 2.9 + 0.6, deep / 2 + 0.35)
        if roof == "gable":
            cover = gable(wide, deep, 2.5, roof_colour, colour, 0.4).move(0, top, 0)
            extra = [porthole(0.45).move(0, top + 0.45, deep / 2), chimney(1.8).move(1.7, top + 0.9, -1.4)]
        elif roof == "hip":
            cover = hip(wide, deep, 2.2, roof_colour, 0.35).move(0, top, 0)
            extra = [chimney(1.7).move(1.6, top + 0.8, -1.0)]
        else:
            cover = join(
                box(wide + 0.5, 0.34, deep + 0.5, 0.09).paint("white"),
                box(wide + 0.1, 0.6, deep + 0.1, 0.08).move(0, 0.3, 0).paint(trim),
                box(wide - 0.4, 0.05, deep - 0.4, 0).move(0, 0.9, 0).paint(mix(trim, "snow", 0.5)),
            ).move(0, top, 0)
            extra = [chimney(1.3).move(-1.8, top + 0.7, -1.6)]
        return [walls.shape(), cover, near(lambda: board), *extra]

    return make


def loaf():
    bread = prism(
        rounded([(-0.8, 0), (0.8, 0), (0.95, 0.55), (0.6, 0.85), (-0.6, 0.85), (-0.95, 0.55)], 0.3), 0.5, 0.15
    ).paint("wood", "timber")
    return join(
        bread, *[box(0.12, 0.5, 0.56, 0.04).turn(z=-25).move(x, 0.3, 0).paint("cream") for x in (-0.45, 0, 0.45)]
    )


def cup():
    handle = tube(
        [(math.cos(a) * 0.28, math.sin(a) * 0.28, 0) for a in (math.tau * k / 8 for k in range(8))],
        0.09,
        5,
        closed=True,
    )
    return join(
        lathe([(0.38, 0), (0.6, 0.25), (0.64, 0.9), (0.52, 0.9), (0, 0.8)], 12)
        .paint("snow")
        .paint_where("bark", lambda p: p.y > 0.8 and math.hypot(p.x, p.z) < 0.5),
        handle.move(-0.75, 0.5, 0).paint("snow"),
        disc(0.85, 0.1, 12).move(0, -0.08, 0).paint("coral"),
    )


def daisy():
    petals = [
        ball(0.3, 1).smooth().scale(1, 1, 0.5).move(math.sin(a) * 0.45, 0.5 + math.cos(a) * 0.45, 0)
        for a in (math.tau * k / 7 for k in range(7))
    ]
    return join(join(*petals).paint("rose"), ball(0.3, 2).scale(1, 1, 0.7).move(0, 0.5, 0.1).paint("sun"))


def gift():
    return join(
        box(1.1, 0.85, 0.8, 0.08).paint("sea"),
        box(0.22, 0.88, 0.84, 0.03).paint("sun"),
        box(1.2, 0.24, 0.9, 0.06).move(0, 0.7, 0).paint("sea"),
        box(0.24, 0.27, 0.94, 0.03).move(0, 0.7, 0).paint("sun"),
        ball(0.22, 2).scale(1.2, 0.8, 0.7).move(0.22, 1.05, 0).mirrored().paint("sun"),
    )


def row_house(colour, roof, floors, style):
    def make():
        high = 0.4 + floors * 3.0
        walls = Block(5.0, high, 5.6, colour)
        walls.on("front", -1.2, 0, door(roof, 1.25, 2.3, steps=2)).on(
            "front", 1.1, 0.95, window(1.3, 1.5, flowers="coral")
        )
        for f in range(1, floors):
            walls.row("front", 2, 2.3, 0.95 + f * 3.0, window(1.15, 1.45, shutters=roof if f == 1 else None))
        for f in range(floors):
            walls.row("back", 2, 2.3, 0.95 + f * 3.0, window(1.15, 1.4)).on(
                "left", 0, 0.95 + f * 3.0, window(1.15, 1.4)
            ).on("right", 0, 0.95 + f * 3.0, window(1.15, 1.4))
        if style == "gable":
            top = join(gable(5.0, 5.6, 2.6, roof, colour, 0.4), porthole(0.42).move(0, 0.6, 2.8))
        elif style == "side":
            top = join(
                gable(5.6, 5.0, 2.3, roof, colour, 0.4).turn(y=90),
                join(
                    box(1.5, 1.2, 1.6, 0.06).paint("white"),
                    gable(1.5, 1.6, 0.8, roof, "white", 0.2, 0.16).move(0, 1.2, 0),
                    window(0.75, 0.75).move(0, 0.3, 0.8),
                ).move(0, 0.5, 1.7),
            )
        else:
            top = hip(5.0, 5.6, 2.5, roof, 0.35, 0.3)
        return [walls.shape(), top.move(0, high, 0), chimney(1.8).move(1.3, high + 0.9, -1.3)]

    return make


def town_hall():
    main = Block(12.4, 6.6, 7.4, "cream", at=(0, 0.5, 0))
    for x in (-4.9, -3.0, 3.0, 4.9):
        main.on("front", x, 0.7, window(1.2, 2.1, arched=True)).on("front", x, 3.9, window(1.2, 1.7, flowers="coral"))
    for side in ("left", "right"):
        main.row(side, 2, 3.0, 0.7, window(1.2, 2.1, arched=True)).row(side, 2, 3.0, 3.9, window(1.2, 1.7))
    main.row("back", 4, 2.8, 3.9, window(1.2, 1.7))
    tower = Block(3.6, 11.4, 3.6, "cream", at=(0, 0.5, 2.6))
    tower.on("front", 0, 0, door("sea", 1.8, 2.9, arched=True, steps=0)).on(
        "front", 0, 3.9, window(1.5, 1.9, arched=True, flowers="coral")
    )
    for side in ("front", "left", "right"):
        tower.on(side, 0, 9.5, clock(0.95))
    top = join(
        box(4.4, 0.34, 4.4, 0.1).paint("white"),
        lathe([(1.5, 0.2), (1.45, 1.5)], 8).paint("white"),
        *[window(0.7, 0.9, arched=True, bars=False).move(0, 0.45, 1.36).turn(y=a) for a in (0, 90, -90)],
        lathe([(1.85, 1.45), (1.9, 1.65), (1.5, 2.4), (0.5, 3.1), (0.22, 4.2), (0, 4.4)], 10, 70).paint(
            "teal", mix("teal", "mint", 0.4)
        ),
        near(lambda: flag(1.7, "coral").move(0, 4.2, 0))
    ).move(0, 11.9, 2.6)
    stairs = join(
        *[box(13.0 + k * 0.7, 0.54 - k * 0.18, 8.0 + k * 0.7, 0.05).move(0, 0, 0.4 + k * 0.3) for k in range(3)]
    ).paint("stone")
    return [stairs, main.shape(), hip(12.4, 7.4, 2.6, "teal", 0.4, 0.35).move(0, 7.1, 0), tower.shape(), top]


def hospital():
    main = Block(9.6, 6.8, 6.4, "white", at=(0, 0.2, 0))
    main.row("front", 4, 2.2, 3.9, window(1.3, 1.5, "sky"))
    main.row("front", 2, 6.4, 0.9, window(1.7, 1.5, "sky")).row("back", 4, 2.2, 3.9, window(1.3, 1.5, "sky"))
    for side in ("left", "right"):
        main.row(side, 2, 2.8, 0.9, window(1.3, 1.5, "sky")).row(side, 2, 2.8, 3.9, window(1.3, 1.5, "sky"))
    main.on("front", 0, 0, window(2.6, 2.5, "sky"))
    porch = join(
        box(4.2, 0.34, 2.6, 0.1).move(0, 2.95, 4.3).paint("coral"),
        *[column(2.95, 0.13).move(x, 0, 5.2) for x in (-1.8, 1.8)]
    )
    slab = join(box(10.2, 0.4, 7.0, 0.12).paint("sky"), box(3.0, 2.0, 2.2, 0.1).move(0, 0.3, 1.6).paint("white")).move(
        0, 7.0, 0
    )
    sign = heart(0.75, 0.3).paint("coral").move(0, 8.4, 2.85)
    return [plinth(10.2, 7.0), main.shape(), porch, slab, sign]


def office():
    tower = Block(6.4, 14.5, 6.4, "sky", at=(0, 0.3, 0), r=0.25)
    for f in range(4):
        for side in ("front", "left", "right", "back"):
            tower.on(side, 0, 3.7 + f * 2.6, window(5.2, 1.6, "white", bars=False))
    tower.on("front", 0, 0, window(2.6, 2.6, "white")).on(
        "front", 0, 2.75, box(4.0, 0.3, 2.0, 0.1).move(0, 0, 0.3).paint("sun")
    )
    crown = join(
        box(6.9, 0.4, 6.9, 0.14).paint("white"),
        box(3.4, 1.2, 3.4, 0.14).move(0, 0.35, 0).paint("sea"),
        near(
            lambda: join(box(0.12, 2.6, 0.12, 0).paint("white"), ball(0.22, 1).move(0, 2.7, 0).paint("coral")).move(
                0.9, 1.5, 0.9
            )
        ),
        near(lambda: lathe([(0.85, 0.7), (0.3, 0.1), (0, 0)], 10, 80).turn(x=50).move(-0.8, 1.75, 0.3).paint("white")),
    )
    return [plinth(7.2, 7.2, 0.34), tower.shape(), crown.move(0, 14.8, 0)]


def stall(colour, goods):
    def make():
        legs = join(*[box(0.12, 2.6, 0.12, 0).move(x, 0, z) for x in (-1.4, 1.4) for z in (-0.8, 0.8)]).paint("wood")
        table = join(
            box(2.8, 0.85, 1.2, 0.06).move(0, 0, 0.35).paint("timber"),
            box(2.95, 0.1, 1.35, 0.03).move(0, 0.85, 0.35).paint("wood"),
        )
        cover = join(
            awning(3.2, 1.25, 0.55, (colour, "white")), awning(3.2, 1.25, 0.55, (colour, "white")).turn(y=180)
        ).move(0, 3.15, 0)
        heaps = near(
            lambda: join(
                *[
                    lathe([(0, -0.13), (0.13, -0.06), (0.14, 0.05), (0, 0.13)], 6, 180)
                    .move(-1.15 + 0.26 * k, 1.08 + 0.07 * (j % 2), 0.1 + j * 0.25)
                    .paint(goods[k // 3 % len(goods)])
                    for k in range(9)
                    for j in range(3)
                ]
            )
        )
        return [legs, table, cover, heaps]

    return make


def fountain():
    basin = (
        lathe([(2.5, 0), (2.6, 0.1), (2.55, 0.75), (2.7, 0.8), (2.7, 0.98), (2.3, 0.98), (2.25, 0.7)], 16)
        .paint("stone")
        .without(lambda p: p.y < 0.72 and math.hypot(p.x, p.z) < 1)
    )
    water = join(lathe([(2.28, 0.7), (0, 0.74)], 16), lathe([(1.1, 2.0), (0, 2.05)], 12)).paint("sky", "mist")
    stem = (
        lathe([(0.6, 0.6), (0.3, 0.9), (0.26, 1.5), (1.15, 1.85), (1.25, 2.1), (1.08, 2.1), (1.0, 1.98)], 12)
        .paint("stone")
        .without(lambda p: p.y > 1.95 and math.hypot(p.x, p.z) < 0.3)
    )
    jets = near(
        lambda: join(
            *[
                tube([(0, 2.0, 0), (0, 2.95, 0.22), (0, 2.9, 0.62), (0, 2.05, 0.95)], [0.1, 0.09, 0.08, 0.04], 5).turn(
                    y=k * 60
                )
                for k in range(6)
            ],
            *[
                tube([(0, 2.0, 1.1), (0, 1.7, 1.5), (0, 0.75, 1.75)], [0.08, 0.08, 0.1], 5).turn(y=k * 60 + 30)
                for k in range(6)
            ]
        ).paint("sky", "snow")
    )
    return [basin, water, stem, jets]


def bandstand():
    floor = join(
        lathe([(3.3, 0), (3.3, 0.35), (3.1, 0.6), (0, 0.6)], 8).paint("stone"),
        box(1.8, 0.3, 1.0, 0.05).move(0, 0, 3.3).paint("stone"),
    )
    posts = join(
        *[
            column(2.7, 0.12).move(math.sin(a) * 2.75, 0.6, math.cos(a) * 2.75)
            for a in (math.tau * (k + 0.5) / 8 for k in range(8))
        ]
    )
    roof = (
        lathe([(3.0, 3.3), (3.45, 3.2), (3.5, 3.4), (2.2, 4.2), (0.7, 5.0), (0, 5.2)], 8, 30)
        .paint("coral")
        .paint_where("white", lambda p: int(math.atan2(p.x, p.z) / math.tau * 8 + 8) % 2 == 0 and p.y > 3.35)
    )
    rails = near(lambda: join(*[railing(1.95, 0.7).move(0, 0.6, 2.55).turn(y=k * 45) for k in range(1, 8)]))
    return [floor, posts, roof, rails, near(lambda: star(0.4, 0.14).move(0, 5.55, 0).paint("sun"))]


def lamp():
    return [
        lathe([(0.24, 0), (0.2, 0.25), (0.09, 0.4), (0.08, 3.3)], 7).paint("navy"),
        lathe([(0.16, 3.25), (0.3, 3.4), (0.24, 3.85)], 7).glowing(),
        lathe([(0.36, 3.82), (0.1, 4.1), (0, 4.2)], 7).paint("navy"),
        near(
            lambda: join(
                box(0.7, 0.06, 0.06, 0).move(0, 2.75, 0).paint("navy"),
                *[lathe([(0, -0.16), (0.24, 0), (0, 0.2)], 6, 180).move(x, 2.6, 0).paint("rose") for x in (-0.42, 0.42)]
            )
        ),
    ]


def bench():
    return [
        join(
            *[box(2.0, 0.08, 0.17, 0.025).move(0, 0.52, z) for z in (-0.2, 0.02, 0.24)],
            *[box(2.0, 0.17, 0.07, 0.025).turn(x=-10).move(0, y, -0.36) for y in (0.72, 0.96)]
        ).paint("timber"),
        join(*[box(0.1, h, 0.1, 0).move(x, 0, z) for x in (-0.8, 0.8) for z, h in ((0.24, 0.52), (-0.33, 1.1))]).paint(
            "navy"
        ),
    ]


def fence(colour):
    def make():
        pales = [
            prism([(-0.11, 0), (0.11, 0), (0.11, 0.82), (0, 0.98), (-0.11, 0.82)], 0.08, 0).move(-1.75 + 0.5 * k, 0, 0)
            for k in range(8)
        ]
        return [join(*pales, *[box(4.0, 0.1, 0.08, 0).move(0, y, -0.07) for y in (0.25, 0.62)]).paint(colour)]

    return make


def rail_fence():
    return [
        join(*[box(0.2, 1.05, 0.2, 0.05).move(x, 0, 0) for x in (-1.9, 0, 1.9)]).paint("bark"),
        join(*[box(3.9, 0.15, 0.1, 0.03).move(0, y, 0.1) for y in (0.35, 0.74)]).paint("wood"),
    ]


def wall():
    return [box(4.0, 0.9, 0.5, 0.08).paint("rock", "stone"), box(4.1, 0.16, 0.62, 0.05).move(0, 0.88, 0).paint("white")]


def board_sign(colour, symbol):
    def make():
        return [
            box(0.16, 2.3, 0.16, 0.04).paint("wood"),
            box(1.5, 0.14, 0.14, 0.04).move(0.6, 2.05, 0).paint("wood"),
            box(1.15, 0.95, 0.12, 0.05).move(0.72, 0.98, 0).paint(colour),
            symbol().move(0.72, 1.45, 0.1),
        ]

    return make


def little_house():
    return prism(
        [(-0.24, -0.28), (0.24, -0.28), (0.24, 0.05), (0.38, 0.05), (0, 0.36), (-0.38, 0.05), (-0.24, 0.05)], 0.08, 0
    ).paint("snow")


def tick():
    return (
        prism([(-0.3, 0.02), (-0.08, -0.26), (0.36, 0.24), (0.24, 0.34), (-0.09, -0.04), (-0.2, 0.12)], 0.08, 0)
        .scale(-1, 1, 1)
        .paint("snow")
    )


def signpost():
    return [
        box(0.2, 3.2, 0.2, 0.05).paint("wood"),
        ball(0.18, 1).smooth().move(0, 3.28, 0).paint("sun"),
        *[
            prism([(0, 0), (1.25, 0), (1.6, 0.26), (1.25, 0.52), (0, 0.52)], 0.14, 0.04)
            .move(-0.3, y, 0.0)
            .turn(y=a)
            .paint(c)
            for y, a, c in ((2.45, -12, "coral"), (1.8, 172, "sea"))
        ],
    ]


def gate(colour, symbol):
    """An arch over the road: its opening is 13 wide and 6.6 high."""

    def make():
        posts = join(
            *[
                join(
                    box(1.0, 6.9, 1.0, 0.16).paint("white"),
                    box(1.4, 0.5, 1.4, 0.12).paint("stone"),
                    *[box(1.04, 0.7, 1.04, 0.14).move(0, y, 0).paint(colour) for y in (1.2, 2.8, 4.4)],
                    near(lambda: flag(1.9, "sun", 1.1).move(0, 8.2, 0))
                ).move(x, 0, 0)
                for x in (-7.0, 7.0)
            ]
        )
        beam = prism(
            rounded(
                [(-7.6, 6.6), (7.6, 6.6), (7.6, 8.2), (2.6, 8.6), (0, 9.5), (-2.6, 8.6), (-7.6, 8.2)],
                [0.2, 0.2, 0.3, 1.2, 1.8, 1.2, 0.3],
            ),
            0.9,
            0.16,
        ).paint(colour)
        bulbs = near(
            lambda: join(
                *[ball(0.17, 1).smooth().move(x, y, z) for x in range(-6, 7, 2) for y, z in ((6.95, 0.5), (6.95, -0.5))]
            ).glowing()
        )
        return [posts, beam, bulbs, join(symbol(), symbol().turn(y=180))]

    return make


def start_stars():
    return join(*[star(r, 0.2).move(x, 7.85, 0.5).paint("sun") for x, r in ((-2.0, 0.5), (0, 0.85), (2.0, 0.5))])


def chequers():
    squares = [
        box(0.5, 0.5, 0.1, 0).move((k - 6.5) * 0.5, 7.2 + 0.5 * j, 0.46).paint("ink" if (k + j) % 2 else "snow")
        for k in range(14)
        for j in range(2)
    ]
    return join(*squares).without(lambda p: p.z < 0.5)


def tunnel():
    """The mouth of a tunnel for the road, 12 wide; it faces +z, and the hill has a hole there."""
    arch = [(math.cos(a) * 6.0, 3.4 + math.sin(a) * 4.2) for a in (math.pi * k / 12 for k in range(13))]
    outer = [(math.cos(a) * 7.6, 3.4 + math.sin(a) * 5.8) for a in (math.pi * k / 12 for k in range(13))]
    ring = prism([(7.6, 0), *outer, (-7.6, 0), (-6.0, 0), *reversed(arch), (6.0, 0)], 1.6, 0.2).paint("rock", "stone")
    key = prism([(-0.6, 0), (0.6, 0), (0.85, 1.9), (-0.85, 1.9)], 1.9, 0.12).move(0, 7.45, 0).paint("white")
    inside = [(6.05, 0), *[(x * 1.005, y) for x, y in arch], (-6.05, 0)]
    points = [(x, y, z) for z in (0.7, -11) for x, y in inside]
    n = len(inside)
    bore = Shape(points, [(k, k + 1, k + 1 + n, k + n) for k in range(n - 1)], 60).paint(
        "slate", "ink"
    )
    roof = [(7.0, 0), *[(x * 0.92, y * 0.95) for x, y in outer], (-7.0, 0)]
    points = [(x, y, z) for z in (0, -11) for x, y in roof]
    m = len(roof)
    shell = Shape(points, [(k, k + m, k + 1 + m, k + 1) for k in range(m - 1)], 60).paint("rock", "stone")
    return [ring, key, bore, shell]


def mailbox():
    return [
        box(0.14, 1.1, 0.14, 0).paint("wood"),
        prism(rounded([(-0.22, 0), (0.22, 0), (0.22, 0.42), (-0.22, 0.42)], [0, 0, 0.2, 0.2]), 0.7, 0.05)
        .move(0, 1.05, 0)
        .paint("coral"),
        box(0.05, 0.3, 0.14, 0).move(0.25, 1.3, 0).paint("sun"),
    ]


def cafe_table():
    chair = join(
        lathe([(0.3, 0.5), (0.3, 0.57)], 7),
        box(0.5, 0.5, 0.06, 0.02).move(0, 0.6, -0.27),
        *[box(0.05, 0.5, 0.05, 0).move(x, 0, z) for x in (-0.2, 0.2) for z in (-0.2, 0.2)]
    ).paint("teal")
    return [
        lathe([(0.3, 0), (0.06, 0.08), (0.06, 0.8), (0.62, 0.82), (0.62, 0.9), (0, 0.9)], 10).paint("white"),
        box(0.07, 2.3, 0.07, 0).move(0, 0.5, 0).paint("white"),
        lathe([(1.5, 2.3), (0.8, 2.7), (0, 2.9)], 8, 30)
        .paint("coral")
        .paint_where("white", lambda p: int(math.atan2(p.x, p.z) / math.tau * 8 + 8) % 2 == 0),
        *[chair.copy().move(0, 0, -1.05).turn(y=a) for a in (20, 140, 260)],
    ]


def sheep():
    wool = join(
        blob(0.62, 2, 0.85).scale(0.9, 1, 1.2).move(0, 0.85, 0), ball(0.2, 1).smooth().move(0, 1.18, 0.72)
    ).paint("white")
    return [
        wool,
        ball(0.27, 2).scale(0.85, 1.1, 1).move(0, 0.98, 0.84).paint("ink"),
        ball(0.12, 1).scale(1.5, 0.6, 0.7).move(0.3, 1.05, 0.78).mirrored().paint("ink"),
        near(lambda: ball(0.05, 1).move(0.12, 1.06, 1.07).mirrored().paint("snow")),
        *[box(0.14, 0.45, 0.14, 0).move(x, 0, z).paint("ink") for x in (-0.27, 0.27) for z in (-0.38, 0.38)],
    ]


if __name__ == "__main__":
    save_all(
        {
            "shop_bakery": shop("cream", "coral", ("coral", "white"), loaf, 1, "hip", "brick"),
            "shop_cafe": shop("mint", "teal", ("teal", "white"), cup, 1, "flat"),
            "shop_florist": shop("pink", "plum", ("lilac", "white"), daisy, 1, "gable", "plum"),
            "shop_toys": shop("lemon", "sea", ("sea", "white"), gift, 2, "flat"),
            "townhouse_a": row_house("sky", "navy", 2, "gable"),
            "townhouse_b": row_house("coral", "slate", 3, "side"),
            "townhouse_c": row_house("lemon", "leaf", 2, "hip"),
            "townhouse_d": row_house("mint", "brick", 3, "gable"),
            "townhouse_e": row_house("white", "coral", 2, "side"),
            "townhouse_f": row_house("lilac", "plum", 3, "hip"),
            "town_hall": town_hall,
            "hospital": hospital,
            "office": office,
            "bandstand": bandstand,
        },
        reach=2.0,
        shade=0.85,
    )
    save_all(
        {
            "stall_fruit": stall("coral", ("red", "sun", "leaf")),
            "stall_flowers": stall("sea", ("rose", "lilac", "white")),
            "fountain": fountain,
            "lamp": lamp,
            "bench": bench,
            "fence_white": fence("white"),
            "fence_rail": rail_fence,
            "wall": wall,
            "signpost": signpost,
            "sign_for_sale": board_sign("coral", little_house),
            "sign_sold": board_sign("leaf", tick),
            "gate_start": gate("leaf", start_stars),
            "gate_finish": gate("coral", chequers),
            "tunnel": tunnel,
            "mailbox": mailbox,
            "cafe_table": cafe_table,
            "sheep": sheep,
        },
        far=False,
        reach=1.2,
        shade=0.85,
    )
