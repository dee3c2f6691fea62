#pragma once

#include "core/EventsManager.h"
#include "engine/world/SceneObject.h"

class NpcController;

/// Somebody whom nothing frightens. When a person drops beside him, before his eyes, or when he comes upon
/// one who lies there, he starts and looks there for a moment; then he goes on, as if nothing were. Calls "is
/// startled", for a bubble over his head.
class Startled : public Component {
public:
    static constexpr float Reach = 6;         ///< metres to one who drops
    static constexpr float ReachOfBody = 3;   ///< metres to one who lies there
    static constexpr float FieldOfView = 200; ///< degrees
    static constexpr double SecondsOfLook = 2;

    std::vector<Ref<SceneObject>> answered; ///< authored: people whose fall he answers in another way

    void OnCreated() override;
    void OnFrame() override;
    bool IsStartled() const { return since_ >= 0; }
    const FieldList& Fields() const override;

private:
    void Hear(const EventsManager::Thrown& event);
    void ComeUponBodies();
    void Start(glm::vec3 fallen);
    bool Sees(glm::vec3 place, float reach) const;
    float TurnTo(glm::vec3 place) const; ///< degrees to the right of where he faces
    void Show(float start, float look);

    std::vector<Ref<SceneObject>> unseen_; ///< who has fallen without his notice
    glm::vec3 fallen_{0};
    double since_ = -1; ///< game seconds; below 0 while he is calm
};
