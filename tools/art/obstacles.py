"""Obstacles between two areas, 6 x 4 cells each, closed and opened. 152 units make a cell.

Closed, the two middle rows hide all that lies beneath. Opened, they are free from left to right and
the obstacle lives on above and below the way.
"""

import math
import random

from chips import line
from decor import bed, blades, flower, leaves_at, stone
from svg import HUES, Picture, box, circle, n, polygon, ring_points

W, H = 912, 608
WAY = (152, 456)


def banks(p, hue, opened):
    """The land an obstacle stands on: one piece, or the two sides of the way."""
    if not opened:
        return bed(p, W, H, hue)
    for top, bottom in ((0, WAY[0]), (WAY[1], H)):
        bed(p, W, bottom - top, hue, top)


def tree(p, x, y, s, hue="foliage"):
    p.add(f'<g transform="translate({x} {y}) scale({s})">')
    p.shadow(0, 4, 62, 14, .4, 4)
    p.solid("M-15 0 L-10 -60 H10 L15 0 Q0 8 -15 0Z", "bark", 9)
    crown = "M-66 -66 C-88 -96 -66 -130 -42 -130 C-40 -170 14 -184 32 -152 C62 -162 86 -124 68 -104 C90 -80 66 -46 38 -56 C20 -36 -20 -38 -30 -54 C-46 -44 -62 -52 -66 -66Z"
    p.solid(crown, hue, 11)
    p.add("".join(f'<circle cx="{cx}" cy="{cy}" r="{r}" fill="#d6f78a" fill-opacity=".4"/>' for cx, cy, r in ((-32, -104, 19), (10, -136, 20), (36, -100, 13), (-8, -78, 11))), "</g>")


def fir(p, x, y, s):
    p.add(f'<g transform="translate({x} {y}) scale({s})">')
    p.shadow(0, 4, 54, 13, .4, 4)
    p.solid(box(-11, -30, 22, 34, 3), "bark", 8)
    for half, base, top in ((66, -22, -100), (54, -72, -146), (38, -116, -188)):
        p.solid(polygon([(0, top), (half, base), (-half, base)], 14), "foliage", 10)
    p.gloss("M-26 -40 L-6 -84 L-2 -50Z M-18 -88 L-4 -128 L0 -96Z M-12 -130 L-2 -168 L2 -138Z", .45)
    p.add("</g>")


def water(p, x, y, width, height, seed=1):
    path = box(x, y, width, height, 14)
    p.solid(path, "water", 10, .3, .5, 4)
    r = random.Random(seed)
    p.add(f'<g clip-path="{p.clip(path)}">')
    for _ in range(int(width * height / 9500) + 2):
        wx, wy = r.uniform(x, x + width - 60), r.uniform(y + 16, y + height - 8)
        p.add(line(f"M{n(wx)} {n(wy)} q16 -12 32 0 t32 0", "#fff", 6, r.choice((.35, .6, .8))))
    p.add("</g>")


def wall(p, x, y, width, height, hue="stone", teeth=True):
    """Masonry with battlements."""
    light, _, dark, edge = HUES[hue]
    if teeth:
        for i in range(max(1, round(width / 76))):
            step = width / max(1, round(width / 76))
            p.solid(box(x + i * step + 7, y - 30, step - 18, 48, 7), hue, 11, .2, .5, 3)
    p.solid(box(x, y, width, height, 8), hue, 12, .5, .5, 4)
    p.add(f'<g clip-path="{p.clip(box(x, y, width, height, 8))}">')
    for row in range(int(height / 38) + 1):
        top = y + row * 38
        p.add(line(f"M{x} {top} H{x + width}", dark, 5, .75), line(f"M{x} {top + 5} H{x + width}", light, 2.5, .5))
        for column in range(int(width / 70) + 2):
            bx = x + column * 70 + (35 if row % 2 else 0)
            p.add(line(f"M{bx} {top} V{top + 38}", dark, 5, .75))
    p.add("</g>")


