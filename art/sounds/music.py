"""Music that goes round and round: the menus' and each world's."""
from kit.finish import sound
from kit.notes import Song, comp, drums, lead


def loop(name):
    return lambda make: sound(level=-19, loop=True, name=name)(lambda: make().render(loop=True))


# The tune by which one knows the game. The short films quote its first bars.
THEME = """5:1.5 6:.5 5:1 3 | 1':1.5 7:.5 6:2 | 6:1.5 5:.5 4:1 6 | 5:3 -:1 |
           5:1.5 6:.5 5:1 3 | 1':1.5 2':.5 3':2 | 2':1 1' 7 2' | 1':3 -:1"""
THEME_CHORDS = "1 6 4 5 1 6 2:2 5:2 1"
THEME_B = """6:1 6 1':.5 6:1.5 | 5:1 5 7:.5 5:1.5 | 3:1 5 7:.5 5:1.5 | 6:3 -:1 |
             4:1 6 2':1.5 1':.5 | 7:1 5 2':2 | 3':1.5 2':.5 1':2 | 2':1 7 5 -"""
THEME_B_CHORDS = "4 5 3 6 2 5 1 5"


@loop("music_menu")
def music_menu():
    song = Song(tempo=108, key="F", swing=0.12)
    strum = comp("ukulele", "x-xu-uxu", pan=-0.3)
    bass = comp("bass", "1--03-1-")
    soft = drums(shaker="oxoxoxox", rim="..x...x.", soft=6)
    full = drums(shaker="oxoxoxox", kick="x...x...", clap="..o...o.", soft=4)
    bells = comp("glockenspiel", "....1..3 | ....3..4", pan=0.4, soft=9)
    song.play("1 4 1 5", strum, drums(shaker="oxoxoxox", soft=8))
    song.play(THEME_CHORDS, lead("whistle", THEME, octave=5), strum, bass, soft)
    song.play(THEME_CHORDS, lead("clarinet", THEME, octave=4, pan=0.2, harmony=-2), strum, bass, soft, bells)
    song.play(THEME_B_CHORDS, lead("accordion", THEME_B, octave=4, pan=0.25), strum, bass, full)
    song.play(
        THEME_CHORDS, lead("whistle", THEME, octave=5), lead("marimba", THEME, octave=4, volume=66), strum, bass, full
    )
    song.play(
        "6 3 4 1 6 3 2 5",
        comp("marimba", "1.3.5.3. | 5.3.4.3.", pan=0.2),
        comp("pizzicato", "..x...x."),
        bass,
        soft,
        bells,
    )
    song.play(
        THEME_B_CHORDS,
        lead("glockenspiel", THEME_B, octave=5, soft=10),
        lead("guitar", THEME_B, octave=4, volume=66),
        strum,
        bass,
        soft,
    )
    song.play(
        THEME_CHORDS,
        lead("whistle", THEME, octave=5),
        lead("clarinet", THEME, octave=4, volume=66, pan=0.2, harmony=-2),
        strum,
        bass,
        full,
        bells,
    )
    return song.play("1 4 2 5", strum, bass, soft)


