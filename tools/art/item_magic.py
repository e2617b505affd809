"""Charges of power-ups, refills, runes, medallions and badges."""

import math
import random

from chips import line
from item_parts import bottle, placed, ring, shine
from powerups import POWERUPS
from svg import HUES, box, circle, polygon, ring_points


def orb(p, hue="blue"):
    """The glass ball that a charge sits in."""
    p.shadow(96, 180, 48, 8)
    p.add(f'<circle cx="96" cy="100" r="92" fill="{p.glow(HUES[hue][0], .4, .6)}"/>')
    p.solid(circle(96, 102, 70), hue, 11, .3, .9, 5)
    p.solid("M52 160 Q96 186 140 160 L148 176 Q96 198 44 176Z", "gold", 8, .5)
    p.gloss("M36 92 C40 62 62 44 90 40 C68 54 54 72 50 100 C44 106 34 102 36 92Z", .75)


def charge(power_up):
    def draw(p):
        orb(p)
        with placed(p, 96 - 96 * .88, 84 - 96 * .88, size=.88):
            POWERUPS[power_up](p)
        p.glint(158, 48, 14)
    return draw


def any_charge(p):
    orb(p, "purple")
    for i, hue in enumerate(("red", "yellow", "green", "teal", "blue", "pink")):
        with placed(p, 96, 94, i * 60):
            p.solid("M0 -8 C-24 -18 -24 -46 0 -64 C24 -46 24 -18 0 -8Z", hue, 8, .4)
    p.solid(polygon(ring_points(96, 94, (25, 12), 10), 3), "cream", 8, .2)
    p.glint(154, 40, 16)


def plus(p, x, y):
    p.solid(circle(x, y, 27), "green", 9, .4, .8, 3)
    p.add(f'<path d="M{x - 5} {y - 16} h10 v11 h11 v10 h-11 v11 h-10 v-11 h-11 v-10 h11Z" fill="#fff"/>')


def refill_powerup(p):
    p.shadow(92, 180, 54, 8)
    bottle(p, circle(88, 116, 56) + "M70 32 H106 V78 H70Z", "ice", "blue", 96, (88, 32))
    p.solid(box(66, 46, 44, 14, 5), "gold", 7)
    p.solid(polygon([(94, 84), (112, 84), (98, 110), (116, 110), (70, 156), (82, 124), (62, 124)], 4), "yellow", 8, .3)
    shine(p, "M44 120 C44 100 54 86 68 78", 8, .9)
    plus(p, 152, 148)


def refill_timer(p):
    p.shadow(88, 180, 54, 8)
    glass = "M48 40 H128 C128 76 108 86 104 98 C108 110 128 120 128 158 H48 C48 120 68 110 72 98 C68 86 48 76 48 40Z"
    p.solid(glass, "ice", 10, .25)
    p.add(f'<g clip-path="{p.clip(glass)}"><path d="M40 62 Q88 72 136 62 L104 96 H72Z M40 156 C60 122 80 116 88 116 C96 116 116 122 136 156Z" fill="{p.linear("#fff2a8", "#f2a632")}"/></g>',
          line("M88 96 V124", "#f2b632", 5))
    shine(p, "M60 52 C62 66 66 74 72 80", 7, .95)
    for y in (18, 154):
        p.solid(box(34, y, 108, 24, 9), "wood", 10, .5)
        shine(p, f"M48 {y + 7} H96", 5, .5)
    plus(p, 152, 142)


# The sign cut into each rune. Their stone is always the same.
RUNES = (
    "M83 56 V140 M83 72 L111 92 M83 100 L111 120",
    "M72 60 V136 M72 60 L120 92 V136",
    "M96 54 L126 96 L96 138 L66 96Z",
    "M72 60 L120 136 M120 60 L72 136",
    "M96 54 V140 M96 54 L68 82 M96 54 L124 82",
    "M72 130 L96 66 L120 130 M82 112 H110",
    "M114 62 L74 96 L114 132",
    "M96 54 V140 M70 76 L122 118 M122 76 L70 118",
    "M74 58 V138 M118 58 V138 M74 82 L118 114",
    "M96 96 m0 -12 a12 12 0 1 1 -12 12 a26 26 0 1 1 26 26 a40 40 0 0 1 -40 -34",
)
RUNE_STONE = polygon(ring_points(96, 100, (86,), 5), 26)


