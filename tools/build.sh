# ./run and ./test source this file. It installs the packages that a build needs, and builds a folder below build/.

if [[ $(uname) != Linux ]]; then
  echo "The game only runs on Linux." >&2
  exit 1
fi

packages=(
  clang-19 lld-19 llvm-19 libclang-rt-19-dev cmake ninja-build ccache pkg-config python3
  libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libgles-dev libegl-dev libgles2 libegl1 libegl-mesa0 libgl1-mesa-dri
  libglm-dev libbullet-dev librecast-dev libfontconfig-dev libfreetype-dev fonts-noto-cjk fonts-noto-color-emoji
  libcurl4-openssl-dev ca-certificates libasio-dev libssl-dev libsqlite3-dev zlib1g-dev libzip-dev
  libpugixml-dev nlohmann-json3-dev libpcre2-dev libfmt-dev
  libgtest-dev libgmock-dev libbenchmark-dev
)

# Leaves out packages that the distribution lacks, such as clang-19 on older ones: apt-get would install none at all.
MissingPackages() {
  local missing
  missing=$(comm -23 <(printf '%s\n' "${packages[@]}" | sort) \
    <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' "${packages[@]}" 2>/dev/null | sed -n 's/^ii *//p' | sort -u))
  if [[ $missing ]] && compgen -G '/var/lib/apt/lists/*_Packages*' >/dev/null; then # else apt knows no package yet
    missing=$(LC_ALL=C apt-cache policy $missing | awk '/^[^ ]/ {name = $1} /Candidate: [^(]/ {sub(":$", "", name); print name}')
  fi
  # Distributions without clang-19 get their own compiler.
  [[ $missing == *clang-19* ]] || CXX="" HasCompiler || missing+=" g++"
  echo "$missing"
}

# Returns true if there is a compiler that CMake would take.
HasCompiler() {
  local name
  for name in ${CXX:-clang++-19 clang++ c++}; do
    command -v "$name" >/dev/null && return 0
  done
  return 1
}

InstallPackages() {
  local missing answer root=()
  missing=$(MissingPackages)
  [[ $missing ]] || return 0
  echo "The build needs these packages:" $missing
  if ((EUID != 0)); then
    if ! command -v sudo >/dev/null; then
      echo "Only root can install them. The build goes on with what is there." >&2
      CheckPrograms
      return 0
    fi
    root=(sudo)
  fi
  if [[ -t 0 ]]; then # read -p asks on the terminal, even if the output is redirected
    read -rp "Install them with apt-get? [Y/n] " answer
    # After a "no", the build uses what is there. CMake names the libraries that are missing.
    [[ ${answer:-y} == [Yy]* ]] || { CheckPrograms; return 0; }
  fi
  "${root[@]}" apt-get update
  missing=$(MissingPackages) # the update may have shown that some don't exist
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing
}

# Names the missing programs on machines without apt-get. CMake names the missing libraries.
CheckPrograms() {
  local program missing=()
  for program in cmake ninja pkg-config; do
    command -v "$program" >/dev/null || missing+=("$program")
  done
  HasCompiler || missing+=(${CXX:-g++})
  [[ ${missing[*]} ]] || return 0
  echo "These programs are missing: ${missing[*]}. Install them, then run this command again." >&2
  exit 1
}

# Build PRESET: builds what that preset of CMakePresets.json names, in build/PRESET.
Build() {
  local folder=build/$1
  local -x LC_ALL=C.UTF-8 # so that all output is in English, whatever the machine's language
  if command -v apt-get >/dev/null; then InstallPackages; else CheckPrograms; fi
  mkdir -p "$folder"
  # CMake remembers what a failed first try hasn't found, such as a compiler.
  [[ -e $folder/build.ninja ]] || rm -rf "$folder"/CMake{Cache.txt,Files}
  cmake --preset "$1" >"$folder/configure.log" 2>&1 || { cat "$folder/configure.log" >&2; exit 1; }
  # Large pages save a third of the compile time.
  GLIBC_TUNABLES=glibc.malloc.hugetlb=1 cmake --build --preset "$1"
}
