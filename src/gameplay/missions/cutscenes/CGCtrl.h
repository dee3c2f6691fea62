#pragma once

#include "app/ui/payloads/Films.h"
#include "engine/sound/Source.h"
#include "engine/world/Scenes.h"

class BundleState;

/// On the root of a cutscene: brings the scene that it plays in, starts the timeline beside it, counts its
/// time and says when it has ended. Each shot is an object with its camera, its CGCaption and a timeline of
/// its own; the timeline of the root switches from one to the next.
class CGCtrl : public Component {
public:
    using Action = std::function<void()>;

    // Authored.
    std::string additiveScene; ///< empty: plays where the player is
    glm::vec3 pos{0};
    float cgDuration = 15; ///< seconds
    CGPanelType cGPanelType = CGPanelType::Com_Mask2;
    Ref<sound::Source> music; ///< all other sources are sounds

    void Init(int id, bool startCG, Action ready, Action end);
    int CGIndex() const { return index_; }
    bool IsPlaying() const { return isStart_; }

    /// Whether this cutscene was once seen to its end. Only then can it be skipped.
    static bool WasSeen(int id);

    void OnCreated() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    friend class CGMgr;
    void LoadScene();
    Routine BeginIfItFails(Ref<SceneLoad> load);
    void SceneLoaded(const std::string& name, SceneKind kind);
    void Begin();
    void PassCGAction();

    int index_ = 0;
    bool besideMission_ = true;
    bool awaitsScene_ = false, isStart_ = false, isSkip_ = false;
    float timer_ = 0;
    Action initedCallback_, endCallback_;
    BundleState* sceneBundle_ = nullptr;
};

constexpr auto NamesOf(CGPanelType) {
    return std::to_array<std::string_view>({"Com_Mask1", "Com_Mask2", "None"});
}