def planks(p, x, y, width, height, gaps=()):
    count = round(width / 54)
    for i in range(count):
        if i in gaps:
            continue
        p.solid(box(x + i * width / count, y + (i % 3) * 4, width / count - 5, height, 6), "wood", 8, .4, .5, 3)


def posts(p, y, rope=True):
    """A railing along the way."""
    if rope:
        path = "M20 %d " % (y - 44) + " ".join(f"q72 34 145 0" for _ in range(6))
        p.add(line(path, "#4a2810", 16), line(path, "#e0c391", 8))
    for x in range(20, 912, 145):
        p.solid(box(x - 13, y - 66, 26, 74, 7), "wood", 9)


def flags(p, x, y, hue="red"):
    p.add(line(f"M{x} {y} V{y - 66}", "#4a2810", 9))
    p.solid(polygon([(x + 3, y - 66), (x + 52, y - 52), (x + 3, y - 36)], 4), hue, 7)


def boulders(p, spots, hue="rock"):
    for x, y, s in spots:
        p.shadow(x, y + s * .3, s, s * .2, .4, 5)
        stone(p, x, y, s, hue)


def river(p, opened):
    banks(p, "grass", opened)
    if opened:
        water(p, 250, 40, 400, 98)
        water(p, 250, 474, 400, 104, 4)
        boulders(p, [(270 + i * 92, 134, 40) for i in range(5)] + [(270 + i * 92, 498, 38) for i in range(5)], "stone")
    else:
        water(p, 190, 28, 520, 560)
        boulders(p, ((300, 210, 40), (600, 380, 52), (380, 500, 34)), "stone")
        for x, y in ((470, 140), (330, 330), (560, 250)):
            p.solid(circle(x, y, 34, 20), "green", 7)
            flower(p, x + 6, y - 6, 11, "pink")
    for x, y in ((90, 118), (810, 110), (100, 574), (800, 572)) + (() if opened else ((80, 350), (830, 340))):
        blades(p, x, y, .95)


def wooden_bridge(p, opened):
    banks(p, "grass", opened)
    if opened:
        water(p, 150, 40, 612, 98)
        water(p, 150, 474, 612, 104, 4)
        posts(p, 146)
        posts(p, 530)
    else:
        water(p, 150, 28, 612, 560)
        planks(p, 14, 196, 884, 224, (5, 6, 7, 8, 10))
        posts(p, 214, False)
        posts(p, 446, False)
        p.add('<g transform="rotate(24 470 320)">')
        p.solid(box(380, 300, 170, 36, 6), "wood", 9)
        p.add("</g>")


def stone_bridge(p, opened):
    banks(p, "grass", opened)
    if opened:
        water(p, 150, 40, 612, 60)
        water(p, 150, 530, 612, 52, 4)
        wall(p, 10, 96, 892, 50)
        wall(p, 10, 490, 892, 50)
    else:
        water(p, 150, 28, 612, 560)
        wall(p, 10, 190, 262, 250)
        wall(p, 652, 190, 250, 250)
        boulders(p, ((330, 420, 56), (420, 500, 42), (600, 440, 50), (500, 330, 34)), "stone")


def falls(p, x, y, width, height):
    p.solid(box(x, y, width, height, 18), "water", 11, .2)
    for i in range(int(width / 42)):
        p.add(line(f"M{x + 22 + i * 42} {y + 16 + i % 3 * 26} V{y + height - 24 - i % 2 * 40}", "#fff", 9, .4 + .2 * (i % 3)))
    p.add("".join(f'<circle cx="{x + i * 34 + 6}" cy="{y + height - 4 + i % 2 * 10}" r="{24 + i % 3 * 5}" fill="#f4fcff"/>' for i in range(int(width / 34) + 1)))


def waterfall(p, opened):
    banks(p, "rock", opened)
    if opened:
        boulders(p, ((110, 118, 84), (800, 118, 88)), "rock")
        falls(p, 260, 30, 390, 88)
        water(p, 200, 486, 510, 90)
        boulders(p, ((120, 560, 60), (800, 560, 64)), "stone")
    else:
        boulders(p, ((120, 200, 120), (790, 210, 124), (110, 400, 126), (800, 410, 120)), "rock")
        water(p, 150, 460, 612, 116)
        falls(p, 230, 34, 450, 446)
        boulders(p, ((180, 560, 66), (740, 560, 70)), "stone")


