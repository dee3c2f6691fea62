// Somebody who goes on firing when a window comes over the fight, for his finger is quicker than his eye, or
// he works his bolt and doesn't look. He answers nothing by it, at whatever pace, however often that window
// has come before, and wherever his mouse lay before the fight; once he goes there, it answers him.
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelNameCount.h"
#include "core/settings/TestNeed.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/pvp/PvpSoloCtrl.h"
#include "gameplay/pvp/PvpSoloVirtualPlayerCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "rules/side/GambleManager.h"
#include "support/ScriptedPlayer.h"

namespace {

using enum PanelName;

constexpr std::array Paces{1.0, 0.2, 0.8, 0.125, 1.2, 0.33, 1.5}; ///< seconds from press to press
constexpr double Warm = 0.7;                                      ///< seconds of fire before it comes
constexpr double Surprise = 0.5;                                  ///< seconds in which he wants a pause
constexpr double Down = 0.08;  ///< seconds that a finger stays on the button
constexpr double Notice = 0.5; ///< seconds after the last shot from which on the window answers

constexpr const char* LateSave = "passed up to 4-12, 900 diamonds, 20 energy, holds weapon 110";
constexpr const char* FewRifles = "passed up to 4-12, 9000 diamonds, holds weapon 101";

/// What comes over a fight, and asks something there. To add one, say what brings it, where it costs most to
/// press, and which of its buttons leads back into a fight.
struct Interruption {
    const char* name;
    const char* mission;
    void (*comes)(ScriptedPlayer& player);
    PanelName window;
    const char* dearest;
    const char* onward; ///< empty: on the way there he does what is asked
    const char* save = LateSave;
    int times = 3;      ///< that it comes, in one run of the program
    double steady = 30; ///< seconds of fire over it
};

void Pause(ScriptedPlayer& player) { player.Press("Escape"); }
void Win(ScriptedPlayer& player) { player.Win(); }
void WinRound(ScriptedPlayer& player) {
    MissionCtrl::Current()->SetCurMissionState(MissionState::Pass);
    player.Tap(DBSuccessWindow, "btn_next");
}
void Lose(ScriptedPlayer& player) { player.Lose(MissionFailType::MissionTimeout); }
void Wreck(ScriptedPlayer&) { MissionCtrl::Current()->SetCurMissionState(MissionState::Fail); }
void Fall(ScriptedPlayer& player) {
    player.Wait("his fall", [] { // nothing hurts him for a while after each
        MissionCtrl::Player()->OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
        return !MissionCtrl::Player()->IsAlive();
    });
}
void FallAfterALook(ScriptedPlayer& player) {
    player.Press("Tab");
    player.Run(0.3);
    player.Press("Tab");
    player.AwaitGone(PvpTabWindow);
    Fall(player);
}
void HitBomb(ScriptedPlayer&) {
    GambleSaveData run = GambleManager::Instance()->Run();
    run.NeedReplay = true;
    GambleManager::Instance()->Load(&run);
    MissionCtrl::Current()->SetCurMissionState(MissionState::Fail);
}
void PauseWithPrize(ScriptedPlayer& player) {
    GambleSaveData run = GambleManager::Instance()->Run();
    run.rewardCodeList = {"Item_Coin_500"};
    GambleManager::Instance()->Load(&run);
    Pause(player);
}

constexpr std::array Interruptions{
    Interruption{"he falls in a run", "Agent_01_01", &Fall, AgentFailedWindow, "btn_rediamond",
                 "btn_rediamond"},
    Interruption{.name = "he falls in a team match",
                 .mission = "Pvp_01_02",
                 .comes = &FallAfterALook,
                 .window = PvpTabWindow,
                 .dearest = "btn_re",
                 .onward = "btn_re",
                 .steady = 4}, // then he comes back for nothing
    Interruption{"a bomb at the booth", "Gamble_01_01", &HitBomb, GambleLoseWindow, "btn_continue",
                 "btn_continue"},
    Interruption{"a level is lost", "Main_02_02", &Lose, FailedWindow, "btn_restart", "btn_restart"},
    Interruption{"an odd job is lost", "Special_01_01", &Lose, FailedWindow, "btn_restart", "btn_restart"},
    Interruption{"a photo job is lost", "Photo_01_01",
                 [](ScriptedPlayer&) { EngineNotifications::RaisePhotoFail(PhotoFailType::MissionTimeout); },
                 FailedWindow, "btn_restart", "btn_restart"},
    Interruption{"a race is lost", "Racing_01_01", &Wreck, FailedWindow, "btn_restart", "btn_restart"},
    Interruption{"a round at the range is lost", "Target_01_01", &Wreck, DBFailedWindow, "btn_restart",
                 "btn_restart"},
    Interruption{"the rifle of a won round is offered", "Target_01_01", &WinRound, WeaponWindow, "btn_buy",
                 "", FewRifles, 1},
    Interruption{"a pause", "Main_02_02", &Pause, PauseWindow, "btn_restart", "btn_continue"},
    Interruption{"a pause of a run", "Agent_01_01", &Pause, AgentPauseWindow, "btn_quit", "btn_continue"},
    Interruption{"a pause of the endless race", "Racing_01_03", &Pause, RacingPauseWindow, "btn_quit",
                 "btn_continue"},
    Interruption{"a pause of the gamble", "Gamble_01_01", &PauseWithPrize, GambleQuitWindow, "btn_quit",
                 "btn_continue"},
    Interruption{.name = "a duel is won",
                 .mission = "Pvp_01_01",
                 .comes =
                     [](ScriptedPlayer&) {
                         PvpSoloCtrl::Instance->selfKillNum = 1;
                         PvpSoloCtrl::Instance->otherCtrl->OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body,
                                                                 HitType::Bullet);
                     },
                 .window = PvpAccomplishWindow,
                 .dearest = "btn_next",
                 .onward = "",
                 .times = 1},
    Interruption{"a victory", "Main_01_01", &Win, SuccessWindow, "btn_next", "btn_next", ""},
    Interruption{"cards", "Agent_01_02", &Win, ActivityRandomWindow, "list_ranAtt", "", LateSave,
                 2}, // then the launcher is lent anew
    Interruption{.name = "a launcher is lent",
                 .mission = "Agent_01_01",
                 .comes = &Win,
                 .window = ActivityWeaponWindow,
                 .dearest = "btn_ads",
                 .onward = "btn_ads",
                 .times = 1},
};

