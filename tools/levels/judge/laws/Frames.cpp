// A level is as fair on a slow machine.
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// First what has won at the usual rate; other moments may be the good ones there.
std::string WhatSlownessLoses(const Case& played, const Play& play) {
    Case slow = played;
    slow.framesPerSecond = 15;
    const std::string complaint =
        "cannot be won at " + std::to_string(slow.framesPerSecond) + " frames a second";
    if (play.hasCamera)
        return Trial(slow, false).TakePictures() ? "" : complaint;
    if (Trial(slow, true).Wins(play.muffled))
        return "";
    Watch watch(slow);
    watch.LookFurther(slow);
    double healthLeft = 1;
    return FindOrder(slow, watch, true, healthLeft).empty() ? complaint : "";
}

constexpr RuleOfWin frameRules[]{WhatSlownessLoses};

} // namespace

constinit const Law FrameLaw{.ofWin = frameRules};

} // namespace levels
