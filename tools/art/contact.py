#!/usr/bin/env python3
"""Lays sprites out on a board-like ground, in their own size and as small as on a full board.

usage: contact.py <atlas_builder> <folder with atlases> <out.png> <start of the sprite paths> [columns] [ground]
"""

import base64
import os
import shutil
import subprocess
import sys
import tempfile


def read_sprites(folder, start):
    for name in sorted(os.listdir(folder)):
        if not name.endswith(".atlas"):
            continue
        pages = []
        for row in open(os.path.join(folder, name), encoding="utf-8"):
            kind, path, *numbers = row.split()
            if kind == "page":
                pages.append((path, *numbers))
            elif path.startswith(start):
                yield path, pages[int(numbers[0])], [float(number) for number in numbers[1:]]


def render(builder, svg, out):
    """Lets the atlas builder draw the sheet: a single picture becomes a single page."""
    with tempfile.TemporaryDirectory() as folder:
        os.makedirs(f"{folder}/art/sheet")
        with open(f"{folder}/art/sheet/sheet.svg", "w", encoding="utf-8") as file:
            file.write(svg)
        subprocess.run([builder, f"{folder}/art", f"{folder}/out"], check=True)
        shutil.copy(f"{folder}/out/sheet_0.png", out)


def main(builder, folder, out, start, columns="8", ground="#e8d3a4"):
    columns = int(columns)
    sprites = list(read_sprites(folder, start))
    side = max(max(numbers[7], numbers[8]) for _, _, numbers in sprites) + 6
    small = side * 40 / 76
    images, cells = {}, []
    for i, (_, page, (x, y, w, h, scale, left, top, *_)) in enumerate(sprites):
        if page not in images:
            data = base64.b64encode(open(os.path.join(folder, page[0]), "rb").read()).decode()
            images[page] = (f'<image id="p{len(images)}" width="{page[1]}" height="{page[2]}" '
                            f'href="data:image/png;base64,{data}"/>')
        name = list(images).index(page)
        for at, size in ((i % columns * side, 1), (columns * side + i % columns * small, 40 / 76)):
            cells.append(f'<svg x="{at + left * size + 3}" y="{i // columns * side + top * size + 3}" width="{w / scale * size}" '
                         f'height="{h / scale * size}" viewBox="{x} {y} {w} {h}"><use href="#p{name}"/></svg>')
    width, height = columns * (side + small), -(-len(sprites) // columns) * side
    render(builder, f'<svg xmlns="http://www.w3.org/2000/svg" width="{width:.0f}" height="{height:.0f}" data-scale="1" data-border="1 1 1 1">'
           f'<defs>{"".join(images.values())}</defs><rect width="100%" height="100%" fill="{ground}"/>{"".join(cells)}</svg>', out)


if __name__ == "__main__":
    main(*sys.argv[1:])
