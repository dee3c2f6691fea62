#pragma once

#include <functional>
#include <string>
#include <vector>

namespace desk {

/// What the host needs of the game's tables, which it cannot see. The boot hands it over.
struct Supplies {
    struct Gear {
        std::string id;
        int power = 0, best = 0; ///< fight power that it brings, as it is and after all its upgrades
    };
    // What invented players wear and drive. Each list begins with the weakest.
    std::vector<Gear> weapons; ///< with the power of somebody who wears nothing
    std::vector<std::string> cars;
    std::vector<std::vector<Gear>> gear; ///< for each part of the body
    std::vector<std::string> countries;

    /// As a letter holds them: "Item_101_600". None for a place, counted from 1, that earns nothing.
    std::function<std::vector<std::string>(const std::string& board, int place)> rewardsOf =
        [](const std::string&, int) { return std::vector<std::string>(); };
    /// A text in the player's language, with `value` in place of "{0}".
    std::function<std::string(const std::string& id, const std::string& value)> say =
        [](const std::string& id, const std::string&) { return id; };
};

} // namespace desk
