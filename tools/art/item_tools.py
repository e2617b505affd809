"""Tools that open obstacles, keys, and the village's building materials."""

from chips import line
from decor import leaves_at, stone
from item_parts import coin, flame, gem, mark, placed, ring, rod, shine
from svg import box, circle, n, polygon, ring_points


def crank_wheel(p):
    p.shadow(92, 176, 60, 9)
    for turn in range(0, 360, 45):
        with placed(p, 88, 92, turn):
            p.solid(box(-11, -78, 22, 26, 4), "wood", 8)
    p.solid(ring(88, 92, 62, 41), "wood", 9, .4)
    for turn in range(0, 180, 45):
        with placed(p, 88, 92, turn):
            p.solid(box(-6, -46, 12, 92, 2), "bark", 6, .3, 0)
    rod(p, "M88 92 L146 132", "silver", 14)
    p.solid(circle(88, 92, 18), "gold", 8)
    p.solid(box(132, 112, 28, 58, 12), "red", 9)
    shine(p, "M141 124 V146", 5)


def gate_amulet(p):
    p.shadow(96, 178, 44, 8)
    p.add(line("M70 66 C38 52 40 14 96 14 C152 14 154 52 122 66", "#6b3506", 15), line("M70 66 C38 52 40 14 96 14 C152 14 154 52 122 66", "#f2b632", 7),
          line("M70 66 C38 52 40 14 96 14 C152 14 154 52 122 66", "#fff2a8", 3))
    p.solid(polygon(ring_points(96, 116, (60,), 6), 8), "gold", 10, .5, .8, 4)
    p.solid(polygon(ring_points(96, 116, (42,), 6), 5), "blue", 7, .5)
    p.add(f'<path d="{polygon(ring_points(96, 116, (26,), 6))}" fill="#a8ecff" fill-opacity=".55"/>',
          line("M96 90 V74 M118 103 L132 95 M118 129 L132 137 M96 142 V158 M74 129 L60 137 M74 103 L60 95", "#a8ecff", 3, .6))
    p.gloss("M66 100 L96 82 L112 92 C92 94 78 104 70 122Z", .8)
    p.glint(134, 84, 15)


def grappling_hook(p):
    p.shadow(92, 178, 60, 8)
    rod(p, "M96 64 C150 50 174 84 150 112 C128 136 160 152 146 172", "sand", 13)
    p.solid(ring(96, 34, 22, 11), "silver", 8)
    for path in ("M96 56 V158", "M96 60 C92 128 76 152 50 150 C30 148 22 130 26 108", "M96 60 C100 128 112 150 128 148 C142 146 146 132 142 116"):
        rod(p, path, "silver", 15)
    p.solid("M12 116 L28 86 L42 114Z", "silver", 8, .3)
    p.solid("M128 122 L140 92 L158 116Z", "silver", 8, .3)
    p.solid("M82 150 H110 L96 182Z", "silver", 8, .3)
    p.solid(box(78, 60, 36, 18, 6), "red", 8)


def handle(p, top, bottom, hue="wood", width=20):
    rod(p, f"M0 {top} V{bottom}", hue, width)


def hatchet(p):
    p.shadow(104, 178, 56, 8)
    with placed(p, 98, 112, 38, .84):
        handle(p, -62, 82)
        p.solid(box(-14, 62, 28, 22, 6), "red", 8)
        p.solid("M20 -78 H-8 C-28 -80 -48 -94 -58 -104 C-72 -70 -72 -32 -54 2 C-44 -16 -28 -28 -8 -32 H20Z", "silver", 10, .55, .7)
        p.add('<path d="M-58 -104 C-72 -70 -72 -32 -54 2 C-48 -10 -42 -16 -38 -20 C-50 -44 -50 -70 -40 -92Z" fill="#fff" fill-opacity=".75"/>')


