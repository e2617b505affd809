"""The chips: five shapes in four looks each, and the three special ones. 152 units make 76 pixels.

Look 1 is the plain shape, 2 is cut or veined more finely, 3 sits in a gold setting, 4 adds a jewel
and sparkles. The outline of a colour never changes, so it is known at a glance.
"""

from svg import HUES, Picture, circle, n, polygon, ring_points

STAR = ring_points(76, 78, (65, 36), 10)
CRYSTAL = [(76, 12), (120, 46), (108, 108), (76, 138), (44, 108), (32, 46)]

SHAPES = {
    1: ("yellow", polygon(STAR, [13, 7] * 5)),
    2: ("green", "M27 124 C8 66 50 20 128 20 Q132 20 132 26 C136 96 98 136 44 130 Q36 134 27 124Z"),
    3: ("purple", polygon(CRYSTAL, 7)),
    4: ("blue", "M71 18 Q76 11 81 18 C98 46 123 66 123 92 C123 119 102 136 76 136 C50 136 29 119 29 92 C29 66 54 46 71 18Z"),
    5: ("red", "M76 42 C58 24 20 30 20 72 C20 106 50 134 66 133 Q76 129 86 133 C102 134 132 106 132 72 C132 30 94 24 76 42Z"),
}


def line(path, colour, width, opacity=1):
    return (f'<path d="{path}" stroke="{colour}" stroke-width="{width}" stroke-opacity="{opacity}" fill="none" '
            'stroke-linecap="round" stroke-linejoin="round"/>')


def star(p, look):
    if look > 1:
        for i in range(10):
            (ax, ay), (bx, by) = STAR[i], STAR[(i + 1) % 10]
            shrink = lambda x, y: (76 + (x - 76) * .86, 78 + (y - 78) * .86)
            (ax, ay), (bx, by) = shrink(ax, ay), shrink(bx, by)
            tone = ("#fff", .34) if i in (9, 8, 6, 0) else ("#a84f04", .16) if i % 2 else ("#a84f04", .3)
            p.add(f'<path d="M76 78 L{n(ax)} {n(ay)} L{n(bx)} {n(by)}Z" fill="{tone[0]}" fill-opacity="{tone[1]}"/>')
    p.gloss("M60 53 L74 27 Q77 26 78 31 L80 48 C66 54 56 62 50 74 L33 62 Q33 58 39 57Z")


def leaf(p, look):
    p.add(line("M33 124 C56 96 84 68 114 36", "#155c26", 6, .8))
    veins = "M58 96 C55 82 55 72 58 60 M58 96 C72 99 84 98 96 92 M82 71 C79 60 80 50 84 42 M82 71 C92 74 102 72 112 66"
    p.add(line(veins, "#155c26", 4.5, .7))
    if look > 1:
        p.add(line("M35 120 C58 93 86 65 113 38", "#e4ff9a", 2.5, .8))
        p.add(line("M45 110 C41 100 41 92 43 84 M45 110 C54 114 64 114 72 112 M70 84 C67 72 67 62 70 52 M70 84 C82 87 94 86 104 80",
                   "#d6f78a", 3, .55))
    p.gloss("M32 86 C36 56 66 36 98 31 C76 44 54 62 46 92 C41 98 32 96 32 86Z")


def crystal(p, look):
    p.add('<path d="M62 54 L90 54 L95 104 L76 134 L57 104Z" fill="#fff" fill-opacity=".17"/>',
          '<path d="M90 54 L116 47 L106 106 L95 104Z M95 104 L106 106 L77 134Z" fill="#331060" fill-opacity=".28"/>',
          '<path d="M36 47 L62 54 L76 16Z" fill="#fff" fill-opacity=".3"/>')
    p.add(line("M36 47 L62 54 L76 16 L90 54 L116 47 M62 54 L90 54 L95 104 L76 134 L57 104Z M57 104 L46 107 M95 104 L106 107",
               "#fff", 2.6, .5))
    if look > 1:
        p.add('<path d="M76 54 L90 54 L86 80Z M62 54 L76 54 L66 80Z" fill="#fff" fill-opacity=".35"/>')
        p.add(line("M62 54 L76 98 L90 54 M57 104 L76 98 L95 104 M76 98 L76 134", "#fff", 2.2, .5))
    p.gloss("M40 53 L59 59 L55 101 L49 104Z")


