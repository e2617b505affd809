"""Writes the cards, signs and gift box of the shop and the daily rewards to content/art/shop."""

from item_parts import mark, rod, shine
from svg import HUES, Picture, box, circle, polygon, ring_points


def card(edge, top, bottom):
    """A coloured plate that stretches, for one offer or one day."""
    p = Picture(96, 96, border="30 30 30 34", scale=2)
    p.add(f'<path d="{box(2, 6, 92, 89, 24)}" fill="#2a1408" fill-opacity=".28"/>',
          f'<path d="{box(2, 2, 92, 89, 24)}" fill="{edge}"/>',
          f'<path d="{box(5, 5, 86, 83, 21)}" fill="{p.linear(top, top, bottom, bottom)}"/>',
          f'<path d="{box(7, 7, 82, 79, 19)}" fill="none" stroke="{p.linear(("#ffffff", .8), ("#ffffff", .15))}" stroke-width="3"/>')
    return p


def tag(hue):
    p = Picture(80, 40, border="22 0 22 0", scale=2.5)
    light, middle, dark, outline = HUES[hue]
    p.add(f'<rect x="2" y="2" width="76" height="36" rx="18" fill="{p.linear(light, middle, middle, dark)}" '
          f'stroke="{outline}" stroke-width="2.5"/>')
    return p


def progress():
    """The daily quest's bar at its full length: it is cut off, not stretched."""
    p = Picture(448, 32, scale=2)
    p.add(f'<path d="{box(0, 0, 448, 32, 18)}" fill="{p.linear(*HUES["green"][:3])}"/>')
    p.gloss(box(10, 3, 428, 11, 6), .6)
    return p


def burst():
    p = Picture(200, 200)
    p.shadow(100, 108, 86, 86, .35, 3)
    p.solid(polygon(ring_points(100, 98, (94, 76), 28), 5), "red", 7, .35, .6, 3)
    p.add('<circle cx="100" cy="98" r="66" fill="none" stroke="#fff2a8" stroke-width="3" stroke-dasharray="2 8" stroke-linecap="round"/>')
    return p


def awning():
    """The striped roof of a market stall."""
    stripes, width = 17, 100
    p = Picture(stripes * width + 16, 136)
    for shadow in (True, False):
        for i in range(stripes):
            x, lean = 8 + i * width, (i - stripes / 2) * -4
            path = f"M{x + lean} 8 H{x + width + lean - 4} L{x + width} 74 V84 a50 40 0 0 1 -100 0 V74Z"
            light, middle, dark, outline = HUES["cream" if i % 2 else "red"]
            if shadow:
                p.add(f'<path d="{path}" transform="translate(0 9)" fill="#2a1408" fill-opacity=".22"/>',
                      f'<path d="{path}" stroke="#6d0c22" stroke-width="7" stroke-linejoin="round"/>')
            else:
                p.add(f'<path d="{path}" fill="{p.linear(dark, middle, light, middle, middle)}"/>')
    p.add(f'<path d="M10 75 H{stripes * width + 6}" stroke="#6d0c22" stroke-opacity=".22" stroke-width="3"/>')
    return p


def gift_box():
    p = Picture(280, 220, scale=1.6)
    p.shadow(140, 204, 126, 11, size=3)
    p.solid(polygon([(30, 20), (250, 20), (240, 202), (40, 202)], 14), "blue", 8, .5, .6, 4)
    p.add(f'<path d="{box(34, 10, 212, 26, 10)}" fill="#0d2f70" stroke="#0d2f70" stroke-width="8"/>',
          f'<ellipse cx="140" cy="22" rx="100" ry="14" fill="{p.glow("#fff2a8", .8)}"/>')
    for x, y in ((66, 78), (94, 126), (68, 170), (214, 78), (186, 126), (212, 170)):
        p.add(f'<path d="{polygon(ring_points(x, y, (14, 7), 10), 2)}" fill="#fff" fill-opacity=".55"/>')
    p.solid(box(116, 38, 48, 164, 3), "yellow", 6, .4, .6, 3)
    shine(p, "M128 56 V150", 6, .6)
    return p


def gift_lid():
    p = Picture(280, 170, scale=1.6)
    for side in (-1, 1):
        def x(away):
            return 140 + side * away
        p.solid(f"M140 96 C{x(20)} 30 {x(72)} -4 {x(92)} 26 C{x(112)} 60 {x(72)} 102 140 100Z", "yellow", 8, .4, .6, 3)
        p.add(f'<path d="M{x(16)} 90 C{x(32)} 58 {x(60)} 42 {x(68)} 52 C{x(74)} 66 {x(48)} 86 {x(16)} 90Z" fill="#8a4306" fill-opacity=".6"/>')
    p.solid(box(12, 98, 256, 62, 14), "blue", 8, .4, .7, 4)
    p.gloss(box(24, 104, 232, 20, 9), .55)
    p.solid(box(112, 98, 56, 62, 3), "yellow", 6, .35, .6, 3)
    p.solid(circle(140, 88, 25, 21), "yellow", 7, .4, .6, 3)
    p.glint(72, 30, 15)
    return p


def confetti(hue):
    p = Picture(24, 24)
    p.add(f'<path d="M2 7 Q12 2 22 8 V17 Q12 11 2 16Z" fill="{p.linear(*HUES[hue][:2], HUES[hue][1])}"/>')
    return p


def clipboard():
    p = Picture(220, 260)
    p.shadow(110, 246, 90, 8)
    p.solid(box(22, 26, 176, 218, 18), "wood", 8)
    p.solid(box(38, 46, 144, 182, 8), "cream", 4, .15)
    p.solid(box(72, 12, 76, 44, 12), "gold", 7)
    for y in (92, 140, 188):
        p.add(f'<path d="{box(52, y - 14, 28, 28, 6)}" fill="#fff" stroke="#7d5a34" stroke-width="4"/>')
        mark(p, f"M96 {y - 6} H166 M96 {y + 8} H144", "cream", 6, .6)
        if y < 180:
            rod(p, f"M56 {y - 2} l10 10 l20 -26", "green", 6, 5)
    return p


PICTURES = {
    "card_blue": card("#1553b0", "#b5ecff", "#5fb9f2"),
    "card_gold": card("#b96a10", "#fff6c2", "#ffcf4f"),
    "card_purple": card("#5a1f9c", "#ecc8ff", "#b774ec"),
    "card_plain": card("#b98a4e", "#fffaf0", "#f6e5be"),
    "tag_red": tag("red"), "tag_purple": tag("purple"), "tag_wood": tag("wood"),
    "progress": progress(), "burst": burst(), "awning": awning(), "gift_box": gift_box(), "gift_lid": gift_lid(), "survey": clipboard(),
} | {f"confetti_{hue}": confetti(hue) for hue in ("red", "blue", "green", "yellow", "pink")}


def draw(art):
    for name, picture in PICTURES.items():
        picture.save(f"{art}/shop/{name}.svg")
