"""Writes the pictures of intro and outro to content/art/slides.

They are 2400 x 1080. The narrowest screen shows the middle 1440, and the caption covers the lowest 230.
"""

import math
import random
from contextlib import contextmanager

import backs
import buildings
import grounds
import houses
import parts
from chips import line
from chronicle import GOLD_LIGHT, RUNE_LIGHT
from item_food import bread, cake, muffin
from item_magic import RUNES, rune
from item_parts import mark, placed, rod, shine
from parts import bloom, crown, flat, masonry, mix, rubble, thorns, through, weathered
from people import CAST, bust
from svg import Picture, box, circle, n, polygon

W, H = 2400, 1080
MIDDLE = W / 2

# sky from the top to the horizon, mountains, far hills, the ground (far and near), the tint of everything in it
HOURS = {
    "day": (("#58b0ea", "#b5e2f2", "#fff3c8"), "#a9bfe0", "#9cce9a", ("#a8d866", "#4f9a3c"), (1, 1, 1)),
    "night": (("#0d0c33", "#252a6e", "#4a4a9a"), "#474e9c", "#27406a", ("#2f5a66", "#142c3e"), (.36, .42, .7)),
    "dawn": (("#1f2260", "#6a54a6", "#f7a98c"), "#51498f", "#4a6788", ("#5f9a6c", "#24543f"), (.66, .68, .86)),
    "gloom": (("#6f7c9a", "#aab2c2", "#e2dccb"), "#7d88a6", "#8ea596", ("#93a86e", "#556e44"), (.82, .82, .86)),
    "morning": (("#74bdf0", "#ffe6c4", "#ffd58a"), "#c2bcdc", "#b5d294", ("#b9dc6c", "#58a03e"), (1, .98, .92)),
    "evening": (("#4a4496", "#e2809a", "#ffcf7a"), "#a878ac", "#9c9478", ("#a8b456", "#48743a"), (1, .86, .8)),
}


# ---- Light
def glow(p, x, y, r, colour, strength=1):
    p.add(f'<circle cx="{n(x)}" cy="{n(y)}" r="{n(r)}" fill="{p.glow(colour, .35, strength)}"/>')


def rays(p, x, y, r, colour, strength=.6, count=18):
    fill = p.define(f"rays{len(p.defs)}", f'<radialGradient id="%s" gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="{r}">'
                    f'<stop stop-color="{colour}" stop-opacity="{strength}"/><stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>')
    for i in range(count):
        turn, half = 2 * math.pi * (i + .3) / count, .05 + .035 * (i % 2)
        p.add(f'<path d="{polygon([(x, y)] + [(x + r * math.cos(a), y + r * math.sin(a)) for a in (turn - half, turn + half)])}" fill="{fill}"/>')


def sparkles(p, seed, count, left, top, right, bottom, largest=16):
    r = random.Random(seed)
    for _ in range(count):
        p.glint(r.uniform(left, right), r.uniform(top, bottom), r.uniform(.3, 1) * largest, round(r.uniform(.5, 1), 1))


@contextmanager
def lit(p, hour):
    """Draws what is inside in the light of the hour."""
    red, green, blue = HOURS[hour][4]
    tint = p.define(hour, '<filter id="%s" color-interpolation-filters="sRGB"><feColorMatrix values="'
                    f'{red} 0 0 0 0 0 {green} 0 0 0 0 0 {blue} 0 0 0 0 0 1 0"/></filter>')
    p.add(f'<g filter="{tint}">')
    yield
    p.add("</g>")


# ---- The land
def hills(p, seed, y, rise, fill):
    path, points = backs.ridge(random.Random(seed), y, rise)
    p.add(f'<path d="{path}" transform="scale({n(W / backs.W)} 1)" fill="{fill}"/>')
    return lambda x: backs.height_at(points, x * backs.W / W)


