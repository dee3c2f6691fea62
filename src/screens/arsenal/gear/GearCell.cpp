/*
 * Fills one gear cell, either with a piece or with the sign of an empty slot. Both ways start in
 * Begin, which sets the page and the frame before the details.
 */
#include "screens/arsenal/gear/GearCell.h"

#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"

FIELDS(GearCell, lab_tip, lab_up, img_effect, gloader_di, icon, gloader_lock, title, lab_ac, holds)

void GearCell::Begin(const char* page, const std::string& frame) const {
    holds->Turn(page);
    gloader_di->SetIcon(frame);
    // Callers must set these marks after showing the cell, since each showing hides them again.
    for (const Ref<ui::Object>& mark : {lab_tip, lab_up, img_effect})
        mark->SetVisible(false);
}

void GearCell::ShowPiece(const std::string& id) const {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    Begin(gear.CheckEquipmentIsUnlock(id) ? "owned" : "locked", GearLooks::GetEquimentQualityIcon(id));
    icon->SetIcon(GearLooks::GetUrl(id));
    title->SetText(gear.GetDataLevel(id));
    lab_ac->SetText(gear.GetEquipFightPower(id));
}

void GearCell::ShowEmpty(EquimentType kind) const {
    Begin("nothing", GearLooks::GetEquimentQualityIcon("", true));
    gloader_lock->SetIcon(GearLooks::GetLockUrl(kind));
}
