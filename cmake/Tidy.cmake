# `ninja tidy` looks at changed files only, each with the command that compiles it. clang 14 refuses g++'s
# precompiled header, so it gets the plain one, and it has to be told that it knows coroutines.
set(TIDY ${CMAKE_BINARY_DIR}/tidy)
file(MAKE_DIRECTORY ${TIDY})
set(FOR_CLANG "-include ${CMAKE_SOURCE_DIR}/src/precompiled.h -fcoroutines-ts -D__cpp_impl_coroutine=201902L")
add_custom_command(
    OUTPUT ${TIDY}/compile_commands.json
    COMMAND sed -E "s|-Winvalid-pch -include [^ ]+|${FOR_CLANG}|; s| -Werror||"
            ${CMAKE_BINARY_DIR}/compile_commands.json > ${TIDY}/commands
    COMMAND ${CMAKE_COMMAND} -E copy_if_different ${TIDY}/commands ${TIDY}/compile_commands.json
    DEPENDS ${CMAKE_BINARY_DIR}/compile_commands.json
    VERBATIM)

file(GLOB_RECURSE HEADERS CONFIGURE_DEPENDS src/*.h)
file(GLOB_RECURSE SOURCES CONFIGURE_DEPENDS src/*.cpp)
foreach(source ${SOURCES})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE name)
    string(REPLACE "/" "_" stamp ${name})
    add_custom_command(
        OUTPUT ${TIDY}/${stamp}
        COMMAND clang-tidy --quiet -p ${TIDY} ${source}
        COMMAND ${CMAKE_COMMAND} -E touch ${TIDY}/${stamp}
        DEPENDS ${source} ${HEADERS} ${CMAKE_SOURCE_DIR}/.clang-tidy ${TIDY}/compile_commands.json
        COMMENT "Tidy ${name}")
    list(APPEND STAMPS ${TIDY}/${stamp})
endforeach()
add_custom_target(tidy DEPENDS ${STAMPS})