class Hasty : public Referable {
public:
    Hasty(const Interruption& what, double pace, std::uint64_t seed)
        : what_(what), pace_(pace),
          diary_(std::string(what.name) + ", a shot every " + std::to_string(pace).substr(0, 4) + " s"),
          player_({.save = what.save, .seed = seed}) {
        TestNeed::Instance()->noGuid = true;
        player_.GetGame().root.pressing.Add({this, [this](ui::Object&, glm::vec2 place) { Hear(place); }});
    }
    ~Hasty() override { Retire(); }

    int Play() {
        try {
            player_.StartMission(what_.mission);
            player_.RunFrames(2);
            hasTrigger_ = player_.GetGame().input.HoldsMouse();
            const glm::vec2 dearest = Foreseen();
            for (int time = 1; time <= what_.times && diary_.Faults() == 0; ++time) {
                diary_.Did("time " + std::to_string(time));
                Point(dearest); // as if he had pressed something there on his way here
                FireOn();
                LookUp();
                if (time < what_.times && diary_.Faults() == 0)
                    GoOn();
            }
            PressOn();
        } catch (const std::exception& fault) {
            diary_.Fault(fault.what());
        }
        diary_.ReadLog();
        return diary_.Faults();
    }

private:
    double Now() const { return player_.GetWorld().clock.realNow; }

    /// Where the price will lie.
    glm::vec2 Foreseen() {
        const std::string place = Foresee(diary_, [this] {
            player_.Run(Warm);
            what_.comes(player_);
            player_.AwaitWindow(what_.window);
            player_.Run(1);
            const glm::vec2 middle = player_.Child(what_.window, what_.dearest).InRoot().Middle();
            return std::to_string(middle.x) + ' ' + std::to_string(middle.y);
        });
        return {std::stof(place), std::stof(place.substr(place.find(' ')))};
    }

    void Hear(glm::vec2 place) {
        const std::string name = PressableAt(player_.GetGame().root, place);
        if (isFiring_ && pressed_.empty() && name.starts_with(NameOf(what_.window)))
            pressed_ = name;
    }

