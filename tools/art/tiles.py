"""The tiles of single cells: floors, grounds, crates, ice, chains and rune rocks. A cell is 152 units wide."""

import math
import random

from chips import line
from decor import DECOR, leaves_at, stone
from item_magic import rune
from item_parts import placed
from svg import HUES, Picture, box, circle, n, polygon, ring_points

CELL = 152


def floor(p, dark=False):
    top, bottom, groove = ("#ead3a5", "#d2b27a", "#9a7342") if dark else ("#f6e5be", "#e2c893", "#a57d49")
    p.add(f'<path d="{box(0, 0, 152, 152)}" fill="{groove}"/>',
          f'<path d="{box(3, 3, 146, 146, 15)}" fill="#8a6336" fill-opacity=".55"/>',
          f'<path d="{box(3, 2, 146, 143, 15)}" fill="{p.linear(top, bottom, angle=70)}"/>',
          f'<path d="{box(9, 6, 134, 9, 4)}" fill="#fff" fill-opacity=".3"/>')


def slab(p, hue, middle=None):
    """The rounded block that every ground shares."""
    light, mid, dark, edge = HUES[hue]
    p.add(f'<path d="{box(2, 2, 148, 148, 18)}" fill="{edge}"/>',
          f'<path d="{box(6, 8, 140, 136, 16)}" fill="{dark}"/>',
          f'<path d="{box(6, 5, 140, 129, 16)}" fill="{p.linear(light, middle or mid, mid, angle=65)}"/>',
          f'<path d="{box(14, 9, 124, 7, 3)}" fill="#fff" fill-opacity=".28"/>')


def dirt(p, seed=1):
    slab(p, "earth")
    r = random.Random(seed)
    for _ in range(11):
        x, y, s = r.randint(20, 130), r.randint(28, 122), r.uniform(4, 9)
        p.add(f'<ellipse cx="{x}" cy="{y + 2}" rx="{n(s)}" ry="{n(s * .7)}" fill="#5f371a" fill-opacity=".6"/>',
              f'<ellipse cx="{x}" cy="{y}" rx="{n(s)}" ry="{n(s * .7)}" fill="{r.choice(["#d3a374", "#b98a62", "#a97146"])}"/>')
    for x, y in ((40, 62), (96, 44), (78, 104)):
        p.add(line(f"M{x} {y} q10 -5 22 1", "#5f371a", 4, .45))


def tuft(x, y, size=1.0, light="#d6f78a", dark="#2f7a24"):
    blades = ""
    for dx, lean, high in ((-9, -8, 15), (-3, -3, 23), (4, 4, 20), (10, 9, 13)):
        blades += f"M{n(x + dx * size)} {n(y)} q{n(lean * .2 * size)} {n(-high * .6 * size)} {n(lean * size)} {n(-high * size)} "
    return line(blades.strip(), dark, n(7 * size), .55) + line(blades.strip(), light, n(4 * size), .95)


def grass(p, seed=1):
    """Pale, so that the leaf chip stands out on it, and calm in the middle."""
    p.add(f'<path d="{box(2, 2, 148, 148, 18)}" fill="#3f7a2c"/>',
          f'<path d="{box(6, 8, 140, 136, 16)}" fill="#6fa544"/>',
          f'<path d="{box(6, 5, 140, 130, 16)}" fill="{p.linear("#a9d372", "#8dbf57", angle=65)}"/>',
          f'<path d="{box(15, 13, 122, 113, 26)}" fill="{p.linear("#e3f0bd", "#cfe39c", angle=65)}"/>')
    r = random.Random(seed)
    for x, y in ((24, 40), (124, 36), (26, 126), (122, 124)):
        p.add(tuft(x + r.randint(-3, 3), y + r.randint(-2, 2), r.uniform(.75, .95), "#c4e58c", "#3f7a2c"))


def sand(p, seed=1):
    slab(p, "dune")  # pale sand would be lost on the floor
    r = random.Random(seed)
    for y in (36, 60, 84, 108):
        x = r.randint(16, 34)
        p.add(line(f"M{x} {y} q16 -11 32 0 t32 0 t{r.randint(20, 32)} -2", "#b05e1c", 4.5, .6),
              line(f"M{x} {y + 4} q16 -11 32 0 t32 0 t26 -2", "#ffe9bd", 3, .8))
    for _ in range(7):
        p.add(f'<circle cx="{r.randint(18, 134)}" cy="{r.randint(24, 124)}" r="2.6" fill="#9a5016" fill-opacity=".6"/>')


