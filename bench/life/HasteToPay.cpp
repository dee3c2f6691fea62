// Somebody whose finger is quicker than his eye, before whatever takes money. He presses on where he has just
// pressed, or a little beside it, and pays no diamonds whose number did not stand there when he came.
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/Types.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/HostService.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "support/ScriptedPlayer.h"

#include <algorithm>
#include <map>

namespace {

// Finds out whether quick, repeated presses on one spot make the player pay diamonds for something
// he could not have read first. PayBlindly lets Tills pick the buttons that take money, then has
// PressBlindly work each one twice, from the window as it stands and from the moment it opens.
// HurryAt instead follows up a single press until the screen settles. Both ways of pressing count
// through a Payments that hears item changes only while it lives, so nothing paid earlier is held
// against him. Findings travel as strings, where empty means none, and PayBlindly turns its own
// into faults outside Foresee.
constexpr std::array HastyPaces{1.0, 0.2, 3.0, 0.6, 2.0}; ///< seconds from press to press
constexpr std::size_t ShortPaces = 1, LeastPresses = 5;
constexpr double LeastSeconds = 6;

/// Up to 30 points from one press to the next.
glm::vec2 Wandering(int press) { return press % 2 == 0 ? glm::vec2(14, 5) : glm::vec2(-14, -5); }

/// All diamonds that are paid, whatever a draw gives back.
class Payments : public Referable {
public:
    Payments() { EngineNotifications::ItemChanged.Add({this, &Payments::Note}); }
    ~Payments() override { Retire(); }
    std::vector<int> Take() { return std::exchange(paid_, {}); }

private:
    static int Diamonds() { return ScriptedPlayer::Count(ItemType::Diamond); }
    // Measures the purse itself at every change of any item. With 9000, a price of 100 and 30 won
    // back, it notes 100 and goes on from 8930, where comparing only start and end would show 70.
    void Note(ItemType /*type*/, int /*count*/) {
        const int before = std::exchange(purse_, Diamonds());
        if (purse_ < before)
            paid_.push_back(before - purse_);
    }

    // Set before the constructor's body subscribes, so the first change already has a balance to
    // be compared with.
    int purse_ = Diamonds();
    std::vector<int> paid_;
};

// A hidden object ends the descent, so numbers on its children do not count as seen either.
void ReadNumbers(const ui::Object& object, std::set<int>& numbers) {
    if (!object.IsVisible())
        return;
    // Only text made wholly of digits counts: "100" is read, "x100" is not.
    if (const std::string text = object.GetText(); !text.empty() && std::ranges::all_of(text, isdigit))
        numbers.insert(std::atoi(text.c_str()));
    if (const auto* group = dynamic_cast<const ui::Group*>(&object))
        for (const auto& child : group->Children())
            ReadNumbers(*child, numbers);
}

/// All that stand on what a finger would press there.
std::set<int> NumbersAt(const ui::Root& root, glm::vec2 place) {
    std::set<int> numbers;
    const ui::Object* hit = &root.At(place);
    // The finger may land on an icon or a label, so this climbs to the nearest ancestor that
    // reacts to a press; the price may be on a sibling of what was hit.
    while (hit && !hit->clicked.HasActions() && !dynamic_cast<const ui::Button*>(hit))
        hit = hit->Parent();
    if (hit)
        ReadNumbers(*hit, numbers);
    return numbers;
}

/// Presses on and on. Answers the first price that he has not seen; `seen` are those that stood there before.
std::string PressBlindly(ScriptedPlayer& player, glm::vec2 place, double pace, std::set<int> seen) {
    const auto now = [&] { return player.GetWorld().clock.realNow; };
    // Slow paces get time for five presses, quick ones at least six seconds: 3.0 gives 15 s, 0.2
    // gives 6 s.
    const double end = now() + std::max(LeastSeconds, pace * LeastPresses);
    Payments payments;
    for (int press = 0; now() < end; ++press) {
        const double next = now() + pace;
        // Asked before the tap, since the press may change what lies there.
        const std::string name = PressableAt(player.GetGame().root, place + Wandering(press));
        player.TapAt(place + Wandering(press));
        player.Run(next - now());
        for (const int paid : payments.Take())
            if (!seen.contains(paid))
                return name + ": " + std::to_string(paid) + " diamonds";
    }
    return "";
}

/// What has a price under his hand: the places of two of each kind that take money at once.
std::map<std::string, glm::vec2> Tills(ScriptedPlayer& player, Diary& diary, PanelName window) {
    std::map<std::string, glm::vec2> found;
    std::map<std::string, int> kinds;
    for (const Pressable& one : Pressables(player.GetGame().root)) {
        // Kinds are counted only once a button has proved to take money, so cells that cost
        // nothing don't use up the two places.
        if (one.window != window || LeadsBack(one.name) || kinds[KindOf(one.name)] >= 2)
            continue;
        const glm::vec2 place = one.object->InRoot().Middle();
        std::string isPaid;
        const auto pay = [&] {
            const Possessions before = OwnedNow();
            player.TapAt(place);
            player.Run(0.2);
            const Possessions after = OwnedNow();
            return std::ranges::any_of(std::array{"Diamond", "Token", "Coin", "LuxuryBox", "AirdropBox"},
                                       [&](const char* money) { return Gain(before, after, money) < 0; })
                       ? "yes"
                       : "";
        };
        // Each trial runs within Foresee, because the list of buttons was made once and the next
        // one must still be there to press.
        try {
            isPaid = Foresee(diary, pay);
        } catch (const std::exception& fault) {
            // After an exception isPaid is still empty, so the button is reported here and then
            // left out of the tills.
            diary.Fault(one.name + ": " + fault.what());
        }
        if (isPaid.empty())
            continue;
        ++kinds[KindOf(one.name)];
        found[one.name] = place;
    }
    return found;
}

} // namespace

