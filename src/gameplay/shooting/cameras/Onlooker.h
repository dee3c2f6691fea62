#pragma once

#include "gameplay/shooting/cameras/InTheWay.h"
#include "gameplay/shooting/cameras/Lookout.h"
#include "gameplay/shooting/cameras/Tumble.h"

class VehicleController;

/// Watches somebody fall, for the films that end a fight: it knows from where he is seen best and whether
/// there is more to see, and leaves out of the picture who and what hides him. A vehicle may carry him on:
/// places are told as if it stood still, and `Drift` is the way that it has gone. Whoever changes a number
/// here, or in what it owns, looks at the last pictures of the levels: `bench/life films`.
class Onlooker {
public:
    /// Before he falls: looks for a place from where all of these are seen, as he may come to any of them.
    static Lookout Foresee(const Lookout::View& view, std::vector<glm::vec3> places,
                           const SceneObject& person);

    /// The way of his fall is flat; `eye` is the best place until he falls otherwise than expected.
    void Begin(const SceneObject& person, glm::vec3 wayOfFall, glm::vec3 eye);
    /// Once a frame. The film is at `eye` now, and has gone this share of its way to the best place.
    void Watch(const Lookout::View& view, glm::vec3 eye, float arrived = 1);
    /// They fade in these seconds.
    void LeaveOutOthers(glm::vec3 eye, float seconds);
    void BringBackOthers() { others_.BringBack(); }

    glm::vec3 BestEye() const { return eye_; } ///< glides round him when it changes
    glm::vec3 Middle() const { return middle_; }
    glm::vec3 Drift() const { return drift_; }
    bool SeesHim() const { return isSeen_; } ///< or he fell behind something
    bool FollowsFall() const;                ///< he has not come to rest

private:
    static constexpr float Settled = 0.8f; ///< share of the way from which on the film hardly moves

    void FollowVehicle(glm::vec3 him);
    void Judge(const Lookout::View& view, const Subject& him, glm::vec3 eye);
    void SearchOn();
    float LeastGain() const;

    Ref<const SceneObject> person_;
    glm::vec3 wayOfFall_{0};
    Ref<VehicleController> vehicle_;       ///< on which he rides
    glm::vec3 began_{0}, vehicleBegan_{0}; ///< where he was, and it
    glm::vec3 drift_{0};

    glm::vec3 eye_{0}, goal_{0}; ///< the best place moves to the goal
    glm::vec3 middle_{0};        ///< of him
    float arrived_ = 0;
    std::optional<Subject> judged_; ///< how he lay when the goal was judged last
    double judgedAt_ = 0;
    std::optional<Lookout> search_; ///< for a better goal
    glm::vec3 driftThen_{0};        ///< when that began
    bool isSeen_ = true, isFalling_ = true;
    Tumble fall_;
    InTheWay others_;
};
