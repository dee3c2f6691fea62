// What people hold: it exists, sits on a bone that bodies have, can fall, and a firearm can fire.
#include "Check.h"

#include "core/GameUtil.h"
#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Pvp.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Body.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcController.h"
#include "support/ScriptedPlayer.h"

namespace {

/// One of the attacks whose clips shoot or launch.
bool IsFiring(const std::string& animId) {
    // Inclusive range: 301 and 304 both fire, 305 does not.
    const int id = GameUtil::ToInt(animId);
    return (id >= 301 && id <= 304) || id == 312 || id == 1301;
}

// Gathers all faults of a row, so that one report shows them together.
std::vector<std::string> FaultsOf(const NpcPropEntity& row) {
    std::vector<std::string> faults;
    bool fires = false;
    for (const std::string& cell : {row.equip_1, row.equip_2, row.equip_3, row.equip_4, row.equip_5}) {
        // The first part of a cell names the bone, the last one the attacks, parted by '|'.
        const std::vector<std::string> parts = GameUtil::ToListString(cell);
        if (!cell.empty() && std::ranges::count(animation::Body::BoneNames, parts.front()) == 0)
            faults.push_back("there is no bone '" + parts.front() + "'");
        // One firing attack in any of the five cells is enough to make the whole thing a firearm.
        fires |= std::ranges::any_of(GameUtil::ToListString(parts.back(), '|'), IsFiring);
    }
    // Both sides must agree. A row for matches without a weapon of its name is a fault, and so is
    // any other row that bears one.
    if ((ConfigManager::Instance()->GetWeaponEntityByName(row.name) != nullptr) != row.pvp)
        faults.emplace_back("the rows for matches, and they alone, bear the name of a weapon");
    // Things for matches are found by the name of the weapon, all others by their `prefab`.
    const std::string path =
        row.pvp ? "Bundles/Weapons/Prop/" + row.name + "_Prop" : "Prefabs/NpcModel/" + row.prefab;
    const SceneObject* model = World::Current().templates.Find(path);
    // Without a model the questions below have nothing to look at, so this fault is returned
    // alone.
    if (!model)
        return {"there is no template '" + path + "'"};
    if (!model->Get<physics::Collider>() || !model->Get<physics::Body>())
        faults.emplace_back("without a collider and a body it stays in a dead hand");
    // Asked only of what fires: a knife needs no muzzle.
    if (fires && !model->Child("muzzle"))
        faults.emplace_back("without a child 'muzzle' it never fires");
    return faults;
}

/// Without a row for his weapon an opponent would aim for ever.
void CheckOpponents(Findings& findings) {
    // A row may list several weapons, and each one without a row is reported by itself.
    for (const PvpAIEntity& row : ConfigManager::Instance()->lstPvpAIEntity)
        for (const std::string& weapon : GameUtil::ToListString(row.weapons))
            if (NpcController::GetPropIdByWeapon(weapon).empty())
                findings.Report("tables/PvpAI.tsv",
                                "row " + row.id + ": no row of NpcProp for matches has the name of weapon " +
                                    weapon);
}

const Check heldCheck("Held", [](Findings& findings) {
    if (!findings.Means("tables/NpcProp"))
        return;
    // Made before the first look at the tables and templates, and kept until the last row is done.
    const ScriptedPlayer game;
    CheckOpponents(findings);
    for (const NpcPropEntity& row : ConfigManager::Instance()->lstNpcPropEntity)
        for (const std::string& fault : FaultsOf(row))
            findings.Report("tables/NpcProp.tsv", "row " + row.id + ": " + fault);
});

} // namespace
