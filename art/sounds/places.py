"""What one hears at each place of the boards: a quiet bed of air or water, and now and then something on it. All go
round without a seam, and stay soft enough for an evening."""
import zlib

import numpy as np

from kit.creatures import bee, blub, bubble, child, cricket, giggle, growl, gull, honking, owl, talk, whale, yip
from kit.finish import sound
from kit.notes import Song, comp, drums, lead
from kit.things import chirp, clap, coin, drop, drum, muffled, paper, rattle, song_of_bird, surf, swoosh, wood
from kit.wave import decay, filtered, line, modes, moments, noise, put, room, slow, time, together, tone, voice


class Scene:
    def __init__(self, name, seconds):
        self.seconds = seconds
        self.random = np.random.default_rng(zlib.crc32(name.encode()))
        self.track = np.zeros(moments(seconds))

    def bed(self, low, high, level, calm=0.6, changes=5):
        """Noise that comes and goes; `calm` is how much of it stays."""
        self.track += (
            0.6
            * level
            * noise(self.seconds, low, high, self.random)
            * slow(self.seconds, changes, self.random, calm, 1)
        )

    def hum(self, frequency, level, *overtones, calm=0.7):
        even = round(frequency * self.seconds) / self.seconds
        self.track += level * tone(even, self.seconds, overtones or (1,)) * slow(self.seconds, 4, self.random, calm, 1)

    def some(self, count, level, make, spread=1.0):
        """So many, about evenly over the time."""
        for i in range(count):
            at = (i + spread * self.random.uniform(-0.45, 0.45)) * self.seconds / count
            put(self.track, make(self.random), at, level * self.random.uniform(0.5, 1))

    def beat(self, every, level, make):
        for i in range(round(self.seconds / every)):
            put(self.track, make(self.random), i * every, level * self.random.uniform(0.85, 1))

    def echo(self, seconds, amount):
        self.track = room(self.track, seconds, amount, circular=True).mean(axis=1)


def place(seconds=12, level=-27):
    def add(fill):
        def make():
            scene = Scene(fill.__name__, seconds)
            fill(scene)
            return scene.track

        return sound(level=level, loop=True, quality=-0.5, name="place_" + fill.__name__)(make)

    return add


# Meadows, towns


@place(16)
def country(scene):
    scene.bed(200, 900, 0.10, 0.4)
    scene.some(9, 0.16, song_of_bird)
    scene.some(5, 0.05, lambda random: song_of_bird(random, 4300))
    scene.some(2, 0.06, lambda random: coin(0.28, 0.15))
    scene.echo(0.9, 0.3)


@place(16)
def town(scene):
    scene.bed(150, 700, 0.10, 0.6)
    scene.some(6, 0.09, song_of_bird)
    scene.some(5, 0.05, talk)
    scene.some(1, 0.10, lambda random: together(coin(0.62, 0.2), (0.16, coin(0.62, 0.25))))
    scene.echo(0.7, 0.3)


@place(14)
def city(scene):
    scene.bed(80, 420, 0.22, 0.6)
    scene.some(3, 0.35, lambda random: swoosh(random, 2.6, (0, 250), (0.5, 520), (1, 230), width=0.8, peak=0.5))
    scene.some(7, 0.05, talk)
    scene.some(2, 0.05, lambda random: muffled(tone(392, 0.16, (1, 0.7, 0.5, 0.3)) * np.hanning(moments(0.16)), 1500))
    scene.echo(0.8, 0.3)


@place()
def playground(scene):
    scene.bed(200, 900, 0.05)
    scene.some(6, 0.2, child)
    scene.some(4, 0.22, giggle)
    scene.beat(1.5, 0.05, lambda random: chirp(random, 900, 0.25, 2))
    scene.echo(0.6, 0.25)


@place()
def market(scene):
    scene.bed(150, 700, 0.05)
    scene.some(14, 0.13, talk)
    scene.some(5, 0.08, child)
    scene.some(6, 0.08, lambda random: wood(random.uniform(250, 500), 0.02))
    scene.some(3, 0.06, lambda random: coin(1, 0.05))
    scene.echo(0.6, 0.3)


@place(10, -25)
def chatter(scene):
    scene.some(7, 0.3, talk)
    scene.echo(0.4, 0.15)


@place(10, -25)
def chatter_low(scene):
    scene.some(6, 0.3, lambda random: talk(random, 90, 150, 4.6, 1.08))
    scene.echo(0.4, 0.15)


