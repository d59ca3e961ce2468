#!/bin/bash
# Lists what breaks the rules in .clang-tidy: names, references that a coroutine may outlive, and objects that are
# used after they were moved. Fails if there are any. Needs the folder that ./run builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# Templates know some private members by name: kind.Member("speed", &Window::speed).
given=$(git grep -hoP '\b(Member|Operation)\("\K\w+' src | sort -u | paste -sd '|')
sources=$(sed -n 's/^ *"file": "\(.*\/joined\/.*\)",*$/\1/p' build/run/compile_commands.json)

found=$(xargs -P "$(nproc)" -n 1 clang-tidy-19 -p build/run --quiet --header-filter='/(src|practice)/' \
  <<<"$sources" 2>/dev/null) || { grep 'error:' <<<"$found" >&2 || echo "clang-tidy-19 failed." >&2; exit 1; }
! grep 'warning:' <<<"$found" | sort -u | grep -vE "invalid case style for .* '($given)'"
