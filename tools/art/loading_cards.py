"""Writes the cards of the loading screen to content/art/scenes/loading.

Each is drawn in the landscape of the slides, and shows the part from (540, 130) to (1860, 994).
"""

import random

import slides
import backs
import buildings
import chips
import decor
import folk
import grounds
import houses
import item_finds
import item_shop
import item_tools
import obstacles
import places
from chips import line
from item_parts import flame, placed, rod
from parts import beam, body, flat, masonry, rubble
from people import CAST, bust
from slides import GOLD_LIGHT, MIDDLE, RUNE_LIGHT, fir, glow, hedge, house, lit, meadow, rays, sparkles, stands, tree
from svg import Picture, box, circle, polygon
from title_scenes import fence, road

LEFT, TOP, WIDTH, HEIGHT = 540, 130, 1320, 864
STAR, LEAF, DROP, APPLE = 1, 2, 4, 5


def framed(p):
    """Cuts the card out of the landscape."""
    edge = p.define("edge", '<radialGradient id="%s" r=".72"><stop offset=".65" stop-color="#140a1e" stop-opacity="0"/>'
                            '<stop offset="1" stop-color="#140a1e" stop-opacity=".35"/></radialGradient>')
    card = Picture(900, 600, scale=".75")
    card.defs = p.defs
    inside = box(24, 22, 852, 548, 34)
    card.add(flat(box(2, 8, 896, 592, 56), "#1a0d06", .35))
    card.solid(box(5, 3, 890, 586, 54), "wood", 6, .35, .7, 4)
    card.add(f'<g clip-path="{card.clip(inside)}"><g transform="translate(10 8) scale({880 / WIDTH:.4f}) translate({-LEFT} {-TOP})">', *p.body,
             f'</g><path d="{inside}" fill="{edge}"/></g>', line(inside, "#4a2810", 5))
    for x, y in ((27, 25), (873, 25), (27, 567), (873, 567)):
        card.solid(circle(x, y, 10), "gold", 4, .3, 0)
    return card


# ---- Shared by several cards
def land(hour, horizon, sun=None):
    """Adds lower clouds: those of the slides are too high for a card."""
    p = slides.land(hour, horizon, False, sun)
    if hour == "day":
        r = random.Random(horizon)
        p.add(f'<g fill="#fff" opacity=".85" filter="{p.blur(2)}">', backs.cloud(r, 900, 250, .6), backs.cloud(r, 1480, 220, .7), "</g>")
    return p


def paste(p, picture):
    """Inserts another picture, and renames its clips and gradients."""
    prefix = f"p{len(p.defs)}"
    p.defs.update({prefix + name: text for name, text in picture.defs.items()})
    p.add(*(part.replace("url(#", "url(#" + prefix) for part in picture.body))


def chip(p, colour, x, y, size, turn=0):
    hue, shape = chips.SHAPES[colour]
    with placed(p, x, y, turn, size), placed(p, -76, -76):
        p.solid(shape, hue, 10)
        chips.DETAILS[colour](p, 1)
        if colour == APPLE:
            chips.stalk(p, 1)


def water(p, shape, ripples):
    p.add(line(shape, "#e2c48a", 22), flat(shape, p.linear("#b9f0ff", "#4fb6e8", "#2f8ad8"), edge="#2274c4", width=4))
    p.add(*(line(f"M{x} {y} q24 -10 48 0 q24 10 48 0", "#fff", 5, .7) for x, y in ripples))


def wood(p, *trees):
    for i, place in enumerate(trees):
        (tree if i % 2 else fir)(p, *place)


def crystals(p, x, y, size, hue):
    glow(p, x, y - 70 * size, 200 * size, "#c77bff" if hue == "purple" else RUNE_LIGHT, .7)
    for dx, turn, high in ((-34, -30, 92), (36, 28, 104), (0, -3, 160), (-14, -52, 54)):
        with placed(p, x + dx * size, y, turn, size):
            p.solid(polygon([(-17, 0), (-25, -high + 32), (0, -high), (25, -high + 32), (17, 0)], 4), hue, 6, .3, .6, 2)
            p.add(flat(f"M-11 -6 L-18 {-high + 34} L0 {-high + 8} V-6Z", "#fff", .38))
    p.glint(x + 12 * size, y - 136 * size, 22 * size)


