"""Writes the pictures of munch match, Bloomsday and poker solitaire to content/art."""

import random

import playing_cards as cards
from chips import line
from decor import blades, leaves_at, mushroom, stone
from item_food import fish, meat
from item_parts import mark, pearl, placed, rod, shine
from puzzle_pieces import edge_light
from puzzle_scenes import fill
from puzzles import blossoms, board, meadow, sprite
from svg import box, circle, polygon, ring_points


def flat(p, path, colour, opacity=1):
    p.add(f'<path d="{path}" fill="{colour}" fill-opacity="{opacity}"/>')


def drop_shadow(p, path, down=8, size=6, opacity=.45):
    p.add(f'<g transform="translate(0 {down})" filter="{p.blur(size)}"><path d="{path}" fill="#2a1408" fill-opacity="{opacity}"/></g>')


def planks(p, x, y, width, height, count, light, dark):
    """Upright boards with their grain."""
    r = random.Random(count)
    for i in range(count):
        left = x + width * i / count
        fill(p, left, y, width / count + 1, height, light, dark)
        flat(p, box(left, y, width / count, height), "#2a1408", round(r.uniform(0, .12), 2))
        for _ in range(4):
            p.add(line(f"M{left + r.uniform(.15, .85) * width / count:.0f} {y + r.uniform(0, height - 130):.0f} q5 60 0 120", "#4a2810", 2, .16))
        p.add(line(f"M{left:.0f} {y} v{height}", "#331b08", 3, .5))


def sign(p, x, y, width, height):
    """Parchment in a wooden frame."""
    drop_shadow(p, box(x, y, width, height, 24))
    p.solid(box(x, y, width, height, 24), "wood", 6, .35, .6, 3)
    inside = box(x + 12, y + 12, width - 24, height - 24, 16)
    p.add(f'<path d="{inside}" fill="{p.linear("#fff3d6", "#efd9a8")}" stroke="#4a2810" stroke-width="3"/>')


# ---- Munch match

def tavern(p):
    planks(p, 0, 0, 1276, 746, 14, "#8a552b", "#58300f")
    p.add(f'<ellipse cx="638" cy="150" rx="520" ry="330" fill="{p.glow("#ffd27a", .5, .6)}"/>')
    p.add(f'<path d="{box(388, -20, 500, 190, 10)}" fill="{p.linear("#2a1408", "#7a3a12")}"/>')
    table = box(384, 162, 508, 620, 22)
    drop_shadow(p, table, 0, 12, .7)
    p.add(f'<g clip-path="{p.clip(table)}">')
    planks(p, 384, 162, 508, 600, 5, "#efbd7a", "#d0914e")
    p.add("</g>", line(table, "#4a2810", 5), line("M406 168 H870", "#fff", 3, .4))
    sign(p, 24, 26, 336, 440)
    sign(p, 24, 484, 336, 238)
    sign(p, 916, 26, 336, 696)


def awning(p):
    for i in range(10):
        x = -540 + i * 108
        p.solid(f"M{x} -70 h108 V6 a54 44 0 0 1 -108 0Z", "cream" if i % 2 else "red", 7, .35, .3, 3)
    p.solid(box(-548, -60, 1096, 30, 10), "wood", 7, .4)


def order_slip(p):
    shape = box(-240, -92, 480, 184, 34)
    drop_shadow(p, shape)
    p.solid(shape, "gold", 8, .4, .7)
    p.add(f'<path d="{box(-224, -76, 448, 152, 24)}" fill="{p.linear("#fffaf0", "#f4e3c0")}" stroke="#6b3506" stroke-width="4"/>')
    p.add(line("M-20 0 H20 M0 -20 V20", "#7d5a34", 13))


def arm(p):
    rod(p, "M0 -150 V70", "fair", 66)
    p.solid(box(-54, -190, 108, 170, 16), "teal", 8, .3)
    p.solid(box(-60, -34, 120, 34, 14), "cream", 8, .3)


