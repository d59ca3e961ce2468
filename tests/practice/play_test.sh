#!/bin/bash
# play_test.sh BUILD_FOLDER: the two programs, started as ./run starts them, find each other, and the server
# stays for as long as anybody plays. If it is killed, it is started again, and the player goes on.
set -euo pipefail
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
ln -s "$1/client" "$1/patch" "$work"
cat >"$work/practice_server" <<END
#!/bin/bash
echo \$\$ >>"$work/servers"
exec "$1/practice_server" "\$@"
END
chmod +x "$work/practice_server"
printf 'patience 300\nwait scene Login\nquit\n' >"$work/steps"
export XDG_DATA_HOME=$work/share SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy CLIENT_DATA=$work/data

Play() {
  tools/play.sh "$work" --steps "$2" >"$work/$1.log" 2>&1 {playing}>&- || { cat "$work/$1.log"; exit 1; }
  grep 'Patch configuration: in review false' "$work/data/log.txt" # as only the patch configuration says
}

# Waits until the command succeeds.
Until() {
  local end=$((SECONDS + 300))
  until "$@"; do
    ((SECONDS < end)) || { echo "In vain: $*" >&2; return 1; }
    sleep 0.1
  done
}
HasStarted() { (($(wc -l <"$work/servers") == $1)) && [[ -e $work/practice.json ]]; }
HasPlayed() { [[ $(grep -cx ok "$work/killed.log" 2>/dev/null) == "$1" ]]; } # the number of steps

ServerEnds() {
  flock --wait 300 "$work/practice.lock" true
  flock --wait 300 "$work/players.lock" true
}

exec {playing}>"$work/players.lock"
flock --shared $playing # stands for a third player, who stays longer than both
if PRACTICE=--nonsense tools/play.sh "$work" {playing}>&-; then exit 1; fi
sleep 3
(($(wc -l <"$work/servers") == 1)) # a server that refuses to start isn't started again
Play first "$work/steps"
cp "$work/practice.json" "$work/first.json"
Play second - <"$work/steps"
(($(grep -cx ok "$work/second.log") == 3)) # each step was answered
cmp "$work/practice.json" "$work/first.json" # one server for both
# A server of another checkout doesn't take the save file away from this one.
timeout 60 "$1/practice_server" "$work/other.json" --fresh || true
[[ $(ls "$XDG_DATA_HOME/varnhold/practice") != *old* ]]
exec {playing}>&-
ServerEnds # when the last player has left

# The server is killed while a new hero stands in the town. He is still there afterwards, although the options of the
# first start would empty the world.
export PRACTICE="--newcomers=0 --remember=$work/world --fresh --forget Player 1"
touch "$work/world" # an empty file counts as missing
{
  echo patience 300
  echo include tests/walks/shared/first_title.steps
  echo include tests/walks/shared/new_hero_from_title.steps
  Until HasPlayed 3
  Until grep -q Newbie "$work/world-wal" # saved
  kill -KILL "$(tail -n 1 "$work/servers")"
  Until HasStarted 4 # and its settings are new
  cat <<END
wait text IDS_System_Msg_ServerConnect
tap UI_PopupExit/Frame/Right
wait scene Login
tap GVLoginButton
tap text Player 1
tap ButtonTouch
wait text Newbie
tap Btn_Select
wait scene Level_ComLobby_A
quit
END
} | Play killed -
HasPlayed 13 || { cat "$work/killed.log"; exit 1; }
(($(grep -c 'The practice server has ended' "$work/killed.log") == 1))
ServerEnds

# The server crashes at each start, and the first script pauses before it starts the next one. During that pause, a second
# game starts a server that works, and the player closes both games. Both scripts end then, or the next game would wait.
mkdir "$work/crashing"
cat >"$work/crashing/practice_server" <<'END_OF_SERVER'
#!/bin/bash
cd "${0%/*}"
touch "$1"
[[ -e works ]] && end="exec sleep 60" || end="exit 3"
[[ -e starts ]] || sleep 1 # the first game must see the settings
printf x >>starts
$end
END_OF_SERVER
printf '#!/bin/bash\nexec sleep 60\n' >"$work/crashing/client"
chmod +x "$work"/crashing/*
tools/play.sh "$work/crashing" &
first=$!
Until grep -qs xxx "$work/crashing/starts"
touch "$work/crashing/works"
tools/play.sh "$work/crashing" &
Until grep -qs xxxx "$work/crashing/starts"
kill $first $!
flock --wait 30 "$work/crashing/practice.lock" true
flock --wait 30 "$work/crashing/players.lock" true # the scripts have ended, so the folder can be deleted