def lamp(p, x, y, size):
    stands(p, lambda q: buildings.lamppost(q, 96, 1), x, y, size)


def wagon(p, x, y, size):
    """With its horse, going left."""
    with placed(p, x, y, size=size):
        p.shadow(-50, 2, 150, 9)
        with placed(p, -126, 0):
            paste(p, folk.horse(.7))
        folk.cargo(p)
        folk.cart(p)
        for axle in (-28, 36):
            with placed(p, axle, -20):
                folk.wheel(p)


# ---- The cards
def bridge():
    p = land("day", 560)
    meadow(p, 640)
    water(p, "M1170 600 C1060 660 1140 720 980 800 C860 870 800 960 760 1090 H1640 C1600 940 1500 860 1400 780 C1300 700 1230 650 1250 600Z",
          ((1010, 900), (1280, 870), (1170, 950), (1150, 800)))
    wood(p, (820, 640, 1), (650, 680, 1.6), (1560, 640, 1), (1740, 690, 1.6, "blossom"))
    with placed(p, MIDDLE, 850, size=2):
        masonry(p, "M-250 10 V-60 Q0 -210 250 -60 V10 H128 C120 -122 -120 -122 -128 10Z", -252, -150, 252, 12, "marble", (15, 9))
        rod(p, "M-128 8 C-120 -122 120 -122 128 8", "stone", 13, 5)
        rod(p, "M-250 -62 Q0 -212 250 -62", "marble", 13, 5)
        body(p, polygon([(-14, -108), (14, -108), (10, -76), (-10, -76)], 3), "gold")
        for x in (-246, 246):
            masonry(p, box(x - 20, -88, 40, 102, 4), x - 22, -88, x + 22, 14, "stone", (11, 8))
    for x in (708, 1692):
        lamp(p, x, 682, 1.2)
    hedge(p, 540, 760, 950, 1.7)
    hedge(p, 1680, 1900, 950, 1.7)
    return p


def cave():
    p = Picture(slides.W, slides.H)
    p.add(flat(box(LEFT, TOP, WIDTH, HEIGHT), "#1c6a9c"))
    glow(p, MIDDLE, 600, 420, "#bff4ff")
    r = random.Random(3)
    for half, top, rock, edge in ((250, 400, "#4a58a8", "#7fa6e0"), (400, 300, "#3a3a84", "#6a6cc0"), (560, 200, "#27235a", "#4d4694")):
        roof = [(MIDDLE + half * i / 6, top + (half * .5) * abs(i / 6) ** 3 + (r.uniform(40, 110) if i % 2 else 0)) for i in range(-6, 7)]
        mouth = polygon([(MIDDLE - half * 1.1, 1000), *roof, (MIDDLE + half * 1.1, 1000)], 12)
        p.add(f'<path d="M0 0 H2400 V1080 H0Z {mouth}" fill-rule="evenodd" fill="{rock}" stroke="{edge}" stroke-width="7"/>')
    p.add(flat("M400 800 Q1200 690 2000 800 V1080 H400Z", p.linear("#4d4694", "#1c1844"), edge="#6a6cc0", width=6))
    p.solid(circle(MIDDLE, 860, 300, 58), "water", 8, .2, 0)
    p.add(line("M1060 856 q30 -10 60 0 M1230 880 q34 -10 68 0 M1270 838 q24 -8 48 0", "#fff", 5, .7))
    for place in ((1010, 770, .8, "blue"), (1380, 765, .9, "purple"), (760, 880, 2.1, "purple"), (1650, 890, 2.3, "blue")):
        crystals(p, *place)
    with lit(p, "dawn"):
        for x, y, size in ((690, 905, 60), (820, 915, 46), (1590, 925, 54), (1730, 915, 64)):
            decor.stone(p, x, y, size)
    decor.mushroom(p, 930, 955, 1, "red")
    glow(p, 1440, 880, 170, GOLD_LIGHT, .8)
    stands(p, item_finds.lantern, 1440, 955, 1)
    sparkles(p, 4, 26, 760, 320, 1640, 760)
    return p


