#pragma once

#include "levels/reading/VehicleKind.h"
#include "levels/text/Word.h"

#include <map>

namespace levels {

/// Something that people do where they are, or a way of getting about.
struct Doing {
    int animation = 0;
    int seated = 0;   ///< the same on a seat; 0: there is none
    double speed = 1; ///< of a gait
    std::vector<std::string>
        uses{}; ///< when passers-by do it: "errand", "company", the clip of a model's spot
    std::vector<std::string> tellers{}; ///< words of a briefing that tell people by it
    bool isOnRope = false;              ///< that carries him

    bool IsGait() const { return animation / 100 == 2 || animation / 100 == 8; }
};

/// A body and a look.
struct Figure {
    Line line;
    std::string name;
    std::string body, prefab;                ///< the row of `Npc`, and its template
    std::string bodyModel;                   ///< what that template shows
    std::string model, settings;             ///< what this figure shows
    std::map<std::string, std::string> ways; ///< doings that it replaces by others

    /// Takes over a model or a parameter such as `hat=cap`.
    void Wear(const std::string& word);
    std::string Look() const; ///< as NpcController has it; empty: that of the body
};

/// What the files `*.doings` and `*.figures` of `content/levels` say.
class Vocabulary {
public:
    Vocabulary(const Content& content, Faults& faults);

    /// "waiter", "waiters" or "waiter hat=cap". Refuses what is unknown, and a look that changes the build.
    Figure FigureOf(const std::string& said, const Line& line) const;
    const Doing& DoingOf(const std::string& word, const Line& line) const;
    std::vector<std::string> DoingsFor(const std::string& use) const;

    std::map<std::string, Doing> doings;
    const VehicleKind* FindVehicle(const std::string& said) const; ///< "van" or "vans"

    std::map<std::string, VehicleKind> vehicles;
    std::map<std::string, std::string> held; ///< what changes hands, and its row of `NpcProp`
    /// Added to an animation when something is in the hand.
    static constexpr int Holding = 50;

private:
    void ReadDoing(const Line& line);
    void ReadFigure(const Line& line);
    Figure BodyOf(const std::string& id, const Line& line) const;
    const Figure* Find(const std::vector<std::string>& words) const;
    void CheckBuild(const Figure& figure, const Line& line) const;
    std::map<std::string, double> BuildOf(const std::string& model) const;

    const Content& content_;
    std::map<std::string, std::string> prefabs_; ///< of the rows of `Npc`
    std::map<std::string, Figure> figures_;      ///< also by their plurals
};

} // namespace levels
