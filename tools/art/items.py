"""Writes the pictures of things that players find, buy and win to content/art/items."""

from item_finds import FINDS
from item_food import FOOD
from item_gear import GEAR
from item_magic import AWARDS, MAGIC
from item_shop import OFFERS, SHOP
from item_tools import TOOLS
from svg import Picture

# Shop pictures are shown large, so they are drawn with more pixels.
FOLDERS = (("", TOOLS | GEAR | FOOD | FINDS | MAGIC, {}), ("", AWARDS, {"scale": 2}), ("shop/", SHOP, {"scale": 3}), ("offers/", OFFERS, {"scale": 2}))


def draw(art):
    for folder, things, usage in FOLDERS:
        for name, draw_it in things.items():
            p = Picture(96, 96, 2, **usage)
            draw_it(p)
            p.save(f"{art}/items/{folder}{name}.svg")
