"""Signs for buttons and lists: white, so that they take any colour, with a fine edge below that lets them stand out.

Each is drawn on a field of 96 x 96 from top to bottom of its list. What begins with "-" is cut out again.
"""
from kit import Picture

WIDTH = 11  # of a line


def l(path, width=WIDTH):
    return f'<path d="{path}" fill="none" stroke="C" stroke-width="{width}"/>'


def f(path, width=WIDTH * 0.6):
    """Filled, with round corners."""
    return f'<path d="{path}" fill="C" stroke="C" stroke-width="{width}"/>'


def o(x, y, radius, width=WIDTH):
    return f'<circle cx="{x}" cy="{y}" r="{radius}" fill="none" stroke="C" stroke-width="{width}"/>'


def d(x, y, radius):
    return f'<circle cx="{x}" cy="{y}" r="{radius}" fill="C"/>'


def r(x, y, width, height, radius=8, turn=0):
    return (f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="C" '
            f'transform="rotate({turn} {x + width / 2} {y + height / 2})"/>')


def b(x, y, width, height, radius=10, line=WIDTH):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="none" stroke="C" stroke-width="{line}"/>'


def cut(*parts):
    return ["-" + part for part in parts]


def around(count, part, first=0):
    return [f'<g transform="rotate({first + 360 * i / count} 48 48)">{part}</g>' for i in range(count)]


STRIKE = cut(l("M18 20L78 80", 22)) + [l("M16 18L80 82", 10)]
PERSON = [d(48, 30, 16), f("M20 78C20 58 32 52 48 52S76 58 76 78Z")]
SPEAKER = [f("M16 38H28L46 22V74L28 58H16Z")]
NOTE = [l("M36 70V24L74 16V62"), d(26, 70, 13), d(64, 62, 13), f("M36 24L74 16V26L36 34Z", 4)]
GLASS = [o(42, 42, 25), l("M62 62L80 80", 14)]
MICROPHONE = [r(34, 10, 28, 46, 14), l("M20 44C20 82 76 82 76 44", 9), l("M48 74V86", 9), l("M34 87H62", 9)]
CAMERA = [r(8, 26, 54, 46, 12), f("M68 42L86 32V66L68 56Z")]
EYE = [l("M10 48C28 18 68 18 86 48C68 78 28 78 10 48Z", 9), d(48, 48, 14)]
CLOUD = [f("M28 70C8 70 8 46 26 44C28 22 58 18 66 38C88 36 92 70 70 70Z")]
ROUND_ARROW = "M76 34A32 32 0 1 0 80 54"
HOUSE = [f("M48 14L84 46H74V80H22V46H12Z")]
COIN = [d(48, 48, 36)] + cut(o(48, 48, 26, 5))
ENVELOPE = [r(10, 22, 76, 54, 10)] + cut(l("M16 30L48 54L80 30", 7))

