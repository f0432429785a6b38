"""What happens on the board: spins, money, cards, cheers, triumphs."""
import numpy as np

from kit.finish import sound
from kit.notes import Song, comp, drums, lead
from kit.things import clap, coin, drum, muffled, paper, pop, rattle, swoosh, tune, wood
from kit.wave import RATE, decay, line, modes, moments, noise, put, room, together, tone, voice


def dice(seed):
    return np.random.default_rng(seed)


def near(dry, seconds=0.3, amount=0.12):
    return room(dry, seconds, amount).mean(axis=1)


# The spinner


@sound(level=-25)
def spin_tick():
    return wood(1480, 0.006, 0.5)


@sound(level=-22)
def final_tick():
    return near(together(wood(1480, 0.01, 0.4), (0.05, 0.8 * wood(740, 0.03))))


@sound(level=-19)
def spinning():
    air = swoosh(dice(11), 1.5, (0, 300), (0.25, 1300), (1, 420), width=0.45, peak=0.2)
    ticks = np.cumsum(0.035 + 0.0016 * np.arange(22))
    return near(together(air, 0.16 * rattle(lambda: wood(1100, 0.008), ticks, dice(12), (0.7, 1))))


@sound(level=-22)
def spinner_counter():
    return near(together(wood(988, 0.025), (0.0, 0.4 * pop(500, 900, 0.04))))


@sound(level=-17)
def number_spun():
    return tune(
        160, "F", "1", lead("marimba", "1:.5 5 1':3"), lead("glockenspiel", "-:1 3':3", octave=5, volume=66), tail=1.2
    )


@sound(level=-18)
def lucky_number():
    return tune(
        168,
        "F",
        "1 4:2 5:2 1",
        lead("glockenspiel", "1:.5 3 5 1' 3':1 5' | 4':.5 6' 4' 6' 5':1 7' | 1'':4", octave=4),
        comp("ukulele", "xuxuxuxu"),
        comp("bass", "1-3-1-3-"),
        drums(triangle="x...x...", shaker="xxxxxxxx", soft=5),
        tail=1.5,
    )


@sound(level=-20)
def lucky_star():
    random = dice(13)
    steps = [1046.5 * 2 ** (n / 12) for n in (0, 4, 7, 12, 16, 19, 24)]
    stars = together(*((0.055 * i, modes(0.7, (f, 0.12, 1), (f * 2.76, 0.05, 0.3))) for i, f in enumerate(steps)))
    return near(together(0.5 * swoosh(random, 0.6, (0, 900), (1, 5200)), 0.4 * stars), 0.6, 0.25)


@sound(level=-18)
def fate_spinner():
    song = Song(132, "A", "harmonic", kit=48, room=0.7)
    song.play(
        "1 5",
        comp("pizzicato", "1.3.4.3."),
        comp("xylophone", "..1...3."),
        drums(wood="x.x.x.xx", surdo="x...x...", soft=3),
    )
    return song.render(tail=1.2)


@sound(level=-21, loop=True)
def suspense():
    """Goes on until the first player is known."""
    song = Song(126, "D", "harmonic", kit=48, room=0.5)
    song.play(
        "1 1 4 5",
        comp("pizzicato", "1.1.3.1.", soft=4),
        comp("marimba", "..4...5."),
        drums(wood="x.o.x.oo", low_wood="..x...x.", surdo="x...x..o", soft=4),
    )
    return song.render(loop=True)


@sound(level=-18)
def drum_roll():
    random = dice(14)
    beats = np.arange(0, 1.7, 0.042)
    swell = 0.35 + 0.65 * (beats / 1.7) ** 1.5
    roll = together(*((at, level * random.uniform(0.85, 1) * drum(185, 0.03, 0.9)) for at, level in zip(beats, swell)))
    crash = noise(1.2, 2500, 9000, random) * decay(1.2, 0.16)
    return near(together(roll, (1.74, 1.6 * drum(90, 0.12, 0.5)), (1.74, 0.35 * crash)), 0.6, 0.15)


