"""Building blocks for the village's pictures. A unit is a design pixel; the foot of each thing is at (0, 0)."""

import math
import random
from contextlib import contextmanager

from chips import line
from item_parts import placed
from svg import HUES, Picture, box, circle, n, polygon

HUES.update({
    "blossom": ("#ffeef5", "#ffa9cb", "#dd5f98", "#7d2450"),
    "amber": ("#fff0a0", "#f7b13a", "#cf6a1c", "#74350c"),
    "pine": ("#7fcb84", "#35885a", "#1b5745", "#0f3229"),
    "tile": ("#ffab80", "#e2583a", "#a82c24", "#64151a"),
    "marble": ("#ffffff", "#ece4d6", "#b7a994", "#5f5344"),
    "bog": ("#a9d07a", "#6fa066", "#4a7a5c", "#2c4436"),
})


class Piece(Picture):
    """A picture that reaches `half` to both sides of its foot, `up` above and `down` below it."""

    def __init__(self, half, up, down=30, ruined=False, **usage):
        super().__init__(2 * half, up + down, pivot=f"0.5 {down / (up + down):.4f}", **usage)
        self.half, self.up, self.ruined = half, up, ruined
        self.random = random.Random(half * 7 + up)

    def text(self):
        body = self.body
        self.body = [f'<g transform="translate({self.half} {self.up})">', *body, "</g>"]
        text, self.body = super().text(), body
        return text


def in_snow(piece, deep):
    """The same picture in winter: green turns white, and snow of this depth covers its upper edges."""
    caps = (f'<feColorMatrix in="SourceAlpha" values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 5 -3.5" result="shape"/><feOffset dy="{deep}"/>'
            '<feComposite in="shape" operator="out"/><feGaussianBlur stdDeviation="2.2"/>'
            '<feColorMatrix values="0 0 0 0 .97  0 0 0 0 .99  0 0 0 0 1  0 0 0 6 -1.6" result="snow"/>'
            '<feMerge><feMergeNode in="winter"/><feMergeNode in="snow"/></feMerge>') if deep else ""
    cold = piece.define("cold", '<filter id="%s" x="-5%%" y="-5%%" width="110%%" height="110%%" color-interpolation-filters="sRGB">'
                                '<feColorMatrix values=".3 1.15 -.45 0 0  -.1 1.3 -.2 0 0  -.75 1.7 .05 0 .02  0 0 0 1 0"/>'
                                '<feBlend in2="SourceGraphic" mode="lighten"/><feComposite in2="SourceAlpha" operator="in" result="winter"/>' + caps + "</filter>")
    piece.body = [f'<g filter="{cold}">', *piece.body, "</g>"]
    return piece


def mix(a, b, share):
    parts = (round(int(a[i:i + 2], 16) * (1 - share) + int(b[i:i + 2], 16) * share) for i in (1, 3, 5))
    return "#" + "".join(f"{part:02x}" for part in parts)


def through(points, closed=False):
    return "M" + " L".join(f"{round(x)} {round(y)}" for x, y in points) + ("Z" if closed else "")


def flat(path, colour, opacity=1, edge=None, width=2):
    return (f'<path d="{path}" fill="{colour}"' + (f' fill-opacity="{opacity}"' if opacity != 1 else "")
            + (f' stroke="{edge}" stroke-width="{width}" stroke-linejoin="round"' if edge else "") + "/>")


def oval(x, y, rx, ry, colour, opacity=1):
    return (f'<ellipse cx="{n(x)}" cy="{n(y)}" rx="{n(rx)}" ry="{n(ry)}" fill="{colour}"'
            + (f' fill-opacity="{opacity}"' if opacity != 1 else "") + "/>")


def body(p, path, hue, shade=.3):
    p.solid(path, hue, 4.5, shade, 0)


def beam(p, path, width=6, hue="bark"):
    p.add(line(path, HUES[hue][3], width + 3.5), line(path, HUES[hue][1], width), line(path, HUES[hue][0], n(width * .3), .6))


def cobble(p, x, y, rx, ry, hue):
    light, middle, dark, _ = HUES[hue]
    tone = mix(middle, light, p.random.choice((.15, .35, .55, .75)))
    p.add(f'<rect x="{x - rx:.0f}" y="{y - ry:.0f}" width="{2 * rx:.0f}" height="{2 * ry:.0f}" rx="{ry * .7:.0f}" fill="{tone}" stroke="{dark}" stroke-width="1.6"/>')


