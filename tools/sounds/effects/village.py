"""The village: trade, building, and its ambience.

The `ambience_*` clips loop for as long as the village is shown; one of the `village_*` clips plays now and then.
"""

from effects.sound import Sound
from synth import Drum, Glide, Hit, Noise, Notes


def song(phrases, level=-12):
    """A bird: every phrase is (start, from Hz, to Hz, seconds)."""
    return Sound([Glide(start, end, seconds, attack=0.012, at=at, gain=0.4, curve=2, warble=0.02, warble_speed=38)
                  for at, start, end, seconds in phrases], level=level, room=55)


def cuckoo(calls):
    return [(1.5 * i + at, pitch, pitch - 10, seconds) for i in range(calls)
            for at, pitch, seconds in ((0, 700, 0.2), (0.42, 560, 0.32))]


SOUNDS = {
    "ambience_leaves": Sound([
        Noise(520, 640, 25, attack=0.5, gain=0.5, width=1.2, curve=0, flutter=0.75),
        Noise(2100, 1700, 25, attack=0.5, gain=0.22, curve=0, flutter=0.9),
    ], level=-17, room=0, loop=20),
    "ambience_brook": Sound([
        Noise(620, 700, 22, attack=0.5, gain=0.4, width=0.9, curve=0, flutter=0.35),
        *[Glide(380 + 97 * i % 420, 620 + 131 * i % 640, 0.07 + 0.01 * (i % 5), at=0.075 * i + 0.03 * (i * i % 7) / 7,
                gain=0.05 + 0.02 * (i * 5 % 7), curve=3) for i in range(285)],
    ], level=-18, room=12, loop=17),
    "village_finch": [
        song([(0.11 * i, 3300 + 210 * (i % 3), 2700 + 160 * (i % 4), 0.075) for i in range(8)]),
        song([(0.15 * i - 0.01 * i * i, 3700 - 190 * i, 3100 - 170 * i, 0.08) for i in range(5)] +
             [(0.62, 2500, 3400, 0.14)]),
    ],
    "village_blackbird": [
        song([(0, 1900, 2150, 0.2), (0.25, 2400, 1850, 0.22), (0.52, 2050, 2080, 0.16), (0.74, 2700, 2300, 0.1),
              (0.87, 3100, 3500, 0.09)]),
        song([(0, 2300, 2280, 0.18), (0.22, 1800, 1820, 0.14), (0.4, 2050, 2500, 0.24), (0.95, 2500, 2100, 0.2),
              (1.2, 3300, 2900, 0.08)]),
    ],
    "village_cuckoo": [song(cuckoo(2), level=-6), song(cuckoo(3), level=-6)],
    "village_tit": [
        song([(0.3 * i + 0.14 * j, 4100 - 900 * j, 4000 - 900 * j, 0.1) for i in range(4) for j in (0, 1)]),
        song([(0.36 * i + 0.11 * j, 3900 - 500 * j, 3800 - 500 * j, 0.08) for i in range(3) for j in (0, 1, 2)]),
    ],
    "village_woodpecker": [
        Sound([Hit("hollow", 640, at=0.055 * i, gain=0.6 - 0.03 * i, ring=0.4) for i in range(strokes)],
              level=-14, room=75) for strokes in (13, 8)
    ],
    "village_hammer": Sound([
        Hit("wood", 390 + 12 * i, at=0.42 * i, gain=0.7, ring=0.8) for i in range(4)], level=-14, room=70),
    "village_bell": Sound([Hit("bell", 392, gain=0.5), Hit("bell", 330, at=1.5, gain=0.5)], level=-7, room=85),
    "village_cowbells": Sound([
        Hit("metal", 560 + 70 * (i * 3 % 4), at=0.23 * i + 0.05 * (i * i % 3), gain=0.2 + 0.1 * (i % 3), ring=0.35)
        for i in range(9)], level=-15, room=65),
    "cart_rolling_away": Sound([
        Noise(240, 170, 2.2, attack=0.25, gain=0.6, curve=2.4, flutter=0.5),
        *[Hit("hollow", 150 + 23 * (i % 4), at=0.17 * i, gain=0.5 * 0.86 ** i, ring=0.7) for i in range(13)],
        *[Hit("wood", 900 + 60 * (i % 2), at=0.34 * i + 0.08, gain=0.2 * 0.8 ** i, ring=0.4) for i in range(6)],
    ], level=-2, room=30),
    "send_tribute": Sound([
        Notes("horn", "A4 D5", step=0.16, gain=0.6, velocity=80, ring=0.4),
        Notes("harp", "D4 A4 D5 E5 A5", step=0.07, at=0.1, gain=0.7, ring=1.4),
        Hit("drum", 110, gain=0.3),
    ], room=45),
    "unlock_upgrade": Sound([
        Hit("wood", 380, gain=0.6),
        Hit("wood", 410, at=0.16, gain=0.6),
        Hit("hollow", 170, at=0.32, gain=0.6),
        Notes("marimba", "D5 E5 A5 D6", step=0.07, at=0.32, gain=0.8, ring=0.9),
        Notes("harp", "D4 A4 D5 E5 A5", step=0.06, at=0.36, gain=0.6, ring=1.5),
    ], room=40),
    "upgrades_scroll": Sound([Noise(900, 1900, 0.24, attack=0.1, gain=0.4, flutter=0.5)], level=-7, room=12),
    "sleighbells": Sound([
        Drum("sleigh bells", at=0.17 * i, gain=0.5 - 0.03 * i, velocity=110 - 30 * (i % 2)) for i in range(10)
    ], level=-4, room=35),
}
