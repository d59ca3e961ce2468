#!/bin/bash
# Checks that no directory includes a header of a floor above its own, and that the places (entry, world, stage)
# don't include one another. The floors are listed from the lowest up.
set -uo pipefail
floors=(engine protocol 'tables core' net player ui 'hud combat' gear 'entry world stage' features app)
status=0
for i in "${!floors[@]}"; do
  above=$(echo "${floors[@]:i+1}")
  for directory in ${floors[i]}; do
    if [[ $above ]] && grep -rnE "^#include \"(${above// /|})/" "src/$directory"; then status=1; fi
  done
done
for place in 'entry:world|stage' 'world:entry|stage' 'stage:entry|world'; do
  if grep -rnE "^#include \"(${place#*:})/" "src/${place%:*}"; then status=1; fi
done
# The practice server shares only messages, table rows and the engine with the client.
if grep -rnE '^#include "(core|net|player|ui|entry|combat|stage|world|hud|gear|features|app)/' practice; then status=1; fi
((status == 0)) || echo "These files include a header of a higher floor, or of another place."
exit $status
