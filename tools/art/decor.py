"""Small plants and things that decorate a cell. A cell is 152 units wide; everything stands on its ground."""

import math

from chips import line
from svg import HUES, box, circle, n, polygon, ring_points


def bed(p, width, height, hue, top=0):
    """The wooden frame and the ground of a thing that covers many cells."""
    p.add(f'<rect y="{top}" width="{width}" height="{height}" fill="#a57d49"/>')  # like the gaps between cells
    p.solid(box(5, top + 5, width - 10, height - 10, 30), "wood", 12, .45, .5, 4)
    p.solid(box(27, top + 27, width - 54, height - 54, 18), hue, 11, .35, .2, 4)


def flower(p, x, y, r, hue):
    petals = "".join(circle(x + r * math.cos(a), y + r * math.sin(a), r * .72) for a in (i * 2 * math.pi / 5 - 1.57 for i in range(5)))
    dark = HUES[hue][3]
    p.add(f'<path d="{petals}" fill="{dark}" stroke="{dark}" stroke-width="7"/>', f'<path d="{petals}" fill="{p.radial(hue)}"/>',
          f'<circle cx="{x}" cy="{y}" r="{n(r * .6)}" fill="#ffc62e" stroke="#b96a10" stroke-width="3"/>')


def leaves_at(p, x, y, size, hue="green"):
    _, middle, _, edge = HUES[hue]
    for turn in (-60, 50):
        p.add(f'<path transform="translate({x} {y}) rotate({turn}) scale({size})" d="M0 0 C-14 -12 -12 -32 0 -42 C12 -32 14 -12 0 0Z" '
              f'fill="{middle}" stroke="{edge}" stroke-width="5"/>')


def flowers(p):
    p.shadow(76, 128, 48, 8, .3)
    for x, y, r, hue in ((48, 74, 15, "pink"), (104, 62, 17, "cream"), (80, 102, 14, "purple")):
        p.add(line(f"M{x} {y} Q{x + 4} {y + 24} 76 128", "#124a20", 9), line(f"M{x} {y} Q{x + 4} {y + 24} 76 128", "#62b832", 4))
    leaves_at(p, 76, 130, .9)
    for x, y, r, hue in ((48, 74, 15, "pink"), (104, 62, 17, "cream"), (80, 102, 14, "purple")):
        flower(p, x, y, r, hue)


def mushroom(p, x, y, s, hue):
    p.add(f'<g transform="translate({x} {y}) scale({s})">')
    p.solid("M-13 0 C-10 -18 -10 -30 -12 -40 H12 C10 -30 10 -18 13 0 Q0 8 -13 0Z", "cream", 7)
    p.solid("M-38 -34 C-38 -66 -18 -80 0 -80 C18 -80 38 -66 38 -34 Q0 -22 -38 -34Z", hue, 8)
    p.add("".join(f'<ellipse cx="{a}" cy="{b}" rx="{c}" ry="{c * .8}" fill="#fff6e0"/>' for a, b, c in ((-16, -56, 7), (10, -64, 6), (18, -44, 6), (-4, -41, 5))))
    p.add("</g>")


def mushrooms(p):
    p.shadow(76, 130, 50, 8, .34)
    mushroom(p, 92, 126, .95, "red")
    mushroom(p, 46, 132, .62, "red")


def toadstool(p):
    p.shadow(76, 134, 44, 9, .34)
    mushroom(p, 76, 132, 1.3, "purple")


def stone(p, x, y, s, hue="stone"):
    p.solid(polygon([(x - s, y), (x - s * .8, y - s * .7), (x - s * .1, y - s), (x + s * .75, y - s * .75), (x + s, y - s * .1), (x + s * .8, y + s * .25),
                     (x - s * .8, y + s * .3)], s * .25), hue, 8, .5, .6, 3)
    p.add(f'<path d="M{n(x - s * .6)} {n(y - s * .55)} L{n(x - s * .1)} {n(y - s * .8)} L{n(x + s * .3)} {n(y - s * .7)} L{n(x - s * .2)} {n(y - s * .4)}Z" fill="#fff" fill-opacity=".45"/>')


def pebbles(p):
    p.shadow(76, 122, 50, 8, .3)
    stone(p, 92, 100, 27)
    stone(p, 50, 112, 18, "rock")
    stone(p, 86, 124, 12)


