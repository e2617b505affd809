"""Writes the pictures of the docks and maps over the board to content/art/hud."""

import math
from pathlib import Path

from svg import box, circle, n, polygon, ring_points

TONES = {
    "gold": ("#fff2a8", "#f2b632", "#b96a10", "#6b3506"),
    "wood": ("#dca05c", "#a86a35", "#6e3c1b", "#4a2810"),
    "paper": ("#fff9e8", "#f6e5be", "#e2c893", "#7d5a34"),
    "blue": ("#a8ecff", "#2f9be8", "#1553b0", "#0d2f70"),
    "red": ("#ff9a7a", "#e8402f", "#a31328", "#6d0c22"),
    "green": ("#d6f78a", "#62b832", "#23762c", "#124a20"),
    "purple": ("#f3c0ff", "#a24be0", "#5a1f9c", "#331060"),
    "stone": ("#ffffff", "#dfe3e6", "#b4bbc2", "#5b6370"),
    "white": ("#ffffff", "#f0f0f0", "#c8c8c8", "#4a2810"),
}


def solid(path, tone, line=2.5):
    return (f'<path d="{path}" fill="url(#{tone})" stroke="{TONES[tone][3]}" '
            f'stroke-width="{line}" stroke-linejoin="round"/>')


def flat(path, colour, opacity=1, blur=0):
    soft = f' filter="url(#blur{blur})"' if blur else ""
    return f'<path d="{path}" fill="{colour}" fill-opacity="{opacity}"{soft}/>'


def line(path, colour, width, opacity=1):
    return (f'<path d="{path}" fill="none" stroke="{colour}" stroke-opacity="{opacity}" '
            f'stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>')


def save(name, width, height, *parts, border=None):
    body = "\n  ".join(parts)
    defs = [f'<radialGradient id="{tone}" cx=".36" cy=".28" r=".85"><stop stop-color="{light}"/>'
            f'<stop offset=".55" stop-color="{middle}"/><stop offset="1" stop-color="{dark}"/></radialGradient>'
            for tone, (light, middle, dark, _) in TONES.items() if f"#{tone})" in body]
    defs += [f'<filter id="blur{blur}" x="-60%" y="-60%" width="220%" height="220%">'
             f'<feGaussianBlur stdDeviation="{blur}"/></filter>'
             for blur in range(1, 30) if f"#blur{blur})" in body]
    edges = f' data-border="{border}"' if border else ""
    Path(f"art/hud/{name}.svg").write_text(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}"{edges}>\n'
        f'  <defs>{"".join(defs)}</defs>\n  {body}\n</svg>\n')


def spokes(centre, inner, outer, count):
    return " ".join(f"M{n(a[0])} {n(a[1])} L{n(b[0])} {n(b[1])}" for a, b in zip(
        ring_points(centre, centre, [inner], count), ring_points(centre, centre, [outer], count)))


def dial():
    save("dial", 112, 112, solid(circle(56, 56, 54), "gold"), flat(circle(56, 56, 48.5), "#4a2810"),
         flat(circle(56, 57, 46), "#d9bd88"))
    save("dial_fill", 96, 96, solid(circle(48, 48, 46.5), "white", 0))
    save("clock_marks", 112, 112, line(spokes(56, 38, 44, 12), "#4a2810", 3, 0.7))
    save("clock_hand", 96, 96, solid(polygon([(48, 7), (54, 52), (48, 60), (42, 52)], 2), "red", 2),
         solid(circle(48, 48, 6.5), "gold", 2))
    icicles = [(10, 10), (162, 10), (162, 52), (152, 34), (142, 66), (130, 32), (112, 44), (98, 28),
               (76, 38), (56, 28), (42, 58), (30, 34), (18, 74), (10, 44)]
    save("ice", 172, 200, flat(box(9, 9, 154, 178, 26), "#8fd8ff", 0.5),
         line(box(10, 10, 152, 176, 26), "#e8f8ff", 5, 0.95), flat(polygon(icicles, 3), "#f2fbff", 0.92),
         line("M24 160 L62 112 M36 170 L56 146 M150 96 L128 122 L140 140 L122 166", "#fff", 3, 0.7))


def glow():
    rays = " ".join(polygon([(128, 128)] + [
        (128 + 122 * math.cos(turn), 128 + 122 * math.sin(turn))
        for turn in (math.tau * (i + side) / 12 for side in (-0.2, 0.2))]) for i in range(12))
    save("sunburst", 256, 256,
         '<radialGradient id="fade" gradientUnits="userSpaceOnUse" cx="128" cy="128" r="120">'
         '<stop offset=".25" stop-color="#fffbe0"/><stop offset="1" stop-color="#ffd84a" stop-opacity="0"/>'
         '</radialGradient>', flat(rays, "url(#fade)", 1, 2), flat(circle(128, 128, 58), "#fff1b0", 0.8, 16))


