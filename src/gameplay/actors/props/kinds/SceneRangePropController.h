#pragma once

#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/props/kinds/RangePropStorageController.h"

/// Bursts, and leaves behind what kills everybody around it: a blast, a current or gas.
class SceneRangePropController : public ScenePropController {
public:
    enum class Type { None, OilDrum, ElectricBox, BiochemicalBarrel };
    static constexpr float damage = 9999;

    // Authored.
    float damageRadius = 5;             ///< metres; height counts, and the rim is inside
    bool damageRadiusInvisible = false; ///< the hint shows no ring
    glm::vec3 damageRadiusOffset{0};    ///< of the ring, as a piece of the model sees it; 0: on the ground

    Type type = Type::None;
    Ref<RangePropStorageController> propStorageCtrl; ///< once it has burst

    void ShowTips(PropTipsType kind) override;
    const FieldList& Fields() const override;

protected:
    void Init() override;
    void DoLogic() override;

private:
    friend class RangePropStorageController;
    void CreateStorage();
    void ShowRing(SceneObject& piece);

    RangePropStorageController::Type storageType_ = RangePropStorageController::Type::None;
};
