"""Buttons, windows and notices."""

from effects.sound import Sound
from synth import Hit, Noise, Notes

SOUNDS = {
    "button_click": Sound([
        Hit("wood", 620, gain=0.7, ring=0.6),
        Hit("wood", 930, at=0.022, gain=0.35, ring=0.5),
    ], level=-7, room=10),
    "menu_slide_in": Sound([
        Noise(380, 1500, 0.34, attack=0.16, gain=0.5, width=0.8, curve=4),
        Hit("hollow", 262, at=0.27, gain=0.35, ring=0.7),
    ], level=-5, room=20),
    "level_complete_new": Sound([
        Notes("marimba", "C4+G4 - E4+C5 - G4+E5 - C5+G5 - - C5+E5+G5+C6", step=0.085, gain=0.9, ring=1.3),
        Notes("harp", "C4 E4 G4 C5 E5 G5 C6 E6 G6 C7", step=0.07, at=0.1, gain=0.7, ring=1.8),
        Notes("horn", "G4+C5+E5", at=0.76, gain=0.5, velocity=80, ring=1.2),
        Notes("glockenspiel", "G6 C7", step=0.1, at=0.78, gain=0.3, velocity=70, ring=1.5),
    ], level=2, room=50),
    "notification chime": Sound([
        Notes("vibraphone", "E5 G5 C6", step=0.12, gain=0.8, ring=1.2),
        Notes("glockenspiel", "E6 G6", step=0.12, at=0.12, gain=0.22, velocity=64),
    ], level=-1, room=40),
}
