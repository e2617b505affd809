"""Weapons, armour and instruments."""

import math

from chips import line
from item_parts import gem, mark, placed, rod, shine
from svg import box, circle, n, polygon


def fletching(p, y, hue, size=1):
    """Feathers at the lower end of a shaft."""
    for side in (-1, 1):
        p.solid(f"M{side * 2} {y} L{side * 16 * size} {y + 12 * size} V{y + 36 * size} L{side * 2} {y + 26 * size}Z", hue, 6, .3, 0)


def arrow(p, hue, tip="silver"):
    rod(p, "M0 -62 V66", "wood", 7, 7)
    fletching(p, 40, hue)
    p.solid("M0 -90 L15 -56 L0 -64 L-15 -56Z", tip, 7, .4)


def arrows(p):
    p.shadow(96, 176, 50, 8)
    for turn, hue in ((-26, "blue"), (26, "green"), (0, "red")):
        with placed(p, 96, 96, turn, .92):
            arrow(p, hue)
    p.solid(box(74, 94, 44, 17, 7), "sand", 8)


def quiver(p):
    p.shadow(92, 178, 50, 8)
    with placed(p, 92, 100, 20, .94):
        for x, top, hue in ((-20, -86, "green"), (20, -82, "blue"), (0, -94, "red")):
            rod(p, f"M{x} {top + 20} V-20", "wood", 6, 6)
            p.solid(f"M{x - 13} {top + 6} L{x} {top} L{x + 13} {top + 6} V{top + 36} L{x} {top + 42} L{x - 13} {top + 36}Z", hue, 7, .3, 0)
            mark(p, f"M{x} {top + 4} V{top + 38}", hue, 3)
        rod(p, "M34 -34 C58 -4 50 40 26 64", "red", 7, 8)
        p.solid("M-36 -42 H36 L26 74 Q0 90 -26 74Z", "wood", 10)
        p.solid(box(-40, -46, 80, 20, 7), "gold", 8)
        p.solid("M-29 40 H29 L27 58 H-27Z", "gold", 7)
        shine(p, "M-22 -12 L-18 28", 7, .4)


def bow(p):
    p.shadow(100, 176, 50, 8)
    with placed(p, 82, 96, 16, .96):
        p.add(line("M2 -80 L-22 0 L2 80", "#7d5a34", 7), line("M2 -80 L-22 0 L2 80", "#fffaf0", 3))
        rod(p, "M0 -82 C14 -80 14 -66 22 -54 C46 -24 46 24 22 54 C14 66 14 80 0 82", "wood", 14)
        p.solid(box(27, -18, 24, 36, 7), "red", 8)
        for y in (-58, 58):
            p.solid(box(10, y - 5, 20, 10, 3), "gold", 6)
        with placed(p, 14, 0, 90, .86):
            arrow(p, "green")


def dagger(p):
    p.shadow(100, 172, 50, 8)
    with placed(p, 92, 100, 38, .98):
        p.solid("M0 -88 L20 -62 L15 16 H-15 L-20 -62Z", "silver", 10, .4, .6)
        p.add('<path d="M0 -88 L-20 -62 L-15 16 H0Z" fill="#fff" fill-opacity=".7"/>')
        mark(p, "M0 -76 V8", "silver", 3, .35)
        rod(p, "M0 30 V64", "purple", 18)
        mark(p, "M-8 38 L8 32 M-8 50 L8 44 M-8 62 L8 56", "purple", 4)
        p.solid("M-42 12 C-30 18 30 18 42 12 L46 24 C28 36 -28 36 -46 24Z", "gold", 9)
        p.solid(circle(0, 76, 15), "gold", 8)
        p.solid(circle(0, 76, 7), "red", 4, .3, 0)


def sword(p):
    p.shadow(104, 178, 58, 8)
    with placed(p, 102, 90, 45):
        p.solid("M0 -116 L15 -96 V42 H-15 V-96Z", "silver", 10, .4, .6)
        p.add('<path d="M0 -116 L-15 -96 V42 H0Z" fill="#fff" fill-opacity=".7"/>', line("M0 -86 V30", "#76879b", 5, .6))
        rod(p, "M0 54 V86", "red", 15)
        mark(p, "M-6 62 L6 57 M-6 73 L6 68 M-6 84 L6 79", "red", 4)
        p.solid("M-46 34 Q0 50 46 34 Q54 46 44 54 Q0 64 -44 54 Q-54 46 -46 34Z", "gold", 9)
        p.solid(circle(0, 97, 13), "gold", 8)
        gem(p, 0, 49, 9, "blue", 5)


