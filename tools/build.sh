# What ./play and ./check share: install what is missing, configure once, build.
# shellcheck shell=bash

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

# With paths counted from the root, every checkout on a machine shares one compiler cache.
export CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1
export CCACHE_SLOPPINESS=pch_defines,time_macros

# JOBS=2 takes two cores, whatever runs on them: compilers, recipes, tests and the game's software drawing.
if [ -n "${JOBS:-}" ]; then
    taskset -cp "$(shuf -i "0-$(($(nproc) - 1))" -n "$JOBS" | paste -sd,)" $$ >/dev/null
fi

# install_missing [FILE...]: what these list beside tools/packages.txt, too.
install_missing() {
    local wanted missing install ask=(sh) lists=("$root/tools/packages.txt" "$@")
    wanted=$(grep -hv -e '^#' -e '^$' "${lists[@]}" | sort)
    if ! command -v dpkg-query >/dev/null; then
        echo "This is no Debian system: see that it has what ${lists[*]#"$root/"} list." >&2
        return
    fi
    # shellcheck disable=SC2086
    missing=$(comm -23 <(echo "$wanted") <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null |
        sed -n 's/^installed //p' | sort -u) | xargs)
    [ -n "$missing" ] || return 0

    echo "Installing $missing" >&2
    install="apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing"
    if [ "$(id -u)" != 0 ]; then
        if command -v sudo >/dev/null; then ask=(sudo sh); else ask=(su root); fi
    fi
    "${ask[@]}" -c "$install" >&2 || { echo "Have this run as root: $install" >&2; exit 1; }
}

# configure release|sanitize|debug|player|browser|browser-robot: sets $build to that flavour's folder. The last four play
# what the first has baked.
configure() {
    build=$root/build/$1
    local options=(-DCMAKE_CXX_COMPILER=clang++-19) baked=(-DRIGWAY_PACKS="$root/build/release/assets")
    case $1 in
        sanitize) options+=(-DRIGWAY_SANITIZE=ON) ;;
        debug) options+=(-DRIGWAY_DEBUG=ON "${baked[@]}") ;;
        player) options+=("${baked[@]}") ;;
        browser*) options=(--toolchain "$root/cmake/Browser.cmake" -DBROWSER_KIT="$("$root/tools/browser/kit.sh")" "${baked[@]}") ;;
    esac
    case $1 in player | browser) options+=(-DRIGWAY_DEVELOPMENT=OFF) ;; esac
    # The build knows folders by name: one that was moved begins anew.
    local wanted="$root ${options[*]}"
    [ -f "$build/build.ninja" ] && [ "$(cat "$build/configured" 2>/dev/null)" = "$wanted" ] && return
    rm -rf "$build"
    case $root in *[][\;]*) echo "CMake can't build in a folder with [, ] or ; in its name: $root" >&2; exit 1 ;; esac
    cmake -S "$root" -B "$build" -G Ninja --log-level=WARNING "${options[@]}" >/dev/null
    echo "$wanted" >"$build/configured"
    [ "$1" != release ] || ln -sf build/release/compile_commands.json "$root/compile_commands.json"
}

# build_targets TARGET... Progress goes to the error stream, so that a program's own output can be piped.
build_targets() {
    if [ -t 2 ]; then
        ninja -C "$build" "$@" >&2
    else
        ninja -C "$build" "$@" | { grep --line-buffered -v -e '^ninja: [En]' -e 'Re-checking globbed' || true; } >&2
    fi
}

# build_for_browsers FLAVOUR [FILE...]: installs what these list, too. What any web server hands out lies in $build/site
# then.
build_for_browsers() {
    install_missing "$root/tools/browser/packages.txt" "${@:2}"
    configure release
    build_targets rigway assets
    configure "$1"
    build_targets site
}
