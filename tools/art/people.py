"""Writes the people of the story to content/art/characters: three moods of each, and small faces for their errands."""

from buildings import weavers_house
from chips import line
from decor import flower, leaves_at
from item_finds import compass, hammer, journal, oil_can, scroll, telescope, yarn
from item_food import bread, cake, hemlock_dew, muffin
from item_gear import halberd, lute, staff, sword
from item_parts import gem, mark, placed, rod, shine
from item_tools import hatchet, torch
from people_parts import MOODS, beard, body, brows, eyes, glasses, hair_back, hair_front, hand, moustache, mouth, neck, nose, skull
from svg import HUES, Picture, box, circle, n, polygon, ring_points


class Portrait(Picture):
    def shadow(self, *_, **__):
        """Things in people's hands cast no shadow on the ground."""


# Clothes, drawn over the shoulders
def apron(p):
    p.solid("M104 268 L122 256 L128 300 H192 L198 256 L216 268 L222 372 H98Z", "cream", 8, .3)
    p.solid("M122 256 Q160 300 198 256 L206 268 Q160 324 114 268Z", "red", 8, .3)


def vest(hue):
    def draw(p):
        p.solid("M74 268 L116 252 L150 372 H60Z M246 268 L204 252 L170 372 H260Z", hue, 8, .4)
        for y in (318, 346):
            p.add(f'<circle cx="{n(139 + (y - 318) * .2)}" cy="{y}" r="5.5" fill="#f2b632" stroke="#6b3506" stroke-width="3"/>')
    return draw


def strap(p):
    rod(p, "M84 270 L214 372", "wood", 18, 8)
    p.solid(box(126, 306, 28, 24, 6), "gold", 7)


def scarf(hue):
    def draw(p):
        p.solid("M186 264 C206 290 214 320 206 352 L172 346 C178 320 174 296 164 280Z", hue, 8, .4)
        p.solid("M108 246 C130 264 190 264 212 246 C226 260 222 278 208 284 C180 296 140 296 112 284 C98 278 94 260 108 246Z", hue, 9, .4, .6)
        mark(p, "M124 270 C144 280 176 280 196 270", hue, 4, .5)
    return draw


def cloak(hue):
    def draw(p):
        p.solid("M118 246 C60 258 20 290 14 372 H92 C96 330 110 290 140 266Z M202 246 C260 258 300 290 306 372 H228 C224 330 210 290 180 266Z", hue, 9, .5, .6)
        p.solid(circle(160, 276, 17), "gold", 8)
        gem(p, 160, 277, 10, "red", 4)
    return draw


def collar(p):
    p.solid("M160 284 L116 246 L98 268 L136 306Z M160 284 L204 246 L222 268 L184 306Z", "cream", 8, .3)


def dungarees(p):
    p.solid("M96 372 V318 H224 V372Z", "blue", 8, .4)
    rod(p, "M92 266 L108 326 M228 266 L212 326", "blue", 17, 8)
    for x in (108, 212):
        p.solid(circle(x, 326, 9), "gold", 6, .3, 0)


def armour(p):
    p.solid("M84 270 Q160 316 236 270 L244 372 H76Z", "silver", 10, .5, .8, 5)
    mark(p, "M160 298 V372", "silver", 5, .5)
    for side in (-1, 1):
        with placed(p, 160 + side * 104, 300, side * 14):
            p.solid("M-42 26 C-46 -22 -20 -38 0 -38 C20 -38 46 -22 42 26 Q0 42 -42 26Z", "silver", 10, .5, .8, 4)
            mark(p, "M-38 8 Q0 22 38 8", "silver", 4, .6)
    p.solid(polygon(ring_points(160, 334, (24, 11), 10), 2), "gold", 7, .4)


def necklace(p):
    for i in range(9):
        x = -40 + i * 10
        p.solid(circle(160 + x, 282 - x * x * .016, 6.5), "gold", 4, .3, 0)
    gem(p, 160, 296, 14, "teal", 6)


