"""The things between the houses: paths, water, walls and gardens. Each is drawn whole or in ruins."""

import math

import decor
import plan
from chips import line
from chronicle import stone
from houses import barrel
from item_parts import placed
from parts import beam, bloom, body, cobble, crown, flat, masonry, mix, oval, rubble, thorns, through
from svg import HUES, box, circle, n, polygon, ring_points


def paving(ways, width, hue, foot):
    """Cobbles along some paths of the plan, for a picture whose foot is at `foot` on the plan."""
    def draw(p):
        lines = [[(x - foot[0], y - foot[1]) for x, y in plan.curve(way)] for way in ways]
        if not p.ruined:
            for colour, grown in (("#5c7f2c", 12), (HUES[hue][3], 7), (HUES[hue][2], 3)):
                p.add(*(line(through(points), colour, width + grown, .45 if grown > 10 else 1) for points in lines))
        dense = [(a[0] + (b[0] - a[0]) * t / 4, a[1] + (b[1] - a[1]) * t / 4) for points in lines for a, b in zip(points, points[1:]) for t in range(4)]
        for row, y in enumerate(range(int(min(y for _, y in dense) - width), int(max(y for _, y in dense) + width), 11)):
            near = [point for point in dense if abs(point[1] - y) < width]
            for x in range(-p.half + row % 2 * 10, p.half, 20):
                if near and min(math.hypot(x - a, y - b) for a, b in near) < width / 2 - 3 and (not p.ruined or p.random.random() < .13):
                    cobble(p, x + p.random.uniform(-1, 1), y, 9.5, 5.2, hue)
    return draw


def courtyard(p):
    _, _, rx, ry = plan.SQUARE
    if not p.ruined:
        p.add(oval(0, 3, rx + 10, ry + 8, "#3f6a22", .45), flat(circle(0, 0, rx + 3, ry + 2), "#8d7452", edge="#5a452c", width=3))
    for ring, hue in enumerate(("marble", "sand", "sand", "tile", "sand", "sand", "marble", "sand", "sand")):
        outer, inner = 1 - ring * .09, 1 - (ring + 1) * .09
        count = round(56 * outer)
        for i in range(count):
            if p.ruined and p.random.random() > .1 + .22 * math.sin(i / count * 19 + ring * .4):
                continue
            a, b = ((i + k + ring % 2 / 2) / count * 2 * math.pi for k in (0, 1))
            slab = [(rx * r * math.cos(t), ry * r * math.sin(t)) for r, t in ((outer, a), (outer, b), (inner, b), (inner, a))]
            p.add(flat(through(slab, True), mix(HUES[hue][1], "#fff3d6", p.random.uniform(.25, .6)), edge="#a08458", width=1.5))


def stairs(p):
    steps = 7
    for i in range(steps):
        half, y = 46 + i * 2.5, -98 + i * 14
        if p.ruined:
            with placed(p, p.random.uniform(-16, 16), y + 7, p.random.uniform(-9, 9)):
                body(p, box(-half * .6, -7, half * 1.2, 15, 4), "stone")
        else:
            p.add(flat(box(-half, y, 2 * half, 15, 2), "#b0a28c", edge="#5f5344"), flat(box(1 - half, y + 1, 2 * half - 2, 7, 2), "#fbf5e8"))
    for side in (-1, 1) if not p.ruined else ():
        body(p, through([(side * 45, -112), (side * 59, -112), (side * 76, -8), (side * 60, -8)], True), "marble")
        for x, y in ((52, -98), (68, 2)):
            body(p, box(side * x - 10, y - 28, 20, 28, 2), "marble")
            body(p, circle(side * x, y - 35, 8), "marble")


