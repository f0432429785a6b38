"""Music as text: melodies in steps of the scale, chords, and patterns that follow the chords.

    song = Song(tempo=100, key="F")
    song.play("1 4 5 1",
              lead("flute", "5:1 3 1 3 | 6 4:3 | 7,:1 2 5:2 | 3:4"),
              comp("ukulele", "x.xuxuxu"),
              comp("bass", "1.--3.--"),
              drums(shaker="xoxoxoxo"))

Melody: a step of the scale, "'" an octave up, "," down, "#" and "b" before it; ":2" is its length in beats, which
stays until it changes; "-" rests. Every "|" must stand at the end of a bar, and a long note must not rub against its
chord: both are errors.

Chords stand on a step, one a bar or ":2" for so many beats; M, m and 7 change them.

Patterns divide a bar evenly: x strums (X loud, o soft, u the upper notes), 1 to 9 are single notes of the chord from
its root upwards, 0 the one below, "-" holds on, "." is silent.
"""
import random
import re
import struct
import subprocess
import tempfile

import numpy as np

from .wave import RATE, fold, line, moments

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"

SCALES = {
    "major": (0, 2, 4, 5, 7, 9, 11),
    "minor": (0, 2, 3, 5, 7, 8, 10),
    "harmonic": (0, 2, 3, 5, 7, 8, 11),
    "dorian": (0, 2, 3, 5, 7, 9, 10),
    "mixolydian": (0, 2, 4, 5, 7, 9, 10),
    "lydian": (0, 2, 4, 6, 7, 9, 11),
}
KEYS = {name: i for i, name in enumerate("C Db D Eb E F Gb G Ab A Bb B".split())}

# fmt: off
# Bank, program, the lowest note of its strums and patterns, and the decibels that make all equally loud.
INSTRUMENTS = {
    "piano": (0, 0, 55, 2), "rhodes": (0, 4, 55, -2), "harpsichord": (0, 6, 55, 0), "celesta": (0, 8, 67, 0),
    "glockenspiel": (0, 9, 72, 1), "music_box": (0, 10, 67, 0), "vibraphone": (0, 11, 60, 6),
    "marimba": (0, 12, 55, 1), "xylophone": (0, 13, 67, 9), "bells": (0, 14, 60, -1), "church_bell": (8, 14, 48, -5),
    "dulcimer": (0, 15, 60, 6), "organ": (0, 19, 55, -2), "reed_organ": (0, 20, 55, -1), "accordion": (8, 21, 57, 0),
    "harmonica": (0, 22, 60, 1), "guitar": (0, 24, 52, 1), "ukulele": (8, 24, 60, 1), "steel_guitar": (0, 25, 52, 0),
    "muted_guitar": (0, 28, 52, 3), "mandolin": (16, 25, 62, 2), "banjo": (0, 105, 57, 2), "bass": (0, 32, 31, 0),
    "fretless": (0, 35, 31, -2), "violin": (0, 40, 62, -2), "cello": (0, 42, 45, 0), "pizzicato": (0, 45, 55, 1),
    "harp": (0, 46, 48, 0), "timpani": (0, 47, 41, 4), "strings": (0, 48, 55, -3), "slow_strings": (0, 49, 55, -5),
    "choir": (0, 52, 57, -3), "voices": (0, 53, 57, -5), "trumpet": (0, 56, 60, 0), "trombone": (0, 57, 48, -4),
    "tuba": (0, 58, 34, -2), "muted_trumpet": (0, 59, 60, -1), "horn": (0, 60, 52, -1), "brass": (0, 61, 55, -2),
    "oboe": (0, 68, 62, -2), "bassoon": (0, 70, 43, -2), "clarinet": (0, 71, 55, -6), "piccolo": (0, 72, 74, -3),
    "flute": (0, 73, 67, -4), "recorder": (0, 74, 67, -4), "panflute": (0, 75, 62, -2), "bottle": (0, 76, 60, -3),
    "whistle": (0, 78, 72, -5), "ocarina": (0, 79, 67, -3), "warm_pad": (0, 89, 55, -2), "glass_pad": (0, 92, 55, -2),
    "halo": (0, 94, 55, -1), "crystal": (0, 98, 60, 3), "synth_bass": (0, 38, 31, 1), "kalimba": (0, 108, 60, 4),
    "koto": (0, 107, 55, 3), "sitar": (0, 104, 55, 2), "steel_drum": (0, 114, 60, 2), "tinkle": (0, 112, 72, 3),
    "woodblock": (0, 115, 60, 8), "taiko": (0, 116, 45, 2), "tom": (0, 117, 45, 1), "sine": (8, 80, 60, -9),
}

