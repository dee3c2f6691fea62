/*
 * Shows what a won round at the range has paid and leads on from there. DoShowAnimation takes the
 * pay, lays out hidden lines and starts BringIn, which reveals them one by one while text_get
 * counts up. A film pays the same total once more through Double. btn_next goes through
 * Interruptions, where Push may open WeaponWindow for the lent gun before LeaveMission is called;
 * OnFrame hides the result while that window shows.
 */
#include "screens/side/range/DBSuccessWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/models/WeaponDisplay.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/offers/WeaponWindow.h"
#include "screens/fight/results/Restart.h"

FIELDS(DBSuccessWindow, result, btn_next, btn_ad, text_get, list_otherGet, SuccessLihua)
FIELDS(DBSuccessWindow::Line, text_title, text_count, show)

namespace {

constexpr int DoublingFilm = -6;
constexpr float SecondsOfLine = 0.3f, DoublingSeconds = 0.8f;

void CountOn(const Ref<ui::Text>& text, const std::string& sign, int from, int to, float seconds) {
    // Two counts on one text would overwrite each other, so the older one is ended first.
    ui::Tween::StopAll(*text);
    ui::Tween::Run(static_cast<float>(from), static_cast<float>(to), seconds)
        .For(*text)
        .OnStep({text.Get(), [text, sign](ui::Tween& tween) {
                     // The cast drops the fraction, so only whole amounts are shown: 37.8 reads
                     // 37.
                     text->SetText(sign + std::to_string(static_cast<int>(tween.Value())));
                 }});
}

} // namespace

void DBSuccessWindow::OnInit() { SuccessLihua->Animate("ui://UISpine/SuccessLihua", "yanhua", true); }

void DBSuccessWindow::OnAddEvent() {
    OnClick(btn_ad, &DBSuccessWindow::OfferFilm);
    OnDecision(btn_next, &DBSuccessWindow::Next);
}

void DBSuccessWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    for (const PanelName window :
         {PanelName::FightingPanel, PanelName::KillNodePanel, PanelName::HuodongTipInfoPanel})
        HidePanel(window);
    pay_ = TargetManager::GetPay();
    AudioManager::Instance()->PlaySound(UISound::Win);

    ui::Tween::StopAll(*text_get);
    text_get->SetText("0");
    // Kept in a member, as BringIn still reads the amounts after this call has returned.
    sums_ = {{"success_pay", pay_.base}, {"success_bonus", pay_.bonus}};
    list_otherGet.Fill(sums_, {this, &DBSuccessWindow::ShowLine});
    // A second show must not leave an older BringIn running beside the new one.
    StopRoutines();
    Start(BringIn());
}

// --- The lines

void DBSuccessWindow::ShowLine(const Line& cell, const Sum& sum) {
    cell.text_title->SetTextId(sum.text);
    cell.text_count->SetText("+" + std::to_string(sum.amount));
    cell.self->SetVisible(false);
}

Routine DBSuccessWindow::BringIn() {
    int total = 0;
    // With a base of 100 and a bonus of 50, the total counts from 0 to 100 in 0.3 s and then from
    // 100 to 150. The wait is as long as a count, so each has its time before the next begins.
    for (int index = 0; index < std::ssize(sums_); ++index) {
        const auto cell = list_otherGet.At(index);
        cell->self->SetVisible(true);
        cell->show->Play();
        const int amount = sums_[static_cast<std::size_t>(index)].amount;
        RefreshTextGet(total, total + amount);
        total += amount;
        co_await Seconds(SecondsOfLine);
    }
}

void DBSuccessWindow::RefreshTextGet(int old, int now) { CountOn(text_get, "", old, now, SecondsOfLine); }

void DBSuccessWindow::GetTextTurn(int from, int to) { CountOn(text_get, "+", from, to, DoublingSeconds); }

void DBSuccessWindow::OfferFilm() {
    QVSDKManager& host = *QVSDKManager::Instance();
    host.ClickLog(PageType::TargetLevelWinPage, ButtonType::LevelEndAdButton);
    host.ShowAdAndVideo(DoublingFilm, WhileAlive([this] { Double(); }));
}

void DBSuccessWindow::Double() {
    // The round was paid already, so only one more total is added: at 150 the text runs from 150
    // to 300 and 150 coins come in.
    GetTextTurn(pay_.Total(), pay_.Total() * 2);
    ItemManager::Instance()->AddItem(ItemType::Coin, pay_.Total());
    btn_ad->SetEnabled(false);
}

// --- The gun that was lent

/// It stands on a stage below all windows, which the result would cover.
void DBSuccessWindow::OnFrame() {
    result->SetVisible(!FairyUIManager::Instance()->PanelIsShow(PanelName::WeaponWindow));
}

/// The press may bring the offer, and leads on when that has gone for good.
void DBSuccessWindow::Next() {
    Interruptions::Instance()->Come(
        *this, {{.open = &DBSuccessWindow::Push, .diamonds = WeaponWindow::PriceOf(Tried())}}, [this] {
            if (!LeaveMission(PanelName::ActivityPanel))
                UndoDecision();
        });
}

std::string DBSuccessWindow::Tried() {
    const MissionCtrl* mission = MissionCtrl::Current();
    const WeaponTrial* trial = mission ? mission->GetWeaponTrial() : nullptr;
    // No mission and no trial both end in the empty id.
    return trial ? std::to_string(trial->id) : "";
}

bool DBSuccessWindow::Push() {
    // At a price of 0 there is nothing to offer, so no window opens and the caller is told so.
    if (WeaponWindow::PriceOf(Tried()) == 0)
        return false;
    FairyUIManager::Instance()->ShowPanelNew(PanelName::WeaponWindow, WeaponWindowItem{Tried()});
    QVSDKManager::Instance()->ShowPageLog(PageType::WeaponPushPage);
    return true;
}
