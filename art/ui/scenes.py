"""The pictures on cards: things in front of a backdrop, each placed by its middle on a field of 512 x 384."""
from kit import *
from things import THINGS
from things.outside import cloud, sun

WIDTH, HEIGHT = 512, 384


def sky(top, bottom):
    return (f'<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="{paint(top)}"/><stop offset="1" stop-color="{paint(bottom)}"/>'
            f'</linearGradient><rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/>')


def hills(far, near):
    return hill(110, 360, 300, 130, far) + hill(440, 370, 260, 110, far) + hill(270, 440, 460, 140, near)


def meadow():
    return sky("{sky}", "{mist}") + cloud(96, 74, 0.6) + cloud(420, 56, 0.5) + hills("{lime}", "{grass}")


def room(wall="{lemon}", floor="{timber}"):
    stripes = "".join(f'<rect x="{x}" width="32" height="290" fill="#FFFFFF" opacity="0.22"/>' for x in range(0, 512, 64))
    return f'<rect width="512" height="384" fill="{wall}"/>{stripes}{clay(rounded(-20, 280, 552, 140, 0, floor))}{rounded(0, 272, 512, 12, 0, "{white}")}'


def night():
    stars = "".join(circle(x, y, r, "{glow}") for x, y, r in ((40, 50, 3), (110, 110, 2), (150, 36, 4), (230, 70, 2.5), (300, 30, 3), (350, 100, 2), (420, 50, 4), (480, 120, 3), (70, 180, 2), (460, 190, 2)))
    return sky("{overlay}", "{plum}") + stars + hill(256, 440, 460, 130, "{navy}")


def sea():
    waves = "".join(line("M-20 {0}q32 18 64 0t64 0t64 0t64 0t64 0t64 0t64 0t64 0t64 0".format(y), "{sky}", 7, 'opacity="0.6"') for y in (290, 332, 372))
    return sky("{sky}", "{glow}") + cloud(420, 70, 0.6) + sun(80, 80, 32) + clay(rounded(-20, 250, 552, 170, 0, "{sea}"), "clay_soft") + waves


def depths():
    rays = "".join(shape(f"M{x} 0H{x + 50}L{x + lean} 384H{x + lean - 90}Z", "#FFFFFF", 'opacity="0.1"') for x, lean in ((60, 20), (210, 60), (380, 150)))
    bubbles = "".join(circle(x, y, r, "none", 'stroke="#FFFFFF" stroke-width="4" opacity="0.6"') for x, y, r in ((60, 120, 12), (86, 80, 8), (440, 150, 14), (464, 100, 8), (420, 60, 6)))
    return sky("{sea}", "{navy}") + rays + bubbles + hill(256, 430, 420, 110, "{sand}")


def beach():
    return sky("{sky}", "{glow}") + sun(430, 76, 34) + rounded(0, 200, 512, 80, 0, "{sea}") + hill(240, 420, 480, 180, "{sand}")


def snow():
    flakes = "".join(circle(x, y, r, "#FFFFFF") for x, y, r in ((40, 60, 6), (120, 130, 5), (170, 40, 7), (260, 90, 5), (330, 40, 6), (400, 120, 7), (470, 70, 5), (80, 200, 5), (440, 210, 6)))
    return sky("{sea+}", "{mist}") + flakes + hills("{mist}", "{snow}")


def stage(curtain="{red}"):
    folds = "".join(f'<rect x="{x}" width="22" height="330" rx="11" fill="#000000" opacity="0.09"/>' for x in range(10, 512, 46))
    side = clay(shape("M0 0H130C120 120 60 200 40 330H0Z", curtain))
    return (f'<rect width="512" height="384" fill="{{plum-}}"/>{folds}' + shape("M190 0H322L430 330H82Z", "{glow}", 'opacity="0.25"') + clay(rounded(-20, 310, 552, 100, 0, "{wood}"))
            + oval(256, 334, 170, 24, "{glow}", 'opacity="0.35"') + side + f'<g transform="translate(512 0) scale(-1 1)">{side}</g>')


