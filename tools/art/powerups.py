"""The seven power-ups. 192 units make 96 pixels."""

from chips import line
from decor import leaves_at
from svg import HUES, Picture, box, circle, n, polygon, ring_points


def bomb(p):
    p.shadow(96, 174, 60, 10, .42)
    for x, turn in ((62, -9), (130, 9), (96, 0)):
        p.add(f'<g transform="rotate({turn} {x} 170)">')
        p.solid(box(x - 20, 56, 40, 112, 10), "red", 10)
        p.add(f'<ellipse cx="{x}" cy="58" rx="17" ry="7" fill="#ffd9b0" stroke="#6d0c22" stroke-width="4"/>',
              f'<path d="M{x - 13} 76 V150" stroke="#fff" stroke-opacity=".6" stroke-width="6" stroke-linecap="round"/></g>')
    p.solid(box(36, 98, 120, 26, 8), "gold", 9, .5, .7, 3)
    p.solid(circle(96, 111, 19), "cream", 7)
    p.add(line("M96 100 V111 L104 117", "#4a2810", 6))
    fuse = "M96 56 C92 30 112 18 134 28"
    p.add(line(fuse, "#3d220c", 12), line(fuse, "#e0c391", 6), f'<circle cx="140" cy="30" r="30" fill="{p.glow("#ffdf5a", .6)}"/>',
          f'<path d="{polygon(ring_points(140, 30, (22, 9), 14), 1)}" fill="#ff8a1e"/><path d="{polygon(ring_points(140, 30, (13, 5), 14), 1)}" fill="#fff7b8"/>')


def boots(p):
    p.shadow(98, 172, 66, 10, .42)
    wing = "M70 86 C40 92 14 76 10 42 C22 52 34 54 44 52 C30 42 26 30 28 18 C46 34 76 40 86 66Z"
    p.solid(wing, "cream", 9, .35)
    p.add(line("M20 56 C34 72 50 76 68 76 M38 36 C48 50 60 58 74 62", "#a4835a", 4, .7))
    shoe = "M66 36 L118 30 Q124 32 124 40 L122 96 C142 104 170 112 174 134 Q178 156 168 162 L70 162 Q58 160 60 146 C66 116 70 80 62 46 Q60 38 66 36Z"
    p.solid(shoe, "red", 10)
    p.solid("M62 150 H172 Q180 152 178 164 Q176 172 166 172 H68 Q56 170 57 158 Q58 150 62 150Z", "wood", 8)
    p.solid("M58 34 L120 26 Q130 28 129 42 Q128 52 120 54 L66 60 Q56 58 54 46 Q53 36 58 34Z", "gold", 8, .4)
    p.add(line("M100 84 L122 78 M98 102 L124 98", "#fff0c4", 7), '<path d="M78 72 C82 96 78 118 74 138" stroke="#fff" stroke-opacity=".5" stroke-width="8" fill="none" stroke-linecap="round"/>')


def lightning(p):
    p.add(f'<circle cx="96" cy="110" r="80" fill="{p.glow("#ffe45a", .4, .8)}"/>')
    p.solid(polygon([(104, 62), (146, 62), (120, 104), (146, 104), (74, 184), (92, 128), (62, 128)], 5), "yellow", 11)
    p.gloss("M108 70 L130 70 L106 106 L84 118Z", .9)
    p.solid("M40 84 C12 84 10 46 38 44 C42 18 82 8 98 30 C122 14 154 28 152 50 C178 52 176 86 150 86 C120 90 70 90 40 84Z", "ice", 10, .35)
    p.gloss("M34 60 C40 52 48 54 52 46 C58 30 80 28 90 38 C70 42 60 56 46 66Z")


