"""The valley of the village, and its weather."""

import math

import plan
from chips import line
from grounds import reeds
from item_parts import placed
from parts import Piece, bloom, crown, fir, flat, mix, oval, through, tree
from svg import circle, n, polygon

W, H = plan.HALF_WIDTH + 20, plan.HALF_HEIGHT


def stamps(p, maple):
    """Defines plants that appear many times, so that each is drawn once."""
    kinds = {"oak": tree, "lime": lambda p: tree(p, 1, "grass"), "maple": lambda p: tree(p, 1, maple), "fir": fir,
             "shrub": lambda p: crown(p, 0, -20, 38, 26), "reeds": lambda p: reeds(p, 0, 0),
             "tuft": lambda p: p.add(line("M-6 0 l-3 -8 M0 0 v-11 M6 0 l3 -8", "#4f9a30", 2.2, .7)),
             "rock": lambda p: p.solid(polygon([(-20, 2), (-15, -15), (2, -21), (17, -12), (21, 3)], 6), "stone", 4, .5, 0)}
    kinds.update(wheat=wheat, lavender=lavender)
    kinds.update({hue: lambda p, hue=hue: bloom(p, 0, 0, hue, 2.6) for hue in ("cream", "yellow", "blossom")})
    p.add("<defs>")
    for name, draw in kinds.items():
        p.add(f'<g id="{name}">')
        draw(p)
        p.add("</g>")
    p.add("</defs>")


def stamp(p, name, x, y, size=1):
    p.add(f'<use href="#{name}" transform="translate({x:.0f} {y:.0f}) scale({n(size)})"/>')


def below(points):
    return through(points + [(W, H), (-W, H)], True)


def distance(p):
    r = p.random
    p.add(flat(f"M{-W} {-H} H{W} V-320 H{-W}Z", p.linear("#3f97e4", "#62b4f0", "#9ad6f7", "#fdf3d4")), oval(-620, -500, 520, 330, p.glow("#fffbe0", .3, .85)))
    for x, top, half in ((-1130, -560, 330), (-760, -505, 280), (-380, -480, 260), (980, -600, 360), (620, -535, 300), (130, -500, 300), (1290, -520, 260)):
        rise = -330 - top
        ridge = [(x, top), (x + half * .08, top + rise * .3), (x - half * .06, top + rise * .55), (x + half * .15, -330)]
        shape = polygon([(x - half, -330), (x - half * .42, top + rise * .42), (x, top), (x + half * .5, top + rise * .5), (x + half, -330)], 14)
        snow = [(x + half * (i / 10 - .5), top + rise * (.34 if i % 2 else .24)) for i in range(11)] + [(x + half, top), (x - half, top)]
        p.add(flat(shape, p.linear("#8fb0dc", "#c3deea")), f'<g clip-path="{p.clip(shape)}">', flat(through(snow, True), "#fff", .92),
              flat(through(ridge + [(x + half, -330), (x + half, top)], True), "#5a74b8", .22), "</g>")
    for colour, y, wave, size in (("#9ccdb4", -372, 260, 11), ("#79b88e", -346, 190, 15)):
        crest = [(x, y + 16 * math.sin(x / wave + y)) for x in range(-W, W + 1, 20)]
        p.add(flat(below(crest), colour), *(oval(x + r.uniform(-6, 6), cy, size, size * r.uniform(.8, 1.5), mix(colour, "#4f9c6e", r.uniform(0, .25))) for x, cy in crest))


