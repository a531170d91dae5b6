# What the app has only on a page.

target_sources(dashway PRIVATE tools/page/Library.cpp tools/page/Look.cpp tools/play/Driver.cpp
    tools/player/Aim.cpp)
target_include_directories(dashway PRIVATE ${CMAKE_SOURCE_DIR})

# A phone waits for its bytes; what it does in each picture is in the engine.
foreach(part pugixml framework activities racing)
    target_compile_options(${part} PRIVATE -Os)
endforeach()
