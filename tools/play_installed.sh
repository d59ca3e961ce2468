#!/bin/bash
# Plays the game against a practice server on this machine. All arguments go to the client.
here=$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")
exec "$here/play.sh" "$here" "$@"
