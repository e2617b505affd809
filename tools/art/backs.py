"""Calm backgrounds behind a level, 2048 x 1024: sky, far land, near land, all a little blurred."""

import math
import random

from svg import Picture, n, polygon

W, H = 2048, 1024

# sky from top to horizon, far land, middle land, near land (each light and dark), trees (light and dark), extras
LANDS = {
    "meadow": (("#6fbdea", "#bfe6ee", "#f4f3cf"), ("#a9d6a0", "#7fb98a"), ("#9ccf72", "#6aa85a"), ("#7fbf52", "#3f8540"), ("#86bf68", "#4f9257"), "round", "flowers"),
    "forest": (("#7cc3cf", "#c4e8cf", "#eef3c2"), ("#92c49a", "#69a283"), ("#6fae68", "#3f8257"), ("#589a4c", "#245f3f"), ("#5e9f5c", "#2c6b4b"), "fir", "ferns"),
    "lake": (("#74b9f0", "#c3e4f7", "#fdeed2"), ("#a6c6dc", "#7ea6c4"), ("#8fcf9a", "#5a9f7c"), ("#74b865", "#3a7f4c"), ("#79b86c", "#43885a"), "round", "water"),
    "mountains": (("#8fb4ee", "#d4dcf6", "#fde3d2"), ("#b9c0de", "#8b97bf"), ("#9fbf8f", "#6a9377"), ("#84ad66", "#47774f"), ("#6d9f76", "#3a6d5a"), "fir", "peaks"),
    "autumn": (("#86bbe0", "#f3e3c6", "#ffe0a6"), ("#dcc08e", "#bb9a72"), ("#dfa654", "#b3763c"), ("#c7964a", "#7c5a30"), ("#ee9a44", "#c0592c"), "round", "leaves"),
    "winter": (("#7f9fd6", "#cddcf2", "#f9e8ee"), ("#c9d8ee", "#a2b7d8"), ("#e9f2fb", "#b5c9e3"), ("#f7fbff", "#a9bfdc"), ("#a9cbd6", "#5e8ba3"), "fir", "snow"),
}


def ridge(r, y, rise, steps=6):
    """A soft line of hills from edge to edge, closed below the picture."""
    points = [(-120 + i * (W + 240) / steps, y + r.uniform(-rise, rise)) for i in range(steps + 1)]
    path = f"M{n(points[0][0])} {n(points[0][1])} "
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        middle = (ax + bx) / 2
        path += f"C{n(middle)} {n(ay)} {n(middle)} {n(by)} {n(bx)} {n(by)} "
    return path + f"V{H + 120} H-120Z", points


def height_at(points, x):
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        if ax <= x <= bx:
            t = (x - ax) / (bx - ax)
            return ay + (by - ay) * t * t * (3 - 2 * t)
    return points[-1][1]


def tree(kind, x, y, s, light, dark):
    if kind == "fir":
        parts = [f'<rect x="{n(x - 5 * s)}" y="{n(y - 20 * s)}" width="{n(10 * s)}" height="{n(24 * s)}" fill="#6b5140"/>']
        for i, (half, base, top) in enumerate(((46, -14, -80), (37, -54, -116), (26, -92, -150))):
            parts.append(f'<path d="{polygon([(x, y + top * s), (x + half * s, y + base * s), (x - half * s, y + base * s)], 8 * s)}" fill="{dark}"/>'
                         f'<path d="{polygon([(x, y + top * s), (x + half * .1 * s, y + (base - 4) * s), (x - half * .8 * s, y + (base - 4) * s)], 6 * s)}" fill="{light}" fill-opacity=".75"/>')
        return "".join(parts)
    parts = f'<rect x="{n(x - 7 * s)}" y="{n(y - 46 * s)}" width="{n(14 * s)}" height="{n(52 * s)}" fill="#7a5a40"/>'
    for dx, dy, rad, lit in ((0, -92, 48, 0), (-34, -66, 34, 0), (36, -68, 35, 0), (-12, -106, 30, 1), (-36, -74, 19, 1), (24, -82, 17, 1)):
        parts += f'<circle cx="{n(x + dx * s)}" cy="{n(y + dy * s)}" r="{n(rad * s)}" fill="{light if lit else dark}"/>'
    return parts


def cloud(r, x, y, s):
    return "".join(f'<ellipse cx="{n(x + dx * s)}" cy="{n(y + dy * s)}" rx="{n(a * s)}" ry="{n(b * s)}"/>'
                   for dx, dy, a, b in ((0, 0, 130, 36), (-46, -24, 52, 44), (24, -38, 66, 56), (80, -12, 46, 34)))


