"""Parts of buildings. Things for a wall are made facing +z with their foot at the origin; `Block.on` hangs them up."""
import math

from .colour import mix
from .detail import coarse, near
from .shape import Shape, box, join, lathe, prism

SIDES = {"front": 0, "right": 90, "back": 180, "left": -90}


class Block:
    """The walls of a storey or a house: a box with a place, to which openings are added by side.
    Without a colour there are only the openings, for walls of another shape."""

    def __init__(self, width, height, depth, colour="cream", at=(0, 0, 0), r=0.14):
        self.width, self.height, self.depth, self.at = width, height, depth, at
        self.parts = []
        if colour:
            self.parts.append(box(width, height, depth, r).paint(mix(colour, "bark", 0.1), colour).move(*at))

    def on(self, side, along, up, thing):
        """Hangs a thing on a side, `along` to the left as seen by who looks at that side."""
        angle = SIDES[side]
        out = (self.depth if side in ("front", "back") else self.width) / 2
        self.parts.append(thing.copy().move(along, up, out).turn(y=angle).move(*self.at))
        return self

    def row(self, side, count, spacing, up, thing):
        for k in range(count):
            self.on(side, (k - (count - 1) / 2) * spacing, up, thing)
        return self

    def shape(self):
        return join(*self.parts)


def _front(shape, depth=0.0):
    """Without the faces that lie inside the wall."""
    return shape.without(lambda p: p.z <= depth + 0.001)


def window(width=1.1, height=1.3, frame="white", shutters=None, flowers=None, arched=False, glass="glass", bars=True):
    if arched:
        top = [
            (math.cos(a) * width / 2, height - width / 2 + math.sin(a) * width / 2)
            for a in (math.pi * k / 6 for k in range(7))
        ]
        outline = [(-width / 2, 0), (width / 2, 0), *top]
        outer = [(x * (1 + 0.24 / width), -0.1 + y * (1 + 0.24 / height)) for x, y in outline]
        parts = [
            _front(prism(outer, 0.2, 0.05).paint(frame)),
            _front(prism(outline, 0.24, 0).paint(glass, mix(glass, "mist", 0.7)), 0.1),
        ]
    else:
        parts = [
            _front(box(width + 0.26, height + 0.26, 0.2, 0.05).move(0, -0.13, 0).paint(frame)),
            _front(box(width, height, 0.24, 0).paint(glass, mix(glass, "mist", 0.7)), 0.115),
        ]
    if bars:
        parts.append(
            near(
                lambda: join(
                    _front(box(0.08, height, 0.3, 0), 0.13),
                    _front(box(width, 0.08, 0.28, 0).move(0, height * 0.5, 0), 0.13),
                ).paint(frame)
            )
        )
    if shutters:
        wide = width * 0.42
        parts.append(
            near(
                lambda: _front(box(wide, height + 0.14, 0.2, 0.04).move(width / 2 + 0.17 + wide / 2, -0.07, 0))
                .mirrored()
                .paint(shutters)
            )
        )
    if flowers:

        def planter():
            bed = _front(box(width + 0.3, 0.26, 0.62, 0.06).move(0, -0.4, 0.1)).paint("wood")
            count = max(3, round(width * 3))
            tufts = [
                lathe([(0.19, 0), (0.15, 0.14), (0, 0.22)], 5, 180)
                .move((k - (count - 1) / 2) * width / count * 1.05, -0.16, 0.22)
                .paint("leaf" if k % 2 else flowers)
                for k in range(count)
            ]
            return join(bed, *tufts)

        parts.append(near(planter))
    return join(*parts)


def porthole(r=0.45, frame="white", glass="glass"):
    ring = lathe([(r + 0.16, 0), (r + 0.14, 0.1), (r, 0.12)], 12).turn(x=90).paint(frame)
    pane = lathe([(r, 0.05), (0, 0.13)], 12).turn(x=90).paint(glass)
    return join(_front(ring), _front(pane)).move(0, r, 0)