def party(colour="{pink}"):
    rays = "".join(f'<path d="M256 210L206 -300H306Z" fill="#FFFFFF" opacity="0.24" transform="rotate({turn} 256 210)"/>' for turn in range(0, 360, 30))
    spots = "".join(place(rounded(-8, -5, 16, 10, 4, fill), x, y, 1, turn) for x, y, turn, fill in
                    ((40, 50, 20, "{sun}"), (110, 90, 70, "{teal}"), (170, 34, 120, "{coral}"), (330, 44, 30, "{sea}"), (400, 96, 80, "{sun}"), (470, 44, 140, "{leaf}"), (50, 170, 50, "{plum}"), (466, 190, 10, "{coral}")))
    return f'<rect width="512" height="384" fill="{colour}"/>{rays}{spots}'


def desert():
    return sky("{orange+}", "{glow}") + sun(410, 90, 40) + hill(90, 370, 300, 110, "{timber}") + hill(360, 420, 400, 140, "{sand}")


def library():
    import random
    shelf = random.Random(4)
    body = '<rect width="512" height="384" fill="{wood-}"/>'
    for y in (0, 112, 224):
        x = 8
        while x < 500:
            width, height = shelf.randint(16, 30), shelf.randint(64, 90)
            body += rounded(x, y + 98 - height, width, height, 4, shelf.choice(("{brick}", "{teal}", "{sun}", "{plum}", "{sea}", "{leaf}", "{sand}")))
            x += width + 3
        body += rounded(0, y + 98, 512, 14, 0, "{timber}")
    return f'<g opacity="0.8">{body}</g>' + clay(rounded(-20, 326, 552, 90, 0, "{timber}"))


def show(backdrop, *things):
    """Things are (name, x, y, size, turn, mirrored), the farthest first."""
    body = backdrop
    for name, x, y, size, *more in things:
        turn, flip = (more + [0, False])[:2] if len(more) < 2 else more
        placed = place(place(THINGS[name], -128, -128), x, y, size, turn, flip)
        body += shadow(placed)
    return f'<clipPath id="card"><rect width="512" height="384" rx="34"/></clipPath><g clip-path="url(#card)">{body}</g>'


def picture(name, scene, size=(512, 384)):
    return Picture(name, size, show(*scene), view=(0, 0, WIDTH, HEIGHT))


JOBS = {
    "IceCreamTaster": (beach(), ("ice_cream", 356, 200, 1.15, 8), ("frog", 160, 270, 0.95)),
    "DogWalker": (meadow(), ("dog", 360, 276, 0.8), ("dog", 236, 290, 0.66), ("llama", 100, 268, 0.95)),
    "LighthouseKeeper": (sea(), ("lighthouse", 330, 200, 1.35), ("whale", 126, 300, 0.72)),
    "PancakeChef": (room("{sky+}"), ("pancakes", 350, 222, 1.15), ("hedgehog", 150, 270, 0.95)),
    "DuckDetective": (night(), ("duck", 210, 262, 1.05), ("magnifier", 358, 232, 0.95)),
    "WeatherPresenter": (sky("{sea}", "{sky}"), ("weather", 340, 160, 1.15), ("owl", 150, 268, 0.98)),
    "HamsterVet": (room("{mint}", "{white}"), ("hamster", 320, 236, 1.05), ("heart", 430, 100, 0.4, 12), ("fox", 130, 262, 0.95)),
    "BridgeBuilder": (sea(), ("bridge", 286, 190, 1.4), ("crab", 116, 312, 0.62)),
    "ChocolateProfessor": (library(), ("chocolate", 356, 206, 1.05), ("owl", 160, 262, 1)),
    "RobotTeacher": (room("{mist}", "{sea+}"), ("robot", 330, 210, 1.2), ("books", 140, 276, 0.72), ("orange", 140, 186, 0.3)),
    "DinosaurDentist": (meadow(), ("dinosaur", 316, 196, 1.35), ("hedgehog", 110, 296, 0.76)),
    "MoonGardener": (night(), ("moon", 340, 170, 1.15), ("watering_can", 150, 236, 0.95, -8)),
    "BalloonPostie": (sky("{sky}", "{mist}") + cloud(100, 290, 0.9) + cloud(430, 330, 0.8), ("letter_balloon", 256, 178, 1.25), ("love_letter", 92, 130, 0.42, -14), ("love_letter", 420, 150, 0.42, 16)),
    "MuseumNightGuard": (night(), ("dinosaur", 330, 214, 1.1), ("torch", 216, 250, 0.62, -8), ("hedgehog", 110, 282, 0.85)),
    "SubmarineCaptain": (depths(), ("submarine", 310, 186, 1.25), ("crab", 110, 320, 0.6)),
}

