"""The rounded wooden rim around the field, cut into the tiles of closed cells. Units as in tiles.py."""

from chips import line
from decor import DECOR, bush, dry_grass, fallen_leaves, leaves_at, snow_heap, snowman, snowy_bush, snowy_fir, snowy_stump, stump
from svg import box, circle, n, polygon, ring_points
from tiles import CELL, sheet

RIM = 26  # width of the rim; the outer corners are as round as it allows
FILLET = 16  # roundness of the inner corners

SHADOW_STEPS = 12

# Layers of the rim from the ground up: colour and how far each reaches from the field. The last one is
# the floor, in the inner corners.
LAYERS = (("#3a1f0c", RIM), ("#8d5226", RIM - 6), ("#b87a3e", RIM - 8), ("#d9a05c", RIM - 15), ("#8d5226", 7), ("#4a2810", 4), ("#9e7645", 0))


def rim(field):
    """The rim as one path, as a function of its reach. `field` names the neighbours that belong to the field."""
    def path(reach):
        parts = []
        r = reach
        sides = {"n": f"M0 0 H152 V{r} H0Z", "s": f"M0 {152 - r} H152 V152 H0Z", "w": f"M0 0 H{r} V152 H0Z", "e": f"M{152 - r} 0 H152 V152 H{152 - r}Z"}
        parts += [sides[side] for side in field if side in sides]
        corners = {"nw": (0, 0), "ne": (152, 0), "sw": (0, 152), "se": (152, 152)}
        for name, (x, y) in corners.items():
            dx, dy = 1 if x == 0 else -1, 1 if y == 0 else -1
            if name in field:
                sweep = int(dx * dy > 0)
                parts.append(f"M{x} {y} H{x + dx * r} A{r} {r} 0 0 {sweep} {x} {y + dy * r}Z")
            elif name[0] in field and name[1] in field:
                f = FILLET + RIM - r
                ax, ay, sweep = x + dx * r, y + dy * r, int(dx * dy < 0)
                parts.append(f"M{ax} {ay} H{ax + dx * f} A{f} {f} 0 0 {sweep} {ax} {ay + dy * f}Z")
        return " ".join(parts)
    return path


def ground_shadow(field, reach):
    """Extends the field and its rim beyond the tile, so that the shadows of neighbours meet."""
    far, near = 152 - reach, reach
    corners = {"se": (far, far), "sw": (near - 300, far), "ne": (far, near - 300), "nw": (near - 300, near - 300)}
    sides = {"s": (-150, far, 450, 300), "n": (-150, near - 300, 450, 300), "e": (far, -150, 300, 450), "w": (near - 300, -150, 300, 450)}
    return " ".join(box(*sides[f]) if f in sides else box(*corners[f], 300, 300, reach) for f in field)


def border(*field, extra=None):
    path = rim(field)

    def draw_tile(p):
        # In layers, not blurred: a blur fades at the edges of the sheet, and the shadow would have gaps.
        for step in range(SHADOW_STEPS):
            p.add(f'<path d="{ground_shadow(field, RIM + 19 - 1.6 * step)}" fill="#0c2412" fill-opacity="{n(.006 * (step + 1))}"/>')
        for colour, reach in LAYERS:
            p.add(f'<path d="{path(reach)}" fill="{colour}"/>')
        if extra:
            extra(p)
    return draw_tile


def grain(*strokes):
    return lambda p: p.add(*(line(f"M{x} {y} q{w / 2} {bend} {w} 0", "#7a431d", 3, .75) for x, y, w, bend in strokes))


def nails(p):
    for x in (38, 114):
        p.add(f'<circle cx="{x}" cy="137" r="6" fill="#4a2810"/><circle cx="{x}" cy="136" r="4.5" fill="#ffd36a"/><circle cx="{x - 1}" cy="134.5" r="1.7" fill="#fff"/>')


def joint(p):
    p.add(line("M76 130 V147", "#4a2810", 4), line("M80 131 V147", "#f0c084", 2, .7))
    for x in (62, 90):
        p.add(f'<circle cx="{x}" cy="138" r="4" fill="#4a2810"/>')


def cap(hue):
    """A round head on the outer corner."""
    def draw_cap(p):
        p.solid(circle(142, 142, 13), hue, 6, .5, .8, 2)
        p.add('<ellipse cx="138" cy="137" rx="5" ry="3.5" fill="#fff" fill-opacity=".7"/>')
    return draw_cap


def corner_leaf(*hues):
    def draw_leaves(p):
        for hue, (x, y, turn) in zip(hues, ((136, 144, -70), (146, 137, -20))):
            p.add(f'<g transform="translate({x} {y}) rotate({turn})">')
            leaves_at(p, 0, 4, .62, hue)
            p.add("</g>")
        for x, y in ((139, 139), (147, 145)):
            p.solid(circle(x, y, 4.5), "red", 4, .3, .6, 1)
    return draw_leaves


def corner_star(p):
    p.solid(polygon(ring_points(141, 141, (12, 6.5), 10, -45), 2), "gold", 5, .4, .6, 2)


TILES = {
    10: border("s"), 12: border("s", extra=grain((20, 139, 40, 3), (84, 134, 46, -3))), 13: border("s", extra=nails),
    14: border("s", extra=grain((36, 134, 60, 4))), 15: border("s", extra=joint), 16: border("s"), 18: border("s"),
    0: border("se"), 1: border("se"), 2: border("se", extra=cap("gold")), 3: border("se"), 4: border("se", extra=corner_leaf("green", "foliage")), 19: border("se", extra=cap("wood")),
    5: border("s", "e"), 6: border("s", "e", "nw"), 7: border("s", "ne"), 8: border("s", "ne", "nw"), 9: border("s", "n"),
    11: border("s", "e", "w"), 17: border("n", "e", "s", "w"),
    20: border("se", "sw"), 21: border("se", "nw"), 22: border("se", "sw", "ne"), 23: border("se", "sw", "ne", "nw"),
}
for i, name in enumerate(("bush", "flowers", "mushrooms", "rock", "stump", "grass", "lantern", "sign", "fence", "pond", "fern", "toadstool")):
    TILES[24 + i] = DECOR[name]


def drift(p):
    p.solid("M26 130 Q34 116 52 121 Q68 112 86 120 Q108 114 122 129 Q116 139 104 135 Q98 146 88 136 Q70 141 58 135 Q48 145 42 135 Q30 138 26 130Z", "ice", 5, .15, 0)


# In autumn and in winter these replace green and flowering tiles.
AUTUMN = dict(enumerate((border("se", extra=corner_leaf("ginger", "gold")), lambda p: bush(p, hue="ginger", light="#ffd27a"), fallen_leaves,
                         lambda p: stump(p, sprouting=False), dry_grass)))
WINTER = dict(enumerate((border("s", extra=drift), snowy_bush, snowman, snow_heap, snowy_stump, snowy_fir)))


def draw(art):
    sheet(AUTUMN, 3, 2).save(f"{art}/board/tiles/autumn_sheet.svg")
    sheet(WINTER, 3, 2).save(f"{art}/board/tiles/winter_sheet.svg")
    sheet(TILES, 5, 4).save(f"{art}/board/tiles/borders_sheet.svg")
    sheet(TILES, 4, 4, first=20).save(f"{art}/board/tiles/borders_sheet_tx2.svg")
