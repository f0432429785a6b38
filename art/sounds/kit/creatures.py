"""Voices of people and animals, none of whom says a word."""
import numpy as np

from .things import muffled, pop, rattle
from .wave import moments, noise, together, tone, voice

SYLLABLES = "ba da do mi na ni lo la be bu ti to ke ka pi po ma".split()


def talk(random, low=110, high=230, speed=5.5, size=1.0, count=(4, 10)):
    """A sentence in no language; some are questions."""
    base, rise = random.uniform(low, high), random.choice([-0.25, -0.2, 0.35])
    words = list(random.choice(SYLLABLES, random.integers(*count)))
    return voice(
        words,
        lambda t: base * (1 + rise * t**2 + 0.12 * np.sin(11 * t)),
        speed * random.uniform(0.85, 1.2),
        random,
        size,
    )


def child(random):
    return talk(random, 290, 430, 6.5, 0.78, (3, 7))


def giggle(random):
    base = random.uniform(340, 460)
    return voice(["hi"] * random.integers(3, 6), lambda t: base * (1.2 - 0.3 * t), 8.5, random, 0.78, 0.08)


def gull(random):
    calls = []
    for i in range(random.integers(2, 5)):
        t = np.linspace(0, 1, moments(0.32))
        calls.append(
            (
                0.36 * i,
                tone(1050 + 520 * np.sin(np.pi * t**0.6) - 120 * i, overtones=(1, 0.6, 0.35, 0.15))
                * np.sin(np.pi * t) ** 0.8,
            )
        )
    return muffled(together(*calls), 3500)


def growl(random, pitch=85, seconds=1.1):
    """A big animal that yawns."""
    t = np.linspace(0, 1, moments(seconds))
    throat = tone(
        pitch * random.uniform(0.9, 1.15) * (1 + 0.45 * np.sin(np.pi * t)),
        overtones=(1, 0.8, 0.7, 0.5, 0.4, 0.3, 0.2, 0.15),
    )
    rough = 0.65 + 0.35 * np.sin(2 * np.pi * 27 * t * seconds)
    return muffled((throat * rough + 0.4 * noise(seconds, 150, 900, random)) * np.sin(np.pi * t**0.7) ** 1.2, 1100)


def yip(random, pitch=430):
    return voice(
        ["wa"] * random.integers(1, 4),
        lambda t: pitch * random.uniform(0.8, 1.2) * (1.2 - 0.3 * t),
        5.5,
        random,
        0.8,
        0.1,
    )


def owl(random):
    def hoot(seconds, pitch):
        return tone(pitch, seconds, (1, 0.15)) * np.sin(np.pi * np.linspace(0, 1, moments(seconds))) ** 0.7

    return together(hoot(0.22, 360), (0.4, hoot(0.16, 350)), (0.65, hoot(0.5, 345)))


def cricket(random):
    pitch = random.uniform(3900, 4500)
    return rattle(
        lambda: tone(pitch, 0.018) * np.hanning(moments(0.018)), 0.032 * np.arange(random.integers(4, 9)), random
    )


def whale(random):
    t = np.linspace(0, 1, moments(2.6))
    bend = 1 + 0.6 * np.sin(np.pi * t) * random.choice([-0.5, 1]) + 0.05 * np.sin(2 * np.pi * 3 * t)
    return tone(random.uniform(170, 260) * bend, overtones=(1, 0.35, 0.2, 0.08)) * np.sin(np.pi * t) ** 1.3


def bee(random):
    t = np.linspace(0, 1, moments(2.2))
    return (
        tone(
            random.uniform(190, 240) * (1 + 0.08 * np.sin(2 * np.pi * random.uniform(1, 3) * t)),
            overtones=(1, 0.7, 0.5, 0.3, 0.2),
        )
        * np.sin(np.pi * t) ** 2
    )


def honking(random):
    """Penguins, seals and others who mean it well."""
    base = random.uniform(240, 340)
    return muffled(
        voice(
            ["wa", "wa", "wa"][: random.integers(1, 4)],
            lambda t: base * (1 + 0.2 * np.sin(3 * t)),
            3.8,
            random,
            1.1,
            0.12,
        ),
        2400,
    )


def bubble(random):
    return pop(random.uniform(250, 600), random.uniform(700, 1500), random.uniform(0.04, 0.09))


def blub(random):
    """A bubble of something thick."""
    return pop(random.uniform(90, 170), random.uniform(260, 420), random.uniform(0.09, 0.16))
