"""The village's houses. Each is drawn whole or, if the picture is `ruined`, in ruins."""

import math

from chips import line
from item_parts import placed
from parts import beam, bloom, body, crown, dead_tree, flat, masonry, mix, oval, through, trunk
from svg import HUES, box, circle, n, polygon


def roof(p, corners, hue, rows=6, columns=8):
    """Tiles on a slope, whose corners go clockwise from the upper left one."""
    def at(u, v):
        a, b, c, d = corners
        return tuple((a[k] * (1 - u) + b[k] * u) * (1 - v) + (d[k] * (1 - u) + c[k] * u) * v for k in (0, 1))

    light, middle, dark, edge = HUES[hue]
    slope = polygon(corners, 4)
    p.add(flat(slope, "#241a20" if p.ruined else dark, edge=edge, width=5), f'<g clip-path="{p.clip(slope)}">')
    for i in range(1, 6) if p.ruined else ():
        beam(p, through([at(i / 6, 0), at(i / 6, 1)]), 4, "wood")
    for row in reversed(range(rows)):
        for column in range(-1, columns):
            u, v, du, dv = (column + row % 2 / 2) / columns, row / rows, 1 / columns, 1 / rows
            if p.ruined and math.hypot(u - .5, (v - .3) * .9) < p.random.uniform(.3, .46):
                continue
            tone = mix(middle, light, max(0, .55 - v * .4 - u * .25 + p.random.uniform(-.08, .14)))
            tile = polygon([at(u, v - dv * .3), at(u + du, v - dv * .3), at(u + du, v + dv), at(u, v + dv)], [0, 0, 8, 8])
            p.add(flat(tile, tone, edge=dark, width=1.6))
    p.add("</g>")
    beam(p, through([at(0, 0), at(.35 if p.ruined else 1, 0)]), 6, hue)


def window(p, x, y, shutters=None, flowers=None):
    for side in (-1, 1) if shutters else ():
        with placed(p, x + side * 18, y, 24 if p.ruined and side > 0 else 0):
            p.solid(box(-5, -15, 10, 30, 2), shutters, 3.5, .2, 0)
    p.solid(box(x - 11, y - 14, 22, 28, 4), "dark" if p.ruined else "yellow", 0, .1, 0)
    p.add(line(box(x - 11, y - 14, 22, 28, 4), "#4a2810", 3))
    if p.ruined:
        return beam(p, f"M{x - 15} {y - 8} l30 12 M{x - 14} {y + 9} l28 -14", 4, "wood")
    p.add(line(f"M{x} {y - 13} v26 M{x - 10} {y - 1} h20", "#6e3c1b", 2))
    if flowers:
        p.add(line(f"M{x - 14} {y + 14} h28", "#2f7d32", 9))
        p.solid(box(x - 17, y + 16, 34, 8, 2), "wood", 3.5, .3, 0)
        for dx in (-11, 0, 11):
            bloom(p, x + dx, y + 12, flowers, 2.8)


def door(p, x, hue):
    arch = f"M{x - 17} -3 V-42 A17 17 0 0 1 {x + 17} -42 V-3Z"
    p.add(line(arch, "#3b4250", 11), line(arch, "#c9ced4", 7))
    body(p, arch, "dark" if p.ruined else hue)
    if not p.ruined:
        p.add(line(f"M{x - 6} -55 V-5 M{x + 6} -55 V-5", HUES[hue][3], 1.5, .5), oval(x + 10, -27, 2.6, 2.6, "#ffd54a"))
    body(p, box(x - 25, -4, 50, 9, 3), "stone")


def wall(p, corners, shade=0):
    path = through(corners, True)
    p.add(flat(path, p.linear("#e9d2a4", "#fff6e0", "#f4e3c0"), edge="#4a2810", width=4.5), flat(path, "#5a3a4a", shade))
    if p.ruined:
        (left, bottom), right = corners[0], corners[-1][0]
        for _ in range(3):
            x, y = p.random.uniform(left + 16, right - 16), bottom - p.random.uniform(30, 80)
            p.add(flat(circle(x, y, 14, 9), "#a5705a", .8), line(f"M{n(x)} {n(y)} l8 12 l-6 7 l7 11", "#33221a", 1.8))


def chimney(p, x, top, height):
    top += 18 if p.ruined else 0
    masonry(p, box(x - 13, top, 26, height, 2), x - 13, top, x + 13, top + height, "rock", (7, 5))
    if not p.ruined:
        body(p, box(x - 17, top - 6, 34, 9, 3), "rock")


def barrel(p, x, y):
    body(p, f"M{x - 12} {y} Q{x - 18} {y - 17} {x - 12} {y - 34} H{x + 12} Q{x + 18} {y - 17} {x + 12} {y} Q{x} {y + 4} {x - 12} {y}Z", "wood")
    p.add(line(f"M{x - 14} {y - 9} q14 4 28 0 M{x - 14} {y - 25} q14 4 28 0", "#3b4250", 2.5), flat(circle(x, y - 34, 12, 4), "#dca05c", edge="#4a2810"))


