/*
 * Keeps the counters of a side round on screen, one panel for two modes that are told apart by
 * paysCandy. Showing it turns to the page of the mode and fills in the numbers. Later the range
 * pushes its figures through the public refresh methods, while in the candy defence notifications
 * report gifts and the clock is read every frame. The total of gifts is read anew from the mission
 * each time, so the amounts in the notifications only label the moving numbers. Those numbers are
 * children of mainUI and are freed when their last animation ends.
 */
#include "screens/side/range/HuodongTipInfoPanel.h"

#include "app/ModeRules.h"
#include "app/ui/TimeLeft.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "screens/side/range/GiftNumbers.h"

FIELDS(HuodongTipInfoPanel, text_time, text_num, text_gifttime, text_giftnumble, Gloader_target,
       bg_setkillgift, bg_setgiftplus, bg_setgiftminus, eventstype, textcolor, minus, giftshake)

namespace {

constexpr int ManyGifts = 60, SomeGifts = 30; ///< more than

/// Stands with its middle where the marker is.
void StandAt(ui::Object& number, const ui::Object& marker) {
    // The marker's position is taken over unconverted, so both must measure from the same parent.
    number.SetPivot(glm::vec2(0.5f), true);
    number.SetPosition(marker.Position());
}

} // namespace

void HuodongTipInfoPanel::OnInit() {
    Instance = this;
    Listen(EngineNotifications::MissionStateChanged, &HuodongTipInfoPanel::MissionStateChangedCallback);
    Listen(EngineNotifications::TowerCostScoreAction, &HuodongTipInfoPanel::GiftCost);
    Listen(EngineNotifications::christmasActivityAction, &HuodongTipInfoPanel::ChristmasGiftFly);
}

void HuodongTipInfoPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const bool isRange = !ModeRules::Current().paysCandy;
    eventstype->Turn(isRange ? "range" : "gifts");
    // Without a range the icon, hits and seconds keep what they showed before.
    if (const TargetCtrl* range = TargetCtrl::Instance.Get(); isRange && range) {
        Gloader_target->SetIcon(GetTargetIcon());
        RefreshNumText(range->validHitNum, range->targetNum);
        RefreshTimeText(range->totalTime);
    }
    ShowGifts();
}

/// A round that is left or begun anew takes it along.
void HuodongTipInfoPanel::MissionStateChangedCallback(MissionState, MissionState current) {
    if (current == MissionState::None)
        HideCurPanel();
}

void HuodongTipInfoPanel::OnFrame() {
    // The cast cuts off the fraction: 59.9 seconds read 59.
    if (const MissionCtrl* mission = MissionCtrl::Current(); mission && ModeRules::Current().paysCandy)
        text_gifttime->SetText(static_cast<int>(mission->missionTime));
}

// --- The range

void HuodongTipInfoPanel::RefreshNumText(int now, int need) {
    text_num->SetText(TwoDigits(now) + "/" + TwoDigits(need));
}

// Empty without a range, and also for a colour that has no case here.
std::string HuodongTipInfoPanel::GetTargetIcon() {
    if (const TargetCtrl* range = TargetCtrl::Instance.Get())
        switch (range->targetType) {
        case TargetColour::Gray: return "ui://itrw55czi2rl1ilhotm";
        case TargetColour::Green: return "ui://itrw55czi2rl1ilhotk";
        case TargetColour::Red: return "ui://itrw55czi2rl1ilhotl";
        }
    return {};
}

// --- The candy defence

void HuodongTipInfoPanel::ShowGifts() {
    const MissionCtrl* mission = MissionCtrl::Current();
    const int gifts = mission ? mission->ShowScore() : 0;
    text_giftnumble->SetText(gifts);
    // Both limits are exclusive: 61 gifts are many, 60 and 31 are some, 30 is few.
    textcolor->Turn(gifts > ManyGifts ? "many" : gifts > SomeGifts ? "some" : "few");
}

// A killed guest shows its cost twice, on the banner and as a falling number; another loss only
// falls. The total is refreshed by DropNumber, not here.
void HuodongTipInfoPanel::GiftCost(int cost, bool kill) {
    if (kill)
        ShowKilledGuest(cost);
    DropNumber(cost);
}

