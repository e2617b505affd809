"""The pieces of the puzzles. Each is drawn around the origin, two units to a pixel."""

import math

from chips import line
from decor import flower, leaves_at
from item_parts import pearl, placed, ring, shine
from svg import HUES, box, circle, n, polygon, ring_points


def halo(p, r, colour="#ffe27a", strength=1):
    p.add(f'<circle r="{r}" fill="{p.glow(colour, .6, strength)}"/>')


def edge_light(p, path, colour="#fff27a", width=12):
    p.add(f'<g filter="{p.blur(6)}">{line(path, colour, width + 8)}</g>', line(path, "#fffbe0", width * .7))


def tube(p, path, hue, width):
    """A pipe with straight ends, so that it meets its neighbour."""
    light, middle, dark, edge = HUES[hue]
    for colour, share in ((edge, 1.2), (dark, 1), (middle, .76), (light, .2)):
        p.add(line(path, colour, n(width * share)).replace('linecap="round"', 'linecap="butt"'))


def flange(p, turn, reach, hue, width):
    with placed(p, 0, 0, turn):
        p.solid(box(reach - 17, -width / 2, 14, width, 5), hue, 6, .2, .4, 2)


def stream(p, path, width):
    p.add(f'<g filter="{p.blur(4)}">{line(path, "#7fe6ff", width + 10)}</g>', line(path, "#38c2ff", width), line(path, "#f0fdff", width * .36))


def arrow(p, hue="green"):
    p.solid(polygon([(-44, -18), (4, -18), (4, -44), (52, 0), (4, 44), (4, 18), (-44, 18)], 8), hue, 9)


# ---- The watermill

HEX_SHAPES = ("end", "sharp", "wide", "straight")


def hexagon(r):
    return polygon(ring_points(0, 0, (r,), 6), 16)


def hex_tile(p, locked=False):
    p.solid(hexagon(165), "stone" if locked else "sand", 9, .4, .8, 6)
    p.add(line(hexagon(140), HUES["stone" if locked else "sand"][2], 4, .5))
    if locked:
        for x, y in ring_points(0, 0, (134,), 6):
            pearl(p, x, y, 10, "dark")


def hex_bed(p):
    p.add(f'<path d="{hexagon(176)}" fill="#4a2c14" stroke="#4a2c14" stroke-width="22" stroke-linejoin="round"/>')


def hex_way(shape):
    turn = math.radians(60 * HEX_SHAPES.index(shape))
    x, y = 150 * math.cos(turn), -150 * math.sin(turn)
    return "M150 0 L0 0" if shape == "end" else f"M150 0 C60 0 {n(x * .4)} {n(y * .4)} {n(x)} {n(y)}"


def hex_pipe(p, hue, shape):
    tube(p, hex_way(shape), hue, 46)
    flange(p, 0, 150, hue, 64)
    if shape != "end":
        return flange(p, -60 * HEX_SHAPES.index(shape), 150, hue, 64)
    p.solid(circle(0, 0, 62), hue, 9)
    p.solid(circle(0, 0, 38), "dark", 7, .3, 0)


def hex_water(p, shape):
    stream(p, hex_way(shape), 22)
    if shape == "end":
        p.solid(circle(0, 0, 38), "water", 0, 0)


# ---- The lock

def lock_piece(p, colour):
    hue, shape = (("red", circle(0, 0, 47)), ("blue", polygon(ring_points(0, 0, (60,), 4), 10)),
                  ("green", polygon(ring_points(0, 9, (64,), 3), 16)))[colour]
    p.solid(box(-72, -72, 144, 144, 30), "cream", 8, .5, .7, 4)
    p.solid(shape, hue, 9)
    p.add('<ellipse cx="-12" cy="-14" rx="14" ry="9" transform="rotate(-35 -12 -14)" fill="#fff" fill-opacity=".75"/>')


