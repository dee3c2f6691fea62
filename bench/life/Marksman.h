#pragma once

#include "engine/base/Random.h"
#include "gameplay/actors/NpcController.h"
#include "support/ScriptedPlayer.h"

/// How well somebody plays.
struct Skill {
    const char* name;
    double late; ///< seconds before he acts on what he sees
    int misses;  ///< of a hundred shots
};
inline constexpr std::array Skills{Skill{"slow", 0.8, 35}, Skill{"usual", 0.5, 25}, Skill{"good", 0.25, 10}};

/// Fights with mouse and keys alone, in any mode, as well as his skill lets him.
class Marksman {
public:
    Marksman(ScriptedPlayer& player, const Skill& skill, std::uint64_t seed)
        : player(player), skill_(skill), chance_(seed) {}

    ScriptedPlayer& player;

    /// Until it is over, or he has had enough. Between two fights he takes the first card.
    void PlayUntil(const std::function<bool()>& isOver);
    int Fights() const { return fights_; } ///< so far; a duel has two or three
    double SecondsOfFights() const { return seconds_; }

private:
    void Act();
    void ShootBoard();
    void ShootFoe();
    void Steer();
    void Fire(const std::function<glm::vec3()>& aim, const std::function<bool()>& isThere);

    const Skill skill_;
    Random chance_;
    Ref<NpcController> foe_; ///< at whom he looks
    int fights_ = 0;
    double seconds_ = 0;
};