def thumb(p):
    p.solid("M-34 -44 C-20 -56 22 -56 34 -40 C36 -14 22 6 14 26 C6 46 -22 42 -22 20 C-22 0 -38 -16 -34 -44Z", "fair", 7, .25)
    flat(p, circle(-4, 20, 10, 12), "#fff", .6)


def plate(p):
    p.shadow(0, 10, 80, 76, .4, 4)
    p.solid(circle(0, 0, 82), "grey", 6, .12, .6, 3)
    p.add(line(circle(0, 0, 71), "#2f9be8", 4, .7), f'<path d="{circle(0, 1, 56)}" fill="{p.linear("#cfd6e4", "#ffffff")}"/>')


def napkin(p):
    with placed(p, 0, 0, 9):
        shape = box(-72, -72, 144, 144, 10)
        drop_shadow(p, shape, 5, 3)
        p.add(f'<path d="{shape}" fill="#fff6ee" stroke="#a31328" stroke-width="6"/>', f'<g clip-path="{p.clip(shape)}">')
        for at in range(-72, 72, 41):
            flat(p, box(at, -72, 21, 144), "#e8402f", .6)
            flat(p, box(-72, at, 144, 21), "#e8402f", .6)
        p.add("</g>")


def progress(p):
    p.solid(box(-256, -28, 512, 56, 28), "green", 0, .2, 0)
    shine(p, "M-230 -13 H230", 9, .5)


def cheese(p):
    p.shadow(96, 160, 74, 9)
    p.solid("M22 96 L116 38 C148 42 168 58 172 78 V130 L22 152Z", "yellow", 11, .45)
    flat(p, "M25 96 L116 41 C146 45 164 58 169 78Z", "#fff7b8", .85)
    mark(p, "M24 97 L170 79", "yellow", 4, .5)
    for x, y, r in ((54, 120, 11), (100, 112, 15), (146, 104, 9), (134, 126, 6)):
        p.add(f'<path d="{circle(x, y, r)}" fill="{p.linear("#a9560a", "#f0a21c")}"/>')
    flat(p, circle(118, 62, 14, 6), "#f2b632")


def centred(draw_it):
    """Centres a drawing of 192 units that starts at its corner."""
    def moved(p):
        with placed(p, -96, -96):
            draw_it(p)
    return moved


def munch():
    yield "back", board(tavern, 1276, 746)
    yield "awning", sprite(556, 64, awning)
    yield "order", sprite(260, 116, order_slip)
    yield "arm", sprite(70, 120, arm)
    yield "thumb", sprite(44, 60, thumb)
    yield "progress", sprite(256, 28, progress)
    yield "plate", sprite(96, 96, plate)
    yield "napkin", sprite(96, 96, napkin)
    yield "chain", sprite(108, 108, edge_light, circle(0, 0, 86), "#ffffff")
    yield "selection", sprite(112, 112, edge_light, box(-90, -90, 180, 180, 40))
    for kind, food in enumerate((meat, cheese, fish)):
        yield f"food_{kind}", sprite(96, 96, centred(food))


# ---- Bloomsday

def petals(p, path, count, hue, turn=0, size=1):
    for i in range(count):
        with placed(p, 0, -8, turn + 360 * i / count, size):
            p.solid(path, hue, 6 / size, .12, 0)


def foliage(p):
    p.shadow(0, 66, 50, 10, .35)
    leaves_at(p, 0, 70, 1.5)


def sunflower(p):
    foliage(p)
    petals(p, "M0 -22 C-20 -36 -14 -60 0 -74 C14 -60 20 -36 0 -22Z", 12, "yellow")
    p.solid(circle(0, -8, 29), "bark", 6)
    for x, y in ring_points(0, -8, (17, 8), 12):
        flat(p, circle(x, y, 3), "#dca05c")


def tulip(p):
    foliage(p)
    rod(p, "M0 30 V68", "green", 9, 7)
    p.solid("M0 -80 C34 -56 34 -10 0 20 C-34 -10 -34 -56 0 -80Z", "red", 8, .5)
    p.solid("M50 -66 C64 -10 48 42 0 42 C-24 10 4 -48 50 -66Z", "red", 8, .4)
    p.solid("M-50 -66 C-64 -10 -48 42 0 42 C30 10 -2 -48 -50 -66Z", "red", 8, .3)
    shine(p, "M-42 -44 C-46 -24 -44 -6 -36 8", 7)


