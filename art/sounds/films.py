"""Music for the short films: a wedding, a degree, a house, a child ... Each ends by itself."""
import numpy as np

from kit.creatures import gull
from kit.finish import sound
from kit.notes import Song, comp, drums, lead
from kit.things import coin, paper, surf, wood
from kit.wave import modes, together, voice
from play import cheer


def film(name):
    return sound(level=-18, name="film_" + name)


def scaled(music):
    return music * 0.5 / np.abs(music).max()


@film("world")
def world():
    """The curtain rises: the first bars of the game's tune."""
    song = Song(112, "F", kit=48, room=0.8)
    song.play(
        "1 6 4 5 1",
        lead("horn", "5:1.5 6:.5 5:1 3 | 1':1.5 7:.5 6:2 | 6:1.5 5:.5 4:1 6 | 5:1 6 7 2' | 1':4", octave=4),
        lead("flute", "-:4 | 3':1.5 2':.5 1':2 | 1':1.5 7:.5 6:1 1' | 7:1 1' 2' 4' | 3':4", octave=4, volume=72),
        comp("strings", "x-------"),
        comp("harp", "13575313"),
        comp("timpani", "1....... | ........ | 1....... | 1.1.1111 | 1-------"),
        drums(crash="x....... | ........ | ........ | ........ | x.......", soft=17),
    )
    return song.render(tail=2.5)


@film("wedding")
def wedding():
    """Bells over the roofs, strings, and everybody throws rice."""
    song = Song(104, "D", kit=48, room=0.9)
    song.play(
        "1 5 6 4 5 1",
        lead("violin", "3':2 5:1 1' | 2':3 7:1 | 1':2 3:1 6 | 6:1 1' 4':2 | 2':1 1' 7 2' | 1':4", octave=4),
        lead("oboe", "1':2 3:1 5 | 7:3 5:1 | 6:2 1:1 3 | 4:1 6 1':2 | 7:1 6 5 7 | 5:4", octave=4, volume=70),
        comp("harp", "13575313"),
        comp("slow_strings", "x-------"),
        comp("cello", "1---3---"),
    )
    bells = [
        (0.6 * i, modes(3, (f, 0.5, 1), (f * 2.0, 0.35, 0.5), (f * 2.4, 0.3, 0.45), (f * 3.0, 0.15, 0.25)))
        for i, f in enumerate((587.3, 493.9, 440, 370) * 2)
    ][:6]
    return together(
        scaled(song.render(tail=2.5)), (10.4, 0.05 * together(*bells)), (11, 0.03 * cheer(np.random.default_rng(1), 3))
    )


@film("graduation")
def graduation():
    """Caps fly."""
    song = Song(112, "G", kit=48, room=0.8)
    song.play(
        "1 4 6 4 5 1",
        lead(
            "trumpet",
            "1:1 1:.5 3 5:2 | 6:1.5 5:.5 4:2 | 3':1.5 2':.5 1':2 | 6:1 1' 4':2 | 2':1 1' 7 2' | 1':4",
            octave=4,
        ),
        comp("horn", "x---x---"),
        comp("tuba", "1---0---"),
        comp("strings", "x-------"),
        drums(snare="x..xx.x. | x..xxxxx", kick="x...x...", soft=17),
        lead(
            "glockenspiel",
            "-:4 | -:4 | 3':1 6' 3' 6' | 4':1 6' 4' 6' | 2':1 5' 2' 5' | 1':.5 3' 5' 1'' 5':2",
            octave=4,
            volume=60,
        ),
    )
    return together(scaled(song.render(tail=2)), (10.5, 0.04 * cheer(np.random.default_rng(2), 3.5)))


@film("masters")
def masters():
    """The same step, a stair higher: strings first, then brass."""
    song = Song(100, "Bb", kit=48, room=0.9)
    song.play(
        "1 3 4 2 5 1",
        lead("cello", "5:2 1':1 3' | 2':2 7 | 1':1.5 7:.5 6:2 | 4:1 6 2':2 | 7:1 1' 2' 4' | 3':4", octave=3),
        lead("horn", "-:4 | -:4 | -:4 | 4:2 6 | 5:2 7 | 1':4", octave=3, volume=84),
        comp("slow_strings", "x-------"),
        comp("harp", "13575313"),
        comp("timpani", "1....... | ........ | 1....... | ........ | 1.1.1111 | 1-------"),
    )
    return song.render(tail=2.5)


