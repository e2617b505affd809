"""The small boards between the levels: locks, pipes, mirrors, glyphs."""

from effects.sound import Sound
from synth import Glide, Hit, Noise, Notes

SOUNDS = {
    "CP_correct": Sound([Notes("kalimba", "C5 G5", step=0.07, ring=0.6), Hit("wood", 520, gain=0.3)], level=-1),
    "CP_wrong": Sound([Notes("marimba", "E4 Eb4", step=0.1, ring=0.4), Hit("hollow", 160, gain=0.4)], level=-2),
    "LC_crystal": Sound([
        Hit("glass", "E6", gain=0.5, ring=1.4),
        Hit("glass", "A6", at=0.06, gain=0.3, ring=1.2),
        Notes("celesta", "E5 A5", step=0.06, gain=0.5, ring=1),
    ], level=-1, room=45),
    "LC_mirror_clicked": Sound([
        Hit("stone", 700, gain=0.4),
        Hit("glass", 1650, at=0.03, gain=0.3, ring=0.35),
        Noise(700, 1100, 0.16, attack=0.04, gain=0.2),
    ], level=-5),
    "WP_mouse_down": Sound([Hit("wood", 500, gain=0.7, ring=0.6)], level=-7, room=10),
    "WP_mouse_up": Sound([Hit("wood", 390, gain=0.7, ring=0.7)], level=-7, room=10),
    "bridge_builder_match_made": Sound([
        Hit("hollow", 185, gain=0.7),
        Hit("wood", 410, at=0.02, gain=0.5),
        Hit("hollow", 220, at=0.14, gain=0.7),
        Hit("wood", 470, at=0.16, gain=0.5),
    ]),
    "castle_complete_clue": Sound([Notes("marimba", "G4 D5", step=0.07, ring=0.6)], level=-1),
    "castle_uncomplete_clue": Sound([Notes("marimba", "D5 A4", step=0.07, velocity=78, ring=0.5)], level=-3),
    "difference_collect": Sound([
        Notes("kalimba", "A5 D6", step=0.06, ring=0.6),
        Hit("glass", "D7", at=0.06, gain=0.1, ring=0.7),
    ], level=-1, room=30),
    "glyphs_complete_row": Sound([Notes("marimba", "C5 E5 G5 C6", step=0.055, ring=0.7)], room=30),
    "glyphs_fill_in_cell": Sound([
        Hit("stone", 620, gain=0.7),
        Hit("wood", 480, gain=0.4, ring=0.6),
    ], level=-4, room=12),
    "glyphs_mess_up": Sound([
        Hit("stone", 260, gain=0.6),
        Notes("marimba", "F4 D4", step=0.11, gain=0.8, ring=0.5),
    ], level=-2),
    "lockpicking_clear_row": Sound([
        Hit("metal", 900, gain=0.25, ring=0.3),
        Hit("metal", 1200, at=0.07, gain=0.25, ring=0.3),
        Notes("marimba", "D5 A5", step=0.07, at=0.03, gain=0.7, ring=0.6),
    ], room=25),
    "lockpicking_match_made": Sound([
        Hit("metal", 1450, gain=0.25, ring=0.25),
        Hit("stone", 800, at=0.04, gain=0.5),
        Notes("kalimba", "G5", at=0.03, gain=0.7, ring=0.5),
    ], level=-1),
    "lockpicking_tumbler_tripped": Sound([
        Noise(900, 1300, 0.1, attack=0.03, gain=0.2),
        Hit("stone", 950, at=0.08, gain=0.6),
        Hit("metal", 1700, at=0.08, gain=0.1, ring=0.15),
    ], level=-4, room=12),
    "move_water_complete": Sound([
        *[Glide(400 + 90 * i, 800 + 160 * i, 0.1, at=0.07 * i, gain=0.35) for i in range(5)],
        Notes("marimba", "C5 E5 G5 C6", step=0.08, at=0.1, gain=0.7, ring=0.8),
    ], room=35),
    "move_water_pickup": Sound([Glide(380, 820, 0.1, gain=0.6), Hit("hollow", 330, gain=0.2)], level=-6, room=15),
    "move_water_putdown": Sound([Glide(640, 330, 0.1, gain=0.5), Hit("hollow", 240, gain=0.4)], level=-6, room=15),
    "pipes_rotate": Sound([
        Hit("wood", 700, gain=0.15, ring=0.4),  # the touch
        Noise(600, 900, 0.18, attack=0.08, gain=0.2),
        Hit("metal", 520, at=0.18, gain=0.3, ring=0.2),  # the pipe has turned
        Hit("hollow", 300, at=0.18, gain=0.5, ring=0.7),
    ], level=-4, room=15),
    "pipes_water": Sound([
        Noise(450, 1000, 1.4, attack=0.3, gain=0.5, flutter=0.6, curve=2),
        *[Glide(330 + 83 * i % 270, 760 + 110 * i % 420, 0.09, at=0.15 + 0.1 * i, gain=0.3) for i in range(10)],
        Notes("marimba", "G4 C5 E5 G5", step=0.09, at=0.6, gain=0.6, ring=0.8),
    ], room=35),
    "revude_completed": Sound([
        Notes("marimba", "C5 - C5 E5 G5 - C6", step=0.08, gain=0.8, ring=0.9),
        Notes("harp", "C4 G4 C5 E5 G5 C6 E6", step=0.07, at=0.2, gain=0.6, ring=1.5),
        Notes("flute", "E5 G5 C6", step=0.12, at=0.3, gain=0.35, velocity=84, ring=0.4),
    ], room=45),
}
