"""Buttons, panels and everything else that screens are built of. All of it can be stretched."""
from kit import *

BUTTONS = {
    "accent": "accent", "info": "info", "success": "success", "danger": "danger", "gold": "gold",
    "plain": "panel", "disabled": "disabled", "purple": "plum",
}
LIP = 16  # by which a button stands out from its ground


def button(name, colour, pressed=False):
    """A thick cap of painted wood. Pressed, it sits on its ground."""
    width, height, radius, margin = 176, 184, 62, 12
    deep = mix("panel_edge", "timber", 0.35) if colour == "panel" else dark(colour, 0.36)
    sunk = LIP - 4 if pressed else 0
    top, face = margin - 6 + sunk, height - 2 * margin - LIP - 2
    full = rounded(margin, top, width - 2 * margin, face + LIP - sunk, radius, deep)
    cap = rounded(margin, top, width - 2 * margin, face, radius, COLOURS.get(colour, colour))
    shine = rounded(margin + 7, top + 6, width - 2 * margin - 14, face - 14, radius - 7, "none",
                    f'stroke="#FFFFFF" stroke-opacity="{0.9 if colour == "panel" else 0.3}" stroke-width="5"')
    body = (f'<g filter="url(#{"shadow_small" if pressed else "shadow"})">{full}</g>'
            f'<g filter="url(#clay)">{cap}</g>'
            f'<mask id="upper"><rect width="{width}" height="{top + 62}" fill="url(#fade)"/></mask>'
            f'<linearGradient id="fade" x2="0" y2="1"><stop offset="0.3" stop-color="#FFFFFF"/>'
            f'<stop offset="1" stop-color="#000000"/></linearGradient><g mask="url(#upper)">{shine}</g>')
    return Picture(name, (width, height), body, [82, 96, 82, 76])


def box(name, size, border, body):
    return Picture(name, size, body, border)


def panel(name, colour, edge, radius=64, rim=10, drop="shadow"):
    size, margin = 2 * radius + 56, 16
    side = size - 2 * margin
    body = shadow(rounded(margin, margin - 4, side, side, radius, edge), drop)
    body += clay(rounded(margin + rim, margin - 4 + rim, side - 2 * rim, side - 2 * rim, radius - rim, colour), "clay_small")
    edge = radius + margin + 4
    return box(name, (size, size), [edge] * 4, body)


def inset(name, colour, radius, size=None, ring=None, shade=0.25):
    """A hollow: dark along its upper edge."""
    size = size or 2 * radius + 16
    hollow = f'''<filter id="hollow" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
<feComponentTransfer in="SourceAlpha"><feFuncA type="table" tableValues="1 0"/></feComponentTransfer>
<feOffset dy="5"/><feGaussianBlur stdDeviation="4"/><feComposite in2="SourceAlpha" operator="in" result="top"/>
<feFlood flood-color="#2B1F4A" flood-opacity="{shade}"/><feComposite in2="top" operator="in" result="shade"/>
<feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="shade"/></feMerge></filter>'''
    body = f'<defs>{hollow}</defs><g filter="url(#hollow)">{rounded(2, 2, size - 4, size - 4, radius, colour)}</g>'
    if ring:
        body += rounded(5, 5, size - 10, size - 10, radius - 3, "none", f'stroke="{ring}" stroke-width="6"')
    return box(name, (size, size), [radius + 4] * 4, body)


def knob(name, colour, size=112):
    middle, radius = size / 2, size / 2 - 12
    body = shadow(circle(middle, middle, radius, mix("metal", "slate", 0.25) if colour == "snow" else dark(colour)))
    body += clay(circle(middle, middle - 3, radius - 2, COLOURS[colour]), "clay")
    return Picture(name, (size, size), body)


def sign():
    """A board of light wood that hangs on two ropes."""
    width, height, margin = 320, 240, 14
    body = shadow(rounded(margin, 10, width - 2 * margin, height - 34, 46, "{wood-}"))
    body += clay(rounded(margin, 10, width - 2 * margin, height - 46, 46, "{timber}"))
    body += rounded(margin + 18, 28, width - 2 * margin - 36, height - 82, 30, "{panel}", 'opacity="0.96"')
    body += rounded(margin + 18, 28, width - 2 * margin - 36, height - 82, 30, "none", 'stroke="{wood}" stroke-opacity="0.55" stroke-width="4"')
    return box("ui/sign", (width, height), [80, 84, 80, 70], body)