def drop(p, look):
    p.add('<path d="M108 84 C112 108 96 126 74 126 C92 120 104 106 108 84Z" fill="#c8f6ff" fill-opacity=".55"/>')
    if look > 1:
        p.add(line("M46 100 C54 92 62 92 70 98 S88 106 98 96 M54 113 C62 107 68 108 74 112 S88 117 94 110", "#dffaff", 4, .6))
    p.gloss("M44 86 C46 66 62 52 73 34 C78 50 66 66 61 90 C58 102 43 102 44 86Z")
    p.add('<circle cx="52" cy="106" r="5" fill="#fff" fill-opacity=".65"/>')


def apple(p, look):
    p.add('<path d="M60 44 Q76 56 92 44 Q76 50 60 44Z" fill="#6d0c22" fill-opacity=".7"/>')
    if look > 1:
        p.add('<path d="M122 66 C126 92 106 118 88 124 C104 108 112 90 110 66 C112 58 120 58 122 66Z" fill="#ffc58a" fill-opacity=".5"/>')
        p.add("".join(f'<circle cx="{x}" cy="{y}" r="2.6" fill="#ffe2b0" fill-opacity=".75"/>'
                      for x, y in ((62, 92), (78, 104), (92, 84), (74, 76), (56, 110), (94, 108))))
    p.gloss("M34 74 C32 52 46 42 60 44 C66 46 66 52 60 56 C50 62 46 72 44 86 C40 92 35 86 34 74Z")


def stalk(p, look):
    p.add(line("M76 46 C74 32 80 20 90 14", "#3d220c", 11), line("M76 46 C74 32 80 20 90 14", "#8a5a2c", 5))
    p.add('<path d="M84 27 C94 8 118 8 127 20 C116 37 96 39 84 27Z" fill="#6fbf3a" stroke="#24591c" stroke-width="5" stroke-linejoin="round"/>',
          '<path d="M90 26 C98 14 112 13 120 19 C110 20 100 22 90 26Z" fill="#e4ff9a" fill-opacity=".75"/>')


DETAILS = {1: star, 2: leaf, 3: crystal, 4: drop, 5: apple}
# Near the gloss and in the chip's own hue, so that the chip still looks like a star from afar.
JEWELS = {1: (66, 68), 2: (66, 84), 3: (64, 62), 4: (62, 92), 5: (60, 78)}


def chip(colour, look):
    hue, path = SHAPES[colour]
    p = Picture(76, 76, 2)
    if look == 4:
        p.add(f'<circle cx="76" cy="78" r="75" fill="{p.glow(HUES[hue][0], .55, .75)}"/>')
    p.shadow(76, 137, 46, 9, .42)
    if look < 3:
        p.solid(path, hue, 10)
        DETAILS[colour](p, look)
    else:
        setting = "cream" if hue == "yellow" else "gold"
        p.solid(path, setting, 10, .4, .9, 3)
        scale = .84
        cx, cy = (76, 80) if colour != 2 else (78, 76)
        p.add(f'<g transform="translate({n(cx * (1 - scale))} {n(cy * (1 - scale))}) scale({scale})">')
        p.solid(path, hue, 6)
        DETAILS[colour](p, look)
        p.add("</g>")
    if colour == 5:
        stalk(p, look)
    if look == 4:
        x, y = JEWELS[colour]
        p.solid(circle(x, y, 10.5), "gold" if hue != "yellow" else "cream", 4, .4, .9, 2)
        p.solid(circle(x, y, 7), hue, 2)
        p.add(f'<ellipse cx="{x - 2}" cy="{y - 2.5}" rx="3.2" ry="2.2" fill="#fff" fill-opacity=".95"/>')
        p.glint(114, 40, 11)
    return p


