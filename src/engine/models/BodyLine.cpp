/*
 * Turns the words of a model line into a body or a collider. Both readers look the kind up in a
 * table of rules and check the number of values before they read them by position. A body is then
 * built upright by the functions of Bodies and bent by Deform, while a collider is reduced to a
 * size, a middle and a turn, because it keeps no matrix.
 */
#include "engine/models/BodyLine.h"

namespace models {

namespace {

/// How many values a body takes, at least and at most.
const std::map<std::string, std::pair<std::size_t, std::size_t>, std::less<>> bodyRules{
    {"box", {3, 3}},    {"wedge", {3, 3}},    {"cylinder", {2, 3}}, {"cone", {2, 3}},
    {"lathe", {2, 40}}, {"outline", {3, 60}}, {"panel", {2, 2}},    {"plate", {2, 2}}};

// The number of values after the kind.
const std::map<std::string, std::pair<Collider::Kind, std::size_t>, std::less<>> colliderRules{
    {"box", {Collider::Kind::Box, 3}},
    {"ball", {Collider::Kind::Ball, 1}},
    {"capsule", {Collider::Kind::Capsule, 2}},
    {"mesh", {Collider::Kind::Mesh, 0}}};

/// Without the rings that stray less than three centimetres from a straight line between their neighbours.
std::vector<glm::vec2> Plain(const std::vector<glm::vec2>& profile) {
    std::vector<glm::vec2> kept{profile.front()};
    for (std::size_t i = 1; i + 1 < profile.size(); ++i) {
        // Measured from the last ring that was kept, not from the last one looked at. Between 1 0
        // and 1 2, the ring 1.02 1 is 0.02 off the line and goes; 1.1 1 stays.
        const glm::vec2 from = kept.back(), way = profile[i + 1] - from;
        const float share = way.y == 0 ? 0 : (profile[i].y - from.y) / way.y;
        // Neighbours at the same height give no line to measure against, so such a ring stays.
        if (way.y == 0 || std::abs(from.x + way.x * share - profile[i].x) > 0.03f)
            kept.push_back(profile[i]);
    }
    kept.push_back(profile.back());
    return kept;
}

Body MakeBody(const std::string& kind, const LineOptions& options, bool isPlain) {
    const int sides = static_cast<int>(options.Number("sides", 8));
    // Checked for all kinds, also for those that make no use of the sides.
    if (sides < 3 || sides > 32)
        throw ExpressionError("a body has 3 to 32 sides");
    const Ends ends = options.Has("open") ? Ends::Open : Ends::Closed;
    if (kind == "lathe")
        return Lathe(isPlain ? Plain(options.Points()) : options.Points(), sides, ends);
    if (kind == "outline")
        return Outline(options.Points(), options.Number("wide", 1));
    if (kind == "panel")
        return Panel({options.Value(0), options.Value(1)});
    if (kind == "plate")
        return Plate({options.Value(0), options.Value(1)});
    // Without a third value the depth equals the width: `cylinder 0.3 2` becomes 0.3 by 2 by 0.3.
    const glm::vec3 size(options.Value(0), options.Value(1), options.Value(options.Count() == 3 ? 2 : 0));
    // A cone is made as a cylinder here; it gets its tip from the taper in BendOf.
    return kind == "box" ? Box(size) : kind == "wedge" ? Wedge(size) : Cylinder(size, sides, ends);
}

Bend BendOf(const std::string& kind, const LineOptions& options) {
    Bend bend;
    // The second component tapers the depth, as Deform applies it to z.
    bend.taper = glm::vec2(options.Vector("taper", glm::vec3(kind == "cone" ? 0 : 1), true));
    bend.lean = glm::vec2(options.Vector("lean", glm::vec3(0)));
    bend.rough = options.Number("rough", 0);
    return bend;
}

glm::vec3 SizeOf(Collider::Kind kind, const LineOptions& options) {
    glm::vec3 size(1);
    // Value 0 is the word for the kind, so value 1 goes into x. What is not given stays 1.
    for (std::size_t i = 1; i < options.Count(); ++i)
        size[static_cast<int>(i) - 1] = options.Value(i);
    // A ball needs its width as height too, because ReadCollider lifts the middle by half of y.
    return kind == Collider::Kind::Ball ? glm::vec3(size.x) : size;
}

} // namespace

Body ReadBody(const std::string& kind, const LineOptions& options, bool isPlain) {
    const auto rule = bodyRules.find(kind);
    if (rule == bodyRules.end())
        throw ExpressionError("unknown word '" + kind + "'");
    RequireCount(kind, options.Count(), rule->second.first, rule->second.second);
    Body body = MakeBody(kind, options, isPlain);
    Deform(body, BendOf(kind, options));
    return body;
}

Collider ReadCollider(const LineOptions& options, const glm::mat4& where) {
    // A line without values ends in the same complaint as an unknown kind.
    const auto rule = options.Count() ? colliderRules.find(options.Word(0)) : colliderRules.end();
    if (rule == colliderRules.end())
        throw ExpressionError("a collider is a box, ball, capsule or mesh");
    const auto [kind, count] = rule->second;
    RequireCount(rule->first, options.Count() - 1, count, count);
    Collider collider{kind, glm::vec3(1), {}, options.Text("tag")};
    // A mesh has no measures of its own, so place and size keep their defaults.
    if (kind == Collider::Kind::Mesh)
        return collider;
    const glm::vec3 size = SizeOf(kind, options);
    const glm::mat4 place = where * options.Place();
    // The columns of the matrix are its scaled axes. Their lengths go into the size, and dividing
    // by them leaves the pure rotation that quat_cast needs.
    const glm::vec3 scale(glm::length(place[0]), glm::length(place[1]), glm::length(place[2]));
    const glm::mat3 all(place), turn(all[0] / scale.x, all[1] / scale.y, all[2] / scale.z);
    // The middle lies half the height above the place it stands on. `box 2 1 3` under a scale of 2
    // gets the size 4 2 6 and its middle 1 above the ground.
    collider.where = {glm::vec3(place * glm::vec4(0, size.y / 2, 0, 1)), glm::quat_cast(turn)};
    collider.size = size * scale;
    return collider;
}

} // namespace models
