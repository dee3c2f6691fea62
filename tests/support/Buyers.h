#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>

struct MissionEntity;

// Who gets ready for the levels of the story, and what that costs him in coins. Infinite where nothing helps.

/// Does what the game tells him until nothing is red.
float Obey(const MissionEntity& mission);

/// Whom nobody advises: he knows all prices, and takes the cheapest way to a weapon that is enough.
struct Miser {
    using Levels = std::array<int, 4>; ///< of ammo, body, muzzle and scope
    struct Way {
        float coins;
        std::string weapon{};
        Levels levels{};
    };

    std::map<std::string, Levels> owns;
    /// The zoom from which on nobody looks small in a mission, as he has seen it there. Where he hasn't, he
    /// believes the game.
    std::map<std::string, float> seen{};

    Way To(const MissionEntity& mission) const;
    float GetReady(const MissionEntity& mission);
    /// What he has won, and the first rifle, which got the best of all parts in the first chapter.
    void TakeGifts(const MissionEntity& next);
};

/// For each from 1-4 on to which the player brings a weapon of his own. Then he has won it.
void InEachLevel(const std::function<void(const MissionEntity&)>& act);