def spear(p):
    p.shadow(104, 178, 60, 7)
    with placed(p, 98, 94, 45):
        rod(p, "M0 -50 V106", "wood", 12)
        p.solid("M0 -116 C22 -92 26 -70 12 -46 H-12 C-26 -70 -22 -92 0 -116Z", "silver", 9, .4)
        p.add('<path d="M0 -116 C-22 -92 -26 -70 -12 -46 H0Z" fill="#fff" fill-opacity=".7"/>')
        p.solid(box(-14, -50, 28, 16, 5), "gold", 8)
        p.solid("M-12 -32 H12 L22 -4 L10 -10 L0 6 L-10 -10 L-22 -4Z", "red", 8, .3)


def halberd(p):
    p.shadow(104, 178, 60, 7)
    with placed(p, 100, 106, 40, .86):
        rod(p, "M0 -50 V104", "wood", 13)
        p.solid("M0 -118 L12 -78 V-70 H22 L50 -54 L22 -38 H-8 C-20 -38 -34 -28 -44 -12 C-64 -36 -64 -72 -44 -96 C-34 -80 -22 -72 -12 -70 V-78Z", "silver", 10, .45)
        p.add('<path d="M-44 -96 C-64 -72 -64 -36 -44 -12 L-36 -22 C-50 -44 -50 -66 -36 -84Z M0 -118 L-12 -78 H0Z" fill="#fff" fill-opacity=".75"/>')
        p.solid(box(-14, -34, 28, 14, 5), "gold", 8)
        p.solid(box(-13, 6, 26, 34, 7), "blue", 8)


def staff(p):
    p.add(f'<circle cx="132" cy="50" r="58" fill="{p.glow("#7be9ff", .45, .8)}"/>')
    p.shadow(84, 180, 50, 7)
    with placed(p, 92, 100, 34):
        rod(p, "M0 88 C-8 52 8 20 0 -24", "bark", 15)
        rod(p, "M0 -22 C-34 -30 -42 -66 -18 -86 M0 -22 C32 -30 42 -60 24 -84", "bark", 13)
        p.solid(circle(2, -56, 23), "teal", 9)
        p.add('<ellipse cx="-5" cy="-65" rx="8" ry="6" fill="#fff" fill-opacity=".9"/>')
        rod(p, "M-10 -14 L12 -6 M-10 -2 L12 6", "gold", 6, 6)
    p.glint(160, 24, 14)


def shield(p):
    p.shadow(96, 178, 54, 8)
    p.solid(circle(96, 92, 80), "silver", 10, .5, .8, 4)
    p.solid(circle(96, 92, 63), "red", 7, .4)
    p.add(f'<g clip-path="{p.clip(circle(96, 92, 63))}"><path d="M96 92 V20 H180 V92Z M96 92 V180 H10 V92Z" fill="{p.linear("#fffaf0", "#e8d2a4")}"/>',
          line("M96 20 V170 M20 92 H170", "#6d0c22", 5, .8), "</g>")
    for i in range(8):
        a = i * math.pi / 4 + .39
        p.add(f'<circle cx="{n(96 + 71 * math.cos(a))}" cy="{n(92 + 71 * math.sin(a))}" r="4.5" fill="#fff" stroke="#3a4658" stroke-width="2.5"/>')
    p.solid(circle(96, 92, 22), "gold", 9, .5, .8, 3)
    p.gloss("M42 80 C44 58 62 42 84 38 C70 50 60 64 56 86 C50 92 42 90 42 80Z", .7)


