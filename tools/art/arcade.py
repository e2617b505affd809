"""Writes the slot machine and the building game to content/art/arcade."""

from buildings import GROUND, cottage, door, millers_house, scaled, shop, window
from chips import line
from item_magic import refill_powerup, refill_timer
from item_parts import flame, gem, placed, rod, shine
from item_shop import SHOP
from item_tools import big_gem, boulders, coins, logs
from obstacles import flags
from svg import HUES, Picture, box, circle, n, polygon, ring_points

# ---- The slot machine: 860 x 980, its reels 180 x 340 each

REELS_X, REELS_Y = (142, 340, 538), 306
LAMPS = ([(x, 272) for x in range(108, 753, 46)] + [(752, 272 + 51 * i) for i in range(1, 8)] +
         [(x, 680) for x in range(752, 107, -46)] + [(108, 680 - 51 * i) for i in range(1, 8)])
LAMP_GROUPS = 4  # each lights every fourth lamp


def machine(p):
    p.shadow(430, 948, 390, 20, .5, 9)
    p.solid(box(60, 150, 740, 760, 70), "red", 12, .45, .6, 8)
    p.add(line("M84 250 V830", "#fff", 9, .22))
    crown = "M110 236 V160 C110 30 750 30 750 160 V236Z"
    p.solid(crown, "gold", 12, .3, .7, 6)
    sign = "M134 218 V164 C134 60 726 60 726 164 V218Z"
    p.solid(sign, "purple", 7, .5, 0)
    p.add(f'<g clip-path="{p.clip(sign)}">', *(
        f'<path d="M430 300 L{x} 0 h70Z" fill="#fff" fill-opacity=".1"/>' for x in range(-400, 1200, 150)), "</g>")
    p.solid(polygon(ring_points(430, 58, [52, 26], 10), 5), "yellow", 9)
    gem(p, 430, 60, 17, "red", 4)
    for x in (96, 764):
        p.solid(circle(x, 196, 36), "gold", 9)
        gem(p, x, 198, 20, "blue", 5)
    p.solid(box(82, 246, 696, 460, 36), "gold", 10, .3, .7, 6)
    p.solid(box(132, 296, 596, 360, 20), "bark", 7, .2, 0)
    for x in REELS_X:
        p.add(f'<path d="{box(x, REELS_Y, 180, 340, 14)}" fill="{p.linear("#d0b482", "#fffaf0", "#fffaf0", "#d0b482")}"/>')
    for x, y in LAMPS:
        p.add(f'<circle cx="{x}" cy="{y}" r="11" fill="#e07d0c" stroke="#6b3506" stroke-width="3"/>')
    p.solid(box(26, 850, 808, 94, 28), "wood", 12, .5, .7, 5)
    p.add(line("M60 884 H300 M380 906 H640 M690 880 H790", "#4a2810", 4, .3))
    p.solid(box(96, 726, 668, 108, 24), "gold", 8, .3, .6, 4)
    p.add(f'<path d="{box(106, 736, 648, 88, 16)}" fill="{p.linear("#2a0d18", "#55182a")}" stroke="#6b3506" stroke-width="3"/>')


def glass(p):
    """Covers the reels, and makes them look round."""
    shade = p.linear(("#331b08", .8), ("#331b08", .12), ("#331b08", 0), ("#331b08", 0), ("#331b08", .12), ("#331b08", .8))
    for x in REELS_X:
        p.add(f'<path d="{box(x - 110, 10, 180, 340, 10)}" fill="{shade}" stroke="#331b08" stroke-width="4"/>',
              f'<path d="{box(x - 102, 62, 164, 14, 7)}" fill="#fff" fill-opacity=".3"/>')
    for tip, back in ((46, 8), (594, 632)):
        p.solid(polygon([(back, 156), (tip, 180), (back, 204)], 5), "red", 7, .2, .5, 2)


