/*
 * Finds the parts of the game's windows by window and path, and looks at or presses them as a
 * player would. Below walks a path such as "list[2].btn_ok", scrolling lists on its way; ChildAt
 * throws where it finds nothing, while CanTap answers false. Tap and Drag first wait until CanTap
 * holds, and then Tap presses through the ui root, whereas TapAt and Drag move finger 1 of the
 * input and let frames run in between.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/base/Numbers.h"
#include "engine/ui/Above.h"
#include "engine/ui/Ui.h"
#include "main/Game.h"
#include "support/ScriptedPlayer.h"

namespace {

constexpr int FramesOfADrag = 10;

std::string Called(PanelName window, std::string_view path) {
    return std::string(NameOf(window)) + "." + std::string(path);
}

ui::Group* CellInSight(ui::Object* object, int index) {
    auto* list = dynamic_cast<ui::List*>(object);
    if (!list || index < 0 || index >= list->Count())
        return nullptr;
    // The list scrolls before the cell is asked for, so even a mere question such as CanTap moves
    // it. An index outside the list, such as the -1 of an unreadable number, has ended above as
    // null.
    list->ScrollToCell(index);
    return list->Cell(index);
}

/// Null when there is nothing at this path.
ui::Object* Below(ui::Group* group, std::string_view path) {
    if (!group || path.empty())
        return group;
    const std::size_t open = path.find('['), close = path.find(']');
    // Without '[' open is npos, which is greater than close, so a plain name, or one with a lone
    // bracket, goes to Find as it is.
    if (close == path.npos || close < open)
        return group->Find(path);
    const int index = ReadNumber<int>(path.substr(open + 1, close - open - 1)).value_or(-1);
    ui::Group* cell = CellInSight(group->Find(path.substr(0, open)), index);
    // In "list[2].btn_ok" the ']' is at 6, so the rest begins at 8, behind the dot. In "list[2]" 8
    // would be past the end of 7 characters and substr would throw, hence the min; the empty rest
    // then gives the cell itself.
    return Below(cell, path.substr(std::min(close + 2, path.size())));
}

ui::Object* InWindow(PanelName window, std::string_view path) {
    return Below(FairyUIManager::Instance()->GetPanelObj(window), path);
}

/// Of input, which counts pixels from the bottom.
glm::vec2 PlaceOfFinger(const ui::Root& root, glm::vec2 point) {
    // ToScreen counts from the top: on a screen 720 pixels high, y 100 becomes 620.
    const glm::vec2 pixel = root.ToScreen(point);
    return {pixel.x, static_cast<float>(root.Pixels().y) - pixel.y};
}

} // namespace

FairyUIManager& ScriptedPlayer::Windows() { return *FairyUIManager::Instance(); }

FairyUIBase& ScriptedPlayer::Built(PanelName window) {
    if (auto* built = Windows().GetPanel<FairyUIBase>(window))
        return *built;
    throw std::runtime_error("there is no window " + std::string(NameOf(window)));
}

ui::Object& ScriptedPlayer::ChildAt(PanelName window, std::string_view path) {
    if (ui::Object* child = Below(Built(window).mainUI.Get(), path))
        return *child;
    throw std::runtime_error("there is no " + Called(window, path));
}

ui::Group& ScriptedPlayer::OwnerAt(PanelName window, std::string_view path) {
    // "a.b.c" gives "a.b"; a path without a dot gives the window's own mainUI, by way of the empty
    // path.
    const std::size_t dot = path.rfind('.');
    return Child<ui::Group>(window, dot == path.npos ? "" : path.substr(0, dot));
}

// --- What he sees

void ScriptedPlayer::Show(PanelName window, std::any payload) {
    if (Sees(PanelName::StartPanel))
        Windows().HidePanelNew(PanelName::StartPanel);
    if (!WindowClasses().contains(window))
        throw std::runtime_error("the game has no window " + std::string(NameOf(window)));
    Windows().ShowPanelNew(window, std::move(payload));
    RunFrames(2);
}

bool ScriptedPlayer::Sees(PanelName window) {
    return FairyUIManager::HasInstance() && FairyUIManager::Instance()->PanelIsShow(window);
}

bool ScriptedPlayer::Sees(PanelName window, std::string_view path) {
    // A hidden window is a plain no, but in a shown one a path that leads nowhere throws, so a
    // misspelt name does not pass for something unseen.
    return Sees(window) && ChildAt(window, path).IsOnScreen();
}

void ScriptedPlayer::AwaitWindow(PanelName window) {
    Wait(std::string(NameOf(window)), [&] { return Sees(window); });
}

void ScriptedPlayer::AwaitGone(PanelName window) {
    Wait("the end of " + std::string(NameOf(window)), [&] { return !Sees(window); });
}

std::string ScriptedPlayer::TextOf(PanelName window, std::string_view path) {
    return ChildAt(window, path).GetText();
}

bool ScriptedPlayer::IsOnPage(PanelName window, std::string_view controller, std::string_view page) {
    const auto& pages = Child<ui::Controller>(window, controller);
    // Otherwise a misspelt page would quietly count as one that is not open.
    if (pages.Find(page) < 0)
        throw std::runtime_error(Called(window, controller) + " has no page " + std::string(page));
    return pages.Page() == pages.Find(page);
}

// --- What he touches

bool ScriptedPlayer::CanTap(PanelName window, std::string_view path) const {
    const ui::Object* child = Sees(window) ? InWindow(window, path) : nullptr;
    if (!child || !child->IsOnScreen() || !child->IsEnabled())
        return false;
    // What lies topmost at the middle has to be the child or something inside it, so a button
    // covered by another window cannot be tapped.
    const ui::Object& hit = GetGame().root.At(child->InRoot().Middle());
    return ui::StandsIn(&hit, *child) && GetGame().root.TakesPress(hit);
}

void ScriptedPlayer::PassPartOffers() {
    using enum PanelName;
    if (Sees(GuidPanel) && Sees(SuccessWindow) && Sees(SuccessWindow, "list_partAds")) {
        // This path does not begin with "btn_", so Tap does not call PassPartOffers again.
        Tap(SuccessWindow, "list_partAds[0]");
        Tap(PartAdsWindow, "btn_close");
    }
}

void ScriptedPlayer::Tap(PanelName window, std::string_view path, int times) {
    const bool leavesWin = window == PanelName::SuccessWindow && path.starts_with("btn_");
    Wait(Called(window, path), [&] {
        if (leavesWin)
            PassPartOffers();
        return CanTap(window, path);
    });
    const Ref<ui::Object> child = &ChildAt(window, path);
    // A press may take the button away, so child is asked again before each further tap.
    for (int i = 0; i < times && child; ++i)
        GetGame().root.Tap(*child);
}

void ScriptedPlayer::TapAt(glm::vec2 point) {
    GetGame().input.PutFinger(1, PlaceOfFinger(GetGame().root, point));
    RunFrames(2);
    GetGame().input.LiftFinger(1);
    RunFrames(2);
}

void ScriptedPlayer::TapAt(const ui::Object& object) { TapAt(object.InRoot().Middle()); }

void ScriptedPlayer::Drag(PanelName window, std::string_view path, glm::vec2 way) {
    Wait(Called(window, path), [&] { return CanTap(window, path); });
    Game& game = GetGame();
    const glm::vec2 from = ChildAt(window, path).InRoot().Middle();
    game.input.PutFinger(1, PlaceOfFinger(game.root, from));
    for (int i = 1; i <= FramesOfADrag; ++i) {
        // A frame runs before the first step and after the last, so the game sees the finger at
        // both ends of its way.
        RunFrames();
        game.input.MoveFinger(1,
                              PlaceOfFinger(game.root, from + way * (static_cast<float>(i) / FramesOfADrag)));
    }
    RunFrames();
    game.input.LiftFinger(1);
    RunFrames();
}