def land(name):
    sky, far, middle, near, trees, kind, extra = LANDS[name]
    r = random.Random(name)
    p = Picture(W, H, scale=1)
    p.define("sky", '<linearGradient id="%s" x1="0" y1="0" x2="0" y2="1">' + "".join(
        f'<stop offset="{o}" stop-color="{c}"/>' for o, c in zip((0, .36, .6), sky)) + "</linearGradient>")
    p.add(f'<rect width="{W}" height="{H}" fill="url(#sky)"/>', f'<circle cx="420" cy="190" r="420" fill="{p.glow("#fffbe0", .35, .7)}"/>')
    p.add(f'<g fill="#fff" fill-opacity=".72" filter="{p.blur(12)}">' + "".join(
        cloud(r, x, r.randint(110, 260), r.uniform(.9, 1.7)) for x in (180, 760, 1290, 1800)) + "</g>")

    if extra == "peaks":
        p.add(f'<g filter="{p.blur(5)}">')
        for x, y, w in ((260, 210, 420), (760, 260, 360), (1240, 170, 480), (1760, 230, 420)):
            p.add(f'<path d="{polygon([(x, y), (x + w, 640), (x - w, 640)], 24)}" fill="{p.linear("#a9b4dc", "#c9cfe8")}"/>',
                  f'<path d="M{x} {y + 8} L{x + w * .27} {n(y + (640 - y) * .3)} L{x + w * .1} {n(y + (640 - y) * .25)} L{x} {n(y + (640 - y) * .36)} '
                  f'L{x - w * .12} {n(y + (640 - y) * .24)} L{x - w * .26} {n(y + (640 - y) * .31)}Z" fill="#fff" fill-opacity=".85"/>')
        p.add("</g>")

    for (light, dark), y, rise, blur, count, size in ((far, 470, 46, 6, 16, .5), (middle, 580, 40, 5, 13, .9), (near, 740, 44, 4.5, 7, 1.6)):
        path, points = ridge(r, y, rise)
        p.add(f'<g filter="{p.blur(blur)}">')
        for i in range(count):
            x = (i + r.uniform(.1, .9)) * W / count
            if size > 1 and 420 < x < 1630:
                continue  # the middle is behind the board and stays calm
            p.add(tree(kind, x, height_at(points, x) + 14, size * r.uniform(.85, 1.2), *(trees if size > .6 else far)))
        p.add(f'<path d="{path}" fill="{p.linear(light, dark)}"/>')
        if extra == "water" and y == 580:
            p.add(f'<path d="M500 690 C760 640 1330 640 1640 700 C1720 760 1500 850 1060 850 C620 850 400 760 500 690Z" fill="{p.linear("#c6ecf8", "#5fa9d6")}"/>'
                  '<path d="M640 722 H1010 M1160 742 H1470 M760 776 H1220" stroke="#fff" stroke-opacity=".55" stroke-width="9" stroke-linecap="round"/>')
        p.add("</g>")

    dots = {"flowers": ("#fff", "#ffd75a", "#ff9ec4"), "leaves": ("#ffcf5a", "#e8692f", "#d9432f"), "snow": ("#fff",), "ferns": ("#b9e07a",), "water": ("#fff", "#ffe08a"),
            "peaks": ("#fff", "#d9b8ff")}[extra]
    p.add(f'<g filter="{p.blur(3.5)}" fill-opacity=".75">')
    for _ in range(90):
        x, y = r.uniform(0, W), r.uniform(0 if extra in ("snow", "leaves") else 850, 1010)
        s = 4 + 6 * max(0, y - 500) / 500
        p.add(f'<ellipse cx="{n(x)}" cy="{n(y)}" rx="{n(s * 1.2)}" ry="{n(s)}" fill="{r.choice(dots)}"/>')
    p.add("</g>")
    p.define("edge", '<radialGradient id="%s" cx=".5" cy=".46" r=".76"><stop offset=".62" stop-color="#0a1a20" stop-opacity="0"/>'
                     '<stop offset="1" stop-color="#0a1a20" stop-opacity=".42"/></radialGradient>')
    p.add(f'<rect width="{W}" height="{H}" fill="url(#edge)"/>')
    return p


def draw(art):
    for name in LANDS:
        land(name).save(f"{art}/backs/{name}.svg")
