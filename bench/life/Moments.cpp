// Somebody who does something in exactly the wrong frame: while scenes change, while a result is on its way,
// and while somebody falls.
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "data/saves/SaveManager.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSoloCtrl.h"
#include "gameplay/pvp/PvpSoloVirtualPlayerCtrl.h"
#include "gameplay/side/gamble/GambleBase.h"
#include "gameplay/side/gamble/GambleCtrl.h"
#include "gameplay/side/gamble/GambleSpawn.h"
#include "life/Diary.h"
#include "life/DiskCopy.h"
#include "life/Fingers.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "rules/agent/AgentMgr.h"
#include "rules/economy/ItemManager.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/side/GambleManager.h"
#include "support/ScriptedPlayer.h"

#include <numeric>
#include <random>
#include <thread>

namespace {

using namespace std::chrono_literals;

constexpr int FramesPerSecond = 30;

/// Something that takes a while, and during which he does one thing. To add one, say in which fight it
/// happens and how it begins.
struct Moment {
    // One row of the table below. The seconds also say how many frames are tried: 4 seconds at 30
    // frames make 120. Without counts, nothing is asked of the next program except that it starts
    // after a close.
    const char* name;
    const char* mission;
    void (*happens)();
    double seconds;             ///< until it is over
    bool (*counts)() = nullptr; ///< in the next program, whatever he does once it is decided
    double decided = 0;         ///< seconds until it is
};

// Strikes until he falls, but at most nine times, so that a player who cannot be hurt does not
// hold up the frame forever.
void HitPlayer() {
    for (int blow = 0; MissionCtrl::Player()->IsAlive() && blow < 9; ++blow)
        MissionCtrl::Player()->OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc);
}
/// A pause decides nothing.
template <MissionState end> void End() {
    if (MissionCtrl::IsSniping())
        MissionCtrl::Current()->SetCurMissionState(end);
}
template <ItemType item> bool Has() { return ItemManager::Instance()->GetItem(item) > 0; }
constexpr double SwungUp = 1; ///< seconds until the first board can be shot

void ShootBoard() {
    // By the time this runs, the deed may have ended the scene, so the gamble is looked up then
    // and not when the delay is set.
    World::Current().delays.AfterSeconds(SwungUp, [] {
        if (const Ref<GambleCtrl>& gamble = GambleCtrl::Instance)
            gamble->GambleMarkTransformList.front()->curbase->OnHit(0, {}, nullptr, 0, {}, HitPos::Body,
                                                                    HitType::Bullet);
    });
}
// Puts the run into the given round with one reward already won, and saves it before the shot, so
// that a program closed in between finds that round on the disk.
void ShootBoardOfRound(int round, const char* won) {
    GambleSaveData run = GambleManager::Instance()->Run();
    run.curGambleLevel = round;
    run.rewardCodeList = {won};
    GambleManager::Instance()->Load(&run);
    SaveManager::Instance()->Save(*GambleManager::Instance()); // as after each round
    ShootBoard();
}
bool HasWonPoints() { return PvpMgr::GetScore(PvpMode::Solo) + PvpMgr::GetScore(PvpMode::Multi) > 0; }

const std::vector<Moment> Moments{
    {"into a level", "Main_01_02", &LoadingSceneManager::LoadScene, 4},
    {"back to the menus", "Main_01_02", [] { LoadingSceneManager::LoadUI(PanelName::HomePanel); }, 4},
    {"to the next station", "Agent_01_01", &LoadingSceneManager::LoadScene, 4},
    {"a level is won", "Main_01_02", &EngineNotifications::RaiseMissionPass, 4, &Has<ItemType::Coin>},
    {"a level is lost", "Main_01_02",
     [] { EngineNotifications::RaiseMissionFail(MissionFailType::MissionTimeout); }, 4},
    {"he falls in a run", "Agent_01_01", &HitPlayer, 3},
    {"the last station of a run is won", "Agent_01_01",
     [] {
         // The distance from the start of the list is the index of the current level. Everything
         // behind it is cut off, so that passing this level completes the turn.
         AgentTurn& turn = AgentMgr::Instance()->CurAgentMission->turnList.front();
         turn.levelList.resize(static_cast<std::size_t>(turn.GetCurLevel() - turn.levelList.data()) + 1);
         EngineNotifications::RaiseMissionPass();
     },
     10, [] { return AgentMgr::CheckRegionPass(1) && Has<ItemType::Token>(); }},
    {"he falls in a team match", "Pvp_01_02", &HitPlayer, 10},
    {"a duel is won", "Pvp_01_01",
     [] {
         // One kill is put down beforehand, so that the next decides the duel.
         PvpSoloCtrl::Instance->selfKillNum = 1;
         PvpSoloCtrl::Instance->otherCtrl->OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Bullet);
     },
     7, &HasWonPoints},
    {"a duel is lost", "Pvp_01_01",
     [] {
         PvpSoloCtrl::Instance->otherKillNum = 1;
         HitPlayer();
     },
     7, &Has<ItemType::Token>},
    {"a team match is won", "Pvp_01_02", [] { PvpMultiCtrl::Instance->PvpEndTest(true); }, 4, &HasWonPoints},
    {"a race is won", "Racing_01_01", &End<MissionState::Pass>, 6, &Has<ItemType::Coin>},
    {"the endless race is over", "Racing_01_03", &End<MissionState::Fail>, 6, &Has<ItemType::Token>},
    {"a race is lost", "Racing_01_01", &End<MissionState::Fail>, 6},
    {"a round at the range is won", "Target_01_01", &End<MissionState::Pass>, 6, &Has<ItemType::Coin>},
    {"a round at the range is lost", "Target_01_01", &End<MissionState::Fail>, 6},
    {"a photo job is done", "Photo_01_01", &EngineNotifications::RaisePhotoPass, 4, &Has<ItemType::Coin>},
    {"a board of the gamble is shot", "Gamble_01_01", [] { ShootBoardOfRound(10, "Item_Coin_500"); }, 5},
    {"the gamble is won", "Gamble_01_01", [] { ShootBoardOfRound(100, "Item_Coin_500"); }, 8,
     [] { return Has<ItemType::Coin>() && !GambleManager::Instance()->Run().InGame; }, SwungUp + 0.1},
    {"the thieves are gone", "Tower_01_01", &End<MissionState::Pass>, 5, &Has<ItemType::Candy>},
};

