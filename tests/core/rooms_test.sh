#!/bin/bash
# Nothing below ui includes what stands above it. The rooms, from the ground up; tables and core lean on one
# another.
set -uo pipefail
ui='ui|entry|combat|stage|world|hud|features|app'
status=0
check() { # ROOM ABOVE [what still does, as a pattern]
  if grep -rnE "^#include \"($2)/" "src/$1" | grep -vE "${3:-^$}"; then status=1; fi
}
check engine "protocol|tables|core|net|player|$ui"
check protocol "tables|core|net|player|$ui"
check tables "net|player|$ui" '"(player/stats/unit_stat_records|net/network_manager)\.h"'
check core "net|player|$ui"
check net "player|$ui"
check player "$ui"
exit $status
