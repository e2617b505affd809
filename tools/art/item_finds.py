"""Household things, craft tools and travellers' things."""

import math

from chips import line
from decor import leaves_at
from item_parts import flame, gem, mark, pearl, placed, ring, rod, shine
from svg import box, circle, n, polygon, ring_points


def anvil(p):
    p.shadow(96, 172, 70, 10)
    p.solid("M36 150 C60 146 70 136 72 118 H120 C122 136 132 146 156 150 V170 H36Z", "dark", 10)
    p.solid("M50 56 H174 V84 C150 88 134 100 128 122 H66 C62 100 44 88 12 80 Q10 66 50 66Z", "dark", 11, .5, .8, 5)
    p.add('<path d="M52 58 H172 V68 H52Z" fill="#fff" fill-opacity=".45"/>')
    shine(p, "M30 74 C44 78 54 82 62 88", 5, .5)


def hammer(p):
    p.shadow(104, 178, 54, 8)
    with placed(p, 90, 106, 36, .92):
        rod(p, "M0 -44 V82", "wood", 20)
        p.solid(box(-14, 50, 28, 34, 8), "red", 9)
        p.solid("M-44 -84 H40 C52 -80 62 -70 70 -56 L40 -44 H-44Z", "silver", 10, .55)
        p.solid(box(-60, -92, 24, 56, 7), "silver", 9, .5)
        shine(p, "M-28 -74 H24", 6, .9)


def nails(p):
    p.shadow(96, 174, 60, 8)
    for x, y, turn in ((58, 92, 28), (134, 92, -28), (96, 90, 4)):
        with placed(p, x, y, turn):
            p.solid("M-8 -52 H8 V46 L0 70 L-8 46Z", "silver", 9, .4)
            p.solid(box(-23, -66, 46, 17, 7), "silver", 9, .4)
            shine(p, "M-3 -40 V36", 4, .9)


def horseshoe(p):
    p.shadow(96, 176, 60, 8)
    p.solid("M46 168 L28 160 C4 90 26 18 96 18 C166 18 188 90 164 160 L146 168 L122 160 C146 104 136 62 96 62 C56 62 46 104 70 160Z", "silver", 11, .6, .8, 4)
    for x, y, t in ((40, 132, 0), (40, 88, 12), (62, 50, 50), (152, 132, 0), (152, 88, -12), (130, 50, -50)):
        with placed(p, x, y, t):
            p.add('<rect x="-5" y="-8" width="10" height="16" rx="3" fill="#3a4658"/>')
    p.gloss("M34 82 C40 52 62 32 88 30 C66 42 52 58 48 86 C42 92 32 90 34 82Z", .8)


def metal_ore(p):
    p.shadow(96, 166, 76, 10)
    p.solid(polygon([(22, 126), (40, 72), (86, 34), (140, 46), (174, 104), (160, 152), (50, 160)], 14), "rock", 11, .6, .7, 5)
    p.add('<path d="M44 78 L86 42 L104 66 L70 96Z" fill="#fff" fill-opacity=".3"/>', '<path d="M104 66 L136 52 L164 104 L126 110Z" fill="#423223" fill-opacity=".25"/>')
    for x, y, s in ((74, 112, 1), (128, 82, .9), (124, 132, .75), (90, 66, .6)):
        with placed(p, x, y, x * 7 % 60, s):
            p.solid(polygon([(-18, -4), (-6, -17), (14, -12), (19, 6), (2, 17), (-14, 12)], 3), "silver", 8, .5)
            p.add('<path d="M-14 -3 L-5 -13 L4 -4 L-4 6Z" fill="#fff" fill-opacity=".9"/>')
    p.glint(142, 62, 13)