def mountain(p, x, top, height, half, hour):
    """Lit from the left: a ridge runs down from its peak, and the far side is in shadow."""
    sky, rock = HOURS[hour][:2]
    r = random.Random(x)

    def slope(lean):
        return [(half * (lean * t + r.uniform(-.06, .06)), (height + 60) * (t + r.uniform(-.03, .03))) for t in (.14, .24, .42, .52, .74, 1)]

    left, ridge, right = slope(-1), slope(.4), slope(1)
    shape = polygon([*reversed(left), (0, 0), *right], 18)
    snow = [(half * i / 11, height * (.3 + (.07 if i % 2 else -.04) + r.uniform(-.03, .03))) for i in range(-6, 7)]
    with placed(p, x, top):
        p.add(f'<g clip-path="{p.clip(shape)}">', flat(shape, rock),
              flat(polygon([(-half, 0), *snow, (half, 0)], 6), "#fff", .4 if hour in ("night", "dawn") else .85),
              flat(through([(0, 0), *ridge, (half * 2, height + 60), (half, 0)], True), "#2b2a6a", .2),
              flat(shape, p.linear((sky[2], 0), (sky[2], .1), (sky[2], .9))), "</g>")


def land(hour, horizon=600, clouds=True, sun=None):
    sky, _, far, ground, _ = HOURS[hour]
    p = Picture(W, H, scale=.8)
    r = random.Random(hour)
    p.random, p.ruined = random.Random(1), False  # needed by the village's pictures
    p.add(f'<rect width="{W}" height="{horizon + 100}" fill="{p.linear(*sky)}"/>')
    if sun:
        rays(p, *sun, 1100, "#fff6d8", .5)
        glow(p, *sun, 560, "#fff0b0")
        p.add(flat(circle(*sun, 96), "#fffbe0"))
    if hour in ("night", "dawn"):
        sparkles(p, 1, 110, 0, 0, W, horizon - 220, 8)
    elif clouds:
        p.add(f'<g fill="{mix("#ffffff", sky[2], .3)}" opacity=".8" filter="{p.blur(4)}">' +
              "".join(backs.cloud(r, x, y, size) for x, y, size in ((300, 170, 1.3), (860, 150, .9), (1500, 130, 1), (2060, 190, 1.4))) + "</g>")
    for x, height, half in ((1130, 250, 400), (150, 300, 420), (2260, 310, 430), (620, 380, 470), (1720, 400, 500)):
        mountain(p, x, horizon - height, height, half, hour)
    height_at = hills(p, 4, horizon - 30, 34, far)
    for i in range(70):
        x = (i + r.random()) * W / 70
        p.add(backs.tree(r.choice(("fir", "round")), x, height_at(x) + 30, r.uniform(.32, .55), far, mix(far, ground[1], .3)))
    hills(p, 4, horizon - 22, 34, far)
    hills(p, 7, horizon + 40, 22, p.linear(*ground))
    return p


def finish(p):
    edge = p.define("edge", '<radialGradient id="%s" r=".72"><stop offset=".6" stop-color="#140a1e" stop-opacity="0"/>'
                            '<stop offset="1" stop-color="#140a1e" stop-opacity=".5"/></radialGradient>')
    p.add(f'<rect width="{W}" height="{H}" fill="{edge}"/>')
    return p


def stands(p, draw, x, y, size, turn=0):
    """A building or an item, with the middle of its foot at (x, y)."""
    with placed(p, x, y, turn, size):
        buildings.scaled(p, draw, -96, -buildings.GROUND, 1)


def tree(p, x, y, size, hue="foliage", dots=None):
    with placed(p, x, y, size=size):
        parts.dead_tree(p, 1.1) if p.ruined else parts.tree(p, 1, hue, dots)


def fir(p, x, y, size):
    with placed(p, x, y, size=size):
        parts.fir(p)


def meadow(p, top, count=90):
    r = random.Random(top)
    for y in sorted(r.uniform(top, H) for _ in range(count)):
        with placed(p, r.uniform(0, W), y, size=1 + (y - top) / 260):
            p.add(line("M0 0 q-2 -7 -8 -10 M2 0 q0 -9 -1 -15 M4 0 q3 -7 8 -10", "#3f8a2b", 2.4))
            if r.random() < .6 and not p.ruined:
                bloom(p, 1, -16, r.choice(("pink", "cream", "yellow")))


