/*
 * Fades people, smoke and things out of a camera's picture and back in again. Each call of
 * LeaveOut clears the marks in all_, lets the Hides tests and Add set them anew for what is in the
 * way now, and then moves each share down or up by its mark. An entry keeps the first colours of
 * its parts until its share is back at 1. The fading goes on only as long as LeaveOut is called.
 */
#include "gameplay/shooting/cameras/InTheWay.h"

#include "engine/animation/Animator.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/picture/things/Particles.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/held/NpcPropController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/Bystander.h"

namespace {

/// Who cowers reaches farther than he stands.
bool Touches(const NpcController& person, const Subject& him, float near) {
    constexpr float far = 3; // metres
    const animation::Animator* body = person.GetAnimator();
    if (!body || glm::distance(person.GetPlace().Position(), him.Middle()) > far)
        return false;
    const Subject own(body->Object());
    return std::ranges::any_of(own.Points(), [&](glm::vec3 one) {
        return std::ranges::any_of(him.Points(),
                                   [&](glm::vec3 point) { return glm::distance(one, point) < near; });
    });
}

bool IsBelow(const SceneObject& object, const SceneObject& other) {
    return &object == &other || (object.Parent() && IsBelow(*object.Parent(), other));
}

} // namespace

void InTheWay::LeaveOut(glm::vec3 eye, const SceneObject& shown, const Subject& him, float seconds) {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return BringBack();
    for (One& one : all_)
        one.hides = false;
    for (const Ref<NpcController>& npc : mission->AllNpcList) {
        const animation::Animator* body = npc ? npc->GetAnimator() : nullptr;
        const bool isShown = npc && (&npc->Object() == &shown || (body && &body->Object() == &shown));
        if (npc && !isShown && Hides(*npc, eye, him))
            Add(npc->Object());
    }
    for (const Ref<picture::Particles>& cloud : picture::Active<picture::Particles>::all)
        if (cloud && Hides(*cloud, eye, him.Middle()))
            Add(cloud->Object());
    if (him.Lies()) // or the thing is to be seen that fells him
        AddThings(eye, him);
    constexpr float glass = 0.25f;
    // Marked anew in each call, so it does not come back while vehicle_ is set. Parts that belong
    // to the person shown are kept out of it, so that he does not turn to glass with it.
    if (vehicle_)
        Add(*vehicle_, &shown, glass);
    // A frame of 0.02 seconds moves a share by 0.1, so something goes from whole to gone in ten
    // such frames.
    constexpr float haste = 5; // of fading: shares a second
    for (One& one : all_)
        one.Show(one.share + (one.hides ? -haste : haste) * seconds);
    // Has to come after Show, which has just given those at 1 their full colours back.
    std::erase_if(all_, [](const One& one) { return one.share >= 1; });
}

/// Whoever is left out already has to go farther to come back, or he would flicker.
bool InTheWay::Hides(const NpcController& person, glm::vec3 eye, const Subject& him) const {
    constexpr float farther = 0.5f, touching = 0.35f; // metres
    const Bystander one(person);
    if (one.HasToStay())
        return false;
    if (one.StandsBefore(eye, him))
        return true;
    if (one.Lies()) // beside him, where he fell before the player's eyes
        return false;
    // The touching distance doubles for whoever is out already: at 0.5 metres from him a newcomer
    // stays in the picture, as 0.35 is the limit, but one left out stays out, up to 0.7.
    const bool isOut = std::ranges::count(all_, Ref(&person.Object()), &One::what) > 0;
    return one.DistanceTo(eye) < Bystander::FillsPicture + (isOut ? farther : 0) || one.StandsIn(him) ||
           Touches(person, him, isOut ? 2 * touching : touching);
}

