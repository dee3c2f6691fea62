// Somebody without a mouse. In every window that takes the keys Enter presses the next step, unless that
// costs something, and Escape leads on; and whoever looks into a window and closes it finds the one below as
// it was.
#include "Opening.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/WindowOf.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/ModeNews.h"
#include "core/PanelNameCount.h"
#include "core/settings/TestNeed.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/MissionCtrl.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "support/ScriptedPlayer.h"

#include <set>

namespace {

using enum PanelName;

constexpr double LongestLeave = 5;    ///< with a count down to the drive
constexpr double LongestSilence = 15; ///< seconds until a fight asks for something
constexpr int MostEscapes = 3;        ///< until a window is gone; a box bursts first

/// They ask whether he means it.
const std::set<PanelName> AskAgain{ActivityWarningWindow, PvpShopBuyTipWindow};
/// Nothing lies behind them, or what they offer has to be taken first.
constexpr std::array WithoutWayBack{StartPanel,          HomePanel, CommonBgPanel, ZhuangtaiWindow,
                                    GuidPanel,           TipWindow, BuyBgWindow,   ActivityRandomWindow,
                                    ActivityWeaponWindow};

/// Where somebody stands when he takes the keyboard.
struct Spot {
    std::string name;
    std::function<void(ScriptedPlayer&)> reach;
    std::optional<PanelName> window{}; ///< that he has opened; in a fight whichever comes
};

// Looks every half second whether Enter has something to press, at most 30 times in 15 seconds,
// and then lets one more second pass. When nothing comes it returns all the same, and whatever is
// on the screen by then is judged.
void AwaitQuestion(ScriptedPlayer& player) {
    for (double waited = 0; waited < LongestSilence && !player.GetGame().root.UnderEnter(); waited += 0.5)
        player.Run(0.5);
    player.Run(1);
}

// By default the state of the running mission is set directly; an entry may name functions that
// raise an engine notification instead. All are plain pointers, so the lambdas in Spots can copy
// them.
struct FightWithKeys {
    const char* mission;
    void (*win)() = [] { MissionCtrl::Current()->SetCurMissionState(MissionState::Pass); };
    void (*lose)() = [] { MissionCtrl::Current()->SetCurMissionState(MissionState::Fail); };
};
void WinLevel() { EngineNotifications::RaiseMissionPass(); }
void LoseLevel() { EngineNotifications::RaiseMissionFail(MissionFailType::MissionTimeout); }
constexpr std::array FightsWithKeys{
    FightWithKeys{"Main_02_07", &WinLevel, &LoseLevel},
    FightWithKeys{"Photo_01_01", &EngineNotifications::RaisePhotoPass, &LoseLevel},
    FightWithKeys{"Racing_01_01"},
    FightWithKeys{"Racing_01_03"},
    FightWithKeys{"Target_01_01"},
    FightWithKeys{"Tower_01_01"},
    FightWithKeys{"Gamble_01_01"},
    FightWithKeys{"Agent_01_01", &WinLevel, &LoseLevel}};

// Gives one spot for each menu window and four for each fight: before it, its pause, its victory
// and its loss, so the eight fights make 32. Nothing is played yet. Each reach runs later and
// captures its window, id or decision by value, because the loop variables are gone by then.
std::vector<Spot> Spots() {
    std::vector<Spot> spots;
    for (const PanelName window : WindowsOfMenus())
        spots.push_back({std::string(NameOf(window)),
                         [window](ScriptedPlayer& player) {
                             // The start panel goes and the home panel comes first, so each menu
                             // window is opened over the same ground.
                             player.Windows().HidePanelNew(StartPanel);
                             player.Windows().ShowMenu(HomePanel);
                             player.Run(1);
                             player.Press("Escape"); // the offer of the day
                             player.Run(1);
                             player.Show(window, Opening::PayloadOf(window, ""));
                             player.Run(1);
                             if (player.GetGame().input.Caret()) // until then the keys write
                                 player.Press("Escape");
                         },
                         window});
    for (const FightWithKeys& fight : FightsWithKeys) {
        const std::string id = fight.mission;
        spots.push_back({"before " + id, [id](ScriptedPlayer& player) {
                             player.LoadMission(id);
                             AwaitQuestion(player);
                         }});
        spots.push_back({"pause of " + id, [id](ScriptedPlayer& player) {
                             player.StartMission(id);
                             player.Run(1);
                             player.Press("Escape");
                             player.Run(1);
                         }});
        for (const auto& [end, decide] : {std::pair("victory in ", fight.win), {"loss in ", fight.lose}})
            spots.push_back({end + id, [id, decide](ScriptedPlayer& player) {
                                 player.StartMission(id);
                                 player.Run(1);
                                 // The mission has to be under way by now, since the default
                                 // functions reach it through MissionCtrl::Current().
                                 decide();
                                 player.Run(1);
                                 AwaitQuestion(player);
                             }});
    }
    return spots;
}

/// What a window shows: a line for each thing in it, without what only moves.
std::string LookOf(PanelName window) {
    std::string lines;
    // A lambda cannot call itself by name, so it is handed to itself as the first argument. The
    // way grows with each level, and a line therefore begins with the full path of its thing.
    const auto look = [&](const auto& self, const ui::Group& group, const std::string& way) -> void {
        for (const auto& child : group.Children()) {
            // A hidden group is left out with all that is in it, as the descent comes after this
            // test.
            if (!child->IsVisible() || child->name == "badge") // of news that was read
                continue;
            // A child without a name goes by its index in the group, as in "window.list.2", so
            // that its line can still be told from those of its neighbours.
            const std::string name =
                way + "." + (child->name.empty() ? std::to_string(group.IndexOf(*child)) : child->name);
            std::string line = name + " '" + child->GetText() + "' " + child->GetIcon();
            if (const auto* button = dynamic_cast<const ui::Button*>(child.get()))
                line +=
                    std::string(button->IsChosen() ? " chosen" : "") + (button->IsEnabled() ? "" : " off");
            // Difference cuts the look at line breaks, so a text of several lines has to become
            // one.
            std::ranges::replace(line, '\n', ' ');
            lines += line + '\n';
            if (const auto* inner = dynamic_cast<const ui::Group*>(child.get()))
                self(self, *inner, name);
        }
    };
    if (const ui::Group* top = FairyUIManager::Instance()->GetPanelObj(window))
        look(look, *top, std::string(NameOf(window)));
    return lines;
}

/// The first line that only one of them has.
std::string Difference(const std::string& before, const std::string& after) {
    const std::vector<std::string> old = GameUtil::ToListString(before, '\n'),
                                   now = GameUtil::ToListString(after, '\n');
    // Only whether a line occurs counts, not its place or how often. When a text goes from '5' to
    // '4' the old line is gone and another is new; the new one is told, as it is looked for first.
    for (const std::string& line : now)
        if (std::ranges::find(old, line) == old.end())
            return "new: " + line;
    for (const std::string& line : old)
        if (std::ranges::find(now, line) == now.end())
            return "gone: " + line;
    return "";
}

// A button without a controller called "look" is not orange. With one, the page it shows now has
// to be the page named "primary".
bool IsOrange(const ui::Button& button) {
    const ui::Controller* look = button.FindController("look");
    return look && look->Page() == look->Find("primary");
}

// Reaches one spot and tries Enter, then Escape, then one thing of each kind in the window. A
// trial answers with a fault in words or with an empty string, and Judge writes only the former
// into the diary. The spot is kept by reference and has to outlive the typist; it is declared
// before the diary, whose title is made from it.
class Typist {
public:
    explicit Typist(const Spot& spot)
        : spot_(spot), diary_("by keyboard, " + spot_.name), player_({.save = RichSave}) {
        TestNeed::Instance()->noGuid = true;
    }