def flint(p):
    p.shadow(96, 168, 74, 9)
    p.solid(polygon([(14, 146), (34, 92), (76, 76), (102, 106), (90, 156), (40, 164)], 8), "dark", 10, .5, .8)
    p.add('<path d="M36 98 L74 82 L66 116 L40 126Z" fill="#fff" fill-opacity=".35"/><path d="M66 116 L96 106 L88 152Z" fill="#12152a" fill-opacity=".35"/>')
    with placed(p, 130, 102, 24):
        p.solid("M-22 -58 H22 Q32 -56 32 -44 V44 Q32 56 22 58 H-22 V36 H8 V-36 H-22Z", "silver", 10, .5)
        shine(p, "M20 -40 V30", 5, .8)
    p.add(f'<circle cx="92" cy="52" r="46" fill="{p.glow("#ffdf5a", .5)}"/>')
    p.solid(polygon(ring_points(92, 52, (32, 12), 14), 1), "yellow", 7, .2, 0)
    p.add(f'<path d="{polygon(ring_points(92, 52, (16, 7), 14), 1)}" fill="#fff"/>')


def matches(p):
    p.shadow(96, 174, 64, 8)
    for x, turn in ((60, -16), (84, -4), (108, 7), (132, 18)):
        with placed(p, x, 90, turn):
            p.solid(box(-6, -52, 12, 76, 2), "sand", 8, .2, 0)
            p.solid(circle(0, -58, 12, 16), "red", 8)
            p.add('<ellipse cx="-4" cy="-64" rx="3" ry="4" fill="#fff" fill-opacity=".9"/>')
    p.solid(box(28, 88, 136, 82, 8), "blue", 11)
    p.solid(box(28, 138, 136, 32, 6), "bark", 0, .4, 0)
    flame(p, 96, 126, .42)


def dynamite(p):
    p.shadow(92, 176, 54, 8)
    with placed(p, 90, 106, 24, .98):
        p.add(line("M0 -62 C0 -86 20 -92 34 -82", "#3d220c", 12), line("M0 -62 C0 -86 20 -92 34 -82", "#e0c391", 6))
        p.solid(box(-26, -56, 52, 130, 12), "red", 11)
        p.add('<ellipse cx="0" cy="-54" rx="23" ry="9" fill="#ffd9b0" stroke="#6d0c22" stroke-width="5"/>')
        p.solid(box(-27, -20, 54, 52, 3), "cream", 6, .3, 0)
        p.add(f'<path d="{polygon(ring_points(0, 6, (18, 8), 16), 1)}" fill="#e8402f"/>')
        shine(p, "M-15 -36 V62", 7, .55)
    p.add(f'<circle cx="154" cy="44" r="32" fill="{p.glow("#ffdf5a", .6)}"/>',
          f'<path d="{polygon(ring_points(154, 44, (23, 9), 14), 1)}" fill="#ff8a1e"/><path d="{polygon(ring_points(154, 44, (13, 5), 14), 1)}" fill="#fff7b8"/>')


def yarn(p):
    p.shadow(92, 172, 66, 9)
    p.add(line("M124 152 C150 172 164 160 182 164", "#6b0d45", 15), line("M124 152 C150 172 164 160 182 164", "#f4609f", 7))
    ball = circle(88, 96, 70)
    p.solid(ball, "pink", 11, .6)
    p.add(f'<g clip-path="{p.clip(ball)}">')
    for i in range(6):
        mark(p, f"M{-6 + i * 20} 50 C{30 + i * 20} 70 {40 + i * 16} 110 {24 + i * 22} 176", "pink", 4.5, .55)
    p.add("</g>", line("M30 66 C60 34 110 30 146 64 M24 86 C58 48 116 44 154 82", "#6b0d45", 5, .7), line("M32 74 C64 40 112 36 150 72", "#ffd3e8", 6, .9))
    p.gloss("M34 92 C36 66 52 46 74 40 C62 54 52 70 48 94 C42 100 34 100 34 92Z", .6)


def string(p):
    """Plain twine: the village laces boots, strings lutes and catches fish with it."""
    p.shadow(96, 176, 54, 8)
    rod(p, "M128 132 C170 128 180 158 152 164 C132 168 130 148 148 150 Q166 154 172 178", "sand", 8, 8)
    rod(p, "M96 20 V166", "wood", 22, 10)
    for y, half in ((142, 36), (124, 46), (106, 51), (88, 51), (70, 46), (52, 36)):
        rod(p, f"M{96 - half} {y} Q96 {y + 20} {96 + half} {y - 8}", "sand", 15, 7)
        for t in (.2, .4, .6, .8):
            mark(p, f"M{n(93 - half + 2 * half * t)} {n(y + 40 * t * (1 - t) - 8 * t * t - 5)} l6 10", "sand", 3, .5)


