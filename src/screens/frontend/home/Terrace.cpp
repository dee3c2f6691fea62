/*
 * Builds the scene behind the hub at the first Show and reuses it afterwards. Hide only puts it to
 * rest, and End destroys it. Changes of gear wait for the next Show while it rests, and the weapon
 * is set again each time the figure is placed.
 */
#include "screens/frontend/home/Terrace.h"

#include "core/settings/TestNeed.h"
#include "engine/world/World.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "screens/common/dialogs/CommonBgPanel.h"

namespace {

constexpr glm::vec3 TowardsTheLight{0, 194, 0};

void ClearMenuBackground(bool isClear) {
    if (CommonBgPanel::Instance && CommonBgPanel::Instance->mainUI)
        CommonBgPanel::Instance->mainUI->SetAlpha(isClear ? 0 : 1);
}

} // namespace

void Terrace::Show() {
    World& world = World::Current();
    if (!view_) {
        const SceneObject* original = world.templates.Find("home/View");
        // Leaves before the background is cleared, so the menus keep theirs. The view stays null
        // and the next Show tries again.
        if (!original)
            return;
        view_ = &world.Clone(*original);
        view_->LiveAcrossScenes();
    }
    // Must come before PlaceFigure, because Arm skips a figure that is not active.
    view_->SetActive(true);
    ClearMenuBackground(true);
    if (TestNeed::Instance()->loadModel)
        PlaceFigure();
}

void Terrace::PlaceFigure() {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    if (!figure_) {
        SceneObject& robin = GearLooks::InitPlayer();
        robin.SetParent(view_.Get());
        robin.place.SetLocalPosition(glm::vec3(0));
        figure_ = robin.Get<EqimentPlayerCtrl>();
    } else if (std::exchange(isDressStale_, false)) {
        GearLooks::CreateSuitPlay(gear.GetCurEquipmentEntityList(), &figure_->Object());
    }
    figure_->InitRot(TowardsTheLight);
    Arm();
    figure_->Stand(gear.WornSeries());
}

void Terrace::Hide() {
    ClearMenuBackground(false);
    if (view_)
        view_->SetActive(false);
}

void Terrace::End() {
    if (view_)
        view_->Destroy();
}

void Terrace::Dress() {
    // Without a figure there is nothing to dress again, so no mark is set. A resting one keeps the
    // mark until PlaceFigure takes it.
    isDressStale_ = static_cast<bool>(figure_);
    if (figure_ && figure_->IsActive())
        PlaceFigure();
}

void Terrace::Arm() {
    if (!figure_ || !figure_->IsActive())
        return;
    figure_->InitWeapon(WeaponManager::Instance()->GetCurWeaponID());
    // Has to follow InitWeapon, or a new weapon would miss the change of layer.
    figure_->Object().SetLayerBelow(view_->Layer()); // figure and weapon come on the layer of the windows
}

EqimentPlayerCtrl* Terrace::Figure() const { return figure_.Get(); }
