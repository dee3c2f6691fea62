/*
 * Sets up a place for one board at a time: it is cleared, a template is chosen by colour, and the
 * callbacks go on to the new board, which reports through them by itself.
 */
#include "gameplay/side/range/TargetSpawn.h"

#include "engine/world/World.h"

FIELDS(TargetSpawn, targetMode, moveDuration, moveDis)

void TargetSpawn::ClearChild() {
    for (SceneObject* child : Object().Children())
        child->DestroyNow();
}

void TargetSpawn::CreateTarget(TargetColour colour, TargetBase::Call hited, TargetBase::Call ended) {
    ClearChild();
    World& world = GetWorld();
    const bool moves =
        targetMode == TargetMode::Move || (targetMode == TargetMode::Both && world.random.Range(0, 2) == 0);
    // With moveDis 2 a moving board starts at z = 2 or z = -2, and TargetBase slides it to the
    // other side. One that stands still starts at 0.
    const float side = world.random.Range(0, 2) == 0 ? moveDis : -moveDis;
    SceneObject& board =
        world.Clone(world.templates.Get("Prefabs/PropModel/Target_" + std::string(NameOf(colour))), &Object(),
                    {.position = {0, 0, moves ? side : 0}});
    target_ = board.Get<TargetBase>();
    target_->Init(moves ? moveDuration : 0, std::move(hited), std::move(ended));
}

void TargetSpawn::HideTarget() {
    if (target_)
        target_->Hide();
}
