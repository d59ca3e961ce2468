#!/bin/bash
# fresh_debian.sh RELEASE COMMAND...: runs the command on the last commit, in a new Debian in which nothing is
# installed: tools/fresh_debian.sh testing ./test
set -euo pipefail
(($# >= 2)) || { sed -n '2,3s/^# //p' "${BASH_SOURCE[0]}" >&2; exit 2; }
cd "$(dirname "${BASH_SOURCE[0]}")/.."
mkdir -p build # belongs to the user who calls, or ./run could not write there
((EUID == 0)) || exec sudo tools/fresh_debian.sh "$@"

system=$(mktemp -d "$PWD/build/$1.XXXX")
trap 'rm -rf "$system"' EXIT
chmod 755 "$system" # so that apt can download as a user without rights
# Without an address, debootstrap takes the usual one.
address=$(apt-get indextargets --format '$(REPO_URI)' 'Created-By: Packages' 'Label: Debian' | sed -n '1{/^http/p}')
debootstrap --variant=minbase "$1" "$system" $address >"$system/log" || { cat "$system/log" >&2; exit 1; }
apt-config dump Acquire | sed -nE '/^Acquire::(https?|Check)/p' >"$system/etc/apt/apt.conf.d/99machine" # its proxy
echo "127.0.0.1 localhost" >"$system/etc/hosts" # or programs would ask the name server for localhost
git clone --quiet . "$system/game"

# The mounts are gone when the command ends. Otherwise, deleting the folder would empty the machine's own /dev.
export HOME=/root
unshare --mount bash -euc '
  mount --bind "$0" "$0" # or the command could not mount anything itself
  for folder in dev proc sys; do mount --rbind "/$folder" "$0/$folder"; done
  exec chroot "$0" env --chdir=/game "$@"' "$system" "${@:2}"