@place(10, -25)
def children(scene):
    scene.some(6, 0.3, child)
    scene.some(2, 0.25, giggle)
    scene.echo(0.4, 0.15)


@place(10)
def skatepark(scene):
    scene.some(5, 0.45, lambda random: swoosh(random, 1.2, (0, 300), (0.6, 800), (1, 400), width=0.5))
    scene.some(5, 0.25, lambda random: together(wood(260, 0.03, 0.6), (0.09, wood(300, 0.02, 0.6))))
    scene.some(3, 0.1, child)
    scene.echo(0.5, 0.2)


@place()
def stadium(scene):
    scene.bed(250, 1100, 0.2, 0.35, 4)
    scene.some(60, 0.05, clap)
    scene.some(
        9, 0.07, lambda random: voice(["he", "ja"], lambda t: random.uniform(200, 380) * (1 + 0.2 * t), 2.2, random)
    )
    scene.echo(1.4, 0.5)


@place(12)
def station(scene):
    scene.bed(120, 600, 0.08)
    scene.some(6, 0.06, talk)
    scene.some(1, 0.2, lambda random: together(modes(1.2, (659, 0.3, 1)), (0.4, modes(1.4, (523, 0.35, 1)))))
    scene.some(2, 0.35, lambda random: noise(1.2, 500, 2500, random) * line(1.2, (0, 0), (0.2, 1), (1, 0)) ** 2)
    scene.echo(1.2, 0.4)


# Water


@place(16)
def waves(scene):
    scene.bed(150, 700, 0.04)
    scene.some(5, 0.7, surf, 0.4)


@place(16)
def beach(scene):
    scene.bed(150, 700, 0.04)
    scene.some(4, 0.6, surf, 0.4)
    scene.some(4, 0.09, gull)
    scene.some(2, 0.04, giggle)


@place(10, -25)
def gulls(scene):
    scene.bed(200, 800, 0.04)
    scene.some(4, 0.35, gull)
    scene.echo(0.8, 0.25)


@place(8)
def fountain(scene):
    scene.bed(900, 4500, 0.10, 0.85)
    scene.some(110, 0.16, lambda random: drop(random, 1100))


@place(10)
def stream(scene):
    scene.bed(350, 1900, 0.20, 0.75, 9)
    scene.some(80, 0.12, lambda random: drop(random, 700))


@place(10)
def waterfall(scene):
    scene.bed(180, 2600, 0.35, 0.9, 7)
    scene.bed(80, 260, 0.12, 0.8)


@place(12)
def mill(scene):
    scene.bed(350, 1700, 0.12, 0.8)
    scene.beat(0.75, 0.25, lambda random: swoosh(random, 0.5, (0, 400), (0.5, 1000), (1, 500), width=0.7, peak=0.3))
    scene.beat(1.5, 0.10, lambda random: wood(190, 0.05, 0.3))


@place(12)
def hull(scene):
    scene.bed(200, 800, 0.05)
    scene.some(9, 0.3, lambda random: swoosh(random, 0.6, (0, 300), (0.4, 650), (1, 300), width=0.6, peak=0.3))
    scene.some(4, 0.04, creak)


def creak(random):
    """Planks that lean on each other."""
    t = np.linspace(0, 1, moments(0.7))
    return (
        tone(random.uniform(240, 380) * (1 + 0.15 * np.sin(np.pi * t)), overtones=(1, 0.8, 0.6, 0.4, 0.2))
        * (0.6 + 0.4 * np.sin(2 * np.pi * 33 * t))
        * np.sin(np.pi * t)
    )


@place(10, -26)
def planks(scene):
    scene.bed(150, 600, 0.05)
    scene.some(6, 0.2, creak)
    scene.some(5, 0.15, lambda random: wood(random.uniform(180, 320), 0.03, 0.4))
    scene.echo(0.9, 0.3)


@place(10, -26)
def bubbles(scene):
    scene.some(46, 0.3, bubble)
    scene.echo(0.4, 0.2)


@place(16)
def underwater(scene):
    scene.bed(60, 320, 0.25, 0.5)
    scene.some(34, 0.06, bubble)
    scene.some(2, 0.07, whale)
    scene.echo(1.6, 0.5)


