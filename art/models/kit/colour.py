"""Names from the palette as linear light, which is what vertex colours hold."""
import json
import pathlib

_PALETTE = json.loads((pathlib.Path(__file__).parents[2] / "palette.json").read_text())
_COLOURS = {**_PALETTE["players"], **_PALETTE["world"]}


def _linear(byte):
    c = byte / 255
    return c / 12.92 if c <= 0.04045 else ((c + 0.055) / 1.055) ** 2.4


def colour(name):
    """A palette name, or a colour that is linear already."""
    if not isinstance(name, str):
        return tuple(name)
    text = _COLOURS[name]
    return tuple(_linear(int(text[i : i + 2], 16)) for i in (1, 3, 5))


def mix(a, b, t):
    return tuple(x + (y - x) * t for x, y in zip(colour(a), colour(b)))
