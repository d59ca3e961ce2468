#!/usr/bin/env python3
"""Paints the landscapes that are shown while the client starts and loads. Run it from the root of the work tree."""
import math
import random

from png_file import write_png

WIDTH, HEIGHT = 1280, 720
RIDGES = 5

# The sky at the top and at the horizon, the sun, and the nearest ridge.
DUSK = "1B2450", "F2A66B", "FFE9B8", "141426"
DAWN = "3A6FB8", "F8DDB0", "FFF8E0", "16302C"
NIGHT = "070B22", "4A62A8", "E4ECFF", "070A18"
BLOOD = "22060E", "C8452E", "FFC48A", "14060A"
EMBER = "2A1238", "E8783A", "FFDC9A", "180C14"
FROST = "14284A", "A8CCE0", "FFFFFF", "0E1C2E"
SPRING = "2E7A5A", "F4E9A8", "FFFFE0", "12301C"
ROSE = "6A2A5E", "F8B8A8", "FFF0E0", "2A1026"
SEA = "0A3A5A", "7FD0C8", "F0FFF8", "06222E"

# The picture that announces crystals shows some, each with its middle (x, y) and half its width.
WITH_CRYSTALS = "bundles/shop/notice_3"
CRYSTALS = (500, 395, 62), (780, 395, 62), (420, 455, 38), (860, 455, 38), (640, 345, 100)
FACETS = "C8FADB", "7FEBA5", "3FD673", "1F8F4B"

# The picture that announces potions shows flasks.
WITH_FLASKS = "bundles/shop/notice_1"
FLASKS = (450, 420, 64), (830, 420, 64), (640, 380, 92)
GLASS, POTION, SHINE, CORK = (bytes.fromhex(colour) for colour in ("C9DCE6", "D0324A", "F58A90", "8A5A34"))

PICTURES = {
    "assets/NotBundle/Localize/ch_loading_bg_7": DUSK,
    "bundles/Texture/Loading/loading_1": DAWN,
    "bundles/Texture/Loading/loading_2": FROST,
    "bundles/Texture/Loading/loading_3": EMBER,
    "bundles/Texture/Loading/raid_1": BLOOD,
    "bundles/Texture/Loading/raid_2": SEA,
    WITH_CRYSTALS: FROST,
    WITH_FLASKS: EMBER,
}
for number, colours in zip((1, 2, 4, 6, 12, 13, 14, 15), (BLOOD, EMBER, NIGHT, FROST) * 2):
    PICTURES[f"assets/NotBundle/Localize/kw_loading_bg_{number:02}"] = colours
for number, colours in zip((1, 2, 4, 6, 12, 13, 14, 15), (DUSK, DAWN, FROST, NIGHT) * 2):
    PICTURES[f"bundles/UI/Localize/chEtc/ch_loading_bg_{number:02}"] = colours

for number, colours in enumerate((ROSE, SPRING, EMBER, DUSK, BLOOD, DAWN, NIGHT), 1):
    PICTURES[f"bundles/Texture/Passes/pass_{number}"] = colours


def mix(one, other, part):
    return bytes(round(a + (b - a) * part) for a, b in zip(one, other))


def ridge(chance, index):
    """How far from the top it begins, for each column."""
    waves = [(chance.uniform(0.8, 1.2) * 0.004 * 2.1**n, chance.uniform(0, 7), (64 - 11 * index) / 2.2**n) for n in range(5)]
    base = 440 + 62 * index
    return [base - sum(size * (1 - 2 * abs(math.sin(x * pace + shift))) for pace, shift, size in waves) for x in range(WIDTH)]


def add_castle(line, middle):
    ground = line[middle]
    for offset, half, height, roof in (0, 78, 44, 0), (-70, 13, 78, 34), (70, 13, 70, 34), (-14, 22, 108, 52), (26, 11, 90, 30):
        for step in range(-half, half + 1):
            top = roof * (1 - abs(step) / half) if roof else 7 * (step // 8 % 2)
            line[middle + offset + step] = min(line[middle + offset + step], ground - height - top)


def add_pines(chance, line, count, tallest):
    ground = line[:]
    for _ in range(count):
        middle, height = chance.randrange(WIDTH), chance.uniform(0.5, 1) * tallest
        for x in range(max(middle - tallest // 3, 0), min(middle + tallest // 3, WIDTH)):
            line[x] = min(line[x], ground[middle] - height + 3.6 * abs(x - middle))


def lay_crystals(row, y):
    for middle, height, half in CRYSTALS:
        reach = half * (1 - abs(y - height) / (half * 1.5))
        for x in range(math.ceil(middle - reach), math.ceil(middle + reach)):
            row[x] = bytes.fromhex(FACETS[(x > middle) + 2 * (y > height)])


def lay_flasks(row, y):
    for middle, height, half in FLASKS:
        below = (y - height) / half  # 0 in the middle of its body
        if -1 < below < 1:
            reach = half * math.sqrt(1 - below * below)
            for x in range(math.ceil(middle - reach), math.ceil(middle + reach)):
                is_rim = math.hypot(x - middle, y - height) > half * 0.9
                is_shine = math.hypot(x - middle + half * 0.4, y - height + half * 0.25) < half * 0.16
                row[x] = GLASS if is_rim or below < -0.45 else SHINE if is_shine else POTION
        if -1.75 < below <= -0.9:
            reach = half * (0.2 if below < -1.5 else 0.34 if below < -1.35 else 0.26)
            for x in range(math.ceil(middle - reach), math.ceil(middle + reach)):
                row[x] = CORK if below < -1.5 else GLASS


def paint(name, colours):
    top, horizon, sun, near = (bytes.fromhex(colour) for colour in colours)
    chance = random.Random(name)
    lines = [ridge(chance, index) for index in range(RIDGES)]
    side = chance.choice((0.17, 0.83))
    add_castle(lines[2], int(WIDTH * side))
    add_pines(chance, lines[3], 70, 42)
    add_pines(chance, lines[4], 26, 110)
    sun_x, sun_y = WIDTH * (1 - side), 330
    stars = {(chance.randrange(WIDTH), int(chance.random() ** 2 * 260)) for _ in range(140)}
    for y in range(HEIGHT):
        sky = mix(top, horizon, min(y / 470, 1) ** 1.7)
        row = [sun if (x, y) in stars else sky for x in range(WIDTH)]
        for x in range(max(int(sun_x) - 200, 0), min(int(sun_x) + 200, WIDTH)):
            away = math.hypot(x - sun_x, y - sun_y)
            row[x] = mix(row[x], sun, max(min(46 - away, 1), 0.5 * max(1 - away / 200, 0) ** 2))
        for index, line in enumerate(lines):
            mist = max(y - 400 - 62 * index, 0) / 900
            land = mix(mix(mix(horizon, top, 0.45), near, (index + 0.5) / (RIDGES - 0.5)), horizon, mist * 0.6)
            row = [land if y >= edge + 1 else was if y <= edge else mix(was, land, y - edge) for was, edge in zip(row, line)]
        if name == WITH_CRYSTALS:
            lay_crystals(row, y)
        if name == WITH_FLASKS:
            lay_flasks(row, y)
        yield b"".join(row)


for path, palette in PICTURES.items():
    write_png(path + ".png", list(paint(path, palette)))
