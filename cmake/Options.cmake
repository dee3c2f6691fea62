add_compile_options(-Wall -Wextra -Wpedantic -Werror -pthread)
add_link_options(-fuse-ld=mold)

option(SANITIZE "Address and undefined-behaviour sanitizers" OFF)
if(SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-omit-frame-pointer -fno-sanitize-recover=undefined)
    add_link_options(-fsanitize=address,undefined)
endif()

option(FUZZ "Fuzz targets, which need clang" OFF)
if(FUZZ)
    add_compile_options(-fsanitize=fuzzer-no-link -fcoroutines-ts -Wno-deprecated -Wno-unused-command-line-argument)
    add_compile_definitions(__cpp_impl_coroutine=201902L)
endif()

# Several build folders and clones share what was compiled once.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
        CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${CCACHE})
    add_compile_options(-fpch-preprocess)
endif()
