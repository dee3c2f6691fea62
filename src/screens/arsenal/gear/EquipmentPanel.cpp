/*
 * Shows the worn gear, a bag of pieces by kind and a figure that wears them. When it opens,
 * UpdateDownloadUI either asks for the models' bundle and lets OnFrame poll for it, or fills the
 * panel and builds the figure. NowSelect is the kind the bag shows; Select changes it and redraws.
 * The visibility of zhezhao is state as well: while it shows, a tap on a worn slot replaces a
 * modifier instead of opening the piece. playerCtrl is null whenever no figure stands, so each
 * user checks it.
 */
#include "screens/arsenal/gear/EquipmentPanel.h"

#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Arsenal.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "screens/arsenal/gear/EquipmentUpgradeWinow.h"
#include "screens/arsenal/gear/EquipmentWindow.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(EquipmentPanel, btn_return, btn_supplybox, btn_upgrade, btn_weapon, graph_hudtouch, zhezhao, btn_head,
       btn_body, btn_hand, btn_leg, btn_rune_1, btn_rune_2, Ggraph_mode, com_ce, text_kind, list_btn,
       list_item, show, tomove, redownload, equip0, equip1, equip2, equip3, equip4, equip5, Download,
       bar_Download, btn_redownload, remain, text_remain)
FIELDS(EquipmentPanel::KindTab, icon, lab_tip)

namespace {

constexpr int GearKinds = 5, LeastBagCells = 12, BagColumns = 3;

// True only below the highest level and with enough of both currencies: plenty of diamonds do not
// help when tokens are short.
bool CanPayNextLevel(const std::string& id) {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    const ItemManager& items = *ItemManager::Instance();
    const GearPrice price = gear.GetUpgradePrice(id);
    return !gear.IsMaxLevel(id) && items.GetItem(ItemType::Diamond) >= price.diamond &&
           items.GetItem(ItemType::Token) >= price.token;
}

} // namespace

void EquipmentPanel::OnAddEvent() {
    OnClick(btn_return, &EquipmentPanel::GoBack, UISound::Cancel);
    OnClick(btn_supplybox, [] {
        GuidManager::Instance()->HideGuidPanel_New();
        ShowPanel(PanelName::CommonBoxPanel);
    });
    OnClick(btn_upgrade, [] {
        FairyUIManager::Instance()->GoTo(PanelName::ShengjiPanel, TiaoZhuanType::EquipmentToUpgrade);
    });
    OnClick(btn_weapon, [] { ShowPanel(PanelName::ArsenalPanel); });
    OnClick(btn_redownload, [this] {
        // Taps during the animation are dropped, so the request goes out once, at its end.
        if (!redownload->IsPlaying())
            redownload->Play([] { BundlesManager::Instance()->Request(BundledContent::AllEquip); });
    });
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    Ggraph_mode->Swipe().moved.Add({this, [this](glm::vec2 move) {
                                        if (playerCtrl)
                                            playerCtrl->Swipe(move);
                                    }});

    Listen(EngineNotifications::EquipmentCallback, &EquipmentPanel::RefreshPanel);
    Listen(EngineNotifications::ChangeXGQCallback, &EquipmentPanel::ChangeXGQ);
    Listen(EngineNotifications::ChangeEquipAnimatonCallback, &EquipmentPanel::ChangeEquipAction);
    Listen(EngineNotifications::EquipChanged, &EquipmentPanel::DressPlayer);
}

void EquipmentPanel::DoShowAnimation() {
    guid = false;
    zhezhao->SetVisible(false);
    UpdateDownloadUI();
}

void EquipmentPanel::DoHideAnimation() {
    FairyUIBase::DoHideAnimation();
    // Leaving the panel counts as having seen the kind on show, just as changing tabs does.
    EquipmentManager::Instance()->SetNewFalse(NowSelect);
}

void EquipmentPanel::Refresh() {
    const int boxes = BoxManager::Instance()->NowBoxNum();
    remain->SetVisible(boxes != 0);
    text_remain->SetText(boxes);
    com_ce.Refreshzhanli();
    Refreshzhuangbeilan();
    RefreshBag();
}

void EquipmentPanel::RefreshPanel() {
    // Nothing is lost by skipping during a download, as UpdateDownloadUI calls Refresh once the
    // bundle is there.
    if (!IsActive() || isDownload)
        return;
    com_ce.RefreshZhanliTurn();
    Refreshzhuangbeilan();
    RefreshBag();
}