def lamps(p, first, step=LAMP_GROUPS):
    for x, y in LAMPS[first::step]:
        p.add(f'<circle cx="{x - 70}" cy="{y - 236}" r="30" fill="{p.glow("#fff7b8", .55)}"/>',
              f'<circle cx="{x - 70}" cy="{y - 236}" r="10" fill="#fffef0"/>')


def lever(p, knob_y, radius):
    rod(p, f"M30 330 H84 Q104 330 104 {330 + (20 if knob_y > 330 else -20)} V{knob_y}", "silver", 22)
    p.solid(box(0, 270, 46, 120, 16), "gold", 9)
    p.solid(circle(104, knob_y, radius), "red", 9)
    p.gloss(circle(92, knob_y - radius * .45, radius * .45, radius * .3))


def bright_knob(p):
    p.add(f'<circle cx="110" cy="110" r="108" fill="{p.glow("#fff7b8", .8)}"/>')
    p.solid(circle(110, 110, 52), "yellow", 9, .2)
    p.gloss(circle(98, 87, 23, 16))


def whole_machine(p):
    with placed(p, 830, 150):
        lever(p, 80, 52)
    with placed(p, 50, 10):
        machine(p)
        for x in REELS_X:
            scaled(p, seven, x - 6, 380, 1)
        with placed(p, 110, 296):
            glass(p)
        with placed(p, 70, 236):
            lamps(p, 0, 2)


def seven(p):
    shape = polygon([(34, 22), (164, 22), (164, 56), (112, 172), (58, 172), (112, 64), (66, 64), (62, 80), (34, 80)], 8)
    p.add(f'<path d="{shape}" fill="#f2b632" stroke="#6b3506" stroke-width="24" stroke-linejoin="round"/>', line(shape, "#ffd54a", 16))
    p.solid(shape, "red", 5)
    shine(p, "M46 34 H146", 8)
    p.glint(156, 28, 22)


# What each icon of a reel shows, and where in its cell
REEL_ICONS = {"Seven": [(seven, 0, 0, .68)], "Gem": [(big_gem, 0, 0, .7)], "PowerupRefill": [(refill_powerup, 0, 0, .7)], "TimeRefill": [(refill_timer, 0, 0, .7)],
              "Resources": [(coins, 0, -28, .48), (boulders, 38, 26, .46), (logs, -36, 26, .46)], "SlotToken": [(SHOP["SlotToken"], 0, 0, .7)]}


def streak(p, things):
    """How an icon looks while it rushes by."""
    blur = p.define("rush", '<filter id="%s" x="-20%%" y="-60%%" width="140%%" height="220%%"><feGaussianBlur stdDeviation="1.5 26"/></filter>')
    p.add(f'<g filter="{blur}">')
    for draw_it, x, y, size in things:
        for way in (-34, 0, 34):
            scaled(p, draw_it, 90 + x - 96 * size, 150 + y + way - 96 * size, size)
    p.add("</g>")


def dish(p):
    p.shadow(96, 166, 80, 9)
    p.solid(circle(96, 146, 88, 20), "silver", 9)
    p.solid(circle(96, 44, 13), "gold", 8)
    p.solid("M24 140 C22 24 170 24 168 140 Q96 160 24 140Z", "silver", 10)
    shine(p, "M46 112 Q52 76 82 68", 9, .9)
    p.add(line("M27 128 Q96 148 165 128", "#f2b632", 8))
    p.glint(150, 70, 18)


# ---- Buildings: 192 units, each one grander than the last

def campfire(p):
    p.shadow(96, 164, 66, 10)
    rod(p, "M46 158 L146 132", "wood", 22)
    rod(p, "M46 132 L146 158", "bark", 22)
    flame(p, 96, 130, 1.25)


def tent(p):
    p.shadow(96, 172, 84, 9)
    flags(p, 96, 78)
    cloth = polygon([(96, 46), (182, GROUND), (10, GROUND)], 8)
    p.solid(cloth, "cream", 10, .3)
    p.add(f'<g clip-path="{p.clip(cloth)}"><path d="M96 40 L30 172 H56Z M96 40 L162 172 H136Z" fill="#e8402f"/></g>')
    p.solid(polygon([(96, 98), (120, GROUND), (72, GROUND)], 4), "dark", 7, .2, 0)


