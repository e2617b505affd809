"""Writes the icons of the buildings in the village's shop to content/art/village/icons.

A picture is 192 units wide, and everything stands on its ground.
"""

import random

import decor
from chips import line
from item_finds import hammer
from item_parts import flame, mark, placed, rod, shine
from item_tools import hatchet
from obstacles import fir, tree, wall, water
from svg import HUES, Picture, box, circle, n, polygon

GROUND = 170


def scaled(p, draw, x, y, size, *values):
    """Draws a thing with its upper left corner at (x, y)."""
    with placed(p, x, y, size=size):
        draw(p, *values)


def window(p, x, y, size=1, shutters=None):
    if shutters:
        for side in (-1, 1):
            p.solid(box(x + side * 19 * size - 7 * size, y - 14 * size, 14 * size, 28 * size, 2), shutters, 5, .3, 0)
    p.solid(box(x - 12 * size, y - 14 * size, 24 * size, 28 * size, 3), "yellow", 7, .2, 0)
    p.add(line(f"M{n(x)} {n(y - 12 * size)} V{n(y + 12 * size)} M{n(x - 10 * size)} {n(y)} H{n(x + 10 * size)}", "#8a4306", 3))


def door(p, x, width=30, height=48, hue="wood"):
    top, left = GROUND - height, x - width / 2
    arch = f"M{n(left)} {GROUND} V{n(top + width / 2)} A{n(width / 2)} {n(width / 2)} 0 0 1 {n(left + width)} {n(top + width / 2)} V{GROUND}Z"
    p.solid(arch, hue, 8, .4, .5, 3)
    p.add(line(f"M{x} {n(top + 6)} V{GROUND - 3}", HUES[hue][3], 3, .6), f'<circle cx="{n(x + width * .28)}" cy="{n(GROUND - height * .42)}" r="3.5" fill="#ffd54a"/>')


def cottage(p, roof, chimney=138):
    """Walls, a chimney and a broad roof, without door and windows."""
    p.shadow(96, 174, 84, 9, .4)
    p.solid(box(chimney, 14, 22, 50, 3), "rock", 8)
    p.solid(box(24, 84, 144, GROUND - 84, 4), "cream", 9, .35)
    for x in (28, 164):
        p.add(line(f"M{x} 92 V{GROUND - 4}", "#6e3c1b", 9))
    p.add(line(f"M28 {GROUND - 2} H164", "#666f7c", 9))
    slope = polygon([(44, 30), (148, 30), (186, 94), (6, 94)], 8)
    p.solid(slope, roof, 11, .45, .7, 4)
    p.add(f'<g clip-path="{p.clip(slope)}">')
    for row, y in enumerate((46, 62, 78)):
        p.add(line(f"M0 {y} H192", HUES[roof][3], 4, .45))
        for x in range(10 + row % 2 * 14, 192, 28):
            p.add(line(f"M{x} {y} v14", HUES[roof][3], 4, .35))
    p.add("</g>")


def millers_house(p):
    cottage(p, "red")
    door(p, 96)
    window(p, 54, 128)
    window(p, 138, 128)
    p.add(line("M96 62 m-34 -34 l68 68 M96 62 m34 -34 l-68 68", "#4a2810", 13), line("M96 62 m-34 -34 l68 68 M96 62 m34 -34 l-68 68", "#dca05c", 6))
    for turn in range(45, 405, 90):
        with placed(p, 96, 62, turn):
            p.solid(box(2, -50, 15, 34, 2), "cream", 6, .2, 0)
    p.solid(circle(96, 62, 8), "gold", 6)


def weavers_house(p):
    cottage(p, "blue", 34)
    door(p, 62, hue="red")
    window(p, 124, 126, 1.15, "blue")
    p.add("".join(f'<circle cx="{x}" cy="150" r="7" fill="{c}" stroke="#6b0d45" stroke-width="2.5"/>' for x, c in ((104, "#f4609f"), (118, "#fff7b8"), (132, "#f4609f"), (146, "#fff7b8"))))
    p.solid(box(94, 154, 62, 10, 3), "wood", 6)


