#!/usr/bin/env python3
"""Writes the board's pictures as SVG files to content/art. Run it after a change of the shapes."""

import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True

import backs
import borders
import chips
import effects
import obstacles
import places
import powerups
import tiles
import tips

ART = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/art")

for part in (chips, tiles, borders, powerups, effects, places, obstacles, backs, tips):
    part.draw(os.path.normpath(ART))
