"""Writes the obstacles between two areas to content/art/places, 6 x 4 cells of 76 pixels each, and the things on
them, on veins and on chests.

A closed obstacle is a framed ground with things on it. The things are separate pictures, so that they can fall one by
one; `Data/Board/BlockParts.json` says on which cell each one stands, and how it appears and leaves. Once open, low things
line the path through the two middle rows, or down the four middle columns. Over water the ground remains, and the path is
built of such things.
"""

import json
import os
import random

import places
import plan
from chips import line
from grounds import reeds
from item_parts import placed
from parts import Piece, beam, bloom, body, crown, fir, flat, masonry, mix, oval, rubble, through, tree
from svg import HUES, Picture, box, circle, n, polygon, ring_points

CELL, W, H = 76, 456, 304
FRAME = 9

# Pale floors, for chips
HUES.update({"deck": ("#fff0cf", "#f0d0a0", "#d6a970", "#7f5528"), "paving": ("#fbf8f0", "#e6e0d2", "#c6beae", "#857b6b")})


# ---- Grounds

def frame(p, hue):
    """A ground in its wooden frame, which throws a soft shadow on it."""
    light, middle, dark, _ = HUES[hue]
    inside = box(FRAME, FRAME, W - 2 * FRAME, H - 2 * FRAME, 12)
    p.add(f'<rect width="{W}" height="{H}" fill="#a57d49"/>')  # like the gaps between cells
    p.solid(box(3, 3, W - 6, H - 6, 16), "wood", 5, .45, .5, 2)
    p.add(flat(inside, p.linear(mix(light, middle, .35), middle, mix(middle, dark, .4), angle=65)))
    return inside


def framed(hue, draw=None):
    """`draw` adds parts of the ground that never fall."""
    p = Picture(W, H, grid=CELL)
    p.random = random.Random(hue)
    inside = frame(p, hue)
    p.add(f'<g clip-path="{p.clip(inside)}">')
    speckle(p, hue, 60, (20, 20, W - 20, H - 16))
    if draw:
        draw(p)
    p.add(f'<path d="{inside}" fill="none" stroke="#1a0d06" stroke-opacity=".5" stroke-width="9" filter="{p.blur(5)}"/>', "</g>",
          f'<path d="{inside}" fill="none" stroke="#4a2810" stroke-width="2.5"/>')
    return p


def speckle(p, hue, count, area):
    light, middle, dark, edge = HUES[hue]
    for _ in range(count):
        x, y = p.random.uniform(area[0], area[2]), p.random.uniform(area[1], area[3])
        if hue == "grass":
            p.add(line(f"M{n(x - 3)} {n(y)} l-2 -6 M{n(x)} {n(y)} v-8 M{n(x + 3)} {n(y)} l2 -6", p.random.choice((dark, light)), 1.6, .55))
        else:
            p.add(oval(x, y, p.random.uniform(2, 4), p.random.uniform(1.4, 2.4), p.random.choice((light, dark)), .5))


def river(p, left=112, right=344, falls=False):
    """Banks of sand with reeds, and water that grows deeper towards its middle."""
    def bank(x, reach, sway):
        return [(x + reach + sway * s, y) for y, s in zip(range(-20, H + 40, 54), (0, .9, .3, -.7, -.2, .8, .1))]
    for reach, colour in ((0, "#c99a4a"), (5, "#f0d596"), (17, "#9fe3ee"), (31, "#5bbde9"), (58, "#2f86cf")):
        shore = plan.curve(bank(left, reach, 13)) + plan.curve(bank(right, -reach, 13))[::-1]
        p.add(flat(through(shore, True), colour))
    for _ in range(26):
        x, y = p.random.uniform(left + 40, right - 60), p.random.uniform(16, H - 12)
        p.add(line(f"M{n(x)} {n(y)} q6 -5 12 0 t12 0", "#fff", 2, p.random.choice((.35, .55, .75))))


def wide_river(p):
    river(p, 84, 372)


def low_walls(p, x, y, width, height, hue="stone"):
    masonry(p, box(x, y, width, height, 5), x, y, x + width, y + height, hue)
    for at in range(int(x) + 4, int(x + width) - 12, 25):
        p.solid(box(at, y - 10, 16, 15, 3), hue, 3.5, .25, .4, 1.5)


# ---- Things that stand on them. The foot of each is at (0, 0).

def boulder(points, hue="stone"):
    def draw(p):
        light, _, dark, _ = HUES[hue]
        p.shadow(4, 0, max(x for x, _ in points) + 5, 9, .42, 3)
        body(p, polygon(points, 11), hue, .5)
        top = [(x * .72 - 5, y * .52 + min(y for _, y in points) * .42) for x, y in points]
        p.add(f'<g clip-path="{p.clip(polygon(points, 11))}">', flat(polygon(top, 8), mix(light, "#ffffff", .25), .75),
              line(f"M{points[1][0] * .3:.0f} {points[0][1] - 6:.0f} l7 -12 l-4 -9 l8 -9", dark, 2, .7), "</g>")
    return draw


def mossy(draw_stone):
    def draw(p):
        draw_stone(p)
        p.add(flat("M-24 -38 q10 -12 24 -10 q16 -2 24 8 q-6 9 -12 4 q-8 9 -15 2 q-10 8 -21 -4Z", "#74bb3c", edge="#24591c", width=2.5))
    return draw


