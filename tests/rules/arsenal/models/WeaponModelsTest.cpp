/*
 * Checks which model stands for a weapon in each place and which part models hang on the points of
 * a display rig. No real model files are read: the fixture answers each request with a template
 * named after the requested file, so an expected name is in effect a file name. The points of a
 * rig start with an old child, which shows whether an update cleared them or left them alone.
 */
#include "rules/arsenal/models/WeaponModels.h"

#include "core/settings/TestNeed.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "support/StageTest.h"

namespace {

/// The game's tables, and templates that are only names.
class WeaponModelsTest : public StageTest {
protected:
    WeaponModelsTest() {
        // A path containing "Missing" acts as an absent file. Otherwise the folders and the ending
        // are cut off and the rest becomes the name; a path without a slash works too, since npos
        // + 1 is 0.
        world.templates.readFile = [](const std::string& file) -> std::optional<std::string> {
            const std::string name = file.substr(file.rfind('/') + 1);
            if (file.find("Missing") != std::string::npos)
                return std::nullopt;
            return R"({"name": ")" + name.substr(0, name.rfind('.')) + R"("})";
        };
    }
    /// A display model whose points hold something old.
    ShopItemSetting& MakeRig(const std::string& id) {
        auto& rig = world.Create("Model").Add<ShopItemSetting>();
        rig.id = id;
        for (auto [point, name] : {std::pair(&rig.ammoPoint, "ammo"),
                                   {&rig.clipPoint, "clip"},
                                   {&rig.muzzlePoint, "muzzle"},
                                   {&rig.scopePoint, "scope"}}) {
            *point = &world.Create(name, &rig.Object());
            // Something to be replaced: if "old" is still there after an update, the point was not
            // touched.
            world.Create("old", point->Get());
        }
        return rig;
    }
    // Lists the children in order. An empty answer means that the point was cleared and got
    // nothing new.
    static std::string On(const Ref<SceneObject>& point) {
        std::string names;
        for (const SceneObject* child : point->Children())
            names += child->name + " ";
        return names;
    }
};

TEST_F(WeaponModelsTest, EachPlaceHasAModelOfItsOwn) {
    EXPECT_EQ(WeaponModels::GetWeaponPrefab("117", WeaponDisplayPos::Game)->name, "Heron_Game");
    EXPECT_EQ(WeaponModels::GetShopWeapon("108")->name, "Long Rule_Shop");
    EXPECT_FALSE(WeaponModels::GetWeaponPrefab("999", WeaponDisplayPos::Game));
    // With this switch off there is no shop model, while bullets are still found.
    TestNeed::Instance()->loadByResource = false;
    EXPECT_FALSE(WeaponModels::GetShopWeapon("117"));
    EXPECT_EQ(WeaponModels::GetCurBullet("117")->name, "bullet");
    // Chooses between the two sets of bullets: the plain names while it is set, those ending in 2
    // afterwards.
    WeaponManager::Instance()->cameraKillBulletOld = false;
    EXPECT_EQ(WeaponModels::GetCurBullet("117")->name, "bullet2");
    EXPECT_EQ(WeaponModels::GetCurBullet("204")->name, "stone2") << "a sling throws stones";
}

TEST_F(WeaponModelsTest, PartsShowTheirLevels) {
    ShopItemSetting& rig = MakeRig("101");
    // A level given here goes before the saved ones, so the new player's rifle is shown with a
    // level 3 scope and a muffler.
    WeaponModels::UpdateComponent(rig.Object(), 3);
    EXPECT_EQ(On(rig.scopePoint), "scope_3 ");
    EXPECT_EQ(On(rig.muzzlePoint), "muffler_plain ") << "in the place of the muzzle";
    EXPECT_EQ(On(rig.ammoPoint), "");
    EXPECT_NEAR(rig.scopePoint->place.Local().position.z, 0.13f, 1e-4f);

    UpgradeData& saved = *WeaponManager::Instance()->GetWeaponData("101")->upgradeData;
    // Without a level the saved ones count. No muffler is saved, so the muzzle returns to its
    // point.
    saved.scopeLevel = 2;
    WeaponModels::UpdateComponent(rig.Object());
    EXPECT_EQ(On(rig.scopePoint), "scope_2 ");
    EXPECT_EQ(On(rig.muzzlePoint), "muzzle_square ");
    WeaponModels::UpdateComponent(rig, ComponentCategory::muffler);
    EXPECT_EQ(On(rig.muzzlePoint), "muzzle_square ") << "it has no muffler";
    WeaponModels::UpdateComponent(rig, ComponentCategory::body);
    EXPECT_EQ(On(rig.clipPoint), "");

    // This form takes just two points and the levels, with no rig. The scope then sits at 0.1, not
    // at the 0.13 it has on display.
    WeaponModels::UpdateComponent({rig.scopePoint, rig.muzzlePoint}, saved);
    EXPECT_NEAR(rig.scopePoint->place.Local().position.z, 0.1f, 1e-4f) << "in hand it sits in one place";
}

TEST_F(WeaponModelsTest, WithoutARigOrARowNothingChanges) {
    // An object without ShopItemSetting must be passed over quietly by both calls.
    SceneObject& plain = world.Create("Plain");
    WeaponModels::UpdateComponent(plain, 3);
    WeaponModels::UpdateWeaponWithItem(plain);
    ShopItemSetting& rig = MakeRig("999");
    WeaponModels::UpdateComponent(rig.Object(), 3);
    EXPECT_EQ(On(rig.scopePoint), "old ");
    // The place comes from the rig itself and not from a weapon row, so it is applied even though
    // 999 is unknown.
    rig.originInfo = {{1, 2, 3}, {0, 90, 0}, glm::vec3(2)};
    WeaponModels::UpdateWeaponWithItem(rig.Object());
    EXPECT_EQ(rig.GetPlace().Local().position, glm::vec3(1, 2, 3));
    EXPECT_NEAR(rig.GetPlace().Local().Angles().y, 90, 0.01f);
}

} // namespace
