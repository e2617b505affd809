"""Building blocks of the game's look: hues, gradients, and shapes with the same light everywhere."""

import math
import os

# light, middle, dark, outline
HUES = {
    "red": ("#ff9a7a", "#e8402f", "#a31328", "#6d0c22"),
    "blue": ("#a8ecff", "#2f9be8", "#1553b0", "#0d2f70"),
    "green": ("#d6f78a", "#62b832", "#23762c", "#124a20"),
    "yellow": ("#fff7b8", "#ffc62e", "#e07d0c", "#8a4306"),
    "purple": ("#f3c0ff", "#a24be0", "#5a1f9c", "#331060"),
    "pink": ("#ffd3e8", "#f4609f", "#b51d6b", "#6b0d45"),
    "teal": ("#c9fff1", "#2fc6b2", "#0d7f83", "#07484f"),
    "gold": ("#fff2a8", "#f2b632", "#b96a10", "#6b3506"),
    "silver": ("#ffffff", "#c3d0de", "#76879b", "#3a4658"),
    "wood": ("#dca05c", "#a86a35", "#6e3c1b", "#4a2810"),
    "bark": ("#b98552", "#84532b", "#52300f", "#331b08"),
    "stone": ("#dfe3e6", "#a3abb3", "#666f7c", "#3b4250"),
    "rock": ("#d8c3a5", "#a58a6c", "#6d573f", "#423223"),
    "dark": ("#7d8aa5", "#3d4660", "#1f2438", "#12152a"),
    "earth": ("#c08a58", "#8f5a30", "#5f371a", "#3d2210"),
    "sand": ("#fff0bd", "#f0cf82", "#c99a4a", "#8a622a"),
    "dune": ("#ffcf8a", "#f09d4c", "#c26c26", "#7d4112"),
    "grass": ("#b4e463", "#74bb3c", "#3f8a2b", "#24591c"),
    "foliage": ("#9ad066", "#4f9c46", "#27683a", "#143f27"),
    "water": ("#b9f0ff", "#4fb6e8", "#2274c4", "#134a86"),
    "rune": ("#8fdcff", "#2b7fcc", "#1a4690", "#0c2550"),
    "ice": ("#ffffff", "#c4ecff", "#7fc0ea", "#3f7fb4"),
    "cream": ("#fffaf0", "#f4e3c0", "#d0b482", "#7d5a34"),
    # people
    "fair": ("#fff0de", "#fbcfa6", "#e09a6c", "#7a3f1e"),
    "tan": ("#fbdcb0", "#e5ac74", "#b87842", "#5f3014"),
    "brown": ("#dca878", "#b0754a", "#7c4a26", "#3f1f0c"),
    "ebony": ("#b27c55", "#825033", "#572f19", "#2c1407"),
    "ginger": ("#ffbf7a", "#e2722e", "#9c3c14", "#57190a"),
    "black": ("#7d83a6", "#3a3d58", "#1f2034", "#10101e"),
    "blond": ("#fff4b8", "#f3c95c", "#c58a2a", "#70440c"),
    "grey": ("#ffffff", "#d6dbe6", "#9aa4b8", "#525c70"),
}


