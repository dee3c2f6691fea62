# From the ground up. Each is a folder of src, and its rooms are linked into the library `floor_<name>`, which
# brings the floors below it along.
set(FLOORS engine host core data app rules gameplay screens main)

# Only std and glm: headers that never change. Named without a path, so that all checkouts have the same.
function(precompile name)
    add_library(${name} OBJECT ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
    target_precompile_headers(${name} PRIVATE <precompiled.h> ${ARGN})
    # No two runs of the compiler write the same precompiled header, so the cache knows it by what it is made of.
    file(MD5 ${CMAKE_SOURCE_DIR}/src/precompiled.h sum)
    file(CONFIGURE OUTPUT CMakeFiles/${name}.dir/cmake_pch.hxx.gch.sum
        CONTENT "${sum} ${ARGN} ${CMAKE_CXX_COMPILER_VERSION} ${glm_VERSION} ${GTest_VERSION}")
endfunction()

set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS src/precompiled.h)
include_directories(${CMAKE_SOURCE_DIR}/src)
link_libraries(glm::glm)
precompile(precompiled_engine)
precompile(precompiled)
precompile(precompiled_tests <gtest/gtest.h>)
target_compile_options(precompiled PRIVATE ${ABOVE_THE_ENGINE})
target_compile_options(precompiled_tests PRIVATE ${ABOVE_THE_ENGINE})
target_link_libraries(precompiled_tests PRIVATE GTest::gtest)

# Names the one-time leaks of the graphics driver; linked into sanitizer builds only.
add_library(sanitizer_settings OBJECT ${CMAKE_SOURCE_DIR}/cmake/sanitizer_settings.cpp)
if(SANITIZE)
    link_libraries($<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,EXECUTABLE>:$<TARGET_OBJECTS:sanitizer_settings>>)
endif()

# compile(target precompiled file..): most of a file's time goes into the headers and templates that its
# neighbours use too, so the files of a target are compiled as one. CMake's own way to do that writes absolute
# paths, which the compiler's cache cannot share between checkouts.
function(compile target precompiled)
    if(JOIN_FILES)
        set(joined ${CMAKE_CURRENT_BINARY_DIR}/${target}.cpp)
        set(text "")
        foreach(file ${ARGN})
            cmake_path(ABSOLUTE_PATH file)
            cmake_path(RELATIVE_PATH file BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
            string(APPEND text "#include <${file}>\n")
        endforeach()
        file(CONFIGURE OUTPUT ${joined} CONTENT "${text}" @ONLY)
        target_sources(${target} PRIVATE ${joined})
        target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR})
    else()
        target_sources(${target} PRIVATE ${ARGN} ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
    endif()
    if(NOT CMAKE_DISABLE_PRECOMPILE_HEADERS)
        target_precompile_headers(${target} REUSE_FROM ${precompiled})
    endif()
    if(NOT precompiled STREQUAL precompiled_engine)
        target_compile_options(${target} PRIVATE ${ABOVE_THE_ENGINE})
    endif()
endfunction()

# room(USES engine/world .. LIBRARIES bullet ..)
# Called in a folder of src: makes the library `engine_world` of src/engine/world. LIBRARIES are those of the
# system. The rooms up to `data` name the rooms that they use, since the packer and the fuzz targets link
# single ones; from `app` upward only whole floors are linked, and `room()` is enough.
function(room)
    cmake_parse_arguments(PARSE_ARGV 0 ROOM "" "" "USES;LIBRARIES")
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR}/src OUTPUT_VARIABLE path)
    string(REPLACE "/" "_" name ${path})
    string(REGEX MATCH "^[^/]+" floor ${path})
    file(GLOB sources CONFIGURE_DEPENDS *.cpp)
    list(FILTER sources EXCLUDE REGEX "/main.cpp$") # belongs to the program of that folder

    add_library(${name} STATIC)
    if(floor STREQUAL engine)
        compile(${name} precompiled_engine ${sources})
    else()
        compile(${name} precompiled ${sources})
    endif()
    string(REPLACE "/" "_" uses "${ROOM_USES}")
    target_link_libraries(${name} PUBLIC ${uses} PRIVATE ${ROOM_LIBRARIES})
    set_target_properties(${name} PROPERTIES SYSTEM_LIBRARIES "${ROOM_LIBRARIES}")

    target_sources(floor_${floor} PRIVATE $<TARGET_OBJECTS:${name}>)
    target_link_libraries(floor_${floor} PRIVATE ${ROOM_LIBRARIES})
endfunction()

set(below "")
foreach(floor ${FLOORS})
    add_library(floor_${floor} ${FLOOR_KIND})
    set_target_properties(floor_${floor} PROPERTIES LINKER_LANGUAGE CXX)
    target_link_libraries(floor_${floor} PUBLIC ${below})
    set(below floor_${floor})
endforeach()

# tool(name SOURCES .. USES engine/world .. LIBRARIES ..): a program of tools/ or bench/. USES main is the
# whole game, USES support the whole game with tests/support.
function(tool name)
    cmake_parse_arguments(PARSE_ARGV 1 TOOL "" "" "SOURCES;USES;LIBRARIES")
    string(REPLACE "/" "_" uses "${TOOL_USES}")
    if(support IN_LIST uses)
        set(uses support)
    elseif(main IN_LIST uses)
        set(uses floor_main)
    endif()
    add_executable(${name})
    compile(${name} precompiled ${TOOL_SOURCES})
    target_link_libraries(${name} PRIVATE ${uses} ${TOOL_LIBRARIES})
endfunction()