def pickaxe(p):
    p.shadow(104, 178, 56, 8)
    with placed(p, 90, 102, 38, .85):
        handle(p, -66, 88)
        p.solid("M-92 -34 C-70 -76 -34 -88 0 -88 C34 -88 70 -76 92 -34 C62 -54 34 -58 0 -58 C-34 -58 -62 -54 -92 -34Z", "silver", 10, .5, .7)
        p.solid(box(-18, -92, 36, 40, 8), "dark", 9, .4)
        shine(p, "M-70 -56 C-54 -70 -40 -76 -26 -78", 6, .9)


def machete(p):
    p.shadow(104, 178, 60, 8)
    with placed(p, 96, 96, 42, .96):
        p.solid("M14 42 V-50 C14 -80 4 -96 -10 -104 C-34 -84 -38 -50 -26 -16 C-18 8 -16 26 -16 42Z", "silver", 10, .5, .7)
        p.add('<path d="M-10 -104 C-34 -84 -38 -50 -26 -16 C-18 8 -16 26 -16 42 H-8 C-6 10 -22 -34 -16 -66 C-14 -84 -10 -94 -10 -104Z" fill="#fff" fill-opacity=".7"/>')
        p.solid("M-16 44 H16 C12 62 20 76 24 92 C12 104 -4 102 -12 94 C-14 76 -18 62 -16 44Z", "bark", 9)
        p.solid(box(-22, 36, 44, 14, 5), "gold", 8)
        for y in (62, 80):
            p.add(f'<circle cx="3" cy="{y}" r="5" fill="#f2b632"/>')


def knife(p):
    p.shadow(100, 170, 54, 8)
    with placed(p, 98, 94, 48, .96):
        p.solid("M14 22 V-72 C-6 -66 -18 -42 -18 22Z", "silver", 10, .5, .7)
        p.add('<path d="M14 -72 C-6 -66 -18 -42 -18 22 H-8 C-10 -24 0 -56 14 -72Z" fill="#fff" fill-opacity=".75"/>')
        p.solid("M-18 28 H16 C18 50 12 62 18 88 Q0 98 -16 88 C-12 62 -20 50 -18 28Z", "red", 9)
        p.solid(box(-22, 18, 42, 13, 4), "gold", 7)
        shine(p, "M-9 42 C-7 56 -8 66 -8 78", 5)


def raft(p):
    p.shadow(96, 170, 88, 10, .4)
    rod(p, "M98 116 V16", "wood", 12)
    p.solid("M106 24 C146 34 162 70 158 104 C142 98 124 98 106 102Z", "cream", 9, .3)
    p.solid("M90 34 C58 46 44 76 42 104 C58 98 74 98 90 102Z", "red", 9, .3)
    shine(p, "M78 56 C66 66 60 78 57 90", 6, .5)
    for i in range(4):
        y = 120 + i * 14
        x = 26 - i * 5
        p.solid(box(x, y - 9, 192 - 2 * x, 20, 9), "wood", 8, .5)
        p.add(f'<ellipse cx="{192 - x - 8}" cy="{y + 1}" rx="6" ry="7.5" fill="#eac38c" stroke="#6e3c1b" stroke-width="3"/>')
    for x in (52, 138):
        rod(p, f"M{x} 112 L{x - 5 if x < 96 else x + 5} 168", "sand", 9, 7)


def rope(p):
    p.shadow(96, 170, 74, 10)
    rod(p, "M140 142 C168 150 174 130 162 112", "sand", 17)
    for y in (148, 124, 100, 76):
        p.solid(ring(96, y, 66, 34, 26), "sand", 10, .4)
        for x in range(-56, 60, 16):
            edge = 24 * (1 - (x / 66) ** 2) ** .5
            mark(p, f"M{x + 92} {n(y + edge - 14)} l10 {n(12)}", "sand", 4, .6)
    p.add('<ellipse cx="96" cy="74" rx="32" ry="11" fill="#8a622a"/><ellipse cx="96" cy="78" rx="26" ry="7" fill="#5d3f17"/>')
    p.add(line("M42 66 C56 54 76 52 92 52", "#fff", 6, .7))