    int Play() {
        // A window without a class counts as faultless: it is neither opened nor printed.
        if (spot_.window && !WindowClasses().contains(*spot_.window))
            return 0;
        // An exception on the way becomes a fault, so the log is still read and the line with the
        // result still printed.
        try {
            spot_.reach(player_);
            Judge([this] { return TryEnter(); });
            Judge([this] { return TryEscape(); });
            if (spot_.window)
                LookBehindAll();
        } catch (const std::exception& fault) {
            diary_.Fault(fault.what());
        }
        diary_.ReadLog();
        std::printf("%s, %s: %d faults\n", spot_.name.c_str(), Names(OpenWindows()).c_str(), diary_.Faults());
        return diary_.Faults();
    }

private:
    const ui::Root& Root() const { return player_.GetGame().root; }

    void Judge(const std::function<std::string()>& live) {
        if (const std::string fault = Foresee(diary_, live); !fault.empty())
            diary_.Fault(fault);
    }

    /// Empty when Enter takes the next step, or there is none, or it costs something. Whoever starts
    /// something may pay for that alone.
    std::string TryEnter() {
        // Enter itself is not pressed. The root tells which button it would press, and an enabled
        // one is enough. Otherwise the first enabled orange button is taken for the next step and
        // tapped, to see whether it costs something.
        const ui::Button* pressed = Root().UnderEnter();
        const std::vector<ui::Button*> all = Root().Reachable();
        const auto orange = std::ranges::find_if(
            all, [](const ui::Button* button) { return button->IsEnabled() && IsOrange(*button); });
        if ((pressed && pressed->IsEnabled()) || orange == all.end() ||
            (spot_.window && AskAgain.contains(*spot_.window)))
            return "";
        // The name is taken before the tap, because the button may be gone afterwards.
        const std::string name = PressableAt(Root(), (*orange)->InRoot().Middle());
        const Possessions before = OwnedNow();
        player_.TapAt(**orange);
        player_.Run(ShowsAfter);
        const Possessions after = OwnedNow();
        // With 900 diamonds before and 660 after, the gain is -240: the step costs something, and
        // Enter may leave it alone. What is refilled does not count as a price.
        const bool isTrade = std::ranges::any_of(before, [&](const auto& owned) {
            return !IsRefilled(owned.first) && Gain(before, after, owned.first) < 0;
        });
        return isTrade ? "" : "Enter does nothing, and there is " + name;
    }

