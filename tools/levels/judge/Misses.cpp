/*
 * Finds targets whose drawn shape and hit shape do not agree. See and SeeThings pick the parts to
 * test and hand them to Judge, which takes a part once for each pose and place. There the drawn
 * triangles become a small portrait, whose visible points are each tried with the way of a bullet.
 * Points covered by something else are left out, and if too large a share of the rest misses, a
 * fault is kept under the part's name. Poses and faults gather over all calls on the same object.
 */
#include "levels/judge/Misses.h"

#include "app/IHitAble.h"
#include "core/Layers.h"
#include "engine/animation/figures/Skeleton.h"
#include "engine/models/Bodies.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/solid/SolidVertices.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/Bones.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/VitalPartCtrl.h"
#include "gameplay/shooting/weapons/WayOfBullet.h"
#include "levels/judge/Means.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

/// What has to be hit where it is drawn.
struct Misses::Part {
    std::string name;
    // Held by reference, so a Part must not outlive the object it was made for.
    const SceneObject& root; ///< everything on it and below belongs to it
    // Empty takes only renderers without bones, as for things and tanks; otherwise only those with
    // bones are taken.
    std::vector<animation::Limb> limbs{};
    std::string pose{};
    bool takesRockets = false;
};

namespace {

using Corners = std::array<glm::vec3, 3>;

// The root counts as below itself; no object at all does not.
bool IsBelow(const SceneObject* object, const SceneObject& root) {
    while (object && object != &root)
        object = object->Parent();
    return object != nullptr;
}

constexpr std::string_view Blades = "vehicles/propeller"; ///< too fast for anybody to aim between them

/// A triangle as the player sees it.
struct Drawn {
    Corners corners;
    bool isWanted; ///< and not an arm before the chest
};

bool IsOn(const models::Model& model, std::size_t face, const std::vector<animation::Limb>& limbs) {
    // The first corner speaks for the whole triangle. The remainder keeps the index within the
    // list: with 20 bones, 23 becomes 3.
    const std::size_t bone = model.points[model.faces[face].points[0]].bone % model.bones.size();
    return std::ranges::any_of(limbs,
                               [bone](animation::Limb limb) { return animation::Index(limb) == bone; });
}

// With limbs given, triangles of the other limbs are returned too, marked as not wanted, because
// they can cover the wanted ones.
std::vector<Drawn> DrawnOf(const SceneObject& root, const std::vector<animation::Limb>& limbs) {
    std::vector<Drawn> drawn;
    for (const picture::ModelRenderer* renderer : root.GetAll<picture::ModelRenderer>()) {
        picture::Bones* const bones = renderer->FollowedBones();
        if (renderer->model == Blades || !renderer->IsActive() || !renderer->Shown() ||
            renderer->Colour().a < 1 || renderer->facesCamera || (bones != nullptr) == limbs.empty())
            continue;
        const models::Model& model = *renderer->Shown();
        // A model that follows bones is placed by them and not by its renderer.
        const Transform& place = (bones ? bones->GetPlace() : renderer->GetPlace()).World();
        picture::SolidMesh mesh;
        picture::AppendModel(model, glm::mat4(1), bones ? bones->MatricesFor(model) : nullptr, {}, mesh);
        for (std::size_t face = 0; face < model.faces.size(); ++face) {
            Corners corners;
            for (std::size_t i = 0; i < corners.size(); ++i)
                corners[i] = place.ToWorld(mesh.vertices[mesh.indices[3 * face + i]].place);
            if (!models::IsThread(corners[0], corners[1], corners[2]))
                drawn.push_back({corners, limbs.empty() || IsOn(model, face, limbs)});
        }
    }
    return drawn;
}

/// The points of it that are seen from there, as on a small picture.
class Portrait {
public:
    // The frame is fitted to the wanted triangles alone, but all are drawn into it. Middle, radius
    // and directions have to be set before Draw, which reads them.
    Portrait(glm::vec3 eye, const std::vector<Drawn>& drawn) : eye_(eye) {
        glm::vec3 low(1e9f), high(-1e9f);
        for (const Drawn& face : drawn)
            for (const glm::vec3 corner : face.corners)
                if (face.isWanted)
                    low = glm::min(low, corner), high = glm::max(high, corner);
        middle_ = (low + high) / 2.f;
        radius_ = glm::distance(low, high) / 2;
        ahead_ = glm::normalize(middle_ - eye);
        right_ = glm::normalize(glm::cross(glm::vec3(0, 1, 0), ahead_));
        up_ = glm::cross(ahead_, right_);
        pixels_.assign(Side * Side, {});
        for (const Drawn& face : drawn)
            Draw(face);
    }

