#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIBase.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/tables/ConfigManager.h"
#include "engine/input/Input.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/HostService.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "life/Ledger.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "support/Fights.h"
#include "support/ScriptedPlayer.h"

#include <span>

namespace {

constexpr double Patience = 90; ///< seconds without anything to press
constexpr const char* NothingLeft = "0 energy, 0 of Ticket";
constexpr double LongestFight = 100; ///< seconds
constexpr int LongestWay = 100;      ///< presses from anywhere to the hub
constexpr int Homesick = 100;        ///< one deed in so many is followed by the way home

std::span<bool> built, seen; ///< by number of a window, in any of the lives

bool IsInMenus() {
    return !MissionCtrl::Current() && !LoadingSceneManager::IsLoading() &&
           !HostService::Current()->films.IsRunning();
}

/// Presses whatever he finds. What he sees he has to be able to leave again, and nothing may get lost or come
/// twice.
class Fool {
public:
    Fool(int chapter, std::uint64_t seed, bool hasBadHost)
        : chance_(seed), isPoor_(chapter % 2 == 0), hasBadHost_(hasBadHost),
          diary_((hasBadHost ? "hosts, chapter " : "chance, chapter ") + std::to_string(chapter)),
          player_({.save = Save(chapter), .seed = seed, .framesPerSecond = 30}) {
        for (const auto& [window, made] : WindowClasses())
            built[static_cast<std::size_t>(window)] = true;
    }

    int Play(double hours) {
        for (double played = 0; played < hours * 3600;) {
            played += Act(Choose());
            if (chance_.Range(0, Homesick) > 0)
                continue;
            played += GoHome();
            if (isPoor_)
                player_.Give(NothingLeft);
        }
        Act({&Fool::Restart, 0, 0}); // all that he has got is there the next time
        return diary_.Faults();
    }

private:
    /// Something that he does by chance. To add one, write it as a function of his and give it a line in
    /// `Deeds`. After each of them the ledger says what went or came without a reason.
    struct Deed {
        void (Fool::*act)();
        int inMenus, inFights; ///< how often, against the others
        bool isTrade = false;  ///< it may cost money, in a window that sells something
    };
    static const std::vector<Deed>& Deeds();

    /// Every other one stands before the last level of his chapter, with nothing in his pockets.
    static std::string Save(int chapter) {
        if (chapter % 2 == 0)
            return "passed up to " + std::to_string(chapter) + "-29, " + NothingLeft;
        const std::string won = chapter == 1 ? "1-3" : std::to_string(chapter - 1) + "-30";
        return "passed up to " + won + ", 9000 coins, 900 diamonds, 900 of Candy";
    }

    /// Answers how many seconds he has played.
    double Act(const Deed& deed) {
        const double begin = player_.GetWorld().clock.realNow;
        away_ = 0;
        times_ = 1;
        ledger_.Open();
        try {
            (this->*deed.act)();
        } catch (const std::exception& fault) {
            diary_.Fault(fault.what());
        }
        diary_.ReadLog();
        ledger_.Close(times_, deed.isTrade);
        if (IsInMenus() && player_.GetWorld().clock.scale != 1)
            diary_.Fault("time stands still in the menus");
        return std::clamp(player_.GetWorld().clock.realNow - begin - away_, 0.1, 60.0);
    }
    const Deed& Choose() {
        const auto weight = MissionCtrl::IsSniping() ? &Deed::inFights : &Deed::inMenus;
        int all = 0;
        for (const Deed& deed : Deeds())
            all += deed.*weight;
        int drawn = chance_.Range(0, all);
        for (const Deed& deed : Deeds())
            if ((drawn -= deed.*weight) < 0)
                return deed;
        return Deeds().front();
    }

    // --- His way home

