"""The sounds that replace speech. A clip is named after its text, and lasts as long as that is shown."""

import json
import re
from dataclasses import dataclass, replace
from random import Random

from effects.sound import Sound
from synth import Drum, Noise, Notes, Scatter

SLIDE_SECONDS = 7.5  # enough for the longest language
LINE_SECONDS = 5  # at least
NOTICING_SECONDS = 1  # before anybody starts to read
LETTERS_A_SECOND = {"Japanese": 8, "Korean": 9}
OTHER_LETTERS_A_SECOND = 17
LADDER = [letter + str(octave) for octave in range(2, 7) for letter in ("D", "E", "F#", "A", "B")]


@dataclass
class Voice:
    instrument: str
    pitch: str  # that the voice returns to: a step of LADDER
    pace: float  # seconds per syllable


VOICES = {
    "Colette": Voice("ocarina", "B4", 0.1),
    "Rivevaru": Voice("clarinet", "A3", 0.14),
    "Marcella": Voice("flute", "A4", 0.12),
    "Darrin": Voice("bassoon", "D3", 0.17),
    "Alonso": Voice("muted trumpet", "B3", 0.12),
    "Sarah": Voice("clarinet", "D5", 0.11),
    "Keeley": Voice("oboe", "A4", 0.09),
    "Lukas": Voice("recorder", "D5", 0.11),
    "Jovan": Voice("bassoon", "A2", 0.18),
    "Deverell": Voice("english horn", "D4", 0.13),
    "Coralie": Voice("piccolo", "A5", 0.085),
    "Jezel": Voice("harmonica", "F#4", 0.14),
    "Hadrick": Voice("clarinet", "F#4", 0.1),
    "Caius": Voice("violin", "A3", 0.15),
    "Vovodiv": Voice("accordion", "D4", 0.1),
    "Roslyn": Voice("flute", "D5", 0.08),
}


def slide(*layers):
    return Sound(list(layers), level=-4, room=60, length=SLIDE_SECONDS)


def murmur(instrument, figure, step, seconds=LINE_SECONDS, quality=4):
    """Somebody talks, without words."""
    notes = Notes(instrument, figure, step=step, velocity=72, ring=step * .8)
    return Sound([notes], level=-7, length=seconds, quality=quality)


def talk(voice, text, random):
    """A note for each syllable, and a rest at each punctuation mark. Questions end high, statements low."""
    home = LADDER.index(voice.pitch)
    figure, step = [], 0
    for word in text.split():
        for _ in re.findall("[aeiouy]+", word.lower()) or [""]:
            step = random.choice([other for other in range(-2, 4) if 0 < abs(other - step) < 3])
            figure.append(LADDER[home + step])
        if end := re.search("[.!?,:;…]", word[-2:]):
            if end.group() != ",":
                figure[-1] = LADDER[home + {"?": 4, "!": 2}.get(end.group(), -2)]
            figure += ["-"] if end.group() == "," else ["-", "-"]
            step = 0
    return " ".join(figure).rstrip(" -")


def reading_seconds(texts_by_language, key):
    return max(NOTICING_SECONDS + len(texts[key]) / LETTERS_A_SECOND.get(language, OTHER_LETTERS_A_SECOND)
               for language, texts in texts_by_language.items())


def murmurs(content):
    """One for each line of the dialogues."""
    locales = [json.loads(path.read_text()) for path in (content / "Data/Locales").glob("*.json")]
    texts = {locale["Language"]: locale["Texts"] for locale in locales}
    dialogues = json.loads((content / "Data/Dialogs/Dialogues.json").read_text())["Dialogues"]
    for speech in (speech for dialogue in dialogues for speech in dialogue["Speeches"]):
        if speech["Command"] == "ShowText":
            voice, key = VOICES[speech["Speaker"]], speech["Parameter"]
            figure = talk(voice, texts["English"][key], Random(key))
            seconds = max(LINE_SECONDS, reading_seconds(texts, key))
            yield key, murmur(voice.instrument, figure, voice.pace, seconds, quality=0)


def chords(instrument, figure, gain=0.4):
    return Notes(instrument, figure, step=1.4, gain=gain, velocity=64, ring=1.5)


# The village's music starts with the second slide, so all clips from there on keep to its key.
COMPOSED = {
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


def sounds(content):
    result = dict(murmurs(content))
    for key, sound in COMPOSED.items():
        result[key] = replace(sound, length=result[key].length) if key in result else sound
    return result
