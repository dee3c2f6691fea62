// Asks the lists of boxes, wheels, lamp and boards for what their draws and windows rely on.
#include "Check.h"

#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/economy/draws/SpinManager.h"
#include "rules/economy/draws/WeightedDraw.h"
#include "rules/side/GambleManager.h"
#include "support/ScriptedPlayer.h"

#include <cmath>

namespace {

/// What one manager's file must keep to.
struct DrawDemands {
    // Held by reference, so the list of findings that the check was given has to outlive this
    // object.
    Findings& findings;
    std::string manager;

    // What holds passes in silence. What does not is reported under the manager's own template, so
    // `manager` must be the file's name without folder and ending.
    void Ask(bool holds, const std::string& demand) const {
        if (!holds)
            findings.Report("templates/managers/" + manager + ".json", demand);
    }
    // An id is sought either among the weapons or among the gear. Callers must keep back prizes
    // that are neither, or these would be reported as lacking a row.
    void AskPrize(const std::string& list, bool isWeapon, const std::string& id) const {
        Ask(isWeapon ? ConfigManager::Instance()->GetWeaponEntity(id) != nullptr
                     : EquipmentManager::CheckEquipExsist(id),
            list + " names '" + id + "', which has no row");
    }
    // Only a prize whose `item` is None names a weapon or a piece of gear. With another item type
    // its id is not looked up.
    void AskDrawn(const std::string& name, const std::vector<ItemSnatch>& list) const {
        Ask(WeightedDraw::Total(list) > 0, name + " needs a total weight above 0");
        for (const ItemSnatch& prize : list)
            if (prize.item == ItemType::None)
                AskPrize(name, prize.isWeapon, prize.id);
    }
    void AskWheel(const std::string& name, const std::vector<Spin>& wheel) const {
        Ask(wheel.size() == SpinManager::FieldCount, name + " needs eight fields");
        Ask(WeightedDraw::Total(wheel, &Spin::weight) > 0, name + " needs a total weight above 0");
        // `place` moves on with each field, so the first must have id 0, the second 1 and the
        // eighth 7. A swapped pair gives two faults.
        for (int place = 0; const Spin& field : wheel) {
            Ask(field.id == place++, name + " needs the places of its fields as their ids");
            // `rewardId` is a number here while the rows are found by text, hence the conversion.
            if (field.Type != SpinType::Item)
                AskPrize(name, field.Type == SpinType::Weapon, std::to_string(field.rewardId));
        }
    }
};

void CheckLuckyWheels(const DrawDemands& file, const SpinManager& wheels) {
    file.AskWheel("normalSpinsList", wheels.normalSpinsList);
    file.Ask(!wheels.SpeciaSpinList.empty(), "SpeciaSpinList needs a wheel");
    for (const SpinList& wheel : wheels.SpeciaSpinList) {
        file.AskWheel("each of SpeciaSpinList", wheel.list);
        // One field of weight 0 is enough for a fault, even when the total of the wheel is above
        // 0.
        file.Ask(!std::ranges::count(wheel.list, 0, &Spin::weight),
                 "a special wheel with a field without weight never ends");
    }
}

void CheckJackpot(const DrawDemands& file, const LotteryManager& jackpot) {
    file.Ask(jackpot.HorseLempList.size() == LotteryManager::LampCells, "HorseLempList needs twelve prizes");
    file.AskDrawn("HorseLempList", jackpot.HorseLempList);
    // The loop goes over pointers, since a braced list of the vectors themselves would copy both.
    for (const auto* pool : {&jackpot.threeRewardlist, &jackpot.sixRewardlist}) {
        file.Ask(pool->size() >= 2, "a milestone needs two prizes");
        file.AskDrawn("a milestone", *pool);
    }
}

void CheckBoxes(const DrawDemands& file, const BoxManager& boxes) {
    file.AskDrawn("NormalList", boxes.NormalList.ItemList);
    file.AskDrawn("SpecialList", boxes.SpecialList.ItemList);
    // Gear is what has neither an item type nor the mark of a weapon, so both are asked.
    for (const ItemSnatch& prize : boxes.GetSpecialList(EquipmentQuality::Legendary))
        file.Ask(prize.item == ItemType::None && !prize.isWeapon,
                 "only gear may be legendary in SpecialList");
    // These wheels are lists of ItemSnatch and not of Spin: their fields have no ids to compare,
    // and AskDrawn serves instead of AskWheel.
    for (const auto* wheel : {&boxes.SpinNormalRewardList, &boxes.SpinSpecialRewardList}) {
        file.Ask(wheel->size() == SpinManager::FieldCount, "a wheel of the gear spin needs eight fields");
        file.AskDrawn("a wheel of the gear spin", *wheel);
    }
    // Places count from 0, so with eight fields 0 to 7 are allowed.
    for (const int place : boxes.Specialyushelist)
        file.Ask(place >= 0 && place < SpinManager::FieldCount, "Specialyushelist needs places of the wheel");
}

void CheckGamble(const DrawDemands& file, const GambleManager& gamble) {
    file.Ask(!gamble.gambleResetList.empty(), "gambleResetList needs a row");
    file.Ask(WeightedDraw::Total(gamble.gambleWeaponList, &GamebleGun::prob) > 0,
             "gambleWeaponList needs a total weight above 0");
    for (const GamebleGun& gun : gamble.gambleWeaponList)
        file.AskPrize("gambleWeaponList", true, gun.id);
    // Four rounds with three prizes each make twelve amounts. Round 25 gives 50 * 34 = 1700, 40 *
    // 25 + 260 = 1260 and 5 * 25 + 30 = 155.
    for (const int round : {25, 50, 75, 100})
        for (const int prize : {50 * (round + 9), 40 * round + 260, 5 * round + 30}) {
            // The product must be whole as it stands, without rounding. A multiple of 2 turns 155
            // into 310, which passes; 1.5 makes it 232.5, which differs from its floor of 232 and
            // is reported. A multiple of 0 or less fails at the first half of the condition.
            const float count = gamble.SuperRewardMultiple * static_cast<float>(prize);
            file.Ask(count > 0 && count == std::floor(count),
                     "SuperRewardMultiple makes no whole number of " + std::to_string(prize));
        }
}

const Check drawsCheck("Draws", [](Findings& findings) {
    if (!findings.Means("templates/managers/"))
        return;
    // Stands before the first call of a manager's Instance() and lives until the last of the four
    // checks is done.
    const ScriptedPlayer player;
    CheckLuckyWheels({findings, "SpinManager"}, *SpinManager::Instance());
    CheckJackpot({findings, "LotteryManager"}, *LotteryManager::Instance());
    CheckBoxes({findings, "BoxManager"}, *BoxManager::Instance());
    CheckGamble({findings, "GambleManager"}, *GambleManager::Instance());
});

} // namespace