def plank():
    """For titles: plain wood with grain along it."""
    width, height = 320, 150
    body = shadow(rounded(14, 8, width - 28, height - 30, 40, "{bark}"))
    body += clay(rounded(14, 8, width - 28, height - 42, 40, "{wood}"))
    for y, opacity in ((40, 0.22), (62, 0.16), (84, 0.22)):
        body += line(f"M58 {y}H{width - 58}", "{bark}", 4, f'opacity="{opacity}"')
    for x in (44, width - 44):
        body += clay(circle(x, 62, 9, "{gold}"), "clay_small")
    return box("ui/plank", (width, height), [78, 70, 78, 60], body)


def rope():
    """One turn of the twist; repeated upwards."""
    body = rounded(6, -20, 20, 88, 0, "{sand}")
    for y in (-24, 0, 24, 48):
        body += line(f"M8 {y + 20}Q16 {y + 16} 24 {y + 4}", "{wood}", 5, 'opacity="0.75"')
    body += '<rect x="6" width="5" height="48" fill="#FFFFFF" opacity="0.35"/><rect x="20" width="6" height="48" fill="{bark}" opacity="0.28"/>'
    return Picture("ui/rope", (32, 48), body)


def ring():
    body = shadow(line("M32 12a20 20 0 1 1-0.1 0Z", "{gold_deep}", 10), "shadow_small")
    body += line("M32 10a20 20 0 1 1-0.1 0Z", "{gold}", 7)
    return Picture("ui/sign_ring", (64, 64), body)


def bubble(name, colour, tail):
    """What somebody says. The tail keeps its place at the lower left or right edge."""
    width, height, margin = 224, 208, 16
    bottom = height - 50
    x = {"left": 62, "right": width - 62}.get(tail)
    lean = -1 if tail == "left" else 1
    outline = rounded(margin, 10, width - 2 * margin, bottom - 10, 56, colour)
    if x:
        outline += shape(f"M{x - 22 * lean} {bottom - 8}Q{x + 2 * lean} {bottom + 18} {x + 20 * lean} {bottom + 26}"
                         f"Q{x + 12 * lean} {bottom + 4} {x + 20 * lean} {bottom - 16}Z", colour,
                         f'stroke="{colour}" stroke-width="6" stroke-linejoin="round"')
    return box(name, (width, height), [96, 100, 96, 76], shadow(clay(outline, "clay_small")))


def badge():
    body = shadow(rounded(8, 5, 80, 80, 40, "{danger_deep}"), "shadow_small")
    body += clay(rounded(8, 4, 80, 76, 38, "{accent}"), "clay_small")
    body += rounded(11, 7, 74, 70, 35, "none", 'stroke="#FFFFFF" stroke-width="6"')
    return box("ui/badge", (96, 96), [46, 48, 46, 44], body)


def ribbon():
    """Carries the titles of windows and stands out from them on both sides."""
    width, height = 420, 176
    body = ""
    for flip in (1, -1):
        tail = shape("M6 44H96V148H6L34 96Z", "{accent_deep}", 'stroke="{accent_deep}" stroke-width="8" stroke-linejoin="round"')
        fold = shape("M60 148H100V126Z", "{danger_deep-}")
        body += f'<g transform="translate({0 if flip > 0 else width}) scale({flip} 1)">{clay(tail, "clay_small")}{fold}</g>'
    body += clay(rounded(56, 10, width - 112, 118, 26, "{accent}"))
    return box("ui/ribbon", (width, height), [130, 80, 130, 80], shadow(body))


def card():
    """Paper on a coloured frame; the frame is a picture of its own to be tinted."""
    size = 176
    frame = shadow(rounded(14, 10, size - 28, size - 28, 50, "#FFFFFF"))
    frame = clay(frame, "clay_small")
    paper = rounded(4, 4, 120, 120, 36, "{panel}")
    return [box("ui/card_frame", (size, size), [70] * 4, frame),
            box("ui/card_paper", (128, 128), [44] * 4, paper)]