def door(colour="coral", width=1.3, height=2.3, frame="white", arched=False, light=True, steps=1):
    outline = [(-width / 2, 0), (width / 2, 0), (width / 2, height), (-width / 2, height)]
    if arched:
        outline = [(-width / 2, 0), (width / 2, 0)] + [
            (math.cos(a) * width / 2, height - width / 2 + math.sin(a) * width / 2)
            for a in (math.pi * k / 6 for k in range(7))
        ]
    outer = [(x * (1 + 0.3 / width), y * (1 + 0.15 / height)) for x, y in outline]
    parts = [
        _front(prism(outer, 0.22, 0.05).paint(frame)),
        _front(prism(outline, 0.28, 0.02).paint(mix(colour, "bark", 0.15), colour), 0.1),
    ]
    parts.append(
        near(lambda: _front(box(0.12, 0.12, 0.42, 0.03).move(width * 0.33, height * 0.42, 0), 0.12).paint("sun"))
    )
    if light:
        parts.append(
            near(
                lambda: _front(box(width * 0.5, height * 0.24, 0.32, 0).move(0, height * 0.62, 0), 0.13).paint("glass")
            )
        )
    for k in range(steps):
        parts.append(
            box(width + 0.5 + 0.3 * k, 0.17 * (steps - k), 0.5 + 0.34 * k, 0.05)
            .move(0, 0, 0.25 + 0.17 * k)
            .paint("stone")
        )
    return join(*parts)


def _courses(slope, lip=0.09, size=0.95):
    """Lays rows of tiles on a slope that is given from its foot to its top: each row's lower edge stands out."""
    if coarse():
        return slope
    result = []
    for (x0, y0), (x1, y1) in zip(slope, slope[1:]):
        length = math.hypot(x1 - x0, y1 - y0)
        rows = max(1, round(length / size))
        out = (y1 - y0) / length * lip, (x0 - x1) / length * lip
        for k in range(rows):
            x, y = x0 + (x1 - x0) * k / rows, y0 + (y1 - y0) * k / rows
            result += [(x, y)] if k or result else []
            result.append((x + out[0], y + out[1]))
    return [*result, slope[-1]]


def gable(width, depth, rise, colour="coral", wall="cream", over=0.55, thick=0.32, bend=0.0):
    """A roof with its ridge along z and a gable at each end, sitting on walls whose top is the origin.
    With `bend` the slopes break outwards like a barn's."""
    half = width / 2
    knees = [(half * 0.55, rise * 0.45 + bend)] if bend else []
    x, y = (knees or [(0, rise)])[0]
    slope = [(half + over, -over * y / (half - x)), *knees, (0, rise)]
    under = [(x, y - thick * 1.25) for x, y in slope]
    right = _courses(slope)
    outline = [*right, *((-x, y) for x, y in reversed(right[:-1])), *((-x, y) for x, y in under), *reversed(under[:-1])]
    roof = prism(outline, depth + over * 1.4, 0.04).move(0, thick * 1.15, 0)
    inner = [(half - 0.04, -0.05), *((x - 0.04, y) for x, y in knees), (0, rise)]
    fill = prism([*inner, *((-x, y) for x, y in reversed(inner[:-1]))], depth - 0.04, 0.03).paint(wall)
    return join(roof.paint(mix(colour, "bark", 0.2), colour), fill.without(lambda p: abs(p.z) < depth * 0.4))


def hip(width, depth, rise, colour="coral", over=0.5, top=0.35, eaves="white"):
    """A roof that slopes to all sides, with a ledge under it."""
    wide, deep = width + over * 2, depth + over * 2
    away = min(wide, deep) * (1 - top)  # how much narrower it is at the top
    rows = 1 if coarse() else max(2, round(rise / 0.75))
    parts = [box(width + over * 1.5, 0.24, depth + over * 1.5, 0.07).paint(eaves)]
    for k in range(rows):
        w, d = wide - away * k / rows, deep - away * k / rows
        row = box(w, rise / rows + 0.05, d, 0.05).taper((w - away / rows - 0.14) / w, (d - away / rows - 0.14) / d)
        parts.append(row.move(0, 0.2 + rise * k / rows, 0).paint(mix(colour, "bark", 0.2 * (1 - k / rows))))
    return join(*parts)


