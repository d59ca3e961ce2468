#!/bin/bash
# Checks that no directory includes a header of a floor above its own, and that the places (entry, world, stage)
# don't include one another.
set -uo pipefail
status=0

# CheckFloors PARENT FLOOR...: the directories in PARENT, from the lowest floor up. Those of one floor may include one
# another.
CheckFloors() {
  local parent=$1 floor directory above
  shift
  if ! diff <(printf '%s\n' $* | sort) <(find "src/$parent" -mindepth 1 -maxdepth 1 -type d -printf '%f\n' | sort); then
    echo "The floors of src/$parent in $0 aren't its directories."
    status=1
  fi
  while (($# > 1)); do
    floor=$1
    shift
    above="$*"
    for directory in $floor; do
      if grep -rnE "^#include \"$parent(${above// /|})/" "src/$parent$directory"; then status=1; fi
    done
  done
}

CheckFloors '' engine protocol 'tables core' net player ui 'hud combat' gear 'entry world stage' features app
for place in 'entry:world|stage' 'world:entry|stage' 'stage:entry|world'; do
  if grep -rnE "^#include \"(${place#*:})/" "src/${place%:*}"; then status=1; fi
done
CheckFloors features/ adverts gacha 'shop limited_offers mission_pass' costume_shop mounts free_battle castles \
  guild_strength guild_lobby shortcuts chat friends mail popups notices settings dungeons crafting smithy titles \
  'quest tutorial' missions events rankings 'party raid' guild
# The practice server shares only messages, table rows and the engine with the client.
if grep -rnE '^#include "(core|net|player|ui|entry|combat|stage|world|hud|gear|features|app)/' practice; then status=1; fi
((status == 0)) || echo "These files include a header of a higher floor, or of another place."
exit $status