def plain():
    """White shapes to be tinted."""
    glow = ('<radialGradient id="g"><stop offset="0" stop-color="#FFFFFF"/><stop offset="0.4" stop-color="#FFFFFF" stop-opacity="0.55"/>'
            '<stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient><circle cx="64" cy="64" r="64" fill="url(#g)"/>')
    soft = ('<filter id="b" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="14"/></filter>'
            '<rect x="40" y="40" width="112" height="112" rx="40" fill="#2B1F4A" filter="url(#b)"/>')
    rays = "".join(f'<path d="M256 256L{x}Z" transform="rotate({turn} 256 256)" fill="url(#r)"/>'
                   for turn in range(0, 360, 30) for x in ("222 0H290",))
    rays = ('<radialGradient id="r" gradientUnits="userSpaceOnUse" cx="256" cy="256" r="250"><stop offset="0.1" stop-color="#FFFFFF" stop-opacity="0.9"/>'
            f'<stop offset="1" stop-color="#FFFFFF" stop-opacity="0"/></radialGradient>{rays}')
    return [
        box("ui/round", (96, 96), [46] * 4, rounded(1, 1, 94, 94, 47, "#FFFFFF")),
        box("ui/round_small", (48, 48), [22] * 4, rounded(1, 1, 46, 46, 20, "#FFFFFF")),
        box("ui/outline", (96, 96), [46] * 4, rounded(6, 6, 84, 84, 42, "none", 'stroke="#FFFFFF" stroke-width="8"')),
        Picture("ui/circle", (256, 256), circle(128, 128, 126, "#FFFFFF")),
        Picture("ui/circle_ring", (256, 256), circle(128, 128, 116, "none", 'stroke="#FFFFFF" stroke-width="20"')),
        Picture("ui/glow", (128, 128), glow),
        Picture("ui/rays", (512, 512), rays),
        box("ui/shadow", (192, 192), [84] * 4, soft),
    ]


def focus():
    """Around what the keys and gamepads have chosen."""
    size = 208
    body = shadow(rounded(14, 12, size - 28, size - 28, 74, "none", 'stroke="{gold}" stroke-width="13"'), "shadow_small")
    body += rounded(14, 11, size - 28, size - 28, 74, "none", 'stroke="{lemon}" stroke-width="5"')
    return box("ui/focus", (size, size), [96] * 4, body)


def busy():
    """Turned while something is awaited."""
    dots = "".join(circle(96 + 66 * dx, 96 + 66 * dy, 17, f"{{{colour}}}") for colour, (dx, dy) in zip(
        ("player_red", "player_orange", "player_yellow", "player_green", "player_blue", "player_purple"),
        ((1, 0), (0.5, 0.866), (-0.5, 0.866), (-1, 0), (-0.5, -0.866), (0.5, -0.866))))
    return Picture("ui/busy", (192, 192), clay(dots, "clay_small"))


def toggles():
    tracks = []
    for name, colour in (("off", "disabled"), ("on", "success")):
        tracks.append(inset(f"ui/toggle_{name}", COLOURS[colour], 52, 120))
    check = shadow(line("M30 58L50 78L86 34", "{success}", 18), "shadow_small")
    return tracks + [inset("ui/checkbox", "{white}", 26, 112, "{panel_edge}", 0.16), Picture("ui/checkbox_mark", (112, 112), check)]


def pictures():
    result = []
    for name, colour in BUTTONS.items():
        result += [button(f"ui/button_{name}", colour), button(f"ui/button_{name}_pressed", colour, True)]
    result += [
        panel("ui/panel", "{panel}", "{panel_edge}"),
        panel("ui/panel_small", "{panel}", "{panel_edge}", 36, 6, "shadow_small"),
        panel("ui/panel_info", mix("info", "panel", 0.1), "{info_deep}", 64, 10),
        panel("ui/panel_dark", mix("overlay", "info", 0.12), "{overlay}", 48, 6),
        inset("ui/well", "{panel_deep}", 40, shade=0.16),
        inset("ui/input", "{white}", 44, 112, "{panel_edge}", 0.16),
        inset("ui/input_focus", "{white}", 44, 112, "{info}", 0.12),
        inset("ui/input_wrong", "{white}", 44, 112, "{danger}", 0.12),
        inset("ui/slider_track", mix("panel_deep", "wood", 0.25), 22, 52),
        box("ui/slider_fill", (52, 52), [25] * 4, clay(rounded(2, 2, 48, 48, 24, "{info}"), "clay_small")),
        box("ui/progress_fill", (52, 52), [25] * 4, clay(rounded(2, 2, 48, 48, 24, "{gold}"), "clay_small")),
        knob("ui/knob", "snow"), knob("ui/knob_gold", "gold"),
        inset("ui/scroll_track", mix("panel_deep", "wood", 0.15), 12, 32, shade=0.2),
        box("ui/scroll_thumb", (32, 32), [15] * 4, clay(rounded(3, 2, 26, 28, 13, mix("wood", "timber", 0.4)), "clay_small")),
        sign(), plank(), rope(), ring(), badge(), ribbon(), focus(), busy(),
        bubble("ui/bubble", "{snow}", None), bubble("ui/bubble_left", "{snow}", "left"),
        bubble("ui/bubble_right", mix("success", "snow", 0.72), "right"),
    ]
    return result + card() + plain() + toggles()
