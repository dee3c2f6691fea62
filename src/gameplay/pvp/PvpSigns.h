#pragma once

#include "core/Types.h"

struct Player;

/// What matches ask of their screens, which set these. Until then nothing is shown.
struct PvpSigns {
    /// `isPoint`: a round of the duel has just been decided.
    static inline void (*showScore)(int own, int others, bool isPoint) = [](int, int, bool) {};
    static inline void (*showTime)(int seconds, bool isOvertime) = [](int, bool) {};
    /// Only a forced one takes the place of one that stands there.
    static inline void (*warn)(std::string_view textId, bool force, bool passes) = [](std::string_view, bool,
                                                                                      bool) {};
    static inline void (*showKill)(const Player& killer, const Player& victim,
                                   PvpCamp killerSide) = [](const Player&, const Player&, PvpCamp) {};
    static inline void (*showProtection)(bool isProtected) = [](bool) {};
};