def chest():
    p = land("morning", 560)
    meadow(p, 640)
    wood(p, (930, 630, .9), (800, 660, 1.4), (1480, 630, .9), (1610, 660, 1.4, "amber"), (610, 800, 2.3), (1830, 800, 2.1))
    rays(p, MIDDLE, 600, 620, "#fffbe0", .9)
    stands(p, lambda q: item_shop.chest(q, "wood", "gold", 2, 20, ("yellow", "yellow", "red", "yellow", "blue")), MIDDLE - 30, 900, 2.9)
    p.solid("M1440 930 Q1470 856 1560 860 Q1650 856 1690 930 Q1560 956 1440 930Z", "earth", 8)
    glow(p, 1560, 800, 170, GOLD_LIGHT)
    stands(p, item_tools.gold_key, 1560, 900, 1.15)
    decor.mushroom(p, 790, 930, 1.1, "red")
    sparkles(p, 2, 16, 920, 340, 1640, 700, 24)
    return p


def long_match():
    p = land("day", 620)
    meadow(p, 700)
    wood(p, (800, 700, 1), (620, 790, 1.9), (1600, 700, 1), (1790, 790, 1.9, "foliage", "red"))
    rays(p, MIDDLE, 440, 700, "#fffbe0", .95)
    glow(p, MIDDLE, 440, 300, GOLD_LIGHT)
    p.shadow(MIDDLE, 930, 520, 24)
    p.solid(box(MIDDLE - 492, 700, 984, 225, 36), "wood", 10)
    for i in range(5):
        x = MIDDLE + (i - 2) * 188
        p.solid(box(x - 89, 724, 178, 178, 22), "cream", 6, .15, 0)
        chip(p, APPLE, x, 812, 1.12)
    with placed(p, MIDDLE - 190, 220, size=2.7):
        paste(p, chips.bomb())
    sparkles(p, 7, 20, 860, 220, 1540, 660, 26)
    return p


def way_home():
    p = land("evening", 580, sun=(860, 470))
    with lit(p, "evening"):
        meadow(p, 660)
        road(p, "M760 630 C700 700 760 760 1000 790 C1300 820 1700 800 1900 820 V970 C1500 960 900 990 680 860 C560 780 660 690 730 630Z")
        house(p, houses.weavers_house, 630, 650, .55)
        house(p, houses.millers_house, 1150, 660, .6)
        wood(p, (1330, 650, .9), (1520, 670, 1.3), (1660, 690, 1.4), (1810, 740, 1.8, "amber"))
        fence(p, 1100, 1860, 780)
    wagon(p, 1420, 900, 3.3)
    with lit(p, "evening"):
        hedge(p, 540, 700, 990, 1.7)
    return p


def gate():
    p = land("day", 600)
    meadow(p, 700)
    road(p, "M1090 800 H1310 L1440 1090 H960Z")
    with placed(p, MIDDLE, 820, size=2):
        p.shadow(0, 2, 330, 14)
        teeth = "".join(" v-20 h26 v20 h14" for _ in range(18))
        masonry(p, f"M-354 0 V-130{teeth} V0Z", -356, -152, 368, 2, "stone", (15, 9))
        for x in (-128, 128):
            masonry(p, box(x - 46, -206, 92, 212, 4), x - 48, -206, x + 48, 8, "marble", (12, 8))
            houses.roof(p, [(x - 5, -296), (x + 5, -296), (x + 62, -200), (x - 62, -200)], "tile", 6, 5)
            body(p, circle(x, -300, 7), "gold")
            body(p, f"M{x - 11} -146 v-22 a11 11 0 0 1 22 0 v22Z", "dark")
            body(p, f"M{x - 20} -120 h40 v66 l-20 -14 l-20 14Z", "blue")
            body(p, circle(x, -96, 8), "gold")
    obstacles.doors(p, MIDDLE - 125, 590, 250, 230)
    tree(p, 610, 900, 2)
    fir(p, 1790, 920, 2.1)
    for x, y, size in ((830, 920, 56), (905, 940, 32), (1580, 930, 46)):
        decor.stone(p, x, y, size)
    return p


