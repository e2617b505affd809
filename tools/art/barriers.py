"""Writes the obstacles between two areas to content/art/places, 6 x 4 cells of 76 pixels each, and all that stands on
them, on veins and on chests.

Closed, an obstacle is a framed ground with things on it. The things are pictures of their own, so that they can fall one
by one; `Data/Board/BlockParts.json` says on which cell of the ground each one stands. Opened, low things line the way
through the two middle rows, or down the four middle columns.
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
    """`draw` adds what belongs to the ground and never falls."""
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


def low_walls(p, x, y, width, height, hue="stone"):
    masonry(p, box(x, y, width, height, 5), x, y, x + width, y + height, hue)
    for at in range(int(x) + 4, int(x + width) - 12, 25):
        p.solid(box(at, y - 10, 16, 15, 3), hue, 3.5, .25, .4, 1.5)


# ---- Things that stand on them. A thing's foot lies at (0, 0).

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
    """As thick as a chip's outline is dark, with leaves on both sides."""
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
    """A piece of a wall, with the edge of its stones."""
    def draw(p):
        r = random.Random(seed)
        outline = [(-44, 0), (-46, -30), (-40, -60 - r.randint(0, 9)), (-8, -66), (30, -58 - r.randint(0, 12)), (46, -34), (42, -2), (4, 4)]
        masonry(p, polygon(outline, 5), -48, -76, 48, 6, hue, (15, 9))
    return draw


def mill_wheel(p):
    p.shadow(0, 4, 70, 9, .35, 3)
    for turn in range(0, 360, 45):
        with placed(p, 0, -74, turn):
            beam(p, "M0 0 V-66", 7)
            p.solid(box(-15, -76, 30, 14, 3), "wood", 4, .4, .4, 1.5)
    for r in (62, 34):
        p.add(f'<circle cy="-74" r="{r}" fill="none" stroke="#331b08" stroke-width="11"/>', f'<circle cy="-74" r="{r}" fill="none" stroke="#b97a40" stroke-width="6"/>')
    body(p, circle(0, -74, 10), "gold")


def jam(p):
    with placed(p, 0, -60, -38):
        p.solid(box(-9, -84, 18, 168, 4), "bark", 4.5, .4, .5, 2)
        p.add(line("M-3 -70 v120 M4 -40 v70", "#331b08", 1.6, .6))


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
    "wheel": (84, 160, mill_wheel), "jam": (72, 136, jam), "board_1": (122, 52, board(-7)), "board_2": (122, 48, board(6)), "board_3": (122, 42, board(-3)),
}


# ---- Obstacles: their ground, and what stands where, from back to front

def cave_mouth(p):
    for name, x, y, size in (("cliff_1", 90, 130, 1.2), ("cliff_2", 180, 104, 1.25), ("cliff_1", 280, 106, 1.15), ("cliff_2", 374, 132, 1.3), ("cliff_1", 62, 216, 1.2),
                             ("cliff_1", 398, 218, 1.2), ("cliff_2", 228, 118, 1.3)):
        stand(p, name, x, y, size)
    mouth = "M128 300 C118 170 160 106 228 106 C296 106 338 170 328 300Z"
    p.solid(mouth, "dark", 8, .8, .2)
    p.add(f'<path d="{mouth}" fill="{p.linear(("#05060f", .9), ("#05060f", .2))}"/>')


def archway(p, hue, x=166, width=124, top=104):
    """What the doors hide: the way, in the light from the other side."""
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
    river(p, 214, 500)
    masonry(p, box(44, 124, 186, 148, 5), 44, 124, 230, 272, "cream", (13, 8))
    body(p, polygon([(137, 30), (250, 132), (24, 132)], 9), "tile", .35)
    p.add(*(line(f"M{137 - reach} {32 + reach * .9:.0f} q{reach} 12 {reach * 2} 0", "#64151a", 2.2, .5) for reach in (22, 44, 66, 88)))
    body(p, "M70 270 v-54 a22 22 0 0 1 44 0 v54Z", "wood", .4)
    body(p, box(150, 168, 44, 40, 4), "yellow", .2)
    p.add(line("M172 168 v40 M150 188 h44", "#4a2810", 4))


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
    1: ("grass", river, [("rushes", 74, 96), ("rock_2", 196, 118), ("lily", 258, 92), ("rushes", 392, 128), ("lily", 180, 200), ("rock_5", 282, 178), ("rushes", 64, 236),
                         ("rock_1", 266, 268), ("rushes", 384, 270), ("rock_5", 176, 282)]),
    2: ("grass", river, [("plank_1", x, 208) for x in (34, 62, 90, 118)] + [("plank_2", 158, 212), ("plank_3", 254, 226), ("plank_1", 322, 208), ("plank_2", 356, 210)]
        + [("plank_1", x, 208) for x in (392, 422)] + [("post", x, 222) for x in (26, 112, 336, 430)]),
    3: ("grass", river, [("pier_1", 58, 190), ("pier_2", 400, 190), ("pier_2", 62, 240), ("pier_1", 130, 228), ("pier_1", 396, 240), ("pier_2", 328, 230), ("rock_5", 186, 226), ("rock_2", 246, 214), ("rock_5", 282, 250)]),
    5: ("rock", waterfall, [("cliff_1", 66, 128), ("cliff_2", 392, 118), ("cliff_2", 76, 206), ("cliff_1", 396, 214), ("cliff_1", 74, 290), ("cliff_3", 150, 294), ("cliff_3", 306, 294),
                            ("cliff_2", 388, 292)]),
    6: ("grass", None, FOREST), 7: ("earth", None, ROCKS),
    8: ("grass", None, [("vine_2", 134, 98), ("vine_1", 322, 86), ("vine_3", 118, 140), ("vine_1", 214, 124), ("vine_2", 324, 142), ("vine_1", 136, 178), ("vine_3", 260, 200),
                        ("vine_2", 322, 214), ("vine_3", 120, 252), ("vine_1", 226, 246), ("vine_2", 134, 288), ("vine_1", 322, 282)]),
    9: ("grass", gate_walls, [("door_left", 166, 286), ("door_right", 290, 286)]),
    10: ("grass", castle_walls, [("door_left", 166, 286), ("door_right", 290, 286)]),
    11: ("grass", mill_house, [("wheel", 316, 268), ("jam", 322, 262)]),
    12: ("rock", cave_mouth, [("board_1", 228, 166), ("board_2", 228, 214), ("board_3", 228, 262), ("cliff_1", 66, 290), ("cliff_1", 392, 290), ("cliff_3", 132, 294), ("cliff_3", 326, 296)]),
    13: ("sand", towers, [(f"block_{i % 3 + 1}", x, y) for i, (x, y) in enumerate((x, y) for y, left in ((132, 128), (184, 116), (236, 130), (290, 116)) for x in range(left, 360, 74))]),
}
# Those that may also be crossed from top to bottom have a second pair of sheets, 20 numbers on.
UPRIGHT = (6, 7, 8, 9, 10, 12, 13)