def slots():
    save("slot", 64, 64, solid(circle(32, 32, 30), "wood", 2), flat(circle(32, 32, 25.5), "#3a1d0c"),
         flat(circle(32, 34, 23), "#5a3214"))
    stone, dent = (polygon(ring_points(44, 46, [radius], 5), round) for radius, round in ((39, 12), (30, 9)))
    save("rune_socket", 88, 88, flat(stone, "#1a0d06", .3, 2), solid(stone, "stone", 3), flat(dent, "#7d8590"),
         line(dent, "#565e6a", 3), line("M22 62 L30 70 H58 L66 62", "#fff", 2.5, .7))
    save("slot_glow", 80, 80, flat(circle(40, 40, 31), "#ffe27a", 1, 4), solid(circle(40, 40, 28), "gold", 2),
         flat(circle(40, 40, 23), "#fff7c8"))
    save("light_off", 32, 32, flat(circle(16, 16, 10), "#3a1d0c"), flat(circle(16, 17, 7), "#5a3214"))
    save("light_on", 32, 32, flat(circle(16, 16, 11), "#d6f78a", 1, 2), solid(circle(16, 16, 9), "green", 2),
         flat(circle(13, 13, 3), "#fff", 0.8))


def sea(width, height):
    """Deep water, engraved as on an old chart."""
    yield flat(box(0, 0, width, height), "#1f4f6b")
    for x, y, wide in ((160, 120, 190), (500, 330, 230), (330, 60, 150), (90, 400, 160)):
        yield flat(circle(x, y, wide, wide * .6), "#2f6f8c", .55, 29)
    for row in range(height // 30):
        for x in range(20 + row % 2 * 62 + row * 37 % 23, width - 40, 124):
            yield line(f"M{x} {row * 30 + 18} q8 -7 16 0 t16 0 t16 0", "#9fd4e0", 2, .34)


def cloud(x, y, size):
    """Lit from the upper left, and shaded below."""
    puffs = ((-58, 12, 30), (-24, -8, 38), (20, -14, 42), (58, 8, 32), (4, 16, 44))
    def shape(dx, dy, grow=1):
        return " ".join(circle(x + (px + dx) * size, y + (py + dy) * size, r * size * grow, r * size * grow * .72) for px, py, r in puffs)
    yield flat(shape(10, 22), "#0d2a3d", .3, 8)
    yield flat(shape(0, 5), "#5b8499", .5, 3)
    yield flat(shape(-3, -3, .9), "#8fb4c2", .5, 3)
    yield flat(shape(-8, -9, .62), "#c4dde2", .45, 5)


def maps():
    save("map_frame", 128, 128, line(box(17, 20, 94, 94, 20), "#1a0d06", 16, 0.25),
         line(box(16, 16, 96, 96, 20), "#3a1d0c", 18), line(box(16, 16, 96, 96, 20), "#a86a35", 11),
         line(box(13, 13, 102, 102, 23), "#dca05c", 2.5, 0.8), line(box(23, 23, 82, 82, 13), "#f6e5be", 4),
         border="44 44 44 44")
    save("camera_frame", 32, 32, line(box(4, 4, 24, 24, 6), "#2a1408", 6.5, 0.55),
         line(box(4, 4, 24, 24, 6), "#fff", 3.5), border="12 12 12 12")
    save("fog", 640, 480, *sea(640, 480), *(part for at in ((84, 66, 1.15), (352, 40, .9), (560, 118, 1.2), (214, 190, .75), (40, 300, 1),
                                                           (430, 262, .95), (600, 400, 1.1), (250, 380, 1.25), (96, 452, .85), (462, 468, .8)) for part in cloud(*at)))
    save("map_mist", 128, 128, flat(circle(64, 66, 40, 30), "#dbe6d6", .8, 10),
         flat(" ".join(circle(x, y, r, r * .7) for x, y, r in ((42, 70, 18), (64, 60, 24), (86, 70, 19))), "#dbe6d6", .8, 4))
    save("map_spark", 96, 96, flat(circle(48, 48, 26), "#ffe27a", 0.9, 8),
         solid(polygon(ring_points(48, 48, [42, 12], 8), 2), "gold", 2))
    save("compass", 84, 84, solid(circle(42, 42, 39), "gold"), solid(circle(42, 42, 31), "paper", 2),
         line(spokes(42, 24, 28, 8), "#7d5a34", 2))
    save("compass_arrow", 84, 84, solid(polygon([(33, 42), (51, 42), (42, 68)], 1), "white", 2),
         solid(polygon([(33, 42), (42, 10), (51, 42)], 1), "red", 2), solid(circle(42, 42, 4), "gold", 1.5))
    save("eye", 96, 96, solid("M5 48 Q48 -2 91 48 Q48 98 5 48Z", "paper", 4), solid(circle(48, 48, 20), "blue"),
         flat(circle(48, 48, 9), "#10203a"), flat(circle(41, 41, 5), "#fff", 0.9))


def icons():
    save("slot_machine", 96, 96, line("M80 62 L87 58 L87 30", "#3b4250", 5), solid(circle(87, 26, 7), "red", 2),
         solid(box(8, 12, 70, 74, 14), "red"), solid(box(14, 32, 58, 32, 6), "gold", 2), *(
             solid(box(18 + 17 * i, 36, 16, 24, 3), "paper", 1.5) + solid(circle(26 + 17 * i, 48, 5), tone, 1.5)
             for i, tone in enumerate(("purple", "green", "blue"))),
         solid(polygon(ring_points(43, 20, [12, 5.5], 10), 1), "gold", 2), flat(box(26, 70, 34, 8, 4), "#6d0c22"))


def draw(art):
    Path(art, "hud").mkdir(parents=True, exist_ok=True)
    for pictures in (dial, glow, slots, maps, icons):
        pictures()