constexpr std::array Keys{"MouseLeft", "MouseRight", "R", "Q", "T", "Tab", "C", "B", "1", "Escape", "Return"};
constexpr int Buttons = 6; ///< of those that he can reach, the lowest first
// Deeds are numbered through: 0 to 10 are the keys, 11 to 16 the buttons, 17 is Close, 18 is
// Minimise, which makes 19 things to do. Comparisons with Close rely on this order.
constexpr int Close = static_cast<int>(Keys.size()) + Buttons, Minimise = Close + 1, ThingsToDo = Close + 2;

// Tries the deeds of one moment, or one share of them, with a single player. Each trial puts the
// disk and the date back, starts the mission, lets the moment happen and does one deed in one
// frame. Then the game has to come to rest, and a result that was decided has to be there after a
// restart. Only the diary and the numbers of buttons are kept from trial to trial.
class Untimely {
public:
    Untimely(const Moment& moment, const Order& order)
        : moment_(moment), order_(order), diary_(moment.name),
          player_({.save = "passed up to 4-15, 0 of Token",
                   .seed = order_.seed,
                   .framesPerSecond = FramesPerSecond}) {
        player_.Restart({}, [this] { disk_.emplace(); });
    }

    /// Every deed in every frame, in a mixed order, so that the first few of them are a fair sample. Of the
    /// frames he takes one in so many.
    int Play(int first, int step) {
        // One number stands for both frame and deed: 4 seconds give 120 * 19 = 2280 trials, and
        // trial 1000 is frame 52 with deed 12, the second button.
        const int frames = static_cast<int>(moment_.seconds * FramesPerSecond);
        std::vector<int> trials(static_cast<std::size_t>(frames * ThingsToDo));
        std::iota(trials.begin(), trials.end(), 0);
        // The order depends on the seed alone, so a short run can be repeated, and its 20 trials
        // are the first ones of the long form.
        std::ranges::shuffle(trials, std::mt19937_64(order_.seed));
        if (order_.isShort)
            trials.resize(20);
        for (const int trial : trials) {
            const int frame = trial / ThingsToDo, deed = trial % ThingsToDo;
            // With 8 shares, share 3 takes frames 3, 11, 19 and so on. A frame is never split
            // between processes, so what one trial learns about its buttons serves all others in
            // that frame.
            if (frame % step != first || IsButtonMissing(frame, deed))
                continue;
            try {
                Try(frame, deed);
            } catch (const std::exception& fault) {
                // A trial that throws does not end the run, since the next one begins from the
                // restored disk anyway.
                diary_.Fault(fault.what());
            }
            diary_.ReadLog();
        }
        std::printf("%s: %d faults\n", moment_.name, diary_.Faults());
        return diary_.Faults();
    }

private:
    void Try(int frame, int deed) {
        // Each trial moves the clock on; without this, later ones would begin at another date than
        // the first.
        player_.GetWorld().clock.date = begin_;
        player_.Restart({}, [this] { disk_->Restore(); });
        player_.StartMission(moment_.mission);
        player_.RunFrames(2);
        // In frame 0, keys and buttons come before the moment, while Close and Minimise follow it
        // at once, with no frame between.
        if (frame == 0 && deed < Close) { // just before
            if (!Do(frame, deed))
                return;
            // The deed just done may have paused or left the fight, and then no result can be
            // expected.
            if (moment_.counts && !MissionCtrl::IsSniping()) // nothing is decided in a pause
                return;
            moment_.happens();
        } else {
            moment_.happens();
            player_.RunFrames(frame);
            if (!Do(frame, deed))
                return;
        }
        diary_.Did(" in frame " + std::to_string(frame));
        // After a close no game is left that could come to rest.
        if (deed != Close && !ComesToRest())
            diary_.Fault("nothing goes on");
        if (!moment_.counts && deed != Close)
            return;
        // This time the disk is not restored: the new program has to live with what the trial left
        // there, and counts is asked in it.
        player_.Restart();
        player_.Run(0.5);
        // For a moment decided after 1.1 seconds, deeds from frame 33 on must leave the result
        // standing; before that, they may prevent it.
        if (moment_.counts && frame >= moment_.decided * FramesPerSecond && !moment_.counts())
            diary_.Fault("it does not count");
    }

