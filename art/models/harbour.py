"""The harbour: jetty, boats, lighthouse, and what lies about on a quay. Boats float with the water at y = 0."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import ball, box, coarse, disc, join, lathe, loft, mix, near, prism, rounded, save_all, tube
from kit.building import Block, door, flag, gable, window


def hull(length, beam, side, below, paint, bottom, rim="wood", deck="timber", transom=0.75, sheer=0.45):
    """A boat from its stern at -z to its bow at +z; answers the shape and the height of the deck amidships."""
    sections, rail = [], []
    for t, w in ((0, transom), (0.18, 0.9), (0.45, 1.0), (0.7, 0.86), (0.87, 0.5), (0.96, 0.2), (1, 0.04)):
        z, half = (t - 0.5) * length, beam / 2 * w
        top = side + sheer * (2 * abs(t - 0.4)) ** 2
        keel = -below * (1 - max(0, t - 0.6) * 1.6)
        sections.append(
            [
                (0, keel, z),
                (half * 0.72, keel * 0.75, z),
                (half * 0.95, 0.04, z),
                (half, top, z),
                (half * 0.86, top, z),
                (half * 0.84, top - 0.3, z),
                (-half * 0.84, top - 0.3, z),
                (-half * 0.86, top, z),
                (-half, top, z),
                (-half * 0.95, 0.04, z),
                (-half * 0.72, keel * 0.75, z),
            ]
        )
        rail.append((half * 0.97, top, z))
    body = loft(sections).paint(paint).paint_where(bottom, lambda p: p.y < 0.03)
    body.paint_where(deck, lambda p: p.y > side - 0.31 and abs(p.x) < 0.1)
    edge = tube(rail, 0.09, 5).mirrored().paint(rim)
    return join(body, edge)


def sailing_boat(paint, stripe):
    def make():
        mast = (
            join(lathe([(0.11, 0.5), (0.07, 8.6)], 6), tube([(0, 1.75, 0.5), (0, 1.75, -2.7)], 0.07, 5))
            .move(0, 0, 0.5)
            .paint("wood")
        )

        def sail(points, colour):
            cloth = prism(points, 0.08, 0).turn(y=90).paint(colour)
            return cloth.warp(lambda p: (p.x + 0.32 * math.sin(min(1, max(0, (p.y - 1.6) / 6)) * math.pi), p.y, p.z))

        main = [
            sail([(0.15 + w0, y0), (0.15, y0), (0.15, y1), (0.15 + w1, y1)], c).move(0, 0, 0.5)
            for y0, y1, w0, w1, c in (
                (1.95, 3.6, 3.0, 2.35, "white"),
                (3.6, 5.2, 2.35, 1.65, stripe),
                (5.2, 8.4, 1.65, 0.1, "white"),
            )
        ]
        jib = sail([(-0.25, 7.4), (-0.35, 2.0), (-2.6, 1.5)], "snow").move(0, 0, 0.55)
        cabin = (
            prism(rounded([(-0.9, 0), (0.9, 0), (0.7, 0.7), (-0.7, 0.7)], [0, 0, 0.25, 0.25]), 1.9, 0.15)
            .move(0, 0.75, 0.9)
            .paint("white")
        )
        return [
            hull(7.2, 2.6, 0.95, 0.6, paint, "white"),
            mast,
            *main,
            jib,
            cabin,
            near(lambda: flag(0.7, "coral", 0.6).move(0, 8.5, 0.5)),
        ]

    return make


def rowing_boat():
    seats = [box(1.35, 0.1, 0.4, 0.03).move(0, 0.42, z).paint("timber") for z in (-0.9, 0.35)]
    oars = near(
        lambda: join(
            tube([(0.55, 0.65, 0), (1.6, 0.35, 0.2)], 0.045, 4), box(0.55, 0.05, 0.24, 0.01).move(1.8, 0.27, 0.23)
        )
        .mirrored()
        .move(0, 0, 0.2)
        .paint("wood")
    )
    return [hull(3.9, 1.6, 0.5, 0.25, "coral", "white", sheer=0.25), *seats, oars]


def fishing_boat():
    house = Block(2.1, 2.2, 2.2, "white", at=(0, 1.1, -0.3), r=0.12)
    house.on("front", 0, 0.95, window(1.5, 0.75, "sea", bars=False)).on(
        "left", 0, 0.95, window(1.2, 0.75, "sea", bars=False)
    ).on("right", 0, 0.95, window(1.2, 0.75, "sea", bars=False)).on("back", 0, 0, door("sea", 0.9, 1.75, steps=0))
    roof = box(2.5, 0.2, 2.7, 0.07).move(0, 3.25, -0.3).paint("coral")
    funnel = (
        lathe([(0.3, 0), (0.28, 1.1), (0.34, 1.12), (0.34, 1.25), (0, 1.2)], 9)
        .move(0, 3.4, -0.7)
        .paint("sun")
        .paint_where("ink", lambda p: p.y > 4.45)
    )
    derrick = near(
        lambda: join(
            tube([(0, 1.0, -2.3), (0, 4.4, -2.3)], 0.08, 5), tube([(0, 2.0, -2.3), (0, 3.7, -4.1)], 0.06, 5)
        ).paint("wood")
    )
    nets = near(
        lambda: join(
            disc(0.5, 0.35, 9).move(0.45, 1.05, -2.4).paint("teal"),
            box(0.8, 0.5, 0.7, 0.05).move(-0.65, 1.05, -2.5).paint("timber"),
        )
    )
    tyres = near(
        lambda: join(
            *[
                tube(
                    [(0, math.cos(a) * 0.25, math.sin(a) * 0.25) for a in (math.tau * k / 7 for k in range(7))],
                    0.1,
                    4,
                    closed=True,
                ).move(1.5, 0.75, z)
                for z in (-1.8, 0, 1.6)
            ]
        )
        .mirrored()
        .paint("ink")
    )
    return [hull(8.0, 3.0, 1.3, 0.7, "sea", "coral", "white"), house.shape(), roof, funnel, derrick, nets, tyres]


def ferry():
    deck = box(3.9, 0.2, 8.2, 0.08).move(0, 1.45, -0.9).paint("timber")
    saloon = Block(3.2, 1.9, 6.2, "white", at=(0, 1.6, -1.2), r=0.15)
    for side in ("left", "right"):
        saloon.row(side, 4, 1.4, 0.6, window(0.95, 0.75, "coral", bars=False))
    saloon.on("front", 0, 0.6, window(2.2, 0.75, "coral", bars=False))
    bridge = (
        Block(2.4, 1.5, 1.8, "white", at=(0, 3.65, 0.6), r=0.12)
        .on("front", 0, 0.45, window(1.8, 0.7, "coral", bars=False))
        .on("left", 0, 0.45, window(1.2, 0.7, "coral", bars=False))
        .on("right", 0, 0.45, window(1.2, 0.7, "coral", bars=False))
    )
    top = join(box(3.7, 0.18, 6.8, 0.07).move(0, 3.5, -1.2), box(2.8, 0.18, 2.2, 0.07).move(0, 5.1, 0.6)).paint("coral")
    funnel = (
        lathe([(0.55, 0), (0.5, 1.5), (0.58, 1.52), (0.58, 1.75), (0, 1.7)], 10)
        .move(0, 3.6, -2.2)
        .paint("coral")
        .paint_where("white", lambda p: 4.0 < p.y < 4.9)
        .paint_where("ink", lambda p: p.y > 5.05)
    )
    belts = near(
        lambda: join(
            *[
                tube(
                    [(0, math.cos(a) * 0.28, math.sin(a) * 0.28) for a in (math.tau * k / 8 for k in range(8))],
                    0.09,
                    4,
                    closed=True,
                ).move(1.68, 4.05, z)
                for z in (-3.2, -1.6)
            ]
        )
        .mirrored()
        .paint("sun")
    )
    return [
        hull(12.5, 4.4, 1.5, 0.8, "white", "sea", "coral", sheer=0.6),
        deck,
        saloon.shape(),
        bridge.shape(),
        top,
        funnel,
        belts,
        near(lambda: flag(1.5, "sun").move(0, 1.9, -5.6)),
    ]


def lighthouse():
    tower = []
    heights = [0.6, 3.1, 5.6, 8.1, 10.6]
    radius = lambda y: 2.35 - (y - 0.6) * 0.1
    for k, (a, b) in enumerate(zip(heights, heights[1:])):
        tower.append(lathe([(radius(a), a), (radius(b), b)], 14).paint("coral" if k % 2 == 0 else "white"))
    rock = join(lathe([(4.6, -1.2), (4.4, 0.1), (3.4, 0.62), (0, 0.66)], 10, 40).paint("rock", "stone"))
    gallery = join(
        lathe([(1.3, 10.4), (2.0, 10.7), (2.05, 10.95), (0, 10.95)], 14).paint("white"),
        near(
            lambda: join(
                *[
                    box(0.08, 0.75, 0.08, 0).move(math.sin(a) * 1.88, 10.95, math.cos(a) * 1.88)
                    for a in (math.tau * k / 12 for k in range(12))
                ],
                tube(
                    [(math.sin(a) * 1.88, 11.7, math.cos(a) * 1.88) for a in (math.tau * k / 12 for k in range(12))],
                    0.06,
                    4,
                    closed=True,
                )
            ).paint("navy")
        ),
    )
    lantern = join(
        lathe([(0.95, 10.9), (0.95, 12.7)], 8).glowing(mix("glow", "sun", 0.4)),
        *[
            box(0.12, 1.8, 0.12, 0).move(math.sin(a) * 0.95, 10.9, math.cos(a) * 0.95).paint("navy")
            for a in (math.tau * k / 8 for k in range(8))
        ],
        lathe([(1.25, 12.65), (1.3, 12.8), (0.6, 13.6), (0.12, 13.9), (0, 14.4)], 12, 70).paint("coral")
    )
    openings = [
        door("navy", 1.2, 2.1, arched=True).move(0, 0.6, 2.2),
        window(0.65, 0.95, arched=True, bars=False).move(0, 4.2, 1.93),
        window(0.65, 0.95, arched=True, bars=False).move(0, 7.6, 1.6),
    ]
    cottage = Block(2.8, 2.1, 2.8, "white", at=(2.9, 0.55, -0.6)).on("front", 0, 0.75, window(1.0, 0.9, "coral"))
    return [
        rock,
        *tower,
        gallery,
        lantern,
        *openings,
        cottage.shape(),
        gable(2.8, 2.8, 1.2, "coral", "white", 0.3, 0.24).turn(y=90).move(2.9, 2.65, -0.6),
    ]


def jetty():
    """Ten long, its deck 1.1 over the water; pieces join at their ends."""
    boards = [
        box(3.0, 0.16, 0.92, 0.03).move(0, 0.94, -4.5 + k).paint("timber" if k % 2 else mix("timber", "wood", 0.35))
        for k in range(10)
    ]
    if coarse():
        boards = [box(3.0, 0.16, 10).move(0, 0.94, 0).paint("timber")]
    beams = join(*[box(0.24, 0.22, 10, 0).move(x, 0.73, 0) for x in (-1.1, 1.1)]).paint("wood")
    piles = join(
        *[
            lathe([(0.2, -1.6), (0.2, 1.55), (0.12, 1.68)], 7).move(x, 0, z)
            for x in (-1.45, 1.45)
            for z in (-3.5, 0, 3.5)
        ]
    )
    return [*boards, beams, piles.paint("bark").paint_where("white", lambda p: p.y > 1.6)]


def quay():
    """Eight along the water, which lies at -z; its top is 1.1 over it."""
    blocks = [
        box(1.94, 0.9, 0.7, 0.08)
        .move(-3 + 2 * k, -0.15 - 0.9 * j, 0.05 * ((k + j) % 2))
        .paint(mix("rock", "stone", 0.3 + 0.3 * ((k + j) % 2)))
        for k in range(4)
        for j in (0, 1)
    ]
    return [
        *blocks,
        box(8.0, 0.34, 1.1, 0.08).move(0, 0.76, 0.15).paint("white"),
        near(
            lambda: join(
                *[lathe([(0.2, 1.1), (0.17, 1.45), (0.27, 1.6), (0, 1.7)], 8).move(x, 0, 0.1) for x in (-2, 2)]
            ).paint("navy")
        ),
    ]


def crane():
    legs = join(
        *[box(0.35, 4.2, 0.35, 0.06).move(x, 0, z) for x in (-1.5, 1.5) for z in (-1.5, 1.5)],
        box(3.6, 0.4, 3.6, 0.08).move(0, 4.1, 0)
    ).paint("sea")
    cab = Block(1.9, 1.8, 2.1, "sun", at=(0, 4.5, 0)).on("front", 0, 0.6, window(1.2, 0.8, "white", bars=False))
    jib = join(
        *[tube([(x, 5.6, 0.6), (x * 0.3, 9.4, 6.0)], 0.1, 4) for x in (-0.6, 0.6)],
        tube([(0, 6.2, -0.9), (0, 8.6, -0.6), (0, 9.4, 6.0)], 0.06, 4),
        near(
            lambda: join(
                *[box(1.15 - 0.2 * k, 0.08, 0.08, 0).move(0, 6.2 + 0.75 * k, 1.45 + 1.08 * k) for k in range(4)]
            )
        )
    ).paint("sun")
    load = join(
        box(0.06, 5.2, 0.06, 0).move(0, 4.2, 6.0).paint("ink"), box(1.5, 1.2, 1.2, 0.08).move(0, 3.0, 6.0).paint("wood")
    )
    return [legs, cab.shape(), box(2.2, 0.2, 2.4, 0.06).move(0, 6.3, 0).paint("white"), jib, load]


def boathouse():
    walls = Block(6.0, 3.4, 6.4, "sea", at=(0, 0.1, 0))
    walls.on("front", -0.9, 0, join(box(3.2, 2.7, 0.16, 0.04).paint("white"), box(2.8, 2.5, 0.22, 0).paint("navy"))).on(
        "front", 2.0, 1.1, window(0.95, 1.1)
    )
    walls.row("left", 2, 2.6, 1.1, window(1.1, 1.1)).row("right", 2, 2.6, 1.1, window(1.1, 1.1))
    belt = near(
        lambda: tube(
            [(math.cos(a) * 0.45, math.sin(a) * 0.45, 0) for a in (math.tau * k / 12 for k in range(12))],
            0.13,
            5,
            closed=True,
        )
        .paint("white")
        .paint_where("coral", lambda p: p.x * p.y > 0)
        .move(0, 4.4, 3.3)
    )
    return [walls.shape(), gable(6.0, 6.4, 2.3, "white", "sea", 0.5).move(0, 3.5, 0), belt]


def crates():
    barrel = lathe([(0.34, 0), (0.43, 0.45), (0.34, 0.9), (0, 0.9)], 9)
    return [
        box(1.0, 0.9, 1.0, 0.07).turn(y=12).paint("timber"),
        box(0.85, 0.8, 0.85, 0.07).turn(y=-20).move(1.1, 0, 0.15).paint("wood"),
        box(0.75, 0.65, 0.75, 0.06).turn(y=35).move(0.45, 0.86, 0).paint("sand"),
        barrel.copy().move(-0.95, 0, 0.35).paint("bark", "wood"),
        barrel.move(-0.75, 0, -0.6).paint("bark", "wood"),
    ]


def buoy():
    return [
        lathe([(0.3, -0.5), (0.7, -0.1), (0.72, 0.3), (0.4, 0.5)], 10).paint("coral"),
        lathe([(0.4, 0.5), (0.2, 1.6), (0, 1.6)], 8).paint("white"),
        ball(0.2, 1).smooth().move(0, 1.75, 0).paint("sun"),
    ]


def gull():
    wing = loft(
        [
            [(0, 0.02, 0.16), (0, 0.06, 0), (0, 0.0, -0.16)],
            [(0.45, 0.2, 0.12), (0.45, 0.24, 0), (0.45, 0.19, -0.14)],
            [(0.95, 0.1, -0.06), (0.95, 0.11, -0.1), (0.95, 0.09, -0.14)],
        ],
        80,
    )
    return [
        ball(0.17, 2).scale(0.9, 0.85, 2.0).paint("snow"),
        ball(0.12, 1).smooth().move(0, 0.08, 0.34).paint("snow"),
        lathe([(0.04, 0), (0, 0.14)], 4).turn(x=90).move(0, 0.06, 0.44).paint("sun"),
        wing.mirrored().paint("snow").paint_where("slate", lambda p: abs(p.x) > 0.6),
    ]


def duck():
    return [
        ball(0.32, 2).scale(0.85, 0.75, 1.25).move(0, 0.16, 0).paint("sun"),
        ball(0.2, 2).move(0, 0.52, 0.26).paint("sun"),
        box(0.16, 0.06, 0.16, 0.02).move(0, 0.45, 0.47).paint("orange"),
        ball(0.12, 1).smooth().move(0, 0.3, -0.42).paint("sun"),
        near(lambda: ball(0.035, 1).move(0.09, 0.58, 0.42).mirrored().paint("ink")),
    ]


if __name__ == "__main__":
    save_all(
        {
            "lighthouse": lighthouse,
            "crane": crane,
            "boathouse": boathouse,
            "jetty": jetty,
            "boat_sail_a": sailing_boat("sea", "coral"),
            "boat_sail_b": sailing_boat("coral", "sun"),
            "boat_fishing": fishing_boat,
            "ferry": ferry,
        },
        reach=1.8,
        shade=0.85,
        grounded=False,
    )
    save_all(
        {"boat_row": rowing_boat, "quay": quay, "buoy": buoy, "gull": gull, "duck": duck},
        far=False,
        reach=0.9,
        shade=0.85,
        grounded=False,
    )
    save_all({"crates": crates}, far=False, reach=0.9)
