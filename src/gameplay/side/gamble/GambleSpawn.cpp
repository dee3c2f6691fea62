/*
 * Keeps one place of the row filled: Init destroys whatever stands there and clones the board of
 * the current chapter, so it can be called again for each round.
 */
#include "gameplay/side/gamble/GambleSpawn.h"

#include "engine/world/World.h"
#include "gameplay/side/gamble/GambleBase.h"
#include "rules/side/GambleManager.h"

FIELDS(GambleSpawn, TarGetNum)

namespace {

void Clear(SceneObject& place) {
    for (SceneObject* child : place.Children())
        child->DestroyNow();
}

} // namespace

void GambleSpawn::OnCreated() { Clear(Object()); }

void GambleSpawn::Init() {
    Clear(Object());
    const std::string kind(NameOf(GambleManager::Instance()->GetChapter()));
    SceneObject& board =
        GetWorld().Clone(GetWorld().templates.Get("Prefabs/PropModel/Gamble_target_" + kind), &Object(), {});
    curbase = board.Get<GambleBase>();
    curbase->Init(*this);
}
