/*
 * Runs the two wheels of one level. DoShowAnimation takes the level from the payload, fills both
 * discs and opens on the free wheel if its turn is left, otherwise on the special one. A turn asks
 * SpinManager for the place first, then moves the disc there, then hands out the prize. The
 * callback of the prize leads on: from the free wheel to the special one, and from that to the
 * closing of the window. These steps use level_ and ctrl without a check, so they count on
 * DoShowAnimation having set both.
 */
#include "screens/economy/wheels/NewSpinPanel.h"

#include "app/audio/AudioManager.h"
#include "app/ui/Texts.h"
#include "core/DebugUtil.h"
#include "core/HouseNews.h"
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/SpinManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/common/purse/Price.h"

FIELDS(NewSpinPanel, com_lownewspin, com_adsnewspin, btn_return, btn_lowspin, btn_adsspin, text_diamond,
       Ggraph_mode, spin, typeCost, show, adsshow, next, close, lightstatic, get)
FIELDS(NewSpinPanel::Label, quality, holds, state, gloader_item, gloader_itembg, gloader_gun, gloader_gunbg,
       text_guntier, text_number, getitem)

namespace {

constexpr float LabelPastMiddle = 22.5f; ///< degrees: a label is turned to the far border of its field

/// In place of a thing that the player owns stands what he would get for it.
Spin AsItPays(const Spin& field) {
    if (field.Type == SpinType::Item)
        return field;
    // One piece is asked for, by its id as text. Without a substitute, or with one that is no
    // ItemType, the field stays as it is.
    const auto instead = Exchange::InPlaceOf(
        {field.Type == SpinType::Weapon ? GetRewardType::Weapon : GetRewardType::Equipment,
         std::to_string(field.rewardId), 1});
    const auto money = instead ? MemberOf<ItemType>(instead->id) : std::nullopt;
    // The id is kept, since it is also the place on the disc.
    return money ? Spin{.id = field.id,
                        .quality = SpinQuality::Normal, // or the fewest coins would lie on gold
                        .rewardType = *money,
                        .Count = instead->getCount}
                 : field;
}

} // namespace

void NewSpinPanel::OnAddEvent() {
    OnClick(btn_return, &NewSpinPanel::Close, UISound::Cancel);
    OnClick(btn_lowspin, &NewSpinPanel::TurnNormal);
    OnClick(btn_adsspin, &NewSpinPanel::PayForSpecial);
    // A click in the window brings a running turn to its end, on whichever wheel it is.
    mainUI->clicked.Set({this, [this] {
                             com_lownewspin.Finish();
                             com_adsnewspin.Finish();
                         }});
}

void NewSpinPanel::DoShowAnimation() {
    const auto item = PayloadOrDefault<NewSpinPanelItem>();
    level_ = ConfigManager::Instance()->GetMissionEntity(item.chapter, item.level);
    // Turn locks it, and the last show may have ended before it was unlocked.
    btn_return->SetTouchable(true);
    // Both buttons go dead without a level, so that no handler reads a null level_.
    btn_lowspin->SetEnabled(level_ != nullptr);
    btn_adsspin->SetEnabled(level_ != nullptr);
    if (!level_)
        return;
    const bool hasNormal = PlayerPrefsMgr::GetNormalSpinINotOver(*level_);
    spin->Turn(hasNormal ? "normal" : "special");
    (hasNormal ? show : adsshow)->Play();
    // The lights run on through both wheels until SpecialStands stops them.
    lightstatic->PlayAgain(-1);

    const SpinManager& wheels = *SpinManager::Instance();
    for (const Spin& field : wheels.normalSpinsList)
        ShowField(LabelOf(com_lownewspin, field.id), field);
    for (const Spin& field : wheels.GetNowSpecialList()) {
        const Label label = LabelOf(com_adsnewspin, field.id);
        // A prize that was won on this wheel is shown as itself. The player owns it by now, so
        // AsItPays would put money in its place.
        const bool isWon = wheels.IsOwned(field.id);
        ShowField(label, isWon ? field : AsItPays(field));
        label.state->Turn(isWon ? "won" : "open");
    }
    // The discs stay where they are: setting the same turn again only brings the prizes upright.
    for (const PrizeWheel& wheel : {com_lownewspin, com_adsnewspin})
        wheel.SetTurn(wheel.disc->Turn());
    const QVSDKManager& host = *QVSDKManager::Instance();
    typeCost->Turn(host.spinCostAd ? "film" : "diamonds");
    ShowPrice(*text_diamond, ItemType::Diamond, host.spinCostADnum);
    if (!ctrl)
        ctrl = StandSpectator(*Ggraph_mode);
}

// ctrl is emptied before the figure is destroyed, so a second call does nothing and the next show
// makes a new one.
void NewSpinPanel::OnDisabled() {
    if (ctrl)
        std::exchange(ctrl, nullptr)->Object().Destroy();
}