@place(12, -26)
def whales(scene):
    scene.bed(60, 260, 0.12)
    scene.some(3, 0.5, whale)
    scene.some(10, 0.05, bubble)
    scene.echo(1.8, 0.6)


@place(10, -26)
def dolphins(scene):
    def call(random):
        t = np.linspace(0, 1, moments(0.3))
        return tone(2100 + 1300 * np.sin(np.pi * t * random.choice([1, 1.6]))) * np.sin(np.pi * t)

    scene.bed(250, 1100, 0.05)
    scene.some(5, 0.12, lambda random: together(call(random), (0.36, call(random))))
    scene.some(3, 0.4, lambda random: swoosh(random, 0.8, (0, 500), (0.3, 1600), (1, 700), width=0.8, peak=0.2))
    scene.echo(0.6, 0.25)


# Warm, thick, glowing


@place(10)
def fire(scene):
    scene.bed(90, 420, 0.14, 0.5, 9)
    scene.some(90, 0.25, lambda random: noise(0.02, 900, 5000, random) * decay(0.02, random.uniform(0.001, 0.004)))
    scene.some(7, 0.3, lambda random: wood(random.uniform(300, 700), 0.006, 0.8))


@place(10, -26)
def bubbling(scene):
    scene.bed(60, 260, 0.08)
    scene.some(40, 0.4, blub)
    scene.some(10, 0.12, bubble)


@place(12)
def lava(scene):
    scene.bed(50, 220, 0.35, 0.6)
    scene.some(22, 0.4, blub)
    scene.some(20, 0.1, lambda random: noise(0.03, 600, 3000, random) * decay(0.03, 0.004))


@place(10)
def geyser(scene):
    scene.bed(300, 1500, 0.03)
    scene.some(24, 0.25, blub)
    scene.some(2, 0.6, lambda random: swoosh(random, 2.4, (0, 400), (0.3, 2200), (1, 900), width=1.1, peak=0.25), 0.3)


@place(12, -28)
def crystal(scene):
    for step in (0, 7, 12, 16):
        scene.hum(261.6 * 2 ** (step / 12), 0.05, 1, 0.2, 0.1, calm=0.1)
    scene.some(14, 0.07, lambda random: modes(1.2, (random.choice([1046.5, 1318.5, 1568, 2093]), 0.25, 1)))
    scene.echo(1.6, 0.5)


@place(10, -28)
def sparks(scene):
    scene.hum(100, 0.08, 0.3, 1, 0.3, 0.5, calm=0.3)
    scene.some(
        16,
        0.25,
        lambda random: rattle(
            lambda: noise(0.01, 1200, 5000, random) * decay(0.01, 0.002), np.sort(random.uniform(0, 0.2, 9)), random
        ),
    )


# Woods, caves, nights


@place(16)
def jungle(scene):
    scene.bed(250, 1300, 0.06)
    scene.some(8, 0.12, lambda random: song_of_bird(random, random.choice([1500, 2300, 3100])))
    scene.some(14, 0.04, cricket)
    scene.some(16, 0.05, drop)
    scene.some(2, 0.10, lambda random: giggle(random))
    scene.echo(1.1, 0.35)


@place(10, -26)
def parrots(scene):
    def parrot(random):
        return muffled(
            voice(
                ["ra", "ka", "ko"][: random.integers(1, 4)],
                lambda t: random.uniform(620, 820) * (1.1 - 0.2 * t),
                4.5,
                random,
                0.7,
                0.25,
            ),
            4200,
        )

    scene.some(4, 0.25, parrot)
    scene.some(4, 0.1, lambda random: song_of_bird(random, 2100))
    scene.echo(0.9, 0.25)


@place(16)
def night(scene):
    """A friendly kind of spooky."""
    scene.bed(150, 600, 0.12, 0.3)
    scene.some(26, 0.035, cricket)
    scene.some(2, 0.12, owl)
    scene.some(2, 0.03, creak)
    scene.some(
        2,
        0.05,
        lambda random: tone(line(1.8, (0, 420), (0.5, 610), (1, 380)), overtones=(1, 0.1)) * np.hanning(moments(1.8)),
    )
    scene.echo(1.5, 0.45)


@place(10, -26)
def owls(scene):
    scene.bed(150, 600, 0.03)
    scene.some(2, 0.3, owl)
    scene.echo(1.2, 0.35)


@place(14)
def cave(scene):
    scene.bed(60, 240, 0.14, 0.5)
    scene.some(14, 0.2, drop)
    scene.echo(2.0, 0.7)


