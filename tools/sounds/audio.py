"""Sound as plain lists of floats, and the command line tools (sox, oggenc) around them.

Stereo sound is one list with left and right samples in turn.
"""

import re
import subprocess
import tempfile
from array import array
from math import copysign, log10, tanh
from pathlib import Path

RATE = 44100


def read_raw(path):
    samples = array("f")
    samples.frombytes(Path(path).read_bytes())
    return samples


def write_raw(path, samples):
    Path(path).write_bytes(array("f", samples).tobytes())


def raw_format(channels):
    return ["-t", "f32", "-r", str(RATE), "-c", str(channels)]


def process(samples, channels, *effects):
    """Runs the samples through a chain of sox effects."""
    with tempfile.TemporaryDirectory() as folder:
        source, result = f"{folder}/in.f32", f"{folder}/out.f32"
        write_raw(source, samples)
        form = raw_format(channels)
        subprocess.run(["sox", "-V1", *form, source, *form, result, *map(str, effects)], check=True)
        return read_raw(result)


def measure(samples, channels, window=0.1):
    """Loudness weighted as the ear hears it: (loudest moment, average, highest peak) in dB."""
    with tempfile.TemporaryDirectory() as folder:
        source = f"{folder}/in.f32"
        write_raw(source, samples)
        weighting = ["pad", "0.3", "0.3", "highpass", "40", "treble", "4", "1700"]
        command = ["sox", *raw_format(channels), source, "-n", *weighting, "stats", "-w", str(window)]
        text = subprocess.run(command, check=True, capture_output=True, text=True).stderr

    def value(label):
        return float(re.search(rf"^{label} +(\S+)", text, re.MULTILINE).group(1))

    return value("RMS Pk dB"), value("RMS lev dB"), peak_db(samples)


def peak_db(samples):
    return 20 * log10(max(max(samples), -min(samples), 1e-9))


def amplify(samples, decibels):
    factor = 10 ** (decibels / 20)
    return array("f", [sample * factor for sample in samples])


def add(sounds, channels):
    """Mixes (samples, gain in dB) pairs of equal length."""
    with tempfile.TemporaryDirectory() as folder:
        command = ["sox", "-V1", "-m"]
        for i, (samples, gain) in enumerate(sounds):
            write_raw(f"{folder}/{i}.f32", samples)
            command += ["-v", str(10 ** (gain / 20)), *raw_format(channels), f"{folder}/{i}.f32"]
        subprocess.run([*command, *raw_format(channels), f"{folder}/out.f32"], check=True)
        return read_raw(f"{folder}/out.f32")


def limit(samples, knee=0.5, ceiling=0.8):
    """Rounds off what rises above the knee, so that nothing passes the ceiling."""
    room = ceiling - knee

    def rounded(sample):
        over = abs(sample) - knee
        return sample if over <= 0 else copysign(knee + room * tanh(over / room), sample)

    return array("f", map(rounded, samples))


def save_ogg(path, samples, channels, quality):
    """The fixed serial number keeps the file the same from run to run."""
    path.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        source, wav = f"{folder}/in.f32", f"{folder}/out.wav"
        write_raw(source, samples)
        subprocess.run(["sox", "-R", *raw_format(channels), source, "-b", "16", wav], check=True)
        subprocess.run(["oggenc", "-Q", "-s", "1", "-q", str(quality), wav, "-o", str(path)], check=True)
