"""What is heard in the place of speech. A clip is named after its text, and lasts as long as that is shown."""

from effects.sound import Sound
from synth import Drum, Noise, Notes, Scatter

SLIDE_SECONDS = 7.5  # enough for the longest language
LINE_SECONDS = 5


def slide(*layers):
    return Sound(list(layers), level=-4, room=60, length=SLIDE_SECONDS)


def murmur(instrument, figure, step):
    """Somebody talks, without words."""
    return Sound([Notes(instrument, figure, step=step, velocity=72, ring=step * .8)], level=-7, length=LINE_SECONDS)


def chords(instrument, figure, gain=0.4):
    return Notes(instrument, figure, step=1.4, gain=gain, velocity=64, ring=1.5)


# The village's own tune comes in with the second slide, so from there on all keeps to its key.
SOUNDS = {
    "INTRO.Slide_0": slide(
        Notes("music box", "A4 D5 F#5 - D5 - A4 - B4 D5 G5 - E5", step=0.35, gain=0.7, ring=1.2),
        chords("slow strings", "D3+A3+F#4 B2+F#3+D4 G2+D3+B3 A2+E3+C#4")),
    "INTRO.Slide_1": slide(
        Noise(160, 70, 3.5, attack=0.05, gain=0.9, curve=2.5, flutter=0.5),
        Notes("timpani", "D2", gain=0.8, ring=2),
        Scatter("stone", 240, 900, 24, 2.2, at=0.1, gain=0.3, ring=1.5),
        Drum("wind chimes", at=0.5, gain=0.3)),
    "INTRO.Slide_2": slide(
        Noise(500, 1400, 5, attack=1.8, gain=0.25, width=0.5, curve=1.5),
        Notes("celesta", "D6 A5 - E6 B5 - F#6 D6 - A6 - - E6 - - D6", step=0.26, at=0.3, gain=0.5, velocity=68)),
    "INTRO.Slide_3": slide(
        Noise(420, 260, 5.5, attack=1.5, gain=0.25, width=0.3, curve=1.5, flutter=0.3),
        Scatter("stone", 200, 600, 7, 1.2, at=1.4, gain=0.3, ring=1.2)),
    "INTRO.Slide_4": slide(
        Notes("harp", "D4 F#4 A4 D5 E5 F#5 A5 D6", step=0.09, gain=0.6, ring=2.5),
        Drum("wind chimes", at=1.2, gain=0.3)),
    "OUTRO.Slide_0": slide(
        Notes("tubular bells", "D4", gain=0.5, ring=4),
        Notes("choir", "D4+A4 D4+A4+E5", step=2.4, at=0.4, gain=0.5, velocity=64, ring=2.6)),
    "OUTRO.Slide_1": slide(
        Notes("pizzicato", "D4 F#4 A4 E4 B4 F#4 D5 A4+E5", step=0.14, gain=0.7, ring=0.5),
        Notes("celesta", "A5 - D6", step=0.3, at=3, gain=0.5, ring=2)),
    "OUTRO.Slide_2": slide(
        Notes("harp", "D3 A3 D4 F#4 A4 D5 F#5 A5 - - E4 A4 B4 E5 A5 B5", step=0.22, gain=0.6, ring=2.5),
        Noise(700, 1800, 4.5, attack=2, gain=0.1, width=0.5, curve=1.5)),
    "OUTRO.Slide_3": slide(
        Notes("music box", "F#5 A5 F#5 D5 E5 - B4 - A4 D5 C#5 E5 D5", step=0.35, gain=0.7, ring=1.4),
        chords("slow strings", "D3+A3+F#4 G2+D3+B3 A2+E3+C#4 D3+A3+F#4")),
    "DIALOGS.IntroDialogue_0": murmur("ocarina", "A4 D5 B4 - A4 B4 G4 B4 E5", 0.1),
    "DIALOGS.IntroDialogue_1": murmur("ocarina", "B4 E5 D5 F#5 D5 - A4 B4 A4 D5 F#5", 0.09),
    "DIALOGS.IntroDialogue_2": murmur("clarinet", "A3 F#3 A3 B3 D4 - - F#3 G3 E3 D3", 0.14),
    "DIALOGS.IntroDialogue_3": murmur("ocarina", "B4 D5 - B4 A4 B4 - A4 G4 F#4 E4", 0.11),
    "DIALOGS.IntroDialogue_4": murmur("ocarina", "D5 B4 D5 B4 A4 - A4 B4 D5 F#5", 0.1),
}
