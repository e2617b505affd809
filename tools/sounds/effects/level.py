"""From the start of a level to its rewards."""

from effects.sound import Sound
from synth import Glide, Hit, Noise, Notes, Scatter

SLOTS = ["C5", "D5", "E5", "G5", "A5"]  # a sequence climbs until its column is complete
STARS = {1: "C5 E5 G5", 2: "D5 G5 A5", 3: "E5 G5 C6 E6"}


def sequence_match(slot):
    return Sound([
        Notes("kalimba", SLOTS[slot - 1], gain=0.9, ring=0.7),
        Hit("glass", SLOTS[slot - 1].replace("5", "6"), gain=0.12, ring=0.7),
    ], level=-4, room=25)  # always together with a match


def star(number):
    return Sound([
        Hit("hollow", 196, gain=0.5),
        Notes("marimba", STARS[number], step=0.06, at=0.02, gain=0.8, ring=0.8),
        Notes("glockenspiel", STARS[number].split()[-1].replace("5", "6"), at=0.16, gain=0.2 + 0.05 * number,
              velocity=68, ring=1),
    ], level=2, room=30)


def firework(pitch, crackle):
    return Sound([
        Hit("drum", pitch, gain=0.8, ring=1.3),
        Noise(1300, 260, 0.5, gain=0.5, curve=6),
        Scatter("wood", 1800, 4200, crackle, 0.9, at=0.18, gain=0.14, ring=0.5),
    ], level=-4, room=65)


