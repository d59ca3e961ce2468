#!/usr/bin/env python3
"""Makes a simple sound for each clip that has no recording yet: tools/make_sounds.py Impact_Roll BGM_Mine

Needs sox. The name decides what it sounds like, and the same name always gives the same."""
import hashlib
import os
import random
import re
import shutil
import subprocess
import sys
import tempfile

FOLDER = "bundles/Sound/Impact"
INSTALLED = "assets/NotBundle/Sound/Impact"  # copies of those that play before the download
SCALE = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21]  # semitones of a pentatonic scale


def hertz(tone):
    return 220 * 2 ** (tone / 12)


def part(length, sound, *effects, start=0.0, attack=0.01, fade=0.8):
    """One of the sounds that play at a time."""
    words = ["synth", length, sound, *effects, "fade", attack, length, (length - attack) * fade, "pad", start]
    return "|sox -R -n -r 22050 -c 1 -p " + " ".join(str(word) for word in words)


def mix(name, parts, *effects, peak=-4):
    together = ["-m"] if len(parts) > 1 else []
    file = f"{FOLDER}/{name}.ogg"
    subprocess.run(["sox", "-R", *together, *parts, "-C", "0", file, *effects, "norm", str(peak)],
                   check=True)
    if os.path.exists(f"{INSTALLED}/{name}.ogg"):
        shutil.copy(file, INSTALLED)


def tune(chords, lead, rhythms, dice):
    """A bar for each chord. Returns the tones as (start, length, degree of the scale)."""
    tones, degree = [], lead
    for bar, chord in enumerate(chords):
        near = [chord + tone + octave for tone in (0, 2, 4) for octave in (0, 7)]
        degree = min(near, key=lambda tone: abs(tone - degree) + dice.random())  # strong beats are in the chord
        rhythm = dice.choice(rhythms) if bar < len(chords) - 1 else rhythms[0]
        for start, end in zip(rhythm, [*rhythm[1:], 8]):
            tones.append((bar * 8 + start, end - start, degree))
            degree = min(max(degree + dice.choice([-2, -1, 1, 1]), 0), 11)
    return tones