// The id of a Spin is its place: field 3 is shown by the group lab_normal3 on either disc.
NewSpinPanel::Label NewSpinPanel::LabelOf(const PrizeWheel& wheel, int place) {
    return ui::ViewOf<Label>(wheel.Label("lab_normal", place));
}

void NewSpinPanel::ShowField(const Label& label, const Spin& field) const {
    const bool isWeapon = field.Type == SpinType::Weapon;
    const std::string id = std::to_string(field.rewardId), picture = SpinManager::GetNormalUrl(field);
    // Quality and type serve as page numbers, so the order of both enums has to match the pages of
    // the controllers.
    label.quality->Turn(static_cast<int>(field.quality));
    label.holds->Turn(static_cast<int>(field.Type));
    (isWeapon ? label.gloader_gun : label.gloader_item)->SetIcon(picture);
    (isWeapon ? label.gloader_gunbg : label.gloader_itembg)->SetIcon(picture);
    if (isWeapon) {
        label.text_guntier->SetText(
            Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(id))}));
        label.text_number->SetText(WeaponManager::GetWeaponName(id));
    } else {
        label.text_number->SetText(SpinManager::GetRewardText(field, MissionId(level_->id).chapter));
    }
}

// Return is locked here, and the steps that follow `end` have to unlock it.
void NewSpinPanel::Turn(const PrizeWheel& wheel, int place, const std::function<void()>& end) {
    btn_return->SetTouchable(false);
    ctrl->ChangeState(EqimentPlayerCtrl::State::SPECAIL);
    // The label's own turn less 22.5 gives the middle of its field. A label at 90 makes it 67.5;
    // with three rounds the disc ends at 3 * 360 - 67.5 = 1012.5, which is 292.5 past two full
    // rounds, and 67.5 + 292.5 = 360 puts that middle under the pointer.
    wheel.TurnTo(wheel.Label("lab_normal", place).Turn() - LabelPastMiddle,
                 SpinManager::Instance()->SpinCurve, true, WhileAlive([end] { end(); }));
}

// --- The normal wheel

void NewSpinPanel::TurnNormal() {
    btn_lowspin->SetEnabled(false);
    // The draw is made before the disc moves. The turn only shows it, and the same place is paid
    // out below.
    const int place = SpinManager::Instance()->GetNormalRewardId();
    Turn(com_lownewspin, place, [this, place] {
        btn_return->SetTouchable(true);
        SpinManager::Instance()->GetNormalReward(place, *level_, WhileAlive([this] { NormalPrizeTaken(); }));
    });
}

void NewSpinPanel::NormalPrizeTaken() {
    DebugUtil::LogTrace(level_->id);
    EngineNotifications::RaiseSpinRefreshCallback();
    spin->Turn("special");
    next->Play();
    ctrl->ChangeState(EqimentPlayerCtrl::State::SPIN);
}

// --- The special wheel

void NewSpinPanel::PayForSpecial() {
    QVSDKManager& host = *QVSDKManager::Instance();
    // Both ways to pay end in the same callback, apart from the event they report. As long as it
    // isn't called nothing turns, and the button stays enabled.
    const auto paid = [this](StreamEventType event) {
        return WhileAlive([this, event] {
            TurnSpecial();
            QVSDKManager::Instance()->SendStreamEvent(event);
        });
    };
    if (host.spinCostAd)
        host.ShowAdAndVideo(SpinFilm, paid(StreamEventType::Spin_AD));
    else
        ItemManager::Instance()->Cost(ItemType::Diamond, host.spinCostADnum, paid(StreamEventType::Spin_Gem),
                                      {}, CostType::None, {Texts::Say("spin_special")});
}

void NewSpinPanel::TurnSpecial() {
    btn_adsspin->SetEnabled(false);
    // GetSpinSpecialReward is given no place, so it counts on this call having come first.
    const int place = SpinManager::Instance()->BeginSpecialTurn(*level_);
    Turn(com_adsnewspin, place, [this, place] { SpecialStands(place); });
}

void NewSpinPanel::SpecialStands(int place) {
    AudioManager::Instance()->PlaySound(UISound::SpinStop);
    lightstatic->Stop();
    get->Play(WhileAlive([this, place] {
        btn_return->SetTouchable(true);
        SpinManager::Instance()->GetSpinSpecialReward(
            WhileAlive([this, place] { SpecialPrizeTaken(place); }));
    }));
}

void NewSpinPanel::SpecialPrizeTaken(int place) {
    ctrl->ChangeState(EqimentPlayerCtrl::State::SPIN);
    EngineNotifications::RaiseSpinRefreshCallback();
    const Label label = LabelOf(com_adsnewspin, place);
    // The label turns to "won" only when its own animation is over, and then the window closes by
    // itself.
    label.getitem->Play(WhileAlive([this, label] {
        label.state->Turn("won");
        Close();
    }));
}

void NewSpinPanel::Close() { HideAfter(close, &NewSpinPanel::DestoryCurPanel); }