@loop("music_classic")
def music_classic():
    """For a whole evening: calm, with room between the tunes, each time on another instrument."""
    one, one_chords = (
        """-:1 5:.5 6 1':1.5 5:.5 | 7:1.5 6:.5 5:2 | -:1 3:.5 5 6:1.5 3:.5 | 4:1.5 5:.5 6:2 |
        -:1 5:.5 6 1':1.5 2':.5 | 2':1.5 1':.5 7:2 | 6:1 5:.5 4 6:2 | 1':1 6 5:2""",
        "1 5 6 4 1 5 4 4:2 5:2",
    )
    two, two_chords = (
        """3':1 1' 6:2 | 7:1 5 3:2 | 6:1 4 1':2 | 5:3 -:1 | 4:1 6 2':2 | 1':1 6 3:2 | 4:1 5 6 1' |
        2':3 -:1""",
        "6 3 4 1 2 6 4 5",
    )
    three, three_chords = (
        """6:1 1':.5 6 4:2 | 7:1 2':.5 7 5:2 | 5:1 1':.5 5 3:2 | 6:1.5 5:.5 3:2 | 4:1 6:.5 1' 6:2 |
        5:1 7:.5 2' 7:2 | 1':3 5:1 | 1':2 -:2""",
        "4 5 1 6 4 5 1 1",
    )
    song = Song(tempo=92, key="G", swing=0.16)
    picks = comp("guitar", "1.3.4.3. | 1.3.5.4.", pan=-0.25)
    bass = comp("bass", "1---3--- | 1---0---")
    brush = drums(shaker="o.xoo.xo", pedal="..o...o.", soft=10)
    groove = drums(shaker="o.xoo.xo", rim="..x...x.", kick="x..o....", soft=9)
    chords = comp("ukulele", "..x-..xu", pan=0.35, soft=12)
    song.play("1 4 1 5", picks, drums(shaker="o.oo", soft=13))
    song.play(one_chords, lead("vibraphone", one, octave=4), picks, bass, brush)
    song.play(one_chords, lead("clarinet", one, octave=4, pan=0.2), picks, bass, groove, chords)
    song.play(two_chords, lead("flute", two, octave=4, pan=0.15), picks, bass, groove, chords)
    song.play("1 4 1 5", picks, comp("marimba", "....3.4. | ..5...3.", pan=0.4), brush)
    song.play(three_chords, lead("accordion", three, octave=4, pan=0.25), bass, groove, chords, picks)
    song.play(one_chords, lead("marimba", one, octave=4), bass, brush, chords)
    song.play(
        "6 4 1 5 6 4 2 5", comp("pizzicato", "1.3.4.3.", pan=0.2), comp("vibraphone", "x-------", soft=16), bass, brush
    )
    song.play(two_chords, lead("whistle", two, octave=4, soft=8), picks, bass, groove)
    song.play(
        one_chords,
        lead("guitar", one, octave=4),
        lead("vibraphone", one, octave=5, volume=66, soft=16),
        picks,
        bass,
        brush,
        chords,
    )
    return song.play("4 4 5 5", picks, comp("vibraphone", "x-------", soft=16), bass, drums(shaker="o.oo", soft=12))


@loop("music_fairytale")
def music_fairytale():
    a, a_chords = """3:2 5:1 | 1':2 7:1 | 6:2 1':1 | 5:3 | 6:2 1':1 | 4:1 5 6 | 4:2 2:1 | 5:3""", "1 1 4 5 6 4 2 5"
    b, b_chords = """1':1 6 4 | 2':1 7 5 | 3':1 7 5 | 1':3 | 6:1 5 4 | 5:1 4 2 | 3:2 2:1 | 1:3""", "4 5 3 6 4 5 1 1"
    song = Song(tempo=116, key="D", beats=3, room=0.7)
    harp, waltz = comp("harp", "135753", pan=-0.2), comp("pizzicato", "1.x.x.", soft=10)
    song.play("1 4 1 5", harp)
    song.play(a_chords, lead("recorder", a), harp)
    song.play(a_chords, lead("flute", a, harmony=-2), harp, waltz, drums(triangle="x.....", soft=15))
    song.play(b_chords, lead("oboe", b, octave=4), waltz, comp("slow_strings", "x-----"))
    song.play(a_chords, lead("celesta", a), lead("recorder", a, volume=66), harp, waltz)
    song.play(b_chords, lead("flute", b), lead("cello", b, octave=3, volume=66), harp, waltz)
    return song.play("1 4 2 5", harp, waltz)