BOULDERS = {
    "rock_1": (58, 78, boulder([(-50, 2), (-46, -36), (-18, -66), (26, -62), (50, -30), (46, 4)])),
    "rock_2": (48, 60, boulder([(-40, 2), (-36, -28), (-8, -50), (24, -40), (40, -14), (34, 4)])),
    "rock_3": (66, 66, mossy(boulder([(-58, 2), (-52, -26), (-24, -50), (30, -52), (56, -24), (54, 4)]))),
    "rock_4": (42, 76, boulder([(-34, 2), (-30, -44), (-6, -66), (22, -52), (34, -18), (30, 4)])),
    "rock_5": (36, 40, boulder([(-28, 2), (-24, -18), (-4, -31), (18, -26), (28, -8), (24, 3)])),
}
CLIFFS = {f"cliff_{i}": (half, up, boulder(points, "rock")) for i, (half, up, points) in enumerate((
    (64, 104, [(-54, 2), (-50, -60), (-22, -92), (30, -84), (54, -46), (50, 4)]),
    (56, 84, [(-46, 2), (-44, -40), (-12, -72), (28, -62), (46, -28), (42, 4)]),
    (46, 60, [(-38, 2), (-32, -28), (-8, -50), (22, -42), (38, -14), (32, 4)])), 1)}


def oak(size, hue="foliage"):
    return lambda p: tree(p, size, hue)


def post(p):
    p.shadow(3, 1, 9, 4, .4, 2)
    beam(p, "M0 0 V-46", 12, "wood")
    p.add(oval(0, -48, 7.5, 3.5, "#f0c084", 1), line("M-6 -34 h12", "#e0c391", 4))


def plank(turn):
    def draw(p):
        with placed(p, 0, -50, turn):
            p.solid(box(-13, -50, 26, 104, 4), "wood", 4, .35, .5, 2)
            p.add(line("M-5 -38 v70 M5 -20 v58", "#6e3c1b", 1.8, .6), *(oval(0, y, 2.4, 2.4, "#4a2810") for y in (-42, 46)))
    return draw


def lily(p):
    for x, y, r in ((0, -4, 15), (22, -12, 9)):
        p.solid(f"M{x} {y} l{r} {-r * .3:.0f} a{r} {r * .6:.0f} 0 1 0 0 {r * .55:.0f}Z", "green", 3, 0, 0)
    bloom(p, 0, -8, "blossom", 5)


def rushes(p):
    p.shadow(2, 0, 20, 5, .3, 2)
    reeds(p, -8, 0)
    reeds(p, 8, 3)


def vine(way, flowers):
    """A vine with leaves on both sides, and flowers at some points."""
    def draw(p):
        path = "M" + " L".join(f"{x} {y}" for x, y in plan.curve(way, steps=9))
        p.add(line(path, "#0f2f1c", 20, .35), line(path, "#143f27", 17), line(path, "#3f8a44", 11), line(path, "#9bd069", 3, .8))
        for i, (x, y) in enumerate(plan.curve(way, steps=4)[1:-1]):
            with placed(p, x, y, (i % 2) * 180 + i * 23 % 40 - 20):
                p.add(flat("M0 -4 C-13 -12 -11 -27 0 -36 C11 -27 13 -12 0 -4Z", ("#62b832", "#4f9c46")[i % 3 == 0], edge="#143f27", width=3),
                      line("M0 -8 V-27", "#c7ee8c", 1.6, .7))
        for at in flowers:
            bloom(p, *way[at], ("pink", "purple", "red")[at % 3], 8)
    return draw


VINES = {
    "vine_1": (132, 78, vine([(-118, -6), (-60, -30), (0, -4), (56, -28), (118, -8)], (1, 3))),
    "vine_2": (132, 86, vine([(-118, -44), (-66, -10), (-6, -36), (60, -6), (118, -34)], (2,))),
    "vine_3": (114, 100, vine([(-100, -10), (-40, -58), (20, -16), (98, -52)], (1,))),
}


def door(side):
    """One wing of a gate; its hinge is on the outer side."""
    def draw(p):
        arch = f"M0 0 V-136 C{side * 4} -164 {side * 34} -180 {side * 62} -182 V0Z"
        p.solid(arch, "wood", 6, .45, .6, 2.5)
        p.add(f'<g clip-path="{p.clip(arch)}">', *(line(f"M{side * x} 0 V-186", "#4a2810", 2.4, .75) for x in (13, 26, 39, 52)))
        for y in (-122, -38):
            p.add(line(f"M0 {y} H{side * 64}", "#2c3442", 13), line(f"M0 {y - 1} H{side * 64}", "#a3b1c2", 8),
                  *(oval(side * x, y - 1, 2.2, 2.2, "#2c3442") for x in (10, 30, 50)))
        p.add("</g>", f'<circle cx="{side * 50}" cy="-80" r="7.5" fill="none" stroke="#6b3506" stroke-width="6"/>',
              f'<circle cx="{side * 50}" cy="-80" r="7.5" fill="none" stroke="#f2b632" stroke-width="3"/>')
    return draw


def block(seed, hue="rock"):
    """A broken piece of a wall."""
    def draw(p):
        r = random.Random(seed)
        outline = [(-44, 0), (-46, -30), (-40, -60 - r.randint(0, 9)), (-8, -66), (30, -58 - r.randint(0, 12)), (46, -34), (42, -2), (4, 4)]
        masonry(p, polygon(outline, 5), -48, -76, 48, 6, hue, (15, 9))
    return draw


