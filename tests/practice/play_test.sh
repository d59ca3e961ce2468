#!/bin/bash
# play_test.sh BUILD_FOLDER: the two programs, started as ./run starts them, find each other, and the server
# stays for as long as anybody plays.
set -euo pipefail
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
ln -s "$1/client" "$1/practice_server" "$1/patch" "$work"
printf 'patience 300\nwait scene Login\nquit\n' >"$work/steps"
export XDG_DATA_HOME=$work/share SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy CLIENT_DATA=$work/data

Play() {
  tools/play.sh "$work" --steps "$2" >"$work/$1.log" 2>&1 {playing}>&- || { cat "$work/$1.log"; exit 1; }
  grep 'Patch configuration: in review false' "$work/data/log.txt" # as only the patch configuration says
}

exec {playing}>"$work/players.lock"
flock --shared $playing # stands for a third player, who stays longer than both
Play first "$work/steps"
cp "$work/practice.json" "$work/first.json"
Play second - <"$work/steps"
(($(grep -cx ok "$work/second.log") == 3)) # each step was answered
cmp "$work/practice.json" "$work/first.json" # one server for both
exec {playing}>&-
flock --wait 300 "$work/practice.lock" true # the server ends when the last player has left
flock --wait 300 "$work/players.lock" true