@place(12)
def wind(scene):
    scene.bed(180, 620, 0.3, 0.3, 6)
    scene.beat(2.0, 0.15, lambda random: swoosh(random, 1.6, (0, 250), (0.5, 480), (1, 250), width=0.5))


# Snow and ice


@place(16)
def snow(scene):
    scene.bed(300, 1000, 0.10, 0.25, 6)
    scene.some(8, 0.035, lambda random: modes(1, (random.choice([1568, 2093, 2637]), 0.16, 1)))
    scene.some(2, 0.05, lambda random: song_of_bird(random, 3600))
    scene.echo(1.3, 0.4)


@place(10)
def skates(scene):
    scene.some(11, 0.5, lambda random: swoosh(random, 0.7, (0, 1100), (0.5, 2600), (1, 1500), width=0.5))
    scene.some(3, 0.12, giggle)
    scene.echo(0.7, 0.2)


@place(10, -25)
def penguins(scene):
    scene.some(6, 0.3, honking)
    scene.some(5, 0.12, lambda random: swoosh(random, 0.4, (0, 500), (0.4, 1500), (1, 700)))
    scene.echo(0.7, 0.2)


@place(12, -25)
def sleigh_bells(scene):
    scene.beat(
        0.5,
        0.2,
        lambda random: rattle(lambda: coin(random.uniform(0.95, 1.2), 0.03), random.uniform(0, 0.03, 3), random),
    )
    scene.some(3, 0.12, lambda random: growl(random, 130, 0.4))


@place(12, -26)
def ice(scene):
    scene.bed(200, 700, 0.06)
    scene.some(
        5,
        0.4,
        lambda random: together(
            wood(random.uniform(700, 1300), 0.01, 0.9),
            (0.05, wood(420, 0.03, 0.5)),
            (0.13, 0.6 * wood(900, 0.008, 0.9)),
        ),
    )
    scene.some(10, 0.12, drop)
    scene.echo(1.5, 0.4)


# Works and machines


@place(12, -26)
def smithy(scene):
    scene.bed(90, 420, 0.05)
    for bar in range(4):
        for at, gain in ((0, 1), (0.75, 0.6), (1.5, 1), (2.25, 0.6)):
            put(
                scene.track,
                modes(0.7, (1180, 0.06, 1), (2790, 0.04, 0.6), (4100, 0.02, 0.4)),
                3 * bar + at,
                0.13 * gain,
            )
    scene.some(40, 0.08, lambda random: noise(0.02, 900, 5000, random) * decay(0.02, 0.003))
    scene.echo(0.6, 0.2)


@place(8, -26)
def factory(scene):
    """Cogs and little hammers in time."""
    scene.beat(0.25, 0.12, lambda random: wood(1250, 0.006, 0.6))
    scene.beat(0.5, 0.25, lambda random: wood(440, 0.02, 0.4))
    scene.beat(1.0, 0.35, lambda random: drum(110, 0.04, 0.4))
    scene.beat(2.0, 0.2, lambda random: noise(0.4, 900, 3500, random) * line(0.4, (0, 0), (0.1, 1), (1, 0)) ** 2)
    scene.beat(4.0, 0.12, lambda random: together(coin(0.6, 0.15), (0.5, coin(0.7, 0.15))))
    scene.echo(0.5, 0.2)


@place(10, -26)
def building_site(scene):
    scene.bed(90, 420, 0.08)
    scene.some(5, 0.35, lambda random: rattle(lambda: wood(480, 0.012, 0.8), (0, 0.28, 0.56), random))
    scene.some(
        2,
        0.12,
        lambda random: noise(1.3, 500, 1900, random)
        * (0.5 + 0.5 * np.sign(np.sin(2 * np.pi * 3 * time(1.3))))
        * np.hanning(moments(1.3)),
    )
    scene.some(3, 0.1, talk)
    scene.echo(0.7, 0.2)


@place(10, -27)
def cable(scene):
    scene.hum(110, 0.07, 1, 0.6, 0.3, 0.2)
    scene.beat(1.25, 0.2, lambda random: together(wood(360, 0.02, 0.5), (0.1, wood(330, 0.02, 0.4))))
    scene.some(2, 0.03, creak)
    scene.echo(0.5, 0.2)