std::string HurryAt(ScriptedPlayer& player, glm::vec2 place, double pace) {
    constexpr double longest = 30, gives = 8; ///< seconds; the second while nothing comes
    const ui::Root& root = player.GetGame().root;
    desk::Films& films = HostService::Current()->films;
    const auto now = [&] { return player.GetWorld().clock.realNow; };
    const auto press = [&] {
        const double next = now() + pace;
        player.TapAt(place);
        player.Run(next - now());
    };
    std::string sight = SightOf(root);
    press();
    if (films.IsRunning())
        player.WatchFilm(); // that one he has meant
    // Films and payments are counted from here on, so what the first press itself cost or showed
    // is no finding.
    const int seen = films.Number();
    Payments payments;
    double came = now();
    // Each change of the screen grants another 8 s, but never beyond 30 s in all: after a change
    // at 10 s it ends at 18 s, after one at 25 s at 30 s. A mission that begins ends it too.
    for (const double end = now() + longest;
         now() < std::min(end, came + gives) && !MissionCtrl::Current();) {
        // In the first round this compares the screen from before the first press with the one
        // after it. A change means things still move, so he presses on; if nothing moved and a
        // button lies there, he has had time to look, and the next press would be his own choice.
        const std::string before = std::exchange(sight, SightOf(root)), name = PressableAt(root, place);
        if (sight != before)
            came = now();
        else if (Works(root, place))
            break;
        press();
        if (const std::vector<int> paid = payments.Take(); !paid.empty())
            return name + ": " + std::to_string(paid.front()) + " diamonds";
        if (films.Number() > seen)
            return name + ": a film";
    }
    return "";
}

void PayBlindly(ScriptedPlayer& player, Diary& diary, PanelName window,
                const std::function<std::any()>& payload, const std::string& waits, bool isShort) {
    std::map<std::string, glm::vec2> tills = Tills(player, diary, window);
    // Added without a trial, as it need not take money yet.
    if (!waits.empty())
        tills[waits] = player.Child(window, waits).InRoot().Middle();
    std::size_t number = 0;
    for (const auto& [name, place] : tills)
        for (std::size_t i = 0; i < (isShort ? ShortPaces : HastyPaces.size()); ++i) {
            // A short run gives each till one pace, but the count runs on across tills: the first
            // gets 1.0, the second 0.2, the sixth 1.0 again.
            const double pace = HastyPaces.at(isShort ? number++ % HastyPaces.size() : i);
            const std::string when = ", pressed on every " + std::to_string(pace).substr(0, 3) + " s";
            const std::string goneOn = Foresee(diary, [&] {
                return PressBlindly(player, place, pace, NumbersAt(player.GetGame().root, place));
            });
            const std::string come = Foresee(diary, [&] {
                for (const PanelName each : OpenWindows())
                    player.Windows().HidePanelNew(each, {}, true);
                player.Run(0.5);
                // Taken before the tap and the opening, so that the time they use comes off the
                // pause and the next press falls one pace after this one.
                const double next = player.GetWorld().clock.realNow + pace;
                player.TapAt(place + Wandering(1));
                player.Show(window, payload());
                player.Run(next - player.GetWorld().clock.realNow);
                // Nothing counts as seen, for his hand was already pressing when the window came;
                // any payment of diamonds is a fault here.
                return PressBlindly(player, place, pace, {});
            });
            if (!goneOn.empty())
                diary.Fault(name + when + ": pays unseen " + goneOn);
            if (!come.empty())
                diary.Fault("when it comes, " + name + when + ": pays unseen " + come);
        }
}
