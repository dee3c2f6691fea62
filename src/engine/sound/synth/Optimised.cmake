# The build itself renders the sounds with these rooms, so they are fast in every build.
add_compile_options(-O2)
set(CMAKE_DISABLE_PRECOMPILE_HEADERS ON)
