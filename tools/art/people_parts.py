"""Faces, hair and clothes. Heads are drawn around the middle of the eyes, 130 wide; bodies on 320 x 360."""

from chips import line
from item_parts import mark, placed
from svg import HUES, box, circle, n

MOODS = {"Main": -1.5, "Happy": -5, "Sad": 5}  # how far the head leans


def skull(w, h, jaw):
    return (f"M{-w} -4 C{-w} {n(-h * 1.2)} {w} {n(-h * 1.2)} {w} -4 C{w} {n(h * .6)} {jaw} {h} 0 {h} "
            f"C{-jaw} {h} {-w} {n(h * .6)} {-w} -4Z")


def eyes(p, mood, iris, lashes, skin, apart=27):
    dark = HUES[skin][3]
    for side in (-1, 1):
        x = side * apart
        if mood == "Happy":
            p.add(line(f"M{x - 15} 6 C{x - 10} -12 {x + 10} -12 {x + 15} 6", dark, 7.5))
        else:
            ry = 17 if lashes else 15
            p.add(f'<ellipse cx="{x}" cy="2" rx="14.5" ry="{ry}" fill="#fff" stroke="{dark}" stroke-width="4"/>')
            dx, dy = (1.5, 2) if mood == "Main" else (-4, 5)
            light, middle, deep, _ = HUES[iris]
            p.add(f'<circle cx="{x + dx}" cy="{dy}" r="10.5" fill="{deep}"/><circle cx="{x + dx}" cy="{dy + 2}" r="8" fill="{middle}"/>'
                  f'<circle cx="{x + dx}" cy="{dy}" r="5.5" fill="#1a1020"/><circle cx="{x + dx - 4}" cy="{dy - 5}" r="3.8" fill="#fff"/><circle cx="{x + dx + 4}" cy="{dy + 4}" r="1.9" fill="#fff"/>')
            lid = -2 if mood == "Sad" else -5
            p.add(f'<path d="M{x - 15} {lid} C{x - 13} {-ry - 4} {x + 13} {-ry - 4} {x + 15} {lid} Q{x} {lid - 6} {x - 15} {lid}Z" fill="{HUES[skin][1]}" stroke="{dark}" stroke-width="3" stroke-linejoin="round"/>',
                  line(f"M{x - 15} {lid} Q{x} {lid - 7} {x + 15} {lid}", dark, 5.5))
        if lashes:
            p.add(line(f"M{x + side * 15} {0 if mood == 'Happy' else -5} l{side * 8} -6 M{x + side * 11} {-6 if mood == 'Happy' else -12} l{side * 6} -7", dark, 4))


def brows(p, mood, hue, width):
    inner, outer, arc = {"Main": (-26, -24, -9), "Happy": (-27, -22, -12), "Sad": (-36, -22, -3)}[mood]
    for side in (-1, 1):
        p.add(line(f"M{side * 14} {inner} Q{side * 28} {min(inner, outer) + arc} {side * 44} {outer}", HUES[hue][3], width + 3),
              line(f"M{side * 14} {inner} Q{side * 28} {min(inner, outer) + arc} {side * 44} {outer}", HUES[hue][2], width - 2))


def mouth(p, mood, lips, skin, y=38):
    dark = HUES[skin][3]
    if mood == "Happy":
        shape = f"M-25 {y - 5} Q0 {y + 3} 25 {y - 5} C23 {y + 16} 12 {y + 23} 0 {y + 23} C-12 {y + 23} -23 {y + 16} -25 {y - 5}Z"
        p.add(f'<path d="{shape}" fill="#7a1626" stroke="{dark}" stroke-width="5" stroke-linejoin="round"/>',
              f'<g clip-path="{p.clip(shape)}"><ellipse cx="0" cy="{y + 22}" rx="14" ry="10" fill="#f27a86"/>'
              f'<path d="M-26 {y - 8} H26 V{y + 1} Q0 {y + 9} -26 {y + 1}Z" fill="#fff"/></g>')
    elif mood == "Sad":
        p.add(line(f"M-15 {y + 8} Q0 {y - 5} 15 {y + 6}", dark, 5.5))
    else:
        if lips:
            p.add(f'<path d="M-17 {y} Q-6 {y - 5} 0 {y - 1} Q6 {y - 5} 17 {y} Q0 {y + 17} -17 {y}Z" fill="{lips}"/>')
        p.add(line(f"M-20 {y - 2} Q0 {y + (9 if lips else 16)} 21 {y - 4}", dark, 5))


