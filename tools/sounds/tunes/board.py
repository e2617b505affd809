"""The music of the levels: unhurried, each track with a mood of its own.

Half of all matches sound a C, the others D, E, G or A. The keys are those that clash least with these notes: B and C sharp
stay rare and short. A track plays for minutes: no section returns before 50 seconds have passed, and the last one is as
thin as the first, so that the track loops without a break.
"""

from score import Bass, Beat, Chords, Lead, Pad, Second, Section, Tune
from soundfont import Instrument

# A bright morning among apple trees.
ORCHARD = Tune(
    key="G", bar=8, tempo=104, transpose=-2,
    sections={
        "A": Section("G | C G | C | D | G | Am Em | Am D | G",
                     "D2 G2 B3 A | G2 E2 D4 | E2 G2 c3 B | A6 z2 | D2 G2 B3 d | c2 B2 A2 G2 | E2 A2 G2 F2 | G6 z2"),
        "B": Section("G | Am | Em | D | G | D Bm | Am D | G",
                     "d3 e d2 B2 | c3 d c2 A2 | B3 c B2 G2 | A2 B2 A4 | "
                     "d3 e d2 g2 | f2 e2 d2 B2 | c2 B2 A2 F2 | G6 z2"),
        "C": Section("Em | Am | Em | D | C | Am | Em | D",
                     "B4 d4 | c2 B2 A4 | G4 B4 | A6 z2 | G4 E4 | A4 c4 | B2 A2 G2 E2 | D6 z2"),
    },
    players={
        "fiddle": Lead(Instrument("fiddle", 56, 60), velocity=76, graces=0.2),
        "whistle": Lead(Instrument("whistle", 76, 65), velocity=70, level=-2),
        "low-fiddle": Second(Instrument("violin", 86, 60), velocity=60),
        "guitar": Chords(Instrument("steel guitar", 40, 40), "1 . 3 . 4 . 3 5", low=45, velocity=58, ring=2.5),
        "plucks": Chords(Instrument("pizzicato", 88, 50), ". . 23 . . . 23 .", low=50, velocity=62, ring=1),
        "accordion": Pad(Instrument("accordion", 70, 60), "12", low=50, velocity=46),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . . . . F . | R . . . F . . ."),
        "tambourine": Beat("tambourine", "....x...|....x.o."),
        "drum": Beat("low bongo", "x..x..o.|x..x...."),
    },
    plan=[
        "A: fiddle guitar bass",
        "B: whistle plucks guitar bass drum",
        "C: fiddle accordion plucks bass tambourine",
        "A: fiddle low-fiddle plucks guitar bass drum",
        "B: whistle fiddle accordion guitar bass tambourine",
        "C: whistle guitar bass",
    ],
)

# Slow water under willows.
RIVER = Tune(
    key="C", bar=6, tempo=108,
    sections={
        "A": Section("Dm | Dm | C | Am | Dm | F | C | Dm",
                     "D2 F A2 G | F2 E D3 | E2 G c2 B | A5 z | d2 c A2 G | F2 G A2 F | E2 F G2 E | D5 z"),
        "B": Section("Dm | F | C | Am | Dm | G | F C | Dm",
                     "A2 d f2 e | d2 c A3 | G2 c e2 d | c2 B A3 | F2 A d2 c | B2 G D3 | A2 G F2 E | D5 z"),
        "C": Section("F | F | G | Gsus | F | Dm | C | Am",
                     "c3 A3 | c2 d c3 | d3 B3 | d2 e d3 | c3 A2 G | F2 G A3 | G3 E3 | A5 z"),
        "D": Section("Am | F | C | Dm | Am | F | C | Dm",
                     "e3 c2 A | A2 c f3 | e2 g e2 c | d5 z | e3 c2 d | A2 F A2 c | c2 A G2 E | D5 z"),
    },
    players={
        "recorder": Lead(Instrument("recorder", 72, 70), velocity=80, graces=0.2),
        "kalimba": Lead(Instrument("kalimba", 46, 60), octave=0, breath=False),
        "cello": Second(Instrument("cello", 84, 60), velocity=66, octave=-1),
        "harp": Chords(Instrument("harp", 44, 60), "1 3 4 5 4 3", low=45, velocity=68),
        "strings": Pad(Instrument("slow strings", 64, 80), "123", low=53),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . F . .", ring=3),
        "drum": Beat("low conga", "X..o.o"),
        "shaker": Beat("cabasa", "x.ox..|..ox.o"),
    },
    plan=[
        "A: recorder harp bass",
        "B: recorder cello harp bass drum",
        "C: kalimba strings harp bass shaker",
        "D: recorder cello harp bass drum",
        "A: kalimba recorder strings harp bass shaker",
        "B: recorder cello strings harp bass drum",
        "C: kalimba cello harp bass shaker",
        "D: recorder harp bass",
    ],
)