def forget_me_not(p):
    foliage(p)
    petals(p, "M0 0 C-52 -30 -30 -70 0 -68 C30 -70 52 -30 0 0Z", 5, "blue")
    flat(p, polygon(ring_points(0, -8, (34, 16), 10)), "#fff", .9)
    pearl(p, 0, -8, 13, "yellow")


def daisy(p):
    foliage(p)
    petals(p, "M0 -10 C-24 -40 -20 -72 0 -72 C20 -72 24 -40 0 -10Z", 8, "grey", 22)
    petals(p, "M0 -10 C-12 -30 -8 -46 0 -46 C8 -46 12 -30 0 -10Z", 8, "pink", 22, .8)
    pearl(p, 0, -8, 16, "gold")


def iris(p):
    foliage(p)
    for turn, size in ((60, .8), (0, 1)):
        petals(p, "M0 0 C-44 -24 -26 -58 0 -78 C26 -58 44 -24 0 0Z", 3, "purple", turn, size)
    p.add(line("M0 -8 v-36 M0 -8 l31 18 M0 -8 l-31 18", "#ffe27a", 8))
    pearl(p, 0, -8, 10, "yellow")


FLOWERS = (sunflower, tulip, forget_me_not, daisy, iris)


def crate(p):
    p.shadow(0, 70, 76, 12)
    p.solid(box(-70, -70, 140, 140, 10), "bark", 9, .3)
    mark(p, "M-24 -60 V60 M24 -60 V60", "bark")
    rod(p, "M-52 52 L52 -52", "wood", 22, 7)
    for x, y, width, height in ((-72, -72, 26, 144), (46, -72, 26, 144), (-72, -72, 144, 26), (-72, 46, 144, 26)):
        p.solid(box(x, y, width, height, 5), "wood", 6, .3, .5, 2)
    for x, y in ring_points(0, 0, (83,), 4, 45):
        flat(p, circle(x, y, 5), "#3b4250")


def dirt(p):
    p.solid(polygon(ring_points(0, 0, (98, 80, 92, 78), 12, 45), 26), "earth", 5, .4, .3)
    for x, y, s in ((-54, 56, 11), (56, -46, 9), (58, 56, 8), (-56, -48, 7)):
        stone(p, x, y, s, "rock")


def lawn_plot(p):
    shape = box(-88, -88, 176, 176, 24)
    p.add(f'<path d="{shape}" fill="{p.linear("#c9ec8a", "#a3d462")}" stroke="#5c9c36" stroke-width="4"/>', line("M-66 -80 H66", "#fff", 4, .4))
    for x, y in ((-52, -36), (50, 60), (-40, 64)):
        p.add(line(f"M{x} {y} l-7 -13 m7 13 l2 -17 m-2 17 l10 -11", "#5c9c36", 4, .4))


def garden(p):
    meadow(p, 976, 746, 7)
    bed = box(30, 22, 680, 680, 30)
    drop_shadow(p, bed)
    p.solid(bed, "wood", 7, .4, .7, 4)
    p.add(f'<path d="{box(48, 40, 644, 644, 18)}" fill="#3f7a2b" stroke="#4a2810" stroke-width="4"/>')
    for x, y in ((41, 33), (699, 33), (41, 691), (699, 691)):
        pearl(p, x, y, 6, "gold")
    sign(p, 734, 70, 216, 100)
    p.add(f'<circle cx="842" cy="300" r="140" fill="{p.glow("#fffbe0", .6, .9)}"/>')
    p.shadow(842, 484, 72, 12)
    p.solid("M784 400 H900 L884 478 Q842 490 800 478Z", "ginger", 7, .5)
    p.solid(box(772, 372, 140, 36, 10), "ginger", 7, .3)
    shine(p, "M786 382 H840 M800 420 L808 464", 5, .5)
    blades(p, 912, 640, .7)
    mushroom(p, 790, 610, .7, "red")
    mushroom(p, 758, 620, .42, "red")
    blossoms(p, ((870, 570), (930, 530), (850, 680), (752, 530)))


