"""Building blocks for the pictures of things. 192 units make 96 pixels."""

from contextlib import contextmanager

from chips import line
from svg import HUES, circle, n


@contextmanager
def placed(p, x=96, y=96, turn=0, size=1):
    """Moves the origin to (x, y), and turns and scales what is drawn inside, with its light."""
    p.add(f'<g transform="translate({n(x)} {n(y)}) rotate({n(turn)}) scale({n(size)})">')
    yield
    p.add("</g>")


def rod(p, path, hue, width, outline=10):
    """A stick, a rope or a strap along a path."""
    light, middle, dark, edge = HUES[hue]
    p.add(line(path, edge, width + outline), line(path, dark, width),
          f'<g transform="translate({n(-width * .1)} {n(-width * .06)})">{line(path, middle, n(width * .74))}</g>',
          f'<g transform="translate({n(-width * .2)} {n(-width * .12)})">{line(path, light, n(width * .24), .9)}</g>')


def ring(cx, cy, r, hole, ry=None):
    """A disc with a hole: the inner edge runs the other way round."""
    ry = r if ry is None else ry
    inner = hole * ry / r
    return (circle(cx, cy, r, ry) + f" M{n(cx - hole)} {n(cy)} A{n(hole)} {n(inner)} 0 1 0 {n(cx + hole)} {n(cy)} "
            f"A{n(hole)} {n(inner)} 0 1 0 {n(cx - hole)} {n(cy)}Z")


def shine(p, path, width=6, opacity=.65):
    p.add(line(path, "#fff", width, opacity))


def mark(p, path, hue, width=4, opacity=.7):
    """A fold, a seam or a crack in the outline's tone."""
    p.add(line(path, HUES[hue][3], width, opacity))


def gem(p, x, y, r, hue="purple", outline=6):
    """A cut stone seen from above."""
    with placed(p, x, y, size=r / 20):
        p.solid("M-11 -18 H11 L20 -6 L0 20 L-20 -6Z", hue, outline * 20 / r, .3, 0)
        p.add('<path d="M-11 -18 L-6 -6 L-20 -6Z M11 -18 L0 -18 L-6 -6 H6Z" fill="#fff" fill-opacity=".5"/>',
              f'<path d="M6 -6 H20 L0 20Z" fill="{HUES[hue][3]}" fill-opacity=".35"/>')


def pearl(p, x, y, r, hue="silver"):
    p.solid(circle(x, y, r), hue, 7, .3, .4, 2)
    p.add(f'<circle cx="{n(x - r * .32)}" cy="{n(y - r * .35)}" r="{n(r * .26)}" fill="#fff" fill-opacity=".9"/>')


def coin(p, x, y, r, hue="gold"):
    """A coin that lies flat."""
    p.solid(f"M{n(x - r)} {n(y)} V{n(y + r * .3)} A{n(r)} {n(r * .42)} 0 0 0 {n(x + r)} {n(y + r * .3)} V{n(y)}Z", hue, 7, .5, 0)
    p.add(f'<ellipse cx="{n(x)}" cy="{n(y)}" rx="{n(r)}" ry="{n(r * .42)}" fill="{HUES[hue][0]}" stroke="{HUES[hue][2]}" stroke-width="3"/>',
          f'<ellipse cx="{n(x)}" cy="{n(y)}" rx="{n(r * .62)}" ry="{n(r * .24)}" fill="{HUES[hue][1]}"/>')


def flame(p, x, y, size=1):
    p.add(f'<circle cx="{n(x)}" cy="{n(y - 24 * size)}" r="{n(54 * size)}" fill="{p.glow("#ffb52e", .45, .8)}"/>')
    with placed(p, x, y, size=size):
        p.solid("M-26 -4 C-40 -34 -20 -46 -16 -72 C-4 -64 2 -54 2 -44 C10 -52 12 -62 10 -74 C34 -54 40 -22 24 -2 C12 12 -14 12 -26 -4Z", "red", 8, 0, 0)
        p.add('<path d="M-20 -6 C-30 -28 -14 -40 -12 -56 C-2 -46 0 -36 2 -28 C10 -34 14 -42 14 -52 C28 -34 28 -16 18 -4 C8 6 -10 6 -20 -6Z" fill="#ff9a1e"/>',
              '<path d="M-12 -4 C-18 -18 -6 -24 -4 -36 C8 -26 18 -16 10 -4 C4 4 -6 4 -12 -4Z" fill="#fff3a0"/>')


def bottle(p, body, glass="ice", filled="", top=110, cork=(96, 34)):
    """A glass bottle, filled up to `top`, with a cork in its neck."""
    p.solid(body, glass, 10, .25, .7, 4)
    if filled:
        light, middle, dark, _ = HUES[filled]
        p.add(f'<g clip-path="{p.clip(body)}"><path d="M0 {top} H192 V192 H0Z" fill="{p.linear(middle, dark)}"/>',
              f'<ellipse cx="96" cy="{top}" rx="60" ry="7" fill="{light}"/></g>')
    if cork:
        x, y = cork
        p.solid(f"M{x - 15} {y - 20} H{x + 15} L{x + 12} {y + 6} H{x - 12}Z", "wood", 8, .4)
