#pragma once

#include "engine/base/Ease.h"
#include "engine/world/Component.h"

namespace picture {
class Camera;
}
namespace sound {
class Source;
}

namespace animation {

class Animator;

/// Moves objects along a line of game time: cutscenes, flights of a camera. Places and angles are those seen
/// from the parent. Before its first key nothing is moved, after the last one it stays there.
///     {"type": "Timeline", "places": [{"object": "@camera", "keys": [{"time": 0, "to": [0, 2, 0]},
///                                      {"time": 3, "to": [0, 2, 9], "ease": "SineInOut"}]}],
///      "animations": [{"animator": "@thief", "time": 1.5, "set": "StateID", "to": 8}],
///      "sounds": [{"source": "@horn", "time": 2}]}
class Timeline : public Component {
public:
    struct Key {
        float time = 0; ///< seconds
        glm::vec3 to{0};
        Ease ease = Ease::SineInOut; ///< on the way to this key
        const FieldList& Fields() const;
    };
    struct Track {
        Ref<SceneObject> object;
        std::vector<Key> keys;
        const FieldList& Fields() const;
    };
    struct View {
        float time = 0, to = 45;
        Ease ease = Ease::SineInOut;
        const FieldList& Fields() const;
    };
    struct ViewTrack {
        Ref<picture::Camera> camera;
        std::vector<View> keys;
        const FieldList& Fields() const;
    };
    struct Activation { ///< active from `from` to `to`, inactive before and afterwards
        Ref<SceneObject> object;
        float from = 0, to = 1e9f;
        const FieldList& Fields() const;
    };
    struct Animation { ///< sets a parameter, or plays a clip
        Ref<Animator> animator;
        float time = 0;
        std::string set;
        float to = 1;
        std::string clip;
        const FieldList& Fields() const;
    };
    struct Sound {
        Ref<sound::Source> source;
        float time = 0;
        const FieldList& Fields() const;
    };

    std::vector<Track> places, angles, scales;
    std::vector<ViewTrack> views; ///< fields of view, in degrees
    std::vector<Activation> active;
    std::vector<Animation> animations;
    std::vector<Sound> sounds;
    bool startsAtOnce = true;
    bool loops = false;

    void OnCreated() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

    void Play(); ///< from the beginning
    void Stop(); ///< where it is
    bool IsPlaying() const { return playing_; }
    float Time() const { return time_; }
    float Length() const; ///< time of the last key

private:
    void OnAnimate();
    void Show(float time);
    void Cue(float from, float to);

    bool playing_ = false;
    float time_ = 0;
};

} // namespace animation
