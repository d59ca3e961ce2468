#!/usr/bin/env python3
"""Paints the walls, doors and lights of the tower's floors. Run it from the root of the work tree."""
import math
import random

from png_file import write_png

FOLDER = "assets/UI/Trials"
# The styles of an ordinary floor, of each tenth floor and of the last.
STYLES = {"02": ("565470", "8A8CA0", 185), "03": ("6E4E4A", "C89A4A", 185), "04": ("4E3A72", "D0B0F0", 326)}
LIGHTS = {"01": "5AA8FF", "02": "FFC860"}
DOOR_WIDTH, DOOR_HEIGHT = 110, 140


def paint(name, width, height, color, shade_at):
    """shade_at gives a pixel's brightness and its alpha."""
    ink = bytes.fromhex(color)
    def pixel(shade, alpha):
        return bytes([min(255, round(part * shade)) for part in ink] + [round(255 * alpha)])
    rows = [b"".join(pixel(*shade_at(x, y)) for x in range(width)) for y in range(height)]
    write_png(f"{FOLDER}/{name}.png", rows, with_alpha=True)


def wall(x, y, height):
    round_tower = 0.55 + 0.5 * math.sin(math.pi * x / 600)
    if y < 14 or y >= height - 14:
        return round_tower * (0.6 if y in (13, height - 1) else 1.35), 1
    if not 14 <= x < 586:
        return 0, 0
    course = (y - 14) // 26
    along = x + course % 2 * 30
    is_joint = (y - 14) % 26 < 2 or along % 60 < 2
    return round_tower * (0.55 if is_joint else random.Random(course * 99 + along // 60).uniform(0.85, 1.1)), 1


def depth_in_arch(x, y):
    radius = DOOR_WIDTH / 2
    return radius - math.hypot(x + 0.5 - radius, max(radius - y - 0.5, 0))


def arch(inside):
    def shade_at(x, y):
        depth = depth_in_arch(x, y)
        return (0.25 if depth < 7 else inside(x, y)), min(max(depth, 0), 1)
    return shade_at


for style, (stone, metal, height) in STYLES.items():
    paint(f"Frame_{style}", 600, height, stone, lambda x, y: wall(x, y, height))
    paint(f"Door_{style}", DOOR_WIDTH, DOOR_HEIGHT, metal, arch(lambda x, y: 0.9 if x % 18 < 4 or y % 30 < 4 else 0.08))
for state, light in LIGHTS.items():
    paint(f"State_{state}", DOOR_WIDTH, DOOR_HEIGHT, light, arch(lambda x, y: 0.35 + 0.75 * y / DOOR_HEIGHT))