def rope_bridge(p):
    p.shadow(96, 170, 84, 8, .3)
    rod(p, "M24 54 C60 104 132 104 168 54", "sand", 9, 8)
    for i in range(7):
        x = 30 + i * 22
        sag = 34 * (1 - ((x - 96) / 72) ** 2)
        rod(p, f"M{x} {n(60 + sag * .9)} V{n(112 + sag)}", "sand", 5, 6)
    for i in range(7):
        x = 30 + i * 22
        sag = 34 * (1 - ((x - 96) / 72) ** 2)
        with placed(p, x, 116 + sag, (96 - x) * .3):
            p.solid(box(-10, -12, 20, 32, 4), "wood", 7, .5)
    for x in (24, 168):
        p.solid(box(x - 12, 36, 24, 128, 7), "bark", 9)
        p.solid(box(x - 15, 44, 30, 14, 5), "sand", 7)


def torch(p, burning=True):
    p.shadow(90, 180, 46, 7)
    with placed(p, 92, 114, 22, .9):
        p.solid("M-18 -34 H18 L9 76 Q0 84 -9 76Z", "wood", 10)
        for y in (18, 38, 58):
            mark(p, f"M{n(-15 + y * .1)} {y} L{n(13 - y * .1)} {y - 8}", "wood", 5, .6)
        p.solid("M-26 -58 H26 L20 -16 H-20Z", "cream" if burning else "dark", 9, .5)
        mark(p, "M-22 -42 L22 -50 M-21 -28 L20 -36", "cream" if burning else "dark", 5, .7)
        p.solid(box(-25, -22, 50, 13, 5), "gold", 8)
    if burning:
        flame(p, 112, 72, .82)
    else:
        p.add(line("M118 48 c-12 -10 8 -14 0 -26", "#7d8aa5", 7, .55))


def torch_without_fire(p):
    torch(p, False)


def planks(p):
    p.shadow(96, 168, 82, 10)
    for x, y, turn, width in ((96, 142, -3, 156), (100, 112, 4, 150), (92, 82, -6, 148)):
        with placed(p, x, y, turn):
            p.solid(box(-width / 2, -15, width, 30, 5), "wood", 9, .45)
            mark(p, f"M{-width / 2 + 24} -4 H{width / 2 - 46} M{-width / 2 + 46} 6 H{width / 2 - 22}", "wood", 3.5, .5)
            for side in (-1, 1):
                p.add(f'<circle cx="{side * (width / 2 - 11)}" cy="0" r="4" fill="#4a2810"/>')
            shine(p, f"M{-width / 2 + 12} -9 H{width / 2 - 60}", 4, .45)
    with placed(p, 128, 58, 24):
        p.solid("M-5 -34 H5 V14 L0 24 L-5 14Z", "silver", 6)
        p.solid(box(-13, -42, 26, 10, 4), "silver", 6)


def stone_blocks(p):
    p.shadow(96, 168, 80, 10)
    for x, y in ((18, 112), (98, 112), (58, 62)):
        p.solid(polygon([(x, y + 10), (x + 14, y - 4), (x + 76, y - 4), (x + 76, y + 36), (x + 64, y + 50), (x, y + 50)], 6), "stone", 9, .5)
        p.add(f'<path d="M{x + 2} {y + 9} L{x + 14} {y - 2} H{x + 74} L{x + 62} {y + 9}Z" fill="#fff" fill-opacity=".6"/>',
              f'<path d="M{x + 64} {y + 10} L{x + 75} {y - 1} V{y + 36} L{x + 64} {y + 48}Z" fill="#3b4250" fill-opacity=".4"/>',
              line(f"M{x + 14} {y + 24} l10 6 l-2 8 M{x + 46} {y + 20} l8 4", "#3b4250", 3.5, .5))