void HuodongTipInfoPanel::ShowKilledGuest(int cost) {
    const auto banner = ui::AddView<KilledGuest>(*mainUI);
    banner.text_giftnumber->SetText("-" + std::to_string(cost));
    StandAt(*banner.self, *bg_setkillgift);
    banner.self->SetScale(1.5f);
    // The end of the transition frees the banner, or each kill would leave one behind in mainUI.
    banner.show->Play({banner.self.Get(), &ui::Object::Free});
}

/// Comes into sight on the first half of its way down, and fades on the second.
void HuodongTipInfoPanel::DropNumber(int cost) {
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    auto& number = mainUI->Add<ui::Text>();
    number.SetSize({49, 66});
    number.SetFontSize(static_cast<float>(feel.Tower_TextSize));
    number.SetBold(true);
    number.SetColour(feel.Tower_textColor);
    number.SetText("-" + std::to_string(cost));
    number.SetAlpha(0);
    StandAt(number, *bg_setgiftminus);

    // With a top of 200 and a textDownValue of 100, the number appears from 200 to 250 and fades
    // from 250 to 300.
    const float top = number.Position().y, half = feel.textDownValue / 2;
    // Runs after this method has returned, so it copies seconds and ease; the number itself lives
    // on in mainUI until Free.
    const auto leave = [&number, top, half, seconds = feel.textShowHideTime, ease = feel.textDownhideType] {
        ui::Tween::Run(top + half, top + half * 2, seconds)
            .For(number)
            .With(ease)
            .OnStep({&number,
                     [&number](ui::Tween& way) {
                         number.SetY(way.Value());
                         number.SetAlpha(way.RemainingShare());
                     }})
            .OnEnd({&number, &ui::Object::Free});
    };
    // Shake and new total wait for OnBegin, so that they come together with the falling number.
    ui::Tween::Run(top, top + half, feel.textshowRunTime)
        .For(number)
        .With(feel.textDownshowType)
        .OnBegin({this,
                  [this](ui::Tween&) {
                      giftshake->Play();
                      ShowGifts();
                  }})
        .OnStep({&number,
                 [&number](ui::Tween& way) {
                     number.SetY(way.Value());
                     number.SetAlpha(way.Share());
                 }})
        .OnEnd({&number, leave});
}

// Each step starts the next from its OnEnd: grow, fly to the marker, vanish, free. Every lambda
// holds a copy of the one that follows, because the locals are gone by then.
void HuodongTipInfoPanel::ChristmasGiftFly(glm::vec3 position, int score) {
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    const auto gift = ui::AddView<ReturnedGift>(*mainUI);
    ui::Object& item = *gift.self;
    gift.text_giftnumber->SetText("+" + std::to_string(score));
    item.SetTouchable(false);
    item.SetPivot(glm::vec2(0.5f), true);
    item.SetPosition(mainUI->FromScreen(position));
    item.SetScale(0);
    item.SetAlpha(0);
    ShowGifts();

    // Serves both ways: the value runs from 0 to 1 on arrival and from 1 to 0 on leaving.
    const auto grow = [&item](ui::Tween& tween) {
        item.SetScale(tween.Value());
        item.SetAlpha(tween.Value());
    };
    const auto vanish = [&item, grow, seconds = feel.EnemyDeadDropItemHideTime] {
        ui::Tween::Run(1.f, 0.f, seconds).For(item).OnStep({&item, grow}).OnEnd({&item, &ui::Object::Free});
    };
    // The goal is converted to mainUI's coordinates once, here, and is not followed if the marker
    // moves later.
    const auto fly = [&item, vanish, end = bg_setgiftplus->To(*mainUI), seconds = feel.EnemyDeadDropFlyTime,
                      ease = feel.EnemyDeadDropEase] {
        item.MoveTo(end, seconds).With(ease).OnEnd({&item, vanish});
    };
    ui::Tween::Run(0.f, 1.f, feel.EnemyDeadDropItemShowTime)
        .For(item)
        .OnStep({&item, grow})
        .OnEnd({&item, fly});
}