def hedge(p, left, right, y, size):
    for i, x in enumerate(range(left, right + 1, round(84 * size))):
        with placed(p, x, y + i % 2 * 10, size=size):
            crown(p, 0, 0, 62, 48, "foliage", ("pink", "cream", None)[i % 3])


# ---- The village, with the houses that the player will build
def windmill(p):
    houses.mill(p)
    with placed(p, 0, -170, 24):
        houses.sails(p)


def well(p):
    buildings.scaled(p, buildings.well, -61, -buildings.GROUND * .64, .64)


HOUSES = ((windmill, 905, 660, .95), (well, 1500, 700, 1.2), (houses.treehouse, 2110, 750, 1.6), (houses.shop, 230, 760, 1.35),
          (houses.weavers_house, 1760, 770, 1.5), (houses.millers_house, 630, 780, 1.6))


def house(p, draw, x, y, size):
    with placed(p, x, y, size=size):
        with weathered(p):
            draw(p)
        if p.ruined:
            rubble(p, 0, 6, 220)
            thorns(p, 0, 6, 210, 56)


def square(p):
    meadow(p, 700)
    way = circle(MIDDLE, 800, 470, 105) + "M1080 860 L1320 860 L1500 1090 H900Z"
    p.add(line(way, "#b99a5c", 12), flat(way, "#e2c48a"))
    r = random.Random(2)
    for row, y in enumerate(range(712, H, 19)):
        half = max(450 * math.sqrt(max(0, 1 - ((y - 800) / 98) ** 2)), (y - 720) * .76 if y > 860 else 0)
        for x in range(-484 + row % 2 * 22, 484, 44):
            if abs(x) < half - 16 and r.random() < (.5 if p.ruined else .94):
                p.add(flat(box(MIDDLE + x - 20, y - 8, 40, 16, 7), mix("#f0cf82", "#fff0bd", r.random()), edge="#c9a468"))
    for x, y, *look in ((410, 680, 1.3), (1050, 660, .8, "blossom"), (1610, 660, 1.1, "foliage", "red"), (1950, 670, 1.1)):
        tree(p, x, y, *look)
    fir(p, 1400, 660, .9)


def village(p, hour):
    with lit(p, hour):
        square(p)
        for place in HOUSES[2:] if p.ruined else HOUSES:
            house(p, *place)
        for x, y in ((50, 930), (2350, 940)):
            fir(p, x, y, 2.2)
        for x in () if p.ruined else (820, 1570):
            stands(p, lambda q: buildings.lamppost(q, 96, 1), x, 860, 1.3)


def chronicle(p, x, y, size, written=True):
    glow(p, x, y - 290 * size, 460 * size, RUNE_LIGHT if written else GOLD_LIGHT, .8)
    with placed(p, x, y, size=2.4 * size):
        grounds.fountain(p)
        grounds.chronicle(p, written)


def flying_rune(p, index, x, y, size, origin=None, bow=0):
    if origin:
        ox, oy = origin
        way = f"M{n(ox)} {n(oy)} Q{n((ox + x) / 2)} {n((oy + y) / 2 - bow)} {n(x)} {n(y)}"
        fade = p.define(f"way{len(p.defs)}", f'<linearGradient id="%s" gradientUnits="userSpaceOnUse" x1="{n(ox)}" y1="{n(oy)}" x2="{n(x)}" y2="{n(y)}">'
                        '<stop stop-color="#7be9ff" stop-opacity="0"/><stop offset="1" stop-color="#e6fdff"/></linearGradient>')
        p.add(line(way, fade, n(70 * size), .25), line(way, fade, n(22 * size), .9))
    glow(p, x, y, 190 * size, RUNE_LIGHT, .9)
    with without_shadows(p), placed(p, x, y, index * 37 % 50 - 25, size):
        buildings.scaled(p, rune(index % len(RUNES) + 1), -96, -96, 1)


@contextmanager
def without_shadows(p):
    p.shadow = lambda *_, **__: None
    yield
    del p.shadow


def people(p, names, mood, y, size, spacing):
    """A row of busts, the middle ones in front. Something must hide their lower edge."""
    places = [(MIDDLE + (i - (len(names) - 1) / 2) * spacing, name) for i, name in enumerate(names) if name]
    for x, name in sorted(places, key=lambda place: -abs(place[0] - MIDDLE)):
        with placed(p, x - 160 * size, y - 360 * size, size=size):
            bust(p, CAST[name], mood)


