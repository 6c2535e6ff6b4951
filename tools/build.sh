# Sourced by ./run, ./test and ./bench: installs what is missing, then builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

install_missing() {
  local missing
  missing=$(comm -23 <(sort tools/packages.txt) \
                     <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' | sed -n 's/^ii //p' | sort -u))
  [ -n "$missing" ] || return 0
  echo "Installing" $missing >&2
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  "${root[@]}" apt-get update -qq >&2
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >&2
}

# build PRESET TARGET...: quiet unless something fails.
build() {
  local preset=$1 log
  shift
  install_missing
  mkdir -p "build/$preset"
  log="build/$preset/build.log"
  if { [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset"; } >"$log" 2>&1 &&
     ninja -C "build/$preset" ${JOBS:+-j "$JOBS"} "$@" >>"$log" 2>&1; then
    return 0
  fi
  cat "$log" >&2
  return 1
}