def masonry(p, path, left, top, right, bottom, hue="stone", size=(13, 7)):
    """Fills a shape with rows of stones."""
    rx, ry = size
    p.add(flat(path, HUES[hue][2], edge=HUES[hue][3], width=4.5), f'<g clip-path="{p.clip(path)}">')
    for y in range(int(top + ry), int(bottom + ry), 2 * ry):
        x = left - p.random.uniform(0, rx)
        while x < right:
            half = rx * p.random.uniform(.75, 1.3)
            cobble(p, x + half, y, half, ry, hue)
            x += 2 * half
    p.add("</g>", flat(path, p.linear((HUES[hue][3], 0), (HUES[hue][3], .35), angle=60)))


def bloom(p, x, y, hue, r=3.2):
    petals = "".join(f"M{x + r * math.cos(a):.1f} {y + r * math.sin(a):.1f}h0" for a in (i * 1.257 - 1.57 for i in range(5)))
    light, middle, dark, _ = HUES[hue]
    p.add(line(petals, dark, n(r * 1.5 + 1.6)), line(petals, mix(light, middle, .55), n(r * 1.5)), oval(x, y, r * .55, r * .55, "#ffc62e"))


def crown(p, x, y, rx, ry, hue="foliage", dots=None):
    """Leaves in clumps, lit from the upper left; `dots` is the hue of fruit or flowers."""
    light, middle, dark, edge = HUES[hue]
    size = min(rx, ry) * .42
    count = max(8, round((rx + ry) / size * 2))
    clumps = [(x + (rx - size) * math.cos(i * 2 * math.pi / count), y + (ry - size) * math.sin(i * 2 * math.pi / count),
               size * p.random.uniform(.85, 1.12)) for i in range(count)]
    p.add(*(oval(cx, cy, r + 2.3, r + 2.3, edge) for cx, cy, r in clumps), oval(x, y, rx - size, ry - size, dark))
    clumps += [(x + rx * a, y + ry * b, size * 1.08) for a, b in ((.3, .22), (-.25, .25), (.25, -.2), (-.05, 0), (-.3, -.22))]
    for cx, cy, r in sorted(clumps, key=lambda clump: -clump[1] - clump[0] * .4):
        lit = max(0, min(1, .55 - (cx - x) / rx * .35 - (cy - y) / ry * .6))
        tone = mix(dark, middle, min(1, lit * 1.7))
        p.add(oval(cx, cy, r, r, mix(tone, dark, .45)), oval(cx - r * .08, cy - r * .12, r * .88, r * .84, tone),
              oval(cx - r * .22, cy - r * .32, r * .55, r * .45, mix(tone, light, lit * .8)))
    for i in range(round(rx * ry / 330) + 4 if dots else 0):
        reach = math.sqrt((i + .5) / (rx * ry / 330 + 4)) * .82
        cx, cy = x + rx * reach * math.cos(i * 2.4), y + ry * reach * math.sin(i * 2.4)
        if dots == "red":
            p.solid(circle(cx, cy, 5), "red", 2.5, 0, 0)
        else:
            bloom(p, cx, cy, dots)


def trunk(p, width, height):
    w = width / 2
    body(p, f"M{n(-w * 1.8)} 2 Q{n(-w * .8)} -8 {n(-w * .8)} {-height} H{n(w * .8)} Q{n(w * .8)} -8 {n(w * 1.8)} 2 Q0 9 {n(-w * 1.8)} 2Z", "bark")
    p.add(line(f"M{n(-w * .3)} -6 v{n(-height * .5)} M{n(w * .35)} -14 v{n(-height * .4)}", "#331b08", 1.6, .45))


def tree(p, size=1, hue="foliage", dots=None):
    p.shadow(10 * size, 2, 58 * size, 13 * size, .3)
    trunk(p, 20 * size, 70 * size)
    crown(p, 0, -104 * size, 70 * size, 60 * size, hue, dots)


def fir(p, size=1):
    p.shadow(8 * size, 2, 46 * size, 11 * size, .3)
    trunk(p, 14 * size, 30 * size)
    for half, base, top in ((54, -22, -92), (45, -56, -122), (35, -90, -150), (23, -122, -178)):
        half, base, top = half * size, base * size, top * size
        hem = "".join(f" q{n(-half / 4)} {n(13 * size)} {n(-half / 2)} 0" for _ in range(4))
        body(p, f"M0 {n(top)} Q{n(half * .4)} {n(base - 22 * size)} {n(half)} {n(base)}{hem} Q{n(-half * .4)} {n(base - 22 * size)} 0 {n(top)}Z", "pine", .25)


