#!/usr/bin/env python3
"""Paints the character select's diagrams of what each class is good at. Run it from the root of the work tree."""
import math

from png_file import write_png

SIZE = 256
RADIUS = 122
# A colour, and ratings out of 5, clockwise from the top: difficulty, attack, defence, health, intelligence.
CLASSES = ("E8705A", (2, 4, 3.5, 3.5, 2)), ("E8B04A", (2.5, 3, 5, 5, 1.5)), ("6AD07A", (3.5, 4.5, 2, 2.5, 3)), ("A890FF", (4.5, 5, 1.5, 2, 5))


def outline(values):
    angles = (axis * math.tau / 5 for axis in range(5))
    return [(RADIUS * value / 5 * math.sin(angle), -RADIUS * value / 5 * math.cos(angle)) for value, angle in zip(values, angles)]


def depth(corners, x, y):
    """How far the point lies inside an outline that goes around the middle; below 0 outside."""
    side = int(math.atan2(x, -y) % math.tau / math.tau * 5) % 5
    (ax, ay), (bx, by) = corners[side], corners[(side + 1) % 5]
    return ((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / math.hypot(bx - ax, by - ay)


def cover(inside):
    return min(max(inside + 0.5, 0), 1)


def pixel(colour, shape, x, y):
    ground = depth(RINGS[-1], x, y)
    mesh = max(cover(1 - abs(depth(ring, x, y))) for ring in RINGS)
    inside = depth(shape, x, y)
    tint = max(0.5 * cover(inside), cover(2 - abs(inside)))
    below = (dark + (light - dark) * mesh for dark, light in zip((16, 21, 36), (92, 104, 136)))
    return bytes([round(under + (over - under) * tint) for under, over in zip(below, colour)] + [round(255 * cover(ground + 2))])


RINGS = [outline([value] * 5) for value in range(1, 6)]
DIAGRAMS = [(bytes.fromhex(colour), outline(values)) for colour, values in CLASSES]
SPAN = range(-SIZE // 2, SIZE // 2)
ROWS = [b"".join(pixel(*diagram, x + 0.5, y + 0.5) for diagram in DIAGRAMS for x in SPAN) for y in SPAN]
write_png("assets/UI/CharacterSelect/Diagrams.png", ROWS, with_alpha=True)
