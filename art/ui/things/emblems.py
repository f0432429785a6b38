"""What the game counts, and what stands on its tiles."""
from kit import *

STAR = "M128 26L158 90L226 98L176 146L190 214L128 180L66 214L80 146L30 98L98 90Z"


def star(x, y, size, fill):
    return place(shape(STAR, fill, f'stroke="{fill}" stroke-width="18" stroke-linejoin="round"'), x - 128 * size, y - 126 * size, size)


def coin(x, y, radius, kind="clay"):
    return (circle(x, y + radius * 0.1, radius, "{gold_deep}") + disc(x, y, radius, "{gold}", kind)
            + circle(x, y, radius * 0.72, "none", f'stroke="{{gold_deep}}" stroke-opacity="0.7" stroke-width="{radius * 0.09}"')
            + star(x, y + radius * 0.02, radius * 0.0046, "{gold_deep}"))


def pile(x, y, count, radius=44):
    body = ""
    for index in range(count):
        top = y - index * 17
        body += (f'<path d="M{x - radius} {top}V{top + 14}A{radius} {radius * 0.42} 0 0 0 {x + radius} {top + 14}V{top}Z" fill="{{gold_deep}}"/>'
                 + egg(x, top, radius, radius * 0.42, "{gold}", "clay_small"))
    return body + oval(x, y - (count - 1) * 17, radius * 0.6, radius * 0.24, "none", 'stroke="{gold_deep}" stroke-width="4"')


def heart(fill="#FC5280"):
    path = "M128 220C52 166 34 132 36 98C40 46 104 38 128 84C152 38 216 46 220 98C222 132 204 166 128 220Z"
    return clay(shape(path, fill, f'stroke="{fill}" stroke-width="12" stroke-linejoin="round"')) + line("M62 104Q64 80 84 74", "#FFFFFF", 11, 'opacity="0.7"')


def brain(fill="#7F9BF0"):
    half = ("M124 44C104 28 78 36 74 56C48 54 34 78 44 100C24 116 28 148 50 158C46 184 70 202 92 194C100 214 124 212 124 196Z")
    folds = line("M72 88C90 82 100 94 94 110M50 130C66 122 78 130 78 144M92 194C84 180 90 166 104 164M124 78C112 78 106 70 108 62", "#4C63BC", 8)
    side = clay(shape(half, fill, f'stroke="{fill}" stroke-width="10" stroke-linejoin="round"')) + folds
    return side + f'<g transform="translate(256 0) scale(-1 1)">{side}</g>' + line("M128 46V200", "#4C63BC", 7)


def crown(fill="{gold}"):
    return (clay(shape("M46 190L32 92L84 132L128 58L172 132L224 92L210 190Z", fill, f'stroke="{fill}" stroke-width="14" stroke-linejoin="round"'))
            + slab(40, 182, 176, 30, 14, "{gold}") + disc(128, 52, 15, "{red}", "clay_small") + disc(30, 86, 12, "{sea}", "clay_small")
            + disc(226, 86, 12, "{sea}", "clay_small") + disc(128, 152, 15, "{teal}", "clay_small") + disc(80, 160, 10, "{rose}", "clay_small") + disc(176, 160, 10, "{rose}", "clay_small"))


def house(walls="{lemon}", roof="{red}"):
    return (slab(166, 42, 26, 60, 6, "{brick}", "clay_small") + slab(56, 112, 144, 104, 10, walls)
            + clay(shape("M128 40L222 124H34Z", roof, f'stroke="{roof}" stroke-width="20" stroke-linejoin="round"'))
            + slab(108, 154, 42, 62, 12, "{teal}", "clay_small") + circle(140, 188, 4, "{gold}")
            + "".join(rounded(x, 142, 26, 28, 6, "#FFFFFF") + rounded(x + 4, 146, 18, 20, 3, "{sky}") for x in (70, 162)))


def briefcase(fill="{wood}"):
    return (line("M96 82V58Q96 46 108 46H148Q160 46 160 58V82", "{bark}", 14) + slab(32, 78, 192, 132, 24, fill)
            + blob("M32 100Q32 78 56 78H200Q224 78 224 100V126Q128 160 32 126Z", "{timber}", "clay_small") + slab(112, 126, 32, 34, 9, "{gold}", "clay_small"))


