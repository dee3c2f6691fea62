#pragma once

#include "levels/reading/Stock.h"
#include "levels/writing/Route.h"

namespace levels {

/// The template of a level, with the crowd of that draw, or else of the one that the level names. Throws
/// std::runtime_error with all faults, one a line.
Json TemplateOf(const Level& level, Stock& stock, std::optional<int> draw = {});

/// What is to be photographed.
struct Subject {
    static constexpr int LeastZoom = 10; ///< of 100: after the first turn of the wheel
    glm::vec3 at;
    float tall = 1.8f; ///< as a person
};

/// A vehicle where it stops, or burns, or what the level has set up on the ground.
struct Parked {
    Pose stands;
    glm::vec3 size;
};

/// A template while it is being written.
struct Draft {
    Draft(const Level& level, Stock& stock);

    /// `who` joins the one element of that type.
    void WonBy(const std::string& type, const std::string& who);
    void LostBy(const std::string& type, const std::string& who = "");
    /// Without names `NonTargetDied` sleeps where there are no targets, and counts those who may fall besides
    /// them. So there all others are listed. Only who is to be kept belongs to `TargetDied`.
    void ListBystanders(const std::vector<Person>& some);
    void AddThing(const std::string& name, const Line& line);
    /// One more picture that the player has to take. Answers its number.
    int AddSubject(const std::string& who, const Subject& subject, const Line& line);
    /// People of that figure, by their names; `word` may be its plural. Refuses when there are none.
    std::vector<std::string> AllCalled(const std::string& word, const Line& line) const;
    /// Of a thing that this level has, by its name; null without it.
    Json* ThingCalled(const std::string& name);
    /// Whoever is there falls with it, and is tied to it only so long.
    bool IsStoodOn(const std::string& name);
    /// The limits of the aim take in what is seen of this way, up to so many metres above it.
    void AimAlong(const Way& way, float top = 1.3f);
    /// Of a partner as he is without gear; others fall by one shot of the weakest weapon.
    double HealthOf(const std::string& name) const;
    /// Refuses a name that is no person and no thing of this level.
    void Need(const std::string& name, const Line& line) const;

    /// Keeps to the right, and goes around holes, parked vehicles and those who stay where they are.
    std::optional<Way> FindWay(const Spot& from, const Spot& to) const;
    Way WayBetween(const Spot& from, const Spot& to, const Line& line) const; ///< refuses when there is none
    /// A corner of his own behind a door or an exit: a heap of people would keep the physics busy.
    glm::vec3 CornerOf(const Person& person, const Spot& refuge);
    /// Everybody who is tied to that person by calls, himself included.
    std::vector<std::string> CircleOf(const Person& person) const;

    const Level& level;
    Stock& stock;
    const Site& site;
    Json controller, player;                         ///< the values of MainController and PlayerController
    Json things = Json::array();                     ///< objects beside the people
    std::vector<glm::vec3> aims;                     ///< that the limits of the aim have to take in
    std::vector<glm::vec3> standing;                 ///< where somebody stays for good
    std::vector<glm::vec3> holes;                    ///< into which the one who is being written might run
    std::vector<Parked> parked;                      ///< through which he might run
    std::vector<Subject> subjects;                   ///< of pictures
    std::set<std::string> mayFall;                   ///< and need not
    std::vector<Json> traffic;                       ///< vehicles without a name, and effects
    std::map<std::string, std::vector<Json>> aboard; ///< of a vehicle: people, and points on its deck
    std::map<std::string, std::string> drivers;      ///< of vehicles, from the beginning

private:
    struct Refuge {
        std::vector<glm::vec3> corners;
        std::map<std::string, std::size_t> guests; ///< in the order in which they came
    };
    std::map<std::string, Refuge> refuges_;
};

/// What people use, or fall with.
enum class ThingRow { Other, Ladder = 300, Cover, Railing, Board, Barrier = 402 };
ThingRow RowOf(const Json& component);

/// Something of the place that can be shot.
struct Thing {
    Draft& draft;
    const Entry& entry;
    Json component;
    Json placed = Json::object(); ///< otherwise than by `facing`
};

} // namespace levels
