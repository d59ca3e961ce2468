#!/usr/bin/env python3
"""Writes the strength of all bosses in stages, so that each lasts some 35 seconds and stays dangerous.

Run it again whenever heroes have become stronger or weaker, and check the result with fight_curve:
  build/run/tests/fight_curve heroes | tests/curve/boss_rows.py
"""
import csv
import pathlib
import sys

TABLES = pathlib.Path(__file__).resolve().parents[2] / "assets/Data/Table/GameData"
STATUS = TABLES / "Common/MonsterStatus.csv"
MEMORIES = ("Warrior", "Macho", "Archer", "Sorcerer")
KINDS = ("Story", "Ordeal", "DayDungeon", *MEMORIES)
BOSS = "2"
CLASSES = 4
# Monsters do 1.5 times the damage to heroes from 4 levels below, and twice the damage from 6 levels below. So a
# boss is fair to heroes of his stage, and dangerous to those who come too early. Two levels instead of one also
# reach the partners of most heroes.
LEVELS_ABOVE_STAGE = 1
# Bosses that heroes from some levels below would beat too easily. The key is the level of the boss's stage. The boss
# is one more level above the stage, and each of his hits takes this share of a hero's health.
MILD = {24: 0.25, 34: 0.29, 44: 0.19, 54: 0.31}
# Bosses of other stages whose hits take another share than usual. At levels 11, 12 and 30, a Shield Bearer would
# lose too little. At 40, an Archer would lose nearly everything. The main quests ask for 41 when most heroes can
# just win it. At 45 and 55, heroes who have spent everything would win from five levels below.
OTHERS = {11: 0.3, 12: 0.28, 30: 0.265, 40: 0.24, 41: 0.19, 45: 0.27, 55: 0.26}


def read(path):
    with open(path, encoding="utf-8-sig", newline="") as file:
        return list(csv.DictReader(file))


def ordinary_heroes(lines):
    """Returns attack and health by level, averaged over the classes."""
    heroes = {}
    for line in lines:
        label, *cells = line.split("|")
        if not label.startswith("attack, health"):
            continue
        stats = [[float(number) for number in cell.split()[:2]] for cell in cells[:CLASSES]]
        heroes[int(label.split()[-1])] = [sum(column) / CLASSES for column in zip(*stats)]
    return heroes


def bosses():
    """Returns the advised level of each boss's stage, by the row of his status."""
    levels, others = {}, set()
    for stage in read(TABLES / "Kestrix/StageEvent.csv"):
        path = TABLES.parents[2] / (stage["C_MONSTER_TABLE"] + ".csv")
        if stage["C_STAGE_TYPE"] not in KINDS or not path.is_file():
            continue
        for monster in read(path):
            row = monster["STATUS_INDEX"]
            if monster["MONSTER_TYPE"] == BOSS:
                levels[row] = min(int(stage["C_FN_MON_ID"]), levels.get(row, 99))
            else:
                others.add(row)
    return {row: level for row, level in levels.items() if row not in others}


def strength(heroes, level):
    """Returns the columns of the boss's row that depend on the heroes of that level."""
    # A player finds a new weapon some levels sooner or later than the ordinary hero.
    near = [heroes[other] for other in range(level - 2, level + 3) if other in heroes]
    attack, health = (sum(column) / len(near) for column in zip(*near))
    # From level 41 on, players find armour later than the ordinary hero, and most of all from 52 to 58.
    share = 0.25 if level < 41 else 0.19 if 51 < level < 59 else 0.23
    blow = (MILD | OTHERS).get(level, min(0.11 + 0.01 * level, share)) * health
    # From level 26 on, players also have gems, options and enchanted pieces.
    strengthened = 1.15 if level > 25 else 1
    return {
        "level": level + LEVELS_ABOVE_STAGE + (level in MILD),
        "healthPoint": round(attack * (80 + 0.65 * level) * strengthened, -2),
        "minAttackDamage": 5 * round(blow * 0.97 / 5),
        "maxAttackDamage": 5 * round(blow * 1.03 / 5),
        # It takes the same from each hit: the late skills of some classes hit far more often than those of
        # others, and would make these classes quicker.
        # Shield Bearers with higher skill levels stun for longer, and would lose too little.
        "resistRate_stun": 7500 if level >= 40 else 5000,
        "defencePoint": max(2 * level, 10 * round(level**3 / 3200)),
    }


def main():
    heroes = ordinary_heroes(sys.stdin)
    if not heroes:
        sys.exit(__doc__)
    levels = bosses()
    text = STATUS.read_bytes().decode()
    lines = text.splitlines(keepends=True)
    names = lines[0].strip().split(",")
    for number, line in enumerate(lines):
        cells = line.split(",")
        if cells[0] not in levels:
            continue
        for name, value in strength(heroes, levels[cells[0]]).items():
            cells[names.index(name)] = str(int(value))
        lines[number] = ",".join(cells)
    STATUS.write_bytes("".join(lines).encode())
    print(f"{len(levels)} bosses")


if __name__ == "__main__":
    main()
