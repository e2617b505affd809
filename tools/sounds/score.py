"""Turns a tune (melodies, chords and players) into notes.

Melodies are written like ABC: `C` is middle C, `c` the octave above, `c'` and `C,` one further; a number
is the length in eighths; `^`, `_` and `=` raise, lower or restore; `z` rests; `|` separates bars.
"""

import math
import re
from dataclasses import dataclass, field
from random import Random

from soundfont import DRUMS, EXPRESSION, Control, Instrument, Note

SCALE_STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
KEYS = {"C": "", "G": "F#", "D": "F# C#", "A": "F# C# G#", "F": "Bb", "Bb": "Bb Eb"}
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "sus": (0, 5, 7), "dim": (0, 3, 6)}
PHRASE_BARS = 4


@dataclass
class Section:
    chords: str  # `|` separates bars; the chords of one bar share it evenly
    melody: str


@dataclass
class Lead:
    """Plays the melody. The `level` of all others is relative to it."""

    sound: Instrument
    velocity: int = 88
    octave: int = 0
    graces: float = 0  # fraction of the long notes that get a grace note
    breath: bool = True  # long notes swell; false for plucked and struck instruments
    level: float = 0  # dB


@dataclass
class Second(Lead):
    """Keeps below the melody on the notes of the chord."""

    level: float = -7


@dataclass
class Chords:
    """Plays a figure each bar: digits count the chord's notes upwards from `low`, several make a chord."""

    sound: Instrument
    figure: str
    low: int = 48
    velocity: int = 66
    ring: float = 4  # eighths a note is held, at most until the chord changes
    level: float = -5


@dataclass
class Pad:
    """Holds each chord in the background until the next one."""

    sound: Instrument
    notes: str = "123"  # counted upwards from `low`
    low: int = 52
    velocity: int = 56
    level: float = -11


@dataclass
class Bass:
    """R is the root, F the fifth, O the octave; W walks towards the next root."""

    sound: Instrument
    figure: str
    velocity: int = 78
    ring: float = 3  # at most until the next note: two at once growl
    level: float = -5


@dataclass
class Beat:
    """x strikes, X accents, o is hardly audible. `|` separates bars."""

    drum: str
    figure: str
    velocity: int = 60
    level: float = -15
    sound: Instrument = field(default_factory=lambda: Instrument("drums", reverb=30))


@dataclass
class Tune:
    key: str
    bar: int  # eighths
    tempo: float  # quarters per minute
    sections: dict
    players: dict
    plan: list  # one line for each pass: the section, then who plays
    swing: float = 0  # fraction of an eighth by which every second one is late
    transpose: int = 0  # semitones


@dataclass
class Part:
    """What one player has to play in the whole piece."""

    player: object
    notes: list = field(default_factory=list)
    controls: list = field(default_factory=list)


def arrange(name, tune):
    """Returns the parts and the length of the piece in seconds."""
    random = Random(name)
    eighth = 30 / tune.tempo
    parts = {}
    passes = [(tune.sections[section], names.split()) for section, names in (line.split(":") for line in tune.plan)]
    start_bar = 0
    for i, (section, names) in enumerate(passes):
        following = passes[(i + 1) % len(passes)][0]
        bars = _Bars(tune, section, following, start_bar, eighth, random)
        for player in names:
            part = parts.setdefault(player, Part(tune.players[player]))
            PLAYS[type(part.player)](part, bars, part.player)
        start_bar += bars.count
    seconds = start_bar * tune.bar * eighth
    for part in parts.values():
        if isinstance(part.player, Bass):
            _play_one_at_a_time(part.notes, seconds)
    return list(parts.values()), seconds


def _play_one_at_a_time(notes, end):
    for note, following in zip(notes, [following.start for following in notes[1:]] + [end]):
        note.length = min(note.length, following - note.start)


class _Bars:
    """One pass through a section: what sounds when."""

    def __init__(self, tune, section, following, start_bar, eighth, random):
        self.bar, self.swing, self.eighth, self.random = tune.bar, tune.swing, eighth, random
        self.start = start_bar * tune.bar
        self.chords = _chord_times(section.chords, tune.bar, tune.transpose)
        self.count = len(section.chords.split("|"))
        self.next_chord = _chord_times(following.chords, tune.bar, tune.transpose)[0][1]
        self.melody = _read_melody(section.melody, tune.key, tune.bar, tune.transpose)
        if sum(length for _, _, length in self.melody) != self.count * self.bar:
            raise ValueError(f"melody and chords differ in length: {section.melody}")
        self.scale = {(step + tune.transpose) % 12 for step in _scale(tune.key)}

    def chord_at(self, position):
        return [chord for time, chord in self.chords if time <= position + 0.01][-1]

    def chord_after(self, position):
        return next((chord for time, chord in self.chords if time > position + 0.01), self.next_chord)

    def chord_lasts(self, position):
        """Eighths until another chord sounds."""
        now, end = self.chord_at(position), self.count * self.bar
        return next((time for time, chord in self.chords if time > position + 0.01 and chord != now), end) - position

    def seconds(self, position, looseness=0.005):
        """Players are never quite on the beat, except at the very start."""
        late = self.swing if position % 2 == 1 else 0
        exact = (self.start + position + late) * self.eighth
        return max(0, exact + self.random.gauss(0, looseness)) if exact else 0

    def loudness(self, velocity, position):
        """Phrases rise and fall, and the first beat carries."""
        arc = math.sin(math.pi * (position % (PHRASE_BARS * self.bar)) / (PHRASE_BARS * self.bar))
        accent = 5 if position % self.bar == 0 else 0
        return round(velocity + 9 * arc - 4 + accent + self.random.gauss(0, 2.5))

    def figure(self, text):
        """(position, token) of everything a figure plays; figures longer than a bar run over several."""
        steps = [bar.split() for bar in text.split("|")]
        for bar in range(self.count):
            tokens = steps[bar % len(steps)]
            for i, token in enumerate(tokens):
                if token != ".":
                    yield bar * self.bar + i * self.bar / len(tokens), token


