"""Engines that sound like toys. Each goes round in two seconds or so, and the game bends its pitch with the speed, from
0.7 to 1.6 times: so they are made for the middle."""
import numpy as np

from kit.finish import sound
from kit.things import chirp, coin, drop, drum, pop, swoosh, wood
from kit.wave import decay, filtered, modes, moments, noise, put, slow, tone


def engine(name, level=-22):
    return sound(level=level, loop=True, quality=1, name="engine_" + name)


def dice(seed):
    return np.random.default_rng(seed)


def hum(seconds, frequency, *overtones):
    """A steady tone that fits the circle."""
    return tone(round(frequency * seconds) / seconds, seconds, overtones)


def putter(seconds, beats, stroke, random, swing=0.15):
    """Strokes of a small motor: so many on the circle, every second one a bit softer."""
    track = np.zeros(moments(seconds))
    for i in range(beats):
        put(track, stroke, i * seconds / beats, (1 if i % 2 else 0.8) * random.uniform(1 - swing, 1))
    return track


def stroke(pitch, ring=0.012, air=0.4):
    """One puff of an exhaust made of tin."""
    length = 0.12
    puff = noise(length, pitch, 6 * pitch, dice(7)) * decay(length, ring)
    return modes(length, (pitch, ring * 1.4, 1), (pitch * 2.1, ring, 0.6), (pitch * 3.7, ring * 0.6, 0.3)) + air * puff


@engine("small")
def small():
    return filtered(putter(2, 44, stroke(160), dice(1)) + 0.15 * hum(2, 88, 1, 0.5, 0.4, 0.2), 70, 2600)


@engine("van")
def van():
    return filtered(putter(2, 34, stroke(105, 0.018), dice(2)) + 0.2 * hum(2, 51, 0.6, 1, 0.6, 0.3, 0.2), 60, 1800)


@engine("sporty")
def sporty():
    pulse = putter(2, 80, stroke(180, 0.008, 0.3), dice(3), 0.25)
    return filtered(pulse + 0.35 * hum(2, 80, 1, 0.8, 0.6, 0.5, 0.3, 0.2), 70, 2800)


@engine("truck")
def truck():
    return filtered(
        putter(2, 26, stroke(78, 0.028, 0.6), dice(4), 0.2) + 0.25 * hum(2, 39, 0.4, 1, 0.8, 0.5, 0.3), 50, 1500
    )


@engine("scooter")
def scooter():
    return filtered(putter(2, 62, stroke(260, 0.006, 0.5), dice(5), 0.2) + 0.15 * hum(2, 124, 1, 0.6, 0.5), 120, 3600)


@engine("electric")
def electric():
    wobble = slow(2, 3, dice(6), 0.7, 1)
    return filtered(
        (hum(2, 220, 1, 0.3, 0.2) + 0.4 * hum(2, 331, 1, 0.2) + 0.15 * hum(2, 880, 1)) * wobble
        + 0.12 * noise(2, 300, 1500, dice(7)),
        100,
        3000,
    )


@engine("steam")
def steam():
    """Chuff, chuff, and a valve that sings."""
    track = np.zeros(moments(2))
    for i in range(8):
        length = 0.22
        puff = noise(length, 350, 2400, dice(i)) * decay(length, 0.045)
        put(track, puff, i / 4, 1 if i % 4 == 0 else 0.65)
        put(track, wood(520, 0.01), i / 4 + 0.125, 0.25)
    return track + 0.05 * hum(2, 620, 1, 0.2)


@engine("bicycle", -25)
def bicycle():
    """The freewheel, the chain, and the road."""
    track = 0.12 * noise(2, 250, 1200, dice(8))
    for i in range(36):
        put(track, wood(2300 if i % 2 else 2150, 0.003, 0.5), i / 18, 0.35 if i % 3 else 0.5)
    for i in range(4):
        put(track, wood(700, 0.008), i / 2, 0.15)
    return track


@engine("horse")
def horse():
    """Two halves of a coconut."""
    track = np.zeros(moments(2))
    for i in range(4):
        for at, pitch, gain in ((0, 520, 1), (0.13, 600, 0.7), (0.27, 560, 0.85)):
            put(track, wood(pitch, 0.016, 0.3), i / 2 + at, gain)
    return track


