"""Four packs of open cars, each for two and for eight pegs, built from the same hull, wheels and seats."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import Node, ball, box, coarse, join, lathe, loft, near, near_and_far, prism, rounded, save, tube

SEAT = 0.72  # height of the cushions over the ground
SIDE = 0.62  # how far the seats stand left and right of the middle
ROW = 1.3  # from one row of seats to the next
PIVOT = 0.5  # the chassis pitches and rolls about this height


def section(z, wide, low, top, r=0.3, crown=0.1, floor=None, wall=0.17):
    """One slice across the hull, from keel to keel. With a floor it is an open trough, else it has a lid."""
    inner = max(wide * 0.3, wide - max(wall, r * 0.8))
    lid = top + crown * 0.5 if floor is None else top - 0.02
    high = top - low
    r = min(r, high * 0.45)
    half = [
        (wide * 0.6, low),
        (wide * 0.93, low + min(0.09, high * 0.15)),
        (wide, low + min(0.3, high * 0.4)),
        (wide, top - r),
        (wide - r * 0.29, top - r * 0.29),
        (wide - r * 0.75, top),
        (inner, lid),
        (inner * 0.97, lid if floor is None else floor),
    ]
    middle = (0, top + crown if floor is None else floor)
    return [(x, y, z) for x, y in [*half, middle, *((-x, y) for x, y in reversed(half))]]


def hull(front, rows, back, wide, low, sill, **shape):
    """Lofts nose slices, an open cabin of some rows, and tail slices; answers paint and lining apart."""
    cabin = rows * ROW + 0.35
    start, end = cabin / 2, -cabin / 2
    slices = [section(start + z, wide * w, l, t, r, c) for z, w, l, t, r, c in front]
    slices += [section(start, wide, low, sill, 0.12, floor=0.5), section(end, wide, low, sill, 0.12, floor=0.5)]
    slices += [section(end - z, wide * w, l, t, r, c) for z, w, l, t, r, c in back]
    whole = loft(slices)

    def lining(p):
        return end - 0.02 < p.z < start + 0.02 and p.y < sill - 0.03 and abs(p.x) < wide - 0.13 and p.y > low + 0.12

    return whole.copy().without(lining), whole.without(lambda p: not lining(p)), start, end


def wheel(r=0.62, width=0.5, rim="cream", cap="coral", spokes=5):
    """A wheel whose outer side faces +x; the inner side is plain."""
    h = width / 2
    tyre = lathe([(0, -h * 0.9), (r * 0.86, -h), (r, -h * 0.5), (r, h * 0.5), (r * 0.86, h), (r * 0.6, h)], 20).paint(
        "tyre"
    )
    tyre = tyre.without(lambda p: p.y > h * 0.99 and math.hypot(p.x, p.z) < r * 0.3)
    side = lathe(
        [(r * 0.65, h * 0.85), (r * 0.62, h * 1.08), (r * 0.5, h * 1.08), (r * 0.4, h * 0.86), (0, h * 0.86)], 16
    ).paint(rim)
    knob = lathe([(r * 0.24, h * 0.8), (r * 0.2, h * 1.12), (0, h * 1.2)], 8).paint(cap)
    nuts = near(
        lambda: join(
            *[
                lathe([(r * 0.085, h * 0.8), (r * 0.06, h * 1.0)], 5).move(
                    math.sin(a) * r * 0.36, 0, math.cos(a) * r * 0.36
                )
                for a in (math.tau * k / spokes for k in range(spokes))
            ]
        ).paint(cap)
    )
    return join(tyre, *[part.without(lambda p: p.y < h * 0.81) for part in (side, knob, nuts)]).turn(z=-90)


def fender(r=0.62, width=0.56, gap=0.07, thick=0.19, low=-18, high=198):
    """A chunky mudguard over a wheel, centred on its axle."""
    steps = 6 if coarse() else 12
    angles = [math.radians(low + (high - low) * k / steps) for k in range(steps + 1)]
    arch = [(math.cos(a) * (r + gap + thick), math.sin(a) * (r + gap + thick)) for a in angles]
    arch += [(math.cos(a) * (r + gap), math.sin(a) * (r + gap)) for a in reversed(angles)]
    return prism(arch, width, 0.085).turn(y=90)


def lamp(r=0.24, rim="cream"):
    """A round lamp that faces +z."""
    return join(
        lathe([(r * 0.7, -0.18), (r, 0), (r, 0.1), (r * 0.8, 0.13)], 12)
        .turn(x=90)
        .paint(rim)
        .without(lambda p: p.z > 0.125),
        lathe([(r * 0.8, 0.11), (r * 0.5, 0.18)], 12, 180).turn(x=90).glowing().without(lambda p: p.z < 0.115),
    )


def tail_lamp(x, y, z, r=0.16):
    """A pair of red lamps at the back."""
    rim = lathe([(r * 0.9, -0.12), (r * 1.25, 0.05), (r, 0.07)], 10).paint("snow")
    dome = lathe([(r, 0.05), (r * 0.6, 0.12)], 10, 180).glowing("red")
    return (
        join(rim, dome)
        .without(lambda p: math.hypot(p.x, p.z) < r * 0.1 and p.y < 0.1)
        .turn(x=-90)
        .move(x, y, z)
        .mirrored()
    )


def bench(wide, back, cushion="sand"):
    """A seat for two; its cushion's top is where the pegs stand."""
    seat = box(wide, 0.24, 0.98, 0.09).move(0, SEAT - 0.24, 0)
    rest = prism(
        rounded([(-wide / 2, 0), (wide / 2, 0), (wide / 2, back), (-wide / 2, back)], [0, 0, 0.25, 0.25]), 0.2, 0.07
    )
    return join(seat, rest.turn(x=-7).move(0, SEAT - 0.2, -0.57)).paint(cushion)


