"""Matches, blockers and blasts on the board."""

from effects.sound import Sound
from synth import Glide, Hit, Noise, Notes, Scatter

# The steps of a cascade climb a pentatonic scale, so any of them may sound together.
CASCADE = ["C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6"]
BELOW = ["G4", "A4", "A4", "D5", "E5", "G5", "A5", "A5"]  # struck just before
TAKES = [(88, "celesta"), (76, "music box"), (96, "vibraphone")]  # velocity and second instrument
TILE_LEVEL = -5  # breaks together with a match, whose note must be heard


def match(step, velocity, second):
    """The further the cascade, the more glass sparkles over the wood."""
    pitch = CASCADE[step - 1]
    octave_above = pitch[0] + str(int(pitch[1]) + 1)
    return Sound([
        Notes("marimba", f"{BELOW[step - 1]} {pitch}", step=0.055, velocity=velocity, ring=0.5),
        Notes(second, octave_above, at=0.055, gain=0.16 + 0.05 * step, velocity=70, ring=0.6),
        Hit("wood", pitch, gain=0.03),
    ], level=-1)


SOUNDS = {
    # Every fifth sound of the game is one of these two, so they come in several takes.
    f"match_create_{step}": [match(step, *take) for take in TAKES] for step in (1, 2)
} | {
    f"match_create_{step}": match(step, *TAKES[0]) for step in range(3, 9)
} | {
    "board_cleared": Sound([
        Notes("harp", "G4 C5 E5 G5 C6", step=0.09, ring=1.4),
        Notes("marimba", "C4+G4 - - - C5+E5+G5", step=0.09, gain=0.8),
        Notes("glockenspiel", "C7", at=0.36, gain=0.35, velocity=70),
    ], room=40),
    "bomb": Sound([
        Hit("drum", 62, gain=1.1, ring=1.6),
        Noise(900, 90, 0.7, attack=0.004, gain=0.9, curve=5),
        Scatter("stone", 300, 1100, 14, 0.5, at=0.06, gain=0.22),
    ], room=35),
    "bomb_amphora_create": Sound([
        Hit("hollow", 330, gain=0.5),
        Hit("hollow", 440, at=0.08, gain=0.5),
        Notes("vibraphone", "E5 A5", step=0.08, at=0.1, gain=0.7, ring=0.5),
        Noise(500, 3500, 0.3, attack=0.2, gain=0.06),
    ], room=12),
    "chain_break": Sound([
        Hit("metal", 1250, gain=0.35, ring=0.35),
        Hit("metal", 930, at=0.05, gain=0.3, ring=0.3),
        Scatter("metal", 1400, 3400, 8, 0.28, at=0.05, gain=0.16, ring=0.22),
        Noise(2500, 1200, 0.08, gain=0.2),
    ], level=TILE_LEVEL),
    "combo_whoosh": Sound([
        Noise(300, 2600, 0.5, attack=0.28, gain=0.5, width=0.7, curve=4),
        Notes("harp", "C5 E5 G5 A5 C6 E6", step=0.045, at=0.14, gain=0.6, velocity=76),
    ], room=35),
    "crate_destroy": Sound([
        Hit("hollow", 170, gain=0.9),
        Hit("wood", 320, at=0.012, gain=0.6),
        Scatter("wood", 380, 1500, 12, 0.28, at=0.02, gain=0.4),
        Noise(1800, 500, 0.12, gain=0.25),
    ], level=TILE_LEVEL),
    "dirt_blocker_cleared": Sound([
        Hit("drum", 130, gain=0.5, ring=0.5),
        Noise(700, 260, 0.26, gain=0.7, curve=5, flutter=0.6),
        Scatter("stone", 500, 1500, 10, 0.3, at=0.03, gain=0.25),
    ], level=TILE_LEVEL),
    "dirt_destroy": Sound([
        Hit("drum", 165, gain=0.4, ring=0.4),
        Noise(950, 380, 0.2, gain=0.6, curve=5, flutter=0.6),
        Scatter("stone", 700, 1900, 6, 0.2, at=0.02, gain=0.2),
    ], level=TILE_LEVEL),
    "glowing_gem_fly_together": Sound([
        Notes("celesta", "G5 A5 C6 E6 G6", step=0.06, gain=0.7, velocity=74, ring=0.6),
        Glide(520, 1560, 0.4, attack=0.25, gain=0.07, warble=0.01),
        Notes("vibraphone", "C5+G5", at=0.28, gain=0.5, ring=0.6),
    ], room=12),
    "goal_tile_remove": Sound([
        Hit("stone", 620, gain=0.35),
        Notes("kalimba", "G5 D6", step=0.05, gain=0.8, ring=0.6),
        Scatter("glass", 1900, 3800, 5, 0.18, at=0.03, gain=0.07, ring=0.4),
    ]),
    "grass_destroy": Sound([
        Noise(2900, 1900, 0.1, attack=0.01, gain=0.4, flutter=0.8, curve=3),
        Hit("wood", 1150, at=0.03, gain=0.45, ring=0.4),
        Hit("wood", 1480, at=0.09, gain=0.3, ring=0.4),
        Noise(3600, 2300, 0.1, attack=0.01, at=0.09, gain=0.3, flutter=0.8),
    ], level=TILE_LEVEL - 1),
    "ice_break": Sound([
        Hit("glass", 1480, gain=0.4, ring=0.5),
        Scatter("glass", 1700, 4600, 18, 0.42, at=0.02, gain=0.2, ring=0.45),
        Noise(3200, 2100, 0.1, gain=0.2),
        Hit("stone", 480, gain=0.4),
    ], level=TILE_LEVEL, room=30),
    "ice_crack": Sound([
        Hit("stone", 900, gain=0.5),
        Hit("stone", 1300, at=0.035, gain=0.4),
        Hit("glass", 1960, at=0.035, gain=0.16, ring=0.3),
        Noise(2800, 1900, 0.06, gain=0.2),
    ], level=TILE_LEVEL),
    "no_more_moves": Sound([
        Notes("marimba", "E4 C4 A3", step=0.16, gain=0.9, ring=0.6),
        Notes("pizzicato", "E4 C4 A3+E3", step=0.16, gain=0.6, ring=0.5),
    ], room=30),
    "piece_pop": Sound([
        Glide(480, 1150, 0.07, attack=0.003, gain=0.6, curve=3),
        Hit("wood", 880, gain=0.25, ring=0.5),
    ], level=-5, room=10),
    "rune_rock_destroy": Sound([
        Hit("stone", 240, gain=0.9, ring=1.5),
        Noise(1200, 320, 0.3, gain=0.5, curve=5),
        Scatter("stone", 380, 1600, 16, 0.42, at=0.03, gain=0.35),
        Notes("celesta", "D6 A6", step=0.07, at=0.16, gain=0.35, velocity=66),
    ], level=TILE_LEVEL + 1, room=30),
    "sand_destroy": Sound([
        Noise(1300, 480, 0.3, attack=0.03, gain=0.5, flutter=0.3, curve=4),
        Hit("drum", 150, gain=0.3, ring=0.3),
    ], level=TILE_LEVEL - 1, room=6),
}
