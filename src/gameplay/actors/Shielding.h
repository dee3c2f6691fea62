#pragma once

#include "engine/world/Component.h"

class ActionBase;
class NpcController;

/// Somebody who is attacked at arm's length: he drops what he does and shields himself. When nobody is left
/// who strikes him, he goes on where he was. Nobody shields himself who runs away, or who rides.
class Shielding : public Component {
public:
    std::string anim; ///< authored

    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    static constexpr double SecondsToCalm = 1.5; ///< longer than between two blows

    static bool IsBeset(const NpcController& self);
    void Drop(NpcController& self);
    void TakeUp(NpcController& self);

    Ref<ActionBase> dropped_; ///< while he shields himself
    std::string did_;         ///< its animation
    double beset_ = 0;        ///< game seconds, the last time
};
