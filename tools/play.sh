#!/usr/bin/env bash
# Lets the client play by itself for half a minute, from the first picture into the fights on the road. Fails when it
# ends early, when nobody falls there, and when it logs an error that nobody expects.
source "$(dirname "$0")/build.sh"
build release client
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT
if ! "$root/build/release/client" --data "$data" --frames 1800 >"$data/log" 2>&1; then
  cat "$data/log"
  echo "The client has ended early." >&2
  exit 1
fi
# There is no server, so its list cannot be had.
if grep -i '^\(error\|exception\)' "$data/log" | grep -v 'ServerList'; then
  echo "These errors were not expected." >&2
  exit 1
fi
if ! grep -qa 'kills"]%3D[1-9]' "$data/settings"; then
  echo "No monster has fallen." >&2
  exit 1
fi
echo "The client has played from the first picture into the fights on the road."
