# Sourced by the commands in the root folder: installs the Debian packages that are missing, and those
# that the command names in `more_packages`.
root=$(realpath "$(dirname "${BASH_SOURCE[0]}")/..")
packages=$(cat "$root/cmake/packages.txt" && printf '%s\n' ${more_packages:-})

if command -v dpkg-query >/dev/null; then
    installed=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' $packages 2>/dev/null |
        sed -n 's/ installed$//p' || true)
    missing=$(grep -vxF "$installed" <<<"$packages" | xargs || true)
    if [ -n "$missing" ]; then
        echo "Installing what the game is built with: $missing"
        install="apt-get update -q && DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing"
        if [ "$EUID" = 0 ]; then
            bash -c "$install"
        elif command -v sudo >/dev/null; then
            sudo bash -c "$install"
        else
            su -c "$install"
        fi
    fi
fi

# One compiler for each core, and for each 1.5 GB of memory.
jobs=$(awk -v cores="$(nproc)" '/^MemTotal/ { fit = int($2 / 1500000) + 1; print fit < cores ? fit : cores }' /proc/meminfo)
export CMAKE_BUILD_PARALLEL_LEVEL=${CMAKE_BUILD_PARALLEL_LEVEL:-$jobs}

# build PRESET TARGET..
build() (
    cd "$root"
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1"
    cmake --build --preset "$1" --target "${@:2}"
)