def mill_wheel(p):
    """Turns around its hub at (0, 0)."""
    for turn in range(0, 360, 45):
        with placed(p, 0, 0, turn):
            beam(p, "M0 0 V-54", 6)
            p.solid(box(-13, -64, 26, 13, 3), "wood", 4, .4, .4, 1.5)
    for r in (51, 28):
        p.add(f'<circle r="{r}" fill="none" stroke="#331b08" stroke-width="10"/>', f'<circle r="{r}" fill="none" stroke="#b97a40" stroke-width="5.5"/>')
    body(p, circle(0, 0, 9), "gold")


def jam(p):
    with placed(p, 0, 0, -38):
        p.solid(box(-8, -74, 16, 148, 4), "bark", 4.5, .4, .5, 2)
        p.add(line("M-3 -60 v106 M4 -36 v62", "#331b08", 1.6, .6))


def sluice(p):
    """The board that holds the water back."""
    p.solid(box(-20, -37, 40, 36, 3), "wood", 4, .4, .5, 2)
    p.add(line("M-20 -25 H20 M-20 -13 H20", "#4a2810", 2, .7), *(oval(x, y, 2, 2, "#4a2810") for x in (-14, 14) for y in (-31, -7)))


def gush(p):
    """Water that shoots out below the sluice."""
    p.add(flat("M-20 -46 H20 Q24 -16 30 0 H-30 Q-24 -16 -20 -46Z", "#8fdcf4", edge="#2f86cf", width=2.5),
          *(line(f"M{x} -42 Q{x * 1.1:.0f} -20 {x * 1.35:.0f} -4", "#fff", 3.5, .8) for x in (-13, -5, 4, 12)),
          *(oval(x, -2 + abs(x) % 3, 9, 6.5, "#f4fcff", .95) for x in (-26, -13, 0, 13, 26)))


# ---- Parts of a path over water, mostly a cell wide

def floorboard(seed):
    def draw(p):
        r = random.Random(seed)
        p.solid(box(-17.4, -72.6, 34.8, 73.2, 4), "deck", 3.2, .22, .6, 2)
        for x in (-9, 1, 9):
            y = r.randint(-62, -44)
            p.add(line(f"M{x + r.randint(-2, 2)} {y} q{r.choice((-3, 3))} 14 0 {r.randint(24, 34)}", "#b98650", 1.8, .5))
        p.add(*(oval(x, y, 1.9, 1.9, "#7f5528") for x in (-11, 11) for y in (-66, -6)))
    return draw


def paving(seed):
    def draw(p):
        r = random.Random(seed)
        x, y = r.randint(-12, 12), r.randint(-44, -28)
        p.add(flat(box(-38, -74, 76, 76), "#a79d8b"))
        for left, top, right, bottom in ((-36.6, -72.6, x, y), (x, -72.6, 36.6, y + 6), (-36.6, y, x, .6), (x, y + 6, 36.6, .6)):
            p.solid(box(left + 1.6, top + 1.6, right - left - 3.2, bottom - top - 3.2, 7), "paving", 2.6, .2, .6, 2)
    return draw


def raft(seed):
    """Four logs, bound together."""
    def draw(p):
        r = random.Random(seed)
        for x in (-28.5, -9.5, 9.5, 28.5):
            top = -73 + r.choice((0, 1.5, 3))
            p.add(flat(box(x - 8.6, top, 17.2, .5 - top, 8), p.linear("#fbe2b6", "#eecb98", "#c99a62", angle=0), edge="#7f5528", width=2.6),
                  line(f"M{x - 3} {top + 14} v{r.randint(14, 26)} M{x + 3} {top + 40} v{r.randint(8, 16)}", "#b98650", 1.8, .5))
        for y in (-60, -12):
            p.add(line(f"M-37 {y} H37", "#7d5a34", 7), line(f"M-37 {y} H37", "#fff3d6", 4), *(line(f"M{x} {y - 4} l3 8", "#7d5a34", 2) for x in (-19, 0, 19)))
    return draw


def railing(p):
    """Ropes between two halves of a post, on the far side."""
    p.add(line("M-36 -32 Q0 -18 36 -32 M-36 -16 Q0 -4 36 -16", "#4a2810", 6.5), line("M-37 -32 Q0 -18 37 -32 M-37 -16 Q0 -4 37 -16", "#e0c391", 3.5))
    beam(p, "M0 2 V-38", 9, "wood")
    p.add(oval(0, -39, 6, 3, "#f0c084"))


def piles(p):
    """The near side: a beam on its piles."""
    for x in (-19, 19):
        p.add(oval(x, 31, 13, 4.5, "#fff", .55))
        beam(p, f"M{x} 6 V30", 10)
    p.add(flat(box(-38, 0, 76, 13), HUES["wood"][1], edge=HUES["wood"][3], width=2.6), line("M-37 3 H37", HUES["wood"][0], 2.4, .8))


def edge_beam(p):
    p.add(oval(0, 15, 40, 5, "#2a1408", .3), flat(box(-38, 0, 76, 13), HUES["wood"][1], edge=HUES["wood"][3], width=2.6), line("M-37 3 H37", HUES["wood"][0], 2.4, .8))