def hut(p):
    p.shadow(96, 174, 76, 9)
    p.solid(box(36, 90, 120, 80, 8), "wood", 9)
    p.add(line("M38 124 H154 M38 146 H154", "#4a2810", 4, .5))
    door(p, 96, 36, 54, "bark")
    p.solid("M96 22 Q150 50 180 104 Q96 120 12 104 Q42 50 96 22Z", "blond", 10)
    p.add(line("M84 48 L50 102 M94 56 L84 108 M104 52 L116 106 M116 50 L148 102", "#70440c", 4, .45))


def house(p):
    cottage(p, "blue")
    door(p, 96, hue="red")
    window(p, 54, 128)
    window(p, 138, 128)


def hall(p, x, top, width, stone, roof="", rise=34):
    """A wing or a tower around x: with a roof, or else with battlements."""
    left = x - width / 2
    if not roof:
        teeth = max(2, round(width / 20))
        for i in range(teeth):
            p.solid(box(left + i * (width - 12) / (teeth - 1), top - 11, 12, 18, 2), stone, 7, 0, 0)
    p.solid(box(left, top, width, GROUND - top, 3), stone, 8, .35, .5, 2)
    for i, y in enumerate(range(top + 14, GROUND - 6, 17)):
        p.add(line(f"M{n(left + 5 + i % 2 * (width - 20))} {y} h10", HUES[stone][3], 3, .3))
    if roof:
        ridge = max(0, width / 2 - 28)
        corners = [(x - ridge - 1, top - rise), (x + ridge + 1, top - rise), (x + width / 2 + 7, top + 4), (left - 7, top + 4)]
        p.solid(polygon(corners, 3), roof, 8, .3, .7, 3)


def tower(p, x, top, width, stone, roof="", rise=34, flag=""):
    if flag:
        with placed(p, x, top - (rise - 4 if roof else 4), size=.42):
            flags(p, 0, 0, flag)
    hall(p, x, top, width, stone, roof, rise)
    p.solid(f"M{x - 5} {top + 32} V{top + 19} a5 5 0 0 1 10 0 V{top + 32}Z", "yellow", 5, 0, 0)


def watchtower(p):
    p.shadow(96, 174, 58, 9)
    tower(p, 96, 46, 68, "stone", flag="red")
    window(p, 96, 100, .7)
    door(p, 96, 30, 44)


def town_hall(p):
    p.shadow(96, 174, 88, 9)
    hall(p, 96, 108, 160, "sand", "green", 30)
    hall(p, 96, 52, 52, "sand", "green", 44)
    p.solid(circle(96, 82, 17), "cream", 6, 0, 0)
    p.add(line("M96 71 V82 H105", "#4a2810", 4))
    door(p, 96, 28, 44)
    for x in (42, 150):
        window(p, x, 138, .9)


def manor(p):
    p.shadow(96, 174, 90, 9)
    hall(p, 96, 70, 120, "cream", "purple", 42)
    for x in (32, 160):
        tower(p, x, 88, 42, "cream", "purple", 40)
        window(p, x, 146, .7)
    for x in (76, 116):
        window(p, x, 98, .8)
    door(p, 96, 32, 46, "red")


def gatehouse(p):
    p.shadow(96, 174, 88, 9)
    hall(p, 96, 84, 100, "rock")
    for x in (38, 154):
        tower(p, x, 50, 48, "rock", flag="blue")
    door(p, 96, 50, 68)


