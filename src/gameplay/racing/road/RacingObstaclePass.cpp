#include "gameplay/racing/road/RacingObstaclePass.h"

#include "core/Layers.h"
#include "engine/world/SceneObject.h"

/// What one sees of it stands below and stays on the layer of obstacles, which the camera draws.
void RacingObstaclePass::OnCreated() {
    RacingObstacleCtrl::OnCreated();
    Object().SetLayer(static_cast<int>(LayerType::Layer_ObstaclePass));
}