def shop(p):
    p.shadow(96, 174, 84, 9, .4)
    p.solid(box(22, 44, 148, GROUND - 44, 5), "cream", 10, .35)
    p.solid(box(38, 100, 116, 40, 4), "dark", 7, .2, 0)
    for x, hue in ((54, "red"), (78, "green"), (102, "yellow"), (126, "purple"), (142, "blue")):
        p.solid(circle(x, 128, 11), hue, 5, .3, .5, 2)
    p.solid(box(26, 138, 140, 32, 4), "wood", 9)
    p.add(line("M60 142 V166 M96 142 V166 M132 142 V166", "#4a2810", 4, .5))
    for i in range(7):
        x = 12 + i * 24
        p.solid(f"M{x + 8 - i} 56 H{x + 30 - i} L{x + 24} 92 A12 12 0 0 1 {x} 92Z", "red" if i % 2 == 0 else "cream", 7, .25, .4, 2)
    p.solid(box(50, 20, 92, 34, 8), "wood", 9)
    p.solid(circle(96, 37, 11), "gold", 6)


def stove(p):
    p.shadow(96, 174, 74, 9, .4)
    p.solid(box(118, 22, 28, 58, 4), "rock", 9)
    p.add("".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" fill-opacity="{o}"/>' for x, y, r, o in ((140, 14, 7, .8), (149, 8, 5, .55))))
    dome = "M26 136 C22 62 62 42 96 42 C130 42 170 62 166 136Z"
    p.solid(dome, "rock", 12, .4, .7, 5)
    p.add(f'<g clip-path="{p.clip(dome)}">', line("M20 104 H60 M132 104 H172 M34 74 H66 M126 74 H158 M46 104 V136 M146 104 V136 M60 74 V104 M132 74 V104 M96 44 V62", "#423223", 5, .5), "</g>")
    p.solid("M62 138 V112 A34 34 0 0 1 130 112 V138Z", "dark", 11, .3, 0)
    flame(p, 96, 136, .72)
    wall(p, 20, 134, 152, 36, "stone", False)


def chopping_block(p):
    scaled(p, decor.stump, 10, 22, 1.04)
    scaled(p, hatchet, 52, -2, .74)


def easel(p):
    p.shadow(96, 174, 66, 8, .35)
    for path in ("M96 12 V150", "M76 40 L42 170", "M116 40 L150 170"):
        rod(p, path, "wood", 10, 9)
    p.solid(box(40, 36, 112, 84, 4), "cream", 10, .1)
    sky = box(49, 45, 94, 66, 2)
    p.add(f'<g clip-path="{p.clip(sky)}"><path d="{sky}" fill="{p.linear("#7cc8f0", "#e9f7e4")}"/><circle cx="122" cy="62" r="10" fill="#ffd54a"/>'
          '<path d="M40 92 L72 62 L96 86 L112 74 L150 100 V116 H40Z" fill="#9ccabf"/><path d="M40 98 Q80 80 150 100 V116 H40Z" fill="#74bb3c"/>'
          '<path d="M66 90 V80 L75 72 L84 80 V90Z" fill="#e8402f"/></g>')
    p.solid(box(36, 120, 120, 13, 4), "wood", 8)
    for x, hue in ((60, "red"), (78, "blue"), (96, "yellow")):
        p.solid(circle(x, 119, 6), hue, 4, 0, 0)


def pond(p):
    scaled(p, decor.pond, -8, -14, 1.37)
    scaled(p, decor.grass, 104, 54, .55)
    scaled(p, decor.flowers, 2, 84, .5)


def lamppost(p, x, size):
    with placed(p, x, 0):
        top = GROUND - 150 * size
        p.add(f'<circle cx="0" cy="{n(top + 30 * size)}" r="{n(58 * size)}" fill="{p.glow("#ffd75a", .45, .85)}"/>')
        rod(p, f"M0 {GROUND} V{n(top + 50 * size)}", "dark", 9 * size, 8)
        p.solid(box(-15 * size, GROUND - 10, 30 * size, 12, 4), "dark", 7)
        p.solid(polygon([(-18 * size, top + 14 * size), (18 * size, top + 14 * size), (12 * size, top + 48 * size), (-12 * size, top + 48 * size)], 3), "yellow", 8, .2)
        p.add(f'<circle cx="0" cy="{n(top + 32 * size)}" r="{n(7 * size)}" fill="#fff"/>')
        p.solid(polygon([(0, top - 10 * size), (25 * size, top + 14 * size), (-25 * size, top + 14 * size)], 5), "dark", 8)


def lampposts(p):
    p.shadow(96, 174, 60, 8, .35)
    lamppost(p, 130, .8)
    lamppost(p, 64, 1)


def dock(p):
    water(p, 8, 76, 176, 98, 3)
    for x, y in ((38, 120), (154, 120)):
        p.solid(box(x - 9, y - 66, 18, 100, 5), "bark", 8)
    for i in range(6):
        y = 66 + i * 18
        half = 34 + i * 6
        p.solid(box(96 - half, y, 2 * half, 16, 3), "wood", 7, .4, .5, 3)
    for x, y in ((58, 64), (134, 64), (32, 158), (160, 158)):
        p.solid(box(x - 9, y - 40, 18, 56, 6), "bark", 8)
        p.solid(box(x - 11, y - 30, 22, 9, 4), "sand", 6)


def stairs(p):
    p.shadow(96, 176, 84, 8, .4)
    for i in range(6):
        half = 46 + i * 7
        y = 36 + i * 23
        p.solid(box(96 - half, y, 2 * half, 28, 4), "stone", 9, .55, .7, 4)
        p.add(line(f"M{96 - half + 5} {y + 5} H{96 + half - 5}", "#fff", 6, .55))
    for x, y in ((34, 150), (160, 124), (46, 90)):
        decor.leaves_at(p, x, y, .8)
    scaled(p, decor.flowers, 128, 116, .45)


def path(p, ground, slabs, hue):
    """A path that narrows towards the hill, paved with slabs."""
    p.shadow(96, 172, 86, 10, .3)
    p.solid("M10 168 C8 96 60 26 96 24 C132 26 184 96 182 168 Q96 182 10 168Z", ground, 10, .35)
    way = "M44 172 C52 120 112 110 92 70 C84 52 84 40 88 28 H112 C112 44 122 56 132 76 C146 112 122 130 148 172Z"
    p.solid(way, slabs, 8, .2, 0)
    p.add(f'<g clip-path="{p.clip(way)}">')
    r = random.Random(4)
    for row, y in enumerate((40, 56, 74, 94, 116, 140, 166)):
        size = 9 + row * 2.6
        for column in range(8):
            x = 40 + column * size * 2 + row % 2 * size
            p.solid(circle(x, y + r.uniform(-2, 2), size * .88, size * .6), hue, 4, .4, .5, 2)
    p.add("</g>")


def lower_walkway(p):
    path(p, "grass", "earth", "stone")
    scaled(p, decor.flowers, 2, 84, .5)
    scaled(p, decor.bush, 134, 62, .36)


def upper_walkway(p):
    path(p, "foliage", "sand", "rock")
    lamppost(p, 160, .6)
    scaled(p, decor.rock, 4, 104, .42)


def statue(p):
    p.shadow(96, 176, 62, 8, .4)
    rod(p, "M134 30 V128", "stone", 8, 8)
    p.solid("M66 132 C60 100 62 74 74 62 Q96 50 118 62 C130 74 132 100 126 132Z", "stone", 10, .55, .7, 4)
    mark(p, "M84 70 C80 92 80 112 82 128 M108 70 C112 92 112 112 110 128 M96 84 V128", "stone", 4, .5)
    p.solid("M112 70 Q130 76 138 90 L130 98 Q118 90 108 88Z", "stone", 8, .3)
    p.solid(circle(96, 40, 19), "stone", 9, .4, .7, 3)
    p.solid("M82 44 Q96 56 110 44 Q112 72 96 76 Q80 72 82 44Z", "silver", 6, .3, 0)
    p.solid("M70 34 Q96 22 122 34 L112 18 Q96 2 80 18Z", "stone", 8, .3)
    p.solid(box(54, 130, 84, 16, 4), "rock", 9)
    p.solid(box(62, 144, 68, 24, 3), "rock", 9)
    p.solid(box(46, 160, 100, 14, 4), "rock", 9)
    p.solid(box(80, 148, 32, 12, 3), "gold", 5)


def workbench(p):
    p.shadow(96, 176, 80, 8, .4)
    for x in (28, 146):
        p.solid(box(x, 104, 20, 70, 3), "bark", 9)
    p.solid(box(36, 140, 120, 12, 3), "bark", 8)
    p.solid(box(12, 88, 168, 24, 5), "wood", 10, .4)
    mark(p, "M28 98 H74 M96 102 H160", "wood", 3, .5)
    scaled(p, hammer, 98, 8, .46)
    with placed(p, 58, 66, -8):
        p.solid("M-40 10 L34 -12 L38 6 L-36 24Z", "silver", 7, .3)
        p.solid("M30 -18 H50 Q58 -4 50 10 H32Z", "red", 7)
        p.add(line("M-33 25 l5 5 l4 -7 l5 5 l4 -7 l5 5 l4 -7 l5 5 l4 -7 l5 5 l4 -7 l5 5 l4 -7 l5 5 l4 -7", "#3a4658", 3))
    p.solid(box(18, 108, 26, 22, 4), "dark", 7)


def treehouse(p):
    p.shadow(96, 176, 62, 9, .4)
    p.solid("M78 174 C84 140 82 110 80 84 H112 C110 110 108 140 118 174 Q98 182 78 174Z", "bark", 10)
    p.solid("M18 84 C-4 58 14 26 44 28 C52 2 108 -4 126 20 C158 10 186 40 172 68 C182 92 156 108 134 96 H52 C36 104 22 98 18 84Z", "foliage", 11)
    p.add("".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#d6f78a" fill-opacity=".4"/>' for x, y, r in ((36, 52, 14), (150, 46, 14), (100, 16, 10))))
    p.solid(box(54, 60, 84, 52, 3), "wood", 9)
    mark(p, "M54 78 H138 M54 95 H138", "wood", 3, .45)
    window(p, 116, 86, .8)
    p.solid("M66 112 V86 A12 12 0 0 1 90 86 V112Z", "dark", 6, .2, 0)
    p.solid(polygon([(96, 20), (152, 64), (40, 64)], 6), "red", 10, .4, .7, 4)
    p.solid(box(40, 110, 112, 13, 4), "bark", 8)
    p.add(line("M64 122 L56 172 M84 122 L78 172", "#4a2810", 7), line("M62 134 H82 M60 148 H80 M58 162 H78", "#dca05c", 5))


def old_trees(p):
    tree(p, 132, 158, .68)
    tree(p, 72, 172, .84)
    for x, y in ((42, 98), (68, 74), (92, 100), (62, 118), (126, 92), (154, 80)):
        p.solid(circle(x, y, 6.5), "red", 5, .3, 0)


def young_trees(p):
    fir(p, 136, 166, .74)
    fir(p, 50, 158, .56)
    with placed(p, 92, 172):
        rod(p, "M0 0 V-58", "bark", 7, 7)
        p.solid(circle(0, -74, 27), "green", 9, .4)
        p.add('<circle cx="-9" cy="-82" r="8" fill="#fff" fill-opacity=".35"/>')
        rod(p, "M20 2 V-40", "wood", 5, 6)
        p.add(line("M0 -32 L20 -32", "#f0cf82", 5))


def board(p, height=26):
    """Two posts, a panel between them and a little roof."""
    p.shadow(96, 176, 72, 8, .38)
    for x in (34, 146):
        p.solid(box(x, 40, 14, 134, 3), "bark", 8)
    p.solid(box(26, 48, 140, 90, 6), "wood", 10, .4)
    p.solid(polygon([(96, height - 18), (184, height + 22), (8, height + 22)], 7), "red", 10, .4, .7, 4)


def map_board(p):
    board(p)
    p.solid(box(38, 58, 116, 70, 3), "cream", 7, .1)
    p.add('<path d="M42 96 Q66 84 84 104 T150 92 V124 H42Z" fill="#74bb3c" fill-opacity=".8"/><path d="M104 62 H150 V84 Q128 92 104 62Z" fill="#4fb6e8" fill-opacity=".85"/>',
          '<path d="M52 116 Q70 92 92 100 T126 78" fill="none" stroke="#e8402f" stroke-width="5" stroke-dasharray="7 7" stroke-linecap="round"/>')
    p.solid("M126 86 C112 68 118 54 126 54 C134 54 140 68 126 86Z", "red", 6, .3, 0)


def bulletin_board(p):
    board(p)
    for x, y, width, height, turn, hue in ((58, 84, 34, 42, -5, "cream"), (100, 82, 36, 34, 4, "yellow"), (138, 88, 30, 40, -3, "cream"), (98, 118, 40, 22, -2, "blue")):
        with placed(p, x, y, turn):
            p.solid(box(-width / 2, -height / 2, width, height, 2), hue, 5, .1, 0)
            if height > 30:
                p.add(line(f"M{-width / 2 + 7} {-height / 2 + 14} H{width / 2 - 7} M{-width / 2 + 7} {-height / 2 + 22} H{width / 2 - 10}", "#7d5a34", 3, .6))
            p.solid(circle(0, -height / 2 + 4, 4), "red", 3, 0, 0)


def benches(p):
    p.shadow(96, 172, 84, 8, .4)
    for x in (30, 148):
        rod(p, f"M{x} 64 V166", "dark", 10, 8)
    for y in (62, 84):
        p.solid(box(14, y, 164, 16, 5), "wood", 8, .4, .6, 3)
    for y, grow in ((112, 0), (128, 5)):
        p.solid(box(12 - grow, y, 168 + 2 * grow, 17, 5), "wood", 8, .4, .6, 3)
    for x in (18, 164):
        rod(p, f"M{x} 146 V168", "dark", 9, 8)


def well(p):
    p.shadow(96, 176, 64, 9, .4)
    for x in (42, 136):
        p.solid(box(x, 50, 14, 72, 3), "bark", 8)
    rod(p, "M44 72 H152", "wood", 9, 8)
    p.add(line("M96 72 V98", "#8a622a", 5))
    p.solid(polygon([(80, 94), (112, 94), (107, 120), (85, 120)], 3), "wood", 7)
    p.solid(circle(96, 122, 58, 15), "dark", 9, 0, 0)
    p.solid("M36 120 C38 134 154 134 156 120 L152 166 Q96 182 40 166Z", "stone", 11, .5, .6, 4)
    mark(p, "M40 144 Q96 158 152 144 M70 132 V150 M122 132 V150 M96 154 V172", "stone", 4, .55)
    p.solid(polygon([(96, 10), (168, 58), (24, 58)], 7), "blue", 11, .4, .7, 4)
    shine(p, "M50 50 L86 26", 6, .5)


def flowerpots(p):
    p.shadow(96, 174, 80, 9, .4)
    for x, y, size, hue in ((140, 160, .86, "purple"), (52, 160, .92, "pink"), (98, 172, 1.1, "yellow")):
        with placed(p, x, y, size=size):
            for dx, dy in ((-24, -66), (22, -68), (0, -88)):
                p.add(line(f"M{dx} {dy} Q{dx * .6} -50 0 -42", "#124a20", 8), line(f"M{dx} {dy} Q{dx * .6} -50 0 -42", "#62b832", 3.5))
            decor.leaves_at(p, 0, -40, .75)
            for dx, dy in ((-24, -66), (22, -68), (0, -88)):
                decor.flower(p, dx, dy, 12, hue)
            p.solid("M-27 -40 H27 L19 0 Q0 7 -19 0Z", "earth", 8, .4)
            p.solid(box(-32, -47, 64, 14, 5), "earth", 8, .3)


def courtyard(p):
    p.shadow(96, 154, 90, 22, .4)
    p.solid(circle(96, 124, 86, 48), "rock", 11, .4)
    for rx, hue in ((68, "sand"), (46, "stone"), (24, "sand")):
        p.solid(circle(96, 122, rx, rx * .55), hue, 6, .15, 0)
    mark(p, "M96 76 V98 M96 146 V170 M28 122 H50 M142 122 H164 M48 94 L64 104 M144 94 L128 104 M48 150 L64 140 M144 150 L128 140", "rock", 4, .5)
    for x, y, hue in ((26, 108, "red"), (166, 108, "blue")):
        rod(p, f"M{x} {y} V26", "wood", 6, 7)
    p.add(line("M26 32 Q96 84 166 32", "#4a2810", 5))
    for x, y, hue in ((46, 45, "red"), (71, 56, "yellow"), (96, 60, "green"), (121, 56, "blue"), (146, 45, "pink")):
        p.solid(polygon([(x - 10, y - 3), (x + 10, y - 3), (x, y + 19)], 2), hue, 5, .2, 0)


def fountain(p):
    p.shadow(96, 176, 78, 9, .4)
    for d in (-1, 1):
        for reach, top in ((58, 52), (32, 22)):
            arc = f"M96 34 Q{96 + d * reach * .6} {top - 26} {96 + d * reach} {96 if reach < 50 else 132}"
            p.add(line(arc, "#4fb6e8", 9, .9), line(arc, "#d8f6ff", 4))
    p.solid(box(86, 66, 20, 80, 5), "stone", 9)
    p.solid("M54 84 Q96 96 138 84 Q134 108 96 110 Q58 108 54 84Z", "stone", 9)
    p.solid(circle(96, 84, 40, 9), "water", 6, 0, 0)
    p.solid(circle(96, 138, 78, 20), "water", 11, .2, 0)
    p.add(line("M40 136 q14 -7 28 0 M120 144 q14 -7 28 0", "#fff", 4, .8))
    p.solid("M14 138 C20 164 172 164 178 138 L170 164 Q96 188 22 164Z", "stone", 10, .5, .7, 4)
    p.solid(circle(96, 36, 10), "gold", 7)


def garden(p):
    p.shadow(96, 172, 88, 9, .4)
    p.solid(box(10, 74, 172, 96, 10), "wood", 10, .4)
    for y in (86, 116, 146):
        p.solid(box(20, y, 152, 18, 8), "earth", 6, .4, 0)
    for x in (36, 66, 96, 126, 156):
        decor.leaves_at(p, x, 90, .62)
        p.solid(f"M{x - 8} 88 Q{x} 82 {x + 8} 88 L{x} 102Z", "ginger", 5, .2, 0)
        p.solid(circle(x, 118, 12), "green", 6, .4, .5, 2)
        p.add(f'<path d="M{x - 6} 112 Q{x} 122 {x + 6} 112" fill="none" stroke="#d6f78a" stroke-width="3"/>')
        decor.leaves_at(p, x, 150, .5)
        p.solid(circle(x, 150, 9), "red", 5, .3, .4, 2)
    scaled(p, decor.fence, 20, 4, .48)
    scaled(p, decor.fence, 98, 4, .48)


def bushes(p):
    scaled(p, decor.bush, 70, 12, .78)
    scaled(p, decor.bush, -2, 22, 1.08, False)
    for x, y, hue in ((44, 118, "pink"), (80, 98, "cream"), (112, 126, "pink"), (66, 146, "cream")):
        decor.flower(p, x, y, 8, hue)


def rock_wall(p):
    p.shadow(96, 174, 88, 9, .4)
    r = random.Random(7)
    for row, y in enumerate((82, 112, 142)):
        for i in range(4):
            x = 32 + i * 43 + (0 if row % 2 else -4) + r.uniform(-3, 3)
            half = 24 + r.uniform(-2, 3)
            p.solid(polygon([(x - half, y + 26), (x - half + 3, y + 2), (x - 6, y - 5), (x + half - 3, y), (x + half, y + 26)], 9), ("stone", "rock")[(i + row) % 2], 8, .5, .7, 3)
    p.solid(polygon([(6, 78), (12, 62), (180, 58), (186, 78)], 6), "stone", 9, .4, .7, 4)
    for x, y in ((44, 62), (56, 62), (144, 104), (154, 104)):
        decor.leaves_at(p, x, y, .7)


def arched_entrance(p):
    p.shadow(96, 176, 88, 8, .4)
    arch = "M14 172 V84 C14 -2 178 -2 178 84 V172 H136 V92 C136 44 56 44 56 92 V172Z"
    p.solid(arch, "stone", 11, .5, .7, 5)
    mark(p, "M14 112 H56 M14 142 H56 M136 112 H178 M136 142 H178 M18 72 L56 82 M40 38 L66 62 M76 22 L84 54 M116 22 L108 54 M152 38 L126 62 M174 72 L136 82", "stone", 5, .55)
    p.solid(polygon([(82, 10), (110, 10), (106, 56), (86, 56)], 4), "gold", 8)
    for x, y, size in ((36, 104, .8), (42, 80, .8), (46, 56, .9), (64, 38, .8), (148, 62, .8), (152, 88, .7)):
        decor.leaves_at(p, x, y, size)
    for x, y in ((40, 66), (64, 30), (152, 70)):
        decor.flower(p, x, y, 8, "pink")


def iron_fence(p):
    p.shadow(96, 174, 88, 8, .4)
    for y in (74, 124):
        rod(p, f"M22 {y} H170", "dark", 7, 7)
    for x in range(46, 150, 20):
        rod(p, f"M{x} 58 V150", "dark", 6, 7)
        p.solid(polygon([(x, 30), (x + 9, 50), (x, 60), (x - 9, 50)], 2), "gold", 6, .2, 0)
    wall(p, 26, 146, 140, 24, "stone", False)
    for x in (8, 150):
        p.solid(box(x, 52, 34, 120, 4), "stone", 10, .5, .7, 4)
        p.solid(box(x - 5, 44, 44, 14, 4), "stone", 8)
        p.solid(circle(x + 17, 32, 12), "gold", 8, .3, .6, 3)


# The icons of large buildings show them as they look in the village: village/draw.py writes those.
BUILDINGS = {
    "ArchedEntrance": arched_entrance, "Benches": benches, "BulletinBoard": bulletin_board,
    "Bushes": bushes, "ChoppingBlock": chopping_block, "Courtyard": courtyard, "Dock": dock, "Easel": easel,
    "Flowerpots": flowerpots, "Garden": garden,
    "IronFence": iron_fence, "Lampposts": lampposts, "MapBoard": map_board, "Pond": pond, "RockWall": rock_wall,
    "Stairs": stairs, "Statue": statue, "Stove": stove, "Trees": old_trees, "Trees2": young_trees,
    "Walkway1": lower_walkway, "Walkway2": upper_walkway, "Well": well, "Workbench": workbench,
}


def draw(art):
    for name, draw_it in BUILDINGS.items():
        p = Picture(128, 128, 1.5)
        draw_it(p)
        p.save(f"{art}/village/icons/{name}.svg")
