"""The layout of the village. Design pixels from the middle of the screen, y down; a 16:9 screen shows 960 and 540 of them each way."""

import math

HALF_WIDTH, HALF_HEIGHT = 1290, 900  # enough for every screen from 5:4 to 21:9
SQUARE = (0, 135, 295, 118)  # middle and radii
FALLS = 770  # where the brook drops into the lake
CLIFF_HEIGHT = 72

LOWER_WAYS = [[(0, 240), (0, 330), (0, 450)], [(0, -60), (0, 30)],
              [(-270, 140), (-450, 152), (-700, 190), (-1000, 205), (-1320, 185)],
              [(270, 140), (440, 150), (625, 138)]]
UPPER_WAYS = [[(-520, -222), (-470, -176), (-300, -166), (0, -164), (260, -166), (420, -160)]]
OUTER_WAYS = [[(0, 430), (0, 520), (-50, 640), (20, 770), (160, 930)]]
LAKE = [(690, -72), (900, -70), (1400, -70), (1400, 350), (1100, 345), (880, 325), (720, 265), (640, 175), (628, 80), (640, -10)]

# The strips of the ground from front to back, by their upper edge, and the drawing order of the things on them
LAYERS = [(260, 136), (110, 117), (-60, 81), (-190, 63), (-HALF_HEIGHT, 55)]


def order_at(y):
    return next(order for top, order in LAYERS if y >= top)


def cliff_edge(x):
    """The upper edge of the step between the lower village and the upper one."""
    return -134 + 5 * math.sin(x / 130) + 3 * math.sin(x / 47)


def curve(points, closed=False, steps=12):
    """Many points on a smooth line through a few."""
    ring = [points[-1], *points, *points[:2]] if closed else [points[0], *points, points[-1]]
    result = []
    for a, b, c, d in zip(ring, ring[1:], ring[2:], ring[3:]):
        for i in range(steps):
            t = i / steps
            result.append(tuple(.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t
                                      + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3) for k in (0, 1)))
    return result if closed else result + [points[-1]]
