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


def part(length, sound, *effects, start=0.0, attack=0.01, fade=0.8, skip=0.0):
    """One of the sounds that play at a time. `skip` cuts off the first seconds of noise, which always begins alike."""
    words = ["synth", length + skip, sound, "trim", skip, *effects]
    words += ["fade", "t", attack, length, (length - attack) * fade, "pad", start]
    return "|sox -R -n -r 22050 -c 1 -p " + " ".join(str(word) for word in words)


def mix(name, parts, *effects, peak=-4):
    together = ["-m"] if len(parts) > 1 else []
    file = f"{FOLDER}/{name}.ogg"
    subprocess.run(["sox", "-R", *together, *parts, "-C", "1", file, *effects, "norm", str(peak)],
                   check=True)
    if os.path.exists(f"{INSTALLED}/{name}.ogg"):
        shutil.copy(file, INSTALLED)


def tune(chords, rhythms, dice):
    """A bar for each chord. Returns the tones as (start, length, degree of the scale)."""
    tones, degree = [], dice.choice([4, 7, 9])
    for bar, chord in enumerate(chords):
        near = [chord + tone + octave for tone in (0, 2, 4) for octave in (0, 7)]
        rhythm = dice.choice(rhythms) if bar < len(chords) - 1 else rhythms[0]
        for start, end in zip(rhythm, [*rhythm[1:], 8]):
            if start % 4 == 0:  # strong beats are in the chord
                degree = min(near, key=lambda tone: abs(tone - degree) + dice.random())
            tones.append((bar * 8 + start, end - start, degree))
            degree = min(max(degree + dice.choice([-2, -1, 1, 1]), 0), 11)
    return tones