def bandage(p):
    p.shadow(96, 170, 72, 9)
    p.solid("M84 126 H172 Q182 146 172 164 H84Z", "cream", 10, .5)
    p.add(line("M110 128 V162 M134 128 V162 M158 128 V162", "#d0b482", 3.5, .8))
    p.solid(circle(78, 98, 66), "cream", 11, .5, .7, 4)
    for r in (50, 36):
        p.add(f'<circle cx="78" cy="98" r="{r}" fill="none" stroke="#c9a770" stroke-width="4.5"/>')
    p.solid(circle(78, 98, 20), "bark", 6, .3, 0)
    p.add('<circle cx="132" cy="58" r="34" fill="#fff" stroke="#124a20" stroke-width="7"/>', '<path d="M124 38 H140 V50 H152 V66 H140 V78 H124 V66 H112 V50 H124Z" fill="#62b832"/>')


def book(p):
    p.shadow(96, 174, 64, 9)
    with placed(p, 96, 96, -8):
        p.solid(box(-58, -70, 120, 146, 10), "green", 11)
        p.solid("M-46 56 H62 V74 H-46 Q-56 66 -46 56Z", "cream", 5, .4, 0)
        mark(p, "M-44 62 H60 M-44 68 H60", "cream", 2.5, .5)
        p.solid("M-58 -60 Q-58 -70 -48 -70 H62 V54 H-46 Q-58 56 -58 66Z", "green", 7, .4, .7)
        p.add(line("M-40 -66 V52", "#124a20", 4, .6))
        for x, y, turn in ((62, -70, 90), (62, 54, 180)):
            with placed(p, x, y, turn):
                p.solid("M0 0 H26 L0 26Z", "gold", 6, .3, 0)
        p.solid(circle(10, -8, 26), "gold", 8, .4)
        with placed(p, 10, 14, 0, .9):
            p.solid("M0 0 C-18 -10 -18 -32 0 -46 C18 -32 18 -10 0 0Z", "green", 5, .4, 0)
        shine(p, "M-28 -60 H22", 6, .5)


def journal(p):
    p.shadow(96, 172, 80, 9)
    p.solid("M10 50 Q52 34 96 52 Q140 34 182 50 V156 Q140 142 96 160 Q52 142 10 156Z", "purple", 10, .5)
    for s in (-1, 1):
        p.solid(f"M96 50 Q{96 + s * 40} 26 {96 + s * 76} 42 V144 Q{96 + s * 40} 130 96 150Z", "cream", 7, .3)
        for y in (64, 80, 96, 112):
            mark(p, f"M{96 + s * 16} {y} Q{96 + s * 36} {y - 12} {96 + s * 62} {y - 8}", "cream", 4.5, .6)
    p.add(line("M96 54 V148", "#7d5a34", 4, .7))
    p.solid("M128 30 H146 V92 L137 82 L128 92Z", "red", 6, .3, 0)
    with placed(p, 124, 92, 36):
        p.solid("M0 50 C-20 10 -18 -44 10 -78 C26 -40 24 10 0 50Z", "blue", 8, .4)
        p.add(line("M1 62 C0 20 4 -20 8 -58", "#fff", 4, .9))


def scroll(p):
    p.shadow(96, 174, 60, 9)
    with placed(p, 96, 96, -10):
        p.solid("M-46 -58 H46 V58 H-46Z", "cream", 10, .3)
        for y in (-34, -18, -2):
            mark(p, f"M-30 {y} H{30 - (y + 34) * .5}", "cream", 5, .6)
        for y in (-62, 62):
            p.solid(box(-72, y - 7, 144, 14, 6), "wood", 8, .4)
            p.solid(box(-54, y - 14, 108, 28, 13), "cream", 9, .5)
            shine(p, f"M-40 {y - 6} H20", 5, .9)
        p.solid(polygon(ring_points(22, 30, (19, 15), 16), 3), "red", 7, .5)
        p.add('<circle cx="22" cy="30" r="9" fill="none" stroke="#6d0c22" stroke-width="3"/>')