def helmet(p):
    p.shadow(96, 176, 56, 8)
    p.solid("M98 40 C92 12 122 2 156 20 C182 36 184 72 172 98 C162 70 146 52 112 48Z", "red", 9, .4)
    mark(p, "M114 30 C138 28 158 46 168 72", "red", 4, .5)
    p.solid("M34 158 C26 84 48 40 96 40 C144 40 166 84 158 158 C150 168 126 168 118 160 V116 H104 V150 Q96 160 88 150 V116 H74 V160 C66 168 42 168 34 158Z", "silver", 11, .5)
    p.add('<path d="M60 98 Q78 92 88 100 L87 113 Q70 116 58 110Z M132 98 Q114 92 104 100 L105 113 Q122 116 134 110Z" fill="#1f2438"/>')
    p.solid("M88 40 H104 L103 100 Q96 108 89 100Z", "gold", 8, .4)
    p.solid("M37 92 C56 76 78 80 88 88 V78 C70 68 50 70 40 78Z M155 92 C136 76 114 80 104 88 V78 C122 68 142 70 152 78Z", "gold", 7, .3, 0)
    p.gloss("M50 74 C54 58 66 48 80 46 C72 54 66 62 64 70Z", .85)


def breastplate(p):
    p.shadow(96, 178, 56, 8)
    body = "M46 24 C54 34 62 38 68 40 C80 56 112 56 124 40 C130 38 138 34 146 24 C160 28 170 40 174 56 C168 66 162 72 154 76 C156 96 150 110 146 124 V160 C120 174 72 174 46 160 V124 C42 110 36 96 38 76 C30 72 24 66 18 56 C22 40 32 28 46 24Z"
    p.solid(body, "silver", 11, .5)
    mark(p, "M96 54 V128 M52 92 C62 118 86 118 96 104 C106 118 130 118 140 92", "silver", 5, .5)
    p.solid("M46 122 C74 136 118 136 146 122 V140 C118 154 74 154 46 140Z", "wood", 8, .4)
    p.solid(box(82, 126, 28, 26, 6), "gold", 7)
    for x in (44, 148):
        p.solid(circle(x, 46, 10), "gold", 6, .4, 0)
    p.gloss("M56 60 C64 54 76 60 80 66 C66 70 60 84 58 100 C50 92 50 68 56 60Z", .8)


def greaves(p):
    p.shadow(96, 180, 66, 7)
    for x, turn in ((58, 5), (134, -5)):
        with placed(p, x, 96, turn):
            p.solid("M-28 -72 Q0 -88 28 -72 C34 -30 26 20 20 66 Q0 82 -20 66 C-26 20 -34 -30 -28 -72Z", "silver", 10, .5)
            mark(p, "M0 -30 V62", "silver", 5, .5)
            p.solid(polygon([(0, -78), (26, -54), (0, -28), (-26, -54)], 8), "gold", 9, .5)
            for y in (-6, 40):
                p.solid(f"M-28 {y} Q0 {y + 14} 28 {y} V{y + 12} Q0 {y + 26} -28 {y + 12}Z", "wood", 7, .3, 0)
            shine(p, "M-17 12 L-14 34", 6, .8)


def boots(p):
    p.shadow(98, 174, 78, 9)
    for x, y, hue in ((110, 78, "bark"), (58, 90, "wood")):
        with placed(p, x, y, size=.96):
            p.solid("M-26 -60 H24 L22 32 C44 36 64 44 68 62 Q70 80 60 84 H-26 Q-38 82 -36 66 C-30 30 -24 0 -26 -60Z", hue, 10)
            p.solid("M-34 74 H70 Q72 90 62 92 H-28 Q-38 90 -34 74Z", "dark", 7, .4, 0)
            p.solid("M-32 -66 H30 Q34 -40 28 -38 H-30 Q-36 -40 -32 -66Z", "sand", 8, .4)
            p.add(line("M-6 -18 L18 -12 M-8 2 L18 8 M18 -18 L-6 -8 M18 0 L-6 12", "#fff0c4", 5))
            shine(p, "M-20 -20 C-20 10 -24 34 -27 56", 6, .4)


