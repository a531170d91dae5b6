# Sourced by ./phone: builds the app for a browser's page. build/page/bin is all that a web server needs.

prepare "emscripten          the compiler for a browser
dpkg-dev            unpacking the libraries' sources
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
    for library in libsdl2 libsdl2-image libsdl2-ttf freetype libpng1.6 zlib pugixml; do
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

site=build/page/bin
cp tools/page/*.{html,js,webmanifest} build/content/assets/global/icon/phone.png "$site"
cp /usr/share/fonts/truetype/andika/Andika-Regular.ttf "$site"
rm -rf "$site/content"
cp -al build/content "$site/content"
rm "$site/content/.baked"                              # what only bake reads
rm -r "$site/content/assets/global/velnor_ads_popup"  # the house's other apps: a page leads to no store
c++ -std=c++20 -O2 -Isrc -o build/list tools/page/list.cpp src/engine/sound/Mp3.cpp
(cd "$site/content" && find . -type f -printf '%P\0' | sort -z | xargs -0 sha256sum | "$OLDPWD/build/list") >"$site/files.txt"
rm -f "$site/worker.js"
parts=$(cd "$site" && sha256sum -- *.* | sed -E 's/(\w+) +(.*)/"\2": "\1",/; s/index.html/.\//' | tr -d '\n')
version=$(md5sum <<<"$parts")
sed "s/VERSION/${version%% *}/; s|PARTS|$parts|" tools/page/worker.js >"$site/worker.js"
