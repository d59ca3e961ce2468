#!/usr/bin/env python3
"""Paints the island of the stage map, once for each difficulty, and the ground of each theme that lies over it.
Run it from the root of the work tree."""
import functools
import math
import random

from png_file import write_png

FOLDER = "assets/UI/StageMap"
WIDTH, HEIGHT = 900, 600
FINE = 2  # the picture is painted larger by this factor, then reduced, for soft edges
SITES = (170, 390), (440, 230), (720, 330)  # the places of the stages in the layout
ROAD = (60, 470), *SITES
RIVER = (585, 95), (565, 180), (590, 270), (555, 360), (500, 420), (520, 500), (490, 600)

INKS = dict(deep="24506E", sea="2E6A88", shallow="4A94A6", foam="A9D8D6", cliff="8A6F48", sand="DCC68E", grass="86AE58",
            meadow="98BC62", moor="7AA052", verge="A89058", road="D6BC84", shade="5E8444", trunk="5A4028", leaf="2F6B3C",
            lit_leaf="4C8F48", rock="6E6A74", lit_rock="A39C9A", snow="F2F2EE", roof="B5483A", wall="EADFC4", ember="F28A2E", lava="F8D050")
WATER = "deep", "sea", "shallow", "foam"
# For each theme the colours that replace those of the plain ground, and what replaces its trees, mountains, houses
# and river.
THEMES = (
    (dict(grass="6E9C48", meadow="86AE58", moor="5C8A40"), "tree", "tree", "house", "foam", "shallow"),
    (dict(grass="6F8A62", meadow="7E9670", moor="587A68", sand="A8A27C", verge="77805C", road="A39A70", leaf="3A5C48",
          lit_leaf="55785A", shade="4E6A54", wall="B8B08C", roof="6A5A44",
          rock="4E8C90", lit_rock="A4C4AC"), "reeds", "pond", "house", "foam", "shallow"),
    (dict(grass="C07A48", meadow="D29458", moor="A8603C", sand="E0B070", verge="9A5A38", road="E8C088", rock="7A3C2C",
          lit_rock="B4603C", snow="D98A50", shade="8E5434", leaf="8A7A3A", lit_leaf="A8964A", wall="D8A070",
          roof="8A4030"), "cactus", "mountain", "house", "ember", "lava"),
    (dict(grass="6A6E72", meadow="7A7E80", moor="585C66", sand="9A968C", verge="55565E", road="A09C98", rock="484A56",
          lit_rock="74788A", snow="B8BCC8", shade="4A4C54", wall="8E90A0", roof="4A4460"), "tombstone", "mountain", "house",
     "foam", "shallow"),
)
# A colour by which the others are multiplied, and how much of their own hue they keep.
LIGHTS = ("FFFFFF", 1), ("F4B48C", 0.7), ("8088D0", 0.5), ("E85840", 0.15)

canvas = [bytearray(WIDTH * FINE) for _ in range(HEIGHT * FINE)]
chance = random.Random(7)


def fill(points, ink):
    points = [(x * FINE, y * FINE) for x, y in points]
    edges = list(zip(points, points[1:] + points[:1]))
    heights = [y for _, y in points]
    for y in range(max(0, int(min(heights))), min(len(canvas), int(max(heights)) + 1)):
        cuts = sorted(min(max(round(ax + (y - ay) * (bx - ax) / (by - ay)), 0), WIDTH * FINE)
                      for (ax, ay), (bx, by) in edges if (ay <= y) != (by <= y))
        for left, right in zip(cuts[::2], cuts[1::2]):
            canvas[y][left:right] = bytes([list(INKS).index(ink)]) * (right - left)


def blob(x, y, wide, high, ink, rough=0, seed=0):
    steps = 240 if rough else 20
    turns = [step * math.tau / steps for step in range(steps)]
    reach = [1 + rough * sum(math.sin(n * turn + seed + n * n) / n**0.8 for n in (3, 4, 7, 11, 18, 29)) for turn in turns]
    fill([(x + wide * r * math.cos(turn), y + high * r * math.sin(turn)) for turn, r in zip(turns, reach)], ink)


