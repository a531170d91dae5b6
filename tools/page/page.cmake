# Debian builds its libraries for its own machines only. These come from the sources of its packages, and have the
# names that the build of a desktop gives them.

enable_language(C)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})  # build.sh puts the page together
# Not with -fwasm-exceptions: what it makes of a file that is still on its way ends the app in WebKit.
add_compile_options(-fexceptions)
set(newer ${CMAKE_SOURCE_DIR}/build/libraries/newer-c++)
if(EXISTS ${newer})
    add_compile_options("$<$<COMPILE_LANGUAGE:CXX>:SHELL:-nostdinc++ -isystem ${newer}>")
endif()
# A 32-bit browser sets aside at once what the memory may grow to, for the page and for each thread. A full album on the
# largest tablet takes 50 MB.
add_link_options(-fexceptions -sENVIRONMENT=web,worker -sALLOW_MEMORY_GROWTH -sMAXIMUM_MEMORY=256MB
    -sGL_SUPPORT_AUTOMATIC_ENABLE_EXTENSIONS=0)

# Takes files, and all those of some folders.
function(add_package package name)
    cmake_parse_arguments(this "" "" "FILES;FOLDERS;DEFINE;LINK" ${ARGN})
    file(GLOB home ${CMAKE_SOURCE_DIR}/build/libraries/${package}-[0-9]*)
    foreach(folder ${this_FOLDERS})
        list(APPEND this_FILES ${folder}/*.c)
    endforeach()
    list(TRANSFORM this_FILES PREPEND ${home}/)
    file(GLOB files ${this_FILES})
    file(GLOB headers LIST_DIRECTORIES true ${home} ${home}/include ${home}/src)
    list(FILTER files EXCLUDE REGEX "/(pngtest|IMG_WIC)\\.c$")
    add_library(${name} STATIC ${files})
    target_include_directories(${name} SYSTEM PUBLIC ${headers})
    target_compile_definitions(${name} PRIVATE ${this_DEFINE})
    target_compile_options(${name} PRIVATE -w)
    target_link_libraries(${name} PUBLIC ${this_LINK})
endfunction()

add_package(zlib z FILES *.c DEFINE HAVE_UNISTD_H)
add_package(libpng1.6 png FILES png*.c LINK z)
add_package(libwebp webp FOLDERS src/dec src/demux src/dsp src/utils)
add_package(freetype freetype
    FILES src/base/ftbase.c src/base/ftbbox.c src/base/ftbitmap.c src/base/ftdebug.c src/base/ftglyph.c
          src/base/ftinit.c src/base/ftmm.c src/base/ftstroke.c src/base/ftsynth.c src/base/ftsystem.c
          src/gzip/ftgzip.c src/psnames/psnames.c src/sfnt/sfnt.c src/smooth/smooth.c src/truetype/truetype.c
    LINK z
    DEFINE FT2_BUILD_LIBRARY FT_CONFIG_OPTION_SYSTEM_ZLIB FT_CONFIG_MODULES_H=\"${CMAKE_SOURCE_DIR}/tools/page/letters.h\")
add_package(libsdl2 SDL2
    FOLDERS src src/atomic src/audio src/audio/disk src/audio/dummy src/audio/emscripten src/cpuinfo src/dynapi
            src/events src/file src/filesystem/emscripten src/haptic src/joystick src/joystick/emscripten src/libm
            src/loadso/dummy src/locale src/locale/emscripten src/misc src/misc/emscripten src/power
            src/power/emscripten src/render src/render/opengles2 src/render/software src/sensor src/sensor/dummy
            src/stdlib src/thread src/thread/generic src/timer src/timer/unix src/video src/video/dummy
            src/video/emscripten src/video/yuv2rgb
    DEFINE SDL_LOADSO_DUMMY)
add_package(libsdl2-image SDL2_image FILES IMG*.c src/IMG*.c DEFINE LOAD_JPG LOAD_WEBP USE_STBIMAGE LINK SDL2 webp)
add_package(libsdl2-ttf SDL2_ttf FILES SDL_ttf.c LINK SDL2 freetype)
add_package(pugixml pugixml FILES src/pugixml.cpp)

add_library(PkgConfig::SDL INTERFACE IMPORTED)
target_link_libraries(PkgConfig::SDL INTERFACE SDL2_image SDL2_ttf SDL2)
add_library(PkgConfig::GLES INTERFACE IMPORTED)
target_link_options(PkgConfig::GLES INTERFACE -sMIN_WEBGL_VERSION=2 -sMAX_WEBGL_VERSION=2)
add_library(PkgConfig::SQLITE INTERFACE IMPORTED)  # the page keeps what is earned: kept.js
add_library(pugixml::pugixml ALIAS pugixml)
add_library(nlohmann_json::nlohmann_json INTERFACE IMPORTED)
file(COPY /usr/include/nlohmann DESTINATION ${CMAKE_BINARY_DIR}/json)
target_include_directories(nlohmann_json::nlohmann_json INTERFACE ${CMAKE_BINARY_DIR}/json)
