/*
 * Shows another player's card from the payload: figure, gear and results. DoShowAnimation fills
 * the texts at once, while RefreshMode decides whether the figure can be built or must wait. While
 * isFetching_ is set, OnFrame follows the download, gear first and then the weapon, and goes back
 * to RefreshMode when both are there. curWeapon_ and curEquips_ are set in RefreshMode, so it has
 * to run before RefreshInfo, whose gear list reads them.
 */
#include "screens/leaderboards/UserDetailWindow.h"

#include "app/bundles/BundlesManager.h"
#include "app/ui/Texts.h"
#include "core/GameUtil.h"
#include "core/settings/TestNeed.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/pvp/Player.h"
#include "rules/racing/RacingMgr.h"
#include "screens/leaderboards/ShownPlayer.h"

FIELDS(UserDetailWindow, btn_close, btn_redownload, Ggraph_Mode1, gloader_flag, gloader_rankicon, gloader_car,
       text_user, text_id, text_rankname, text_ranknum, text_winround, text_maxmum, text_winrate, text_power,
       text_beststage, text_bestscore, text_mile, text_carname, list_gear, bar, download, state, monthlycard,
       close, redownload)
FIELDS(UserDetailWindow::Slot, gloader_di, gloader_icon)

namespace {

// The gear list has this many cells, however many pieces the player wears.
constexpr std::size_t Slots = 6;
// Stands in for a weapon that WeaponManager does not know, so that a bundle can still be asked for
// and a figure armed.
constexpr const char* WeaponOfUnknown = "201";

} // namespace

void UserDetailWindow::OnAddEvent() {
    OnClick(btn_close, &UserDetailWindow::HideCurPanel, UISound::Cancel);
    // The request goes out as the callback of the animation; presses while it plays are dropped,
    // so they do not pile up.
    OnClick(btn_redownload, [this] {
        if (!redownload->IsPlaying())
            redownload->Play({this, &UserDetailWindow::Request});
    });
}

void UserDetailWindow::DoShowAnimation() {
    item_ = PayloadOrDefault<UseDescWindowItem>();
    // Without a player there is nothing to fill in, and the code below reads through the pointer,
    // so this has to leave first.
    if (!item_.player)
        return CloseForLackOfPayload();
    FairyUIBase::DoShowAnimation();
    // Every mode but these two falls to "pvp", also the NONE of a default payload.
    state->Turn(item_.mode == RankMode::Racing_Loop    ? "racing"
                : item_.mode == RankMode::AGENT_Normal ? "agent"
                                                       : "pvp");
    monthlycard->Turn(item_.player->weeklyCard ? 1 : 0);
    RefreshMode();
    RefreshInfo();
}

// --- The figure

void UserDetailWindow::RefreshMode() {
    curWeapon_ = item_.player->realWeapon;
    // The corrected list is kept, and the readiness check, the figure and the gear cells all use
    // it, so they agree on the pieces.
    curEquips_ = GearLooks::GetEquipFix(item_.player->equips);
    if (!WeaponManager::Instance()->CheckWeaponExsist(curWeapon_))
        curWeapon_ = WeaponOfUnknown;
    // Gear is tested first; the weapon is looked up only when no piece is missing.
    isFetching_ =
        !IsEquipmentReady() || !BundlesManager::Instance()->IsReady(BundledContent::Weapon, curWeapon_);
    download->Turn(isFetching_ ? 1 : 0);
    if (isFetching_)
        Request();
    else
        ShowFigure();
}

void UserDetailWindow::ShowFigure() {
    // RefreshMode can come here more than once in a showing, so the former figure goes before a
    // new one is made. With loadModel off the place stays empty.
    FreeFigure();
    if (!TestNeed::Instance()->loadModel)
        return;
    figure_ = &GearLooks::GetPlayerSuitPlayer(curEquips_);
    Ggraph_Mode1->height = EqimentPlayerCtrl::Room;
    Ggraph_Mode1->Hold(*figure_);
    figure_->Get<EqimentPlayerCtrl>()->InitWeapon(curWeapon_);
}

void UserDetailWindow::FreeFigure() {
    // The pointer is cleared before the figure is destroyed, so a second call, say from OnDisabled
    // after ShowFigure, finds nothing to do.
    if (figure_)
        std::exchange(figure_, nullptr)->Destroy();
}

