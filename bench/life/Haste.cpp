// Somebody impatient, who presses whatever he presses twice: because other programs want that, or to hurry
// something along. In the end he owns what one who presses once owns, and stands where that one stands.
#include "Opening.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIBase.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/WindowOf.h"
#include "core/GameUtil.h"
#include "core/PanelNameCount.h"
#include "core/settings/TestNeed.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/HostService.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "life/Ledger.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "support/ScriptedPlayer.h"

namespace {

constexpr std::array Pauses{0.07, 0.2, 0.4}; ///< seconds from one press to the next
constexpr std::array SlowPaces{0.8, 1.2, 1.5};
constexpr std::array HurryingPaces{0.8, 0.4, 2.0, 1.2};
constexpr double LongestWait = 12; ///< seconds until something can be pressed
constexpr const char* Enter = "Return";

struct Start {
    PanelName window;
    std::string variant{}; ///< of its opening
    std::string waits{};   ///< what he presses on there while it waits for something
    std::string Name() const { return std::string(NameOf(window)) + (variant.empty() ? "" : " " + variant); }
};

/// Something to press, by a finger there or by a key.
struct Target {
    std::string name;
    std::optional<glm::vec2> place; ///< nothing: the key of that name
    std::string words{};            ///< on it
};

/// What somebody has gained and sees after a press, or two.
struct Sequel {
    std::string gains, windows;
    std::string second; ///< what the second press met, when that was something else
    bool isInMenus = false;
};

/// Stands in a window of the menus and presses whatever he finds there and behind it.
class Impatient {
public:
    Impatient(Start start, std::uint64_t seed)
        : start_(std::move(start)), chance_(seed), diary_("impatient, from " + start_.Name()),
          player_({.save = RichSave, .seed = seed}) {
        TestNeed::Instance()->noGuid = true;
    }

    /// After every so many presses he tries what comes of going on there.
    int Play(int presses, std::span<const double> pauses, int steadyEvery, bool isShort) {
        if (!WindowClasses().contains(start_.window))
            return 0;
        if (!IsOfFight(start_.window)) // the menus would cover it
            player_.Windows().ShowMenu(start_.window == PanelName::SupplyBoxOpenPanel
                                           ? PanelName::CommonBoxPanel
                                           : PanelName::HomePanel);
        player_.Show(start_.window, Opening::PayloadOf(start_.window, start_.variant));
        if (AwaitButtons())
            PayBlindly(
                player_, diary_, start_.window,
                [this] { return Opening::PayloadOf(start_.window, start_.variant); }, start_.waits, isShort);
        int done = 0;
        for (; done < presses && AwaitButtons(); ++done) {
            const Target one = Choose();
            if (done % steadyEvery == 0)
                PressOn(one, SlowPaces.at(static_cast<std::size_t>(done / steadyEvery) % SlowPaces.size()));
            PressTwice(one, pauses);
        }
        diary_.ReadLog();
        std::printf("from %s: %d presses, %d faults\n", start_.Name().c_str(), done, diary_.Faults());
        return diary_.Faults();
    }

private:
    const ui::Root& Root() const { return player_.GetGame().root; }

    bool AwaitButtons() {
        for (double waited = 0; waited < LongestWait; waited += 0.5) {
            player_.Run(0.5);
            if (const double film = HostService::Current()->films.SecondsLeft(); film > 0)
                player_.GetWorld().Step(film);
            else if (!Pressables(Root()).empty())
                return true;
        }
        return false;
    }

    /// What he has pressed least, where all cells of a list that say the same count as one, and so do both
    /// arrows; his hand stays where it is when it can. First what stands in his window or above it, and last
    /// what leads out of it.
    Target Choose() {
        std::vector<Target> all{{Enter, {}}};
        for (const Pressable& one : Pressables(Root()))
            all.push_back({one.name,
                           PressableAt(Root(), hand_) == one.name ? hand_ : one.object->InRoot().Middle(),
                           one.object->GetText()});
        const auto times = [this](const Target& one) {
            const bool isElsewhere =
                one.name.starts_with("ZhuangtaiWindow") || one.name.starts_with("HomePanel");
            const bool leadsOut = one.name.starts_with(NameOf(start_.window)) && LeadsBack(one.name);
            return presses_[KindOf(one)] * 2 + (isElsewhere || leadsOut ? 3 : !one.place);
        };
        const int least = times(*std::ranges::min_element(all, {}, times));
        std::erase_if(all, [&](const Target& one) { return times(one) > least; });
        const Target& chosen = all[static_cast<std::size_t>(chance_.Range(0, static_cast<int>(all.size())))];
        ++presses_[KindOf(chosen)];
        return chosen;
    }
    std::string KindOf(const Target& one) const {
        std::string kind = (one.place ? "" : Names(OpenWindows())) + ::KindOf(one.name + one.words);
        if (const auto side = kind.rfind("left"); side != kind.npos)
            kind.replace(side, 4, "right");
        return kind;
    }