def castle(stone, roof, towers, flag, jewel=""):
    def draw_it(p):
        if jewel:
            p.add(f'<circle cx="96" cy="96" r="96" fill="{p.glow("#fff7b8", .8)}"/>')
        p.shadow(96, 174, 90, 9)
        if towers > 3:
            for x in (58, 134):
                tower(p, x, 68, 26, stone, roof, 38)
        tower(p, 96, 58, 48 if towers > 3 else 62, stone, roof, 34, flag)
        hall(p, 96, 116, 124, stone)
        for x in (28, 164):
            tower(p, x, 100, 34, stone, roof, 38, flag if towers > 3 else "")
        door(p, 96, 34, 44, "gold" if jewel else "wood")
        if jewel:
            gem(p, 96, 106, 15, jewel, 5)
            p.glint(26, 26, 14)
            p.glint(164, 18, 10)
    return draw_it


# Each with the hue of its plot
BUILDINGS = [
    (campfire, "cream"), (tent, "grass"), (hut, "ice"), (house, "yellow"), (millers_house, "teal"), (shop, "purple"),
    (watchtower, "ginger"), (town_hall, "blue"), (manor, "pink"), (gatehouse, "foliage"),
    (castle("stone", "", 3, "yellow"), "red"), (castle("cream", "red", 3, "blue"), "water"),
    (castle("silver", "blue", 5, "red"), "sand"), (castle("cream", "teal", 5, "yellow", "red"), "purple"),
    (castle("fair", "pink", 5, "blue", "blue"), "teal"), (castle("ice", "purple", 5, "pink", "purple"), "dark"),
    (castle("gold", "red", 5, "purple", "green"), "black"),
]


def plot(p, hue):
    light, middle, dark, edge = HUES[hue]
    p.add(f'<path d="{box(5, 9, 142, 139, 24)}" fill="{dark}" stroke="{edge}" stroke-width="4"/>',
          f'<path d="{box(5, 4, 142, 135, 24)}" fill="{p.linear(light, middle)}" stroke="{edge}" stroke-width="3"/>',
          line("M14 34 Q15 13 36 12 H116", "#fff", 4, .6))


def field(p):
    p.shadow(356, 690, 330, 12, .4, 7)
    p.solid(box(8, 8, 696, 688, 44), "wood", 9, .4, .7, 6)
    p.add(f'<path d="{box(28, 24, 656, 656, 28)}" fill="{p.linear("#3f8a2b", "#5da535")}" stroke="#4a2810" stroke-width="5"/>')
    for i in range(16):
        x, y = 356 + (i % 4 - 1.5) * 161.29, 352 + (i // 4 - 1.5) * 161.29
        p.add(f'<path d="{box(x - 71, y - 71, 142, 142, 24)}" fill="#24591c" fill-opacity=".38"/>',
              line(f"M{n(x - 30 + i * 37 % 60)} {n(y - 20 + i * 23 % 60)} m-9 -10 l4 10 l5 -15 l5 15 l4 -10", "#74bb3c", 3, .5))


def draw(art):
    def save(name, width, height, unit, draw_it, *values):
        p = Picture(width, height, unit)
        draw_it(p, *values)
        p.save(f"{art}/arcade/{name}.svg")

    save("slots/cabinet", 860, 980, 1, machine)
    save("slots/glass", 640, 360, 1, glass)
    for group in range(LAMP_GROUPS):
        save(f"slots/lamps_{group}", 720, 480, 1, lamps, group)
    for name, things in REEL_ICONS.items():
        save(f"slots/fast/{name}", 180, 300, 1, streak, things)
    save("slots/lever_up", 180, 600, 1, lever, 80, 52)
    save("slots/lever_down", 180, 600, 1, lever, 510, 62)
    save("slots/knob_bright", 220, 220, 1, bright_knob)
    save("slots/seven", 160, 160, 1.2, seven)
    save("slots/machine", 400, 400, 2.5, whole_machine)
    save("dish", 240, 240, .8, dish)
    save("field", 712, 712, 1, field)
    for level, (building, hue) in enumerate(BUILDINGS):
        save(f"buildings/{level}", 192, 192, 1, building)
        save(f"plots/{level}", 152, 152, 1, plot, hue)
