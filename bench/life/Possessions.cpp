/*
 * Flattens what a player has, spread over many managers, into one map from names to numbers, and
 * compares two such maps. OwnedNow asks the managers one after the other and drops all zeros; In
 * turns a missing name back into 0, and Gain and Changes rest on that. A caller takes one map
 * before and one after, then asks for the difference. Letters go another way: they are asked for
 * by a callback, and the player waits until it has come.
 */
#include "life/Possessions.h"

#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/SugarShopMgr.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/liveops/tasks/SideTaskManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "rules/side/ExMissionMgr.h"
#include "rules/side/PhotoMgr.h"
#include "support/ScriptedPlayer.h"

#include <set>

namespace {

// A part that is entered in upgradeDic counts one more than its level, so one entered at level 0
// gives 1 and differs from one that is not there. Level 2 gives 3.
void AddWeapon(const UpgradeData& weapon, Possessions& all) {
    const std::string name = "weapon " + weapon.id;
    all[name] = weapon.isUnlock;
    for (const char* part : {"ammo", "body", "clip", "grip", "muzzle", "scope", "muffler"})
        all[name + " " + part] =
            weapon.GetLevelByName(part) + static_cast<int>(weapon.upgradeDic.count(part));
}

// Looks up without adding, and treats a missing name as 0, which is how OwnedNow leaves out what
// is not owned.
int In(const Possessions& all, const std::string& name) {
    const auto found = all.find(name);
    return found == all.end() ? 0 : found->second;
}

} // namespace

Possessions OwnedNow() {
    Possessions all;
    // Items keep their bare id, while the other kinds put words before theirs, so that equal ids
    // do not overwrite each other.
    for (const ItemData& item : ItemManager::Instance()->Save().lstItemData)
        all[item.id] = item.count;
    for (const UpgradeData& weapon : WeaponManager::Instance()->Save().lstUpgradeData)
        AddWeapon(weapon, all);
    // Owned at level 0 counts 1, so that getting a piece shows as a change even before its first
    // upgrade.
    for (const EquipMentData& piece : EquipmentManager::Instance()->EquipMentDataList())
        all["gear " + piece.id] = piece.isUnlock ? 1 + piece.level : 0;
    for (const RacingCarData& car : RacingCarMgr::Instance()->Save().lstRacingCarData)
        all["car " + car.id] = car.unlock ? 1 + car.level : 0;
    for (const SugarShopData& ware : SugarShopMgr::Instance()->Save().sugarDataslist)
        all["candy's worth " + ware.id] = ware.Gettime;
    for (const MissionData& mission : MissionsManager::Instance()->Save().lstMissionData)
        all["won " + mission.missionId] = mission.pass;
    for (const SideTaskData& task : SideTaskManager::Instance()->Save().taskdatalist)
        all["won side task " + task.taskid] = task.pass;
    for (const ExMissionData& mission : ExMissionMgr::Instance()->Save().exDatalist)
        all["won extra mission " + mission.id] = mission.pass;
    // Shares its prefix with the levels above, so the ids of races have to differ from those of
    // levels.
    for (const RacingData& race : RacingMgr::Instance()->GetRacingDataList())
        all["won " + race.missionId] = race.pass;
    all["photo jobs"] = PhotoMgr::Instance()->PassTimes();
    all["longest race"] = RacingMgr::Instance()->bestDis;
    // Now a thing at 0 and a thing never entered look the same, and two maps are equal whenever
    // the possessions are.
    std::erase_if(all, [](const auto& one) { return one.second == 0; });
    return all;
}

std::string Changes(const Possessions& before, const Possessions& after) {
    std::set<std::string> names;
    // Names are gathered from both sides, since what has vanished is only in the first map and
    // what is new only in the second. The set keeps them sorted and single.
    for (const Possessions* all : {&before, &after})
        for (const auto& [name, count] : *all)
            names.insert(name);
    std::string said;
    for (const std::string& name : names)
        if (Gain(before, after, name) != 0)
            said += (said.empty() ? "" : ", ") + name + " " + std::to_string(In(before, name)) + " -> " +
                    std::to_string(In(after, name));
    return said;
}

int Gain(const Possessions& before, const Possessions& after, const std::string& name) {
    return In(after, name) - In(before, name);
}

bool IsRefilled(const std::string& name) { return name == "Power" || name == "Ticket"; }

std::vector<Mail> LettersOf(ScriptedPlayer& player) {
    // The optional tells "no answer yet" from "an empty box"; with a bare vector, a player without
    // letters would be waited for in vain. The callback writes to this local, so the wait has to
    // come before the return.
    std::optional<std::vector<Mail>> letters;
    MailMgr::Instance()->GetMail([&](const MailMgr::Mails& told) { letters = told; });
    player.Wait("the letters", [&] { return letters.has_value(); });
    return *letters;
}
