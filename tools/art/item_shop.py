"""The goods of the shop, and the pictures of offers and gifts."""

import math
import random

from chips import line
from item_magic import plus, refill_powerup, refill_timer, rune
from item_parts import coin, gem, mark, placed, ring, rod, shine
from item_tools import boulders, coins, gold_key, logs
from svg import HUES, box, circle, n, polygon, ring_points


def heap(p, x, y, width, height, size, hues=("purple",), seed=1):
    """Gems piled up on a line, the nearest last."""
    r = random.Random(seed)
    rows = max(1, round(height / (size * .8)))
    for row in reversed(range(rows)):
        reach = width * (1 - row / rows * .75)
        count = max(1, round(reach / (size * 1.25)))
        for i in range(count):
            gx = x + (i - (count - 1) / 2) * reach / count + r.uniform(-2, 2)
            with placed(p, gx, y - row * size * .85 + r.uniform(-3, 3), r.uniform(-24, 24)):
                gem(p, 0, 0, size, hues[(i + row) % len(hues)], 6)


def purse(p):
    p.shadow(92, 174, 62, 9)
    heap(p, 92, 52, 66, 34, 18)
    p.solid("M56 60 H128 C124 74 126 80 132 88 C160 110 160 170 134 172 H50 C24 170 24 110 52 88 C58 80 60 74 56 60Z", "pink", 11, .5)
    rod(p, "M56 84 Q92 98 128 84", "gold", 9, 7)
    mark(p, "M66 102 C58 118 56 134 58 150 M118 102 C126 118 128 134 126 150", "pink", 5, .5)
    gem(p, 92, 132, 20)
    with placed(p, 158, 156, 20):
        gem(p, 0, 0, 17)


def satchel(p):
    p.shadow(96, 176, 74, 9)
    rod(p, "M34 92 C22 10 170 10 158 92", "bark", 11, 8)
    heap(p, 96, 78, 104, 44, 19)
    p.solid(box(26, 84, 140, 86, 20), "wood", 11)
    p.solid("M26 98 Q26 84 40 84 H152 Q166 84 166 98 C160 128 124 134 96 134 C68 134 32 128 26 98Z", "earth", 9, .5)
    p.solid(box(82, 116, 28, 34, 7), "gold", 8)
    gem(p, 96, 132, 9, "purple", 4)
    shine(p, "M44 96 H84", 6, .4)
    with placed(p, 168, 160, 16):
        gem(p, 0, 0, 16)


def small_box(p):
    p.shadow(96, 174, 74, 9)
    with placed(p, 96, 62, -7):
        p.solid(box(-66, -34, 132, 44, 10), "purple", 10, .5)
        p.add(f'<path d="{box(-56, -20, 112, 28, 6)}" fill="#331060"/>')
    heap(p, 96, 88, 118, 48, 20)
    p.solid(box(26, 92, 140, 76, 10), "purple", 11, .5)
    p.solid(box(22, 88, 148, 17, 6), "gold", 8)
    for x in (34, 158):
        p.solid(box(x - 9, 146, 18, 24, 5), "gold", 7, .4)
    p.solid(circle(96, 132, 20), "gold", 8, .4)
    gem(p, 96, 132, 12, "pink", 4)
    p.glint(134, 50, 14)


def crate(p):
    p.shadow(96, 176, 80, 9)
    heap(p, 96, 84, 142, 66, 21)
    for y in (90, 118, 146):
        p.solid(box(18, y, 156, 27, 4), "wood", 9, .4)
        mark(p, f"M50 {y + 10} H90 M104 {y + 17} H140", "wood", 3.5, .5)
    for x in (18, 152):
        p.solid(box(x, 84, 24, 94, 4), "bark", 9, .4)
        for y in (98, 164):
            p.add(f'<circle cx="{x + 12}" cy="{y}" r="4" fill="#d8c3a5"/>')
    gem(p, 96, 134, 22)
    p.glint(140, 36, 15)