def lake():
    p = land("evening", 560, sun=(1480, 440))
    with lit(p, "evening"):
        wood(p, (930, 625, .6), (830, 630, .8), (720, 635, 1), (600, 640, 1.2, "blossom"), (1700, 630, .8), (1800, 640, 1))
        water(p, "M400 660 Q1200 620 2000 660 V1090 H400Z", ((900, 720), (1620, 860), (1090, 940), (1680, 740)))
    p.add(*(line(f"M{1480 - half} {y} h{2 * half}", "#fff0b0", 8, .7) for y, half in ((660, 110), (684, 70), (708, 90), (732, 40))))
    house(p, grounds.dock, 720, 830, 2.1)
    house(p, grounds.boat, 1290, 860, 4.1)
    with placed(p, 1770, 990, size=3.4):
        grounds.reeds(p, 0, 0)
        grounds.reeds(p, -28, 8)
    return p


def sleeping_village():
    p = land("night", 580)
    glow(p, 1230, 270, 260, "#dfe8ff", .7)
    p.add(flat("M1250 200 A72 72 0 1 0 1296 306 A60 60 0 0 1 1250 200Z", "#fffbe0"))
    with lit(p, "night"):
        meadow(p, 660)
        road(p, "M1190 640 C1120 720 1200 800 1040 1090 H1400 C1290 860 1230 720 1225 640Z")
        house(p, slides.windmill, 1400, 660, .8)
        tree(p, 1040, 670, 1)
    with lit(p, "dawn"):
        house(p, houses.millers_house, 800, 830, 1.8)
        house(p, houses.weavers_house, 1620, 840, 1.8)
    for x in (1060, 1360):
        glow(p, x, 740, 210, "#ffc24a", .7)
        lamp(p, x, 920, 1.5)
    with lit(p, "night"):
        hedge(p, 540, 900, 980, 1.7)
        hedge(p, 1560, 1900, 980, 1.7)
    return p


def camp():
    p = land("night", 560)
    with lit(p, "night"):
        meadow(p, 660)
        for x, y, size in ((1130, 650, 1), (1300, 660, 1.2), (960, 670, 1.5), (1520, 690, 1.6), (1700, 740, 2.1), (600, 740, 2.2), (1850, 860, 2.6)):
            fir(p, x, y, size)
    p.add(f'<path d="{circle(1330, 860, 560, 190)}" fill="{p.glow("#ffb52e", .45, .75)}"/>')
    with placed(p, 860, 860, size=2):
        p.shadow(0, 2, 140, 12)
        beam(p, "M-14 -196 L8 -160 M14 -196 L-8 -160", 5)
        body(p, "M0 -174 Q50 -70 126 0 H-126 Q-50 -70 0 -174Z", "cream")
        p.add(line("M-98 -28 H98 M-84 -44 H84", "#e8402f", 7))
        body(p, "M0 -130 Q14 -50 44 0 H-44 Q-14 -50 0 -130Z", "bark")
        for side in (-1, 1):
            body(p, f"M0 -130 Q{side * 14} -50 {side * 44} 0 Q{side * 44} -30 {side * 62} -44 Q{side * 24} -70 0 -130Z", "sand")
    rod(p, "M1240 880 L1420 840", "bark", 34)
    rod(p, "M1240 840 L1420 880", "wood", 34)
    flame(p, 1330, 835, 2.7)
    for i in range(6):
        decor.stone(p, 1195 + i * 54, 916 - abs(i - 2.5) ** 2 * 4, 29)
    for x, y, size, turn in ((1200, 480, .8, -16), (1350, 370, 1.05, 0), (1500, 490, .8, 16)):
        glow(p, x, y, 150 * size, RUNE_LIGHT, .8)
        chip(p, DROP, x, y, size, turn)
    stands(p, item_tools.logs, 1640, 930, 1.2)
    return p


def miller():
    p = land("morning", 600)
    meadow(p, 680)
    road(p, "M1380 780 C1340 860 1240 920 1180 1090 H1560 C1500 940 1470 860 1460 780Z")
    wood(p, (1090, 680, .9), (620, 720, 1.6, "foliage", "red"), (1800, 720, 1.4))
    house(p, slides.windmill, 1420, 800, 2.05)
    stands(p, item_tools.logs, 1640, 920, 1.2)
    stands(p, item_tools.stone_blocks, 1200, 930, 1.1)
    with placed(p, 590, 400, size=1.65):
        bust(p, CAST["Sarah"], "Happy")
    return p