def steering(z, colour="ink", r=0.27, knobs=0):
    ring = [(math.cos(a) * r, math.sin(a) * r, 0) for a in (math.tau * k / 12 for k in range(12))]
    parts = [
        tube(ring, 0.04, 5, closed=True),
        box(r * 1.9, 0.06, 0.04, 0).move(0, -0.03, 0),
        tube([(0, 0, 0), (0, -0.1, 0.45)], 0.035, 5),
    ]
    parts += [
        ball(0.05, 1).move(math.cos(a) * r * 1.25, math.sin(a) * r * 1.25, 0)
        for a in (math.tau * k / knobs for k in range(knobs))
    ]
    return near(lambda: join(*parts).turn(x=32).move(-SIDE, 1.36, z).paint(colour))


def hoop(wide, low, high, z, r=0.07, lean=0.0, colour="metal"):
    """A bar that rises on one side of the car and comes down on the other."""
    path = [
        (-wide, low, z),
        (-wide, high - 0.3, z + lean * 0.8),
        (-wide + 0.09, high - 0.09, z + lean * 0.95),
        (-wide + 0.3, high, z + lean),
    ]
    return tube(path + [(-x, y, w) for x, y, w in reversed(path)], r, 7).paint(colour)


def screen(wide, low, high, z, frame="cream"):
    """A low windscreen: pegs look over it."""
    outline = rounded(
        [(-wide, 0), (wide, 0), (wide * 0.9, high - low), (-wide * 0.9, high - low)], [0.05, 0.05, 0.2, 0.2]
    )
    inner = [(x * 0.88, 0.07 + y * 0.76) for x, y in outline]
    return (
        join(prism(outline, 0.1, 0.035).paint(frame), prism(inner, 0.13, 0).paint("glass", "mist"))
        .turn(x=-20)
        .move(0, low, z)
    )


