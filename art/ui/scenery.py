"""What lies behind screens, and what flies over them."""
from kit import *
from things.emblems import STAR
from things.outside import cloud


def backdrop():
    """Meadows under a wide sky; may be stretched a good deal."""
    body = ('<linearGradient id="air" x2="0" y2="1"><stop offset="0" stop-color="{sea+}"/><stop offset="0.7" stop-color="{mist}"/></linearGradient>'
            '<rect width="1600" height="1000" fill="url(#air)"/>')
    body += "".join(place(cloud(0, 0), x, y, size) for x, y, size in ((220, 190, 1.2), (660, 110, 0.8), (1120, 210, 1.35), (1480, 90, 0.9)))
    for x, y, across, up, colour in ((240, 960, 620, 230, "{mint}"), (1300, 980, 720, 270, "{mint}"), (760, 1040, 760, 240, "{lime}"), (60, 1100, 640, 240, "{grass}"), (1560, 1110, 700, 260, "{grass}"), (800, 1250, 1300, 320, "{leaf}")):
        body += hill(x, y, across, up, colour)
    return Picture("ui/backdrop", (1600, 1000), body)


def particles():
    """Small, white where the effect gives the colour."""
    spark = shape("M64 2C68 46 82 60 126 64C82 68 68 82 64 126C60 82 46 68 2 64C46 60 60 46 64 2Z", "#FFFFFF")
    puff = ('<radialGradient id="puff"><stop offset="0.3" stop-color="#FFFFFF"/><stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient>'
            + "".join(circle(x, y, r, "url(#puff)") for x, y, r in ((48, 72, 40), (80, 74, 42), (64, 46, 40))))
    heart = shape("M64 116C10 76 4 50 14 30C26 8 56 14 64 38C72 14 102 8 114 30C124 50 118 76 64 116Z", "#FFFFFF")
    return [
        Picture("particles/spark", (128, 128), spark), Picture("particles/puff", (128, 128), puff),
        Picture("particles/heart", (128, 128), clay(heart, "clay_small")), Picture("particles/paper", (64, 64), clay(rounded(8, 16, 48, 32, 6, "#FFFFFF"), "clay_small")),
        Picture("particles/star", (128, 128), clay(shape(STAR, "#FFFFFF", 'stroke="#FFFFFF" stroke-width="18" stroke-linejoin="round"'), "clay"), view=(0, 0, 256, 256)),
        Picture("particles/ring", (128, 128), circle(64, 64, 54, "none", 'stroke="#FFFFFF" stroke-width="12"')),
    ]


def pictures():
    return [backdrop()] + particles()
