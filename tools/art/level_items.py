"""Writes the pictures of the power-up bar, its meters and the bag to content/art/levelitems."""

import math

from chips import line
from item_shop import OFFERS
from powerups import POWERUPS
from svg import HUES, Picture, box, circle, n, polygon, ring_points

FLASK = "M54 30 V52 C28 60 16 80 16 98 C16 126 38 140 66 140 C94 140 116 126 116 98 C116 80 104 60 78 52 V30Z"

# Small pictures that the windows show large
ENLARGED = POWERUPS | {name: OFFERS[name] for name in
                       "double_gold double_stone double_wood extra_moves rune_map stopped_clock EnabledFreezerSprite".split()}


def fill(p, path, paint, more=""):
    p.add(f'<path d="{path}" fill="{paint}"{more}/>')


def hollow(p, path, top, bottom, edge):
    """A dent: dark under its upper edge."""
    fill(p, path, p.linear(top, bottom))
    p.add(f'<g clip-path="{p.clip(path)}"><path d="{path}" fill="none" stroke="{edge}" stroke-opacity=".55" stroke-width="9" '
          f'transform="translate(0 3)" filter="{p.blur(2.5)}"/></g>',
          f'<path d="{path}" fill="none" stroke="{edge}" stroke-width="2.5"/>')


def medal(p, centre, radius, hue):
    p.shadow(centre, centre + 4, radius, radius, .4, 2)
    p.solid(circle(centre, centre, radius), hue, 5, .4, .8, 2)


def slot(p):
    medal(p, 60, 52, "wood")
    hollow(p, circle(60, 60, 45), "#d9bd86", "#f6e5be", "#4a2810")


def slot_fill(p):
    fill(p, circle(44, 44, 44), p.radial("water", .5, .4, .7))


def slot_charged(p):
    medal(p, 60, 53, "gold")
    fill(p, circle(60, 60, 45), p.radial("blue", .5, .42, .66), ' stroke="#6b3506" stroke-width="2.5"')
    fill(p, polygon(ring_points(60, 60, (43, 22), 24)), p.glow("#ffffff", .6))
    p.gloss("M24 50 C30 16 90 16 96 50 C76 38 44 38 24 50Z", .5)
    p.glint(25, 22, 10)


def bottle(p):
    p.shadow(66, 140, 44, 7)
    p.add(f'<path d="{FLASK}" fill="#0d2f70" stroke="#0d2f70" stroke-width="7" stroke-linejoin="round"/>')
    fill(p, FLASK, p.radial("ice"))


def bottle_liquid(p):
    p.add(f'<g transform="translate(0 -40)"><g clip-path="{p.clip(FLASK)}">')
    fill(p, box(14, 40, 104, 102), p.radial("blue", .4, .4, .7))
    for x, y, r in ((44, 118, 5), (84, 124, 3.5), (92, 98, 5), (62, 82, 3), (70, 106, 2.5), (38, 90, 3)):
        fill(p, circle(x, y, r), "#ffffff", ' fill-opacity=".45"')
    p.add("</g></g>")


def bottle_glass(p):
    p.add(line("M30 100 C29 84 38 71 52 65", "#ffffff", 7, .8), line("M98 118 C103 112 106 105 106 97", "#ffffff", 4, .45))
    p.solid(polygon([(52, 5), (80, 5), (77, 28), (55, 28)], 5), "wood", 5, .4, .6, 2)
    p.solid(box(46, 24, 40, 13, 6), "gold", 5, .4, .8, 2)


def jump_dial(p):
    medal(p, 75, 67, "wood")
    hollow(p, circle(75, 75, 59), "#3d2210", "#6e3c1b", "#331b08")
    p.solid(circle(75, 75, 41), "cream", 5, .25, .8, 2)


def jump_ring(hue):
    def draw(p):
        light, middle, dark, _ = HUES[hue]
        p.add(f'<circle cx="60" cy="60" r="50.5" fill="none" stroke="{p.linear(middle, dark)}" stroke-width="14"/>',
              f'<circle cx="60" cy="60" r="52" fill="none" stroke="{light}" stroke-opacity=".75" stroke-width="4" filter="{p.blur(1)}"/>')
    return draw