def music(scale, beats, progressions, rhythms, leads, accompany, figures):
    """A tune of 32 bars in the form A B A C B A C B, to be looped. `beats` are lengths in hundredths of a second."""
    def make(name, dice):
        root, beat, lead = dice.randint(-4, 3), dice.choice(beats) / 100, dice.choice(leads)

        def pitch(degree):
            return hertz(root + 12 * (degree // 7) + scale[degree % 7])

        with tempfile.TemporaryDirectory() as folder:
            for line, chords, figure in zip("ABC", dice.sample(progressions, 3), dice.sample(figures, 3)):
                parts = [part(duration * beat + 0.3, f"{lead} {pitch(degree)}", "vol 0.5", start=start * beat,
                              attack=0.02) for start, duration, degree in tune(chords, rhythms, dice)]
                for bar, chord in enumerate(chords):
                    parts += accompany(pitch, chord, figure, bar * 8, beat)
                subprocess.run(["sox", "-R", "-m", *parts, "-b", "32", f"{folder}/{line}.sox", "norm", "-12"],
                               check=True)
            order, whole = "ABACBACB", f"{folder}/whole.sox"
            lines = [f"|sox {folder}/{line}.sox -p pad {i * 32 * beat}" for i, line in enumerate(order)]
            subprocess.run(["sox", "-m", *lines, "-b", "32", whole], check=True)
            # The last tones end over the first ones, so that the loop has no gap.
            end = len(order) * 32 * beat
            mix(name, [f"|sox {whole} -p trim 0 {end}", f"|sox {whole} -p trim {end}"], "norm", "-1", "gain", "-l", "4",
                peak=-4 if lead == "pluck" else -6)  # steady tones sound louder
    return make


def harp(pitch, chord, figure, start, beat):
    """Broken chords."""
    return [part(4 * beat, f"triangle {pitch(chord - 7)}", "vol 0.3", start=start * beat, fade=0.6)] + [
        part(0.9, f"pluck {pitch(chord + tone)}", "vol 0.5", start=(start + i) * beat) for i, tone in enumerate(figure)]


def strings(pitch, chord, figure, start, beat):
    """Chords between the tones of a walking bass."""
    bass = [part(0.5, f"pluck {pitch(chord + tone - 7)}", start=(start + i) * beat) for i, tone in ((0, 0), (4, -3))]
    return bass + [part(0.4, f"pluck {pitch(chord + tone)}", "vol 0.4", start=(start + i) * beat)
                   for i in figure for tone in (2, 4)]


def drum(start, length=0.25, volume=1.8):
    return part(length, "brownnoise", "highpass 70 highpass 70 band 150 150", f"vol {volume}", start=start, fade=0.9)


def horns(pitch, chord, figure, start, beat):
    """Long fifths over slow drums."""
    return [drum((start + i) * beat, 0.5) for i in figure] + [
        part(9 * beat, f"sawtooth {pitch(chord + tone - 7)}", "vol 0.25 lowpass 500", start=start * beat, attack=0.2,
             fade=0.3) for tone in (0, 4)]


def chase(pitch, chord, figure, start, beat):
    """A bass on each beat, and fast drums."""
    return [drum((start + i) * beat) for i in (0, 2, 3, 4, 6)] + [
        part(1.5 * beat, f"sawtooth {pitch(chord + tone - 14)}", "vol 0.5 lowpass 700", start=(start + i) * beat)
        for i, tone in enumerate(figure)]


MAJOR, MINOR = [0, 2, 4, 5, 7, 9, 11], [0, 2, 3, 5, 7, 8, 10]
BRIGHT = [[0, 5, 3, 4], [0, 4, 5, 3], [3, 4, 2, 5], [0, 3, 0, 4]]  # chords, as degrees of the scale
DARK = [[0, 5, 6, 0], [0, 3, 5, 4], [0, 6, 5, 6], [3, 0, 5, 6]]
CALM = [[0, 4], [0, 3, 4], [0, 4, 6]]  # beats on which a tone begins
LIVELY = [[0, 2, 4], [0, 2, 3, 4, 6], [0, 3, 4, 6]]

# For each line of a tune another figure: the tones of harp and bass, or the beats of strings and drums.
HARP = [[0, 4, 7, 9, 11, 9, 7, 4], [0, 4, 7, 4, 9, 7, 4, 7], [0, 7, 4, 9, 7, 11, 9, 7], [0, 4, 9, 7, 4, 9, 7, 4]]
STRINGS = [[2, 6, 7], [2, 3, 6], [1, 3, 5, 7], [2, 5, 6]]
DRUMS = [[0, 3, 4], [0, 4, 6], [0, 4, 7], [0, 3, 6]]
BASS = [[0, 0, 7, 0, 4, 0, 7, 4], [0, 0, 4, 0, 7, 7, 4, 0], [0, 7, 0, 7, 4, 7, 0, 4], [0, 0, 0, 4, 7, 0, 4, 7]]

town = music(MAJOR, range(25, 32), BRIGHT, CALM, ["triangle", "sine", "pluck"], harp, HARP)
field = music(MAJOR, range(20, 25), BRIGHT, LIVELY, ["pluck", "triangle"], strings, STRINGS)
castle = music(MINOR, range(27, 34), DARK, CALM, ["triangle", "sine"], horns, DRUMS)
fight = music(MINOR, range(16, 21), DARK, LIVELY, ["triangle", "sine"], chase, BASS)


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


def noise(low, high, length, color="pinknoise", attack=0.01, peak=-4):
    def make(name, dice):
        # The lowest rumble would leave no room for what small speakers can play.
        sound = f"highpass {low} highpass {low} band {dice.randint(low, high)} {high - low}"
        mix(name, [part(length, color, sound, attack=attack, skip=dice.uniform(0, 100))], peak=peak)
    return make


def sweep(start, end, length, wave="triangle", peak=-4):
    def make(name, dice):
        shift = dice.uniform(0.85, 1.2)
        mix(name, [part(length, f"{wave} {start * shift}-{end * shift}", fade=0.5)], peak=peak)
    return make


def beep(hertz, length):
    return lambda name, dice: mix(name, [part(length, f"sine {hertz}", fade=0.5)], peak=-10)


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
    ("Voice_PVE_Count_Start", beep(1320, 0.5)),
    ("Voice_PVE_Count", beep(880, 0.2)),
    ("Voice_Macho", voice(150, 95, 0.3)),
    ("Voice_Warrior", voice(210, 140, 0.25)),
    ("Voice", voice(320, 210, 0.25)),
    ("Step_Horse", noise(500, 1000, 0.07, "brownnoise", peak=-10)),
    ("step_(stone|town)", noise(400, 1500, 0.07, "brownnoise", peak=-10)),
    ("[Ss]tep_", noise(200, 900, 0.09, "brownnoise", peak=-10)),
    ("TAB_Press1", sweep(760, 520, 0.11, "sine", peak=-15)),  # a window closes; quieter, as its button sounds too
    ("TAB_Press2", sweep(520, 760, 0.11, "sine", peak=-15)),  # a window opens
    ("BTN_Press|Tick", sweep(900, 1300, 0.06, peak=-8)),
    ("Slide|CardTurn", sweep(900, 1300, 0.06)),
    ("Swing|Roll|Fly|Throw|Switch_Hide", noise(900, 2200, 0.22, attack=0.08)),
    ("Freeze_Break", noise(2000, 4500, 0.5)),
    ("(Stone|stone|Barricade)_(Break|HalfDestroy|Destroy|Die)", noise(300, 1200, 0.6, "brownnoise")),
    ("Stomp|Boom|Blast|Bomb|Boss_|Break|Destroy|Crush|SpearDrop", noise(90, 600, 0.7, "brownnoise")),
    ("Guard", noise(700, 1800, 0.25)),
    ("Beshot|hit|ATK|Barricade", noise(150, 700, 0.2, "brownnoise")),
    ("[Bb]ow|Arrow|SupportingFire|catapult", noise(1500, 3500, 0.15)),
    ("Door_Soul", noise(400, 1200, 1.2, attack=0.5, peak=-9)),
    ("Door_Prison", noise(1500, 3500, 0.8, attack=0.1, peak=-9)),
    ("Fail|Off|Demotion|Hide|Disappear", melody([2, 0, -2], 0.12)),
    ("Door|Dorr", noise(120, 400, 0.9, "brownnoise", attack=0.2, peak=-9)),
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
