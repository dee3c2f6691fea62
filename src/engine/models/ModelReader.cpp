#include "engine/models/ModelReader.h"

#include "engine/models/SharedCorners.h"

#include <algorithm>
#include <cmath>
#include <set>

#include <glm/gtc/matrix_transform.hpp>

namespace models {

namespace {

/// How many values a body takes, at least and at most.
const std::map<std::string, std::pair<std::size_t, std::size_t>, std::less<>> bodyRules{
    {"box", {3, 3}},    {"wedge", {3, 3}},    {"cylinder", {2, 3}}, {"cone", {2, 3}},
    {"lathe", {2, 40}}, {"outline", {3, 60}}, {"panel", {2, 2}},    {"plate", {2, 2}}};

/// Marks of soft corners until all bones are known.
constexpr std::uint8_t halfMark = 0x80, hemMark = 0x40;

/// Which corners of a body follow two bones, by the option `soft`.
class SoftEnds {
public:
    SoftEnds(const Body& body, const std::string& kind)
        : isHem_(kind == "hem"), base_(kind == "base" || kind == "both"),
          top_(kind == "top" || kind == "both") {
        if (!kind.empty() && !isHem_ && !base_ && !top_)
            throw ExpressionError("'soft' is base, top, both or hem");
        for (const auto& triangle : body) {
            for (const glm::vec3& corner : triangle) {
                low_ = std::min(low_, corner.y);
                high_ = std::max(high_, corner.y);
            }
        }
    }

    /// A hem goes with the legs, and what lies between it and the waist half as far.
    int MarkOf(float height) const {
        const bool isBase = height < low_ + 0.001f;
        const bool isTop = height > high_ - 0.001f;
        if (isHem_)
            return isBase ? hemMark : isTop ? 0 : halfMark;
        return (isBase && base_) || (isTop && top_) ? halfMark : 0;
    }

private:
    bool isHem_, base_, top_;
    float low_ = 1e9f, high_ = -1e9f;
};

/// Without the rings that stray less than three centimetres from a straight line between their neighbours.
std::vector<glm::vec2> Plain(const std::vector<glm::vec2>& profile) {
    std::vector<glm::vec2> kept{profile.front()};
    for (std::size_t i = 1; i + 1 < profile.size(); ++i) {
        const glm::vec2 from = kept.back(), way = profile[i + 1] - from;
        const float share = way.y == 0 ? 0 : (profile[i].y - from.y) / way.y;
        if (way.y == 0 || std::abs(from.x + way.x * share - profile[i].x) > 0.03f)
            kept.push_back(profile[i]);
    }
    kept.push_back(profile.back());
    return kept;
}

Body MakeBody(const std::string& kind, const LineOptions& options, bool isPlain) {
    const int sides = static_cast<int>(options.Number("sides", 8));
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
    const glm::vec3 size(options.Value(0), options.Value(1), options.Value(options.Count() == 3 ? 2 : 0));
    return kind == "box" ? Box(size) : kind == "wedge" ? Wedge(size) : Cylinder(size, sides, ends);
}

Bend BendOf(const std::string& kind, const LineOptions& options) {
    Bend bend;
    bend.taper = glm::vec2(options.Vector("taper", glm::vec3(kind == "cone" ? 0 : 1), true));
    bend.lean = glm::vec2(options.Vector("lean", glm::vec3(0)));
    bend.rough = options.Number("rough", 0);
    return bend;
}

} // namespace

/// The model's own file and those it is like, the most basic one last.
std::vector<ModelReader::Lines> ModelReader::Family(const std::string& name) {
    std::vector<Lines> all{library_.LinesOf(name)};
    while (all.back().front().words[0] == "like") {
        const TextLine& line = all.back().front();
        if (line.words.size() != 2 || all.size() > 8)
            throw FormatError(line.source + ": write 'like model', and go in no circle");
        all.push_back(library_.LinesOf(line.words[1]));
    }
    return all;
}

void ModelReader::Add(const std::string& name, const Names& given, const glm::mat4& where) {
    const auto sources = Family(name);
    Names names = given;
    std::set<std::string> parameters;
    for (const Lines& source : sources) {
        for (const TextLine& line : source) {
            if (line.words[0] != "set")
                continue;
            try {
                if (line.words.size() != 3)
                    throw ExpressionError("write 'set name value'");
                if (LineOptions::IsOption(line.words[1]))
                    throw ExpressionError("'" + line.words[1] + "' already means something else");
                parameters.insert(line.words[1]);
                if (line.words[1] == "far" && far_ > 0)
                    names["far"] = {static_cast<double>(far_), {}};
                if (!names.contains(line.words[1]))
                    names[line.words[1]] = Evaluate(line.words[2], names);
            } catch (const ExpressionError& error) {
                throw FormatError(line.source + ": " + error.what());
            }
        }
    }
    const auto unknown =
        std::ranges::find_if(given, [&](const auto& value) { return !parameters.contains(value.first); });
    if (unknown != given.end())
        throw ExpressionError("model '" + name + "' has no parameter '" + unknown->first + "'");
    hasFarVariant_ = hasFarVariant_ || parameters.contains("far");
    for (auto source = sources.rbegin(); source != sources.rend(); ++source)
        Run(*source, names, where);
}

void ModelReader::Run(Lines lines, Names& names, const glm::mat4& where) {
    const auto opens = [](const TextLine& line) {
        return line.words[0] == "repeat" || line.words[0] == "if" || line.words[0] == "group";
    };
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const TextLine& line = lines[i];
        try {
            if (!opens(line)) {
                RunLine(line, names, where);
                continue;
            }
            std::size_t end = i + 1;
            for (int depth = 1; end < lines.size(); ++end) {
                depth += opens(lines[end]) ? 1 : lines[end].words[0] == "end" ? -1 : 0;
                if (depth == 0)
                    break;
            }
            if (end == lines.size())
                throw ExpressionError("'" + line.words[0] + "' has no 'end'");
            RunBlock(line, lines.subspan(i + 1, end - i - 1), names, where);
            i = end;
        } catch (const ExpressionError& error) {
            throw FormatError(line.source + ": " + error.what());
        }
    }
}

