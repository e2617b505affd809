"""The scenes of the game of differences, and the small things that its levels add to them."""

import random

import buildings
from chips import line
from decor import blades, flower, mushroom, stone
from item_parts import flame, placed, rod
from obstacles import fir, flags, tower, tree, wall
from svg import box, circle, polygon

W, H = 484, 700


def fill(p, x, y, width, height, *colours):
    p.add(f'<rect x="{x}" y="{y}" width="{width}" height="{height}" fill="{p.linear(*colours)}"/>')


def sky(p, width, height, colours=("#6fbdea", "#cdeaf0", "#f4f3cf")):
    fill(p, 0, 0, width, height, *colours)


def hills(p, width, height, y, colours=(("#a9d6a0", "#7fb98a"), ("#9bd45c", "#559f38"))):
    for i, shades in enumerate(colours):
        top, bend = y + i * 50, (-60, 40)[i]
        p.add(f'<path d="M0 {top} q{width / 4} {bend} {width / 2} 0 t{width / 2} 0 V{height} H0Z" fill="{p.linear(*shades)}"/>')


def waves(p, x, y, width, height, count, opacity=.5):
    r = random.Random(count)
    for _ in range(count):
        p.add(line(f"M{x + r.randint(0, width)} {y + r.randint(0, height)} q12 -9 24 0 t24 0", "#fff", 4, opacity))


def stand(p, draw_it, x, y, size):
    """A building of the village with its foot at (x, y)."""
    with placed(p, x - 96 * size, y - buildings.GROUND * size, size=size):
        draw_it(p)


def shelf(p, y, left=30, right=W - 30):
    for x in (left + 30, right - 44):
        p.solid(polygon([(x, y), (x + 14, y), (x + 14, y + 36), (x, y + 30)], 2), "bark", 4)
    p.solid(box(left, y, right - left, 16, 4), "wood", 5, .4, .5, 2)


def cottage(p):
    sky(p, W, 420)
    hills(p, W, H, 290)
    path = "M250 430 C230 520 320 580 270 720"
    p.add(line(path, "#c99a4a", 66), line(path, "#f0cf82", 56))
    tree(p, 64, 400, 1.1)
    fir(p, 440, 390, .9)
    stand(p, buildings.millers_house, 256, 440, 1.6)
    stand(p, buildings.well, 90, 610, .85)


def pond(p):
    sky(p, W, 400, ("#f7b98a", "#fde3c2", "#fff6d8"))
    hills(p, W, H, 240)
    for x, y, s in ((50, 310, .8), (130, 290, .6), (420, 320, .95)):
        tree(p, x, y, s)
    shore = "M30 480 C20 380 180 360 280 376 C420 380 480 450 450 540 C420 630 60 630 30 480Z"
    p.add(line(shore, "#f0cf82", 28))
    p.solid(shore, "water", 5, .2)
    waves(p, 80, 410, 280, 150, 9)
    for x, y in ((34, 450), (452, 580), (300, 378)):
        blades(p, x, y, .7)


def kitchen(p):
    wall(p, -10, -10, W + 20, 580, "cream", False)
    fill(p, 0, 560, W, 140, "#a86a35", "#6e3c1b")
    for y in (130, 260):
        shelf(p, y)
    wall(p, 290, 370, 180, 210, "stone", False)
    p.solid("M322 580 V480 a58 58 0 0 1 116 0 V580Z", "dark", 6, .3, 0)
    flame(p, 380, 566, 1)
    for x in (40, 226):
        p.solid(box(x, 480, 20, 130, 4), "bark", 5)
    p.solid(box(20, 466, 250, 24, 6), "wood", 5)


def forest(p):
    sky(p, W, 420, ("#7cc3cf", "#c4e8cf", "#eef3c2"))
    hills(p, W, H, 280, (("#69a283", "#3f8257"), ("#6fae58", "#2f7442")))
    for x, y, s in ((20, 340, 1), (110, 320, .75), (370, 320, .8), (460, 360, 1.15)):
        fir(p, x, y, s)
    stand(p, buildings.treehouse, 240, 480, 1.9)
    stone(p, 410, 590, 44)
    stand(p, buildings.chopping_block, 90, 640, .7)