DRUMS = {
    "kick": 36, "rim": 37, "snare": 38, "clap": 39, "hat": 42, "pedal": 44, "open": 46, "crash": 49, "ride": 51,
    "tambourine": 54, "cowbell": 56, "bongo": 60, "low_bongo": 61, "conga": 63, "low_conga": 64, "agogo": 67,
    "low_agogo": 68, "cabasa": 69, "maracas": 70, "guiro": 73, "claves": 75, "wood": 76, "low_wood": 77,
    "triangle": 81, "dull_triangle": 80, "shaker": 82, "jingle": 83, "castanets": 85, "surdo": 87,
}
# fmt: on
VELOCITY = {"x": 84, "X": 104, "o": 58, "u": 66}


class Song:
    def __init__(self, tempo, key="C", scale="major", beats=4, swing=0.0, kit=40, room=0.5, seed=1):
        self.tempo, self.beats, self.swing, self.kit, self.room = tempo, beats, swing, kit, room
        self.key, self.scale = KEYS[key], SCALES[scale]
        self.length = 0  # in beats
        self.notes = []  # (channel key, beat, beats, pitch, velocity)
        self.random = random.Random(seed)

    def play(self, chords, *parts):
        """The next section: as long as its chords."""
        spans = self._chords(chords)
        length = sum(span[1] for span in spans)
        for part in parts:
            part(self, spans, length)
        self.length += length
        return self

    def step(self, step, octave):
        """The pitch of a step of the scale, 0 being the tonic of the octave."""
        return 12 * (octave + 1) + self.key + 12 * (step // 7) + self.scale[step % 7]

    def add(self, channel, beat, beats, pitch, velocity):
        at = self.length + beat
        if self.swing and abs(at % 1 - 0.5) < 0.01:
            at += self.swing / 2
        at = max(0, at + self.random.uniform(-0.008, 0.008) * self.tempo / 60)
        velocity = int(min(127, max(1, velocity + self.random.uniform(-5, 5))))
        self.notes.append((channel, at, beats, pitch, velocity))

    def _chords(self, text):
        spans, at = [], 0
        for word in text.split():
            step, kind, beats = re.fullmatch(r"([1-7])([Mm]?7?)(?::([\d.]+))?", word).groups()
            beats = float(beats or self.beats)
            tones = [self.step(int(step) - 1 + third, 0) % 12 for third in (0, 2, 4, 6)[: 4 if "7" in kind else 3]]
            if kind[:1] in ("M", "m"):
                tones[1] = (tones[0] + (4 if kind[0] == "M" else 3)) % 12
                tones[2] = (tones[0] + 7) % 12
            spans.append((at, beats, tones))
            at += beats
        return spans

    def seconds(self):
        return self.length * 60 / self.tempo

    def render(self, loop=False, tail=3.0):
        """The sound, left and right. A loop's last notes ring on over its beginning."""
        with tempfile.TemporaryDirectory() as folder:
            with open(folder + "/song.mid", "wb") as file:
                file.write(self._midi(tail))
            subprocess.run(
                [
                    "fluidsynth",
                    "-q",
                    "-n",
                    "-i",
                    "-r",
                    str(RATE),
                    "-g",
                    "0.5",
                    "-C",
                    "0",
                    "-T",
                    "raw",
                    "-O",
                    "float",
                    "-o",
                    "synth.reverb.active=1",
                    "-o",
                    f"synth.reverb.room-size={self.room}",
                    "-o",
                    "synth.reverb.level=0.5",
                    "-o",
                    "synth.reverb.damp=0.4",
                    "-o",
                    "synth.reverb.width=0.8",
                    "-o",
                    "synth.dynamic-sample-loading=1",
                    "-o",
                    "synth.polyphony=512",
                    "-F",
                    folder + "/song.raw",
                    FONT,
                    folder + "/song.mid",
                ],
                check=True,
                stdout=subprocess.DEVNULL,
                timeout=600,
            )
            sound = np.fromfile(folder + "/song.raw", np.float32).reshape(-1, 2).astype(float)
        if loop:
            return fold(sound, moments(self.seconds()))
        sound = sound[: moments(self.seconds() + tail)]
        return (
            sound.T * line(len(sound) / RATE, (0, 1), (1 - 0.8 * tail / (self.seconds() + tail), 1), (1, 0)) ** 1.5
        ).T

    def _midi(self, tail):
        ticks = 480
        channels = {}
        events = []
        for channel, at, beats, pitch, velocity in self.notes:
            number = channels.get(channel)
            if number is None:
                number = (
                    9
                    if channel[0] == "drums"
                    else [n for n in range(16) if n != 9][sum(key[0] != "drums" for key in channels)]
                )
                channels[channel] = number
                events += self._set_up(number, *channel)
            start = round(at * ticks)
            events.append((start, 2, bytes((0x90 | number, pitch, velocity))))
            events.append((start + max(1, round(beats * ticks)), 1, bytes((0x80 | number, pitch, 0))))
        end = max([round((self.length + tail * self.tempo / 60) * ticks)] + [event[0] for event in events])
        events.append((end, 3, b"\xff\x2f\x00"))
        track, last = b"\x00\xff\x51\x03" + struct.pack(">I", round(60e6 / self.tempo))[1:], 0
        for at, _, event in sorted(events, key=lambda event: event[:2]):
            track += _variable(at - last) + event
            last = at
        return b"MThd" + struct.pack(">IHHH", 6, 0, 1, ticks) + b"MTrk" + struct.pack(">I", len(track)) + track

    def _set_up(self, number, instrument, volume, pan, echo):
        bank, program, _, trim = (0, self.kit, 0, 0) if instrument == "drums" else INSTRUMENTS[instrument]
        if instrument != "drums":  # which are quieter by themselves
            volume = min(127, round(0.75 * volume * 10 ** (trim / 40)))
        controls = ((0, bank), (7, volume), (10, 64 + round(pan * 63)), (91, echo))
        return [(0, 0, bytes((0xB0 | number, control, value))) for control, value in controls] + [
            (0, 0, bytes((0xC0 | number, program)))
        ]


def _variable(number):
    text = bytes((number & 127,))
    while number := number >> 7:
        text = bytes((number & 127 | 128,)) + text
    return text


def lead(instrument, text, octave=5, volume=96, pan=0.0, echo=50, harmony=None, soft=0):
    """A melody. `harmony` adds a second voice so many steps away."""

    def play(song, chords, length):
        at, beats = 0.0, 1.0
        for word in text.split():
            if word == "|":
                if abs(at % song.beats) > 0.01 and abs(at % song.beats - song.beats) > 0.01:
                    raise ValueError(f"a bar of {instrument} ends at beat {at}: {text}")
                continue
            accidental, step, octaves, new = re.fullmatch(r"([#b]?)([1-7]|-)([',]*)(?::([\d.]+))?", word).groups()
            beats = float(new or beats)
            if step != "-":
                number = int(step) - 1 + 7 * (octaves.count("'") - octaves.count(","))
                shift = {"#": 1, "b": -1, "": 0}[accidental]
                velocity = 88 - soft + (8 if at % song.beats == 0 else 0)
                channel = (instrument, volume, pan, echo)
                pitch = song.step(number, octave) + shift
                if beats >= 1.5 and _rubs(pitch, at, chords):
                    raise ValueError(f"{instrument} rubs against the chord at beat {at}: {text}")
                song.add(channel, at, beats * 0.95, pitch, velocity)
                if harmony:
                    song.add(channel, at, beats * 0.95, song.step(number + harmony, octave) + shift, velocity - 18)
            at += beats
        if abs(at - length) > 0.01:
            raise ValueError(f"{instrument} plays {at} beats of {length}: {text}")

    return play


def _rubs(pitch, at, chords):
    """A long note half a step from a note of the chord that isn't in the chord itself."""
    tones = next(span[2] for span in reversed(chords) if span[0] <= at + 0.001)
    return pitch % 12 not in tones and any((pitch + side) % 12 in tones for side in (-1, 1))


def comp(instrument, pattern, volume=None, pan=0.0, echo=40, low=None, soft=0):
    """An accompaniment that follows the chords. "|" parts patterns of several bars."""
    volume = volume or (84 if INSTRUMENTS[instrument][2] < 45 else 72)
    bars = [bar.replace(" ", "") for bar in pattern.split("|")]

    def play(song, chords, length):
        lowest = low or INSTRUMENTS[instrument][2]
        steps = [
            (bar * song.beats + i * song.beats / len(text), song.beats / len(text), sign)
            for bar in range(round(length / song.beats + 0.49))
            for text in (bars[bar % len(bars)],)
            for i, sign in enumerate(text)
        ]
        for index, (at, beats, sign) in enumerate(steps):
            if sign in ".-" or at >= length:
                continue
            for later in steps[index + 1 :]:
                if later[2] != "-":
                    break
                beats += later[1]
            _, _, tones = next(span for span in reversed(chords) if span[0] <= at + 0.001)
            if sign.isdigit():
                root = lowest + (tones[0] - lowest) % 12
                turn, tone = divmod(int(sign) - 1, len(tones))
                pitches = [root + 12 * turn + (tones[tone] - tones[0]) % 12]
                velocity = 100  # one note has to hold its own against strums
            else:
                pitches = [pitch for pitch in range(lowest, lowest + 15) if pitch % 12 in tones]
                velocity = VELOCITY[sign]
                if sign == "u":
                    pitches = pitches[-3:][::-1]
            channel = (instrument, volume, pan, echo)
            for i, pitch in enumerate(pitches):
                song.add(channel, at + i * 0.014 * song.tempo / 60, beats * 0.95, pitch, velocity - soft)

    return play


def drums(volume=80, echo=30, soft=0, **patterns):
    def play(song, chords, length):
        for name, pattern in patterns.items():
            bars = [bar.replace(" ", "") for bar in pattern.split("|")]
            for bar in range(round(length / song.beats)):
                text = bars[bar % len(bars)]
                for i, sign in enumerate(text):
                    if sign not in ".-":
                        at = (bar + i / len(text)) * song.beats
                        song.add(("drums", volume, 0.0, echo), at, 0.2, DRUMS[name], VELOCITY[sign] - soft)

    return play