@sound(level=-19)
def countdown():
    """Three seconds: a beat on each."""
    beat = lambda pitch: together(wood(pitch, 0.07), 0.5 * wood(pitch / 2, 0.05))  # noqa: E731
    ticks = together(*((0.5 * i, 0.25 * wood(1480, 0.008)) for i in range(6)))
    return near(together(ticks, beat(523.3), (1, beat(587.3)), (2, beat(698.5))), 0.4, 0.15)


# Money


@sound(level=-19)
def coins():
    random = dice(21)
    return near(rattle(lambda: coin(random.uniform(0.85, 1.15), 0.06), np.sort(random.uniform(0, 0.55, 11)), random))


@sound(level=-18)
def money():
    random = dice(22)
    drops = [(0.07 * i, 0.45 * coin(0.8 * 2 ** (i / 9), 0.06)) for i in range(6)]
    steps = [(0.07 * i, 0.8 * wood(523.3 * 2 ** (n / 12), 0.05)) for i, n in enumerate((0, 4, 7, 12, 16, 19))]
    return near(together(*drops, *steps, 0.15 * paper(random, 0.3)), 0.4, 0.15)


@sound(level=-19)
def money_out():
    steps = [(0.09 * i, wood(523.3 * 2 ** (n / 12), 0.045)) for i, n in enumerate((12, 7, 3, 0))]
    return near(together(*steps, *((0.09 * i, 0.25 * coin(0.9 - 0.1 * i, 0.04)) for i in range(4))), 0.3, 0.12)


@sound(level=-18)
def taxes():
    """A stamp on paper, and a small sigh of a bassoon."""
    stamp = together(1.4 * drum(95, 0.05, 0.6), (0.01, 0.5 * paper(dice(23), 0.1, 900, 2400)))
    sigh = tune(120, "C", "1:3", lead("bassoon", "b3:.5 2:.5 1:2", octave=3), beats=3, tail=0.8)
    return together(0.5 * stamp, (0.2, sigh * 0.5 / np.abs(sigh).max()))


@sound(level=-18)
def loan():
    return together(
        0.12 * paper(dice(24), 0.25, 1200, 3500),
        (
            0.1,
            tune(
                140, "F", "4:2 5:2", lead("marimba", "4:.5 6 1':1 7:.5 5 2:1", octave=4), comp("bass", "1.1."), tail=1
            ),
        ),
    )


@sound(level=-18)
def wealth():
    jingle = tune(150, "F", "4:2 1:2", lead("celesta", "4:.5 6 1' 4' 3':2", octave=4), comp("harp", "1357"), tail=1.2)
    return together(jingle, (0.8, 0.04 * coins()))


# Happiness, knowledge, crowns, puzzles


@sound(level=-18)
def happiness():
    return tune(
        150, "F", "1", lead("whistle", "3:.5 5 1':1 6:.5 1':1.5", octave=4), comp("ukulele", "x.xux---"), tail=1
    )


@sound(level=-18)
def knowledge():
    return tune(
        138,
        "F",
        "1:2 5:2 1",
        lead("clarinet", "1:.5 2 3 5 7:.5 5 2':1 | 1':4", octave=4),
        lead("celesta", "-:2 5:.5 7 2' 4' | 3':4", octave=5, volume=66, soft=6),
        tail=1,
    )


@sound(level=-17)
def crown():
    return tune(
        150,
        "F",
        "1 4:2 5:2 1",
        lead("trumpet", "1:.5 1 1 3 5:2 | 6:.5 6 4:1 5:.5 5 7:1 | 1':4", octave=4),
        lead("horn", "1:2 5 | 4:2 5 | 3:4", octave=3, volume=66),
        lead("glockenspiel", "-:4 | -:4 | 1':.5 3' 5' 1'' 5':2", octave=4, volume=66),
        drums(snare="x.xxx... | x.x.x.xx | x.......", soft=17),
        tail=1.5,
    )


@sound(level=-17)
def crowns():
    """The longer feast of crowns."""
    song = Song(132, "F", kit=48, room=0.7)
    song.play(
        "1 4 5 1",
        lead("trumpet", "1:1 1:.5 3 5:2 | 6:1 6:.5 1' 6:2 | 2':1 7:.5 5 2':2 | 1':4", octave=4),
        lead("glockenspiel", "3:1 5 3 5 | 4:1 6 4 6 | 5:1 7 5 7 | 1':4", octave=5, volume=66),
        comp("horn", "x---x---"),
        comp("tuba", "1-0-1-0-"),
        drums(snare="x.xxx.x.", crash="x....... | ........", kick="x...x...", soft=17),
    )
    return together(song.render(tail=1.6), 0.03 * cheer(dice(31), 5))


