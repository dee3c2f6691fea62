#pragma once

#include "engine/world/Component.h"

class NpcController;

/// A note for the authors of stations: who belongs to a place of the way. The game does not read it.
class AgentNodeCtrl : public Component {
public:
    std::vector<Ref<NpcController>> npcCtrlList;

    const FieldList& Fields() const override;
};