def sack(p, x, y):
    body(p, f"M{x - 13} {y} Q{x - 18} {y - 20} {x - 5} {y - 27} l-3 -8 h16 l-3 8 Q{x + 18} {y - 20} {x + 13} {y} Q{x} {y + 4} {x - 13} {y}Z", "sand")
    p.add(line(f"M{x - 6} {y - 27} h12", "#8a622a", 3))


def millers_house(p):
    p.shadow(18, -2, 140, 18, .35, 5)
    wall(p, [(5, 0), (5, -98), (118, -110), (118, -16)], .22)
    wall(p, [(-112, 0), (-112, -98), (-54, -168), (5, -98), (5, 0)])
    masonry(p, "M-114 1 V-19 H5 L120 -34 V-15 L5 1Z", -114, -35, 120, 2, "stone", (10, 5))
    beam(p, "M-110 -20 V-96 H3 V-20 M116 -36 V-104 M-110 -70 l22 -26 M3 -70 l-22 -26", 5)
    door(p, -54, "wood")
    p.solid(circle(-54, -122, 12), "dark" if p.ruined else "yellow", 6, .1, 0)
    p.add(line("M-54 -133 v22 M-65 -122 h22", "#6e3c1b", 2))
    with placed(p, 5, 0):
        p.add('<g transform="skewY(-7)">')
        window(p, 32, -56, flowers="red")
        window(p, 80, -56, flowers="cream")
        p.add("</g>")
    roof(p, [(-54, -178), (72, -190), (136, -104), (14, -88)], "tile")
    beam(p, "M-124 -88 L-54 -176 L14 -88", 8, "wood")
    chimney(p, 52, -214, 48)
    sack(p, -104, 10)
    sack(p, -124, 4)


def weavers_house(p):
    p.shadow(14, -2, 136, 18, .35, 5)
    wall(p, [(-108, 0), (-108, -100), (108, -100), (108, 0)])
    masonry(p, box(-110, -20, 220, 21), -110, -20, 110, 2, "stone", (10, 5))
    beam(p, "M-106 -22 V-98 M106 -22 V-98 M-14 -22 V-98", 5)
    chimney(p, -66, -208, 50)
    roof(p, [(-92, -176), (92, -176), (126, -92), (-126, -92)], "blue", 6, 12)
    wall(p, [(4, -98), (4, -140), (46, -184), (88, -140), (88, -98)])
    beam(p, "M4 -98 H88", 5)
    window(p, 46, -132, "blue")
    beam(p, "M-6 -132 L46 -190 L98 -132" if not p.ruined else "M-6 -132 L46 -190 l16 18", 9, "blue")
    door(p, -60, "red")
    window(p, 46, -58, "blue", "pink")
    if not p.ruined:  # dyed cloth hangs out to dry
        beam(p, "M108 -78 H150 V2", 4, "wood")
        for x, hue in ((114, "pink"), (131, "teal")):
            p.solid(f"M{x} -80 h14 v42 l-7 -5 l-7 5Z", hue, 3.5, .3, 0)


def shop(p):
    p.shadow(14, -2, 146, 18, .35, 5)
    wall(p, [(-116, 0), (-116, -122), (116, -122), (116, 0)])
    masonry(p, box(-118, -20, 236, 21), -118, -20, 118, 2, "rock", (10, 5))
    beam(p, "M-114 -22 V-118 M114 -22 V-118 M42 -22 V-118", 5)
    roof(p, [(-100, -184), (100, -184), (132, -118), (-132, -118)], "teal", 5, 12)
    door(p, 78, "green")
    body(p, box(-100, -88, 130, 54, 3), "dark")
    for i, hue in enumerate(("red", "yellow", "purple", "green", "blue", "pink") if not p.ruined else ()):
        p.solid(box(-92 + i * 20, -66, 11, 16, 4), hue, 2.5, .2, 0)
    body(p, box(-108, -34, 146, 36, 3), "wood")
    for x, hue in ((-82, "red"), (-35, "green"), (12, "amber")):
        for dx, dy in ((-12, -36), (0, -37), (12, -36), (-6, -44), (6, -44)) if not p.ruined else ():
            p.solid(circle(x + dx, dy, 6.5), hue, 2.5, .2, 0)
        body(p, box(x - 20, -33, 40, 17, 2), "sand")
    for i in (0, 1, 4, 7) if p.ruined else range(8):
        x = -120 + i * 21
        p.solid(f"M{n(x + 10 - i * 2.5)} -116 h18.5 L{x + 21} -80 a10.5 9 0 0 1 -21 0Z", "cream" if i % 2 else "red", 3, .15, 0)
    with placed(p, 0, -152, 16 if p.ruined else 0):
        body(p, box(-40, -18, 80, 36, 10), "wood")
        for x, r in ((-20, 7), (20, 7), (0, 12)):
            p.solid(circle(x, 0, r), "gold", 3, .2, 0)
    barrel(p, 130, 8)
    sack(p, -128, 8)