@sound(level=-18)
def accomplishment():
    return tune(
        144,
        "F",
        "4 5 1",
        lead("brass", "4:.5 4 6:1 1':2 | 7:.5 7 2':1 5:2 | 1':4", octave=4),
        lead("glockenspiel", "-:2 4':.5 6' 4' 6' | -:2 5':.5 7' 5' 7' | 1'':4", octave=4, volume=66),
        comp("timpani", "1...1... | 1...1... | 1......."),
        tail=1.5,
    )


@sound(level=-18)
def unlocked():
    """A small lock springs open, then light comes out."""
    latch = together(wood(1600, 0.006, 0.6), (0.07, wood(900, 0.012, 0.5)))
    light = tune(
        150,
        "F",
        "1",
        lead("harp", "1:.25 3 5 1' 3' 5' 1'' 3'' 5'':2", octave=4),
        lead("celesta", "-:2 5':2", volume=66),
        tail=1.5,
    )
    return together(0.25 * latch, (0.16, light * 0.5 / np.abs(light).max()))


@sound(level=-18)
def bonus():
    return tune(
        168,
        "F",
        "1:2 4:2 1",
        lead("xylophone", "5:.5 1' 3' 5' 6':.5 4' 1' 6 | 1':.5 3' 5':3", octave=4),
        comp("ukulele", "xuxuxuxu | x-------"),
        tail=1,
    )


@sound(level=-18)
def new_job():
    return tune(
        132,
        "F",
        "4:2 5:2 1",
        lead("muted_trumpet", "4:.5 6 1':1 7:.5 5 2':1 | 1':4", octave=4),
        comp("ukulele", "xuxuxuxu | x-------"),
        comp("bass", "1-3-1-3- | 1-------"),
        tail=1,
    )


@sound(level=-20)
def puzzle_piece():
    return near(
        together(0.5 * paper(dice(32), 0.08, 700, 1800), (0.07, wood(620, 0.018, 0.4)), (0.11, 0.7 * wood(930, 0.025)))
    )


@sound(level=-18)
def puzzle():
    return tune(
        160,
        "F",
        "1",
        lead("marimba", "1:.5 3 5 1' 5:2", octave=4),
        lead("glockenspiel", "-:2 1'':2", octave=4, volume=66),
        tail=1,
    )


@sound(level=-21)
def score():
    return near(together(wood(784, 0.03), (0.06, wood(1175, 0.04))))


@sound(level=-20)
def tap_collect():
    return near(together(pop(420, 1100, 0.07), (0.05, 0.8 * wood(1046.5, 0.04)), (0.1, 0.8 * wood(1568, 0.05))))


@sound(level=-19)
def gift_card():
    random = dice(33)
    ribbon = together(paper(random, 0.3, 1400, 4200), (0.22, 0.8 * paper(random, 0.16)))
    bells = tune(150, "F", "1", lead("glockenspiel", "5:.5 1' 3' 1' 5':2", octave=5), comp("harp", "1357----"), tail=1)
    return together(0.5 * ribbon, (0.3, bells * 0.5 / np.abs(bells).max()))


# Places on the board, views, rounds


@sound(level=-21)
def land_tile():
    return near(together(wood(440, 0.03), (0.0, 0.6 * drum(150, 0.03, 0.2))))


@sound(level=-18)
def land_stop():
    """The big tiles: a wooden sign drops into place."""
    sign = together(
        1.2 * drum(105, 0.06, 0.5),
        wood(330, 0.05, 0.4),
        (0.12, 0.5 * wood(350, 0.04, 0.3)),
        (0.2, 0.25 * wood(360, 0.03, 0.3)),
    )
    return near(sign, 0.4, 0.15)


@sound(level=-21)
def locator():
    return near(together(pop(500, 1000, 0.06), (0.09, 0.7 * pop(660, 1320, 0.07))))


