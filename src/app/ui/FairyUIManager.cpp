/*
 * Builds windows on demand, keeps them in windows_ by PanelName, and shows, hides and frees them
 * on a stack of layers. A request enters at ShowPanelNew: a name in PanelTable::Screens goes
 * through Navigation::GoTo, which records it and calls back into Open, and any other name goes to
 * Open directly. Open reuses what Find returns or has Create build it, then runs BeginShow.
 * OnCreated has to come first, because Create adds to the layers made there.
 */
#include "app/ui/FairyUIManager.h"

#include "app/ui/payloads/Messages.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Effects.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"

using enum PanelName;

namespace {
// The number of draws, not of results: a number without a row is skipped and a country can be
// drawn twice, so the list holds at most 100 entries.
constexpr std::size_t DrawnCountries = 100;

// A panel that the table lacks lands in FrontInGame, at sort order 100 the lowest layer. That also
// puts it on the InGame side, so HideAllGameIn ends it.
GComNodeType LayerOf(PanelName panel) {
    return PanelTable::LayerOf(panel).value_or(GComNodeType::FrontInGame);
}

/// Windows without an entry in the table show all the same, and are told each time.
void ReportGaps(PanelName panel) {
    if (!PanelTable::LayerOf(panel))
        DebugUtil::LogTrace("没有添加  " + std::string(NameOf(panel)) + "  显示位置");
    if (!PanelTable::PackageOf(panel))
        DebugUtil::LogTrace("没有加载  Common 包");
}

bool Holds(std::span<const PanelName> panels, PanelName panel) {
    return std::ranges::find(panels, panel) != panels.end();
}
} // namespace

void FairyUIManager::OnCreated() {
    for (int i = 0; i < PanelTable::LayerCount; ++i) {
        const auto type = static_cast<GComNodeType>(i);
        auto& layer = ui::Root::Current().Add<ui::Group>(std::string(PanelTable::NameOf(type)));
        layer.SetOrder(PanelTable::PlaceOf(type).sortOrder);
        layer.Fill();
        layers_[static_cast<std::size_t>(i)] = &layer;
    }
    Listen(EngineNotifications::OnLanageChange, &FairyUIManager::FollowLanguage); // before any window
}

void FairyUIManager::OnFirstFrame() {
    FollowLanguage(); // the settings have been loaded
    const ConfigManager& config = *ConfigManager::Instance();
    for (std::size_t i = 0; i < DrawnCountries; ++i) {
        const int drawn = GetWorld().random.Range(0, static_cast<int>(config.lstCountryEntity.size()));
        if (const CountryEntity* country = config.GetCountryEntity(std::to_string(drawn)))
            randomCountryEntity_.push_back(country);
    }
    ShowPanelNew(StartPanel);
}

// --- Windows

FairyUIBase* FairyUIManager::ShowPanelNew(PanelName panel, ActionItemBase payload) {
    // A screen has to pass through GoTo, or GoBack would not know of it. Both branches end in
    // Open, and Find gives null when Create has failed there.
    if (Holds(PanelTable::Screens(), panel))
        GoTo(panel, TiaoZhuanType::None, std::move(payload));
    else
        Open(panel, std::move(payload));
    return Find(panel);
}

void FairyUIManager::Open(PanelName panel, ActionItemBase payload) {
    if (Holds(PanelTable::Screens(), panel))
        LeaveScreens(panel);
    FairyUIBase* window = Find(panel);
    if (window) {
        ReportGaps(panel);
        // Replaced at every show, so a window that is opened again without a payload finds an
        // empty one and not that of its last show.
        window->actionItemBase = std::move(payload);
        window->mainUI->SetVisible(true);
        window->mainUI->ToFront();
    } else if (window = Create(panel, std::move(payload)); !window) {
        return;
    }
    window->BeginShow();
    if (Holds(PanelTable::Pages(), panel))
        curPage = panel;
}

/// The next one may tint the background again.
void FairyUIManager::LeaveScreens(PanelName next) {
    // The screens are hidden, not ended, so GoBack can show them again without building them. The
    // test for visibility spares the rest a second hide animation.
    for (const PanelName screen : PanelTable::Screens())
        if (screen != next && PanelIsShow(screen))
            HidePanelNew(screen);
    if (const FairyUIBase* background = Find(CommonBgPanel))
        background->mainUI->Get<ui::Controller>("special").Turn(0);
}

// The order counts: CommonBgPanel lies in Front2 like each of the Screens and comes to the front
// when shown again, so the screen has to follow it. ZhuangtaiWindow lies in Front3, above both.
void FairyUIManager::ShowMenu(PanelName screen, TiaoZhuanType reason, ActionItemBase payload) {
    ShowPanelNew(CommonBgPanel);
    ShowPanelNew(ZhuangtaiWindow);
    ReturnTo(screen, reason, std::move(payload));
}

