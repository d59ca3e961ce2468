#!/usr/bin/env python3
"""Paints the upper levels of the world map, and writes the layouts that put the entries on their places.
Run it from the root of the work tree. The zones themselves are drawn by draw_maps.cpp."""
import math
import random

from png_file import write_png

WIDTH, HEIGHT = 1280, 648
DEEP, SHALLOW, COAST, ROAD = (30, 58, 82), (62, 112, 132), (222, 204, 150), (96, 66, 38)
TOWN, MEADOW, SHORE, HILL = (150, 170, 100), (112, 160, 86), (170, 182, 128), (96, 128, 92)
ROCK, SAND, EMBER = (132, 124, 116), (208, 176, 116), (150, 88, 66)
MIST, SUN = (126, 148, 146), (212, 190, 96)

# For each layout: its entries in order (x and y from the middle, radius, colour), further land, and the roads.
MAPS = {
    "Worlds": ([(0, 0, 190, MEADOW)], [(210, 60, 120, EMBER), (-190, -60, 110, SAND)], []),
    "World_1": ([(-180, -40, 230, MEADOW), (190, 40, 130, EMBER), (350, 160, 110, MIST), (400, -110, 120, SAND)],
                [(50, -20, 130, HILL), (-200, 150, 110, ROCK), (-400, -110, 110, SAND)], [(0, 1), (1, 2), (2, 3)]),
    "Region_1": ([(-420, 0, 135, TOWN), (-140, 0, 150, MEADOW), (140, 0, 140, SHORE), (420, 0, 140, HILL),
                  (-140, 180, 105, ROCK), (140, -180, 105, SAND)], [], [(0, 1), (1, 2), (2, 3), (1, 4), (2, 5)]),
    "Region_2": ([(0, 0, 220, EMBER)], [(-260, -40, 140, HILL), (210, 90, 110, ROCK)], []),
    "Region_3": ([(0, 0, 210, MIST)], [(-240, 60, 130, EMBER), (230, -70, 130, SAND), (90, 150, 110, ROCK)], []),
    "Region_4": ([(0, 0, 220, SUN)], [(-250, 70, 130, MIST), (170, -120, 100, SAND)], []),
}


def noise(cell):
    """Smooth bumps from -1 to 1, one every `cell` pixels."""
    grid = [[random.uniform(-1, 1) for _ in range(WIDTH // cell + 2)] for _ in range(HEIGHT // cell + 2)]
    ease = [(3 - 2 * step / cell) * (step / cell) ** 2 for step in range(cell)]

    def at(x, y):
        column, across, above, below = x // cell, ease[x % cell], grid[y // cell], grid[y // cell + 1]
        top = above[column] + (above[column + 1] - above[column]) * across
        bottom = below[column] + (below[column + 1] - below[column]) * across
        return top + (bottom - top) * ease[y % cell]
    return at


def colour_at(x, y, lands, bumps):
    """Heights are cut into terraces, as on a printed map."""
    weights = [math.exp(-((x - lx) ** 2 + (y - ly) ** 2) / radius ** 2) for lx, ly, radius, _ in lands]
    height = sum(weights) * (1 + bumps) - 0.38
    if height < 0:
        # The water is deep at the edge of the picture.
        height -= 0.3 * max(0, 1 - min(WIDTH / 2 - abs(x), HEIGHT / 2 - abs(y)) / 70)
        nearness = max(0, math.ceil(4 + height * 14)) / 4
        return [deep + (shallow - deep) * nearness for deep, shallow in zip(DEEP, SHALLOW)]
    if height < 0.04:
        return COAST
    shares = [weight ** 4 for weight in weights]
    light = (0.86 + 0.05 * int(height * 7)) / sum(shares)
    return [light * sum(share * land[3][channel] for share, land in zip(shares, lands)) for channel in range(3)]


def dot_road(rows, start, end):
    dots = int(math.dist(start[:2], end[:2]) / 14)
    for dot in range(dots):
        x = round(WIDTH / 2 + start[0] + (end[0] - start[0]) * dot / dots)
        y = round(HEIGHT / 2 - start[1] - (end[1] - start[1]) * dot / dots)
        for row in rows[y - 2:y + 3]:
            row[3 * (x - 2):3 * (x + 3)] = bytes(ROAD) * 5


def paint(name, entries, more_land, roads):
    random.seed(name)
    bays, coves, cliffs = noise(110), noise(40), noise(14)
    rows = [bytearray() for _ in range(HEIGHT)]
    for y, row in enumerate(rows):
        for x in range(WIDTH):
            bumps = 0.3 * bays(x, y) + 0.16 * coves(x, y) + 0.05 * cliffs(x, y)
            colour = colour_at(x - WIDTH / 2, HEIGHT / 2 - y, entries + more_land, bumps)
            row.extend(min(255, round(channel)) for channel in colour)
    for start, end in roads:
        dot_road(rows, entries[start], entries[end])
    write_png(f"assets/Texture/WorldMap/{name}.png", rows)


def write_layout(name, entries):
    nodes = "".join(f'  <object at="{n}" x="{x}" y="{y}"/>\n' for n, (x, y, _, _) in enumerate(entries, 1))
    with open(f"assets/Prefabs/UI/Map/{name}.template", "w") as file:
        file.write(f'<!-- Written by tools/make_world_maps.py. -->\n<template name="{name}">\n{nodes}</template>\n')


for name, (entries, more_land, roads) in MAPS.items():
    paint(name, entries, more_land, roads)
    write_layout(name, entries)