def meadow(p, top, bottom, colours, edge):
    r = p.random
    p.add(flat(below(edge), colours[-1]), flat(through(edge + [(W, bottom), (-W, bottom)], True), p.linear(*colours)))
    for _ in range((bottom - top) // 9):
        rx = r.uniform(70, 200)
        p.add(oval(r.uniform(-W, W), r.uniform(top + 60, bottom), rx, rx * .3, p.glow(r.choice(("#d8f07a", "#3f8a2b")), .5, .3)))
    for _ in range((bottom - top) * 2 // 3):
        stamp(p, "tuft", r.uniform(-W, W), r.uniform(top + 30, bottom), r.uniform(.7, 1.2))
    for _ in range((bottom - top) // 14):
        x, y, hue = r.uniform(-W, W), r.uniform(top + 40, bottom), r.choice(("cream", "yellow", "blossom"))
        for _ in range(4):
            stamp(p, hue, x + r.uniform(-26, 26), y + r.uniform(-10, 10), r.uniform(.7, 1.1))


def tracks(p, ways, width, *more):
    paths = [through(plan.curve(way)) for way in ways]
    for colour, grown, opacity in (("#5c8f2c", 14, .4), ("#b98f55", 4, 1), ("#dfbf86", -3, 1)):
        p.add(*(line(path, colour, width + grown, opacity) for path in paths), *(oval(x, y, rx + grown / 2, ry + grown / 2, colour, opacity) for x, y, rx, ry in more))
    for x, y in (point for way in ways for point in plan.curve(way)):
        p.add(oval(x + p.random.uniform(-.3, .3) * width, y + p.random.uniform(-.3, .3) * width, p.random.uniform(2, 6), 2, "#b98f55", .6))


def cliff(p):
    r, height = p.random, plan.CLIFF_HEIGHT
    edge = [(x, plan.cliff_edge(x)) for x in range(-W, W + 1, 20)]
    p.add(line(through([(x, y + height + 6) for x, y in edge]), "#24591c", 22, .22),
          flat(through(edge + [(x, y + height) for x, y in reversed(edge)], True), "#6d573f", edge="#423223", width=3))
    for drop in (0, 32):
        x = -W
        while x < W:
            wide, y = r.uniform(38, 78), plan.cliff_edge(x) + drop
            p.solid(polygon([(x + 3, y + r.uniform(-4, 4)), (x + wide - 4, y + r.uniform(-4, 4)), (x + wide, y + 40), (x, y + 41)], 10), "rock", 3, .45, 0)
            x += wide
    hem = "".join(f"M{x} {y - 3:.0f} q10 {r.uniform(14, 30):.0f} 22 0Z" for x, y in edge)
    p.add(flat(hem, "#7cc043", edge="#3f8a2b"), line(through([(x, y - 5) for x, y in edge]), "#86c748", 9))


def waters(p):
    r, x = p.random, plan.FALLS
    brook = through(plan.curve([(x + 60, -322), (x + 10, -280), (x + 34, -225), (x, -175), (x, -150)]))
    p.add(line(brook, "#5c8f2c", 66, .5), line(brook, "#d9c08a", 58), line(brook, "#4fb6e8", 48), line(brook, "#8fdcf7", 22, .7))
    lake = through([(a, max(b, plan.cliff_edge(a) + plan.CLIFF_HEIGHT - 2)) for a, b in plan.curve(plan.LAKE, True)], True)
    p.add(f'<g clip-path="{p.clip(below([(a, plan.cliff_edge(a) + plan.CLIFF_HEIGHT) for a in range(-W, W + 1, 20)]))}">',
          line(lake, "#5c8f2c", 46, .35), line(lake, "#c9a566", 34), line(lake, "#f0dba0", 28), "</g>", flat(lake, p.linear("#2f8fd8", "#4fb6e8", "#62c8ee")),
          f'<g clip-path="{p.clip(lake)}">', line(lake, "#b9f0ff", 44, .3), line(lake, "#fff", 7, .75), "</g>")
    for _ in range(30):
        p.add(line(f"M{r.uniform(740, W):.0f} {r.uniform(0, 250):.0f} q10 -5 20 0 t20 0", "#fff", 2.4, r.choice((.3, .55))))
    p.add(flat(f"M{x - 25} -146 h50 l5 92 h-60Z", p.linear("#6cc8f0", "#a8e6fb", "#e6faff")), oval(x, -48, 66, 16, "#fff", .4),
          *(oval(x + dx, -54 + r.uniform(-3, 4), 13, 9, "#fff", .95) for dx in range(-32, 33, 13)))
    for a, b, size in ((x - 40, -132, .9), (x + 42, -134, 1), (x - 62, -52, 1.1), (x + 66, -50, .9), (930, 338, 1.2), (960, 346, .7)):
        stamp(p, "rock", a, b, size)
    for a, b in ((650, 10), (700, 262), (722, 276), (850, 326), (1080, 346), (1104, 350)):
        stamp(p, "reeds", a, b)


def wheat(p):
    p.add(line("M-9 0 q-2 -14 -7 -24 M-3 0 q-1 -16 -2 -30 M4 0 q1 -15 5 -27 M10 0 q4 -12 9 -20", "#a9772a", 2.6),
          line("M-16 -24 l-3 -9 M-5 -30 l0 -10 M9 -27 l3 -10 M19 -20 l5 -8", "#c98a2c", 7), line("M-16 -25 l-3 -8 M-5 -31 l0 -9 M9 -28 l3 -9 M19 -21 l5 -7", "#f6cf62", 4.4))


def lavender(p):
    p.add(oval(0, -6, 17, 9, "#3f7a3a"), oval(-3, -9, 12, 6, "#6fa84c"))
    p.add(line("M-12 -10 l-5 -13 M-6 -13 l-2 -14 M1 -14 l1 -15 M7 -12 l4 -14 M12 -9 l7 -11", "#6a45ad", 6.5),
          line("M-13 -13 l-4 -10 M-6 -16 l-2 -11 M1 -17 l1 -12 M7 -15 l4 -11 M13 -11 l6 -9", "#b795ee", 3.6))


def field(p, crop, corners, soil):
    """Rows that run towards the valley's edge. The plants thin out where the meadow begins."""
    a, b, c, d = corners
    p.add(f'<g filter="{p.blur(9)}">', flat(polygon(corners, 70), soil, .85), "</g>")
    rows, steps = 10, 20
    for step in range(steps):
        v = (step + .5) / steps
        for row in range(rows):
            u = (row + .5) / rows + p.random.uniform(-.006, .006)
            x, y = ((a[k] * (1 - u) + b[k] * u) * (1 - v) + (d[k] * (1 - u) + c[k] * u) * v for k in (0, 1))
            if abs(2 * u - 1) ** 5 + abs(2 * v - 1) ** 5 < p.random.uniform(.75, 1.15):
                stamp(p, crop, x, y + p.random.uniform(-2, 2), p.random.uniform(.9, 1.12) * (.8 + .35 * v))


def woods(p):
    r = p.random
    far = [(x + r.uniform(-14, 14), y + r.uniform(-8, 8), size) for y, size, step in ((-318, .42, 40), (-296, .52, 62)) for x in range(-W, W, step)]
    for x, y, size in sorted(far, key=lambda plant: plant[1]):
        stamp(p, r.choice(("oak", "oak", "lime", "fir", "fir")), x, y, size * r.uniform(.85, 1.15))
    p.add(flat(f"M{-W} -440 H{W} V-250 H{-W}Z", p.linear(("#e4f4e4", 0), ("#e4f4e4", .34), ("#e4f4e4", .2), ("#e4f4e4", 0))))
    near = [(side * r.uniform(990, W), r.uniform(-280, -165)) for side in (-1, 1) for _ in range(9)]
    near += [(1230, 400)]
    near += [(side * r.uniform(880, W), r.uniform(640, 940)) for side in (-1, 1) for _ in range(10)] + [(r.uniform(-900, 900), r.uniform(880, 960)) for _ in range(14)]
    for x, y in sorted(near, key=lambda plant: plant[1]):
        stamp(p, r.choice(("oak", "oak", "lime", "maple", "fir", "fir")), x, y, r.uniform(.85, 1.1) + max(0, y) / 2400)
    # Clear of the wall and the paving, which are drawn over this picture
    for kind, x, y, size in (("fir", -1150, 90, .8), ("oak", -1250, 105, .85), ("maple", -1040, 112, .85), ("fir", -1180, 140, .95),
                             ("lime", -1270, 390, .8), ("maple", -1180, 400, .85), ("oak", -1065, 395, .8)):
        stamp(p, kind, x, y, size)
    for x, y, size in ((-130, 560, .8), (120, 600, 1), (1010, 520, 1.2), (-1040, 530, 1.2), (-955, 130, .9)):
        stamp(p, "shrub", x, y, size)


def valley(middle, winter=False):
    """The half of the valley around `middle`. Both halves are cut from the same drawing and overlap a little."""
    p = Piece(plan.HALF_WIDTH // 2 + 2, H, H, scale=1)
    with placed(p, -middle, 0):
        stamps(p, "foliage" if winter else "amber")
        distance(p)
        meadow(p, -325, -125, ("#a9d970", "#94cf55", "#86c748"), [(-W, -325), (W, -325)])
        meadow(p, -100, H, ("#8ccb4c", "#7fc244", "#66ad38", "#478f30"), [(-W, -100), (W, -100)])
        tracks(p, plan.UPPER_WAYS, 30)
        x, y, rx, ry = plan.SQUARE
        tracks(p, plan.LOWER_WAYS + plan.OUTER_WAYS, 54, (x, y, rx - 8, ry - 6))
        cliff(p)
        waters(p)
        if not winter:
            field(p, "wheat", [(-760, 585), (-210, 590), (-230, 780), (-830, 765)], "#c8a04e")
            field(p, "lavender", [(210, 590), (770, 580), (840, 760), (260, 780)], "#8aa04c")
        woods(p)
    return p


def mist():
    """Its ends join, so that it can scroll. Wisps of all sizes make both edges irregular."""
    p = Piece(400, 100, 100, scale=.5)
    for i in range(34):
        x, rx, ry = -400 + i * 23.5, p.random.uniform(60, 150), p.random.uniform(16, 46)
        y = (92 - ry) * p.random.uniform(-1, 1) * p.random.uniform(.3, 1)
        p.add(*(oval(x + shift, y, rx, ry, p.glow("#ffffff", .5, .34)) for shift in (-800, 0, 800)))
    return p


def haze():
    """Air in front of the upper village, which makes it a little paler."""
    p = Piece(plan.HALF_WIDTH, 480, -90, scale=.1)
    p.add(flat(f"M{-W} -480 H{W} V-90 H{-W}Z", p.linear(("#eaf6ff", 0), ("#eaf6ff", .13), ("#eaf6ff", .13), ("#eaf6ff", 0))))
    return p


def light():
    """Warm from the upper left, and darker towards the front edge."""
    p = Piece(plan.HALF_WIDTH, H, H, scale=.1)
    p.add(flat(f"M{-W} 200 H{W} V{H} H{-W}Z", p.linear(("#1c1440", 0), ("#1c1440", .22), ("#1c1440", .32), ("#1c1440", .4))),
          oval(-1000, -640, 1500, 1150, p.glow("#ffd27a", .45, .3)))
    return p


def streaks():
    """Falling water. Its ends join as well, so that it can scroll."""
    p = Piece(45, 24, 24)
    for i in range(9):
        x = p.random.uniform(-45, 45)
        p.add(*(line(f"M{n(x + shift)} {-20 + i * 5} h26", "#fff" if i % 3 else "#3fa4e0", 2.6, .8) for shift in (-90, 0, 90)))
    return p


def blight():
    """Dead grass around ruins."""
    p = Piece(100, 40, 40, scale=.8)
    p.add(oval(0, 0, 100, 40, p.glow("#77674f", .75, .85)))
    for _ in range(16):
        p.add(line(f"M{p.random.uniform(-66, 66):.0f} {p.random.uniform(-18, 22):.0f} l-3 -5 m3 5 l2 -6", "#5a4a38", 1.2, .7))
    return p
