// Asks the four templates of every weapon for what their users rely on. That they exist is a matter of names.
#include "Check.h"

#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Json.h"
#include "engine/bundles/Manifest.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gameplay/shooting/weapons/rockets/RPGCtrl.h"
#include "rules/arsenal/models/ShopItemSetting.h"
#include "support/ScriptedPlayer.h"

namespace {

/// What the model of this weapon lacks for its place; empty when it is fit.
std::string LackOf(const SceneObject& model, std::string_view place, const WeaponEntity& row) {
    // Names all three needs together, even if only one of them is not met.
    if (place == "Prop")
        return model.Child("muzzle") && model.Get<physics::Collider>() && model.Get<physics::Body>()
                   ? ""
                   : "a child 'muzzle', a collider and a body";
    if (place == "Game") {
        // These two types are driven by an RPGCtrl; every other type needs a WeaponController.
        const bool isLauncher = row.weaponType == "Rpg" || row.weaponType == "Halloween";
        if (isLauncher)
            return model.Get<RPGCtrl>() ? "" : "an RPGCtrl";
        return model.Get<WeaponController>() ? "" : "a WeaponController";
    }
    // What is left are Home and Shop. The id has to match too, or a rig copied from another weapon
    // would pass.
    const auto* rig = model.Get<ShopItemSetting>();
    return rig && rig->id == row.id ? "" : "a ShopItemSetting with the id " + row.id;
}

// The table leads, not the files: for each weapon all four places are asked, even if only one
// template has changed.
const Check weaponsCheck("Weapons", [](Findings& findings) {
    if (!findings.Means("templates/Bundles/Weapons/"))
        return;
    Manifest manifest;
    ReadJson(manifest, findings.content.Read("Bundles/Manifest").value_or(""), {"Manifest", ""});
    const ScriptedPlayer player;
    for (const WeaponEntity& row : ConfigManager::Instance()->lstWeaponEntity)
        for (const std::string place : {"Home", "Shop", "Game", "Prop"}) {
            // A weapon named Gun has its shop model at Bundles/Weapons/Shop/Gun_Shop. The manifest
            // knows it by the last part alone.
            const std::string asset = row.name + "_" + place, path = "Bundles/Weapons/" + place + "/" + asset;
            const std::string file = "templates/" + path + ".json";
            // LackOf is asked only if there is a template.
            if (const SceneObject* model = ScriptedPlayer::GetWorld().templates.Find(path))
                if (const std::string lack = LackOf(*model, place, row); !lack.empty())
                    findings.Report(file, "it needs " + lack);
            // Asked whether or not the template was found. An asset that is in no bundle is
            // reported like one in the wrong bundle.
            if (const ManifestBundle* bundle = manifest.FindBundleAsset(asset);
                !bundle || bundle->Name != row.bundleName)
                findings.Report(file, "it belongs into the bundle '" + row.bundleName + "'");
        }
});

} // namespace