def lute(p):
    p.shadow(90, 178, 58, 8)
    with placed(p, 88, 106, 38, .92):
        p.solid("M-10 -76 L-30 -98 L-16 -110 L12 -88 V-20 H-10Z", "bark", 9)
        for x, y in ((-32, -92), (-22, -84), (-14, -110), (-4, -102)):
            p.solid(circle(x, y, 6), "cream", 5, .2, 0)
        p.solid("M0 -48 C16 -30 52 -4 52 32 C52 62 28 80 0 80 C-28 80 -52 62 -52 32 C-52 -4 -16 -30 0 -48Z", "wood", 11)
        p.solid(circle(0, 20, 17), "bark", 7, .5, 0)
        p.add('<circle cx="0" cy="21" r="13" fill="#331b08"/>')
        p.solid(box(-22, 54, 44, 11, 4), "bark", 6, .3, 0)
        p.add(line("M-6 -84 V56 M0 -84 V56 M6 -84 V56", "#fff6d8", 2.2, .95))
        p.gloss("M-40 34 C-42 10 -26 -10 -10 -24 C-14 -4 -28 8 -30 36 C-34 42 -40 40 -40 34Z", .6)


def fiddle(p):
    p.shadow(96, 178, 64, 8)
    with placed(p, 110, 96, -34):
        rod(p, "M0 -86 V84", "bark", 7, 7)
        p.add(line("M-10 -80 V78", "#7d5a34", 6), line("M-10 -80 V78", "#fffaf0", 3))
    with placed(p, 90, 100, 32, .98):
        p.solid("M-8 -20 V-84 C-16 -104 14 -108 12 -92 L8 -84 V-20Z", "bark", 9)
        body = "M0 -44 C34 -48 44 -24 34 -6 C24 6 24 14 34 24 C54 44 46 82 0 82 C-46 82 -54 44 -34 24 C-24 14 -24 6 -34 -6 C-44 -24 -34 -48 0 -44Z"
        p.solid(body, "red", 11, .5, .6, 4)
        p.solid("M-9 -40 H9 L6 12 H-6Z", "dark", 5, .3, 0)
        p.add(line("M-20 6 c-8 8 4 16 -4 26 M20 6 c8 8 -4 16 4 26", "#4a0612", 5))
        p.solid("M-9 48 H9 L6 76 H-6Z", "dark", 5, .3, 0)
        p.solid(box(-16, 32, 32, 8, 3), "cream", 5, .2, 0)
        p.add(line("M-4 -84 V50 M4 -84 V50", "#fff6d8", 2.2, .95))
        p.gloss("M-30 -22 C-28 -34 -18 -38 -12 -37 C-16 -28 -20 -20 -20 -10 C-26 -8 -32 -14 -30 -22Z", .7)


def lyre(p):
    p.shadow(96, 178, 48, 8)
    p.add(line("M74 44 V130 M88 44 V130 M104 44 V130 M118 44 V130", "#8a4306", 6), line("M74 44 V130 M88 44 V130 M104 44 V130 M118 44 V130", "#fffaf0", 3))
    for s in (-1, 1):
        rod(p, f"M{96 + s * 24} 144 C{96 + s * 84} 128 {96 + s * 70} 78 {96 + s * 50} 56 C{96 + s * 38} 38 {96 + s * 52} 18 {96 + s * 66} 30", "gold", 16)
    rod(p, "M44 46 H148", "gold", 12)
    p.solid("M52 132 C70 120 122 120 140 132 C140 156 122 172 96 172 C70 172 52 156 52 132Z", "gold", 10)
    gem(p, 96, 148, 14, "blue")
    p.glint(40, 26, 13)


def pan_flute(p):
    p.shadow(96, 176, 64, 8)
    with placed(p, 96, 90, -8):
        for i in range(6):
            x, length = -60 + i * 24, 134 - i * 15
            p.solid(box(x - 12, -64, 24, length, 9), "sand", 9, .4)
            p.add(f'<ellipse cx="{x}" cy="-58" rx="8" ry="5" fill="#5d3f17"/>')
            shine(p, f"M{x - 5} -42 V{length - 88}", 4, .6)
        p.solid("M-76 -30 H76 V-12 H-76Z", "red", 8, .3)
        p.solid("M-76 10 H54 L52 26 H-76Z", "red", 8, .3)


GEAR = {
    "arrows": arrows, "bow": bow, "dagger": dagger, "halberd": halberd, "quiver": quiver, "spear": spear, "staff": staff, "sword": sword,
    "boots": boots, "breastplate": breastplate, "greaves": greaves, "helmet": helmet, "shield": shield,
    "fiddle": fiddle, "lute": lute, "lyre": lyre, "pan_flute": pan_flute,
}
