#include "core/scene/RotationController.h"

#include "engine/world/World.h"

FIELDS(RotationController, speedX, speedY, speedZ)

void RotationController::OnFrame() {
    GetPlace().Turn(glm::vec3(speedX, speedY, speedZ) * GetWorld().clock.delta);
}