def chest(p, wood, metal, lid=0, size=20, hues=("purple",)):
    """An open chest, full to the brim."""
    p.shadow(96, 178, 86, 9)
    p.add(f'<ellipse cx="96" cy="64" rx="94" ry="62" fill="{p.glow("#f3c0ff", .5, .9)}"/>')
    p.solid(f"M18 92 C14 {40 - lid} 30 {18 - lid} 54 {16 - lid} H138 C162 {18 - lid} 178 {40 - lid} 174 92Z", wood, 10)
    p.add(f'<path d="M32 92 C30 {52 - lid} 40 {34 - lid} 58 {32 - lid} H134 C152 {34 - lid} 162 {52 - lid} 160 92Z" fill="{HUES[wood][3]}"/>')
    rod(p, f"M18 88 C14 {42 - lid} 32 {20 - lid} 54 {18 - lid} H138 C160 {20 - lid} 178 {42 - lid} 174 88", metal, 7, 7)
    heap(p, 96, 92, 148, 62, size, hues)
    p.solid(box(16, 100, 160, 74, 10), wood, 11)
    mark(p, "M26 136 H166", wood, 4, .5)
    for x in (42, 150):
        p.solid(box(x - 9, 100, 18, 74, 3), metal, 7, .5)
    p.solid(box(12, 94, 168, 17, 6), metal, 8)
    p.solid(box(78, 92, 36, 46, 8), metal, 9)
    p.add('<path d="M96 104 a9 9 0 0 1 5 16 l4 12 h-18 l4 -12 a9 9 0 0 1 5 -16Z" fill="#3d220c"/>')


def trunk(p):
    chest(p, "red", "silver", -14)
    p.glint(150, 50, 13)


def treasure_chest(p):
    chest(p, "wood", "gold", 2, 22, ("purple", "purple", "pink"))
    p.glint(150, 42, 16)
    p.glint(40, 58, 11)


def vault(p):
    p.shadow(96, 178, 90, 9)
    p.solid(box(14, 14, 134, 158, 16), "silver", 11, .5, .8, 5)
    p.add(f'<circle cx="80" cy="90" r="58" fill="#12152a"/><circle cx="80" cy="96" r="52" fill="{p.glow("#c58cff", .6, .9)}"/>')
    with placed(p, 154, 88, 0):
        p.solid(circle(0, 0, 25, 64), "dark", 10, .5, .8, 4)
        p.solid(circle(5, 0, 18, 50), "silver", 6, .5)
        p.add(line("M5 -32 V32 M-6 -14 L16 14 M-6 14 L16 -14", "#6b3506", 11), line("M5 -32 V32 M-6 -14 L16 14 M-6 14 L16 -14", "#f2b632", 6))
    for x, y in ((24, 28), (134, 28), (24, 158)):
        p.add(f'<circle cx="{x}" cy="{y}" r="5" fill="#3a4658"/>')
    heap(p, 84, 162, 140, 74, 21, ("purple", "pink", "purple"), 4)
    p.glint(94, 54, 16)


def storehouse(p):
    p.shadow(96, 180, 92, 8)
    p.solid("M24 78 H168 V166 H24Z", "earth", 10, .4)
    for x in (46, 68, 124, 146):
        mark(p, f"M{x} 80 V164", "earth", 4, .5)
    p.solid("M96 8 L180 66 L170 88 L96 40 L22 88 L12 66Z", "red", 10, .4)
    p.solid(circle(96, 62, 13), "yellow", 7, .3)
    p.add(f'<path d="M54 164 V106 Q54 88 72 88 H120 Q138 88 138 106 V164Z" fill="#331b08" stroke="#331b08" stroke-width="8"/>',
          f'<ellipse cx="96" cy="130" rx="70" ry="56" fill="{p.glow("#e9a8ff", .5, .9)}"/>')
    heap(p, 96, 164, 142, 54, 19, ("purple", "pink", "purple", "blue"), 7)
    p.glint(122, 100, 15)
    p.glint(40, 136, 12)


