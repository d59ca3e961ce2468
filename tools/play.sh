#!/bin/bash
# play.sh BUILD_FOLDER [OPTION...]: plays the client that is built there against the practice server.
# The first player starts the server, with the options in PRACTICE; whoever comes while it runs joins it.
set -euo pipefail
folder=$1
settings=$folder/practice.json

# The server inherits the lock, and holds it for as long as it runs.
exec {lock}>"$folder/practice.lock"
if flock --nonblock $lock; then
  rm -f "$settings"
  "$folder/practice_server" "$settings" ${PRACTICE:-} &
  server=$!
  trap 'rm -f "$settings"; kill $server 2>/dev/null && wait $server || true' EXIT
fi
exec {lock}>&-

until [[ -e $settings ]]; do
  if flock --nonblock "$folder/practice.lock" true; then
    echo "The practice server has ended." >&2
    exit 1
  fi
  sleep 0.05
done
"$folder/client" --settings "$settings" "${@:2}"
