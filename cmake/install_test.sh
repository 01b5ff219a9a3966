#!/bin/sh
# Installs a build folder as a root with a strict umask does, and uninstalls it again.
set -eu
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
fail_for() {
    [ -z "$2" ] && return
    echo "$1: $2"
    exit 1
}

umask 077
cmake --install "$1" --prefix "$place/selvara" >/dev/null
[ -x "$place/selvara/bin/Selvara" ]
[ -d "$place/selvara/lib/selvara/data/Vostrel" ]

# A double click on a project leads to the program: the type of its file is the one that the program opens.
type=$(sed -n 's/^MimeType=\(.*\);$/\1/p' "$place/selvara/share/applications/selvara.desktop")
grep -q "<mime-type type=\"$type\">" "$place/selvara/share/mime/packages/selvara.xml"

fail_for "Other users can't read" "$(find "$place/selvara" ! -perm -o=r)"
xargs -d '\n' rm <"$1/install_manifest.txt"
fail_for "Uninstalling leaves" "$(find "$place/selvara" ! -type d)"
