#!/bin/bash
# Nothing below ui includes what stands above it, and nobody the app. The rooms, from the ground up; tables and
# core lean on one another. The practice server shares messages, frames and table rows.
set -uo pipefail
ui='ui|entry|combat|stage|world|hud|features|app'
status=0
check() { # ROOM ABOVE
  if grep -rnE "^#include \"($2)/" "src/$1"; then status=1; fi
}
check engine "protocol|tables|core|net|player|$ui"
check protocol "tables|core|net|player|$ui"
check tables "net|player|$ui"
check core "net|player|$ui"
check net "player|$ui"
check player "$ui"
check ui "hud|combat|app"
check entry "hud|stage|app"
for room in combat stage world hud features; do check $room app; done
check ../practice "core|net|player|$ui"
exit $status
