#include "app/ui/FairyUIBase.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "core/CoroutineHelper.h"

namespace {
constexpr float GuardSeconds = 0.5f; ///< of real time
}

std::map<PanelName, WindowClass>& WindowClasses() {
    static std::map<PanelName, WindowClass> classes;
    return classes;
}

/// The manager fills in component and payload before this runs.
void FairyUIBase::OnCreated() {
    if (std::exchange(isInit_, true))
        return;
    ui::Bind(*mainUI, *this);
    OnInit();
    OnAddEvent();
    EngineNotifications::OnLanageChange.Add({this, &FairyUIBase::OnLanguageChange});
}

void FairyUIBase::OnDestroyed() {
    EngineNotifications::OnLanageChange.Remove({this, &FairyUIBase::OnLanguageChange});
}

void FairyUIBase::DoShowAnimation() {
    OnLanguageChange();
    ResetZhezhao();
}

void FairyUIBase::DoHideAnimation() {
    mainUI->SetVisible(false);
    actionItemBase.reset();
    if (guard_)
        guard_->Free();
}

void FairyUIBase::ResetZhezhao() {
    if (std::exchange(wasGuarded_, true))
        return;
    auto& guard = mainUI->Add<ui::Group>("Load");
    guard.SetOpaque(true);
    guard.Fill();
    guard_ = &guard;
    CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(GuardSeconds, [load = guard_] {
        if (load)
            load->Free();
    });
}

std::string FairyUIBase::TranslateText(std::string_view textId) {
    return FairyUIManager::Instance()->GetLanguageStr(textId);
}

void FairyUIBase::ShowTip(const std::string& text) { ShowTipAction(text, {}); }

void FairyUIBase::ShowTipAction(const std::string& text, std::function<void()> action) {
    ShowFloatingTip(*mainUI, text, std::move(action));
}

void FairyUIBase::ShowPanel(PanelName panel) { FairyUIManager::Instance()->ShowPanelNew(panel); }
void FairyUIBase::HidePanel(PanelName panel) { FairyUIManager::Instance()->HidePanelNew(panel); }
void FairyUIBase::HideCurPanel() { HidePanel(name_); }
void FairyUIBase::DestoryCurPanel() { FairyUIManager::Instance()->HidePanelNew(name_, {}, true); }