# Squirrels on a garden wall.
GARDEN_WALL = Tune(
    key="C", bar=8, tempo=106, swing=0.2,
    sections={
        "A": Section("C | F | G | C | C | F C | Dm G7 | C",
                     "G E z G c2 G2 | A F z A c4 | B G z B d2 B2 | c2 e c G4 | "
                     "G E z G c2 e2 | d c A c G2 E2 | F2 A G F2 D2 | C6 z2"),
        "B": Section("Am | C | Am | G | Dm G | C Am | F G | C",
                     "e3 d c2 A2 | G2 A2 c4 | e3 d c2 d2 | e2 d2 d4 | f3 e d2 B2 | c2 B2 A2 G2 | A2 c2 B2 d2 | c6 z2"),
        "C": Section("C | Am | F | F C | C | Am | Dm G | Gsus",
                     "E2 z2 G2 z2 | A2 G2 E4 | F2 z2 A2 z2 | c2 A2 G4 | E2 z2 G2 z2 | c2 d2 e4 | d2 c2 A2 B2 | G6 z2"),
    },
    players={
        "marimba": Lead(Instrument("marimba", 54, 45), breath=False),
        "clarinet": Lead(Instrument("clarinet", 76, 50), velocity=78, graces=0.2, level=-2),
        "pizzicato": Lead(Instrument("pizzicato", 84, 50), breath=False),
        "low-pizzicato": Second(Instrument("pizzicato", 90, 50), breath=False, velocity=76),
        "guitar": Chords(Instrument("nylon guitar", 38, 35), ". . 234 . . . 234 .", low=52, velocity=62, ring=1.4),
        "vibraphone": Chords(Instrument("vibraphone", 44, 60), "3 . . 4 . . 5 .", low=46, velocity=58, ring=3),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . . F . . W", ring=1.8),
        "block": Beat("low block", "..x...x."),
        "shaker": Beat("shaker", "x.xox...|..xox.x."),
    },
    plan=[
        "A: marimba guitar bass",
        "B: clarinet guitar bass shaker vibraphone",
        "C: pizzicato vibraphone bass block",
        "A: marimba low-pizzicato guitar bass shaker block",
        "B: clarinet marimba guitar bass vibraphone",
        "C: pizzicato guitar vibraphone bass",
    ],
)

