#include "core/scene/AnimEventTools.h"

bool AnimEventTools::OnMessage(std::string_view name, std::string_view) {
    return name == "EnableAttackCollider" || name == "DisableAttackCollider" || name == "DoShoot";
}