def pack(wood, metal, size, hues, crown=False):
    """Some of everything in one chest; dearer packs are fuller."""
    def draw(p):
        p.shadow(96, 178, 84, 9)
        p.add(f'<ellipse cx="96" cy="70" rx="94" ry="70" fill="{p.glow("#fff2a8", .5, .8)}"/>')
        for draw_it, x, y, s, turn in ((logs, 46, 66, .42, -24), (boulders, 148, 72, .46, 10), (refill_powerup, 122, 46, .4 * size, 14), (refill_timer, 76, 44, .4 * size, -12)):
            with placed(p, x, y, turn, s):
                with placed(p, -96, -96):
                    draw_it(p)
        for x, y in ((56, 92), (96, 84), (136, 92)):
            coin(p, x, y, 21)
        for i, hue in enumerate(hues):
            with placed(p, 96 + (i - (len(hues) - 1) / 2) * 30, 92 - (i % 2) * 7, i * 23 % 40 - 20):
                gem(p, 0, 0, 17, hue, 6)
        p.solid("M18 104 H174 L162 172 H30Z" if metal == "sand" else box(18, 104, 156, 70, 12), wood, 11)
        if metal == "sand":
            for y in (122, 140, 157):
                p.add(line(f"M{24 + (y - 104) * .17:.0f} {y} H{168 - (y - 104) * .17:.0f}", HUES[wood][3], 5, .55))
            mark(p, "M50 108 V168 M74 108 V168 M118 108 V168 M142 108 V168", wood, 5, .45)
        else:
            for x in (42, 150):
                p.solid(box(x - 9, 104, 18, 70, 3), metal, 7, .5)
        p.solid(box(11, 97, 170, 19, 8), metal, 8)
        p.solid(circle(96, 136, 24), metal, 9, .4, .8, 3)
        if crown:
            p.solid("M78 146 L74 124 L87 132 L96 118 L105 132 L118 124 L114 146Z", "red", 5, .3, 0)
        else:
            p.solid(polygon(ring_points(96, 136, (15, 7), 10), 1), "cream", 5, .2, 0)
        p.glint(164, 30, 14)
    return draw


def flash_sale(p):
    p.shadow(96, 178, 58, 8)
    with placed(p, 96, 98, 12):
        p.solid("M0 -84 L56 -44 V66 Q56 76 46 76 H-46 Q-56 76 -56 66 V-44Z", "red", 11, .5)
        p.solid(ring(0, -46, 13, 6), "gold", 6, .3)
        p.solid(polygon([(6, -26), (34, -26), (14, 8), (36, 8), (-20, 62), (-4, 22), (-30, 22)], 4), "yellow", 9, .4)
        p.gloss("M-46 -38 L-10 -64 C-24 -40 -34 -10 -34 24 C-44 24 -46 0 -46 -38Z", .5)
    p.add(line("M106 50 C120 20 146 10 164 22", "#7d5a34", 9), line("M106 50 C120 20 146 10 164 22", "#f0cf82", 4))


def feather(p):
    p.solid("M0 76 C-34 40 -36 -34 8 -88 C40 -40 36 36 0 76Z", "red", 10, .2)
    p.add('<path d="M0 70 C-20 34 -18 -26 8 -70 C26 -30 22 34 0 70Z" fill="#ff9a1e"/><path d="M0 62 C-8 30 -6 -10 6 -42 C14 -10 12 32 0 62Z" fill="#fff3a0"/>',
          line("M1 88 C0 40 2 -20 8 -62", "#6d0c22", 5), line("M-24 10 L-10 22 M-24 -18 L-6 -2 M28 4 L12 20 M28 -24 L12 -6", "#6d0c22", 5, .6))


def feathers(count):
    def draw(p):
        p.add(f'<circle cx="96" cy="92" r="94" fill="{p.glow("#ffb52e", .4, .75)}"/>')
        p.shadow(96, 182, 36, 7)
        spread = {3: 58, 5: 70, 9: 84}.get(count, 0)
        size = {1: .94, 3: .86, 5: .78}.get(count, .71)
        order = sorted(range(count), key=lambda i: -abs(i - (count - 1) / 2))
        for i in order:
            turn = 14 if count == 1 else (i / (count - 1) - .5) * spread
            with placed(p, 96, 168, turn, size):
                with placed(p, 0, -84):
                    feather(p)
        if count > 1:
            p.solid(circle(96, 160, 16), "gold", 8)
            gem(p, 96, 160, 9, "red", 4)
        p.glint(146, 34, 14)
    return draw


def token(p, x, y, s):
    with placed(p, x, y, 0, s):
        p.solid(circle(0, 0, 60), "silver", 11 / s, .5, .8, 5)
        p.solid(circle(0, 0, 44), "teal", 6, .4)
        leaf = "".join(circle(19 * math.cos(a), 19 * math.sin(a), 14) for a in (0, math.pi / 2, math.pi, -math.pi / 2)) + circle(0, 0, 12)
        p.solid(leaf + "M-4 10 H4 L10 38 L0 36Z", "green", 8, .3, 0)
        p.gloss("M-50 -6 C-46 -30 -30 -44 -8 -50 C-24 -36 -34 -20 -38 0 C-44 4 -50 2 -50 -6Z", .8)


