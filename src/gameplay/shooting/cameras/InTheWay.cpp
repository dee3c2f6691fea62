#include "gameplay/shooting/cameras/InTheWay.h"

#include "engine/animation/Animator.h"
#include "engine/picture/things/Drawable.h"
#include "engine/world/SceneObject.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/Lookout.h"

std::vector<glm::vec3> InTheWay::FeetOf(const NpcController& person) {
    constexpr float tall = 1.8f, flesh = 0.2f;
    if (person.IsAlive() || !person.GetAnimator())
        return {person.GetPlace().Position()};
    const std::vector<glm::vec3> points = Lookout::PointsOf(person.GetAnimator()->Object());
    std::vector<glm::vec3> feet;
    for (std::size_t i = 0; i < points.size(); i += 2) // from hips to a foot
        feet.push_back(points[i] + glm::vec3(0, flesh - tall, 0));
    return feet;
}

void InTheWay::LeaveOut(glm::vec3 eye, const SceneObject& shown, const std::vector<glm::vec3>& points,
                        float seconds) {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!mission)
        return BringBack();
    const auto hides = [&](const NpcController& npc) {
        const animation::Animator* body = npc.GetAnimator();
        return &npc.Object() != &shown && !(body && &body->Object() == &shown) &&
               std::ranges::any_of(FeetOf(npc),
                                   [&](glm::vec3 feet) { return Lookout::Hides(feet, eye, points); });
    };
    for (const Ref<NpcController>& npc : mission->AllNpcList)
        if (npc && hides(*npc) && std::ranges::count(all_, npc, &One::who) == 0) {
            all_.push_back({.who = npc});
            for (picture::Drawable* part : npc->Object().GetAll<picture::Drawable>())
                all_.back().parts.emplace_back(part, part->Colour());
        }
    constexpr float haste = 5; // of fading: shares a second
    for (One& one : all_)
        one.Show(one.share + (one.who && hides(*one.who) ? -haste : haste) * seconds);
    std::erase_if(all_, [](const One& one) { return one.share >= 1; });
}

void InTheWay::One::Show(float wanted) {
    share = glm::clamp(wanted, 0.f, 1.f);
    for (const auto& [part, colour] : parts)
        if (part)
            part->SetColour("_Color", colour * glm::vec4(1, 1, 1, share));
}

void InTheWay::BringBack() {
    for (One& one : all_)
        one.Show(1);
    all_.clear();
}
