# Sourced by ./run, ./test and ./bench: installs what is missing, then builds.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
tools=OFF  # whether the client gets those for who makes the game

install_missing() {
  local missing
  missing=$(comm -23 <(sort "$root/tools/packages.txt") \
                     <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' | sed -n 's/^ii //p' | sort -u))
  [ -n "$missing" ] || return 0
  echo "Installing" $missing >&2
  local as_root=()
  [ "$(id -u)" = 0 ] || as_root=(sudo)
  "${as_root[@]}" apt-get update -qq >&2
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >&2
}

# build PRESET TARGET...: quiet unless something fails. JOBS says how many compilers run at once; each takes up to 2 GB.
build() {
  local folder=$root/build/$1 log=$root/build/$1.log preset=$1
  local room=$(awk '/^MemAvailable/ {print int($2 / 2000000) + 1}' /proc/meminfo)
  local jobs=${JOBS:-$((room < $(nproc) ? room : $(nproc)))}
  shift
  install_missing
  mkdir -p "$root/build"
  exec 9>"$root/build/lock"  # two at once would tear each other's files
  flock 9
  [ -f "$folder/.ninja_log" ] || echo "Building for the first time takes some minutes; $log says how far it is." >&2
  if { [ -f "$folder/build.ninja" ] && grep -qx "TOOLS:BOOL=$tools" "$folder/CMakeCache.txt" ||
       cmake -S "$root" --preset "$preset" -D TOOLS="$tools"; } >"$log" 2>&1 &&
     ninja -C "$folder" -j "$jobs" "$@" >>"$log" 2>&1; then
    exec 9>&-
    return 0
  fi
  cat "$log" >&2
  return 1
}