void ModelReader::RunBlock(const TextLine& head, Lines inside, Names& names, const glm::mat4& where) {
    if (head.words[0] == "group") {
        const LineOptions options(head, 1, names);
        Run(inside, names, where * options.Place());
    } else if (head.words[0] == "if") {
        if (head.words.size() != 2)
            throw ExpressionError("write the condition of 'if' without blanks");
        if (EvaluateNumber(head.words[1], names) != 0)
            Run(inside, names, where);
    } else {
        if (head.words.size() != 3)
            throw ExpressionError("write 'repeat name times'");
        const int times = static_cast<int>(EvaluateNumber(head.words[2], names));
        for (int i = 0; i < times; ++i) {
            names[head.words[1]] = {static_cast<double>(i), {}};
            Run(inside, names, where);
        }
        names.erase(head.words[1]);
    }
}

void ModelReader::RunLine(const TextLine& line, Names& names, const glm::mat4& where) {
    const std::string& word = line.words[0];
    if (word == "set" || word == "like")
        return;
    if (word == "bone")
        return AddBone(line, names);
    if (word == "on") {
        if (line.words.size() != 2)
            throw ExpressionError("write 'on bone'");
        bone_ = BoneIndex(line.words[1]);
        mirrorBone_ = -1;
        return;
    }
    if (word == "let") {
        if (line.words.size() != 3)
            throw ExpressionError("write 'let name value'");
        names[line.words[1]] = Evaluate(line.words[2], names);
        return;
    }
    if (word == "use")
        return UseModel(line, names, where);
    const LineOptions options(line, 1, names);
    if (word == "lamp") {
        model_.lamps.push_back({glm::vec3(where * options.Place()[3]), options.Number("reach", 8)});
        return;
    }
    if (word == "collider")
        return AddCollider(options, where);
    if (word == "spot") {
        RequireCount(word, options.Count(), 1, 1);
        AddSpot(options.Word(0), where * options.Place());
        return;
    }
    const auto rule = bodyRules.find(word);
    if (rule == bodyRules.end())
        throw ExpressionError("unknown word '" + word + "'");
    RequireCount(word, options.Count(), rule->second.first, rule->second.second);
    AddBody(word, options, where);
}