# Old trees, old stories.
OLD_FOREST = Tune(
    key="C", bar=6, tempo=94, transpose=-7,
    sections={
        "A": Section("Am | C | F | Em | Dm | Am | G | Am",
                     "E2 A2 c2 | e4 d2 | c2 B2 A2 | G4 E2 | F2 A2 d2 | c4 B2 | A2 B2 G2 | A5 z"),
        "B": Section("C | G | Am | G | G | C | G | Em",
                     "c2 e2 g2 | g4 d2 | e2 d2 c2 | d5 z | B2 d2 g2 | g4 e2 | d2 c2 B2 | e5 z"),
        "C": Section("Am | C | Am | F | Dm | G | Em | G",
                     "A4 B2 | c4 d2 | e4 c2 | A5 z | f4 e2 | d4 c2 | B4 A2 | G4 z2"),
        "D": Section("Am | Em | F | C | Dm | Am | Dm | G",
                     "A2 B2 c2 | B4 G2 | A2 c2 f2 | e5 z | d2 f2 a2 | e4 c2 | d2 c2 A2 | G5 z"),
    },
    players={
        "oboe": Lead(Instrument("oboe", 72, 70), velocity=76, level=-2),
        "clarinet": Lead(Instrument("clarinet", 76, 70), velocity=78, level=-2),
        "harp": Lead(Instrument("harp", 50, 70), octave=1, breath=False, velocity=80),
        "cello": Second(Instrument("cello", 86, 60), velocity=66, octave=-1),
        "dulcimer": Chords(Instrument("dulcimer", 40, 60), "1 3 4 5 4 3", low=43, velocity=56, ring=3),
        "guitar": Chords(Instrument("nylon guitar", 46, 45), "1 . 345 . 345 .", low=43, velocity=62, ring=2),
        "strings": Pad(Instrument("slow strings", 64, 80), "123", low=52),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . . . . | R . . . W .", ring=4),
        "drum": Beat("low conga", "X...o."),
        "triangle": Beat("muted triangle", "x....."),
    },
    plan=[
        "A: clarinet dulcimer bass",
        "B: clarinet cello dulcimer bass strings",
        "C: harp strings guitar bass triangle",
        "D: oboe cello guitar bass drum",
        "A: clarinet harp guitar dulcimer bass drum",
        "B: oboe cello dulcimer strings bass triangle",
        "C: harp clarinet guitar bass drum",
        "D: oboe dulcimer bass",
    ],
)

# Windows light up, one after the other.
EVENING = Tune(
    key="F", bar=6, tempo=86,
    sections={
        "A": Section("F | Am | C | F | Gm | Am | C | F",
                     "C2 F2 A2 | c4 A2 | B2 A2 G2 | A4 F2 | D2 G2 B2 | A4 G2 | F2 G2 E2 | F5 z"),
        "B": Section("F | Am | Dm | C | Bb | Am | Gm | C",
                     "A2 c2 f2 | e4 d2 | d2 c2 A2 | c5 z | B2 d2 c2 | A4 E2 | G2 A2 B2 | c5 z"),
        "C": Section("Bb | F | Gm | Dm | Bb | C | F | C",
                     "d4 f2 | c4 A2 | B2 A2 G2 | A5 z | d2 f2 d2 | e4 c2 | f2 c2 A2 | G5 z"),
    },
    players={
        "music-box": Lead(Instrument("music box", 54, 70), octave=1, breath=False, velocity=74),
        "clarinet": Lead(Instrument("clarinet", 72, 60), velocity=76, level=-2),
        "horn": Second(Instrument("horn", 84, 80), velocity=60, octave=0),
        "guitar": Chords(Instrument("nylon guitar", 42, 45), "1 3 4 5 4 3", low=46, velocity=60),
        "harp": Chords(Instrument("harp", 88, 60), "1 . 3 . 5 .", low=53, velocity=58),
        "strings": Pad(Instrument("slow strings", 64, 80), "123", low=53),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . . F .", ring=3),
        "brush": Beat("cabasa", "..x.x."),
    },
    plan=[
        "A: music-box guitar bass",
        "B: clarinet horn guitar strings bass brush",
        "C: music-box harp strings bass",
        "A: clarinet horn guitar harp bass brush",
        "B: music-box clarinet harp strings bass",
        "C: clarinet guitar bass",
    ],
)

