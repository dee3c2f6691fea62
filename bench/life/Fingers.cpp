/*
 * Finds out what a finger can press in the open windows, gives it a name and presses it. A name is
 * the window's, followed by the path down to the object, and by it a button is known again later.
 * Reachables searches the windows, Pressables narrows its finds to what takes a press now, and
 * SightOf turns them into text that can be compared. PressOnAt presses one place again and again
 * and watches what the player owns. The rest tells which windows are open or belong to the menus.
 */
#include "life/Fingers.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/PanelTable.h"
#include "app/ui/WindowOf.h"
#include "core/PanelName.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/MissionCtrl.h"
#include "life/Possessions.h"
#include "main/Game.h"
#include "support/ScriptedPlayer.h"

#include <algorithm>
#include <set>

namespace {

// A window in this set is left out of WindowsOfMenus, whatever its layer.
const std::set<PanelName> WithoutDoor{PanelName::AdsWindow,          PanelName::AnnoWindow,
                                      PanelName::BuyTipPanel,        PanelName::ChrisCharacterWindow,
                                      PanelName::ChrisDaySevenPanel, PanelName::DiamondWindow,
                                      PanelName::EvaluationWindow,   PanelName::MissOutWindow,
                                      PanelName::FreeDiamondWindow,  PanelName::GPSWindow,
                                      PanelName::GradeWindow,        PanelName::JingjichangPanel,
                                      PanelName::MoneyWindow,        PanelName::PowerAddWindow,
                                      PanelName::PvpLevelUpPanel,    PanelName::PvpRankAwardWindow,
                                      PanelName::PvpRankWindow,      PanelName::SkipTimeWindow,
                                      PanelName::SpinWindow,         PanelName::SupplyBoxPanel,
                                      PanelName::TouxiangWindow,     PanelName::VisionLowWindow};

// A button counts even with nothing attached to it: it catches the finger, so the search upwards
// must end there and not at something behind it.
bool TakesPresses(const ui::Object& object) {
    return object.clicked.HasActions() || dynamic_cast<const ui::Button*>(&object);
}

/// Whether a finger on its middle would meet it, and not what stands above it or in it.
bool IsReached(const ui::Root& root, const ui::Object& object) {
    // Climbs from what lies on top at the middle to the first object that takes presses. A label
    // in a button leads up to the button, which is reached; a smaller button over its middle ends
    // the climb, and the outer one is not.
    const ui::Object* hit = &root.At(object.InRoot().Middle());
    while (hit && hit != &object && !TakesPresses(*hit))
        hit = hit->Parent();
    return hit == &object;
}

// Climbs from the object to the window and puts each step in front. Objects without a name are
// called by their index in the parent, without a dot before it: "btn_ok" in the cell with index 2
// of "list" becomes "[2].btn_ok" and then "list[2].btn_ok".
std::string NameIn(const ui::Object& object, const ui::Group& window) {
    std::string name;
    for (const ui::Object* each = &object; each && each != &window; each = each->Parent()) {
        const bool isCell = each->name.empty() && each->Parent();
        const std::string own =
            isCell ? "[" + std::to_string(each->Parent()->IndexOf(*each)) + "]" : each->name;
        name = name.empty() ? own : own + (name.starts_with('[') ? "" : ".") + name;
    }
    return name;
}

const ui::Object* ButtonAt(const ui::Root& root, glm::vec2 point) {
    const ui::Object* hit = &root.At(point);
    while (hit && !TakesPresses(*hit))
        hit = hit->Parent();
    return hit;
}

/// Two buttons of one group are one to him when they say the same.
std::string LookAt(const ui::Root& root, glm::vec2 point) {
    const ui::Object* button = ButtonAt(root, point);
    const std::string name = PressableAt(root, point), words = button ? button->GetText() : "";
    // The words replace what follows the last dot: "Shop.list[2].btn_buy" that says "Buy" becomes
    // "Shop.list[2].Buy". Without a dot, rfind gives npos, and adding 1 makes it 0, so only the
    // words remain.
    return words.empty() ? name : name.substr(0, name.rfind('.') + 1) + words;
}

/// All that show and work, also while they are too new to take a press.
std::vector<Pressable> Reachables(const ui::Root& root) {
    std::vector<Pressable> found;
    for (const PanelName window : OpenWindows()) {
        const ui::Group* top = FairyUIManager::Instance()->GetPanelObj(window);
        if (!top)
            continue;
        const auto look = [&](const auto& self, const ui::Group& group) -> void {
            for (const auto& child : group.Children()) {
                // What is below an invisible group is not searched either. A disabled object is
                // not listed itself, but its children still are looked at.
                if (!child->IsVisible())
                    continue;
                if (TakesPresses(*child) && child->IsEnabled() && IsReached(root, *child))
                    found.push_back(
                        {child.get(), window, std::string(NameOf(window)) + "." + NameIn(*child, *top)});
                if (const auto* inner = dynamic_cast<const ui::Group*>(child.get()))
                    self(self, *inner);
            }
        };
        look(look, *top);
    }
    return found;
}

} // namespace