def bunting(p, y, sag):
    for left in (-100, MIDDLE):
        p.add(line(f"M{left} {y} q650 {sag * 2} 1300 0", "#4a2810", 5))
        for i in range(1, 16):
            t = i / 16
            with placed(p, left + 1300 * t, y + 4 * sag * t * (1 - t), math.degrees(math.atan(4 * sag * (1 - 2 * t) / 1300))):
                p.solid(polygon([(-28, 0), (28, 0), (0, 64)], 4), ("red", "yellow", "blue", "green", "pink")[i % 5], 5, .3, 0)


# ---- The slides
def the_stone():
    p = land("day")
    village(p, "day")
    chronicle(p, MIDDLE, 790, 1.1)
    sparkles(p, 3, 16, 950, 140, 1450, 640)
    return p


def the_burst():
    p = land("night")
    village(p, "night")
    with lit(p, "dawn"), placed(p, MIDDLE, 790, size=2.64):
        grounds.basin(p)
    rays(p, MIDDLE, 480, 1100, "#bff4ff", .85)
    glow(p, MIDDLE, 480, 620, RUNE_LIGHT)
    for i in range(13):
        turn, far = math.radians(160 + i * 18.5), (400, 590, 470)[i % 3]
        flying_rune(p, i, MIDDLE + far * 1.1 * math.cos(turn), 480 + far * .68 * math.sin(turn), (.5, .8, .62)[i % 3], (MIDDLE, 480))
    glow(p, MIDDLE, 480, 300, "#ffffff")
    p.glint(MIDDLE, 480, 280)
    sparkles(p, 5, 50, 600, 60, 1800, 760, 22)
    return p


def the_flight():
    p = land("dawn", 640)
    with lit(p, "dawn"):
        p.add(f'<path d="M1280 690 C1500 740 1150 780 1330 850 C1480 910 1300 1000 1180 1080 H1560 C1700 960 1640 880 1480 830 C1330 780 1600 740 1320 690Z" fill="{p.linear("#ffd9c4", "#4fb6e8")}"/>')
        for draw, x, y, size in HOUSES:
            house(p, draw, 440 + x * .28, y * .5 + 380, size * .32)
        r = random.Random(8)
        for y in sorted(r.uniform(720, 1060) for _ in range(46)):
            fir(p, r.uniform(1500 + (y - 700) * .7, W), y, .4 + (y - 700) / 260)
        for x, y, size in ((1150, 750, .5), (340, 830, 1), (1090, 880, .9), (150, 980, 1.7), (480, 1070, 1.5)):
            tree(p, x, y, size)
    glow(p, 750, 720, 240, RUNE_LIGHT, .8)
    for i, (x, y, size) in enumerate(((260, 380, .36), (560, 200, .5), (980, 130, .42), (1230, 300, .95), (1560, 140, .5), (1740, 400, .68), (1440, 560, .42), (2120, 260, .44))):
        flying_rune(p, i, x, y, size, (750, 720), abs(x - 750) * .42)
    return p


def the_ruins():
    p = land("gloom")
    p.ruined = True
    with placed(p, 0, -70):  # clear of the heads
        p.add(f'<rect y="700" width="{W}" height="450" fill="{p.linear(("#7f965f", 0), "#748c58", "#556e44", "#556e44")}"/>')
        village(p, "gloom")
    with lit(p, "gloom"):
        with placed(p, MIDDLE, 720, size=2.16):
            grounds.fountain(p)
            p.add(f'<path d="M0 -26 C-29 -48 29 -64 0 -98 C-17 -122 8 -144 4 -166" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="14" filter="{p.blur(6)}"/>')
    people(p, ("Lukas", "Darrin", "Marcella", "", "COLETTE", "RIVEVARU", "Deverell"), "Sad", 930, .85, 200)
    with lit(p, "gloom"), placed(p, 0, 910, size=2):
        masonry(p, box(-10, 0, W / 2 + 20, 100), -10, 0, W / 2 + 10, 100, "rock", (22, 11))
        for x in (70, 200, 1010, 1130):
            thorns(p, x, 30, 110, 70)
    return p


