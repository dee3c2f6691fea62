#pragma once

#include "core/Types.h"

#include <optional>
#include <string>

enum class BundledContent;

/// How often a mode can still be begun today.
struct RoundsLeft {
    int free = 0;
    int films = 0; ///< for a film each, when the free ones are used up

    bool NeedsFilm() const { return free <= 0 && films > 0; }
    int Next() const { return free > 0 ? free : films; } ///< of the kind that is due
};

/// What the event hub knows of a mode.
struct EventMode {
    static const EventMode& Of(ActivityType type);

    const char* opensWith;  ///< text id
    const char* badge;      ///< picture of what it pays
    const char* tip;        ///< shown once, when it is open for the first time
    bool (*isOpen)();       ///< the player has come far enough
    RoundsLeft (*rounds)(); ///< null when a ticket is its price
    std::optional<BundledContent> content;

    // Of the mode's scenes and levels; the id is a region's number for agents.
    bool IsReady(const std::string& id) const;
    void Request(const std::string& id) const;
};