def level_tile(p):
    light, mid, dark, edge = HUES["gold"]
    p.add(f'<path d="{box(2, 2, 148, 148, 18)}" fill="{edge}"/>',
          f'<path d="{box(6, 5, 140, 136, 16)}" fill="{p.linear(light, mid, dark, angle=60)}"/>',
          f'<path d="{box(18, 17, 116, 113, 12)}" fill="#1d6f86"/>',
          f'<path d="{box(21, 21, 110, 107, 10)}" fill="{p.linear("#effffb", "#b9ece8", "#84cdd4", angle=60)}"/>')
    for angle in range(0, 360, 90):
        p.add(f'<path transform="rotate({angle} 76 74)" d="M76 70 C64 58 64 42 76 32 C88 42 88 58 76 70Z" fill="#fff" fill-opacity=".5"/>')
    p.add(f'<circle cx="76" cy="74" r="8" fill="{p.linear(light, mid)}" stroke="#1d6f86" stroke-width="3"/>',
          '<path d="M26 56 L56 24 H86 L26 88Z" fill="#fff" fill-opacity=".3"/>')


def crate(p, straight=False):
    p.add(f'<path d="{box(3, 3, 146, 146, 13)}" fill="#4a2810"/>',
          f'<path d="{box(9, 8, 134, 130, 10)}" fill="{p.linear("#c98746", "#8d5226")}"/>',
          line("M9 51 H143 M9 95 H143", "#5f3416", 5, .8))
    if straight:
        p.add(line("M76 20 V126", "#5f3416", 27), line("M76 19 V124", "#d3924f", 20), line("M71 22 V122", "#f0bd7c", 3, .6))
    else:
        p.add(line("M28 28 L124 118 M28 118 L124 28", "#5f3416", 23), line("M28 26 L124 116 M28 116 L124 26", "#d3924f", 16),
              line("M32 24 L126 112 M32 108 L118 27", "#f0bd7c", 3, .55))
    p.add(f'<path d="{box(17, 16, 118, 114, 6)}" fill="none" stroke="#5f3416" stroke-width="21"/>',
          f'<path d="{box(17, 15, 118, 113, 6)}" fill="none" stroke="{p.linear("#eab673", "#b9763a")}" stroke-width="15"/>',
          f'<path d="{box(11, 9, 130, 124, 8)}" fill="none" stroke="#ffe0a8" stroke-opacity=".55" stroke-width="2.5"/>')
    for x in (18, 134):
        for y in (16, 127):
            p.add(f'<circle cx="{x}" cy="{y + 1}" r="6.5" fill="#4a2810"/><circle cx="{x}" cy="{y}" r="5" fill="#aeb8c4"/>'
                  f'<circle cx="{x - 1.5}" cy="{y - 1.5}" r="1.8" fill="#fff"/>')


def clod(p, top, foot):
    """A lump of dry earth. `top` is its lit face: four corners at the back from left to right, one in front."""
    (left, _), (right, _), (x, y) = top[0], top[3], top[4]
    p.solid(polygon([*top[:4], (right + 1, foot - 4), (x, foot), (left - 1, foot - 4)], 9), "earth", 9, .35, .4, 3)
    p.add(f'<path d="{polygon([top[4], top[3], (right, foot - 5), (x, foot - 1)], 6)}" fill="#3d2210" fill-opacity=".28"/>',
          f'<path d="{polygon(top, 8)}" fill="{p.linear("#f0c58f", "#c98f56", angle=60)}"/>')


def heap(p, grassy=False):
    p.shadow(76, 138, 70, 10, .5, 4)
    clod(p, [(16, 40), (42, 12), (106, 10), (136, 36), (84, 64)], 116)
    if grassy:
        p.solid("M14 40 L40 9 H108 L140 34 Q140 62 126 52 Q118 76 104 60 Q92 78 78 62 Q64 80 52 62 Q38 74 32 56 Q14 64 14 40Z", "grass", 8)
        p.add(tuft(54, 44, .9), tuft(100, 40, .9))
    else:
        leaves_at(p, 92, 42, .72)
        stone(p, 54, 38, 13)
    clod(p, [(8, 100), (24, 80), (60, 80), (76, 98), (46, 114)], 145)
    clod(p, [(84, 106), (100, 90), (130, 90), (144, 106), (118, 120)], 145)
    stone(p, 80, 139, 17)


