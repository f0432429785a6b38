"""Places, weather, vehicles and other things under the sky."""
from kit import *
from things.emblems import star
from things.home import letter, wheel


def cloud(x, y, size=1, fill="#FFFFFF"):
    return clay(place(circle(-44, 6, 30, fill) + circle(0, -14, 44, fill) + circle(46, 4, 32, fill) + rounded(-46, 4, 94, 32, 0, fill), x, y, size))


def palm(x, y, size=1):
    leaves = "".join(place(blob("M0 0C20 -26 56 -22 74 6C46 2 24 8 0 0Z", "{leaf}", "clay_small"), 0, -84, 1, turn) for turn in (-150, -100, -50, 0, 34, 168))
    return place(line("M0 0C-4 -30 -8 -56 0 -84", "{wood}", 13) + leaves + disc(-6, -78, 7, "{bark}", "clay_small") + disc(7, -76, 7, "{bark}", "clay_small"), x, y, size)


def sun(x, y, radius):
    rays = "".join(place(rounded(-5, -radius * 1.55, 10, radius * 0.36, 5, "{sun}"), x, y, 1, turn) for turn in range(0, 360, 45))
    return rays + disc(x, y, radius, "{sun}")


def balloon(stripes=("{red}", "{sun}", "{sea}")):
    body = '<clipPath id="balloon"><path d="M128 14C188 14 212 58 208 96C204 132 166 152 156 178H100C90 152 52 132 48 96C44 58 68 14 128 14Z"/></clipPath>'
    colours = [stripes[i % len(stripes)] for i in (0, 1, 2, 1, 0)]
    bands = "".join(oval(128, 96, across, 120, colour) for across, colour in zip((84, 58, 28), colours))
    return (line("M104 176L110 204M152 176L146 204", "{bark}", 4) + clay(f'<g clip-path="url(#balloon)">{rounded(40, 10, 176, 170, 0, stripes[0])}{bands}</g>') + body
            + slab(100, 200, 56, 40, 10, "{timber}") + line("M102 214H154M102 226H154", "{wood}", 4))