def armoury(p):
    wall(p, -10, -10, W + 20, 600, "stone", False)
    p.add(f'<rect width="{W}" height="590" fill="#fff3d6" fill-opacity=".25"/>')
    fill(p, 0, 580, W, 120, "#a58a6c", "#6d573f")
    p.solid(polygon([(182, 30), (302, 30), (302, 240), (242, 196), (182, 240)], 4), "blue", 6)
    rod(p, "M166 30 H318", "gold", 10, 5)
    p.glint(242, 116, 40, .9)
    for y in (350, 480):
        shelf(p, y)


def fair(p):
    sky(p, W, 460, ("#2b2a6e", "#7a56a8", "#f2a58a"))
    hills(p, W, H, 340, (("#5a6a9c", "#3d4a78"), ("#5f9c58", "#2f6a45")))
    with placed(p, 130, 240, size=.62):
        wall(p, 40, 110, 280, 150, "cream")
        for x in (-30, 290):
            tower(p, x, 0, 100, 260)
        flags(p, 180, 84, "yellow")
    stand(p, buildings.shop, 110, 560, 1.1)
    stand(p, buildings.fountain, 360, 590, 1.1)


SCENES = {draw_it.__name__: draw_it for draw_it in (cottage, pond, kitchen, forest, armoury, fair)}


def found_ring(p):
    p.add('<circle r="80" fill="#fff" fill-opacity=".3"/>')
    for path, width in ((circle(0, 0, 80), 10), ("M-34 2 L-10 28 L36 -26", 16)):
        p.add(line(path, "#124a20", width + 9), line(path, "#a5ea5a", width))


def cloud(p):
    p.solid("M-52 30 C-84 26 -78 -14 -46 -12 C-44 -50 14 -54 22 -20 C62 -34 92 24 52 30Z", "ice", 4, .1, 0)


def bird(p, hue="red"):
    p.solid(polygon([(-26, 4), (-72, -14), (-62, 22)], 5), hue, 7)
    p.solid(polygon([(46, -24), (72, -14), (46, -4)], 2), "yellow", 6)
    p.solid("M-40 8 C-30 -10 -6 -8 4 -22 C18 -50 56 -40 52 -10 C50 44 -20 52 -40 8Z", hue, 8)
    p.solid("M10 6 C0 -30 -24 -44 -40 -44 C-40 -10 -24 20 10 6Z", hue, 6)
    p.add('<circle cx="34" cy="-20" r="5" fill="#12152a"/>')


def butterfly(p):
    for side in (-1, 1):
        p.solid(circle(side * 26, 26, 22), "pink", 7)
        p.solid(circle(side * 34, -16, 30, 34), "purple", 7)
        p.add(f'<circle cx="{side * 38}" cy="-20" r="11" fill="#fff7b8"/>')
    p.solid(box(-6, -34, 12, 76, 6), "bark", 5)


def bloom(p, hue):
    blades(p, 0, 70, .9)
    flower(p, 0, -20, 25, hue)


def star(p):
    p.add(f'<circle r="76" fill="{p.glow("#fff2a8", .4, .7)}"/>')
    p.glint(0, 0, 60)


def sun(p):
    p.add(f'<circle r="80" fill="{p.glow("#fff2a8", .9, 1)}"/>')
    p.solid(circle(0, 0, 46), "yellow", 4, .1)


THINGS = {
    "cloud": cloud, "sun": sun, "star": star, "butterfly": butterfly,
    "robin": bird, "bluebird": lambda p: bird(p, "blue"), "duck": lambda p: bird(p, "yellow"),
    "rose": lambda p: bloom(p, "pink"), "daisy": lambda p: bloom(p, "cream"), "cornflower": lambda p: bloom(p, "blue"),
    "toadstool": lambda p: mushroom(p, 0, 60, 1.5, "red"), "cep": lambda p: mushroom(p, 0, 60, 1.4, "wood"),
    "stone": lambda p: stone(p, 0, 24, 58), "moon": lambda p: p.solid("M14 -60 A60 60 0 1 0 58 22 A50 50 0 0 1 14 -60Z", "blond", 5, .1),
}
