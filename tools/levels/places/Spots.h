#pragma once

#include "levels/places/Road.h"

#include <glm/glm.hpp>

namespace levels {

/// Degrees, growing to the right from +z.
inline float YawOf(glm::vec3 way) { return glm::degrees(std::atan2(way.x, way.z)); }
inline glm::vec3 Ahead(float yaw) { return {std::sin(glm::radians(yaw)), 0, std::cos(glm::radians(yaw))}; }
inline glm::vec3 Flat(glm::vec3 way) { return {way.x, 0, way.z}; }
inline float DistanceToLine(glm::vec3 point, glm::vec3 from, glm::vec3 to) {
    const glm::vec3 way = to - from;
    const float share = glm::dot(point - from, way) / std::max(glm::dot(way, way), 1e-6f);
    return glm::distance(point, from + way * std::clamp(share, 0.f, 1.f));
}

/// Where somebody can be.
struct Spot {
    enum class Kind { Open, Seat, Door, Exit };

    std::string name;
    glm::vec3 at{0};
    std::optional<float> facing{};
    Kind kind = Kind::Open;
    std::optional<glm::vec3> from{}; ///< where one leaves the ground for it: a threshold, the edge of a quay
    std::optional<glm::vec3> beyond{}; ///< where a leap or a fall from here ends
    std::string row{};                 ///< of which it is one
    std::size_t index = 0;             ///< in that row
    std::string vehicle{};             ///< that carries it. `at` and `from` are then as it stands first
    glm::vec3 within{0};               ///< the same seen from the vehicle, and `facing` too
    int aside = 0;                     ///< which of those who accompany the one who is there

    bool IsHidden() const { return kind == Kind::Door || kind == Kind::Exit; }
};

/// The named spots of a place, and those that a level adds.
class Spots {
public:
    struct Row {
        std::vector<Spot> spots;
        bool isRound = false; ///< the last one lies beside the first
    };

    /// Refuses a name that is taken.
    void Add(const Spot& spot, const Line& line);
    /// False when the line is no `spot`, `row`, `door`, `exit` or `road`.
    bool Read(const Line& line, float height);

    const Spot* Find(const std::string& name) const;
    const Row* FindRow(const std::string& name) const;
    const std::map<std::string, std::shared_ptr<const Road>>& Roads() const { return roads_; }
    /// Several of one name are a row.
    void AddAll(const std::string& name, std::vector<Spot> spots, const Line& line);
    const std::map<std::string, Spot>& All() const { return spots_; }

private:
    Row& AddRow(const std::string& name, std::vector<Spot> spots, const Line& line);
    void ReadRow(const Entry& entry);
    void ReadWayOut(const Entry& entry);

    std::map<std::string, Spot> spots_;
    std::map<std::string, Row> rows_;
    std::map<std::string, std::shared_ptr<const Road>> roads_;
};

} // namespace levels
