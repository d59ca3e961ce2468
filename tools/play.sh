#!/bin/bash
# play.sh BUILD_FOLDER [OPTION...]: plays the client that is built there against the practice server.
# The first player starts the server, with the options in PRACTICE; whoever comes while it runs joins it.
# It ends when the last of them has gone, however that came about.
set -euo pipefail
folder=$1
settings=$folder/practice.json

ServeWhileAnybodyPlays() {
  trap '' INT HUP # those are meant for one player
  exec {playing}>&- {starting}<&-
  "$folder/practice_server" "$settings" ${PRACTICE:-} &
  exec {serving}>&- {alone}>"$folder/players.lock"
  flock $alone # a newcomer now waits until the server is gone, and starts another
  kill $! 2>/dev/null && rm -f "$settings"
  wait
}

exec {playing}>"$folder/players.lock"
flock --shared $playing

# One at a time, so that nobody takes the settings that a killed server has left behind.
exec {starting}<"$folder"
flock $starting
# The server inherits this lock, and holds it for as long as it runs.
exec {serving}>"$folder/practice.lock"
if flock --nonblock $serving; then
  rm -f "$settings"
  ServeWhileAnybodyPlays &
fi
exec {serving}>&- {starting}<&-

until [[ -e $settings ]]; do
  if flock --nonblock "$folder/practice.lock" true; then
    echo "The practice server has ended." >&2
    exit 1
  fi
  sleep 0.05
done
# Without the lock, or a browser that the client opens would count as a player.
"$folder/client" --settings "$settings" "${@:2}" {playing}>&-
