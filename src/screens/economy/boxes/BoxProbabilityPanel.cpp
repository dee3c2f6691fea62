/*
 * Lists the possible prizes of one box in three sections, the best quality first.
 * BoxManager::IsSpecial picks the title, the first quality and the lists, so it must be set before
 * the panel is shown. Filling the outer list calls ShowSection, whose own list then calls
 * ShowPrize for its cells.
 */
#include "screens/economy/boxes/BoxProbabilityPanel.h"

#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/draws/BoxManager.h"
#include "screens/economy/boxes/BoxViews.h"

FIELDS(BoxProbabilityPanel, btn_close, text_title, list_reward)
FIELDS(BoxProbabilityPanel::Section, quality, list_reward)
FIELDS(BoxProbabilityPanel::Prize, gloader_di, icon, title, text_probability)

void BoxProbabilityPanel::OnAddEvent() { OnClick(btn_close, &BoxProbabilityPanel::GoBack, UISound::Cancel); }

void BoxProbabilityPanel::DoShowAnimation() {
    text_title->SetTextId(BoxManager::Instance()->IsSpecial ? "lottery_luxurybox" : "lottery_normalbox");
    list_reward.Fill(3, {this, &BoxProbabilityPanel::ShowSection});
}

void BoxProbabilityPanel::ShowSection(const Section& section, int index) {
    const BoxManager& boxes = *BoxManager::Instance();
    // Each index goes one quality down: the special box starts at Legendary, the normal one at
    // Epic. The same number turns the controller, so its pages must follow the order of
    // EquipmentQuality.
    const int page =
        static_cast<int>(boxes.IsSpecial ? EquipmentQuality::Legendary : EquipmentQuality::Epic) - index;
    const auto quality = static_cast<EquipmentQuality>(page);
    section.quality->Turn(page);
    section.list_reward.Fill(boxes.IsSpecial ? boxes.GetSpecialList(quality) : boxes.GetNormalList(quality),
                             {this, &BoxProbabilityPanel::ShowPrize});
}

void BoxProbabilityPanel::ShowPrize(const Prize& cell, const ItemSnatch& prize) {
    cell.gloader_di->SetIcon(GearLooks::GetItemUrl(prize.quality));
    cell.icon->SetIcon(PictureInBox(prize));
    cell.title->SetText(prize.count);
    cell.text_probability->SetText(BoxManager::Instance()->GetItemProbab(prize));
}