def lineage(p):
    """A family tree, rolled up at its lower edge."""
    p.shadow(96, 176, 66, 9)
    p.solid("M26 20 Q96 32 166 20 V150 H26Z", "sand", 10, .25)
    p.add(line("M96 150 V108 M96 112 C76 106 62 96 60 82 M96 112 C116 106 130 96 132 82 M96 108 V62", "#6e3c1b", 9))
    for x, y, r, hue in ((96, 46, 18, "gold"), (56, 74, 15, "blue"), (136, 74, 15, "red"), (96, 98, 14, "green")):
        p.solid(circle(x, y, r), hue, 7, .4)
        p.add(f'<circle cx="{x}" cy="{y - r * .25}" r="{n(r * .3)}" fill="#fff6e0"/>', f'<path d="M{n(x - r * .55)} {n(y + r * .62)} a{n(r * .55)} {n(r * .55)} 0 0 1 {n(r * 1.1)} 0Z" fill="#fff6e0"/>')
    p.solid(box(16, 138, 160, 32, 15), "sand", 10, .55)
    p.add('<ellipse cx="162" cy="154" rx="8" ry="11" fill="#fff0bd" stroke="#8a622a" stroke-width="4"/>')
    shine(p, "M32 147 H120", 5, .8)


def treasure_map(p):
    p.shadow(96, 168, 78, 9)
    for i, (x, lift) in enumerate(((16, 0), (70, 14), (124, 0))):
        p.solid(f"M{x} {36 + lift} L{x + 54} {50 - lift} V{150 - lift} L{x} {136 + lift}Z", "sand", 9, .2, 0)
        if i == 1:
            p.add(f'<path d="M{x} {36 + lift} L{x + 54} {50 - lift} V{150 - lift} L{x} {136 + lift}Z" fill="#8a622a" fill-opacity=".22"/>')
    p.add('<path d="M20 40 L66 52 C60 72 40 78 20 74Z" fill="#74bb3c" fill-opacity=".8"/><path d="M126 128 C140 106 160 110 176 104 V146 L128 136Z" fill="#4fb6e8" fill-opacity=".8"/>')
    p.add('<path d="M34 114 C50 92 70 112 88 96 C104 82 112 84 126 78" fill="none" stroke="#a31328" stroke-width="7" stroke-linecap="round" stroke-dasharray="1 14"/>',
          line("M134 58 L156 80 M156 58 L134 80", "#6d0c22", 16), line("M134 58 L156 80 M156 58 L134 80", "#e8402f", 9))


def compass(p):
    p.shadow(96, 178, 56, 9)
    p.solid(ring(96, 24, 16, 8), "gold", 8)
    p.solid(circle(96, 104, 70), "gold", 11, .5, .8, 4)
    p.solid(circle(96, 104, 52), "cream", 7, .25)
    for turn in range(0, 360, 45):
        with placed(p, 96, 104, turn):
            p.add(line(f"M0 -44 V{-38 if turn % 90 else -34}", "#7d5a34", 5))
    with placed(p, 96, 104, 34):
        p.add('<path d="M0 -42 L13 0 H-13Z" fill="#e8402f" stroke="#6d0c22" stroke-width="4" stroke-linejoin="round"/><path d="M0 42 L13 0 H-13Z" fill="#5f83ad" stroke="#0d2f70" stroke-width="4" stroke-linejoin="round"/>',
              '<path d="M0 -42 L-13 0 H0Z M0 42 L-13 0 H0Z" fill="#fff" fill-opacity=".35"/>')
    p.solid(circle(96, 104, 7), "gold", 4, .3, 0)
    p.gloss("M52 96 C54 72 74 58 96 58 C78 68 64 80 62 100 C56 104 52 102 52 96Z", .7)


def sextant(p):
    p.shadow(96, 176, 66, 8)
    rod(p, "M96 30 L34 136 M96 30 L158 136", "gold", 12)
    p.solid("M20 128 Q96 186 172 128 L160 108 Q96 154 32 108Z", "gold", 10, .5, .8, 4)
    for i in range(-4, 5):
        a = math.radians(90 + i * 9)
        x, y = 96 + 126 * math.cos(a), 30 + 126 * math.sin(a)
        p.add(line(f"M{n(x)} {n(y - 10 + abs(i))} V{n(y + (0 if i % 2 else 5))}", "#6b3506", 4))
    rod(p, "M96 30 L118 146", "silver", 10)
    with placed(p, 66, 70, 0):
        p.solid(box(-48, -13, 64, 26, 6), "dark", 9)
        p.solid(box(-54, -17, 16, 34, 5), "gold", 7)
    p.solid(circle(96, 30, 16), "gold", 9)
    p.solid(box(120, 52, 26, 34, 6), "water", 8, .3)
    shine(p, "M127 60 V74", 5, .9)


