"""The spinner: a wheel of ten numbers with a peg at each border, its stand, and the ticker arm.

The origin lies on the wheel's top, which is the plane that fingers turn; the stand reaches STAND below.
Seen from above, 1 begins at -z and the numbers run clockwise. The figures below are the game's too.
"""
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
from kit import Node, ball, box, digits, join, lathe, mix, prism, rounded, save, star

RADIUS, TICK = 5.0, 0.17  # of the wheel to the outer edge of its pegs, and of a peg
TIP_BEYOND, TIP, ARM, ARM_BASE = 0.12, 0.1, 1.0, 0.27
STAND = 1.5
COLOURS = ["red", "orange", "sun", "lime", "leaf", "teal", "sky", "sea", "plum", "rose"]


def around(number):
    """The direction of a place on the rim, with 0 at -z and 10 all the way round, as degrees for turn(y=...)."""
    return number * 36 + 180


def wedge(inner, outer, gap, thick, r):
    """A sector plate lying on the origin, its middle towards +z."""
    half = math.radians(18)
    arc = [half * (k / 3 - 1) for k in range(7)]
    outline = [(math.sin(a) * outer, math.cos(a) * outer) for a in arc]
    outline += [(math.sin(a) * inner, math.cos(a) * inner) for a in reversed(arc[::3])]
    shrink = gap / 2 / math.sin(half)  # moving the plate outwards opens the same gap on both sides
    outline = [(x * (1 - gap / outer), y * (1 - gap / outer) + shrink * 0.3) for x, y in outline]
    return prism(outline, thick, r).turn(x=90).move(0, thick / 2, 0).without(lambda p: p.y < thick * 0.1)


def wheel():
    plate = lathe(
        [(4.4, -0.3), (5.06, -0.3), (5.14, -0.2), (5.14, -0.08), (5.06, 0), (4.55, 0), (4.5, -0.06), (0, -0.06)], 40
    )
    parts = [plate.paint("white")]
    for n, colour in enumerate(COLOURS, 1):
        sector = wedge(0.85, 4.42, 0.05, 0.08, 0.03).move(0, -0.06, 0).paint(mix(colour, "snow", 0.08))
        number = digits(str(n), 2.0, 0.08).move(0, 0.015, 3.4).paint("snow")
        parts.append(join(sector, number).turn(y=around(n - 0.5)))
    hub = lathe([(1.08, -0.05), (1.12, 0.1), (0.98, 0.24), (0.6, 0.36), (0, 0.4)], 24).paint("white")
    parts += [hub, star(0.66, 0.16).turn(x=-90).move(0, 0.42, 0).paint("sun")]
    ticks = []
    for k in range(10):
        a = -math.tau * k / 10 - math.pi / 2
        peg = lathe([(0.5, 0), (0.5, 17), (0, 17)], 10).paint("coral", "coral")
        ticks.append(
            Node(
                f"Tick{k + 1}",
                peg,
                at=(math.cos(a) * (RADIUS - TICK), 0.025, math.sin(a) * (RADIUS - TICK)),
                scale=(2 * TICK, 0.025, 2 * TICK),
            )
        )
    # Ten coloured plates that slide out from under the rim for the special spins; drawn in at scale 0.78.
    plates = [
        Node(
            f"Extension{n}",
            wedge(4.6, 6.3, 0.06, 0.14, 0.04).turn(y=around(n - 0.5)).paint("snow"),
            material="extension_mat",
        )
        for n in range(1, 11)
    ]
    return Node("wheel", *parts, *ticks, Node("extension", *plates, at=(0, -0.46, 0), scale=(0.78, 1, 0.78)))


def stand():
    foot = lathe([(5.9, -STAND), (6.0, -STAND + 0.12), (5.9, -STAND + 0.3), (5.35, -STAND + 0.42)], 36).paint("wood")
    drum = lathe([(5.3, -STAND + 0.4), (5.15, -0.62), (5.25, -0.55), (5.2, -0.48), (0, -0.48)], 36).paint(
        mix("coral", "red", 0.4), "coral"
    )
    bulbs = [
        ball(0.14, 1).smooth().move(0, -0.8, 5.2).turn(y=15 * k).glowing("glow" if k % 2 else "sun") for k in range(24)
    ]
    back = -(RADIUS - TICK + TIP_BEYOND + ARM)
    post = prism(rounded([(-0.75, 0), (0.75, 0), (0.45, 1.6), (-0.45, 1.6)], [0, 0, 0.3, 0.3]), 0.55, 0.12)
    post = post.move(0, -STAND, back - 0.75).paint("wood")
    bridge = box(0.72, 0.2, 1.15, 0.07).move(0, -0.12, back - 0.32).paint("wood")
    return Node("base", foot, drum, *bulbs, post, bridge)


def ticker():
    """Points from its pivot over the rim to the pegs: the game turns it about the pivot."""
    blade = prism(
        [(-ARM_BASE, 0), (-TIP, ARM), (0, ARM + TIP * 1.4), (TIP, ARM), (ARM_BASE, 0), (0.16, -0.24), (-0.16, -0.24)],
        0.16,
        0.04,
    )
    blade = blade.turn(x=90).move(0, 0.24, 0).paint("sun")
    knob = lathe([(0.2, 0.1), (0.2, 0.38), (0.13, 0.46), (0, 0.48)], 12).paint("coral")
    return Node("ticker", blade, knob, at=(0, 0, -(RADIUS - TICK + TIP_BEYOND + ARM)))


if __name__ == "__main__":
    save("spinner", Node("spinner", wheel(), stand(), ticker()), reach=1.0, grounded=False)