    void FireOn() {
        isFiring_ = true;
        Fire([end = Now() + Warm, this] { return Now() > end; });
        what_.comes(player_);
        Fire([this] { return player_.Sees(what_.window); });
        const Possessions before = OwnedNow();
        const double came = Now();
        Fire([&] { return !pressed_.empty() || Now() > came + what_.steady; });
        isFiring_ = false;
        if (pressed_.empty())
            return;
        const double after = Now() - came;
        player_.Run(1);
        diary_.Fault("after " + std::to_string(after).substr(0, 3) + " s he has pressed " + pressed_ + ": " +
                     Changes(before, OwnedNow()));
    }
    void Fire(const std::function<bool()>& isOver) {
        for (const double end = Now() + 90; !isOver();) {
            if (Now() > end)
                throw std::runtime_error("fires in vain until " + std::string(NameOf(what_.window)) +
                                         " comes");
            if (!player_.Sees(what_.window))
                seen_ = Now();
            Aim();
            lastShot_ = Now();
            const std::vector<const char*> keys = Keys();
            for (const char* key : keys)
                player_.GetGame().input.Press(key);
            player_.Run(Down);
            for (const char* key : keys)
                player_.GetGame().input.Release(key);
            player_.Run(lastShot_ + pace_ - Now());
        }
    }
    /// Trigger, wheel, and whoever is surprised by the end wants a pause.
    std::vector<const char*> Keys() const {
        std::vector<const char*> keys{"Space", "A", "Left"};
        if (hasTrigger_)
            keys.push_back("MouseLeft");
        if (what_.comes != &Pause && what_.comes != &PauseWithPrize && !MissionCtrl::IsSniping() &&
            Now() < seen_ + Surprise)
            keys.push_back("Escape");
        return keys;
    }
    /// Follows somebody to and fro.
    void Aim() {
        const glm::vec2 reach{90, 30}; // pixels; people walk more than they climb
        const auto at = [&](int shot) {
            return reach * glm::vec2(std::sin(2.1 * shot), std::sin(1.3 * shot));
        };
        const glm::vec2 way = at(shots_ + 1) - at(shots_);
        ++shots_;
        input::Input& input = player_.GetGame().input;
        input.MoveMouse(way);
        if (!input.HoldsMouse())
            input.MovePointer(input.Pointer() + way);
    }
    void Point(glm::vec2 place) {
        const ui::Root& root = player_.GetGame().root;
        const glm::vec2 pixel = root.ToScreen(place);
        player_.GetGame().input.MovePointer({pixel.x, static_cast<float>(root.Pixels().y) - pixel.y});
    }

    void LookUp() {
        player_.Run(lastShot_ + Notice + 0.05 - Now());
        if (!player_.CanTap(what_.window, what_.dearest))
            diary_.Fault("it does not answer him");
    }
    void GoOn() {
        if (*what_.onward)
            player_.Tap(what_.window, what_.onward);
        player_.AwaitFight();
    }

    /// At last he presses what leads on, and on and on.
    void PressOn() {
        const ui::Button* onward = player_.GetGame().root.UnderEnter();
        if (diary_.Faults() > 0 || !onward)
            return;
        const std::string bought = PressOnAt(player_, onward->InRoot().Middle(), std::max(pace_, 0.8));
        if (!bought.empty())
            diary_.Fault("he presses on until " + bought);
    }

    const Interruption& what_;
    const double pace_; ///< seconds from press to press
    Diary diary_;
    ScriptedPlayer player_;
    double lastShot_ = 0, seen_ = 0;
    int shots_ = 0;
    bool isFiring_ = false, hasTrigger_ = false; ///< at the wheel of a race the mouse has nothing to do
    std::string pressed_;                        ///< by a shot
};

} // namespace

int FireIntoWindows(const Order& order) {
    const std::vector<const Interruption*> chosen = Chosen(Interruptions, order);
    const int paces = order.isShort ? 1 : static_cast<int>(Paces.size());
    return SideBySide(static_cast<int>(chosen.size()) * paces, [&](int number) {
        const auto pace = static_cast<std::size_t>(number % paces);
        return Hasty(*chosen[static_cast<std::size_t>(number / paces)], Paces.at(pace), order.seed).Play();
    });
}
