"""Writes the village's scene: its pictures to content/art/village/scene, the templates that place them to
content/Prefabs/Village/buildings.xml, and the walkers' animations."""

import json
import math
import os
import shutil
from dataclasses import dataclass
from typing import Callable

import buildings as icons
import folk
import grounds
import houses
import land
import plan
from chips import line
from item_parts import placed
from parts import Piece, beam, body, broken, dead_tree, fir, in_snow, oval, rubble, thorns, tree, weathered
from svg import circle, n, polygon, ring_points

ART, IN_WINTER = "art/village/scene", "art/winter"


@dataclass
class Thing:
    """A picture that belongs to a building, in one place or several."""
    draw: Callable
    size: tuple  # to each side, up and down
    places: list
    overgrown: int = 0  # width of the thorns and dead grass around its ruin
    breaks: tuple = None  # for `broken`, unless it draws its ruin itself
    order: int = None  # for things flat on the ground
    lives: tuple = ()  # moving templates on the finished building, each with its place


def icon(draw, size):
    """A small thing, drawn like its icon in the list of buildings."""
    def scaled(p):
        with placed(p, -96 * size, -icons.GROUND * size, size=size):
            draw(p)
    return scaled


def plant(size, hue=None, dots=None):
    return lambda p: dead_tree(p, size) if p.ruined else tree(p, size, hue, dots) if hue else fir(p, size)


def lamp(p):
    p.shadow(3, 1, 16, 5, .3, 2)
    icon(lambda p: icons.lamppost(p, 96, 1), .7)(p)


def stove(p):
    icon(icons.stove, .78)(p)
    if p.ruined:  # no fire
        p.solid("M-26 -28 V-45 A26 26 0 0 1 26 -45 V-28Z", "dark", 0, .3, 0)