def rock_wall(left, right):
    """Holds up the upper village from `left` to `right` of the plan; its foot is halfway, under the cliff."""
    def draw(p):
        middle, foot = (left + right) / 2, -134 + plan.CLIFF_HEIGHT
        if p.ruined:
            for x in range(left + 60, right - 30, 170):
                rubble(p, x - middle, 6, 80)
            return
        top = [(x - middle, plan.cliff_edge(x) - foot) for x in range(left - 4, right + 6, 10)]
        masonry(p, through(top + [(x, y + plan.CLIFF_HEIGHT + 4) for x, y in reversed(top)], True), left - middle, -86, right - middle, 16, "stone", (17, 9))
        for x, y in top[1::3]:
            p.solid(box(x - 16, y - 8, 32, 13, 4), "marble", 3.5, .3, 0)
        for x, y in top[6::15]:
            for i in range(4):
                crown(p, x + p.random.uniform(-9, 9), y + 4 + i * 12, 20 - i * 3.5, 13, "grass")
            for dx, dy in ((-9, 2), (8, 8), (-2, 22)):
                bloom(p, x + dx, y + dy, "purple")
    return draw


def iron_fence(p):
    """One length of it, from pillar to pillar."""
    p.shadow(0, 2, 78, 6, .3)
    for x in range(-54, 60, 13):
        if p.ruined and p.random.random() < .5:
            continue
        with placed(p, x, -8, p.random.uniform(-24, 24) if p.ruined else 0):
            top = -44 - 8 * math.cos(x / 40)
            p.add(line(f"M0 0 V{n(top)}", "#12152a", 4.4), line(f"M-.5 0 V{n(top)}", "#66739a", 1.4))
            p.solid(polygon([(0, top - 12), (4, top - 3), (0, top + 2), (-4, top - 3)]), "gold", 2.2, 0, 0)
    if not p.ruined:
        p.add(line("M-66 -20 H66 M-66 -40 H66", "#12152a", 4))
    masonry(p, box(-70, -12, 140, 14), -70, -12, 70, 2, "stone", (10, 7))
    height = 30 if p.ruined else 58
    masonry(p, box(-82, -height, 24, height + 4, 2), -82, -height, -58, 4, "stone", (8, 6))
    if not p.ruined:
        body(p, box(-86, -65, 32, 9, 3), "marble")
        body(p, circle(-70, -73, 7.5), "gold")


def arch(p):
    p.shadow(8, 2, 108, 10, .3)
    shape = "M-92 4 V-104 C-92 -206 92 -206 92 -104 V4 H56 V-100 C56 -160 -56 -160 -56 -100 V4Z"
    masonry(p, shape, -94, -186, 94, 6, "marble", (12, 8))
    for side in (-1, 1):
        body(p, box(side * 74 - 23, -104, 46, 11, 3), "marble")
        body(p, box(side * 74 - 23, -10, 46, 15, 3), "stone")
    body(p, polygon([(-16, -190), (16, -190), (11, -142), (-11, -142)], 3), "gold")
    if p.ruined:
        return
    for x, y in ((-86, -40), (-80, -66), (-84, -122), (-68, -148), (-44, -168), (48, -168), (72, -144), (84, -118), (86, -30)):
        crown(p, x, y, 19, 16, "green")
        bloom(p, x - 5, y - 3, "pink", 4)
        bloom(p, x + 8, y + 5, "blossom")


def basin(p):
    p.shadow(8, 4, 98, 26, .3)
    masonry(p, "M-86 -24 V-4 A86 32 0 0 0 86 -4 V-24Z", -88, -24, 88, 30, "marble", (11, 7))
    body(p, circle(0, -24, 88, 32), "marble", .1)
    p.solid(circle(0, -24, 74, 24), "earth" if p.ruined else "water", 3, 0, 0)


def hole(p):
    """The hole that the burst stone left."""
    r = p.random
    rim = [(x * r.uniform(.9, 1.1), -23 + y * r.uniform(.3, .36)) for x, y in ring_points(0, 0, (56, 50), 22, 7)]
    p.add(*(line(f"M{x:.0f} {y:.0f} l{x * r.uniform(.12, .22):.0f} {(y + 23) * .3:.0f}", "#3d2210", 2) for x, y in rim[::3]),
          flat(polygon(rim, 2), p.linear("#7d5f4a", "#2b1a20", "#000", "#000"), edge="#2f1a10", width=3))
    for x, y in rim[1::4]:
        p.solid(circle(x, y, r.uniform(5, 8), r.uniform(3, 5)), "earth", 2.5, .3, 0)
    thorns(p, -84, 4, 30, 36)
    thorns(p, 84, 2, 30, 30)