    // Depth counts in lengths of WayOf, which is not normalised, so multiplying the two leads back
    // to the point on the surface.
    std::vector<glm::vec3> Points() const {
        std::vector<glm::vec3> points;
        for (std::size_t i = 0; i < pixels_.size(); ++i)
            if (pixels_[i].isWanted)
                points.push_back(eye_ + pixels_[i].depth * WayOf(i));
        return points;
    }
    glm::vec3 Middle() const { return middle_; }
    float Radius() const { return radius_; }

private:
    static constexpr std::size_t Side = 20;
    struct Pixel {
        // As far as can be, so that the first triangle met always replaces it.
        float depth = std::numeric_limits<float>::max();
        bool isWanted = false;
    };

    // A box of 2 by 2 by 1 has a diagonal of 3 and a radius of 1.5, so a pixel is 0.15 wide.
    float Size() const { return 2 * radius_ / Side; }
    glm::vec3 WayOf(std::size_t pixel) const {
        // Through the middle of the pixel. Number 45 is column 5 in row 2; with a radius of 1.5
        // that is 0.675 to the left of the middle and 1.125 below it.
        const auto at = [&](std::size_t i) { return (static_cast<float>(i) + 0.5f) * Size() - radius_; };
        return middle_ + right_ * at(pixel % Side) + up_ * at(pixel / Side) - eye_;
    }
    void Draw(const Drawn& face) {
        const float way = glm::distance(eye_, middle_);
        glm::vec2 low(1e9f), high(-1e9f);
        for (const glm::vec3 corner : face.corners) {
            const glm::vec3 seen = corner - eye_;
            // Brings the corner to the plane through the middle: 5 ahead and 1 aside, with the
            // middle 10 away, gives a share of 2 and so 2 aside. The lower bound prevents dividing
            // by zero for a corner beside or behind the eye.
            const float share = way / std::max(0.1f, glm::dot(seen, ahead_));
            const glm::vec2 at(glm::dot(seen, right_) * share, glm::dot(seen, up_) * share);
            low = glm::min(low, at), high = glm::max(high, at);
        }
        const auto pixel = [&](float metres) {
            // Clamped before the cast, since a negative float has no valid unsigned value.
            // Triangles outside the frame land on its edge, where the ray decides.
            return static_cast<std::size_t>(
                std::clamp((metres + radius_) / Size(), 0.f, static_cast<float>(Side - 1)));
        };
        for (std::size_t y = pixel(low.y); y <= pixel(high.y); ++y)
            for (std::size_t x = pixel(low.x); x <= pixel(high.x); ++x) {
                Pixel& seen = pixels_[y * Side + x];
                const float depth = models::HitDistance(face.corners[0], face.corners[1], face.corners[2],
                                                        eye_, WayOf(y * Side + x));
                // The nearest triangle wins in whatever order they come, and an unwanted one in
                // front takes the pixel away from the wanted.
                if (depth > 0 && depth < seen.depth)
                    seen = {depth, face.isWanted};
            }
    }

    glm::vec3 eye_, middle_, ahead_, right_, up_;
    float radius_;
    std::vector<Pixel> pixels_;
};

/// What else may stand before it: things and vehicles. The place is asked by its own sight.
std::vector<const picture::ModelRenderer*> Screens(const Trial& trial, const Portrait& portrait,
                                                   const SceneObject& root) {
    constexpr std::uint32_t hands = 1u << static_cast<int>(LayerType::Layer_Weapon);
    const Place& place = *trial.played.level.place;
    const glm::vec3 eye = trial.played.level.View().eye, way = portrait.Middle() - eye;
    std::vector<const picture::ModelRenderer*> screens;
    for (const Ref<picture::ModelRenderer>& each : picture::Active<picture::ModelRenderer>::all) {
        // What belongs to the part itself is no screen either, or it would cover its own points.
        if (!each || !picture::IsSolid(*each, ~hands) || each->model == place.model ||
            each->model == place.surface || each->model == place.scenery || IsBelow(&each->Object(), root))
            continue;
        const glm::vec3 at = each->GetPlace().World().ToWorld(each->Shown()->middle);
        // The spot on the line of sight nearest to the thing, held between the eye and the middle.
        // This is only a coarse choice by spheres; Judge asks StandsBetween for each point.
        const float share = glm::clamp(glm::dot(at - eye, way) / glm::dot(way, way), 0.f, 1.f);
        // The largest scale, so that the sphere still holds a stretched model; abs because a
        // mirrored one has a negative scale.
        const glm::vec3 scale = glm::abs(each->GetPlace().World().scale);
        if (glm::distance(eye + way * share, at) <
            each->Shown()->radius * std::max({scale.x, scale.y, scale.z}) + portrait.Radius())
            screens.push_back(each.Get());
    }
    return screens;
}

enum class End { Hits, Misses, IsHidden };

End EndOf(glm::vec3 eye, glm::vec3 point, const SceneObject& root) {
    using enum TagType;
    for (const physics::Hit& hit :
         WayOfBullet(eye, glm::normalize(point - eye), MissionCtrl::Player()->shootMask)) {
        const SceneObject& object = hit.collider->Object();
        const auto is = [&](auto... tags) { return ((object.tag == NameOf(tags)) || ...); };
        // Asked before the tags, so a person's own body counts as hit and not as somebody in the
        // way. The distance plays no part: a hit behind the drawn point is good too.
        if (object.Get<IHitAble>() && IsBelow(&object, root))
            return End::Hits;
        const bool isSurface = dynamic_cast<const physics::MeshCollider*>(hit.collider.Get()) != nullptr;
        if ((isSurface || is(Tag_NpcHead, Tag_NpcBody, Tag_Missile)) &&
            hit.distance < glm::distance(eye, point))
            return End::IsHidden; // by somebody else, his rocket, or what is drawn
        // These stop the bullet. Anything else, such as a person beyond the point, is flown
        // through, and the next hit is looked at.
        if (is(Tag_Building, Tag_Ground, Tag_Vehicle, Tag_Prop, Tag_Missile))
            break;
    }
    return End::Misses;
}

/// It is thicker than a bullet.
bool TouchesRocket(glm::vec3 eye, glm::vec3 point, const SceneObject& root) {
    constexpr float radius = 0.2f;
    // Four lines from the same eye, each aimed 0.2 beside, above or below the point; one that hits
    // is enough.
    const glm::vec3 right = radius * Ahead(YawOf(point - eye) + 90), up(0, radius, 0);
    return std::ranges::any_of(std::array{right, -right, up, -up},
                               [&](glm::vec3 aside) { return EndOf(eye, point + aside, root) == End::Hits; });
}

} // namespace

