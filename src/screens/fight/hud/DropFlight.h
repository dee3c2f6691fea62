#pragma once

#include "engine/ui/Ui.h"

struct GetRewardItem;

/// What a dying enemy of a run leaves: it is the player's at once, and then flies into the bag.
class DropFlight : public Component {
public:
    /// The place is in pixels from the upper left.
    void EnemyDeadDropFly(const GetRewardItem& drop, glm::vec3 place);

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void Fly(ui::Object& icon);
    void Vanish(ui::Object& icon);
    void PulseBag();

    Ref<ui::Button> btn_bag;
};
