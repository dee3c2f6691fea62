/*
 * Presents a piece from its payload, with a dancing figure when the payload has no icon address
 * and with that icon otherwise. The same choice decides whether the list names the whole suit or
 * the one piece. The window owns the figure from ShowFigure until OnDisabled destroys it. Both
 * buttons let the closing transition finish before the panel is destroyed.
 */
#include "screens/arsenal/gear/EquipmentWindow.h"

#include "app/ui/Texts.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Arsenal.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"

FIELDS(EquipmentWindow, btn_get, btn_close, Gloader_icon, suitbuff, Ggraph_Mode, text_desc, text_about,
       text_limitdesc, text_suitbuff, list_desc, c1, close)
FIELDS(EquipmentWindow::PieceLine, title, text_name)

void EquipmentWindow::OnAddEvent() {
    OnDecision(btn_close, &EquipmentWindow::Close, UISound::Cancel);
    OnDecision(btn_get, &EquipmentWindow::GoToBoxes);
}

void EquipmentWindow::DoShowAnimation() {
    const auto item = PayloadOrDefault<EquipmentWindowItem>();
    const EquipmentEntity* piece = EquipmentManager::GetEntity(item.id);
    // Returns before anything is set, so the controls keep their former contents when the id is
    // unknown or models are switched off.
    if (!piece || !TestNeed::Instance()->loadModel)
        return;
    // A suit number counts just for what a figure can wear; -1 means a single piece. With no
    // address and suit 2, the title is built from the text "suit_2".
    const bool isWorn = item.url.empty(), isSuit = isWorn && item.suit != -1;
    c1->Turn(isSuit ? "suit" : "single");
    text_desc->SetText(isSuit ? Texts::Say("suit_desc", {Texts::Say("suit_" + std::to_string(item.suit))})
                              : GearLooks::GetEQName(item.id));
    text_about->SetText(GearLooks::GetEQDesc(item.id));
    SetList(isWorn ? item.SuitLsit : std::vector{piece});
    suitbuff->SetVisible(EquipmentManager::CheckEquipSeries(item.id));
    text_suitbuff->SetText(GearLooks::GetSuitEquipDesc(item.id));

    Ggraph_Mode->SetVisible(isWorn);
    Gloader_icon->SetVisible(!isWorn);
    Gloader_icon->SetIcon(item.url);
    if (isWorn)
        ShowFigure(item);

    const auto festival = static_cast<Festival>(piece->Festival);
    btn_get->SetVisible(festival == Festival::Normal);
    text_limitdesc->SetVisible(isWorn && festival != Festival::Normal);
    // Whatever is not Halloween gets the Christmas text, Normal included, but for Normal the line
    // above has hidden it.
    text_limitdesc->SetTextId(festival == Festival::Halloween ? "halloween_equiptip" : "christmas_equiptip");
}

void EquipmentWindow::ShowFigure(const EquipmentWindowItem& item) {
    // The former figure is passed along, and is null on the first show.
    player = &GearLooks::CreateSuitPlay(item.SuitLsit, player.Get());
    Ggraph_Mode->height = EqimentPlayerCtrl::Room;
    Ggraph_Mode->Hold(*player);
    auto& figure = *player->Get<EqimentPlayerCtrl>();
    figure.Init(EquipmentManager::GetSeriesType(item.SuitLsit));
    figure.ChangeState(EqimentPlayerCtrl::State::SPECAIL);
}

void EquipmentWindow::SetList(const std::vector<const EquipmentEntity*>& pieces) {
    list_desc.Fill(pieces, [](const PieceLine& line, const EquipmentEntity* const& piece, int index) {
        // Indices start at 0, so the first line reads "1.".
        line.title->SetText(std::to_string(index + 1) + ".");
        line.text_name->SetTextId(piece->equipName);
    });
}

void EquipmentWindow::OnDisabled() {
    // The field is emptied before the figure is destroyed, so a second call finds nothing to
    // destroy.
    if (player)
        std::exchange(player, nullptr)->Destroy();
}

void EquipmentWindow::Close() { close->Play({this, &EquipmentWindow::DestoryCurPanel}); }

void EquipmentWindow::GoToBoxes() {
    // The boxes open after this panel has gone, not over it.
    close->Play({this, [this] {
                     DestoryCurPanel();
                     ShowPanel(PanelName::CommonBoxPanel);
                 }});
}