def tokens(*spots):
    def draw(p):
        p.shadow(96, 176, 66, 9)
        for spot in spots:
            token(p, *spot)
    return draw


def tickets(*turns):
    def draw(p):
        p.shadow(96, 172, 66, 9)
        for i, turn in enumerate(turns):
            with placed(p, 96, 98 + (len(turns) - 1 - i) * -6 + (len(turns) - 1) * 3, turn, .98 if len(turns) < 4 else .88):
                p.solid("M-78 -42 H78 V-15 A15 15 0 0 0 78 15 V42 H-78 V15 A15 15 0 0 0 -78 -15Z", ("yellow", "green", "blue")[(len(turns) - 1 - i) % 3], 10, .4)
                p.add('<path d="M42 -38 V38" stroke="#4a2810" stroke-opacity=".55" stroke-width="5" stroke-dasharray="7 7"/>')
                p.add(line("M-40 -8 H6 L-8 -22 M18 10 H-28 L-14 24", "#4a2810", 17), line("M-40 -8 H6 L-8 -22 M18 10 H-28 L-14 24", "#fffaf0", 8))
    return draw


def freezer(running):
    def draw(p):
        p.shadow(96, 180, 48, 8)
        ice, edge = ("ice", "#134a86") if running else ("stone", "#3b4250")
        if running:
            p.add(f'<circle cx="96" cy="94" r="94" fill="{p.glow("#a8ecff", .45, .9)}"/>')
        arms = ""
        for turn in range(0, 360, 60):
            a = math.radians(turn - 90)
            at = lambda r, side=0: f"{n(96 + r * math.cos(a) - side * math.sin(a))} {n(94 + r * math.sin(a) + side * math.cos(a))}"
            arms += f"M96 94 L{at(74)} M{at(40)} L{at(58, 20)} M{at(40)} L{at(58, -20)} "
        p.add(line(arms, edge, 27), line(arms, HUES[ice][1], 16), line(arms, "#fff", 6, .9))
        p.solid(polygon(ring_points(96, 94, (24,), 6), 4), "blue" if running else "stone", 8, .3)
        if running:
            p.glint(150, 40, 15)
    return draw


def freezer_ground(running):
    def draw(p):
        p.shadow(96, 176, 66, 9)
        p.solid(circle(96, 92, 80), "gold" if running else "stone", 11, .5, .8, 4)
        p.solid(circle(96, 92, 65), "blue" if running else "dark", 7, .3)
        p.gloss("M40 82 C44 54 64 38 92 36 C72 48 58 64 56 90 C48 96 40 92 40 82Z", .55 if running else .25)
    return draw


def doubled(draw_resource):
    """Two arrows up over a resource: more of it for a while."""
    def draw(p):
        with placed(p, 2, 16, size=.86):
            draw_resource(p)
        with placed(p, 146, 62, size=.56):
            up_arrow(p)
    return draw


def up_arrow(p):
    for y, hue in ((34, "green"), (-26, "yellow")):
        p.solid(f"M0 {y - 48} L62 {y + 10} V{y + 42} L0 {y - 8} L-62 {y + 42} V{y + 10}Z", hue, 13, .4, .8, 4)


def double_arrow(p):
    p.shadow(96, 178, 52, 8)
    with placed(p, 96, 96, size=1.06):
        up_arrow(p)
    p.glint(142, 34, 14)


def rune_map(p):
    p.shadow(96, 172, 76, 9)
    for x, lift in ((12, 0), (68, 12), (124, 0)):
        p.solid(f"M{x} {40 + lift} L{x + 56} {52 - lift} V{156 - lift} L{x} {144 + lift}Z", "sand", 9, .2, 0)
    p.add('<path d="M28 122 C46 100 60 124 76 112" fill="none" stroke="#a31328" stroke-width="7" stroke-linecap="round" stroke-dasharray="1 14"/>')
    with placed(p, 114, 84, size=.74):
        with placed(p, -96, -96):
            rune(1)(p)