# Hats, drawn on the head
def kerchief(hue):
    def draw(p):
        p.solid("M62 -34 C90 -40 100 -26 104 -8 C88 -4 74 -12 62 -24Z", hue, 8, .4)
        p.solid("M-73 -14 C-82 -66 -42 -94 0 -94 C42 -94 82 -66 73 -14 C40 -46 -40 -46 -73 -14Z", hue, 9, .4, .6)
        for x, y in ((-40, -56), (0, -70), (40, -56), (-20, -48), (22, -46)):
            p.add(f'<circle cx="{x}" cy="{y}" r="5" fill="#fff" fill-opacity=".85"/>')
    return draw


def explorer_hat(p):
    p.solid("M-58 -38 C-62 -96 -34 -104 -14 -94 Q0 -88 14 -94 C34 -104 62 -96 58 -38Z", "earth", 9, .4)
    p.solid("M-60 -58 Q0 -42 60 -58 L60 -38 Q0 -22 -60 -38Z", "red", 7, .3)
    p.solid("M-116 -34 C-90 -22 -70 -46 0 -46 C70 -46 90 -22 116 -34 C108 -4 60 -18 0 -18 C-60 -18 -108 -4 -116 -34Z", "earth", 9, .4, .6)
    shine(p, "M-40 -76 C-38 -84 -32 -88 -24 -88", 6, .4)


def feather_cap(p):
    p.solid("M40 -62 C58 -112 96 -122 116 -112 C112 -82 84 -56 50 -48Z", "yellow", 8, .4)
    mark(p, "M48 -54 C66 -82 88 -100 108 -108", "yellow", 4, .6)
    p.solid("M-78 -24 C-76 -84 -20 -108 34 -90 C62 -80 78 -56 80 -30 C40 -46 -30 -52 -78 -24Z", "green", 9, .4, .6)
    p.solid("M-84 -14 C-50 -44 40 -46 84 -22 L82 -38 C40 -62 -50 -60 -82 -34Z", "green", 8, .3)


def wizard_hat(hue, band):
    def draw(p):
        p.solid("M-56 -40 C-44 -80 -30 -112 10 -136 C34 -146 62 -134 68 -112 C50 -118 42 -108 42 -96 C52 -76 56 -58 58 -40Z", hue, 9, .4, .6)
        p.solid("M-57 -58 Q0 -40 57 -58 L60 -38 Q0 -20 -60 -38Z", band, 7, .3)
        p.solid("M-106 -22 C-80 -46 -50 -44 0 -44 C50 -44 80 -46 106 -22 C70 -12 40 -24 0 -24 C-40 -24 -70 -12 -106 -22Z", hue, 9, .4, .6)
        p.solid(polygon(ring_points(0, -42, (15, 7), 10), 1), "yellow", 6, .3, 0)
    return draw


def hood(hue):
    def draw(p):
        p.solid("M-88 92 C-112 10 -96 -104 4 -112 C100 -104 112 10 88 92 C80 60 74 40 70 6 C66 -40 40 -62 0 -62 C-40 -62 -66 -40 -70 6 C-74 40 -80 60 -88 92Z", hue, 10, .5, .6, 5)
        mark(p, "M-80 20 C-84 -40 -48 -82 0 -84 C48 -82 84 -40 80 20", hue, 4, .45)
    return draw


def helmet(p):
    p.solid("M-8 -84 C-20 -130 30 -150 70 -122 C50 -118 34 -104 20 -84Z", "red", 9, .4)
    p.solid("M-74 6 C-84 -66 -42 -98 0 -98 C42 -98 84 -66 74 6 L56 16 V-30 Q0 -46 -56 -30 V16Z", "silver", 10, .5, .8, 5)
    p.solid("M-62 -32 Q0 -52 62 -32 V-18 Q0 -38 -62 -18Z", "gold", 7, .3)
    shine(p, "M-48 -56 C-40 -72 -26 -82 -10 -84", 8, .85)


def headband(p):
    p.solid("M-67 -46 C-40 -64 40 -64 67 -46 L71 -28 C40 -48 -40 -48 -71 -28Z", "red", 7, .3)


def crown_of_flowers(p):
    for x, y, hue in ((-58, -44, "pink"), (-34, -62, "cream"), (-4, -70, "purple"), (28, -64, "pink"), (54, -46, "cream")):
        leaves_at(p, x, y + 8, .5)
        flower(p, x, y, 10, hue)


