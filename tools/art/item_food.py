"""Food, herbs and bottles."""

from chips import line
from decor import flower
from item_parts import bottle, mark, placed, rod, shine
from svg import box, circle, n


def bread(p):
    p.shadow(96, 164, 80, 10)
    with placed(p, 96, 104, -10):
        p.solid("M-80 10 C-84 -26 -56 -48 0 -48 C56 -48 84 -26 80 10 C78 44 46 50 0 50 C-46 50 -78 44 -80 10Z", "gold", 11, .65)
        for x in (-42, -8, 26):
            p.add(line(f"M{x - 6} -32 C{x + 14} -26 {x + 20} -10 {x + 16} 6", "#8a4a12", 19), line(f"M{x - 6} -32 C{x + 14} -26 {x + 20} -10 {x + 16} 6", "#ffe9b4", 11))
        p.gloss("M-70 0 C-70 -22 -56 -34 -38 -38 C-46 -26 -58 -14 -60 4 C-66 8 -70 6 -70 0Z", .7)


def cake(p):
    p.shadow(96, 172, 78, 9)
    p.solid("M20 152 H172 Q166 172 150 174 H42 Q26 172 20 152Z", "ice", 9, .4)
    p.solid("M38 84 V146 Q96 168 154 146 V84Z", "sand", 10, .4)
    p.add(line("M42 122 Q96 142 150 122", "#b51d6b", 12), line("M42 120 Q96 140 150 120", "#ff8fb8", 5))
    p.solid("M38 84 C38 62 64 52 96 52 C128 52 154 62 154 84 V98 C154 112 138 112 136 100 C132 92 122 94 122 106 C120 122 104 122 102 108 C100 98 90 98 88 108 C86 126 70 124 68 108 C66 96 58 94 54 104 C50 110 38 108 38 96Z", "pink", 10, .35)
    p.gloss("M48 80 C52 66 74 60 92 60 C78 68 62 72 58 84 C52 90 46 88 48 80Z", .85)
    for x, y in ((66, 70), (126, 70)):
        p.solid(circle(x, y, 9), "cream", 5, .2, 0)
    p.add(line("M96 36 C98 20 110 12 120 14", "#24591c", 6))
    p.solid(circle(96, 46, 17), "red", 8)
    p.add('<ellipse cx="90" cy="39" rx="5" ry="4" fill="#fff" fill-opacity=".9"/>')


def muffin(p):
    p.shadow(96, 176, 48, 8)
    p.solid("M44 96 H148 L134 168 Q96 178 58 168Z", "blue", 10, .4)
    for x in (62, 79, 96, 113, 130):
        mark(p, f"M{x} 104 L{n(96 + (x - 96) * .78)} 168", "blue", 4.5, .5)
    p.solid("M34 94 C22 72 44 58 52 56 C56 28 80 18 98 20 C124 20 138 36 140 54 C162 60 170 80 158 94 C146 110 48 110 34 94Z", "wood", 11, .4)
    for x, y in ((66, 74), (96, 50), (122, 78), (94, 88), (126, 52)):
        p.solid(circle(x, y, 8), "purple", 5, .4, 0)
    p.gloss("M56 62 C60 40 78 30 92 30 C80 40 70 50 66 62 C60 68 54 68 56 62Z", .75)


def meat(p):
    p.shadow(92, 172, 64, 9)
    with placed(p, 94, 94, 45):
        rod(p, "M0 20 V84", "cream", 17)
        p.solid(circle(-12, 88, 13) + circle(12, 88, 13), "cream", 9, .3, 0)
        p.solid("M0 46 C-16 46 -24 34 -34 18 C-58 -16 -48 -76 0 -78 C48 -76 58 -16 34 18 C24 34 16 46 0 46Z", "earth", 11, .55)
        p.add('<path d="M-32 -30 C-34 -54 -18 -66 -2 -68 C-12 -56 -20 -42 -20 -22 C-26 -18 -32 -22 -32 -30Z" fill="#fff" fill-opacity=".6"/>')
        mark(p, "M14 -52 C26 -44 32 -30 32 -16 M8 4 C16 4 22 0 26 -6", "earth", 5, .5)