@film("baby")
def baby():
    """A music box over a cradle."""
    song = Song(104, "F", beats=3, room=0.7)
    song.play(
        "1 1 4 1 2 5 1 1",
        lead(
            "music_box", "5:1 3' 1' | 5':2 3':1 | 4':1 1' 6 | 3':3 | 2':1 4' 6 | 2':2 7:1 | 1':1 3' 5 | 1':3", octave=4
        ),
        comp("harp", "1.3.4."),
        comp("slow_strings", "x-----", soft=18),
    )
    random = np.random.default_rng(3)
    coo = voice(["a", "gu"], lambda t: 430 + 90 * np.sin(np.pi * t), 2.6, random, 0.7, 0.03)
    laugh = voice(["he", "he", "he"], lambda t: 470 - 60 * t, 6, random, 0.7, 0.06)
    return together(scaled(song.render(tail=2.5)), (5.4, 0.06 * coo), (11, 0.06 * laugh))


@film("pet")
def pet():
    """Small paws on a wooden floor."""
    song = Song(138, "G", swing=0.15, room=0.5)
    song.play(
        "1 4 1 5 1 4 5 1",
        lead(
            "clarinet",
            (
                "5:.5 3 5 1' 5:1 3 | 6:.5 4 6 1' 6:2 | 5:.5 3 5 1' 3':1 1' | 2':1.5 7:.5 5:2 | 5:.5 3 5 1' 5:1 3 |"
                " 6:.5 4 6 1' 4':2 | 2':.5 1' 7 6 5:1 7 | 1':2 5:.5 1':1.5"
            ),
            octave=4,
        ),
        comp("pizzicato", "1.x.0.x."),
        comp("ukulele", "..x...xu"),
        drums(wood="x.xxx.xx", low_wood="..x...x.", soft=9),
    )
    random = np.random.default_rng(4)
    yip = voice(["wa", "wa"], lambda t: 470 - 60 * t, 5.5, random, 0.8, 0.1)
    return together(scaled(song.render(tail=1.2)), (6.7, 0.08 * yip), (13.3, 0.08 * yip))


@film("house")
def house():
    """The key turns, the door opens, the ukulele has moved in already."""
    lock = together(
        *((0.09 * i, coin(0.9 + 0.05 * i, 0.03)) for i in range(4)),
        (0.5, 4 * wood(900, 0.012, 0.6)),
        (0.75, 3 * wood(300, 0.03, 0.5))
    )
    song = Song(120, "C", swing=0.12, room=0.5)
    song.play(
        "1 6 4 5 5 1",
        lead("whistle", "5:1 3' 1':2 | 3':1.5 1':.5 6:2 | 6:1 1' 4':2 | 2':3 5:1 | 7:1 1' 2' 7 | 1':4", octave=4),
        comp("ukulele", "x-xu-uxu"),
        comp("bass", "1--03-1-"),
        comp("glockenspiel", "....3..4", soft=9),
        drums(shaker="oxoxoxox", clap="..o...o.", soft=7),
    )
    return together(0.04 * lock, (1.0, scaled(song.render(tail=1.5))))


@film("pension")
def pension():
    """A deck chair by the sea."""
    random = np.random.default_rng(5)
    song = Song(96, "F", swing=0.15, room=0.7)
    song.play(
        "1 4 1 4 5 1",
        lead("harmonica", "5:2 3':1 1' | 6:3 4:1 | 5:1 6 5:2 | 6:1.5 1':.5 4':2 | 2':1 1' 7 5 | 1':4", octave=4),
        comp("guitar", "1.3.5.3."),
        comp("ukulele", "..x...xu"),
        comp("fretless", "1---3---"),
    )
    sea = together(*((5 * i, surf(random)) for i in range(3)), (3, 0.2 * gull(random)), (11, 0.2 * gull(random)))
    return together(scaled(song.render(tail=2)), 0.05 * sea)


@film("bucket_list")
def bucket_list():
    """A pencil ticks a box, and off we go."""
    random = np.random.default_rng(6)
    tick = together(paper(random, 0.09, 2500, 5000), (0.13, paper(random, 0.2, 2200, 5600)))
    song = Song(132, "D", kit=48, room=0.7)
    song.play(
        "1 4 6 5 1 4 5 1",
        lead(
            "horn",
            (
                "1:1 5 1':2 | 1':1.5 7:.5 6:2 | 6:1 1' 3':2 | 2':3 5:1 | 3':1.5 2':.5 1':2 | 4':1.5 3':.5 1':2 | 2':1"
                " 5 7 2' | 1':4"
            ),
            octave=3,
        ),
        comp("strings", "xuxuxuxu", soft=8),
        comp("marimba", "1.34.543"),
        comp("bass", "1-1-1-0-"),
        drums(tambourine="..x...x.", kick="x...x...", crash="x....... | ........ | ........ | ........", soft=15),
    )
    return together(0.12 * tick, (0.5, scaled(song.render(tail=2))))
