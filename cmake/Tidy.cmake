# `ninja tidy` looks at changed files only. clang 14 has to be told that it knows coroutines.
file(GLOB_RECURSE HEADERS CONFIGURE_DEPENDS src/*.h)
file(GLOB_RECURSE SOURCES CONFIGURE_DEPENDS src/*.cpp)
foreach(source ${SOURCES})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE stamp)
    string(REPLACE "/" "_" stamp ${stamp})
    set(stamp ${CMAKE_BINARY_DIR}/tidy/${stamp})
    add_custom_command(
        OUTPUT ${stamp}
        COMMAND clang-tidy --quiet ${source} -- -std=c++20 -I${CMAKE_SOURCE_DIR}/src
                -include ${CMAKE_SOURCE_DIR}/src/precompiled.h -fcoroutines-ts
                -D__cpp_impl_coroutine=201902L -isystem${BULLET_ROOT_DIR}/${BULLET_INCLUDE_DIR}
                ${TEXT_CFLAGS} ${SVG_CFLAGS}
        COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
        DEPENDS ${source} ${HEADERS} ${CMAKE_SOURCE_DIR}/.clang-tidy)
    list(APPEND STAMPS ${stamp})
endforeach()
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/tidy)
add_custom_target(tidy DEPENDS ${STAMPS})