def course(points, sway):
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        for step in range(80):
            part = step / 80
            aside = sway * math.sin(part * math.tau)
            yield ax + (bx - ax) * part + aside, ay + (by - ay) * part + aside


def stroke(line, width, ink):
    for x, y in line:
        blob(x, y, width, width, ink)


def tree(x, y):
    size = chance.uniform(8, 12)
    blob(x + 3, y, size, size / 3, "shade")
    fill([(x - 1.5, y), (x - 1.5, y - 6), (x + 1.5, y - 6), (x + 1.5, y)], "trunk")
    for level in range(3):
        foot, half = y - 4 - level * size * 0.55, size * (1 - level * 0.24)
        fill([(x - half, foot), (x, foot - size * 1.1), (x + half, foot)], "leaf")
        fill([(x - half, foot), (x, foot - size * 1.1), (x - 1, foot)], "lit_leaf")


def mountain(x, y):
    half = chance.uniform(28, 46)
    top = y - half * 1.25
    fill([(x - half, y), (x, top), (x + half, y), (x + half * 0.2, y + 6)], "rock")
    fill([(x - half, y), (x, top), (x - 3, y - half * 0.6), (x + half * 0.2, y + 6)], "lit_rock")
    cap = half * 0.3
    fill([(x, top), (x + cap, top + cap * 1.25), (x + 3, top + cap), (x - 2, top + cap * 1.5), (x - cap, top + cap * 1.25)], "snow")


def house(x, y):
    fill([(x - 9, y), (x - 9, y - 10), (x + 9, y - 10), (x + 9, y)], "wall")
    fill([(x - 2, y), (x - 2, y - 6), (x + 2, y - 6), (x + 2, y)], "trunk")
    fill([(x - 12, y - 9), (x - 6, y - 19), (x + 6, y - 19), (x + 12, y - 9)], "roof")


def reeds(x, y):
    blob(x, y, 7, 3, "shade")
    for lean in (-4, -1, 2, 5):
        fill([(x + lean - 1, y), (x + lean * 1.6, y - chance.uniform(12, 19)), (x + lean + 1, y)], "lit_leaf" if lean < 0 else "leaf")


def pond(x, y):
    size = chance.uniform(16, 30)
    blob(x, y, size, size * 0.45, "lit_rock")
    blob(x, y + 1, size - 3, size * 0.45 - 2, "rock")


def cactus(x, y):
    blob(x + 2, y, 6, 2, "shade")
    for aside, foot, top in (0, 0, 17), (-5, 6, 13), (5, 8, 15):
        fill([(x + aside - 1.8, y - foot), (x + aside - 1.8, y - top), (x + aside + 1.8, y - top), (x + aside + 1.8, y - foot)], "leaf")


def tombstone(x, y):
    blob(x + 2, y, 8, 3, "shade")
    fill([(x - 5, y), (x - 5, y - 11), (x - 2, y - 15), (x + 2, y - 15), (x + 5, y - 11), (x + 5, y)], "lit_rock")
    fill([(x - 1, y - 4), (x - 1, y - 12), (x + 1, y - 12), (x + 1, y - 4)], "rock")


def is_land(x, y):
    return 0 <= x < WIDTH and 0 <= y < HEIGHT and list(INKS)[canvas[int(y * FINE)][int(x * FINE)]] in ("grass", "meadow", "moor")


def scatter(draw, x, y, wide, high, count, room):
    for _ in range(count):
        at = chance.gauss(x, wide), chance.gauss(y, high)
        if all(is_land(at[0] + dx, at[1] + dy) for dx in (-room, 0, room) for dy in (0, -room)):
            if all(math.dist(at, (sx, sy + 15)) > 78 for sx, sy in SITES):
                yield at[1], at[0], draw


