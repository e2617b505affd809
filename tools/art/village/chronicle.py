"""The Chronicle, the stone on the village's square. Its shape, a seed, is a hint."""

from chips import line
from item_magic import RUNES
from item_parts import mark, placed, shine
from svg import HUES, circle

RUNE_LIGHT, GOLD_LIGHT = "#7be9ff", "#ffe28a"


def sign(p, index, x, y, size, colours=("#1f3a52", "#2fb8e8", "#d8fbff")):
    with placed(p, x - 96 * size, y - 98 * size, size=size):
        p.add(*(line(RUNES[index % len(RUNES)], colour, width) for colour, width in zip(colours, (20, 12, 5))))


def stone(p, written):
    shape = "M-118 -46 C-176 -190 -150 -420 0 -580 C150 -420 176 -190 118 -46Z"
    p.solid(shape, "stone", 12, .5, .8, 7)
    p.add(f'<g clip-path="{p.clip(shape)}">')
    mark(p, "M0 -580 C-90 -400 -96 -200 -64 -46 M0 -580 C90 -400 96 -200 64 -46", "stone", 4, .22)
    p.add(f'<circle cy="-290" r="220" fill="{p.glow(RUNE_LIGHT if written else GOLD_LIGHT, .35, .7)}"/>')
    row_y = -470
    for row, letter in enumerate((.62, .56, .48, .42, .35, .29, .24, .2, .16) if written else ()):  # ever smaller
        count = (1, 3, 4, 5, 7, 8, 10, 11, 13)[row]
        for i in range(count):
            sign(p, row * 3 + i, (i - (count - 1) / 2) * letter * 112, row_y, letter)
        row_y += letter * 116
    for i in range(0 if written else 3):  # the first word on the new page
        sign(p, i * 2 + 1, (i - 1) * 67, -376, .62, (HUES["gold"][3], HUES["yellow"][1], "#fffbe0"))
    p.add("</g>")
    shine(p, "M-112 -300 C-104 -380 -76 -450 -34 -510", 10, .6)