def jet(p, x, y, reach, top, land, width=4):
    """Water that rises from a spout and falls again."""
    way = f"M{x} {y} C{n(x + reach * .12)} {n(top * .96 + y * .04)} {n(x + reach * .3)} {top} {n(x + reach * .5)} {top} C{n(x + reach * .78)} {top} {n(x + reach * .94)} {n(top * .7 + land * .3)} {x + reach} {land}"
    p.add(line(way, "#2f9be8", width + 2.4, .75), line(way, "#8fdcf7", width), line(way, "#fff", n(width * .45), .95), oval(x + reach, land, width * 2.2, width * .9, "#fff", .8))


def fountain(p):
    """A spring has filled the hole."""
    basin(p)
    if p.ruined:
        return hole(p)
    p.add(line(circle(0, -20, 66, 20), "#fff", 2, .5))
    curb(p)
    for reach, top, width in ((33, -98, 5), (19, -130, 6)):
        for side in (-1, 1):
            jet(p, side * 2, -38, side * reach, top, -36, width)
    p.add(flat("M-6 -36 Q-3 -90 -1 -150 H1 Q3 -90 6 -36 Q0 -32 -6 -36Z", p.linear("#fff", "#c9f1ff"), edge="#4fb6e8", width=1.5))
    for x, y, size in ((-11, -146, 2.6), (9, -150, 3), (-4, -158, 2.2), (20, -138, 2.2), (-21, -136, 2)):
        p.add(flat(circle(x, y, size), "#e6faff", edge="#4fb6e8", width=1.4))
    spouts(p)


def curb(p):
    masonry(p, "M-55 -36 V-24 A55 16 0 0 0 55 -24 V-36Z", -57, -38, 57, -6, "marble", (8, 5))
    body(p, circle(0, -36, 55, 16), "marble", .1)
    p.solid(circle(0, -36, 46, 11.5), "water", 3, 0, 0)


def spouts(p):
    for side in (-1, 1):
        for x, y, reach, land in ((50, -38, 23, -20), (28, -25, 22, -5)):
            jet(p, side * x, y, side * reach, y - 32, land, 3)
            body(p, circle(side * x, y, 4.5), "gold", 0)


def chronicle(p, written=False):
    """The stone, back in its place: it hides the water that rose there."""
    edge = "M-200 -300 H200 V-36 H46 A46 11.5 0 0 1 -46 -36 H-200Z"
    p.add(f'<g clip-path="{p.clip(edge)}">')
    with placed(p, 0, -8, size=.39):
        stone(p, written)
    p.add(line("M-46 -36 A46 11.5 0 0 0 46 -36", "#134a86", 3), "</g>")
    spouts(p)
    for x, y, grown in ((-14, -27, .54), (14, -27, .44)):
        decor.leaves_at(p, x, y, grown)


def reeds(p, x, y):
    for dx, high in ((-9, 30), (-3, 44), (4, 38), (10, 26)):
        p.add(line(f"M{x + dx * .5} {y} q0 {-high / 2} {dx} {-high}", "#24591c", 4), line(f"M{x + dx * .5} {y} q0 {-high / 2} {dx} {-high}", "#74bb3c", 1.8),
              line(f"M{x + dx * 1.5} {y - high} v-7", "#6e3c1b", 5))


def pond(p):
    shore = plan.curve([(-112, 0), (-76, -36), (0, -40), (70, -44), (116, -8), (84, 32), (10, 42), (-70, 34)], True, 4)
    p.solid(through(shore, True), "bog" if p.ruined else "water", 8, .1, 0)
    p.add(line("M-60 -12 q12 -5 24 0 M20 20 q14 -5 28 0 M40 -22 q10 -4 20 0", "#fff", 2.5, .15 if p.ruined else .7))
    for x, y in sorted(shore[::3] if p.ruined else shore, key=lambda point: point[1]):
        p.solid(circle(x, y, p.random.uniform(10, 14), p.random.uniform(7, 9)), p.random.choice(("stone", "stone", "rock")), 3, .4, 0)
    reeds(p, 92, -18)
    reeds(p, -92, -10)
    if p.ruined:
        return
    for x, y in ((-46, 12), (-16, -16), (62, 6)):
        p.solid(f"M{x} {y} l14 -4 a15 8 0 1 0 0 7Z", "green", 2.5, 0, 0)
        bloom(p, x - 4, y - 4, "blossom", 3.6)
    body(p, "M4 2 q4 12 18 10 q12 -2 12 -16 q-8 6 -18 2Z", "grey")  # a duck
    body(p, circle(8, -6, 6.5), "grey", 0)
    p.add(flat("M2 -8 l-8 3 l8 2Z", "#f7a12a"), oval(6, -8, 1.2, 1.2, "#12152a"))