def logs(p):
    p.shadow(96, 168, 82, 10)
    for x, y in ((20, 126), (24, 88), (40, 52)):
        p.solid(box(x, y - 18, 150 - (x - 20) * .6, 38, 17), "wood", 10, .5)
        shine(p, f"M{x + 34} {y - 8} H{x + 96}", 5, .35)
        mark(p, f"M{x + 46} {y + 3} H{x + 84} M{x + 92} {y + 9} H{x + 120}", "wood", 4, .5)
        p.add(f'<ellipse cx="{x + 16}" cy="{y + 1}" rx="15" ry="18" fill="#f0cb94" stroke="#4a2810" stroke-width="5"/>',
              f'<ellipse cx="{x + 16}" cy="{y + 1}" rx="8" ry="10" fill="none" stroke="#b97e44" stroke-width="3"/><circle cx="{x + 16}" cy="{y + 1}" r="2.5" fill="#b97e44"/>')
    with placed(p, 152, 44, 20):
        leaves_at(p, 0, 0, .8)


def boulders(p):
    p.shadow(96, 166, 82, 10)
    stone(p, 116, 90, 50)
    stone(p, 58, 138, 46)
    stone(p, 136, 150, 38)


def coins(p):
    p.shadow(96, 168, 80, 10)
    for x, top, count in ((60, 68, 5), (136, 96, 4), (96, 120, 3)):
        for i in reversed(range(count)):
            coin(p, x + (i % 2) * 4 - 2, top + i * 16, 36)
    with placed(p, 148, 54, 14):
        p.solid(circle(0, 0, 27), "gold", 9, .4, .7, 3)
        p.add('<circle r="18" fill="none" stroke="#b96a10" stroke-width="4"/>', f'<path d="{polygon(ring_points(0, 0, (13, 6), 10), 1)}" fill="#fff2a8"/>')
    p.glint(34, 48, 14)


def big_gem(p):
    p.add(f'<circle cx="96" cy="94" r="92" fill="{p.glow("#e9a8ff", .4, .6)}"/>')
    p.shadow(96, 176, 48, 9, .42)
    p.solid(polygon([(54, 26), (138, 26), (176, 76), (96, 172), (16, 76)], 9), "purple", 12, .4)
    p.add('<path d="M18 76 L62 76 L55 28Z M96 28 L62 76 H130Z" fill="#fff" fill-opacity=".36"/>',
          '<path d="M130 76 H174 L96 170Z M130 76 L138 28 L174 76Z" fill="#331060" fill-opacity=".3"/>',
          '<path d="M62 76 H130 L96 170Z" fill="#fff" fill-opacity=".14"/>',
          line("M20 76 H172 M62 76 L96 168 L130 76 L96 29 L62 76 L55 30 M130 76 L137 30", "#fff", 3.5, .55))
    p.gloss("M32 68 L56 34 L90 34 L58 68Z", .85)
    p.glint(146, 34, 20)


def pot(p, fill):
    """A pot full of one resource."""
    p.shadow(96, 178, 58, 9)
    for x, turn in ((34, 1), (158, -1)):
        p.add(line(f"M{x + 10 * turn} 98 C{x - 22 * turn} 96 {x - 20 * turn} 134 {x + 12 * turn} 134", "#6d2a10", 20),
              line(f"M{x + 10 * turn} 98 C{x - 22 * turn} 96 {x - 20 * turn} 134 {x + 12 * turn} 134", "#d9783c", 10))
    p.add('<ellipse cx="96" cy="82" rx="56" ry="14" fill="#4a1c08" stroke="#6d2a10" stroke-width="9"/>')
    fill(p)
    clay = "M40 82 C60 96 132 96 152 82 C160 96 166 112 164 126 C160 152 142 166 128 174 H64 C50 166 32 152 28 126 C26 112 32 96 40 82Z"
    p.add(f'<path d="{clay}" fill="#6d2a10" stroke="#6d2a10" stroke-width="10" stroke-linejoin="round"/>',
          f'<path d="{clay}" fill="{p.linear("#ffb27a", "#dd7a3c", "#a3481c", angle=50)}"/>',
          line("M36 120 L52 134 L68 120 L84 134 L100 120 L116 134 L132 120 L148 134 L157 124", "#ffe2b0", 7, .95),
          line("M42 92 C64 104 128 104 150 92", "#ffe2b0", 5, .8))
    p.gloss("M40 104 C44 98 52 98 54 104 C50 120 54 142 60 156 C46 146 36 124 40 104Z", .7)