def rays(p):
    light = p.define("rays", '<radialGradient id="%s" gradientUnits="userSpaceOnUse" cx="128" cy="128" r="126">'
                             '<stop offset=".35" stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>')
    tips = ring_points(128, 128, (130,), 28)
    for a, b in zip(tips[::2], tips[1::2]):
        fill(p, polygon([(128, 128), a, b]), light)
    fill(p, circle(128, 128, 110), p.glow("#ffffff", .6))


def bag(p, opened=0):
    """`opened`, 0 to 1, swings the flap up."""
    p.shadow(75, 137, 56, 8)
    p.add(line("M55 34 C55 4 95 4 95 34", "#331b08", 13), line("M55 34 C55 4 95 4 95 34", "#b98552", 7))
    for x in (10, 114):
        p.solid(box(x, 78, 26, 50, 12), "bark", 5, .4, .6, 2)
    p.solid("M24 66 C24 36 44 28 75 28 C106 28 126 36 126 66 L129 116 Q129 137 108 137 H42 Q21 137 21 116Z", "wood", 5, .55, .6, 2)
    if opened:
        fill(p, circle(75, 54, 42, 19), "#2a1408")
        fill(p, circle(75, 58, 28 * opened, 10 * opened), "#ffc62e")
    p.add(f'<g transform="translate(0 36) scale(1 {n(1 - 1.38 * opened)}) translate(0 -36)">')
    p.solid("M22 62 C22 34 44 26 75 26 C106 26 128 34 128 62 C128 88 106 98 75 98 C44 98 22 88 22 62Z", "ginger", 5, .35, .7, 2)
    p.add('<path d="M31 64 C32 83 50 90 75 90 C100 90 118 83 119 64 M32 104 V116 Q32 128 44 128 H106 Q118 128 118 116 V104" fill="none" '
          'stroke="#ffe3ae" stroke-opacity=".8" stroke-width="2.2" stroke-dasharray="6 5" stroke-linecap="round"/>')
    p.gloss("M32 56 C34 40 50 33 72 33 C56 39 44 45 32 56Z", .7)
    p.solid(box(66, 62, 18, 56, 7), "bark", 4, .3, .6, 2)
    p.solid(box(60, 82, 30, 26, 8), "gold", 4, .4, .9, 2)
    fill(p, box(69, 90, 12, 10, 3), "#6b3506")
    p.add("</g>")


def pocket(p):
    hollow(p, box(3, 3, 90, 90, 22), "#d3b57c", "#efdcb0", "#7d5a34")


def snowflake(p):
    arms = ""
    for x, y in ring_points(0, 0, (1,), 6):
        arms += f"M32 32 l{n(27 * x)} {n(27 * y)} "
        for turn in (-.9, .9):
            angle = math.atan2(y, x) + turn
            arms += f"M{n(32 + 15 * x)} {n(32 + 15 * y)} l{n(10 * math.cos(angle))} {n(10 * math.sin(angle))} "
    p.add(line(arms, "#3f7fb4", 8), line(arms, "#ffffff", 4.5))


def eye(p):
    p.solid("M4 40 C22 10 58 10 76 40 C58 70 22 70 4 40Z", "cream", 6, .2, 0)
    p.solid(circle(40, 40, 17), "blue", 4, .3, .6, 2)
    fill(p, circle(40, 40, 8), "#0d2f70")
    fill(p, circle(34, 33, 4.5), "#ffffff")


PICTURES = {
    "slot": (120, 120, slot), "slot_fill": (88, 88, slot_fill), "slot_charged": (120, 120, slot_charged),
    "bottle": (132, 152, bottle), "bottle_liquid": (132, 100, bottle_liquid), "bottle_glass": (132, 152, bottle_glass),
    "jump_dial": (150, 150, jump_dial), "jump_ring_1": (120, 120, jump_ring("yellow")),
    "jump_ring_2": (120, 120, jump_ring("pink")), "rays": (256, 256, rays), "bag": (150, 150, bag),
    "pocket": (96, 96, pocket), "snowflake": (64, 64, snowflake), "eye": (80, 80, eye),
    **{f"bag_{frame}": (150, 150, lambda p, frame=frame: bag(p, frame / 7)) for frame in range(1, 8)},
}


def draw(art):
    for name, (width, height, draw_it) in PICTURES.items():
        picture = Picture(width, height)
        draw_it(picture)
        picture.save(f"{art}/levelitems/{name}.svg")
    for name, draw_it in ENLARGED.items():
        picture = Picture(240, 240, .8)
        draw_it(picture)
        picture.save(f"{art}/levelitems/large/{name}.svg")
