"""Writes the pictures of dialogues, quest cards and the seasons' windows to content/art/story."""

from chips import line
from item_magic import RUNES, rune
from item_parts import mark, placed, rod
from svg import Picture, box, circle, n, polygon


def back():
    p = Picture(16, 256)
    p.add(f'<rect width="16" height="256" fill="{p.linear(("#140a1e", 0), ("#140a1e", .4), ("#140a1e", .8))}"/>')
    return p


def go_on():
    p = Picture(72, 60)
    p.solid(polygon([(6, 8), (66, 8), (36, 56)], 12), "yellow", 7, .4)
    return p


def tab(hue):
    p = Picture(176, 148)
    shape = "M-20 10 H104 A62 62 0 0 1 104 134 H-20Z"
    p.add(f'<path d="{shape}" transform="translate(0 6)" fill="#2a1408" fill-opacity=".4" filter="{p.blur(3)}"/>')
    p.solid(shape, hue, 7, .45, .7, 3)
    p.add(line("M0 22 H60 M0 122 H60", "#fff", 3, .45))
    return p


def glowing(draw):
    p = Picture(360, 360)
    p.shadow = lambda *_, **__: None  # it floats
    p.add(f'<circle cx="180" cy="180" r="180" fill="{p.glow("#bff4ff", .6, .9)}"/>')
    draw(p)
    for x, y, r in ((52, 84, 18), (310, 250, 15), (286, 50, 11)):
        p.glint(x, y, r)
    return p


def big_rune(p):
    with placed(p, 36, 36, size=1.5):
        rune(5)(p)  # the first one that players find


def parchment(p):
    p.solid(box(80, 60, 200, 240, 4), "cream", 8, .25)
    for y in (60, 300):
        rod(p, f"M56 {y} H304", "wood", 14, 8)
        p.solid(box(72, y - 18, 216, 36, 14), "cream", 8, .5)


def rune_scroll(p):
    parchment(p)
    for i in range(6):
        with placed(p, 78 + i % 3 * 58, 90 + i // 3 * 84, size=.46):
            p.add(line(RUNES[i], "#1f5a82", 18), line(RUNES[i], "#6fdcff", 8))


def letter(p):
    parchment(p)
    p.solid(polygon([(150, 132), (144, 96), (166, 112), (180, 90), (194, 112), (216, 96), (210, 132)], 2), "gold", 6)
    mark(p, "M108 160 H252 M108 184 H240 M108 208 H250 M108 232 H180", "cream", 6, .6)
    p.solid(circle(230, 250, 22), "red", 6)


def garland(hues, cord):
    p = Picture(1140, 130)
    for swag in range(4):
        left = swag * 285
        rod(p, f"M{left} 8 Q{left + 142} 110 {left + 285} 8", cord, 13, 6)
        for i, t in enumerate((.14, .32, .5, .68, .86)):
            x, y = left + 285 * t, 8 + 204 * t * (1 - t)
            hue = hues[(swag * 5 + i) % len(hues)]
            p.solid(circle(x, y + 22, 15), hue, 5, .4, .5, 2)
            p.add(f'<circle cx="{n(x - 5)}" cy="{n(y + 16)}" r="4" fill="#fff" fill-opacity=".8"/>')
    return p


def draw(art):
    pictures = {
        "DLG_Back": back(), "go_on": go_on(), "quest_tab_0": tab("red"), "quest_tab_1": tab("blue"),
        "rune": glowing(big_rune), "rune_scroll": glowing(rune_scroll), "scroll": glowing(letter),
        "garland_winter": garland(("red", "gold", "ice"), "foliage"),
        "garland_autumn": garland(("ginger", "purple", "yellow"), "bark"),
    }
    for name, picture in pictures.items():
        picture.save(f"{art}/story/{name}.svg")