def flower_in_hair(p):
    leaves_at(p, 56, -42, .6)
    flower(p, 56, -46, 13, "pink")


def flat_cap(p):
    p.solid("M-74 -24 C-84 -78 -30 -100 10 -96 C56 -92 82 -64 74 -24Z", "teal", 9, .4, .6)
    p.solid("M-78 -20 C-50 -48 50 -48 78 -20 C50 -26 -50 -26 -78 -20Z", "teal", 9, .6)
    p.solid(circle(2, -96, 8), "teal", 6, .3, 0)


def beret(p):
    rod(p, "M14 -98 l5 -14", "red", 7, 7)
    p.solid("M-66 -36 C-112 -52 -70 -104 10 -100 C76 -98 96 -58 66 -40 C30 -58 -30 -56 -66 -36Z", "red", 9, .4, .6)
    shine(p, "M-62 -72 C-48 -84 -30 -88 -14 -88", 6, .45)


def top_hat(p):
    p.solid("M-50 -44 L-60 -134 Q0 -150 60 -134 L50 -44Z", "purple", 9, .4, .6)
    p.solid("M-53 -76 Q0 -64 53 -76 L50 -50 Q0 -38 -50 -50Z", "gold", 7, .3)
    p.solid("M-96 -46 C-60 -56 60 -56 96 -46 C88 -20 -88 -20 -96 -46Z", "purple", 9, .5, .6)
    shine(p, "M-42 -124 L-38 -90", 7, .45)


def cooks_hat(p):
    p.solid("M-54 -56 C-100 -70 -88 -128 -42 -120 C-30 -150 30 -150 42 -120 C88 -128 100 -70 54 -56Z", "cream", 9, .3, .6)
    mark(p, "M-26 -70 L-32 -104 M26 -70 L32 -104 M0 -72 V-112", "cream", 4, .4)
    p.solid("M-62 -68 Q0 -82 62 -68 L64 -38 Q0 -54 -64 -38Z", "cream", 8, .3)


def bow_tie(p):
    p.solid("M160 278 L120 258 V300Z M160 278 L200 258 V300Z", "yellow", 9, .4)
    p.solid(circle(160, 278, 10), "yellow", 7, .3, 0)


def palette(p):
    p.solid("M96 22 C160 14 190 70 176 118 C166 150 136 130 122 150 C108 184 30 176 16 112 C8 66 44 28 96 22Z", "sand", 11, .4, .6)
    for x, y, hue in ((50, 104, "red"), (66, 62, "yellow"), (110, 52, "green"), (146, 80, "blue")):
        p.solid(circle(x, y, 15), hue, 5, .3, 0)


def freckles(p):
    for x, y in ((-42, 24), (-34, 30), (-28, 22), (42, 24), (34, 30), (28, 22)):
        p.add(f'<circle cx="{x}" cy="{y}" r="2.4" fill="#c06a3a" fill-opacity=".75"/>')


def wrinkles(p):
    p.add(line("M-54 18 l8 4 M-54 26 l8 0 M54 18 l-8 4 M54 26 l-8 0 M-16 -44 Q0 -48 16 -44", "#5f3014", 3.5, .4))


def earrings(p):
    for x in (-66, 66):
        p.solid(circle(x, 32, 7), "gold", 5, .3, 0)


def eye_patch_scar(p):
    p.add(line("M40 -34 L52 22", "#fff", 5, .4), line("M38 -34 L50 22", "#8a3a26", 4, .8))