    void PressTwice(const Target& one, std::span<const double> pauses) {
        Sequel patient;
        diary_.Did(one.name);
        try {
            patient = Compare(one, pauses);
        } catch (const std::exception& fault) {
            diary_.Fault(one.name + ": " + fault.what());
        }
        if (!patient.isInMenus)
            return;
        if (one.place)
            Hurry(one, pauses.size() > 1 ? HurryingPaces.size() : 1);
        pressed_.insert(one.name);
        Press(one);
        hand_ = one.place.value_or(hand_);
        player_.Run(ShowsAfter);
    }
    /// Answers what comes of a single press.
    Sequel Compare(const Target& one, std::span<const double> pauses) {
        Sequel patient = Try(one, {});
        for (const double pause : pauses) {
            const Sequel hasty = Try(one, pause);
            const std::string pressed =
                one.name + ", then " + (hasty.second.empty() ? "again" : hasty.second);
            if (hasty.gains != patient.gains)
                diary_.Fault(pressed + ": " + hasty.gains + ", and not " + patient.gains);
            else if (!hasty.second.empty() && !LeadsBack(hasty.second) && hasty.windows != patient.windows)
                diary_.Fault(pressed + ": he sees " + hasty.windows + ", and not " + patient.windows);
        }
        return patient;
    }
    /// At a pace at which he could have looked.
    void PressOn(const Target& one, double pace) {
        if (!one.place)
            return;
        try {
            const std::string bought =
                Foresee(diary_, [&] { return PressOnAt(player_, *one.place, pace, pressed_); });
            if (!bought.empty())
                diary_.Fault(one.name + ", then on every " + std::to_string(pace).substr(0, 3) +
                             " s there, until " + bought);
        } catch (const std::exception& fault) {
            diary_.Fault(one.name + ": " + fault.what());
        }
    }
    /// To see what comes of it.
    void Hurry(const Target& one, std::size_t paces) {
        for (std::size_t i = 0; i < paces; ++i) {
            const double pace = HurryingPaces.at(hurries_++ % HurryingPaces.size());
            const std::string bought = Foresee(diary_, [&] { return HurryAt(player_, *one.place, pace); });
            if (!bought.empty())
                diary_.Fault(one.name + ", hurried along every " + std::to_string(pace).substr(0, 3) +
                             " s, also takes " + bought);
        }
    }
    void Press(const Target& one) {
        if (one.place)
            player_.TapAt(*one.place);
        else
            player_.Press(one.name);
    }

    Sequel Try(const Target& one, std::optional<double> pause) {
        const std::string said = Foresee(diary_, [&] {
            const Sequel outcome = Live(one, pause);
            return outcome.gains + '\n' + outcome.windows + '\n' + outcome.second + '\n' +
                   (outcome.isInMenus ? "yes" : "no");
        });
        std::vector<std::string> lines = GameUtil::ToListString(said, '\n');
        lines.resize(4);
        return {lines[0], lines[1], lines[2], lines[3] == "yes"};
    }

    Sequel Live(const Target& one, std::optional<double> pause) {
        const Possessions before = Owned();
        const double begin = player_.GetWorld().clock.realNow;
        const auto runUntil = [&](double second) {
            player_.Run(std::max(0.0, begin + second - player_.GetWorld().clock.realNow));
        };
        Sequel outcome;
        try {
            const std::string first = one.place ? PressableAt(Root(), *one.place) : "";
            Press(one);
            if (pause) {
                runUntil(*pause);
                const std::string second = one.place ? PressableAt(Root(), *one.place) : "";
                outcome.second = second == first ? "" : second;
                Press(one);
            }
            runUntil(ShowsAfter);
        } catch (const std::exception& fault) {
            outcome.second = fault.what();
        }
        outcome.gains = Changes(before, Owned());
        outcome.windows = Names(OpenWindows());
        outcome.isInMenus = !MissionCtrl::Current() && !LoadingSceneManager::IsLoading();
        return outcome;
    }
    static Possessions Owned() {
        Possessions all = OwnedNow();
        all["films"] = HostService::Current()->films.Number();
        return all;
    }

    const Start start_;
    Random chance_;
    Diary diary_;
    ScriptedPlayer player_;
    std::map<std::string, int> presses_; ///< by kind
    std::set<std::string> pressed_;
    std::size_t hurries_ = 0;
    glm::vec2 hand_{0}; ///< where he has pressed last
};

/// All windows that players meet in the menus; in a short run those that sell.
std::vector<Start> Starts(const Order& order) {
    std::vector<Start> found{{PanelName::ShopPanel, "coins"},
                             {PanelName::ShopPanel, "packs"},
                             {PanelName::WuqikuPanel, "sale"},
                             {PanelName::WuqikuPanel, "diamonds"},
                             {PanelName::NewSpinPanel, "diamonds"},
                             {PanelName::GambleOutStartWindow, "diamonds"},
                             {PanelName::GambleLoseWindow, "far"},
                             {PanelName::SupplyBoxOpenPanel, "ten"},
                             {PanelName::WeaponWindow},
                             {PanelName::GamePassPanel, "tasks"},
                             {PanelName::RacingGaragePanel, "diamonds"},
                             {PanelName::EquipmentUpgradeWinow, "cheap"},
                             {PanelName::ShengjiPanel, "part"},
                             {PanelName::ShengjiPanel, "waits", "com_timer"}};
    for (const PanelName window : WindowsOfMenus())
        if (!order.isShort || Sells(window))
            found.push_back({window});
    std::erase_if(found,
                  [&](const Start& start) { return start.Name().find(order.only) == std::string::npos; });
    return found;
}

} // namespace

int PlayImpatiently(const Order& order) {
    const std::vector<Start> starts = Starts(order);
    const std::span<const double> pauses =
        order.isShort ? std::span(Pauses).subspan(1, 1) : std::span(Pauses);
    const int failed = SideBySide(static_cast<int>(starts.size()), [&](int number) {
        return Impatient(starts[static_cast<std::size_t>(number)], order.seed)
            .Play(order.isShort ? 25 : 60, pauses, order.isShort ? 8 : 1, order.isShort);
    });
    return failed + FireIntoWindows(order);
}