def assemble(name, paint, trim, rows, axles, front, back, track):
    """Names the parts as the game looks them up, and puts the seats in."""
    seats, first = [], (rows - 1) * ROW / 2 - 0.02
    for row in range(rows):
        for side in (-1, 1):
            n = len(seats) + 1
            seats.append(Node(f"p{n}", Node(f"p{n}_locrot"), at=(side * SIDE, SEAT - PIVOT, first - row * ROW)))
    chassis = Node(
        "chassis",
        trim.move(0, -PIVOT, 0),
        Node("paint", paint.move(0, -PIVOT, 0), material="vehicle_mat"),
        *seats,
        at=(0, PIVOT, 0),
    )
    wheels = [
        Node(n, shape.copy() if side > 0 else shape.copy().scale(-1, 1, 1), at=(side * track, r, z))
        for n, side, z, (shape, r) in (
            ("fwl", -1, axles[0], front),
            ("fwr", 1, axles[0], front),
            ("bwl", -1, axles[1], back),
            ("bwr", 1, axles[1], back),
        )
    ]
    save(name, Node(name, Node("body", chassis), *wheels), reach=0.7)


def benches(rows, colour, wide=2.3, back=0.72):
    first = (rows - 1) * ROW / 2 - 0.02
    return join(*[bench(wide, back, colour).move(0, 0, first - row * ROW) for row in range(rows)])


def city_micro(name, rows):
    """A bubble of a town car with round eyes and a smile."""
    wide, low, sill = 1.5, 0.36, 1.52
    front = [
        (1.42, 0.5, 0.66, 1.0, 0.16, 0.02),
        (1.34, 0.74, 0.5, 1.22, 0.3, 0.05),
        (1.12, 0.9, 0.4, 1.44, 0.42, 0.08),
        (0.72, 0.98, low, 1.6, 0.44, 0.12),
        (0.3, 1.0, low, 1.68, 0.34, 0.12),
        (0.03, 1.0, low, 1.66, 0.22, 0.08),
    ]
    back = [
        (0.03, 1.0, low, 1.6, 0.22, 0.05),
        (0.5, 0.98, low, 1.58, 0.42, 0.08),
        (0.85, 0.9, 0.4, 1.42, 0.42, 0.08),
        (1.05, 0.74, 0.5, 1.2, 0.3, 0.05),
        (1.13, 0.5, 0.66, 1.0, 0.16, 0.02),
    ]
    paint, lining, start, end = hull(front, rows, back, wide, low, sill)
    r = 0.58
    axles = (start + 0.52, end - 0.22)
    paint = join(paint, *[fender(r, 0.5).move(side * 1.42, r, z) for side in (-1, 1) for z in axles])
    smile = tube(
        [(-0.4, 0.16, -0.04), (-0.22, 0.03, 0.03), (0, 0, 0.05), (0.22, 0.03, 0.03), (0.4, 0.16, -0.04)], 0.05, 6
    ).paint("cream")
    bumper = tube(
        [(-1.3, 0, -0.5), (-1.05, 0, -0.12), (-0.5, 0, 0.05), (0.5, 0, 0.05), (1.05, 0, -0.12), (1.3, 0, -0.5)], 0.11, 7
    ).paint("snow")
    trim = [
        lining.paint("cream"),
        benches(rows, "timber"),
        smile.move(0, 0.82, start + 1.4),
        bumper.copy().move(0, 0.52, start + 1.44),
        bumper.turn(y=180).move(0, 0.52, end - 1.15),
        lamp(0.27, "snow").turn(x=-10).move(0.76, 1.27, start + 1.2).mirrored(),
        screen(1.22, 1.62, 2.1, start + 0.1, "snow"),
        steering(start - 0.38),
        tail_lamp(0.88, 1.02, end - 1.06),
        box(0.66, 0.24, 0.08, 0.03).move(0, 0.78, end - 1.17).paint("snow"),
        box(0.42, 0.08, 0.1, 0.03).move(0, 1.24, end - 1.03).paint("metal"),
        tube([(wide + 0.01, 1.16, start - 0.2), (wide + 0.01, 1.16, end + 0.42)], 0.045, 5).mirrored().paint("snow"),
        box(0.08, 0.07, 0.28, 0.03)
        .move(wide + 0.03, 1.3, (start + end) / 2 if rows > 1 else end + 0.6)
        .mirrored()
        .paint("metal"),
    ]
    cases = ((0, 0.4, 0.95, "wood"),) if rows == 1 else ((-0.48, 0.34, 0.8, "wood"), (0.48, 0.48, 0.7, "teal"))
    for x, high, width, colour in cases:
        trim += [
            box(width, high, 0.46, 0.09).move(x, 1.6, end - 0.36).paint(colour),
            *[
                box(0.08, high + 0.03, 0.49, 0.02).move(x + dx, 1.59, end - 0.36).paint("sand")
                for dx in (-width / 4, width / 4)
            ],
        ]
    assemble(
        name,
        paint,
        join(*trim),
        rows,
        axles,
        (wheel(r, 0.46, "snow", "coral"), r),
        (wheel(r, 0.46, "snow", "coral"), r),
        1.42,
    )


