/*
 * Lets the player pick one piece of the candy shop's suit and claims it for the entry in the
 * payload. A click on a cell goes through Choose, which keeps the id in chosen_, and btn_claim
 * hands that id to SugarShopMgr. While chosen_ is empty the claim button stays disabled.
 */
#include "screens/economy/candy/EquipChooseWindow.h"

#include "app/ui/payloads/Shops.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/shop/SugarShopMgr.h"

FIELDS(EquipChooseWindow, list_equip, btn_claim, btn_close, close)
FIELDS(EquipChooseWindow::Cell, gloader_equip, text_piece, text_owned)

void EquipChooseWindow::OnAddEvent() { OnClick(btn_close, &EquipChooseWindow::Close, UISound::Cancel); }

void EquipChooseWindow::DoShowAnimation() {
    const SugarShopEntity* entry = PayloadOrDefault<SugarShopBuyTipWindowItem>().entity;
    if (!entry)
        return CloseForLackOfPayload();
    list_equip.Fill(EquipmentManager::Instance()->GetSuitList(SugarShopMgr::SuitPiece),
                    {this, &EquipChooseWindow::ShowPiece});
    // Nothing is chosen at the start, so a claim needs a click on a cell first.
    Choose("", -1);
    // The entry is fixed here, but chosen_ is read at the click, so the last choice counts.
    OnClick(btn_claim, [this, entry] {
        SugarShopMgr::Instance()->Claim(*entry, chosen_);
        Close();
    });
}

void EquipChooseWindow::ShowPiece(const Cell& cell, const EquipmentEntity* piece, int index) {
    cell.gloader_equip->SetIcon(GearLooks::GetUrl(piece->id));
    cell.text_piece->SetText(GearLooks::GetEQName(piece->id));
    cell.text_owned->SetVisible(EquipmentManager::Instance()->CheckEquipmentIsUnlock(piece->id));
    OnClick(cell.self, [this, piece, index] { Choose(piece->id, index); });
}

void EquipChooseWindow::Choose(const std::string& piece, int index) {
    chosen_ = piece;
    list_equip->Choose(index);
    btn_claim->SetEnabled(!piece.empty());
}

void EquipChooseWindow::Close() { HideAfter(close, &EquipChooseWindow::DestoryCurPanel); }
