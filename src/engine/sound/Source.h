#pragma once

#include "engine/sound/Voice.h"
#include "engine/world/Component.h"

namespace sound {

/// Plays a clip in real time, whatever the game's time scale is. Distance changes nothing: the game sets the
/// volume.
class Source : public Component {
public:
    std::string clip;         ///< "Click" is the resource "sounds/Click"
    bool loop = false;        ///< counts from Play on
    bool playsAtOnce = false; ///< as soon as it is active
    bool isFlat = false;      ///< heard in the middle, wherever its object stands
    float volume = 1;         ///< 0 to 1; a change is heard at the end of the frame

    void Play(double from = 0); ///< seconds after its beginning
    void Stop();
    void Pause();
    void Resume(); ///< where it was paused
    /// False when it has ended or is paused. Follows the clock of the world, also where nobody hears
    /// anything.
    bool IsPlaying() const;

    const FieldList& Fields() const override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterFrame() override;
    void OnPaused(bool paused) override;

private:
    std::optional<glm::vec3> HeardAt() const;

    std::unique_ptr<Voice> voice_;
    double endsAt_ = 0;   ///< real time of the world; endless while it loops
    double leftOver_ = 0; ///< seconds, while it is paused
};

} // namespace sound
