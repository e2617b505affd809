"""Things that cover many cells: treasure chests and resource veins. 152 units make a cell."""

import math
import random

from chips import line
from decor import bed, blades, flower, mushroom, stone
from item_parts import placed
from obstacles import fir
from svg import HUES, Picture, box, circle, n, polygon, ring_points


def band(p, path, hue="gold", width=26):
    light, mid, dark, edge = HUES[hue]
    p.add(line(path, edge, width + 12), line(path, mid, width), line(path, light, width * .3, .8))


def hoard(p):
    """Gold and gems above the rim of an open chest, which is at (0, 0)."""
    r = random.Random(2)
    with placed(p, 0, 0, 0, .5):
        p.add(f'<g clip-path="{p.clip(box(-210, -130, 420, 130))}">', f'<ellipse cy="-14" rx="230" ry="90" fill="{p.glow("#fff2a8", .5, .85)}"/>')
        for i in range(46):
            x = -175 + (i * 83) % 352
            y = -22 + 34 * abs(math.sin(i * 1.7)) - 34 * math.sin((x + 175) / 352 * math.pi)
            p.add(f'<ellipse cx="{x}" cy="{n(y)}" rx="23" ry="15" fill="#8a4306"/><ellipse cx="{x}" cy="{n(y - 3)}" rx="19" ry="11" fill="{r.choice(["#ffd54a", "#ffc62e", "#ffe684"])}"/>'
                  f'<ellipse cx="{x - 5}" cy="{n(y - 6)}" rx="7" ry="3" fill="#fff" fill-opacity=".8"/>')
        for x, y, hue in ((-110, -38, "red"), (0, -66, "blue"), (106, -40, "purple"), (52, -22, "green")):
            p.solid(polygon(ring_points(x, y, (25,), 6, 0), 4), hue, 8)
            p.add(f'<path d="M{x - 14} {y - 4} L{x - 4} {y - 16} H{x + 8} L{x - 4} {y}Z" fill="#fff" fill-opacity=".7"/>')
        p.add("</g>")


def chest(p, wood, metal, opened):
    """Fills 5 x 3 cells, standing on a slab of stone that hides the ground. Its lid is a separate picture."""
    bed(p, 760, 456, "rock")
    p.add(f'<path d="{box(48, 48, 664, 360, 14)}" fill="none" stroke="#fff" stroke-opacity=".22" stroke-width="8"/>',
          line("M60 330 l40 -22 l26 30 M690 150 l-34 24 l8 34 M120 96 l30 20", "#423223", 6, .45))
    for x, y in ((64, 84), (696, 84), (64, 396), (696, 396)):
        p.solid(circle(x, y, 15), metal, 7, .5, .7, 2)
    p.shadow(380, 400, 280, 24, .5, 8)
    if opened:
        p.add(f'<path d="{box(186, 176, 388, 70, 12)}" fill="{HUES[wood][3]}"/>')
    p.solid(box(170, 214, 420, 184, 22), wood, 14)
    for y in (276, 334):
        p.add(line(f"M186 {y} H574", HUES[wood][3], 6, .55))
    for x in (238, 522):
        band(p, f"M{x} 232 V384", metal)
        for y in (248, 368):
            p.add(f'<circle cx="{x}" cy="{y}" r="6" fill="{HUES[metal][3]}"/>')
    band(p, "M172 222 H588", metal, 18)


def lid(wood, metal, sign):
    """Seen from the front, with the lock. Its hinge is at (0, 0)."""
    def draw(p):
        with placed(p, 0, 0, 0, .5):
            with placed(p, -380, -216):
                p.solid("M158 216 C152 96 196 56 262 54 H498 C564 56 608 96 602 216Z", wood, 14)
                p.add(line("M176 150 H584 M196 100 H564", HUES[wood][3], 6, .5))
                p.gloss("M196 140 C200 96 226 76 266 74 H430 C330 84 250 92 224 140Z", .5)
                for x in (238, 522):
                    band(p, f"M{x} 68 C{x - 6} 120 {x - 6} 160 {x} 206", metal)
                band(p, "M166 210 H594", metal, 16)
                p.solid(box(332, 184, 96, 104, 18), metal, 11)
                p.gloss(box(342, 192, 76, 24, 10), .8)
                sign(p)
    return draw


