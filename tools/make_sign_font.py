#!/usr/bin/python3
"""Makes the font with the coloured signs that the client ships, so that each machine shows the same ones.

Takes all signs that the assets name out of Noto Color Emoji. Run it after you have added a sign to an atlas or a
text. Needs fonts-noto-color-emoji and python3-fonttools.
"""
import pathlib

from fontTools import subset

ASSETS = pathlib.Path(__file__).resolve().parent.parent / "assets"
WHOLE = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"
FIRST_SIGN = 0x2000  # the font also has digits, but they are empty

options = subset.Options(layout_features=[], name_IDs=[0, 1, 2, 13, 14], notdef_outline=True)
font = subset.load_font(WHOLE, options)
known = font.getBestCmap()
signs = set()
for file in ASSETS.rglob("*"):
    if file.suffix in {".atlas", ".template", ".scene", ".csv"}:
        signs |= {ord(letter) for letter in file.read_text(encoding="utf-8", errors="ignore")}
signs = {sign for sign in signs if sign >= FIRST_SIGN and sign in known}

subsetter = subset.Subsetter(options)
subsetter.populate(unicodes=signs)
subsetter.subset(font)
made = ASSETS / "Fonts" / "Signs.ttf"
made.parent.mkdir(exist_ok=True)
subset.save_font(font, str(made), options)
print(f"{made}: {len(signs)} signs, {made.stat().st_size // 1024} KB")
