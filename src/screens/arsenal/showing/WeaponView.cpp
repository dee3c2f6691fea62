/*
 * Shows the model of a weapon in a holder and fetches its bundle first where that is needed. Show
 * clears the old model, keeps the new id and asks HasArrived at once; the window then asks it in
 * each frame. While isDownload_ is set, a call either refreshes the progress bar or, once the
 * request succeeds, has MakeModel clone and dress the model. Turn and Swing work on that clone and
 * do nothing without one.
 */
#include "screens/arsenal/showing/WeaponView.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/bundles/BundlesManager.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/tweens/Tweens.h"
#include "rules/arsenal/models/WeaponModels.h"

FIELDS(WeaponView, graph, bar, btn_redownload, Download, redownload)

namespace {

constexpr glm::vec2 LeastSeen{1.36f, 0.66f}; ///< metres: the longest rifle with its muffler

/// A bundle that lies on this device gives no model before it is loaded.
bool RequestWeapon(const std::string& id) {
    // Without applyAB no bundle is requested and the weapon counts as loaded.
    return !GameController::Instance()->applyAB ||
           BundlesManager::Instance()->Request(BundledContent::Weapon, id);
}

SceneObject& CloneInto(ui::Holder& holder, const SceneObject& original) {
    SceneObject& clone = World::Current().Clone(original, &holder.Scene());
    GameObjectUtil::SetLayer(clone, "UI");
    holder.Hold(clone);
    return clone;
}

/// In each frame: a window gets its room only when it is on the screen, and that may change its shape.
void FitIntoRoom(ui::Holder& holder) {
    const glm::vec2 size = holder.Size();
    // The height grows until the least width fits as well. A holder of 400 by 100 needs 1.36 * 100
    // / 400 = 0.34, so 0.66 holds; one of 200 by 200 needs 1.36. Taking a width of at least 1
    // avoids a division by zero before the layout is known.
    holder.height = std::max(LeastSeen.y, LeastSeen.x * size.y / std::max(size.x, 1.f));
}

} // namespace

bool WeaponView::Show(const std::string& weaponID) {
    // Has to come first, since it empties weaponID_ and drops isDownload_, which are both set anew
    // below.
    Clear();
    weaponID_ = weaponID;
    // The handler keeps its own copy of the id. A click while the transition is playing makes a
    // sound but starts no second request.
    btn_redownload->clicked.Set([turn = redownload, weaponID] {
        AudioManager::Instance()->PlaySound(UISound::Click);
        if (!turn->IsPlaying())
            turn->Play([weaponID] { RequestWeapon(weaponID); });
    });
    isDownload_ = true;
    return HasArrived();
}

bool WeaponView::HasArrived() {
    FitIntoRoom(*graph);
    // Nothing is being waited for: this is what limits the answer true to a single frame, even
    // though the model stays.
    if (!isDownload_)
        return false;
    // Dropped as soon as the bundle is loaded, whether or not a model is found, so a missing
    // template isn't looked up again in each frame.
    isDownload_ = !RequestWeapon(weaponID_);
    Download->Turn(BundlesManager::Instance()->IsReady(BundledContent::Weapon, weaponID_) ? 0 : 1);
    if (isDownload_)
        ShowProgress();
    else
        MakeModel();
    return Model() != nullptr;
}

void WeaponView::Clear() {
    if (model_)
        model_->DestroyNow();
    weaponID_.clear();
    isDownload_ = false;
    Download->Turn(0);
}

void WeaponView::MakeModel() {
    const SceneObject* original = WeaponModels::GetShopWeapon(weaponID_);
    // No template under this id: the view stays empty and HasArrived answers false.
    if (!original)
        return;
    model_ = &CloneInto(*graph, *original);
    if (ShopItemSetting* rig = model_->Get<ShopItemSetting>())
        rig->id = weaponID_;
    WeaponModels::UpdateWeaponWithItem(*model_);
    WeaponModels::UpdateComponent(*model_);
}

void WeaponView::ShowProgress() const {
    const BundleDownloadState state =
        BundlesManager::Instance()->GetDownloadState(BundledContent::Weapon, weaponID_);
    bar->SetValue(static_cast<float>(state.FProgress()));
    bar->SetText(GameUtil::FormatBytes(state.availableSize, state.totalSize));
}

void WeaponView::Turn(float degrees) const {
    if (model_)
        model_->place.SetLocalAngles(model_->place.Local().Angles() + glm::vec3(0, degrees, 0));
}

void WeaponView::Swing(glm::vec3 from, glm::vec3 to, float seconds) const {
    if (!model_)
        return;
    // A swing that is still running has to end first, or two would turn the model at once.
    animation::Tweens::StopAll(*model_);
    model_->place.SetLocalAngles(from);
    animation::Tweens::Turn(*model_, to,
                            {.seconds = seconds, .ease = Ease::SineInOut, .times = 0, .returns = true});
}

SceneObject* HoldEffect(ui::Holder& holder, const std::string& path) {
    // Whatever the holder has already is returned, even if it came from another path, so repeated
    // calls don't pile up clones.
    if (SceneObject* held = holder.Held())
        return held;
    const SceneObject* original = World::Current().templates.Find(path);
    return original ? &CloneInto(holder, *original) : nullptr;
}
