"""Particles, and the marks over a cell. Particles that take a colour are white."""

import math
import random

from chips import line
from item_magic import rune
from item_parts import placed
from svg import HUES, Picture, box, circle, n, polygon, ring_points


def glow(p):
    p.add(f'<circle cx="64" cy="64" r="64" fill="{p.glow("#ffffff", .3)}"/>')


def spark(p):
    p.add(f'<circle cx="32" cy="32" r="30" fill="{p.glow("#ffffff", .25, .8)}"/>')
    p.glint(32, 32, 31)


def star(p):
    p.add(f'<path d="{polygon(ring_points(32, 33, (28, 14), 10), [5, 3] * 5)}" fill="#fff"/>')


def dust(p):
    p.add(f'<circle cx="32" cy="32" r="32" fill="{p.glow("#ffffff", .62, .9)}"/>')


def leaf(p):
    p.solid("M32 60 C8 44 10 14 32 4 C54 14 56 44 32 60Z", "green", 5)
    p.add(line("M32 60 V16 M32 44 L20 32 M32 44 L44 32", "#124a20", 3, .6))


def splinter(p):
    p.solid(polygon([(6, 22), (40, 4), (90, 10), (76, 20), (92, 28), (38, 32)], 3), "wood", 5)


def ring(p):
    p.define("band", '<radialGradient id="%s"><stop offset=".6" stop-color="#fff" stop-opacity="0"/><stop offset=".84" stop-color="#fff" stop-opacity=".95"/>'
                     '<stop offset=".9" stop-color="#fff" stop-opacity=".9"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>')
    p.add('<circle cx="128" cy="128" r="128" fill="url(#band)"/>')


def smoke(p):
    r = random.Random(4)
    p.add(f'<g filter="{p.blur(5)}">')
    for i in range(9):
        a, d = i * 2.4, 8 + i * 3.4
        p.add(f'<circle cx="{n(64 + d * math.cos(a))}" cy="{n(64 + d * math.sin(a))}" r="{r.randint(15, 24)}" fill="#fff" fill-opacity=".55"/>')
    p.add("</g>")


def shard(p):
    p.add('<path d="M30 3 L54 26 L38 61 L10 40Z" fill="#fff" fill-opacity=".72"/><path d="M30 3 L34 30 L10 40Z" fill="#fff"/>'
          '<path d="M34 30 L54 26 L38 61Z" fill="#fff" fill-opacity=".35"/>', line("M30 3 L54 26 L38 61 L10 40Z", "#fff", 3))


def beam(p):
    p.define("side", '<linearGradient id="%s" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity="0"/><stop offset=".42" stop-color="#fff" stop-opacity=".55"/>'
                     '<stop offset=".5" stop-color="#fff"/><stop offset=".58" stop-color="#fff" stop-opacity=".55"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>')
    p.define("ends", '<linearGradient id="%s"><stop offset="0" stop-color="#000"/><stop offset=".12" stop-color="#fff"/><stop offset=".88" stop-color="#fff"/><stop offset="1" stop-color="#000"/></linearGradient>')
    p.define("fade", '<mask id="%s"><rect width="512" height="80" fill="url(#ends)"/></mask>')
    p.add('<rect width="512" height="80" fill="url(#side)" mask="url(#fade)"/>')


def flame(p):
    p.add('<path d="M32 2 C40 20 58 28 56 46 C54 62 42 66 32 66 C22 66 8 60 8 46 C8 34 18 32 18 20 C26 22 30 14 32 2Z" fill="#ff7a1e"/>'
          '<path d="M32 24 C38 36 48 38 46 50 C44 62 38 64 32 64 C24 64 18 58 20 48 C22 42 30 40 32 24Z" fill="#ffc62e"/><ellipse cx="32" cy="55" rx="7" ry="8" fill="#fff7b8"/>')


def pebble(p):
    p.solid(polygon([(6, 30), (14, 10), (36, 5), (52, 18), (54, 38), (38, 52), (14, 48)], 8), "rock", 6)


def bubble(p):
    p.add(f'<circle cx="32" cy="32" r="27" fill="#fff" fill-opacity=".16" stroke="#fff" stroke-opacity=".9" stroke-width="4"/>'
          '<path d="M14 30 A18 18 0 0 1 28 14" stroke="#fff" stroke-width="6" fill="none" stroke-linecap="round"/>')