@loop("music_haunted")
def music_haunted():
    a, a_chords = (
        """1:.5 - 3 - 5:1 3 | #4:.5 5 - 3 1:2 | 4:.5 - 6 - 1':1 6 | 7:.5 - 2' - 5:2 |
        1:.5 - 3 - 5:1 3 | 6:.5 - 1' - 3':1 1' | 4:.5 5 6 4 1:1 4 | 5:1 2 7, -""",
        "1 1 4 5 1 6 4 5",
    )
    b, b_chords = (
        """5:3 3:1 | 4:3 6:1 | 5:3 1:1 | 7,:2 2 | 1:3 3:1 | 4:2 6 | 5:1 4 2 7, | 1:3 -:1""",
        "1 4 1 5 6 4 5 1",
    )
    song = Song(tempo=112, key="A", scale="harmonic", swing=0.14, room=0.8)
    creep = comp("pizzicato", "1..x0..x")
    bones = drums(wood="..x..x.x", low_wood="x...x...", soft=11)
    song.play("1 1 4 5", creep, bones)
    song.play(a_chords, lead("bassoon", a, octave=3), creep, bones)
    song.play(a_chords, lead("xylophone", a, octave=4), lead("bassoon", a, octave=3, volume=66), creep, bones)
    song.play(b_chords, lead("clarinet", b, octave=4), comp("celesta", "1.3.4.3.", pan=0.3, soft=5), creep)
    song.play(a_chords, lead("celesta", a, octave=4), comp("tuba", "1...0..."), creep, bones)
    return song.play("6 4 1 5", creep, comp("voices", "x-------", soft=20), bones)


@loop("music_frozen")
def music_frozen():
    a, a_chords = (
        """5:.5 3 1' 5 3':1 1' | 2':1.5 7:.5 5:2 | 6:.5 3 1' 6 3':1 1' | 7:1.5 5:.5 3:2 |
        4:.5 6 1' 6 4':1 1' | 3':1.5 1':.5 5:2 | 6:1 1' 6 4 | 5:3 -:1""",
        "1 5 6 3 4 1 4 5",
    )
    b, b_chords = """1':2 3' | 1':3 6:1 | 5:2 1' | 2':3 7:1 | 1':2 6 | 4:2 6 | 7:2 2' | 5:3 -:1""", "6 4 1 5 6 4 5 5"
    song = Song(tempo=96, key="C", room=0.8)
    snow, sleigh = comp("harp", "1.3.5.4.", pan=-0.3), drums(jingle="x.o.x.o.", soft=14)
    song.play("1 4", snow)
    song.play(a_chords, lead("music_box", a, octave=4), snow)
    song.play(b_chords, lead("flute", b, octave=4), snow, sleigh, comp("slow_strings", "x-------", soft=10))
    song.play(a_chords, lead("celesta", a, octave=4), snow, sleigh, comp("bass", "1---3---"))
    return song.play("4 1 4 5", snow, comp("glockenspiel", "..4...3.", soft=10), sleigh)


@loop("music_giants")
def music_giants():
    a, a_chords = (
        """1:.5 - 3 4 5:1 4:.5 3 | 1:1 7,:.5 1:1.5 -:1 | 4:.5 - 4 5 6:1 4 | 5:1 3:.5 1:1.5 -:1 |
        1':1 5:.5 4 3:1 1 | 2:1 4:.5 2 7,:1 2 | 4:1 6:.5 5 4:1 1 | 1:2 -:2""",
        "1 1 4 1 1 7 4 1",
    )
    b, b_chords = (
        """6:2 4:1 6 | 5:3 -:1 | 4:2 2:1 4 | 3:3 -:1 | 6:2 1':1 6 | 5:2 3 | 4:1 2 7, 2 | 1:3 -:1""",
        "4 1 7 1 4 1 7 1",
    )
    song = Song(tempo=100, key="D", scale="dorian", room=0.6)
    steps = comp("tuba", "1..1..0.", soft=6)
    logs = comp("marimba", "1.34.31. | 1.43.34.", pan=-0.2)
    skins = drums(low_conga="x..x..x.", conga="..x..x.x", low_wood="x.......", maracas="oooooooo", soft=8)
    song.play("1 1 4 1", steps, skins)
    song.play(a_chords, lead("ocarina", a, octave=4), logs, steps, skins)
    song.play(b_chords, lead("bassoon", b, octave=3), logs, skins)
    song.play(a_chords, lead("kalimba", a, octave=4), lead("ocarina", a, octave=4, volume=66), logs, steps, skins)
    return song.play("4 1 7 1", logs, steps, skins)


