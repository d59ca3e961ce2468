#!/bin/bash
# two_clients_test.sh BUILD_FOLDER FIRST SECOND: two clients, each a program of its own, meet in the town of one
# server, and play these of the walks in two_clients.
set -euo pipefail
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT # rm may fail, as the ending server removes its settings at the same time
ln -s "$1/client" "$1/practice_server" "$1/patch" "$work"
export XDG_DATA_HOME=$work/share SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy
export PRACTICE="--bots=0 --newcomers=0 --free-battle=0" # the call to a free battle would open a window in the middle

Play() {
  CLIENT_DATA=$work/$1 tools/play.sh "$work" --steps "tests/walks/two_clients/$1.steps" >"$work/$1.log" 2>&1 ||
    { tail -n 30 "$work/$1.log"; return 1; }
}

Play "$2" &
first=$!
failed=0
Play "$3" || failed=1
wait $first || failed=1
if grep -h ' error: ' "$work"/*.log; then failed=1; fi # the server's
exit $failed