# face: width, height, jaw; hair: back, front, hue; holds: thing, x, y, size, turn
CAST = {
    "Marcella": dict(skin="tan", face=(66, 68, 46), hair=("bun", "parted", "bark"), iris="earth", woman=True, clothes=("blue", apron), head=(kerchief("red"), earrings), holds=(bread, 236, 300, .62, -8)),
    "Alonso": dict(skin="tan", face=(62, 72, 42), hair=("", "swept", "black"), iris="earth", clothes=("sand", strap), beard="stubble", head=(explorer_hat,), moustache=True, holds=(compass, 246, 286, .5, 8)),
    "Darrin": dict(skin="fair", face=(68, 72, 54), hair=("", "wild", "ginger"), iris="green", clothes=("red", dungarees), wide=10, beard="full", nose="big", holds=(hatchet, 244, 268, .78, 6)),
    "Sarah": dict(skin="brown", face=(61, 70, 38), hair=("curls", "", "black"), iris="earth", woman=True, clothes=("purple", collar), head=(headband, glasses), holds=(telescope, 240, 290, .66, 0)),
    "Keeley": dict(skin="fair", face=(60, 68, 36), hair=("braid", "fringe", "ginger"), iris="green", woman=True, clothes=("green", scarf("cream")), head=(freckles, crown_of_flowers), holds=(hemlock_dew, 84, 282, .6, -8)),
    "Lukas": dict(skin="fair", face=(60, 70, 38), hair=("bob", "swept", "blond"), iris="blue", clothes=("cream", vest("green")), head=(feather_cap,), holds=(lute, 238, 276, .84, 4)),
    "Jovan": dict(skin="ebony", face=(68, 72, 56), hair=("", "", "black"), iris="earth", clothes=("cream", vest("bark")), wide=16, beard="full", nose="big", head=(headband,), holds=(hammer, 246, 274, .76, 2)),
    "Deverell": dict(skin="fair", face=(60, 74, 38), hair=("bob", "receding", "grey"), iris="blue", clothes=("purple", cloak("blue")), beard="long", nose="long", moustache=True, head=(wrinkles, glasses), holds=(scroll, 250, 300, .56, 10)),
    "Coralie": dict(skin="fair", face=(62, 64, 40), hair=("long", "parted", "blond"), iris="blue", woman=True, clothes=("pink", necklace), head=(flower_in_hair,), holds=(muffin, 244, 298, .56, 6)),
    "Jezel": dict(skin="tan", face=(62, 72, 32), hair=("long", "parted", "grey"), iris="purple", woman=True, clothes=("dark", scarf("purple")), nose="long", head=(wrinkles, wizard_hat("purple", "green")), holds=(yarn, 246, 302, .54, 0)),
    "RIVEVARU": dict(skin="tan", face=(62, 72, 40), hair=("long", "", "grey"), iris="teal", clothes=("teal", cloak("blue")), beard="long", moustache=True, nose="big", head=(wizard_hat("blue", "gold"),), holds=(staff, 254, 246, 1, -18)),
    "COLETTE": dict(skin="fair", face=(60, 68, 36), hair=("long", "swept", "ginger"), iris="green", woman=True, clothes=("cream", vest("blue")), head=(freckles,), holds=(journal, 240, 306, .56, 4)),
    "HADRICK": dict(skin="tan", face=(68, 70, 54), hair=("", "wild", "bark"), iris="blue", clothes=("yellow", dungarees), wide=10, moustache=True, nose="big", head=(flat_cap,), holds=(oil_can, 244, 292, .62, 0)),
    "CAIUS": dict(skin="fair", face=(58, 74, 34), hair=("bob", "swept", "black"), iris="green", clothes=("cream", scarf("blue")), beard="goatee", nose="long", head=(beret,), holds=(palette, 244, 292, .6, 8)),
    "VOVODIV": dict(skin="brown", face=(62, 70, 44), hair=("", "swept", "black"), iris="earth", clothes=("red", bow_tie), moustache=True, head=(top_hat,), holds=(weavers_house, 244, 286, .56, 0)),
    "ROSLYN": dict(skin="ebony", face=(65, 66, 44), hair=("bob", "parted", "black"), iris="earth", woman=True, clothes=("green", apron), head=(cooks_hat, earrings), holds=(cake, 242, 290, .6, 0)),
    "FERRYMAN": dict(skin="brown", face=(64, 74, 48), hair=("", "", "grey"), iris="earth", clothes=("dark", strap), beard="full", nose="big", head=(wrinkles, hood("teal")), holds=(torch, 250, 268, .74, -8)),
    "GATEKEEPER": dict(skin="fair", face=(66, 72, 54), hair=("", "", "bark"), iris="blue", clothes=("red", armour), wide=8, moustache=True, nose="big", head=(helmet,), holds=(halberd, 244, 246, .94, -30)),
    "ZARUROZ": dict(skin="tan", face=(62, 72, 44), hair=("bob", "wild", "black"), iris="gold", clothes=("dark", cloak("red")), beard="goatee", head=(eye_patch_scar,), holds=(sword, 250, 254, .9, -20)),
}