@engine("sleigh")
def sleigh():
    random, track = dice(9), 0.12 * noise(2, 900, 4500, dice(10)) * slow(2, 4, dice(11), 0.4, 1)
    for i in range(8):
        for _ in range(4):
            put(
                track,
                coin(random.uniform(0.9, 1.25), 0.03),
                i / 4 + random.uniform(0, 0.03),
                (0.16 if i % 2 else 0.28),
            )
    return track


@engine("boat")
def boat():
    """A little motor behind water."""
    random = dice(12)
    track = filtered(putter(3, 24, stroke(120, 0.02, 0.2), random), 60, 900)
    track += 0.14 * noise(3, 300, 1400, random) * slow(3, 5, random, 0.2, 1)
    for at in random.uniform(0, 3, 14):
        put(track, drop(random, 650), at, 0.14)
    return track


@engine("paddle", -24)
def paddle():
    """No motor: strokes in the water."""
    random = dice(13)
    track = 0.08 * noise(3, 250, 1100, random) * slow(3, 4, random, 0.3, 1)
    for i in range(3):
        put(track, swoosh(random, 0.7, (0, 350), (0.4, 900), (1, 450), width=0.6, peak=0.3), i, 0.9)
        for at in random.uniform(0.4, 0.95, 5):
            put(track, drop(random, 800), i + at, 0.18)
    return track


@engine("magic")
def magic():
    """Air under a broom, with dust that glitters."""
    random = dice(14)
    track = (
        0.4 * noise(3, 350, 1300, random) * slow(3, 5, random, 0.5, 1)
        + 0.12 * hum(3, 349, 1, 0.3)
        + 0.1 * hum(3, 523, 1, 0.2)
    )
    for i, at in enumerate(np.arange(0, 3, 0.1875)):
        pitch = 1046.5 * 2 ** ((0, 4, 7, 9, 12, 7, 16, 12)[i % 8] / 12)
        put(track, modes(0.5, (pitch, 0.07, 1), (pitch * 2.76, 0.03, 0.3)), at, random.uniform(0.08, 0.2))
    return track


@engine("hover")
def hover():
    wobble = slow(2, 4, dice(15), 0.6, 1)
    body = hum(2, 130, 1, 0.5, 0.35, 0.2, 0.12) * wobble + hum(2, 130.5 + 0.6, 1, 0.5, 0.3, 0.2) * 0.8
    return filtered(
        body + 0.3 * hum(2, 392, 1, 0.2) * slow(2, 3, dice(16)) + 0.3 * noise(2, 250, 1100, dice(17)), 80, 2600
    )


@engine("submarine")
def submarine():
    random = dice(18)
    track = filtered(putter(3, 18, stroke(95, 0.03, 0.1), random), 50, 500) + 0.15 * hum(3, 82, 1, 0.6, 0.2)
    for at in random.uniform(0, 3, 22):
        put(track, pop(random.uniform(300, 600), random.uniform(700, 1300), 0.06), at, random.uniform(0.06, 0.2))
    return track


@engine("propeller")
def propeller():
    """Blades of thin wood."""
    random = dice(19)
    track, blade = np.zeros(moments(2)), noise(0.06, 180, 900, random) * np.hanning(moments(0.06))
    for i in range(32):
        put(track, blade, i / 16, 1 if i % 2 else 0.8)
    return track + 0.3 * putter(2, 64, stroke(200, 0.006, 0.2), random) + 0.1 * hum(2, 96, 1, 0.5, 0.3)


@engine("rails")
def rails():
    """Clickety-clack."""
    random = dice(20)
    track = 0.25 * noise(2, 120, 700, random)
    for i in range(2):
        for at in (0, 0.14, 0.5, 0.64):
            put(track, wood(420, 0.02, 0.5), i + at, 0.7)
            put(track, coin(0.55, 0.03), i + at, 0.12)
            put(track, drum(85, 0.04, 0.2), i + at, 0.5)
    return track


@engine("creature", -23)
def creature():
    """A wooden animal on wheels, whose axle squeaks."""
    random = dice(21)
    track = np.zeros(moments(2))
    for i in range(8):
        put(track, wood((330, 392)[i % 2], 0.02, 0.3), i / 4, 0.8)
    for i in range(2):
        put(track, chirp(random, 1500, 0.14, 3), i + 0.3, 0.10)
        put(track, chirp(random, 1750, 0.10, 0), i + 0.8, 0.08)
    return track + 0.1 * noise(2, 200, 900, random)
