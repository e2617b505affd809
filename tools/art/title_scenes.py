"""Writes the backgrounds of the first screen, the main menu and the list of minigames to content/art/scenes."""

import slides
import grounds
import houses
from chips import line
from item_parts import placed
from parts import Piece, beam, flat
from slides import fir, hedge, house, land, lit, meadow, stands, tree
from svg import HUES, polygon

MILL = (640, 620)  # its foot; the scenes put the turning sails 170 pixels above it


def road(p, way):
    p.add(line(way, "#b99a5c", 8, .7), flat(way, p.linear("#f6e2b0", "#dcb474")))


def fence(p, left, right, y):
    with placed(p, left, y, size=1.5):
        width = round((right - left) / 1.5)
        beam(p, f"M0 -12 H{width} M0 -26 H{width}", 4, "wood")
        for x in range(6, width, 18):
            p.solid(f"M{x - 5} 0 V-34 l5 -8 l5 8 V0Z", "cream", 3.5, .3, 0)


def main_menu():
    """The logo appears over the mountains, the button over the road."""
    p = land("day", 560, clouds=False)
    meadow(p, 680, 150)
    road(p, "M1235 590 C1120 640 1330 680 1200 750 C1060 830 1010 930 960 1090 H1460 C1400 960 1300 870 1370 780 C1450 680 1200 640 1255 590Z")
    for x, y, size in ((330, 610, .6), (440, 620, .75), (850, 605, .55), (1560, 610, .6), (1960, 615, .7), (2060, 625, .8)):
        fir(p, x, y, size)
    for x, y, *look in ((190, 640, .8), (780, 625, .6), (1110, 618, .45, "blossom"), (1680, 630, .7), (2230, 650, .9, "amber")):
        tree(p, x, y, *look)
    house(p, houses.mill, *MILL, 1)
    house(p, houses.shop, 980, 700, .8)
    house(p, slides.well, 1470, 665, .85)
    house(p, houses.treehouse, 2020, 790, 1.25)
    tree(p, 400, 800, 1.4, "foliage", "red")
    house(p, houses.weavers_house, 1690, 850, 1.4)
    house(p, houses.millers_house, 720, 870, 1.45)
    stands(p, lambda q: slides.buildings.lamppost(q, 96, 1), 1010, 880, 1)
    stands(p, lambda q: slides.buildings.lamppost(q, 96, 1), 1400, 880, 1)
    with placed(p, 1760, 975, size=1.25):
        grounds.pond(p)
    fence(p, 520, 880, 960)
    tree(p, 130, 1040, 2.3)
    fir(p, 2290, 1050, 2.4)
    hedge(p, 200, 520, 1075, 1.6)
    hedge(p, 2020, 2300, 1080, 1.6)
    return p


def start():
    """Distant and calm, as a background for text."""
    p = land("evening", 620, sun=(1360, 500))
    with lit(p, "evening"):
        meadow(p, 760, 70)
        for x, y, size in ((470, 690, .7), (900, 680, .5), (1530, 680, .5), (1900, 700, .7)):
            tree(p, x, y, size)
        for place in ((houses.weavers_house, 790, 700, .55), (houses.millers_house, 620, 715, .65), (slides.windmill, 1730, 710, .8)):
            house(p, *place)
        for x, y, size in ((300, 800, 1.2), (2110, 810, 1.3), (110, 1000, 2.4), (2300, 1010, 2.5)):
            fir(p, x, y, size)
    return p


def pavilion(p, hue):
    """A striped tent with a flag."""
    p.shadow(10, 4, 170, 22, .35)
    wall = polygon([(-130, -150), (130, -150), (146, 0), (-146, 0)], 6)
    p.solid(wall, "cream", 8, .35)
    p.add(f'<g clip-path="{p.clip(wall)}">', *(flat(polygon([(x - 13, -150), (x + 13, -150), (x * 1.12 + 15, 0), (x * 1.12 - 15, 0)]), HUES[hue][1]) for x in range(-130, 140, 52)), "</g>")
    p.solid("M-42 0 V-70 Q0 -134 42 -70 V0Z", "dark", 6, .4, 0)
    roof = "M0 -300 Q40 -200 168 -150 H-168 Q-40 -200 0 -300Z"
    p.solid(roof, hue, 8, .4)
    p.add(f'<g clip-path="{p.clip(roof)}">', flat("M0 -300 Q10 -200 36 -150 H-36 Q-10 -200 0 -300Z M0 -300 Q30 -190 150 -150 H96 Q20 -200 0 -300Z M0 -300 Q-30 -190 -150 -150 H-96 Q-20 -200 0 -300Z", "#fffaf0", .85), "</g>")
    p.solid("M-172 -156 H172 V-140" + " q-21.5 34 -43 0" * 8 + "Z", "gold", 7, .3, 0)
    beam(p, "M0 -300 V-352", 6, "wood")
    p.solid("M3 -350 Q34 -356 60 -338 Q34 -328 3 -318Z", "red", 5, .2, 0)


def fair():
    """Behind the list of the minigames, which covers its middle."""
    p = land("evening", 600, sun=(1200, 470))
    with lit(p, "evening"):
        meadow(p, 720, 110)
        road(p, "M1160 640 C1120 700 1180 760 1100 840 C1040 920 900 1000 860 1090 H1560 C1500 980 1340 920 1300 830 C1260 750 1280 690 1240 640Z")
        for x, y, size in ((880, 650, .6), (1010, 640, .5), (1400, 640, .5), (1540, 655, .65)):
            tree(p, x, y, size)
        for hue, x, y, size in (("purple", 760, 760, .8), ("teal", 1650, 760, .8), ("red", 520, 900, 1.25), ("blue", 1880, 900, 1.25)):
            with placed(p, x, y, size=size):
                pavilion(p, hue)
        for x in (690, 1710):
            stands(p, lambda q: slides.buildings.lamppost(q, 96, 1), x, 960, 1.4)
        for x, y, size in ((180, 960, 2), (2220, 960, 2)):
            fir(p, x, y, size)
        hedge(p, 300, 700, 1075, 1.5)
        hedge(p, 1720, 2140, 1075, 1.5)
    slides.bunting(p, 30, 100)
    return p


def draw(art):
    for scene in (main_menu, start, fair):
        slides.finish(scene()).save(f"{art}/scenes/{scene.__name__}.svg")
    sails = Piece(126, 126, 126)
    houses.sails(sails)
    sails.save(f"{art}/scenes/mill_sails.svg")
