#pragma once

#include "gameplay/shooting/cameras/CameraBase.h"
#include "gameplay/shooting/weapons/BreathingSetting.h"

#include "core/Types.h"

/// The eyes of a player who walks from one place to the next, or a look over the shoulder.
class CameraMove : public CameraBase {
public:
    // Authored.
    float xPeak = 1.1f, yPeak = 1.1f, cycle = 2, interval = 0.2f; ///< of the sway, see BreathingSetting
    bool active = false;                                          ///< somebody uses it

    glm::vec2 targetAngles{0}, CurrentAngles{0}; ///< pitch and yaw in degrees: the aim, and the picture

    void Apply(bool apply, PlayerView view);
    void StartBreathing() { breathingSetting.StartBreathing(); }
    void EndBreathing() { breathingSetting.EndBreathing(); }
    void RefreshEditor(); ///< takes over changed values of the sway

    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    const FieldList& Fields() const override;
    CameraType Role() const override { return CameraType::Move; }

private:
    void PlayerViewChangedCallback(PlayerView view);
    void InitBreathing();

    BreathingSetting breathingSetting;
    PlayerView playerView = PlayerView::First;
};