    /// As an earlier try has found out.
    bool IsButtonMissing(int frame, int deed) const {
        // If frame 40 is known to have 2 buttons, deeds 13 to 16 are skipped there. For keys the
        // difference is negative, which is why the signed ssize is used.
        const auto known = buttons_.find(frame);
        return known != buttons_.end() && deed < Close && deed - std::ssize(Keys) >= known->second;
    }
    /// False when there are not so many buttons.
    bool Do(int frame, int deed) {
        if (deed < static_cast<int>(Keys.size())) {
            diary_.Did(Keys[static_cast<std::size_t>(deed)]);
            player_.Press(Keys[static_cast<std::size_t>(deed)]);
        } else if (deed == Close) {
            diary_.Did("close");
            player_.GetGame().Close();
        } else if (deed == Minimise) {
            diary_.Did("minimise");
            player_.Minimise(1s);
        } else {
            const auto found = Pressables(player_.GetGame().root);
            // Noted even when the wanted button is missing, so that IsButtonMissing can spare the
            // later trials of this frame a whole restart.
            buttons_[frame] = std::ssize(found);
            if (deed - std::ssize(Keys) >= std::ssize(found))
                return false;
            const Pressable& button = found[static_cast<std::size_t>(deed - std::ssize(Keys))];
            diary_.Did(button.name);
            player_.TapAt(*button.object);
        }
        return true;
    }

    /// Back in the menus, or in a fight that runs. On the way there he presses whatever he finds, and first
    /// what he has pressed least.
    bool ComesToRest() {
        // Counted by name and not by object, as a window that opens again may bring new objects.
        std::map<std::string, int> presses;
        for (int second = 0; second < 60; ++second) {
            player_.Run(1);
            // Until the moment has had its time, a quiet screen proves nothing: the result may
            // still be on its way.
            const bool isOver = second > moment_.seconds && !LoadingSceneManager::IsLoading();
            const auto found = Pressables(player_.GetGame().root);
            if (isOver &&
                (MissionCtrl::Current() ? MissionCtrl::IsSniping() && player_.GetWorld().clock.scale > 0
                                        : !found.empty()))
                return true;
            // Escape only gets every other second, so that a question which it does not answer
            // also has its buttons pressed.
            if (second % 2 == 0 && FairyUIManager::Instance()->AwaitsAnswer())
                player_.Press("Escape");
            else if (!found.empty()) {
                // A name not met before counts as 0, so new buttons come first; among equals it is
                // the first one found.
                const Pressable& next = *std::ranges::min_element(
                    found, {}, [&](const Pressable& button) { return presses[button.name]; });
                ++presses[next.name];
                player_.TapAt(*next.object);
            }
        }
        return false;
    }

    // Both are only referred to, and must outlive the trials.
    const Moment& moment_;
    const Order& order_;
    Diary diary_;
    ScriptedPlayer player_;
    // Read from player_, so it has to stay declared below it.
    const Date begin_ = player_.GetWorld().clock.date;
    // Empty until the constructor's Restart fills it; every trial relies on it.
    std::optional<DiskCopy> disk_;          ///< before each trial
    std::map<int, std::ptrdiff_t> buttons_; ///< within his reach in that frame
};

} // namespace

int ActInTheWrongFrame(const Order& order) {
    const std::vector<const Moment*> chosen = Chosen(Moments, order);
    // A moment takes thousands of tries: in the long form all processors share each of them.
    const int shares = order.isShort ? 1 : std::max(1, static_cast<int>(std::thread::hardware_concurrency()));
    // With 8 shares, number 19 is share 3 of the third moment. The sum counts shares that met a
    // fault, so one moment can add up to 8.
    return SideBySide(static_cast<int>(chosen.size()) * shares, [&](int number) {
        return Untimely(*chosen[static_cast<std::size_t>(number / shares)], order)
            .Play(number % shares, shares);
    });
}
