"""The animals that stand for players: round portraits in content/pictures/ClassicWorld/Avatar."""
from kit import *


def eye(x, y, size=13, look=(0, 0), white=None):
    body = circle(x, y, white, "#FFFFFF") if white else ""
    x, y = x + look[0], y + look[1]
    return (body + oval(x, y, size, size * 1.12, "{ink}") + circle(x + size * 0.32, y - size * 0.42, size * 0.36, "#FFFFFF")
            + circle(x - size * 0.34, y + size * 0.42, size * 0.17, "#FFFFFF", 'opacity="0.7"'))


def eyes(distance, y, **how):
    return eye(128 - distance, y, **how) + eye(128 + distance, y, **how)


def blush(distance, y, colour="{coral}"):
    return "".join(oval(128 + side * distance, y, 14, 9, colour, 'opacity="0.42"') for side in (-1, 1))


def both(part):
    """The part and its mirror image."""
    return part + f'<g transform="translate(256 0) scale(-1 1)">{part}</g>'


def smile(x, y, width, colour="{ink}", line_width=6):
    return line(f"M{x - width} {y}Q{x} {y + width} {x + width} {y}", colour, line_width)


def fox():
    head = ("M128 66C184 66 212 106 212 138C212 158 192 168 178 182C162 200 144 212 128 212C112 212 94 200 78 182"
            "C64 168 44 158 44 138C44 106 72 66 128 66Z")
    ear = shape("M54 122C44 90 44 50 52 36C56 30 64 30 70 36C86 50 104 68 112 84Z", "{orange}")
    inner = shape("M64 98C58 78 58 62 61 54C74 64 86 76 92 88Z", "{bark}")
    cheeks = "M44 138C78 128 112 146 128 174C144 146 178 128 212 138C212 158 192 168 178 182C162 200 144 212 128 212C112 212 94 200 78 182C64 168 44 158 44 138Z"
    scarf = clay(shape("M68 208C100 232 156 232 188 208L200 230C160 262 96 262 56 230Z", "{sea}") + shape("M150 226L196 250L176 280L140 250Z", "{sea-}"))
    return "mist", (clay(oval(128, 268, 86, 66, "{orange}")) + scarf + clay(both(ear)) + both(inner) + clay(shape(head, "{orange}"))
                    + clay(shape(cheeks, "{white}"), "clay_small") + eyes(40, 134) + blush(62, 164)
                    + clay(oval(128, 178, 17, 13, "{ink}"), "clay_small") + line("M112 196Q122 202 128 194Q134 202 144 196", "{ink}", 5)
                    + line("M78 108Q88 100 98 104M158 102Q170 96 180 104", "{bark}", 6))


def duck():
    tuft = shape("M120 62C96 52 98 26 118 30C118 14 140 12 140 30C158 24 164 48 140 60Z", "{sun}")
    beak = shape("M128 142C164 142 190 156 190 170C190 188 158 196 128 196S66 188 66 170C66 156 92 142 128 142Z", "{orange}")
    goggles = (line("M44 100Q128 66 212 100", "{bark}", 15)
               + both(clay(circle(96, 92, 27, "{wood}"), "clay_small") + clay(circle(96, 92, 19, "{glass}"), "clay_small")
                      + line("M86 88Q90 80 98 80", "#FFFFFF", 5)))
    return "sky", (clay(oval(128, 264, 92, 66, "{sun}")) + clay(tuft) + clay(oval(128, 138, 82, 80, "{sun}")) + goggles
                   + eyes(38, 132, size=12) + blush(64, 154, "{orange}") + clay(beak) + line("M78 166Q128 190 178 166", "{brick}", 5)
                   + circle(112, 156, 3.5, "{brick}") + circle(144, 156, 3.5, "{brick}"))


def hedgehog():
    spikes = "M128 226"
    points = []
    import math
    for index in range(44):
        angle = math.pi * (0.62 + 1.76 * index / 43)
        radius = (104, 84)[index % 2]
        points.append(f"{128 + radius * math.cos(angle):.1f} {134 + radius * math.sin(angle):.1f}")
    spikes = shape("M" + "L".join(points) + "Z", "{bark}", 'stroke="{bark}" stroke-width="10" stroke-linejoin="round"')
    face = "M128 100C142 84 176 84 190 108C208 146 176 208 128 210C80 208 48 146 66 108C80 84 114 84 128 100Z"
    heart = shape("M128 266C92 244 92 220 110 216C120 214 126 222 128 228C130 222 136 214 146 216C164 220 164 244 128 266Z", "{red}")
    ear = clay(circle(62, 98, 18, "{timber}"), "clay_small") + circle(62, 99, 9, "{pink}")
    return "mint", (clay(spikes) + clay(oval(128, 262, 70, 56, "{timber}")) + both(ear) + clay(shape(face, "{cream}")) + eyes(32, 140)
                    + blush(52, 168) + clay(oval(128, 166, 18, 14, "{ink}"), "clay_small") + oval(122, 161, 5, 3, "#FFFFFF", 'opacity="0.7"')
                    + smile(128, 184, 14) + clay(heart) + both(clay(circle(88, 236, 15, "{timber}"), "clay_small")))


