"""Power-ups, finds and obstacles on the board."""

from effects.sound import Sound
from synth import Glide, Hit, Noise, Notes, Scatter

SOUNDS = {
    "bonus_goal_complete": Sound([
        Notes("marimba", "D5 G5 A5 D6", step=0.08, gain=0.9, ring=0.8),
        Notes("celesta", "A6 D7", step=0.08, at=0.24, gain=0.35, velocity=70),
    ], room=35),
    "collect_chronicle_rune": Sound([
        Notes("harp", "A4 D5 E5 A5 D6", step=0.08, gain=0.8, ring=1.5),
        Notes("choir", "D5+A5", at=0.3, gain=0.35, velocity=64, ring=0.9),
        Notes("celesta", "E7", at=0.42, gain=0.25, velocity=60, ring=1.4),
    ], room=50),
    "collect_item": Sound([
        Notes("kalimba", "G5 C6", step=0.07, gain=0.9, ring=0.7),
        Notes("glockenspiel", "E6", at=0.14, gain=0.25, velocity=64, ring=0.8),
    ], room=25),
    "fire_powerup_start": Sound([
        Noise(300, 1100, 0.7, attack=0.12, gain=0.8, curve=3, flutter=0.5),
        Scatter("wood", 900, 2600, 10, 0.6, at=0.1, gain=0.2),
    ], room=25),
    "fire_powerup_extend": Sound([
        Noise(450, 1300, 0.45, attack=0.08, gain=0.7, curve=3, flutter=0.6),
        Scatter("wood", 1100, 2800, 7, 0.4, at=0.05, gain=0.22),
    ], room=20),
    "lightning": Sound([
        Noise(5200, 700, 0.22, attack=0.002, gain=0.6, curve=4, flutter=0.7),
        Noise(420, 110, 0.8, attack=0.02, at=0.08, gain=0.7, curve=4, flutter=0.4),
        Scatter("glass", 1500, 4000, 7, 0.25, gain=0.14, ring=0.3),
        Hit("drum", 75, at=0.07, gain=0.6),
    ], room=45),
    "morningstar_hit": Sound([
        Hit("stone", 210, gain=0.9, ring=1.6),
        Hit("metal", 410, gain=0.35, ring=0.5),
        Hit("drum", 85, gain=0.7),
        Scatter("stone", 450, 1400, 8, 0.25, at=0.03, gain=0.25),
    ], room=30),
    "portal_activate": Sound([
        Notes("harp", "D4 A4 D5 E5 A5 D6", step=0.09, gain=0.7, ring=1.6),
        Glide(147, 588, 0.9, attack=0.5, gain=0.25, warble=0.02, warble_speed=7),
        Noise(400, 2200, 0.9, attack=0.6, gain=0.2, width=0.4),
    ], room=60),
    "portal_use": Sound([
        Glide(880, 220, 0.5, attack=0.05, gain=0.3, warble=0.03, warble_speed=9),
        Noise(2600, 400, 0.55, attack=0.1, gain=0.35, width=0.5),
        Notes("vibraphone", "A5 E5 D5", step=0.09, at=0.15, gain=0.5),
    ], room=55),
    "resource_vein_deplete": Sound([
        Hit("stone", 320, gain=0.8, ring=1.3),
        Scatter("stone", 420, 1700, 14, 0.45, at=0.05, gain=0.32),
        Notes("marimba", "G4 C5 E5 G5", step=0.07, at=0.1, gain=0.7, ring=0.7),
    ], room=30),
    "resource_vein_match": Sound([
        Hit("stone", 560, gain=0.5),
        Hit("metal", 1050, gain=0.2, ring=0.4),
        Notes("kalimba", "C5 G5", step=0.06, at=0.03, gain=0.8, ring=0.6),
    ], room=25),
    "sequence_complete": Sound([
        Notes("marimba", "C5 D5 E5 G5 C6", step=0.075, gain=0.8, ring=0.8),
        Notes("flute", "G5 C6", step=0.15, at=0.3, gain=0.4, velocity=80, ring=0.35),
        Notes("celesta", "G6+C7", at=0.45, gain=0.3, velocity=64, ring=1.2),
    ], room=40),
    "tornado": Sound([
        Noise(260, 900, 0.9, attack=0.35, gain=0.8, width=0.45, curve=2, flutter=0.4),
        Noise(900, 320, 0.9, attack=0.2, at=0.6, gain=0.7, width=0.45, curve=3, flutter=0.4),
        Noise(1600, 3000, 1.2, attack=0.6, at=0.1, gain=0.12, flutter=0.7),
    ], room=35),
    "treasure_chest_unlock": Sound([
        Hit("metal", 700, gain=0.25, ring=0.25),
        Hit("stone", 500, at=0.09, gain=0.4),
        Hit("hollow", 190, at=0.2, gain=0.7),
        Notes("harp", "G4 C5 E5 G5 A5 E6", step=0.055, at=0.28, gain=0.7, ring=1.5),
        Notes("glockenspiel", "G6 A6", step=0.08, at=0.6, gain=0.25, velocity=66, ring=1.2),
    ], room=40),
    "use_boots_power-up": Sound([
        Hit("drum", 150, gain=0.5, ring=0.4),
        Hit("drum", 170, at=0.12, gain=0.5, ring=0.4),
        Noise(500, 2400, 0.4, attack=0.2, at=0.16, gain=0.4, width=0.6),
        Notes("marimba", "G5 C6", step=0.07, at=0.34, gain=0.6, ring=0.6),
    ], room=25),
    "zoom": Sound([
        Noise(350, 1400, 0.32, attack=0.14, gain=0.5, width=0.5),
        Glide(300, 600, 0.3, attack=0.12, gain=0.14),
    ], level=-4, room=20),
    # Obstacles that open a way; the obstacle catalogue names them.
    "unlock_bridge_wood": Sound([
        *[Hit("hollow", pitch, at=0.16 * i, gain=0.7) for i, pitch in enumerate((175, 196, 185, 220, 233))],
        *[Hit("wood", 2 * pitch, at=0.16 * i + 0.03, gain=0.35) for i, pitch in enumerate((175, 196, 185, 220, 233))],
        Notes("marimba", "C5+G5", at=0.85, gain=0.6),
    ], room=30),
    "unlock_bridge_stone": Sound([
        *[Hit("stone", pitch, at=0.2 * i, gain=0.9, ring=1.8) for i, pitch in enumerate((170, 190, 180, 210))],
        Noise(500, 260, 0.9, attack=0.1, gain=0.35, flutter=0.6),
        Notes("marimba", "C5+G5", at=0.85, gain=0.6),
    ], room=35),
    "unlock_gate": Sound([
        Hit("metal", 620, gain=0.3, ring=0.3),
        Hit("stone", 420, at=0.1, gain=0.5),
        Glide(150, 210, 0.7, attack=0.2, at=0.25, gain=0.2, warble=0.05, warble_speed=31),
        Noise(420, 240, 0.8, attack=0.2, at=0.25, gain=0.5, flutter=0.6),
        Hit("hollow", 130, at=1.0, gain=0.8),
    ], room=40),
    "unlock_rockpile": Sound([
        Hit("stone", 190, gain=0.9, ring=1.6),
        Hit("stone", 230, at=0.22, gain=0.8, ring=1.6),
        Noise(700, 180, 1.0, at=0.2, gain=0.7, curve=4, flutter=0.5),
        Scatter("stone", 200, 1300, 30, 1.0, at=0.24, gain=0.4, ring=1.4),
    ], room=40),
    "unlock_forest": Sound([
        Hit("wood", 240, gain=0.9),
        Hit("wood", 255, at=0.3, gain=0.9),
        Noise(2200, 900, 1.0, attack=0.3, at=0.5, gain=0.45, flutter=0.8, curve=2),
        Scatter("wood", 350, 1600, 16, 0.6, at=0.6, gain=0.35),
        Hit("drum", 80, at=1.2, gain=0.8),
    ], room=35),
    "unlock_lians": Sound([
        Noise(1700, 3400, 0.2, attack=0.1, gain=0.4, width=0.6),
        Noise(1900, 3600, 0.2, attack=0.1, at=0.28, gain=0.4, width=0.6),
        Noise(2600, 1300, 0.6, attack=0.08, at=0.45, gain=0.45, flutter=0.8),
        Hit("wood", 420, at=0.1, gain=0.3),
        Hit("wood", 460, at=0.38, gain=0.3),
    ], room=25),
    "unlock_river": Sound([
        Noise(500, 1100, 1.3, attack=0.3, gain=0.5, flutter=0.7, curve=2),
        *[Glide(300 + 70 * i % 260, 700 + 90 * i % 400, 0.09, at=0.1 + 0.11 * i, gain=0.22) for i in range(9)],
    ], room=30),
    "unlock_cave": Sound([
        Noise(260, 150, 1.1, attack=0.25, gain=0.9, flutter=0.5, curve=3),
        Scatter("stone", 260, 900, 12, 0.8, at=0.2, gain=0.35, ring=1.5),
        Notes("vibraphone", "D4+A4", at=0.7, gain=0.45, ring=1.2),
    ], room=70),
    "unlock_waterfall": Sound([
        Noise(1500, 700, 1.4, attack=0.2, gain=0.6, flutter=0.4, curve=3),
        Noise(3800, 2400, 1.2, attack=0.2, gain=0.15, flutter=0.5),
        *[Glide(420 + 60 * i % 200, 900, 0.08, at=0.5 + 0.1 * i, gain=0.2) for i in range(6)],
    ], room=40),
}
