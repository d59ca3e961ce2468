#!/bin/bash
# Runs the game with a practice server on this machine, and passes all arguments to the client.
here=$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")
exec "$here/play.sh" "$here" "$@"