@sound(level=-21)
def zoom_out():
    air = swoosh(dice(41), 0.9, (0, 1500), (1, 260), width=0.5, peak=0.35)
    steps = [(0.08 * i, 0.14 * wood(f, 0.05)) for i, f in enumerate((1046.5, 880, 698.5, 523.3))]
    return near(together(0.7 * air, *steps), 0.5, 0.15)


@sound(level=-19)
def round_in():
    air = 0.25 * swoosh(dice(42), 0.4, (0, 400), (1, 1700))
    bars = tune(
        160,
        "F",
        "5:1 1:3",
        lead("marimba", "5:.5 7 1':3", octave=4),
        lead("glockenspiel", "-:1 1':3", volume=66),
        tail=0.8,
    )
    return together(air, (0.15, bars * 0.5 / np.abs(bars).max()))


@sound(level=-21)
def round_out():
    return near(
        together(
            0.6 * swoosh(dice(43), 0.4, (0, 1700), (1, 400), peak=0.3),
            0.4 * wood(1046.5, 0.03),
            (0.08, 0.4 * wood(698.5, 0.04)),
        )
    )


@sound(level=-20)
def poof():
    cloud = noise(0.5, 250, 2600, dice(44)) * decay(0.5, 0.06) * line(0.5, (0, 0.2), (0.06, 1), (1, 1))
    sparks = rattle(lambda: modes(0.3, (dice(45).uniform(2500, 4500), 0.03, 1)), (0.12, 0.18, 0.25, 0.31), dice(46))
    return near(together(cloud, 0.12 * sparks, 0.5 * pop(300, 120, 0.12)), 0.4, 0.15)


@sound(level=-19)
def spotlight():
    """A big switch, and the lamp hums for a moment."""
    lamp = tone(120, 0.7, (1, 0.4, 0.5, 0.1)) * line(0.7, (0, 0), (0.05, 1), (1, 0))
    return near(together(wood(280, 0.02, 0.8), (0.03, 0.7 * drum(140, 0.05, 0.5)), (0.05, 0.1 * lamp)), 0.7, 0.25)


@sound(level=-19)
def vehicle_swap():
    """An old horn, twice."""

    def honk(seconds):
        reed = tone(392, seconds, (1, 0.7, 0.8, 0.5, 0.4, 0.25, 0.15)) + 0.8 * tone(
            494, seconds, (1, 0.6, 0.7, 0.4, 0.3)
        )
        return muffled(reed * line(seconds, (0, 0), (0.08, 1), (0.8, 0.85), (1, 0)), 2600)

    return near(together(honk(0.12), (0.18, honk(0.26)), (0, 0.3 * paper(dice(47), 0.3))), 0.3, 0.15)


def brakes(seconds, seed):
    """Rubber that squeaks a little."""
    t = np.linspace(0, 1, moments(seconds))
    squeak = tone((1250 - 260 * t) * (1 + 0.015 * np.sin(2 * np.pi * 31 * t * seconds)), overtones=(1, 0.35, 0.12))
    rubber = noise(seconds, 400, 2200, dice(seed))
    return near((0.5 * squeak * t**0.5 + 0.25 * rubber) * np.sin(np.pi * t**0.7) ** 1.2, 0.25, 0.1)


@sound(level=-25)
def brake():
    return brakes(0.45, 48)


@sound(level=-25)
def brake_long():
    return brakes(0.8, 49)


# People


@sound(level=-20)
def happy():
    random = dice(51)
    first = voice(["ba", "di", "da", "hi"], lambda t: 250 + 130 * t + 40 * np.sin(9 * t), 7.5, random)
    second = voice(["ja", "hu", "i"], lambda t: 340 + 160 * np.sin(np.pi * t), 6.5, random, size=0.85)
    return near(together(first, (0.35, 0.6 * second)), 0.3, 0.12)


@sound(level=-20)
def sad():
    random = dice(52)
    return near(voice(["o", "no", "bo", "o"], lambda t: 260 - 105 * t, 4.2, random), 0.3, 0.12)


