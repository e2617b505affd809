#!/usr/bin/env python3
"""Writes the pictures of intro and outro to content/art/slides.

They are 2400 x 1080. The narrowest screen shows the middle 1440, and the caption covers the lowest 230.
"""

import math
import os
import random
import sys
from contextlib import contextmanager

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True

import backs
import buildings
import decor
from chips import line
from item_food import bread, cake, muffin
from item_magic import RUNES, rune
from item_parts import mark, placed, rod, shine
from obstacles import fir, tree, wall
from people import CAST, bust
from svg import HUES, Picture, box, circle, n, polygon

W, H = 2400, 1080
MIDDLE = W / 2
RUNE_LIGHT, GOLD_LIGHT = "#7be9ff", "#ffe28a"

# sky from the top to the horizon, mountains, far hills, the ground (far and near), the tint over all that stands in it
HOURS = {
    "day": (("#58b0ea", "#b5e2f2", "#fff3c8"), "#a9bfe0", "#9cce9a", ("#a8d866", "#4f9a3c"), (1, 1, 1)),
    "night": (("#0d0c33", "#252a6e", "#4a4a9a"), "#343a7c", "#27406a", ("#2f5a66", "#142c3e"), (.36, .42, .7)),
    "dawn": (("#1f2260", "#6a54a6", "#f7a98c"), "#7670b4", "#587a96", ("#5f9a6c", "#24543f"), (.66, .68, .86)),
    "gloom": (("#6f7c9a", "#aab2c2", "#e2dccb"), "#98a2ba", "#8ea596", ("#93a86e", "#556e44"), (.82, .82, .86)),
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
    """What is drawn inside stands in the light of the hour."""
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


def land(hour, horizon=600):
    sky, rock, far, ground, _ = HOURS[hour]
    p = Picture(W, H, scale=.8)
    r = random.Random(hour)
    p.add(f'<rect width="{W}" height="{horizon + 100}" fill="{p.linear(*sky)}"/>')
    if hour in ("night", "dawn"):
        sparkles(p, 1, 110, 0, 0, W, horizon - 220, 8)
    else:
        p.add(f'<g fill="#fff" fill-opacity=".6" filter="{p.blur(7)}">' +
              "".join(backs.cloud(r, x, r.randint(110, 250), r.uniform(1, 1.6)) for x in (160, 690, 1690, 2240)) + "</g>")
    for x, height, half in ((150, 300, 420), (620, 380, 470), (1130, 250, 400), (1720, 400, 500), (2260, 310, 430)):
        with placed(p, x, horizon - height):
            p.add(f'<path d="{polygon([(0, 0), (half, height + 60), (-half, height + 60)], 26)}" fill="{p.linear(rock, rock, sky[2])}"/>',
                  f'<path d="{polygon([(0, 0), (half * .26, height * .3), (half * .1, height * .24), (0, height * .36), (-half * .11, height * .23), (-half * .26, height * .3)], (26, 3, 3, 3, 3, 3))}" '
                  f'fill="#fff" fill-opacity="{.3 if hour == "night" else .7}"/>')
    height_at = hills(p, 4, horizon - 30, 34, far)
    for i in range(46):
        x = (i + r.random()) * W / 46
        p.add(backs.tree(r.choice(("fir", "round")), x, height_at(x) + 16, r.uniform(.32, .55), far, far))
    hills(p, 7, horizon + 40, 22, p.linear(*ground))
    return p


def finish(p):
    edge = p.define("edge", '<radialGradient id="%s" r=".72"><stop offset=".6" stop-color="#140a1e" stop-opacity="0"/>'
                            '<stop offset="1" stop-color="#140a1e" stop-opacity=".5"/></radialGradient>')
    p.add(f'<rect width="{W}" height="{H}" fill="{edge}"/>')
    return p


def stands(p, draw, x, y, size, turn=0):
    """A building or an item, by the middle of its foot."""
    with placed(p, x, y, turn, size):
        buildings.scaled(p, draw, -96, -buildings.GROUND, 1)


def meadow(p, top, count=46):
    r = random.Random(top)
    for y in sorted(r.uniform(top, H) for _ in range(count)):
        with placed(p, r.uniform(0, W), y, size=.5 + (y - top) / 400):
            decor.blades(p, 0, 0, .8)
            if r.random() < .6:
                decor.flower(p, 4, -34, 9, r.choice(("pink", "cream", "yellow")))


# ---- The village
HOUSES = ((buildings.shop, 850, 690, 1.3), (buildings.well, 1520, 700, 1), (buildings.weavers_house, 1790, 760, 1.9),
          (buildings.millers_house, 590, 780, 2), (buildings.treehouse, 2130, 780, 2), (buildings.weavers_house, 230, 760, 1.6))


def square(p):
    meadow(p, 720)
    p.add(f'<path d="{circle(MIDDLE, 800, 470, 105)}" fill="#ecd29a"/>', '<path d="M1080 860 L900 1080 H1500 L1320 860Z" fill="#ecd29a"/>')
    r = random.Random(2)
    for _ in range(70):
        turn, far = r.uniform(0, 7), math.sqrt(r.random())
        p.add(f'<path d="{circle(MIDDLE + 430 * far * math.cos(turn), 800 + 88 * far * math.sin(turn), r.uniform(14, 26), 7)}" fill="#c9a468" fill-opacity=".55"/>')
    for x, y, size in ((400, 690, 1.3), (1010, 660, .9), (1640, 670, 1.1), (1970, 690, 1.3)):
        tree(p, x, y, size)
    for x, y, size in ((60, 900, 2.4), (1390, 660, .9), (2340, 920, 2.5)):
        fir(p, x, y, size)


def village(p, hour):
    with lit(p, hour):
        square(p)
        for house in HOUSES:
            stands(p, *house)
        for x in (800, 1600):
            stands(p, lambda q: buildings.lamppost(q, 96, 1), x, 850, 1.5)


def ruin(p, x, y, size, roof):
    with placed(p, x, y, size=size):
        p.shadow(0, 4, 96, 10)
        rod(p, "M-50 -80 L10 -150 L44 -112", "bark", 10, 7)
        p.solid(polygon([(-72, 0), (-72, -96), (-44, -100), (-38, -72), (-10, -66), (0, -42), (36, -48), (44, -76), (72, -84), (72, 0)], 3), "cream", 7, .5)
        mark(p, "M-10 -64 l-8 20 l10 12 l-6 18 M56 -74 l-6 22 l8 10", "cream", 3)
        p.solid(box(-60, -62, 24, 28, 3), "dark", 6)
        with placed(p, 66, -24, 38):
            p.solid(box(-56, -18, 100, 36, 4), roof, 7)
            mark(p, "M-52 0 H40 M-28 -16 V0 M6 -16 V0 M-10 0 V16 M22 0 V16", roof, 3, .5)
        for dx, s in ((-84, .5), (-20, .4), (8, .3)):
            decor.stone(p, dx, 2, s)


def plinth(p):
    p.shadow(0, 22, 220, 26)
    p.solid(box(-200, -18, 400, 44, 12), "stone", 9)
    p.solid(box(-164, -52, 328, 42, 12), "stone", 9)


def sign(p, index, x, y, size, colours=("#1f3a52", "#2fb8e8", "#d8fbff")):
    with placed(p, x - 96 * size, y - 98 * size, size=size):
        p.add(*(line(RUNES[index % len(RUNES)][1], colour, width) for colour, width in zip(colours, (20, 12, 5))))


def chronicle(p, x, y, size, written=True):
    """Shaped like a seed, for those who have eyes."""
    shape = "M-118 -46 C-176 -190 -150 -420 0 -580 C150 -420 176 -190 118 -46Z"
    glow(p, x, y - 290 * size, 460 * size, RUNE_LIGHT if written else GOLD_LIGHT, .8)
    with placed(p, x, y, size=size):
        p.solid(shape, "stone", 12, .5, .8, 7)
        p.add(f'<g clip-path="{p.clip(shape)}">')
        mark(p, "M0 -580 C-90 -400 -96 -200 -64 -46 M0 -580 C90 -400 96 -200 64 -46", "stone", 4, .22)
        glow(p, 0, -290, 220, RUNE_LIGHT if written else GOLD_LIGHT, .7)
        row_y = -470
        for row, letter in enumerate((.62, .56, .48, .42, .35, .29, .24, .2, .16) if written else ()):  # ever smaller
            count = (1, 3, 4, 5, 7, 8, 10, 11, 13)[row]
            for i in range(count):
                sign(p, row * 3 + i, (i - (count - 1) / 2) * letter * 112, row_y, letter)
            row_y += letter * 116
        p.add("</g>")
        shine(p, "M-112 -300 C-104 -380 -76 -450 -34 -510", 10, .6)
        for dx, dy, grown in ((-122, -70, 1.5), (-136, -130, 1.1), (120, -66, 1.3)):
            decor.leaves_at(p, dx, dy, grown)
        plinth(p)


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
    """A row of them, the middle ones in front; something must hide where they end."""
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
    with lit(p, "dawn"), placed(p, MIDDLE, 790, size=1.1):
        plinth(p)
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
        for house, x, y, size in HOUSES[:4]:
            stands(p, house, 500 + x * .22, y * .5 + 400, size * .36)
        r = random.Random(8)
        for y in sorted(r.uniform(720, 1060) for _ in range(46)):
            fir(p, r.uniform(1500 + (y - 700) * .7, W), y, .4 + (y - 700) / 260)
        for x, y, size in ((1020, 760, .6), (380, 830, 1), (1090, 860, .9), (160, 960, 1.7), (520, 1020, 1.7)):
            tree(p, x, y, size)
    glow(p, 750, 720, 240, RUNE_LIGHT, .8)
    for i, (x, y, size) in enumerate(((260, 380, .36), (560, 200, .5), (980, 130, .42), (1230, 300, .95), (1560, 140, .5), (1740, 400, .68), (1440, 560, .42), (2120, 260, .44))):
        flying_rune(p, i, x, y, size, (750, 720), abs(x - 750) * .42)
    return p


def the_ruins():
    p = land("gloom")
    with lit(p, "gloom"):
        square(p)
        for (_, x, y, size), roof in zip(HOUSES, ("blue", "wood", "blue", "red", "green", "red")):
            ruin(p, x, y - 30, size * .95, roof)
        with placed(p, MIDDLE, 720, size=.8):
            plinth(p)
            p.add(f'<path d="{circle(0, -50, 110, 13)}" fill="#2a2430"/>',
                  f'<path d="M0 -60 C-70 -160 70 -220 0 -320 C-40 -380 20 -430 10 -480" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="34" filter="{p.blur(14)}"/>')
    people(p, ("Lukas", "Darrin", "Marcella", "", "COLETTE", "RIVEVARU", "Deverell"), "Sad", 900, .95, 215)
    with lit(p, "gloom"):
        for left in range(-40, W, 620):
            wall(p, left, 880, 620, 220, "rock", False)
    return p


def the_boot():
    p = land("morning")
    glow(p, 1560, 520, 560, "#fff6c8", .9)
    rays(p, 1560, 520, 1200, "#fffbe0", .5)
    with lit(p, "morning"):
        meadow(p, 700, 70)
        p.add(f'<path d="M1560 650 C1380 700 1700 730 1380 780 C1000 830 620 860 420 1080 H1640 C1560 940 1900 800 1660 720 C1560 690 1600 670 1610 650Z" fill="{p.linear("#f6e2b0", "#dcb474")}"/>')
        for x, y, size, roof in ((1420, 655, .55, "red"), (1730, 660, .6, "blue"), (1880, 690, .75, "red")):
            ruin(p, x, y, size, roof)
        for x, y, size in ((300, 800, 2.2), (560, 700, 1.1), (2150, 820, 2.2)):
            tree(p, x, y, size)
    for x, y, size, has_rune in ((740, 810, .92, False), (1000, 860, 1, True)):
        with placed(p, x, y, size=size):
            p.shadow(70, 4, 200, 22, .4, 8)
            p.solid("M-92 -940 H128 C120 -700 96 -520 72 -330 H-66 C-84 -520 -96 -700 -92 -940Z", "blue", 12, .3, .5, 6)
            mark(p, "M-50 -430 q40 22 90 4 M-40 -620 q50 20 110 -6", "blue", 6, .35)
            if has_rune:
                rays(p, 84, -390, 520, "#d8fbff", .9)
                flying_rune(p, 2, 84, -390, .95)
            p.solid("M-80 -310 H86 L80 -160 C130 -130 236 -130 240 -30 H-90 C-100 -110 -76 -170 -80 -310Z", "wood", 12, .5, .7, 6)
            p.solid(box(-102, -350, 214, 84, 22), "sand", 11, .5)
            p.solid("M-96 -36 H248 Q254 0 224 0 H20 L10 -12 H-16 V0 H-96Z", "bark", 10)
            rod(p, "M-82 -140 Q0 -110 80 -160", "bark", 22, 8)
            p.solid(box(-18, -152, 44, 44, 9), "gold", 8)
            shine(p, "M140 -104 C176 -96 200 -80 210 -60", 9, .5)
    sparkles(p, 6, 14, 980, 280, 1340, 560, 24)
    return p


def the_last_rune():
    p = land("dawn")
    village(p, "dawn")
    rays(p, MIDDLE, 440, 1000, "#bff4ff", .6)
    chronicle(p, MIDDLE, 820, 1.25)
    p.add(f'<path d="{polygon([(1200, 176), (1250, 214), (1238, 276), (1162, 276), (1150, 214)], 10)}" fill="#fff" stroke="#7be9ff" stroke-width="8"/>')
    flying_rune(p, 0, 1350, 190, .72, (1900, 560), 380)
    sparkles(p, 9, 34, 850, 60, 1700, 700, 20)
    return p


def the_answer():
    p = land("morning")
    village(p, "morning")
    rays(p, MIDDLE, 300, 1100, "#ffffff", .7)
    chronicle(p, MIDDLE, 660, 1.05)
    people(p, ("Keeley", "Jovan", "Sarah", "", "", "Alonso", "Deverell", "Jezel"), "Happy", 690, .85, 190)
    p.solid(box(400, 676, 1620, 220, 16), "foliage", 9, .5)
    people(p, ("Coralie", "Lukas", "Marcella", "COLETTE", "Darrin", "RIVEVARU", "HADRICK"), "Happy", 910, .98, 215)
    p.solid(box(-20, 890, W + 40, 220), "red", 10, .6)
    p.solid(box(-20, 872, W + 40, 44, 8), "cream", 9, .3)
    for i, x in enumerate(range(230, W, 215)):
        stands(p, (bread, cake, muffin)[i % 3], x, 890, .5)
    return p


def the_seed_pod():
    p = land("evening")
    glow(p, MIDDLE + 200, 560, 520, "#fff0b0", .9)
    with placed(p, 560, 270, size=.58):
        for x, y, size in ((400, 690, 1.3), (1010, 660, .9), (1640, 670, 1.1), (1970, 690, 1.3)):
            tree(p, x + 300, y, size)
        for house, x, y, size in HOUSES:
            stands(p, house, x + 300, y, size)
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
        glow(p, 0, -150, 300, GOLD_LIGHT)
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
    glow(p, MIDDLE, 360, 210, "#ffffff", .9)
    for i, x in enumerate((-84, 0, 84)):
        sign(p, i * 2 + 1, MIDDLE + x, 360, .78, (HUES["gold"][3], HUES["yellow"][1], "#fffbe0"))
    sparkles(p, 2, 22, 960, 160, 1440, 560, 22)
    people(p, ("Marcella", "COLETTE", "", "", "RIVEVARU", "Darrin"), "Happy", 930, 1.05, 225)
    for x in range(-40, W + 100, 150):
        with placed(p, x, 990 + x % 4 * 6):
            p.solid(circle(0, 0, 120, 104), "foliage", 9, .5)
            decor.flower(p, -30, -66, 14, ("pink", "cream", "yellow")[x // 150 % 3])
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


if __name__ == "__main__":
    draw(os.path.normpath(os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/art")))