@place(4, -26)
def helicopter(scene):
    blade = noise(0.09, 90, 520, scene.random) * np.hanning(moments(0.09))
    scene.beat(0.1, 0.5, lambda random: blade)
    scene.hum(180, 0.06, 1, 0.4, 0.3)


@place(8, -28)
def beeps(scene):
    beep = lambda pitch: lambda random: tone(pitch, 0.12, (1, 0.1)) * np.hanning(moments(0.12))  # noqa: E731
    scene.hum(90, 0.02, 1, 0.5)
    scene.beat(2.0, 0.12, beep(1046.5))
    put(scene.track, beep(1318.5)(None), 3.2, 0.08)
    put(scene.track, beep(784)(None), 7.0, 0.08)
    scene.echo(0.8, 0.3)


@place(16)
def space(scene):
    scene.hum(73.4, 0.16, 1, 0.4, 0.2, calm=0.3)
    scene.hum(110, 0.10, 1, 0.3, calm=0.2)
    scene.bed(250, 900, 0.03, 0.2)
    scene.some(
        6, 0.04, lambda random: tone(random.choice([880, 1174.7, 1318.5]), 0.3, (1, 0.1)) * np.hanning(moments(0.3))
    )
    scene.echo(1.8, 0.6)


@place(10, -26)
def robots(scene):
    def robot(random):
        pitches = random.choice([440, 523, 587, 698, 880], random.integers(3, 7))
        return together(
            *(
                (
                    0.11 * i,
                    muffled(tone(float(p), 0.09, (1, 0, 0.33, 0, 0.2)) * np.hanning(moments(0.09)) ** 0.5, 3500),
                )
                for i, p in enumerate(pitches)
            )
        )

    scene.some(6, 0.12, robot)
    scene.some(
        8,
        0.12,
        lambda random: tone(line(0.3, (0, 190), (0.5, 330), (1, 240)), overtones=(1, 0.5, 0.3))
        * np.hanning(moments(0.3)),
    )
    scene.echo(0.5, 0.2)


@place(10, -25)
def aliens(scene):
    scene.some(6, 0.25, lambda random: talk(random, 380, 620, 8, 0.65))
    scene.some(6, 0.12, bubble)
    scene.echo(0.8, 0.3)


# Small things


@place(10, -28)
def bees(scene):
    scene.some(9, 0.12, bee)
    scene.some(3, 0.05, song_of_bird)


@place(10, -25)
def pets(scene):
    scene.some(4, 0.25, yip)
    scene.some(3, 0.08, song_of_bird)
    scene.some(
        3,
        0.12,
        lambda random: voice(["mi", "a", "u"], lambda t: 520 * (1 + 0.25 * np.sin(np.pi * t)), 4.2, random, 0.75),
    )
    scene.echo(0.4, 0.2)


@place(10, -25)
def giants(scene):
    """Very large, and in a good mood."""
    scene.bed(80, 300, 0.03)
    scene.some(3, 0.6, growl)
    scene.some(3, 0.5, lambda random: drum(60, 0.1, 0.2))
    scene.echo(1.1, 0.3)


@place(8, -26)
def wings(scene):
    scene.beat(1.0, 0.6, lambda random: swoosh(random, 0.7, (0, 300), (0.5, 750), (1, 350), width=0.7, peak=0.4))
    scene.some(2, 0.08, lambda random: chirp(random, 1300, 0.35, 1))
    scene.echo(0.8, 0.2)


@place(8, -26)
def munching(scene):
    scene.some(5, 0.3, lambda random: rattle(lambda: paper(random, 0.07, 500, 1500), 0.16 * np.arange(4), random))
    scene.some(2, 0.2, blub)


@place(8, -26)
def ball(scene):
    """Bounces, ever shorter, again and again."""
    bounces = np.cumsum(0.62 * 0.78 ** np.arange(9))
    for start in (0, 4):
        for i, at in enumerate(bounces):
            put(scene.track, drum(190, 0.03, 0.3), start + at, 0.5 * 0.8**i)
    scene.some(2, 0.1, child)
    scene.echo(0.5, 0.2)


@place(12, -27)
def golf(scene):
    scene.bed(250, 900, 0.03)
    scene.some(
        3,
        0.4,
        lambda random: together(swoosh(random, 0.4, (0, 400), (1, 2200), peak=0.8), (0.34, wood(1300, 0.008, 0.6))),
    )
    scene.some(4, 0.08, song_of_bird)
    scene.some(24, 0.02, clap)


