/*
 * Looks for vehicles that jump, or go through each other, people or scenery, and for riders who
 * get in from too far away. See compares each place with the one from its last call, so its limits
 * are metres between two calls. It sorts the vehicles in sight into moving and standing, tests
 * them against each other and then against people. SeeWhatStands follows each vehicle over several
 * calls, with its state in passages_, and tells of it once at most.
 */
#include "levels/judge/Traffic.h"

#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"

#include <utility>

namespace levels {

namespace {

glm::vec3 SizeOf(const Trial& trial, const VehicleController& vehicle) {
    const VehicleKind* kind = trial.played.vocabulary.FindVehicle(vehicle.entity.name);
    // A kind that the vocabulary does not know gets size 0. Holds and Meet test for that and
    // answer no.
    return kind ? kind->size : glm::vec3(0);
}

/// Whether something that is so wide stands inside the hull.
bool Holds(const Trial& trial, const VehicleController& vehicle, glm::vec3 point, float wide) {
    // In the vehicle's own frame x runs across, y up and z along it, however it is turned. A hull
    // 2 m wide holds a point up to 1 m from its middle line, and wide is added to that. Feet up to
    // 1.5 m below its origin still count.
    const glm::vec3 size = SizeOf(trial, vehicle), inside = vehicle.GetPlace().World().FromWorld(point);
    return size.x > 0 && std::abs(inside.x) < size.x / 2 + wide && std::abs(inside.z) < size.z / 2 + wide &&
           inside.y > -1.5f && inside.y < size.y;
}

/// Seen from above they are two rectangles: apart if a line between them runs along a side of one.
bool Meet(const Trial& trial, const VehicleController& one, const VehicleController& other) {
    constexpr float roundness = 0.3f; // of their corners
    const Transform &here = one.GetPlace().World(), &there = other.GetPlace().World();
    const glm::vec3 size = SizeOf(trial, one), otherSize = SizeOf(trial, other),
                    apart = there.position - here.position;
    // How far a hull extends from its middle along a direction, with 0.3 m taken off each half.
    const auto reach = [](const Transform& place, glm::vec3 hull, glm::vec3 way) {
        return std::abs(glm::dot(place.Right(), way)) * (hull.x / 2 - roundness) +
               std::abs(glm::dot(place.Forward(), way)) * (hull.z / 2 - roundness);
    };
    // They meet only if they overlap along all four sides' directions. Two cars 2 m wide, side by
    // side, reach 0.7 m each: with middles 1.3 m apart they overlap, with 1.5 m they do not. The
    // heights are tested first, so one on a bridge does not meet one below it.
    return size.x > 0 && otherSize.x > 0 && apart.y > -1.5f && apart.y < size.y &&
           std::ranges::all_of(std::array{here.Right(), here.Forward(), there.Right(), there.Forward()},
                               [&](glm::vec3 way) {
                                   return std::abs(glm::dot(apart, way)) <
                                          reach(here, size, way) + reach(there, otherSize, way);
                               });
}

/// What its model fills between knee and chest, as the model sees it. Of a wing only those who hang there: it
/// has lines above their heads, and may touch a tree.
Bounds TrunkOf(const VehicleController& vehicle) {
    constexpr float knee = 0.6f, chest = 1.2f;
    Bounds trunk;
    if (vehicle.category == VehicleCategory::Paraglider)
        return {.low = {-0.3f, knee, -0.4f}, .high = {0.3f, chest, 0.9f}};
    const auto* renderer = vehicle.Model()->Object().Get<picture::ModelRenderer>();
    if (!renderer || !renderer->Shown())
        return trunk;
    // A face that touches the band between knee and chest adds its whole bounds, so the box may
    // extend beyond the band.
    for (const models::Face& face : renderer->Shown()->faces)
        if (const Bounds bounds = Bounds::Of(face); bounds.low.y < chest && bounds.high.y > knee)
            trunk.Add(bounds.low), trunk.Add(bounds.high);
    return trunk;
}

/// Where the way from one point to the other meets what the place draws.
glm::vec3 FirstOn(const Outlook& sight, glm::vec3 from, glm::vec3 to) {
    constexpr float near = 0.1f;
    const glm::vec3 middle = (from + to) / 2.f;
    // Halves the way until less than 0.1 m is left. The nearer half is tried first, and only if it
    // is free is the farther one taken, so the result is what is met first from the start. It
    // needs a way that is not free.
    return glm::distance(from, to) < near ? middle
           : sight.IsFree(from, middle)   ? FirstOn(sight, middle, to)
                                          : FirstOn(sight, from, middle);
}

/// What the place draws within it: lines from stern to bow, so close that none passes a post, meet that.
std::optional<glm::vec3> FindWithin(const Trial& trial, const VehicleController& vehicle) {
    constexpr float apart = 0.15f, share = 0.8f; // a little may graze it
    const Person* person = trial.played.level.Find(vehicle.Name());
    if (person && !person->vehicle->road) // it is scenery itself
        return std::nullopt;
    const Outlook& sight = trial.played.site.sight;
    const Transform& place = vehicle.Model()->GetPlace().World();
    const Bounds trunk = TrunkOf(vehicle);
    // Taken from the right side alone: the hull counts as the same on both sides.
    const float half = trunk.high.x * share;
    const bool isOnRails = vehicle.category == VehicleCategory::Train; // which may climb below it
    for (const float height : {isOnRails ? 1.6f : 0.7f, isOnRails ? 2 : 1.1f})
        for (float x = -half; x < half; x += apart) {
            // Along the middle the line takes 0.8 of the trunk's length, at the sides 0.5. A bow 2
            // m ahead is tested up to 1.6 m in the middle and up to 1 m at the edge.
            const float ends = share - 0.3f * (x / half) * (x / half); // a bow is round, or pointed
            const glm::vec3 stern = place.ToWorld({x, height, trunk.low.z * ends}),
                            bow = place.ToWorld({x, height, trunk.high.z * ends});
            if (!sight.IsFree(stern, bow))
                return FirstOn(sight, stern, bow);
        }
    return std::nullopt;
}

/// Somewhere between these two places on its length.
bool IsSeen(const Trial& trial, const VehicleController& vehicle, float from, float to) {
    constexpr float looks = 8;
    const Transform& place = vehicle.Model()->GetPlace().World();
    // Looks at no more than about 8 places, at least 0.4 m apart: every 0.5 m on 4 m. If from is
    // not below to, nothing is looked at and the answer is no.
    for (float z = from; z < to; z += std::max(0.4f, (to - from) / looks))
        if (trial.IsSeen(place.ToWorld({0, 1, z})) || trial.IsSeen(place.ToWorld({0, 1.6f, z})))
            return true;
    return false;
}

/// A rope is shorter than half their width.
bool AreCoupled(const Trial& trial, const std::string& one, const std::string& other) {
    // The level names only the one ahead, so the question is asked both ways round.
    const auto isPulledBy = [&](const std::string& last, const std::string& first) {
        const Person* person = trial.played.level.Find(last);
        return person && person->vehicle && person->vehicle->ahead == first;
    };
    return isPulledBy(one, other) || isPulledBy(other, one);
}

} // namespace

bool Holds(const Trial& trial, const VehicleController& vehicle, const NpcController& person) {
    constexpr float wide = 0.1f;
    // Who rides is inside by right and does not count.
    return person.IsAlive() && !person.CurVehicle() &&
           Holds(trial, vehicle, person.GetPlace().Position(), wide);
}

void Traffic::See(const Trial& trial) {
    constexpr float step = 0.1f, jump = 8;
    const MissionCtrl& mission = *MissionCtrl::Current();
    std::vector<const VehicleController*> moving, standing;
    for (const auto& vehicle : mission.AllVehicleList) {
        if (!vehicle || !vehicle->IsAlive())
            continue;
        const glm::vec3 now = vehicle->GetPlace().Position(), up(0, 1, 0);
        // At its first look a vehicle is compared with itself, so it has neither moved nor jumped.
        // isNew keeps it from being taken for one that stands.
        const auto [known, isNew] = vehicles_.try_emplace(vehicle->Name(), now);
        const glm::vec3 before = std::exchange(known->second, now);
        SeeWhatStands(trial, *vehicle, !isNew && glm::distance(now, before) < step);
        // More than 8 m between two looks is a jump, not driving. It is a fault if either end of
        // it can be seen, a metre above the ground point.
        if (glm::distance(now, before) > jump && (trial.IsSeen(now + up) || trial.IsSeen(before + up)))
            faults.insert(vehicle->Name() + " begins its road anew in sight");
        if (trial.IsSeen(now + up))
            (glm::distance(now, before) > step ? moving : standing).push_back(vehicle.Get());
    }
    // The other one may stand or move, in sight or not, and its sight is tested last. Two that
    // stand inside each other are not looked for.
    for (const VehicleController* one : moving)
        for (const auto& other : mission.AllVehicleList)
            if (other && other.Get() != one && other->IsAlive() && Meet(trial, *one, *other) &&
                !AreCoupled(trial, one->Name(), other->Name()) &&
                trial.IsSeen(other->GetPlace().Position() + glm::vec3(0, 1, 0)))
                faults.insert(one->Name() + " drives through " + other->Name());
    for (const auto& npc : mission.AllNpcList) {
        if (!npc || !npc->IsAlive())
            continue;
        const glm::vec3 feet = npc->GetPlace().Position();
        if (const VehicleController* vehicle = npc->CurVehicle()) {
            // His last place on foot is compared with the vehicle at the first look at which he
            // rides. For one 5 m long he may have been up to 5.5 m from its middle.
            const float near = SizeOf(trial, *vehicle).z / 2 + 3;
            if (const auto before = people_.find(npc->Name());
                before != people_.end() &&
                glm::distance(before->second, vehicle->GetPlace().Position()) > near)
                faults.insert(npc->Name() + " misses his ride");
            // Forgets where he was on foot. Otherwise he would seem to have walked the whole ride
            // when he gets out.
            people_.erase(npc->Name());
            continue;
        }
        const auto [known, isNew] = people_.try_emplace(npc->Name(), feet);
        const bool walks = glm::distance(std::exchange(known->second, feet), feet) > step;
        // With vehicles that stand the walker is at fault, so he has to move and no margin is
        // added. With those that move it is the vehicle, and whoever it has already hit is left
        // out.
        for (const VehicleController* vehicle : standing)
            if (walks && Holds(trial, *vehicle, feet, 0))
                faults.insert(npc->Name() + " walks through " + vehicle->Name());
        for (const VehicleController* vehicle : moving)
            if (!npc->hitByVehicle && Holds(trial, *vehicle, *npc))
                faults.insert(vehicle->Name() + " drives through " + npc->Name());
    }
}

/// Where it comes from and goes to, it may pass a gate that is drawn dark: there it is seen on one side only.
void Traffic::SeeWhatStands(const Trial& trial, const VehicleController& vehicle, bool stands) {
    constexpr float aside = 0.8f, share = 0.6f;
    Passage& passage = passages_[vehicle.Name()];
    if (passage.isTold)
        return;
    const Bounds trunk = TrunkOf(vehicle);
    const float stern = share * trunk.low.z, bow = share * trunk.high.z;
    const std::optional<glm::vec3> met = FindWithin(trial, vehicle);
    // Keeps the first point met, so that the fault names one place though the vehicle drives on.
    // The point of this look is used below to tell its two sides apart.
    if (met && !passage.met)
        passage.met = met;
    const float place = met ? vehicle.Model()->GetPlace().World().FromWorld(*met).z : 0;
    // There are two ways to be through. While it still meets something, it has to stand there, or
    // be seen both behind and before that point, 0.8 m clear of it. Once it is free again, it must
    // have been seen free before it met that, and be seen now.
    const bool isSeen = IsSeen(trial, vehicle, stern, bow),
               isThrough = !met ? passage.wasFree
                                : stands || (IsSeen(trial, vehicle, stern, place - aside) &&
                                             IsSeen(trial, vehicle, place + aside, bow));
    if (isSeen && passage.met && isThrough) {
        passage.isTold = true;
        faults.insert(vehicle.Name() + " drives through what stands at " +
                      std::to_string(std::lround(passage.met->x)) + " " +
                      std::to_string(std::lround(passage.met->z)));
    } else if (!met) {
        // A free look starts a new passage and forgets what was met. wasFree then stays as it is
        // while something is met, so it tells of the last look before that.
        passage = {.wasFree = isSeen};
    }
}

bool SparesRiders(const Trial& trial, const NpcController& person) {
    const VehicleController* vehicle = person.CurVehicle();
    // True for who is on foot or rides without driving. Only for a driver is the fall of the
    // vehicle tried.
    return !vehicle || !vehicle->CheckDriver(person.Object()) || trial.IsFreeToFall(*vehicle, &person);
}

} // namespace levels
