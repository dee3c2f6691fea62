/*
 * Leads a new player through the gear screen: a tip and two gift boxes, then the hand on the box
 * button, then a tip on wearing and the hand on a pair of trousers. CheckGuide decides the step
 * from stored tip counts and the box guide's state, so it can be called again at any time. Each
 * tip comes back through ShowGuideTip, which holds awaitsTip_ while it is open.
 */
#include "core/HouseNews.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "screens/arsenal/gear/EquipmentPanel.h"
#include "screens/frontend/guide/GuidManager.h"

namespace {

constexpr std::string_view BoxesTip = "tip029", WearingTip = "tip033";

bool WasShown(std::string_view tip) { return VariousTimesManager::Instance()->GetGameTipTimes(tip) > 0; }

bool HasSpareTrousers() {
    return std::ranges::any_of(EquipmentManager::Instance()->GetTypeOfEqipmentList(EquimentType::Pants),
                               &EquipMentData::isUnlock);
}

} // namespace

/// Two boxes as a gift, the way to open them, and then how to put something on.
void EquipmentPanel::CheckGuide() {
    const TestNeed& settings = *TestNeed::Instance();
    if (!IsActive() || settings.noGuid || awaitsTip_)
        return;
    // The gift does not depend on openGuidEquip; that setting holds back just the steps below it.
    if (!WasShown(BoxesTip))
        return ShowGuideTip(BoxesTip, &EquipmentPanel::GiveFirstBoxes);
    if (!settings.openGuidEquip)
        return;
    if (!BoxManager::Instance()->CheckGuidOut()) {
        show->Stop();
        GuidManager::Instance()->ShowGuidPanel_New(btn_supplybox);
    } else if (!WasShown(WearingTip) && HasSpareTrousers()) {
        ShowGuideTip(WearingTip, &EquipmentPanel::PointAtTrousers);
    }
}

void EquipmentPanel::ShowGuideTip(std::string_view tip, void (EquipmentPanel::*then)()) {
    // Raised before the tip is requested, so that a callback that came at once would still leave
    // it false.
    awaitsTip_ = true;
    GuidManager::Instance()->ShowGameTipWindow(tip, WhileAlive([this, then] {
                                                   // Cleared before the next step runs, because that
                                                   // step can lead back to CheckGuide, which would
                                                   // return at once with the flag still up.
                                                   awaitsTip_ = false;
                                                   (this->*then)();
                                               }));
}

/// The hand comes when the window of rewards has gone.
void EquipmentPanel::GiveFirstBoxes() {
    {
        // The gift and the mark that it was given share this scope, which closes before others are
        // told.
        const Preferences::OneFlush together;
        ItemManager::Instance()->AddAllReward("Item_AirdropBox_1,Item_LuxuryBox_1", true,
                                              WhileAlive([this] { CheckGuide(); }));
        VariousTimesManager::Instance()->SetGameTipTimes(BoxesTip);
    }
    EngineNotifications::RaiseEquipment();
    Refresh();
}

void EquipmentPanel::PointAtTrousers() {
    // The kind is chosen before the hand is placed, as the hand goes to the first cell of the
    // list.
    Select(EquimentType::Pants);
    guid = true;
    GuidManager::Instance()->ShowGuidPanel_New(list_item->Cell(0));
}
