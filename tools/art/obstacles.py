"""Trees, walls and water that several pictures share. 152 units make a cell."""

import math
import random

from chips import line
from decor import bed, blades, flower, leaves_at, stone
from svg import HUES, Picture, box, circle, n, polygon, ring_points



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


def flags(p, x, y, hue="red"):
    p.add(line(f"M{x} {y} V{y - 66}", "#4a2810", 9))
    p.solid(polygon([(x + 3, y - 66), (x + 52, y - 52), (x + 3, y - 36)], 4), hue, 7)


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


def wheel(p, x, y, r):
    for turn in range(0, 360, 45):
        p.add(f'<g transform="rotate({turn} {x} {y})">', line(f"M{x} {y} V{y - r}", "#331b08", 23), line(f"M{x} {y} V{y - r}", "#a86a35", 12))
        p.solid(box(x - 26, y - r - 14, 52, 26, 4), "wood", 8)
        p.add("</g>")
    for radius in (r - 8, r * .5):
        p.add(f'<circle cx="{x}" cy="{y}" r="{radius}" fill="none" stroke="#331b08" stroke-width="25"/><circle cx="{x}" cy="{y}" r="{radius}" fill="none" stroke="#b97a40" stroke-width="13"/>')
    p.solid(circle(x, y, 20), "gold", 8)
