#pragma once

#include "levels/places/Place.h"
#include "levels/reading/VehicleKind.h"
#include "levels/reading/Vocabulary.h"

namespace levels {

/// A line of a timetable: `table 2: serve 6 with folder, call next`.
struct Step {
    Line line;
    std::optional<Spot> spot{}; ///< none: where he is
    std::string row{};          ///< that was named in place of a spot
    std::string gait = "walk";
    std::string doing{};            ///< empty: only goes there
    std::optional<float> seconds{}; ///< none: until something calls
    std::string held{};
    std::optional<Phrase> feat{};  ///< in place of something done
    std::optional<Phrase> order{}; ///< in place of all of the above
    std::vector<Phrase> endings{};

    std::string Attacks() const;                             ///< whom; "Robin" is the player. Empty: nobody
    const Phrase* Picture() const;                           ///< that is to be taken while it lasts, or null
    bool IsGone() const;                                     ///< he has got where he must not get
    bool IsLast() const;                                     ///< or where he should
    bool Ends() const;                                       ///< by itself, and the next line follows
    bool Leaves() const { return doing.empty() && !Ends(); } ///< and only goes somewhere, for good
};

/// What somebody does `when` something happens.
struct Answer {
    Phrase reason;
    std::vector<Step> steps;

    /// He leaves a line without seconds for the next one.
    bool IsGoOn() const {
        return !steps.empty() && steps.front().order && steps.front().order->form == "go on";
    }
    /// It sends in waves, in place of the beginning of the fight.
    bool IsCome() const {
        return !steps.empty() && steps.front().order && steps.front().order->form == "come";
    }
};

/// Where a vehicle stands, and how.
struct Pose {
    glm::vec3 at{0};
    float yaw = 0;

    glm::vec3 ToWorld(glm::vec3 within) const;
};

/// What a vehicle or a machine has beside a name and a timetable.
struct Vehicle {
    const VehicleKind* kind = nullptr;
    std::shared_ptr<const Road> road{}; ///< null: a machine, which never moves
    Pose stands{};                      ///< a machine
    std::string ahead{};                ///< that pulls it
    float behind = 0;                   ///< so many metres

    Pose At(float place) const; ///< of its road
};

/// Somebody with a timetable.
struct Person {
    Line line;
    std::string name;
    Figure figure;
    std::vector<Phrase> traits{}; ///< his role among them
    std::vector<Step> steps{};    ///< the first one has a spot
    std::vector<Answer> answers{};
    std::optional<Vehicle> vehicle{};

    bool Is(std::string_view trait) const { return FindPhrase(traits, trait) != nullptr; }
    bool IsTarget() const { return Is("target"); }
    bool IsEnemy() const { return IsTarget() || Is("foe"); }
    bool ComesInWaves() const { return Is("waves # of # to # *"); }
    bool IsSubject() const; ///< somebody to be photographed
    bool IsWanted() const { return IsTarget() || IsSubject(); }
    const Spot& Home() const { return *steps.front().spot; }
    bool StaysPut() const;   ///< his timetable has one spot
    bool LooksAbout() const; ///< turns round where he stands, for a line that says what he faces there
    bool IsCalledOn() const; ///< something ends his lines that have no seconds
    /// Where he asks what this answer waits for; null when he hears of it anywhere.
    const Step* AsksAt(const Answer& answer) const;
    bool GoesRound() const { return steps.back().seconds || steps.back().order; }
    /// His timetable begins anew, by itself or because he is called on.
    bool ComesRound() const { return GoesRound() || (IsCalledOn() && !steps.back().IsLast()); }
    bool Rides() const; ///< at some time
    bool RidesOn(const std::string& which) const;
    /// Of a vehicle: it comes from the beginning of its road each time.
    bool ComesAnew() const { return vehicle && vehicle->road && !vehicle->road->isRound && GoesRound(); }
    bool GetsAway() const; ///< of a vehicle
    float Begins() const;  ///< of a vehicle: where on its road
    /// Of a vehicle: where it stands at each of its lines.
    std::vector<std::pair<const Step*, Pose>> Places() const;
    std::vector<const Step*> AllSteps() const;
    bool Calls(const std::string& word) const;
};

/// Has the portrait's looks, and has to live.
bool LooksLike(const Person& other, const Person& target);

/// What a file `*.level` says.
struct Level {
    std::string id; ///< of its row, and the name of its file
    Line title, where, briefing;
    const Place* place = nullptr;
    std::string hour, roof;
    bool hasCamera = false; ///< and no rifle: what counts are pictures
    Spots spots;            ///< of the place, and its own
    std::vector<Phrase> settings;
    std::vector<Person> people;

    const Phrase* Setting(std::string_view form) const { return FindPhrase(settings, form); }
    const Roof& View() const { return place->roofs.at(roof); }
    glm::vec3 Looks() const; ///< the middle of the first picture
    /// The target is told by where he is, by his outline or by how he moves, and not by a detail.
    bool IsKnownFromAfar() const;
    std::vector<const Person*> Targets() const; ///< or, with the camera, those to be photographed
    /// Wanted, or looks like somebody who is: the player has to be able to aim at him.
    bool IsSuspect(const Person& person) const;
    const Spot& SpotCalled(const std::string& name, const Line& line) const;
    const Person* Find(const std::string& name) const;
    bool IsAttacked(const std::string& name) const; ///< a person or a vehicle; "Robin" is the player
};

} // namespace levels