SOUNDS = {f"sequence_match_{slot}": sequence_match(slot) for slot in range(1, 6)} | {
    f"star{number}": star(number) for number in range(1, 4)
} | {
    f"firework_explode_{i}": firework(pitch, crackle) for i, (pitch, crackle) in
    enumerate([(70, 14), (82, 20), (64, 8), (76, 26)], 1)
} | {
    "timer_ticking": Sound([
        Hit("wood", 1150, gain=0.7, ring=0.5),
        Hit("wood", 860, at=0.5, gain=0.6, ring=0.5),
    ], level=-5, room=0, length=1),
    "jump": Sound([
        Glide(260, 620, 0.22, attack=0.02, gain=0.3),
        Noise(500, 1900, 0.35, attack=0.15, gain=0.35, width=0.6),
        Notes("marimba", "C5 G5", step=0.08, at=0.16, gain=0.6, ring=0.5),
    ], level=-2),
    "jump_meter_filled": Sound([
        Notes("marimba", "G4 A4 D5 G5", step=0.06, gain=0.8, ring=0.7),
        Glide(390, 1170, 0.3, attack=0.2, gain=0.12),
        Notes("celesta", "D6 G6", step=0.06, at=0.24, gain=0.3, ring=0.9),
    ], room=30),
    "new_star_achieved": Sound([
        Notes("marimba", "E5 G5 C6", step=0.07, gain=0.8, ring=0.8),
        Notes("glockenspiel", "C6 E6 G6", step=0.07, at=0.1, gain=0.3, velocity=70, ring=1),
    ], room=35),
    "phoenix_feather_use": Sound([
        Noise(400, 1600, 0.9, attack=0.35, gain=0.4, width=0.6, flutter=0.6),
        Notes("harp", "E4 A4 C5 E5 A5 C6 E6", step=0.07, at=0.15, gain=0.8, ring=1.6),
        Notes("choir", "E5+A5", at=0.5, gain=0.3, velocity=64, ring=1),
    ], room=50),
    "plant_break": Sound([
        Hit("wood", 460, gain=0.5),
        Noise(1900, 900, 0.25, attack=0.01, gain=0.5, flutter=0.7),
        Scatter("wood", 700, 1800, 7, 0.22, at=0.03, gain=0.3),
    ], level=-1),
    "rewarding_chime_2": Sound([
        Notes("vibraphone", "C5 G5 E6", step=0.09, gain=0.8, ring=1.2),
        Notes("harp", "C4+G4", gain=0.5, ring=1.2),
    ], room=40),
    "firework_shoot": Sound([
        Glide(500, 1500, 0.75, attack=0.08, gain=0.16, curve=2, warble=0.015, warble_speed=17),
        Noise(700, 2400, 0.8, attack=0.06, gain=0.4, curve=2.5),
    ], level=-6, room=45),
    "level_start_text_fly_in_out": Sound([
        Noise(320, 1700, 0.45, attack=0.22, gain=0.45, width=0.6),
        Notes("harp", "G4 C5 G5", step=0.06, at=0.15, gain=0.5, ring=0.9),
    ], level=-3, room=30),
    "level_summary_counting": Sound([
        Hit("wood", 1050, gain=0.5, ring=0.5),
        Hit("glass", 2100, gain=0.12, ring=0.15),
    ], level=-6, room=10),
    "ran_out_of_moves": Sound([
        Notes("marimba", "G4 E4 D4 C4", step=0.17, gain=0.8, ring=0.8),
        Notes("clarinet", "- - - C4+E4", step=0.17, gain=0.4, velocity=64, ring=0.9),
    ], room=35),
    "rewarding chime 55": Sound([
        Notes("marimba", "G4 A4 D5 G5 A5", step=0.06, gain=0.8, ring=0.8),
        Notes("glockenspiel", "D6 G6", step=0.08, at=0.26, gain=0.3, velocity=68, ring=1.1),
    ], room=35),
    "rewarding chime 28": Sound([
        Notes("celesta", "G5 C6 E6 A6", step=0.07, gain=0.8, ring=1),
    ], level=-1, room=35),
    "rewarding chime 31": Sound([
        Notes("harp", "C4 E4 G4 C5 E5 G5", step=0.06, gain=0.8, ring=1.4),
        Notes("vibraphone", "C5+G5", at=0.36, gain=0.5, ring=1.1),
    ], room=40),
    "new_power-up_unlock": Sound([
        Hit("hollow", 150, gain=0.5),
        Notes("harp", "C4 E4 G4 A4 D5 G5", step=0.065, at=0.05, gain=0.8, ring=1.6),
        Notes("horn", "C5+E5+G5", at=0.42, gain=0.45, velocity=76, ring=0.9),
        Notes("glockenspiel", "G6", at=0.46, gain=0.25, velocity=66, ring=1.2),
    ], room=45),
    "buy_item_from_shop": Sound([
        Hit("metal", 2350, gain=0.25, ring=0.35),
        Hit("metal", 2790, at=0.07, gain=0.25, ring=0.4),
        Notes("marimba", "E5 A5", step=0.07, at=0.05, gain=0.7, ring=0.6),
    ], room=25),
    "gift_open": Sound([
        Hit("hollow", 290, gain=0.6),
        Noise(1400, 3000, 0.2, attack=0.05, gain=0.25, flutter=0.6),
        Notes("harp", "C5 E5 G5 C6 E6", step=0.05, at=0.1, gain=0.7, ring=1.3),
        Notes("celesta", "G6 C7", step=0.07, at=0.34, gain=0.3, ring=1),
    ], room=35),
    "rewarding_chime_50": Sound([
        Notes("kalimba", "D5 G5", step=0.06, gain=0.8, ring=0.8),
        Notes("glockenspiel", "D6", at=0.12, gain=0.25, velocity=64, ring=0.9),
    ], level=-1, room=30),
    "rewarding_riff_2": Sound([
        Notes("marimba", "C4+G4 - E4+C5 G4+E5 - C5+E5+G5", step=0.1, gain=0.8, ring=1),
        Notes("flute", "- - E5 G5 - C6", step=0.1, gain=0.45, velocity=86, ring=0.45),
        Notes("harp", "C5 E5 G5 C6", step=0.06, at=0.5, gain=0.5, ring=1.3),
    ], room=40),
}
