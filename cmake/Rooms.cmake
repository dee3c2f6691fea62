include(GoogleTest)

# Only std and glm: headers that never change.
add_library(precompiled OBJECT ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_precompile_headers(precompiled PRIVATE ${CMAKE_SOURCE_DIR}/src/precompiled.h)
target_link_libraries(precompiled PUBLIC glm::glm)

add_library(test_precompiled OBJECT ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_precompile_headers(test_precompiled PRIVATE ${CMAKE_SOURCE_DIR}/src/precompiled.h <gtest/gtest.h>)
target_link_libraries(test_precompiled PUBLIC glm::glm GTest::gtest)

# Names the one-time leaks of the graphics driver; linked into sanitizer builds only.
add_library(sanitizer_settings OBJECT ${CMAKE_SOURCE_DIR}/cmake/sanitizer_settings.cpp)
if(SANITIZE)
    link_libraries($<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,EXECUTABLE>:$<TARGET_OBJECTS:sanitizer_settings>>)
endif()

# room(USES engine/world .. LIBRARIES bullet .. TESTS_USE engine/ui ..)
# Called in a folder of src: makes the library `engine_world` of src/engine/world and, where
# tests/engine/world holds tests, the program `engine_world_tests`. Headers of what a room USES
# may stand in its own headers; LIBRARIES stay inside its .cpp files.
function(room)
    cmake_parse_arguments(PARSE_ARGV 0 ROOM "" "" "USES;LIBRARIES;TESTS_USE")
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR}/src OUTPUT_VARIABLE path)
    string(REPLACE "/" "_" name ${path})
    file(GLOB sources CONFIGURE_DEPENDS *.cpp)
    list(FILTER sources EXCLUDE REGEX "/main.cpp$") # belongs to the program of that folder
    if(NOT sources)
        set(sources ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp) # headers only
    endif()
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_precompile_headers(${name} REUSE_FROM precompiled)
    string(REPLACE "/" "_" uses "${ROOM_USES}")
    string(REPLACE "/" "_" libraries "${ROOM_LIBRARIES}")
    target_link_libraries(${name} PUBLIC glm::glm ${uses} PRIVATE ${libraries})

    file(GLOB tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${path}/*.cpp)
    if(tests)
        string(REPLACE "/" "_" tests_use "${ROOM_TESTS_USE}")
        add_executable(${name}_tests ${tests})
        target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_precompile_headers(${name}_tests REUSE_FROM test_precompiled)
        target_link_libraries(${name}_tests PRIVATE ${name} ${tests_use} GTest::gtest_main)
        target_compile_definitions(${name}_tests PRIVATE CONTENT="${CMAKE_SOURCE_DIR}/content")
        gtest_discover_tests(${name}_tests TEST_PREFIX "${path}/" DISCOVERY_MODE PRE_TEST
            PROPERTIES ENVIRONMENT
            "SDL_VIDEODRIVER=offscreen;ALSOFT_DRIVERS=null;LP_NUM_THREADS=2;STILL_AIR_HOME=${CMAKE_BINARY_DIR}/home")
    endif()
endfunction()

# tool(name SOURCES .. USES engine/world .. LIBRARIES ..): a program of tools/ or bench/.
function(tool name)
    cmake_parse_arguments(PARSE_ARGV 1 TOOL "" "" "SOURCES;USES;LIBRARIES")
    string(REPLACE "/" "_" uses "${TOOL_USES}")
    add_executable(${name} ${TOOL_SOURCES})
    target_precompile_headers(${name} REUSE_FROM precompiled)
    target_link_libraries(${name} PRIVATE ${uses} ${TOOL_LIBRARIES})
    target_compile_definitions(${name} PRIVATE CONTENT="${CMAKE_SOURCE_DIR}/content")
endfunction()
