"""The figures: painted wooden pegs with friendly faces, and the outfits that slip over them."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import (
    Node,
    ball,
    box,
    coarse,
    disc,
    join,
    lathe,
    loft,
    mix,
    near,
    near_and_far,
    prism,
    rounded,
    save,
    save_all,
    star,
    tube,
)

HEAD, HEAD_Y = 0.41, 1.47
TORSO = [(0.41, 0.0), (0.445, 0.05), (0.44, 0.14), (0.405, 0.42), (0.345, 0.72), (0.27, 0.96), (0.17, 1.1)]


def torso(grow=0.0, low=0.0, high=1.1, sides=16):
    """The body's outline between two heights, `grow` further out: a peg, or cloth on it."""

    def radius(y):
        for (r0, y0), (r1, y1) in zip(TORSO, TORSO[1:]):
            if y <= y1:
                return r0 + (r1 - r0) * (y - y0) / (y1 - y0)
        return TORSO[-1][0]

    heights = [low] + [y for _, y in TORSO if low + 0.03 < y < high - 0.03] + [high]
    profile = [(radius(y) + grow, y) for y in heights]
    return lathe(
        profile if grow == 0 else [(profile[0][0] - grow, low), *profile, (profile[-1][0] - grow, high)],
        sides,
        crease=60,
    )