def the_boot():
    p = land("morning", sun=(1380, 450))
    with lit(p, "morning"):
        meadow(p, 700, 70)
        road = "M1560 650 C1380 700 1640 720 1300 750 C900 780 420 800 200 1090 H1640 C1560 940 1900 800 1660 720 C1560 690 1600 670 1610 650Z"
        p.add(line(road, "#b99a5c", 6, .6), flat(road, p.linear("#f6e2b0", "#dcb474")))
        for x, y, size in ((560, 960, 2.2), (1330, 900, 1.8), (1520, 800, 1.2), (1120, 1010, 2.4)):
            with placed(p, x, y, size=size):
                rubble(p, 0, 0, 30)
        p.ruined = True
        for draw, x, y, size in ((houses.shop, 1700, 655, .45), (houses.millers_house, 1410, 670, .6), (houses.weavers_house, 1850, 705, .7)):
            house(p, draw, x, y, size)
        p.ruined = False
        for x, y, size in ((470, 700, 1.1), (230, 800, 2.2), (2190, 830, 2.2)):
            tree(p, x, y, size)
    p.shadow(900, 850, 330, 26, .4, 10)
    for x, y, turn, has_rune in ((700, 790, 17, False), (1030, 850, -4, True)):  # in mid-stride
        with placed(p, x, y, turn, .9):
            p.solid("M-92 -940 H128 C120 -700 110 -480 92 -400 Q96 -350 72 -330 H-66 Q-96 -360 -84 -410 C-96 -520 -96 -700 -92 -940Z", "teal", 12, .3, .5, 6)
            mark(p, "M-60 -400 q40 26 100 8 M10 -450 q40 12 70 -8", "teal", 6, .35)
            if has_rune:
                rays(p, 84, -390, 420, "#d8fbff", .7)
                flying_rune(p, 4, 76, -390, 1.1)  # the sign of `big_rune`
            p.solid("M-80 -310 H86 L80 -160 C130 -130 236 -130 240 -30 H-90 C-100 -110 -76 -170 -80 -310Z", "wood", 12, .5, .7, 6)
            p.solid(box(-102, -350, 214, 84, 22), "sand", 11, .5)
            p.solid("M-96 -36 H248 Q254 0 224 0 H20 L10 -12 H-16 V0 H-96Z", "bark", 10)
            rod(p, "M-82 -140 Q0 -110 80 -160", "bark", 22, 8)
            p.solid(box(-18, -152, 44, 44, 9), "gold", 8)
            shine(p, "M140 -104 C176 -96 200 -80 210 -60", 9, .5)
    hem = "M1150 250 Q1040 300 930 262 Q800 330 690 272 Q560 310 440 220"
    p.solid(f"M700 -30 H1110 Q1120 120 {hem[1:]} Q620 130 700 -30Z", "red", 12, .5, .6, 6)
    mark(p, "M930 256 Q950 120 950 -10 M694 266 Q790 130 820 -10", "red", 7, .4)
    rod(p, hem, "gold", 16, 9)
    sparkles(p, 6, 14, 980, 280, 1340, 560, 24)
    return p


def the_last_rune():
    p = land("dawn")
    village(p, "dawn")
    rays(p, MIDDLE, 440, 1000, "#bff4ff", .6)
    chronicle(p, MIDDLE, 820, 1.25)
    p.add(f'<path d="{polygon([(1200, 192), (1250, 230), (1238, 292), (1162, 292), (1150, 230)], 10)}" fill="#fff" stroke="#7be9ff" stroke-width="8"/>')
    flying_rune(p, 0, 1350, 190, .72, (1900, 560), 380)
    sparkles(p, 9, 34, 850, 60, 1700, 700, 20)
    return p


