"""Plays notes on sampled instruments: writes a MIDI file and lets fluidsynth render it."""

import subprocess
import tempfile
from dataclasses import dataclass
from math import log2
from pathlib import Path

from audio import read_raw

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"  # Debian package fluid-soundfont-gm

PROGRAMS = {
    "piano": 0, "celesta": 8, "glockenspiel": 9, "music box": 10, "vibraphone": 11, "marimba": 12,
    "xylophone": 13, "tubular bells": 14, "dulcimer": 15, "accordion": 21, "harmonica": 22, "nylon guitar": 24,
    "steel guitar": 25, "acoustic bass": 32, "violin": 40, "cello": 42, "pizzicato": 45, "harp": 46,
    "timpani": 47, "strings": 48, "slow strings": 49, "choir": 52, "trumpet": 56, "muted trumpet": 59,
    "horn": 60, "brass": 61, "oboe": 68, "english horn": 69, "bassoon": 70, "clarinet": 71, "piccolo": 72,
    "flute": 73, "recorder": 74, "pan flute": 75, "whistle": 78, "ocarina": 79, "warm pad": 89,
    "kalimba": 108, "fiddle": 110, "woodblock": 115,
}
DRUMS = {
    "kick": 36, "stick": 37, "tambourine": 54, "high bongo": 60, "low bongo": 61, "muted conga": 62,
    "conga": 63, "low conga": 64, "cabasa": 69, "maracas": 70, "claves": 75, "high block": 76, "low block": 77,
    "muted triangle": 80, "triangle": 81, "shaker": 82, "sleigh bells": 83, "wind chimes": 84, "castanets": 85,
    "frame drum": 41,
}
# How many times faster these fade when a hand damps the strings.
DAMPING = {"harp": 16, "steel guitar": 6}
DRUM_CHANNEL = 9
TICKS_PER_SECOND = 1000
PAN, EXPRESSION, REVERB = 10, 11, 91  # control numbers


@dataclass
class Instrument:
    """How one instrument sits in the mix; pan and reverb go from 0 to 127."""

    program: str  # or "drums"
    pan: int = 64
    reverb: int = 40


@dataclass
class Note:
    start: float  # seconds
    length: float
    pitch: int
    velocity: int


@dataclass
class Control:
    time: float
    number: int
    value: int


def render(sound, notes, seconds, controls=(), reverb=False, damped=False):
    """Returns `seconds` of stereo sound of one instrument."""
    with tempfile.TemporaryDirectory() as folder:
        midi, raw = Path(folder, "notes.mid"), Path(folder, "notes.f32")
        midi.write_bytes(_midi_file(sound, notes, controls, seconds, DAMPING.get(sound.program, 1) if damped else 1))
        settings = ["synth.dynamic-sample-loading=1", "synth.polyphony=512", "synth.reverb.room-size=0.62",
                    "synth.reverb.damp=0.35", "synth.reverb.width=0.8", "synth.reverb.level=0.55"]
        options = [option for setting in settings for option in ("-o", setting)]
        subprocess.run(["fluidsynth", "-niq", "-g", "0.5", "-r", "44100", "-R", str(int(reverb)), "-C", "0", *options,
                        "-O", "float", "-T", "raw", "-F", str(raw), FONT, str(midi)],
                       check=True, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        return read_raw(raw)[:int(seconds * 44100) * 2]


def _midi_file(sound, notes, controls, seconds, damping):
    channel = DRUM_CHANNEL if sound.program == "drums" else 0
    program_change, control_change, note_on, note_off = (kind | channel for kind in (0xC0, 0xB0, 0x90, 0x80))
    events = [(0, 1, bytes([control_change, PAN, sound.pan])), (0, 1, bytes([control_change, REVERB, sound.reverb]))]
    if sound.program != "drums":
        events.append((0, 0, bytes([program_change, PROGRAMS[sound.program]])))
        for order, control in enumerate(_release(damping)):
            events.append((0, order / 4, bytes([control_change, *control])))
    for control in controls:
        events.append((control.time, 2, bytes([control_change, control.number, control.value])))
    next_start = {}  # by pitch: a note must end before the same pitch is struck again, or it would cut that one off
    for note in sorted(notes, key=lambda note: note.start, reverse=True):
        end = min(note.start + note.length, next_start.get(note.pitch, seconds))
        next_start[note.pitch] = note.start
        events.append((note.start, 4, bytes([note_on, note.pitch, max(1, min(127, note.velocity))])))
        events.append((end, 3, bytes([note_off, note.pitch, 0])))
    events.append((seconds, 5, bytes([control_change, 3, 0])))  # does nothing, but lets the last notes ring
    events = sorted((round(time * TICKS_PER_SECOND), order, data) for time, order, data in events)

    track = b"\x00\xff\x51\x03" + (1_000_000).to_bytes(3, "big")  # one quarter note is one second
    now = 0
    for time, _, data in events:
        track += _variable_length(time - now) + data
        now = time
    track += b"\x00\xff\x2f\x00"
    header = b"MThd" + bytes([0, 0, 0, 6, 0, 0, 0, 1]) + TICKS_PER_SECOND.to_bytes(2, "big")
    return header + b"MTrk" + len(track).to_bytes(4, "big") + track


def _release(shorter):
    """The controls that make notes fade that many times faster after their end."""
    generator = 38  # the release of the volume envelope, in steps of 1/600 octave
    steps = 8192 - round(600 * log2(shorter))
    return (99, 120), (98, generator), (38, steps & 0x7F), (6, steps >> 7)


def _variable_length(value):
    data = bytes([value & 0x7F])
    while value := value >> 7:
        data = bytes([value & 0x7F | 0x80]) + data
    return data