def cheer(random, seconds):
    """Friends who clap and call."""
    claps = rattle(lambda: clap(random), np.sort(random.uniform(0, seconds, int(26 * seconds))), random)
    calls = []
    for _ in range(int(3 * seconds)):
        base, size = random.uniform(210, 420), random.uniform(0.8, 1.05)
        call = voice(
            [random.choice(["ja", "he", "wu", "hu", "je"])],
            lambda t, base=base: base * (1 + 0.35 * np.sin(2.2 * t)),
            random.uniform(1.4, 2.6),
            random,
            size,
        )
        calls.append((random.uniform(0, seconds * 0.75), random.uniform(0.15, 0.4) * call))
    crowd = together(claps, *calls)
    return room(crowd * line(len(crowd) / RATE, (0, 0.6), (0.15, 1), (0.6, 0.8), (1, 0)), 0.8, 0.35)


@sound(level=-23, loop=True)
def applause():
    random = dice(53)
    track = np.zeros((moments(8), 2))
    for at in random.uniform(0, 8, 900):
        place = random.uniform(0.2, 0.8)
        put(track, np.outer(clap(random), (1 - place, place)), at, random.uniform(0.4, 1))
    for at in np.arange(6) * 1.3 + random.uniform(0, 0.5, 6):
        base = random.uniform(230, 420)
        call = voice(
            [random.choice(["ja", "wu", "he"])],
            lambda t, base=base: base * (1 + 0.3 * np.sin(2.4 * t)),
            1.7,
            random,
            0.9,
        )
        put(track, call, at, 0.12)
    return room(track, 0.9, 0.5, circular=True)


# Triumphs


@sound(level=-17)
def winner():
    return tune(
        150,
        "F",
        "1:2 4:2 1",
        lead("trumpet", "5:.5 5 5 1' 6:.5 1' 4':1 | 3':4", octave=4),
        lead("horn", "1:1 3 4 6 | 5:4", octave=4, volume=66),
        drums(snare="x.xxx.xx | x.......", crash="........ | x.......", soft=16),
        tail=1.6,
    )


@sound(level=-17)
def winner_celebration():
    """The tune of the game, on brass, with friends around."""
    song = Song(132, "F", kit=48, room=0.7)
    song.play(
        "1 6 4 5 4 5 1",
        lead(
            "trumpet",
            "5:1.5 6:.5 5:1 3 | 1':1.5 7:.5 6:2 | 6:1.5 5:.5 4:1 6 | 5:3 5:1 | 6:1 1' 4':2 | 4':1 2' 7 2' | 1':4",
            octave=4,
        ),
        comp("horn", "x---x---"),
        comp("tuba", "1-0-1-0-"),
        comp("ukulele", "x-xu-uxu"),
        drums(snare="..x...x. | ..x.x.xx", kick="x...x...", tambourine="xxxxxxxx", soft=15),
        lead(
            "glockenspiel",
            "3:2 5 | 1':2 3' | 4:2 6 | 5:2 7 | 6:2 4 | 5:2 7 | 1':.5 3' 5' 1'' 5':2",
            octave=5,
            volume=66,
        ),
    )
    return together(song.render(tail=1.6), (0.3, 0.03 * cheer(dice(61), 9)))


@sound(level=-17)
def game_over():
    """The last page of the story."""
    song = Song(112, "F", kit=48, room=0.8)
    song.play(
        "1 6 4 5 1",
        lead("clarinet", "5:1.5 6:.5 5:1 3 | 1':1.5 7:.5 6:2 | 6:1.5 5:.5 4:1 6 | 5:1 6 7 2' | 1':4", octave=4),
        comp("harp", "13575313"),
        comp("slow_strings", "x-------"),
        comp("timpani", "........ | ........ | ........ | 1.1.1111 | 1-------"),
        lead("glockenspiel", "-:4 | -:4 | -:4 | -:4 | 1':1 5' 1'':2", octave=4, volume=66),
    )
    return song.render(tail=2.2)


@sound(level=-18)
def retirement():
    return tune(
        104,
        "F",
        "4 1:2 5:2 1",
        lead("harmonica", "6:1 1':.5 6 4:2 | 5:1 3 2:1 5 | 1':4", octave=4),
        comp("guitar", "1.3.5.3."),
        comp("ukulele", "..x...xu | ..x...xu | x-------"),
        tail=1.6,
    )