def the_answer():
    p = land("morning")
    village(p, "morning")
    rays(p, MIDDLE, 300, 1100, "#ffffff", .7)
    chronicle(p, MIDDLE, 660, 1.05)
    people(p, ("Keeley", "Jovan", "Sarah", "", "", "Alonso", "Deverell", "Jezel"), "Happy", 690, .85, 190)
    hedge(p, 480, 1960, 750, 1.75)
    people(p, ("Coralie", "Lukas", "Marcella", "COLETTE", "Darrin", "RIVEVARU", "HADRICK"), "Happy", 910, .98, 215)
    p.solid(box(-20, 890, W + 40, 220), "red", 10, .6)
    mark(p, "".join(f"M{x} 940 q-8 70 4 150" for x in range(0, W, 100)), "red", 6, .35)
    p.solid(f"M{W + 50} 936 V876 H-50 V936" + " q50 56 100 0" * 25 + "Z", "cream", 9, .3)
    mark(p, f"M0 920 H{W}", "cream", 4, .3)
    for i, x in enumerate(range(125, W, 215)):
        stands(p, (bread, cake, muffin)[i % 3], x + 107, 908, .6)
    return p


def the_seed_pod():
    p = land("evening")
    glow(p, MIDDLE + 200, 560, 520, "#fff0b0", .9)
    with placed(p, 560, 270, size=.58):
        for x, y, size in ((400, 690, 1.3), (1010, 660, .9), (1640, 670, 1.1), (1970, 690, 1.3)):
            tree(p, x + 300, y, size)
        for draw, x, y, size in HOUSES:
            house(p, draw, x + 300, y, size)
        chronicle(p, MIDDLE + 300, 790, .8)
    with lit(p, "evening"):
        meadow(p, 780, 70)
    for x, y, size in ((300, 640, 1), (1900, 800, .8), (2180, 660, 1.1), (960, 850, .6)):
        rod(p, f"M{x} {y} Q{x - 40} {y + 240} {x + 10} {H + 20}", "foliage", 14 * size, 8)
        with placed(p, x, y, size=size):
            for turn in range(20, 380, 72):
                with placed(p, 0, 0, turn):
                    p.solid(circle(0, -56, 62, 54), "red", 7, .3)
            p.solid(circle(0, 0, 26), "black", 6)
    rod(p, f"M690 560 Q600 800 640 {H + 20}", "foliage", 24, 10)
    with placed(p, 700, 540, 16):
        glow(p, 0, -150, 420, GOLD_LIGHT, .6)
        for side in (-1, 1):
            p.solid(f"M0 20 C{side * 170} 0 {side * 190} -180 {side * 120} -310 C{side * 90} -200 {side * 50} -110 0 20Z", "grass", 10, .4, .7)
        p.solid("M0 26 C-100 -10 -80 -140 0 -220 C80 -140 100 -10 0 26Z", "grass", 10, .4, .7)
        mark(p, "M0 10 V-170", "grass", 4, .4)
    r = random.Random(4)
    for i in range(26):
        t = i / 25
        x, y = 760 + 1120 * t + r.uniform(-30, 30), 320 - 460 * t * (1 - t) + r.uniform(-1, 1) * (30 + 100 * t)
        if i % 4 == 3 and t > .3:
            flying_rune(p, i, x, y, .2 + .3 * t)
        else:
            glow(p, x, y, 40, GOLD_LIGHT)
            p.solid(circle(x, y, 8, 11), "gold", 4, .2, 0)
    return p


def the_new_page():
    p = land("day")
    village(p, "day")
    rays(p, MIDDLE, 380, 1200, "#fffbe0", .75)
    bunting(p, 10, 110)
    chronicle(p, MIDDLE, 830, 1.25, written=False)
    sparkles(p, 2, 22, 960, 160, 1440, 560, 22)
    people(p, ("Marcella", "COLETTE", "", "", "RIVEVARU", "Darrin"), "Happy", 930, 1.05, 225)
    hedge(p, -40, W + 100, 1000, 2.3)
    p.add(f'<rect y="1000" width="{W}" height="80" fill="{p.linear(("#143f27", 0), "#143f27")}"/>')
    return p


SHOWS = {
    "intro": (the_stone, the_burst, the_flight, the_ruins, the_boot),
    "outro": (the_last_rune, the_answer, the_seed_pod, the_new_page),
}


def draw(art):
    for show, slides in SHOWS.items():
        for index, slide in enumerate(slides):
            finish(slide()).save(f"{art}/slides/{show}_{index}.svg")
