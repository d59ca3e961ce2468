#!/bin/bash
# play_test.sh BUILD_FOLDER: the two programs, started as ./run starts them, find each other.
set -euo pipefail
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT
ln -s "$1/client" "$1/practice_server" "$work"
printf 'wait scene Login\nquit\n' >"$work/steps"

SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy CLIENT_DATA=$work/data \
  tools/play.sh "$work" --steps "$work/steps" 2>&1 | tee "$work/log"
grep -q 'inReivew:False' "$work/log" # as only the patch configuration says
flock --nonblock "$work/practice.lock" true # the server has gone with its player