    /// From wherever he is. Answers how many seconds it took; to wait is no press.
    double GoHome() {
        const std::string from = Names(OpenWindows());
        double seconds = 0;
        onTheWay_.clear();
        for (int presses = 0; presses < LongestWay; presses += idle_ == 0) {
            if (IsHome())
                return seconds;
            seconds += Act({&Fool::StepHome, 0, 0, true});
        }
        diary_.Fault("no way home from " + from);
        return seconds + Act({&Fool::Restart, 0, 0});
    }
    bool IsHome() const {
        return std::ranges::count(Pressables(player_.GetGame().root), PanelName::HomePanel,
                                  &Pressable::window) > 0;
    }
    /// Presses what leads out of a window; where that helps nothing, all else.
    void StepHome() {
        const std::vector<Pressable> all = Pressables(player_.GetGame().root);
        const bool isInFight = MissionCtrl::IsSniping() && !FairyUIManager::Instance()->AwaitsAnswer();
        if (all.empty() && !isInFight)
            return Wait();
        idle_ = 0;
        if (isInFight)
            return ModeRules::Current().canPause ? player_.Press("Escape") : WinFight();
        const auto reluctance = [this](const Pressable& one) {
            return onTheWay_[one.name] + (LeadsBack(one.name) ? 0 : 5);
        };
        const Pressable& one = *std::ranges::min_element(all, {}, reluctance);
        ++onTheWay_[one.name];
        diary_.Did(one.name);
        player_.GetGame().root.Tap(*one.object);
        player_.Run(0.7);
    }

