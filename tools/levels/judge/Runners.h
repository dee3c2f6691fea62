#pragma once

#include "levels/judge/Onlooker.h"

namespace levels {

/// Fires in thought at every target that runs in plain sight once somebody has shot: a moment too late, as
/// hands are, and a moment too early, as who aims ahead of him. Knows how often that would have killed
/// somebody who has to live.
class Runners : public Onlooker<Runners> {
public:
    static constexpr double Pause = 0;

    void Begin(); ///< with the first shot by itself
    void Look();
    std::string Fault() const; ///< or nothing

    void OnCreated() override;

private:
    static constexpr std::array late{0.15, 0.25, -0.15}; ///< seconds
    /// At one target that come so late.
    struct Shots {
        int all = 0, deadly = 0;
        std::string victim{};
    };
    struct Shot {
        std::string target;
        std::size_t kind;
        double at; ///< second of the fight
        glm::vec3 aim;
    };
    void Follow(const NpcController& target);
    void Fire(const Shot& shot);

    double end_ = 0;  ///< of his shots; 0 before the first
    double next_ = 0; ///< when he looks for targets again
    std::map<std::string, std::pair<double, glm::vec3>> seen_; ///< when and where each target was
    std::vector<Shot> coming_;
    std::map<std::string, std::array<Shots, late.size()>> shots_; ///< by target
};

} // namespace levels