/// The component is hidden while its class is attached, so that the class begins with everything in place.
FairyUIBase* FairyUIManager::Create(PanelName panel, ActionItemBase payload) {
    const auto known = WindowClasses().find(panel);
    if (known == WindowClasses().end()) {
        Log::Error("no class is registered for the window " + std::string(NameOf(panel)));
        return nullptr;
    }
    ReportGaps(panel);
    const WindowClass& type = known->second;
    auto built = ui::Build(type.component);
    built->name = NameOf(panel);
    built->SetVisible(false);
    ui::Group& component = layers_[static_cast<std::size_t>(LayerOf(panel))]->Add(std::move(built));
    component.Fill();
    auto& window = dynamic_cast<FairyUIBase&>(component.Scene().Add(*type.type));
    window.mainUI = &component;
    window.actionItemBase = std::move(payload);
    window.name_ = panel;
    windows_[panel] = &window;
    component.SetVisible(true);
    return &window;
}

// An entry whose Ref is empty gives null, just like a name without an entry. Open then builds the
// window anew, and Create overwrites the entry.
FairyUIBase* FairyUIManager::Find(PanelName panel) const {
    const auto found = windows_.find(panel);
    return found == windows_.end() ? nullptr : found->second.Get();
}

void FairyUIManager::HidePanelNew(PanelName panel, const PanelAction& action, bool destroy) {
    if (action)
        action();
    // Looked up after the action, because the action may itself end the window and a pointer taken
    // earlier would be stale.
    FairyUIBase* window = Find(panel);
    if (!window)
        DebugUtil::Log("关闭页面不存在:" + std::string(NameOf(panel)));
    else if (destroy)
        End(panel);
    else
        window->DoHideAnimation();
}

// Takes the window away at once, without DoHideAnimation. The component is held in a Ref of its
// own, since the window stands on its scene object. The entry is erased even when the window is
// gone already.
void FairyUIManager::End(PanelName panel) {
    if (const FairyUIBase* window = Find(panel)) {
        const Ref<ui::Group> component = window->mainUI;
        component->SetVisible(false);
        component->Free();
    }
    windows_.erase(panel);
}

bool FairyUIManager::PanelIsShow(PanelName panel) const {
    const FairyUIBase* window = Find(panel);
    return window && window->mainUI->IsVisible();
}

/// A loading screen has the keys, too: whatever stands below it does not hear them.
bool FairyUIManager::AwaitsAnswer(const FairyUIBase* except) const {
    if (PanelIsShow(LoadingPanel) || PanelIsShow(ActivityLoadingPanel))
        return true;
    // A window with leaving_ set is on its way out and no longer counts, though its transition may
    // still be running.
    return std::ranges::any_of(windows_ | std::views::values, [&](const Ref<FairyUIBase>& window) {
        return window && window.Get() != except && !window->leaving_ && ui::AnswersKeys(*window->mainUI);
    });
}

ui::Group* FairyUIManager::GetPanelObj(PanelName panel) const {
    const FairyUIBase* window = Find(panel);
    return window ? window->mainUI.Get() : nullptr;
}

// Gives a copy of the names, because the callers erase from windows_ through End while they loop.
std::vector<PanelName> FairyUIManager::Of(PanelSide side) const {
    std::vector<PanelName> panels;
    for (const auto& [panel, window] : windows_)
        if (PanelTable::PlaceOf(LayerOf(panel)).side == side)
            panels.push_back(panel);
    return panels;
}

// InGame is more than the two lowest layers: FrontMask belongs to it, so CGPanel and BuyBgWindow
// end here, too. The loading panels are on neither side and survive both sweeps.
void FairyUIManager::HideAllGameIn() {
    for (const PanelName panel : Of(PanelSide::InGame))
        End(panel);
}

void FairyUIManager::HideAllGameOutPanel(std::span<const PanelName> keep) {
    for (const PanelName panel : Of(PanelSide::OutGame)) {
        // FitiosPanel stays visible when it is in keep, and is ended like the others when it is
        // not. What else is kept is hidden directly, without DoHideAnimation.
        if (!Holds(keep, panel))
            End(panel);
        else if (FairyUIBase* window = Find(panel); window && panel != FitiosPanel)
            window->mainUI->SetVisible(false);
    }
}

void FairyUIManager::HideAllGameOut(PanelName keep, bool hide) {
    for (const PanelName panel : Of(PanelSide::OutGame)) {
        if (panel != keep)
            End(panel);
        else if (FairyUIBase* window = Find(panel); window && hide)
            window->mainUI->SetVisible(false);
    }
}