def cone(r, rise, colour="plum", sides=12, flare=0.12):
    """A witch's-hat roof for round towers."""
    profile = [(r * 0.8, -0.05), (r * 1.16, -0.12), (r * 1.2, 0.02), (r * (0.62 - flare), rise * 0.42), (0, rise)]
    return lathe(profile, sides, 60).paint(mix(colour, "ink", 0.2), colour)


def chimney(height=1.6, colour="brick", width=0.75):
    return join(
        box(width, height, width, 0.06).paint(colour),
        box(width + 0.22, 0.24, width + 0.22, 0.06).move(0, height - 0.1, 0).paint("white"),
        near(
            lambda: lathe([(0.16, 0), (0.2, 0.34), (0.1, 0.34), (0.1, 0.2)], 7).move(0, height + 0.12, 0).paint("brick")
        ),
    )


def column(height, r=0.2, colour="white"):
    return join(
        lathe([(r, 0), (r * 0.84, height)], 8).paint(colour),
        box(r * 3, 0.2, r * 3, 0.05).paint(colour),
        box(r * 3, 0.2, r * 3, 0.05).move(0, height - 0.2, 0).paint(colour),
    )


def awning(width, out=1.1, drop=0.5, colours=("coral", "white")):
    """Striped cloth over a shop window, hung by its upper edge."""
    count = max(4, round(width / 0.55))
    each = width / count
    parts = []
    for k in range(count):
        x = (k - (count - 1) / 2) * each
        strip = Shape(
            [
                (-each / 2, 0, 0),
                (each / 2, 0, 0),
                (each / 2, -drop, out),
                (-each / 2, -drop, out),
                (each / 2, -drop - 0.24, out + 0.03),
                (0, -drop - 0.36, out + 0.03),
                (-each / 2, -drop - 0.24, out + 0.03),
            ],
            [(0, 3, 2, 1), (3, 6, 5, 4, 2)],
            25,
        )
        under = strip.copy().move(0, -0.05, -0.03).inside_out()
        parts.append(join(strip, under).move(x, 0, 0).paint(colours[k % len(colours)]))
    return join(*parts)


def flag(height=1.6, colour="sun", wide=0.9):
    cloth = prism([(0, 0), (wide, -0.1), (wide * 0.8, -0.34), (wide, -0.6), (0, -0.62)], 0.06, 0)
    return join(box(0.09, height, 0.09, 0).paint("white"), cloth.move(0.04, height - 0.04, 0).paint(colour))


def railing(length, height=0.75, colour="white", posts=None):
    """A low balustrade along x."""
    count = posts or max(2, round(length / 0.65) + 1)
    bars = [box(0.1, height, 0.1, 0).move((k / (count - 1) - 0.5) * (length - 0.1), 0, 0) for k in range(count)]
    return join(
        box(length, 0.12, 0.16, 0.03).move(0, height - 0.06, 0).paint(colour), near(lambda: join(*bars).paint(colour))
    )


def plinth(width, depth, height=0.22, colour="stone"):
    return box(width, height, depth, 0.07).paint(colour)


def battlements(width, depth, y, colour="stone", step=1.0):
    """The teeth along the top of a castle's wall."""

    def teeth(length):
        count = max(2, round(length / step))
        return [(k - (count - 1) / 2) * length / count for k in range(count)]

    return near(
        lambda: join(
            *[
                box(0.5, 0.55, 0.4, 0.05).move(x, y, z)
                for x in teeth(width)
                for z in (-depth / 2 + 0.15, depth / 2 - 0.15)
            ],
            *[
                box(0.4, 0.55, 0.5, 0.05).move(x, y, z)
                for z in teeth(depth - 1)
                for x in (-width / 2 + 0.15, width / 2 - 0.15)
            ]
        ).paint(colour)
    )