def petal(p):
    p.solid("M0 26 C-26 6 -20 -24 0 -26 C20 -24 26 6 0 26Z", "pink", 3, .1, 0)


def bloomsday_help(p):
    for i, flower in enumerate((tulip, None, daisy, tulip, None, tulip)):
        with placed(p, -590 + i * 236, 60, size=1.25):
            lawn_plot(p)
            if flower:
                flower(p)
            if flower is tulip:
                edge_light(p, box(-86, -86, 172, 172, 24))
    p.add(line("M-590 -80 Q-354 -190 70 -100 M590 -80 Q354 -170 166 -100", "#62b832", 12))
    p.solid(polygon([(84, -136), (152, -136), (118, -66)], 8), "green", 8)


def bloomsday():
    yield "back", board(garden, 976, 746)
    yield "plot", sprite(93, 93, lawn_plot)
    yield "dirt", sprite(93, 93, dirt)
    yield "crate", sprite(93, 93, crate)
    yield "petal", sprite(30, 30, petal)
    for kind, flower in enumerate(FLOWERS):
        yield f"flower_{kind}", sprite(93, 93, flower, scale=2.4)


# ---- Poker solitaire

def card_table(p):
    fill(p, 0, 0, 986, 766, "#1f7a4a", "#12512f")
    p.add(f'<ellipse cx="493" cy="340" rx="600" ry="380" fill="{p.glow("#6fd68a", .5, .55)}"/>')
    planks(p, 0, 0, 986, 172, 9, "#8a552b", "#6e3c1b")
    rod(p, "M0 172 H986", "gold", 6, 4)
    flat(p, box(0, 510, 986, 260), "#06301a", .35)
    p.add(line("M0 510 H390 M596 510 H986", "#f2b632", 3, .7))
    for suit in range(4):
        with placed(p, 424 + suit * 46, 510, size=.3):
            flat(p, cards.SUITS[suit][1], "#f2b632", .85)
    for hand in range(10):
        p.add(line(box(16 + hand * 96, 534, 90, 188, 10), "#bff0c8", 2, .16))


def poker_help(p):
    def card(x, y, suit, value):
        with placed(p, x, y):
            cards.face(p, suit, value)

    for i, (suit, value) in enumerate(((0, 9), (2, 9), (3, 9))):
        card(-560, -50 + i * 50, suit, value)
    for i, suit in enumerate((1, 0)):
        card(-200, -25 + i * 50, suit, 13)
    p.add(line("M-404 0 h48 M-380 -24 v48", "#7d5a34", 14))
    p.solid(polygon([(-40, -20), (10, -20), (10, -48), (64, 0), (10, 48), (10, 20), (-40, 20)], 8), "green", 9)
    for i, (suit, value) in enumerate(((0, 9), (2, 9), (3, 9), (1, 13), (0, 13))):
        with placed(p, 290 + i * 66, abs(i - 2) ** 2 * 7, (i - 2) * 9):
            cards.face(p, suit, value)


def poker():
    yield "back", board(card_table, 986, 766)
    yield "placeholder", sprite(*cards.SIZE, cards.placeholder)
    yield "cards/back", sprite(*cards.SIZE, cards.back)
    for suit, (letter, _, _) in enumerate(cards.SUITS):
        for value in range(2, 15):
            yield f"cards/{letter}{cards.NAMES.get(value, value)}", sprite(*cards.SIZE, cards.face, suit, value)


def draw(art):
    for game in (munch, bloomsday, poker):
        for path, picture in game():
            picture.save(f"{art}/{game.__name__}/{path}.svg")
    sprite(748, 242, bloomsday_help, scale=1).save(f"{art}/puzzles/help/Bloomsday.svg")
    sprite(748, 242, poker_help, scale=1).save(f"{art}/puzzles/help/Pokitaire.svg")
