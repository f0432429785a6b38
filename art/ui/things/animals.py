"""Those who take part. The heads of the players' animals come from their portraits."""
import avatars
from kit import *
from things.emblems import pile, star
from things.outside import palm

eye = avatars.eye


def walker(body, fill, legs, head):
    """On four legs, looking to the right."""
    return "".join(slab(x, 150, 22, 70, 10, legs, "clay_small") for x in (52, 78, 132, 158)) + body + head


def muzzle(x, y, nose="{ink}"):
    return egg(x, y, 9, 7, nose, "clay_small")


def cat():
    return (line("M196 196C240 190 236 140 214 142", "{orange}", 19) + egg(128, 180, 76, 46, "{orange}") + blob("M60 92C54 60 56 40 64 38C78 40 90 52 98 62ZM160 62C170 52 180 40 194 38C202 42 202 62 196 92Z", "{orange}")
            + egg(128, 106, 74, 58, "{orange}") + "".join(line(path, "{brick}", 7, 'opacity="0.6"') for path in ("M128 52V72M110 54L114 70M146 54L142 70", "M186 168L204 176M180 186L200 198"))
            + line("M82 104Q94 92 106 104M150 104Q162 92 174 104", "{ink}", 6.5) + egg(128, 124, 9, 7, "{pink}", "clay_small") + line("M114 134Q122 142 128 133Q134 142 142 134", "{ink}", 5)
            + line("M66 118L38 112M66 128L40 132M190 118L218 112M190 128L216 132", "{white}", 4) + egg(92, 218, 26, 13, "{white}", "clay_small") + egg(150, 218, 26, 13, "{white}", "clay_small"))


def dog():
    return (line("M60 150C26 140 24 110 36 100", "{timber}", 17) + walker(egg(116, 146, 74, 42, "{timber}"), "", "{timber}", "") + egg(94, 134, 26, 20, "{bark}", "clay_small") + egg(184, 104, 46, 42, "{timber}") + blob("M150 74C128 74 126 126 144 134C160 128 162 96 162 80Z", "{bark}")
            + egg(210, 118, 26, 19, "{white}", "clay_small") + muzzle(226, 108) + eye(190, 92, 8) + line("M204 128Q214 134 222 126", "{ink}", 4.5) + line("M152 138Q176 154 198 142", "{red}", 11) + disc(176, 156, 9, "{gold}", "clay_small"))


def sheep():
    wool = "".join(circle(x, y, r, "{white}") for x, y, r in ((74, 128, 36), (110, 102, 40), (152, 106, 38), (170, 140, 34), (134, 154, 40), (92, 156, 36)))
    return ("".join(slab(x, 170, 17, 50, 8, "{ink}", "clay_small") for x in (80, 104, 140, 162)) + clay(wool) + egg(192, 108, 32, 38, "{ink}") + egg(164, 96, 18, 9, "{ink}", "clay_small") + circle(184, 100, 8, "#FFFFFF") + circle(204, 100, 8, "#FFFFFF")
            + circle(186, 101, 4.5, "{ink}") + circle(206, 101, 4.5, "{ink}") + line("M184 126Q194 132 204 126", "{pink}", 5) + clay(circle(186, 70, 17, "{white}") + circle(204, 72, 14, "{white}"), "clay_small"))


def piggy():
    return (line("M36 134C18 130 18 112 32 114", "{rose}", 8) + "".join(slab(x, 176, 26, 42, 9, "{rose}", "clay_small") for x in (70, 104, 150, 178)) + egg(124, 142, 92, 62, "{pink}") + blob("M150 88C150 62 168 52 180 58L178 96Z", "{rose}") + egg(214, 138, 21, 25, "{rose}")
            + circle(209, 132, 4, "{brick}") + circle(220, 132, 4, "{brick}") + eye(180, 116, 8) + rounded(96, 84, 48, 9, 4, "{brick}") + place(pile(0, 0, 1, 24), 120, 56) + avatars.line("M186 164Q196 172 206 166", "{brick}", 5))


def dolphin():
    return (blob("M34 188C30 120 84 62 154 66C180 66 196 82 206 98L236 112C240 120 232 126 222 126L202 130C184 150 130 140 96 160C80 170 66 190 70 208C62 228 44 226 34 188Z", "{sea}") + blob("M196 130C178 148 130 140 96 160C112 134 160 120 196 130Z", "{mist}", "clay_small") + blob("M110 76C104 50 116 34 130 30C134 46 140 58 152 66Z", "{sea}")
            + blob("M50 200C30 196 14 206 8 220C26 224 40 222 52 214C60 226 76 232 92 226C88 210 74 200 50 200Z", "{sea}") + blob("M134 138C130 164 142 176 154 180C160 164 158 150 156 138Z", "{sea}", "clay_small") + eye(182, 96, 7.5) + line("M206 118Q214 120 224 117", "{navy}", 4.5))


def camel():
    return ("".join(slab(x, 150, 18, 74, 8, "{timber}", "clay_small") for x in (56, 80, 134, 158)) + blob("M40 156C38 116 62 120 68 100C76 74 100 74 108 100C114 112 120 112 126 100C134 74 160 78 164 104C170 130 190 128 190 96C188 70 196 54 216 54C240 56 246 78 234 86L214 92C212 150 196 176 150 178H72C48 178 40 172 40 156Z", "{timber}")
            + blob("M86 84C104 92 122 110 146 86L156 124Q118 148 78 124Z", "{red}", "clay_small") + line("M82 118Q118 140 152 118", "{gold}", 6) + eye(212, 70, 6.5) + line("M222 82Q230 84 236 80", "{bark}", 4) + blob("M198 58C190 44 196 36 202 38C208 44 208 52 206 58Z", "{timber}", "clay_small"))


