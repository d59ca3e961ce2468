#!/usr/bin/env python3
"""Lists functions, types, constants and aliases that two sources of a directory can't both define.

./run compiles the sources of a directory as one, and fails on them. ./test compiles each source alone.
"""
import collections
import pathlib
import re
import sys

# clang-format indents the inside of functions and classes, so only definitions outside of them begin a line.
TYPE = re.compile(r'^(?:struct|class|enum class|enum) (\w+)[^;]*?\{', re.M)
FUNCTION = re.compile(r'^\w[\w:<>,&* ]*[ &*>](\w+)\(([^;{]*?)\) \{', re.M)
CONSTANT = re.compile(r'^(?:const|constexpr|static) [\w:<>,\s]+\s(\w+)(?:\[\w*\])?(?: = |[{(])([^;]*)', re.M)
ALIAS = re.compile(r'^using (\w+) =\s+([^;]*);', re.M)
NEXT_CONSTANT = re.compile(r', (\w+) = ')  # constexpr int width = 3, height = 4;


def types_of(parameters):
    """Returns 'const Item&, int' for 'const Item& item, int count = 1'."""
    declarations = [parameter.split(' = ')[0].strip() for parameter in parameters.split(',')]
    return ', '.join(re.sub(r'(?<=[ &*>])\w+$', '', declaration).strip() for declaration in declarations)


def code_of(source):
    return re.sub(r'//.*|R"\((?:.|\n)*?\)"', '', source.read_text())  # without comments and raw strings


def helpers_in(text):
    yield from TYPE.findall(text)
    for name, parameters in FUNCTION.findall(text):
        yield f'{name}({types_of(parameters)})'
    for name, others in CONSTANT.findall(text):
        yield from [name, *NEXT_CONSTANT.findall(others)]


# By helper, one source for each meaning. Two sources may share an alias if its right side is the same.
found = collections.defaultdict(dict)
for root in 'src', 'practice':
    for source in pathlib.Path(root).rglob('*.cpp'):
        if source.name == 'main.cpp':
            continue  # ./run compiles it alone, too
        text = code_of(source)
        for helper in helpers_in(text):
            found[f'{source.parent}: {helper}'][source.name] = source.name
        for alias, meaning in ALIAS.findall(text):
            found[f'{source.parent}: {alias}'][' '.join(meaning.split())] = source.name
twins = [f'{helper} is in {" and in ".join(sorted(sources.values()))}' for helper, sources in found.items()
         if len(sources) > 1]
if twins:
    sys.exit('\n'.join(sorted(twins)) + '\n./run compiles a directory as one source. Rename all but one of each.')