def fish(p):
    p.shadow(96, 164, 72, 8)
    with placed(p, 92, 96, -14, .93):
        p.solid("M42 0 C62 -14 76 -36 88 -38 C86 -14 86 14 88 38 C76 36 62 14 42 0Z", "blue", 10)
        p.solid("M-14 -36 C0 -62 28 -60 36 -54 C32 -46 30 -36 30 -24Z", "blue", 9)
        p.solid("M-84 2 C-66 -34 -24 -44 4 -40 C32 -36 50 -16 60 0 C50 18 30 38 2 42 C-26 44 -66 36 -84 2Z", "water", 11, .5)
        p.add(f'<g clip-path="{p.clip("M-84 2 C-66 -34 -24 -44 4 -40 C32 -36 50 -16 60 0 C50 18 30 38 2 42 C-26 44 -66 36 -84 2Z")}">'
              '<path d="M-90 14 C-40 22 20 20 64 4 V60 H-90Z" fill="#f4fcff" fill-opacity=".8"/></g>',
              line("M-30 -30 C-18 -12 -18 14 -30 32", "#134a86", 5, .7),
              line("M-6 -18 q10 8 0 16 M16 -18 q10 8 0 16 M4 2 q10 8 0 16 M28 -4 q8 7 0 13", "#134a86", 4, .5),
              '<circle cx="-52" cy="-8" r="11" fill="#fff" stroke="#134a86" stroke-width="4"/><circle cx="-54" cy="-8" r="5" fill="#12152a"/>',
              line("M-78 10 q10 4 16 0", "#134a86", 4))
        p.solid("M-12 14 C2 12 14 18 18 30 C4 34 -8 28 -12 14Z", "blue", 6, .3, 0)


def empty_bottle(p):
    p.shadow(96, 180, 42, 8)
    bottle(p, "M80 30 H112 V66 C112 80 138 84 138 106 V156 Q138 174 120 174 H72 Q54 174 54 156 V106 C54 84 80 80 80 66Z")
    p.solid(box(75, 44, 42, 13, 5), "water", 7, .3)
    shine(p, "M68 106 V152", 9, .95)
    shine(p, "M126 118 V142", 5, .7)
    p.glint(122, 96, 13)


def hemlock_dew(p):
    p.shadow(96, 180, 50, 8)
    bottle(p, circle(96, 122, 50) + "M82 34 H110 V86 H82Z", "ice", "teal", 112)
    p.solid("M82 50 H110 V80 H82Z", "ice", 0, 0, .5)
    shine(p, "M62 122 C62 104 70 92 80 88", 8, .9)
    for x, y, r in ((84, 134, 5), (110, 146, 7), (104, 126, 4)):
        p.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" fill-opacity=".65"/>')
    p.add(line("M122 76 C138 64 146 52 150 36", "#24591c", 8), line("M122 76 C138 64 146 52 150 36", "#74bb3c", 4))
    for x, y in ((134, 34), (150, 22), (166, 34), (162, 52), (136, 54)):
        flower(p, x, y, 7, "cream")


def blackgum_sap(p):
    p.shadow(96, 178, 54, 8)
    jar = "M52 62 H140 C154 74 156 90 156 104 V150 Q154 172 134 172 H58 Q38 172 36 150 V104 C36 90 38 74 52 62Z"
    bottle(p, jar, "sand", "earth", 92, None)
    p.solid(box(42, 34, 108, 32, 9), "red", 10, .5)
    shine(p, "M56 44 H104", 6, .6)
    p.solid("M40 74 H152 C156 84 150 92 146 88 C140 84 138 96 136 112 C134 122 124 120 124 110 C122 96 116 94 110 98 C104 100 40 100 40 74Z", "dark", 7, .2)
    p.solid(circle(92, 132, 24), "cream", 7, .2)
    with placed(p, 92, 146, 12):
        p.solid("M0 4 C-16 -4 -16 -20 0 -32 C16 -20 16 -4 0 4Z", "green", 5, .4, 0)
        mark(p, "M0 2 V-20", "green", 3)
    shine(p, "M52 106 V146", 8, .8)