def mortarboard():
    return (blob("M74 124V176C90 208 166 208 182 176V124Z", "{navy-}") + clay(shape("M128 56L232 108L128 160L24 108Z", "{navy}", 'stroke="{navy}" stroke-width="12" stroke-linejoin="round"'))
            + line("M128 106Q190 112 208 128V168", "{gold}", 8) + disc(208, 178, 13, "{gold}", "clay_small") + shape("M200 184H216L222 214H194Z", "{gold}"))


def rings():
    ring = lambda x, y: circle(x, y, 50, "none", 'stroke="{gold}" stroke-width="20"')
    gem = clay(shape("M72 54H116L130 74L94 104L58 74Z", "{sky}", 'stroke="{sky}" stroke-width="6" stroke-linejoin="round"'), "clay_small") + line("M60 76H128M80 76L94 100L108 76", "#FFFFFF", 4, 'opacity="0.8"')
    return clay(ring(162, 154)) + clay(ring(94, 150)) + gem


def gift(box="{coral}", band="{lemon}"):
    bow = clay(shape("M128 84C84 84 68 34 98 30C118 28 126 56 128 84C130 56 138 28 158 30C188 34 172 84 128 84Z", "none", f'stroke="{band}" stroke-width="17"'), "clay_small")
    return slab(48, 116, 160, 104, 14, box) + slab(112, 116, 32, 104, 0, band, "clay_small") + slab(34, 82, 188, 44, 12, box) + slab(110, 82, 36, 44, 0, band, "clay_small") + bow


def trophy():
    return (line("M72 62H40C40 112 62 124 84 124M184 62H216C216 112 194 124 172 124", "{gold_deep}", 15)
            + blob("M66 40H190V88C190 174 66 174 66 88Z", "{gold}") + slab(114, 146, 28, 44, 4, "{gold}", "clay_small") + slab(74, 184, 108, 36, 10, "{wood}") + star(128, 88, 0.26, "{glow}"))


def banknote():
    return place(slab(-100, -56, 200, 112, 16, "{leaf}") + rounded(-86, -42, 172, 84, 8, "none", 'stroke="{lime}" stroke-width="5"') + disc(0, 0, 28, "{lime}", "clay_small")
                 + star(0, 0, 0.14, "{forest}"), 128, 128, 1, -10)


def moneybag():
    return (blob("M92 92C28 128 18 222 74 222H182C238 222 228 128 164 92Z", "{timber}") + blob("M92 90C76 60 68 44 84 38C102 46 112 36 128 36S154 46 172 38C188 44 180 60 164 90Z", "{timber}")
            + line("M88 92H168", "{red}", 13) + coin(128, 160, 34, "clay_small"))


def spinner():
    import math
    colours = ("red", "orange", "sun", "leaf", "sea", "plum") * 2
    body = circle(128, 144, 92, "{white}")
    for index in range(10):
        a, b = (math.radians(36 * (index + step) - 108) for step in (0, 1))
        body += shape(f"M128 136L{128 + 86 * math.cos(a):.1f} {136 + 86 * math.sin(a):.1f}A86 86 0 0 1 {128 + 86 * math.cos(b):.1f} {136 + 86 * math.sin(b):.1f}Z",
                      f"{{{colours[index]}}}", 'stroke="{white}" stroke-width="4"')
    return circle(128, 150, 96, "{wood-}") + disc(128, 140, 97, "{timber}") + clay(body.replace("144", "136")) + disc(128, 136, 25, "{white}") + disc(128, 136, 11, "{gold}", "clay_small") + clay(
        shape("M112 22H144L128 62Z", "{red}", 'stroke="{red}" stroke-width="12" stroke-linejoin="round"'), "clay_small")


def stop():
    return (slab(118, 150, 20, 86, 6, "{stone}", "clay_small") + clay(shape("M92 22H164L214 72V144L164 194H92L42 144V72Z", "{white}", 'stroke="{white}" stroke-width="12" stroke-linejoin="round"'))
            + shape("M96 36H160L200 76V140L160 180H96L56 140V76Z", "{red}", 'stroke="{red}" stroke-width="8" stroke-linejoin="round"')
            + '<text x="128" y="124" font-family="Quicksand" font-weight="bold" font-size="46" fill="#FFFFFF" text-anchor="middle" stroke="#FFFFFF" stroke-width="2">STOP</text>')


