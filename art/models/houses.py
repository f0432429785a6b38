"""The twelve houses for sale, from a caravan to a castle."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import Node, box, disc, join, lathe, mix, near, prism, rounded, save_all, tube
from kit.building import (
    Block,
    awning,
    battlements,
    chimney,
    column,
    cone,
    door,
    flag,
    gable,
    hip,
    plinth,
    porthole,
    railing,
    window,
)
from nature import blob, trunk


def shrub(x, z, r=0.55, low="forest", high="leaf"):
    return near(
        lambda: blob(r, x + z, 0.9, rings=1 if r < 0.5 else 2)
        .move(x, r * 0.5, z)
        .without(lambda p: p.y < 0)
        .paint(low, high)
    )


def caravan():
    outline = rounded(
        [(-3.1, 0.55), (3.1, 0.55), (3.1, 2.5), (2.2, 3.5), (-2.2, 3.5), (-3.1, 2.5)], [0.3, 0.3, 0.6, 1.0, 1.0, 0.6], 3
    )
    shell = prism(outline, 2.7, 0.22).paint("white")
    band = prism([(x * 1.008, min(y, 1.5)) for x, y in outline], 2.74, 0.2).paint("teal")
    side = Block(6.2, 0.1, 2.7, None, at=(0, 0.6, 0))
    side.on("front", -1.75, 1.15, window(1.3, 0.8, "white", flowers="rose")).on(
        "front", 1.9, 1.15, window(1.1, 0.8, "white")
    )
    side.on("front", 0.2, 0.12, door("coral", 1.05, 2.0, arched=True, steps=0)).on("back", 0, 1.15, window(1.9, 0.8))
    side.on("front", 0.2, 0, box(1.3, 0.2, 0.6, 0.06).move(0, -0.5, 0.45).paint("wood"))
    tyres = [
        lathe([(0, -0.14), (0.5, -0.14), (0.54, 0), (0.5, 0.14), (0.28, 0.16), (0, 0.12)], 12)
        .turn(x=90)
        .move(x, 0.54, 1.22)
        .paint("tyre")
        .paint_where("white", lambda p: math.hypot(p.x - x, p.y - 0.54) < 0.3)
        for x in (-1.55, 1.7)
    ]
    hitch = near(
        lambda: join(
            tube([(3.0, 0.7, 0.5), (4.2, 0.62, 0)], 0.07, 5),
            tube([(3.0, 0.7, -0.5), (4.2, 0.62, 0)], 0.07, 5),
            box(0.1, 0.62, 0.1, 0).move(4.1, 0, 0),
        ).paint("slate")
    )
    cover = awning(3.4, 1.9, 0.4, ("coral", "white")).move(0.4, 3.05, 1.33)
    poles = near(lambda: join(*[box(0.09, 2.6, 0.09, 0).move(x, 0, 3.2) for x in (-1.25, 2.05)]).paint("white"))
    chair = near(
        lambda: join(
            box(0.7, 0.08, 0.7, 0.02).move(0, 0.5, 0),
            box(0.7, 0.8, 0.08, 0.02).turn(x=-14).move(0, 0.5, -0.34),
            *[box(0.07, 0.5, 0.07, 0).move(x, 0, z) for x in (-0.3, 0.3) for z in (-0.3, 0.3)],
        )
        .paint("sun")
        .turn(y=-25)
        .move(1.5, 0, 2.3)
    )
    return [shell, band, side.shape(), *tyres, hitch, cover, poles, chair, shrub(-2.5, 1.9, 0.5), shrub(-3.3, 1.5, 0.4)]


def log_cabin():
    walls = Block(7, 2.9, 5.6, "wood")
    for side, length, out in (("front", 7.3, 0), ("back", 7.3, 0), ("left", 5.9, 0), ("right", 5.9, 0)):
        for k in range(5):
            walls.on(
                side,
                0,
                0.3 + k * 0.58,
                near(
                    lambda: tube([(-length / 2 - 0.2, 0, 0), (length / 2 + 0.2, 0, 0)], 0.3, 6).paint(
                        "wood" if k % 2 else mix("wood", "timber", 0.35)
                    )
                ),
            )
    walls.on("front", -1.1, 0, door("leaf", 1.2, 2.2).move(0, 0, 0.22)).on(
        "front", 1.6, 1.0, window(1.3, 1.1, "cream", flowers="coral").move(0, 0, 0.22)
    )
    walls.on("left", 0, 1.0, window(1.2, 1.1, "cream").move(0, 0, 0.22)).on(
        "right", 0.8, 1.0, window(1.2, 1.1, "cream").move(0, 0, 0.22)
    )
    roof = gable(5.8, 7.2, 2.3, "forest", "timber", 0.8, 0.34).turn(y=90).move(0, 2.9, 0)
    stack = join(box(1.1, 4.9, 0.9, 0.12), box(1.5, 1.6, 1.1, 0.12)).paint("rock", "stone").move(3.75, 0, -0.9)
    pots = box(1.25, 0.22, 1.05, 0.06).move(3.75, 4.85, -0.9).paint("rock")
    logs = near(
        lambda: join(
            *[
                lathe([(0.2, -0.5), (0.2, 0.5)], 7).turn(x=90).move(-2.9 + x, y, 3.5).paint("timber")
                for x, y in ((-0.42, 0.2), (0, 0.2), (0.42, 0.2), (-0.2, 0.55), (0.2, 0.55), (0, 0.88))
            ]
        )
    )
    return [walls.shape(), roof, stack, pots, logs, shrub(2.9, 3.3, 0.55)]


def thatched():
    walls = Block(7.4, 2.8, 5.4, "white")
    walls.on("front", 0, 0, door("sea", 1.25, 2.25, "wood", arched=True)).on(
        "left", 0, 0.95, window(1.2, 1.1, "wood")
    ).on("right", 0, 0.95, window(1.2, 1.1, "wood"))
    for x in (-2.3, 2.3):
        walls.on("front", x, 0.95, window(1.15, 1.1, "wood", "sky", "rose"))
    outline = rounded(
        [
            (-3.75, -0.75),
            (-3.3, -0.95),
            (-1.2, 1.2),
            (0, 1.7),
            (1.2, 1.2),
            (3.3, -0.95),
            (3.75, -0.75),
            (2.0, 1.9),
            (0, 3.1),
            (-2.0, 1.9),
        ],
        [0.1, 0.1, 1, 0.6, 1, 0.1, 0.1, 1.5, 1.0, 1.5],
    )
    thatch = prism(outline, 8.7, 0.2).turn(y=90).move(0, 3.15, 0).paint("timber", "sand")
    fill = prism([(-2.65, -0.1), (2.65, -0.1), (0, 2.4)], 7.3, 0).turn(y=90).move(0, 2.8, 0).paint("white")
    ridge = tube([(-4.1, 6.15, 0), (0, 6.25, 0), (4.1, 6.15, 0)], 0.24, 6).paint("wood")
    brow = join(
        prism(rounded([(-1.35, 0), (1.35, 0), (0.8, 1.15), (-0.8, 1.15)], [0.1, 0.1, 0.6, 0.6]), 1.7, 0.3).paint(
            "sand"
        ),
        window(0.9, 0.62, "wood").move(0, 0.12, 0.84),
    ).move(0, 3.75, 1.75)
    return [
        walls.shape(),
        thatch,
        fill,
        ridge,
        brow,
        chimney(2.0, "stone").move(2.6, 5.0, -0.5),
        shrub(-3.4, 3.2, 0.6, "forest", "leaf"),
        shrub(-1.35, 3.1, 0.45, "leaf", "rose"),
        shrub(3.5, 3.1, 0.5, "leaf", "pink"),
    ]


def beach_hut():
    stilts = join(*[box(0.3, 1.9, 0.3, 0.05).move(x, 0, z) for x in (-2.7, 0, 2.7) for z in (-2.3, 2.9)]).paint("wood")
    deck = box(6.6, 0.26, 7.0, 0.06).move(0, 1.75, 0.6).paint("timber")
    walls = Block(5.2, 2.7, 4.4, "mint", at=(0, 2.0, -0.4))
    for k in range(-2, 3):
        walls.on("front", k * 1.04, 0, near(lambda: box(0.52, 2.68, 0.06, 0).paint("white")))
    walls.on("front", -1.1, 0, door("coral", 1.15, 2.1, steps=0)).on("front", 1.1, 0.8, window(1.2, 1.1, flowers="sun"))
    walls.on("left", 0, 0.8, window(1.2, 1.1)).on("right", 0, 0.8, window(1.2, 1.1))
    roof = gable(5.3, 4.6, 2.1, "coral", "white", 0.55).move(0, 4.7, -0.4)
    rails = join(
        railing(3.9).move(1.25, 2.0, 3.95),
        railing(6.4).turn(y=90).move(3.15, 2.0, 0.7),
        railing(6.4).turn(y=90).move(-3.15, 2.0, 0.7),
    )
    stairs = join(*[box(1.5, 0.2, 0.5, 0.04).move(-1.9, 1.55 - k * 0.36, 4.3 + k * 0.46) for k in range(4)]).paint(
        "timber"
    )
    ring = near(
        lambda: tube(
            [(math.cos(a) * 0.36, math.sin(a) * 0.36, 0) for a in (math.tau * k / 10 for k in range(10))],
            0.11,
            5,
            closed=True,
        )
        .paint("white")
        .paint_where("coral", lambda p: p.x * p.y > 0)
        .move(0, 5.5, 1.95)
    )
    board = near(
        lambda: prism(
            [(math.sin(t) * 0.34, -math.cos(t) * 1.35) for t in (math.tau * k / 12 for k in range(12))], 0.1, 0.03
        )
        .turn(z=8)
        .move(2.9, 3.3, 2.0)
        .paint("sun", "orange")
    )
    return [stilts, deck, walls.shape(), roof, rails, stairs, ring, board]


def town_house():
    walls = Block(5.0, 9.2, 6.0, "brick")
    for level, y in enumerate((3.9, 6.7)):
        walls.row("front", 2, 2.0, y, window(1.15, 1.5, "white", "navy", "sun" if level == 0 else None))
        walls.row("back", 2, 2.0, y, window(1.15, 1.5)).on("right", 0.9, y, window(1.15, 1.5)).on(
            "left", -0.9, y, window(1.15, 1.5)
        )
    walls.on("front", -1.1, 0, door("navy", 1.3, 2.5, steps=2)).on("front", 1.15, 1.0, window(1.3, 1.6))
    walls.on("front", 0, 3.15, box(5.1, 0.22, 0.3, 0.05).paint("white"))
    steps = [
        (-2.7, 0),
        (2.7, 0),
        (2.7, 0.75),
        (2.0, 0.75),
        (2.0, 1.5),
        (1.3, 1.5),
        (1.3, 2.25),
        (0.65, 2.25),
        (0.65, 2.95),
    ]
    outline = steps + [(-x, y) for x, y in reversed(steps[2:])]
    front = prism(outline, 0.45, 0.07).paint("white")
    face = prism([(x * 0.88, y * 0.9 + 0.02) for x, y in outline], 0.5, 0.05).paint("brick")
    roof = gable(4.9, 5.6, 2.35, "slate", "brick", 0.15).move(0, 9.2, 0)
    return [
        walls.shape(),
        roof,
        *[join(front.copy(), face.copy()).move(0, 9.1, z) for z in (-2.85, 2.85)],
        porthole(0.42).move(0, 9.75, 3.1),
        chimney(1.7).move(1.5, 10.2, -1.2),
        shrub(2.2, 3.5, 0.45),
    ]


def family_house():
    main = Block(7.2, 5.8, 6.4, "lemon", at=(-1.6, 0, 0))
    main.on("front", 1.9, 0, door("leaf", 1.35, 2.35)).on("front", -1.2, 0.95, window(2.2, 1.45, flowers="coral"))
    main.row("front", 3, 2.2, 3.75, window(1.15, 1.3, shutters="leaf"))
    main.row("left", 2, 2.6, 3.75, window(1.15, 1.3)).row("left", 2, 2.6, 0.95, window(1.15, 1.3)).row(
        "back", 3, 2.2, 3.75, window(1.15, 1.3)
    )
    roof = gable(6.4, 7.2, 2.5, "coral", "lemon", 0.6).turn(y=90).move(-1.6, 5.8, 0)
    dormer = join(
        box(2.0, 1.6, 2.0, 0.08).paint("lemon"),
        gable(2.0, 2.0, 0.95, "coral", "lemon", 0.25, 0.2).move(0, 1.6, 0),
        window(0.95, 0.95).move(0, 0.45, 1.0),
    ).move(-1.6, 5.95, 1.9)
    garage = Block(4.0, 2.9, 5.2, "white", at=(4.0, 0, 0.3))
    garage.on(
        "front",
        0,
        0,
        join(
            box(2.9, 2.25, 0.2, 0.05).paint("sky"),
            near(lambda: join(*[box(2.7, 0.06, 0.26, 0).move(0, y, 0) for y in (0.55, 1.1, 1.65)]).paint("white")),
        ),
    )
    garage.on("right", 0, 1.0, window(1.2, 1.0))
    lid = gable(5.2, 4.0, 1.5, "coral", "white", 0.45).turn(y=90).move(4.0, 2.9, 0.3)
    porch = join(
        box(2.1, 0.2, 1.3, 0.06).move(0, 2.75, 0.6).paint("coral"),
        *[column(2.75, 0.1).move(x, 0, 1.1) for x in (-0.85, 0.85)],
    ).move(0.3, 0, 3.2)
    return [
        main.shape(),
        roof,
        dormer,
        garage.shape(),
        lid,
        porch,
        chimney(2.0).move(-3.9, 6.9, -0.9),
        shrub(-4.4, 3.8, 0.6),
        shrub(-3.2, 3.75, 0.5, "leaf", "rose"),
    ]


def farmhouse():
    walls = Block(8.0, 4.2, 7.4, "red")
    walls.on(
        "front",
        0,
        0,
        join(
            box(3.0, 3.1, 0.16, 0.04).paint("white"),
            box(2.6, 2.8, 0.22, 0).paint("red"),
            near(
                lambda: join(
                    *[box(0.18, 3.6, 0.3, 0).turn(z=a).move(x, 0.1, 0) for a, x in ((43, 1.22), (-43, -1.22))]
                ).paint("white")
            ),
        ),
    )
    walls.row("front", 2, 5.8, 1.2, window(1.1, 1.3)).row("left", 3, 2.3, 1.2, window(1.1, 1.3)).row(
        "right", 3, 2.3, 1.2, window(1.1, 1.3)
    )
    for x in (-3.95, 3.95):
        walls.on("front", x, 0, box(0.3, 4.1, 0.16, 0.03).paint("white"))
    roof = gable(8.0, 7.4, 4.0, "slate", "red", 0.5, 0.3, bend=1.35).move(0, 4.2, 0)
    loft_ = join(
        window(1.3, 1.4, arched=True).move(0, 4.9, 3.7), box(0.25, 0.25, 1.4, 0.05).move(0, 7.4, 4.0).paint("white")
    )
    silo = join(
        lathe([(1.65, 0), (1.65, 7.0)], 14).paint("metal"),
        lathe([(1.75, 6.95), (1.7, 7.2), (1.2, 8.1), (0, 8.6)], 14, 70).paint("coral"),
        near(lambda: join(*[lathe([(1.7, y), (1.7, y + 0.16)], 14).paint("slate") for y in (1.6, 3.4, 5.2)])),
    ).move(6.1, 0, -1.2)
    cock = near(lambda: flag(1.3, "sun", 0.7).move(0, 8.2, 0))
    hay = near(
        lambda: join(
            *[
                lathe([(0.6, -0.55), (0.6, 0.55)], 10).turn(z=90).move(x, y, 4.9)
                for x, y in ((-3.4, 0.6), (-2.1, 0.6), (-2.75, 1.62))
            ]
        ).paint("sun", "sand")
    )
    return [walls.shape(), roof, loft_, silo, cock, hay]


def windmill():
    tower = lathe([(3.1, 0), (2.75, 2.8), (2.0, 8.4)], 10, 40).paint("cream", "white")
    belt = lathe([(2.85, 2.75), (3.7, 2.75), (3.7, 3.0), (2.75, 3.0)], 12).paint("wood")
    rail = near(
        lambda: join(
            *[
                box(0.1, 0.8, 0.1, 0).move(math.sin(a) * 3.6, 3.0, math.cos(a) * 3.6)
                for a in (math.tau * k / 14 for k in range(14))
            ],
            tube(
                [(math.sin(a) * 3.6, 3.8, math.cos(a) * 3.6) for a in (math.tau * k / 14 for k in range(14))],
                0.07,
                4,
                closed=True,
            ),
        ).paint("white")
    )
    cap = lathe([(2.25, 8.3), (2.4, 8.45), (2.0, 9.5), (1.1, 10.3), (0, 10.55)], 12, 70).paint(
        mix("coral", "bark", 0.2), "coral"
    )
    openings = join(
        door("coral", 1.4, 2.3, arched=True).move(0, 0, 2.85),
        window(1.0, 1.2, arched=True).turn(x=-7).move(0, 5.3, 2.36),
        window(1.0, 1.2, arched=True).turn(x=-7).move(0, 3.6, 2.58).turn(y=90),
        window(1.0, 1.2, arched=True).turn(x=-7).move(0, 5.3, 2.36).turn(y=-90),
    )
    arms = [
        join(
            box(0.2, 5.2, 0.16, 0.04).paint("wood"),
            box(1.15, 3.9, 0.1, 0.03).move(0.6, 1.1, 0).paint("white"),
            near(lambda: join(*[box(1.15, 0.09, 0.16, 0).move(0.6, y, 0) for y in (1.9, 2.8, 3.7, 4.6)]).paint("wood")),
        ).turn(z=90 * k)
        for k in range(4)
    ]
    hub = lathe([(0.42, -0.7), (0.42, 0.1), (0.2, 0.3), (0, 0.32)], 9).turn(x=90).paint("wood")
    shed = Block(3.4, 2.4, 3.2, "white", at=(3.6, 0, -0.4))
    shed.on("front", 0, 0.9, window(1.1, 1.0, flowers="sun"))
    return [
        tower,
        belt,
        rail,
        cap,
        openings,
        shed.shape(),
        gable(3.2, 3.4, 1.4, "coral", "white", 0.4).turn(y=90).move(3.6, 2.4, -0.4),
        Node("sails", *arms, hub, at=(0, 8.95, 2.95)),
        shrub(-2.6, 2.6, 0.6, "leaf", "rose"),
    ]


def treehouse():
    stem = (
        tube([(0, -0.1, 0), (0.15, 2.5, 0), (-0.1, 5.2, 0), (0.2, 9.0, -0.3)], [1.55, 0.95, 0.85, 0.4], 9)
        .paint("bark", "wood")
        .without(lambda p: p.y < 0)
    )
    roots = near(
        lambda: join(
            *[
                tube([(0, 1.2, 0.6), (0, 0.35, 1.6), (0, -0.1, 2.4)], [0.4, 0.3, 0.1], 5).turn(y=a)
                for a in (20, 140, 260)
            ]
        ).paint("bark")
    )
    deck = lathe([(3.3, 3.7), (3.45, 3.8), (3.4, 4.0), (0, 4.0)], 12).paint("timber")
    struts = near(
        lambda: join(*[tube([(0, 2.2, 0.7), (0, 3.75, 2.7)], 0.16, 5).turn(y=a) for a in (45, 135, 225, 315)]).paint(
            "wood"
        )
    )
    hut = Block(3.9, 2.6, 3.5, "sun", at=(0.1, 4.0, 0.2))
    hut.on("front", -0.85, 0, door("sea", 1.05, 2.0, "white", arched=True, steps=0)).on(
        "front", 0.95, 0.8, window(1.0, 1.0, flowers="coral")
    )
    hut.on("left", 0, 0.8, porthole(0.5)).on("right", 0, 0.8, porthole(0.5))
    roof = gable(4.0, 3.8, 2.0, "coral", "sun", 0.55).move(0.1, 6.6, 0.2)
    leaves = join(
        blob(2.3, 1).move(-2.6, 8.2, -1.3),
        blob(2.5, 2).move(1.9, 9.1, -2.0),
        blob(1.7, 3).move(3.6, 7.4, -0.9),
        blob(1.9, 5).move(-0.7, 10.3, -1.5),
    ).paint("forest", "leaf")
    rails = near(
        lambda: join(
            *[
                box(0.1, 0.85, 0.1, 0).move(math.sin(a) * 3.25, 4.0, math.cos(a) * 3.25)
                for a in (math.tau * k / 12 for k in range(2, 12))
            ],
            tube(
                [(math.sin(a) * 3.25, 4.85, math.cos(a) * 3.25) for a in (math.tau * k / 12 for k in range(2, 12))],
                0.07,
                4,
            ),
        ).paint("wood")
    )
    ladder = (
        join(
            box(0.13, 4.4, 0.13, 0).turn(x=-14).move(-0.4, 0, 4.35),
            box(0.13, 4.4, 0.13, 0).turn(x=-14).move(0.4, 0, 4.35),
            near(lambda: join(*[box(0.8, 0.1, 0.13, 0).move(0, k * 0.52 + 0.3, 4.28 - k * 0.13) for k in range(8)])),
        )
        .move(0.6, 0, 0)
        .paint("wood")
    )
    swing = near(
        lambda: join(
            box(0.05, 2.6, 0.05, 0).move(-0.4, 1.0, 0),
            box(0.05, 2.6, 0.05, 0).move(0.4, 1.0, 0),
            box(1.0, 0.12, 0.4, 0.03).move(0, 0.9, 0),
        )
        .paint("coral")
        .turn(y=70)
        .move(-2.6, 0, 0.8)
    )
    return [stem, roots, deck, struts, hut.shape(), roof, leaves, rails, ladder, swing]


def villa():
    ground = Block(9.0, 3.2, 6.4, "white", at=(-0.6, 0.25, -1.2), r=0.1)
    upper = Block(6.4, 3.0, 5.4, "white", at=(1.3, 3.55, -1.0), r=0.1)
    ground.on("front", 1.9, 0.25, window(4.0, 2.5, "slate")).on(
        "front", -1.0, 0, door("orange", 1.4, 2.6, "slate", steps=0)
    )
    ground.on("front", -3.2, 0, box(2.0, 3.15, 0.2, 0.05).paint("timber")).on(
        "left", 0, 0.7, window(3.4, 1.7, "slate")
    ).on("back", 0, 0.9, window(5.0, 1.5, "slate"))
    upper.on("front", 0.4, 0.3, window(4.4, 2.2, "slate")).on("right", 0, 0.5, window(3.0, 1.8, "slate")).on(
        "left", 1.0, 0.6, window(1.6, 1.7, "slate")
    )
    slabs = join(box(9.7, 0.32, 7.2, 0.08).move(-0.6, 3.4, -1.0), box(7.2, 0.32, 6.5, 0.08).move(1.3, 6.5, -0.8)).paint(
        "snow"
    )
    terrace = box(11.4, 0.3, 10.4, 0.08).move(0, 0, 0.6).paint("sand")
    pool = join(
        prism(rounded([(-2.7, -1.05), (2.7, -1.05), (2.7, 1.05), (-2.7, 1.05)], 0.8), 0.2, 0.05)
        .turn(x=90)
        .move(0, 0.32, 0)
        .paint("snow"),
        prism(rounded([(-2.45, -0.8), (2.45, -0.8), (2.45, 0.8), (-2.45, 0.8)], 0.65), 0.2, 0)
        .turn(x=90)
        .move(0, 0.36, 0)
        .paint("sky"),
    ).move(2.3, 0, 4.0)
    seat = near(
        lambda: join(
            box(0.8, 0.16, 1.3, 0.05).move(0, 0.5, 0), box(0.8, 0.14, 0.9, 0.05).turn(x=-48).move(0, 0.55, -0.6)
        ).paint("coral")
    )
    sunshade = near(
        lambda: join(
            box(0.1, 2.5, 0.1, 0).paint("white"), lathe([(1.35, 2.15), (0.7, 2.6), (0, 2.8)], 8, 30).paint("sun")
        ).move(-2.9, 0.3, 4.3)
    )
    rail = railing(2.9, 0.8, "slate").move(-3.6, 3.7, 2.3)
    return [
        terrace,
        ground.shape(),
        upper.shape(),
        slabs,
        pool,
        *[seat.copy().move(x, 0, 4.2) for x in (-3.8, -1.9)],
        sunshade,
        rail,
        shrub(-5.0, 2.6, 0.55),
        near(
            lambda: join(trunk(1.8, 0.16), blob(0.9, 2).move(0, 2.3, 0).paint("forest", "leaf")).move(-4.9, 0.2, -3.6)
        ),
    ]


def manor():
    main = Block(11.0, 6.4, 6.6, "mist", at=(0, 0.3, 0))
    main.row("front", 2, 7.6, 0.9, window(1.3, 1.8, shutters="navy")).row(
        "front", 2, 7.6, 3.9, window(1.3, 1.6, shutters="navy")
    )
    for side in ("left", "right"):
        main.row(side, 2, 2.8, 0.9, window(1.25, 1.8)).row(side, 2, 2.8, 3.9, window(1.25, 1.6))
    main.row("back", 4, 2.5, 3.9, window(1.25, 1.6))
    roof = hip(11.0, 6.6, 2.6, "navy", 0.45, 0.3).move(0, 6.6, 0)
    temple = join(
        box(4.8, 0.34, 2.2, 0.08).paint("stone"),
        *[column(5.6, 0.24).move(x, 0.3, 0.55) for x in (-1.95, -0.7, 0.7, 1.95)],
        box(4.9, 0.45, 2.0, 0.08).move(0, 5.8, 0).paint("white"),
        gable(4.7, 1.9, 1.5, "navy", "white", 0.3, 0.24).move(0, 6.2, 0),
        near(lambda: porthole(0.34, "sun").move(0, 6.5, 0.95)),
    ).move(0, 0, 4.3)
    entry = join(
        door("coral", 1.6, 2.8, arched=True, steps=0).move(0, 0.3, 3.3), window(1.6, 1.7, arched=True).move(0, 3.9, 3.3)
    )
    dormers = [
        join(
            box(1.4, 1.2, 1.4, 0.06).paint("mist"),
            gable(1.4, 1.5, 0.7, "navy", "mist", 0.2, 0.16).move(0, 1.2, 0),
            window(0.7, 0.75).move(0, 0.3, 0.7),
        ).move(x, 7.0, 2.2)
        for x in (-3.6, 3.6)
    ]
    stairs = join(
        *[box(4.2 + k * 0.6, 0.3 - k * 0.1, 0.8 + k * 0.5, 0.04).move(0, 0, 5.6 + k * 0.2) for k in range(3)]
    ).paint("stone")
    return [
        plinth(11.6, 7.2, 0.34),
        main.shape(),
        roof,
        temple,
        entry,
        *dormers,
        stairs,
        *[chimney(1.9, "white").move(x, 7.6, -0.6) for x in (-3.4, 3.4)],
        *[
            near(
                lambda: join(
                    trunk(0.5, 0.12),
                    lathe([(0.2, 0.4), (0.62, 0.7), (0.4, 1.7), (0, 2.3)], 8, 180).paint("forest", "leaf"),
                )
            ).move(x, 0, 5.2)
            for x in (-3.4, 3.4)
        ],
        shrub(-4.8, 4.2, 0.6),
        shrub(4.8, 4.2, 0.6),
    ]


def castle():
    wall = mix("white", "pink", 0.4)
    keep = Block(7.6, 6.2, 6.4, wall)
    keep.row("front", 2, 4.4, 3.6, window(0.95, 1.6, arched=True, bars=False)).row(
        "left", 2, 2.6, 3.4, window(0.95, 1.6, arched=True, bars=False)
    ).row("right", 2, 2.6, 3.4, window(0.95, 1.6, arched=True, bars=False))
    gate = join(
        door("wood", 2.1, 3.0, "stone", arched=True, light=False, steps=0).move(0, 0, 3.2),
        near(lambda: join(*[box(2.0, 0.1, 0.1, 0).move(0, y, 3.36) for y in (0.6, 1.4)]).paint("slate")),
        prism([(-0.62, 0), (0, -0.35), (0.62, 0), (0.62, 1.6), (-0.62, 1.6)], 0.1, 0).move(0, 3.9, 3.25).paint("plum"),
        near(lambda: disc(0.28, 0.1, 8).turn(x=90).move(0, 4.75, 3.28).paint("sun")),
    )

    def tower(r, height, rise, colour):
        ring = lathe([(r, height - 0.75), (r + 0.24, height - 0.45), (r + 0.24, height)], 12).paint("white")
        slits = [
            window(0.5, 1.1, arched=True, bars=False)
            .turn(y=a)
            .move(math.sin(math.radians(a)) * r * 0.96, height - 2.4, math.cos(math.radians(a)) * r * 0.96)
            for a in (0, 90, -90)
        ]
        return join(
            lathe([(r * 1.08, 0), (r, 0.7), (r, height - 0.1)], 12).paint(mix(wall, "plum", 0.15), wall),
            ring,
            *slits,
            cone(r + 0.3, rise, colour).move(0, height, 0),
            near(lambda: flag(1.3, "sun", 0.8)).move(0, height + rise - 0.15, 0),
        )

    return [
        keep.shape(),
        battlements(7.6, 6.4, 6.1, wall),
        gate,
        tower(1.5, 7.2, 3.6, "plum").move(-4.1, 0, 3.0),
        tower(1.5, 7.2, 3.6, "plum").move(4.1, 0, 3.0),
        tower(1.35, 8.6, 3.4, "coral").move(-4.0, 0, -2.9),
        tower(2.1, 11.2, 4.6, "plum").move(2.6, 0, -2.4),
        shrub(-2.2, 4.2, 0.5, "leaf", "rose"),
        shrub(2.2, 4.2, 0.5, "leaf", "rose"),
    ]


HOUSES = [
    caravan,
    log_cabin,
    thatched,
    beach_hut,
    town_house,
    family_house,
    farmhouse,
    windmill,
    treehouse,
    villa,
    manor,
    castle,
]

if __name__ == "__main__":
    save_all({f"house_ph{n:02}": make for n, make in enumerate(HOUSES, 1)}, reach=2.0, shade=0.85)