def _play_lead(part, bars, player):
    for position, pitch, length in bars.melody:
        if pitch is None:
            continue
        if isinstance(player, Second):
            pitch = _chord_note_below(bars.chord_at(position), pitch)
        pitch += 12 * player.octave
        start, seconds = bars.seconds(position), length * bars.eighth
        if length >= 2 and bars.random.random() < player.graces:
            above = next(p for p in range(pitch + 1, pitch + 4) if p % 12 in bars.scale)
            part.notes.append(Note(start, 0.06, above, bars.loudness(player.velocity - 14, position)))
            start += 0.055
        part.notes.append(Note(start, seconds * 0.97, pitch, bars.loudness(player.velocity, position)))
        if player.breath:
            part.controls += _swell(start, seconds)


def _swell(start, seconds):
    if seconds < 0.45:
        return [Control(start, EXPRESSION, 112)]
    shape = (96, 104, 112, 118, 122, 120, 114, 104)
    return [Control(start + seconds * i / len(shape), EXPRESSION, value) for i, value in enumerate(shape)]


def _play_chords(part, bars, player):
    for position, token in bars.figure(player.figure):
        ladder = _chord_notes(bars.chord_at(position), player.low)
        start, length = bars.seconds(position), min(player.ring, bars.chord_lasts(position)) * bars.eighth
        for i, digit in enumerate(token):
            part.notes.append(Note(start + 0.014 * i, length - 0.014 * i,
                                   ladder[int(digit) - 1], bars.loudness(player.velocity, position)))


def _play_pad(part, bars, player):
    for (position, chord), end in zip(bars.chords, [time for time, _ in bars.chords[1:]] + [bars.count * bars.bar]):
        ladder = _chord_notes(chord, player.low)
        for digit in player.notes:
            part.notes.append(Note(bars.seconds(position), (end - position) * bars.eighth,
                                   ladder[int(digit) - 1], bars.loudness(player.velocity, position)))


def _play_bass(part, bars, player):
    for position, token in bars.figure(player.figure):
        _, kind, root = bars.chord_at(position)
        root = _bass_pitch(root)
        target = _bass_pitch(bars.chord_after(position)[2])
        step = 1 if target < root else -1
        walking = next(p for p in (target + step, target + 2 * step) if p % 12 in bars.scale)
        pitch = {"R": root, "F": root + (6 if kind == "dim" else 7), "O": root + 12, "W": walking}[token]
        part.notes.append(Note(bars.seconds(position), player.ring * bars.eighth, pitch,
                               bars.loudness(player.velocity, position)))


def _play_beat(part, bars, player):
    strength = {"x": 0, "X": 16, "o": -18}
    for position, token in bars.figure(" ".join(player.figure)):
        part.notes.append(Note(bars.seconds(position, 0.003), 0.3, DRUMS[player.drum],
                               bars.loudness(player.velocity + strength[token], position)))


PLAYS = {Lead: _play_lead, Second: _play_lead, Chords: _play_chords, Pad: _play_pad,
         Bass: _play_bass, Beat: _play_beat}


def _scale(key):
    steps = dict(SCALE_STEPS)
    for name in KEYS[key].split():
        steps[name[0]] += 1 if name[1] == "#" else -1
    return {step % 12 for step in steps.values()}


def _read_melody(text, key, bar_length, transpose):
    """(position, pitch or None, length) in eighths."""
    signature = {name[0]: 1 if name[1] == "#" else -1 for name in KEYS[key].split()}
    notes, position = [], 0
    for number, bar in enumerate(text.split("|"), 1):
        for token in bar.split():
            accidental, letter, octave, length = re.fullmatch(r"([\^_=]?)([A-Ga-gz])([,']*)([\d.]*)", token).groups()
            length = float(length or 1)
            pitch = None
            if letter != "z":
                shift = {"^": 1, "_": -1, "=": 0, "": signature.get(letter.upper(), 0)}[accidental]
                octaves = letter.islower() + octave.count("'") - octave.count(",")
                pitch = 60 + SCALE_STEPS[letter.upper()] + shift + 12 * octaves + transpose
            notes.append((position, pitch, length))
            position += length
        if position != number * bar_length:
            raise ValueError(f"bar {number} has the wrong length: {bar}")
    return notes


def _chord_times(text, bar_length, transpose):
    """(position, (root, kind, bass note)) of every chord."""
    times = []
    for number, bar in enumerate(text.split("|")):
        names = bar.split()
        for i, name in enumerate(names):
            root, kind, bass = re.fullmatch(r"([A-G][#b]?)([a-z]*\d?)(?:/([A-G][#b]?))?", name).groups()
            chord = (_pitch_class(root) + transpose) % 12, kind, (_pitch_class(bass or root) + transpose) % 12
            times.append((number * bar_length + i * bar_length / len(names), chord))
    return times


def _pitch_class(name):
    return SCALE_STEPS[name[0]] + {"#": 1, "b": -1, "": 0}[name[1:]]


def _bass_pitch(pitch_class):
    return 28 + (pitch_class - 28) % 12  # from the lowest string of a double bass


def _chord_notes(chord, low):
    root, kind, _ = chord
    return [p for p in range(low, low + 40) if (p - root) % 12 in CHORDS[kind]]


def _chord_note_below(chord, pitch):
    root, kind, _ = chord
    return next(p for p in range(pitch - 3, pitch - 12, -1) if (p - root) % 12 in CHORDS[kind])