def nose(p, kind, skin):
    light, middle, dark, edge = HUES[skin]
    if kind == "big":
        p.add(f'<path d="M0 10 C-12 12 -18 28 -8 31 Q0 35 8 31 C18 28 12 12 0 10Z" fill="{dark}" fill-opacity=".5"/>', line("M-13 24 Q-12 33 -4 32 Q4 36 10 31 Q15 28 13 22", edge, 4.5),
              f'<ellipse cx="-3" cy="18" rx="5" ry="6" fill="{light}" fill-opacity=".9"/>')
    elif kind == "long":
        p.add(line("M2 0 C-4 14 -12 26 -8 30 Q0 35 9 29", edge, 4.5), f'<ellipse cx="0" cy="20" rx="3.5" ry="6" fill="{light}" fill-opacity=".9"/>')
    else:
        p.add(line("M-7 22 Q0 29 8 21", edge, 4.5), f'<ellipse cx="-1" cy="16" rx="4" ry="3.5" fill="{light}" fill-opacity=".9"/>')


# Hair over the forehead, and behind the head. Most fronts begin with the same top.
TOP = "M-69 8 C-80 -60 -44 -88 0 -88 C44 -88 80 -60 69 8 C64 -6 60 -16 54 -26 "
FRONTS = {
    "parted": TOP + "C38 -34 16 -44 4 -58 C-8 -42 -34 -32 -54 -24 C-60 -16 -64 -6 -69 8Z",
    "swept": TOP + "C26 -28 -10 -34 -30 -52 C-38 -36 -56 -22 -69 8Z",
    "fringe": TOP + "Q44 -20 36 -32 Q22 -18 10 -32 Q-4 -18 -16 -32 Q-28 -18 -40 -32 Q-46 -20 -56 -22 C-60 -16 -64 -6 -69 8Z",
    "wild": "M-69 8 C-76 -8 -86 -18 -92 -20 C-84 -28 -82 -38 -86 -52 C-74 -52 -66 -60 -64 -78 C-50 -74 -40 -82 -34 -96 C-20 -88 -4 -92 10 -102 C14 -90 30 -86 46 -92 C46 -78 58 -68 76 -68 C72 -54 76 -40 88 -34 "
            "C78 -26 74 -10 69 8 C64 -8 60 -18 52 -28 C42 -26 36 -34 32 -44 C20 -30 4 -30 -6 -46 C-16 -30 -34 -28 -44 -34 C-54 -24 -62 -10 -69 8Z",
    "receding": "M-69 14 C-78 -30 -66 -58 -50 -68 C-56 -48 -56 -26 -60 -8Z M69 14 C78 -30 66 -58 50 -68 C56 -48 56 -26 60 -8Z",
}
BACKS = {
    "long": "M-72 -30 C-90 20 -80 60 -98 104 C-80 118 -60 126 -40 124 H40 C60 126 80 118 98 104 C80 60 90 20 72 -30 C40 -70 -40 -70 -72 -30Z",
    "bob": "M-72 -30 C-94 10 -92 52 -80 74 C-60 82 -40 70 -30 60 H30 C40 70 60 82 80 74 C92 52 94 10 72 -30Z",
    "bun": circle(0, -100, 34),
    "curls": "".join(circle(x, y, r) for x, y, r in ((0, -78, 38), (-42, -62, 34), (42, -62, 34), (-72, -26, 32), (72, -26, 32), (-80, 14, 28), (80, 14, 28), (-74, 48, 24), (74, 48, 24))),
}


def hair_back(p, kind, hue):
    if kind == "braid":
        for y in (150, 122, 94, 66, 40):
            p.solid(circle(86 - (y - 66) * .06, y, 19, 19), hue, 9, .5)
        p.solid(box(69, 156, 26, 13, 5), "red", 7)
    elif kind:
        p.solid(BACKS[kind], hue, 10, .6, 0 if kind == "curls" else .5)
        if kind == "bun":
            mark(p, "M-18 -112 C-8 -124 14 -122 20 -108 M-12 -98 C-4 -108 10 -106 12 -96", hue, 4, .5)


def hair_front(p, kind, hue):
    if not kind:
        return
    p.solid(FRONTS[kind], hue, 9, .35, .6, 4)
    if kind != "receding":
        p.add(line("M-50 -48 C-40 -66 -22 -76 -2 -77", "#fff", 7, .45 if hue != "black" else .3))
        mark(p, "M30 -74 C46 -66 56 -50 58 -34 M12 -70 C26 -64 38 -54 44 -42", hue, 3.5, .45)


