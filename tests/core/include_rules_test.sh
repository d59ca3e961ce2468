#!/bin/bash
# Checks that no directory includes a header of a floor above its own. Floors stand in order, from the lowest.
# upward_includes.txt lists the exceptions that are left. Remove a line when you have removed the include.
set -uo pipefail
floors=(engine protocol 'tables core' net player ui 'hud combat' 'entry world stage features' app)
found=$(for i in "${!floors[@]}"; do
  above=$(echo "${floors[@]:i+1}")
  for directory in ${floors[i]}; do
    [[ $above ]] && grep -roE "^#include \"(${above// /|})/[^\"]+" "src/$directory"
  done
done | sed 's/#include "//' | LC_ALL=C sort)
status=0
if new=$(comm -23 <(echo "$found") tests/core/upward_includes.txt | grep .); then
  echo "These files include a header of a higher floor:"; echo "$new"; status=1
fi
if gone=$(comm -13 <(echo "$found") tests/core/upward_includes.txt | grep .); then
  echo "These exceptions are gone. Remove them from tests/core/upward_includes.txt:"; echo "$gone"; status=1
fi
# The practice server shares only messages, table rows and the engine with the client.
if grep -rnE '^#include "(core|net|player|ui|entry|combat|stage|world|hud|features|app)/' practice; then status=1; fi
exit $status