void ModelReader::AddSpot(const std::string& clip, const glm::mat4& where) {
    const glm::vec3 forward = glm::normalize(glm::vec3(where[2]));
    model_.spots.push_back(
        {clip, Placement::Facing(glm::vec3(where[3]), glm::degrees(std::atan2(forward.x, forward.z)))});
}

/// `collider box 2 1 3 at 0 0 0 tag Tag_Building`, or `collider mesh`: everything that casts a shadow. Like
/// all bodies it stands on its place.
void ModelReader::AddCollider(const LineOptions& options, const glm::mat4& where) {
    static const std::map<std::string, std::pair<Collider::Kind, std::size_t>, std::less<>> kinds{
        {"box", {Collider::Kind::Box, 3}},
        {"ball", {Collider::Kind::Ball, 1}},
        {"capsule", {Collider::Kind::Capsule, 2}},
        {"mesh", {Collider::Kind::Mesh, 0}}};
    const auto kind = options.Count() ? kinds.find(options.Word(0)) : kinds.end();
    if (kind == kinds.end())
        throw ExpressionError("a collider is a box, ball, capsule or mesh");
    RequireCount(kind->first, options.Count() - 1, kind->second.second, kind->second.second);
    Collider collider{kind->second.first, glm::vec3(1), {}, options.Text("tag")};
    const glm::mat4 place = where * options.Place();
    const glm::vec3 scale(glm::length(place[0]), glm::length(place[1]), glm::length(place[2]));
    if (collider.kind != Collider::Kind::Mesh) {
        for (std::size_t i = 1; i < options.Count(); ++i)
            collider.size[static_cast<int>(i) - 1] = options.Value(i);
        if (collider.kind == Collider::Kind::Ball)
            collider.size = glm::vec3(collider.size.x);
        const glm::mat3 all(place), turn(all[0] / scale.x, all[1] / scale.y, all[2] / scale.z);
        collider.where = {glm::vec3(place * glm::vec4(0, collider.size.y / 2, 0, 1)), glm::quat_cast(turn)};
        collider.size *= scale;
    }
    model_.colliders.push_back(collider);
}

void ModelReader::UseModel(const TextLine& line, const Names& names, const glm::mat4& where) {
    if (line.words.size() < 2)
        throw ExpressionError("'use' needs the name of a model");
    if (depth_ > 8)
        throw ExpressionError("the models use each other in a circle");
    TextLine rest = line;
    Names given;
    std::erase_if(rest.words, [&](const std::string& word) {
        const std::size_t equals = word.find('=');
        if (equals == std::string::npos || word.compare(equals, 2, "==") == 0)
            return false;
        given[word.substr(0, equals)] = Evaluate(word.substr(equals + 1), names);
        return true;
    });
    ++depth_;
    Add(line.words[1], given, where * LineOptions(rest, 2, names).Place());
    --depth_;
}

void ModelReader::AddBone(const TextLine& line, const Names& names) {
    if (line.words.size() < 3)
        throw ExpressionError("write 'bone name parent at x y z'; the first one has the parent 'none'");
    const LineOptions options(line, 3, names);
    const int parent = line.words[2] == "none" ? -1 : BoneIndex(line.words[2]);
    const glm::vec3 joint = options.Vector("at", glm::vec3(0));
    bone_ = static_cast<int>(model_.bones.size());
    mirrorBone_ = -1;
    model_.bones.push_back({line.words[1], parent, joint});
    if (options.Has("mirror")) {
        // The twin hangs on the parent's twin, which was added right behind the parent.
        const bool twinParent = parent >= 0 && model_.bones[static_cast<std::size_t>(parent)].joint.x != 0;
        mirrorBone_ = bone_ + 1;
        model_.bones.push_back(
            {options.Text("mirror"), twinParent ? parent + 1 : parent, joint * glm::vec3(-1, 1, 1)});
    }
}

int ModelReader::BoneIndex(const std::string& name) const {
    const auto found = std::ranges::find(model_.bones, name, &Bone::name);
    if (found == model_.bones.end())
        throw ExpressionError("there is no bone '" + name + "' above this line");
    return static_cast<int>(found - model_.bones.begin());
}

