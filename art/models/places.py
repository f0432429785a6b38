"""The places where lives turn: school, church, bank, pension home, and the lookout of the bucket list."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import ball, box, disc, heart, join, lathe, mix, near, prism, save_all, star, tube
from kit.building import Block, chimney, column, door, flag, gable, hip, plinth, porthole, railing, window
from nature import blob, trunk


def clock(r=0.8):
    marks = near(
        lambda: join(
            *[box(0.08, 0.2, 0.06, 0).move(0, r * 0.68, 0.12).turn(z=a) for a in range(0, 360, 90)],
            box(0.09, r * 0.55, 0.06, 0).move(0, 0, 0.14).turn(z=-60),
            box(0.08, r * 0.72, 0.06, 0).move(0, 0, 0.16)
        ).paint("ink")
    )
    return join(
        lathe([(r + 0.14, 0), (r + 0.12, 0.12), (r, 0.14)], 16).turn(x=90).paint("sun"),
        lathe([(r, 0.08), (0, 0.12)], 16).turn(x=90).paint("snow"),
        marks,
    )


def ornamental(x, z, high=2.2):
    return join(
        trunk(0.5, 0.13),
        lathe([(0.2, 0.4), (0.68, 0.75), (0.45, high * 0.75), (0, high)], 8, 180).paint("forest", "leaf"),
    ).move(x, 0, z)


def school():
    main = Block(15, 6.2, 7, "coral", at=(0, 0.3, 0))
    for x in (-5.9, -3.75, 3.75, 5.9):
        main.on("front", x, 0.9, window(1.4, 1.7)).on("front", x, 3.8, window(1.4, 1.6, arched=True)).on(
            "back", x, 3.8, window(1.4, 1.6)
        )
    for side in ("left", "right"):
        main.row(side, 2, 2.8, 0.9, window(1.4, 1.7)).row(side, 2, 2.8, 3.8, window(1.4, 1.6, arched=True))
    main.on("front", 0, 3.05, box(15.1, 0.24, 0.3, 0.05).paint("white"))
    wings = hip(15, 7, 2.3, "slate", 0.4, 0.3).move(0, 6.5, 0)
    tower = Block(4.4, 9.0, 4.2, "coral", at=(0, 0.3, 2.2))
    tower.on("front", 0, 0, door("navy", 2.1, 2.9, arched=True, steps=0)).on(
        "front", 0, 3.9, window(2.0, 1.9, arched=True)
    ).on("front", 0, 7.6, clock(0.85))
    for x in (-2.15, 2.15):
        tower.on("front", x, 0, box(0.35, 8.9, 0.2, 0.05).paint("white"))
    belfry = join(
        box(5.0, 0.3, 4.8, 0.08).paint("white"),
        box(2.6, 0.4, 2.6, 0.06).move(0, 0.3, 0).paint("white"),
        *[box(0.32, 1.7, 0.32, 0.05).move(x, 0.6, z).paint("white") for x in (-1, 1) for z in (-1, 1)],
        lathe([(0.62, 0.75), (0.5, 0.9), (0.36, 1.5), (0, 1.75)], 10, 70).paint("sun"),
        hip(2.5, 2.5, 1.9, "slate", 0.3, 0.06).move(0, 2.25, 0),
        near(lambda: flag(1.6, "sun").move(0, 4.2, 0))
    ).move(0, 9.3, 2.2)
    steps = join(
        *[box(3.6 + k * 0.7, 0.3 - k * 0.1, 0.9 + k * 0.5, 0.04).move(0, 0, 4.7 + k * 0.2) for k in range(3)]
    ).paint("stone")
    return [
        plinth(15.6, 7.6, 0.34),
        main.shape(),
        wings,
        tower.shape(),
        belfry,
        steps,
        *[near(lambda: ornamental(x, 4.5)) for x in (-6.8, -3.2, 3.2, 6.8)],
    ]


def college():
    """Where the longer way to a job leads: a dome over a court of bricks and columns."""
    main = Block(14, 6.4, 7.2, "brick", at=(0, 0.5, 0))
    for x in (-5.6, -3.9, 3.9, 5.6):
        main.on("front", x, 0.8, window(1.15, 1.9, arched=True)).on("front", x, 3.9, window(1.15, 1.6)).on(
            "back", x, 3.9, window(1.15, 1.6)
        )
    for side in ("left", "right"):
        main.row(side, 2, 3.0, 0.8, window(1.2, 1.9, arched=True)).row(side, 2, 3.0, 3.9, window(1.2, 1.6))
    temple = join(
        box(6.0, 0.4, 2.4, 0.08).move(0, 0.1, 4.6).paint("stone"),
        *[column(5.5, 0.27).move(x, 0.5, 5.0) for x in (-2.4, -0.8, 0.8, 2.4)],
        box(6.1, 0.5, 2.6, 0.08).move(0, 6.0, 4.5).paint("white"),
        gable(5.9, 2.4, 1.5, "teal", "white", 0.25, 0.24).move(0, 6.45, 4.5)
    )
    entry = join(door("navy", 1.9, 3.0, arched=True, steps=0).move(0, 0.5, 3.6), window(2.2, 1.3).move(0, 4.2, 3.6))
    drum = join(
        lathe([(2.5, 0), (2.5, 1.9), (2.75, 1.95), (2.75, 2.2)], 16).paint("white"),
        *[window(0.7, 1.1, arched=True, bars=False).move(0, 0.45, 2.42).turn(y=a) for a in range(0, 360, 45)],
        lathe([(2.6, 2.15), (2.5, 2.9), (1.95, 3.8), (1.1, 4.4), (0.4, 4.6), (0.36, 5.2), (0, 5.7)], 16, 70).paint(
            "teal", mix("teal", "mint", 0.4)
        )
    )
    sign = near(lambda: star(0.5, 0.16).move(0, 7.15, 5.75).paint("sun"))
    steps = join(
        *[box(6.6 + k * 0.7, 0.48 - k * 0.16, 1.2 + k * 0.5, 0.04).move(0, 0, 5.9 + k * 0.2) for k in range(3)]
    ).paint("stone")
    return [
        plinth(14.6, 7.8, 0.52),
        main.shape(),
        hip(14, 7.2, 1.9, "slate", 0.4, 0.4).move(0, 6.9, 0),
        temple,
        entry,
        drum.move(0, 8.0, 0),
        sign,
        steps,
        *[near(lambda: ornamental(x, 4.7, 2.4)) for x in (-6.2, -4.2, 4.2, 6.2)],
    ]


def workshop():
    """Where a job starts at once: saw-tooth roof, chimney, and a gate that is always open."""
    hall = Block(10.5, 4.4, 8, "sun", at=(0, 0.1, 0))
    hall.on("front", -2.4, 0, join(box(3.9, 3.3, 0.2, 0.05).paint("white"), box(3.5, 3.1, 0.26, 0).paint("navy")))
    hall.on("front", 1.6, 0, door("coral", 1.25, 2.3)).on("front", 3.7, 1.2, window(1.6, 1.6)).row(
        "right", 3, 2.4, 1.3, window(1.5, 1.5)
    ).row("left", 3, 2.4, 1.3, window(1.5, 1.5))
    teeth = [
        join(
            prism([(-1.75, 0), (1.75, 0), (1.75, 1.9)], 8.2, 0.06).paint("coral"),
            near(lambda: box(0.1, 1.2, 7.2, 0).move(1.78, 0.35, 0).paint("glass", "mist")),
        ).move(x, 4.45, 0)
        for x in (-3.5, 0, 3.5)
    ]
    stack = join(
        lathe([(0.75, 0), (0.55, 8.6)], 12).paint("brick"),
        lathe([(0.6, 8.5), (0.72, 8.6), (0.72, 9.1), (0, 9.1)], 12).paint("white"),
    ).move(-6.3, 0, -2.2)
    teeth_of_gear = [box(0.34, 0.36, 0.3, 0.05).move(0, 0.72, 0).turn(z=45 * k) for k in range(8)]
    gear = (
        join(lathe([(0.82, -0.15), (0.82, 0.15), (0.4, 0.15), (0.4, 0.1), (0, 0.1)], 14).turn(x=90), *teeth_of_gear)
        .paint("slate")
        .move(1.65, 3.75, 4.25)
    )
    pallets = near(
        lambda: join(
            *[
                box(0.9, 0.8, 0.9, 0.07).move(x, y, 4.9).paint(c)
                for x, y, c in ((4.6, 0, "timber"), (5.6, 0, "wood"), (5.1, 0.8, "sand"))
            ]
        )
    )
    return [plinth(11, 8.5, 0.14), hall.shape(), *teeth, stack, gear, pallets]


def church():
    nave = Block(6.4, 4.6, 10.5, "white", at=(0, 0.25, -1.5))
    for side in ("left", "right"):
        nave.row(side, 3, 2.9, 1.3, window(1.1, 2.3, "cream", arched=True, glass="lilac"))
    roof = gable(6.4, 10.5, 4.0, "sea", "white", 0.5).move(0, 4.85, -1.5)
    tower = Block(3.6, 9.2, 3.4, "white", at=(0, 0.25, 4.2))
    tower.on("front", 0, 0, door("wood", 1.7, 2.8, "cream", arched=True, light=False, steps=2)).on(
        "front", 0, 4.2, porthole(0.62, "sun", "lilac")
    )
    for side in ("front", "left", "right", "back"):
        tower.on(side, 0, 6.8, window(1.2, 1.9, "cream", arched=True, glass="navy", bars=False))
    spire = join(
        box(4.2, 0.3, 4.0, 0.08).paint("cream"),
        lathe([(2.75, 0.25), (2.5, 0.5), (1.1, 2.9), (0, 6.2)], 4, 30).turn(y=45).paint(mix("sea", "navy", 0.3), "sea"),
    ).move(0, 9.45, 4.2)
    sign = near(lambda: heart(0.5, 0.2).paint("sun").move(0, 16.0, 4.2))
    arch = near(
        lambda: join(
            tube(
                [(-1.5, 0, 0), (-1.5, 2.3, 0), (-0.9, 3.2, 0), (0, 3.5, 0), (0.9, 3.2, 0), (1.5, 2.3, 0), (1.5, 0, 0)],
                0.1,
                5,
            ).paint("white"),
            *[
                ball(0.27, 1).smooth().move(x, y, 0.05).paint(c)
                for x, y, c in (
                    (-1.5, 2.3, "rose"),
                    (-1.3, 2.85, "white"),
                    (-0.85, 3.25, "pink"),
                    (-0.3, 3.48, "rose"),
                    (0.3, 3.48, "white"),
                    (0.85, 3.25, "pink"),
                    (1.3, 2.85, "rose"),
                    (1.5, 2.3, "white"),
                )
            ]
        ).move(0, 0, 8.4)
    )
    return [
        plinth(7.0, 11.2, 0.3).move(0, 0, -1.5),
        nave.shape(),
        roof,
        tower.shape(),
        spire,
        sign,
        arch,
        *[near(lambda: ornamental(x, 5.6, 2.6)) for x in (-2.9, 2.9)],
    ]


def bank():
    hall = Block(9.4, 5.6, 7.2, "cream", at=(0, 0.7, -0.6))
    for side in ("left", "right"):
        hall.row(side, 2, 3.0, 1.1, window(1.4, 2.6, "white", arched=True))
    hall.on("front", 0, 0, door("forest", 2.0, 3.2, "white", steps=0)).row(
        "front", 2, 5.4, 1.0, window(1.3, 2.6, "white")
    )
    front = join(
        *[column(5.2, 0.4).move(x, 0.7, 4.1) for x in (-3.9, -1.6, 1.6, 3.9)],
        box(9.8, 0.7, 2.4, 0.1).move(0, 5.9, 3.7).paint("white")
    )
    pediment = gable(9.5, 8.8, 2.1, "forest", "white", 0.25, 0.26).move(0, 6.45, 0.3)
    coin = join(
        lathe([(0.92, 0), (0.92, 0.16), (0.74, 0.2), (0.74, 0.12), (0, 0.12)], 16).turn(x=90).paint("sun"),
        near(lambda: star(0.52, 0.14).move(0, 0, 0.16).paint("orange")),
    ).move(0, 7.5, 4.66)
    steps = join(*[box(10.2 + k * 0.8, 0.75 - k * 0.25, 10.2 + k * 0.8, 0.06) for k in range(3)]).paint("stone")
    vault = near(
        lambda: join(
            *[
                disc(0.42, 0.15, 10).move(x, 0.7 + y * 0.15, 5.0).paint("sun")
                for x, n in ((-2.75, 4), (2.75, 6))
                for y in range(n)
            ]
        )
    )
    return [steps, hall.shape(), front, pediment, coin, vault]


def rocking_chair():
    runners = [tube([(x, 0.14, -0.5), (x, 0.04, 0), (x, 0.14, 0.5)], 0.05, 4) for x in (-0.33, 0.33)]
    return join(
        *runners,
        box(0.8, 0.1, 0.75, 0.03).move(0, 0.55, 0),
        box(0.8, 1.0, 0.1, 0.03).turn(x=-16).move(0, 0.58, -0.35),
        *[box(0.07, 0.5, 0.07, 0).move(x, 0.08, z) for x in (-0.33, 0.33) for z in (-0.28, 0.28)]
    ).paint("wood")


def pension_home():
    main = Block(10.5, 3.3, 6.2, "lemon", at=(0, 0.3, -0.6))
    main.on("front", 0, 0, door("coral", 1.5, 2.4, arched=True, steps=0))
    for x in (-3.6, -1.75, 1.75, 3.6):
        main.on("front", x, 0.9, window(1.1, 1.3, shutters=None, flowers="rose"))
    main.row("left", 2, 2.6, 0.9, window(1.2, 1.3)).row("right", 2, 2.6, 0.9, window(1.2, 1.3)).row(
        "back", 3, 3.0, 0.9, window(1.3, 1.3)
    )
    roof = gable(6.2, 10.5, 3.1, "brick", "lemon", 0.65).turn(y=90).move(0, 3.6, -0.6)
    dormers = [
        join(
            box(1.7, 1.4, 1.9, 0.07).paint("white"),
            gable(1.7, 1.9, 0.95, "brick", "white", 0.22, 0.18).move(0, 1.4, 0),
            window(0.85, 0.9, arched=True).move(0, 0.35, 0.95),
        ).move(x, 4.3, 1.25)
        for x in (-3.0, 3.0)
    ]
    porch = join(
        box(10.6, 0.26, 2.4, 0.06).move(0, 0.05, 3.6).paint("timber"),
        box(11.0, 0.2, 2.7, 0.07).turn(x=9).move(0, 3.15, 3.6).paint(mix("brick", "bark", 0.1)),
        *[column(2.6, 0.11).move(x, 0.3, 4.6) for x in (-5.0, -1.7, 1.7, 5.0)],
        *[railing(3.2, 0.7).move(x, 0.3, 4.65) for x in (-3.35, 3.35)],
        *[box(2.6, 0.2 - k * 0.1, 0.7 + k * 0.5, 0.04).move(0, 0, 4.9).paint("stone") for k in (0, 1)]
    )
    chairs = near(
        lambda: join(
            rocking_chair().turn(y=12).move(-3.4, 0.3, 3.7),
            rocking_chair().turn(y=-14).move(-2.2, 0.3, 3.7),
            rocking_chair().turn(y=8).move(3.1, 0.3, 3.7),
        )
    )
    beds = near(
        lambda: join(
            *[
                blob(0.42, x, 0.9, rings=1).smooth().move(x, 0.3, 5.5).paint("leaf", c)
                for x, c in (
                    (-4.8, "rose"),
                    (-4.0, "white"),
                    (-3.2, "lilac"),
                    (-2.4, "rose"),
                    (2.4, "sun"),
                    (3.2, "white"),
                    (4.0, "rose"),
                    (4.8, "sun"),
                )
            ]
        )
    )
    return [
        main.shape(),
        roof,
        *dormers,
        porch,
        chairs,
        beds,
        chimney(2.2).move(-2.2, 5.4, -1.7),
        chimney(2.0).move(3.8, 5.4, -1.7),
        near(lambda: join(trunk(2.2, 0.25), blob(1.4, 2).move(0, 3.1, 0).paint("rose", "pink")).move(6.6, 0, 2.6)),
    ]


def envelope(r=3.2):
    """A striped balloon whose mouth is at the origin."""
    profile = [(0.75, 0), (1.5, 1.1), (2.7, 2.7), (3.2, 4.4), (2.95, 5.9), (1.9, 7.1), (0.7, 7.6), (0, 7.7)]
    skin = lathe([(a * r / 3.2, b * r / 3.2) for a, b in profile], 16, 180)
    colours = ("coral", "white", "sun", "white")
    for k, colour in enumerate(colours):
        skin.paint_where(colour, lambda p, k=k: int((math.atan2(p.x, p.z) / math.tau % 1) * 16) % 4 == k)
    return skin


def basket():
    return join(
        lathe([(0.62, 0), (0.78, 0.9), (0.86, 0.95), (0.86, 1.08), (0.7, 1.08), (0.6, 0.2), (0, 0.2)], 10).paint(
            "wood", "timber"
        ),
        near(
            lambda: join(
                *[
                    tube(
                        [(math.sin(a) * 0.76, 1.0, math.cos(a) * 0.76), (math.sin(a) * 0.76, 2.7, math.cos(a) * 0.76)],
                        0.035,
                        3,
                    )
                    for a in (math.tau * k / 6 for k in range(6))
                ]
            ).paint("bark")
        ),
        near(
            lambda: join(
                *[
                    ball(0.2, 1).move(math.sin(a) * 0.95, 0.6, math.cos(a) * 0.95)
                    for a in (math.tau * k / 5 for k in range(5))
                ]
            ).paint("sand")
        ),
    )


def balloon():
    return [basket(), envelope().move(0, 2.6, 0)]


def lookout():
    """A rock with a platform over the world: telescope, signpost, and a balloon about to leave."""
    cliff = (
        join(
            blob(4.6, 3, 0.8, 0.4).warp(lambda p: (p.x, min(p.y, 1.9), p.z)).move(0, 1.3, 0),
            blob(2.2, 7, 0.9, 0.4).move(3.9, 0.7, 1.4),
            blob(1.7, 9, 0.9, 0.4).move(-4.0, 0.6, 1.7),
        )
        .sharp(36)
        .paint("rock", "stone")
        .without(lambda p: p.y < 0)
    )
    deck = join(
        lathe([(3.7, 3.05), (3.8, 3.15), (3.75, 3.4), (0, 3.4)], 12).paint("timber"),
        near(
            lambda: join(
                *[
                    box(0.14, 0.95, 0.14, 0.03).move(math.sin(a) * 3.5, 3.4, math.cos(a) * 3.5)
                    for a in (math.radians(d) for d in range(35, 326, 29))
                ],
                tube(
                    [
                        (math.sin(a) * 3.5, 4.35, math.cos(a) * 3.5)
                        for a in (math.radians(d) for d in range(35, 326, 29))
                    ],
                    0.08,
                    5,
                )
            ).paint("white")
        ),
    )
    stairs = join(*[box(1.9, 0.3, 0.62, 0.05).move(0, 3.05 - k * 0.42, 4.0 + k * 0.52) for k in range(8)]).paint("wood")
    telescope = near(
        lambda: join(
            *[
                tube([(0, 1.1, 0), (math.sin(a) * 0.4, 0, math.cos(a) * 0.4)], 0.05, 4).paint("bark")
                for a in (0.5, 2.6, 4.7)
            ],
            lathe([(0.11, -0.6), (0.13, 0.1), (0.19, 0.12), (0.22, 0.8)], 9).turn(x=68).move(0, 1.25, 0).paint("sun")
        )
        .turn(y=100)
        .move(2.3, 3.4, 0.7)
    )
    post = near(
        lambda: join(
            box(0.18, 3.0, 0.18, 0.04).paint("wood"),
            *[
                prism([(0, 0), (1.15, 0), (1.5, 0.24), (1.15, 0.48), (0, 0.48)], 0.12, 0.03)
                .move(-0.2, y, 0)
                .turn(y=a)
                .paint(c)
                for y, a, c in ((2.4, 15, "coral"), (1.8, 195, "sky"), (1.2, -30, "sun"))
            ]
        ).move(-2.4, 3.4, 1.5)
    )
    moored = join(basket(), envelope(2.7).move(0, 2.6, 0)).move(-0.2, 3.4, -1.4)
    bags = near(
        lambda: join(
            box(0.9, 0.65, 0.4, 0.1).paint("wood"), box(0.6, 0.5, 0.36, 0.09).move(0.85, 0, 0.1).paint("teal")
        ).move(0.9, 3.4, 1.9)
    )
    return [cliff, deck, stairs, telescope, post, moored, bags]


if __name__ == "__main__":
    save_all(
        {
            "school": school,
            "college": college,
            "workshop": workshop,
            "church": church,
            "bank": bank,
            "pension_home": pension_home,
            "lookout": lookout,
            "balloon": balloon,
        },
        reach=2.0,
        shade=0.85,
    )
