#include "core/scene/PositionMgr.h"

#include "engine/picture/Camera.h"

glm::vec3 PositionMgr::GetLocalPosHited(glm::vec3 place) const {
    const picture::Camera* camera = playerCamera();
    return camera ? GetLocalPosHited(*camera, place) : glm::vec3(0);
}

glm::vec3 PositionMgr::GetLocalPosHited(const picture::Camera& camera, glm::vec3 place) const {
    glm::vec3 point = camera.ToScreen(place);
    point.y = static_cast<float>(camera.PixelSize().y) - point.y;
    return point;
}
