/*
 * Carries what windows share: start, showing, hiding, guarded buttons and short ways to the
 * manager. OnCreated sets a window up once; BeginShow runs at each showing and clears what the
 * last one left behind. DoHideAnimation ends a showing at once, HideAfter does so when a
 * transition has played. isDecided_ and leaving_ are the shared state that makes buttons deaf from
 * a decision or the start of leaving until the next BeginShow.
 */
#include "app/ui/FairyUIBase.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/FloatingTip.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"

#include <cxxabi.h>

namespace {
std::string NameOfType(const std::type_info& type) {
    // __cxa_demangle returns memory from malloc, hence std::free as the deleter. When it fails the
    // pointer is null and the raw name is used.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), {}, {}, {}),
                                                      std::free);
    return name ? name.get() : type.name();
}

/// A pause and the scores. Whatever else comes over a fight comes by itself.
bool IsCalled(PanelName window, const MissionCtrlBase& fight) {
    return PanelTable::LayerOf(window) == GComNodeType::FrontInGameTip &&
           (fight.CurMissionState() == MissionState::Paused || input::Input::Current().IsPressed("scores"));
}
} // namespace

std::map<PanelName, WindowClass>& WindowClasses() {
    // Created at the first call, so it is ready whichever registration asks first.
    static std::map<PanelName, WindowClass> classes;
    return classes;
}

std::string ComponentOf(PanelName panel) {
    // A panel without a package of its own is looked for in Common.
    const UIPackageName package = PanelTable::PackageOf(panel).value_or(UIPackageName::Common);
    return std::string(PanelTable::NameOf(package)) + "/" + std::string(NameOf(panel));
}

/// The manager fills in component and payload before this runs.
void FairyUIBase::OnCreated() {
    // A second run would hook up events and listeners twice.
    if (std::exchange(isInit_, true))
        return;
    // Binding comes before OnInit and OnAddEvent, which may already use the bound fields.
    ui::Bind(*mainUI, *this);
    OnInit();
    OnAddEvent();
    Listen(EngineNotifications::OnLanageChange, &FairyUIBase::OnLanguageChange);
    Listen(EngineNotifications::GotServerTime, &FairyUIBase::OnLanguageChange); // a new day has other words
}

void FairyUIBase::BeginShow() {
    isDecided_ = false;
    // A window shown again while it is still leaving must stop that transition, or its end would
    // hide the window once more.
    if (const Ref<ui::Transition> leaving = std::exchange(leaving_, {}))
        leaving->Stop();
    mainUI->Open();
    DoShowAnimation();
}

void FairyUIBase::DoShowAnimation() {
    OnLanguageChange();
    ResetZhezhao();
}

void FairyUIBase::DoHideAnimation() {
    mainUI->SetVisible(false);
    // The payload belongs to one showing; dropped here, it cannot turn up in the next.
    actionItemBase.reset();
}

bool FairyUIBase::HideAfter(const Ref<ui::Transition>& transition, OwnCall then) {
    // While one transition plays, a further order is refused with false and its action is never
    // run.
    if (leaving_)
        return false;
    leaving_ = transition;
    // Names the base version on purpose: an override that itself calls HideAfter would come back
    // here, be refused because leaving_ is still set, and never hide the window.
    transition->Play({this, [this, then = std::move(then)] {
                          FairyUIBase::DoHideAnimation();
                          then(*this);
                      }});
    return true;
}

void FairyUIBase::ExpectPayload(const std::type_info& type) const {
    // Only reports. An empty payload passes without a word, and one of the wrong type stays in
    // place.
    if (actionItemBase.has_value() && actionItemBase.type() != type)
        Log::Error(std::string(NameOf(name_)) + " takes a " + NameOfType(type) + " and was shown with a " +
                   NameOfType(actionItemBase.type()));
}

void FairyUIBase::CloseForLackOfPayload() {
    Log::Error(std::string(NameOf(name_)) + " was shown without its payload");
    DestoryCurPanel();
}

void FairyUIBase::OnClick(const Ref<ui::Object>& button, OwnCall call, UISound sound) {
    button->clicked.Set({this, [this, sound, call = std::move(call)] {
                             // Tested at the time of the click, so a refused click makes no sound
                             // either.
                             if (isDecided_ || leaving_)
                                 return;
                             AudioManager::Instance()->PlaySound(sound);
                             call(*this);
                         }});
}

void FairyUIBase::OnDecision(const Ref<ui::Object>& button, OwnCall call, UISound sound) {
    const auto decide = [this, call = std::move(call)] {
        // Set before the call, so a click that comes while it runs is already refused.
        isDecided_ = true;
        call(*this);
    };
    // The decision runs behind the guard of OnClick, so only the first one in a showing counts.
    OnClick(button, decide, sound);
}

void FairyUIBase::ResetZhezhao() {
    // Noted at the first showing in either case, so a window first shown over a fight no longer
    // counts as new elsewhere.
    const bool isFirst = !std::exchange(wasGuarded_, true);
    const Ref<MissionCtrlBase>& fight = GameController::Instance()->missionCtrl;
    const bool isOverFight = fight && ui::AnswersKeys(*mainUI) && !LoadingSceneManager::IsLoading();
    // Over a fight, Came is told at each showing unless the player called the window; elsewhere
    // only at the first. A window in the FrontInGameTip layer shown while the fight is paused is
    // therefore passed over, but the same window shown during play without the scores key is not.
    if (isOverFight ? !IsCalled(name_, *fight) : isFirst)
        ui::Root::Current().Came(*mainUI);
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
void FairyUIBase::GoBack() { FairyUIManager::Instance()->GoBack(); }
void FairyUIBase::HideCurPanel() { HidePanel(name_); }
void FairyUIBase::DestoryCurPanel() { FairyUIManager::Instance()->HidePanelNew(name_, {}, true); }
