"""The arrows that guide the player."""

from svg import Picture, polygon


def arrow(width, height):
    """It points down."""
    p = Picture(width, height, unit=136 / width)
    shape = polygon([(44, 12), (92, 12), (92, 72), (128, 72), (68, 148), (8, 72), (44, 72)], 9)
    p.add(f'<path d="{shape}" fill="#2a1408" fill-opacity=".38" transform="translate(0 5)" filter="{p.blur(2.5)}"/>')
    p.solid(shape, "yellow", outline=8, shade=0.25, rim=0.9, width=4)
    p.gloss(polygon([(51, 19), (69, 19), (66, 80), (56, 112), (30, 80), (51, 80)], 5))
    return p


def draw(folder):
    arrow(136, 158).save(f"{folder}/tips/arrow.svg")
    arrow(72, 83).save(f"{folder}/tips/arrow_small.svg")