def trillium_root(p):
    p.shadow(96, 178, 42, 7)
    p.add(line("M96 96 V52", "#24591c", 14), line("M96 96 V52", "#74bb3c", 7))
    for turn in (-72, 72):
        with placed(p, 96, 84, turn):
            p.solid("M0 4 C-22 -12 -20 -46 0 -66 C20 -46 22 -12 0 4Z", "green", 9, .4)
            mark(p, "M0 0 V-48", "green", 4, .6)
    for turn in (0, 120, 240):
        with placed(p, 96, 44, turn):
            p.solid("M0 0 C-20 -12 -18 -30 0 -38 C18 -30 20 -12 0 0Z", "pink", 8, .3)
    p.solid(circle(96, 44, 9), "yellow", 5, .3, 0)
    p.solid("M74 96 C84 86 108 86 118 96 C132 110 124 130 114 140 C110 156 116 166 106 176 C100 166 102 156 96 148 C88 156 88 168 74 172 C78 158 76 148 74 138 C60 128 62 108 74 96Z", "sand", 10, .6)
    rod(p, "M116 124 C130 130 136 140 146 144 M74 126 C60 132 56 140 46 142", "sand", 7, 8)
    mark(p, "M80 112 q10 6 20 2 M92 130 q10 4 18 0", "sand", 4, .6)


def pumpkin(p):
    p.shadow(96, 172, 70, 10)
    p.solid("M88 52 C84 34 92 20 112 14 L120 28 C108 32 106 42 108 54Z", "green", 9)
    for x, rx in ((44, 32), (148, 32), (66, 34), (126, 34), (96, 34)):
        p.solid(circle(x, 110, rx, 58 if x in (44, 148) else 62), "gold", 9, .6, .3)
        p.add(f'<ellipse cx="{x}" cy="110" rx="{rx}" ry="{58 if x in (44, 148) else 62}" fill="#ff6a00" fill-opacity=".45"/>')
    p.add('<path d="M48 92 L72 86 L76 110 Q60 116 48 92Z M144 92 L120 86 L116 110 Q132 116 144 92Z M88 118 L96 104 L104 118Z" fill="#ffe45a" stroke="#6b2506" stroke-width="7" stroke-linejoin="round"/>',
          '<path d="M44 126 Q70 138 96 138 Q122 138 148 126 Q138 158 112 160 V148 H98 V162 Q64 162 44 126Z" fill="#ffe45a" stroke="#6b2506" stroke-width="7" stroke-linejoin="round"/>')
    p.gloss("M32 92 C32 74 42 62 54 60 C48 70 42 80 42 94 C38 100 32 100 32 92Z", .8)


def candy_cane(p):
    p.shadow(86, 180, 44, 7)
    cane = "M76 172 L104 80 C116 42 60 26 50 64"
    with placed(p, 12, 4, 0, .93):
        p.add(line(cane, "#6d0c22", 42), line(cane, "#fffaf0", 31))
        p.add(f'<path d="{cane}" fill="none" stroke="#e8402f" stroke-width="31" stroke-dasharray="16 17" stroke-dashoffset="6"/>',
              f'<g transform="translate(-7 -3)">{line(cane, "#fff", 6, .75)}</g>')
        for side in (-1, 1):
            p.solid(f"M92 122 C{92 + side * 16} 98 {92 + side * 46} 100 {92 + side * 48} 118 C{92 + side * 50} 138 {92 + side * 20} 142 92 122Z", "green", 9, .5)
        p.solid(circle(92, 121, 12), "gold", 7)


FOOD = {
    "bread": bread, "cake": cake, "muffin": muffin, "meat": meat, "fish": fish, "empty_bottle": empty_bottle, "hemlock_dew": hemlock_dew,
    "blackgum_sap": blackgum_sap, "trillium_root": trillium_root, "special_item_pumpkin": pumpkin, "special_item_candy_cane": candy_cane,
}