@loop("music_shores")
def music_shores():
    a, a_chords = (
        """5:.5 3 5 1':1 5:.5 3 5 | 6:.5 4 6 1':1 6:1.5 | 7:.5 5 7 2':1 7:.5 5 7 | 1':1.5 5:.5 3:1 - |
        5:.5 3 5 1':1 3':1.5 | 1':.5 6 4 6:1 1':1.5 | 2':.5 1' 7 5:1 7:1.5 | 1':2 -:2""",
        "1 4 5 1 1 4 5 1",
    )
    b, b_chords = (
        """6:1 1':.5 6:1.5 4:1 | 5:1 1':.5 5:1.5 3:1 | 5:1 7:.5 2':1.5 7:1 | 1':3 -:1 |
        6:1 1':.5 4':1.5 1':1 | 3':1 1':.5 5:1.5 3:1 | 4:1 6:.5 2':1.5 6:1 | 5:2 7:1 -""",
        "4 1 5 1 4 1 2 5",
    )
    song = Song(tempo=108, key="F", room=0.5)
    strum, bass = comp("ukulele", ".x.u.x.u", pan=-0.3), comp("fretless", "1..3..4.")
    beach = drums(shaker="xoxoxoxo", conga="..x..x..", low_conga="......xx", kick="x...x...", soft=8)
    song.play("1 4 5 1", strum, beach)
    song.play(a_chords, lead("steel_drum", a, octave=4), strum, bass, beach)
    song.play(b_chords, lead("harmonica", b, octave=4), strum, bass, beach)
    song.play(a_chords, lead("steel_drum", a, octave=4, harmony=-2), strum, bass, beach)
    return song.play("4 1 2 5", strum, bass, beach, comp("marimba", "3.4.3.1.", pan=0.3))


@loop("music_moon")
def music_moon():
    a, a_chords = (
        """5:1.5 7:.5 3':2 | 2':1.5 1':.5 6:2 | 5:1.5 7:.5 1':2 | 4:1 6 2':2 | 3':1.5 1':.5 6:2 | 6:1 4 2:2 |
        3:1.5 5:.5 1':2 | 2':3 -:1""",
        "1 2 1 2 6 2 1 2",
    )
    b, b_chords = (
        """1':2 3' | 2':3 7:1 | 5:2 1' | 6:3 -:1 | 3':2 1' | 2':2 7 | 6:1 4 6 2' | 2':3 -:1""",
        "6 5 1 2 6 5 2 2",
    )
    song = Song(tempo=88, key="G", scale="lydian", kit=25, room=0.9)
    pad, bass = comp("warm_pad", "x-------"), comp("synth_bass", "1.1...3.", soft=14)
    stars, beat = comp("crystal", "1.4.3.5.", pan=0.35, soft=7), drums(
        kick="x...x...", rim="..x..x..", hat="oooooooo", soft=28
    )
    song.play("1 2", pad, stars)
    song.play(a_chords, lead("vibraphone", a, octave=4), pad, bass, beat)
    song.play(b_chords, lead("sine", b, octave=4), pad, stars, bass)
    song.play(a_chords, lead("rhodes", a, octave=4), pad, bass, beat, stars)
    return song.play("6 5 2 2", pad, stars)


@loop("music_sweet")
def music_sweet():
    a, a_chords = """3:1 5 1' | 3':2 1':1 | 2':1 7 5 | 5:3 | 2:1 5 7 | 2':2 7:1 | 1':1 5 3 | 1:3""", "1 1 5 5 5 5 1 1"
    b, b_chords = """6:1 4 6 | 1':2 6:1 | 5:1 3 5 | 1':3 | 7:1 5 7 | 2':1 1' 7 | 1':2 5:1 | 1':3""", "4 4 1 1 5 5 1 1"
    song = Song(tempo=148, key="G", beats=3, room=0.5)
    waltz = comp("accordion", ".xx", pan=-0.3, soft=6)
    oom, fair = comp("tuba", "1.. | 0.."), drums(triangle="..x", rim=".oo", soft=13)
    song.play("1 1 5 1", waltz, oom, fair)
    song.play(a_chords, lead("music_box", a), waltz, oom)
    song.play(a_chords, lead("piccolo", a), lead("clarinet", a, octave=4, volume=66), waltz, oom, fair)
    song.play(b_chords, lead("xylophone", b, octave=4), waltz, oom, fair)
    song.play(b_chords, lead("accordion", b, octave=4, harmony=-2), oom, fair)
    song.play(
        a_chords, lead("glockenspiel", a), lead("clarinet", a, octave=4, volume=66, harmony=-2), waltz, oom, fair
    )
    return song.play("4 4 1 1 5 5 1 5", waltz, oom, comp("pizzicato", "345"))