def open_lid(wood, metal):
    """Thrown back: the boards inside it, and the edge of its outside."""
    def draw(p):
        with placed(p, 0, 0, 0, .5):
            with placed(p, -380, -196):
                p.solid("M166 196 C160 50 196 10 262 6 H498 C564 10 600 50 594 196Z", wood, 14)
                inside = "M190 196 C186 74 216 40 268 36 H492 C544 40 574 74 570 196Z"
                p.add(f'<path d="{inside}" fill="{HUES[wood][3]}"/>', f'<g clip-path="{p.clip(inside)}">',
                      *(f'<path d="{box(196, y, 368, 34, 4)}" fill="{HUES[wood][2]}"/>' for y in (42, 82, 122, 162)), "</g>",
                      f'<path d="{inside}" fill="{p.linear(("#1a0d06", .55), ("#1a0d06", 0))}"/>')
                band(p, "M178 186 C172 62 208 26 264 21 H496 C552 26 588 62 582 186", metal, 13)
    return draw


def keyhole(p):
    p.add('<path d="M380 218 a15 15 0 0 1 9 27 l7 28 h-32 l7 -28 a15 15 0 0 1 9 -27Z" fill="#3d220c"/>')


def puzzle(p):
    p.add('<path d="M354 220 h18 a10 10 0 1 1 16 0 h18 v18 a10 10 0 1 0 0 16 v18 h-52Z" fill="#2f9be8" stroke="#0d2f70" stroke-width="6" stroke-linejoin="round"/>')


def chests(opened):
    p = Picture(380, 456, 2, grid=76)
    for y, wood, metal in ((0, "wood", "gold"), (456, "purple", "silver")):
        p.add(f'<svg y="{y}" width="760" height="456">')
        chest(p, wood, metal, opened)
        p.add("</svg>")
    return p


def pit(p, kind):
    """The ground below a vein, which remains when it is used up. Fills 6 x 4 cells."""
    bed(p, 912, 608, "grass" if kind == "wood" else "earth")
    if kind == "wood":
        p.shadow(456, 540, 400, 30, .45, 10)
        p.add(f'<ellipse cx="456" cy="500" rx="420" ry="92" fill="{p.linear("#c89a5c", "#8f6236")}" fill-opacity=".85"/>')
        for x, y, s in ((210, 214, .95), (86, 250, 1.15), (712, 210, .95), (836, 252, 1.15)):
            fir(p, x, y, s)
        for x, y, s in ((230, 400, 1.7), (470, 300, 1.9), (700, 420, 1.6)):
            p.add(f'<g transform="translate({x} {y}) scale({s})">')
            p.solid("M-44 0 C-42 24 -48 40 -60 50 Q0 66 60 50 C48 40 42 24 44 0Z", "bark", 7)
            p.add('<ellipse rx="45" ry="19" fill="#e2ad70" stroke="#331b08" stroke-width="7"/><ellipse rx="26" ry="10" fill="none" stroke="#a0622c" stroke-width="4"/></g>')
        for x in (78, 272, 642):
            blades(p, x, 572, .6)
        mushroom(p, 834, 570, .62, "red")
        flower(p, 458, 552, 13, "cream")
        return
    p.solid(circle(456, 330, 300, 170), "bark", 14, .6, .3)
    p.add(f'<ellipse cx="456" cy="352" rx="268" ry="136" fill="{p.linear("#2a1608", "#6b4222")}"/>')
    for x, y, s in ((110, 470, 60), (280, 540, 40), (800, 480, 64), (640, 550, 40), (120, 200, 46), (790, 190, 50), (470, 556, 34)):
        stone(p, x, y, s, "rock" if kind == "gold" else "stone")
    p.add(line("M250 300 l60 30 l-20 50 M620 290 l-40 50 l50 40 M440 230 l20 60", "#1c0e05", 9, .6))


