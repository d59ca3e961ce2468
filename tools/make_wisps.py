#!/usr/bin/env python3
"""Paints the wisps that drift over auras, a texture that repeats, and the halo that softens the edges of one. Run it from
the root of the work tree."""
import random

from png_file import write_png

SIZE = 128


def smooth(part):
    return part * part * (3 - 2 * part)


def noise(chance, cells):
    """A number from 0 to 1 for each pixel, soft from cell to cell, and the same at opposite edges."""
    grid = [[chance.random() for _ in range(cells)] for _ in range(cells)]

    def at(x, y):
        (column, right), (row, down) = (divmod(place * cells / SIZE, 1) for place in (x, y))
        column, row, right, down = int(column), int(row), smooth(right), smooth(down)
        across = [line[column] * (1 - right) + line[(column + 1) % cells] * right for line in (grid[row], grid[(row + 1) % cells])]
        return across[0] * (1 - down) + across[1] * down

    return at


layers = [(noise(random.Random(cells), cells), share) for cells, share in ((4, 0.5), (8, 0.3), (16, 0.2))]
rows = []
for y in range(SIZE):
    alphas = (sum(layer(x, y) * share for layer, share in layers) for x in range(SIZE))
    rows.append(b"".join(bytes((255, 255, 255, round(255 * min(max(alpha * 2.6 - 0.8, 0), 1)))) for alpha in alphas))
write_png("assets/Texture/Effects/Wisps.png", rows, with_alpha=True)


def halo(x, y):
    """Full in the middle, and nothing at the edges, which are round."""
    across, along = (abs(2 * (place + 0.5) / SIZE - 1) for place in (x, y))
    away = (max(across - 0.3, 0) ** 2 + max(along - 0.4, 0) ** 2) ** 0.5
    return smooth(min(max(1 - away / 0.55, 0), 1))


rows = [b"".join(bytes((255, 255, 255, round(255 * halo(x, y)))) for x in range(SIZE)) for y in range(SIZE)]
write_png("assets/Texture/Effects/Halo.png", rows, with_alpha=True)