def wall(left, right):
    return Thing(grounds.rock_wall(left, right), ((right - left) // 2 + 30, 100, 30), [((left + right) // 2, -134 + plan.CLIFF_HEIGHT)], order=14)


FENCE = [(x, 432) for x in (*range(-1280, -100, 140), *range(176, 1400, 140))]
BUILDINGS = {
    "Stove": [Thing(stove, (80, 140, 24), [(-365, 305)], 110, (96, 56), lives=(("Smoke", 28, -122), ("Embers", 0, -40)))],
    "ChoppingBlock": [Thing(icon(icons.chopping_block, .5), (56, 96, 20), [(-530, 322)], 60, (52, 40))],
    "Easel": [Thing(icon(icons.easel, .56), (56, 100, 20), [(585, 262)], 56, (66, 30, 12))],
    "Pond": [Thing(grounds.pond, (140, 76, 60), [(385, 312)], 200, order=16, lives=(("Glitter", 0, 0),))],
    "House1": [Thing(houses.millers_house, (170, 230, 30), [(-285, -200)], 230, lives=(("Smoke", 52, -222),))],
    "Lampposts": [Thing(lamp, (44, 130, 12), [(-118, 262), (118, 262), (-305, 108), (305, 108), (-108, -186), (108, -186)], 20, (74, 54, -9))],
    "Shop": [Thing(houses.shop, (176, 200, 30), [(-470, 88)], 240)],
    "Dock": [Thing(grounds.dock, (130, 60, 56), [(722, 138)], order=16), Thing(grounds.boat, (76, 136, 26), [(706, 66)])],
    "Stairs": [Thing(grounds.stairs, (90, 146, 16), [(0, -46)], 120, order=18)],
    "Walkway1": [Thing(grounds.paving(plan.LOWER_WAYS[:2], 56, "stone", (0, 330)), (50, 440, 170), [(0, 330)], order=10),
                 Thing(grounds.paving(plan.LOWER_WAYS[2:3], 52, "stone", (-780, 170)), (560, 80, 80), [(-780, 170)], order=10),
                 Thing(grounds.paving(plan.LOWER_WAYS[3:], 52, "stone", (450, 145)), (220, 50, 50), [(450, 145)], order=10)],
    "Statue": [Thing(icon(icons.statue, .98), (80, 176, 24), [(0, -208)], 90, (92, 50))],
    "Workbench": [Thing(icon(icons.workbench, .62), (66, 110, 20), [(-680, 330)], 90, (66, 22, 5))],
    "Treehouse": [Thing(houses.treehouse, (140, 304, 30), [(-715, -180)], 130)],
    "Trees": [Thing(plant(1.05, "foliage", "red"), (96, 186, 24), [(630, -190), (895, -180), (-930, 366)], 70),
              Thing(plant(.78, "foliage", "red"), (76, 144, 20), [(-112, -268), (520, -268)], 40)],
    "MapBoard": [Thing(icon(icons.map_board, .58), (60, 104, 20), [(188, 352)], 70, (70, 30, -7))],
    "Walkway2": [Thing(grounds.paving(plan.UPPER_WAYS, 34, "sand", (-50, -170)), (510, 84, 44), [(-50, -170)], order=10)],
    "Benches": [Thing(icon(icons.benches, .46), (52, 60, 16), [(-168, 66), (168, 66), (-232, 232), (232, 232)], 30, (44, 8, 6))],
    "House2": [Thing(houses.weavers_house, (170, 226, 30), [(262, -200)], 220, lives=(("Smoke", -66, -216),))],
    "Well": [Thing(icon(icons.well, .64), (60, 112, 20), [(478, -176)], 70, (60, 30))],
    "Flowerpots": [Thing(icon(icons.flowerpots, .36), (40, 52, 12), [(-98, -22), (98, -22), (-432, -196), (152, -190), (-128, 462), (128, 462)], 0, (16, 10))],
    "Courtyard": [Thing(grounds.courtyard, (312, 130, 134), [plan.SQUARE[:2]], order=12)],
    "Fountain": [Thing(grounds.fountain, (112, 168, 44), [(0, 152)], lives=(("Spray", 0, -146),))],
    "Amphitheatre": [Thing(houses.amphitheatre, (176, 204, 34), [(468, 84)], 250, (128, 60))],
    "Trees2": [Thing(plant(.86), (66, 164, 20), [(225, 8)], 40), Thing(plant(.62, "blossom"), (60, 116, 18), [(-790, 352)], 30),
               Thing(plant(.66, "blossom"), (64, 122, 18), [(575, 368)], 30), Thing(plant(.58, "amber"), (60, 112, 18), [(-238, 378)], 30),
               Thing(plant(.62, "blossom"), (62, 116, 18), [(112, -272)], 30)],
    "Garden": [Thing(grounds.garden, (146, 150, 24), [(-775, 96)], 220, lives=(("Butterflies", 0, -70),))],
    "Bushes": [Thing(grounds.bush("pink"), (70, 66, 16), [(-154, -38), (-600, 478), (300, 482), (-645, -24), (-865, -186)]),
               Thing(grounds.bush("cream"), (70, 66, 16), [(154, -38), (-330, 480), (700, 352), (520, 478)])],
    "BulletinBoard": [Thing(icon(icons.bulletin_board, .6), (62, 106, 20), [(-238, 12)], 70, (34, 72, 6))],
    "RockWall": [wall(-1300, -680), wall(-680, -60), wall(60, 710)],
    "ArchedEntrance": [Thing(grounds.arch, (124, 200, 24), [(0, 436)], 0, (130, 40))],
    "IronFence": [Thing(grounds.iron_fence, (92, 88, 16), FENCE)],
}
# The Christmas tree hides the trees with these names.
NAMES = {("Default", "Trees2", 0): "Default_Trees2_center", ("Upgrade", "Trees2", 0): "Upgrade_Trees2_2"}


def save(name, piece, snow=None):
    """Given a depth of snow, also saves the picture for winter."""
    piece.save(f"{ART}/{name}.svg")
    if snow is not None:
        in_snow(piece, snow).save(f"{IN_WINTER}/{name}.svg")
    return f"{ART}/{name}"


def drawn(name, draw, *size, snow=None):
    p = Piece(*size)
    draw(p)
    return save(name, p, snow)


def ruin(thing):
    p = Piece(*thing.size, ruined=True)
    with weathered(p):
        if thing.breaks:
            with broken(p, *thing.breaks):
                thing.draw(p)
            rubble(p, 0, 4, thing.size[0] * 1.2)
        else:
            thing.draw(p)
    if thing.overgrown:
        thorns(p, 0, 4, thing.overgrown * .9, min(62, 20 + thing.overgrown / 7))
    return p


def place(x, y):
    return f'position="{n(x / 100)} {n(-y / 100)}"'


def sprite(name, path, x, y, order=None, more=""):
    depth = "" if order else f' depth="{n(-y / 100)}"'
    return f'<object name="{name}" {place(x, y)}{depth}{more}><SpriteRenderer Sprite="{path}" SortingOrder="{order or plan.order_at(y)}"/></object>'


def building(name, things):
    groups = {"Default": [], "Upgrade": [], "Life": [], "Particles": []}
    for i, thing in enumerate(things):
        snow = 0 if thing.order else 5 + thing.size[1] // 30
        pictures = {"Default": save(f"ruins/{name}_{i}", ruin(thing), snow), "Upgrade": drawn(f"built/{name}_{i}", thing.draw, *thing.size, snow=snow)}
        for x, y in thing.places:
            count = len(groups["Upgrade"])
            for group, path in pictures.items():
                groups[group].append(sprite(NAMES.get((group, name, count), f"{name}_{count}"), path, x, y, thing.order))
            if thing.overgrown > 50 and thing.order != 18:
                groups["Default"].append(sprite("Blight", f"{ART}/blight", x, y - 6, 5, f' scale="{n(thing.overgrown / 140 + .3)}"'))
            groups["Life"] += [f'<object name="{life}" base="effects/{life}" {place(x + dx, y + dy)} depth="{n(-y / 100 - .01)}"/>' for life, dx, dy in thing.lives]
            if abs(x) < 960:
                groups["Particles"].append(f'<object name="Target_{len(groups["Particles"])}" {place(x, y - (0 if thing.order else thing.size[1] * .4))}/>')
    rows = [f'<object name="{name}">', f'  <VillageUpgradeObject Type="{name}"/>']
    for group, children in groups.items():
        off = ' active="false"' if group in ("Upgrade", "Life") else ""
        rows += [f'  <object name="{group}"{off}>', *(f"    {child}" for child in children), "  </object>"] if children else []
    return rows + ["</object>"]


def write_buildings():
    rows = [row for name, things in BUILDINGS.items() for row in building(name, things)]
    os.makedirs("Prefabs/Village", exist_ok=True)
    with open("Prefabs/Village/buildings.xml", "w", encoding="utf-8") as file:
        file.write('<!-- Written by tools/art/village/draw.py. -->\n<templates>\n  <object name="VillageBuildings">\n'
                   + "".join(f"    {row}\n" for row in rows) + "  </object>\n</templates>\n")


def write_walker(name, look):
    for pose, frames in folk.poses(look).items():
        for i, frame in enumerate(frames):
            save(f"{name}/{pose}/{i}", frame)

    def clip(title, pose, length, mirrored=False, last=folk.FRAMES):
        return {"name": title, "length": length, "loop": True, "tracks": [
            {"part": "Sprite", "property": "sprite", "ease": "Linear", "frames": f"{ART}/{name}/{pose}", "keys": [{"time": 0, "value": 0}, {"time": length, "value": last}]},
            {"part": "Sprite", "property": "scaleX", "keys": [{"time": 0, "value": -1 if mirrored else 1}]}]}

    walks = [clip("down", "front", .7), clip("up", "back", .7), clip("right", "side", .7), clip("left", "side", .7, True)]
    acts = [clip("UnknownState", "front", 1, last=0), clip(f"{name}_2_front", "wave", .8), clip(f"{name}_3_right", "work", .7), clip(f"{name}_3_left", "work", .7, True)]
    steps = [(act["name"], "down", "animType", 1) for act in acts] + [("down", "up", "speedY", 1), ("up", "down", "speedY", -1)]
    steps[:0] = [(walk["name"], to, "speedX", value) for walk in walks for to, value in (("right", 1), ("left", -1)) if walk["name"] != to]
    steps += [(side, "down", "speedX", 0) for side in ("left", "right")]
    lists = {"clips": walks + acts, "steps": [dict(zip(("from", "to", "parameter", "value"), step)) for step in steps]}
    os.makedirs("Data/Village/Animations", exist_ok=True)
    with open(f"Data/Village/Animations/{name}.json", "w", encoding="utf-8") as file:
        file.write('{\n  "start": "down",\n' + ",\n".join(f'  "{key}": [\n' + ",\n".join(f"    {json.dumps(row)}" for row in rows) + "\n  ]" for key, rows in lists.items()) + "\n}\n")


def christmas_tree(p):
    fir(p, 1.25)
    for y, half in ((-48, 52), (-92, 42), (-134, 30), (-172, 17)):
        p.add(line(f"M{-half} {y - 8} Q0 {y + 18} {half} {y - 14}", "#ffe27a", 3.5))
        for i, x in enumerate(range(-half + 6, half, 20)):
            p.solid(circle(x, y + 8 - abs(x) * .2, 5.5), ("red", "blue", "gold")[(i + half) % 3], 2.5, 0, 0)
    p.add(oval(0, -226, 40, 40, p.glow("#ffe27a")))
    body(p, polygon(ring_points(0, -226, (18, 8), 10), 2), "yellow", 0)


def snowman(p):
    p.add(oval(0, 0, 60, 14, "#fff", .9))
    for y, r in ((-22, 25), (-58, 17)):
        body(p, circle(0, y, r), "grey", .1)
    p.add(line("M-14 -44 q14 7 28 0 l2 16", "#e8402f", 6), line("M-6 -62 h0 M6 -62 h0 M0 -28 h0 M0 -16 h0", "#12152a", 4), line("M0 -56 l11 2", "#f7812a", 4))
    beam(p, "M-15 -73 h30 M-5 -76 v-10 h10 v10", 7, "dark")


def pumpkin(p):
    p.add(oval(0, -16, 50, 40, p.glow("#ffb52e", .4, .7)), line("M0 -34 q0 -8 6 -10", "#23762c", 5))
    body(p, circle(0, -16, 25, 19), "amber")
    p.add('<path d="M-14 -18 l5 -8 l5 8Z M4 -18 l5 -8 l5 8Z M-14 -12 l7 3 l7 -3 l7 3 l7 -3 q-14 16 -28 0Z" fill="#57190a"/>')


def butterfly(p):
    for side in (-1, 1):
        p.solid(circle(side * 7, -4, 7, 8), "yellow", 2, 0, 0)
        p.solid(circle(side * 5, 7, 5), "amber", 2, 0, 0)
    p.add(line("M0 -7 V9", "#4a2810", 2.6))


def write_icons():
    """Icons of large buildings for the list: how much each shrinks, and where its foot is then."""
    for name, size, x, y in (("House1", .47, -1, 54), ("House2", .42, -8, 48), ("Shop", .42, 0, 44), ("Treehouse", .41, 0, 58),
                             ("Amphitheatre", .41, 0, 38), ("Fountain", .58, 0, 38)):
        p = Piece(64, 64, 64, scale=2)
        with placed(p, x, y, size=size):
            BUILDINGS[name][0].draw(p)
        p.save(f"art/village/icons/{name}.svg")


def draw(art):
    for folder in ART, IN_WINTER:
        shutil.rmtree(folder, ignore_errors=True)
    for name, side in (("west", -1), ("east", 1)):
        save(f"valley_{name}", land.valley(side * plan.HALF_WIDTH // 2))
        in_snow(land.valley(side * plan.HALF_WIDTH // 2, winter=True), 0).save(f"{IN_WINTER}/valley_{name}.svg")
    for name, scenery in (("mist", land.mist), ("haze", land.haze), ("light", land.light), ("streaks", land.streaks), ("blight", land.blight)):
        save(name, scenery())
    write_buildings()
    write_icons()
    for name, look in folk.WALKERS.items():
        write_walker(name, look)
    for i in range(folk.FRAMES):
        save(f"wagon/horse/{i}", folk.horse(math.sin(i / folk.FRAMES * 2 * math.pi)))
    save("seasons/santa", folk.person(folk.SANTA, "front", 0, 130))
    drawn("mill", houses.mill, 110, 230, 30, snow=12)
    drawn("chronicle", grounds.chronicle, 84, 244, 12, snow=12)
    for name, thing, *size in (("sails", houses.sails, 126, 126, 126), ("wagon/cart", folk.cart, 136, 80, 4),
                              ("wagon/wheel", folk.wheel, 25, 25, 25), ("wagon/cargo", folk.cargo, 64, 112, 4),
                              ("mill_sign", folk.mill_sign, 62, 62, 62), ("wagon_sign", folk.wagon_sign, 62, 62, 62),
                              ("games_sign", folk.games_sign, 62, 62, 62), ("sign_sky", folk.sign_sky, 60, 60, 60),
                              ("wagon/broken_wheel", folk.broken_wheel, 85, 85, 85), ("butterfly", butterfly, 16, 16, 16),
                              ("shadow", lambda p: p.shadow(0, 0, 17, 5, .4, 2), 24, 12, 12), ("seasons/tree", christmas_tree, 90, 270, 24),
                              ("seasons/snowman", snowman, 64, 96, 18), ("seasons/pumpkin", pumpkin, 52, 58, 26)):
        drawn(name, thing, *size)