def ore(kind, size):
    """A rock with gold or crystals in it."""
    def draw(p):
        r = random.Random(f"{kind}{size}")
        p.shadow(4, 0, size * .8, 8, .42, 3)
        with placed(p, 0, 0, 0, .5):
            stone(p, 0, -size * .5, size * 1.7, "rock" if kind == "gold" else "stone")
            for i, (x, y) in enumerate(((-.75, -.6), (.15, -1.15), (.8, -.5))):
                cx, cy, lump = x * size, y * size, size * r.uniform(.34, .46)
                if kind == "gold":
                    p.solid(polygon(ring_points(cx, cy, (lump, lump * .78, lump * .92), 7, r.randint(0, 90)), lump * .3), "yellow", 9)
                    p.add(f'<ellipse cx="{n(cx - lump * .3)}" cy="{n(cy - lump * .35)}" rx="{n(lump * .3)}" ry="{n(lump * .2)}" fill="#fff" fill-opacity=".9"/>')
                else:
                    p.solid(polygon([(cx, cy - lump * 1.6), (cx + lump * .65, cy - lump * .6), (cx + lump * .5, cy + lump * .6), (cx - lump * .5, cy + lump * .6),
                                     (cx - lump * .65, cy - lump * .6)], lump * .12), "purple", 8)
                    p.add(f'<path d="M{n(cx - lump * .4)} {n(cy - lump * .5)} L{n(cx)} {n(cy - lump * 1.4)} L{n(cx - lump * .05)} {n(cy + lump * .4)} H{n(cx - lump * .35)}Z" fill="#fff" fill-opacity=".4"/>')
    return draw


def log(p):
    with placed(p, 0, -42, 0, .5):
        p.solid("M52.9 65.2 L111.9 7 A76 76 0 0 0 16.1 -111 L-52.9 -65.2Z", "bark", 14)
        p.add(line("M-8 -92 L40 -124 M40 -74 L88 -106 M78 -30 L112 -58", "#331b08", 7, .5), line("M-34 -84 L22 -118", "#dca05c", 8, .7))
        p.solid(circle(0, 0, 84), "bark", 14)
        p.add(f'<circle r="67" fill="{p.linear("#f5cf90", "#cf9550")}"/>',
              "".join(f'<circle cx="3" cy="2" r="{r}" fill="none" stroke="#a0622c" stroke-width="6" stroke-opacity=".75"/>' for r in (50, 33, 15)),
              line("M16 -10 l34 -22 M-10 20 l-20 36", "#8a5226", 6, .7))


# Things that stand on the sheets below: how far each reaches to its sides and above its foot
THINGS = {
    "lid_1": (116, 92, lid("wood", "gold", keyhole)), "lid_2": (116, 92, lid("purple", "silver", puzzle)),
    "lid_open_1": (116, 102, open_lid("wood", "gold")), "lid_open_2": (116, 102, open_lid("purple", "silver")),
    "log": (76, 120, log), "hoard": (112, 70, hoard),
} | {f"{kind}_{size}": (size + 14, 2 * size + 22, ore(kind, size)) for kind in ("gold", "crystal") for size in (40, 54, 68)}

ORES = [(54, 96, 132), (40, 356, 128), (68, 180, 126), (68, 282, 132), (54, 382, 186), (68, 228, 196), (54, 76, 212), (40, 148, 218), (54, 320, 236), (54, 124, 272), (68, 226, 276), (40, 384, 262)]
LOGS = [(90, 262), (182, 262), (274, 262), (366, 262), (136, 188), (228, 188), (320, 188), (182, 114), (274, 114)]

# The sheet, its width in cells, the first row of the picture, and the things on it
STANDS = [("chests_sheet_4", 5, 0, [("lid_1", 190, 108)]), ("chests_sheet_4", 5, 3, [("lid_2", 190, 108)]),
          ("unlocked_sheet_4", 5, 0, [("lid_open_1", 190, 98), ("hoard", 190, 107)]), ("unlocked_sheet_4", 5, 3, [("lid_open_2", 190, 98), ("hoard", 190, 107)]),
          ("veins_sheet", 12, 0, [(f"gold_{size}", x, y) for size, x, y in ORES]), ("veins_sheet", 12, 4, [("log", x, y) for x, y in LOGS]),
          ("veins_sheet", 12, 8, [(f"crystal_{size}", x, y) for size, x, y in ORES])]


def veins():
    p = Picture(912, 912, 2, grid=76)
    for row, kind in enumerate(("gold", "wood", "rock")):
        for column in (0, 912):  # full and used up: only the first gets things on it
            p.add(f'<svg x="{column}" y="{row * 608}" width="912" height="608">')
            pit(p, kind)
            p.add("</svg>")
    return p


def draw(art):
    chests(False).save(f"{art}/places/chests_sheet_4.svg")
    chests(True).save(f"{art}/places/unlocked_sheet_4.svg")
    veins().save(f"{art}/places/veins_sheet.svg")
