"""The people who walk about the village, frame by frame, and the tribute wagon."""

import math

from chips import line
from houses import barrel, mill, sack, sails
from item_parts import placed
from parts import Piece, beam, bloom, body, oval
from svg import HUES, box, circle, n

FRAMES = 6
# skin, hair, clothes, what is on the head, whether the clothes reach the ground
WALKERS = {"pers_d": ("tan", "bark", "blue", "cap", False), "pers_p": ("fair", "ginger", "pink", "flower", True),
           "pers_w": ("brown", "grey", "purple", "hat", True)}
SANTA = ("fair", "grey", "red", "hood", False)


def limb(p, x, y, turn, length, hue, end):
    with placed(p, x, y, turn):
        p.add(line(f"M0 0 V{length}", HUES[hue][3], 9), line(f"M0 0 V{length}", HUES[hue][1], 5.8))
        p.solid(circle(0, length + 1, 3.8), end, 2.6, 0, 0)


def head(p, look, view):
    skin, hair, clothes, top, _ = look
    turned = 5 if view == "side" else 0
    if top == "flower":
        p.solid("M-15 -62 Q-21 -38 -12 -36 H12 Q21 -38 15 -62Z" if not turned else "M-14 -62 Q-24 -40 -14 -36 H0Z", hair, 3, .3, 0)
    p.solid(circle(0, -58, 14.5, 14), hair if view == "back" else skin, 3, .1, 0)
    if view != "back":
        if hair == "grey":
            p.solid(f"M{turned - 11} -53 Q{turned} -49 {turned + 10} -53 Q{turned + 10} -38 {turned} -33 Q{turned - 11} -38 {turned - 11} -53Z", hair, 2.4, .2, 0)
        p.solid("M-15 -55 C-19 -78 17 -80 15 -59 Q8 -62 3 -67 Q-5 -61 -10 -62Z", hair, 2.6, .1, 0)
        for x in (turned - 5, turned + 5):
            p.add(oval(x, -57, 1.7, 2.3, "#2c1407"), oval(x + (x - turned) * .5, -52.5, 2.4, 1.5, "#f4609f", .45))
        p.add(line(f"M{turned - 2.5} -51 q2.5 2.6 5 0", "#7a3f1e", 1.3))
    if top == "cap":
        p.solid("M-16 -65 C-14 -82 12 -82 19 -65 Q0 -70 -16 -65Z", "green", 3, .2, 0)
        p.add(line("M-8 -73 q-6 -8 -12 -9", "#e8402f", 3))
    elif top == "hat":
        p.solid(circle(0, -67, 22, 5.5), "sand", 3, .2, 0)
        p.solid("M-12 -68 C-11 -85 11 -85 12 -68 Q0 -65 -12 -68Z", "sand", 3, .2, 0)
    elif top == "hood":
        p.solid("M-14 -68 Q-4 -94 20 -80 L14 -68Z", clothes, 3, .2, 0)
        p.add(line("M-14 -67 H14 M21 -79 h0", "#fff", 7))
    else:
        bloom(p, -9, -69, "yellow")


def person(look, view, stride=0, arm=None, tool=False):
    """`stride` swings the limbs, from -1 to 1; `arm` raises the near arm by that many degrees."""
    p = Piece(40, 96, 8)
    skin, _, clothes, _, gown = look
    side = view == "side"
    for s in (-1, 1):
        limb(p, s * (1 if side else 5), -18 - (0 if side else max(0, s * stride) * 5), s * stride * 32 if side else 0, 14, "bark", "dark")
    with placed(p, 0, -2 * (1 - abs(stride))):
        limb(p, 0 if side else -10, -41, stride * 36 if side else 16 + stride * 8, 14, clothes, skin)
        hem, wide = (-8, 15) if gown else (-17, 12)
        p.solid(f"M-8 -46 H8 Q11 -34 {wide} {hem} Q0 {hem + 5} {-wide} {hem} Q-11 -34 -8 -46Z", clothes, 3, .35, 0)
        p.add(line("M-10 -29 q10 3 20 0", "#fff3d6" if gown else "#4a2810", 3))
        head(p, look, view)
        turn = -arm if arm else -stride * 36 if side else -16 + stride * 8
        if tool:
            with placed(p, 0, -41, turn):
                beam(p, "M0 15 h16", 2, "wood")
                p.solid(box(13, 8, 8, 14, 2), "stone", 2.6, .2, 0)
        limb(p, 0 if side else 10, -41, turn, 14, clothes, skin)
    return p


