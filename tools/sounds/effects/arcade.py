"""Cards, merging tiles, flower beds and the slot machine."""

from effects.sound import Sound
from synth import Glide, Hit, Noise, Notes, Scatter

CARD = Noise(1500, 2600, 0.09, attack=0.03, gain=0.4)

SOUNDS = {
    "CardsBottom": Sound([CARD, Hit("wood", 310, at=0.07, gain=0.4, ring=0.5)], level=-7, room=12),
    "Hand": Sound([Notes("marimba", "E5 G5 C6", step=0.06, ring=0.7)], room=30),
    "Quota": Sound([
        Notes("marimba", "C5 E5 G5 C6", step=0.06, ring=0.8),
        Notes("glockenspiel", "G6", at=0.2, gain=0.25, velocity=66, ring=1),
    ], room=35),
    "flipCard": Sound([CARD, Noise(2300, 1500, 0.06, attack=0.01, at=0.08, gain=0.35)], level=-8, room=10),
    "startDrag": Sound([CARD, Hit("wood", 560, gain=0.2, ring=0.4)], level=-8, room=10),
    "stopDrag": Sound([Hit("wood", 350, gain=0.5, ring=0.6), Noise(1300, 900, 0.05, gain=0.2)], level=-8, room=10),
    "moveMadeSound": Sound([
        Hit("wood", 620, gain=0.12, ring=0.4),  # the touch
        Noise(500, 1000, 0.2, attack=0.1, gain=0.3),
        Hit("hollow", 260, at=0.18, gain=0.4, ring=0.5),  # the piece has arrived
    ], level=-6, room=12),
    "matchMadeSound": Sound([Hit("hollow", 300, gain=0.4), Notes("marimba", "C5 G5", step=0.05, ring=0.5)], level=-1),
    "newPieceSound": Sound([
        Notes("marimba", "G4 C5 E5 G5", step=0.06, ring=0.8),
        Notes("celesta", "C6 E6", step=0.06, at=0.2, gain=0.4, ring=0.9),
    ], room=35),
    "endGameSound": Sound([
        Notes("marimba", "G4 E4 C4", step=0.17, ring=0.9),
        Notes("harp", "C4 G4 E5", step=0.09, at=0.36, gain=0.5, ring=1.3),
    ], room=40),
    "m_cancel_match": Sound([Notes("marimba", "D4 Bb3", step=0.09, ring=0.4), Hit("drum", 140, gain=0.3)], level=-2),
    "m_clear_dirt": Sound([
        Noise(900, 380, 0.22, gain=0.6, curve=5, flutter=0.6),
        Scatter("stone", 700, 1800, 6, 0.2, gain=0.25),
    ], level=-1),
    "m_correctSound": Sound([Notes("kalimba", "E5 A5", step=0.06, ring=0.6)], level=-1, room=25),
    "m_crateDestroy": Sound([Hit("hollow", 185, gain=0.8), Scatter("wood", 420, 1500, 10, 0.26, gain=0.5)]),
    "m_match_create": Sound([Notes("marimba", "A4 D5", step=0.05, ring=0.5), Hit("wood", 590, gain=0.15)], level=-1),
    "m_new_flower": Sound([
        Glide(420, 840, 0.16, attack=0.04, gain=0.35),
        Notes("kalimba", "D5 G5 A5", step=0.05, at=0.05, gain=0.8, ring=0.7),
    ], level=-1, room=25),
    "m_place_flower": Sound([
        Hit("drum", 170, gain=0.5, ring=0.4),
        Noise(900, 500, 0.12, gain=0.35, flutter=0.6),
        Notes("kalimba", "D5", at=0.04, gain=0.4, ring=0.4),
    ], level=-3, room=15),
    "m_plate_cleared": Sound([Hit("glass", 1320, gain=0.4, ring=0.5), Noise(1200, 2200, 0.16, attack=0.06, gain=0.25)],
                             level=-2),
    "m_resource_vein_match": Sound([
        Hit("stone", 540, gain=0.5),
        Notes("marimba", "C5 E5 G5", step=0.05, gain=0.8, ring=0.6),
    ], room=25),
    "m_swipe": Sound([Noise(500, 2300, 0.3, attack=0.13, gain=0.5, width=0.6)], level=-4, room=15),
    "rewarding chime 33": Sound([
        Notes("vibraphone", "G5 C6", step=0.08, gain=0.8, ring=0.9),
        Notes("glockenspiel", "E6", at=0.16, gain=0.25, velocity=66, ring=0.9),
    ], level=-1, room=35),
    "slot_machine_level_pull": Sound([
        Hit("hollow", 210, gain=0.5),
        *[Hit("stone", 700 + 45 * i, at=0.08 + 0.045 * i, gain=0.35) for i in range(6)],
        Hit("metal", 480, at=0.4, gain=0.3, ring=0.4),
        Hit("hollow", 160, at=0.4, gain=0.6),
    ], level=-1, room=20),
    "slot_machine_reels": Sound([
        *[Hit("wood", (620, 520, 570)[i % 3], at=i / 15, gain=0.4, ring=0.3) for i in range(90)],
        *[Hit("hollow", 150, at=i / 5, gain=0.2, ring=0.6) for i in range(30)],
    ], level=-8, room=8, loop=3),
    "slow_machine_coin_drop": Sound([
        Hit("metal", 2450, gain=0.4, ring=0.5),
        Hit("metal", 2780, at=0.11, gain=0.3, ring=0.4),
        Hit("metal", 2620, at=0.18, gain=0.2, ring=0.3),
        Hit("hollow", 340, at=0.27, gain=0.35),
    ], level=-2, room=20),
    "slow_machine_slot_stop": Sound([
        Hit("hollow", 230, gain=0.7, ring=0.7),
        Hit("stone", 760, gain=0.4),
        Notes("marimba", "G4", gain=0.4, ring=0.3),
    ], level=-2, room=15),
}
