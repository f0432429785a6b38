"""What stands and lies about in houses."""
from kit import *
from things.emblems import coin, star


def wheel(x, y, radius):
    return disc(x, y, radius, "{tyre}", "clay_small") + disc(x, y, radius * 0.45, "{metal}", "clay_small")


def sock(colour, band):
    return blob("M98 34H162V132L196 158C224 180 198 222 164 214L112 186C98 178 98 166 98 152Z", colour) + slab(92, 28, 76, 32, 12, band, "clay_small") + "".join(
        rounded(98, y, 64, 13, 0, band) for y in (80, 108)) + blob("M98 152C112 150 124 166 118 190L112 186C98 178 98 166 98 152Z", band, "clay_small")


def book(x, y, width, height, colour):
    return slab(x, y, width, height, 8, colour, "clay_small") + rounded(x + width - 14, y + 5, 9, height - 10, 3, "{white}") + rounded(x + 16, y + height / 2 - 4, width * 0.4, 7, 3, "{gold}")


def letter(x, y, turn, size=1, mark="{red}"):
    return place(slab(-70, -46, 140, 92, 12, "{white}") + line("M-60 -34L0 12L60 -34", "{stone}", 7) + disc(0, 14, 13, mark, "clay_small"), x, y, size, turn)


THINGS = {
    "bathtub": "".join(disc(x, y, r, "#FFFFFF", "clay_small") for x, y, r in ((70, 104, 26), (108, 90, 32), (150, 98, 28), (184, 106, 22))) + line("M214 108V62Q214 44 196 44Q180 44 180 60", "{metal}", 13)
        + blob("M28 112H228C228 180 204 206 174 206H82C52 206 28 180 28 112Z", "{sea}") + slab(18, 104, 220, 24, 12, "{white}") + "".join(disc(x, 214, 13, "{gold}", "clay_small") for x in (84, 172)),
    "socks": place(sock("{coral}", "{white}"), 40, 10, 0.86) + place(sock("{teal}", "{lemon}"), -34, 30, 0.86, -8),
    "pillow": blob("M48 56C92 74 164 74 208 56C232 52 238 74 226 88C214 118 214 144 226 172C236 196 224 210 204 204C164 192 92 192 52 204C32 210 20 196 30 172C42 144 42 118 30 88C18 74 24 52 48 56Z", "{sky}")
        + "".join(star(x, y, s, "{white}") for x, y, s in ((92, 108, 0.16), (164, 126, 0.2), (100, 160, 0.12))),
    "painting": slab(30, 46, 196, 164, 12, "{gold}") + slab(48, 64, 160, 128, 4, "{sky}", "clay_small") + '<clipPath id="canvas"><rect x="50" y="66" width="156" height="124"/></clipPath><g clip-path="url(#canvas)">'
        + disc(176, 94, 15, "{sun}", "clay_small") + egg(90, 202, 76, 52, "{leaf}", "clay_small") + egg(188, 206, 64, 44, "{grass}", "clay_small") + place(shape("M-8 0V-30H8V0Z", "{bark}") + circle(0, -40, 18, "{rose}"), 92, 152) + "</g>"
        + line("M128 46V30", "{bark}", 6),
    "toaster": blob("M54 92Q64 40 92 40T128 62Q150 30 180 42T202 92Z", "{timber}") + slab(34, 86, 188, 118, 38, "{metal}") + slab(54, 84, 148, 18, 9, "{slate}", "clay_small") + slab(214, 118, 20, 14, 6, "{ink}", "clay_small")
        + circle(98, 146, 8, "{ink}") + circle(158, 146, 8, "{ink}") + line("M112 166Q128 178 144 166", "{ink}", 6) + slab(52, 200, 30, 14, 6, "{ink}", "clay_small") + slab(174, 200, 30, 14, 6, "{ink}", "clay_small"),
    "sofa": slab(48, 64, 160, 110, 34, "{coral}") + slab(62, 126, 68, 50, 16, "{accent}") + slab(126, 126, 68, 50, 16, "{accent}") + slab(22, 108, 48, 92, 22, "{coral}") + slab(186, 108, 48, 92, 22, "{coral}")
        + slab(54, 166, 148, 36, 12, "{coral-}") + "".join(slab(x, 198, 18, 22, 5, "{bark}", "clay_small") for x in (42, 196)) + place(slab(-26, -26, 52, 52, 14, "{lemon}"), 104, 112, 1, 14),
    "telescope": line("M118 150L78 228M128 150L176 228M124 150V230", "{bark}", 12) + place(slab(-96, -20, 82, 40, 8, "{gold}") + slab(-30, -28, 76, 56, 10, "{navy}") + slab(34, -36, 66, 72, 14, "{sea}") + slab(92, -40, 14, 80, 6, "{gold}", "clay_small"), 122, 112, 1, -28),
    "books": book(44, 164, 168, 40, "{coral}") + book(60, 124, 150, 40, "{teal}") + book(40, 84, 160, 40, "{sun}") + book(64, 48, 126, 36, "{plum}"),
    "trumpet": place(slab(-104, -9, 150, 18, 8, "{gold}", "clay_small") + blob("M30 -14C64 -16 84 -34 96 -56Q112 0 96 56C84 34 64 16 30 14Z", "{gold}") + line("M-60 4C-90 60 40 60 14 4", "{gold_deep}", 13)
        + "".join(slab(x, -38, 13, 44, 6, "{white}", "clay_small") for x in (-52, -30, -8)) + disc(-106, 0, 13, "{metal}", "clay_small"), 128, 128, 1, -16),
    "slide": line("M70 216V62M110 216V62M70 96H110M70 130H110M70 164H110", "{sea}", 13) + line("M104 66C142 74 140 188 226 200", "{sun}", 36) + line("M106 58C146 66 146 178 228 188", "{glow}", 9, 'opacity="0.8"') + slab(54, 52, 70, 18, 8, "{coral}"),
    "coin_jar": slab(58, 70, 140, 150, 34, "{mist}") + "".join(coin(x, y, 24, "clay_small") for x, y in ((92, 186), (134, 192), (166, 178), (112, 156), (152, 146), (88, 140), (126, 126))) + slab(50, 44, 156, 36, 14, "{coral}")
        + line("M80 104V150", "#FFFFFF", 10, 'opacity="0.7"'),
    "top_hat": slab(72, 40, 112, 140, 16, "{overlay}") + slab(72, 134, 112, 30, 0, "{red}", "clay_small") + egg(128, 186, 110, 24, "{overlay}") + blob("M174 140C190 100 216 92 222 96C218 126 204 146 178 154Z", "{leaf}", "clay_small"),
    "remote": place(slab(-42, -102, 84, 204, 30, "{ink}") + disc(0, -70, 13, "{red}", "clay_small") + "".join(disc(x, y, 9, colour, "clay_small") for y, colour in ((-34, "{metal}"), (-8, "{metal}"), (18, "{metal}")) for x in (-22, 0, 22))
        + slab(-22, 42, 44, 18, 9, "{sun}", "clay_small") + slab(-22, 68, 44, 18, 9, "{sea}", "clay_small"), 128, 128, 1.02, 18),
    "pencil": place(slab(-92, -20, 34, 40, 12, "{pink}") + slab(-66, -20, 18, 40, 0, "{metal}", "clay_small") + slab(-50, -20, 100, 40, 0, "{sun}") + blob("M50 -20L104 0L50 20Z", "{sand}", "clay_small") + shape("M84 -7L104 0L84 7Z", "{ink}"), 128, 128, 1.05, 132),
    "crossword": place(slab(-84, -84, 168, 168, 14, "{white}") + "".join(rounded(-70 + 28 * (i % 5), -70 + 28 * (i // 5), 25, 25, 4, "{ink}" if i in (1, 3, 8, 10, 14, 16, 21) else "{cream}") for i in range(25)), 118, 128, 1, -8),
    "shoe": blob("M44 92C44 78 96 76 104 92C118 122 160 128 196 140C228 150 232 180 224 190H44Z", "{sea}") + slab(38, 182, 194, 28, 13, "{white}") + line("M112 112L134 96M128 124L150 106M146 132L166 116", "{white}", 8)
        + line("M124 98C92 60 76 98 116 104C160 74 176 110 130 106", "{lemon}", 7) + star(74, 142, 0.17, "{sun}"),
    "boots": "".join(place(blob("M60 30H124V150C150 154 178 164 178 192V204H60Z", colour) + slab(54, 24, 76, 24, 10, "{glow}", "clay_small") + slab(54, 196, 130, 20, 9, "{ink}", "clay_small"), dx, dy, 0.88)
                     for dx, dy, colour in ((44, 0, "{orange}"), (-6, 22, "{sun}"))),
    "trousers": blob("M62 40H194L206 214H144L128 108L112 214H50Z", "{sea}") + slab(58, 34, 140, 26, 8, "{bark}", "clay_small") + slab(116, 32, 24, 30, 6, "{gold}", "clay_small") + blob("M150 74H190V108Q170 120 150 108Z", "{navy}", "clay_small")
        + place(slab(-22, -14, 44, 28, 5, "{leaf}", "clay_small"), 170, 70, 1, -18),
    "letters": letter(138, 86, 8, 0.9, "{sea}") + letter(112, 128, -10, 0.95, "{leaf}") + letter(136, 172, 4),
    "love_letter": letter(128, 128, -8, 1.3),
    "door": slab(56, 26, 144, 200, 16, "{white}") + slab(72, 42, 112, 184, 10, "{red}") + "".join(slab(x, y, 40, h, 8, "{accent}", "clay_small") for x in (84, 132) for y, h in ((58, 54), (128, 74))) + disc(172, 142, 9, "{gold}", "clay_small")
        + line("M128 66C104 66 104 104 128 104S152 66 128 66", "{leaf}", 12) + disc(128, 104, 7, "{red}", "clay_small") + slab(40, 218, 176, 18, 8, "{stone}", "clay_small"),
    "clapper": slab(34, 106, 188, 112, 12, "{ink}") + place(slab(0, -36, 190, 36, 6, "{white}") + "".join(shape(f"M{x} 0L{x + 22} -36H{x + 44}L{x + 22} 0Z", "{ink}") for x in (6, 54, 102, 146)), 34, 102, 1, -12)
        + slab(34, 88, 188, 30, 4, "{white}", "clay_small") + "".join(shape(f"M{x} 88L{x + 18} 118H{x + 40}L{x + 22} 88Z", "{ink}") for x in (44, 92, 140, 178)) + line("M56 142H150M56 166H120M56 190H140", "{white}", 7, 'opacity="0.75"') + star(182, 168, 0.22, "{sun}"),
    "boxes": slab(88, 34, 96, 82, 8, "{sand}") + rounded(128, 34, 16, 82, 0, "{wood}", 'opacity="0.5"') + slab(30, 110, 104, 104, 8, "{timber}") + rounded(74, 110, 16, 104, 0, "{wood}", 'opacity="0.6"') + slab(134, 122, 92, 92, 8, "{sand}") + rounded(172, 122, 16, 92, 0, "{wood}", 'opacity="0.5"'),
    "washer": slab(42, 28, 172, 196, 22, "{white}") + slab(56, 42, 60, 22, 8, "{mist}", "clay_small") + disc(176, 54, 12, "{sea}", "clay_small") + disc(144, 54, 8, "{stone}", "clay_small") + disc(128, 142, 62, "{metal}") + disc(128, 142, 46, "{sky}")
        + "".join(disc(x, y, r, "#FFFFFF", "clay_small") for x, y, r in ((104, 162, 13), (126, 170, 16), (150, 160, 12))) + place(shape("M0 12C-22 -4 -14 -22 0 -10C14 -22 22 -4 0 12Z", "{red}"), 130, 126, 1.3),
    "essay": clay(shape("M62 30H194V150Q186 170 172 156Q160 186 142 168Q130 196 112 172Q98 196 84 176Q74 186 62 178Z", "{white}", 'stroke="{white}" stroke-width="6" stroke-linejoin="round"')) + "".join(line(f"M82 {y}H{x}", "{stone}", 8) for y, x in ((84, 174), (106, 160), (128, 170)))
        + '<text x="82" y="66" font-family="Quicksand" font-weight="bold" font-size="34" fill="{red}">A+</text>',
    "magnifier": line("M168 168L216 216", "{wood}", 30) + disc(112, 112, 76, "{gold}") + disc(112, 112, 58, "{mist}") + line("M76 108Q80 78 108 74", "#FFFFFF", 10, 'opacity="0.9"'),
    "microphone": line("M128 216V190", "{slate}", 14) + slab(78, 206, 100, 20, 10, "{slate}") + place(slab(-20, 10, 40, 104, 18, "{ink}") + disc(0, -14, 46, "{metal}") + rounded(-46, 4, 92, 15, 7, "{gold}")
        + "".join(line(f"M{x} -44V0", "{slate}", 3, 'opacity="0.5"') for x in (-24, -12, 0, 12, 24)), 128, 92, 0.95, 0),
    "kazoo": place(clay(shape("M-104 -16L60 -30Q84 -30 96 -18V18Q84 30 60 30L-104 16Z", "{red}", 'stroke="{red}" stroke-width="8" stroke-linejoin="round"')) + slab(2, -62, 50, 40, 8, "{gold}") + egg(27, -62, 27, 9, "{glow}", "clay_small")
        + egg(98, 0, 9, 19, "{brick}", "clay_small") + line("M-84 -6L-20 -12", "#FFFFFF", 6, 'opacity="0.6"'), 128, 140, 1, -18),
    "bottle": place(slab(-15, -112, 30, 34, 6, "{wood}", "clay_small") + clay(shape("M-18 -84H18V-50C50 -40 52 -20 52 0V80Q52 100 32 100H-32Q-52 100 -52 80V0C-52 -20 -50 -40 -18 -50Z", "{mint}")) + place(slab(-26, -46, 52, 92, 12, "{sand}", "clay_small") + line("M-12 -22H12M-12 -4H12M-12 14H4", "{wood}", 6) + line("M-6 30L8 40M8 30L-6 40", "{red}", 5), 0, 26, 1, 8)
        + line("M-36 4V60", "#FFFFFF", 9, 'opacity="0.75"'), 128, 134, 1, 26),
}