def paint(small=tree, large=mountain, home=house, bank="foam", water="shallow"):
    for margin, drop, ink in (70, 0, "sea"), (34, 2, "shallow"), (16, 6, "foam"), (11, 7, "cliff"), (11, 0, "sand"), (0, -1, "grass"):
        blob(450, 312 + drop, 405 + margin, 222 + margin, ink, 0.085, 2)
    for seed, (x, y, ink) in enumerate([(250, 250, "moor"), (400, 410, "meadow"), (690, 240, "moor"), (650, 430, "meadow")]):
        blob(x, y, 105, 52, ink, 0.16, seed)
    river, road = list(course(RIVER[:-1], 5)), list(course(ROAD, 7))[28:]
    river += [at for at in course(RIVER[-2:], 5) if is_land(at[0], at[1] - 22)]
    stroke(river[40:], 9, bank)
    stroke(river[40:], 7, water)
    stroke(road, 8, "verge")
    stroke(road, 6, "road")
    for x, y in SITES:
        blob(x, y + 26, 70, 36, "verge")
        blob(x, y + 24, 67, 33, "road")
    things = [*scatter(small, 230, 240, 62, 36, 110, 9), *scatter(small, 360, 440, 60, 32, 70, 9),
              *scatter(small, 450, 310, 260, 130, 70, 9), *scatter(small, 680, 460, 55, 22, 36, 9),
              *scatter(large, 660, 185, 75, 26, 26, 14), *scatter(large, 370, 150, 40, 8, 5, 12),
              *scatter(home, 115, 300, 22, 22, 7, 10), *scatter(home, 480, 350, 22, 16, 4, 10)]
    for y, x, draw in sorted(things, key=lambda thing: thing[0]):
        draw(x, y)


def lit(ink, light, hue):
    own = bytes.fromhex(ink)
    grey = sum(own) / 3
    return [(grey + (value - grey) * hue) * share / 255 for value, share in zip(own, bytes.fromhex(light))]


def save(path, light, hue):
    colours = [lit(ink, light, hue) for ink in INKS.values()]
    mix = functools.cache(lambda *inks: bytes(round(sum(colours[ink][n] for ink in inks) / 4) for n in range(3)))
    write_png(path, [b"".join(map(mix, upper[::2], upper[1::2], lower[::2], lower[1::2]))
                     for upper, lower in zip(canvas[::2], canvas[1::2])])


def save_ground(path, changes):
    """The land alone: the sea is that of the difficulty."""
    colours = [bytes.fromhex(changes.get(ink, colour)) for ink, colour in INKS.items()]
    dry = [ink not in WATER for ink in INKS]

    @functools.cache
    def mix(*inks):
        seen = [ink for ink in inks if dry[ink]]
        share = len(seen) or 1
        return bytes([round(sum(colours[ink][n] for ink in seen) / share) for n in range(3)] + [round(255 * len(seen) / 4)])

    write_png(path, [b"".join(map(mix, upper[::2], upper[1::2], lower[::2], lower[1::2]))
                     for upper, lower in zip(canvas[::2], canvas[1::2])], with_alpha=True)


def save_trail(path):
    """Seven dots in a row."""
    dot = lambda x, y: bytes((255, 255, 255, round(255 * min(max(9.5 - math.dist((x % 36, y), (17.5, 11.5)), 0), 1))))
    write_png(path, [b"".join(dot(x, y) for x in range(36 * 7)) for y in range(24)], with_alpha=True)


paint()
for number, (light, hue) in enumerate(LIGHTS, 1):
    save(f"{FOLDER}/Land_{number}.png", light, hue)
for number, (changes, small, large, home, bank, water) in enumerate(THEMES, 1):
    chance.seed(7)
    paint(globals()[small], globals()[large], globals()[home], bank, water)
    save_ground(f"{FOLDER}/Ground_{number}.png", changes)
save_trail(f"{FOLDER}/Trail.png")
