#!/usr/bin/env python3
"""Makes the game's sounds and music. See content/SOUNDS.md.

make.py                   everything
make.py bomb 'DIALOGS.*'  only clips with these names: the bomb, and the lines of all dialogues
"""

import sys
from array import array
from fnmatch import fnmatchcase
from math import cos, pi, sin
from multiprocessing import Pool
from pathlib import Path
from random import Random

import audio
import score
import soundfont
import tunes.board
import tunes.village
from effects import arcade, board, features, interface, level, puzzles, story, village, voices
from synth import mix

CONTENT = Path(__file__).resolve().parents[2] / "content"
FOLDERS = {"Arcade": arcade, "Board": board, "Features": features, "Interface": interface, "Level": level,
           "Puzzles": puzzles, "Story": story, "Village": village}

EFFECT_LOUDNESS_DB = -16
MUSIC_LOUDNESS_DB = -21
PART_LOUDNESS_DB = -24
TAIL_SECONDS = 6
MOST_LIMITING_DB = 3  # peaks may be rounded off by this much, so that short sounds are as loud as the rest
SILENCE = 0.0008  # a tail below this is cut
FADE_SAMPLES = 900


def make_effect(path, sound):
    random = Random(path.stem)
    samples = []
    for layer in sound.layers:
        mix(samples, layer.render(random), layer.at, layer.gain)
    room = ["reverb", sound.room, 60, 25 + sound.room // 2, 0, 0, -4] if sound.room else []
    samples = audio.process(samples, 1, "highpass", 45, "pad", 0, 0.03 * sound.room, *room)
    if sound.loop:
        samples = close_loop(samples, sound.loop)
    loudness, _, peak = audio.measure(samples, 1)
    gain = min(EFFECT_LOUDNESS_DB + sound.level - loudness, MOST_LIMITING_DB - peak)
    samples = audio.limit(audio.amplify(samples, gain))
    if not sound.loop:
        samples = cut_tail(samples)
    if sound.length:
        samples.extend([0.0] * (int(sound.length * audio.RATE) - len(samples)))
    audio.save_ogg(path, samples, 1, sound.quality)


def close_loop(samples, seconds):
    """Takes the steady middle and blends its end into its start."""
    first, count, blend = audio.RATE, int(seconds * audio.RATE), audio.RATE
    result = array("f", samples[first:first + count])
    for i in range(blend):
        angle = i / blend * pi / 2
        result[i] = samples[first + i] * sin(angle) + samples[first + count + i] * cos(angle)
    return result


def make_music(path, tune):
    """Mixes what still rings after the last bar into the beginning, so that the loop has no seam."""
    parts, seconds = score.arrange(path.stem, tune)
    rendered = [play_part(part, seconds + TAIL_SECONDS) for part in parts]
    samples = audio.process(audio.add(rendered, 2), 2, "highpass", 32)
    end = round(seconds * audio.RATE) * 2
    for i, value in enumerate(samples[end:]):
        samples[i] += value
    samples = samples[:end]
    _, loudness, _ = audio.measure(samples, 2)
    samples = audio.limit(audio.amplify(samples, MUSIC_LOUDNESS_DB - loudness))
    audio.save_ogg(path, samples, 2, quality=3)


def play_part(part, seconds):
    """Returns the part's sound and its gain: sampled instruments differ much in loudness and are evened out."""
    accompanies = isinstance(part.player, score.Chords)  # and must not ring into the next chord
    samples = soundfont.render(part.player.sound, part.notes, seconds, part.controls, reverb=True, damped=accompanies)
    loudest, _, _ = audio.measure(samples, 2, window=0.2)
    return samples, PART_LOUDNESS_DB + part.player.level - loudest


def cut_tail(samples):
    last = max((i for i, sample in enumerate(samples) if abs(sample) > SILENCE), default=0)
    samples = array("f", samples[:last + FADE_SAMPLES])
    for i in range(min(FADE_SAMPLES, len(samples))):
        samples[-1 - i] *= i / FADE_SAMPLES
    return samples


def all_jobs():
    for folder, module in FOLDERS.items():
        for name, takes in module.SOUNDS.items():
            for number, sound in enumerate(takes if isinstance(takes, list) else [takes], 1):
                place = CONTENT / "Sounds" / folder / (f"take{number}" if number > 1 else "")
                yield make_effect, place / f"{name}.ogg", sound
    for name, sound in voices.sounds(CONTENT).items():
        yield make_effect, CONTENT / "Streaming" / "Dialogs" / f"{name}.ogg", sound
    for name, tune in (tunes.board.TRACKS | tunes.village.TRACKS).items():
        yield make_music, CONTENT / "music" / f"{name}.ogg", tune


def run(job):
    make, path, source = job
    make(path, source)
    return path


def main(wanted):
    names = [name for module in FOLDERS.values() for name in module.SOUNDS]
    if twice := {name for name in names if names.count(name) > 1}:
        sys.exit(f"the game finds clips by name alone, but these exist twice: {', '.join(sorted(twice))}")
    jobs = list(all_jobs())
    if unknown := [pattern for pattern in wanted if not any(fnmatchcase(path.stem, pattern) for _, path, _ in jobs)]:
        sys.exit(f"unknown: {', '.join(unknown)}")
    jobs = [job for job in jobs if not wanted or any(fnmatchcase(job[1].stem, pattern) for pattern in wanted)]
    with Pool(4) as pool:
        for path in pool.imap_unordered(run, jobs):
            print(path.relative_to(CONTENT))


if __name__ == "__main__":
    main(sys.argv[1:])
