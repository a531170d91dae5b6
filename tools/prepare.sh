# Sourced by ./run and ./test: what the house needs of Debian, and why. Installs only what is missing.

# A line a need: what to look for (a command, or a package with "="), the packages, what for.
needs() {
    cat <<'TABLE'
g++       g++                                             the compiler
cmake     cmake                                           the build
ninja     ninja-build                                     the build
pkg-config pkg-config                                     the build
mold      mold                                            fast linking
=         libsdl2-dev                                     window, touches, sound device
=         libsdl2-image-dev                               reading pictures
=         libsdl2-ttf-dev                                 letters
=         libsdl2-mixer-dev                               playing sounds
=         libgles-dev                                     drawing
=         zlib1g-dev                                      writing pictures
=         libgl1-mesa-dri                                 drawing without a graphics card
=         libsqlite3-dev                                  what is kept between runs
=         libpugixml-dev                                  data.xml
=         nlohmann-json3-dev                              JSON files
=         librsvg2-dev                                    baking pictures from drawings
=         fonts-sil-andika                                the app's letters
npm       npm                                             fetching the drawing collection
=         libjpeg-dev                                     baking backgrounds
=         libfluidsynth-dev                               baking music and effects
=         timgm6mb-soundfont                              the instruments
espeak-ng espeak-ng                                       baking spoken words
=         libmp3lame-dev                                  baking sounds
=         libgtest-dev                                    the tests
TABLE
}

prepare() {
    local what package why missing=() reasons=()
    while read -r what package why; do
        if [ "$what" = "=" ]; then
            dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q 'ok installed' && continue
        else
            command -v "$what" >/dev/null && continue
        fi
        missing+=("$package")
        reasons+=("  $package: $why")
    done < <(needs)
    [ ${#missing[@]} -eq 0 ] && return
    echo "Installing what this machine lacks:"
    printf '%s\n' "${reasons[@]}"
    local root=()
    [ "$(id -u)" = 0 ] || root=(sudo)
    export DEBIAN_FRONTEND=noninteractive
    "${root[@]}" apt-get update -qq
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build PRESET TARGET...: configures once; ninja knows the rest.
build() {
    local preset=$1
    shift
    [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null
    cmake --build --preset "$preset" --target "$@"
}