def dock(p):
    p.add(oval(10, 34, 112, 14, "#134a86", .3))
    for x in (-40, 30, 96):
        beam(p, f"M{x} -14 V-46", 9)
    for i in range(13):
        if not p.ruined or i in (0, 1, 2, 4, 5, 9):
            with placed(p, -104 + i * 17, 0, p.random.uniform(-14, 14) if p.ruined else 0):
                p.solid(polygon([(-6, -24), (10, -24), (7, 22), (-9, 22)], 2), "wood", 3, .3, 0)
    for x in (-46, 24, 92):
        p.add(line(circle(x, 42, 12, 4), "#fff", 1.6, .6))
        beam(p, f"M{x} 40 V2", 10)
        p.add(line(f"M{x - 6} 10 h12", "#f0cf82", 4))
    if not p.ruined:
        barrel(p, 66, -2)


def boat(p):
    p.add(oval(0, 4, 62, 10, "#134a86", .3))
    with placed(p, 0, 0, 14 if p.ruined else 0):
        beam(p, f"M0 -16 V{-56 if p.ruined else -126}", 4, "wood")
        if not p.ruined:
            body(p, "M5 -120 Q48 -80 52 -34 H5Z", "cream", .1)
            body(p, "M-5 -108 Q-34 -70 -44 -34 H-5Z", "red", .1)
        body(p, "M-60 -26 Q0 -16 62 -28 Q52 4 28 4 H-30 Q-52 2 -60 -26Z", "wood")
        p.add(line("M-54 -17 Q0 -8 56 -19", "#2f9be8", 4))


def garden(p):
    p.shadow(4, -8, 132, 22, .25)
    for x in range(-104, 112, 16):
        if not p.ruined or p.random.random() < .45:
            with placed(p, x, -78, p.random.uniform(-20, 20) if p.ruined else 0):
                p.solid(polygon([(-5, 0), (-5, -28), (0, -35), (5, -28), (5, 0)]), "cream", 3, .3, 0)
    body(p, polygon([(-112, -82), (112, -82), (128, 0), (-128, 0)], 8), "earth")
    for row, y in enumerate((-62, -38, -13)):
        half = 96 + row * 6
        p.add(line(f"M{-half} {y + 3} H{half}", "#4a2810", 13, .55))
        for i in range(0 if p.ruined else 8):
            x = -half + 8 + i * (2 * half - 16) / 7
            if row == 0:
                crown(p, x, y - 10, 13, 16, "foliage")
                bloom(p, x - 3, y - 17, "red" if i % 2 else "yellow", 4)
            elif row == 1:
                p.solid(circle(x, y - 3, 10, 9), "green", 3, .3, 0)
                p.add(line(f"M{n(x - 5)} {y - 7} q5 8 10 0", "#e9ffb0", 1.6))
            else:
                p.solid(circle(x, y - 2, 11, 8.5), "amber", 3, .3, 0)
                p.add(line(f"M{n(x - 4)} {y - 9} q-3 7 0 14 M{n(x + 4)} {y - 9} q3 7 0 14", "#cf6a1c", 1.3), line(f"M{n(x)} {y - 10} l2 -4", "#23762c", 3))
    for x in (-104, 108) if not p.ruined else ():
        beam(p, f"M{x} -72 V-124", 2, "green")
        bloom(p, x, -128, "yellow", 8)
        p.add(oval(x, -128, 5.5, 5.5, "#6e3c1b"))


def bush(hue):
    def draw(p):
        if p.ruined:
            return thorns(p, 0, 0, 40, 36)
        p.shadow(5, 0, 44, 9, .3)
        crown(p, 18, -18, 26, 21, "green", hue)
        crown(p, -10, -24, 32, 27, "green", hue)
    return draw
