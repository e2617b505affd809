"""Sounds in dialogues, whose steps name these clips."""

from effects.sound import Sound
from synth import Glide, Hit, Noise, Notes, Scatter

SOUNDS = {
    "story_knock": Sound([Hit("hollow", 190, at=0.2 * i, gain=0.7, ring=0.8) for i in range(3)], level=-2, room=35),
    "story_magic": Sound([
        Notes("celesta", "E6 A5 G6 D6 A6 E6", step=0.08, gain=0.6, velocity=70, ring=1.2),
        Notes("choir", "E4+A4", gain=0.35, velocity=62, ring=1.2),
        Noise(1500, 3200, 0.9, attack=0.4, gain=0.08, width=0.4),
    ], level=-2, room=60),
    "story_rumble": Sound([
        Noise(130, 90, 1.8, attack=0.4, gain=0.9, curve=2, flutter=0.5),
        Scatter("stone", 240, 800, 14, 1.3, at=0.3, gain=0.25, ring=1.5),
    ], level=-2, room=55),
    "story_splash": Sound([
        Noise(1600, 600, 0.5, gain=0.6, curve=4, flutter=0.4),
        *[Glide(350 + 90 * i, 800 + 70 * i, 0.08, at=0.12 + 0.09 * i, gain=0.3) for i in range(5)],
    ], level=-2, room=30),
    "story_surprise": Sound([Notes("pizzicato", "C4+E4+A4 - Eb4+A4+C5", step=0.1, ring=0.5)], level=-2, room=35),
}