THINGS = {
    "mower": line("M168 128L226 40H200", "{slate}", 13) + blob("M34 166C34 122 66 104 106 104H170C192 104 196 130 196 166Z", "{red}") + slab(76, 76, 62, 40, 10, "{metal}") + slab(96, 60, 22, 22, 6, "{ink}", "clay_small") + wheel(64, 186, 28) + wheel(168, 186, 28)
        + "".join(line(f"M{x} 216L{x + 6} 196", "{leaf}", 7) for x in (14, 30, 104, 120, 210, 228)),
    "golf": egg(128, 206, 108, 28, "{grass}") + egg(104, 202, 17, 7, "{ink}", "clay_small") + line("M104 200V36", "{white}", 9) + blob("M108 36C140 26 156 56 198 46L178 72L194 98C156 104 140 76 108 90Z", "{red}") + disc(172, 196, 15, "#FFFFFF", "clay_small"),
    "bone": blob("M70 92L164 158C172 138 206 140 204 164C224 176 210 206 188 198C172 212 148 196 156 176L62 110C48 124 20 112 28 92C12 74 32 52 52 62C64 46 88 62 70 92Z", "{white}") + "".join(star(x, y, 0.1, "{sun}") for x, y in ((196, 96), (60, 168), (150, 60))),
    "stamp": clay("".join(circle(x, y, 13, "{white}") for x in range(48, 214, 27) for y in (36, 220)) + "".join(circle(x, y, 13, "{white}") for y in range(36, 222, 23) for x in (46, 210)) + rounded(44, 34, 168, 188, 0, "{white}"))
        + rounded(62, 52, 132, 152, 6, "{lilac}") + place(blob("M-40 10C-40 -30 20 -34 26 -4L44 -2L28 12C22 40 -40 44 -40 10Z", "{sun}") + circle(10, -8, 5, "{ink}"), 126, 132, 1.3),
    "trampoline": "".join(line(f"M{x} 150L{x + lean} 224", "{slate}", 12) for x, lean in ((46, -10), (96, -2), (160, 2), (210, 10))) + egg(128, 148, 108, 36, "{sea}") + egg(128, 144, 84, 24, "{navy}", "clay_small") + line("M128 118V56M106 76L128 52L150 76", "{sun}", 13),
    "snowman": egg(128, 226, 100, 18, "#FFFFFF") + line("M82 138L38 108M174 138L220 104", "{bark}", 9) + disc(128, 172, 58, "#FFFFFF") + disc(128, 92, 42, "#FFFFFF") + blob("M90 120Q128 140 166 120L170 136Q128 156 86 136Z", "{red}", "clay_small") + blob("M150 134L176 172L154 180L140 140Z", "{red}", "clay_small")
        + circle(112, 86, 6, "{ink}") + circle(142, 86, 6, "{ink}") + blob("M126 94L164 104L126 108Z", "{orange}", "clay_small") + slab(90, 50, 76, 13, 6, "{ink}", "clay_small") + slab(102, 18, 52, 38, 8, "{ink}") + circle(128, 168, 5, "{ink}") + circle(128, 192, 5, "{ink}"),
    "puddle": egg(128, 196, 116, 32, "{sea}") + oval(112, 188, 60, 12, "{sky}", 'opacity="0.8"') + "".join(place(blob("M0 -26C14 -4 14 10 0 10S-14 -4 0 -26Z", "{sky}", "clay_small"), x, y, 1, turn) for x, y, turn in ((40, 140, -30), (76, 112, -14), (182, 112, 14), (218, 140, 30))),
    "balloon": balloon(), "chest": blob("M28 116C28 60 60 48 84 48H172C196 48 228 60 228 116Z", "{wood}") + "".join(rounded(x, 50, 20, 66, 3, "{gold}") for x in (58, 178)) + "".join(disc(x, y, 15, "{gold}", "clay_small") for x, y in ((60, 118), (88, 108), (120, 112), (150, 106), (180, 112), (204, 120)))
        + disc(104, 120, 13, "{red}", "clay_small") + disc(164, 122, 12, "{teal}", "clay_small") + slab(26, 126, 204, 88, 12, "{bark}") + "".join(rounded(x, 126, 20, 88, 3, "{gold}") for x in (58, 178)) + slab(110, 116, 36, 44, 9, "{gold}") + circle(128, 136, 6, "{ink}"),
    "island": egg(128, 214, 122, 26, "{sea}") + blob("M48 206C60 170 196 170 208 206Q128 228 48 206Z", "{sand}") + palm(128, 186, 1.35) + disc(166, 186, 11, "{red}", "clay_small"),
    "castle": "".join(slab(x, 84, 44, 136, 6, "{stone}") + clay(shape(f"M{x - 6} 90L{x + 22} 28L{x + 50} 90Z", "{plum}", 'stroke="{plum}" stroke-width="8" stroke-linejoin="round"')) + rounded(x + 15, 112, 14, 26, 7, "{ink}") for x in (36, 176))
        + slab(74, 128, 108, 92, 4, "{stone}") + "".join(rounded(x, 114, 17, 22, 3, "{stone}") for x in (78, 106, 134, 162)) + blob("M106 220V176C106 148 150 148 150 176V220Z", "{bark}", "clay_small") + line("M58 28V10", "{bark}", 4) + shape("M60 8L84 16L60 24Z", "{red}")
        + line("M198 28V10", "{bark}", 4) + shape("M200 8L224 16L200 24Z", "{red}"),
    "lighthouse": egg(128, 220, 104, 20, "{rock}") + clay(shape("M98 74H158L172 214H84Z", "{white}")) + "".join(shape(path, "{red}") for path in ("M95 102H161L164 130H92Z", "M89 160H167L170 190H86Z")) + slab(86, 66, 84, 13, 6, "{slate}", "clay_small")
        + slab(104, 34, 48, 34, 4, "{glow}") + blob("M94 38Q128 0 162 38Z", "{red}") + shape("M104 50L10 24V84Z", "{lemon}", 'opacity="0.55"') + shape("M152 50L246 24V84Z", "{lemon}", 'opacity="0.55"'),
    "weather": sun(168, 84, 48) + cloud(112, 138, 1.15) + "".join(line(f"M{x} 190L{x - 10} 218", "{sea}", 11) for x in (72, 112, 152)),
    "bridge": egg(128, 222, 122, 18, "{sky}") + line("M20 160C60 160 66 76 74 76S100 140 128 140S174 76 182 76S196 160 236 160", "{coral}", 9) + "".join(line(f"M{x} {y}V164", "{coral}", 5) for x, y in ((50, 134), (98, 118), (128, 140), (158, 118), (206, 134)))
        + "".join(slab(x, 62, 18, 156, 5, "{red}") for x in (65, 173)) + slab(14, 158, 228, 20, 8, "{slate}"),
    "moon": disc(128, 128, 92, "{lemon}") + "".join(egg(x, y, r, r * 0.9, "{sand}", "clay_small") for x, y, r in ((92, 92, 20), (160, 150, 25), (104, 166, 13), (170, 84, 12))),
    "watering_can": line("M168 100C226 90 226 178 172 180", "{teal-}", 15) + line("M86 132L34 88", "{teal}", 19) + place(slab(-26, -9, 52, 18, 8, "{teal}"), 30, 84, 1, -50) + slab(76, 92, 104, 116, 20, "{teal}") + egg(128, 94, 46, 13, "{teal-}", "clay_small"),
    "submarine": line("M146 84V40H172", "{gold_deep}", 13) + slab(96, 66, 72, 60, 16, "{sun}") + blob("M26 152C26 110 70 100 128 100S216 116 222 152C216 190 186 204 128 204S26 194 26 152Z", "{sun}") + "".join(disc(x, 150, 20, "{gold_deep}", "clay_small") + disc(x, 150, 13, "{sky}", "clay_small") for x in (78, 130, 180))
        + blob("M22 152C4 126 2 118 10 112C22 114 28 132 30 146ZM22 152C4 178 2 186 10 192C22 190 28 172 30 158Z", "{red}", "clay_small"),
    "bank": clay(shape("M128 34L222 92H34Z", "{white}", 'stroke="{white}" stroke-width="14" stroke-linejoin="round"')) + "".join(slab(x, 104, 26, 84, 6, "{white}") for x in (52, 92, 138, 178)) + slab(32, 88, 192, 18, 6, "{stone}", "clay_small") + slab(26, 186, 204, 30, 8, "{stone}") + star(128, 74, 0.17, "{gold}"),
    "school": slab(40, 100, 176, 118, 8, "{brick}") + clay(shape("M128 30L232 106H24Z", "{navy}", 'stroke="{navy}" stroke-width="12" stroke-linejoin="round"')) + disc(128, 84, 19, "{glow}", "clay_small") + line("M128 74V85L136 88", "{ink}", 5) + slab(108, 162, 40, 56, 18, "{teal}", "clay_small")
        + "".join(slab(x, 132, 28, 36, 13, "{sky}", "clay_small") for x in (58, 170)),
    "laptop": slab(50, 54, 156, 112, 14, "{ink}") + rounded(62, 66, 132, 88, 6, "{sky}") + clay(shape("M34 170H222L234 198Q234 206 226 206H30Q22 206 22 198Z", "{metal}")) + place(shape("M0 -30L52 -4L0 22L-52 -4Z", "{navy}") + shape("M-26 12V28Q0 42 26 28V12L0 26Z", "{navy}"), 128, 110, 0.9),
    "umbrella": line("M128 60V196Q128 220 150 216", "{wood}", 12) + blob("M24 138C28 66 82 40 128 40S228 66 232 138Q216 118 198 138Q180 118 163 138Q146 118 128 138Q110 118 93 138Q76 118 58 138Q40 118 24 138Z", "{red}") + shape("M93 138C92 96 110 54 128 42C146 54 164 96 163 138Q146 118 128 138Q110 118 93 138Z", "{white}"),
    "parachute": blob("M20 112C24 40 80 20 128 20S232 40 236 112Q208 92 182 112Q154 92 128 112Q102 92 74 112Q46 92 20 112Z", "{coral}") + shape("M74 112C74 72 102 36 128 22C154 36 182 72 182 112Q154 92 128 112Q102 92 74 112Z", "{lemon}") + line("M24 112L112 196M128 114V196M232 112L144 196", "{bark}", 4) + slab(98, 184, 60, 48, 12, "{sea}"),
    "robot": line("M128 48V28", "{slate}", 8) + disc(128, 22, 12, "{red}", "clay_small") + "".join(slab(x, 100, 24, 74, 12, "{slate}", "clay_small") for x in (34, 198)) + slab(58, 46, 140, 104, 30, "{metal}") + slab(74, 66, 108, 56, 22, "{navy}", "clay_small") + disc(104, 94, 12, "{glow}", "clay_small") + disc(152, 94, 12, "{glow}", "clay_small")
        + line("M112 134H144", "{slate}", 6) + slab(72, 156, 112, 68, 18, "{teal}") + disc(104, 190, 10, "{sun}", "clay_small") + disc(130, 190, 10, "{coral}", "clay_small") + disc(156, 190, 10, "{sky}", "clay_small"),
    "museum": slab(76, 168, 104, 52, 6, "{stone}") + blob("M92 168C88 130 100 112 108 108V84C90 44 166 44 148 84V108C156 112 168 130 164 168Z", "{white}") + circle(118, 72, 4, "{stone}") + circle(138, 72, 4, "{stone}") + line("M120 88Q128 94 136 88", "{stone}", 4) + rounded(96, 186, 64, 14, 4, "{gold}"),
    "torch": place(slab(-18, -20, 36, 110, 12, "{ink}") + blob("M-34 -60H34L18 -14H-18Z", "{red}") + egg(0, -60, 34, 9, "{glow}", "clay_small"), 128, 122, 1.1, 30),
    "music": blob("M92 52L196 30V64L110 82V176C110 214 46 214 46 180C46 154 74 148 92 158ZM196 60V152C196 190 132 190 132 158C132 132 160 126 178 134V60Z", "{plum}"),
    "letter_balloon": place(balloon(("{sky}", "{white}", "{coral}")), 0, 0) + letter(128, 214, -6, 0.5),
}
