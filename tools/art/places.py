"""Things that cover many cells: treasure chests and resource veins. 152 units make a cell."""

import math
import random

from chips import line
from decor import bed, blades, flower, leaves_at, mushroom, stone
from obstacles import fir
from svg import HUES, Picture, box, circle, n, polygon, ring_points


def band(p, path, hue="gold", width=26):
    light, mid, dark, edge = HUES[hue]
    p.add(line(path, edge, width + 12), line(path, mid, width), line(path, light, width * .3, .8))


def hoard(p):
    """Gold and gems that fill an open chest."""
    r = random.Random(2)
    for i in range(46):
        x = 205 + (i * 83) % 352
        y = 196 + 34 * abs(math.sin(i * 1.7)) - 26 * math.sin((x - 205) / 352 * math.pi)
        p.add(f'<ellipse cx="{x}" cy="{n(y)}" rx="23" ry="15" fill="#8a4306"/><ellipse cx="{x}" cy="{n(y - 3)}" rx="19" ry="11" fill="{r.choice(["#ffd54a", "#ffc62e", "#ffe684"])}"/>'
              f'<ellipse cx="{x - 5}" cy="{n(y - 6)}" rx="7" ry="3" fill="#fff" fill-opacity=".8"/>')
    for x, y, hue in ((270, 186, "red"), (380, 162, "blue"), (486, 184, "purple"), (430, 200, "green")):
        p.solid(polygon(ring_points(x, y, (25,), 6, 0), 4), hue, 8)
        p.add(f'<path d="M{x - 14} {y - 4} L{x - 4} {y - 16} H{x + 8} L{x - 4} {y}Z" fill="#fff" fill-opacity=".7"/>')


def chest(p, wood, metal, opened):
    """Fills 5 x 3 cells, standing on a slab of stone that hides the ground."""
    bed(p, 760, 456, "rock")
    p.add(f'<path d="{box(48, 48, 664, 360, 14)}" fill="none" stroke="#fff" stroke-opacity=".22" stroke-width="8"/>',
          line("M60 330 l40 -22 l26 30 M690 150 l-34 24 l8 34 M120 96 l30 20", "#423223", 6, .45))
    for x, y in ((64, 84), (696, 84), (64, 396), (696, 396)):
        p.solid(circle(x, y, 15), metal, 7, .5, .7, 2)
    p.shadow(380, 400, 280, 24, .5, 8)
    if opened:
        p.solid("M176 190 C170 60 200 26 260 22 H500 C560 26 590 60 584 190Z", wood, 14)
        p.add(f'<path d="M206 190 C204 84 226 56 270 52 H490 C534 56 556 84 554 190Z" fill="{HUES[wood][3]}"/>')
        band(p, "M196 182 C194 66 218 40 264 36 H496 C542 40 566 66 564 182", metal, 16)
        p.add(f'<ellipse cx="380" cy="170" rx="250" ry="130" fill="{p.glow("#fff2a8", .5, .95)}"/>')
        hoard(p)
    p.solid(box(170, 214 if opened else 200, 420, 184 if opened else 198, 22), wood, 14)
    for y in (276, 334):
        p.add(line(f"M186 {y} H574", HUES[wood][3], 6, .55))
    if not opened:
        p.solid("M158 216 C152 96 196 56 262 54 H498 C564 56 608 96 602 216Z", wood, 14)
        p.add(line("M176 150 H584 M196 100 H564", HUES[wood][3], 6, .5))
        p.gloss("M196 140 C200 96 226 76 266 74 H430 C330 84 250 92 224 140Z", .5)
        for x in (238, 522):
            band(p, f"M{x} 68 C{x - 6} 120 {x - 6} 160 {x} 206", metal)
    for x in (238, 522):
        band(p, f"M{x} 232 V384", metal)
        for y in (248, 368):
            p.add(f'<circle cx="{x}" cy="{y}" r="6" fill="{HUES[metal][3]}"/>')
    band(p, "M172 222 H588", metal, 18)
    p.solid(box(332, 184, 96, 104, 18), metal, 11)
    p.gloss(box(342, 192, 76, 24, 10), .8)


def keyhole(p):
    p.add('<path d="M380 218 a15 15 0 0 1 9 27 l7 28 h-32 l7 -28 a15 15 0 0 1 9 -27Z" fill="#3d220c"/>')


def puzzle(p):
    p.add('<path d="M354 220 h18 a10 10 0 1 1 16 0 h18 v18 a10 10 0 1 0 0 16 v18 h-52Z" fill="#2f9be8" stroke="#0d2f70" stroke-width="6" stroke-linejoin="round"/>')


def chests(opened):
    p = Picture(380, 456, 2, grid=76)
    for y, wood, metal, sign in ((0, "wood", "gold", keyhole), (456, "purple", "silver", puzzle)):
        p.add(f'<svg y="{y}" width="760" height="456">')
        chest(p, wood, metal, opened)
        sign(p)
        p.add("</svg>")
    return p


ROCK_PILE = ((150, 330, 118), (770, 340, 124), (300, 230, 128), (620, 226, 134), (460, 250, 170), (230, 462, 112), (690, 470, 116), (460, 456, 146))