def dead_tree(p, size=1):
    p.shadow(6, 2, 36 * size, 8 * size, .3)
    limbs = []

    def grow(x, y, turn, length, width):
        ex, ey = x + length * math.sin(turn), y - length * math.cos(turn)
        limbs.append((f"M{n(x)} {n(y)} Q{n((x + ex) / 2 + p.random.uniform(-6, 6))} {n((y + ey) / 2)} {n(ex)} {n(ey)}", width))
        for side in (-1, 1) if width > 4 * size else ():
            grow(ex, ey, turn + side * p.random.uniform(.35, .75), length * p.random.uniform(.6, .8), width * .6)

    grow(0, 0, .05, 56 * size, 17 * size)
    p.add(*(line(path, "#2f2428", n(width + 3.5)) for path, width in limbs), *(line(path, "#75625a", n(width)) for path, width in limbs))


def thorns(p, x, y, width, height=44):
    """The brambles that have overgrown the village."""
    r = p.random
    for _ in range(max(2, round(width / 30))):
        side = r.choice((-1, 1))
        start, high = x + side * r.uniform(.15, .5) * width, height * r.uniform(.55, 1)
        points, px, py, turn = [], start, y + r.uniform(-2, 5), -side * .35
        for i in range(15):
            points.append((px, py, turn))
            step = high * .2 * (1 - i / 19)
            px, py, turn = px + step * math.sin(turn), py - step * math.cos(turn), turn + side * (.06 + i * .047)
        path = "M" + " L".join(f"{a:.1f} {b:.1f}" for a, b, _ in points)
        spikes = "".join(f"M{a - 2.5 * math.sin(t):.1f} {b + 2.5 * math.cos(t):.1f} l{(8 * math.cos(t)) * s:.1f} {(8 * math.sin(t)) * s - 3:.1f} L{a + 2.5 * math.sin(t):.1f} {b - 2.5 * math.cos(t):.1f}Z"
                         for (a, b, t), s in zip(points[1:11:2], (1, -1, 1, -1, 1)))
        p.add(flat(spikes, "#3d2a45"), line(path, "#3d2a45", 5), line(path, "#8b6f94", 2.4))


def rubble(p, x, y, width):
    for _ in range(max(2, round(width / 26))):
        cx, cy, s = x + p.random.uniform(-.5, .5) * width, y + p.random.uniform(-3, 9), p.random.uniform(6, 12)
        p.solid(polygon([(cx - s, cy), (cx - s * .6, cy - s), (cx + s * .5, cy - s * 1.1), (cx + s, cy - s * .2), (cx + s * .5, cy + 3)], 3), "stone", 3.5, .5, 0)


@contextmanager
def weathered(p):
    """Fades the colours of what is drawn inside if the picture shows a ruin."""
    if p.ruined:
        grey = p.define("worn", '<filter id="%s" x="-20%%" y="-20%%" width="140%%" height="140%%" color-interpolation-filters="sRGB">'
                                '<feColorMatrix values=".44 .3 .05 0 .09  .17 .54 .05 0 .08  .16 .28 .3 0 .08  0 0 0 1 0"/></filter>')
    p.add(f'<g filter="{grey}">' if p.ruined else "<g>")
    yield
    p.add("</g>")


@contextmanager
def broken(p, left, right, lean=0):
    """Breaks off what is drawn inside along a jagged line from the height `left` to the height `right`."""
    half = p.half
    edge = [(-half + i * half / 7, -(left + (right - left) * i / 14) + (7 if i % 2 else -7) * p.random.uniform(.4, 1.4)) for i in range(15)]
    rim = p.define("rim", '<filter id="%s"><feComponentTransfer in="SourceAlpha"><feFuncA type="linear" slope="4" intercept="-3"/></feComponentTransfer>'
                          '<feMorphology operator="dilate" radius="1.2"/><feColorMatrix values="0 0 0 0 .2  0 0 0 0 .17  0 0 0 0 .2  0 0 0 1 0"/>'
                          '<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>')
    with placed(p, 0, 0, lean):
        p.add(f'<g filter="{rim}"><g clip-path="{p.clip(through(edge + [(half, 60), (-half, 60)], True))}">')
        yield
        p.add("</g></g>")
