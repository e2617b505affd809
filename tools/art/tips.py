"""The bubbles and arrows that guide the player, and the witch who flies over the village."""

from svg import Picture, box, circle, polygon, ring_points

# Tips appear over cream tiles, golden stars and parchment windows: a dark wooden rim sets them off.
INK = "#3a1d0c"
ARROW = polygon([(44, 12), (92, 12), (92, 72), (128, 72), (68, 148), (8, 72), (44, 72)], 9)


def arrow(width, height):
    """It points down."""
    p = Picture(width, height, unit=136 / width)
    p.add(f'<path d="{ARROW}" fill="#2a1408" fill-opacity=".38" transform="translate(0 5)" filter="{p.blur(2.5)}"/>')
    if width > 100:  # the large one has to stand out from a board of golden stars
        p.add(f'<path d="{ARROW}" stroke="{INK}" stroke-width="18" stroke-linejoin="round"/>')
    p.solid(ARROW, "yellow", outline=8, shade=0.25, rim=0.9, width=4)
    p.gloss(polygon([(51, 19), (69, 19), (66, 80), (56, 112), (30, 80), (51, 80)], 5))
    return p


def pointer():
    """A bubble's arrow. It points down."""
    p = Picture(100, 112, unit=1.6)
    p.add('<g transform="translate(12 8)">',
          f'<path d="{ARROW}" fill="#1a0d06" stroke="#1a0d06" stroke-width="16" opacity=".5" transform="translate(0 5)" filter="{p.blur(3)}"/>',
          f'<path d="{ARROW}" stroke="{INK}" stroke-width="22" stroke-linejoin="round"/>',
          f'<path d="{ARROW}" stroke="{p.linear("#dca05c", "#8d5226")}" stroke-width="13" stroke-linejoin="round"/>',
          f'<path d="{ARROW}" fill="{p.linear("#fffaf0", "#f4dca6")}"/></g>')
    return p


def bubble():
    p = Picture(112, 112, border="46 44 46 48")
    p.add(f'<rect x="9" y="13" width="94" height="90" rx="30" fill="#1a0d06" fill-opacity=".55" filter="{p.blur(4)}"/>',
          f'<rect x="8" y="6" width="96" height="94" rx="32" fill="{INK}"/>',
          f'<rect x="11" y="9" width="90" height="87" rx="29" fill="{p.linear("#dca05c", "#a86a35", "#7d4a22")}"/>',
          f'<rect x="17" y="15" width="78" height="75" rx="23" fill="#5f3416"/>',
          f'<rect x="19" y="17.5" width="74" height="71" rx="21" fill="{p.linear("#fff8e6", "#f3dfb2")}"/>',
          '<path d="M34 19.5 H78" stroke="#fff" stroke-width="3" stroke-opacity=".8" stroke-linecap="round"/>')
    return p


def witch():
    """On her broom, flying to the right."""
    p = Picture(150, 130, unit=2)
    p.solid(polygon([(60, 196), (284, 168), (286, 180), (62, 208)], 5), "wood", 5, width=2)
    p.solid("M84 190 Q44 164 10 176 L26 192 L6 204 L28 214 L14 232 Q54 234 86 212Z", "blond", 6, width=3)
    p.solid(polygon([(176, 190), (196, 188), (194, 226), (222, 232), (216, 244), (176, 242)], 6), "dark", 6, width=2)
    p.solid("M166 112 Q128 126 84 138 Q108 152 100 168 Q122 170 124 200 Q170 216 204 190 L196 120Z", "purple", 7, width=3)
    p.solid("M160 76 Q132 100 118 104 Q146 128 176 110Z", "grey", 5, width=2)
    p.solid(circle(184, 96, 27), "fair", 6, .2, width=2)
    p.solid("M206 88 Q228 98 226 106 Q214 110 204 104Z", "fair", 5, .2, 0)
    p.add('<circle cx="196" cy="90" r="3.6" fill="#3f1f0c"/>',
          '<path d="M186 108 Q194 114 202 110" fill="none" stroke="#7a3f1e" stroke-width="3" stroke-linecap="round"/>')
    p.solid("M178 132 Q196 130 226 166 L212 178 Q184 158 178 132Z", "purple", 5, width=2)
    p.solid(circle(224, 176, 10), "fair", 5, .2, 0)
    p.solid("M156 76 Q156 44 112 22 Q176 4 206 66Z", "dark", 6, width=3)
    p.solid("M154 66 L201 56 L206 68 L156 78Z", "gold", 0, .2, 0)
    p.solid("M130 88 Q176 58 236 64 Q192 88 130 88Z", "dark", 6, width=2)
    return p


def stage():
    """A calm meadow behind the things of a lesson."""
    p = Picture(790, 446)
    shape = box(0, 0, 790, 446, 26)
    p.add(f'<g clip-path="{p.clip(shape)}"><path d="{shape}" fill="{p.linear("#7cc6ee", "#d6f0ee", "#f4f3cf")}"/><g filter="{p.blur(4)}">')
    for x, y in ((130, 70), (640, 90)):
        p.add(f'<path d="{circle(x, y, 84, 22)}{circle(x - 24, y - 16, 34, 26)}{circle(x + 22, y - 24, 42, 32)}" fill="#fff" fill-opacity=".75"/>')
    for hill, light, dark in (("M-40 270 Q120 200 320 262 T830 230", "#b4dca4", "#86bf8a"), ("M-40 300 Q200 350 400 306 T830 310", "#9ccf62", "#4f9a40")):
        p.add(f'<path d="{hill} V486 H-40Z" fill="{p.linear(light, dark)}"/>')
    p.add("</g>", f'<path d="{circle(395, 223, 360, 190)}" fill="{p.glow("#fffbe0", .5, .55)}"/></g>')
    return p


def portal():
    p = Picture(260, 320)
    p.shadow(130, 298, 110, 12)
    p.solid(circle(130, 158, 96, 126), "purple", 6, .3)
    p.add(f'<path d="{circle(130, 158, 92, 120)}" fill="{p.glow("#ffffff", .7)}"/>')
    for x, y in ring_points(0, 0, (1,), 14):
        p.solid(polygon(ring_points(130 + 98 * x, 158 + 126 * y, (27, 24), 6, 90 * x), 8), "stone", 5, .5, .6, 2)
    return p


def draw(folder):
    stage().save(f"{folder}/tips/stage.svg")
    portal().save(f"{folder}/tips/portal.svg")
    arrow(136, 158).save(f"{folder}/tips/arrow.svg")
    arrow(72, 83).save(f"{folder}/tips/arrow_small.svg")
    pointer().save(f"{folder}/tips/pointer.svg")
    bubble().save(f"{folder}/tips/bubble.svg")
    witch().save(f"{folder}/tips/witch.svg")