def mill(p):
    p.shadow(14, 0, 80, 15, .35, 5)
    tower = "M-58 0 L-38 -160 H38 L58 0 Q0 14 -58 0Z"
    masonry(p, tower, -60, -160, 60, 12, "marble", (11, 7))
    door(p, 0, "wood")
    window(p, 0, -112)
    beam(p, "M-60 -74 Q0 -62 60 -74", 6, "wood")
    dome = "M-48 -156 C-46 -200 -14 -214 0 -222 C14 -214 46 -200 48 -156 Q0 -144 -48 -156Z"
    body(p, dome, "tile")
    p.add(line("M-42 -176 Q0 -166 42 -176 M-30 -196 Q0 -188 30 -196", "#a82c24", 2))


def sails(p):
    for turn in range(0, 360, 90):
        with placed(p, 0, 0, turn):
            p.solid("M3 -24 H28 L33 -114 H3Z", "cream", 4, .1, 0)
            p.add(line("M16 -24 L18 -114 M3 -42 H29 M3 -60 H30 M3 -78 H31 M3 -96 H32", "#b98443", 1.8))
            beam(p, "M0 0 V-118", 4.5, "wood")
    body(p, circle(0, 0, 10), "gold")


def treehouse(p):
    if p.ruined:
        dead_tree(p, 1.75)
        return beam(p, "M-58 -96 L46 -112 M30 -110 l22 44 M-40 -98 l-4 40", 7, "wood")
    p.shadow(14, 2, 104, 18, .32, 5)
    trunk(p, 46, 130)
    crown(p, -52, -196, 72, 60)
    crown(p, 56, -190, 70, 58)
    crown(p, 0, -232, 84, 58)
    beam(p, "M-12 -66 L-54 -104 M12 -66 L56 -104", 7)
    body(p, box(-46, -172, 92, 66, 2), "wood")
    p.add(line("M-45 -156 h90 M-45 -140 h90 M-45 -124 h90", "#4a2810", 1.5, .45))
    window(p, 20, -142)
    body(p, "M-32 -108 V-144 a12 12 0 0 1 24 0 V-108Z", "dark")
    roof(p, [(-36, -208), (36, -208), (62, -166), (-62, -166)], "tile", 3, 7)
    beam(p, "M-68 -104 H72", 8, "wood")
    beam(p, "M4 -122 H70 M70 -122 v16 M48 -122 v16 M26 -122 v16 M4 -122 v16", 2.5, "sand")
    beam(p, "M-38 -102 L-52 4 M-18 -102 L-32 6" + "".join(f" M{n(-40 - i * 2.2)} {-86 + i * 17} h20" for i in range(6)), 2.5, "sand")
    p.add(line("M48 -100 V-28 M68 -100 V-28", "#6d573f", 2))
    beam(p, "M44 -26 h28", 4, "red")


def amphitheatre(p):
    p.shadow(10, -6, 156, 26, .33, 5)
    for i in range(4):  # the tiers, from the highest
        rx, ry, y = 146 - i * 19, 74 - i * 10, -72 + i * 13
        tier = f"M{-rx} {y} A{rx} {ry} 0 0 1 {rx} {y} V-14 H{-rx}Z"
        p.add(flat(tier, "#fbf3e2", edge="#5f5344", width=3),
              flat(f"M{13 - rx} {y} A{rx - 13} {ry - 10} 0 0 1 {rx - 13} {y} V-14 H{13 - rx}Z", "#b7a994"))
    for side in (-1, 1):
        end = through([(side * 148, -4), (side * 148, -72), (side * 128, -72), (side * 128, -58), (side * 109, -58), (side * 109, -45), (side * 90, -45), (side * 90, -32), (side * 72, -32), (side * 72, -4)], True)
        masonry(p, end, -150, -74, 150, 0, "marble", (10, 6))
    body(p, "M-84 -28 V-10 A84 28 0 0 0 84 -10 V-28Z", "bark")
    body(p, circle(0, -28, 84, 28), "wood", .1)
    p.add(f'<g clip-path="{p.clip(circle(0, -28, 84, 28))}">', line("".join(f"M{x} -60 V4" for x in range(-70, 80, 20)), "#6e3c1b", 1.4, .6), "</g>")
    for side in (-1, 1):
        x = side * 76
        if not p.ruined:
            body(p, f"M{x} -150 H{side * 8} Q{side * 22} -104 {side * 64} -82 L{side * 58} -30 H{x}Z", "red")
            p.add(line(f"M{side * 30} -146 Q{side * 42} -108 {side * 68} -84 M{side * 54} -146 Q{side * 58} -110 {side * 70} -86", "#6d0c22", 1.6, .5), line(f"M{side * 62} -82 H{x}", "#ffc62e", 4))
        body(p, box(x - 7, -156, 14, 134, 2), "marble")
        body(p, box(x - 11, -28, 22, 9, 2), "marble")
    body(p, polygon([(-94, -150), (-94, -163), (0, -194), (94, -163), (94, -150)], 3), "marble")
    p.solid(circle(0, -170, 10), "gold", 3.5, .2, 0)