CARDS = {
    "CakeContest": (party("{pink}"), ("cake", 256, 212, 1.3)),
    "BathtubRace": (sea(), ("bathtub", 330, 232, 1.0, -6), ("bathtub", 150, 276, 0.9, 5), ("duck", 150, 186, 0.5)),
    "TalentShow": (stage(), ("llama", 296, 252, 1.05), ("microphone", 176, 250, 0.95)),
    "SockHunt": (room("{lilac}"), ("socks", 256, 196, 1.3)),
    "QuizNight": (party("{sea+}"), ("owl", 256, 250, 1.1)),
    "GiantPumpkin": (meadow(), ("pumpkin", 290, 196, 1.45), ("hedgehog", 88, 322, 0.6)),
    "PillowFight": (room("{pink}"), ("fox", 116, 280, 0.9), ("frog", 400, 280, 0.86), ("pillow", 256, 140, 0.85, -14)),
    "StaringContest": (party("{lemon}"), ("owl", 140, 254, 1.0), ("crab", 378, 262, 0.95, 0, True)),
    "LastBiscuit": (room("{mint}"), ("biscuit", 256, 150, 0.8), ("hedgehog", 110, 286, 0.85), ("duck", 402, 284, 0.85)),
    "LawnmowerDerby": (meadow(), ("mower", 350, 238, 0.9), ("mower", 170, 286, 1.05)),
    "CrazyGolf": (meadow(), ("golf", 300, 196, 1.3), ("duck", 96, 306, 0.7)),
    "KazooDuel": (stage("{sea}"), ("kazoo", 142, 196, 0.92, -6, True), ("kazoo", 370, 196, 0.92, 6)),
    "LemonadeStand": (meadow(), ("lemonade", 256, 200, 1.3), ("lemonade", 110, 284, 0.7), ("lemonade", 400, 284, 0.7)),
    "AtticPainting": (room("{timber}", "{bark}"), ("painting", 256, 160, 1.2)),
    "BottleMap": (beach(), ("bottle", 256, 224, 1.25, 14)),
    "DogDigs": (meadow(), ("dog", 200, 214, 1.2), ("bone", 400, 300, 0.65)),
    "SmartToaster": (room("{sky}"), ("toaster", 256, 198, 1.3)),
    "SofaCushions": (room("{mint}"), ("sofa", 256, 206, 1.5), ("coin", 120, 330, 0.25), ("coin", 400, 336, 0.2)),
    "SheepShare": (meadow(), ("sheep", 256, 210, 1.35)),
    "RareStamp": (party("{sun}"), ("stamp", 256, 192, 1.15, -8)),
    "PiggyPalace": (meadow(), ("castle", 340, 168, 1.2), ("piggy_bank", 160, 270, 0.95)),
    "Telescope": (night(), ("moon", 400, 90, 0.5), ("telescope", 220, 220, 1.2)),
    "DolphinClass": (sea(), ("dolphin", 300, 160, 1.15), ("books", 120, 300, 0.6)),
    "CheeseBooks": (library(), ("cheese", 330, 226, 0.95), ("books", 150, 224, 1.0)),
    "Trampoline": (room("{lemon}"), ("trampoline", 256, 262, 1.15), ("frog", 256, 110, 0.55)),
    "BrassBreakfast": (room("{sky}"), ("trumpet", 330, 150, 1.05), ("pancakes", 150, 244, 0.85)),
    "KitchenSlide": (room("{coral+}"), ("slide", 270, 178, 1.35)),
    "CoinJar": (room("{teal}"), ("coin_jar", 256, 196, 1.25)),
    "LostHat": (meadow(), ("top_hat", 256, 216, 1.25)),
    "VintageSocks": (stage("{plum}"), ("socks", 256, 190, 1.1)),
    "GoldenEgg": (party("{orange+}"), ("egg_cup", 256, 196, 1.25)),
    "LibraryNight": (library(), ("torch", 370, 220, 0.8), ("owl", 180, 262, 1.0)),
    "RemoteControl": (party("{lilac}"), ("remote", 256, 192, 1.3)),
    "CrosswordPen": (room("{sand}"), ("crossword", 220, 186, 1.25), ("pencil", 366, 216, 0.95)),
    "ShoelaceTrick": (party("{mint}"), ("shoe", 256, 196, 1.4)),
    "PuddleJump": (meadow(), ("puddle", 256, 262, 1.5), ("boots", 256, 172, 1.05)),
    "SnowDay": (snow(), ("snowman", 256, 196, 1.3)),
    "SecondPudding": (room("{pink}"), ("pudding", 170, 226, 1.0), ("pudding", 350, 226, 1.0)),
    "CatPurrs": (room("{teal}"), ("cat", 256, 206, 1.3)),
    "BankBirthday": (party("{mint}"), ("bank", 256, 180, 1.3), ("cake", 410, 300, 0.55)),
    "LuckyTrousers": (room("{lemon}"), ("trousers", 256, 196, 1.25), ("banknote", 400, 130, 0.5, 14)),
    "TidyDesk": (room("{sky}"), ("letters", 256, 206, 1.3)),
    "FrontDoor": (meadow(), ("door", 256, 196, 1.35), ("heart", 396, 110, 0.45, 12)),
    "FilmCrew": (stage("{navy}"), ("clapper", 256, 190, 1.25)),
    "MovingDucks": (meadow(), ("boxes", 350, 230, 1.1), ("duck", 150, 268, 0.95)),
    "LaundryLove": (room("{sky}", "{white}"), ("washer", 180, 206, 1.15), ("washer", 390, 206, 1.15), ("heart", 286, 84, 0.5)),
    "DanceKnee": (stage("{rose}"), ("rings", 256, 190, 1.25)),
    "LateLetter": (meadow(), ("snail", 230, 232, 1.2), ("love_letter", 190, 130, 0.52, -6)),
    "BigLunchBox": (room("{sun}"), ("lunch_box", 256, 196, 1.35)),
    "HalfEatenEssay": (room("{lilac}"), ("dog", 170, 250, 1.0), ("essay", 372, 190, 0.95, 8)),
    "TeaWithOwl": (library(), ("owl", 170, 254, 1.02), ("teapot", 370, 240, 0.9)),
}