def beard(p, kind, hue, mood):
    if kind == "full":
        p.solid("M-67 -4 C-64 28 -54 42 -38 40 C-24 32 -12 32 0 34 C12 32 24 32 38 40 C54 42 64 28 67 -4 C74 54 46 104 0 108 C-46 104 -72 54 -64 2Z", hue, 9, .5)
        mark(p, "M-34 62 C-30 76 -22 86 -14 92 M34 62 C30 76 22 86 14 92 M0 76 V98", hue, 4, .5)
    elif kind == "long":
        p.solid("M-64 -2 C-60 28 -50 40 -36 38 C-22 30 -12 32 0 33 C12 32 22 30 36 38 C50 40 60 28 64 -2 C74 60 52 104 26 134 Q8 158 0 170 Q-8 158 -26 134 C-52 104 -74 60 -62 4Z", hue, 9, .5)
        mark(p, "M-32 70 C-28 96 -16 118 -8 136 M32 70 C28 96 16 118 8 136 M0 80 V140", hue, 4, .5)
    elif kind == "goatee":
        p.solid("M-20 56 Q0 48 20 56 C20 74 10 88 0 92 C-10 88 -20 74 -20 56Z", hue, 8, .4)
    elif kind == "stubble":
        p.add(f'<path d="M-60 14 C-54 34 -40 26 -26 28 H26 C40 26 54 34 60 14 C56 50 32 66 0 66 C-32 66 -56 50 -60 14Z" fill="{HUES[hue][2]}" fill-opacity=".28"/>')


def moustache(p, hue, mood):
    lift = -4 if mood == "Happy" else 0
    p.solid(f"M0 {28 + lift} C12 {20 + lift} 32 {24 + lift} 46 {40 + lift} C32 {46 + lift} 12 {44 + lift} 0 {36 + lift} C-12 {44 + lift} -32 {46 + lift} -46 {40 + lift} C-32 {24 + lift} -12 {20 + lift} 0 {28 + lift}Z", hue, 8, .3)


def body(p, hue, wide=0):
    """Shoulders down to the lower edge."""
    p.solid(f"M{24 - wide} 372 C{20 - wide} 300 {50 - wide} 270 112 252 Q160 240 208 252 C{270 + wide} 270 {300 + wide} 300 {296 + wide} 372Z", hue, 11, .5, .6, 5)
    mark(p, f"M{72 - wide * .6} 372 C{70 - wide * .6} 346 {70 - wide * .6} 330 {64 - wide * .6} 316", hue, 5, .5)
    mark(p, f"M{248 + wide * .6} 372 C{250 + wide * .6} 346 {250 + wide * .6} 330 {256 + wide * .6} 316", hue, 5, .5)


def neck(p, skin, bare="M118 250 Q160 306 202 250Z"):
    p.solid("M134 200 H186 V250 Q160 280 134 250Z", skin, 9, .6, 0)
    p.add(f'<path d="{bare}" fill="{HUES[skin][1]}" stroke="{HUES[skin][3]}" stroke-width="4" stroke-linejoin="round"/>',
          f'<path d="M136 214 Q160 244 184 214 V236 Q160 256 136 236Z" fill="{HUES[skin][3]}" fill-opacity=".35"/>')


def hand(p, x, y, skin, turn=0):
    """A fist that holds something, seen from its fingers."""
    with placed(p, x, y, turn):
        p.solid("M-25 -16 Q-28 -24 -18 -25 H18 Q28 -24 26 -12 V12 Q25 25 12 26 H-12 Q-26 25 -25 12Z", skin, 8, .4)
        mark(p, "M-22 -8 H8 M-22 5 H8 M-20 17 H6", skin, 4, .6)


def glasses(p, hue="gold"):
    for side in (-1, 1):
        p.add(f'<circle cx="{side * 28}" cy="3" r="23" fill="#dff4ff" fill-opacity=".22" stroke="{HUES[hue][3]}" stroke-width="8"/>',
              f'<circle cx="{side * 28}" cy="3" r="23" fill="none" stroke="{HUES[hue][1]}" stroke-width="4"/>')
    p.add(line("M-6 0 Q0 -6 6 0", HUES[hue][3], 8), line("M-6 0 Q0 -6 6 0", HUES[hue][1], 4), line("M-40 -6 l8 -8 M16 -6 l8 -8", "#fff", 4, .9))