def cake():
    return (slab(40, 120, 176, 88, 20, "{pink}") + blob("M40 142V130Q40 108 62 108H194Q216 108 216 130V142Q205 166 194 142Q183 170 172 146Q161 166 150 144Q139 176 128 146Q117 166 106 144Q95 170 84 144Q73 166 62 144Q51 164 40 142Z", "{white}", "clay_small")
            + egg(128, 212, 112, 14, "{mist}", "clay_small") + "".join(slab(x - 7, 66, 14, 46, 6, colour, "clay_small") + blob(f"M{x} 34C{x + 14} 50 {x + 9} 62 {x} 62S{x - 14} 50 {x} 34Z", "{sun}", "clay_small")
                                                                   for x, colour in ((84, "{teal}"), (128, "{coral}"), (172, "{sea}")))
            + "".join(circle(x, y, 5, colour) for x, y, colour in ((66, 184, "{sun}"), (104, 190, "{teal}"), (150, 186, "{coral}"), (192, 182, "{sea}"))))


def signpost():
    arrow = lambda x, y, fill: clay(shape(f"M{x} {y}H{x + 92}L{x + 116} {y + 23}L{x + 92} {y + 46}H{x}Z", fill, f'stroke="{fill}" stroke-width="10" stroke-linejoin="round"'))
    return slab(118, 34, 22, 194, 8, "{bark}") + arrow(100, 50, "{sea}") + f'<g transform="translate(256 58) scale(-1 1)">{arrow(100, 50, "{coral}")}</g>' + egg(128, 228, 50, 12, "{leaf}", "clay_small")


def arch(colour="{leaf}", finish=False):
    cloth = slab(30, 44, 196, 58, 16, colour)
    if finish:
        cloth += "".join(f'<rect x="{46 + 16.4 * i}" y="{54 + 19 * (i % 2)}" width="16.4" height="19" fill="#FFFFFF"/>' for i in range(10))
    else:
        cloth += "".join(star(x, 74, size, "{sun}") for x, size in ((76, 0.11), (128, 0.17), (180, 0.11)))
    poles = "".join(slab(x, 60, 24, 160, 8, "{white}") + "".join(rounded(x, y, 24, 20, 2, colour) for y in (112, 152, 192)) for x in (38, 194))
    return poles + cloth + egg(50, 220, 28, 9, "{stone}", "clay_small") + egg(206, 220, 28, 9, "{stone}", "clay_small")


def cards():
    one = lambda turn, fill: place(slab(-50, -78, 100, 146, 18, "{white}") + rounded(-38, -66, 76, 122, 10, fill), 128, 150, 1, turn)
    return one(-20, "{sea}") + one(14, "{sun}") + place(star(0, -6, 0.26, "{white}"), 128, 150, 1, 14)


def tax():
    return (clay(shape("M62 28H194V214L172 198L150 214L128 198L106 214L84 198L62 214Z", "{white}", 'stroke="{white}" stroke-width="8" stroke-linejoin="round"'))
            + "".join(line(f"M84 {y}H{x}", "{stone}", 9) for y, x in ((58, 150), (82, 172))) + line("M156 112L100 168", "{red}", 12) + circle(104, 118, 12, "none", 'stroke="{red}" stroke-width="9"') + circle(152, 162, 12, "none", 'stroke="{red}" stroke-width="9"'))


THINGS = {
    "coin": coin(128, 124, 92), "coins": pile(92, 190, 4) + pile(172, 204, 2) + coin(160, 94, 46), "heart": heart(), "brain": brain(), "crown": crown(),
    "house": house(), "briefcase": briefcase(), "mortarboard": mortarboard(), "rings": rings(), "gift": gift(), "trophy": trophy(),
    "banknote": banknote(), "moneybag": moneybag(), "spinner": spinner(), "stop": stop(), "cake": cake(), "signpost": signpost(),
    "start": arch(), "finish": arch("{navy}", True), "cards": cards(), "tax": tax(), "star": clay(star(128, 128, 1, "{sun}")),
}
