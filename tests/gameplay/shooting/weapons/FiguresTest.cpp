// What stands on a weapon is what it does in a fight.
#include "gameplay/shooting/weapons/WeaponFixture.h"

#include "core/settings/ConstsHelper.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/WeaponData.h"
#include "screens/arsenal/showing/WeaponStats.h"

namespace {

// Measure puts a weapon into the player's hands, empties its clip at a target and notes what it
// saw under the names the library uses. BrokenBy compares that with the figures of a WeaponData
// and puts each difference into words, so an empty string means that the weapon keeps its
// promises.
class FiguresTest : public WeaponTest {
protected:
    using Weapon = std::shared_ptr<WeaponData>;
    // No Hands is ever made. The using line makes the member's name reachable, and the pointer
    // taken through it still belongs to PlayerController, so it works on the real player.
    struct Hands : PlayerController { // he may hold any
        using PlayerController::HoldWeapon;
    };

    NpcController& Place(const char* name, glm::vec3 place) {
        NpcController& person = MakePerson(name, place);
        // Both are set alike, so maxHp - curHp is later the whole damage taken, and there is
        // enough to outlast a clip.
        person.curHp = person.maxHp = 1e5f;
        person.affectedPanicLevel = PanicLevel::Level_1;
        return person;
    }
    // ASSERT needs a function that returns void, hence this helper. Its failure leaves the helper
    // alone, and Measure goes on.
    void AwaitReady() {
        ASSERT_TRUE(world.RunUntil([&] { return weapon->IsReady() && weapon->IsOpen(); }, 15));
    }

    /// By the names of the figures that the library shows.
    std::map<std::string_view, float> Measure(const Weapon& data) {
        std::map<std::string_view, float> seen;
        (player.Get()->*&Hands::HoldWeapon)(data);
        EngineNotifications::RaiseWeaponChanged();
        weapon = player->WeaponCtrl();
        world.Run(0.1);
        weapon->Ready2Idle();
        weapon->SetCross(1);
        AwaitReady();
        // Zoom is the ratio of the picture heights, not of the angles: 20 degrees against 40 gives
        // tan 20 / tan 10 = 2.06.
        const auto height = [](float view) { return std::tan(glm::radians(view / 2)); };
        seen["zoomLevels"] = height(ConstsHelper::FOVDefault) / height(view->FieldOfView());

        const Ref<NpcController> target = &Place("Target of figures", {0, -1.4f, 30}),
                                 witness = &Place("Witness", {0, -1.4f, -15});
        world.Run(0.2);
        // The map starts the count at 0, and each shot adds 1 until the weapon reloads: five
        // shots, then a reload, give 5. The 99 ends the loop for a weapon that never reloads.
        for (; !weapon->IsReloading() && seen["clipSize"] < 99; ++seen["clipSize"]) {
            AwaitReady();
            weapon->DoShoot();
            world.RunUntil([&] { return weapon->IsReady() || weapon->IsReloading(); }, 5);
        }
        // The clock starts when the scope is down and the reload has begun, so lowering the scope
        // isn't counted.
        world.RunUntil([&] { return weapon->InReload() && !weapon->IsOpen(); }, 5);
        const double began = world.clock.now;
        world.RunUntil([&] { return !weapon->IsReloading(); }, 15);
        seen["reloadTime"] = static_cast<float>(world.clock.now - began);
        seen["damage"] = (target->maxHp - target->curHp) / seen["clipSize"];
        seen["noise"] = witness->EffectedPanic();
        target->Object().DestroyNow();
        witness->Object().DestroyNow();
        return seen;
    }

    /// The figures of `told` that this one doesn't keep.
    std::string BrokenBy(const Weapon& held, const WeaponData& told) {
        constexpr float frames = 0.06f;
        const auto seen = Measure(held);
        std::string broken;
        // Figures that Measure doesn't yield are passed over.
        for (const WeaponStat& stat : WeaponStat::ShownOf(told))
            if (const auto found = seen.find(stat.name);
                found != seen.end() && std::abs(found->second - stat.Of(told)) > frames)
                broken += std::string(stat.name) + " says " + StatText(stat.Of(told)) + " and is " +
                          StatText(found->second) + "; ";
        // The two are equal in both wrong cases: quiet yet heard, or loud yet unheard.
        const bool isQuiet = told.upgradeData->HasMuffler() || told.weaponEntity->weaponType == "Sling";
        if (isQuiet == (seen.at("noise") > 0))
            broken += isQuiet ? "is heard; " : "isn't heard; ";
        return broken;
    }
};

TEST_F(FiguresTest, AWeaponDoesWhatTheLibrarySaysNewAndFinished) {
    Take(117);
    for (const WeaponEntity& row : ConfigManager::Instance()->lstWeaponEntity)
        if (row.weaponType != "Camera")
            for (const int level : {0, 5}) {
                const auto data = std::make_shared<WeaponData>(row, level);
                EXPECT_EQ(BrokenBy(data, *data), "") << row.name << ", parts at " << level;
            }
}

TEST_F(FiguresTest, OneSpoiltFigureIsNamed) {
    Take(117);
    const WeaponEntity& row = *ConfigManager::Instance()->lstWeaponEntity.begin();
    const WeaponData told(row, 0);
    for (const WeaponStat& stat : WeaponStat::ShownOf(told)) {
        // Measure has no such figure, so BrokenBy could never name it.
        if (std::string_view(stat.name) == "range")
            continue;
        // A copy, so that the table keeps its row for the other rounds and tests.
        WeaponEntity spoilt = row;
        // One whole unit is far beyond the 0.06 that BrokenBy lets pass.
        spoilt.*stat.base += 1;
        EXPECT_TRUE(BrokenBy(std::make_shared<WeaponData>(spoilt, 0), told).starts_with(stat.name));
    }
    // The held weapon is muffled and the told one is not. The exact text also shows that a muffler
    // changes no other figure that is measured.
    const auto muffled = std::make_shared<WeaponData>(row, 0);
    muffled->upgradeData->mufflerLevel = 1;
    EXPECT_EQ(BrokenBy(muffled, told), "isn't heard; ");
}

} // namespace