class Picture:
    """An SVG file in the making. `unit` is how many drawing units make a design pixel."""

    def __init__(self, width, height, unit=1, **usage):
        self.width, self.height, self.unit = width, height, unit
        self.usage = usage
        self.defs = {}
        self.body = []

    def add(self, *parts):
        self.body.extend(parts)

    def define(self, name, text):
        self.defs[name] = text
        return f"url(#{name})"

    def radial(self, hue, cx=0.36, cy=0.28, r=0.82):
        light, middle, dark, _ = HUES[hue]
        return self.define(
            f"{hue}{round(cx * 100)}{round(cy * 100)}{round(r * 100)}",
            f'<radialGradient id="%s" cx="{cx}" cy="{cy}" r="{r}"><stop offset="0" stop-color="{light}"/>'
            f'<stop offset=".52" stop-color="{middle}"/><stop offset="1" stop-color="{dark}"/></radialGradient>')

    def linear(self, *stops, angle=90):
        """Stops are colours or (colour, opacity); angle 90 runs from top to bottom."""
        stops = [s if isinstance(s, tuple) else (s, 1) for s in stops]
        name = "l" + "".join(f"{c[1:]}{round(o * 100)}" for c, o in stops) + str(angle)
        a = math.radians(angle)
        x, y = math.cos(a) / 2, math.sin(a) / 2
        rows = "".join(
            f'<stop offset="{n(i / (len(stops) - 1))}" stop-color="{c}"' +
            (f' stop-opacity="{n(o)}"' if o != 1 else "") + "/>" for i, (c, o) in enumerate(stops))
        return self.define(name, f'<linearGradient id="%s" x1="{n(.5 - x)}" y1="{n(.5 - y)}" '
                                 f'x2="{n(.5 + x)}" y2="{n(.5 + y)}">{rows}</linearGradient>')

    def glow(self, colour, middle=0.5, strength=1):
        return self.define(
            f"g{colour[1:]}{round(middle * 100)}{round(strength * 100)}",
            f'<radialGradient id="%s"><stop offset="0" stop-color="{colour}" stop-opacity="{strength}"/>'
            f'<stop offset=".5" stop-color="{colour}" stop-opacity="{n(strength * middle)}"/>'
            f'<stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>')

    def blur(self, size):
        name = f"b{n(size)}".replace(".", "_")
        return self.define(name, '<filter id="%s" x="-50%%" y="-50%%" width="200%%" height="200%%">'
                                 f'<feGaussianBlur stdDeviation="{n(size)}"/></filter>')

    def clip(self, path):
        for name, text in self.defs.items():
            if path in text:
                return f"url(#{name})"
        return self.define(f"c{len(self.defs)}", f'<clipPath id="%s"><path d="{path}"/></clipPath>')

    def shadow(self, cx, cy, rx, ry, opacity=0.38, size=3):
        self.add(f'<ellipse cx="{n(cx)}" cy="{n(cy)}" rx="{n(rx)}" ry="{n(ry)}" fill="#2a1408" '
                 f'fill-opacity="{opacity}" filter="{self.blur(size)}"/>')

    def solid(self, path, hue, outline=9, shade=0.5, rim=0.5, width=5):
        """A body in the game's style: outline, round light, darker foot, lit edge."""
        light, _, _, dark = HUES[hue]
        if outline:
            self.add(f'<path d="{path}" fill="{dark}" stroke="{dark}" stroke-width="{outline}" stroke-linejoin="round"/>')
        self.add(f'<path d="{path}" fill="{self.radial(hue)}"/>')
        if shade:
            self.add(f'<path d="{path}" fill="{self.linear((dark, 0), (dark, 0), (dark, shade))}"/>')
        if rim:
            clip = self.clip(path)
            self.add(f'<path d="{path}" fill="none" stroke="{self.linear((light, rim), (light, 0), (light, rim), angle=55)}" '
                     f'stroke-width="{width * 2}" clip-path="{clip}"/>')

    def gloss(self, path, opacity=0.85):
        self.add(f'<path d="{path}" fill="{self.linear(("#ffffff", opacity), ("#ffffff", .05))}"/>')

    def glint(self, x, y, r, opacity=1):
        """A four-pointed sparkle."""
        s = r * 0.14
        self.add(f'<path d="M{n(x)} {n(y - r)} Q{n(x + s)} {n(y - s)} {n(x + r)} {n(y)} Q{n(x + s)} {n(y + s)} {n(x)} {n(y + r)} '
                 f'Q{n(x - s)} {n(y + s)} {n(x - r)} {n(y)} Q{n(x - s)} {n(y - s)} {n(x)} {n(y - r)}Z" fill="#fff"'
                 + (f' fill-opacity="{opacity}"' if opacity != 1 else "") + "/>")

    def text(self):
        usage = "".join(f' data-{key}="{value}"' for key, value in self.usage.items())
        defs = "\n".join(text.replace("%s", name, 1).replace("%%", "%") for name, text in self.defs.items())
        box = f"0 0 {n(self.width * self.unit)} {n(self.height * self.unit)}"
        return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width}" height="{self.height}" viewBox="{box}"{usage}>\n'
                + (f"<defs>\n{defs}\n</defs>\n" if defs else "") + "\n".join(self.body) + "\n</svg>\n")

    def save(self, path):
        os.makedirs(os.path.dirname(path), exist_ok=True)
        with open(path, "w", encoding="utf-8") as file:
            file.write(self.text())


def n(value):
    """A number as short as it can be written."""
    return f"{value:.2f}".rstrip("0").rstrip(".") if value else "0"


def polygon(points, radius=0):
    """A closed path whose corners are rounded by `radius` (one number, or one for each corner)."""
    count = len(points)
    radii = radius if isinstance(radius, (list, tuple)) else [radius] * count
    path = ""
    for i, (x, y) in enumerate(points):
        near = []
        for px, py in (points[i - 1], points[(i + 1) % count]):
            length = math.hypot(px - x, py - y)
            part = min(radii[i], length / 2) / length
            near.append((x + (px - x) * part, y + (py - y) * part))
        (ax, ay), (bx, by) = near
        path += f"{'L' if path else 'M'}{n(ax)} {n(ay)} Q{n(x)} {n(y)} {n(bx)} {n(by)} "
    return path.strip() + "Z"


def box(x, y, width, height, radius=0):
    return polygon([(x, y), (x + width, y), (x + width, y + height), (x, y + height)], radius)


def ring_points(cx, cy, radii, count, turn=-90):
    """`count` points around a centre, with the radii in turn."""
    return [(cx + radii[i % len(radii)] * math.cos(math.radians(turn + 360 * i / count)),
             cy + radii[i % len(radii)] * math.sin(math.radians(turn + 360 * i / count))) for i in range(count)]


def circle(cx, cy, r, ry=None):
    ry = r if ry is None else ry
    return f"M{n(cx - r)} {n(cy)} A{n(r)} {n(ry)} 0 1 1 {n(cx + r)} {n(cy)} A{n(r)} {n(ry)} 0 1 1 {n(cx - r)} {n(cy)}Z"
