#!/usr/bin/env python3
"""Makes a simple sound for each clip that has no recording yet: tools/make_sounds.py Impact_Roll BGM_Mine

Needs sox. The name decides what it sounds like, and the same name always gives the same."""
import hashlib
import random
import re
import subprocess
import sys

FOLDER = "bundles/Sound/Impact"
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


def music(name, dice):
    """Four bars of a broken chord over a bass, to be looped."""
    root, beat = dice.randint(-5, 4), dice.choice([0.2, 0.25, 0.3])
    pattern = dice.sample([0, 4, 7, 12, 16, 19], 4) * 2
    parts = []
    for bar, chord in enumerate(dice.choice([[0, -3, 5, 7], [0, 5, -3, 7], [0, 7, 9, 5]])):
        start = bar * 8 * beat
        parts.append(part(8 * beat, f"triangle {hertz(root + chord - 12)}", "vol 0.4", start=start, fade=0.1))
        for i, tone in enumerate(pattern):
            parts.append(part(0.8, f"pluck {hertz(root + chord + tone)}", start=start + i * beat))
    mix(name, parts, "trim", "0", str(32 * beat))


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
    ("^BGM", music),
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