def head(p, who, mood):
    skin, hue = who["skin"], who["hair"][2]
    w, h, jaw = who["face"]
    for side in (-1, 1):
        p.solid(circle(side * (w + 3), 8, 13, 17), skin, 8, .4, 0)
        mark(p, f"M{side * (w + 6)} 2 q{side * 4} 6 {side * -2} 12", skin, 3.5, .6)
    p.solid(skull(w, h, jaw), skin, 9, .3, .6, 4)
    for side in (-1, 1):
        p.add(f'<ellipse cx="{side * 40}" cy="26" rx="15" ry="10" fill="{p.glow("#f2543c", .55, .6 if mood == "Happy" else .42)}"/>')
    beard(p, who.get("beard"), hue, mood)
    mouth(p, mood, "#d8485c" if who.get("woman") else "", skin, 44 if who.get("moustache") or who.get("beard") == "full" else 39)
    if who.get("moustache"):
        moustache(p, hue, mood)
    eyes(p, mood, who["iris"], who.get("woman"), skin)
    nose(p, who.get("nose"), skin)
    hair_front(p, who["hair"][1], hue)
    if helmet not in who.get("head", ()):
        brows(p, mood, hue, 6 if who.get("woman") else 10)
    for extra in who.get("head", ()):
        extra(p)
    if mood == "Sad":
        p.add('<path d="M64 -34 C74 -20 78 -14 78 -6 A12 12 0 0 1 54 -6 C54 -14 58 -20 64 -34Z" fill="#8fdcff" stroke="#1553b0" stroke-width="4"/>')


def bust(p, who, mood):
    at = (160, 174 + (5 if mood == "Sad" else 0), MOODS[mood], 1.1)
    with placed(p, *at):
        hair_back(p, who["hair"][0], who["hair"][2])
    hue, clothes = who["clothes"]
    body(p, hue, who.get("wide", 0))
    neck(p, who["skin"])
    clothes(p)
    with placed(p, *at):
        head(p, who, mood)


def portrait(who, mood):
    p = Portrait(320, 360)
    bust(p, who, mood)
    thing, x, y, size, turn = who["holds"]
    side = 1 if x > 160 else -1
    lift = 6 if mood == "Happy" else 0
    with placed(p, x, y - lift, turn, size):
        with placed(p, -96, -96):
            thing(p)
    rod(p, f"M{x + side * 12} 392 L{x + side * 6} 352", who["clothes"][0], 46, 11)
    hand(p, x + side * 4, 334 - lift, who["skin"], side * -8)
    return p


def face(who):
    """A round picture for lists of errands; hats may rise above its ring."""
    p = Portrait(128, 128, 2)
    hue = "grass" if who["clothes"][0] in ("blue", "purple", "pink") else "water"
    p.add('<circle cx="128" cy="128" r="120" fill="#3a1d0c"/>', f'<circle cx="128" cy="126" r="114" fill="{p.radial("yellow")}"/>',
          '<circle cx="128" cy="127" r="105" fill="#7a4a16"/>', f'<circle cx="128" cy="128" r="102" fill="{p.linear(HUES[hue][0], HUES[hue][1])}"/>',
          f'<g clip-path="{p.clip("M0 0 H256 V128 H230 A102 102 0 0 1 26 128 H0Z")}">')
    with placed(p, 128 - 160 * .72, 136 - 174 * .72, size=.72):
        bust(p, who, "Main")
    p.add("</g>")
    return p


def draw(art):
    for name, who in CAST.items():
        for mood in MOODS:
            portrait(who, mood).save(f"{art}/characters/DLG_{name.upper()}_{mood}.svg")
        if name != name.upper():
            face(who).save(f"{art}/characters/givers/{name}.svg")
