"""Small things that several recipes use: wood, pops, coins, claps, paper, birds."""
import numpy as np

from .notes import Song
from .wave import decay, filtered, line, modes, moments, noise, sweep, time, together, tone


def tune(tempo, key, chords, *parts, scale="major", beats=4, swing=0.0, echo=0.5, tail=2.5):
    """A few bars and their echo."""
    return Song(tempo, key, scale, beats, swing, kit=48, room=echo).play(chords, *parts).render(tail=tail)


def wood(pitch, ring=0.03, click=0.15):
    """A struck bar of wood."""
    length = min(0.5, 12 * ring)
    bar = modes(length, (pitch, ring, 1), (pitch * 3.93, ring * 0.35, 0.3), (pitch * 9.2, ring * 0.15, 0.12))
    mallet = noise(length, 800, 5000, np.random.default_rng(round(pitch))) * decay(length, 0.002)
    return bar + click * mallet


def pop(low, high, seconds=0.08):
    """A soft bubble of sound that rises."""
    t = np.linspace(0, 1, moments(seconds))
    return tone(low * (high / low) ** t) * np.sin(np.pi * t**0.5) ** 1.2


def coin(pitch=1.0, ring=0.09):
    """Two thin discs of metal that touch."""
    partials = ((2650, 1, 0.5), (4180, 0.8, 1), (5730, 0.6, 0.7), (7420, 0.4, 0.45), (9800, 0.25, 0.25))
    return modes(8 * ring, *((f * pitch, ring * r, level) for f, r, level in partials))


def clap(random):
    length = 0.07
    pitch = random.uniform(900, 1700)
    burst = noise(length, pitch * 0.75, pitch * 1.5, random) * decay(length, random.uniform(0.005, 0.009))
    return burst * random.uniform(0.5, 1)


def paper(random, seconds=0.12, low=1800, high=5000):
    """A card that flicks past."""
    flick = sweep(seconds, line(seconds, (0, low), (0.5, high), (1, low * 1.3)), 0.5, random)
    return flick * line(seconds, (0, 0), (0.25, 1), (0.4, 0.5), (0.55, 0.9), (1, 0))


def swoosh(random, seconds, *points, width=0.5, peak=0.55):
    """Air that is moved: points are (part of the time, frequency)."""
    air = sweep(seconds, np.exp(line(seconds, *((x, np.log(f)) for x, f in points))), width, random)
    return air * line(seconds, (0, 0), (peak, 1), (1, 0)) ** 1.6


def chirp(random, pitch=3200, seconds=0.12, kind=0):
    """One call of a small bird."""
    t = np.linspace(0, 1, moments(seconds))
    bends = (1 + 0.35 * np.sin(np.pi * t), 1.25 - 0.35 * t, 0.85 + 0.35 * t, 1 + 0.12 * np.sin(2 * np.pi * 4 * t))
    return tone(pitch * random.uniform(0.94, 1.06) * bends[kind % 4], overtones=(1, 0.08)) * np.sin(np.pi * t) ** 1.3


def song_of_bird(random, pitch=3200):
    """A short verse that repeats its calls."""
    kinds, gap = random.integers(0, 4, 2), random.uniform(0.09, 0.16)
    calls = [
        (i * gap, chirp(random, pitch * (1.15 if i % 2 else 1), gap * 0.8, kinds[i % 2]))
        for i in range(random.integers(3, 7))
    ]
    return together(*calls)


def drop(random, pitch=900):
    """Water on water."""
    seconds = 0.09
    t = time(seconds)
    return tone(pitch * random.uniform(0.8, 1.4) * (1 + 6 * t)) * decay(seconds, 0.014)


def drum(pitch=110, ring=0.08, skin=0.3):
    """A soft drum."""
    seconds = min(1.2, 9 * ring)
    t = time(seconds)
    body = tone(pitch * (1 + 0.5 * 0.5 ** (t / 0.02))) * decay(seconds, ring)
    return body + skin * noise(seconds, 300, 2500, np.random.default_rng(3)) * decay(seconds, 0.015)


def rattle(make, times, random, gain=(0.5, 1)):
    """The same thing at many moments."""
    return together(*((at, make() * random.uniform(*gain)) for at in times))


def muffled(sound, high):
    """As heard through a wall or from afar."""
    padded = np.concatenate([sound, np.zeros((moments(0.05), *sound.shape[1:]))])
    return filtered(padded, high=high)


def surf(random):
    """One wave of the sea, on sand."""
    seconds = random.uniform(3.6, 4.6)
    body = swoosh(random, seconds, (0, 260), (0.45, 900), (1, 420), width=1.0, peak=0.4)
    foam = noise(seconds, 1800, 6000, random) * line(seconds, (0, 0), (0.35, 0), (0.5, 1), (1, 0)) ** 1.5
    return body + 0.06 * foam