def restored():
    p = land("day", 580)
    meadow(p, 660)
    road(p, "M1380 800 C1340 880 1180 920 1100 1090 H1480 C1460 940 1480 880 1460 800Z")
    wood(p, (1080, 660, .9), (1810, 720, 1.6, "foliage", "red"))
    p.ruined = True
    house(p, houses.millers_house, 780, 760, 1.45)
    p.ruined = False
    rays(p, 1450, 600, 600, "#fffbe0", .9)
    house(p, houses.millers_house, 1450, 830, 2.2)
    stands(p, item_tools.planks, 900, 950, 1.1)
    stands(p, item_finds.hammer, 720, 950, .9)
    hedge(p, 1640, 1900, 970, 1.6)
    sparkles(p, 1, 14, 1160, 300, 1760, 620, 26)
    return p


def vein():
    p = land("day", 600)
    meadow(p, 680)
    wood(p, (770, 690, 1.3), (610, 760, 1.8), (1790, 780, 2.1))
    p.shadow(MIDDLE, 790, 460, 30)
    p.solid(polygon([(780, 790), (830, 560), (1040, 440), (1380, 440), (1570, 560), (1630, 790)], 50), "earth", 9)
    with placed(p, MIDDLE - 460, 280):
        for size, x, y in places.ORES:
            with placed(p, 2 * x, 2 * y, size=2):
                places.ore("gold", size)(p)
    for x, y, turn in ((700, 900, -12), (850, 910, 0), (1000, 900, 12)):
        chip(p, STAR, x, y, .95, turn)
    stands(p, item_tools.pickaxe, 1600, 940, 1.6)
    return p


def runes():
    p = land("dawn", 600)
    with lit(p, "dawn"):
        meadow(p, 680)
        wood(p, (900, 690, 1), (770, 720, 1.4), (1500, 690, 1), (1640, 720, 1.4), (590, 900, 2.4))
        fir(p, 1820, 900, 2.4)
    rays(p, MIDDLE, 520, 760, "#bff4ff", .6)
    slides.chronicle(p, MIDDLE, 890, 1.15)
    for i, place in enumerate(((800, 400, .9), (880, 760, .75), (1600, 380, .8), (1540, 740, .95))):
        slides.flying_rune(p, i, *place)
    sparkles(p, 9, 24, 720, 220, 1680, 800, 20)
    return p


def long_road():
    p = land("morning", 580, sun=(1420, 440))
    meadow(p, 660)
    road(p, "M1450 610 C1330 660 1560 700 1380 770 C1180 840 1080 930 1020 1090 H1560 C1500 950 1480 880 1580 790 C1680 690 1410 660 1475 610Z")
    house(p, slides.windmill, 1640, 650, .6)
    house(p, houses.millers_house, 1780, 690, .65)
    house(p, houses.weavers_house, 1260, 660, .55)
    wood(p, (1100, 660, .8), (590, 780, 2), (1810, 930, 1.7))
    p.shadow(870, 925, 90, 14)
    p.solid(box(850, 330, 44, 600, 12), "bark", 9)
    for y, side, turn in ((420, 1, -5), (580, -1, 3), (740, 1, 2)):
        with placed(p, 872, y, turn):
            p.solid(polygon([(side * x, dy) for x, dy in ((-150, -64), (150, -64), (214, 0), (150, 64), (-150, 64))], 12), "wood", 9)
            for i in (-1, 0, 1):
                chip(p, {420: STAR, 580: LEAF, 740: APPLE}[y], side * 10 + i * 100, 0, .68)
    with placed(p, 872, 930, size=2.4):
        rubble(p, 0, 0, 70)
    return p


# By their numbers in Data/LoadingFonData.json
CARDS = {1: bridge, 3: miller, 11: cave, 14: chest, 15: long_match, 19: way_home, 20: gate, 24: lake, 26: sleeping_village, 27: camp,
         38: restored, 50: vein, 51: runes, 53: long_road}


def draw(art):
    for number, card in CARDS.items():
        framed(card()).save(f"{art}/scenes/loading/Loading_{number}.svg")