def rune(number):
    sign = RUNES[number - 1]

    def draw(p):
        p.add(f'<circle cx="96" cy="98" r="96" fill="{p.glow("#59d4ff", .5, .7)}"/>')
        p.solid(RUNE_STONE, "rune", 12, .5, .9, 7)
        p.add(f'<g clip-path="{p.clip(RUNE_STONE)}"><circle cx="96" cy="98" r="70" fill="{p.glow("#7be9ff", .4, .8)}"/></g>',
              f'<path d="{polygon(ring_points(96, 100, (70,), 5), 20)}" fill="none" stroke="#a8f0ff" stroke-width="3" stroke-opacity=".45"/>')
        with placed(p, 96, 102, size=.96):
            with placed(p, -96, -98):
                p.add(line(sign, "#0c2550", 25), line(sign, "#6fe4ff", 14), line(sign, "#fff", 7))
        p.gloss("M36 74 Q64 34 94 24 Q74 46 52 78 Q42 90 36 74Z", .6)
    return draw


def loop(p):
    p.solid(ring(96, 22, 16, 7), "gold", 8)


# The four medallions of the houses: outline, enamel, sign.
HOUSES = (
    (circle(96, 106, 70), circle(96, 106, 50), "green",
     "M96 64 C72 66 62 88 72 104 C78 114 88 112 90 112 V144 H102 V112 C104 112 114 114 120 104 C130 88 120 66 96 64Z"),
    (polygon(ring_points(96, 106, (76,), 8, -67.5), 8), polygon(ring_points(96, 106, (54,), 8, -67.5), 5), "red",
     "M68 72 H80 V82 H90 V72 H102 V82 H112 V72 H124 V98 H116 V140 H76 V98 H68Z"),
    (polygon([(96, 30), (172, 106), (96, 182), (20, 106)], 18), polygon([(96, 56), (146, 106), (96, 156), (46, 106)], 10), "blue",
     "M66 100 C78 84 92 84 98 94 C104 104 116 104 126 92 V106 C114 118 102 116 94 106 C88 98 78 100 66 114Z M70 126 C82 112 92 114 98 122 C104 128 112 128 120 120 V132 C110 140 100 138 94 132 C88 126 80 128 72 138Z"),
    (circle(96, 70, 36) + circle(96, 142, 36) + circle(60, 106, 36) + circle(132, 106, 36), circle(96, 106, 44), "purple",
     polygon(ring_points(96, 106, (34, 18), 16), 2)),
)


def house_medallion(number):
    body, enamel, hue, sign = HOUSES[number - 1]

    def draw(p):
        p.shadow(96, 182, 50, 7)
        loop(p)
        p.solid(body, "gold", 11, .5, .8, 4)
        p.solid(enamel, hue, 7, .4)
        p.solid(sign, "yellow", 7, .3, 0)
        p.glint(136, 62, 14)
    return draw


def crest(p):
    p.shadow(96, 180, 48, 8)
    p.solid("M60 46 L52 12 L76 28 L96 6 L116 28 L140 12 L132 46Z", "gold", 9, .4)
    body = "M28 46 Q62 52 96 40 Q130 52 164 46 C168 108 148 150 96 176 C44 150 24 108 28 46Z"
    p.solid(body, "blue", 12, .4, .8, 5)
    p.add(f'<g clip-path="{p.clip(body)}"><path d="M20 128 L150 20 L186 56 L56 170Z" fill="{p.linear("#fff2a8", "#f2a632")}" stroke="#6b3506" stroke-width="6"/></g>')
    with placed(p, 96, 96, 0, .95):
        p.solid(polygon(ring_points(0, 0, (32, 14), 10), 4), "red", 9, .4)
    p.gloss("M40 60 Q56 62 74 58 C58 70 52 88 54 108 C44 104 38 84 40 60Z", .7)


