// A test program meets the same surroundings wherever and by whomever it is started: the root folder, no
// display, no loudspeaker, and not the player's own saves.

#include <cstdlib>
#include <unistd.h>

namespace {

[[gnu::constructor(101)]] void EnterSurroundings() {
    if (chdir(ROOT) != 0)
        std::abort();
    setenv("SDL_VIDEODRIVER", "offscreen", true);
    setenv("ALSOFT_DRIVERS", "null", true);
    setenv("LP_NUM_THREADS", "2", false);
    setenv("STILL_AIR_HOME", HOME, true);
}

} // namespace