def bolt(start, end):
    """A piece of lightning that is stretched between two caps."""
    def draw_bolt(p):
        height, width = p.height * 2, p.width * 2
        for size, opacity in ((30, .22), (20, .4), (11, .9)):
            p.add(line(f"M{width if start else -20} {height / 2} H{0 if end else width + 20}" if start or end else f"M-20 {height / 2} H{width + 20}",
                       "#8fd8ff" if size > 11 else "#fff", size, opacity))
    return draw_bolt


def gust(p):
    """A streak of wind: bright at its head on the left, with threads that trail off."""
    p.define("tail", '<linearGradient id="%s"><stop offset="0" stop-color="#000"/><stop offset=".1" stop-color="#fff"/><stop offset=".4" stop-color="#aaa"/><stop offset="1" stop-color="#000"/></linearGradient>')
    p.define("fade", '<mask id="%s"><rect width="256" height="64" fill="url(#tail)"/></mask>')
    p.add('<g mask="url(#fade)">', f'<rect y="10" width="256" height="44" rx="22" fill="#fff" fill-opacity=".4" filter="{p.blur(6)}"/>',
          *(line(f"M-4 {y} H260", "#fff", width, opacity) for y, width, opacity in ((18, 4, .5), (29, 8, .95), (40, 3, .6), (47, 4, .35))), "</g>")


def breeze(p):
    """Threads of moving air that thin out to both ends."""
    p.add(f'<g fill="#fff" filter="{p.blur(1)}">')
    for start, end, y, half, opacity in ((0, 256, 24, 9, .75), (40, 214, 12, 5, .5), (70, 240, 37, 5, .45)):
        middle = (start * 2 + end * 3) / 5
        p.add(f'<path d="M{start} {y} Q{n(middle)} {y - half} {end} {y} Q{n(middle)} {y + half} {start} {y}Z" fill-opacity="{opacity}"/>')
    p.add("</g>")


def scorch(p):
    r = random.Random(9)
    p.add(f'<g filter="{p.blur(4)}"><circle cx="128" cy="128" r="74" fill="#1c0f08" fill-opacity=".75"/>')
    for i in range(22):
        a, d, half = i * math.tau / 22 + r.uniform(-.1, .1), r.randint(92, 124), .09
        p.add(f'<path d="{polygon([(128 + 60 * math.cos(a - half), 128 + 60 * math.sin(a - half)), (128 + d * math.cos(a), 128 + d * math.sin(a)), (128 + 60 * math.cos(a + half), 128 + 60 * math.sin(a + half))], 2)}" fill="#1c0f08" fill-opacity=".7"/>')
    p.add("</g>")


def crack(p):
    r = random.Random(5)
    for i in range(7):
        a, x, y, way = i * math.tau / 7 + r.uniform(-.2, .2), 96, 96, "M96 96"
        for step in range(3):
            a += r.uniform(-.45, .45)
            x, y = x + r.randint(20, 30) * math.cos(a), y + r.randint(20, 30) * math.sin(a)
            way += f" L{n(x)} {n(y)}"
        p.add(line(way, "#fff3d6", 9, .5), line(way, "#2c1608", 5))


def coin(p):
    p.solid(circle(32, 32, 25), "gold", 6, .4, .8, 3)
    p.solid(circle(32, 32, 15), "yellow", 3, .2, 0)
    p.add('<ellipse cx="25" cy="23" rx="6" ry="4" fill="#fff" fill-opacity=".9"/>')


def sheen(p):
    """A slanting band of light, as wide as a third of a chip."""
    band = polygon([(44, 20), (74, 20), (52, 132), (22, 132)], 12)
    p.add(f'<path d="{band}" fill="#fff" fill-opacity=".85" filter="{p.blur(5)}"/>', f'<path d="{polygon([(86, 26), (96, 26), (74, 126), (64, 126)], 4)}" fill="#fff" fill-opacity=".5" filter="{p.blur(3)}"/>')


