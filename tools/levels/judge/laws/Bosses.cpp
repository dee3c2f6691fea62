#include "levels/judge/Laws.h"

namespace levels {

namespace {

constexpr RuleOfCase bossRulesOfCase[]{
    [](const Case& played) -> std::string {
        for (const Person& person : played.level.people)
            if (const Step& step = person.steps.front(); step.feat && step.feat->form == "vanish #")
                for (const Spot& spot : played.level.spots.FindRow(step.spot->row)->spots)
                    if (!played.site.sight.IsFree(played.level.View().eye, spot.at + glm::vec3(0, 1.3f, 0)))
                        return person.name + " cannot be seen at " + spot.name;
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