def penguin():
    return ("".join(egg(x, 222, 22, 9, "{orange}", "clay_small") for x in (104, 152)) + "".join(place(blob("M0 0C-20 22 -26 50 -18 66C0 60 10 36 10 8Z", "{ink}"), x, 124, 1, 0, flip) for x, flip in ((70, False), (186, True))) + blob("M128 40C180 40 190 96 190 150C190 200 162 220 128 220S66 200 66 150C66 96 76 40 128 40Z", "{ink}")
            + blob("M128 96C132 70 176 72 172 110C178 160 166 208 128 208S78 160 84 110C80 72 124 70 128 96Z", "{white}", "clay_small") + eye(106, 100, 8) + eye(150, 100, 8) + blob("M116 116Q128 106 140 116L128 132Z", "{orange}", "clay_small") + blob("M128 152L102 140V166ZM128 152L154 140V166Z", "{red}", "clay_small") + disc(128, 153, 7, "{red}", "clay_small")
            + clay(shape("M92 48L128 -2L158 42Z", "{sun}", 'stroke="{sun}" stroke-width="8" stroke-linejoin="round"')) + disc(128, 2, 10, "{coral}", "clay_small"))


def parrot():
    return (blob("M96 190C92 214 84 234 72 244L108 232L130 240L132 190Z", "{sea}") + blob("M124 44C178 40 192 88 186 136C180 186 150 212 116 208C82 204 66 168 72 124C76 88 84 48 124 44Z", "{red}") + blob("M92 116C66 140 66 186 92 212C124 202 138 160 124 124Z", "{leaf}") + blob("M84 160C78 180 82 202 92 212C108 206 120 192 126 174Z", "{sun}", "clay_small")
            + disc(150, 84, 24, "{white}", "clay_small") + eye(154, 84, 9) + blob("M172 84C204 80 210 108 196 124C190 116 180 112 170 112Z", "{ink}") + line("M118 208V226M140 204V222", "{slate}", 9))


def hamster():
    return (egg(76, 70, 21, 21, "{timber}", "clay_small") + egg(180, 70, 21, 21, "{timber}", "clay_small") + blob("M128 52C184 52 212 92 210 142C208 196 172 218 128 218S48 196 46 142C44 92 72 52 128 52Z", "{sand}") + blob("M128 52C164 52 188 70 200 96C176 96 154 96 140 116H116C102 96 80 96 56 96C68 70 92 52 128 52Z", "{timber}", "clay_small")
            + "".join(egg(x, 144, 32, 25, "{white}", "clay_small") for x in (88, 168)) + avatars.eyes(38, 116, size=11) + egg(128, 132, 9, 7, "{rose}", "clay_small") + rounded(120, 146, 16, 13, 3, "#FFFFFF") + egg(100, 190, 15, 11, "{pink}", "clay_small") + egg(156, 190, 15, 11, "{pink}", "clay_small"))


def dinosaur():
    return ("".join(blob(f"M{x} {y}L{x + 12} {y - 26}L{x + 28} {y + 2}Z", "{orange}", "clay_small") for x, y in ((60, 150), (76, 122), (96, 94), (116, 66))) + blob("M18 214C50 214 66 190 72 160C80 116 110 108 112 82C114 46 150 36 190 42C228 48 236 72 230 98C226 110 206 112 184 112C190 150 188 190 166 214Z", "{leaf}")
            + blob("M184 114C186 150 182 190 164 212H132C152 180 148 140 150 114Z", "{lime}", "clay_small") + eye(172, 66, 10) + shape("M168 96H228Q226 110 206 112L172 112Z", "{ink}") + "".join(shape(f"M{x} 96H{x + 13}L{x + 6.5} 108Z", "#FFFFFF") for x in (172, 186, 200, 213)) + slab(168, 134, 34, 16, 8, "{leaf}", "clay_small")
            + slab(82, 206, 44, 18, 9, "{leaf}", "clay_small") + slab(142, 206, 44, 18, 9, "{leaf}", "clay_small"))


def snail():
    return (line("M196 128L204 88M214 130L230 94", "{sand}", 9) + disc(204, 84, 8, "{ink}", "clay_small") + disc(230, 90, 8, "{ink}", "clay_small") + blob("M24 214C40 190 90 190 150 190C178 186 172 130 198 124C226 122 236 146 230 176C222 208 190 216 150 216H24Z", "{sand}")
            + disc(108, 136, 66, "{brick}") + line("M108 140C100 124 132 118 134 144C134 174 82 176 80 138C80 96 150 92 156 140", "{bark}", 10, 'opacity="0.65"') + line("M204 166Q214 172 222 164", "{bark}", 5))


def head(name):
    """An animal of the players, without its round ground."""
    return avatars.ANIMALS[name]()[1]


THINGS = {
    "cat": cat(), "dog": dog(), "sheep": sheep(), "piggy_bank": piggy(), "dolphin": dolphin(), "camel": camel(), "penguin": penguin(), "parrot": parrot(),
    "hamster": hamster(), "dinosaur": dinosaur(), "snail": snail(),
} | {name.lower(): head(name) for name in avatars.ANIMALS}
