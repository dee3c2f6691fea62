#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Sees who stands inside somebody else for longer than one who passes him.
class Crowding : public Component {
public:
    static Crowding& In(Trial& trial);
    void OnFrame() override;

    std::set<std::string> pairs; ///< so far

private:
    const Trial* trial_ = nullptr;
    double now_ = 0;                         ///< second of the fight
    std::map<const void*, glm::vec3> stood_; ///< everybody, at the last look
    std::map<std::string, double> since_;    ///< of each pair that stands so now
};

} // namespace levels
