#pragma once

#include "levels/places/Sight.h"
#include "levels/places/Spots.h"

namespace models {
class ModelLibrary;
}

namespace levels {

/// Where the player can stand.
struct Roof {
    glm::vec3 eye, looks;
    int people;          ///< that the first picture needs
    float above;         ///< the first look aims so many metres over a spot
    std::string house{}; ///< a model below it that only those see who stand on it
};

/// What a file of `content/places` says.
struct Place {
    std::string name;
    Line head;                      ///< its first line
    std::string model, scenery;     ///< the second is left out by low picture quality
    std::string surface;            ///< a model that is drawn on its ground, and bears nobody
    std::string kit;                ///< a model of what lies on the parapet before the player
    std::string scene;              ///< see SceneAt
    std::vector<std::string> hours; ///< that get a scene whether a level asks for it or not
    float height = 0;               ///< of its ground, where nothing else is said
    std::map<std::string, Roof> roofs;
    Spots spots;
    std::vector<Bounds> streets; ///< where passers-by go
    std::vector<Line> figures;   ///< of passers-by, one in each
    std::vector<Entry> sounds;   ///< of the scene; a `band` rests while there is music
    std::vector<Entry> guests;   ///< templates that are in every level, such as the dog
    std::map<std::string, Entry> things;

    static Place Read(const std::string& name, const std::vector<Line>& lines, Faults& faults);
    std::string SceneAt(const std::string& hour) const;
    Bounds Area() const; ///< around all that it names but its roofs
};

/// What a place hides. The house of a roof does so only for those who look from there: others do not have it.
class Outlook {
public:
    Outlook(const Place& place, models::ModelLibrary& library);
    bool IsFree(glm::vec3 from, glm::vec3 to) const;

private:
    Sight place_;
    std::optional<Sight> surface_;
    std::vector<std::pair<glm::vec3, Sight>> houses_; ///< with the eye above each
};

/// A place as its models make it, with the houses of all roofs in its ways. Takes a moment to build.
struct Site {
    Site(const Place& place, models::ModelLibrary& library);

    /// A seat as the model has it, if there is one within a metre. Companions stand where there is room.
    Spot Settled(Spot spot) const;
    /// Nothing when there is none. Where the ground does not lead, one goes along a row.
    std::optional<Way> WayBetween(const Spot& from, const Spot& to, const Spots& spots) const;

    const models::Model model;
    Ground ground;
    Outlook sight;

private:
    glm::vec3 Beside(const Spot& spot, int companion) const;
};

} // namespace levels