FX = {"glow": (64, 64, glow), "spark": (32, 32, spark), "star": (32, 32, star), "dust": (32, 32, dust), "leaf": (32, 32, leaf), "splinter": (48, 18, splinter),
      "ring": (128, 128, ring), "smoke": (64, 64, smoke), "shard": (32, 32, shard), "beam": (256, 40, beam), "flame": (32, 34, flame), "pebble": (30, 28, pebble),
      "bubble": (32, 32, bubble), "bolt_start": (16, 32, bolt(True, False)), "bolt_line": (32, 32, bolt(False, False)), "bolt_end": (16, 32, bolt(False, True)),
      "TornadoRing": (128, 32, gust), "breeze": (128, 24, breeze), "scorch": (128, 128, scorch), "crack": (96, 96, crack), "coin": (32, 32, coin), "sheen": (76, 76, sheen)}


def outline(p, colour="#fff7b8", glow_colour="#ffc62e"):
    """Around a cell. The glow is outside, so that the chip stays clear."""
    frame = box(26, 26, 136, 136, 22)
    p.add(f'<path d="{frame}" fill="none" stroke="{glow_colour}" stroke-width="18" stroke-opacity=".75" filter="{p.blur(7)}"/>',
          f'<path d="{frame}" fill="none" stroke="{glow_colour}" stroke-width="10"/>', f'<path d="{frame}" fill="none" stroke="{colour}" stroke-width="5"/>')


def highlighter(p):
    for turn in range(0, 360, 90):
        p.add(f'<g transform="rotate({turn} 94 94)">', line("M24 58 V38 Q24 24 38 24 H58", "#0d2f70", 17), line("M24 58 V38 Q24 24 38 24 H58", "#8fe3ff", 9), "</g>")
    p.add(f'<path d="{box(24, 24, 140, 140, 20)}" fill="#8fe3ff" fill-opacity=".22"/>')


def arrow(hue):
    def draw_arrow(p):
        p.add(f'<circle cx="70" cy="76" r="68" fill="{p.glow(HUES[hue][0], .4, .6)}"/>')
        p.solid(polygon([(50, 16), (90, 16), (90, 68), (118, 68), (70, 128), (22, 68), (50, 68)], 9), hue, 11)
        p.gloss("M56 22 H72 V74 L58 84 L38 72 L56 74Z")
    return draw_arrow


def lock(p):
    p.add(f'<circle cx="80" cy="84" r="80" fill="{p.glow("#fff2a8", .35, .8)}"/>')
    p.shadow(80, 146, 50, 8, .42)
    p.add(line("M52 76 V50 C52 10 108 10 108 50 V76", "#3a4658", 31), line("M52 76 V50 C52 10 108 10 108 50 V76", "#c3d0de", 19), line("M49 74 V50 C50 30 60 22 72 20", "#fff", 5, .9))
    p.solid(box(30, 68, 100, 74, 18), "gold", 11)
    p.gloss(box(38, 74, 84, 18, 9), .8)
    p.add('<path d="M80 92 a12 12 0 0 1 7 22 l5 20 h-24 l5 -20 a12 12 0 0 1 7 -22Z" fill="#6b3506"/>')


def map_tile(p):
    p.add(f'<path d="{box(3, 3, 146, 146, 18)}" fill="#f6e5be"/>')


def map_rune(p):
    with placed(p, 76, 74, size=.82):
        with placed(p, -96, -98):
            rune(1)(p)


def map_chest(p):
    p.solid("M18 76 C18 26 134 26 134 76 V130 H18Z", "wood", 13)
    p.add(line("M16 78 H136 M42 42 V128 M110 42 V128", "#ffc62e", 13))
    p.solid(box(58, 62, 36, 38, 8), "gold", 9)


MARKS = {"BaseTile_1_outline": (94, 94, outline), "TilesWithItems_outline": (94, 94, lambda p: outline(p, "#e6fbff", "#2f9be8")), "CellHighlighter": (94, 94, highlighter),
         "YellowArrow": (70, 70, arrow("yellow")), "WayPointArrow": (70, 70, arrow("green")), "ObstacleLock": (80, 80, lock), "MiniMapTile": (76, 76, map_tile),
         "MapRune": (76, 76, map_rune), "TreasureChestOnMap": (76, 76, map_chest)}


def draw(art):
    for folder, pictures in (("fx", FX), ("marks", MARKS)):
        for name, (width, height, draw_it) in pictures.items():
            p = Picture(width, height, 2)
            draw_it(p)
            p.save(f"{art}/board/{folder}/{name}.svg")
