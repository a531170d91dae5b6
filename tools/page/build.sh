# Sourced by ./phone: builds the app for a browser's page. build/page/bin is all that a web server needs.

prepare "emscripten          the compiler for a browser
dpkg-dev            unpacking the libraries' sources
webp                lighter pictures
qrencode            the address for a phone's camera"
export NODE_PATH=/usr/share/nodejs  # for a node that isn't Debian's

# Debian builds its libraries for its own machines only. Their sources come from where the machine has its packages.
fetch_libraries() (
    echo "Fetching the libraries' sources"
    rm -rf build/libraries
    mkdir -p build/libraries/lists/partial
    cd build/libraries
    apt-get indextargets --format 'deb-src $(REPO_URI) $(RELEASE) $(COMPONENT)' \
        'Created-By: Packages' 'Origin: Debian' >sources.list
    apt=(apt-get -qq -o "Dir::Etc::SourceList=$PWD/sources.list" -o Dir::Etc::SourceParts=/dev/null
        -o "Dir::State::Lists=$PWD/lists" -o Dir::Cache::srcpkgcache= -o Dir::Cache::pkgcache=
        -o APT::Sandbox::User=root)
    "${apt[@]}" update || true
    read -r _ _ release _ <sources.list
    get() { "${apt[@]}" source "$@" >/dev/null; }
    for library in libsdl2 libsdl2-image libsdl2-ttf freetype libpng1.6 libwebp zlib pugixml; do
        # Not every mirror has the sources of the last updates: then without them.
        get "$library" 2>/dev/null || get "$library/$release" 2>/dev/null || {
            get --tar-only "$library/$release"
            tar -xf "$library"_*.orig.tar.?z --one-top-level="$library-0" --strip-components=1
        }
    done
    (cd libpng1.6-* && cp scripts/pnglibconf.h.prebuilt pnglibconf.h)
    # The compiler of Debian 12 has a library from before C++20 was whole. Newer headers fit it.
    if apt-get -qq download libc++{,abi}-16-dev-wasm32 2>/dev/null; then
        for package in libc++*.deb; do dpkg-deb -x "$package" .; done
        mv usr/lib/llvm-16/include/wasm32-wasi/c++/v1 newer-c++
        sed -i -E '/NO_(THREADS|FILESYSTEM)/d' newer-c++/__config_site
    fi
    rm -rf -- lists usr *.tar.* *.dsc *.deb
    declare -f fetch_libraries >fetched_by
)
declare -f fetch_libraries | cmp -s - build/libraries/fetched_by || fetch_libraries

build release bake
must build/release/bin/bake
build page

# Not what only bake reads, nor the house's other apps: a page leads to no store.
content=$(cd build/content && find . -path '*/velnor_ads_popup' -prune -o -type f ! -name .baked -printf '%P\n' | sort)

# Pictures come at half the weight: where colours change fast, they differ by less than an eye sees. Each is made once.
lighten() {
    local light=../lighter/${1%png}webp
    [ "$light" -nt "$1" ] && return
    mkdir -p "${light%/*}"
    cwebp -quiet -near_lossless 40 "$1" -o "$light.part"
    mv "$light.part" "$light"
}
declare -f lighten | cmp -s - build/lighter/made_by || {
    echo "Making the page's pictures lighter"
    rm -rf build/lighter
    mkdir -p build/lighter
    declare -f lighten >build/lighter/made_by
}
(cd build/content && export -f lighten && grep 'png$' <<<"$content" |
    xargs -d '\n' -n 9 -P "$(nproc)" bash -ec 'for picture; do lighten "$picture"; done' lighten)

# What a start needs on any day, also without a network: the first screen with its dialogs and the daily present, and the
# way to the first map's roads.
at_start="(buttons|dialogs|flags|guide|hub|parents|particles|splash|spritesheets|start)/|rewards/daily|skeletons/parrot"
at_start+="|(audio/race|choose)/|race/(islands|levels|pages|town|vehicles)|rooms/back"
at_start+=$(grep -oP 'image="\Krace/\w+/[^"]+' content/scenes/race/town.xml | sort -u | sed 's/^/|/' | tr -d '\n')

# All files are called by their sums, so that no two versions mix. Only a few are asked for by name.
site=build/page/next
rm -rf "$site"
mkdir -p "$site/parts"
c++ -std=c++20 -O2 -Isrc -o build/list tools/page/list.cpp src/engine/sound/Mp3.cpp
(cd build/content && sed 's|\(.*\)png$|../lighter/\1webp|' <<<"$content" | xargs -d '\n' sha256sum |
    "$OLDPWD/build/list" "$OLDPWD/$site/parts" |
    sed 's|\.\./lighter/\(.*\)webp$|\1png|') >build/page/files.txt
parts=$(sha256sum tools/page/{android,phone,keyboard,content,home,kept,sound,program,decoder}.js \
    build/page/{dashway.js,dashway.wasm,files.txt} /usr/share/fonts/truetype/andika/Andika-Regular.ttf |
    build/list "$site/parts" | sed -E 's|(.*) .*/(.*)|"\2": "\1", |' | tr -d '\n')
start=$(grep -E " (data\.xml|assets/global/($at_start).*)$" build/page/files.txt | sed 's/\(\S*\).*/"\1", /' | tr -d '\n')
version=$(cat tools/page/index.html - <<<"$parts$start" | sha256sum | cut -d ' ' -f 1)
sed "s/VERSION/$version/; s/PARTS/$parts/; s/START/$start/" tools/page/index.html >"$site/index.html"
cp tools/page/{app.webmanifest,worker.js} build/content/assets/global/icon/phone.png "$site"
# Whoever gets the app gets the licences of what is in it, too: README's list, and their texts.
(
    sed -n '/^| In the baked/,/^$/p; /^| In the app/,/^$/p' README.md
    cd /usr/share
    tail -n +1 doc/{libsdl2{,-image,-ttf},libfreetype,libpng,libwebp,zlib1g,libpugixml,nlohmann-json3}-dev/copyright \
        doc/{emscripten,fonts-sil-andika,fluidr3mono-gm-soundfont}/copyright common-licenses/Apache-2.0
) >"$site/licences.txt"
rm -rf build/page/bin
mv "$site" build/page/bin