def forest(p, opened):
    banks(p, "grass", opened)
    rows = ((134, 0), (584, 40)) if opened else ((168, 0), (300, 60), (440, 0), (580, 50))
    for y, shift in rows:
        for i in range(7):
            x = 60 + i * 134 + shift - 20
            if x < 880:
                (fir if (i + shift // 10) % 3 == 0 else tree)(p, x, y, .62 if opened else .95)


def rockpile(p, opened):
    banks(p, "earth", opened)
    if opened:
        boulders(p, [(80 + i * 125, 120 + i % 2 * 8, 62 - i % 3 * 9) for i in range(7)] + [(80 + i * 125, 566 + i % 2 * 8, 64 - i % 2 * 14) for i in range(7)], "stone")
    else:
        boulders(p, ((130, 200, 110), (780, 200, 112), (330, 180, 126), (580, 180, 130), (110, 400, 118), (800, 410, 116), (460, 330, 170), (260, 500, 124), (660, 510, 130), (460, 550, 100)), "stone")
        p.add('<g transform="translate(604 300)">')
        leaves_at(p, 0, 0, 1.4)
        p.add("</g>")


def vines(p, opened):
    banks(p, "grass", opened)
    r = random.Random(8)
    bands = ((40, 130), (480, 580)) if opened else ((96, 530),)
    for top, bottom in bands:
        for i in range(5 if opened else 13):
            y = top + (bottom - top) * (i + .5) / (5 if opened else 13)
            path = f"M-10 {n(y)} " + " ".join(f"q{75} {r.choice((-1, 1)) * r.randint(20, 34 if opened else 90)} 155 {r.randint(-8, 8)}" for _ in range(6))
            p.add(line(path, "#143f27", 27), line(path, "#4f9c46", 16), line(path, "#b5e070", 4, .7))
        for _ in range(14 if opened else 44):
            x, y = r.randint(30, 880), r.randint(top + 20, bottom)
            p.add(f'<g transform="translate({x} {y}) rotate({r.randint(0, 360)})">')
            leaves_at(p, 0, 0, r.uniform(.8, 1.25))
            p.add("</g>")
        for i in range(4 if opened else 7):
            flower(p, r.randint(60, 850), r.randint(top + 20, bottom - 10), 17, r.choice(("pink", "purple", "red")))


def tower(p, x, y, width, height, roof="red"):
    wall(p, x, y, width, height, "cream", not roof)
    if roof:
        p.solid(polygon([(x + width / 2, y - 96), (x + width + 22, y + 8), (x - 22, y + 8)], 8), roof, 12)
        p.gloss(polygon([(x + width / 2 - 4, y - 80), (x + width / 2 + 4, y - 8), (x + 6, y - 8)], 6), .45)
    if height > 100:
        p.solid(f"M{x + width / 2 - 14} {y + 66} V{y + 40} a14 14 0 0 1 28 0 V{y + 66}Z", "dark", 8, .5, 0)


def doors(p, x, y, width, height, opened=False):
    arch = f"M{x} {y + height} V{y + width * .4} C{x} {y - 14} {x + width} {y - 14} {x + width} {y + width * .4} V{y + height}Z"
    p.solid(arch, "dark" if opened else "wood", 16)
    if opened:
        return
    p.add(f'<g clip-path="{p.clip(arch)}">' + "".join(line(f"M{x + width * i / 8} {y - 10} V{y + height}", "#4a2810", 6, .7) for i in range(1, 8)))
    for at in (.42, .78):
        p.add(line(f"M{x} {y + height * at} H{x + width}", "#3a4658", 27), line(f"M{x} {y + height * at} H{x + width}", "#a3b1c2", 17))
    p.add("</g>", line(f"M{x + width / 2} {y} V{y + height}", "#331b08", 11))
    for side in (-1, 1):
        p.add(f'<circle cx="{x + width / 2 + side * 30}" cy="{y + height * .6}" r="15" fill="none" stroke="#6b3506" stroke-width="13"/>'
              f'<circle cx="{x + width / 2 + side * 30}" cy="{y + height * .6}" r="15" fill="none" stroke="#f2b632" stroke-width="7"/>')


def gate(p, opened):
    banks(p, "grass", opened)
    if opened:
        wall(p, 14, 68, 884, 76)
        wall(p, 14, 500, 884, 80)
        for x in (250, 660):
            flags(p, x, 66, "green")
    else:
        wall(p, 14, 120, 260, 450)
        wall(p, 640, 120, 260, 450)
        wall(p, 250, 80, 412, 490)
        doors(p, 306, 176, 300, 394)
        for x in (130, 782):
            flags(p, x, 100, "green")


def castle(p, opened):
    banks(p, "grass", opened)
    if opened:
        wall(p, 120, 84, 672, 60, "cream")
        for x in (30, 772):
            tower(p, x, 104, 110, 40)
        wall(p, 14, 502, 884, 78, "cream")
        for x in (250, 456, 660):
            flags(p, x, 82, "blue")
    else:
        wall(p, 110, 250, 700, 326, "cream")
        tower(p, 376, 150, 160, 220, "blue")
        for x in (26, 746):
            tower(p, x, 200, 140, 376)
        doors(p, 366, 380, 180, 196)
        for x in (250, 664):
            flags(p, x, 230, "blue")


def wheel(p, x, y, r):
    for turn in range(0, 360, 45):
        p.add(f'<g transform="rotate({turn} {x} {y})">', line(f"M{x} {y} V{y - r}", "#331b08", 23), line(f"M{x} {y} V{y - r}", "#a86a35", 12))
        p.solid(box(x - 26, y - r - 14, 52, 26, 4), "wood", 8)
        p.add("</g>")
    for radius in (r - 8, r * .5):
        p.add(f'<circle cx="{x}" cy="{y}" r="{radius}" fill="none" stroke="#331b08" stroke-width="25"/><circle cx="{x}" cy="{y}" r="{radius}" fill="none" stroke="#b97a40" stroke-width="13"/>')
    p.solid(circle(x, y, 20), "gold", 8)


def watermill(p, opened):
    banks(p, "grass", opened)
    if opened:
        water(p, 300, 60, 590, 78)
        p.solid(polygon([(30, 96), (150, 34), (270, 96)], 8), "red", 11)
        wall(p, 54, 96, 192, 48, "cream", False)
        for x in (430, 640):
            wheel(p, x, 96, 40)
        water(p, 20, 484, 872, 92, 3)
    else:
        water(p, 20, 440, 872, 138)
        wall(p, 110, 250, 420, 260, "cream", False)
        p.solid(polygon([(320, 50), (590, 268), (50, 268)], 14), "red", 14)
        for i in range(3):
            p.add(line(f"M{240 - i * 62} {128 + i * 48} H{400 + i * 62}", "#6d0c22", 8, .55))
        doors(p, 170, 380, 110, 130)
        p.solid(box(340, 320, 90, 84, 8), "yellow", 14, .2)
        p.add(line("M385 322 V402 M342 362 H428", "#4a2810", 9))
        wheel(p, 690, 350, 168)
        p.add('<g transform="rotate(-18 690 350)">', line("M560 190 L830 520", "#331b08", 30), line("M560 190 L830 520", "#b98552", 17), "</g>")


def cave(p, opened):
    banks(p, "rock", opened)
    if opened:
        boulders(p, [(90 + i * 146, 128, 76 - i % 2 * 14) for i in range(6)] + [(90 + i * 146, 566, 62 + i % 2 * 12) for i in range(6)], "rock")
        return
    boulders(p, ((140, 300, 136), (770, 300, 138), (300, 200, 150), (620, 200, 152), (460, 170, 140), (130, 530, 124), (790, 530, 120)), "rock")
    p.solid("M250 580 C230 330 330 220 456 220 C582 220 682 330 662 580Z", "dark", 18, .8, .2)
    for y, turn in ((330, -7), (420, 6), (510, -4)):
        p.add(f'<g transform="rotate({turn} 456 {y})">')
        p.solid(box(226, y - 26, 460, 52, 7), "wood", 11)
        for x in (256, 656):
            p.add(f'<circle cx="{x}" cy="{y}" r="8" fill="#4a2810"/><circle cx="{x - 1}" cy="{y - 2}" r="5" fill="#c3d0de"/>')
        p.add("</g>")


def fort_wall(p, opened):
    banks(p, "sand", opened)
    if opened:
        wall(p, 14, 70, 884, 74, "rock")
        wall(p, 14, 500, 884, 80, "rock")
        boulders(p, ((70, 138, 34), (840, 136, 38), (120, 578, 30), (790, 580, 34)), "rock")
    else:
        wall(p, 14, 96, 884, 480, "rock")
        for x in (14, 748):
            wall(p, x, 70, 150, 510, "stone")
        p.add(line("M460 100 L420 210 L490 300 L430 400 L470 570 M490 300 L580 340 M420 210 L330 240", "#2f2216", 15, .85))
        for x in (290, 620):
            p.solid(circle(x, 260, 50), "red", 13)
            p.solid(polygon(ring_points(x, 260, (28, 13), 10), 3), "yellow", 6)


def sides(p, number):
    """What is left and right of the way once an obstacle is crossed from top to bottom."""
    hue = {7: "earth", 12: "rock", 13: "sand"}.get(number, "grass")
    for left in (0, W - 152):
        p.add(f'<svg x="{left}" width="152" height="{H}">')
        bed(p, 152, H, hue)
        if number == 6:
            for i in range(5):
                (tree if i % 2 else fir)(p, 76, 140 + i * 110, .7)
        elif number in (7, 12):
            boulders(p, [(76 + i % 2 * 8 - 4, 100 + i * 92, 60 - i % 3 * 7) for i in range(6)], "stone" if number == 7 else "rock")
        elif number == 8:
            for x in (46, 76, 106):
                path = f"M{x} 20 " + " ".join(f"q{30 if (i + x // 30) % 2 else -30} 56 0 113" for i in range(5))
                p.add(line(path, "#143f27", 27), line(path, "#4f9c46", 16), line(path, "#b5e070", 4, .7))
            for i in range(4):
                flower(p, 56 + i % 2 * 40, 90 + i * 140, 17, ("pink", "purple", "red")[i % 3])
        elif number == 10:
            tower(p, 26, 130, 100, 446)
        else:
            wall(p, 14, 120 if number == 9 else 70, 124, 456 if number == 9 else 506)
            if number == 9:
                flags(p, 60, 100, "green")
        p.add("</svg>")


# Those that may also be crossed from top to bottom have a second pair of sheets, 20 numbers on.
UPRIGHT = (6, 7, 8, 9, 10, 12, 13)
OBSTACLES = {1: river, 2: wooden_bridge, 3: stone_bridge, 5: waterfall, 6: forest, 7: rockpile, 8: vines, 9: gate, 10: castle, 11: watermill, 12: cave, 13: fort_wall}


def draw(art):
    for number, draw_it in OBSTACLES.items():
        for name, opened in (("obstacles", False), ("unlocked", True)):
            p = Picture(W // 2, H // 2, 2, grid=76)
            if opened:  # nothing reaches into the way
                p.add(f'<g clip-path="{p.clip(box(0, 0, W, WAY[0]) + box(0, WAY[1], W, H - WAY[1]))}">')
            draw_it(p, opened)
            if opened:
                p.add("</g>")
            p.save(f"{art}/places/{name}_sheet_{number}.svg")
            if number in UPRIGHT:
                if opened:
                    p = Picture(W // 2, H // 2, 2, grid=76)
                    sides(p, number)
                p.save(f"{art}/places/{name}_sheet_{number + 20}.svg")