    // --- His deeds
    void Restart() {
        diary_.Did("restart");
        player_.Restart(std::chrono::seconds(chance_.Range(1, 40'000)));
    }
    void Minimise() {
        diary_.Did("minimise");
        const int seconds = chance_.Range(1, 20'000);
        player_.Minimise(std::chrono::seconds(seconds));
        away_ = seconds;
    }
    void Idle() { player_.Run(10); }
    void Jump() {
        const int days = chance_.Range(-2, 9);
        diary_.Did(std::to_string(days) + " days on");
        Date& date = player_.GetWorld().clock.date;
        date = date.AddSeconds(days * 86'400.0);
        player_.RunFrames(2);
    }
    /// The host answers something else from now on, late, or never.
    void Disturb() {
        if (!hasBadHost_)
            return Press();
        static constexpr std::array actions{"ranks_getR100",  "ranks_getRanks",  "ranks_getNearRanks",
                                            "ranks_setRanks", "getAllMailListT", "delMails",
                                            "updateNickName"};
        static constexpr std::array answers{
            "",
            "<html>",
            "{}",
            R"({"status": 0})",
            R"({"status": 1})",
            R"({"status": 1, "data": [{}, 7, "x"]})",
            R"({"status": 1, "data": [{"id": 1, "value": {"data": ["Item_Coin_-5"]}}]})"};
        HostService& host = *HostService::Current();
        const auto one = [&](const auto& list) {
            return list[static_cast<std::size_t>(chance_.Range(0, int(list.size())))];
        };
        const int what = chance_.Range(0, 10);
        if (what < 2) {
            host.haveInternet = !host.haveInternet;
        } else if (what < 4) {
            host.films.outcome = static_cast<desk::Films::Outcome>(chance_.Range(0, 5));
        } else if (what < 5) {
            host.scripts.clear();
        } else {
            const std::array<double, 4> waits{0, 1, 25, HostService::Script::Never};
            host.scripts[one(actions)] = {.text = one(answers), .seconds = one(waits)};
        }
        diary_.Did("another host");
    }
    /// The next one of the story, or any of any mode, unless one is about to begin.
    void Enter() {
        player_.Run(3);
        if (!IsInMenus())
            return;
        const ConfigManager& tables = *ConfigManager::Instance();
        const auto anyOf = [&](const auto& rows) {
            return std::string(rows[static_cast<std::size_t>(chance_.Range(0, int(rows.size())))].id);
        };
        const std::array ids{anyOf(tables.lstMissionEntity), anyOf(tables.lstPvpEntity),
                             anyOf(tables.lstRacingEntity),  anyOf(tables.lstAgentEntity),
                             anyOf(tables.lstTargetEntity),  anyOf(tables.lstGambleEntity),
                             anyOf(tables.lstTowerEntity)};
        const std::string id = chance_.Range(0, 2) == 0
                                   ? std::string(Campaign::NextLevel().id)
                                   : ids[static_cast<std::size_t>(chance_.Range(0, int(ids.size())))];
        diary_.Did("into " + id);
        player_.LoadMission(id);
    }
    void Strike() {
        static constexpr std::array keys{"Escape", "Return", "Left", "Right", "Up", "Down",
                                         "Space",  "R",      "T",    "B",     "1"};
        const char* key = keys[static_cast<std::size_t>(chance_.Range(0, static_cast<int>(keys.size())))];
        diary_.Did(key);
        player_.Press(key);
    }
    void Press() {
        const std::vector<Pressable> all = Pressables(player_.GetGame().root);
        for (const PanelName window : OpenWindows())
            seen[static_cast<std::size_t>(window)] = true;
        if (all.empty())
            return Wait();
        idle_ = 0;
        const Pressable& one = ChooseFrom(all);
        diary_.Did(one.name);
        times_ = chance_.Range(0, 9) == 0 ? 3 : 1;
        for (int times = times_; times > 0 && one.object; --times)
            player_.GetGame().root.Tap(*one.object);
        player_.RunFrames(chance_.Range(1, 30));
    }
    /// One at random, or the one that he has pressed least often.
    const Pressable& ChooseFrom(const std::vector<Pressable>& all) {
        const auto any = static_cast<std::size_t>(chance_.Range(0, static_cast<int>(all.size())));
        const auto times = [this](const Pressable& one) { return presses_[one.name]; };
        const Pressable& chosen =
            chance_.Range(0, 2) == 0 ? all[any] : *std::ranges::min_element(all, {}, times);
        ++presses_[chosen.name];
        return chosen;
    }
    void Wait() {
        player_.Run(1);
        if (MissionCtrl::IsSniping() || ++idle_ < Patience)
            return;
        diary_.Fault("nothing to press with " + Names(OpenWindows()));
        Restart();
        idle_ = 0;
    }
    void Fight() {
        player_.GetGame().input.MoveMouse({chance_.Range(-300.f, 300.f), chance_.Range(-90.f, 90.f)});
        player_.RunFrames(5);
        const int what = chance_.Range(0, 100);
        if (what < 30)
            player_.Press(what < 20 ? "MouseLeft" : "MouseRight");
        else if (what < 32)
            WinFight();
        else if (what < 34)
            LoseFight();
    }

    /// Some modes are lost by their clock alone.
    void LoseFight() {
        diary_.Did("a loss");
        player_.Lose(MissionFailType::TargetArrived);
        for (double waited = 0; waited < LongestFight && MissionCtrl::IsSniping(); ++waited)
            player_.Run(1);
    }
    void WinFight() {
        diary_.Did("a win");
        for (int steps = 0; steps < 40 && MissionCtrl::IsSniping(); ++steps)
            HurryFight(player_);
    }

    Random chance_;
    const bool isPoor_, hasBadHost_;
    Diary diary_;
    Ledger ledger_{diary_};
    ScriptedPlayer player_;
    std::map<std::string, int> presses_, onTheWay_;
    int idle_ = 0;    ///< seconds
    double away_ = 0; ///< seconds of this deed that do not count as played
    int times_ = 1;   ///< that he does it at once
};

const std::vector<Fool::Deed>& Fool::Deeds() {
    static const std::vector<Deed> deeds{{&Fool::Press, 870, 70, true}, {&Fool::Fight, 0, 830},
                                         {&Fool::Strike, 50, 10, true}, {&Fool::Disturb, 50, 50, true},
                                         {&Fool::Enter, 10, 0},         {&Fool::Minimise, 7, 7},
                                         {&Fool::Idle, 6, 6},           {&Fool::Jump, 4, 4},
                                         {&Fool::Restart, 3, 3}};
    return deeds;
}

int PlayAll(const Order& order, bool hasBadHost) {
    built = {Shared<bool>(PanelNameCount), PanelNameCount};
    seen = {Shared<bool>(PanelNameCount), PanelNameCount};
    const int failed = SideBySide(10, [&](int life) {
        Fool fool(life + 1, order.seed * 100 + static_cast<std::uint64_t>(life), hasBadHost);
        return fool.Play(order.isShort ? 0.1 : 2.4);
    });
    std::vector<PanelName> never;
    for (std::size_t i = 0; i < PanelNameCount; ++i)
        if (const auto panel = static_cast<PanelName>(i); built[i] && !seen[i] && !HasNoDoor(panel))
            never.push_back(panel);
    std::printf("never seen: %s\n", Names(never).c_str());
    return failed;
}

} // namespace

int PlayByChance(const Order& order) { return PlayAll(order, false); }

int PlayWithBadHosts(const Order& order) { return PlayAll(order, true); }