/// Modifiers are not seen on it.
bool UserDetailWindow::IsEquipmentReady() const {
    // "0" is passed before any lookup, as it names no piece. A list without pieces counts as
    // ready.
    return std::ranges::all_of(GameUtil::ToListString(curEquips_, '*'), [](const std::string& piece) {
        return piece == "0" || EquipmentManager::GetEquimentType(piece) == EquimentType::Modifier ||
               BundlesManager::Instance()->IsReady(BundledContent::Equip, piece);
    });
}

void UserDetailWindow::Request() const {
    BundlesManager& bundles = *BundlesManager::Instance();
    // One step at a time: while a piece is missing the whole gear bundle is asked for, and the
    // weapon only after that.
    if (!IsEquipmentReady())
        bundles.Request(BundledContent::AllEquip);
    else
        bundles.Request(BundledContent::Weapon, curWeapon_);
}

void UserDetailWindow::OnFrame() {
    if (!isFetching_)
        return;
    BundlesManager& bundles = *BundlesManager::Instance();
    const bool hasEquipment = IsEquipmentReady();
    // Once the gear is there the weapon is asked for on each frame, so the step from one download
    // to the next needs no event. When the request reports true, RefreshMode checks everything
    // again, clears isFetching_ and builds the figure.
    if (hasEquipment && bundles.Request(BundledContent::Weapon, curWeapon_))
        return RefreshMode();
    // The bar follows the download that is running, so it starts anew when the gear is done and
    // the weapon begins.
    const BundleDownloadState progress = hasEquipment
                                             ? bundles.GetDownloadState(BundledContent::Weapon, curWeapon_)
                                             : bundles.GetDownloadState(BundledContent::AllEquip);
    bar->SetValue(static_cast<float>(progress.FProgress()));
    bar->SetText(GameUtil::FormatBytes(progress.availableSize, progress.totalSize));
}

// --- What stands beside it

void UserDetailWindow::RefreshInfo() {
    const Player& player = *item_.player;
    // Puts a number and its unit into a translated line: 57 with "%" goes in as "57%".
    const auto say = [](const char* id, int number, const char* unit = "") {
        return Texts::Say(id, {std::to_string(number) + unit});
    };
    RefreshGear();
    text_power->SetText(player.fightPower);
    text_user->SetText(Texts::Say("rankdesc_user", {player.nickname}));
    text_id->SetText(Texts::Say("rankdesc_account", {player.uid}));
    gloader_flag->SetIcon(ShownPlayer::Flag(player.country));

    gloader_rankicon->SetIcon(ShownPlayer::Badge(player.level));
    // The level is part of the text key: level 3 reads "pvp_rankName3".
    text_rankname->SetText(Texts::Say("pvp_rankName" + std::to_string(player.level)));
    text_ranknum->SetText(player.score);
    text_maxmum->SetText(say("rankdesc_maxmum", player.pvpRepeatWin));
    text_winround->SetText(say("rankdesc_winround", player.pvpWinPeriod));
    text_winrate->SetText(say("rankdesc_winrate", player.GetRateOfWin(), "%"));

    text_beststage->SetText(say("event_levelnum", player.agentMaxRound));
    text_bestscore->SetText(player.agentMaxScore);

    // Rounded to a whole number before it is turned into miles. In the default rounding mode a
    // half goes to the even neighbour, so 12.5 gives 12 and 13.5 gives 14.
    text_mile->SetText(RacingMgr::Miles(std::nearbyint(player.racingBestDis)));
    text_carname->SetText(ShownPlayer::CarName(player.racingCarID));
    const RacingCarEntity* car = ConfigManager::Instance()->GetRacingCarEntity(player.racingCarID);
    gloader_car->SetIcon(car ? car->modeIcon : "");
}

void UserDetailWindow::RefreshGear() {
    std::vector<std::string> pieces = GameUtil::ToListString(curEquips_, '*');
    // Short lists are filled up with empty strings and long ones cut: "a*b" gives two pieces and
    // four empty cells. The empty ones are still drawn, and the flag below tells the background
    // that there is no piece.
    pieces.resize(Slots);
    list_gear.Fill(pieces, [](const Slot& slot, const std::string& piece, int) {
        slot.gloader_icon->SetIcon(GearLooks::GetUrl(piece));
        slot.gloader_di->SetIcon(GearLooks::GetEquimentQualityIcon(piece, piece.empty()));
    });
}