def stopped_clock(p):
    p.shadow(96, 178, 56, 8)
    p.solid(box(82, 6, 28, 26, 6), "red", 9)
    p.solid(circle(96, 100, 74), "blue", 11, .5, .8, 5)
    p.solid(circle(96, 100, 56), "cream", 7, .2)
    for turn in range(0, 360, 90):
        with placed(p, 96, 100, turn):
            p.add(line("M0 -46 V-38", "#7d5a34", 6))
    for x in (78, 100):
        p.solid(box(x, 74, 15, 52, 5), "red", 8, .4)
    p.gloss("M46 88 C50 64 66 52 88 50 C72 62 60 74 58 96 C50 100 46 96 46 88Z", .7)


def extra_moves(p):
    p.shadow(96, 174, 66, 8)
    for y, side, hue in ((66, 1, "green"), (122, -1, "yellow")):
        with placed(p, 92, y):
            p.solid(f"M{-74 * side} -13 H{16 * side} V-36 L{78 * side} 0 L{16 * side} 36 V13 H{-74 * side}Z", hue, 11, .4)
    plus(p, 158, 150)


def more_sequences(p):
    """Three lights in a row, as in a level's sequences."""
    p.shadow(96, 154, 80, 9)
    p.solid(box(8, 52, 176, 84, 30), "wood", 11, .4, .7, 5)
    for x, hue in ((46, "yellow"), (96, "green"), (146, "purple")):
        p.add(f'<circle cx="{x}" cy="94" r="42" fill="{p.glow("#fff7b8", .4, .8)}"/>')
        p.solid(circle(x, 94, 21), hue, 9, .3, .8, 3)
        p.add(f'<ellipse cx="{x - 7}" cy="85" rx="7" ry="5" fill="#fff" fill-opacity=".85"/>')
    plus(p, 160, 142)


def empty_counter(p):
    """The game writes a number on it."""
    p.shadow(96, 178, 60, 9)
    p.solid(circle(96, 94, 80), "gold", 11, .5, .8, 4)
    p.solid(circle(96, 94, 64), "green", 8, .5)
    p.gloss("M42 82 C48 56 70 42 96 40 H104 C128 42 144 56 150 80 C126 68 66 68 42 82Z", .6)


SHOP = {
    "BagOfGems": purse, "SatchelOfGems": satchel, "BoxOfGems": small_box, "CrateOfGems": crate, "TrunkOfGems": trunk, "ChestOfGems": treasure_chest,
    "VaultOfGems": vault, "StorehouseOfGems": storehouse, "FlashSale": flash_sale,
    "ApprenticeTreasurePack": pack("sand", "sand", .9, ("purple",)), "JourneymanTreasurePack": pack("wood", "silver", 1, ("purple", "purple")),
    "RevavodivrTreasurePack": pack("blue", "gold", 1.1, ("purple", "pink", "purple")),
    "ChampionTreasurePack": pack("purple", "gold", 1.2, ("purple", "pink", "blue", "purple"), True),
    "PhoenixFeather": feathers(1), "PhoenixFeathers3": feathers(3), "PhoenixFeathers5": feathers(5), "PhoenixFeathers9": feathers(9),
    "GoldChestKey": gold_key, "SlotToken": tokens((96, 94, 1.2)), "SlotTokens3": tokens((96, 62, .8), (56, 120, .8), (136, 120, .8)),
    "SlotTokens10": tokens(*((96 + (i - row / 2) * 38, 44 + row * 33, .49) for row in range(4) for i in range(row + 1))),
    "TradeTicket": tickets(-14), "TradeTickets3": tickets(22, 2, -18), "TradeTickets10": tickets(44, 28, 12, -4, -20),
}

OFFERS = {
    "rune_map": rune_map, "stopped_clock": stopped_clock, "double_wood": doubled(logs), "double_stone": doubled(boulders), "double_gold": doubled(coins),
    "extra_moves": extra_moves, "more_sequences": more_sequences, "2x_Arrow": double_arrow, "counter_bar_icon_empty": empty_counter,
    "EnabledFreezerSprite": freezer(True), "DisabledFreezerSprite": freezer(False),
    "EnabledBackgroundSprite": freezer_ground(True), "DisabledBackgroundSprite": freezer_ground(False),
}
