/*
 * Shows a total of points as a level and a bar, and plays a gain. A gain within the level fills
 * the bar once. One that reaches a new level fills it to the end, plays up, and then fills it
 * again from 0. Both ways end in Rest, which sets the exact state and raises settled.
 */
#include "screens/liveops/pass/PassLevelBar.h"

#include "rules/liveops/pass/PermitManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(PassLevelBar, text_level, title, up)

namespace {

constexpr int WholeLevel = PermitManager::PointsOfLevel;
constexpr float GainSeconds = 1.5f, ToFullSeconds = 0.6f, RefillSeconds = 0.5f;

bool IsAtMost(int points) { return PermitManager::LevelOf(points) == PermitManager::LastLevel(); }

} // namespace

void PassLevelBar::ShowValue() {
    ProgressBar::ShowValue();
    if (title)
        title->SetText(isAtMost_ ? "m a x"
                                 : std::to_string(std::lround(Value())) + '/' + std::to_string(WholeLevel));
}

void PassLevelBar::ShowPoints(int points) {
    if (filling_)
        filling_->Stop();
    // If a level was gained but its turn has not been played yet, it is counted now, before up is
    // stopped.
    TurnLevel();
    up->Stop();
    isAtMost_ = IsAtMost(points);
    text_level->SetText(PermitManager::LevelOf(points));
    SetValue(static_cast<float>(isAtMost_ ? WholeLevel : points % WholeLevel));
    ShowValue();
}

void PassLevelBar::ShowGain(int oldPoints, int added) {
    ShowPoints(oldPoints);
    const int points = oldPoints + added;
    if (isAtMost_)
        return settled.Raise();
    if (PermitManager::LevelOf(points) <= PermitManager::LevelOf(oldPoints))
        return FillTo(points % WholeLevel, GainSeconds, {this, [this, points] { Rest(points); }});
    // Several levels at once are played as one: the bar fills a single time and the number goes
    // straight to the last level.
    levelDue_ = PermitManager::LevelOf(points);
    FillTo(WholeLevel, ToFullSeconds, {this, [this, points] { LevelUp(points); }});
}

void PassLevelBar::LevelUp(int points) {
    // The number changes in the middle of up, where the hook sits.
    up->SetHook("text_turn", {this, &PassLevelBar::TurnLevel});
    up->Play({this, [this, points] {
                  if (IsAtMost(points))
                      return Rest(points);
                  SetValue(0);
                  FillTo(points % WholeLevel, RefillSeconds, {this, [this, points] { Rest(points); }});
              }});
}

void PassLevelBar::TurnLevel() {
    // Taken out as it is read, so a level is logged once even though ShowPoints calls this again.
    const std::optional<int> level = std::exchange(levelDue_, std::nullopt);
    if (!level)
        return;
    text_level->SetText(*level);
    if (*level < PermitManager::LastLevel())
        QVSDKManager::Instance()->GoldPassLog(*level, PermitManager::Instance()->IsUnlocked());
}

void PassLevelBar::Rest(int points) {
    // Let go first, so that ShowPoints does not stop the very tween whose end is being handled.
    filling_ = nullptr;
    ShowPoints(points);
    settled.Raise();
}

void PassLevelBar::FillTo(int value, float seconds, ui::Action<> then) {
    filling_ =
        &TweenTo(static_cast<float>(value), seconds).OnEnd({this, [then = std::move(then)] { then(); }});
}
