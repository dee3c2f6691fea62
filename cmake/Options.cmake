add_compile_options(-Wall -Wextra -Wpedantic -Werror -pthread -pipe)
add_link_options(-fuse-ld=mold)
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=) # errors name no folder of one machine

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

option(JOIN_FILES "Compile the files of a room as one" ON)
if(JOIN_FILES)
    add_compile_options($<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>) # takes an included .cpp for a header
endif()

if(SANITIZE AND NOT FUZZ)
    # The checks of every use of a pointer cost a third of the time and half of the size. They stay in the
    # engine, which handles raw memory; above it the address sanitizer watches over pointers alone.
    set(ABOVE_THE_ENGINE -fno-sanitize=alignment,null,object-size,pointer-overflow,vptr)

    # All test programs share one copy of the game, and a changed room links its floor anew and nothing else.
    set(FLOOR_KIND SHARED)
    set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
    add_compile_options(-fPIC -fno-semantic-interposition)
    string(APPEND CMAKE_SHARED_LINKER_FLAGS " -Wl,-z,defs,-Bsymbolic-functions")
else()
    set(FLOOR_KIND STATIC)
endif()

# An archive only names its objects.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")

# Several build folders and clones share what was compiled once. The cache neither runs the preprocessor nor reads
# the precompiled header again for each file. It looks at the times of what is included: a file that is saved while it
# is compiled would otherwise be known with its new text for the old program.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env
        CCACHE_SLOPPINESS=pch_defines,time_macros
        CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1 CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${CCACHE})
    add_compile_options(-fpch-preprocess)
endif()