ICONS = {
    # getting around
    "play": [f("M30 18L76 48L30 78Z", 14)], "pause": [r(22, 16, 19, 64), r(55, 16, 19, 64)],
    "stop": [r(20, 20, 56, 56, 12)], "forward": [f("M14 24L46 48L14 72Z", 10), f("M50 24L82 48L50 72Z", 10)],
    "back": [l("M58 18L28 48L58 78", 15)], "next": [l("M38 18L68 48L38 78", 15)],
    "up": [l("M18 62L48 32L78 62", 15)], "down": [l("M18 36L48 66L78 36", 15)],
    "arrow_left": [l("M82 48H18M42 22L16 48L42 74", 13)], "arrow_right": [l("M14 48H78M54 22L80 48L54 74", 13)],
    "close": [l("M24 24L72 72M72 24L24 72", 15)], "check": [l("M18 52L40 74L80 26", 15)],
    "plus": [l("M48 18V78M18 48H78", 15)], "minus": [l("M18 48H78", 15)],
    "menu": [l("M18 24H78M18 48H78M18 72H78", 12)], "more": [d(18, 48, 10), d(48, 48, 10), d(78, 48, 10)],
    "home": HOUSE + cut(r(39, 54, 18, 32, 6)), "exit": [l("M52 16H22V80H52", 11), l("M42 48H82M68 32L84 48L68 64", 11)],
    "enter": [l("M44 16H74V80H44", 11), l("M12 48H52M38 32L54 48L38 64", 11)],
    "refresh": [l(ROUND_ARROW, 12), f("M84 14V42H56Z", 6)], "undo": [l("M34 22L14 40L34 58M16 40H58C86 40 86 78 58 78H40", 12)],
    "search": GLASS, "zoom_in": GLASS + [l("M42 31V53M31 42H53", 7)], "zoom_out": GLASS + [l("M31 42H53", 7)],
    "list": [d(18, 24, 8), d(18, 48, 8), d(18, 72, 8), l("M40 24H80M40 48H80M40 72H80", 12)],
    "grid": [r(14, 14, 30, 30, 8), r(52, 14, 30, 30, 8), r(14, 52, 30, 30, 8), r(52, 52, 30, 30, 8)],

    # settings and the device
    "settings": around(8, r(40, 6, 16, 22, 5)) + [d(48, 48, 31)] + cut(d(48, 48, 13)),
    "sliders": [l("M16 26H80M16 70H80", 10), d(34, 26, 13), d(62, 70, 13)] + cut(d(34, 26, 5), d(62, 70, 5)),
    "sound": SPEAKER + [l("M60 34C68 42 68 54 60 62M70 22C84 36 84 60 70 74", 8)],
    "sound_off": SPEAKER + [l("M62 38L82 58M82 38L62 58", 9)],
    "music": NOTE, "music_off": NOTE + STRIKE, "microphone": MICROPHONE, "microphone_off": MICROPHONE + STRIKE,
    "camera": CAMERA, "camera_off": CAMERA + STRIKE,
    "photo": [r(8, 26, 80, 54, 12), r(32, 16, 32, 18, 7)] + cut(o(48, 53, 15, 7)),
    "eye": EYE, "eye_off": EYE + STRIKE,
    "phone": [r(26, 8, 44, 80, 10)] + cut(r(33, 18, 30, 52, 3), d(48, 79, 4)),
    "gamepad": [f("M28 28H68C88 28 94 74 80 74C70 74 68 62 60 62H36C28 62 26 74 16 74C2 74 8 28 28 28Z")]
               + cut(l("M30 36V52M22 44H38", 6), d(64, 39, 5), d(73, 48, 5)),
    "keyboard": [r(6, 24, 84, 50, 10)] + cut(*[d(x, 38, 4.5) for x in (20, 34, 48, 62, 76)], *[d(x, 50, 4.5) for x in (27, 41, 55, 69)], l("M32 63H64", 6)),
    "touch": [f("M40 84L20 58C16 50 26 46 32 52L38 58V26C38 16 52 16 52 26V44L72 50C80 52 80 60 78 68L72 84Z", 5), l("M28 26C28 2 62 2 62 26", 6)],
    "wifi": [l("M12 38C32 18 64 18 84 38M26 54C38 42 58 42 70 54", 10), d(48, 72, 9)],
    "wifi_off": [l("M12 38C32 18 64 18 84 38M26 54C38 42 58 42 70 54", 10), d(48, 72, 9)] + STRIKE,
    "cloud": CLOUD, "download": [l("M48 14V58M28 42L48 62L68 42", 12), l("M18 80H78", 12)],
    "upload": [l("M48 62V16M28 34L48 14L68 34", 12), l("M18 80H78", 12)],
    "language": [o(48, 48, 35, 9), l("M14 48H82M48 14C26 34 26 62 48 82C70 62 70 34 48 14", 7)],
    "lock": [r(18, 42, 60, 44, 12), l("M30 44V30C30 6 66 6 66 30V44", 10)] + cut(d(48, 60, 7), l("M48 62V72", 7)),
    "unlock": [r(18, 42, 60, 44, 12), l("M30 42V28C30 4 66 4 66 26", 10)] + cut(d(48, 60, 7), l("M48 62V72", 7)),

    # people
    "friend": PERSON,
    "friends": [d(66, 32, 13), f("M50 74H88C88 56 80 50 66 50Z"), "-" + d(36, 32, 21), "-" + f("M4 82C4 60 18 50 36 50S68 60 68 82Z", 12),
                d(36, 32, 15), f("M10 78C10 60 20 54 36 54S62 60 62 78Z")],
    "friend_add": [d(38, 30, 16), f("M10 78C10 58 22 52 38 52S60 58 64 78Z")] + cut(d(74, 62, 21)) + [l("M74 48V76M60 62H88", 9)],
    "chat": [f("M48 16C84 16 88 28 88 44S80 70 50 70L26 84L30 67C12 62 8 54 8 44C8 28 14 16 48 16Z", 4)] + cut(d(28, 44, 6), d(48, 44, 6), d(68, 44, 6)),
    "mail": ENVELOPE, "share": [l("M26 48L68 24M26 48L68 72", 8), d(24, 48, 14), d(70, 22, 13), d(70, 74, 13)],
    "link": [l("M42 34L54 22C66 10 86 30 74 42L62 54M54 62L42 74C30 86 10 66 22 54L34 42M38 58L58 38", 10)],
    "smile": [d(48, 48, 38)] + cut(d(34, 40, 6), d(62, 40, 6), l("M28 56C36 72 60 72 68 56", 7)),
    "signature": [l("M12 72H84", 7), l("M16 54C30 8 44 14 34 40C28 58 36 58 44 44C50 34 52 56 60 50C68 42 70 52 80 48", 7)],
    "bell": [f("M20 66C30 56 24 44 28 34C34 12 62 12 68 34C72 44 66 56 76 66Z"), d(48, 78, 9), d(48, 14, 7)],

    # telling
    "info": [d(48, 48, 38)] + cut(d(48, 29, 7), l("M48 46V68", 11)), "help": [d(48, 48, 38)] + cut(l("M36 38C36 22 62 24 60 40C58 50 48 48 48 58", 9), d(48, 72, 6)),
    "warning": [f("M48 16L86 80H10Z", 12)] + cut(l("M48 38V56", 10), d(48, 70, 6)),
    "star": [f("M48 10L59 35L86 38L66 56L72 83L48 69L24 83L30 56L10 38L37 35Z", 9)],
    "crown": [f("M12 70L8 28L30 46L48 16L66 46L88 28L84 70Z", 8), r(12, 76, 72, 10, 5)],
    "trophy": [f("M28 14H68V36C68 64 28 64 28 36Z"), l("M26 22H12C12 40 20 46 32 46M70 22H84C84 40 76 46 64 46", 8), l("M48 56V74", 11), r(28, 74, 40, 12, 5)],
    "flag": [l("M22 12V86", 10), f("M26 18C42 8 52 28 78 18V54C52 64 42 44 26 54Z", 5)],
    "clock": [o(48, 48, 34, 10), l("M48 28V50L62 58", 8)], "calendar": [r(12, 18, 72, 66, 10), l("M30 10V24M66 10V24", 9)]
                + cut(l("M20 38H76", 5), *[d(x, y, 5) for y in (52, 68) for x in (30, 48, 66)]),
    "pencil": [f("M16 80L22 58L62 18L78 34L38 74Z", 8)] + cut(l("M54 26L70 42", 5)), "trash": [f("M22 32H74L68 84H28Z", 7), l("M16 22H80M38 12H58", 9)] + cut(l("M39 44L41 72M57 44L55 72", 6)),
    "copy": [b(14, 14, 46, 46, 8, 9), "-" + r(30, 30, 60, 60, 14), r(36, 36, 48, 48, 9)],
    "bulb": [f("M34 66C34 56 20 52 20 36C20 2 76 2 76 36C76 52 62 56 62 66Z", 5), l("M38 78H58", 8), l("M43 88H53", 6)],
    "bolt": [f("M54 10L22 54H44L38 86L74 40H52Z", 8)], "sun": [d(48, 48, 19)] + around(8, l("M48 9V17", 9)), "moon": [f("M58 12C28 22 30 70 70 72C40 98 4 70 16 38C24 18 42 10 58 12Z", 6)],

    # the game
    "map": [f("M12 24L34 14L62 26L84 16V72L62 82L34 70L12 80Z", 7)] + cut(l("M34 20V66M62 30V76", 5)),
    "pin": [f("M48 86C38 68 20 56 20 36C20 2 76 2 76 36C76 56 58 68 48 86Z", 5)] + cut(d(48, 36, 12)),
    "world": [d(48, 48, 38)] + cut(l("M20 30C34 26 34 42 46 40C58 38 48 22 62 18M16 60C30 54 40 62 38 78M60 80C56 64 66 54 84 56", 7)),
    "fork": [l("M48 84V60C48 44 22 48 22 22M48 60C48 44 74 48 74 22", 12), f("M8 28L22 8L36 28Z", 6), f("M60 28L74 8L88 28Z", 6)],
    "spinner": [d(48, 52, 36)] + cut(*around(3, l("M48 20V84", 4))) + cut(d(48, 52, 13)) + [d(48, 52, 8), "-" + f("M38 4H58L48 26Z", 10), f("M40 6H56L48 22Z", 6)],
    "dice": [r(14, 14, 68, 68, 16)] + cut(d(32, 32, 7), d(64, 32, 7), d(48, 48, 7), d(32, 64, 7), d(64, 64, 7)),
    "house": [f("M48 14L84 46H74V80H22V46H12Z"), r(66, 16, 11, 24, 3)] + cut(r(42, 56, 15, 30, 5), r(28, 50, 9, 10, 2)),
    "job": [r(10, 30, 76, 50, 10), l("M34 30V18H62V30", 9)] + cut(l("M10 52H40M56 52H86", 5), d(48, 53, 6)),
    "money": [r(6, 24, 84, 48, 9)] + cut(d(48, 48, 15), d(20, 48, 5), d(76, 48, 5)) + [d(48, 48, 8)],
    "coins": [d(60, 36, 26)] + cut(d(36, 58, 32)) + [d(36, 58, 27)] + cut(o(36, 58, 17, 5)),
    "coin": COIN + cut(f("M48 33L53 43L64 45L56 53L58 64L48 59L38 64L40 53L32 45L43 43Z", 3)),
    "heart": [f("M48 80C12 54 10 40 12 30C18 12 40 14 48 32C56 14 78 12 84 30C86 40 84 54 48 80Z", 8)],
    "brain": [f("M46 16C34 8 24 18 26 26C14 28 12 42 18 48C10 56 16 70 28 70C32 84 46 82 46 74Z", 6), f("M52 16C64 8 74 18 72 26C84 28 86 42 80 48C88 56 82 70 70 70C66 84 52 82 52 74Z", 6)]
             + cut(l("M49 14V80", 5), l("M30 40C36 38 38 44 36 50M68 40C62 38 60 44 62 50M28 60H36M70 60H62", 5)),
    "school": [f("M48 20L88 40L48 60L8 40Z", 7), f("M26 56V70C38 82 58 82 70 70V56L48 68Z", 5), l("M82 42V66", 6), d(82, 70, 6)],
    "book": [f("M48 26C36 16 22 16 10 20V74C22 70 36 70 48 80C60 70 74 70 86 74V20C74 16 60 16 48 26Z", 6)] + cut(l("M48 28V76", 5)),
    "ring": [o(48, 58, 25, 10), f("M34 12H62L70 22L48 40L26 22Z", 5)] + cut(l("M36 22H60", 4)),
    "family": [d(28, 26, 13), d(68, 26, 13), f("M10 76C10 50 18 46 28 46S44 50 44 60V76Z"), f("M86 76C86 50 78 46 68 46S52 50 52 60V76Z"), "-" + d(48, 54, 15), "-" + f("M32 84C32 68 64 68 64 84Z", 12), d(48, 54, 10), f("M36 82C36 70 60 70 60 82Z")],
    "paw": [f("M48 48C60 48 74 62 68 74C62 84 56 76 48 76S34 84 28 74C22 62 36 48 48 48Z", 5), d(18, 46, 10), d(36, 26, 11), d(60, 26, 11), d(78, 46, 10)],
    "car": [f("M10 66V48L24 44L34 26H66L78 44L88 50V66Z", 6), d(28, 68, 13), d(70, 68, 13)] + cut(d(28, 68, 5), d(70, 68, 5), f("M37 33H47V43H32Z", 2), f("M55 33H63L69 43H55Z", 2)),
    "shirt": [f("M34 14L10 28L18 46L28 42V82H68V42L78 46L86 28L62 14C58 26 38 26 34 14Z", 6)], "bag": [f("M18 32H78L84 84H12Z", 7), l("M34 42V26C34 6 62 6 62 26V42", 8)] + cut(d(34, 44, 4), d(62, 44, 4)),
    "gift": [r(10, 28, 76, 18, 5), r(16, 50, 64, 34, 6), l("M48 26C30 26 26 8 36 8S48 26 48 26S50 8 60 8S66 26 48 26Z", 7)] + cut(l("M48 28V84", 7)),
    "cake": [r(14, 46, 68, 36, 9), l("M48 44V26", 8), f("M48 8C54 16 52 20 48 20S42 16 48 8Z", 4)] + cut(l("M14 60C22 70 30 70 37 60C44 70 52 70 59 60C66 70 74 70 82 60", 5)),
    "puzzle": [f("M14 34H34C26 12 58 12 50 34H70V52C92 44 92 78 70 70V86H14V68C32 74 32 46 14 52Z", 6)],
    "bank": [f("M48 12L84 34H12Z", 7), r(18, 42, 12, 30, 4), r(42, 42, 12, 30, 4), r(66, 42, 12, 30, 4), r(10, 76, 76, 11, 4)],
    "tax": [d(28, 28, 15), d(68, 68, 15), l("M74 20L22 76", 11)] + cut(d(28, 28, 5), d(68, 68, 5)),
    "hand": [f("M28 54V28C28 18 40 18 40 28V18C40 8 52 8 52 18V24C52 14 64 14 64 26V34C64 26 76 26 76 36V58C76 92 40 94 30 76L16 54C12 46 22 42 28 54Z", 3)] + cut(l("M40 28V46M52 24V46M64 32V48", 3.5)),
    "ticket": [f("M10 28H86V40C76 42 76 54 86 56V68H10V56C20 54 20 42 10 40Z", 6)] + cut(l("M62 32V38M62 45V51M62 58V64", 5)),
}


def icon(name, parts, colour="#FFFFFF"):
    drawn = "".join(part[1:].replace('"C"', '"#000000"') if part.startswith("-") else part.replace('"C"', '"#FFFFFF"') for part in parts)
    body = (f'<mask id="sign" maskUnits="userSpaceOnUse" x="-4" y="-4" width="104" height="104"><g stroke-linecap="round" stroke-linejoin="round">{drawn}</g></mask>'
            '<g opacity="0.22" transform="translate(0 3.5)"><rect x="-4" y="-4" width="104" height="104" fill="#2B1F4A" mask="url(#sign)"/></g>'
            f'<rect x="-4" y="-4" width="104" height="104" fill="{colour}" mask="url(#sign)"/>')
    return Picture(name, (192, 192), body, view=(-4, -4, 104, 104))


def pictures():
    return [icon("icons/" + name, parts) for name, parts in ICONS.items()]
