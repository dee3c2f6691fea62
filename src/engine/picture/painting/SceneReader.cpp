/*
 * Splits the active models into still ones, whose faces go once into `still`, and the rest, which
 * are written anew into `moving` in each frame. `Settle` comes first: it fills `outlined_` and
 * `moving_` and keeps an entry for each shown model that counts its frames without a change.
 * `Gather` then reads both, adds particles and trails, and sends the result. `AddModel` and
 * `AddFlying` decide whether a view sees a thing, and for models also the detail and the shadow.
 * The other `Gather` walks the components of one object instead of `moving_`.
 */
#include "engine/picture/painting/SceneReader.h"

#include "engine/models/Model.h"
#include "engine/picture/painting/FlyingVertices.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/Bones.h"
#include "engine/picture/things/Effect.h"
#include "engine/picture/things/Outline.h"
#include "engine/picture/things/Particles.h"
#include "engine/picture/things/Trail.h"
#include "engine/world/SmoothMotion.h"

#include <glm/gtc/matrix_transform.hpp>

namespace picture {

namespace {

constexpr int restFrames = 60;        ///< Until a thing that does not change counts as still.
constexpr std::size_t arrival = 3000; ///< So many new faces at once are a new scene, and stand still at once.
constexpr float farSize = 56;         ///< Pixels: smaller things are drawn with fewer faces,
constexpr float farthestSize = 40;    ///< and these with the fewest.
constexpr float leastSize = 1.2f;     ///< Pixels: nobody misses what is smaller.

// Scales first, then turns, then moves. The place comes from `SmoothMotion`, as in `AddModel`, so
// that a thing is drawn where it was tested against the views.
glm::mat4 MatrixOf(const SceneObject& object) {
    const Transform place = SmoothMotion::Shown(object);
    return glm::scale(glm::translate(glm::mat4(1), place.position) * glm::mat4_cast(place.rotation),
                      place.scale);
}

/// Its front turns to the eye and stays upright.
glm::mat4 Facing(const SceneObject& object, glm::vec3 eye) {
    const Transform place = SmoothMotion::Shown(object);
    // When `Looking` gives no rotation, the object keeps its own.
    const glm::quat turn = Transform::Looking(eye - place.position).value_or(place.rotation);
    return glm::scale(glm::translate(glm::mat4(1), place.position) * glm::mat4_cast(turn), place.scale);
}

// A model without a simpler version stands for itself, so this can be applied twice to any model.
const models::Model& Simpler(const models::Model& model) { return model.far ? *model.far : model; }

// `AddModel` has already put the view distance into `pixels`. 60 gives the model itself, 50 its
// far version, and 40 or less the far version of that.
const models::Model& ForSize(const models::Model& model, float pixels) {
    return pixels > farSize ? model : pixels > farthestSize ? Simpler(model) : Simpler(Simpler(model));
}

/// Metres from a body's hips, and no pose reaches farther. What it wears may lie wherever the body does: a
/// hat rests above the hips, and beside them when they lie.
float ReachOf(const models::Model& model) {
    // The first bone counts as the hips, so the model must have one. With the middle 0.2 from the
    // hips, a radius of 0.9 and the farthest joint at 1.0, the answer is 1.1 * 1.3 = 1.43.
    const glm::vec3 hips = model.bones.front().joint;
    float reach = glm::distance(hips, model.middle) + model.radius;
    for (const models::Bone& bone : model.bones)
        reach = std::max(reach, glm::distance(hips, bone.joint));
    constexpr float raised = 1.3f; // arms that hang in the model at rest
    return reach * raised;
}

Tint TintOf(const ModelRenderer& renderer) { return {renderer.Colour(), renderer.Glow()}; }

} // namespace

// Stores the new state while comparing, so a change is reported once. A new entry has an empty
// `who` and counts as changed. An outlined model counts as changed in each frame, which keeps it
// out of the still world, so `outlined_` must be filled before.
bool SceneReader::HasChanged(Entry& entry, ModelRenderer& renderer) const {
    const SceneObject& object = renderer.Object();
    const bool isSame = entry.who.Get() == &renderer && entry.place == object.place.Changes() &&
                        entry.version == renderer.Version() && entry.layer == object.Layer() &&
                        !outlined_.contains(&renderer);
    object.place.World(); // from now on, changes count
    entry.who = &renderer;
    entry.place = object.place.Changes();
    entry.version = renderer.Version();
    entry.layer = object.Layer();
    return !isSame;
}

void SceneReader::Settle() {
    ++frame_;
    moving_.clear();
    outlined_.clear();
    for (const Ref<Outline>& outline : Active<Outline>::all) {
        if (outline && outline->Strength() > 0)
            for (const ModelRenderer* renderer : outline->Object().GetAll<ModelRenderer>())
                outlined_.emplace(renderer, outline.Get());
    }
    // Pointers into `entries_` outlast the insertions below, because an unordered_map does not
    // move its elements when it grows. Entries are erased only after the last use of these
    // pointers.
    std::vector<Entry*> resting;
    std::size_t newFaces = 0;
    bool isDue = false;
    for (const Ref<ModelRenderer>& each : Active<ModelRenderer>::all) {
        ModelRenderer* const renderer = each.Get();
        if (!renderer || !renderer->Shown())
            continue;
        Entry& entry = entries_[renderer];
        // `frame_` is at least 1 by now, so 0 marks an entry that was made just above.
        const bool isNew = entry.seen == 0;
        entry.seen = frame_;
        if (HasChanged(entry, *renderer)) {
            entry.rest = 0;
            // The flag is cleared together with the removal, so a model that keeps changing is
            // removed once and then drawn as a moving one.
            if (std::exchange(entry.isStill, false))
                still.Remove(renderer);
        }
        if (entry.isStill)
            continue;
        moving_.push_back(renderer);
        // These stay in `moving_` however long they rest; bones and the turn to the camera change
        // their faces without a change of the entry.
        if (renderer->FollowedBones() || renderer->facesCamera || renderer->Colour().a < 1 ||
            outlined_.contains(renderer))
            continue;
        newFaces += isNew ? renderer->Shown()->faces.size() : 0;
        // A change sets `rest` to 0 and this makes it 1 in the same frame, so 60 is reached 59
        // frames later.
        isDue |= ++entry.rest >= restFrames;
        // When one model is due, those past half the time go along, which saves rounds: one at 60
        // takes all from 31 up with it, and new ones too.
        if (isNew || entry.rest > restFrames / 2)
            resting.push_back(&entry);
    }
    if (isDue || newFaces > arrival)
        MakeStill(resting);
    // What this frame did not touch is gone, inactive or shows nothing. Should it come back, it
    // gets a new entry and counts as new again.
    std::erase_if(entries_, [this](const auto& each) {
        const bool isGone = each.second.seen != frame_;
        if (isGone && each.second.isStill)
            still.Remove(each.first);
        return isGone;
    });
}

void SceneReader::MakeStill(const std::vector<Entry*>& entries) {
    std::vector<StillWorld::Thing> things;
    for (Entry* entry : entries) {
        const ModelRenderer& renderer = *entry->who;
        things.push_back({&renderer, renderer.Shown(), MatrixOf(renderer.Object()), TintOf(renderer),
                          entry->layer, renderer.castsShadow});
        entry->isStill = true;
    }
    still.Add(things);
    // Without this, the models would be drawn twice in this frame, as still and as moving. `at`
    // finds each of them, since `Settle` makes the entry before it fills `moving_`.
    std::erase_if(moving_, [this](const ModelRenderer* each) { return entries_.at(each).isStill; });
}

// Relies on a `Settle` in the same frame, for the pointers in `moving_` come from there.
void SceneReader::Gather(std::span<const View> views, std::span<const Frustum> sunlit, float viewDistance,
                         double now) {
    moving.Clear();
    for (const ModelRenderer* renderer : moving_)
        AddModel(*renderer, views, sunlit, viewDistance);
    for (const Ref<Particles>& particles : Active<Particles>::all) {
        if (particles && particles->IsPlaying())
            AddFlying(*particles, particles->Shown()->Reach(), views, now);
    }
    for (const Ref<Trail>& trail : Active<Trail>::all) {
        // A single point makes no strip. Ends that lie 8 metres apart give a reach of 9.
        if (trail && trail->Points().size() > 1)
            AddFlying(*trail, glm::distance(trail->Points().front().place, trail->Points().back().place) + 1,
                      views, now);
    }
    moving.Send();
}

// No sunlit space is passed, so nothing here throws a shadow, and the view distance is a plain 1.
void SceneReader::Gather(const SceneObject& object, const View& view, double now) {
    moving.Clear();
    const std::span<const View> views(&view, 1);
    for (const ModelRenderer* renderer : object.GetAll<ModelRenderer>()) {
        if (renderer->IsActive() && renderer->Shown())
            AddModel(*renderer, views, {}, 1);
    }
    for (const Particles* particles : object.GetAll<Particles>()) {
        // With so large a reach the test against the frustum passes in practice, and only the
        // layer decides.
        if (particles->IsPlaying())
            AddFlying(*particles, 1e6f, views, now);
    }
    moving.Send();
}

void SceneReader::AddModel(const ModelRenderer& renderer, std::span<const View> views,
                           std::span<const Frustum> sunlit, float viewDistance) {
    if (renderer.Colour().a <= 0)
        return;
    const models::Model& model = *renderer.Shown();
    const SceneObject& object = renderer.Object();
    Bones* const bones = renderer.FollowedBones();
    // With bones, the place is that of the object that carries them, not of the renderer's own.
    const SceneObject& root = bones ? bones->Object() : object;
    const Transform place = SmoothMotion::Shown(root);
    MovingThings::Thing thing;
    thing.layer = object.Layer();
    thing.middle =
        bones ? place.ToWorld(model.bones.front().joint) + bones->Drift() : place.ToWorld(model.middle);
    const glm::vec3 scale = glm::abs(place.scale);
    const float largest = std::max({scale.x, scale.y, scale.z});
    // `own` is the size of the model alone and decides the detail; `radius` must hold every pose
    // and decides what is in view. A hat is small in the first and as wide as its wearer in the
    // second.
    const float own = largest * model.radius * (bones ? 1.3f : 1.01f);
    thing.radius = bones ? largest * ReachOf(model) : own;
    float pixels = 0;
    bool isShown = false;
    glm::vec3 eye(0);
    // The view in which the thing is largest sets the detail and the eye that it faces. `isShown`
    // asks only for the layer, so things outside the picture can still throw shadows into it.
    for (const View& view : views) {
        if (!(view.mask >> thing.layer & 1))
            continue;
        isShown = true;
        const float size = view.PixelsOf(own * 2, glm::distance(view.lens.eye, thing.middle));
        if (size > pixels && view.frustum.Touches(thing.middle, thing.radius))
            pixels = size, eye = view.lens.eye;
    }
    // At a view distance of 2, a thing of 0.7 pixels counts as 1.4 and is drawn; at 1 it is not.
    const bool isSeen = pixels * viewDistance > leastSize;
    thing.castsShadow = isShown && renderer.castsShadow && renderer.Colour().a >= 1 &&
                        std::ranges::any_of(sunlit, [&](const Frustum& part) {
                            return part.Touches(thing.middle, thing.radius);
                        });
    if (!isSeen && !thing.castsShadow)
        return;
    thing.kind = !isSeen                   ? MovingThings::Kind::ShadowOnly
                 : renderer.Colour().a < 1 ? MovingThings::Kind::Translucent
                                           : MovingThings::Kind::Solid;
    const auto outline = outlined_.find(&renderer);
    thing.outline = outline == outlined_.end() ? nullptr : outline->second;
    const std::vector<glm::mat4>* matrices = bones ? bones->MatricesFor(model) : nullptr;
    const glm::mat4 where = renderer.facesCamera ? Facing(root, eye) : MatrixOf(root);
    // `thing` is captured by reference: what is set between two calls counts for the second.
    const auto add = [&](const models::Model& version) {
        AppendModel(version, where, matrices, TintOf(renderer), moving.Mesh());
        moving.Add(thing);
    };
    // A shadow shows less than the thing itself.
    const models::Model &seen = ForSize(model, pixels * viewDistance), &shade = Simpler(seen);
    // Seen and shadow part ways only if a simpler version exists. Then the detailed one goes in
    // without a shadow and the simpler one as shadow only; otherwise one copy does both.
    if (thing.castsShadow && &shade != &seen) {
        if (isSeen) {
            thing.castsShadow = false;
            add(seen);
        }
        thing.kind = MovingThings::Kind::ShadowOnly;
        thing.castsShadow = true;
        add(shade);
    } else {
        add(seen);
    }
}

// Takes the first view that has the layer and touches the sphere around the object, and adds the
// faces once for all views.
template <class T>
void SceneReader::AddFlying(const T& flying, float reach, std::span<const View> views, double now) {
    MovingThings::Thing thing;
    thing.kind = MovingThings::Kind::Translucent;
    thing.layer = flying.Object().Layer();
    thing.castsShadow = false;
    thing.middle = SmoothMotion::Shown(flying.Object()).position;
    // A scale below 1 does not shrink the reach.
    thing.radius = reach * std::max(1.f, flying.Object().place.World().scale.x);
    const auto view = std::ranges::find_if(views, [&](const View& each) {
        return each.mask >> thing.layer & 1 && each.frustum.Touches(thing.middle, thing.radius);
    });
    if (view == views.end())
        return;
    // Only a trail's faces depend on the eye, here that of the first view found.
    if constexpr (std::same_as<T, Trail>)
        AppendFlying(flying, view->lens.eye, now, moving.Mesh());
    else
        AppendFlying(flying, now, moving.Mesh());
    moving.Add(thing);
}

} // namespace picture
