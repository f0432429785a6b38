"""Paper, paint and clay: what all pictures of the screens are drawn with.

Pictures are SVG texts. Colours are written by name, as in {coral}, or mixed by light() and dark(). Shapes inside clay()
get the soft light from above and the shade below that make them look like the toys on the board.
"""
import concurrent.futures
import json
import pathlib
import re
import subprocess

ROOT = pathlib.Path(__file__).resolve().parents[2]
PICTURES = ROOT / "content" / "pictures"
PALETTE = json.loads((ROOT / "art" / "palette.json").read_text())
COLOURS = {name: colour for part in ("world", "ui") for name, colour in PALETTE[part].items()}
COLOURS |= {"player_" + name: colour for name, colour in PALETTE["players"].items()}


def rgb(colour):
    colour = COLOURS.get(colour, colour)
    return tuple(int(colour[i:i + 2], 16) for i in (1, 3, 5))


def mix(one, other, part):
    return "#" + "".join(f"{round(a + (b - a) * part):02X}" for a, b in zip(rgb(one), rgb(other)))


def light(colour, part=0.25):
    return mix(colour, "#FFFFFF", part)


def dark(colour, part=0.5):
    """The colour in its own shade: deeper, not dirtier."""
    deep = "#" + "".join(f"{round(255 * 0.8 * (value / 255) ** 1.7):02X}" for value in rgb(colour))
    return mix(colour, deep, part * 2)


def paint(text):
    """Puts colours in place of their names."""
    def colour(match):
        name, change = match[1], match[2]
        if name not in COLOURS:
            raise KeyError(f"There is no colour {name}")
        return {None: COLOURS[name], "+": light(name), "-": dark(name)}[change]
    return re.sub(r"\{([a-z_]+)([+-])?\}", colour, text)


def clay_filter(name, depth, glow=0.5, shade=0.7):
    """Light along the upper edges, and along the lower ones the colour's own shade, both inside the shape."""
    deepen = "".join(f'<feFunc{channel} type="gamma" amplitude="0.84" exponent="1.6"/>' for channel in "RGB")
    return f'''<filter id="{name}" x="-10%" y="-10%" width="120%" height="120%" color-interpolation-filters="sRGB">
<feComponentTransfer in="SourceAlpha" result="outside"><feFuncA type="table" tableValues="1 0"/></feComponentTransfer>
<feOffset in="outside" dy="{depth}"/><feGaussianBlur stdDeviation="{depth * 0.7}"/>
<feComposite in2="SourceAlpha" operator="in" result="top"/>
<feFlood flood-color="#FFFFFF" flood-opacity="{glow}"/><feComposite in2="top" operator="in" result="glow"/>
<feOffset in="outside" dy="{-depth * 1.5}"/><feGaussianBlur stdDeviation="{depth}"/>
<feComponentTransfer result="bottom"><feFuncA type="linear" slope="{shade}"/></feComponentTransfer>
<feComponentTransfer in="SourceGraphic">{deepen}</feComponentTransfer>
<feComposite in2="bottom" operator="in" result="shade"/>
<feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="shade"/><feMergeNode in="glow"/></feMerge></filter>'''


def shadow_filter(name, drop, blur, opacity):
    return f'''<filter id="{name}" x="-20%" y="-20%" width="140%" height="150%" color-interpolation-filters="sRGB">
<feOffset in="SourceAlpha" dy="{drop}"/><feGaussianBlur stdDeviation="{blur}" result="far"/>
<feFlood flood-color="#2B1F4A" flood-opacity="{opacity}"/><feComposite in2="far" operator="in" result="shadow"/>
<feMerge><feMergeNode in="shadow"/><feMergeNode in="SourceGraphic"/></feMerge></filter>'''


DEFINITIONS = (clay_filter("clay", 7) + clay_filter("clay_small", 3.5) + clay_filter("clay_soft", 12, 0.35, 0.6)
               + shadow_filter("shadow", 5, 4, 0.3) + shadow_filter("shadow_small", 2.5, 2, 0.3))


def clay(body, kind="clay"):
    return f'<g filter="url(#{kind})">{body}</g>'


def shadow(body, kind="shadow"):
    return f'<g filter="url(#{kind})">{body}</g>'


def place(body, x=0, y=0, scale=1, turn=0, flip=False):
    """Moves a drawing made around 0, 0."""
    return (f'<g transform="translate({x} {y}) rotate({turn}) scale({-scale if flip else scale} {scale})">'
            f'{body}</g>')


def rounded(x, y, width, height, radius, fill, more=""):
    radius = min(radius, width / 2, height / 2)
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="{fill}" {more}/>'


def circle(x, y, radius, fill, more=""):
    return f'<circle cx="{x}" cy="{y}" r="{radius}" fill="{fill}" {more}/>'


def oval(x, y, across, up, fill, more=""):
    return f'<ellipse cx="{x}" cy="{y}" rx="{across}" ry="{up}" fill="{fill}" {more}/>'


def shape(path, fill, more=""):
    return f'<path d="{path}" fill="{fill}" {more}/>'


def line(path, colour, width, more=""):
    return (f'<path d="{path}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" '
            f'stroke-linejoin="round" {more}/>')


def blob(path, fill, kind="clay"):
    return clay(shape(path, fill), kind)


def disc(x, y, radius, fill, kind="clay"):
    return clay(circle(x, y, radius, fill), kind)


def egg(x, y, across, up, fill, kind="clay"):
    return clay(oval(x, y, across, up, fill), kind)


def slab(x, y, width, height, radius, fill, kind="clay"):
    return clay(rounded(x, y, width, height, radius, fill), kind)


def hill(x, y, across, up, colour):
    """Clay that reaches beyond the picture: filters would see the picture's edges as its own."""
    colour = paint(colour)
    name = f"hill_{x}_{y}_{across}_{up}"
    return (f'<linearGradient id="{name}" x2="0" y2="1"><stop offset="0" stop-color="{light(colour, 0.5)}"/><stop offset="0.035" stop-color="{light(colour, 0.16)}"/>'
            f'<stop offset="0.5" stop-color="{mix(colour, dark(colour), 0.35)}"/></linearGradient>{oval(x, y, across, up, f"url(#{name})")}')


class Picture:
    """One picture file. `border` holds the pixels that keep their size when it is stretched: left, bottom, right, top."""

    def __init__(self, name, size, body, border=None, view=None, pivot=None):
        self.name, self.size, self.border, self.pivot = name, size, border, pivot
        width, height = size
        view = view or (0, 0, width, height)
        self.text = paint(
            f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="{width}" '
            f'height="{height}" viewBox="{" ".join(map(str, view))}"><defs>{DEFINITIONS}</defs>{body}</svg>')

    def save(self):
        file = PICTURES / (self.name + ".png")
        file.parent.mkdir(parents=True, exist_ok=True)
        done = subprocess.run(["rsvg-convert", "-o", file], input=self.text.encode(), capture_output=True)
        if done.returncode:
            raise RuntimeError(f"{self.name}: {done.stderr.decode().strip()}")
        notes = {key: value for key, value in (("border", self.border), ("pivot", self.pivot)) if value}
        beside = file.with_suffix(".json")
        if notes:
            beside.write_text(json.dumps(notes) + "\n")
        else:
            beside.unlink(missing_ok=True)


def save_all(pictures):
    with concurrent.futures.ThreadPoolExecutor() as pool:
        list(pool.map(Picture.save, pictures))
