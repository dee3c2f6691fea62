/*
 * Lets a prop burst and hands the lasting harm to a storage object below it. The id fixes both the
 * prop's type and the storage's type in `Init`; `DoLogic` creates the storage, which acts by
 * itself from then on, and spreads panic. The hint draws a ring sized from the same radius that
 * the storage uses for its reach.
 */
#include "gameplay/actors/props/kinds/SceneRangePropController.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/scene/GameObjectUtil.h"

FIELDS_AFTER(ScenePropController, SceneRangePropController, damageRadius, damageRadiusInvisible,
             damageRadiusOffset)

namespace {

/// The marked piece of a lying drum and of a gas barrel looks upwards, so their rings are turned back.
struct Ring {
    std::string_view effect;
    glm::vec3 offset, angles;
};

std::optional<Ring> RingOf(SceneRangePropController::Type type, int modelIndex) {
    using enum SceneRangePropController::Type;
    if (type == OilDrum && modelIndex == 0)
        return Ring{"121", {0, 0.1f, 0}, {0, 0, 0}};
    if (type == OilDrum && modelIndex == 1)
        return Ring{"121", {0, 0, 0.1f}, {90, 0, 0}};
    if (type == ElectricBox)
        return Ring{"112", {0, 0.1f, 0}, {0, 0, 0}};
    if (type == BiochemicalBarrel)
        return Ring{"121", {0, 0, -0.6f}, {90, 0, 0}};
    return std::nullopt;
}

} // namespace

void SceneRangePropController::Init() {
    using Storage = RangePropStorageController::Type;
    ScenePropController::Init();
    type = TypeOfId(200, Type::OilDrum, Type::BiochemicalBarrel);
    // Both enums are walked in step from the same id: `200` is OilDrum with Bomb, `201`
    // ElectricBox with Electric, `202` BiochemicalBarrel with Gas. Reordering one of them alone
    // would pair the wrong harm with a prop; other ids give None for both.
    storageType_ = TypeOfId(200, Storage::Bomb, Storage::Gas);
}

void SceneRangePropController::DoLogic() {
    ScenePropController::DoLogic();
    CreateStorage();
    SpreadPanic();
    const glm::vec3 position = GetPlace().Position();
    if (type == Type::BiochemicalBarrel)
        EffectManager::Instance()->PlayEffect("140", nullptr, position + glm::vec3(0, 1, 0), glm::vec3(0), 1,
                                              3);
    else if (type == Type::ElectricBox)
        AudioManager::Instance()->PlaySound3D(GameSound::DianxiangBomb, position);
}

void SceneRangePropController::CreateStorage() {
    SceneObject& storage =
        GetWorld().Create(std::string(NamesOf(storageType_)[static_cast<std::size_t>(storageType_)]));
    // The parent is set before `Init`, because that plays the effects at once from the place of
    // the storage.
    GameObjectUtil::SetParent(storage, &Object());
    propStorageCtrl = &storage.Add<RangePropStorageController>();
    propStorageCtrl->Init(*this, storageType_);
}

void SceneRangePropController::ShowTips(PropTipsType kind) {
    if (type == Type::None)
        return;
    for (SceneObject* piece : PiecesToMark(kind)) {
        // The setting hides only the ring; the outline is still shown.
        if (!damageRadiusInvisible)
            ShowRing(*piece);
        ShowOutline();
    }
}

void SceneRangePropController::ShowRing(SceneObject& piece) {
    const std::optional<Ring> ring = RingOf(type, modelIndex);
    if (!ring)
        return;
    // An authored offset wins; zero takes the default of the ring, which is kept for further
    // pieces.
    if (damageRadiusOffset == glm::vec3(0))
        damageRadiusOffset = ring->offset;
    const glm::vec3 offset = piece.place.Rotation() * damageRadiusOffset; // that of an effect does not turn
    // The object's own scale is divided out: a radius of 5 on an object scaled by 2 gives 2.5. The
    // floor of 0.1 avoids dividing by zero.
    const float scale = damageRadius / std::max(GetPlace().Local().scale.x, 0.1f);
    RegisterTips(EffectManager::Instance()->PlayEffect(ring->effect, &piece, offset, ring->angles, scale, 0));
}
