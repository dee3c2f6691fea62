#pragma once

#include "engine/animation/machines/Playback.h"
#include "engine/world/SceneObject.h"

#include <optional>

namespace animation {

class Body;

/// Hears when states of an Animator begin and end, by the numbers that its machine gives them. An end comes
/// at most once for each beginning, and before the next one begins.
class IAnimListener {
public:
    virtual ~IAnimListener() = default;
    virtual void OnAnimStart(int state) = 0;
    virtual void OnAnimEnd(int state) = 0;
};

/// Moves the Body beside it, the children that its clips name, or both, once a frame after all scripts and
/// with game time. What a clip calls by name goes to the components of this object as a message with a whole
/// number: `OnMessage("DoShoot", "1")`.
class Animator : public Component {
public:
    std::string machine;            ///< `people` is content/clips/people.machine; empty: it rests
    std::string clip;               ///< plays this one instead of the machine's states while it is not empty
    float speed = 1;                ///< 0 holds everything
    std::vector<std::string> start; ///< in content: parameters as in `StateID=8`, set from the beginning

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

    /// Begins anew in another machine. Throws models::FormatError.
    void SetMachine(const std::string& name);

    /// Whole numbers, fractions, flags (0 or 1) and triggers (without a value). Unknown ones are ignored.
    void Set(std::string_view parameter, float value = 1);
    float Get(std::string_view parameter) const; ///< 0 for unknown ones

    const std::string& StateName() const;
    /// Sets the listener of one reporting state or of all. A new one replaces the old, null removes it.
    void Listen(int state, IAnimListener* listener);
    void Listen(IAnimListener* listener);
    std::vector<int> ReportingStates() const;

private:
    struct Part {
        Ref<SceneObject> object;
        Transform rest, from; ///< as authored, and when the clip began
    };

    void AddPart(const std::string& name);
    void OnAnimate();
    float WayGone(float seconds);
    void MoveParts();
    void Tell(const Playback::Happening& happening);

    std::optional<Playback> playback_;
    Ref<Body> body_;
    std::map<std::string, Part, std::less<>> parts_;
    std::uint32_t seen_ = 0; ///< the clip that `Part::from` belongs to
    std::map<int, Ref<IAnimListener>> listeners_;
    std::optional<int> heard_; ///< the running state, when a listener was told of its start
    std::string forced_;
    glm::vec3 last_{0};
};

} // namespace animation