WISHES = {
    "KazooOrchestra": (stage("{teal}"), ("kazoo", 140, 250, 0.75, -10, True), ("kazoo", 376, 250, 0.75, 10), ("kazoo", 256, 150, 1.0)),
    "CamelRide": (desert(), ("camel", 256, 210, 1.35)),
    "HotAirBalloon": (meadow(), ("balloon", 300, 166, 1.25), ("parrot", 104, 130, 0.5)),
    "PenguinParty": (snow(), ("penguin", 110, 250, 0.8), ("penguin", 402, 250, 0.8), ("penguin", 256, 220, 1.1)),
    "ParrotChess": (room("{mint}"), ("parrot", 190, 190, 1.3), ("crown", 380, 250, 0.65)),
    "StarCounting": (night(), ("star", 330, 110, 0.5, 10), ("star", 180, 90, 0.32, -10), ("star", 430, 210, 0.3), ("hedgehog", 150, 280, 0.9)),
    "WholeLibrary": (library(), ("books", 180, 230, 1.05), ("books", 370, 246, 0.85, 0, True)),
    "OrangeJuggling": (party("{sky}"), ("orange", 256, 70, 0.42), ("orange", 150, 110, 0.42), ("orange", 362, 110, 0.42), ("orange", 100, 200, 0.42), ("orange", 412, 200, 0.42), ("fox", 256, 272, 0.9)),
    "SunkenTreasure": (depths(), ("chest", 270, 226, 1.2), ("crab", 96, 318, 0.5)),
    "TinyIsland": (sea(), ("island", 256, 200, 1.3)),
    "GoldenBreakfast": (room("{coral}"), ("egg_cup", 256, 196, 1.2), ("teapot", 420, 270, 0.5)),
    "CastleNight": (night(), ("moon", 90, 80, 0.4), ("castle", 280, 196, 1.35)),
}