def frog():
    head = "M128 84C188 84 222 118 222 152C222 192 180 212 128 212S34 192 34 152C34 118 68 84 128 84Z"
    bulge = clay(circle(82, 86, 34, "{leaf}"))
    glasses = (line("M60 92Q128 78 196 92", "{coral}", 9)
               + both(clay(rounded(46, 66, 70, 50, 24, "{coral}"), "clay_small") + rounded(54, 73, 54, 36, 17, "{navy}")
                      + line("M64 96L78 78M78 100L92 80", "#FFFFFF", 5, 'opacity="0.55"')))
    shirt = clay(oval(128, 274, 100, 66, "{rose}")) + "".join(
        circle(x, y, 7, "{lemon}") for x, y in ((72, 240), (104, 228), (152, 230), (186, 242), (128, 248)))
    return "sand", (shirt + both(bulge) + clay(shape(head, "{leaf}")) + clay(oval(128, 190, 60, 16, "{lime}"), "clay_small") + glasses
                    + line("M70 160Q128 200 186 160", "{forest}", 8) + blush(72, 150, "{lemon}") + circle(118, 138, 4, "{forest}") + circle(138, 138, 4, "{forest}"))


def whale():
    body = "M128 72C194 72 226 118 226 170C226 224 184 262 128 262S30 224 30 170C30 118 62 72 128 72Z"
    belly = "M44 196C74 180 182 180 212 196C204 236 172 262 128 262S52 236 44 196Z"
    lines = "".join(line(f"M{x} 206Q{x + 2} 236 {x + lean} 256", "{sky}", 5) for x, lean in ((84, 10), (106, 6), (128, 0), (150, -6), (172, -10)))
    cap = (clay(shape("M70 66C56 40 76 22 128 22S200 40 186 66Z", "{snow}")) + clay(rounded(68, 60, 120, 20, 10, "{navy}"), "clay_small")
           + clay(shape("M78 78C100 70 156 70 178 78C172 96 84 96 78 78Z", "{ink}"), "clay_small")
           + clay(circle(128, 48, 12, "{gold}"), "clay_small") + line("M128 41V55M121 49Q128 58 135 49", "{bark}", 3.5))
    return "lemon", (both(clay(shape("M34 190C10 186 2 206 8 222C20 230 40 222 46 208Z", "{sea}"))) + clay(shape(body, "{sea}")) + clay(shape(belly, "{mist}"), "clay_small")
                     + lines + cap + eyes(58, 142, size=12) + line("M58 122Q68 114 80 118M176 118Q188 114 198 122", "{navy}", 6)
                     + blush(78, 168, "{pink}") + blush(78, 168, "{pink}") + line("M96 168Q128 190 160 168", "{navy}", 7))


def owl():
    body = "M128 52C190 52 216 98 216 158C216 220 184 262 128 262S40 220 40 158C40 98 66 52 128 52Z"
    ear = shape("M50 108C36 82 38 50 46 36C66 42 92 56 104 72Z", "{plum}")
    glasses = both(circle(88, 126, 40, "#FFFFFF") + circle(88, 126, 40, "none", 'stroke="{gold}" stroke-width="9"')) + line("M122 116Q128 110 134 116", "{gold}", 9)
    chest = shape("M128 172C164 172 182 204 180 236C168 254 150 262 128 262S88 254 76 236C74 204 92 172 128 172Z", "{lilac}")
    feathers = "".join(line(f"M{x - 9} {y}Q{x} {y + 11} {x + 9} {y}", "{plum}", 5, 'opacity="0.55"') for x, y in
                       ((106, 206), (128, 206), (150, 206), (117, 226), (139, 226), (128, 244)))
    return "peach", (clay(both(ear)) + clay(shape(body, "{plum}")) + clay(chest, "clay_small") + feathers + glasses + eyes(38, 128, size=17)
                     + clay(shape("M112 148C120 140 136 140 144 148C142 164 134 176 128 178C122 176 114 164 112 148Z", "{orange}"), "clay_small")
                     + both(clay(shape("M42 150C30 184 38 226 62 246C72 214 66 176 42 150Z", dark("plum", 0.3)))))