@place(12, -26)
def whistle(scene):
    scene.some(
        3,
        0.15,
        lambda random: together(
            tone(line(0.25, (0, 1400), (1, 1900)), 0.25) * np.hanning(moments(0.25)),
            (0.3, tone(line(0.4, (0, 1900), (1, 1300)), 0.4) * np.hanning(moments(0.4))),
        ),
    )
    scene.bed(200, 800, 0.02)
    scene.echo(0.7, 0.25)


@place(12, -26)
def ship_bell(scene):
    ring = modes(2.4, (784, 0.4, 1), (1580, 0.25, 0.5), (2120, 0.15, 0.4), (3100, 0.08, 0.2))
    for at in (0, 0.45):
        put(scene.track, ring, at, 0.15)
    scene.bed(200, 800, 0.03)
    scene.some(4, 0.2, lambda random: swoosh(random, 0.9, (0, 300), (0.4, 600), (1, 300), width=0.6))


@place(8, -27)
def spinner(scene):
    """A big wheel that waits for the next push."""
    scene.beat(0.5, 0.12, lambda random: wood(880, 0.012, 0.3))
    scene.beat(2.0, 0.2, lambda random: swoosh(random, 1.4, (0, 350), (0.5, 700), (1, 350), width=0.5))


# Music from afar


def distant(song, high):
    """Through an open door."""
    far = filtered(song.render(loop=True).mean(axis=1), 180, high)
    return room(far, 0.6, 0.25, circular=True).mean(axis=1)


@sound(level=-27, loop=True, quality=-0.5)
def place_radio():
    song = Song(112, "G", swing=0.2)
    song.play(
        "1 4 5 1 6 4 5 1",
        lead(
            "steel_drum",
            (
                "5:.5 3 5 1':1 5 -:.5 | 6:1 4 6:2 | 7:.5 5 7 2':1 7 -:.5 | 1':2 -:2 | 3':.5 1' 6 1':1 6 -:.5 | 4':1 1'"
                " 6:2 | 2':.5 7 5 7:1 2' -:.5 | 1':2 -:2"
            ),
            octave=4,
        ),
        comp("ukulele", "x-xu-uxu"),
        comp("bass", "1--03-1-"),
        drums(shaker="oxoxoxox", kick="x...x..."),
    )
    return distant(song, 2600)


@sound(level=-27, loop=True, quality=-0.5)
def place_fair():
    song = Song(156, "C", beats=3)
    song.play(
        "1 1 5 5 5 5 1 1",
        lead(
            "reed_organ", "5:1 1' 3' | 5':2 3':1 | 2':1 7 2' | 5:3 | 5:1 7 2' | 4':2 2':1 | 1':1 3' 5 | 1':3", octave=4
        ),
        comp("accordion", ".xx"),
        comp("tuba", "1.. | 0.."),
        drums(triangle=".xx", soft=8),
    )
    return distant(song, 3200)


@sound(level=-27, loop=True, quality=-0.5)
def place_concert():
    song = Song(104, "D", room=0.9)
    song.play(
        "1 6 4 5",
        lead("clarinet", "1':1.5 5:.5 3:2 | 6:1.5 1':.5 3':2 | 1':1 6 4:2 | 5:1 7 2':2", octave=4),
        comp("vibraphone", "x---x---"),
        comp("bass", "1-3-1-0-"),
        drums(ride="x.xxx.xx", soft=12),
    )
    return distant(song, 2400)


@sound(level=-28, loop=True, quality=-0.5)
def place_temple():
    song = Song(60, "E", "minor", room=1.0)
    song.play(
        "1 7 6 1",
        lead("panflute", "1:2 3 | 4:3 2:1 | 1:2 3 | 1:3 -:1", octave=4),
        comp("choir", "x-------"),
        drums(surdo="x...o...", soft=10),
    )
    return distant(song, 2800)


@sound(level=-28, loop=True, quality=-0.5)
def place_sweets():
    song = Song(92, "G", room=0.8)
    song.play(
        "1 4 2 5",
        lead(
            "music_box",
            "3':.5 1' 5 1' 3':1 5' | 4':.5 1' 6 1' 4':2 | 4':.5 2' 6 2' 4':1 6' | 5':.5 2' 7 2' 5':2",
            octave=4,
        ),
        comp("celesta", "1...3..."),
    )
    return distant(song, 5000)
