"""The layers that sound effects are made of.

A layer renders to mono samples; the mix starts them at `at` seconds and scales their highest peak to `gain`.
"""

import math
import re
from dataclasses import dataclass

import soundfont
from audio import RATE

# Partials of struck things: (multiple of the pitch, loudness, seconds until almost silent).
MATERIALS = {
    "wood": [(1, 1, 0.22), (2.76, 0.45, 0.10), (5.4, 0.25, 0.05), (8.9, 0.12, 0.03)],
    "hollow": [(1, 1, 0.30), (1.52, 0.5, 0.18), (2.4, 0.35, 0.10), (4.1, 0.15, 0.05)],
    "glass": [(1, 1, 0.9), (2.32, 0.5, 0.6), (4.25, 0.28, 0.35), (6.63, 0.14, 0.2), (9.38, 0.07, 0.12)],
    "stone": [(1, 1, 0.09), (1.47, 0.8, 0.07), (2.09, 0.6, 0.06), (3.1, 0.4, 0.04), (4.6, 0.25, 0.03)],
    "metal": [(1, 1, 1.1), (1.51, 0.5, 0.8), (2.74, 0.5, 0.6), (3.76, 0.25, 0.4), (5.4, 0.2, 0.25), (7.1, 0.1, 0.2)],
    "bell": [(0.5, 0.4, 3.2), (1, 1, 2.6), (1.19, 0.5, 1.9), (1.5, 0.3, 1.6), (2, 0.5, 1.4), (2.7, 0.2, 0.8)],
    "drum": [(1, 1, 0.35), (1.59, 0.45, 0.2), (2.14, 0.25, 0.14), (2.9, 0.15, 0.08)],
}
FADE_IN = RATE // 1000  # a wave that starts at full amplitude clicks
NOTE_STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def midi_pitch(name):
    """C4 is middle C (60)."""
    letter, sharp, octave = re.fullmatch(r"([A-G])([#b]?)(\d)", name).groups()
    return NOTE_STEPS[letter] + {"#": 1, "b": -1, "": 0}[sharp] + 12 * (int(octave) + 1)


def frequency(pitch):
    return 440 * 2 ** ((midi_pitch(pitch) - 69) / 12) if isinstance(pitch, str) else pitch


@dataclass
class Hit:
    """Something struck once."""

    material: str
    pitch: object  # a note name or Hz
    at: float = 0
    gain: float = 1
    ring: float = 1  # stretches the decay

    def render(self, random):
        longest = max(decay for _, _, decay in MATERIALS[self.material]) * self.ring
        samples = [0.0] * int(longest * RATE)
        for multiple, loudness, decay in MATERIALS[self.material]:
            angle = 2 * math.pi * frequency(self.pitch) * multiple / RATE
            if angle < 0.8 * math.pi:
                self._add_partial(samples, angle, loudness, decay * self.ring)
        for i in range(FADE_IN):
            samples[i] *= i / FADE_IN
        return samples

    def _add_partial(self, samples, angle, loudness, decay):
        """A damped sine as a recurrence: each sample follows from the two before it."""
        count = int(decay * RATE)
        damping = 10 ** (-3 / count)
        first, second = 2 * damping * math.cos(angle), damping * damping
        before, now = 0.0, loudness * math.sin(angle)
        for i in range(count):
            samples[i] += now
            before, now = now, first * now - second * before


@dataclass
class Scatter:
    """Many small hits: splinters, shards, pebbles. They thin out and get softer."""

    material: str
    low: float
    high: float
    count: int
    seconds: float
    at: float = 0
    gain: float = 0.4
    ring: float = 1

    def render(self, random):
        samples = []
        for _ in range(self.count):
            share = random.random() ** 1.6
            pitch = self.low * (self.high / self.low) ** random.random()
            loudness = (1 - 0.8 * share) * random.uniform(0.4, 1)
            mix(samples, Hit(self.material, pitch, ring=self.ring).render(random), share * self.seconds, loudness)
        return samples


