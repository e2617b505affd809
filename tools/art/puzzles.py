"""Writes the puzzles' boards, pieces and instructions to content/art/puzzles."""

import random

import buildings
import puzzle_pieces as piece
import puzzle_scenes
from chips import DETAILS, SHAPES, line, stalk
from decor import blades, flower, mushroom, stone
from item_parts import flame, pearl, placed, rod
from obstacles import fir, flags, tree, wall, wheel
from puzzle_scenes import fill, hills, sky, waves
from svg import Picture, box, circle, polygon

W, H = 1360, 770  # the inside of the host's frame


def sprite(width, height, draw_it, *values, **usage):
    p = Picture(width, height, 2, **{"scale": 1.6, **usage})
    with placed(p, width, height):
        draw_it(p, *values)
    return p


def board(draw_it, width=W, height=H):
    """A painted ground with round corners, which looks sunk into its frame."""
    p = Picture(width, height)
    shape = box(0, 0, width, height, 36)
    p.add(f'<g clip-path="{p.clip(shape)}">')
    draw_it(p)
    p.add(f'<g filter="{p.blur(9)}">{line(shape, "#2a1408", 22, .55)}</g>', "</g>", line(box(2, 2, width - 4, height - 4, 35), "#4a2810", 4))
    return p


def meadow(p, width, height, seed):
    fill(p, 0, 0, width, height, "#9bd45c", "#5aa338")
    r = random.Random(seed)
    for _ in range(width * height // 9000):
        p.add(line(f"M{r.randint(0, width)} {r.randint(0, height)} l-5 -11 m5 11 l2 -14 m-2 14 l8 -9", "#3f8a2b", 3, .45))


def blossoms(p, places):
    for i, (x, y) in enumerate(places):
        with placed(p, x, y, size=.5):
            blades(p, 0, 26, .8)
            flower(p, 0, -10, 15, ("pink", "cream", "blue")[i % 3])


# ---- Boards

def watermill(p):
    meadow(p, W, H, 1)
    brook = "M1130 330 C1120 520 1180 600 1140 800"
    p.add(line(brook, "#c99a4a", 176), line(brook, "#134a86", 150), line(brook, "#4fb6e8", 140))
    waves(p, 1080, 560, 80, 200, 7)
    tree(p, 1320, 170, 1)
    fir(p, 1090, 170, .8)
    wall(p, 1090, 250, 244, 250, "cream", False)
    p.solid(polygon([(1212, 110), (1350, 266), (1074, 266)], 10), "red", 9)
    p.gloss(polygon([(1210, 132), (1216, 250), (1100, 250)], 6), .4)
    with placed(p, 1215, 205, size=1.5):
        buildings.window(p, 0, 0)
    p.solid("M1272 500 V410 a28 28 0 0 1 56 0 V500Z", "wood", 8)
    p.solid(box(1050, 316, 110, 26, 6), "wood", 7)
    blossoms(p, ((1290, 600), (1320, 700), (1255, 730), (40, 50), (34, 720)))
    stone(p, 1262, 650, 24)


def chest(p):
    for row in range(7):
        p.solid(box(-20, row * 112 - 6, W + 40, 108, 4), "bark" if row % 2 else "earth", 6, .4, .3, 3)
        p.add(line(f"M{row * 190 % 500} {row * 112 + 40} q160 -16 330 4 t420 -4", "#331b08", 3, .3))
    for x in (14, W - 84):
        p.solid(box(x, -20, 70, H + 40, 4), "gold", 7, .3)
        for y in range(60, H, 130):
            pearl(p, x + 35, y, 11, "gold")
    p.solid(box(506, 12, 736, H - 24, 40), "silver", 9, .5)
    p.solid(box(524, 24, 700, H - 48, 26), "dark", 6, .4, 0)
    for x in range(5):
        for y in range(7):
            p.add(f'<path d="{box(536 + x * 100, 35 + y * 100, 90, 90, 18)}" fill="#0c0e1e" fill-opacity=".45"/>')
    p.solid(box(1046, 24, 178, H - 48, 22), "silver", 6, .5, .4, 3)  # the tumblers' housing
    for y in range(7):
        p.add(f'<path d="{box(1036, 46 + y * 100, 170, 68, 22)}" fill="{p.linear("#12152a", "#2c3350")}"/>')
    p.solid(box(160, 130, 280, 510, 130), "silver", 9, .5)
    p.add(line("M300 355 v60 M270 385 h60", "#3a4658", 16))


def cave(p):
    fill(p, 0, 0, W, H, "#2e2a55", "#171430")
    r = random.Random(4)
    for _ in range(60):
        x, y, s = r.randint(0, W), r.randint(0, H), r.randint(40, 110)
        p.add(f'<path d="{polygon([(x - s, y), (x - s * .5, y - s * .6), (x + s * .6, y - s * .5), (x + s, y + s * .1), (x, y + s * .5)], 16)}" '
              f'fill="{r.choice(("#4a4480", "#0e0c22"))}" fill-opacity=".2"/>')
    for x, side in ((0, 1), (W, -1)):  # the cave goes on behind pillars
        for reach, colour in ((330, "#3c3870"), (190, "#2a2654"), (80, "#161230")):
            a, b, c = (x + side * reach * part for part in (1.3, .55, 1.15))
            p.add(f'<path d="M{x - side * 20} -20 H{a:g} C{b:g} 200 {b:g} 480 {c:g} {H + 20} H{x - side * 20}Z" fill="{colour}" fill-opacity=".75" filter="{p.blur(4)}"/>')
    p.add(f'<ellipse cx="660" cy="0" rx="260" ry="210" fill="{p.glow("#ffe9a8", .3, .8)}"/>')
    for x in range(10, W, 62):
        if abs(x - 660) > 70:
            p.solid(polygon([(x - 42, -14), (x + 42, -14), (x + r.randint(-8, 8), r.randint(50, 125))], 9), "black", 6, .4, .4, 3)
    for x in range(0, W + 60, 85):
        stone(p, x, H + r.randint(-6, 12), r.randint(45, 80), "black")
    for x, size in ((70, .6), (120, .4), (430, .4), (980, .45), (1280, .6)):
        p.add(f'<circle cx="{x}" cy="{H - 66}" r="70" fill="{p.glow("#2fc6b2", .4, .45)}"/>')
        mushroom(p, x, H - 36, size, "teal")


def river(p):
    fill(p, 0, 0, W, H, "#58b9e6", "#2a7cc8")
    waves(p, 60, 20, W - 160, H - 40, 46, .25)
    for x, side in ((0, 1), (W, -1)):
        shore = f"M{x - side * 40} -20 H{x + side * 50} " + " ".join(f"q{side * (22 if i % 2 else -18)} 70 0 140" for i in range(6)) + f" H{x - side * 40}Z"
        p.add(line(shore, "#dff7ff", 44, .5), line(shore, "#f0cf82", 26))
        p.solid(shore, "grass", 5, .2, .3)
        for y in (130, 400, 690):
            blades(p, x + side * 26, y, .6)
        stone(p, x + side * 30, 250 + side * 30, 24)
        blossoms(p, ((x + side * 24, 540),))


def gorge(p):
    fill(p, 0, 0, W, H, "#3f9fd8", "#17508f")
    waves(p, 80, 10, W - 200, H - 20, 60, .3)
    for x, y, s in ((330, 70, 34), (900, 700, 44), (1040, 90, 26), (480, 720, 26)):
        p.add(f'<ellipse cx="{x}" cy="{y + 6}" rx="{s * 1.5}" ry="{s * .6}" fill="#fff" fill-opacity=".5"/>')
        stone(p, x, y, s)
    for x, side in ((0, 1), (W, -1)):
        for y in range(20, H + 60, 70):
            stone(p, x + side * (26 + y % 3 * 14), y, 62, "rock")
        p.solid(box(x - 46, -20, 92, H + 40, 10), "grass", 6, .2)
        tree(p, x + side * 40, 150, .75)
        fir(p, x + side * 44, 770, .75)
    for y in (250, 385, 520):
        rod(p, f"M20 {y} H{W - 20}", "bark", 9, 5)
    for y in (194, 576):
        rod(p, f"M30 {y} H{W - 30}", "sand", 11, 6)
        for x in range(36, W, 161):
            with placed(p, x, y, size=.42):
                piece.post(p)


def castle(p):
    sky(p, W, H)
    hills(p, W, H, 560)
    for x in (28, 546):
        wall(p, x, 110, 54, 660, "stone", False)
        p.solid(polygon([(x + 27, 24), (x + 72, 120), (x - 18, 120)], 6), "red", 7)
    wall(p, 70, 96, 488, 680)
    with placed(p, 314, 70, size=.8):
        flags(p, 0, 0, "yellow")
    p.solid(box(612, 44, 734, 696, 22), "wood", 7, .4)
    p.solid(box(626, 58, 706, 552, 12), "bark", 4, .3, 0)
    for y in range(150, 600, 92):
        p.add(line(f"M630 {y} H1328", "#331b08", 4, .45), line(f"M630 {y + 4} H1328", "#dca05c", 2, .25))
    p.solid(box(626, 620, 706, 106, 14), "cream", 4, .1)


def gate(p):
    wall(p, -10, -10, W + 20, H + 20, "stone", False)
    p.add(f'<rect width="{W}" height="{H}" fill="#232842" fill-opacity=".42"/>')
    p.solid("M268 790 V120 Q268 -30 450 -30 H910 Q1092 -30 1092 120 V790Z", "rock", 10, .4)
    p.solid("M296 790 V124 Q296 4 450 4 H910 Q1064 4 1064 124 V790Z", "dark", 8, .3, .2)
    for x in (134, W - 134):
        p.add(f'<circle cx="{x}" cy="230" r="230" fill="{p.glow("#ffb52e", .3, .55)}"/>')
        p.solid(polygon([(x - 26, 262), (x + 26, 262), (x + 9, 370), (x - 9, 370)], 5), "wood", 7)
        flame(p, x, 256, 1.1)
        p.solid(polygon([(x - 66, 430), (x + 66, 430), (x + 66, 690), (x, 640), (x - 66, 690)], 5), "red", 7)
        rod(p, f"M{x - 82} 430 H{x + 82}", "gold", 12, 6)
        p.glint(x, 530, 44, .85)


def easel():
    p = Picture(980, 900)
    for x in (190, 790):
        p.solid(box(x - 22, 8, 44, 884, 10), "bark", 7)
    p.solid(box(12, 46, 956, 800, 30), "wood", 9, .4)
    p.solid(box(36, 70, 908, 752, 14), "cream", 5, .08, .3)
    for x, y, hue in ((84, 770, "red"), (76, 700, "yellow"), (896, 770, "blue"), (904, 706, "green")):
        p.solid(f"M{x - 22} {y} c-8 -26 22 -30 30 -18 c22 0 22 26 6 32 c-8 16 -40 8 -36 -14Z", hue, 3, .2)
    return p


def garden(p):
    meadow(p, 984, 740, 2)
    blossoms(p, ((26, 40), (22, 380), (30, 700), (958, 150), (962, 430), (950, 706), (250, 24), (740, 22)))


def plank_sheet():
    p = Picture(17 * 76, 5 * 76, 2, grid=76)
    for i in range(17 * 5):
        with placed(p, 76 + i % 17 * 152, 76 + i // 17 * 152):
            piece.plank(p, i * i)
    return p


def beam(p):
    p.add(f'<rect x="-16" y="-40" width="32" height="80" fill="{p.linear(("#ffc62e", 0), ("#ffc62e", .35), "#fffbe0", ("#ffc62e", .35), ("#ffc62e", 0))}"/>',
          '<rect x="-16" y="-6" width="32" height="12" fill="#fff"/>')


# ---- The instructions: before, an arrow, and after

def put(p, x, y, size, draw_it, *values, turn=0):
    with placed(p, x, y, turn, size):
        draw_it(p, *values)


def help_water(p, solved):
    """The two lit tiles change places."""
    upper, lower = ("straight", "wide") if solved else ("wide", "straight")
    for x, y, shape, turn in ((-75, 65, "", 0), (-150, -65, "end", 0), (150, -65, "end", 180), (0, -65, upper, 0), (75, 65, lower, 0)):
        put(p, x, y, .5, piece.hex_tile, shape == "end")
        if shape:
            put(p, x, y, .5, piece.hex_pipe, "blue", shape, turn=turn)
        if solved and y < 0:
            put(p, x, y, .5, piece.hex_water, shape, turn=turn)
    for x, y in () if solved else ((0, -65), (75, 65)):
        put(p, x, y, .5, piece.edge_light, piece.hexagon(160))


def help_lock(p, solved):
    for i, colour in enumerate((2, 1, 0, 0, 1)):
        if i < 3 or not solved:
            put(p, i % 3 * 124 - 170, i // 3 * 124 - 62, .8, piece.lock_piece, colour)
        if i >= 3 and not solved:
            put(p, i % 3 * 124 - 170, 62, .8, piece.edge_light, box(-74, -74, 148, 148, 30))
    put(p, 196 if solved else 150, 62, .7, piece.tumbler)
    if solved:
        p.glint(80, 62, 50)


def help_cave(p, solved):
    way = "M-130 -190 V60" + (" H130" if solved else " H-240")
    p.add(line(way, "#ffc62e", 26, .4), line(way, "#fffbe0", 10))
    put(p, -130, 60, .9, piece.mirror, True, turn=0 if solved else -90)
    put(p, 140, 60, .9, piece.crystal, solved)


def help_river(p, solved):
    for x in (-60, 60):
        put(p, x, 70, 1, piece.lily)
    with placed(p, -190, 70, 0 if solved else -30):
        put(p, 190, 0, 1, piece.rope, 380)
        piece.post(p)
        put(p, 380, 0, .9, piece.float_)
    for x in (-60, 60) if solved else ():
        put(p, x, 70, 1, piece.lily, True)


def chip(p, colour):
    hue, shape = SHAPES[colour]
    with placed(p, -76, -76):
        p.solid(shape, hue, 10)
        DETAILS[colour](p, 1)
        if hue == "red":
            stalk(p, 1)


def help_bridge(p, solved):
    for i, colour in enumerate((1, 3, 1, 1, 5, 1)):
        x, y = i % 3 * 134 - 134, i // 3 * 134 - 67
        if solved:
            put(p, x, y, .88, piece.plank, i)
        else:
            put(p, x, y, .8, chip, colour)
    if not solved:
        piece.edge_light(p, box(-200, -134, 400, 268, 20))


def help_castle(p, solved):
    things = [(piece.crystal, .55), (piece.float_, .8)]
    for x, (draw_it, size) in zip((-105, 105), things if solved else things[::-1]):
        put(p, x, -70, .68, piece.room)
        put(p, x, -74, size, draw_it)
    p.solid(box(-150, 50, 300, 116, 20), "cream", 7, .1)
    for x, (draw_it, size) in zip((-90, 90), things):
        put(p, x, 110, size * .85, draw_it)
    put(p, 0, 108, .9, piece.relation, 0)
    if solved:
        p.add(line("M120 50 l22 24 l40 -50", "#124a20", 26), line("M120 50 l22 24 l40 -50", "#8fe04a", 15))


def help_paint(p, solved):
    one, three = "l12 -10 v48", "c22 -22 40 10 12 14 c32 2 14 40 -12 18"
    for y, (digits, row) in enumerate((((three,), "###"), ((one, one), "#.#"), ((one,), ".#."))):
        for i, digit in enumerate(digits[::-1]):
            p.add(line(f"M{-160 - i * 74} {y * 104 - 120} {digit}", "#8fe04a" if solved else "#fff", 9))
        for x, cell in enumerate(row):
            put(p, x * 104 - 50, y * 104 - 104, .84, piece.paint_cell)
            if solved and cell == "#":
                put(p, x * 104 - 50, y * 104 - 104, .84, piece.paint_mark, "#2f9be8")


def help_pipes(p, solved):
    for x, kind, turn in ((-152, "Start", -90), (0, "Line", 0 if solved else 90), (152, "End", -90)):
        if kind == "Line":
            piece.garden_slot(p)
        put(p, x, 0, 1, piece.garden_pipe, kind, turn=turn)
        if solved:
            put(p, x, 0, 1, piece.garden_water, kind, turn=turn)


def help_difference(p, second):
    p.add(f'<path d="{box(-210, -170, 420, 340, 20)}" fill="{p.linear("#8fd3f4", "#dff3d0", "#74bb3c")}"/>')
    tree(p, -80, 120, 1.4)
    flower(p, 130, 20, 18, "pink")
    if not second:
        mushroom(p, 110, 146, .9, "red")
    piece.edge_light(p, circle(110, 110, 56), width=8)


def explained(draw_it, ground, has_arrow=True):
    p = Picture(680, 220, 2)
    p.add(f'<path d="{box(5, 5, 1350, 430, 44)}" fill="{p.linear(*ground)}" stroke="#7d5a34" stroke-width="8"/>')
    put(p, 330, 220, 1.08, draw_it, False)
    put(p, 1030, 220, 1.08, draw_it, True)
    if has_arrow:
        put(p, 680, 220, 1.1, piece.arrow, "yellow")
    return p


GRASS, NIGHT, WATER = ("#9bd45c", "#5aa338"), ("#3d4660", "#1f2438"), ("#58b9e6", "#2a7cc8")


def pictures():
    """Yields every picture with its path."""
    for kind, draw_it, ground in (("MoveWater", help_water, GRASS), ("LockPicking", help_lock, NIGHT), ("LightCave", help_cave, NIGHT),
                                  ("WireRevude", help_river, WATER), ("BridgeBuilder", help_bridge, WATER), ("Castle", help_castle, WATER),
                                  ("Glyphs", help_paint, NIGHT), ("InvisiblePainting", help_paint, NIGHT), ("Pipes", help_pipes, GRASS)):
        yield f"help/{kind}", explained(draw_it, ground)
    yield "help/Difference", explained(help_difference, ("#a86a35", "#6e3c1b"), False)

    yield "move_water/back", board(watermill)
    yield "move_water/wheel", sprite(220, 220, wheel, 0, 0, 190)
    yield "move_water/hex", sprite(150, 174, piece.hex_tile)
    yield "move_water/hex_locked", sprite(150, 174, piece.hex_tile, True)
    yield "move_water/hex_bed", sprite(170, 194, piece.hex_bed)
    yield "move_water/highlight", sprite(170, 194, piece.edge_light, piece.hexagon(158))
    for shape in piece.HEX_SHAPES:
        yield f"move_water/water_{shape}", sprite(174, 174, piece.hex_water, shape)
        for hue in ("blue", "green", "purple", "red"):
            yield f"move_water/{hue}_{shape}", sprite(174, 174, piece.hex_pipe, hue, shape)

    yield "lockpicking/back", board(chest)
    yield "lockpicking/dial", sprite(184, 184, piece.dial)
    yield "lockpicking/spring", sprite(104, 48, piece.tumbler)
    yield "lockpicking/selector", sprite(100, 100, piece.edge_light, box(-76, -76, 152, 152, 32))
    for colour in range(3):
        yield f"lockpicking/piece_{colour}", sprite(80, 80, piece.lock_piece, colour)

    yield "light_cave/back", board(cave)
    yield "light_cave/beam", sprite(16, 40, beam, border="4 0 4 0")
    for name, size, draw_it in (("mirror", 100, piece.mirror), ("crystal", 150, piece.crystal)):
        yield f"light_cave/{name}", sprite(size, size, draw_it)
        yield f"light_cave/{name}_lit", sprite(size, size, draw_it, True)

    yield "wire/back", board(river)
    yield "wire/aim", sprite(52, 52, piece.lily)
    yield "wire/aim_lit", sprite(80, 80, piece.lily, True)
    yield "wire/joint", sprite(66, 66, piece.float_)
    yield "wire/post", sprite(44, 44, piece.post)
    yield "wire/rope", sprite(80, 12, piece.rope, 160)

    yield "bridge_builder/back", board(gorge)
    yield "bridge_builder/planks", plank_sheet()
    yield "bridge_builder/net", sprite(80, 80, piece.edge_light, box(-60, -60, 120, 120, 20), border="30 30 30 30")

    yield "castle/back", board(castle)
    yield "castle/room", sprite(150, 124, piece.room)
    for kind in range(9):
        yield f"castle/symbol_{kind}", sprite(48, 48, piece.relation, kind)

    yield "nonogram/gate", board(gate)
    yield "nonogram/easel", easel()
    yield "nonogram/cell", sprite(60, 60, piece.paint_cell)
    yield "nonogram/mark", sprite(60, 60, piece.paint_mark)

    yield "pipes/back", board(garden, 984, 740)
    yield "pipes/slot", sprite(76, 76, piece.garden_slot, scale=2)
    for kind in piece.GARDEN_PIPES:
        yield f"pipes/{kind}", sprite(76, 76, piece.garden_pipe, kind, scale=2)
        yield f"pipes/{kind}_water", sprite(76, 76, piece.garden_water, kind, scale=2)

    for name, draw_it in puzzle_scenes.SCENES.items():
        yield f"difference/{name}", board(draw_it, puzzle_scenes.W, puzzle_scenes.H)
    yield "difference/found", sprite(96, 96, puzzle_scenes.found_ring)
    for name, draw_it in puzzle_scenes.THINGS.items():
        yield f"difference/things/{name}", sprite(80, 80, draw_it)


def draw(art):
    for path, picture in pictures():
        picture.save(f"{art}/puzzles/{path}.svg")
