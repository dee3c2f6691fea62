#pragma once

#include "engine/sound/Source.h"

/// Lets single sources grow louder or softer over game time. A source has one fade: a new one takes the place
/// of the old one, whose end action is then never called.
class SoundFades {
public:
    using Action = std::function<void()>;
    using Source = Ref<sound::Source>;

    /// From silence. Speeds are volume a second.
    void In(Source source, float maxVolume, float speed, Action end);
    /// To silence; then the source stops.
    void Out(Source source, float speed, Action end);
    void Step(float seconds);

private:
    struct SoundElement {
        Source audioSource;
        float maxVolume, fadeSpeed;
        enum class Fade { None, In, Out } fade;
        Action callback;
    };
    void Register(SoundElement element);
    static void Step(SoundElement& element, float seconds);

    std::vector<SoundElement> elements_;
};