// --- Slots

void EquipmentPanel::Refreshzhuangbeilan() {
    for (int slot = 0;
         const GearCell* cell : {&btn_head, &btn_body, &btn_hand, &btn_leg, &btn_rune_1, &btn_rune_2})
        ShowSlot(*cell, static_cast<BeWearingType>(slot++));
}

void EquipmentPanel::ShowSlot(const GearCell& cell, BeWearingType slot) {
    const std::string id = EquipmentManager::Instance()->WornIn(slot);
    if (id.empty()) {
        cell.ShowEmpty(EquimentType::Modifier);
        return OnClick(cell.self, [this] {
            Select(EquimentType::Modifier);
            if (!tomove->IsPlaying())
                tomove->Play();
        });
    }
    cell.ShowPiece(id);
    // The mask decides what a tap on a worn piece means, so the slots have to be redrawn whenever
    // it is shown or hidden.
    if (zhezhao->IsVisible()) {
        cell.img_effect->SetVisible(slot >= BeWearingType::Modifier1);
        return OnClick(cell.self, [this, slot] { ReplaceModifier(slot); });
    }
    cell.lab_up->SetVisible(CanPayNextLevel(id));
    OnClick(cell.self, [this, id] { OpenPiece(id, true); });
}

void EquipmentPanel::OpenPiece(const std::string& id, bool isWorn) {
    FairyUIManager::Instance()->ShowPanelNew(
        PanelName::EquipmentUpgradeWinow,
        EqupmentItem{.id = id, .IsBeWear = isWorn, .Guid = std::exchange(guid, false)});
}

/// The mask leaves only the two slots of the modifiers to be pressed.
void EquipmentPanel::ChangeXGQ() {
    if (!IsActive())
        return;
    HidePanel(PanelName::ZhuangtaiWindow);
    // Has to come before the redraw, since ShowSlot reads the mask to choose the click handlers.
    zhezhao->SetVisible(true);
    Refreshzhuangbeilan();
}

void EquipmentPanel::ReplaceModifier(BeWearingType slot) {
    EquipmentManager& gear = *EquipmentManager::Instance();
    zhezhao->SetVisible(false);
    // The chosen id is used up here: SelectItemID goes back to 0. The mask is already down, so a
    // redraw from now on gives the slots their usual clicks.
    gear.ChangeXiugaiqi(std::to_string(std::exchange(gear.SelectItemID, 0)), slot);
    ShowPanel(PanelName::ZhuangtaiWindow);
}

void EquipmentPanel::ChangeEquipAction(int slot) {
    const std::array pops{equip0, equip1, equip2, equip3, equip4, equip5};
    // A slot outside 0 to 5 is ignored.
    if (slot >= 0 && slot < std::ssize(pops))
        pops[static_cast<std::size_t>(slot)]->Play();
}

// --- The bag

void EquipmentPanel::Select(EquimentType kind) {
    NowSelect = kind;
    // Filled before scrolling, so that the jump to the first cell applies to the new kind's list.
    Refresh();
    list_item->ScrollToCell(0);
}

void EquipmentPanel::RefreshBag() {
    text_kind->SetTextId("equip_kind_" + std::to_string(static_cast<int>(NowSelect)));
    list_btn.Fill(GearKinds, {this, &EquipmentPanel::ShowTab});
    list_btn->Choose(static_cast<int>(NowSelect));

    std::vector<EquipMentData> bag = EquipmentManager::Instance()->GetTypeOfEqipmentList(NowSelect);
    // Rounds up to whole rows of three, with at least 12 cells: 13 pieces give (13 + 2) / 3 * 3 =
    // 15, while 4 give 6 and so 12. The result is never below the number of pieces, so none is cut
    // off; the added ones have no id and show as empty cells.
    bag.resize(std::max<std::size_t>(LeastBagCells, (bag.size() + BagColumns - 1) / BagColumns * BagColumns));
    list_item.Fill(bag, {this, &EquipmentPanel::ShowInBag});
}