void ModelReader::AddBody(const std::string& kind, const LineOptions& options, const glm::mat4& where) {
    Body body = MakeBody(kind, options, far_ > 1);
    Deform(body, BendOf(kind, options));
    const glm::mat4 place = options.Place();
    const glm::mat4 flip = glm::scale(glm::mat4(1), {-1, 1, 1});
    AddFaces(body, options, where * place, bone_);
    if (options.Has("mirror"))
        AddFaces(body, options, where * flip * place, bone_);
    if (mirrorBone_ >= 0)
        AddFaces(body, options, flip * where * place, mirrorBone_);
}

void ModelReader::AddFaces(const Body& body, const LineOptions& options, const glm::mat4& where, int bone) {
    const bool insideOut = glm::determinant(glm::mat3(where)) < 0;
    const SoftEnds soft(body, options.Text("soft"));
    const ModelLibrary::Colour colour = ColourOf(options.Text("colour"), options.Share("colour"));
    const ModelLibrary::Colour shine = options.Has("shine") ? ColourOf(options.Text("shine"), 1) : colour;
    for (std::size_t i = 0; i < body.size(); ++i) {
        Face face;
        for (std::size_t c = 0; c < 3; ++c) {
            face.corners[c] = glm::vec3(where * glm::vec4(body[i][c], 1));
            face.bones[c] = static_cast<std::uint8_t>(std::max(bone, 0) | soft.MarkOf(body[i][c].y));
        }
        if (insideOut) {
            std::swap(face.corners[1], face.corners[2]);
            std::swap(face.bones[1], face.bones[2]);
        }
        face.normal = glm::normalize(Outwards({face.corners[0], face.corners[1], face.corners[2]}));
        face.colour = i % 2 ? shine.rgb : colour.rgb;
        face.surface = i % 2 ? shine.surface : colour.surface;
        face.shadow = body.size() > 2;
        const bool liesOnTheGround =
            face.normal.y < -0.99f && face.corners[0].y < 0.02f && model_.bones.empty();
        if (!liesOnTheGround)
            model_.faces.push_back(face);
    }
}

ModelLibrary::Colour ModelReader::ColourOf(const std::string& name, float brightness) const {
    const auto found = library_.colours_.find(name);
    if (found == library_.colours_.end())
        throw ExpressionError(name.empty() ? "the body has no colour" : "there is no colour '" + name + "'");
    const glm::vec3 rgb = glm::vec3(found->second.rgb) * brightness;
    return {glm::u8vec3(glm::min(rgb, glm::vec3(255))), found->second.surface};
}

/// The joint that is nearest in height, and on the same side: its own, or one of those that hang on the bone.
std::uint8_t ModelReader::SoftBone(int bone, glm::vec3 corner, bool hem) const {
    int best = bone;
    float nearest = 1e9f;
    for (int i = 0; i < static_cast<int>(model_.bones.size()); ++i) {
        const Bone& candidate = model_.bones[static_cast<std::size_t>(i)];
        if ((i != bone || hem) && candidate.parent != bone)
            continue;
        const float distance =
            std::abs(candidate.joint.y - corner.y) + 0.1f * std::abs(candidate.joint.x - corner.x);
        if (candidate.parent >= 0 && distance < nearest)
            nearest = distance, best = i;
    }
    return static_cast<std::uint8_t>(hem ? best : best + static_cast<int>(model_.bones.size()));
}

Model ModelReader::Finish() {
    for (Face& face : model_.faces) {
        for (std::size_t c = 0; c < 3; ++c) {
            const std::uint8_t mark = face.bones[c] & (halfMark | hemMark);
            if (mark)
                face.bones[c] = SoftBone(face.bones[c] & ~mark, face.corners[c], mark == hemMark);
        }
    }
    glm::vec3 low(1e9f), high(-1e9f);
    for (const Face& face : model_.faces) {
        for (const glm::vec3& corner : face.corners)
            low = glm::min(low, corner), high = glm::max(high, corner);
    }
    model_.middle = (low + high) / 2.f;
    for (const Face& face : model_.faces) {
        for (const glm::vec3& corner : face.corners)
            model_.radius = std::max(model_.radius, glm::distance(corner, model_.middle));
    }
    ShareCorners(model_);
    return std::move(model_);
}

} // namespace models
