"""Things for the great days: weddings, births, pets, moves and prizes."""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import ball, box, disc, heart, join, lathe, mix, near, prism, rounded, save_all, star, tube
from kit.building import gable


def wedding_cake():
    tiers = [
        lathe([(r, y), (r, y + 0.42), (r - 0.06, y + 0.48), (0, y + 0.48)], 16).paint("snow")
        for r, y in ((0.72, 0.95), (0.52, 1.41), (0.33, 1.87))
    ]
    cream = near(
        lambda: join(
            *[
                ball(0.07, 1).smooth().move(math.sin(a) * r, y, math.cos(a) * r)
                for r, y, n in ((0.73, 0.98, 16), (0.53, 1.44, 12), (0.34, 1.9, 8))
                for a in (math.tau * k / n for k in range(n))
            ]
        ).paint("pink")
    )
    table = join(
        lathe([(0.5, 0), (0.12, 0.12), (0.12, 0.8), (0.95, 0.86), (0.95, 0.95), (0, 0.95)], 16).paint("timber")
    )
    return [table, *tiers, cream, heart(0.2, 0.09).move(0, 2.55, 0).paint("coral")]


def pram():
    tub = (
        prism(rounded([(-0.75, 0.75), (0.75, 0.75), (0.6, 0.2), (-0.6, 0.2)], [0.05, 0.05, 0.3, 0.3], 3), 0.7, 0.08)
        .turn(y=90)
        .move(0, 0.35, 0)
        .paint("sky")
    )
    hood = (
        lathe([(0.6, -0.36), (0.63, -0.3), (0.63, 0.3), (0.6, 0.36), (0, 0.36)], 16)
        .turn(z=90)
        .without(lambda p: p.y < -0.02 or p.z > 0.25)
        .move(0, 1.1, -0.12)
        .paint("sea")
    )
    wheels = [
        lathe([(0, -0.05), (0.26, -0.05), (0.26, 0.05), (0, 0.05)], 12).turn(z=90).move(x, 0.26, z).paint("white")
        for x in (-0.42, 0.42)
        for z in (-0.42, 0.42)
    ]
    handle = tube([(-0.3, 0.95, 0.7), (-0.3, 1.35, 1.05), (0.3, 1.35, 1.05), (0.3, 0.95, 0.7)], 0.045, 5).paint("wood")
    return [tub, hood, *wheels, handle, box(0.6, 0.16, 0.8, 0.07).move(0, 1.02, 0.25).paint("lemon")]


def kennel():
    return [
        box(1.5, 1.1, 1.7, 0.06).paint("timber"),
        gable(1.5, 1.7, 0.75, "coral", "timber", 0.2, 0.14).move(0, 1.1, 0),
        prism(
            [
                (-0.38, 0),
                (0.38, 0),
                *[(math.cos(a) * 0.38, 0.55 + math.sin(a) * 0.38) for a in (math.pi * k / 6 for k in range(7))],
            ],
            0.1,
            0,
        )
        .move(0, 0, 0.84)
        .paint("ink"),
        lathe([(0.26, 0), (0.2, 0.16), (0.14, 0.16), (0.12, 0.08), (0, 0.08)], 10).move(1.15, 0, 0.8).paint("sea"),
        near(
            lambda: join(
                box(0.4, 0.07, 0.08, 0.02),
                *[ball(0.08, 1).move(x, 0.035, z) for x in (-0.2, 0.2) for z in (-0.05, 0.05)]
            )
            .move(0, 1.22, 0.92)
            .paint("snow")
        ),
    ]


def moving_boxes():
    def carton(size, x, y, z, turn):
        return (
            join(
                box(size, size * 0.8, size, 0.04).paint("timber"),
                box(size * 0.2, size * 0.81, size * 1.01, 0).paint("sand"),
            )
            .turn(y=turn)
            .move(x, y, z)
        )

    plant = join(
        lathe([(0.2, 0), (0.28, 0.4), (0, 0.4)], 9).paint("coral"),
        ball(0.36, 2).move(0, 0.7, 0).paint("forest", "leaf"),
    )
    return [
        carton(1.0, 0, 0, 0, 8),
        carton(0.85, 1.05, 0, 0.1, -14),
        carton(0.7, 0.35, 0.8, 0, 30),
        plant.move(-0.85, 0, 0.3),
    ]