def rock(p):
    p.shadow(76, 132, 62, 10, .38)
    stone(p, 72, 112, 54)
    stone(p, 116, 126, 22, "rock")


def blades(p, x, y, s, light="#c6ee6a", dark="#4b9c32", edge="#24591c"):
    for dx, lean, high in ((-30, -26, 44), (-16, -12, 66), (0, 2, 80), (15, 14, 62), (29, 28, 42)):
        leaf = f"M{n(x + (dx - 8) * s)} {n(y)} Q{n(x + (dx - 4 + lean * .3) * s)} {n(y - high * .6 * s)} {n(x + (dx + lean) * s)} {n(y - high * s)} " \
               f"Q{n(x + (dx + 8 + lean * .3) * s)} {n(y - high * .5 * s)} {n(x + (dx + 8) * s)} {n(y)}Z"
        p.add(f'<path d="{leaf}" fill="{p.linear(light, dark)}" stroke="{edge}" stroke-width="{n(6 * s)}" stroke-linejoin="round"/>')


def grass(p):
    p.shadow(76, 128, 46, 7, .3)
    blades(p, 76, 128, 1)


def dry_grass(p):
    p.shadow(76, 128, 46, 7, .3)
    blades(p, 76, 128, 1, "#ffe08a", "#c98a2e", "#70440c")


def fern(p):
    p.shadow(76, 132, 56, 8, .3)
    for turn in (-62, -32, 0, 32, 62):
        p.add(f'<g transform="translate(76 132) rotate({turn})">', line("M0 0 Q2 -50 0 -92", "#143f27", 8))
        for i in range(1, 8):
            for side in (-1, 1):
                length = 22 - abs(i - 3) * 3
                p.add(line(f"M0 {-i * 12} l{side * length} -9", "#143f27", 10))
        for i in range(1, 8):
            for side in (-1, 1):
                p.add(line(f"M0 {-i * 12} l{side * (22 - abs(i - 3) * 3)} -9", "#6cbf4c", 5.5))
        p.add(line("M0 0 Q2 -50 0 -92", "#9ad066", 3), "</g>")


def fallen_leaves(p):
    p.shadow(76, 120, 50, 8, .22)
    for x, y, turn, hue in ((46, 92, -40, "red"), (104, 74, 60, "yellow"), (86, 118, 110, "gold"), (58, 50, 20, "ginger")):
        p.add(f'<g transform="translate({x} {y}) rotate({turn})">')
        p.solid("M0 24 C-22 10 -20 -18 0 -30 C20 -18 22 10 0 24Z", hue, 7)
        p.add(line("M0 32 V-18 M0 8 L-9 -2 M0 8 L9 -2", HUES[hue][3], 3, .6), "</g>")


def bush(p, berries=True, hue="foliage", light="#b5e070"):
    p.shadow(76, 134, 64, 10, .4)
    body = "M14 118 C0 96 14 72 34 72 C34 44 66 32 84 46 C106 34 132 52 126 78 C146 84 150 112 134 128 C100 142 44 142 14 118Z"
    p.solid(body, hue, 10)
    p.add(f'<g clip-path="{p.clip(body)}">' + "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{light}" fill-opacity=".5"/>'
          for x, y, r in ((48, 84, 15), (84, 62, 17), (112, 90, 12), (66, 108, 11))) + "</g>")
    if berries:
        for x, y in ((38, 108), (72, 86), (108, 72), (100, 116), (60, 62)):
            p.solid(circle(x, y, 6.5), "red", 4, .3, 0)


def stump(p, sprouting=True):
    p.shadow(76, 132, 56, 10, .4)
    p.solid("M30 62 C34 92 26 112 12 126 Q30 136 46 126 Q76 142 106 126 Q124 136 140 126 C126 112 118 92 122 62Z", "bark", 9)
    p.add(line("M50 84 Q52 106 46 118 M78 90 V124 M104 84 Q102 106 108 116", "#331b08", 4, .5),
          f'<ellipse cx="76" cy="60" rx="47" ry="22" fill="#dca05c" stroke="#331b08" stroke-width="8"/>',
          '<ellipse cx="76" cy="60" rx="31" ry="14" fill="none" stroke="#a0622c" stroke-width="4"/><ellipse cx="76" cy="60" rx="15" ry="6.5" fill="none" stroke="#a0622c" stroke-width="4"/>')
    if sprouting:
        leaves_at(p, 118, 66, .7)


