#include "levels/writing/FirstLook.h"

namespace levels {

namespace {

constexpr float Untouched = 4; ///< seconds in which people walk on

/// Where his feet are meanwhile.
Way Stands(const Draft& draft, const Person& person) {
    constexpr float pace = 1.6f, run = 3.2f, apart = 0.4f; // metres a second; metres
    if (person.vehicle)
        return {person.vehicle->At(person.Begins()).at};
    const Spot home = draft.site.Settled(person.Home());
    Way feet{home.at};
    const auto walk = [&](const Way& way, float metres) {
        for (std::size_t i = 1; i < way.size() && metres > 0; ++i) {
            const float length = glm::distance(way[i - 1], way[i]);
            for (float on = 0; on < std::min(length, metres); on += apart)
                feet.push_back(glm::mix(way[i - 1], way[i], on / length));
            metres -= length;
        }
    };
    if (!home.vehicle.empty()) {
        const Person& carrier = *draft.level.Find(home.vehicle);
        const auto poseAfter = [&](float seconds) {
            return carrier.vehicle->At(carrier.Begins() + seconds * carrier.vehicle->kind->Speed());
        };
        for (float seconds = 0; carrier.vehicle->road && seconds < Untouched; seconds += apart / 4)
            feet.push_back(poseAfter(seconds).ToWorld(home.within));
    } else if (const Step& first = person.steps.front();
               person.steps.size() > 1 &&
               first.seconds.value_or(first.doing.empty() ? 0 : Untouched) < Untouched)
        if (const Step& next = person.steps[1]; next.spot && next.spot->vehicle.empty())
            if (const auto way = draft.FindWay(home, draft.site.Settled(*next.spot)))
                walk(*way, (next.gait == "run" ? run : pace) * (Untouched - first.seconds.value_or(0)));
    return feet;
}

/// A bullet that flies this way goes into him.
bool Meets(const Draft& draft, glm::vec3 way, glm::vec3 feet) {
    constexpr float wide = 0.5f, tall = 2.1f, low = -0.3f, knee = 0.4f; // metres around his feet
    constexpr float arm = 1; // what stands so near to him keeps nothing off
    const glm::vec3 eye = draft.level.View().eye;
    glm::vec3 nearest = eye + way * glm::dot(Flat(feet - eye), way) / glm::dot(Flat(way), way);
    const float height = nearest.y - feet.y;
    nearest.y = std::max(nearest.y, feet.y + knee); // the ground keeps nothing off
    return glm::dot(nearest - eye, way) > 0 && glm::length(Flat(nearest - feet)) < wide && height > low &&
           height < tall && draft.site.sight.IsFree(eye, nearest - arm * way);
}

/// Where a rocket bursts.
glm::vec3 LandsAt(const Draft& draft, glm::vec3 way) {
    const glm::vec3 eye = draft.level.View().eye;
    float free = 0, far = 500; // metres
    while (far - free > 0.5f) {
        const float middle = (free + far) / 2;
        (draft.site.sight.IsFree(eye, eye + middle * way) ? free : far) = middle;
    }
    return eye + free * way;
}

} // namespace

glm::vec2 AnglesOf(glm::vec3 way) {
    return {glm::degrees(std::atan2(-way.y, glm::length(Flat(way)))), YawOf(way)};
}

glm::vec2 FirstLook(const Draft& draft, const std::vector<Person>& crowd) {
    constexpr float step = 0.25f, most = 12, reachOfRocket = 11; // degrees; metres
    const glm::vec2 said = AnglesOf(draft.level.Looks() - draft.level.View().eye);
    if (draft.level.hasCamera)
        return said;
    Way people;
    for (const std::vector<Person>* some : {&draft.level.people, &crowd})
        for (const Person& person : *some)
            for (const glm::vec3 feet : Stands(draft, person))
                people.push_back(feet);
    const bool hasRockets = draft.stock.rocketLevels.contains(draft.level.id);
    const auto hitsNobody = [&](float pitch) {
        const float angle = glm::radians(pitch);
        const glm::vec3 way = Ahead(said.y) * std::cos(angle) - glm::vec3(0, std::sin(angle), 0);
        const glm::vec3 burst = hasRockets ? LandsAt(draft, way) : glm::vec3(0);
        return std::ranges::none_of(people, [&](glm::vec3 feet) {
            return Meets(draft, way, feet) || (hasRockets && glm::distance(burst, feet) < reachOfRocket);
        });
    };
    for (float off = 0; off <= most; off += step)
        for (const float pitch : {said.x - off, said.x + off}) // rather above them
            if (hitsNobody(pitch))
                return {pitch, said.y};
    return said;
}

} // namespace levels