def parapet(p):
    low_walls(p, -38, -22, 76, 24)


def arch(p):
    """The near side of a stone bridge, over the water."""
    p.add(oval(0, 42, 34, 4, "#fff", .45))
    path = "M-38 0 H38 V42 H28 C28 4 -28 4 -28 42 H-38Z"
    masonry(p, path, -40, -2, 40, 46)
    p.add(line("M-28 42 C-28 4 28 4 28 42", HUES["stone"][3], 3), line("M-37 2.5 H37", HUES["stone"][0], 3, .9))


def abutment(p):
    masonry(p, box(-38, 0, 76, 24, 3), -40, -2, 40, 26)
    p.add(line("M-37 2.5 H37", HUES["stone"][0], 3, .9))


def sail(p):
    beam(p, "M0 2 V-62", 6, "wood")
    p.solid("M5 -60 C30 -54 40 -32 38 -10 C28 -14 16 -14 5 -11Z", "cream", 4, .3, 0)
    p.solid("M-5 -54 C-26 -46 -34 -28 -35 -10 C-24 -14 -14 -14 -5 -11Z", "red", 4, .3, 0)


def swing_rope(p):
    """The near side of a rope bridge."""
    p.add(line("M-35 3 Q0 14 35 3", "#4a2810", 7), line("M-36 3 Q0 14 36 3", "#e0c391", 4), *(line(f"M{x} 0 V{9 - abs(x) / 8:.0f}", "#4a2810", 4) for x in (-19, 19)))


def board(turn):
    def draw(p):
        with placed(p, 0, -14, turn):
            p.solid(box(-112, -14, 224, 27, 5), "wood", 5, .35, .6, 2)
            p.add(line("M-96 -5 h120 M-40 5 h130", "#6e3c1b", 1.8, .6),
                  *(oval(x, 0, 4, 4, "#3a4658") + oval(x - 1, -1.5, 2.2, 2.2, "#dfe6ee") for x in (-98, 98)))
    return draw


# By name: how far it reaches to each side and above its foot, and how it is drawn
THINGS = BOULDERS | CLIFFS | VINES | {
    "oak_1": (74, 150, oak(.86)), "oak_2": (64, 130, oak(.74)), "birch": (60, 122, oak(.68, "grass")), "fir_1": (54, 168, lambda p: fir(p, .9)),
    "fir_2": (46, 140, lambda p: fir(p, .74)),
    "oak_3": (58, 118, oak(.66)), "fir_3": (42, 122, lambda p: fir(p, .64)),
    "post": (14, 58, post), "plank_1": (22, 114, plank(0)), "plank_2": (34, 112, plank(14)), "plank_3": (66, 104, plank(58)),
    "lily": (36, 28, lily), "rushes": (30, 60, rushes),
    "door_left": (68, 190, door(1)), "door_right": (68, 190, door(-1)),
    "block_1": (52, 84, block(1)), "block_2": (52, 84, block(2)), "block_3": (52, 84, block(5)),
    "pier_1": (52, 84, block(3, "stone")), "pier_2": (52, 84, block(8, "stone")),
    "wheel": (72, 72, mill_wheel), "jam": (62, 72, jam), "sluice": (28, 42, sluice), "sluice_up": (28, 42, sluice), "gush": (40, 50, gush),
    "floorboard_1": (20, 78, floorboard(1)), "floorboard_2": (20, 78, floorboard(2)), "paving_1": (40, 78, paving(1)), "paving_2": (40, 78, paving(5)),
    "raft_1": (40, 78, raft(1)), "raft_2": (40, 78, raft(2)), "railing": (42, 44, railing), "piles": (42, 4, piles), "edge_beam": (42, 4, edge_beam),
    "parapet": (42, 36, parapet), "arch": (42, 6, arch), "abutment": (42, 6, abutment), "sail": (42, 66, sail), "swing_rope": (42, 6, swing_rope),
    "board_1": (122, 52, board(-7)), "board_2": (122, 48, board(6)), "board_3": (122, 42, board(-3)),
}


# ---- Obstacles: their ground, and the things on it, from back to front

def cave_mouth(p):
    for name, x, y, size in (("cliff_1", 90, 130, 1.2), ("cliff_2", 180, 104, 1.25), ("cliff_1", 280, 106, 1.15), ("cliff_2", 374, 132, 1.3), ("cliff_1", 62, 216, 1.2),
                             ("cliff_1", 398, 218, 1.2), ("cliff_2", 228, 118, 1.3)):
        stand(p, name, x, y, size)
    mouth = "M128 300 C118 170 160 106 228 106 C296 106 338 170 328 300Z"
    p.solid(mouth, "dark", 8, .8, .2)
    p.add(f'<path d="{mouth}" fill="{p.linear(("#05060f", .9), ("#05060f", .2))}"/>')


def archway(p, hue, x=166, width=124, top=104):
    """The passage behind the doors, lit from the other side."""
    arch = f"M{x} 290 V{top + 46} C{x + 4} {top + 14} {x + width * .3:.0f} {top} {x + width / 2:.0f} {top - 2} C{x + width * .7:.0f} {top} {x + width - 4} {top + 14} {x + width} {top + 46} V290Z"
    p.add(flat(arch, HUES[hue][3], edge=HUES[hue][3], width=14), flat(arch, "#20180f"),
          f'<path d="{arch}" fill="{p.linear(("#ffe9a8", .25), ("#ffe9a8", .75), ("#fff7d8", .95))}"/>')