@loop("music_sunken")
def music_sunken():
    a, a_chords = """5:2 3' | 7:3 5:1 | 1':2 6 | 5:3 -:1 | 4:2 6 | 1':3 6:1 | 6:1 5 4 6 | 5:3 -:1""", "1 3 4 1 2 6 4 5"
    b, b_chords = (
        """3':2 1' | 6:3 1':1 | 5:2 3' | 2':3 -:1 | 1':2 3' | 4':2 1' | 2':2 7 | 5:3 -:1""",
        "6 4 1 5 6 4 5 5",
    )
    song = Song(tempo=76, key="D", room=1.0)
    waves, deep = comp("harp", "13457543", pan=-0.2), comp("choir", "x-------", soft=20)
    song.play(a_chords, lead("vibraphone", a, octave=4), waves, comp("fretless", "1---3---"))
    song.play(b_chords, lead("ocarina", b, octave=4), waves, deep)
    return song.play(
        a_chords,
        lead("celesta", a, octave=4),
        waves,
        deep,
        comp("fretless", "1---3---"),
        drums(triangle="x.......", shaker="..o...o.", soft=15),
    )


@loop("music_golden")
def music_golden():
    a, a_chords = (
        """1:1.5 3:.5 5:2 | 4:1.5 2:.5 7,:2 | 1':1.5 6:.5 3:2 | 2:1.5 4:.5 7:2 | 5:1.5 3:.5 1':2 | 7:1 4 2 4 |
        3:1 1 6, 1 | 5:3 -:1""",
        "1 7 6 7 1 7 6 5",
    )
    b, b_chords = (
        """4:1 6 1':2 | 5:1 3 1:2 | 4:1 6 1':2 | 3':1 1' 5:2 | 6:1 1' 3':2 | 2':1 7 4:2 | 1':3 5:1 | 1':2 -:2""",
        "4 1 4 1 6 7 1 1",
    )
    song = Song(tempo=104, key="E", scale="minor", room=0.7)
    strings, bass = comp("guitar", "1.34.43.", pan=-0.25), comp("bass", "1..1..3.")
    hands = drums(bongo="x.ox.ox.", low_bongo="...x...x", maracas="oooooooo", surdo="x.......", soft=8)
    song.play("1 7 6 7", strings, hands)
    song.play(a_chords, lead("panflute", a, octave=4), strings, bass, hands)
    song.play(b_chords, lead("kalimba", b, octave=4), strings, bass, hands)
    return song.play(
        a_chords, lead("panflute", a, octave=4), lead("kalimba", a, octave=5, volume=66), strings, bass, hands
    )


@loop("music_heroes")
def music_heroes():
    a, a_chords = (
        """1:1.5 1:.5 5:2 | 4:1 2 7,:2 | 1:1.5 4:.5 6:2 | 5:3 3:1 | 5:1.5 5:.5 1':2 | 7:1 4 2':2 | 1':1 6 4:2 |
        5:3 -:1""",
        "1 7 4 1 1 7 4 5M",
    )
    b, b_chords = (
        """1':2 3' | 1':2 6 | 5:2 3 | 2:3 -:1 | 3':1.5 2':.5 1':2 | 6:1 1' 4':2 | 4':1 2' 7:2 | 1':3 -:1""",
        "6 4 1 5M 6 4 7 1",
    )
    song = Song(tempo=116, key="C", scale="mixolydian", kit=48, room=0.6)
    march = comp("pizzicato", "1.x.0.x.")
    parade = drums(snare="x.ooxoo. | x.oox.xx", kick="x...x...", soft=15)
    song.play("1 7 4 1", march, parade)
    song.play(a_chords, lead("horn", a, octave=4), march, parade)
    song.play(b_chords, lead("clarinet", b, octave=4), march, comp("strings", "x-------", soft=12))
    song.play(
        a_chords,
        lead("trumpet", a, octave=4),
        lead("horn", a, octave=3, volume=66),
        march,
        parade,
        comp("tuba", "1...0..."),
    )
    return song.play("6 4 7 1", march, parade, comp("glockenspiel", "1.3.4.3.", soft=10))
