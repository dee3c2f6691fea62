#pragma once

#include "core/Types.h"
#include "levels/writing/Draft.h"
#include "support/ScriptedPlayer.h"

struct MissionEntity;

namespace levels {

/// A level as it is played: its words, what they became, and the mission whose row says what the player has.
struct Case {
    const Level& level;
    const Site& site;
    const Vocabulary& vocabulary;
    Json written;
    std::string mission;

    /// The components of the thing that is to fall on that target; null when a bullet may do it.
    const Json* ThingFor(const Person& target) const;
    double Seconds() const; ///< that it is watched
};

struct Shot {
    const Person* target;
    double from = 0; ///< seconds of the fight before which it is not fired
};

/// One go at a level in the real game, at 30 frames a second, with the weakest weapon that its row allows.
/// Stands at the first moment of the fight.
class Trial : public ScriptedPlayer {
public:
    Trial(const Case& played, bool isMuffled);

    double Now() const; ///< seconds of the fight
    void RunUntil(double seconds);
    static bool IsOver();
    /// Waits for the end. Nothing: it has not come, or is a win.
    std::optional<MissionFailType> AwaitLoss(double longest);

    bool IsSeen(glm::vec3 point) const; ///< nothing is drawn before it, and the aim gets there
    static bool IsInPicture(glm::vec3 point);
    enum class Line { Blocked, Crowded, Clean }; ///< crowded: somebody who is no target is in it
    /// To his chest, or else to his head.
    std::pair<Line, glm::vec3> LineTo(const NpcController& person) const;
    /// Whether that thing would hit him and nobody else, if it came down now.
    static bool IsBelow(const Json& thing, const NpcController& person);
    bool CanHit(const Json& thing) const;

    /// Whether this wins. Each shot waits until its line has been clean for as long as a hand needs.
    bool Follow(const std::vector<Shot>& order);
    /// False when there is no clean line within that time.
    bool Hit(const NpcController& person, double longest);
    bool Miss(const NpcController& person, double longest); ///< into the ground beside him

    static glm::vec3 MiddleOf(const SceneObject& subject); ///< of a picture
    /// Takes each picture that is wanted as soon as it can be had. Whether this wins.
    bool TakePictures();

    const Case& played;

private:
    /// When `isGood` has held for a moment, and `isOn` holds now.
    bool Fire(const std::function<glm::vec3()>& aim, const std::function<bool()>& isGood,
              const std::function<bool()>& isOn, double longest);
    static glm::vec3 MiddleOf(const Json& thing);

    double began_ = 0;
};

} // namespace levels