def tumbler(p):
    p.add(line("M10 0 " + "l7 -30 l7 60 l7 -30 " * 4, "#3a4658", 13), line("M10 0 " + "l7 -30 l7 60 l7 -30 " * 4, "#dfe8f2", 6))
    p.solid("M-84 0 L-52 -38 H16 V38 H-52Z", "gold", 9)
    shine(p, "M-48 -24 H2")


def dial(p):
    p.solid(polygon(ring_points(0, 0, (176, 176, 150, 150), 48), 6), "gold", 10)
    p.solid(circle(0, 0, 126), "dark", 9, .3, .3)


# ---- The cave

def mirror(p, lit=False):
    if lit:
        halo(p, 96, strength=.75)
    with placed(p, 0, 0, 45):
        p.solid("M-70 4 H70 C66 46 34 62 0 62 C-34 62 -66 46 -70 4Z", "wood", 9)
        pearl(p, 0, 34, 11, "gold")
        p.solid(box(-76, -16, 152, 26, 11), "yellow" if lit else "ice", 8, .1)
        shine(p, "M-58 -6 H30", 7, .95)


def crystal(p, lit=False):
    if lit:
        halo(p, 150, "#ffd9ff")
    for turn, size in ((-38, .7), (36, .76), (0, 1.1)):
        with placed(p, 0, 52, turn, size):
            p.solid(polygon([(0, -124), (30, -84), (22, 0), (-22, 0), (-30, -84)], 5), "yellow" if lit else "purple", 8)
            p.add('<path d="M-22 -82 L0 -112 L-2 -8 H-15Z" fill="#fff" fill-opacity=".45"/>')
    p.glint(26, -50, 24)


# ---- The river

def lily(p, open_=False):
    if open_:
        halo(p, 78, "#fff2a8", .8)
        return flower(p, 0, 0, 20, "pink")
    p.solid("M0 -18 L14 -42 A44 44 0 1 1 -14 -42Z", "grass", 7, .3)
    p.solid(circle(0, 0, 11), "pink", 6)


def float_(p):
    p.add('<circle r="60" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="5"/>')
    p.solid(circle(0, 0, 46), "red", 8)
    for turn in range(0, 360, 90):
        p.add(f'<path transform="rotate({turn})" d="M18 -12 L35 0 L18 12Z" fill="#fff6e0" stroke="#fff6e0" stroke-width="4" stroke-linejoin="round"/>')
    pearl(p, 0, 0, 8, "gold")


def post(p):
    p.solid(circle(0, 0, 36), "bark", 8)
    p.add('<circle r="25" fill="#e2ad70"/><circle r="14" fill="none" stroke="#a0622c" stroke-width="4"/>')


def rope(p, length):
    p.add(f'<rect x="{-length / 2}" y="-12" width="{length}" height="24" fill="#4a2810"/>',
          f'<rect x="{-length / 2}" y="-8" width="{length}" height="16" fill="{p.linear("#fff0bd", "#d9a85a")}"/>',
          line(" ".join(f"M{n(x - length / 2 + 4)} 7 l10 -14" for x in range(0, int(length) - 10, 20)), "#8a622a", 4))


# ---- The bridge

def plank(p, seed):
    for i, x in enumerate((-73, 3)):
        p.solid(box(x, -74, 70, 148, 7), "wood", 6, .25, .5, 3)
        bend = (seed * 7 + i * 13) % 30
        p.add(line(f"M{x + 18 + bend} -52 q-8 44 2 96", "#6e3c1b", 3, .45),
              f'<circle cx="{x + 35}" cy="-60" r="4" fill="#4a2810"/><circle cx="{x + 35}" cy="60" r="4" fill="#4a2810"/>')


# ---- The castle

def room(p):
    shape = "M-140 116 V-56 Q-140 -116 -70 -116 H70 Q140 -116 140 -56 V116Z"
    p.add(f'<path d="{shape}" fill="{p.linear("#5a3f6e", "#9a6f7a")}" stroke="#3b4250" stroke-width="10" stroke-linejoin="round"/>')
    halo(p, 112, "#ffd98a", .55)
    p.solid(box(-144, 94, 288, 26, 5), "wood", 7, .3)


