#!/bin/sh
# A package takes the place of those that were made before it, also when nothing in its data tells them apart. These
# ones hold an empty folder.
set -eu
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
mkdir "$place/empty"

earlier=7.1.20.20250115  # as the first ones ended, with the date of their data
now=$(date +%s)
for time in "$now" "$((now + 1))"; do
    SOURCE_DATE_EPOCH=$time cpack -G DEB --config "$1/CPackConfig.cmake" -B "$place/$time" \
        -D CPACK_INSTALL_CMAKE_PROJECTS= -D "CPACK_INSTALLED_DIRECTORIES=$place/empty;/" \
        -D CPACK_DEBIAN_PACKAGE_SHLIBDEPS=OFF >"$place/log" 2>&1 || { cat "$place/log"; exit 1; }
    version=$(dpkg-deb --field "$place/$time"/*.deb Version)
    dpkg --compare-versions "$version" gt "$earlier" || { echo "$version doesn't replace $earlier."; exit 1; }
    earlier=$version
done
