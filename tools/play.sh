#!/bin/bash
# play.sh FOLDER [OPTION...]: plays the client that is built or installed there against the practice server.
# The first player starts the server, with the options in PRACTICE; whoever comes while it runs joins it.
# It ends when the last of them has gone, however that came about.
set -euo pipefail
folder=$1
state=$folder # what those who play share
if [[ ! -w $folder ]]; then
  state=${XDG_DATA_HOME:-$HOME/.local/share}/varnhold/practice
  mkdir -p "$state"
fi
settings=$state/practice.json

# The server's people speak what a client begins in: English where no language is set, Korean where it is one
# that the game lacks.
language=$(tr : '\n' <<<"${LANG:-}:${LANGUAGE:-}" | grep -vE '^(C([.@].*)?)?$' | head -n 1) || true
[[ ${language:-en} == @(en|es|pt|th|vi|zh)* ]] || PRACTICE="--korean ${PRACTICE:-}"
# It takes the prices of the client's edition.
assets=$folder/assets
[[ -d $assets ]] || assets=assets
grep -q '"servermode": *"KW"' "$assets/NotBundle/GameSettingData.json" && PRACTICE="--kw ${PRACTICE:-}"

ServeWhileAnybodyPlays() {
  trap '' INT HUP # those are meant for one player
  exec {playing}>&- {starting}<&-
  "$folder/practice_server" "$settings" ${PRACTICE:-} &
  exec {serving}>&- {alone}>"$state/players.lock"
  flock $alone # a newcomer now waits until the server is gone, and starts another
  kill $! 2>/dev/null && rm -f "$settings"
  wait
}

exec {playing}>"$state/players.lock"
flock --shared $playing

# One at a time, so that nobody takes the settings that a killed server has left behind.
exec {starting}<"$state"
flock $starting
# The server inherits this lock, and holds it for as long as it runs.
exec {serving}>"$state/practice.lock"
if flock --nonblock $serving; then
  rm -f "$settings"
  ServeWhileAnybodyPlays &
fi
exec {serving}>&- {starting}<&-

until [[ -e $settings ]]; do
  if flock --nonblock "$state/practice.lock" true; then
    echo "The practice server has ended." >&2
    exit 1
  fi
  sleep 0.05
done
# Without the lock, or a browser that the client opens would count as a player.
"$folder/client" --settings "$settings" "${@:2}" {playing}>&-
