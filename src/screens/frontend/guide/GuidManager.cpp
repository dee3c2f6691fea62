/*
 * Leads callers to the guide overlay and to the tips. The guide is a single GuidPanel, reached
 * through Overlay(), and Suggest is the same guide turned into a mere hint. Tips go through
 * ShowOnArrival, which may hold them back for some frames.
 */
#include "screens/frontend/guide/GuidManager.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "screens/frontend/guide/GuidPanel.h"
#include "screens/frontend/guide/TipCard.h"

namespace {
GuidPanel* Overlay() { return FairyUIManager::Instance()->GetPanel<GuidPanel>(PanelName::GuidPanel); }
} // namespace

void GuidManager::ShowGuidPanel_New(const Ref<ui::Object>& target, const PanelAction& shown, bool finger) {
    if (!GuidPanel::CanPointAt(target.Get()))
        return HideGuidPanel_New();
    FairyUIManager::Instance()->ShowPanelNew(PanelName::GuidPanel);
    // Needs the panel, so it has to come after ShowPanelNew.
    Overlay()->PointAt(*target, finger);
    if (shown)
        shown();
}

bool GuidManager::Suggest(FairyUIBase& window, const Ref<ui::Object>& target) {
    // The lambda writes to this local by reference, which holds only because ShowGuidPanel_New
    // runs it before returning, or not at all.
    bool hasCome = false;
    ShowGuidPanel_New(target, [&] {
        Overlay()->YieldTo(window);
        hasCome = true;
    });
    return hasCome;
}

void GuidManager::HideGuidPanel_New() {
    if (Overlay())
        FairyUIManager::Instance()->HidePanelNew(PanelName::GuidPanel, {}, true);
}

ui::Object* GuidManager::Target() const {
    // A guide that yields forces nobody, so it counts as none.
    return Overlay() && !Overlay()->Yields() ? Overlay()->Target() : nullptr;
}

void GuidManager::ShowGameTipWindow(std::string_view id, PanelAction close) {
    if (const GameTipEntity* tip = FindTip(id))
        Start(ShowOnArrival({tip, std::move(close)}));
    else if (close)
        close();
}

bool GuidManager::TellOnce(std::string_view id, PanelAction close) {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    if (times.GetGameTipTimes(id) != 0)
        return false;
    // Counted before the tip shows, so asking again while it still waits answers false.
    times.SetGameTipTimes(id);
    ShowGameTipWindow(id, std::move(close));
    return true;
}

/// The last step into a mission ends the windows of the menus, and would take a tip of its briefing along.
Routine GuidManager::ShowOnArrival(GameTipWindowItem tip) {
    // The tip is passed by value, since the routine can outlive its caller by many frames.
    while (LoadingSceneManager::IsLoading() && LoadingSceneManager::Instance()->loadType == LoadType::Scene)
        co_await NextFrame();
    FairyUIManager::Instance()->ShowPanelNew(PanelName::GameTipWindow, std::move(tip));
}