bool FairyUIManager::BagShow() const {
    return !PanelIsShow(AgentSuccessWindow) && !PanelIsShow(AgentFailedWindow) &&
           !PanelIsShow(ActivityRandomWindow);
}

// --- Packages

void FairyUIManager::RemovePackage(std::string_view name) { ui::Kit::Current().Forget(name); }

void FairyUIManager::RemoveUIPackage() {
    for (const char* package : {"UI", "RacingGarage", "NewGiftPack"})
        RemovePackage(package);
}

void FairyUIManager::RemoveFightPackage() { RemovePackage("Fight"); }

// --- Texts

std::string FairyUIManager::GetLanguageStr(std::string_view id) const { return Texts::Say(id); }

// Cuts the text into growing prefixes that end between UTF-8 characters: a byte of the form
// 10xxxxxx continues a character, so no cut goes before it. "aé" is 61 C3 A9: the cut after 61 is
// kept, the one after C3 is dropped and the end is kept, which gives "a" and "aé".
void FairyUIManager::ShowDotext(const std::string& text, float seconds, ui::Text& field) {
    std::vector<std::string> steps;
    for (std::size_t end = 1; end <= text.size(); ++end)
        if (end == text.size() || (static_cast<unsigned char>(text[end]) & 0xC0) != 0x80)
            steps.push_back(text.substr(0, end));
    if (field.HasMarkup() || steps.empty())
        return field.SetText(text);
    field.BeTyped();
    Start(Type(std::move(steps), seconds, &field));
}

Routine FairyUIManager::Type(std::vector<std::string> steps, float seconds, Ref<ui::Text> field) {
    const double begin = GetWorld().clock.realNow;
    for (std::size_t shown = 0; shown < steps.size();) {
        co_await RealSeconds(0.01);
        if (!field)
            co_return;
        const double share = (GetWorld().clock.realNow - begin) / seconds;
        // Progress follows the clock and not the number of waits, so a slow frame skips steps.
        // With 4 steps over 2 seconds, 0.6 seconds give 0.3 * 4 = 1.2, cut to 1, plus 1 = 2 signs.
        // The whole text stands from 1.5 seconds on, which ends the loop.
        shown =
            std::min(static_cast<std::size_t>(share * static_cast<double>(steps.size())) + 1, steps.size());
        field->SetText(steps[shown - 1]);
    }
}

// --- What many windows show

void FairyUIManager::ShowTipWindow(std::string_view textId, std::string_view key) {
    if (!Active)
        ShowPanelNew(TipWindow, TipWindowItem{.languageID = std::string(textId), .key = std::string(key)});
}

void FairyUIManager::ShowTipWindowList(std::vector<std::string> texts) {
    if (!Active)
        ShowPanelNew(TipWindow, TipWindowItem{.Keylist = std::move(texts)});
}

void FairyUIManager::ShowGetRewardWindow(GetRewardWindowItem item) {
    ShowPanelNew(GetRewardWindow, std::move(item));
}

void FairyUIManager::SetNewChapterTip() {
    Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 1);
}

void FairyUIManager::GetNewChapterTip() {
    if (Preferences::Current().GetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY) != 1)
        return;
    ShowPanelNew(GameTipWindow,
                 GameTipWindowItem{.entity = ConfigManager::Instance()->GetGameTipEntity("tip012")});
    Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0);
}

void FairyUIManager::CreateUIEffectByEffectId(std::string_view effectId, ui::Holder& holder) {
    const EffectUIEntity* row = ConfigManager::Instance()->GetUIEntityById(effectId);
    SceneObject* original = row ? GetWorld().templates.Find(row->prefab) : nullptr;
    // A missing row and a missing template both end here, before the holder is touched, so it
    // keeps the effect it has. Below, row cannot be null.
    if (!original)
        return DebugUtil::LogError("ui特效Id:" + std::string(effectId) + "不存在");
    if (SceneObject* held = holder.Held())
        held->Destroy();
    const Transform place{glm::vec3(0), Transform::FromAngles(GameUtil::ToVector3(row->rotate)),
                          GameUtil::ToVector3(row->scale)};
    holder.Hold(GetWorld().Clone(*original, nullptr, place));
}

const CountryEntity* FairyUIManager::GetRandomCountry() const {
    return GetRandomCountry(GetWorld().random.Range(0, static_cast<int>(randomCountryEntity_.size())));
}

// Clamps rank into the list: with 100 countries, 150 gives the last and -3 the first. The size
// becomes an int before 1 is taken off, so an empty list gives -1 and with it null.
const CountryEntity* FairyUIManager::GetRandomCountry(int rank) const {
    const int last = static_cast<int>(randomCountryEntity_.size()) - 1;
    return last < 0 ? nullptr : randomCountryEntity_[static_cast<std::size_t>(std::clamp(rank, 0, last))];
}
