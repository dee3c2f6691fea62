#pragma once

#include "gameplay/side/range/TargetBase.h"

enum class TargetMode { Static, Move, Both }; ///< `Both`: each board decides for itself
constexpr auto NamesOf(TargetMode) { return std::to_array<std::string_view>({"Static", "Move", "Both"}); }

/// A place of the shooting range where boards rise, one at a time. They fall along its x, away from a player
/// who stands behind it, and slide along its z.
class TargetSpawn : public Component {
public:
    // Authored.
    TargetMode targetMode = TargetMode::Static;
    float moveDuration = 1; ///< seconds from one side to the other
    float moveDis = 0;      ///< metres to either side

    const Ref<TargetBase>& Target() const { return target_; } ///< empty: the place is free
    void CreateTarget(TargetColour colour, TargetBase::Call hited, TargetBase::Call ended);
    void HideTarget();
    void ClearChild(); ///< at once

    void OnCreated() override { ClearChild(); }
    const FieldList& Fields() const override;

private:
    Ref<TargetBase> target_;
};
