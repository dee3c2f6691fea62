/*
 * Finds fault with people whose first step is a `vanish #` feat if a spot in that step's row is
 * hidden from the player's eye or outside his vertical range, and with plays that lost draws. The
 * search ends at the first bad spot, so one complaint is given at a time.
 */
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// The player's view turns only so far.
bool IsInReach(const Case& played, glm::vec3 point) {
    static const Json::json_pointer cameraAt("/children/0/children/0/components/0/verticalRange");
    const Json& player = played.written["children"][0]["children"][0];
    const glm::vec3 way = point - played.level.View().eye;
    const float pitch = glm::degrees(std::atan2(-way.y, std::hypot(way.x, way.z)));
    // The limits count from the player's written angle, and down is positive because way.y is
    // negated: with 10 written, a point 25 degrees below the horizon is 15 off.
    const float off = pitch - player["angles"][0].get<float>();
    const Json& range = player[cameraAt];
    return off > range["min"].get<float>() && off < range["max"].get<float>();
}

// Sight is tested before aim, so a hidden spot is never reported as out of reach.
std::string WhyMissedAt(const Case& played, const Spot& spot) {
    const glm::vec3 chest = spot.at + glm::vec3(0, 1.3f, 0);
    if (!played.site.sight.IsFree(played.level.View().eye, chest))
        return " cannot be seen at " + spot.name;
    return IsInReach(played, chest) ? "" : " cannot be aimed at, at " + spot.name;
}

constexpr RuleOfCase bossRulesOfCase[]{
    [](const Case& played) -> std::string {
        // Reads steps.front() of everybody, so each person needs at least one step.
        for (const Person& person : played.level.people)
            if (const Step& step = person.steps.front(); step.feat && step.feat->form == "vanish #")
                for (const Spot& spot : played.level.spots.FindRow(step.spot->row)->spots)
                    if (const std::string why = WhyMissedAt(played, spot); !why.empty())
                        return person.name + why;
        return "";
    },
};

constexpr RuleOfPlay bossRulesOfPlay[]{
    [](const Play& play) -> std::string {
        return play.lostDraws == 0 ? ""
                                   : "waves and jumps are drawn, and " + std::to_string(play.lostDraws) +
                                         " of 4 other draws are lost";
    },
};

} // namespace

constinit const Law BossLaw{.ofCase = bossRulesOfCase, .ofPlay = bossRulesOfPlay};

} // namespace levels