def telescope(p):
    p.shadow(100, 172, 62, 9)
    with placed(p, 96, 92, 52):
        p.solid(box(-16, 36, 32, 52, 6), "wood", 10)
        p.solid(box(-22, -14, 44, 56, 6), "red", 10)
        p.solid(box(-29, -78, 58, 70, 6), "wood", 10)
        for x, y, w in ((-35, -88, 70), (-32, -18, 64), (-25, 34, 50), (-20, 80, 40)):
            p.solid(box(x, y, w, 17, 6), "gold", 8, .4)
        shine(p, "M-18 -64 V-28 M-12 6 V26", 6, .5)
        p.add('<ellipse cx="0" cy="-88" rx="28" ry="9" fill="#a8ecff" stroke="#6b3506" stroke-width="5"/><ellipse cx="-8" cy="-90" rx="11" ry="3" fill="#fff"/>')


def magnifying_glass(p):
    p.shadow(104, 178, 52, 8)
    with placed(p, 96, 96, -42, .96):
        rod(p, "M0 34 V88", "purple", 21)
        p.solid(box(-15, 22, 30, 18, 5), "silver", 8)
        p.solid(ring(0, -34, 56, 40), "silver", 10, .5, .8, 4)
        p.solid(circle(0, -34, 41), "water", 5, .2)
        with placed(p, 0, -34, 42):
            p.gloss("M-32 0 C-32 -20 -16 -32 2 -32 C-10 -24 -18 -14 -20 4 C-26 8 -32 6 -32 0Z", .95)
            shine(p, "M18 22 C24 18 27 12 28 6", 5, .8)


def lantern(p):
    p.add(f'<circle cx="96" cy="108" r="90" fill="{p.glow("#ffd75a", .4, .7)}"/>')
    p.shadow(96, 180, 44, 8)
    p.add(line("M52 70 C40 4 152 4 140 70", "#12152a", 13), line("M52 70 C40 4 152 4 140 70", "#7d8aa5", 5))
    p.solid("M60 74 H132 C148 100 144 136 130 154 H62 C48 136 44 100 60 74Z", "yellow", 10, .25)
    flame(p, 96, 142, .62)
    p.add(line("M74 78 C64 104 64 130 74 152 M118 78 C128 104 128 130 118 152", "#12152a", 6))
    shine(p, "M60 100 C57 112 58 124 61 132", 6, .9)
    p.solid("M78 38 H114 L136 62 V74 H56 V62Z", "red", 10)
    p.solid("M54 152 H138 L146 174 H46Z", "red", 10)


def oil_can(p):
    p.shadow(90, 174, 60, 9)
    p.add(line("M52 84 C2 78 4 146 46 146", "#6d0c22", 21), line("M52 84 C2 78 4 146 46 146", "#e8402f", 11))
    p.solid("M98 100 L164 38 L176 48 L130 134Z", "silver", 9)
    p.solid("M46 92 Q46 78 62 74 H110 Q126 78 126 92 L134 158 Q134 170 122 170 H50 Q38 170 38 158Z", "red", 11)
    p.solid("M66 76 C66 50 106 50 106 76Z", "silver", 9)
    p.solid(box(76, 36, 20, 22, 6), "gold", 8)
    p.add('<path d="M86 104 C98 122 104 130 104 140 A18 18 0 0 1 68 140 C68 130 74 122 86 104Z" fill="#ffc62e" stroke="#6d0c22" stroke-width="5"/>')
    shine(p, "M56 96 L50 150", 7, .55)
    p.solid("M178 60 C186 72 188 76 186 82 A8 8 0 0 1 171 82 C170 76 174 70 178 60Z", "yellow", 5, .3, 0)


