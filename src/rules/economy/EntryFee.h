#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"
#include "core/Types.h"

/// What a fight has cost, until it begins. Whoever doesn't come that far, or only reads the briefing, has it
/// back: on the way back to the menus, or at the next start of the game.
class EntryFee : public TSingleton<EntryFee> {
public:
    /// Takes energy or tickets and does `start`, as ItemManager::Cost does.
    static bool Pay(ItemType type, int price, const PanelAction& start, const PanelAction& fail = {},
                    CostType costType = CostType::None);
    static bool IsHeld(ItemType type);
    static void GiveBack();

    void OnCreated() override;
    void OnFirstFrame() override { GiveBack(); }

private:
    static void Use();
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void EnterLoadingCallback(LoadType type);
};