def flag(p, x, y, hue):
    beam(p, f"M{x} {y} V{y - 34}", 4)
    body(p, f"M{x + 2} {y - 34} q12 -5 26 4 q-10 5 -26 12Z", hue, .2)


def gate_walls(p):
    low_walls(p, 14, 92, 130, 190)
    low_walls(p, 312, 92, 130, 190)
    low_walls(p, 126, 62, 204, 222)
    archway(p, "stone")
    flag(p, 60, 86, "green")
    flag(p, 392, 86, "green")


def castle_tower(p, x, y, half, hue):
    masonry(p, box(x - half, y, 2 * half, 286 - y, 5), x - half, y, x + half, 286, "cream", (12, 7))
    body(p, polygon([(x, y - 62), (x + half + 12, y + 4), (x - half - 12, y + 4)], 6), hue, .35)
    p.add(flat(f"M{x - 8} {y + 44} v-16 a8 8 0 0 1 16 0 v16Z", "#3d4660", edge="#4a3c28", width=3))


def castle_walls(p):
    low_walls(p, 60, 128, 336, 156, "cream")
    for x, y, half, hue in ((46, 104, 32, "red"), (410, 104, 32, "red")):
        castle_tower(p, x, y, half, hue)
    masonry(p, box(138, 84, 180, 200, 6), 138, 84, 318, 284, "cream", (12, 7))
    body(p, polygon([(228, 14), (336, 90), (120, 90)], 8), "blue", .35)
    archway(p, "cream")


def mill_house(p):
    """The mill is behind its pond, which the path will cross."""
    pond = [(-160, 130), (60, 134), (130, 126), (196, 132), (226, 96), (236, 40), (232, -20), (480, -20), (480, 330), (-160, 330)]
    for reach, colour in ((0, "#c99a4a"), (5, "#f0d596"), (15, "#9fe3ee"), (27, "#5bbde9"), (48, "#2f86cf")):
        p.add(flat(through(plan.curve([(x + reach * (x > 190), y + reach * (x < 226)) for x, y in pond[:7]]) + pond[7:], True), colour))
    for _ in range(30):
        x, y = p.random.uniform(20, W - 30), p.random.uniform(190, H - 12)
        p.add(line(f"M{n(x)} {n(y)} q6 -5 12 0 t12 0", "#fff", 2, p.random.choice((.35, .55, .75))))
    masonry(p, box(44, 50, 150, 92, 5), 44, 50, 194, 142, "cream", (13, 8))
    body(p, polygon([(76, 14), (162, 14), (210, 60), (28, 60)], 6), "tile", .35)
    p.add(*(line(f"M{76 - reach * .9:.0f} {14 + reach} H{162 + reach * .9:.0f}", "#64151a", 2.2, .5) for reach in (11, 22, 33)))
    body(p, "M70 140 v-36 a18 18 0 0 1 36 0 v36Z", "wood", .4)
    body(p, box(130, 84, 36, 32, 4), "yellow", .2)
    p.add(line("M148 84 v32 M130 100 h36", "#4a2810", 3.5))
    low_walls(p, 338, 46, 24, 34)
    low_walls(p, 414, 46, 34, 34)
    for x in (364, 412):
        beam(p, f"M{x} 78 V18", 8, "wood")
    beam(p, "M358 18 H418", 8, "wood")


def waterfall(p):
    for x in (40, 100, 356, 416):
        stand(p, "cliff_1", x, 92 + x % 3 * 12, 1.1)
    p.add(flat("M120 10 Q128 150 112 250 H344 Q328 150 336 10Z", "#2f86cf", edge="#134a86", width=5), flat("M134 10 Q140 150 128 246 H328 Q316 150 322 10Z", "#6fc6ee"))
    for i in range(11):
        x = 144 + i * 17
        p.add(line(f"M{x} {14 + i % 3 * 18} V{226 - i % 4 * 22}", "#fff", 5 if i % 2 else 3, .4 + .15 * (i % 3)))
    p.add(flat("M60 300 Q70 236 228 236 Q386 236 396 300Z", "#5bbde9", edge="#134a86", width=4))
    for i in range(13):
        p.add(oval(112 + i * 19, 246 + i % 3 * 7, 17 + i % 3 * 3, 12, "#f4fcff", .92))


def towers(p):
    for x in (14, 372):
        low_walls(p, x, 50, 70, 238)
    p.add(flat(box(84, 70, 288, 216), "#5f4a34", .55))


FOREST = [("fir_3", 62, 126), ("oak_3", 138, 118), ("birch", 226, 122), ("fir_3", 306, 120), ("oak_3", 384, 126), ("oak_2", 58, 206), ("fir_1", 140, 196),
          ("birch", 220, 204), ("oak_1", 308, 208), ("fir_1", 398, 208), ("oak_1", 82, 288), ("fir_2", 172, 284), ("oak_2", 252, 290), ("fir_1", 330, 286), ("birch", 396, 290)]
