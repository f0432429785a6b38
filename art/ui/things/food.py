"""What is eaten and drunk."""
from kit import *

egg_shape = "M128 40C176 40 200 110 200 150C200 196 168 220 128 220S56 196 56 150C56 110 80 40 128 40Z"


def steam(x, y, colour="#FFFFFF"):
    return line(f"M{x} {y}C{x - 12} {y - 14} {x + 12} {y - 24} {x} {y - 40}", colour, 8, 'opacity="0.75"')


THINGS = {
    "pumpkin": line("M128 74C124 52 136 40 148 36", "{forest}", 17) + "".join(
        egg(x, 146, across, 76, "{orange}") for x, across in ((60, 40), (196, 40), (88, 42), (168, 42), (128, 40)))
        + blob("M128 82C100 70 84 80 74 92C96 98 112 96 128 82Z", "{leaf}", "clay_small"),
    "biscuit": disc(128, 128, 88, "{timber}") + "".join(disc(x, y, r, "{bark}", "clay_small") for x, y, r in
        ((94, 96, 14), (150, 84, 11), (172, 134, 15), (120, 144, 12), (88, 164, 13), (146, 184, 11))),
    "lemonade": line("M150 92L176 30L204 24", "{coral}", 11) + blob("M70 70H186L172 216Q170 226 158 226H98Q86 226 84 216Z", "{mist}")
        + blob("M76 106H180L170 208Q169 216 160 216H96Q87 216 86 208Z", "{lemon}", "clay_small") + disc(78, 74, 36, "{sun}", "clay_small") + circle(78, 74, 26, "{glow}")
        + line("M78 50V98M54 74H102M61 57L95 91M95 57L61 91", "{sun}", 4.5) + rounded(118, 130, 30, 30, 7, "#FFFFFF", 'opacity="0.55" transform="rotate(16 133 145)"'),
    "cheese": clay(shape("M36 146L190 70Q222 84 222 128V146Z", "{lemon}", 'stroke="{lemon}" stroke-width="12" stroke-linejoin="round"')) + slab(30, 138, 198, 76, 14, "{sun}")
        + "".join(egg(x, y, r, r * 0.92, "{gold_deep}", "clay_small") for x, y, r in ((70, 176, 16), (126, 190, 11), (166, 168, 18), (206, 196, 10))),
    "pudding": blob("M74 92Q128 74 182 92L206 196H50Z", "{sun}") + blob("M74 92Q128 70 182 92L188 120Q176 140 166 120Q156 150 144 126Q132 146 122 124Q110 152 98 124Q84 140 68 118Z", "{brick}", "clay_small")
        + egg(128, 204, 106, 18, "{white}") + disc(128, 66, 17, "{red}", "clay_small") + line("M130 54Q134 36 152 34", "{forest}", 6),
    "orange": disc(128, 138, 80, "{orange}") + blob("M132 62C150 30 190 34 196 44C184 70 154 76 132 62Z", "{leaf}", "clay_small") + line("M128 68V52", "{bark}", 9)
        + "".join(circle(x, y, 3.5, "{orange-}", 'opacity="0.5"') for x, y in ((92, 160), (110, 182), (146, 170), (168, 142), (100, 128))),
    "egg_cup": blob(egg_shape, "{gold}") + blob("M56 144H200C200 184 174 198 148 200L156 228H100L108 200C82 198 56 184 56 144Z", "{sea}") + line("M72 162H184", "{white}", 8)
        + line("M94 86Q102 64 116 58", "#FFFFFF", 9, 'opacity="0.8"'),
    "ice_cream": clay(shape("M82 134H174L128 240Z", "{timber}", 'stroke="{timber}" stroke-width="8" stroke-linejoin="round"')) + line("M100 140L140 204M126 140L150 178M156 140L116 204M130 140L106 178", "{wood}", 5)
        + disc(92, 108, 38, "{mint}") + disc(164, 108, 38, "{lemon}") + disc(128, 70, 42, "{pink}") + disc(128, 24, 12, "{red}", "clay_small"),
    "pancakes": egg(128, 208, 112, 20, "{white}") + "".join(egg(128 + dx, y, 84, 22, "{timber}") + oval(128 + dx, y - 3, 74, 15, "{sand}") for dx, y in ((2, 190), (-4, 166), (4, 142), (0, 118)))
        + blob("M70 114C78 100 178 100 186 114C190 124 180 124 178 150C176 160 166 158 166 148C166 130 152 132 148 126C120 134 104 122 98 128C96 148 84 150 84 136C84 122 64 126 70 114Z", "{orange}", "clay_small")
        + slab(106, 82, 44, 28, 8, "{lemon}"),
    "chocolate": place("".join(slab(-66 + 46 * (i % 3), -78 + 42 * (i // 3), 42, 38, 8, "{bark}", "clay_small") for i in range(6)) + clay(
        shape("M-74 4L-52 -8L-30 6L-8 -8L14 6L36 -8L78 6V86H-74Z", "{red}", 'stroke="{red}" stroke-width="8" stroke-linejoin="round"')) + rounded(-74, 34, 152, 22, 0, "{gold}"), 128, 128, 1.1, 12),
    "lunch_box": line("M96 84V62Q96 50 108 50H148Q160 50 160 62V84", "{teal-}", 13) + slab(30, 78, 196, 134, 28, "{teal}") + slab(30, 78, 196, 58, 28, "{mint}") + slab(108, 122, 40, 30, 9, "{gold}", "clay_small")
        + disc(76, 176, 14, "{sun}", "clay_small") + disc(180, 176, 14, "{coral}", "clay_small"),
    "teapot": line("M190 116C234 110 232 176 182 180", "{lilac-}", 16) + blob("M66 140C40 134 34 106 14 92L40 78C56 96 66 110 84 116Z", "{lilac}") + blob("M52 150C52 98 204 98 204 150C204 204 168 216 128 216S52 204 52 150Z", "{lilac}")
        + egg(128, 112, 52, 14, "{white}", "clay_small") + disc(128, 94, 13, "{sun}", "clay_small") + "".join(disc(x, 164, 9, "{white}", "clay_small") for x in (90, 128, 166)) + steam(26, 76),
}