def sphere(r, sides=16, rings=8, low=-90, high=90):
    rings = max(2, rings // 2) if coarse() else rings
    angles = [math.radians(low + (high - low) * k / rings) for k in range(rings + 1)]
    return lathe([(max(0, math.cos(a)) * r, math.sin(a) * r) for a in angles], sides, crease=70)


def on_head(shape, side, up, r=HEAD, centre=HEAD_Y):
    """Sets a shape that faces +z onto the head, `side` and `up` in degrees from its middle."""
    return shape.move(0, 0, r).turn(x=-up, y=side).move(0, centre, 0)


def face(r=HEAD, centre=HEAD_Y, size=1.0, mouth=True):
    def eye(side):
        white = near(lambda: on_head(sphere(0.022 * size, 5, 2).paint("snow"), side + 3, 9, r + 0.022 * size, centre))
        return join(on_head(sphere(0.062 * size, 10, 4).scale(0.85, 1.2, 0.45).paint("ink"), side, 5, r, centre), white)

    cheeks = [
        on_head(
            disc(0.07 * size, 0.012, 9, 0).turn(x=90).move(0, 0, -0.004).paint(mix("coral", "pink", 0.5)),
            side,
            -15,
            r,
            centre,
        )
        for side in (-37, 37)
    ]
    parts = [eye(-20), eye(20), *cheeks]
    if mouth:
        smile = [
            (math.sin(a) * 0.118 * size, -math.cos(a) * 0.088 * size, 0)
            for a in (math.radians(d) for d in range(-66, 67, 33))
        ]
        smile = [(x, y - 0.07 * size, math.sqrt(r * r - x * x - (y - 0.07 * size) ** 2) + 0.003) for x, y, _ in smile]
        parts.append(tube(smile, 0.017 * size, 4).paint("ink").move(0, centre, 0))
    return join(*parts)


def locks(*places):
    """Chunky locks of hair lying on the head: (side, up, width, height, roll), in degrees and metres."""
    return join(
        *[
            on_head(sphere(1, 9, 5).scale(w, h, 0.085).turn(z=roll), side, up, HEAD + 0.005)
            for side, up, w, h, roll in places
        ]
    )


def cap(tilt=-40, low=-14, grow=0.045):
    """The hair over the back and top of the head, which leaves the forehead free."""
    return sphere(HEAD + grow, 16, 6, low, 90).turn(x=tilt).move(0, HEAD_Y, 0)


def hair_short():
    fringe = locks(
        (-34, 40, 0.15, 0.2, -38), (-14, 50, 0.17, 0.21, -58), (12, 51, 0.17, 0.2, -72), (38, 42, 0.12, 0.19, -100)
    )
    sides = locks((-66, 14, 0.09, 0.17, 5), (66, 14, 0.09, 0.17, -5))
    back = locks(
        (180, -22, 0.12, 0.17, 0), (150, -18, 0.12, 0.17, 14), (-150, -18, 0.12, 0.17, -14), (165, 62, 0.14, 0.24, 35)
    )
    return join(cap(), fringe, sides, back)


def hair_tail():
    band = tube(
        [(math.cos(a) * 0.1, math.sin(a) * 0.1, 0) for a in (math.tau * k / 8 for k in range(8))], 0.04, 5, closed=True
    )
    band = on_head(band, 180, 24, HEAD + 0.04).paint("sun")
    tail = tube(
        [(0, 0.17, -0.38), (0, 0.25, -0.54), (0, 0.14, -0.69), (0, -0.1, -0.72), (0, -0.3, -0.62), (0, -0.4, -0.5)],
        [0.06, 0.13, 0.17, 0.16, 0.1, 0.02],
        9,
    ).move(0, HEAD_Y, 0)
    fringe = locks(
        (-30, 38, 0.13, 0.24, 40),
        (-56, 16, 0.08, 0.22, 12),
        (14, 51, 0.14, 0.27, 74),
        (50, 36, 0.11, 0.2, -34),
        (62, 8, 0.07, 0.2, -8),
    )
    return join(cap(), tail, fringe), band


def hair_curls():
    ring = [(side, 47 - abs(side) * 0.36, 0.13, 0.13, 0) for side in range(-175, 176, 35)]
    over = [(side, 68 - abs(side) * 0.1, 0.14, 0.14, 0) for side in range(-150, 180, 60)]
    curls = [on_head(sphere(0.14, 8, 4), side, up, HEAD - 0.02) for side, up, *_ in ring + over]
    return join(cap(tilt=-30, low=0), *curls)


def figure(paint, skin, *hair):
    body = torso().paint(mix(paint, "navy", 0.12), paint)
    neck = lathe([(0.18, 1.04), (0.205, 1.075), (0.18, 1.11)], 12).paint(mix(paint, "snow", 0.45))
    return [body, neck, sphere(HEAD).move(0, HEAD_Y, 0).paint(skin), face(), *hair]


def peg(name, *look):
    save(name, Node(name, *figure(*look)), reach=0.45)


def townsperson(paint, skin, hair, stripe, hat=None):
    """Somebody who just stands about: a whole figure in one mesh, with less detail than a player's."""

    def make():
        parts = [
            torso(sides=12).paint(mix(paint, "navy", 0.12), paint),
            sphere(HEAD, 12, 6).move(0, HEAD_Y, 0).paint(skin),
            face(mouth=not coarse()),
            cap(tilt=-34, low=-10).paint(hair),
            torso(0.03, 0.5, 0.66, 12).paint(stripe),
        ]
        if hat:
            parts.append(
                lathe([(0.62, 0), (0.62, 0.05), (0.4, 0.1), (0.36, 0.3), (0, 0.36)], 12)
                .turn(x=-10)
                .move(0, HEAD_Y + 0.25, -0.04)
                .paint(hat)
            )
        return parts

    return make


def baby():
    body = lathe([(0.3, 0), (0.34, 0.06), (0.34, 0.22), (0.29, 0.42), (0.2, 0.56)], 14).paint(
        mix("sun", "orange", 0.25), "lemon"
    )
    fold = tube([(-0.33, 0.34, 0.03), (-0.1, 0.26, 0.33), (0.16, 0.13, 0.34), (0.34, 0.06, 0.08)], 0.035, 5).paint(
        "snow"
    )
    r, y = 0.36, 0.83
    head = sphere(r, 16, 8).move(0, y, 0).paint("skin_a")
    hood = sphere(r + 0.04, 16, 6, -35, 90).turn(x=-62).move(0, y, 0).paint("sun")
    rim = (
        tube(
            [
                (math.cos(a) * (r - 0.005), math.sin(a) * (r - 0.005), 0.0)
                for a in (math.tau * k / 16 for k in range(16))
            ],
            0.045,
            5,
            closed=True,
        )
        .turn(x=-3)
        .move(0, y, 0.19)
        .paint("snow")
    )
    ears = join(ball(0.12, 2).move(-0.27, y + 0.33, -0.02), ball(0.12, 2).move(0.27, y + 0.33, -0.02)).paint("sun")
    curl = tube(
        [(0.0, y + 0.25, 0.31), (0.06, y + 0.29, 0.36), (0.0, y + 0.33, 0.37), (-0.05, y + 0.27, 0.39)], 0.02, 4
    ).paint("wood")
    dummy = join(disc(0.1, 0.03, 10, 0.01).turn(x=90).paint("teal"), ball(0.05, 2).move(0, 0, 0.05).paint("mint"))
    on_head(dummy, 0, -22, r, y)
    save(
        "peg_3",
        Node("peg_3", body, fold, head, hood, rim, ears, curl, dummy, face(r, y, 0.95, mouth=False)),
        reach=0.35,
    )


def pet():
    fur, light = mix("timber", "orange", 0.25), mix("cream", "snow", 0.3)
    body = lathe([(0.3, 0), (0.345, 0.06), (0.34, 0.2), (0.27, 0.5), (0.2, 0.64)], 14).paint(fur)
    belly = sphere(0.24, 10, 6).scale(0.85, 1.15, 0.5).move(0, 0.3, 0.21).paint(light)
    paws = join(*[ball(0.1, 2).scale(1, 0.75, 1.25).move(x, 0.07, 0.33) for x in (-0.15, 0.15)]).paint(light)
    tail = tube([(0, 0.14, -0.28), (0.05, 0.26, -0.46), (0.02, 0.46, -0.5)], [0.07, 0.075, 0.03], 6).paint(fur)
    r, y = 0.34, 0.9
    head = sphere(r, 16, 8).scale(1.06, 0.95, 1).move(0, y, 0).paint(fur)
    muzzle = sphere(0.17, 12, 6).scale(1.1, 0.8, 1).move(0, y - 0.09, r - 0.04).paint(light)
    nose = sphere(0.065, 8, 4).scale(1.2, 0.85, 0.8).move(0, y - 0.02, r + 0.12).paint("ink")
    tongue = sphere(0.06, 8, 4).scale(0.9, 1.1, 0.45).move(0.02, y - 0.22, r + 0.07).paint("rose")
    ears = (
        sphere(0.16, 10, 6)
        .scale(0.5, 1.4, 0.85)
        .turn(z=16)
        .move(0.36, y - 0.0, 0.0)
        .mirrored()
        .paint(mix("wood", "bark", 0.4))
    )
    patch = sphere(0.125, 10, 5).scale(1, 1.15, 0.35)
    patch = on_head(patch, 22, 9, r - 0.015, y).paint(mix("wood", "bark", 0.3))
    collar = tube(
        [(math.cos(a) * 0.235, 0.6, math.sin(a) * 0.235) for a in (math.tau * k / 12 for k in range(12))],
        0.045,
        5,
        closed=True,
    ).paint("coral")
    tag = disc(0.07, 0.03, 10, 0.01).turn(x=90).move(0, 0.52, 0.27).paint("sun")
    eyes = join(
        *[on_head(sphere(0.052, 8, 4).scale(0.9, 1.2, 0.5).paint("ink"), side, 8, r + 0.008, y) for side in (-22, 22)],
        *[on_head(sphere(0.019, 5, 2).paint("snow"), side + 3, 12, r + 0.028, y) for side in (-22, 22)],
    )
    save(
        "peg_4",
        Node("peg_4", body, belly, paws, tail, head, muzzle, nose, tongue, ears, patch, collar, tag, eyes),
        reach=0.35,
    )


def ring(y, r, thick, sides=14, squash=1.0):
    """A rolled band of cloth around the body."""
    return tube(
        [(math.cos(a) * r, y, math.sin(a) * r) for a in (math.tau * k / sides for k in range(sides))],
        thick,
        5,
        closed=True,
    )


def buttons(heights, name, grow=0.05, size=0.035):
    def front(y):
        for (r0, y0), (r1, y1) in zip(TORSO, TORSO[1:]):
            if y <= y1:
                return r0 + (r1 - r0) * (y - y0) / (y1 - y0)

    return join(*[ball(size, 2).scale(1, 1, 0.6).move(0, y, front(y) + grow) for y in heights]).paint(name)


def outfit(name, *parts):
    save(f"outfit_{name}", Node(f"outfit_{name}", *parts), reach=0.3, grounded=True)


def dungarees():
    shirt = join(
        torso(0.018, 0.5, 1.09).paint("snow"), *[torso(0.026, y, y + 0.085).paint("coral") for y in (0.66, 0.83, 0.99)]
    )
    trousers = torso(0.035, 0, 0.58).paint(mix("navy", "sea", 0.35), mix("navy", "sea", 0.6))
    bib = prism(rounded([(-0.2, 0), (0.2, 0), (0.17, 0.34), (-0.17, 0.34)], 0.05), 0.05, 0.015)
    bib = bib.turn(x=-16).move(0, 0.52, 0.415).paint(mix("navy", "sea", 0.6))
    straps = tube(
        [(0.14, 0.82, 0.34), (0.18, 1.0, 0.22), (0.17, 1.02, 0), (0.13, 0.9, -0.29), (0.1, 0.55, -0.43)], 0.03, 5
    )
    straps = straps.mirrored().paint(mix("navy", "sea", 0.6))
    knobs = ball(0.04, 2).move(0.135, 0.8, 0.365).mirrored().paint("sun")
    outfit("0", shirt, trousers, bib, straps, knobs)


def raincoat():
    coat = torso(0.045, 0.1, 1.06).paint(mix("sun", "orange", 0.25), "sun")
    hem = ring(0.11, 0.47, 0.035, 16).paint("snow")
    collar = ring(1.05, 0.24, 0.075, 14).paint("sun")
    flap = box(0.05, 0.86, 0.03, 0.012).turn(x=-12.5).move(0, 0.14, 0.485).paint(mix("sun", "orange", 0.45))
    boots = torso(0.03, 0, 0.12).paint("teal")
    scarf = join(
        ring(1.1, 0.235, 0.07, 14), box(0.14, 0.42, 0.06, 0.025).turn(x=-15, z=8).move(0.16, 0.66, 0.36)
    ).paint("teal")
    outfit("1", coat, hem, collar, flap, boots, scarf, buttons((0.3, 0.52, 0.74), "snow", 0.075))


def suit(name, main, shirt, flower):
    jacket = torso(0.04, 0.12, 1.05).paint(mix(main, "ink", 0.2), main)
    trousers = torso(0.02, 0, 0.14).paint(mix(main, "ink", 0.45))
    front = (
        prism([(0, 0.0), (0.125, 0.36), (0.0, 0.4), (-0.125, 0.36)], 0.04, 0.008)
        .turn(x=-15)
        .move(0, 0.66, 0.385)
        .paint(shirt)
    )
    lapels = (
        tube([(0.0, 0.64, 0.445), (0.1, 0.86, 0.385), (0.17, 1.03, 0.22)], [0.02, 0.045, 0.04], 5)
        .mirrored()
        .paint(mix(main, "snow", 0.22))
    )
    bow = join(
        ball(0.075, 2).scale(1.15, 0.85, 0.6).move(0.085, 1.035, 0.305).mirrored(), ball(0.04, 2).move(0, 1.035, 0.33)
    ).paint(flower)
    rose = join(ball(0.06, 2).move(0.235, 0.83, 0.33)).paint(flower)
    leaf = ball(0.04, 1).scale(1.4, 0.6, 0.6).move(0.28, 0.77, 0.34).paint("leaf")
    outfit(name, jacket, trousers, front, lapels, bow, rose, leaf, buttons((0.36, 0.52), flower, 0.06, 0.03))


def dress(name, main, sash):
    skirt = lathe([(0.5, 0.0), (0.575, 0.03), (0.57, 0.08), (0.48, 0.36), (0.385, 0.62), (0.36, 0.68)], 18).paint(main)
    frill = join(
        *[
            ball(0.085, 1).scale(1.1, 0.8, 0.8).move(math.cos(a) * 0.55, 0.09, math.sin(a) * 0.55)
            for a in (math.tau * k / 16 for k in range(16))
        ]
    ).paint("snow")
    top = torso(0.03, 0.64, 1.04).paint(main)
    band = ring(0.66, 0.385, 0.05, 16).paint(sash)
    bow = join(
        ball(0.12, 2).scale(1.2, 0.8, 0.5).turn(z=20).move(0.13, 0.7, -0.43).mirrored(),
        ball(0.06, 2).move(0, 0.68, -0.45),
    ).paint(sash)
    pearls = join(
        *[
            ball(0.032, 1).move(math.sin(a) * 0.29, 1.0 - math.cos(a) * 0.05, math.cos(a) * 0.29)
            for a in (math.radians(d) for d in range(-80, 81, 20))
        ]
    ).paint("snow")
    crown = join(
        *[
            on_head(ball(0.062, 2).paint(c), side, 58, HEAD + 0.06)
            for side, c in ((-62, "snow"), (-38, sash), (-13, "snow"), (13, sash), (38, "snow"), (62, sash))
        ]
    )
    outfit(name, skirt, frill, top, band, bow, pearls, crown)


def mortarboard(main, tassel):
    band = lathe([(0.45, -0.1), (0.47, -0.08), (0.4, 0.17)], 16).paint(mix(main, "ink", 0.3))
    board = box(0.96, 0.06, 0.96, 0.02).turn(y=45).move(0, 0.16, 0).paint(main)
    cord = tube([(0, 0.24, 0), (0.26, 0.235, 0.16), (0.42, 0.2, 0.26), (0.43, 0.02, 0.27)], 0.018, 4).paint(tassel)
    knot = join(
        ball(0.035, 2).move(0, 0.235, 0),
        lathe([(0.02, 0), (0.05, 0.0), (0.03, 0.14), (0, 0.16)], 7).move(0.43, -0.12, 0.27),
    ).paint(tassel)
    return join(band, board, cord, knot).turn(x=-10).move(0, HEAD_Y + 0.36, -0.07)


def gown(name, main, hood):
    robe = torso(0.05, 0.04, 1.07).paint(mix(main, "ink", 0.25), main)
    stole = (
        tube(
            [
                (0.11, 0.38, 0.485),
                (0.13, 0.72, 0.41),
                (0.18, 0.98, 0.27),
                (0.2, 1.06, 0.0),
                (0.1, 1.0, -0.25),
                (0, 0.86, -0.36),
            ],
            [0.05, 0.06, 0.07, 0.07, 0.06, 0.05],
            6,
        )
        .mirrored()
        .paint(hood)
    )
    trim = ring(0.07, 0.49, 0.03, 16).paint(hood)
    outfit(name, robe, stole, trim, mortarboard(main, "sun"))


def apprentice():
    jacket = torso(0.04, 0.1, 1.06).paint(mix("coral", "orange", 0.3), mix("coral", "orange", 0.45))
    bands = join(torso(0.05, 0.3, 0.38), torso(0.05, 0.56, 0.64)).paint("lemon")
    trousers = torso(0.025, 0, 0.12).paint("navy")
    collar = ring(1.05, 0.235, 0.06).paint("navy")
    helmet = join(
        sphere(0.535, 16, 5, 3, 90),
        lathe([(0.45, 0.0), (0.63, 0.01), (0.63, 0.045), (0.52, 0.09)], 16).warp(
            lambda p: (p.x, p.y, p.z + (0.1 if p.z > 0.2 else 0))
        ),
        tube(
            [
                (0, 0.16, 0.51),
                (0, 0.36, 0.39),
                (0, 0.5, 0.2),
                (0, 0.54, 0),
                (0, 0.5, -0.2),
                (0, 0.36, -0.39),
                (0, 0.16, -0.51),
            ],
            0.05,
            5,
        ),
    )
    helmet = helmet.turn(x=-12).move(0, HEAD_Y + 0.12, -0.03).paint("sun")
    rosette = join(disc(0.085, 0.035, 10).turn(x=90).paint("snow"), disc(0.05, 0.05, 8).turn(x=90).paint("sea"))
    rosette = rosette.turn(x=-16).move(0.17, 0.8, 0.385)
    outfit("career", jacket, bands, trousers, collar, helmet, rosette)


def sailor():
    top = torso(0.03, 0.46, 1.07).paint("snow")
    trousers = torso(0.042, 0, 0.48).paint("navy")
    collar = torso(0.06, 0.86, 1.04).paint("sea")
    scarf = join(
        ball(0.07, 2).move(0, 0.84, 0.4),
        prism([(-0.11, 0), (0.11, 0), (0, 0.24)], 0.05, 0.01).turn(x=-15).move(0, 0.58, 0.44),
    ).paint("coral")
    cap_ = (
        join(
            lathe([(0.45, -0.08), (0.47, 0.06), (0.4, 0.08)], 16).paint("navy"),
            lathe([(0.4, 0.07), (0.56, 0.16), (0.52, 0.25), (0, 0.29)], 16, 70).paint("snow"),
            ball(0.075, 2).move(0, 0.31, 0).paint("coral"),
        )
        .turn(x=-10)
        .move(0, HEAD_Y + 0.33, -0.05)
    )
    outfit("2", top, trousers, collar, scarf, cap_, buttons((0.3,), "sun", 0.05))


def baker():
    coat = torso(0.035, 0.06, 1.06).paint("snow")
    apron = loft(
        [
            [
                (math.sin(a) * (r + 0.06), y, math.cos(a) * (r + 0.06))
                for a in (math.radians(d) for d in range(-60, 61, 20))
            ]
            for r, y in ((0.44, 0.16), (0.405, 0.42), (0.345, 0.72))
        ],
        60,
        (False, False),
    ).paint("coral")
    scarf = ring(1.05, 0.235, 0.06).paint("sun")
    puffs = [
        ball(0.2, 2).move(math.sin(a) * 0.25, 0.5, math.cos(a) * 0.25) for a in (math.tau * k / 7 for k in range(7))
    ]
    hat = (
        join(lathe([(0.45, -0.06), (0.45, 0.38), (0.3, 0.42)], 16), *puffs, ball(0.24, 2).move(0, 0.56, 0))
        .paint("snow")
        .turn(x=-9)
        .move(0, HEAD_Y + 0.33, -0.05)
    )
    outfit("3", coat, apron, scarf, hat)


def astronaut():
    suit_ = torso(0.07, 0.02, 1.07).paint("snow")
    bands = join(torso(0.085, 0.1, 0.19), torso(0.085, 0.5, 0.58)).paint("orange")
    neck = ring(1.09, 0.3, 0.085, 16).paint("metal")
    panel = (
        join(
            box(0.34, 0.24, 0.1, 0.03).paint("slate"),
            *[ball(0.035, 1).move(x, 0.13, 0.06).paint(c) for x, c in ((-0.1, "coral"), (0, "sun"), (0.1, "leaf"))],
        )
        .turn(x=-14)
        .move(0, 0.66, 0.44)
    )
    pack = box(0.6, 0.62, 0.26, 0.08).move(0, 0.38, -0.5).paint("metal")
    hood = sphere(0.56, 18, 9, -75, 90).without(lambda p: p.y > 0.33).turn(x=90).turn(x=-8)
    visor = tube(
        [(math.cos(a) * 0.46, math.sin(a) * 0.46, 0) for a in (math.tau * k / 18 for k in range(18))],
        0.065,
        6,
        closed=True,
    ).turn(x=-8)
    helmet = join(hood.paint("snow").move(0, HEAD_Y + 0.03, 0), visor.paint("orange").move(0, HEAD_Y + 0.07, 0.32))
    outfit("4", suit_, bands, neck, panel, pack, helmet)


def hero():
    suit_ = torso(0.025, 0, 1.08).paint(mix("sea", "navy", 0.25), "sea")
    belt = torso(0.045, 0.44, 0.54).paint("sun")
    badge = star(0.17, 0.07).turn(x=-15).move(0, 0.78, 0.38).paint("sun")
    cape = loft(
        [
            [(math.sin(a) * r, y, -math.cos(a) * r * 1.05) for a in (math.radians(d) for d in range(-75, 76, 25))]
            for r, y in ((0.74, 0.04), (0.6, 0.4), (0.44, 0.8), (0.29, 1.07))
        ],
        70,
        (False, False),
    )
    cape = join(cape.copy(), cape.copy().scale(0.97, 1, 0.97).inside_out()).paint("red", "coral")
    knot = join(ring(1.05, 0.25, 0.06), ball(0.08, 2).move(0.2, 1.02, 0.24).mirrored()).paint("coral")
    mask = join(
        *[
            on_head(
                tube(
                    [(math.cos(a) * 0.1, math.sin(a) * 0.105, 0) for a in (math.tau * k / 10 for k in range(10))],
                    0.035,
                    5,
                    closed=True,
                ),
                side,
                5,
                HEAD - 0.005,
            )
            for side in (-20, 20)
        ]
    ).paint("coral")
    outfit("5", suit_, belt, badge, cape, knot, mask)


def players():
    peg("peg_0", "sea", "skin_a", hair_short().paint(mix("bark", "wood", 0.3)))
    tail, band = hair_tail()
    peg("peg_1", "rose", "skin_b", tail.paint(mix("orange", "brick", 0.45)), band)
    peg("peg_2", mix("plum", "lilac", 0.45), "skin_c", hair_curls().paint(mix("bark", "ink", 0.55)))
    baby()
    pet()
    dungarees()
    raincoat()
    sailor()
    baker()
    astronaut()
    hero()
    suit("wedding_blue", "navy", "snow", "sky")
    dress("wedding_pink", "snow", "pink")
    suit("wedding_purple", "cream", "snow", "plum")
    apprentice()
    gown("college", "navy", "sea")
    gown("master", "plum", "sun")


if __name__ == "__main__":
    near_and_far(players)
    save_all(
        {
            "townsfolk_a": townsperson("teal", "skin_b", "bark", "white"),
            "townsfolk_b": townsperson("sun", "skin_c", "ink", "coral", "white"),
            "townsfolk_c": townsperson("coral", "skin_a", "orange", "cream"),
            "townsfolk_d": townsperson("leaf", "skin_c", "bark", "lemon"),
            "townsfolk_e": townsperson("lilac", "skin_a", "white", "plum", "plum"),
            "townsfolk_f": townsperson("navy", "skin_b", "sand", "sky", "sand"),
        },
        reach=0.45,
    )
