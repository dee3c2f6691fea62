#pragma once

#include "core/TSingleton.h"
#include "gameplay/actors/NpcModelController.h"

#include <map>

/// When a build of body holds a row of `NpcProp`, and with what.
struct NpcEquipElement {
    std::string propId;
    std::string propContainer; ///< name of the bone
    std::vector<std::string> propAnims;
};

/// How a thing lies in the hand, seen from the bone.
struct NpcTransElement {
    glm::vec3 pos, eulerAngle, scale;
};

/// Knows what people hold during which of their animations.
class NpcPropManager : public TSingleton<NpcPropManager> {
public:
    void Init(); ///< once, when the tables are loaded

    /// In the order of the table. They last as long as the manager.
    std::span<const NpcEquipElement> GetEquipElements(NpcModel build) const;
    /// Only strong and ordinary men can have a pose of their own; without one the template's counts.
    static std::optional<NpcTransElement> GetTransElement(NpcModel build, std::string_view propId);

private:
    std::map<NpcModel, std::vector<NpcEquipElement>> npcEquipElements_;
};