def vein(p, kind, full):
    """Fills 6 x 4 cells."""
    bed(p, 912, 608, "grass" if kind == "wood" else "earth")
    p.shadow(456, 540, 400, 30, .45, 10)
    if kind == "wood":
        for x, y, s in ((200, 230, .85), (104, 320, 1.1), (716, 220, .85), (806, 330, 1.15)) if full else ((110, 220, .7), (800, 230, .75)):
            fir(p, x, y, s)
        logs = ((180, 470), (365, 470), (550, 470), (735, 470), (272, 322), (457, 322), (642, 322), (365, 174), (550, 174)) if full else ()
        for x, y in logs:
            p.solid(circle(x, y, 88), "bark", 14)
            p.add(f'<circle cx="{x}" cy="{y}" r="70" fill="{p.linear("#f5cf90", "#cf9550")}"/>',
                  "".join(f'<circle cx="{x + 3}" cy="{y + 2}" r="{r}" fill="none" stroke="#a0622c" stroke-width="6" stroke-opacity=".75"/>' for r in (52, 34, 15)),
                  line(f"M{x + 16} {y - 10} l34 -22 M{x - 10} {y + 20} l-20 36", "#8a5226", 6, .7))
        if full:
            p.add('<g transform="translate(300 104)">')
            leaves_at(p, 0, 0, 1.6)
            p.add("</g>")
        else:
            for x, y, s in ((230, 400, 1.7), (470, 300, 1.9), (700, 420, 1.6)):
                p.add(f'<g transform="translate({x} {y}) scale({s})">')
                p.solid("M-44 0 C-42 24 -48 40 -60 50 Q0 66 60 50 C48 40 42 24 44 0Z", "bark", 7)
                p.add('<ellipse rx="45" ry="19" fill="#e2ad70" stroke="#331b08" stroke-width="7"/><ellipse rx="26" ry="10" fill="none" stroke="#a0622c" stroke-width="4"/></g>')
            p.add(line("M330 500 l70 20 M560 480 l60 -18 M600 220 l50 10 M280 220 l-60 16", "#331b08", 26), line("M330 500 l70 20 M560 480 l60 -18 M600 220 l50 10 M280 220 l-60 16", "#b98552", 14))
        for x in (78, 272, 642):
            blades(p, x, 572, .6)
        mushroom(p, 834, 570, .62, "red")
        flower(p, 458, 552, 13, "cream")
        return
    hue = "rock" if kind == "gold" else "stone"
    if not full:
        p.solid(circle(456, 330, 300, 170), "bark", 14, .6, .3)
        p.add(f'<ellipse cx="456" cy="352" rx="268" ry="136" fill="{p.linear("#2a1608", "#6b4222")}"/>')
        for x, y, s in ((150, 470, 70), (280, 520, 48), (760, 480, 74), (640, 530, 44), (170, 220, 52), (740, 200, 58), (470, 540, 36)):
            stone(p, x, y, s, hue)
        p.add(line("M250 300 l60 30 l-20 50 M620 290 l-40 50 l50 40 M440 230 l20 60", "#1c0e05", 9, .6))
        return
    ore(p, kind)


def ore(p, kind):
    """A pile of rocks with gold or crystals in them."""
    for x, y, s in ROCK_PILE:
        stone(p, x, y, s, "rock" if kind == "gold" else "stone")
    r = random.Random(kind)
    for x, y, s in ROCK_PILE:
        for i in range(3):
            a, size = r.uniform(0, 6.28), s * r.uniform(.2, .3)
            cx, cy = x + s * .45 * math.cos(a + i * 2.1), y - s * .35 + s * .35 * math.sin(a + i * 2.1)
            if kind == "gold":
                nugget = polygon(ring_points(cx, cy, (size, size * .78, size * .92), 7, r.randint(0, 90)), size * .3)
                p.solid(nugget, "yellow", 9)
                p.add(f'<ellipse cx="{n(cx - size * .3)}" cy="{n(cy - size * .35)}" rx="{n(size * .3)}" ry="{n(size * .2)}" fill="#fff" fill-opacity=".9"/>')
            else:
                p.solid(polygon([(cx, cy - size * 1.5), (cx + size * .6, cy - size * .6), (cx + size * .45, cy + size * .5), (cx - size * .45, cy + size * .5),
                                 (cx - size * .6, cy - size * .6)], size * .12), "purple", 8)
                p.add(f'<path d="M{n(cx - size * .4)} {n(cy - size * .5)} L{n(cx)} {n(cy - size * 1.3)} L{n(cx - size * .05)} {n(cy + size * .4)} H{n(cx - size * .35)}Z" fill="#fff" fill-opacity=".4"/>')
    for x, y in ((420, 130), (700, 180), (240, 300)):
        p.glint(x, y, 34)


def veins():
    p = Picture(912, 912, 2, grid=76)
    for row, kind in enumerate(("gold", "wood", "rock")):
        for column, full in enumerate((True, False)):
            p.add(f'<svg x="{column * 912}" y="{row * 608}" width="912" height="608">')
            vein(p, kind, full)
            p.add("</svg>")
    return p


def draw(art):
    chests(False).save(f"{art}/places/chests_sheet_4.svg")
    chests(True).save(f"{art}/places/unlocked_sheet_4.svg")
    veins().save(f"{art}/places/veins_sheet.svg")