def poses(look):
    swings = [math.sin(i / FRAMES * 2 * math.pi) * 1.15 for i in range(FRAMES)]
    frames = {view: [person(look, view, swing) for swing in swings] for view in ("front", "back", "side")}
    frames["wave"] = [person(look, "front", 0, 125 + 22 * swing) for swing in swings]
    frames["work"] = [person(look, "side", 0, arm, True) for arm in (40, 70, 95, 110, 60, 20)]
    return frames


def horse(stride):
    p = Piece(70, 116, 10)
    for x, s in ((-20, 1), (24, -1), (-14, -1), (30, 1)):
        with placed(p, x, -36, s * stride * 22):
            p.add(line("M0 0 V30", "#3f1f0c", 12), line("M0 0 V30", "#b0754a", 8), line("M0 27 v4", "#fff3d6", 9), line("M-2 35 h4", "#2c1407", 6))
    p.solid("M38 -58 Q58 -58 54 -22 Q42 -30 38 -46Z", "blond", 3.5, .2, 0)
    body(p, "M-30 -44 C-34 -60 -34 -70 -38 -76 L-52 -68 C-66 -66 -68 -78 -60 -84 L-42 -100 L-38 -110 L-31 -100 C-16 -96 -10 -76 -4 -66 H26 C48 -66 46 -30 26 -28 H-14 Q-28 -30 -30 -44Z", "brown")
    p.solid("M-42 -101 C-20 -110 -6 -86 0 -66 Q-14 -66 -18 -80 Q-26 -96 -42 -94Z", "blond", 3, .2, 0)
    p.add(oval(-44, -88, 2, 2.4, "#2c1407"), line("M-55 -87 l7 15", "#a31328", 2.5), line("M-12 -70 Q-16 -52 -30 -50", "#a31328", 6))
    return p


def cart(p, shaft=True):
    if shaft:
        beam(p, "M-44 -38 L-128 -52", 4, "wood")
    body(p, "M-56 -70 H62 L56 -28 H-50Z", "wood")
    p.add(line("M-53 -56 H59 M-51 -42 H57", "#4a2810", 1.6, .55))
    beam(p, "M-54 -72 l5 42 M3 -72 v42 M60 -72 l-5 42 M-58 -71 H64", 4)


def wheel(p):
    p.add(line("".join(f"M0 0 L{n(18 * math.cos(i * math.pi / 4))} {n(18 * math.sin(i * math.pi / 4))}" for i in range(8)), "#4a2810", 3.4))
    beam(p, circle(0, 0, 19), 4, "wood")
    p.solid(circle(0, 0, 4.5), "gold", 2.6, 0, 0)


def broken_wheel(p):
    for side, half in ((-1, "M-30 -30 H2 L-3 -10 L3 -2 L-3 8 L1 30 H-30Z"), (1, "M30 -30 H2 L-3 -10 L3 -2 L-3 8 L1 30 H30Z")):
        with placed(p, side * 9, 0, side * 10, 3):
            p.add(f'<g clip-path="{p.clip(half)}">')
            wheel(p)
            p.add("</g>")


def cargo(p):
    barrel(p, 40, -60)
    body(p, box(-20, -106, 44, 42, 3), "sand")
    p.add(line("M2 -105 v40 M-19 -88 h42", "#e8402f", 5))
    sack(p, -34, -62)


def wagon_sign(p):
    """For the tribute's button."""
    with placed(p, 0, 48, size=.82):
        cargo(p)
        cart(p, False)
        for x in (-28, 36):
            with placed(p, x, -20):
                wheel(p)


def games_sign(p):
    """For the minigames' button: a piece of a jigsaw puzzle."""
    with placed(p, -4, 5, -14):
        p.solid("M-38 -36 H-10 C-24 -62 24 -62 10 -36 H38 V-10 C64 -24 64 24 38 10 V38 H10 C22 14 -22 14 -10 38 H-38 V10 "
                "C-14 22 -14 -22 -38 -10Z", "purple", 7, width=3)
        p.gloss("M-32 -30 H-6 Q-20 -26 -24 -18 H-32Z")


def sign_sky(p):
    """The background of a sign, which would be hard to see on its button's wood."""
    p.add(f'<circle r="57" fill="{p.linear("#7cc8f0", "#d9f3f4", "#eef8cf")}"/>',
          f'<path d="M-53 22 Q0 4 53 22 A57 57 0 0 1 -53 22Z" fill="{p.linear("#a5dc5e", "#559f38")}"/>',
          '<circle r="57" fill="none" stroke="#4a2810" stroke-width="4"/>')


def mill_sign(p):
    """For the mill's button."""
    with placed(p, 0, 52, size=.4):
        mill(p)
    with placed(p, 0, -16, 45, .42):
        sails(p)