void InTheWay::AddThings(glm::vec3 eye, const Subject& him) {
    constexpr float near = 4; // metres
    for (const Ref<ScenePropController>& thing : MissionCtrl::Current()->AllPropList)
        if (thing && thing->model && Hides(*thing->model, eye, him))
            Add(*thing->model);
    for (const Ref<picture::ModelRenderer>& part : picture::Active<picture::ModelRenderer>::all) {
        if (!part || glm::distance(part->GetPlace().Position(), him.Middle()) > near)
            continue;
        // A part that hangs below something else leads to the root of that, so a thing passes only
        // when its own topmost object has the NpcPropController.
        SceneObject* top = &part->Object();
        while (top->Parent())
            top = top->Parent();
        if (top->Get<NpcPropController>() && Hides(*top, eye, him)) // nobody holds it any more
            Add(*top);
    }
}

/// Houses have things, too, that can be shot: those are too large to go.
bool InTheWay::Hides(const SceneObject& thing, glm::vec3 eye, const Subject& him) {
    constexpr float large = 2; // metres from its middle
    const std::vector<Subject::Spot> spots = him.Spots();
    return std::ranges::any_of(
        thing.GetAll<picture::ModelRenderer>(), [&](const picture::ModelRenderer* part) {
            // The largest factor counts: a radius of 0.8 with a scale of 1, 3, 1 makes 2.4 metres,
            // too large for this part to count.
            const glm::vec3 scale = part->GetPlace().World().scale;
            return part->Shown() && part->Shown()->radius * std::max({scale.x, scale.y, scale.z}) < large &&
                   std::ranges::any_of(spots, [&](const Subject::Spot& spot) {
                       return picture::StandsBetween(*part, eye, spot.place);
                   });
        });
}

/// Not at once: the hit itself, or what explodes, is to be seen.
bool InTheWay::Hides(const picture::Particles& cloud, glm::vec3 eye, glm::vec3 middle) {
    constexpr float near = 2;     // metres
    constexpr double shown = 0.6; // seconds
    const glm::vec3 way = middle - eye, to = cloud.GetPlace().Position() - eye;
    // The point on the line from the eye to him that is nearest to the cloud, held between both
    // ends. With him 10 metres off and a cloud 4 metres along and 1 aside, the share is 0.4 and
    // the distance 1, so it hides him. The tiny least divisor matters when eye and middle
    // coincide.
    const float share = glm::clamp(glm::dot(to, way) / std::max(glm::dot(way, way), 1e-6f), 0.f, 1.f);
    return cloud.IsPlaying() && cloud.GetWorld().clock.now > cloud.Began() + shown &&
           glm::distance(to, way * share) < near;
}

void InTheWay::Add(SceneObject& object, const SceneObject* but, float least) {
    // For a known object only the mark is set again: reading its colours now would take the faded
    // ones for the real ones. `but` and `least` therefore count only when it is first added.
    const auto known = std::ranges::find(all_, Ref(&object), &One::what);
    if (known != all_.end()) {
        known->hides = true;
        return;
    }
    One one{.what = &object, .least = least};
    for (picture::Drawable* part : object.GetAll<picture::Drawable>())
        if (!IsOut(*part) && (!but || !IsBelow(part->Object(), *but)))
            one.parts.emplace_back(part, part->Colour());
    all_.push_back(std::move(one));
}

/// With something else, which knows its colour: by now it has lost that.
bool InTheWay::IsOut(const picture::Drawable& part) const {
    return std::ranges::any_of(all_, [&part](const One& one) {
        return std::ranges::any_of(one.parts,
                                   [&part](const auto& each) { return each.first.Get() == &part; });
    });
}

void InTheWay::One::Show(float wanted) {
    // Scales the alpha of the kept colour, not of the present one, so that calls do not add up:
    // 0.8 at a share of 0.5 gives 0.4 each time.
    share = glm::clamp(wanted, least, 1.f);
    for (const auto& [part, colour] : parts)
        if (part)
            part->SetColour("_Color", colour * glm::vec4(1, 1, 1, share));
}

void InTheWay::BringBack() {
    // The colours go back before the list is cleared, as it alone keeps them here.
    for (One& one : all_)
        one.Show(1);
    all_.clear();
    vehicle_ = nullptr;
}