def relation(p, kind):
    """The sign between two things on a clue. 0 to 3 are horizontal, 4 to 7 vertical, 8 points every way."""
    if kind == 8:
        for turn in range(0, 360, 90):
            with placed(p, 0, 0, turn):
                p.solid(polygon([(0, -7), (20, -7), (20, -17), (42, 0), (20, 17), (20, 7), (0, 7)], 2), "blue", 6, 0, 0)
        return
    with placed(p, 0, 0, 90 if kind >= 4 else 0):
        if kind % 4 == 0:
            for x in (-17, 17):
                p.solid(ring(x, 0, 25, 13, 17), "gold", 6, .2, 0)
        elif kind % 4 == 1:
            p.add(f'<path d="{box(-27, -27, 54, 54, 8)}" fill="#e2c893" stroke="#7d5a34" stroke-width="7" stroke-dasharray="14 8"/>')
        elif kind % 4 == 2:
            for x in (-29, 0, 29):
                p.solid(circle(x, 0, 9), "green", 6, 0, 0)
        else:
            p.solid(polygon([(-42, 0), (-22, -17), (-22, -7), (22, -7), (22, -17), (42, 0), (22, 17), (22, 7), (-22, 7), (-22, 17)], 2), "stone", 6, 0, 0)
            p.add(line("M-20 -26 L20 26 M20 -26 L-20 26", "#6d0c22", 15), line("M-20 -26 L20 26 M20 -26 L-20 26", "#e8402f", 8))


# ---- The nonograms

def paint_cell(p):
    p.add(f'<path d="{box(-57, -57, 114, 114, 14)}" fill="{p.linear("#fffaf0", "#f0dfba")}" stroke="#a98856" stroke-width="4"/>')


def paint_mark(p, colour="#ffffff"):
    p.add(f'<path d="{box(-59, -59, 118, 118, 14)}" fill="{colour}"/>',
          f'<path d="{box(-57, -57, 114, 114, 13)}" fill="{p.linear(("#000000", 0), ("#000000", .22))}" stroke="#000" stroke-opacity=".3" stroke-width="4"/>')


# ---- The garden's pipes, by their open sides: 0 is the right one, then clockwise

GARDEN_PIPES = {"Start": (1,), "End": (3,), "Line": (0, 2), "Corner": (2, 3), "Cross": (0, 1, 2, 3), "Triple": (0, 2, 3)}


def garden_way(kind):
    if kind == "Corner":
        return "M-76 0 H-34 Q0 0 0 -34 V-76"
    return " ".join(f"M0 0 L{x} {y}" for x, y in (((76, 0), (0, 76), (-76, 0), (0, -76))[side] for side in GARDEN_PIPES[kind]))


def garden_pipe(p, kind):
    tube(p, garden_way(kind), "ginger", 42)
    for side in GARDEN_PIPES[kind]:
        flange(p, 90 * side, 76, "gold", 58)
    if kind == "Start":
        p.solid(circle(0, 0, 54), "stone", 8)
        p.solid(circle(0, 0, 38), "water", 6, .2)
        shine(p, "M-22 -8 Q-16 -22 -2 -25")
    elif kind == "End":
        p.solid(circle(0, 0, 54), "wood", 8)
        p.solid(circle(0, 0, 40), "earth", 6, .2, 0)
        leaves_at(p, 0, 14, .8)
    elif kind in ("Cross", "Triple"):
        p.solid(circle(0, 0, 30), "gold", 7)


def garden_water(p, kind):
    stream(p, garden_way(kind), 20)
    if kind == "End":
        flower(p, 0, 0, 30, "pink")
    elif kind == "Start":
        p.solid(circle(0, 0, 38), "water", 0, 0)
        p.glint(-8, -8, 26)


def garden_slot(p):
    p.add(f'<path d="{box(-71, -71, 142, 142, 18)}" fill="{p.linear("#fff3d6", "#e2c893")}" stroke="#7d5a34" stroke-width="5"/>')