ROCKS = [("rock_1", 72, 106), ("rock_4", 144, 92), ("rock_1", 214, 96), ("rock_3", 304, 92), ("rock_1", 386, 106), ("rock_3", 84, 164), ("rock_1", 176, 156),
         ("rock_4", 252, 152), ("rock_1", 326, 160), ("rock_4", 398, 168), ("rock_1", 66, 228), ("rock_3", 148, 222), ("rock_1", 244, 218), ("rock_3", 334, 226), ("rock_2", 406, 232),
         ("rock_2", 62, 286), ("rock_1", 138, 288), ("rock_4", 210, 284), ("rock_3", 288, 288), ("rock_2", 370, 288), ("rock_5", 416, 286)]
OBSTACLES = {
    1: ("grass", wide_river, [("rock_2", 178, 140), ("rock_1", 276, 206), ("rock_5", 190, 214), ("lily", 254, 134)]),
    2: ("grass", river, [("plank_1", x, 208) for x in (34, 62, 90, 118)] + [("plank_2", 158, 212), ("plank_3", 254, 226), ("plank_1", 322, 208), ("plank_2", 356, 210)]
        + [("plank_1", x, 208) for x in (392, 422)] + [("post", x, 222) for x in (26, 112, 336, 430)]),
    3: ("grass", river, [("pier_1", 58, 150), ("pier_2", 400, 150), ("pier_2", 62, 214), ("pier_1", 130, 206), ("pier_1", 396, 214), ("pier_2", 328, 208), ("rock_5", 186, 206), ("rock_2", 246, 194)]),
    5: ("rock", waterfall, [("cliff_2", 76, 206), ("cliff_1", 396, 214)]),
    6: ("grass", None, FOREST), 7: ("earth", None, ROCKS),
    8: ("grass", None, [("vine_2", 134, 98), ("vine_1", 322, 86), ("vine_3", 118, 140), ("vine_1", 214, 124), ("vine_2", 324, 142), ("vine_1", 136, 178), ("vine_3", 260, 200),
                        ("vine_2", 322, 214), ("vine_3", 120, 252), ("vine_1", 226, 246), ("vine_2", 134, 288), ("vine_1", 322, 282)]),
    9: ("grass", gate_walls, [("door_left", 166, 286), ("door_right", 290, 286)]),
    10: ("grass", castle_walls, [("door_left", 166, 286), ("door_right", 290, 286)]),
    11: ("grass", mill_house, [("wheel", 284, 75), ("jam", 290, 78), ("sluice", 388, 75), ("lily", 130, 214), ("rock_5", 340, 190)]),
    12: ("rock", cave_mouth, [("board_1", 228, 166), ("board_2", 228, 214), ("board_3", 228, 262), ("cliff_1", 66, 290), ("cliff_1", 392, 290), ("cliff_3", 132, 294), ("cliff_3", 326, 296)]),
    13: ("sand", towers, [(f"block_{i % 3 + 1}", x, y) for i, (x, y) in enumerate((x, y) for y, left in ((132, 128), (184, 116), (236, 130), (290, 116)) for x in range(left, 360, 74))]),
}
# The things that remain beside a path over water. WAYS has the parts of the path.
BANKS = {
    1: [("rushes", 46, 74), ("rock_5", 190, 70), ("lily", 262, 66), ("rushes", 408, 72), ("rushes", 52, 292), ("lily", 176, 278), ("rock_5", 282, 286), ("rushes", 404, 294)],
    2: [("rushes", 122, 292), ("rock_5", 262, 292)],
    3: [("rushes", 336, 294)],
    5: [("cliff_1", 66, 128), ("cliff_2", 392, 118), ("cliff_3", 58, 294), ("cliff_3", 150, 296), ("cliff_3", 306, 296), ("cliff_3", 398, 292)],
    11: [("rushes", 60, 292), ("lily", 210, 278), ("rushes", 400, 294)],
}