def wind(p):
    p.add(f'<circle cx="96" cy="96" r="92" fill="{p.glow("#c9fff1", .5, .7)}"/>')
    gusts = "M22 70 H112 C144 70 144 26 112 28 C94 30 92 52 110 52 M14 98 H142 C184 98 180 156 144 150 C122 146 126 120 144 124 M34 126 H92 C120 126 118 168 92 166 C78 164 78 148 90 148"
    p.add(line(gusts, "#0d7f83", 23), line(gusts, "#8af0e2", 14), line(gusts, "#fff", 5, .95))
    for x, y, turn in ((52, 46, 70), (160, 74, 30), (46, 156, 100)):
        p.add(f'<g transform="translate({x} {y}) rotate({turn})">')
        p.solid("M0 14 C-13 4 -11 -12 0 -19 C11 -12 13 4 0 14Z", "green", 6)
        p.add("</g>")


def zoom(p):
    p.shadow(96, 176, 60, 9, .4)
    p.add(line("M118 118 L166 166", "#331b08", 36), line("M118 118 L166 166", "#a86a35", 24), line("M122 114 L166 158", "#e2ad70", 6, .9))
    p.solid(circle(80, 78, 64), "gold", 10, .5, .8, 4)
    p.solid(circle(80, 78, 46), "water", 7, .3)
    p.add(line("M80 50 V106 M52 78 H108 M68 62 L80 50 L92 62 M68 94 L80 106 L92 94 M64 66 L52 78 L64 90 M96 66 L108 78 L96 90", "#fff", 7, .95))
    p.gloss("M46 74 C46 52 66 40 86 42 C68 50 56 62 54 84 C48 86 46 82 46 74Z")


def tornado(p):
    p.shadow(100, 178, 36, 8, .45)
    for i, (x, y, rx, ry) in enumerate(((104, 166, 14, 7), (94, 146, 24, 11), (104, 122, 38, 15), (90, 94, 52, 18), (98, 62, 68, 21), (96, 32, 80, 20))):
        p.solid(circle(x, y, rx, ry), "purple" if i % 2 else "ice", 9, .4, .5, 3)
        p.add(f'<path d="M{x - rx * .7} {n(y - ry * .25)} Q{x} {n(y - ry * .95)} {n(x + rx * .6)} {n(y - ry * .4)}" stroke="#fff" stroke-opacity=".85" stroke-width="5" fill="none" stroke-linecap="round"/>')
    p.add('<ellipse cx="96" cy="33" rx="52" ry="9" fill="#331060" fill-opacity=".55"/>')
    p.add('<g transform="translate(160 124)">')
    leaves_at(p, 0, 0, .6)
    p.add("</g>")


def morningstar(p):
    p.shadow(90, 178, 66, 9, .4)
    p.add(line("M104 106 L30 176", "#331b08", 32), line("M104 106 L30 176", "#a86a35", 20), line("M96 106 L32 166", "#e2ad70", 5, .9))
    for t in (.45, .75):
        x, y = 104 - 74 * t, 106 + 70 * t
        p.add(line(f"M{n(x - 10)} {n(y - 10)} L{n(x + 10)} {n(y + 10)}", "#6b3506", 13), line(f"M{n(x - 9)} {n(y - 9)} L{n(x + 9)} {n(y + 9)}", "#f2b632", 7))
    p.solid(polygon(ring_points(122, 72, (68, 42), 18, 0), [3, 6] * 9), "silver", 9, .6)
    p.solid(circle(122, 72, 42), "stone", 7, .6)
    for x, y in ((104, 60), (138, 60), (120, 86), (146, 88), (98, 90)):
        p.solid(polygon([(x, y - 12), (x + 10, y + 6), (x - 10, y + 6)], 2), "silver", 5, .5, .6, 1)
    p.gloss("M90 64 C92 48 108 38 122 38 C110 46 100 56 98 72 C92 76 89 70 90 64Z")


POWERUPS = {"Bomb": bomb, "Boots": boots, "Lightning": lightning, "Wind": wind, "Zoom": zoom, "Tornado": tornado, "Morningstar": morningstar}


def draw(art):
    for name, draw_it in POWERUPS.items():
        p = Picture(96, 96, 2)
        draw_it(p)
        p.save(f"{art}/board/powerups/{name}.svg")