def ice(p, layers):
    """Cracked when one layer is left, framed by thick frost with three; the chip inside always shows."""
    light, mid, dark, edge = HUES["ice"]
    clear = (0, .04, .16, .26)[layers]
    block = box(4, 4, 144, 144, 22)
    p.add(f'<path d="{block}" fill="{p.linear((light, clear + .12), (mid, clear), (dark, clear + .12), angle=60)}"/>',
          f'<g clip-path="{p.clip(block)}"><path d="{block}" fill="none" stroke="{("", "#8fdcff", "#c2ecff", "#e6f8ff")[layers]}" stroke-width="{(0, 40, 48, 64)[layers]}" stroke-opacity=".9" filter="{p.blur(7)}"/></g>',
          f'<path d="{box(7, 7, 138, 138, 20)}" fill="none" stroke="{edge}" stroke-opacity=".85" stroke-width="6"/>',
          f'<path d="{box(12, 12, 128, 128, 16)}" fill="none" stroke="#fff" stroke-opacity=".85" stroke-width="5"/>',
          '<path d="M24 74 L74 22 H100 L24 100Z M24 116 L118 22 H126 L24 126Z" fill="#fff" fill-opacity=".3"/>')
    flakes = ((30, 122, 15), (122, 30, 15), (122, 122, 12))
    for x, y, r in flakes if layers > 1 else ():
        arms = "".join(f"M{x} {y} L{n(x + r * math.cos(a))} {n(y + r * math.sin(a))} " for a in (i * math.pi / 3 for i in range(6)))
        p.add(line(arms.strip(), edge, 6, .6), line(arms.strip(), "#fff", 3.5))
    if layers == 3:
        drips = "M8 10 H144 V30 Q136 44 128 28 Q118 20 112 32 Q104 52 96 30 Q84 20 76 30 Q68 44 60 28 Q50 20 42 34 Q34 56 26 32 Q16 24 8 34Z"
        p.add(f'<path d="{drips}" fill="#fff" stroke="{edge}" stroke-width="3" stroke-opacity=".5" clip-path="{p.clip(block)}"/>')
    if layers == 1:
        crack = "M70 12 L80 44 L64 66 L88 92 L74 140 M64 66 L34 76 L12 70 M88 92 L118 84 L140 98 M80 44 L106 34"
        p.add(line(crack, "#3f7fb4", 5, .7), line(crack, "#fff", 2, .9))


def chain(p, layers):
    """A closed cross, bolted down inside its cell. The second layer is locked as well."""
    for turn in (45, 135, 225, 315):
        p.add(f'<g transform="translate(76 76) rotate({turn})">',
              f'<path d="M14 0 H68" stroke="#1c1208" stroke-opacity=".35" stroke-width="16" stroke-linecap="round" filter="{p.blur(3)}"/>')
        for x in (24, 46):
            link = box(x - 13, -5, 26, 10, 5)
            p.add(f'<path d="{link}" fill="none" stroke="#333d4d" stroke-width="10"/>', f'<path d="{link}" fill="none" stroke="#d3dde8" stroke-width="5"/>')
        for x in (35, 57):
            p.add(f'<path d="{box(x - 9, -3, 18, 6, 3)}" fill="#a3b1c4" stroke="#333d4d" stroke-width="4"/>')
        p.add("</g>")
        x, y = 76 + 68 * math.cos(math.radians(turn)), 76 + 68 * math.sin(math.radians(turn))
        p.solid(circle(x, y, 10), "silver", 6, .5, .6, 2)
    if layers == 1:
        p.solid(circle(76, 76, 12), "silver", 7, .6, .8, 3)
        p.add(line("M70 76 H82", "#3a4658", 4, .8))
    else:
        p.add(line("M65 74 V63 Q76 49 87 63 V74", "#333d4d", 13), line("M65 74 V63 Q76 49 87 63 V74", "#c3d0de", 6.5))
        p.solid(box(57, 71, 38, 32, 8), "gold", 7, .5, .8, 3)
        p.add('<path d="M76 79 a5.5 5.5 0 0 1 3 10 l2 8 h-10 l2 -8 a5.5 5.5 0 0 1 3 -10Z" fill="#6b3506"/>')


def rune_mark(p):
    with placed(p, 76, 74, size=.7):
        with placed(p, -96, -98):
            rune(1)(p)


def marker(p, draw_inside):
    """Visible in the map editor only."""
    p.add(f'<path d="{box(10, 10, 132, 132, 30)}" fill="#1f2438" fill-opacity=".5" stroke="#fff" stroke-width="5" stroke-dasharray="14 9"/>')
    draw_inside(p)


def number(p, value):
    spots = {1: [4], 2: [0, 8], 3: [0, 4, 8], 4: [0, 2, 6, 8], 5: [0, 2, 4, 6, 8], 6: [0, 2, 3, 5, 6, 8], 7: [0, 2, 3, 4, 5, 6, 8],
             8: [0, 1, 2, 3, 5, 6, 7, 8]}[value]
    for s in spots:
        p.add(f'<circle cx="{44 + s % 3 * 32}" cy="{44 + s // 3 * 32}" r="11" fill="#fff"/>')