def floor(names, columns=range(6)):
    """Two rows of cells, covered with these in turn."""
    step = CELL // (2 if names[0].startswith("floorboard") else 1)
    places = [(x, y) for column in columns for x in range(column * CELL + step // 2, (column + 1) * CELL, step) for y in (150, 226)]
    return [(names[(i + i // 2) % len(names)], x, y) for i, (x, y) in enumerate(places)]


def along(names, y):
    return [(name, column * CELL + 38, y) for column, name in enumerate(names) if name]


BOARDS, STONES, RAFTS = ([f"{name}_{i}" for i in (1, 2)] for name in ("floorboard", "paving", "raft"))
WAYS = {
    1: floor(BOARDS, (0,)) + floor(RAFTS, range(1, 5)) + floor(BOARDS, (5,)) + [("sail", 304, 76)],
    2: floor(BOARDS) + along(["railing"] * 6, 75) + along(["edge_beam", *["piles"] * 4, "edge_beam"], 228),
    3: floor(STONES) + along(["parapet"] * 6, 75) + along(["abutment", *["arch"] * 4, "abutment"], 228),
    5: floor(BOARDS) + along(["railing"] * 6, 75) + along(["swing_rope"] * 6, 228),
    11: floor(BOARDS) + along(["edge_beam", *["piles"] * 5], 228) + [("wheel", 284, 75), ("sluice_up", 388, 52), ("gush", 388, 75)],
}
# Those that can also be crossed from top to bottom have a second pair of sheets, numbered 20 higher.
UPRIGHT = (6, 7, 8, 9, 10, 12, 13)


NAMES = {1: "river", 2: "woodbridge", 3: "stonebridge", 5: "waterfall", 6: "forest", 7: "rockpile", 8: "lians", 9: "gate", 10: "castle", 11: "watermill",
         12: "cave", 13: "fortwall"}


# These are recognised by their upper edge.
HIGH = (11,)


def close_up(number):
    """For the window that shows what opens an obstacle, in the light on the left."""
    hue, ground, things = OBSTACLES[number]
    light, middle, dark, _ = HUES[hue]
    p = Picture(640, 340)
    p.random = random.Random(hue)
    inside = box(10.5, 8, 619, 318, 30)
    p.add(f'<g clip-path="{p.clip(inside)}">', flat(inside, p.linear(mix(light, middle, .35), middle, mix(middle, dark, .4), angle=65)))
    speckle(p, hue, 90, (20, 20, 620, 320))
    with placed(p, 100, 0 if number in HIGH else -62, 0, 1.35):
        if ground:
            ground(p)
        for name, x, y in sorted(things + BANKS.get(number, []), key=lambda thing: thing[2]):
            stand(p, name, x, y)
    p.add(oval(130, 176, 190, 120, p.glow("#fffbe8", .65, .95)), "</g>",
          f'<path d="{inside}" fill="none" stroke="#fff3d6" stroke-width="10"/>',
          f'<path d="{box(16.5, 14, 607, 306, 25)}" fill="none" stroke="#7a4a22" stroke-opacity=".5" stroke-width="2.5"/>')
    return p


# ---- Open obstacles

def side_by_side(length, half, apart):
    """Middles of bushes that reach `half` to each side: about `apart` from each other, none beyond the ends."""
    gaps = round((length - 2 * half) / apart)
    return [half + i * (length - 2 * half) / gaps for i in range(gaps + 1)] if gaps else [length / 2]


def verge(p, number, length):
    """A strip of land, `length` long and one cell high, beside the path."""
    hue = {7: "earth", 5: "rock", 12: "rock", 13: "sand"}.get(number, "grass")
    light, middle, dark, edge = HUES[hue]
    p.add(flat(box(0, 0, length, CELL), edge), flat(box(0, 2, length, CELL - 5), p.linear(mix(light, middle, .4), middle, mix(middle, dark, .6))))
    speckle(p, hue, length // 10, (8, 12, length - 8, 68))
    if number in (1, 2, 3, 11):
        p.add(flat(through([(0, 0), (0, 24), *plan.curve([(x, 26 + 8 * (x // 76 % 2)) for x in range(0, length + 1, 76)]), (length, 0)], True), "#f0d596", edge="#a8762e", width=2),
              flat(through([(0, 0), (0, 16), *plan.curve([(x, 17 + 8 * (x // 76 % 2)) for x in range(0, length + 1, 76)]), (length, 0)], True), "#5bbde9"))
        for x in range(14, length - 30, 62):
            p.add(line(f"M{x} 9 q6 -5 12 0 t12 0", "#fff", 2, .7))
    row = range(38, length, 76)
    if number in (1, 11, 5):
        for x in row:
            stand(p, "rushes" if x // 76 % 2 and number != 5 else "rock_5", x, 58, .8)
    elif number == 2:
        p.add(line("M0 34 " + " ".join("q38 16 76 0" for _ in row), "#4a2810", 7), line("M0 34 " + " ".join("q38 16 76 0" for _ in row), "#e0c391", 4))
        for x in (0, *(x + 38 for x in row)):
            stand(p, "post", min(max(x, 9), length - 9), 64, .9)
    elif number in (3, 9, 10, 13):
        low_walls(p, 6, 30, length - 12, 32, {10: "cream", 13: "sand"}.get(number, "stone"))
    elif number == 6:
        for i, x in enumerate(side_by_side(length, 27, 38)):
            crown(p, x, 40, 22, 18, "foliage", "blossom" if i % 2 else None)
    elif number == 8:
        for i, x in enumerate(side_by_side(length, 32, 48)):
            crown(p, x, 42, 27, 16, "pine", ("pink", "purple", "red")[i % 3])
    else:
        for x in row:
            stand(p, ("rock_5", "rock_2")[x // 76 % 2] if number == 7 else ("cliff_3", "rock_5")[x // 76 % 2], x, 60, .78)


def stand(p, name, x, y, size=1):
    thing = Piece(THINGS[name][0], THINGS[name][1], 44)
    thing.defs, thing.body = p.defs, p.body
    with placed(p, x, y, 0, size):
        THINGS[name][2](thing)


def opened(number):
    p = Picture(W, H, grid=CELL)
    p.random = random.Random(number)
    verge(p, number, W)
    p.add(f'<g transform="translate(0 {H - CELL})">')
    verge(p, number, W)
    p.add("</g>")
    return p


def opened_upright(number):
    """The path runs down the four middle columns."""
    p = Picture(W, H, grid=CELL)
    p.random = random.Random(number)
    for x in (0, W - CELL):
        p.add(f'<svg x="{x}" width="{CELL}" height="{H}">')
        for row in range(4):
            p.add(f'<g transform="translate(0 {row * CELL})">')
            p.add(flat(box(0, 0, CELL, CELL), HUES[{7: "earth", 12: "rock", 13: "sand"}.get(number, "grass")][1]))
            verge(p, number, CELL)
            p.add("</g>")
        p.add("</svg>")
    return p


# ---- Files

# How parts leave or, in reverse, appear; see src/board/view/block_parts.h. MOVED and MOMENTS say how and when, by name.
MOVES = {
    "Fades": {"Fade": .4},
    "Vanishes": {},
    "Falls": {"Turn": 82, "Seconds": .55, "Curve": "InBack", "Rest": .05, "Fade": .2},
    "Tumbles": {"By": "0.5 -1.6", "Turn": 70, "Chance": 1, "Seconds": .5, "Curve": "InCubic", "Rest": -.15, "Fade": .15},
    "Sinks": {"By": "0.1 -0.45", "Turn": 40, "Chance": 1, "Seconds": .4, "Curve": "InQuad", "Rest": -.2, "Fade": .2},
    "Slips": {"By": "0.3 -0.9", "Turn": 25, "Chance": 1, "Seconds": .45, "Curve": "InQuad", "Rest": -.2, "Fade": .2},
    "Swings": {"Size": "0.12 1", "Light": .45, "Seconds": .5, "Curve": "OutBack", "Rest": 0, "Fade": .15},
    "Springs": {"Size": "1 0", "Seconds": .34, "Curve": "InBack"},
    "Drops": {"By": "0 0.4", "Seconds": .3, "Curve": "InBack", "Rest": -.1, "Fade": .1},
    "Rises": {"By": "0 -0.3", "Size": "1 0.4", "Seconds": .3, "Curve": "InBack", "Rest": -.1, "Fade": .1},
    "Floats": {"By": "0 0.76", "Seconds": .5, "Curve": "InQuad", "Rest": -.2, "Fade": .2},
    "Lifts": {"By": "0 -0.23", "Seconds": .45, "Curve": "InOutQuad"},
}
MOVED = {
    "oak": "Falls", "fir": "Falls", "birch": "Falls", "vine": "Slips",
    "rock": "Tumbles", "cliff": "Tumbles", "block": "Tumbles", "board": "Tumbles", "pier": "Sinks", "plank": "Sinks", "post": "Sinks", "jam": "Tumbles",
    "gold": "Tumbles", "crystal": "Tumbles", "log": "Tumbles",
    "door": "Swings", "lid": "Springs", "hoard": "Springs", "floorboard": "Drops", "paving": "Drops", "parapet": "Drops", "railing": "Rises", "sail": "Rises",
    "sluice": "Vanishes", "sluice_up": "Lifts", "piles": "Rises", "edge_beam": "Drops", "arch": "Rises", "abutment": "Drops", "swing_rope": "Drops", "raft": "Floats", "gush": "Rises",
}
MOMENTS = {"door": 0, "lid_open": .7, "hoard": .7, "lid": 0, "jam": 0, "gush": .5}
TURN_TIMES = {"wheel": 9}
AROUND = ("wheel", "jam")  # reach as far below their place as above


def of(name, table, other):
    """The entry of the longest key that `name` begins with."""
    known = [start for start in table if name.startswith(start)]
    return table[max(known, key=len)] if known else other


def parts_on(sheet, columns, first_row, things, opened=False, in_water=False):
    """Parts by the picture of the cell below them; places are in cells from its middle."""
    cells = {}
    for name, x, y in things:
        column, row = min(x // CELL, columns - 1), min(y // CELL, 3)
        move = of(name, MOVED, "Fades")
        part = {"Sprite": f"art/places/parts/{name}", "At": f"{n(x / CELL - column - .5)} {n(row + .5 - y / CELL)}",
                "Move": "Sinks" if in_water and move == "Tumbles" else move, "Moment": round(of(name, MOMENTS, x / W), 2)}
        if opened and name in TURN_TIMES:
            part["TurnTime"] = TURN_TIMES[name]
        cells.setdefault((row + first_row) * columns + column, []).append(part)
    return {f"art/places/{sheet}_{cell}": parts for cell, parts in sorted(cells.items())}


def draw(art):
    for name, (half, up, draw_it) in (THINGS | places.THINGS).items():
        p = Piece(half, up, up if name in AROUND else 44)
        draw_it(p)
        p.save(f"{art}/places/parts/{name}.svg")
    for number, name in NAMES.items():
        close_up(number).save(f"{art}/ui/obstacles/ob_pop_{name}.svg")
    rows = {}
    for stands in places.STANDS:
        rows |= parts_on(*stands)
    for number, (hue, ground, things) in OBSTACLES.items():
        banks, way = BANKS.get(number, []), WAYS.get(number)
        for sheet in (number, number + 20) if number in UPRIGHT else (number,):
            framed(hue, ground).save(f"{art}/places/obstacles_sheet_{sheet}.svg")
            (framed(hue, ground) if way else opened(number) if sheet == number else opened_upright(number)).save(f"{art}/places/unlocked_sheet_{sheet}.svg")
            rows |= parts_on(f"obstacles_sheet_{sheet}", 6, 0, things + banks, in_water=bool(way))
            if way:
                rows |= parts_on(f"unlocked_sheet_{sheet}", 6, 0, banks + way, opened=True)
    os.makedirs("Data/Board", exist_ok=True)
    with open("Data/Board/BlockParts.json", "w", encoding="utf-8") as file:
        moves, parts = (",\n".join(f'  "{name}": {json.dumps(value)}' for name, value in table.items()) for table in (MOVES, rows))
        file.write(f'{{"Moves": {{\n{moves}\n}}, "Parts": {{\n{parts}\n}}}}\n')