    std::string TryEscape() {
        const std::vector<PanelName> before = OpenWindows();
        // A menu spot is excused only by its own window, a spot in a fight by any open window that
        // is in WithoutWayBack.
        const std::vector<PanelName> left =
            spot_.window ? std::vector{*spot_.window} : before; // in a fight none lies below
        if (std::ranges::find_first_of(left, WithoutWayBack) != left.end())
            return "";
        // Escape has led on as soon as a scene loads or the list of open windows differs, even by
        // one more on top. At most 3 times 5 seconds pass before it is a fault.
        for (int i = 0; i < MostEscapes; ++i) {
            player_.Press("Escape");
            player_.Run(LongestLeave);
            if (LoadingSceneManager::IsLoading() || OpenWindows() != before)
                return "";
        }
        return "Escape does nothing in " + Names(before);
    }

    /// One cell of a list stands for all.
    void LookBehindAll() {
        std::set<std::string> kinds;
        // Twice ShowsAfter is the time that a tap and one Escape take in LookBehind, so both looks
        // are taken after a like wait.
        const std::string before = Foresee(diary_, [&] {
            player_.Run(ShowsAfter * 2);
            return LookOf(*spot_.window);
        });
        // The window is compared first, so that a thing in another window does not use up its
        // kind.
        for (const Pressable& one : Pressables(Root()))
            if (one.window == *spot_.window && kinds.insert(KindOf(one.name)).second) {
                diary_.Did(one.name);
                Judge([&] {
                    const std::string fault = LookBehind(*one.object, before);
                    return fault.empty() ? "" : "after " + one.name + ": " + fault;
                });
            }
    }
    /// What opens another window above, and costs and brings nothing, leaves this one as it was.
    std::string LookBehind(const ui::Object& object, const std::string& before) {
        const Possessions owned = OwnedNow();
        const std::vector<PanelName> open = OpenWindows();
        player_.TapAt(object);
        player_.Run(ShowsAfter);
        // The tap opened and closed nothing, but may have changed what this window offers, so
        // Enter is judged anew.
        if (OpenWindows() == open)
            return TryEnter();
        // When a window that was open can no longer be seen, the tap led away instead of opening
        // something above, and there is no coming back to compare.
        if (!std::ranges::all_of(open, [](PanelName window) { return ScriptedPlayer::Sees(window); }))
            return "";
        for (int i = 0; i < MostEscapes && OpenWindows() != open; ++i) {
            player_.Press("Escape");
            player_.Run(ShowsAfter);
        }
        // The looks are compared only when the same windows are open again and nothing was gained
        // or lost, since a purchase may well change what the window shows.
        return OpenWindows() == open && Changes(owned, OwnedNow()).empty()
                   ? Difference(before, LookOf(*spot_.window))
                   : "";
    }

    const Spot& spot_;
    Diary diary_;
    ScriptedPlayer player_;
};

} // namespace

// The spots stay in a local variable until SideBySide has returned, because a Typist keeps only a
// reference to its own.
int PlayByKeys(const Order& order) {
    const std::vector<Spot> spots = Spots();
    return SideBySide(Chosen(spots, order), [](const Spot& spot) { return Typist(spot).Play(); });
}
