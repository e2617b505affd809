"""Draws what the windows around a level show: rays, a chest, a vein, a cave, large stars and medals."""

import math

from svg import HUES, Picture, box, circle, n, polygon, ring_points


def rays():
    p = Picture(512, 512, scale=1)
    light = p.define("light", '<radialGradient id="%s" gradientUnits="userSpaceOnUse" cx="256" cy="256" r="250">'
                              '<stop offset=".1" stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>'
                              '</radialGradient>')
    edge = [f"{n(256 + 256 * math.cos(i * math.pi / 14))} {n(256 + 256 * math.sin(i * math.pi / 14))}" for i in range(28)]
    wedges = "".join(f"M256 256L{edge[i]}L{edge[i + 1]}Z" for i in range(0, 28, 2))
    p.add(f'<path d="{wedges}" fill="{light}" filter="{p.blur(1.5)}"/>')
    return p


def star(is_won):
    p = Picture(180, 180)
    shape = polygon(ring_points(90, 96, (88, 46), 10), 12)
    if not is_won:
        p.add(f'<path d="{shape}" fill="{p.linear("#b99a68", "#dcc294")}" stroke="#8d6b40" stroke-width="5"/>')
        return p
    p.solid(shape, "yellow", 8)
    p.gloss(polygon([(90, 26), (104, 64), (76, 78), (32, 78), (70, 64)], 5))
    p.glint(128, 78, 14)
    return p


def chest():
    p = Picture(96, 96, 2)
    p.shadow(96, 166, 78, 12)
    p.solid(box(22, 88, 148, 76, 12), "wood")
    p.solid(polygon([(18, 96), (22, 34), (170, 34), (174, 96)], (4, 36, 36, 4)), "wood")
    for x in (42, 130):
        p.solid(box(x, 33, 20, 132, 5), "gold", 6, width=2)
    p.solid(box(78, 78, 36, 44, 10), "gold", 6, width=2)
    p.add(f'<path d="{circle(96, 96, 6)}M93 98h6v14h-6Z" fill="#6b3506"/>')
    p.gloss(box(68, 42, 56, 14, 7), 0.6)
    return p


def vein():
    p = Picture(96, 96, 2)
    p.shadow(96, 164, 80, 12)
    p.solid(polygon([(14, 162), (30, 84), (78, 28), (136, 44), (170, 104), (178, 162)], 16), "rock")
    for x, y, size in ((68, 86, 24), (124, 98, 20), (88, 134, 17)):
        p.solid(polygon(ring_points(x, y, (size, size * 0.9), 6, x), 4), "gold", 6, width=2)
    p.glint(60, 74, 16)
    return p


def cave():
    p = Picture(300, 240)
    p.shadow(150, 220, 136, 12)
    p.solid(polygon([(12, 218), (40, 112), (104, 22), (176, 34), (250, 96), (288, 218)], 22), "stone", 7)
    p.add(f'<path d="M88 218V160a62 74 0 0 1 124 0v58Z" fill="{p.linear("#12152a", "#331060")}" '
          'stroke="#3b4250" stroke-width="7" stroke-linejoin="round"/>')
    p.add(f'<path d="{circle(150, 186, 52, 32)}" fill="{p.glow("#c77bff")}"/>')
    for x, top in ((128, 176), (174, 182), (151, 154)):
        p.solid(polygon([(x - 9, 214), (x - 13, top + 16), (x, top), (x + 13, top + 16), (x + 9, 214)], 2), "purple", 4, width=2)
    for x, size in ((56, 26), (244, 22)):
        p.solid(circle(x, 222 - size * 0.75, size, size * 0.75), "foliage", 5, width=2)
    p.glint(160, 160, 12)
    return p


def medal(metal, ribbon):
    """The game writes a number on it."""
    p = Picture(80, 92)
    for side in (-1, 1):
        p.solid(polygon([(40 + side * x, y) for x, y in ((2, 56), (22, 50), (33, 82), (20, 79), (13, 89))], 2), ribbon, 4, .3, 0)
    p.solid(polygon(ring_points(40, 41, (37, 32), 24), 3), metal, 4, .3, width=2)
    p.add(f'<path d="{circle(40, 41, 25)}" fill="{p.linear(*HUES[metal][:2])}" stroke="{HUES[metal][2]}" stroke-width="2.5"/>')
    p.glint(17, 18, 9)
    return p


PICTURES = dict(rays=rays(), star=star(True), star_place=star(False), chest=chest(), vein=vein(), cave=cave(),
                medal_1=medal("yellow", "red"), medal_2=medal("silver", "blue"), medal_3=medal("ginger", "green"))


def draw(art):
    for name, picture in PICTURES.items():
        picture.save(f"{art}/levelflow/{name}.svg")