# A dance that nobody hurries.
BARN_DANCE = Tune(
    key="D", bar=6, tempo=122, transpose=3,
    sections={
        "A": Section("D | Bm | G | D | D | A | Em A | D",
                     "F2 A d2 f | e2 d B2 A | G2 B d2 B | A3 F3 | F2 A d2 f | e2 d c2 A | B2 G E2 F | D5 z"),
        "B": Section("D | A | Bm | A | D | Em A | G D | A D",
                     "f2 d a2 f | g2 e c3 | f2 d B2 d | e5 z | f2 d a2 f | g2 f e2 c | d2 B A2 F | E2 F D2 z"),
        "C": Section("Bm | F#m | Bm | F#m | G | Em | Bm | A",
                     "B3 d3 | c2 B A3 | B2 c d2 e | f3 c3 | g3 d3 | e2 d B3 | d2 c B2 d | e5 z"),
        "D": Section("G | F#m | A | D | G | F#m | Em | A | Bm | G | A | D",
                     "B2 d g2 f | f2 e c2 A | c2 e a2 g | f5 z | B2 d g2 f | f2 c A2 c | e2 f g2 e | c5 z | "
                     "d2 c B2 f | g2 f e2 d | c2 d e2 c | d5 z"),
    },
    players={
        "fiddle": Lead(Instrument("violin", 56, 60), velocity=76, graces=0.25),
        "whistle": Lead(Instrument("recorder", 74, 60), velocity=78, graces=0.3),
        "accordion": Second(Instrument("accordion", 84, 50), velocity=62),
        "mandolin": Lead(Instrument("dulcimer", 50, 55), breath=False, velocity=64),
        "guitar": Chords(Instrument("steel guitar", 40, 35), "1 . 345 2 . 345", low=47, velocity=56, ring=1.7),
        "harp": Chords(Instrument("harp", 46, 55), "1 3 4 5 4 3", low=50, velocity=60),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . F . .", ring=2.2),
        "drum": Beat("low conga", "X.ox.o"),
        "tambourine": Beat("tambourine", "...x.."),
    },
    plan=[
        "A: whistle guitar bass",
        "B: fiddle guitar bass drum",
        "C: mandolin harp bass accordion",
        "D: fiddle accordion guitar bass drum tambourine",
        "A: fiddle whistle harp guitar bass drum",
        "B: mandolin accordion guitar bass tambourine",
        "C: fiddle harp bass drum",
        "D: whistle guitar bass",
    ],
)

# A road over the hills.
LONG_ROAD = Tune(
    key="G", bar=8, tempo=100, transpose=-2,
    sections={
        "A": Section("Em | Am | G | Bm | Em | C | D | Em",
                     "E3 F G2 B2 | A3 G E4 | G3 A B2 d2 | B6 z2 | e3 d B2 A2 | G2 A2 B2 G2 | A3 G F2 D2 | E6 z2"),
        "B": Section("G | C G | Am | Bm | G | C D | Bm | D",
                     "G3 A B2 d2 | e4 d4 | c3 B A2 G2 | B6 z2 | G3 A B2 d2 | g4 f2 e2 | d2 B2 A2 B2 | A6 z2"),
        "C": Section("Em | D | Am | Bm | Em | Am | D | Bm",
                     "e4 B4 | d4 A4 | A3 B c2 A2 | B6 z2 | e4 B4 | c4 e4 | d2 c2 A2 F2 | B6 z2"),
    },
    players={
        "pan-flute": Lead(Instrument("pan flute", 60, 70), velocity=82, graces=0.2),
        "violin": Lead(Instrument("cello", 78, 70), velocity=74),
        "low-flute": Second(Instrument("flute", 84, 70), velocity=68),
        "kalimba": Chords(Instrument("kalimba", 48, 55), "5 . 4 . 6 . 4 5", low=43, velocity=60, ring=3),
        "guitar": Chords(Instrument("steel guitar", 42, 40), "1 3 4 5 3 4 5 4", low=45, velocity=56),
        "strings": Pad(Instrument("slow strings", 64, 80), "123", low=52),
        "bass": Bass(Instrument("acoustic bass", 64, 20), "R . . R F . . W", ring=2.5),
        "drum": Beat("low conga", "X..x..o."),
        "high-drum": Beat("muted conga", "..o..ox."),
        "shaker": Beat("shaker", "x..ox.x.|..xox..."),
    },
    plan=[
        "A: pan-flute guitar bass",
        "B: pan-flute low-flute guitar bass drum shaker",
        "C: violin kalimba strings bass",
        "A: violin pan-flute guitar kalimba bass drum high-drum shaker",
        "B: pan-flute low-flute strings guitar bass drum",
        "C: violin guitar bass",
    ],
)

TRACKS = {
    "Track_1": ORCHARD, "Track_2": RIVER, "Track_3": GARDEN_WALL, "Track_4": OLD_FOREST,
    "Track_5": EVENING, "Track_6": BARN_DANCE, "Track_7": LONG_ROAD,
}