NAMES = {1: "river", 2: "woodbridge", 3: "stonebridge", 5: "waterfall", 6: "forest", 7: "rockpile", 8: "lians", 9: "gate", 10: "castle", 11: "watermill",
         12: "cave", 13: "fortwall"}


def close_up(number):
    """For the window that tells what an obstacle asks for. That stands in the light at the left."""
    hue, ground, things = OBSTACLES[number]
    light, middle, dark, _ = HUES[hue]
    p = Picture(640, 340)
    p.random = random.Random(hue)
    inside = box(10.5, 8, 619, 318, 30)
    p.add(f'<g clip-path="{p.clip(inside)}">', flat(inside, p.linear(mix(light, middle, .35), middle, mix(middle, dark, .4), angle=65)))
    speckle(p, hue, 90, (20, 20, 620, 320))
    with placed(p, 100, -62, 0, 1.35):
        if ground:
            ground(p)
        for name, x, y in things:
            stand(p, name, x, y)
    p.add(oval(130, 176, 190, 120, p.glow("#fffbe8", .65, .95)), "</g>",
          f'<path d="{inside}" fill="none" stroke="#fff3d6" stroke-width="10"/>',
          f'<path d="{box(16.5, 14, 607, 306, 25)}" fill="none" stroke="#7a4a22" stroke-opacity=".5" stroke-width="2.5"/>')
    return p


# ---- What is left when they are open

def side_by_side(length, half, apart):
    """Middles of bushes that reach `half` to each side: about so far apart, and none beyond the ends."""
    gaps = round((length - 2 * half) / apart)
    return [half + i * (length - 2 * half) / gaps for i in range(gaps + 1)] if gaps else [length / 2]


def verge(p, number, length):
    """A strip of land, `length` long and one cell high, beside the way."""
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
    """The way runs down the four middle columns."""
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

def parts_on(sheet, columns, first_row, things):
    """By the picture of the cell that they stand on; places are in cells from its middle."""
    cells = {}
    for name, x, y in things:
        column, row = min(x // CELL, columns - 1), min(y // CELL, 3)
        cells.setdefault((row + first_row) * columns + column, []).append(
            {"Sprite": f"art/places/parts/{name}", "At": f"{n(x / CELL - column - .5)} {n(row + .5 - y / CELL)}"})
    return {f"art/places/{sheet}_{cell}": parts for cell, parts in sorted(cells.items())}


def draw(art):
    for name, (half, up, draw_it) in (THINGS | places.THINGS).items():
        p = Piece(half, up, 44)
        draw_it(p)
        p.save(f"{art}/places/parts/{name}.svg")
    for number, name in NAMES.items():
        close_up(number).save(f"{art}/ui/obstacles/ob_pop_{name}.svg")
    rows = {}
    for stands in places.STANDS:
        rows |= parts_on(*stands)
    for number, (hue, ground, things) in OBSTACLES.items():
        for sheet in (number, number + 20) if number in UPRIGHT else (number,):
            framed(hue, ground).save(f"{art}/places/obstacles_sheet_{sheet}.svg")
            (opened if sheet == number else opened_upright)(number).save(f"{art}/places/unlocked_sheet_{sheet}.svg")
            rows |= parts_on(f"obstacles_sheet_{sheet}", 6, 0, things)
    os.makedirs("Data/Board", exist_ok=True)
    with open("Data/Board/BlockParts.json", "w", encoding="utf-8") as file:
        file.write('{"Parts": {\n' + ",\n".join(f'  "{ground}": {json.dumps(parts)}' for ground, parts in rows.items()) + "\n}}\n")
