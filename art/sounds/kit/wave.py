"""Sounds as arrays: noises, resonances, voices, rooms. Whatever is made for a loop is made on a circle: what leaves at
its end comes in again at its beginning, so that it has no seam."""
import numpy as np

RATE = 44100


def moments(seconds):
    return round(seconds * RATE)


def time(seconds):
    return np.arange(moments(seconds)) / RATE


def fold(sound, length):
    """Lays what lies behind the length over the beginning."""
    rounds = -(-len(sound) // length)
    padded = np.zeros((rounds * length, *sound.shape[1:]))
    padded[: len(sound)] = sound
    return padded.reshape(rounds, length, *sound.shape[1:]).sum(axis=0)


def put(track, sound, at, gain=1.0):
    """Adds a sound to a circular track."""
    start = moments(at) % len(track)
    if track.ndim == 2 and sound.ndim == 1:
        sound = np.stack([sound, sound], axis=1)
    place = (start + np.arange(len(sound))) % len(track)
    np.add.at(track, place, gain * sound)
    return track


def line(seconds, *points):
    """Straight lines between (part of the time, value)."""
    x, y = zip(*points)
    return np.interp(np.linspace(0, 1, moments(seconds)), x, y)


def decay(seconds, half):
    """Halves in that many seconds, after a very short rise."""
    t = time(seconds)
    return np.minimum(t / 0.001, 1) * 0.5 ** (t / half)


def tone(frequency, seconds=None, overtones=(1,)):
    """A tone whose frequency may be an array."""
    if np.isscalar(frequency):
        frequency = np.full(moments(seconds), float(frequency))
    phase = 2 * np.pi * np.cumsum(frequency) / RATE
    return sum(level * np.sin((i + 1) * phase) for i, level in enumerate(overtones) if level)


def modes(seconds, *partials):
    """What a struck thing sings: (frequency, seconds to its half, level)."""
    t = time(seconds)
    body = sum(level * np.sin(2 * np.pi * f * t) * 0.5 ** (t / half) for f, half, level in partials)
    return body * np.minimum(t / 0.0007, 1)


def bell(f, low, high, steep=2):
    """A band of frequencies with soft edges."""
    f = np.maximum(f, 1e-3)
    return 1 / (1 + (low / f) ** (2 * steep)) / (1 + (f / high) ** (2 * steep))


def noise(seconds, low, high, random, steep=2):
    """Noise of a band. It is circular."""
    length = moments(seconds)
    f = np.fft.rfftfreq(length, 1 / RATE)
    spectrum = np.fft.rfft(random.standard_normal(length)) * bell(f, low, high, steep)
    sound = np.fft.irfft(spectrum, length)
    return sound / np.sqrt(np.mean(sound**2))


def filtered(sound, low=1, high=30000, steep=2):
    """A band of a sound; circular."""
    f = np.fft.rfftfreq(len(sound), 1 / RATE)
    band = bell(f, low, high, steep)
    return np.fft.irfft((np.fft.rfft(sound, axis=0).T * band).T, len(sound), axis=0)


def sweep(seconds, frequency, width, random):
    """Noise whose band moves: `frequency` is an array over the time, `width` in octaves."""
    size, hop = 1024, 256
    length = moments(seconds)
    source = random.standard_normal(length + 2 * size)
    out = np.zeros(length + 2 * size)
    window = np.hanning(size)
    f = np.maximum(np.fft.rfftfreq(size, 1 / RATE), 1)
    for start in range(0, length + size, hop):
        centre = frequency[min(max(start - size // 2, 0), length - 1)]
        band = np.exp(-0.5 * (np.log2(f / centre) / width) ** 2)
        out[start : start + size] += window * np.fft.irfft(
            np.fft.rfft(source[start : start + size] * window) * band, size
        )
    return out[size : size + length] / 3


def slow(seconds, changes, random, low=0.0, high=1.0):
    """A value that wanders on a circle, about so many times."""
    length = moments(seconds)
    turns = np.arange(1, changes + 1)
    phases = random.uniform(0, 2 * np.pi, changes)
    levels = random.uniform(0.5, 1, changes) / np.sqrt(turns)
    t = 2 * np.pi * np.arange(length) / length
    wave = sum(a * np.sin(n * t + p) for n, p, a in zip(turns, phases, levels))
    wave = (wave - wave.min()) / (wave.max() - wave.min())
    return low + (high - low) * wave


VOWELS = {  # the three lowest resonances of the mouth
    "a": (800, 1250, 2700),
    "e": (500, 1900, 2600),
    "i": (300, 2250, 3000),
    "o": (480, 850, 2600),
    "u": (330, 750, 2400),
}


def voice(syllables, pitch, speed, random, size=1.0, breath=0.008):
    """Talk without words: syllables such as "ba"; `pitch` answers the frequency over the part of the time that has
    passed; `size` is that of the head."""
    length = 1 / speed
    pieces, count = [], len(syllables)
    for i, syllable in enumerate(syllables):
        seconds = length * random.uniform(0.8, 1.25) * (1.5 if i == count - 1 else 1)
        t = np.linspace(0, 1, moments(seconds))
        frequency = pitch((i + t) / count) * (1 + 0.012 * np.sin(2 * np.pi * 5.5 * t * seconds))
        phase = 2 * np.pi * np.cumsum(frequency) / RATE
        mouth = np.array(VOWELS[syllable[-1]]) / size
        closed = np.array((250, 900, 2200)) / size
        opening = np.clip(t / 0.25, 0, 1)[:, None]
        formants = closed + (mouth - closed) * opening
        sound = np.zeros(len(t))
        for harmonic in range(1, 31):
            f = harmonic * frequency
            level = sum(
                a / (1 + ((f - formants[:, n]) / w) ** 2)
                for n, (a, w) in enumerate(((1, 110), (0.6, 130), (0.3, 180)))
            )
            sound += np.where(f < 9000, level / harmonic**0.6, 0) * np.sin(harmonic * phase)
        shape = np.sin(np.pi * np.clip(t, 0, 1) ** 0.6) ** 0.8
        sound = (sound + breath * random.standard_normal(len(t))) * shape
        if syllable[0] in "ptk":
            burst = noise(0.02, {"p": 300, "t": 3000, "k": 1400}[syllable[0]], 6000, random) * decay(0.02, 0.004)
            sound[: len(burst)] += 0.35 * burst
        pieces.append(sound)
        pieces.append(np.zeros(moments(0.15 * length * random.uniform(0.2, 1))))
    return np.concatenate(pieces)


def room(sound, seconds=0.5, amount=0.15, random=None, brightness=5000, circular=False):
    """Lets it ring in a room. The result is stereo."""
    random = random or np.random.default_rng(5)
    length = moments(seconds * 1.5)
    if sound.ndim == 1:
        sound = np.stack([sound, sound], axis=1)
    total = len(sound) + length
    wet = np.zeros((total, 2))
    for side in (0, 1):
        answer = noise(seconds * 1.5, 150, brightness, random, 1) * 0.001 ** (np.arange(length) / length / 0.67)
        answer[: moments(0.004)] = 0
        answer /= np.sqrt(np.sum(answer**2))
        size = 1 << (total - 1).bit_length()
        wet[:, side] = np.fft.irfft(np.fft.rfft(sound[:, side], size) * np.fft.rfft(answer, size), size)[:total]
    wet *= amount
    wet[: len(sound)] += sound
    return fold(wet, len(sound)) if circular else wet


def together(*sounds):
    """Mixes sounds of different lengths: each an array or (seconds it begins at, array)."""
    sounds = [sound if isinstance(sound, tuple) else (0, sound) for sound in sounds]
    stereo = any(sound.ndim == 2 for _, sound in sounds)
    length = max(moments(at) + len(sound) for at, sound in sounds)
    out = np.zeros((length, 2) if stereo else length)
    for at, sound in sounds:
        if stereo and sound.ndim == 1:
            sound = np.stack([sound, sound], axis=1)
        out[moments(at) : moments(at) + len(sound)] += sound
    return out