// Drops the digits, so that names which differ only in a number become equal: "list[12].btn3" and
// "list[4].btn1" both give "list[].btn".
std::string KindOf(const std::string& name) {
    std::string kind;
    std::ranges::copy_if(name, std::back_inserter(kind), [](char sign) { return !std::isdigit(sign); });
    return kind;
}

bool LeadsBack(const std::string& name) {
    // Only the end counts, so a full name with its window and groups can be given:
    // "Shop.btn_close" leads back, "btn_close2" does not.
    return std::ranges::any_of(std::array{"btn_quit", "btn_return", "btn_close", "btn_back"},
                               [&](const char* exit) { return name.ends_with(exit); });
}

std::vector<PanelName> OpenWindows() {
    std::vector<PanelName> open;
    for (int number = 0; number < PanelNameCount; ++number)
        if (const auto panel = static_cast<PanelName>(number);
            !NameOf(panel).empty() && FairyUIManager::Instance()->PanelIsShow(panel))
            open.push_back(panel);
    return open;
}

std::string Names(const std::vector<PanelName>& windows) {
    std::string names;
    for (const PanelName window : windows)
        names += (names.empty() ? "" : ", ") + std::string(NameOf(window));
    return names;
}

std::string PressableAt(const ui::Root& root, glm::vec2 point) {
    const ui::Object* hit = ButtonAt(root, point);
    const auto window = hit ? WindowOf(*hit) : std::nullopt;
    // A button that belongs to no known window has no name, just like a place without a button.
    return window ? std::string(NameOf(*window)) + "." +
                        NameIn(*hit, *FairyUIManager::Instance()->GetPanelObj(*window))
                  : "";
}

// Answers with the first press that cost something though its button was not pressed before, and
// what changed; empty if there was none within half a minute or before the sniping began.
// `pressed` is a copy, so the caller's set does not grow.
std::string PressOnAt(ScriptedPlayer& player, glm::vec2 place, double pace, std::set<std::string> pressed) {
    constexpr double halfAMinute = 30;
    bool isFirst = true;
    const auto now = [&] { return player.GetWorld().clock.realNow; };
    for (const double end = now() + halfAMinute; now() < end && !MissionCtrl::IsSniping();) {
        // The time that the tap takes is part of the pace: if it takes 0.3 of 1 second, the game
        // runs on for 0.7.
        const double next = now() + pace;
        // Name and look are read before the tap, because the tap may open another window at this
        // place.
        const std::string name = PressableAt(player.GetGame().root, place),
                          look = LookAt(player.GetGame().root, place);
        const Possessions before = OwnedNow();
        player.TapAt(place);
        player.Run(next - now());
        const Possessions after = OwnedNow();
        const bool isPaid =
            std::ranges::any_of(std::array{"Diamond", "Token", "Candy", "Ticket"},
                                [&](const char* money) { return Gain(before, after, money) < 0; });
        // The first press may cost something, as may a button already known by its name or by its
        // words. What remains is a payment by a button that came under the finger while it went on
        // pressing.
        if (isPaid && !isFirst && !pressed.contains(name) && !pressed.contains(look))
            return name + ": " + Changes(before, after);
        pressed.insert({name, look});
        isFirst = false;
    }
    return "";
}

std::string SightOf(const ui::Root& root) {
    std::string sight;
    // The digits of the text are left out, so that a running clock does not make a new sight:
    // "Wait 0:59" and "Wait 0:58" are both "Wait :". Those in the name stay.
    for (const Pressable& each : Reachables(root))
        sight += each.name + ' ' + KindOf(each.object->GetText()) + '\n';
    return sight;
}

bool Works(const ui::Root& root, glm::vec2 point) {
    const ui::Object* button = ButtonAt(root, point);
    return button && button->IsEnabled();
}

std::vector<Pressable> Pressables(const ui::Root& root) {
    std::vector<Pressable> found = Reachables(root);
    std::erase_if(found, [](const Pressable& each) { return !ui::Root::Current().TakesPress(*each.object); });
    return found;
}

bool HasNoDoor(PanelName window) { return WithoutDoor.contains(window); }

std::vector<PanelName> WindowsOfMenus() {
    std::vector<PanelName> found;
    for (int number = 0; number < PanelNameCount; ++number) {
        const auto window = static_cast<PanelName>(number);
        const auto layer = PanelTable::LayerOf(window);
        // A window without a layer has no place in the menus; this is asked first because PlaceOf
        // needs the layer.
        if (layer && PanelTable::PlaceOf(*layer).side == PanelSide::OutGame && !IsOfFight(window) &&
            !HasNoDoor(window))
            found.push_back(window);
    }
    return found;
}
