#pragma once

#include "core/Types.h"
#include "levels/writing/Draft.h"
#include "support/ScriptedPlayer.h"

struct MissionEntity;
struct PhotoElement;
class ScenePropController;
class VehicleController;

namespace levels {

class Means;

/// A level as it is played: its words, what they became, and the mission whose row says what the player has.
struct Case {
    const Level& level;
    const Site& site;
    const Vocabulary& vocabulary;
    Json written;
    std::string mission;
    int framesPerSecond = 30; ///< of the machine
    /// What losses said that was not so, in all that was played of it.
    std::shared_ptr<std::set<std::string>> untrue = std::make_shared<std::set<std::string>>();

    /// That can be shot; of this type alone, if one is given.
    std::vector<std::string> Things(std::string_view type = "") const;
    std::vector<std::string> Openers() const; ///< things, people and vehicles that may fall and need not
    double Seconds() const;                   ///< that it is watched
    /// Of the conditions that win or lose it; null when it has none of that type.
    const Json* Element(const char* list, std::string_view type) const;
};

/// The save of who comes to that level of the story; elsewhere the chapter's, up to the last but one: 1-30
/// perfects the Plover.
std::string SaveBefore(const std::string& mission);
bool HasLentRifle(const std::string& mission); ///< until he has one of his own

struct Shot {
    std::string at;  ///< a target, somebody else who may fall, or a thing
    double from = 0; ///< seconds of the fight before which it is not fired
    double wait = 0; ///< seconds after the shot before it
    bool operator==(const Shot& other) const { return at == other.at; }
};

/// Crowded: somebody who has to live is in it.
enum class LineOfFire { Blocked, Crowded, Clean };

/// How he takes a chance.
struct Hand {
    double finds = 0;     ///< seconds until he has found whom he aims at
    double seconds = 0.5; ///< between seeing it and firing
    double late = 0;      ///< seconds, as old is what he sees
    float aside = 0;      ///< metres that he aims beside it, at the most
};

/// One go at a level in the real game, with the weakest weapon and gear that its row
/// allows. Stands at the first moment of the fight.
class Trial : public ScriptedPlayer {
public:
    /// The seed decides what the game draws.
    Trial(const Case& played, bool isMuffled, std::uint64_t seed = 1, bool takesHint = false);

    double Now() const; ///< seconds of the fight
    void RunUntil(double seconds);
    static bool IsOver();
    static void Undress(); ///< down to the first clothes
    static void Endure();  ///< whatever hits him
    static void Frighten(const std::string& person);
    /// Waits for the end. Nothing: it has not come, or is a win.
    std::optional<MissionFailType> AwaitLoss(double longest);

    bool CanLookAt(glm::vec3 point) const;
    bool IsSeen(glm::vec3 point) const; ///< nothing is drawn before it, and the aim gets there
    /// How high so many metres are with all the zoom that he has, of 720.
    float PointsInScope(float height, glm::vec3 at) const;
    static bool IsInPicture(glm::vec3 point);
    static std::string ControlOver(glm::vec3 point); ///< a button, bar or sign of the fight; empty: none
    /// To his chest, or else to his head.
    std::pair<LineOfFire, glm::vec3> LineTo(const NpcController& person) const;
    /// Blocked when it is spent.
    std::pair<LineOfFire, glm::vec3> LineTo(const ScenePropController& thing) const;
    static bool IsInScope(const NpcController& person);
    /// To a part of something that moves.
    LineOfFire LineThrough(glm::vec3 point, const SceneObject& part) const;
    static bool IsInScope(const SceneObject& part);
    static ScenePropController& Thing(const std::string& name);
    /// Of whoever has a timetable.
    static Component& BodyOf(const std::string& name);
    static bool IsAlive(const std::string& name);
    static glm::vec3 MiddleOf(const std::string& name);
    bool HasToLive(const NpcController& npc) const;
    /// Neither the vehicle has to last nor anybody to live who rides, `victim` aside.
    bool IsFreeToFall(const VehicleController& vehicle, const NpcController* victim) const;

    /// Fires these shots until the fight is over, each as soon as its line has been clean for as long as a
    /// hand needs. False when one finds none, or when the fight ends before.
    bool Follow(const std::vector<Shot>& order);
    bool Wins(const std::vector<Shot>& order);
    /// The player's or a partner's, whoever has less: a share.
    double HealthLeft() const;
    /// Shoots until it has fallen. False when that cannot be done within that time.
    bool Fell(const std::string& name, double longest);
    /// Once, whoever he is. False when there is no clean line within that time.
    bool Hit(const NpcController& person, double longest);
    bool Miss(const NpcController& person, double longest); ///< into the ground beside him

    /// Of everybody in the picture there is a part that counts for the game, and for which this holds.
    bool CanPhotograph(const PhotoElement& subject,
                       bool (Trial::*isGood)(glm::vec3) const = &Trial::IsSeen) const;
    void TakePicture(int number); ///< as soon as it can be had
    /// Takes each picture that is wanted as soon as it can be had. Whether this wins.
    bool TakePictures();

    const Case& played;
    Hand hand;

private:
    bool IsMuzzleFree(glm::vec3 point) const;
    /// When `isGood` has held for a moment, and `isOn` holds now; an unsteady hand only believes that.
    bool Fire(const std::function<glm::vec3()>& aim, const std::function<bool()>& isGood,
              const std::function<bool()>& isOn, double longest);
    /// By whichever of them is good first.
    bool FireBy(const std::vector<std::unique_ptr<Means>>& means, double longest);

    double began_ = 0;
    bool isCarried_ = false; ///< his target, by something that goes steadily: anybody keeps up with that
    bool isThing_ = false;   ///< that he aims at, or what hangs above his target: it stands still
    int shots_;
};

} // namespace levels