def lantern(p):
    p.shadow(76, 138, 30, 7, .4)
    p.add(f'<circle cx="76" cy="58" r="70" fill="{p.glow("#ffd75a", .4, .7)}"/>')
    p.solid(box(68, 84, 16, 54, 4), "wood", 8)
    p.solid(box(50, 36, 52, 50, 10), "yellow", 9, .3)
    p.add(line("M67 38 V84 M85 38 V84", "#4a2810", 5), '<circle cx="76" cy="62" r="12" fill="#fff" fill-opacity=".8"/>')
    p.solid(polygon([(76, 8), (114, 38), (38, 38)], 6), "wood", 8)


def sign(p):
    p.shadow(76, 136, 34, 7, .4)
    p.solid(box(69, 30, 15, 108, 4), "bark", 8)
    p.solid(polygon([(18, 36), (112, 36), (138, 58), (112, 80), (18, 80)], 7), "wood", 9)
    p.add(line("M36 58 H106 M92 46 L106 58 L92 70", "#fff0c4", 8))


def fence(p):
    p.shadow(76, 132, 74, 7, .35)
    for y in (70, 104):
        p.solid(box(-8, y, 168, 14, 2), "wood", 7)
    for x in (22, 76, 130):
        p.solid(polygon([(x - 13, 52), (x, 36), (x + 13, 52), (x + 13, 132), (x - 13, 132)], 5), "wood", 8)


def pond(p):
    p.solid(circle(76, 92, 62, 38), "rock", 9)
    p.solid(circle(76, 90, 50, 28), "water", 5)
    p.add(line("M46 84 q12 -6 24 0 M84 100 q12 -6 24 0", "#fff", 4, .7))
    p.solid("M92 80 a17 10 0 1 1 -10 -9 l2 9Z", "green", 5)
    flower(p, 82, 74, 7, "pink")


def snow(p, path):
    p.solid(path, "ice", 7, .1, 0)
    p.gloss(path, .9)


def snow_heap(p):
    snow(p, "M14 134 C20 108 44 104 54 106 C64 84 98 86 106 108 C124 106 136 120 138 134 Q76 142 14 134Z")
    p.glint(108, 96, 14)


def snowy_bush(p):
    bush(p)
    snow(p, "M20 84 C22 74 28 70 34 70 C34 42 66 30 84 44 C106 32 134 50 127 78 Q114 86 106 72 Q92 84 80 70 Q64 86 54 78 Q40 96 20 84Z")


def snowy_stump(p):
    stump(p, False)
    snow(p, "M26 62 C24 26 128 26 126 62 Q122 84 106 78 Q94 98 80 82 Q60 90 50 78 Q30 82 26 62Z")


def snowy_fir(p):
    p.solid(box(68, 112, 16, 24, 3), "bark", 7)
    for half, top, foot in ((52, 62, 120), (41, 36, 90), (29, 8, 58)):
        p.solid(polygon([(76, top), (76 + half, foot), (76 - half, foot)], 7), "foliage", 8, .4, 0)
        reach, hem = half * .72, top + (foot - top) * .72
        p.add(f'<path d="M76 {top + 3} L{n(76 + reach)} {n(hem)}{f" q{n(-reach / 3)} 12 {n(-reach * 2 / 3)} 0" * 3}Z" fill="#f2faff"/>')


def snowman(p):
    p.add(line("M48 96 L20 78 M104 96 L132 76 M30 84 l-2 -14 M122 83 l12 4", "#52300f", 6))
    snow(p, circle(76, 106, 35, 31))
    snow(p, circle(76, 56, 25))
    p.solid("M52 72 Q76 86 100 72 V84 L96 86 L100 108 H86 L84 90 Q66 92 52 84Z", "red", 5, .3, 0)
    p.solid("M50 40 L58 36 L60 12 H92 L94 36 L102 40Z", "dark", 6, .3, 0)
    p.add(line("M67 52 h0 M85 52 h0 M72 104 h0 M72 120 h0", "#12152a", 7), '<path d="M74 57 L96 63 L74 66Z" fill="#f07a1e"/>')


DECOR = {"bush": bush, "flowers": flowers, "mushrooms": mushrooms, "rock": rock, "stump": stump, "grass": grass, "lantern": lantern,
         "sign": sign, "fence": fence, "pond": pond, "fern": fern, "toadstool": toadstool, "pebbles": pebbles, "leaves": fallen_leaves}