void Misses::Judge(const Trial& trial, const Part& part) {
    constexpr float before = 0.04f, most = 0.15f; // metres; a share
    constexpr int fewest = 30;                    // points, of which the whole has some two hundred
    const glm::vec3 eye = trial.played.level.View().eye;
    const glm::vec3 at = part.root.place.Position();
    std::string pose = part.name + part.pose;
    for (int axis = 0; axis < 3; ++axis)
        pose += ' ' + std::to_string(std::lround(at[axis] * 2));
    // The look comes first: a pose that cannot be looked at now is not entered, and can still be
    // judged later.
    if (!trial.CanLookAt(at) || !seen_.insert(pose).second)
        return;
    const std::vector<Drawn> drawn = DrawnOf(part.root, part.limbs);
    if (drawn.empty())
        return;
    const Portrait portrait(eye, drawn);
    const std::vector<const picture::ModelRenderer*> screens = Screens(trial, portrait, part.root);
    int seen = 0, missed = 0;
    for (const glm::vec3 point : portrait.Points()) {
        // Moved a little towards the player, so that a surface right at the point does not count
        // as covering it.
        const glm::vec3 front = point + before * glm::normalize(eye - point);
        if (!trial.played.site.sight.IsFree(eye, front) ||
            std::ranges::any_of(screens, [&](const picture::ModelRenderer* screen) {
                return picture::StandsBetween(*screen, eye, front);
            }))
            continue;
        const End end = EndOf(eye, point, part.root);
        seen += end != End::IsHidden;
        // The rocket's wider touch is tried only where the bare line has missed. Hidden points
        // enter neither count.
        missed += end == End::Misses && !(part.takesRockets && TouchesRocket(eye, point, part.root));
    }
    // With 40 seen the limit is 6, so 7 missed make a fault of 17 %, as the division drops the
    // rest. emplace keeps the first fault of a name, and later poses do not change it.
    if (seen >= fewest && missed > most * seen)
        faults.emplace(part.name, "shots at " + part.name + " miss " + std::to_string(100 * missed / seen) +
                                      " % of what is seen");
}

void Misses::See(const Trial& trial, const std::string& target) {
    using enum animation::Limb;
    const Component& body = Trial::BodyOf(target);
    if (const auto* person = dynamic_cast<const NpcController*>(&body)) {
        if (!person->IsAlive())
            return;
        // Head and trunk share one root and differ in their limbs, so each portrait still contains
        // the rest of the body as cover.
        Judge(trial, {target + "'s head", person->Object(), {Head}, person->CurAnimId()});
        Judge(trial, {target + "'s trunk", person->Object(), {Hips, Spine}, person->CurAnimId()});
    } else if (const auto* vehicle = dynamic_cast<const VehicleController*>(&body);
               vehicle && vehicle->IsAlive()) {
        // A rocket has the whole vehicle for its target, with one verdict; otherwise each tank
        // that can be harmed is judged by itself.
        if (WeaponManager::Instance()->CheckWeaponRPG())
            return Judge(trial, {.name = target, .root = vehicle->Object(), .takesRockets = true});
        for (const Ref<VitalPartCtrl>& part : vehicle->Model()->vitalPartCtrlList)
            if (part && !part->invincible)
                Judge(trial, {target + "'s " + part->Object().name, part->Object()});
    }
}

void Misses::SeeThings(const Trial& trial) {
    for (const std::string& name : trial.played.Things()) {
        const ScenePropController& thing = Trial::Thing(name);
        // Only what is drawn on the collider's object or below it is judged; things already active
        // are passed over.
        if (!thing.isActive && thing.propCollider)
            Judge(trial, {name, thing.propCollider->Object()});
    }
}

} // namespace levels
