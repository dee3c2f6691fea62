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
    int people; ///< that the first picture needs
};

/// What a file of `content/places` says.
struct Place {
    std::string name;
    Line head;                      ///< its first line
    std::string model, scenery;     ///< the second is left out by low picture quality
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

/// A place as its model makes it. Takes a moment to build.
struct Site {
    Site(const Place& place, models::ModelLibrary& library);

    /// A seat as the model has it, if there is one within a metre. Companions stand where there is room.
    Spot Settled(Spot spot) const;
    /// Nothing when there is none. Where the ground does not lead, one goes along a row.
    std::optional<Way> WayBetween(const Spot& from, const Spot& to, const Spots& spots) const;

    const models::Model& model;
    Ground ground;
    Sight sight;

private:
    glm::vec3 Beside(const Spot& spot, int companion) const;
};

} // namespace levels