SIGNS = {
    "sun": polygon(ring_points(96, 92, (42, 28), 24), 2),
    "moon": "M112 54 A40 40 0 1 0 132 112 A34 34 0 0 1 112 54Z",
    "flame": "M74 122 C56 100 78 86 80 60 C92 68 98 78 98 88 C104 82 106 74 104 66 C128 84 134 108 118 122 C106 132 86 132 74 122Z",
    "wave": "M54 112 C54 74 82 54 108 62 C128 68 132 90 116 96 C112 86 98 86 98 98 C98 112 120 116 138 110 C126 134 60 134 54 112Z",
    "feather": "M66 130 C58 92 84 60 130 54 C132 92 112 122 78 120Z",
    "drop": "M96 46 C112 72 126 86 126 104 A30 30 0 0 1 66 104 C66 86 80 72 96 46Z",
    "flower": "".join(circle(96 + 24 * math.cos(a), 92 + 24 * math.sin(a), 17) for a in (i * math.pi * .4 - 1.57 for i in range(5))) + circle(96, 92, 12),
    "crown": "M58 118 L52 70 L76 88 L96 58 L116 88 L140 70 L134 118Z",
}


def medallion(sign, hue):
    def draw(p):
        p.shadow(96, 178, 50, 8)
        for x, turn in ((70, 16), (122, -16)):
            with placed(p, x, 130, turn):
                p.solid("M-17 0 H17 V50 L0 40 L-17 50Z", "red", 9, .4)
        p.solid(polygon(ring_points(96, 92, (82, 74), 32), 3), "gold", 10, .5, .8, 3)
        p.solid(circle(96, 92, 58), hue, 8, .4)
        p.solid(SIGNS[sign], "cream", 8, .35)
        p.gloss("M46 82 C50 60 64 48 84 44 C70 56 60 68 58 88 C52 92 46 88 46 82Z", .7)
    return draw


def badge(hue, sign, metal="gold"):
    def draw(p):
        p.shadow(96, 180, 46, 8)
        p.solid("M96 12 L164 36 V94 C164 134 136 160 96 176 C56 160 28 134 28 94 V36Z", metal, 11, .5, .8, 4)
        p.solid("M96 34 L146 52 V94 C146 122 126 142 96 154 C66 142 46 122 46 94 V52Z", hue, 7, .4)
        if sign:
            p.solid(sign, "cream" if hue == "red" else "yellow", 8, .35)
        p.gloss("M54 58 L92 44 C74 58 66 76 66 104 C56 98 54 80 54 58Z", .6 if sign else .25)
    return draw


CAVE = "M58 126 C58 84 74 62 96 62 C118 62 134 84 134 126 H114 C114 102 108 92 96 92 C84 92 78 102 78 126Z"
CROSSED = "M62 64 L76 62 L96 84 L116 62 L130 64 L128 78 L106 98 L130 122 L118 134 L96 110 L74 134 L62 122 L86 98 L64 78Z"

MAGIC = {
    "Insta_bomb": charge("Bomb"), "Insta_jump": charge("Boots"), "Insta_lightning": charge("Lightning"), "Insta_wind": charge("Wind"),
    "Insta_zoom": charge("Zoom"), "Insta_tornado": charge("Tornado"), "Insta_morningstar": charge("Morningstar"), "Insta_universal": any_charge,
    "refill_powerup": refill_powerup, "refill_timer": refill_timer, "crest": crest,
    **{f"CronicleRune{i}": rune(i) for i in range(1, 11)},
    **{f"house_medallion_{i}": house_medallion(i) for i in range(1, 5)},
}

AWARDS = {
    **{f"medallions/medallion_1_{i}": medallion(*look) for i, look in enumerate((("sun", "blue"), ("moon", "purple"), ("flame", "red"), ("wave", "teal")), 1)},
    **{f"medallions/medallion_2_{i}": medallion(*look) for i, look in enumerate((("feather", "green"), ("drop", "blue"), ("flower", "pink"), ("crown", "red")), 1)},
    "badges/Badge": badge("green", polygon(ring_points(96, 94, (44, 20), 10), 5)), "badges/BadgeCave": badge("purple", CAVE),
    "badges/BadgeChallenge": badge("red", CROSSED), "badges/BadgeBack": badge("dark", "", "stone"),
}
