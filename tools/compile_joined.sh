#!/bin/bash
# compile_joined.sh COMPILER... SOURCE, as CMake calls it: runs that command. Sources that CMake has joined take little
# more than half as long as each by itself. Where one doesn't go with those before it, as when both give things of their
# own the same name, they are divided.
set -euo pipefail
group=${!#}
[[ $group == */unity_*_cxx.cxx ]] || exec "$@"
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
  local errors clash=''
  if [[ $1_b.o -nt $group ]]; then # known from the last time
    clash=$(wc -l <"$1_a.cpp")
  elif (($# == 2)); then
    Compile "$@"
  elif ! errors=$(Compile "$@" 2>&1); then
    clash=$(sed -n "\|^In file included from $1.cpp:\([0-9]*\).*|{s//\1/p;q}" <<<"$errors")
    ((--clash > 0)) || clash=1
  fi
  [[ $clash ]] || return 0
  Join "$1_a" "${@:2:clash}"
  Join "$1_b" "${@:2+clash}"
  ld.lld-19 -r -o "$1.o" "$1_a.o" "$1_b.o"
  cat "$1_a.d" "$1_b.d" >"$1.d"
}

mapfile -t sources < <(sed -n "s:^#include \"$root/\(src/\|tests/\)\?\(.*\)\":\2:p" "$group")
Join "${object%.o}" "${sources[@]}"
mv "${object%.o}.d" "$rules"
