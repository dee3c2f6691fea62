/*
 * Runs the screen where boxes are opened, and its festival variant. A tap makes a BoxOrder, Open
 * carries it out, and the result goes to SupplyBoxOpenPanel; the free box takes another way,
 * through a film. Refresh draws the buttons from the same orders that the taps use, when the panel
 * is shown and whenever GetTreasureAction is raised. SupplyBoxPanel adds a way to the sugar shop
 * on top of this.
 */
#include "screens/economy/boxes/CommonBoxPanel.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Boxes.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/BoxOrder.h"
#include "rules/progress/Campaign.h"
#include "rules/services/QVSDKManager.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(CommonBoxPanel, boxes, btn_return, graph_hudtouch, Image_Effect)
FIELDS(CommonBoxPanel::Shelf, LuxuryBox, AirdropBox, btn_info, btn_info_airdorp, btn_desc, btn_open, btn_free,
       btn_one, btn_ten)
FIELDS_AFTER(CommonBoxPanel, SupplyBoxPanel, btn_sugarshop)

namespace {

constexpr int FreeBoxFilm = -16;
// A fixed order, unlike the others, which BoxOrder::Of works out anew at each call.
constexpr BoxOrder TenForDiamonds{.type = GetTreasureType::SpecialTreasure, .ten = true};

BoxOrder AirdropOrder() { return BoxOrder::Of(GetTreasureType::NormalTreasure, false); }

void RevealBoxes(GetrewardItem opened) {
    FairyUIManager::Instance()->ShowPanelNew(PanelName::SupplyBoxOpenPanel, std::move(opened));
}

} // namespace

void CommonBoxPanel::CreateBoxes(std::string_view luxurySkin, std::string_view airdropSkin) const {
    CreateBox(*boxes.LuxuryBox, luxurySkin);
    CreateBox(*boxes.AirdropBox, airdropSkin);
}

void CommonBoxPanel::OnAddEvent() {
    // The guide may be pointing at a button of this panel, so it is hidden before leaving.
    const auto back = [] {
        GuidManager::Instance()->HideGuidPanel_New();
        GoBack();
    };
    OnClick(btn_return, back, UISound::Cancel);
    // The order is made at the tap and not when the handler is set, so it fits what the player
    // holds by then.
    OnClick(boxes.btn_open.self, [this] { Open(AirdropOrder()); });
    OnClick(boxes.btn_one.self, [this] { Open(LuxuryOrder()); });
    OnClick(boxes.btn_ten.self, [this] { Open(TenForDiamonds); });
    OnClick(boxes.btn_free.self, [] {
        // The free box is opened inside the callback and not at the tap, so nothing is given
        // before the film service calls back.
        QVSDKManager::Instance()->ShowAdAndVideo(FreeBoxFilm, [] { RevealBoxes(BoxOrder::OpenFree()); });
    });
    OnClick(boxes.btn_info, [] { ShowPrizesOf(true); });
    OnClick(boxes.btn_info_airdorp, [] { ShowPrizesOf(false); });
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    Listen(EngineNotifications::GetTreasureAction, &CommonBoxPanel::Refresh);
}

void CommonBoxPanel::DoShowAnimation() {
    Image_Effect->Stop();
    // Comes before Refresh, which asks BoxManager whether the free box can be opened and what time
    // to show.
    BoxManager::Instance()->SetAdHideTime();
    Refresh();
    CheckGuid();
}

/// Who holds ten opens them at once.
BoxOrder CommonBoxPanel::LuxuryOrder() {
    // The order for ten is tried first and kept only if it can be paid with boxes; otherwise a
    // single one is made. The button btn_one can therefore open ten, and Refresh shows it with the
    // words for ten.
    const BoxOrder ten = BoxOrder::Of(GetTreasureType::SpecialTreasure, true);
    return ten.withBoxes ? ten : BoxOrder::Of(GetTreasureType::SpecialTreasure, false);
}

void CommonBoxPanel::Refresh() {
    boxes.btn_open.Show(AirdropOrder());
    boxes.btn_one.Show(LuxuryOrder());
    boxes.btn_ten.Show(TenForDiamonds);
    boxes.btn_desc->SetText(
        Texts::Say("lottery_basicbonus", {std::to_string(BoxManager::Instance()->DrawsUntilSure())}));
    SetBtnFree();
}

void CommonBoxPanel::SetBtnFree() const {
    // Asked once, so that the button's state, its mark and its words agree. While the free box is
    // not ready, the button is disabled and shows the time text in place of its usual words.
    const bool isFree = BoxManager::Instance()->CanOpen();
    boxes.btn_free.self->SetEnabled(isFree);
    boxes.btn_free.remain->SetVisible(isFree);
    boxes.btn_free.title->SetText(isFree ? Texts::Say("shopAd_key") : BoxManager::Instance()->SetTimeText());
}

void CommonBoxPanel::Open(const BoxOrder& order) {
    // A further tap while the opening panel is up must not carry out a second order.
    if (FairyUIManager::Instance()->PanelIsShow(PanelName::SupplyBoxOpenPanel))
        return;
    // An empty result means that nothing was opened: the guide stays and no panel is shown.
    if (auto opened = order.Open()) {
        GuidManager::Instance()->HideGuidPanel_New();
        RevealBoxes(std::move(*opened));
    }
}

void CommonBoxPanel::ShowPrizesOf(bool luxury) {
    // Must be set before the panel is shown, since BoxProbabilityPanel reads it while it fills its
    // lists.
    BoxManager::Instance()->IsSpecial = luxury;
    ShowPanel(PanelName::BoxProbabilityPanel);
}

/// The gear screen has given a luxury box, and led here.
void CommonBoxPanel::CheckGuid() {
    const TestNeed& settings = *TestNeed::Instance();
    // The guide appears only if guides are on, the gear guide is open, CheckGuidOut does not hold
    // it back, the count for tip029 is exactly 1 and at least one luxury box is held. With a count
    // of 0 or 2 nothing happens.
    if (settings.noGuid || !settings.openGuidEquip || BoxManager::Instance()->CheckGuidOut() ||
        VariousTimesManager::Instance()->GetGameTipTimes("tip029") != 1 ||
        BoxOrder::Held(GetTreasureType::SpecialTreasure) < 1)
        return;
    // The callback may come when the panel is already gone; WhileAlive keeps it from touching
    // Image_Effect then.
    GuidManager::Instance()->ShowGuidPanel_New(boxes.btn_one.self,
                                               WhileAlive([this] { Image_Effect->PlayAgain(-1); }));
}

// --- At the festival

void SupplyBoxPanel::OnAddEvent() {
    // The base sets up the handlers for the boxes and the way back; without this call only the
    // shop button would answer.
    CommonBoxPanel::OnAddEvent();
    OnClick(btn_sugarshop, [] {
        FairyUIManager::Instance()->GoTo(PanelName::SugarShopPanel, TiaoZhuanType::SupplyToSugar);
    });
}

void SupplyBoxPanel::Refresh() {
    CommonBoxPanel::Refresh();
    // Checked at each refresh, so the button follows the campaign's door while the panel stays
    // open.
    btn_sugarshop->SetVisible(Campaign::IsOpen(Campaign::Door::CandyShop));
}
