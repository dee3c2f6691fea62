/*
 * Shows one prize close up, as a weapon model, a figure or a flat icon. DoShowAnimation sets the
 * texts and starts the polling; OnFrame asks FetchFigure until it reports no more progress, and
 * then calls ShowModel once. The window owns the figure in `player`, and OnDisabled destroys it.
 */
#include "screens/economy/jackpot/DescWindow.h"

#include "core/GameUtil.h"
#include "core/settings/TestNeed.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "screens/arsenal/showing/FetchFigure.h"

FIELDS(DescWindow, Ggraph_Mode, weapon, Gloader_icon, text_name, text_desc, btn_close, btn_redownload, bar,
       download, redownload, close)

namespace {

constexpr std::string_view GrandWeapon = "205";

} // namespace

void DescWindow::OnAddEvent() {
    OnClick(
        btn_close, [this] { HideAfter(close, &DescWindow::DestoryCurPanel); }, UISound::Cancel);
    OnClick(btn_redownload, [this] {
        if (!redownload->IsPlaying())
            redownload->Play();
    });
}

void DescWindow::DoShowAnimation() {
    Item = PayloadOrDefault<DescWindowItem>().Item;
    text_name->SetText(LotteryManager::GetItemName(Item));
    text_desc->SetVisible(Item.item == ItemType::None);
    text_desc->SetTextId(Item.isWeapon ? "luckydraw_special1" : "luckydraw_special2");
    tryDownload = true;
    // The first poll runs here and not a frame later, so a prize with nothing left to fetch shows
    // at once.
    OnFrame();
}

void DescWindow::OnFrame() {
    if (!tryDownload)
        return;
    // The fetch is for the same weapon whatever the prize is. An empty result ends the wait:
    // tryDownload turns false and later frames return early.
    const auto progress = FetchFigure(GrandWeapon);
    tryDownload = progress.has_value();
    download->Turn(tryDownload ? "fetching" : "here");
    if (!progress)
        return ShowModel();
    bar->SetValue(static_cast<float>(progress->FProgress()));
    bar->SetText(GameUtil::FormatBytes(progress->availableSize, progress->totalSize));
}

void DescWindow::ShowModel() {
    // Figure, weapon and icon are all cleared first, because at most one is filled below and the
    // others would keep the last prize.
    OnDisabled();
    weapon.Clear();
    Gloader_icon->SetIcon("");
    // An item of any kind is shown by the picture of the luxury box.
    if (Item.item != ItemType::None)
        return Gloader_icon->SetIcon(ItemManager::GetItemAniURL(NameOf(ItemType::LuxuryBox)));
    // With loadModel off, a Modifier's icon is left out along with the models.
    if (!TestNeed::Instance()->loadModel)
        return;
    if (Item.isWeapon) {
        weapon.Show(Item.id);
        weapon.Swing({0, 70, 0}, {0, 110, 0}, 3);
    } else if (EquipmentManager::GetEquimentType(Item.id) == EquimentType::Modifier) {
        Gloader_icon->SetIcon(GearLooks::GetUrl(Item.id));
    } else {
        player = &GearLooks::CreateSuitPlay(EquipmentManager::Instance()->GetSuitList(Item.id));
        Ggraph_Mode->height = EqimentPlayerCtrl::Room;
        Ggraph_Mode->Hold(*player);
        player->Get<EqimentPlayerCtrl>()->Stand(EquipmentManager::GetSeriesType(Item.id));
    }
}

// `player` is null before Destroy is called, so a second call does nothing.
void DescWindow::OnDisabled() {
    if (player)
        std::exchange(player, nullptr)->Destroy();
}
