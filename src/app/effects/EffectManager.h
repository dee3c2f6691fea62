#pragma once

#include "app/effects/EffectController.h"
#include "core/TSingleton.h"

#include <map>

/// Plays effects by the id of their row and uses finished ones again. What cannot be played answers null,
/// without a word: `if (const Ref<EffectController> flash = ..PlayEffect("110", ..))`.
class EffectManager : public TSingleton<EffectManager> {
public:
    using Effect = Ref<EffectController>;

    void Init(); ///< reads rows and templates

    /// With a life time of 0 it plays until it is hidden.
    Effect PlayEffect(std::string_view id, SceneObject* parent, glm::vec3 position, glm::vec3 angles,
                      float scale, float liveTime);
    /// The same with one of its own that is never used again.
    Effect PlayEffect2(std::string_view id, SceneObject* parent, glm::vec3 position, glm::vec3 angles,
                       float scale, float liveTime);
    Effect PlayLockEffect(SceneObject* parent, glm::vec3 position, glm::vec3 angles, float scale);
    /// A speech bubble; with `perspective` it is drawn over the scene.
    Effect PlayEmojiEffect(int emoji, SceneObject* parent, glm::vec3 position, glm::vec3 angles, float scale,
                           bool perspective);
    /// The same with one of its own, which keeps its angles.
    Effect CreateEmojiEffect(int emoji, SceneObject* parent, glm::vec3 position, glm::vec3 angles,
                             float scale, bool perspective);

    Effect GetEffectCtrl(std::string_view id); ///< a hidden one, or a new one
    /// One of its own, in its place but not playing.
    Effect CreateEffectCtrl(std::string_view id, SceneObject* parent, glm::vec3 position, glm::vec3 angles,
                            float scale, bool overRotate = false);
    void ClearPool(); ///< forgets them; they end with their scene

private:
    struct Kind {
        const EffectEntity* row;
        SceneObject* original; ///< null when there is no such template
        std::vector<Effect> pool;
    };
    Kind* Find(std::string_view id);
    static Effect Create(const Kind& kind);
    static bool PlayBubble(EffectController& bubble, int emoji, bool perspective);

    std::map<std::string, Kind, std::less<>> kinds_;
};