def diploma():
    scroll = join(
        lathe([(0.13, -0.5), (0.13, 0.5), (0.07, 0.5), (0.07, 0.45), (0, 0.45)], 10).paint("cream"),
        lathe([(0.15, -0.07), (0.15, 0.07)], 10).paint("coral"),
    )
    return [scroll.turn(z=70).move(0, 0.2, 0), ball(0.08, 2).move(0, 0.22, 0.15).paint("coral")]


def podium():
    """A lectern on a small stage, which is 6 wide."""
    stage = join(box(6, 0.4, 3.4, 0.08).paint("wood"), box(6.1, 0.12, 3.5, 0.04).move(0, 0.36, 0).paint("coral"))
    desk = join(
        prism([(-0.45, 0), (0.45, 0), (0.6, 1.25), (-0.6, 1.25)], 0.55, 0.06).paint("timber"),
        box(1.4, 0.1, 0.8, 0.03).turn(x=-14).move(0, 1.22, 0).paint("wood"),
        star(0.26, 0.08).move(0, 0.72, 0.3).paint("sun"),
    )
    return [stage, desk.move(1.9, 0.45, 0.6)]


def trophy():
    cup = (
        lathe(
            [
                (0.34, 0),
                (0.34, 0.16),
                (0.1, 0.24),
                (0.08, 0.5),
                (0.34, 0.72),
                (0.42, 1.2),
                (0.36, 1.2),
                (0.28, 0.8),
                (0, 0.72),
            ],
            14,
            60,
        )
        .paint("sun")
        .paint_where("wood", lambda p: p.y < 0.17)
    )
    ear = tube([(0.38, 1.1, 0), (0.62, 1.08, 0), (0.6, 0.82, 0), (0.32, 0.74, 0)], 0.05, 5).mirrored().paint("sun")
    return [cup, ear, star(0.17, 0.06).move(0, 0.98, 0.42).paint("snow")]


def balloons():
    strings, skins = [], []
    for x, z, y, c in (
        (-0.45, 0, 2.5, "coral"),
        (0.4, 0.1, 2.75, "sun"),
        (0, -0.25, 3.2, "sky"),
        (-0.1, 0.4, 2.3, "leaf"),
    ):
        skins.append(
            join(
                lathe([(0, -0.5), (0.2, -0.32), (0.4, 0.05), (0.32, 0.33), (0, 0.46)], 10, 180),
                lathe([(0.08, -0.56), (0, -0.48)], 5),
            )
            .move(x, y, z)
            .paint(mix(c, "ink", 0.1), c)
        )
        strings.append(tube([(0, 0.1, 0), (x * 0.8, y - 0.5, z * 0.8)], 0.015, 3))
    return [box(0.3, 0.2, 0.3, 0.05).paint("plum"), join(*strings).paint("white"), *skins]


def treasure():
    chest = join(
        box(1.3, 0.6, 0.85, 0.06).paint("wood"),
        *[box(0.14, 0.62, 0.9, 0.02).move(x, 0, 0).paint("sun") for x in (-0.45, 0.45)]
    )
    lid = (
        lathe([(0.43, -0.65), (0.43, 0.65)], 12)
        .turn(z=90)
        .without(lambda p: p.y < -0.02)
        .turn(x=-62)
        .move(0, 0.75, -0.55)
        .paint("wood")
    )
    coins = near(
        lambda: join(
            *[
                disc(0.13, 0.05, 7, 0)
                .turn(x=20 * (k % 3) - 20, z=14 * (k % 4) - 20)
                .move(-0.45 + 0.18 * (k % 6), 0.6 + 0.05 * (k % 3), -0.2 + 0.2 * (k // 6))
                for k in range(18)
            ]
        ).paint("sun")
    )
    return [chest, lid, box(1.15, 0.12, 0.7, 0.05).move(0, 0.52, 0).paint("sun"), coins]


if __name__ == "__main__":
    save_all(
        {
            "wedding_cake": wedding_cake,
            "pram": pram,
            "kennel": kennel,
            "moving_boxes": moving_boxes,
            "diploma": diploma,
            "stage": podium,
            "trophy": trophy,
            "balloons": balloons,
            "treasure": treasure,
        },
        far=False,
        reach=0.7,
        shade=0.85,
    )
