#pragma once

#include "core/PanelName.h"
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

/// What the event hub knows of a mode. A mode whose windows this game does not have stays closed.
struct EventMode {
    static const EventMode& Of(ActivityType type);

    PanelName window;       ///< without which there is no such mode
    const char* opensWith;  ///< text id
    const char* badge;      ///< picture of what it pays
    const char* tip;        ///< shown once, when it is open for the first time
    bool (*hasReached)();   ///< the player has come far enough
    RoundsLeft (*rounds)(); ///< null when a ticket is its price
    std::optional<BundledContent> content;

    bool IsOpen() const;
    const char* WhyClosed() const; ///< text id
    // Of the mode's scenes and levels; the id is a region's number for agents.
    bool IsReady(const std::string& id) const;
    void Request(const std::string& id) const;
};