def sand_hopper(name, rows):
    """A beach buggy: short nose, fat rear wheels, bars, and a surfboard along the side."""
    wide, low, sill = 1.34, 0.5, 1.3
    front = [
        (1.75, 0.42, 0.86, 1.04, 0.07, 0.02),
        (1.66, 0.58, 0.74, 1.14, 0.16, 0.04),
        (1.3, 0.72, 0.62, 1.3, 0.24, 0.08),
        (0.6, 0.92, low, 1.46, 0.28, 0.12),
        (0.03, 1.0, low, 1.5, 0.2, 0.1),
    ]
    back = [(0.03, 1.0, low, 1.42, 0.2, 0.05), (0.35, 0.94, 0.56, 1.34, 0.26, 0.05), (0.6, 0.76, 0.7, 1.16, 0.18, 0.03)]
    paint, lining, start, end = hull(front, rows, back, wide, low, sill)
    axles = (start + 1.06, end - 0.45)
    small, big = 0.6, 0.78
    guards = [fender(small, 0.5, 0.12, 0.1, 10, 170).move(side * 1.42, small, axles[0]) for side in (-1, 1)]
    guards += [fender(big, 0.62, 0.1, 0.11, 15, 175).move(side * 1.46, big, axles[1]) for side in (-1, 1)]
    paint = join(paint, *guards)
    engine = join(
        box(0.9, 0.5, 0.5, 0.1).move(0, 0.72, 0).paint("slate"),
        *[
            lathe([(0.11, 0), (0.13, 0.06), (0.13, 0.3), (0.08, 0.36)], 8).move(x, 1.18, 0).paint("metal")
            for x in (-0.26, 0.26)
        ],
        tube([(0.25, 0.8, -0.2), (0.42, 0.78, -0.44), (0.5, 1.1, -0.62)], [0.07, 0.08, 0.11], 7)
        .mirrored()
        .paint("metal"),
    )
    bars = [
        hoop(1.1, 1.25, 2.3, end + 0.02, 0.075, colour="snow"),
        tube([(1.1, 1.96, end + 0.02), (1.14, 1.5, start - 0.3), (1.12, 1.36, start)], 0.06, 6)
        .mirrored()
        .paint("snow"),
        tube([(0.9, 2.2, end), (0.72, 1.3, end - 0.85)], 0.055, 6).mirrored().paint("snow"),
    ]
    length = 3.0 if rows == 1 else 4.2
    outline = [
        (math.sin(t) * (0.3 if t < math.pi else 0.3), -math.cos(t) * length / 2)
        for t in (math.tau * k / 16 for k in range(16))
    ]
    board = prism([(x * (1 - 0.1 * (y > 0)), y) for x, y in outline], 0.1, 0.04).paint("sun")
    stripe = box(0.08, length * 0.86, 0.125, 0).move(0, -length * 0.43, 0).paint("coral")
    board = join(board, stripe).turn(x=90).turn(z=72).move(1.32, 1.66, (start + end) / 2 - 0.4)
    holders = [
        tube([(1.12, 1.42, z), (1.3, 1.34, z), (1.5, 1.42, z)], 0.045, 5).paint("snow")
        for z in (start - 0.5, end + 0.25)
    ]
    spare = wheel(0.42, 0.3, "snow", "sun").turn(z=90).turn(x=13).move(0, 1.56, start + 0.78)
    trim = [
        lining.paint("sand"),
        benches(rows, "teal", 2.0),
        engine.move(0, 0, end - 0.62),
        *bars,
        board,
        *holders,
        spare,
        lamp(0.2, "snow").move(0.62, 1.34, start + 1.38).mirrored(),
        tail_lamp(0.82, 1.06, end - 0.56, 0.13),
        tube([(0.62, 1.0, start + 1.2), (0.62, 1.2, start + 1.34)], 0.05, 5).mirrored().paint("snow"),
        hoop(0.55, 0.55, 1.06, start + 1.95, 0.065, colour="snow"),
        tube([(0.55, 0.7, start + 1.3), (0.55, 0.62, start + 1.95)], 0.06, 6).mirrored().paint("snow"),
        screen(1.0, 1.46, 1.92, start + 0.12, "snow"),
        steering(start - 0.34),
        tube([(-1.0, 1.9, end + 0.02), (-1.04, 3.1, end - 0.1)], 0.025, 4).paint("snow"),
        prism([(0, 0), (0.55, -0.17), (0, -0.36)], 0.04, 0).turn(y=90).move(-1.04, 3.08, end - 0.12).paint("coral"),
    ]
    assemble(
        name,
        paint,
        join(*trim),
        rows,
        axles,
        (wheel(small, 0.48, "snow", "sun"), small),
        (wheel(big, 0.62, "snow", "sun"), big),
        1.45,
    )


