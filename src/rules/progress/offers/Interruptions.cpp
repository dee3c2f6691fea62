/*
 * Keeps the list that a window hands over and opens at most one entry of it. Without a `next`,
 * OnFrame waits until the window is free; with one, Come goes on at once.
 */
#include "rules/progress/offers/Interruptions.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/Types.h"
#include "rules/economy/ItemManager.h"

void Interruptions::OnCreated() {
    Listen(EngineNotifications::MissionStateChanged, &Interruptions::MissionStateChangedCallback);
}

void Interruptions::MissionStateChangedCallback(MissionState, MissionState current) {
    if (current == MissionState::Sniping)
        hadTurn_ = false;
}

void Interruptions::Come(FairyUIBase& window, std::vector<Interruption> each, PanelAction next) {
    window_ = &window;
    waiting_ = std::move(each);
    next_ = std::move(next);
    if (next_)
        GoOn();
}

void Interruptions::OnFrame() {
    if (!window_ || LoadingSceneManager::IsLoading())
        return;
    if (!window_->mainUI->IsVisible() || !window_->mainUI->IsTouchable()) // it leads on already
        window_ = nullptr;
    else if (!FairyUIManager::Instance()->AwaitsAnswer(window_.Get()))
        GoOn();
}

// An entry that opens leaves window_ set. OnFrame then comes here again once no answer is awaited,
// finds the list empty and runs next_.
void Interruptions::GoOn() {
    if (OpenFirst())
        return;
    window_ = nullptr;
    // next_ is emptied before the call, so the action may itself call Come.
    if (const PanelAction next = std::exchange(next_, {}))
        next();
}

/// The others lapse with it.
bool Interruptions::OpenFirst() {
    const int purse = ItemManager::Instance()->GetItem(ItemType::Diamond);
    for (const Interruption& each : std::exchange(waiting_, {}))
        if (!hadTurn_ && each.diamonds <= purse && each.open()) {
            if (each.isFollowedHere)
                next_ = {};
            return hadTurn_ = true;
        }
    return false;
}