def llama():
    neck = shape("M84 170C80 220 72 260 66 290H190C184 260 176 220 172 170Z", "{white}")
    ear = shape("M78 84C58 66 56 34 68 18C88 26 102 52 104 76Z", "{white}") + shape("M78 66C70 54 68 42 71 34C82 42 90 56 92 68Z", "{pink}")
    wool = "".join(circle(x, y, r, "{white}") for x, y, r in ((90, 78, 24), (118, 62, 27), (148, 66, 25), (170, 82, 22), (128, 84, 30)))
    head = "M128 74C170 74 184 104 182 136C180 180 160 210 128 210S76 180 74 136C72 104 86 74 128 74Z"
    flower = "".join(circle(186 + 14 * x, 66 + 14 * y, 11, "{rose}") for x, y in ((0, -1), (0.95, -0.3), (0.59, 0.8), (-0.59, 0.8), (-0.95, -0.3)))
    garland = "".join(clay(circle(x, y, 13, colour), "clay_small") for x, y, colour in
                      ((78, 226, "{coral}"), (103, 236, "{sun}"), (128, 240, "{teal}"), (153, 236, "{lilac}"), (178, 226, "{rose}")))
    lids = both(line("M82 130Q94 142 108 130", "{ink}", 7) + line("M84 136L78 142", "{ink}", 5))
    return "teal", (clay(both(ear)) + clay(neck) + clay(shape(head, "{white}")) + clay(wool) + clay(oval(128, 174, 34, 28, "{cream}"), "clay_small")
                    + lids + blush(40, 152) + clay(oval(128, 162, 13, 9, "{bark}"), "clay_small") + line("M128 170V180M114 184Q128 196 142 184", "{bark}", 5)
                    + garland + clay(flower, "clay_small") + clay(circle(186, 66, 9, "{sun}"), "clay_small"))


def crab():
    shell = "M128 96C196 96 222 138 222 170C222 212 178 230 128 230S34 212 34 170C34 138 60 96 128 96Z"
    claw = clay(shape("M54 150C22 146 10 120 14 92L36 100Z", "{coral}")) + clay(
        shape("M44 118C10 122 -4 84 16 56C22 48 30 46 34 52L40 76L58 54C64 50 72 54 72 64C74 92 66 116 44 118Z", "{red}"))
    stalk = line("M98 106V74", "{coral}", 14)
    coin = clay(circle(214, 50, 27, "{gold}")) + circle(214, 50, 18, "none", 'stroke="{gold_deep}" stroke-width="4"') + shape(
        "M214 39L217 47L225 48L219 54L221 62L214 58L207 62L209 54L203 48L211 47Z", "{gold_deep}")
    legs = both("".join(line(f"M{x} 206Q{x - 22} 214 {x - 24} 236", "{coral-}", 13) for x in (66, 92)))
    return "sea", (legs + coin + both(claw) + both(stalk) + clay(shape(shell, "{red}")) + both(clay(circle(98, 72, 23, "#FFFFFF"), "clay_small"))
                   + eye(98, 72, 12, (5, -2)) + eye(158, 72, 12, (5, -2)) + blush(70, 170, "{pink}") + line("M92 166Q128 206 164 166Z", "{brick}", 6)
                   + shape("M92 166Q128 206 164 166Z", "{ink}") + shape("M104 168H152L148 176H108Z", "#FFFFFF")
                   + "".join(circle(x, y, r, "{coral}") for x, y, r in ((64, 136, 6), (82, 124, 4), (192, 136, 6), (176, 122, 4))))


ANIMALS = {"Fox": fox, "Duck": duck, "Hedgehog": hedgehog, "Frog": frog, "Whale": whale, "Owl": owl, "Llama": llama, "Crab": crab}


def portrait(name, ground, animal, size=384):
    ground = mix("skin_a", "cream", 0.3) if ground == "peach" else COLOURS[ground]
    body = (f'<clipPath id="round"><circle cx="128" cy="128" r="124"/></clipPath>'
            f'<radialGradient id="ground" cx="0.5" cy="0.35" r="0.75"><stop offset="0" stop-color="{light(ground, 0.45)}"/>'
            f'<stop offset="1" stop-color="{ground}"/></radialGradient>'
            f'<circle cx="128" cy="128" r="124" fill="url(#ground)"/><g clip-path="url(#round)">{place(shadow(animal), 10, 16, 0.92)}</g>')
    return Picture(name, (size, size), body, view=(0, 0, 256, 256))


def pictures():
    return [portrait(f"ClassicWorld/Avatar/CL_Avatar_{name}", *draw()) for name, draw in ANIMALS.items()]
