// Two people are two, wherever they go.
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Crowding.h"
#include "levels/judge/Laws.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

// No pairs give an empty string, which means no complaint. The text in `when` must bring its own
// blank at the end.
std::string AsOne(const std::set<std::string>& pairs, const char* when) {
    return pairs.empty()
               ? ""
               : std::string(when) + "walk inside each other: " + Join({pairs.begin(), pairs.end()}, ", ");
}

/// Who has most of the others around him, where the player can aim.
const NpcController* MiddleOfCrowd(const Trial& trial) {
    constexpr float near = 8; // metres
    const NpcController* middle = nullptr;
    // Starts below zero so that the first person who qualifies is taken. Each count includes the
    // person himself, at distance 0, and on a tie the earlier one in the list stays.
    std::ptrdiff_t most = -1;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
        // Skips empty entries, riders and whoever is out of sight. If nobody is left, the result
        // is null, and the caller has to test for it.
        if (!npc || npc->CurVehicle() || !trial.IsSeen(Trial::ChestOf(*npc)))
            continue;
        const auto others = std::ranges::count_if(MissionCtrl::Current()->AllNpcList, [&](const auto& other) {
            return other && glm::distance(other->GetPlace().Position(), npc->GetPlace().Position()) < near;
        });
        if (others > most)
            middle = npc.Get(), most = others;
    }
    return middle;
}

/// A shot into their midst, that hits nobody.
std::string WhoRunsAsOne(const Case& played) {
    constexpr double calm = 3, patience = 5, flight = 15; // seconds
    if (played.level.hasCamera)
        return "";
    Trial trial(played, false);
    const Crowding& crowding = Crowding::In(trial);
    trial.RunUntil(calm);
    const NpcController* middle = MiddleOfCrowd(trial);
    if (!middle || Trial::IsOver())
        return "";
    Trial::Endure();
    const bool isRocket = WeaponManager::Instance()->CheckWeaponRPG(); // which hits somebody everywhere
    // With a rocket no miss is tried. Then, or if no miss succeeds within the patience, a panic is
    // raised at the middle of the crowd instead, so that people run in either case.
    if (isRocket || !trial.Miss(*middle, patience))
        MissionCtrl::Current()->CreatePanic(middle->GetPlace().Position(), 500, PanicLevel::Level_3);
    // The flight is timed from after the shot, and short runs let the loop stop soon after the
    // trial is over.
    for (const double end = trial.Now() + flight; !Trial::IsOver() && trial.Now() < end;)
        trial.Run(0.5);
    return AsOne(crowding.asOne, "after a shot ");
}

constexpr RuleOfCase companyRules[]{WhoRunsAsOne};
constexpr RuleOfWatch companyRulesOfWatch[]{
    [](const Level&, const Watch& watch) { return AsOne(watch.asOne, ""); },
};

} // namespace

constinit const Law CompanyLaw{.ofCase = companyRules, .ofWatch = companyRulesOfWatch};

} // namespace levels
