#!/bin/bash
# play.sh FOLDER [OPTION...]: runs the client that is built or installed in FOLDER, with the practice server.
# The first client starts the server, with the options in PRACTICE. Clients that start later use the same server.
# The server ends after the last client has ended, even if that crashed or was killed. If the server ends before, it is
# started again.
set -euo pipefail
export HOME=${HOME:-~} # system services run without it
folder=$1
state=$folder # the files that all clients share
if [[ ! -w $folder ]]; then
  state=${XDG_DATA_HOME:-$HOME/.local/share}/varnhold/practice
  mkdir -p "$state"
fi
settings=$state/practice.json
wishes=${PRACTICE:-}

# The server's characters speak the client's language: Korean or English. The player's choice in the settings comes
# before the machine's language. KOREA has the number 0 there.
data=${CLIENT_DATA:-${XDG_DATA_HOME:-$HOME/.local/share}/varnhold}
language=$(grep -oP '"LANGUAGE": "?\K\d+' "$data/store.json" 2>/dev/null) ||
  language=$(tr : '\n' <<<"${LANG:-}:${LANGUAGE:-}" | grep -vE '^(C([.@].*)?)?$' | head -n 1) || true
[[ $language != @(0|ko*) ]] || PRACTICE="--korean ${PRACTICE:-}"
# With --developer, the server also prints warnings.
[[ " ${*:2} " != *" --developer "* ]] || PRACTICE="--developer ${PRACTICE:-}"

# Starts the server, which inherits the lock in `serving` and holds it until it ends.
StartServer() {
  "$folder/practice_server" "$settings" ${PRACTICE:-} "$@" {starting}<&- {alone}>&- 2>&$terminal &
  exec {starting}<&- {serving}>&-
}

ServeWhileAnybodyPlays() {
  trap '' INT HUP PIPE # Ctrl+C and a closed terminal end only one client
  exec {playing}>&- {alone}>"$state/players.lock"
  exec {terminal}>&2 2>/dev/null # or Bash would also report a killed server
  StartServer
  local pause=1 status
  until flock --wait $pause $alone; do # succeeds when the last client has ended
    if kill -0 $! 2>/dev/null; then
      pause=1
      continue
    fi
    exec {starting}<"$state" {serving}>"$state/practice.lock"
    flock $starting
    flock --nonblock $serving || return 0 # a client that has just started has started another server
    wait $! && status=0 || status=$?
    if [[ ! -e $settings ]] && ((status == 1 || status == 2)); then # the server has refused to start
      echo "The practice server has stopped." >&$terminal || true
      return 0
    fi
    rm -f "$settings"
    echo "The practice server has ended. It is started again." >&$terminal || true
    StartServer --again
    pause=$((pause * 2)) # so that a server that always crashes at once is started less and less often
  done
  kill $! 2>/dev/null || true
  wait # a client that starts now waits until this server has ended
  flock --nonblock "$state/practice.lock" rm -f "$settings" || true # fails if another script has started a server
}

exec {playing}>"$state/players.lock"
flock --shared $playing

# Clients start one at a time, so that none uses the settings file that a killed server has left behind.
exec {starting}<"$state"
flock $starting
exec {serving}>"$state/practice.lock"
if flock --nonblock $serving; then
  rm -f "$settings"
  ServeWhileAnybodyPlays &
elif [[ $wishes ]]; then
  echo "Somebody plays already, so the server ignores PRACTICE=\"$wishes\"." >&2
fi
exec {serving}>&- {starting}<&-

trap 'exit 130' INT # Bash may ignore Ctrl+C if the program of that moment has just ended
until [[ -e $settings ]]; do
  if flock --nonblock "$state/practice.lock" true; then
    echo "The practice server has stopped." >&2
    exit 1
  fi
  sleep 0.05
done
# The client doesn't inherit the lock: a browser that it opens would count as another client. It runs beside this
# script, because Bash doesn't handle a signal while it waits for a program in the foreground.
"$folder/client" --settings "$settings" "${@:2}" {playing}>&- <&0 &
client=$!
trap 'kill $client 2>/dev/null' INT TERM HUP
wait $client && result=0 || result=$?
while kill -0 $client 2>/dev/null; do # a signal has ended the first wait
  wait $client && result=0 || result=$?
done
exit $result