def music(scale, beats, progressions, rhythms, lead, accompany):
    """A tune of 16 bars in the form A A B A, to be looped. A bar has eight beats."""
    def make(name, dice):
        root, beat = dice.randint(-4, 3), dice.choice(beats)
        first, second = dice.sample(progressions, 2)
        theme, answer = (tune(chords, 7, rhythms, dice) for chords in (first, second))

        def pitch(degree):
            return hertz(root + 12 * (degree // 7) + scale[degree % 7])

        with tempfile.TemporaryDirectory() as folder:
            sections = []
            for chords, tones in ((first, theme), (second, answer)):
                parts = [part(length * beat + 0.3, f"{lead} {pitch(degree)}", "vol 0.5", start=start * beat, attack=0.02)
                         for start, length, degree in tones]
                for bar, chord in enumerate(chords):
                    parts += accompany(pitch, chord, bar * 8, beat)
                sections.append(f"{folder}/{len(sections)}.sox")
                subprocess.run(["sox", "-R", "-m", *parts, "-b", "32", sections[-1], "norm", "-12"], check=True)
            length, whole = 32 * beat, f"{folder}/whole.sox"
            order = [sections[0], sections[0], sections[1], sections[0]]
            subprocess.run(["sox", "-m", *(f"|sox {section} -p pad {i * length}" for i, section in enumerate(order)),
                            "-b", "32", whole], check=True)
            # The last tones end over the first ones, so that the loop has no gap.
            mix(name, [f"|sox {whole} -p trim 0 {4 * length}", f"|sox {whole} -p trim {4 * length}"],
                "norm", "-1", "gain", "-l", "4")
    return make


def harp(pitch, chord, start, beat):
    """Broken chords."""
    return [part(4 * beat, f"triangle {pitch(chord - 7)}", "vol 0.3", start=start * beat, fade=0.6)] + [
        part(0.9, f"pluck {pitch(chord + tone)}", "vol 0.5", start=(start + i) * beat)
        for i, tone in enumerate([0, 4, 7, 9, 11, 9, 7, 4])]


def strings(pitch, chord, start, beat):
    """Chords on the second and fourth beat of a walking bass."""
    bass = [part(0.5, f"pluck {pitch(chord + tone - 7)}", start=(start + i) * beat) for i, tone in ((0, 0), (4, -3))]
    return bass + [part(0.4, f"pluck {pitch(chord + tone)}", "vol 0.4", start=(start + i) * beat)
                   for i in (2, 6, 7) for tone in (2, 4)]


def drum(start, length=0.25, volume=0.6):
    return part(length, "brownnoise", "band 90 80", f"vol {volume}", start=start, fade=0.9)


def horns(pitch, chord, start, beat):
    """Long fifths over slow drums."""
    return [drum((start + i) * beat, 0.5) for i in (0, 3, 4)] + [
        part(9 * beat, f"sawtooth {pitch(chord + tone - 7)}", "vol 0.25 lowpass 500", start=start * beat, attack=0.2,
             fade=0.3) for tone in (0, 4)]


def chase(pitch, chord, start, beat):
    """A bass on each beat, and fast drums."""
    return [drum((start + i) * beat) for i in (0, 2, 3, 4, 6)] + [
        part(1.5 * beat, f"sawtooth {pitch(chord + tone - 14)}", "vol 0.5 lowpass 700", start=(start + i) * beat)
        for i, tone in enumerate([0, 0, 7, 0, 4, 0, 7, 4])]


MAJOR, MINOR = [0, 2, 4, 5, 7, 9, 11], [0, 2, 3, 5, 7, 8, 10]
BRIGHT = [[0, 5, 3, 4], [0, 4, 5, 3], [3, 4, 2, 5], [0, 3, 0, 4]]  # chords, as degrees of the scale
DARK = [[0, 5, 6, 0], [0, 3, 5, 4], [0, 6, 5, 6], [3, 0, 5, 6]]
CALM = [[0, 4], [0, 3, 4], [0, 4, 6]]  # beats on which a tone begins
LIVELY = [[0, 2, 4], [0, 2, 3, 4, 6], [0, 3, 4, 6]]

town = music(MAJOR, [0.27, 0.3], BRIGHT, CALM, "triangle", harp)
field = music(MAJOR, [0.22, 0.24], BRIGHT, LIVELY, "pluck", strings)
castle = music(MINOR, [0.28, 0.31], DARK, CALM, "triangle", horns)
fight = music(MINOR, [0.17, 0.19], DARK, LIVELY, "triangle", chase)


def melody(steps, beat=0.08, peak=-4):
    """Draws the key, the first tone, the rhythm and the instrument, so that two events don't sound the same."""
    def make(name, dice):
        first, key = dice.randint(2, 5), dice.randint(8, 15)
        tones = [key + SCALE[min(max(first + step, 0), len(SCALE) - 1)] for step in steps]
        instrument = dice.choice(["pluck", "pluck", "triangle", "sine"])
        starts = [0.0]
        for _ in steps[1:]:
            starts.append(starts[-1] + beat * dice.choice([0.7, 1, 1, 1.5]))
        mix(name, [part(0.6, f"{instrument} {hertz(tone)}", start=start) for tone, start in zip(tones, starts)],
            peak=peak if instrument == "pluck" else peak - 5)  # steady tones sound louder
    return make


def noise(low, high, length, color="pinknoise", attack=0.01):
    return lambda name, dice: mix(
        name, [part(length, color, f"band {dice.randint(low, high)} {high - low}", attack=attack)])


def sweep(start, end, length, wave="triangle", peak=-4):
    def make(name, dice):
        shift = dice.uniform(0.85, 1.2)
        mix(name, [part(length, f"{wave} {start * shift}-{end * shift}", fade=0.5)], peak=peak)
    return make


def voice(start, end, length):
    def make(name, dice):
        shift = dice.uniform(0.8, 1.25)
        throat = f"tremolo 28 40 band {750 * shift} 500"
        mix(name, [part(length, f"sawtooth {start * shift}-{end * shift}", throat, attack=0.03, fade=0.6)])
    return make


# The first pattern that matches a sound's name decides how it is made.
KINDS = [
    ("MissionFail", melody([4, 2, 1, 0], 0.22)),
    ("BGM_Impact", melody([0, 1, 2, 4, 2, 4], 0.16)),
    ("BGM_(Fight|Boss|PVP|Single|Stage|Common_GamePlay)", fight),
    ("BGM_(Castle|.*Mine|.*Hell)", castle),
    ("BGM_(MMOField|Tutorial)", field),
    ("^BGM", town),
    ("Voice_Mon_(Large|Big).*Die", voice(110, 50, 0.9)),
    ("Voice_Mon_(Large|Big)", voice(70, 120, 0.6)),
    ("Voice.*Die|_die_", voice(260, 110, 0.6)),
    ("Voice.*Casting", voice(180, 320, 0.4)),
    ("Voice", voice(320, 210, 0.25)),
    ("[Ss]tep_", noise(200, 900, 0.09, "brownnoise")),
    ("TAB_Press1", sweep(760, 520, 0.11, "sine", peak=-15)),  # a window closes; quieter, as its button sounds too
    ("TAB_Press2", sweep(520, 760, 0.11, "sine", peak=-15)),  # a window opens
    ("BTN_Press", sweep(900, 1300, 0.06, peak=-8)),
    ("Press|Tick|Slide|CardTurn", sweep(900, 1300, 0.06)),
    ("Swing|Roll|Fly|Throw", noise(900, 2200, 0.22, attack=0.08)),
    ("Stomp|Boom|Blast|Bomb|Boss_|Break|Destroy|Crush|SpearDrop", noise(60, 260, 0.7, "brownnoise")),
    ("Beshot|hit|ATK|Guard|Barricade", noise(150, 700, 0.2, "brownnoise")),
    ("[Bb]ow|Arrow|SupportingFire|catapult", noise(1500, 3500, 0.15)),
    ("Fail|Off|Demotion|Hide|Disappear", melody([2, 0, -2], 0.12)),
    ("Door|Dorr", noise(120, 400, 0.9, "brownnoise", attack=0.2)),
    ("Attack_Charge|Gauge_Charge|Doing|SlowTurn", sweep(200, 700, 0.9, peak=-10)),
    ("Electric|Stun", sweep(90, 140, 0.4, "square", peak=-13)),  # these repeat, and mustn't cover the blows
    ("Poison|Bleed|Slow", sweep(300, 120, 0.4, peak=-10)),
    ("Character_LVUP|StageEvent_LevelUp", melody([0, 2, 4, 2, 4, 6], 0.11)),
    ("Item_Sell", melody([4, 4, 6], 0.04)),
    ("Heal", melody([0, 1, 2], 0.14, peak=-10)),
    ("Soul_(ComeOut|Get)", melody([3], peak=-10)),
    ("Freeze|Gold|Gem|Card|Star", melody([3, 4], 0.05)),
    ("Clear|Complete|Success|L[Vv]|Reward|Promotion|Sgrade|Awaken|Full", melody([0, 1, 2, 4], 0.09)),
    ("", melody([0, 2], 0.07)),
]

for clip in sys.argv[1:]:
    seed = int(hashlib.sha1(clip.encode()).hexdigest()[:8], 16)
    next(make for pattern, make in KINDS if re.search(pattern, clip))(clip, random.Random(seed))
