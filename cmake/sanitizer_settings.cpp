// The graphics driver is unloaded before leaks are reported, so that its few one-time leaks have no name.
// Kept loaded, they can be told apart from ours.
extern "C" int dlclose(void*) { return 0; }

extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libgallium\nleak:libEGL_mesa\nleak:libGLX_mesa\n"
           "leak:libdbus-1\nleak:libLLVM\nleak:libfontconfig\nleak:libpango\n";
}

// The sanitizer guesses where the thread-local data of a loaded driver lies. Now and then it guesses wrong,
// and the search for leaks crashes at the end of a sound run.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