def amphora():
    p = Picture(76, 76, 2)
    p.add(f'<circle cx="76" cy="76" r="75" fill="{p.glow("#ffd98a", .5, .6)}"/>')
    p.shadow(76, 140, 36, 8, .45)
    handles = "M60 36 C34 26 22 50 40 72 M92 36 C118 26 130 50 112 72"
    p.add(line(handles, "#4a1d0a", 19), line(handles, "#d9772e", 9), line(handles, "#ffc27a", 3, .8))
    body = "M56 22 L96 22 Q99 30 92 36 L92 46 C126 62 122 104 90 128 L94 138 L58 138 L62 128 C30 104 26 62 60 46 L60 36 Q53 30 56 22Z"
    p.define("clay", '<radialGradient id="%s" cx=".36" cy=".3" r=".85"><stop offset="0" stop-color="#ffc98c"/>'
                     '<stop offset=".5" stop-color="#e2813a"/><stop offset="1" stop-color="#97401a"/></radialGradient>')
    p.add(f'<path d="{body}" fill="#4a1d0a" stroke="#4a1d0a" stroke-width="10" stroke-linejoin="round"/>',
          f'<path d="{body}" fill="url(#clay)"/>')
    clip = p.clip(body)
    p.add(f'<g clip-path="{clip}"><path d="M20 70 H132 V98 H20Z" fill="#5a2410"/><path d="M20 73 H132 V95 H20Z" fill="#fff0c4"/>'
          + line("M26 90 L38 78 L50 90 L62 78 L74 90 L86 78 L98 90 L110 78 L122 90", "#c33a22", 6)
          + '<path d="M50 20 H104 V30 H50Z M50 128 H104 V140 H50Z" fill="#ffd684" fill-opacity=".8"/>'
          '<path d="M104 40 C128 70 112 110 84 140 H130 V40Z" fill="#4a1d0a" fill-opacity=".3"/></g>')
    p.gloss("M44 84 C40 64 52 54 62 52 C56 66 54 84 60 106 C50 102 46 94 44 84Z", .8)
    p.glint(112, 28, 14)
    return p


def bomb():
    p = Picture(76, 76, 2)
    p.add(f'<circle cx="76" cy="80" r="72" fill="{p.glow("#ffb05a", .5, .6)}"/>')
    p.shadow(72, 139, 46, 9, .45)
    p.solid(circle(70, 84, 49), "dark", 10, .6, .8, 4)
    p.add(f'<g clip-path="{p.clip(circle(70, 84, 49))}">' + line("M16 96 Q70 122 124 96", "#8a4306", 17) + line("M16 95 Q70 121 124 95", "#ffc62e", 10)
          + line("M18 92 Q70 117 122 92", "#fff7b8", 3, .8) + "</g>")
    p.solid(polygon([(88, 34), (108, 48), (99, 62), (79, 48)], 4), "gold", 7, .4)
    fuse = "M98 42 C104 26 116 20 126 26"
    p.add(line(fuse, "#3d220c", 11), line(fuse, "#e0c391", 5))
    p.add(f'<circle cx="128" cy="25" r="22" fill="{p.glow("#ffdf5a", .6)}"/>')
    p.add(f'<path d="{polygon(ring_points(128, 25, (17, 7), 12), 1)}" fill="#ff8a1e"/>',
          f'<path d="{polygon(ring_points(128, 25, (10, 4), 12), 1)}" fill="#fff7b8"/>')
    p.gloss("M34 82 C34 62 48 50 66 48 C70 50 68 56 62 58 C50 64 46 74 45 86 C41 92 34 90 34 82Z", .9)
    return p


def gem():
    p = Picture(76, 76, 2)
    p.add(f'<circle cx="76" cy="76" r="75" fill="{p.glow("#ffd3e8", .5, .8)}"/>')
    p.shadow(76, 138, 34, 8, .42)
    p.solid(polygon([(46, 28), (106, 28), (134, 62), (76, 134), (18, 62)], 8), "pink", 10)
    p.add('<path d="M18 62 L48 62 L46 28Z M76 30 L48 62 L104 62Z" fill="#fff" fill-opacity=".32"/>',
          '<path d="M104 62 L134 62 L76 134Z M104 62 L106 28 L134 62Z" fill="#6b0d45" fill-opacity=".28"/>',
          '<path d="M48 62 L104 62 L76 134Z" fill="#fff" fill-opacity=".14"/>')
    p.add(line("M20 62 H132 M48 62 L76 132 L104 62 L76 30 L48 62 L46 30 M104 62 L106 30", "#fff", 3, .55))
    p.gloss("M28 58 L46 34 L70 34 L46 58Z", .8)
    p.glint(110, 30, 17)
    return p


def draw(art):
    for colour in SHAPES:
        for look in range(1, 5):
            chip(colour, look).save(f"{art}/board/chips/chip_{colour}_{look}.svg")
    for number, picture in ((6, amphora()), (7, bomb()), (8, gem())):
        picture.save(f"{art}/board/chips/chip_{number}.svg")
