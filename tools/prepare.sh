# Sourced by ./run, ./test and ./phone: what the house needs of Debian, and why. Installs only what is missing.

# A package a line, and what it is for.
needs() {
    cat <<'TABLE'
g++                 the compiler
cmake               the build
ninja-build         the build
pkg-config          the build
mold                fast linking
libsdl2-dev         window, touches, sound device
libsdl2-image-dev   reading pictures
libpng-dev          reading and writing pictures
libsdl2-ttf-dev     letters
libsdl2-mixer-dev   playing sounds
libgles-dev         drawing
libgl1-mesa-dri     drawing without a graphics card
libsqlite3-dev      what is kept between runs
libpugixml-dev      XML files
nlohmann-json3-dev  JSON files
fonts-sil-andika    the app's letters
npm                 fetching the drawing collection
ca-certificates     fetching it safely
librsvg2-dev        baking pictures from drawings
libjpeg-dev         baking backgrounds
libfluidsynth-dev   baking music and effects
fluidr3mono-gm-soundfont  the instruments
libsndfile1-dev     reading recordings
libmp3lame-dev      baking sounds
libgtest-dev        the tests
TABLE
}

# prepare [TABLE]: of more packages, which only this command needs.
prepare() {
    if ! command -v apt-get >/dev/null; then
        echo "This is no Debian: install what the build asks for by hand. The packages' names there:"
        needs
        echo "${1:-}"
        return
    fi
    local installed package why missing=()
    # By their own names and by those that they stand for: another source's nodejs brings npm.
    # Also those that are held at their version.
    installed=$(dpkg-query -W -f '${db:Status-Abbrev}${Package}, ${Provides}\n' |
        sed -n 's/^.i //p' | tr , '\n' | sed 's/^ *//; s/ (.*//')
    while read -r package why; do
        [ "$package" ] || continue
        grep -qxF -- "$package" <<<"$installed" && continue
        [ ${#missing[@]} -gt 0 ] || echo "Installing what this machine lacks:"
        missing+=("$package")
        echo "  $package: $why"
    done < <(needs; echo "${1:-}")
    [ ${#missing[@]} -gt 0 ] || return 0

    local root=()
    if [ "$(id -u)" != 0 ]; then
        root=(sudo)
        { command -v sudo >/dev/null && sudo true; } || {
            echo "Only root may do that. Let root type this, and then try again:"
            echo "  apt-get update; apt-get install -y --no-install-recommends ${missing[*]}"
            exit 1
        }
    fi
    # A fresh machine may just be getting its own updates. apt waits for these, but not for their list.
    local apt=("${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=600) said tries=0
    until said=$("${apt[@]}" update 2>&1) || [[ $said != */lists/lock* || tries++ -gt 100 ]]; do sleep 5; done
    [ -z "$said" ] || echo "$said" >&2  # it fails for any source of the machine's; the next line tells whether it matters
    "${apt[@]}" install -y --no-install-recommends "${missing[@]}" </dev/null >/dev/null
}

# build PRESET [TARGET...]: configures once; ninja knows the rest. A checkout that has moved begins anew.
build() {
    local preset=$1 home
    shift
    home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null) || true
    if ! [ "$home" -ef . ] || ! [ -f "build/$preset/build.ninja" ]; then
        rm -rf "build/$preset"
        cmake --preset "$preset" >/dev/null
    fi
    cmake --build --preset "$preset" ${1:+--target "$@"}
}

# must COMMAND [OPTION...]: what follows needs it.
must() {
    "$@" || {
        echo "Nothing is started until that is mended."
        exit 1
    }
}