void EquipmentPanel::ShowTab(const KindTab& tab, int index) {
    // The tab's index is the kind itself, so the tabs stand in the order of EquimentType.
    const auto kind = static_cast<EquimentType>(index);
    tab.icon->SetIcon(GearLooks::GetLockUrl(kind));
    tab.lab_tip->SetVisible(kind != NowSelect && EquipmentManager::Instance()->ReturnEquimentHaveNew(kind));
    tab.self->SetTouchable(kind != NowSelect);
    OnClick(tab.self, [this, kind] {
        // Has to come before Select, which overwrites NowSelect: it is the kind being left that
        // counts as seen.
        EquipmentManager::Instance()->SetNewFalse(NowSelect);
        Select(kind);
    });
}

/// A piece without an id is an empty cell.
void EquipmentPanel::ShowInBag(const GearCell& cell, const EquipMentData& piece) {
    cell.self->SetTouchable(!piece.id.empty());
    if (piece.id.empty())
        return cell.ShowEmpty(NowSelect);
    cell.ShowPiece(piece.id);
    // A locked piece only opens a preview and never reaches the mark for new pieces below.
    if (!piece.isUnlock)
        return cell.self->clicked.Set([id = piece.id] { OpenPreview(id); });
    cell.lab_tip->SetVisible(piece.New);
    OnClick(cell.self, [this, id = piece.id] {
        GuidManager::Instance()->HideGuidPanel_New();
        VariousTimesManager::Instance()->SetGameTipTimes("tip033");
        OpenPiece(id, false);
    });
}

void EquipmentPanel::OpenPreview(const std::string& id) {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    if (gear.GetSeriesType(id) == SeriesType::Tembrix) // the costume pack has a window of its own
        return;
    const bool isModifier = gear.GetEquimentType(id) == EquimentType::Modifier;
    FairyUIManager::Instance()->ShowPanelNew(PanelName::EquipmentWindow,
                                             EquipmentWindowItem{gear.GetSuitList(id),
                                                                 isModifier ? GearLooks::GetUrl(id) : "", id,
                                                                 gear.GetEntity(id)->Series});
}

// --- The figure

void EquipmentPanel::InitPlayer() {
    if (!TestNeed::Instance()->loadModel)
        return;
    // The figure is built once and kept until the panel is disabled. A later call only turns it to
    // the front again and sets its stance.
    if (!playerCtrl) {
        SceneObject& figure = GearLooks::InitPlayer();
        Ggraph_mode->height = EqimentPlayerCtrl::Room;
        Ggraph_mode->Hold(figure);
        playerCtrl = figure.Get<EqimentPlayerCtrl>();
    }
    playerCtrl->InitRot({0, 180, 0});
    playerCtrl->Stand(EquipmentManager::Instance()->WornSeries());
}

/// It stays turned as it is.
void EquipmentPanel::DressPlayer() {
    if (!playerCtrl)
        return;
    const EquipmentManager& gear = *EquipmentManager::Instance();
    // Dresses the figure that stands there instead of building a new one; the stance follows, as
    // the worn series may have changed.
    GearLooks::CreateSuitPlay(gear.GetCurEquipmentEntityList(), &playerCtrl->Object());
    playerCtrl->Stand(gear.WornSeries());
}

void EquipmentPanel::OnDisabled() {
    if (playerCtrl)
        std::exchange(playerCtrl, nullptr)->Object().Destroy();
}

/// Figure and pictures are drawn from the models, so everything waits for their bundles.
void EquipmentPanel::UpdateDownloadUI() {
    BundlesManager& bundles = *BundlesManager::Instance();
    // Set before Refresh and InitPlayer, and read by RefreshPanel and OnFrame. Once it is false,
    // the polling stops.
    isDownload = !bundles.IsReady(BundledContent::AllEquip);
    Download->Turn(isDownload ? "fetching" : "here");
    if (isDownload) {
        bundles.Request(BundledContent::AllEquip);
        return;
    }
    Refresh();
    InitPlayer();
    CheckGuide();
}

void EquipmentPanel::OnFrame() {
    if (!isDownload)
        return;
    BundlesManager& bundles = *BundlesManager::Instance();
    // Leaves the rest to UpdateDownloadUI, which finds the bundle ready and fills the panel; the
    // bar is not touched any more.
    if (bundles.IsReady(BundledContent::AllEquip))
        return UpdateDownloadUI();
    const BundleDownloadState progress = bundles.GetDownloadState(BundledContent::AllEquip);
    bar_Download->SetValue(static_cast<float>(progress.FProgress()));
    bar_Download->SetText(GameUtil::FormatBytes(progress.availableSize, progress.totalSize));
}
