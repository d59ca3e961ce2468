#!/usr/bin/env python3
"""tools/add_texts.py FILE.json: adds texts to the tables of both languages, or replaces them.

{"IDS_Well": ["Well", "우물"], "IDS_Well_Wish": ["Make a wish", "소원 빌기"]}
"""
import json
import sys

TABLE = 'assets/Data/Table/GameData/Common/Localize_{}.csv'


def key_of(line):
    return line.split(',')[0]


def add(path, texts):
    with open(path, encoding='utf-8') as table:
        header, *lines = table.read().splitlines()
    for key, text in texts.items():
        line = f'{key},{text.replace(",", "^")}'  # a cell ends at a comma
        at = next((i for i, old in enumerate(lines) if key_of(old) == key), None)
        if at is not None:
            lines[at] = line + lines[at][len(','.join(lines[at].split(',')[:2])):]  # the columns behind the text stay
            continue
        at = len(lines)
        while at > 0 and key_of(lines[at - 1]) > key:
            at -= 1
        lines.insert(at, line)
    with open(path, 'w', encoding='utf-8') as table:
        table.write('\n'.join([header, *lines]) + '\n')


with open(sys.argv[1], encoding='utf-8') as file:
    new = json.load(file)
add(TABLE.format('ch'), {key: texts[0] for key, texts in new.items()})
add(TABLE.format('kr'), {key: texts[1] for key, texts in new.items()})
