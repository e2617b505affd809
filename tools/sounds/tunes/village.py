"""The village's theme, its winter music and the end of the story."""

from score import Bass, Beat, Chords, Lead, Pad, Second, Section, Tune
from soundfont import Instrument

# Coming home.
VILLAGE = Tune(
    key="D", bar=8, tempo=88,
    sections={
        "A": Section("D | Bm F#m | G | A | D Bm | G | D A | D",
                     "A2 d2 f3 e | d4 A4 | B2 d2 g3 f | e6 z2 | f2 a2 f2 d2 | e3 d B4 | A2 d2 c2 e2 | d6 z2"),
        "B": Section("D | F#m | G | A | Bm | D G | Em A | D",
                     "F3 G A2 d2 | c2 B2 A4 | G3 A B2 g2 | f2 e2 e4 | F3 G A2 d2 | f2 e2 d2 B2 | G2 B2 A2 c2 | d6 z2"),
        "C": Section("Bm | A | G | D | G | D | Em | A7",
                     "d4 f4 | e2 d2 c4 | B4 d4 | A6 z2 | G4 B4 | A4 F4 | E2 F2 G2 B2 | A6 z2"),
    },
    players={
        "flute": Lead(Instrument("flute", 58, 65), graces=0.12, velocity=84),
        "clarinet": Lead(Instrument("clarinet", 74, 60), velocity=78, level=-2),
        "horn": Second(Instrument("horn", 86, 80), velocity=62),
        "marimba": Chords(Instrument("marimba", 50, 50), "4 . 5 . 6 . 5 .", low=45, velocity=54, ring=2),
        "guitar": Chords(Instrument("nylon guitar", 40, 45), "1 3 4 5 4 3 4 5", low=47, velocity=62),
        "harp": Chords(Instrument("harp", 86, 60), "1 2 3 4 5 4 3 2", low=50, velocity=58),
        "strings": Pad(Instrument("slow strings", 64, 80), "1234", low=50),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . . F . . W"),
        "shaker": Beat("shaker", "x.xox...|..xox.x."),
        "drum": Beat("low conga", "X...o.x."),
    },
    plan=[
        "A: flute guitar bass",
        "B: clarinet horn guitar harp bass shaker drum",
        "C: flute harp strings marimba bass",
        "A: flute clarinet horn guitar strings bass shaker drum",
        "B: clarinet guitar harp bass",
    ],
)

# Snow on every roof.
WINTER = Tune(
    key="G", bar=8, tempo=108,
    sections={
        "A": Section("G | C G | Am | D | G | C | Am D | G",
                     "B2 d2 g3 f | e2 d2 d4 | c2 e2 a3 g | f2 e2 d4 | B2 d2 g3 f | e2 f2 g4 | e2 c2 B2 A2 | G6 z2"),
        "B": Section("C | G | Am | D | C | G | Am D | G",
                     "e3 f g2 e2 | d2 c2 B4 | c3 d e2 c2 | B2 A2 A4 | e3 f g2 e2 | d2 e2 d2 B2 | A2 B2 c2 A2 | G6 z2"),
        "C": Section("G | Bm | C | G | Am | C G | Em | D",
                     "G4 B4 | d6 z2 | e4 c4 | B6 z2 | A4 c4 | e4 d4 | B2 A2 G2 B2 | A6 z2"),
    },
    players={
        "bells": Lead(Instrument("glockenspiel", 56, 70), breath=False, velocity=66),
        "celesta": Lead(Instrument("celesta", 50, 65), breath=False, velocity=76),
        "flute": Lead(Instrument("flute", 72, 65), velocity=82, graces=0.15),
        "choir": Lead(Instrument("choir", 64, 90), velocity=64),
        "horn": Second(Instrument("horn", 84, 80), velocity=62),
        "guitar": Chords(Instrument("nylon guitar", 40, 40), "1 . 345 . 2 . 345 .", low=48, velocity=60, ring=2),
        "harp": Chords(Instrument("harp", 86, 60), "1 2 3 4 5 4 3 2", low=50, velocity=58),
        "strings": Pad(Instrument("slow strings", 64, 80), "1234", low=50),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . . F . . W", ring=2.5),
        "sleigh-bells": Beat("sleigh bells", "x.o.x.o."),
    },
    plan=[
        "A: celesta harp bass sleigh-bells",
        "B: flute horn guitar harp bass sleigh-bells",
        "C: choir harp strings bass",
        "A: flute bells horn guitar strings bass sleigh-bells",
        "B: flute celesta guitar bass sleigh-bells",
    ],
)

# The last page is turned.
FAREWELL = Tune(
    key="C", bar=8, tempo=76, transpose=2,  # to the key of the outro's clips
    sections={
        "A": Section("C | Em | F | G | C | F C | Dm G | C",
                     "E3 F G2 c2 | B4 G4 | A3 B c2 e2 | d6 z2 | e3 d c2 G2 | A3 G E4 | F2 A2 G2 B2 | c6 z2"),
        "B": Section("Am | F Dm | G | C Am | F | C | F Dm | G",
                     "c3 d e2 g2 | f2 e2 d4 | B3 c d2 f2 | e2 d2 c4 | A3 B c2 e2 | d2 c2 G4 | A2 c2 d2 e2 | d6 z2"),
    },
    players={
        "piano": Lead(Instrument("piano", 60, 65), breath=False, velocity=66),
        "violin": Lead(Instrument("strings", 52, 80), velocity=74, octave=0),
        "flute": Lead(Instrument("flute", 72, 70), velocity=78),
        "horn": Second(Instrument("horn", 86, 80), velocity=66),
        "harp": Chords(Instrument("harp", 44, 65), "1 3 4 5 6 5 4 3", low=43, velocity=60, ring=6),
        "strings": Pad(Instrument("slow strings", 64, 85), "1234", low=48),
        "bass": Bass(Instrument("acoustic bass", 64, 30), "R . . . . . . .", ring=7),
    },
    plan=[
        "A: piano harp",
        "B: flute horn harp strings bass",
        "A: violin flute horn harp strings bass",
    ],
)

TRACKS = {"Track_map": VILLAGE, "Track_Christmas": WINTER, "Track_9": FAREWELL}
