#!/usr/bin/env python3
"""Writes the power that the boards of raids advise: that of the weakest class at the lowest level from which
most classes win on AUTO.

Run it again whenever heroes or bosses have become stronger or weaker:
  build/run/tests/visits boards | tests/curve/raid_rows.py
"""
import pathlib
import sys

BOARDS = (pathlib.Path(__file__).resolve().parents[2]
          / "assets/Data/Table/GameData/Kestrix/MMO_BossRaid_Localize.csv")
MOST = 3  # of the four classes


def advised_powers(lines):
    """Returns the power by raid. A raid that is only won now and then gets that of the highest level."""
    powers, isWon = {}, {}
    for line in lines:
        words = line.split()
        if words[:1] != ["raid"]:
            continue
        raid, power, won = words[1], int(words[5]), int(words[7])
        if won < MOST or not isWon.get(raid):
            powers[raid] = -(-power // 100) * 100
        isWon[raid] = won >= MOST
    return powers


def main():
    powers = advised_powers(sys.stdin)
    if not powers:
        sys.exit(__doc__)
    lines = BOARDS.read_bytes().decode().splitlines(keepends=True)
    column = lines[0].strip().split(",").index("DUNGEON_FNT")
    for number, line in enumerate(lines):
        cells = line.split(",")
        if cells[0] in powers:
            cells[column] = str(powers[cells[0]])
            lines[number] = ",".join(cells)
    BOARDS.write_bytes("".join(lines).encode())
    print(powers)


if __name__ == "__main__":
    main()