def sticks(p):
    p.shadow(96, 170, 76, 9)
    with placed(p, 96, 100, -22):
        for y, x, length, hue in ((-28, -70, 146, "bark"), (28, -76, 150, "bark"), (-13, -82, 160, "wood"), (14, -72, 156, "wood"), (0, -84, 166, "bark")):
            rod(p, f"M{x} {y} H{x + length}", hue, 15, 8)
            p.add(f'<ellipse cx="{x + length + 3}" cy="{y}" rx="5" ry="7" fill="#eac38c"/>')
        rod(p, "M44 -32 L60 -52 M-50 30 L-62 50", "bark", 9, 7)
        p.solid(box(-18, -42, 28, 84, 10), "red", 9, .4)
        p.solid("M-4 -40 C-30 -68 -44 -50 -34 -40Z M-4 -40 C22 -68 36 -50 26 -40Z", "red", 7, .3, 0)
        with placed(p, 62, -52, 40):
            leaves_at(p, 0, 0, .6)


def straw(p):
    p.shadow(96, 176, 58, 8)
    for x, turn in ((96, -34), (96, 34), (96, -18), (96, 18), (96, 0)):
        with placed(p, x, 118, turn):
            rod(p, "M0 52 V-62", "gold", 10, 8)
            for y in (-62, -80, -98):
                for s in (-1, 1):
                    with placed(p, s * 6, y + 12, s * 28, .8 if abs(turn) < 40 else 1):
                        p.solid("M0 8 C-9 0 -8 -12 0 -20 C8 -12 9 0 0 8Z", "yellow", 6, .4, 0)
    p.solid(box(66, 108, 60, 22, 9), "blue", 9)
    p.solid("M104 120 L140 108 L134 140Z", "blue", 8, .4, 0)


def necklace(p):
    p.shadow(96, 178, 46, 8)
    for i in range(17):
        a = math.radians(-52 + i * 284 / 16)
        if 60 < math.degrees(a) < 120:
            continue
        pearl(p, 96 + 68 * math.cos(a), 74 + 58 * math.sin(a), 10.5)
    p.solid("M70 128 H122 L112 142 H80Z", "gold", 7)
    gem(p, 96, 152, 25, "red", 10)
    p.glint(118, 136, 12)


def vase(p):
    p.shadow(96, 180, 42, 8)
    for x, y, hue in ((66, 30, "red"), (126, 32, "purple"), (96, 18, "yellow")):
        p.add(line(f"M{x} {y} L96 84", "#24591c", 9), line(f"M{x} {y} L96 84", "#74bb3c", 4))
    leaves_at(p, 62, 70, .8)
    leaves_at(p, 130, 70, .8)
    for x, y, hue in ((64, 34, "red"), (128, 36, "purple"), (96, 24, "yellow")):
        with placed(p, x, y):
            p.solid("M-17 -10 L-8 -2 L0 -16 L8 -2 L17 -10 C20 12 10 20 0 20 C-10 20 -20 12 -17 -10Z", hue, 7, .4)
    p.solid("M72 70 H120 Q126 78 116 84 C112 96 142 106 142 130 C142 154 126 164 120 174 H72 C66 164 50 154 50 130 C50 106 80 96 76 84 Q66 78 72 70Z", "ice", 11, .35)
    p.add(line("M54 126 q11 -14 21 0 t21 0 t21 0 t21 0", "#1553b0", 6, .9), line("M56 142 H136 M78 90 H114", "#1553b0", 5, .9))
    shine(p, "M64 116 C68 108 76 104 82 100", 8, .95)


FINDS = {
    "anvil": anvil, "ball_of_yarn": yarn, "bandage": bandage, "book": book, "bundle_of_sticks": sticks, "compass": compass, "dynamite": dynamite,
    "flint": flint, "gatekeeper_lineage": lineage, "hammer": hammer, "horseshoe": horseshoe, "item_string": string, "journal": journal,
    "lantern": lantern, "magnifying_glass": magnifying_glass, "map": treasure_map, "matches": matches, "metal_ore": metal_ore, "nails": nails,
    "necklace": necklace, "oil_can": oil_can, "scroll": scroll, "sextant": sextant, "straw_bunch": straw, "telescope": telescope, "vase": vase,
}
