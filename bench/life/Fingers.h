#pragma once

#include "core/PanelName.h"
#include "core/PanelNameCount.h"
#include "engine/ui/Root.h"

#include <any>
#include <functional>
#include <set>
#include <string>
#include <vector>

class Diary;
class ScriptedPlayer;

/// Something on the screen that a finger could press now.
struct Pressable {
    Ref<ui::Object> object;
    PanelName window{};
    std::string name; ///< "HomePanel.btn_campaign", "ShopPanel.list_daily[3]"
};

/// Found by walking the windows, the lowest first.
std::vector<Pressable> Pressables(const ui::Root& root);

/// The name of what a finger there would press; empty when there is nothing.
std::string PressableAt(const ui::Root& root, glm::vec2 point);

/// What he sees that could be pressed: where it is the same as before, nothing moves any more.
std::string SightOf(const ui::Root& root);
bool Works(const ui::Root& root, glm::vec2 point); ///< there stands something that could be pressed

/// All cells of a list are of one kind: a name without its numbers.
std::string KindOf(const std::string& name);
/// By its name, a button that leaves a window. Who presses it has spent nothing.
bool LeadsBack(const std::string& name);
constexpr double ShowsAfter = 1.6; ///< seconds until a press has shown what it does

/// Goes on pressing there for half a minute, in peace, as the menus go by. Answers what has cost him
/// something though he had never pressed it before: a price lay where he had pressed. Empty for nothing, and
/// for coins, which each level brings.
std::string PressOnAt(ScriptedPlayer& player, glm::vec2 place, double pace,
                      std::set<std::string> pressed = {});

/// Presses there, and then on and on to hurry along what comes of it, until nothing moves any more. Answers
/// which diamonds he pays by that, or which film he begins; empty for nothing.
std::string HurryAt(ScriptedPlayer& player, glm::vec2 place, double pace);

/// Before that window he presses on wherever it takes money, in haste and a little beside his last press, and
/// when it has just come under his hand. What `waits` there for something he presses too, whatever it takes.
/// A fault is each payment of diamonds whose number did not stand there when he came.
void PayBlindly(ScriptedPlayer& player, Diary& diary, PanelName window,
                const std::function<std::any()>& payload, const std::string& waits, bool isShort);

std::vector<PanelName> OpenWindows();
std::string Names(const std::vector<PanelName>& windows);

/// They work when they are shown, but nothing in the game shows them: no rule calls for them, their festival
/// is over, or the host does not want them.
bool HasNoDoor(PanelName window);
/// All others that players meet in the menus.
std::vector<PanelName> WindowsOfMenus();
/// Rich enough for whatever they sell.
constexpr const char* RichSave =
    "passed up to 4-12, 900000 coins, 9000 diamonds, 9000 of Token, 9000 of Candy, "
    "3 of LuxuryBox, 9 energy, 3 of Ticket, holds weapon 110";