@dataclass
class Noise:
    """Air, sand, leaves, water: noise around a centre that may glide from `low` to `high`."""

    low: float
    high: float
    seconds: float
    attack: float = 0.005
    at: float = 0
    gain: float = 0.5
    width: float = 1.0  # of the band: small values whistle
    curve: float = 3  # steepness of the decay
    flutter: float = 0  # depth of irregular swelling

    def render(self, random):
        count, attack = int(self.seconds * RATE), max(1, int(self.attack * RATE))
        samples, low, band, soft = [0.0] * count, 0.0, 0.0, 0.0
        swell, target = 1.0, 1.0
        for i in range(count):
            if i % 64 == 0:
                place = i / count
                cutoff = 2 * math.sin(math.pi * self.low * (self.high / self.low) ** place / RATE)
                envelope = i / attack if i < attack else math.exp(-self.curve * (i - attack) / (count - attack))
                envelope *= min(1, 12 * (1 - place))
                if self.flutter:
                    if i % 1024 == 0:
                        target = 1 - self.flutter * random.random()
                    swell += 0.06 * (target - swell)
            high = random.random() * 2 - 1 - low - self.width * band
            band += cutoff * high
            low += cutoff * band
            soft += min(1, 1.2 * cutoff) * (band - soft)  # takes the hiss off the top
            samples[i] = soft * envelope * swell
        return samples


@dataclass
class Glide:
    """A soft whistle from one pitch to another: drops, birds, magic."""

    start: float
    end: float
    seconds: float
    attack: float = 0.006
    at: float = 0
    gain: float = 0.5
    curve: float = 4
    warble: float = 0  # fraction of the pitch
    warble_speed: float = 12

    def render(self, random):
        count, attack = int(self.seconds * RATE), max(1, int(self.attack * RATE))
        samples, phase = [0.0] * count, 0.0
        for i in range(count):
            place = i / count
            pitch = self.start * (self.end / self.start) ** place
            pitch *= 1 + self.warble * math.sin(2 * math.pi * self.warble_speed * i / RATE)
            phase += 2 * math.pi * pitch / RATE
            envelope = i / attack if i < attack else math.exp(-self.curve * (i - attack) / count)
            envelope *= min(1, 10 * (1 - place))
            samples[i] = (math.sin(phase) + 0.12 * math.sin(2 * phase)) * envelope
        return samples


@dataclass
class Notes:
    """A figure on a sampled instrument: spaces separate the steps, `+` joins a chord, `-` is a rest."""

    instrument: str
    figure: str
    step: float = 0.08
    at: float = 0
    gain: float = 1
    velocity: int = 92
    ring: float = 1.2  # seconds a note is held

    def render(self, random):
        notes = []
        steps = self.figure.split()
        for i, chord in enumerate(steps):
            for name in chord.split("+") if chord != "-" else ():
                notes.append(soundfont.Note(i * self.step, self.ring, midi_pitch(name), self.velocity))
        seconds = len(steps) * self.step + self.ring + 0.8
        stereo = soundfont.render(soundfont.Instrument(self.instrument), notes, seconds)
        return [left + right for left, right in zip(stereo[::2], stereo[1::2])]


@dataclass
class Drum:
    """One stroke of a sampled percussion instrument."""

    name: str
    at: float = 0
    gain: float = 1
    velocity: int = 100

    def render(self, random):
        note = soundfont.Note(0, 0.5, soundfont.DRUMS[self.name], self.velocity)
        stereo = soundfont.render(soundfont.Instrument("drums"), [note], 2)
        return [left + right for left, right in zip(stereo[::2], stereo[1::2])]


def mix(samples, layer, start, peak):
    """Adds the layer, scaled to the given peak, to the samples, which grow as needed."""
    first = int(start * RATE)
    if first + len(layer) > len(samples):
        samples.extend([0.0] * (first + len(layer) - len(samples)))
    factor = peak / max(max(layer), -min(layer))
    for i, value in enumerate(layer, first):
        samples[i] += value * factor