def apple_cart(name, rows):
    """An old farm truck with round mudguards and a wooden bed: fruit behind two pegs, benches for eight."""
    wide, low, sill = 1.34, 0.46, 1.44
    front = [
        (1.74, 0.56, 0.6, 1.36, 0.2, 0.06),
        (1.66, 0.62, 0.52, 1.46, 0.24, 0.09),
        (0.8, 0.7, low, 1.58, 0.28, 0.13),
        (0.24, 0.84, low, 1.62, 0.26, 0.12),
        (0.03, 1.0, low, 1.58, 0.2, 0.08),
    ]
    back = [(0.03, 1.0, low, sill + 0.06, 0.12, 0.02), (0.16, 1.0, low, sill + 0.06, 0.12, 0.02)]
    paint, lining, start, end = hull(front, 1 if rows == 1 else rows, back, wide, low, sill)
    r = 0.66
    bed_from = end - 0.18 if rows == 1 else end + 0.1 + (rows - 1) * ROW
    bed_to = end - 1.95 if rows == 1 else end - 0.3
    axles = (start + 1.0, end - 1.05 if rows == 1 else end + 0.55)
    if rows > 1:
        paint = paint.without(lambda p: p.z < bed_from - 0.4 and p.y > 0.8)
        lining = lining.without(lambda p: p.z < bed_from - 0.4 and p.y > 0.7)
    paint = join(
        paint,
        *[fender(r, 0.56, 0.09, 0.14, -18, 190).move(side * 1.36, r, axles[0]) for side in (-1, 1)],
        *[fender(r, 0.5, 0.09, 0.12, 5, 175).move(side * 1.44, r, axles[1]) for side in (-1, 1)],
    )
    middle, length = (bed_from + bed_to) / 2, bed_from - bed_to
    planks = [
        box(0.1, 0.2, length, 0.035).move(1.32, y, middle).mirrored().paint(c)
        for y, c in ((0.86, "timber"), (1.11, "wood"), (1.36, "timber"))
    ]
    planks += [
        box(2.66, 0.2, 0.1, 0.035).move(0, y, bed_to).paint(c)
        for y, c in ((0.86, "timber"), (1.11, "wood"), (1.36, "timber"))
    ]
    posts = [
        box(0.13, 0.9, 0.13, 0.04)
        .move(1.38, 0.76, bed_to + 0.12 + k * (length - 0.24) / max(1, round(length / 1.3)))
        .mirrored()
        .paint("bark")
        for k in range(round(length / 1.3) + 1)
    ]
    floor = box(2.6, 0.14, length, 0.03).move(0, 0.62 if rows == 1 else 0.4, middle).paint("wood")
    trim = [
        lining.paint("sand"),
        benches(rows, "coral" if rows == 1 else "timber", 2.2),
        *planks,
        *posts,
        floor,
        lamp(0.23).move(0.98, 1.28, start + 1.5).mirrored(),
        tube([(0.6, 1.0, start + 1.3), (0.96, 1.08, start + 1.42), (0.98, 1.2, start + 1.42)], 0.05, 5)
        .mirrored()
        .paint("cream"),
        screen(1.12, 1.56, 2.1, start + 0.06),
        steering(start - 0.36),
        *[
            box(0.065, 0.58, 0.08, 0.025).move(x, 0.76, start + 1.74).paint("cream")
            for x in (-0.42, -0.25, -0.08, 0.08, 0.25, 0.42)
        ],
        box(2.7, 0.2, 0.16, 0.07).move(0, 0.44, start + 1.9).paint("cream"),
        box(2.5, 0.18, 0.14, 0.06).move(0, 0.46, bed_to - 0.14).paint("cream"),
        tail_lamp(1.08, 0.72, bed_to - 0.1, 0.12),
        box(0.6, 0.22, 0.06, 0.02).move(0, 0.62, bed_to - 0.1).paint("snow"),
        box(0.3, 0.09, 1.5, 0.04).move(1.4, 0.42, start - 0.35).mirrored().paint("wood"),
    ]
    if rows == 1:
        for x, z, fruit in ((-0.62, -0.65, "red"), (0.62, -0.65, "leaf"), (0.0, -1.45, "sun")):
            crate = box(1.02, 0.5, 0.68, 0.06).move(x, 0.78, end + z).paint("sand")
            apples = [
                lathe([(0, -0.15), (0.15, -0.08), (0.165, 0.05), (0, 0.15)], 7, 180)
                .move(x + dx, 1.31 + dy, end + z + dz)
                .paint(fruit)
                for dx, dy, dz in (
                    (-0.33, 0, -0.15),
                    (0, 0, -0.16),
                    (0.33, 0, -0.15),
                    (-0.3, 0, 0.16),
                    (0.02, 0, 0.17),
                    (0.33, 0, 0.15),
                    (0, 0.18, 0),
                )
            ]
            trim += [crate, *apples]
    assemble(
        name,
        paint,
        join(*trim),
        rows,
        axles,
        (wheel(r, 0.46, "sun", "cream"), r),
        (wheel(r, 0.46, "sun", "cream"), r),
        1.38,
    )


