"""The list of sounds, and what all of them go through: cut, evened in loudness, kept below the limit, packed."""
import shutil
import subprocess
import tempfile
import wave

import numpy as np

from .wave import RATE, moments

SOUNDS = {}

PEAK = 10 ** (-1.5 / 20)


class Sound:
    """`level` is its loudness in LUFS: of the whole for loops and music, of its loudest 0.4 s for the rest."""

    def __init__(self, make, level, loop, quality):
        self.make, self.level, self.loop, self.quality = make, level, loop, quality


def sound(level=-17, loop=False, quality=0, name=None):
    """Puts a function that answers samples into the list."""

    def add(make):
        SOUNDS[name or make.__name__] = Sound(make, level, loop, quality)
        return make

    return add


def _heard(samples):
    """As the ear weighs it, block by block: a transform of any length at once may take minutes."""
    size, before = 1 << 16, 1 << 12
    weight = _weight(np.fft.rfftfreq(size, 1 / RATE))[:, None]
    padded = np.vstack([np.zeros((before, 2)), samples, np.zeros((size, 2))])
    blocks = [
        np.fft.irfft(np.fft.rfft(padded[start : start + size], axis=0) * weight, size, axis=0)[before:]
        for start in range(0, len(samples), size - before)
    ]
    return np.concatenate(blocks)[: len(samples)]


def _weight(f):
    """How the ear weighs a frequency (ITU-R BS.1770)."""
    z = np.exp(-2j * np.pi * f / 48000)
    shelf = (1.53512485958697 - 2.69169618940638 * z + 1.19839281085285 * z**2) / (
        1 - 1.69065929318241 * z + 0.73248077421585 * z**2
    )
    high = (1 - 2 * z + z**2) / (1 - 1.99004745483398 * z + 0.99007225036621 * z**2)
    return shelf * high


def loudness(samples, whole):
    """In LUFS: of the whole, without its pauses, or of the loudest 0.4 seconds."""
    samples = samples if samples.ndim == 2 else np.stack([samples, samples], axis=1)
    window = moments(0.4)
    heard = _heard(np.vstack([samples, np.zeros((max(0, window - len(samples)), 2))]))
    energy = np.concatenate([[0], np.cumsum(np.sum(heard**2, axis=1))])
    starts = np.arange(0, len(heard) - window + 1, window // 4)
    power = (energy[starts + window] - energy[starts]) / window
    if not whole:
        return -0.691 + 10 * np.log10(power.max() + 1e-12)
    power = power[power > 10 ** ((-70 + 0.691) / 10)]
    power = power[power > power.mean() / 10]
    return -0.691 + 10 * np.log10(power.mean() + 1e-12)


def _lowest(values, width):
    """The lowest of each `width` neighbours."""
    done = 1
    while done < width:
        step = min(done, width - done)
        values = np.minimum(values[:-step], values[step:])
        done += step
    return values


def limited(samples, loop):
    """Turns down for a moment what would pass the peak."""
    mono = np.abs(samples).max(axis=1) if samples.ndim == 2 else np.abs(samples)
    if mono.max() <= PEAK:
        return samples
    reach = moments(0.004)
    gain = np.minimum(1, PEAK / np.maximum(mono, 1e-9))
    gain = np.pad(gain, 2 * reach, mode="wrap" if loop else "edge")
    lowest = _lowest(gain, 2 * reach + 1)
    smooth = np.hanning(2 * reach + 3)[1:-1]
    gain = np.convolve(lowest, smooth / smooth.sum(), mode="valid")
    return (samples.T * gain).T


def finished(recipe):
    samples = np.asarray(recipe.make(), float)
    samples = samples - samples.mean(axis=0)
    if not recipe.loop:
        samples = _cut(samples)
    for _ in range(2):  # the limit takes a little of the loudness away
        samples = samples * 10 ** ((recipe.level - loudness(samples, recipe.loop)) / 20)
        samples = limited(samples, recipe.loop)
    return samples


def _cut(samples):
    """Without silence around it, with soft ends."""
    size = np.abs(samples).max(axis=1) if samples.ndim == 2 else np.abs(samples)
    loud = np.flatnonzero(size > size.max() * 0.002)
    samples = samples[max(0, loud[0] - moments(0.001)) : loud[-1]].copy()
    rise, fall = moments(0.001), min(moments(0.06), len(samples) // 4)
    shape = np.ones(len(samples))
    shape[:rise] = np.linspace(0, 1, rise)
    shape[-fall:] = 0.5 + 0.5 * np.cos(np.linspace(0, np.pi, fall))
    return (samples.T * shape).T


def save(name, folder):
    recipe = SOUNDS[name]
    samples = finished(recipe)
    whole = np.clip(np.round(samples * 32767), -32768, 32767).astype("<i2")
    with tempfile.TemporaryDirectory() as work:
        plain, packed = f"{work}/plain.wav", f"{work}/packed.ogg"
        with wave.open(plain, "wb") as file:
            file.setparams((1 if samples.ndim == 1 else 2, 2, RATE, 0, "NONE", ""))
            file.writeframes(whole.tobytes())
        subprocess.run(
            ["oggenc", "-Q", "-q", str(recipe.quality), "-s", "1", "--discard-comments", plain, "-o", packed],
            check=True,
        )
        shutil.copyfile(packed, folder / f"{name}.ogg")


def measured(name, folder):
    """The packed sound as the game will hear it: its figures in one line, and what is wrong with it."""
    recipe, path = SOUNDS[name], folder / f"{name}.ogg"
    raw = subprocess.run(["oggdec", "-Q", "-o", "-", str(path)], check=True, stdout=subprocess.PIPE).stdout
    samples = np.frombuffer(raw[44:], "<i2").reshape(-1, int.from_bytes(raw[22:24], "little")) / 32768
    stereo = samples if samples.shape[1] == 2 else np.repeat(samples, 2, axis=1)
    level, peak, offset = loudness(stereo, recipe.loop), np.abs(samples).max(), np.abs(samples.mean(axis=0)).max()
    faults = []
    if peak > 0.99:
        faults.append("clips")
    if offset > 0.002:
        faults.append(f"is off centre by {offset:.4f}")
    if abs(level - recipe.level) > 2 and peak < 0.7 * PEAK:
        faults.append(f"has {level:.1f} LUFS instead of {recipe.level}")
    steps = np.abs(np.diff(samples, axis=0)).max(axis=1)
    ends = (
        np.abs(samples[0] - samples[-1]).max()
        if recipe.loop
        else max(np.abs(samples[0]).max(), np.abs(samples[-1]).max())
    )
    if ends > max(0.01, 2 * np.quantile(steps, 0.999)):  # more than the sound itself does
        faults.append(f"clicks at its {'seam' if recipe.loop else 'ends'} by {ends:.3f}")
    figures = (
        f"{name:22}{len(samples) / RATE:7.2f} s {level:6.1f} LUFS  peak {20 * np.log10(peak):5.1f} dB"
        f" {path.stat().st_size / 1000:6.0f} kB"
    )
    return figures, faults