def pot_of_gold(p):
    def fill(p):
        for x, y in ((96, 44), (70, 56), (122, 56), (58, 70), (96, 66), (134, 70)):
            coin(p, x, y, 24)
        p.glint(124, 32, 16)
    pot(p, fill)


def pot_of_stone(p):
    def fill(p):
        for x, y, s in ((96, 44, 26), (66, 66, 27), (126, 66, 27), (96, 76, 22)):
            stone(p, x, y, s)
    pot(p, fill)


def pot_of_wood(p):
    def fill(p):
        for x, turn, top in ((70, -20, 14), (122, 20, 18), (96, 2, 4)):
            with placed(p, x, 84, turn):
                p.solid(box(-15, top - 72, 30, 84, 6), "wood", 9, .3)
                p.add(f'<ellipse cx="0" cy="{top - 70}" rx="15" ry="9" fill="#f0cb94" stroke="#4a2810" stroke-width="5"/><ellipse cx="0" cy="{top - 70}" rx="7" ry="4" fill="none" stroke="#b97e44" stroke-width="3"/>')
    pot(p, fill)


def key(p, hue, jewel, bow, pearls=()):
    p.shadow(100, 174, 54, 8)
    with placed(p, 96, 96, 42):
        p.solid(box(-9, -20, 18, 104, 5), hue, 10)
        p.solid("M8 44 H34 V58 H24 V66 H36 V82 H8Z", hue, 9)
        for x, y in pearls:
            p.solid(circle(x, y, 10), hue, 8)
        p.solid(bow, hue, 10, .4, .8, 4)
        p.solid(box(-16, -22, 32, 14, 5), hue, 8)
        if jewel:
            gem(p, 0, -56, 17, jewel)
        shine(p, "M-3 -2 V70", 4, .7)


def gold_key(p):
    key(p, "gold", "red", circle(0, -56, 31), ((0, -94), (-38, -56), (38, -56)))
    p.glint(152, 44, 16)


def silver_key(p):
    key(p, "silver", "", ring(0, -56, 36, 18))


def chest_key(p):
    key(p, "gold", "", ring(-16, -50, 24, 11) + ring(16, -50, 24, 11) + ring(0, -76, 24, 11))


def puzzle_piece(p):
    p.shadow(96, 174, 64, 9)
    with placed(p, 86, 100, -8, .9):
        body = "M-64 -40 H-18 C-30 -56 -22 -78 0 -78 C22 -78 30 -56 18 -40 H64 V-6 C80 -18 98 -10 98 10 C98 30 80 38 64 26 V66 H16 C26 52 18 34 0 34 C-18 34 -26 52 -16 66 H-64Z"
        p.solid(body, "blue", 11, .5, .7, 5)
        p.gloss("M-56 -32 H-8 C-20 -22 -44 -14 -48 20 C-56 24 -58 8 -56 -32Z", .8)


TOOLS = {
    "Gem": big_gem, "Gold": coins, "Wood": logs, "Stone": boulders,
    "OB_crank_wheel": crank_wheel, "OB_gate_amulet": gate_amulet, "OB_grappling_hook": grappling_hook, "OB_hatchet": hatchet,
    "OB_knife": knife, "OB_machete": machete, "OB_pickaxe": pickaxe, "OB_raft": raft, "OB_rope": rope, "OB_rope_bridge": rope_bridge,
    "OB_torch": torch, "OB_torch_wo_fire": torch_without_fire, "OB_wood": planks, "OB_stone": stone_blocks,
    "RP_gold": pot_of_gold, "RP_stone": pot_of_stone, "RP_wood": pot_of_wood,
    "gold_treasure_chest_key": gold_key, "deprecated_silver_treasure_chest_key": silver_key, "treasure_chest_key": chest_key,
    "TreasureChestRevude": puzzle_piece,
}