def tug_along(name, rows):
    """A little tugboat that took to the road: bow, funnel, life belts and all."""
    wide, low, sill = 1.46, 0.5, 1.42
    front = [
        (2.0, 0.05, 1.25, 1.86, 0.03, 0.0),
        (1.82, 0.26, 0.98, 1.84, 0.05, 0.01),
        (1.4, 0.55, 0.72, 1.76, 0.07, 0.02),
        (0.8, 0.83, 0.56, 1.64, 0.08, 0.02),
        (0.3, 0.97, low, 1.56, 0.08, 0.02),
        (0.03, 1.0, low, 1.52, 0.08, 0.02),
    ]
    back = [
        (0.03, 1.0, low, 1.5, 0.08, 0.02),
        (0.7, 0.98, low, 1.54, 0.08, 0.02),
        (1.2, 0.82, 0.6, 1.6, 0.08, 0.02),
        (1.48, 0.55, 0.78, 1.64, 0.06, 0.01),
        (1.58, 0.3, 0.95, 1.66, 0.04, 0.0),
    ]
    paint, lining, start, end = hull(front, rows, back, wide, low, sill)
    paint = paint.without(lambda p: p.y < 0.82)
    belly = hull(front, rows, back, wide, low, sill)[0].without(lambda p: p.y >= 0.82)

    def edge(lift):
        """The line along the top of the hull, from the bow to the stern."""
        line = [(wide * w, t + lift, start + z) for z, w, _, t, *_ in front]
        line += [(wide * w, t + lift, end - z) for z, w, _, t, *_ in back]
        return [*line, (0, line[-1][1], line[-1][2] - 0.04)]

    rail = tube(edge(0.03), 0.085, 6).mirrored().paint("wood")
    stripe = tube(edge(-0.34), 0.06, 5).mirrored().paint("snow")
    r = 0.6
    axles = (start + 0.55, end - 0.5)
    paint = join(
        paint, *[fender(r, 0.46, 0.08, 0.11, 0, 180).move(side * 1.5, r, z) for side in (-1, 1) for z in axles]
    )
    funnel = join(
        lathe([(0.36, 0), (0.34, 0.55)], 14).paint("coral"),
        lathe([(0.345, 0.55), (0.335, 0.8)], 14).paint("snow"),
        lathe([(0.335, 0.8), (0.33, 1.05), (0.38, 1.07), (0.38, 1.18), (0.26, 1.18), (0.24, 1.0), (0, 1.0)], 14).paint(
            "ink"
        ),
    )
    funnel = funnel.turn(x=-8).move(0, 1.5, end - 0.62)
    belt = tube(
        [(0, math.cos(a) * 0.3, math.sin(a) * 0.3) for a in (math.tau * k / 12 for k in range(12))], 0.1, 4, closed=True
    )
    belt.paint("snow").paint_where("coral", lambda p: math.atan2(p.y, p.z) % (math.tau / 4) < math.tau / 12)
    belts = join(*[belt.copy().move(wide + 0.07, 1.04, z) for z in ([0] if rows == 1 else [ROW, -ROW])]).mirrored()
    trim = [
        lining.paint("timber"),
        benches(rows, "sea", 2.3),
        rail,
        stripe,
        belly.paint("snow"),
        funnel,
        belts,
        steering(start - 0.36, "wood", 0.27, 8),
        screen(1.1, 1.54, 2.06, start + 0.1, "snow"),
        lathe([(0.15, 0), (0.17, 0.05), (0.1, 0.16), (0.18, 0.28), (0, 0.33)], 9)
        .move(0, 1.66, start + 1.0)
        .paint("ink"),
        lamp(0.19, "snow").move(0.5, 1.9, start + 1.2).mirrored(),
        tail_lamp(0.66, 1.06, end - 1.48, 0.14),
        box(0.24, 1.0, 0.2, 0.07).turn(x=12).move(0, 1.02, start + 1.82).paint("wood"),
        tube([(0, 1.6, start + 1.55), (0, 2.5, start + 1.62)], 0.035, 5).paint("wood"),
        prism([(0, 0), (0.6, -0.18), (0, -0.38)], 0.04, 0).turn(y=90).move(0, 2.5, start + 1.6).paint("sun"),
    ]
    assemble(
        name,
        paint,
        join(*trim),
        rows,
        axles,
        (wheel(r, 0.44, "snow", "sea"), r),
        (wheel(r, 0.44, "snow", "sea"), r),
        1.5,
    )


def make():
    for pack, model, build in (
        ("City", "CityMicro", city_micro),
        ("Beach", "SandHopper", sand_hopper),
        ("Farm", "AppleCart", apple_cart),
        ("Harbour", "TugAlong", tug_along),
    ):
        build(f"Vehicle_{pack}_{model}2", 1)
        build(f"Vehicle_{pack}_{model}8", 4)


if __name__ == "__main__":
    near_and_far(make)
