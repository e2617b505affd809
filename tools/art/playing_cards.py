"""A deck of cards. Each is drawn around the origin, two units to a pixel. In a stack only the upper 25
pixels of a card are visible, so its value and suit are there."""

from chips import line
from item_parts import gem, pearl, placed
from svg import HUES, box, circle, polygon

SIZE = (120, 160)
SHAPE = box(-110, -150, 220, 296, 18)

STEM = " M0 4 Q2 36 18 50 H-18 Q-2 36 0 4Z"
SUITS = (  # letter, shape, hue
    ("x", circle(0, -25, 23) + circle(-25, 12, 23) + circle(25, 12, 23) + circle(0, 0, 12) + STEM, "black"),
    ("c", "M0 48 C-24 24 -48 6 -48 -18 C-48 -50 -10 -54 0 -24 C10 -54 48 -50 48 -18 C48 6 24 24 0 48Z", "red"),
    ("p", "M0 -50 C20 -26 46 -12 46 10 C46 36 14 40 0 18 C-14 40 -46 36 -46 10 C-46 -12 -20 -26 0 -50Z" + STEM, "black"),
    ("b", "M0 -52 Q16 -22 42 0 Q16 22 0 52 Q-16 22 -42 0 Q-16 -22 0 -52Z", "red"),
)
INK = {"black": "#1f2034", "red": "#d21f26"}

# The game ranks the picture "k" below "q", so "k" shows the queen and "q" the king.
JACK, QUEEN, KING, ACE = 11, 12, 13, 14
NAMES = {JACK: "j", QUEEN: "k", KING: "q", ACE: "a"}
STROKES = {  # 20 wide and 30 high
    2: "M1 8 C1 -3 19 -3 19 8 C19 16 4 22 1 30 H20",
    3: "M2 0 H18 L8 12 C24 10 23 31 9 30 Q3 30 1 26",
    4: "M15 30 V0 L0 21 H21",
    5: "M18 0 H4 L2 13 C24 5 24 31 9 30 Q3 30 1 26",
    6: "M15 0 C-2 2 -4 30 10 30 C23 30 22 12 10 12 Q4 12 1 19",
    7: "M0 0 H20 L7 30",
    8: "M10 13 C-1 13 0 0 10 0 C20 0 21 13 10 13 C-3 13 -3 30 10 30 C23 30 23 13 10 13",
    9: "M5 30 C22 28 24 0 10 0 C-3 0 -2 18 10 18 Q16 18 19 11",
    10: "M-2 4 L3 0 V30 M23 0 C10 0 10 30 23 30 C36 30 36 0 23 0",
    JACK: "M8 0 H17 V21 C17 33 1 33 1 22",
    QUEEN: "M11 0 C-5 0 -5 30 11 30 C27 30 27 0 11 0 M13 21 L24 32",
    KING: "M2 0 V30 M19 0 L2 18 M8 12 L20 30",
    ACE: "M-1 30 L10 0 L21 30 M3 21 H17",
}


def blank(p, colour):
    p.add(f'<path d="{SHAPE}" transform="translate(0 3)" fill="#06200f" fill-opacity=".4" filter="{p.blur(3)}"/>',
          f'<path d="{SHAPE}" fill="{colour}" stroke="#7d5a34" stroke-width="3"/>')


def pip(p, suit, x, y, size):
    _, shape, hue = SUITS[suit]
    with placed(p, x, y, size=size):
        for part in shape.split(" M0 4"):  # separately, or the stem would cut a hole
            path = part if part.startswith("M") else "M0 4" + part
            p.add(f'<path d="{path}" fill="{INK[hue]}"/>')


def figure(p, value, suit, x, y, size):
    with placed(p, x, y, size=size):
        p.add(line(STROKES[value], INK[SUITS[suit][2]], 6.4))


def courtier(p, suit, value):
    robe = "red" if SUITS[suit][2] == "red" else "blue"
    window = box(-92, -92, 184, 220, 14)
    p.add(f'<path d="{window}" fill="{p.linear("#fff2c0", "#f3c95c")}"/>', f'<g clip-path="{p.clip(window)}">')
    hair = {JACK: "ginger", QUEEN: "wood", KING: "grey"}[value]
    p.solid(box(-56, -40, 112, 130 if value == QUEEN else 84, 44), hair, 6, .3, 0)
    p.solid("M-84 140 C-84 70 -40 56 0 56 C40 56 84 70 84 140Z", robe, 6, .3, 0)
    p.solid("M-44 62 Q0 44 44 62 Q30 92 0 96 Q-30 92 -44 62Z", "cream", 5, .2, 0)
    p.solid(circle(0, 10, 42, 46), "fair", 5, .15, 0)
    if value == KING:
        p.solid("M-42 16 Q-20 34 0 24 Q20 34 42 16 C44 60 16 84 0 88 C-16 84 -44 60 -42 16Z", "grey", 5, .3, 0)
    p.add(f'<path d="{circle(-16, 6, 5, 6) + circle(16, 6, 5, 6)}" fill="#3f1f0c"/>', line("M-10 35 Q0 43 10 35", "#a31328", 5))
    if value == JACK:
        p.solid("M20 -44 C30 -84 60 -88 76 -82 C70 -60 50 -46 20 -44Z", "cream", 5, .2, 0)
        p.solid("M-56 -14 C-70 -66 50 -78 56 -24 Q0 -32 -56 -14Z", robe, 6, .3, 0)
    else:
        high = -80 if value == KING else -64
        p.solid(polygon([(-42, -20), (-52, high + 10), (-22, -46), (0, high), (22, -46), (52, high + 10), (42, -20)], 4), "gold", 6, .3, 0)
        gem(p, 0, -34, 9, robe, 3)
    p.add("</g>", line(window, "#b96a10", 4))
    pearl(p, -62, 100, 23, "cream")
    pip(p, suit, -62, 100, .32)


def face(p, suit, value):
    blank(p, p.linear("#ffffff", "#f7ecd4"))
    figure(p, value, suit, -92, -140, 1.15)
    pip(p, suit, 76, -123, .42)
    if JACK <= value <= KING:
        courtier(p, suit, value)
    elif value == ACE:
        p.add(line(circle(0, 14, 88), HUES["gold"][1], 5), line(circle(0, 14, 78), HUES["gold"][1], 2))
        pip(p, suit, 0, 12, 1.15)
    else:
        figure(p, value, suit, -48 if value == 10 else -31, -72, 3.1)
        pip(p, suit, 0, 84, .82)


def back(p):
    blank(p, "#fffaf0")
    inside = box(-100, -140, 200, 276, 12)
    p.add(f'<path d="{inside}" fill="{p.linear("#c52b34", "#7d1024")}"/>', f'<g clip-path="{p.clip(inside)}">',
          line(" ".join(f"M{at} -150 l300 300 M{at + 300} -150 l-300 300" for at in range(-410, 130, 40)), "#ffc62e", 2, .4),
          "</g>", line(box(-88, -128, 176, 252, 8), "#f2b632", 4))
    p.solid(polygon([(0, -72), (56, 0), (0, 72), (-56, 0)], 10), "gold", 6, .3)
    gem(p, 0, 2, 26)


def placeholder(p):
    p.add(f'<path d="{SHAPE}" fill="#06301a" fill-opacity=".2"/>', line(SHAPE, "#bff0c8", 4, .25))
