#!/bin/bash
# compile_joined.sh COMPILER... SOURCE, as CMake calls it: runs that command. Sources that CMake has joined take little
# more than half as long as each by itself. Those that don't go together, as when two give things of their own the
# same name, are halved until they do.
set -euo pipefail
[[ ${!#} == */unity_*_cxx.cxx ]] || exec "$@"
root=$(dirname "$(dirname "$(realpath "$0")")")
compiler=("${@:1:$#-9}") # the others: -MD -MT OBJECT -MF RULES -o OBJECT -c SOURCE
rules=${*: -5:1} object=${*: -3:1}

# Names them without the work tree's folder, so that ccache shares what comes of it.
Compile() {
  printf '#include "%s"\n' "${@:2}" >"$1.cpp"
  "${compiler[@]}" ${3:+-Wfatal-errors} -MD -MT "$object" -MF "$1.d" -o "$1.o" -c "$1.cpp"
}

# Join NAME SOURCE...: makes NAME.o, and the rules that tell what it was made from.
Join() {
  local half=$((($# - 1) / 2))
  if ((half == 0)); then
    Compile "$@"
  elif [[ -e $1_a.o ]] || ! Compile "$@" 2>/dev/null; then # the next time it is known
    Join "$1_a" "${@:2:half}"
    Join "$1_b" "${@:2+half}"
    ld.lld-19 -r -o "$1.o" "$1_a.o" "$1_b.o"
    cat "$1_a.d" "$1_b.d" >"$1.d"
  fi
}

mapfile -t sources < <(sed -n "s:^#include \"$root/\(src/\|tests/\)\?\(.*\)\":\2:p" "${!#}")
Join "${object%.o}" "${sources[@]}"
mv "${object%.o}.d" "$rules"
