#pragma once

#include "core/EventsManager.h"

class NpcController;

/// Tells when all of a set of people have fallen: it throws `TargetDead` with itself as the sender and the
/// number of the set, "0" for the first. Once for each set.
class NpcGroup : public Component {
public:
    struct GroupElement {
        std::vector<Ref<NpcController>> npcList;
        bool trigger = false; ///< it was told
        const FieldList& Fields() const;
    };
    std::vector<GroupElement> groupElementList;

    /// False for nobody. Who is gone counts as dead.
    static bool CheckAllNpcDie(const std::vector<Ref<NpcController>>& people);

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
};