CELLS = {
    0: floor, 1: lambda p: floor(p, True), 2: dirt, 3: grass, 4: sand, 5: level_tile, 6: crate, 7: level_tile,
    8: lambda p: dirt(p, 5), 9: lambda p: grass(p, 6), 10: lambda p: sand(p, 7), 11: lambda p: crate(p, True),
    12: heap, 13: level_tile, 14: lambda p: heap(p, True),
    15: lambda p: ice(p, 1), 16: lambda p: ice(p, 2), 17: lambda p: ice(p, 3), 18: lambda p: chain(p, 1), 19: lambda p: chain(p, 2),
    20: lambda p: marker(p, rune_mark), 21: DECOR["flowers"], 22: DECOR["mushrooms"], 23: DECOR["pebbles"], 24: level_tile,
    33: lambda p: marker(p, lambda q: q.add(line("M40 76 H108 M82 48 L110 76 L82 104", "#ffc62e", 14))),
    34: DECOR["grass"], 35: DECOR["leaves"],
}
for chip in range(1, 9):
    CELLS[24 + chip] = lambda p, chip=chip: marker(p, lambda q: number(q, chip))


def sheet(tiles, columns, rows, **usage):
    first = usage.get("first", 0)
    p = Picture(columns * 76, rows * 76, 2, grid=76, **usage)
    for i in range(columns * rows):
        if first + i not in tiles:
            continue
        x, y = i % columns * CELL, i // columns * CELL
        p.add(f'<svg x="{x}" y="{y}" width="{CELL}" height="{CELL}">')
        tiles[first + i](p)
        p.add("</svg>")
    return p


# Rune rock: nine slabs that look like one carved stone until they break apart.
def rune_rock(p, tile):
    cx, cy = tile % 3, tile // 3
    corner = [34 if (cx, cy) == c else 12 for c in ((0, 0), (2, 0), (2, 2), (0, 2))]
    body = polygon([(5, 5), (147, 5), (147, 145), (5, 145)], corner)
    p.solid(body, "rock" if tile != 4 else "stone", 9, .55, .7, 4)
    r = random.Random(tile + 3)
    if tile == 4:
        p.add(f'<circle cx="76" cy="74" r="58" fill="#3b4250"/><circle cx="76" cy="77" r="54" fill="{p.linear("#59627a", "#8f9ab5")}"/>',
              f'<circle cx="76" cy="76" r="52" fill="{p.glow("#7be9ff", .5, .75)}"/>')
        return
    turn = {0: 0, 1: 0, 2: 90, 5: 90, 8: 180, 7: 180, 6: 270, 3: 270}[tile]
    carving = "M146 92 H100 Q92 92 92 100 V146" if tile in (0, 2, 6, 8) else "M6 92 H50 L62 78 H90 L102 92 H146 M76 78 V54"
    p.add(f'<g transform="rotate({turn} 76 76)">' + line(carving, "#fff0d0", 9, .45) + line(carving, "#4a3622", 7, .85)
          + line(carving, "#7be9ff", 2.5, .75) + "</g>")
    x, y = r.randint(28, 50), r.randint(26, 44)
    p.add(line(f"M{x} {y} l12 9 l-4 13 l11 7", "#423223", 4, .6))


def rune_bridge(upright):
    """Joins two slabs over the seam between them; it belongs to the right or the lower one."""
    w, h = (18, 52) if upright else (52, 18)
    pivot = f"{n(.5 + 38 / 18)} 0.5" if upright else f"0.5 {n(.5 - 38 / 18)}"
    p = Picture(w, h, 2, pivot=pivot)
    p.solid(box(5, 5, w * 2 - 10, h * 2 - 10, 10), "gold", 7, .4, .8, 2)
    for i in (-1, 1):
        x, y = (w, h + i * 34) if upright else (w + i * 34, h)
        p.add(f'<circle cx="{x}" cy="{y}" r="5" fill="#6b3506"/><circle cx="{x}" cy="{y - 1}" r="3" fill="#fff2a8"/>')
    return p


def single(draw_tile, *args):
    p = Picture(76, 76, 2)
    draw_tile(p, *args)
    return p


def draw(art):
    tiles = f"{art}/board/tiles"
    sheet(CELLS, 6, 6).save(f"{tiles}/cells_sheet.svg")
    sheet({i: (lambda p, i=i: rune_rock(p, i)) for i in range(9)}, 3, 3).save(f"{tiles}/RuneDirt.svg")
    for tile, upright in (("1", True), ("2", True), ("3", False), ("5", False), ("6", False), ("7", True), ("8", True), ("8_1", False)):
        rune_bridge(upright).save(f"{tiles}/RuneBorder_{tile}.svg")
    for layers in (1, 2, 3):
        single(ice, layers).save(f"{tiles}/IceTile_{layers}.svg")
    for layers in (1, 2):
        single(chain, layers).save(f"{tiles}/ChainTile_{layers}.svg")
    for name, tile in {"crate": crate, "ground": dirt, "grass": grass, "sand": sand, "dirt": heap, "top_dirt": lambda p: heap(p, True),
                       "level_tile": level_tile}.items():
        single(tile).save(f"{tiles}/{name}.svg")
