// A new player from the title to the map behind the first chapter, by the real windows and with real shots.
// Fails where he gets no further, and on an error in the log.
//     build/release/bench/chapter_bench ["passed up to 1-14, holds weapon 101"]
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/settings/ConstsHelper.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/HostService.h"
#include "levels/judge/Trial.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"

#include <cstdio>

namespace levels {
namespace {

using enum PanelName;

struct Habit {
    PanelName window;
    const char* button;
    int times = 100; ///< between two fights
};

/// He presses the first of these that he can. Warned of his rifle, he buys a few parts, then starts anyway.
constexpr Habit Habits[]{
    {GameTipWindow, "card.btn_ok"},     {GameTipPlusWindow, "card.btn_ok"},
    {GetRewardWindow, "btn_close"},     {PartAdsWindow, "btn_close"},
    {PartUpWindow, "btn_quit"},         {NewWeaponShow, "btn_close"},
    {WeaponWindow, "btn_close"},        {WeaponFreeWindow, "btn_quit"},
    {ActivityWeaponWindow, "btn_ads"},  {EvaluationWindow, "btn_no"},
    {PowerWindow, "lab_ads.btn_buy"},   {BuyTipPanel, "btn_no"},
    {LevelTipPanel, "btn_improve", 5},  {LevelTipPanel, "btn_start"},
    {LevelEquipTipWindow, "btn_start"}, {NewSpinPanel, "btn_lowspin", 1},
    {NewSpinPanel, "btn_return"},       {ChapterOverPanel, "btn_next"},
    {SuccessWindow, "btn_next"},        {FailedWindow, "btn_restart"},
    {MissionBiefingPanel, "btn_start"}, {WuqikuPanel, "btn_coinCost", 1},
    {WuqikuPanel, "btn_return"},        {ShengjiPanel, "btn_upgrade_coin", 1},
    {ShengjiPanel, "btn_return"},       {NewChoosePanel, "card.btn_start"},
    {HomePanel, "btn_campaign"},        {StartPanel, "btn_start"},
};

/// The cutscene and the two posters.
constexpr PanelName Finale[]{CGMaskPanel, ChapterOverPanel, ChapterStartPanel};

std::string OpenWindows() {
    std::vector<std::string> names;
    for (int number = 0; number <= static_cast<int>(WeaponFreeWindow); ++number)
        if (const auto window = static_cast<PanelName>(number); ScriptedPlayer::Sees(window))
            names.emplace_back(NameOf(window));
    return Join(names, ", ");
}

bool IsAtTheEnd() {
    return MissionsManager::Instance()->CheckMissionPass(1, ConstsHelper::MaxLevelCount) &&
           ScriptedPlayer::Sees(NewChoosePanel) && !LoadingSceneManager::IsLoading();
}

class Walk {
public:
    /// The judge's player aims by the level that `case_` holds at the time.
    explicit Walk(const std::string& save) : player_(Study("Main_01_01"), false) {
        player_.Begin({.save = save, .framesPerSecond = 30});
    }

    void ToTheEnd() {
        for (PassWindows(); !IsAtTheEnd(); PassWindows())
            Fight();
        player_.Run(3);
        CheckLog();
        for (const PanelName window : Finale)
            if (!seen_.contains(window))
                throw std::runtime_error("he has never seen " + std::string(NameOf(window)));
    }

private:
    const Case& Study(const std::string& mission) {
        const std::string file = "levels/01/" + mission + ".level";
        level_.emplace(stock_.Read(file, stock_.content.Read(file)));
        losses_ = 0;
        return case_.emplace(*level_, stock_.SiteOf(*level_->place), stock_.vocabulary,
                             TemplateOf(*level_, stock_), mission);
    }

    void CheckLog() const {
        if (const std::vector<std::string> errors = log_.Errors(); !errors.empty())
            throw std::runtime_error("errors in the log:\n" + Join(errors, "\n"));
    }

    /// Until the next fight.
    void PassWindows() {
        constexpr int mostLooks = 400;
        constexpr double secondsOfLook = 0.6;
        done_.clear();
        for (int looks = 0; !IsAtTheEnd(); ++looks) {
            if (MissionCtrl::IsSniping() && !player_.Sees(GameTipWindow))
                return;
            if (looks == mostLooks)
                throw std::runtime_error("he gets no further than " + OpenWindows());
            for (const PanelName window : Finale)
                if (player_.Sees(window))
                    seen_.insert(window);
            Act();
            for (const double end = player_.Now() + secondsOfLook; player_.Now() < end;) {
                player_.RunFrames();
                if (MissionCtrl::IsSniping())
                    break;
            }
        }
    }

    void Act() {
        if (HostService::Current()->films.IsRunning())
            return player_.WatchFilm();
        if (player_.Sees(GuidPanel) && !player_.Sees(GameTipWindow))
            return Key("Return");
        if (player_.Sees(MoneyWindow) || player_.Sees(DiamondWindow))
            return Key("Escape");
        for (const Habit& habit : Habits)
            if (player_.CanTap(habit.window, habit.button) && done_[&habit]++ < habit.times) {
                if (habit.window == LevelTipPanel) // each visit to the parts buys one
                    std::erase_if(done_, [](const auto& one) { return one.first->window == ShengjiPanel; });
                std::printf("    %s %s\n", std::string(NameOf(habit.window)).c_str(), habit.button);
                player_.Tap(habit.window, habit.button);
                return;
            }
        if (player_.Sees(GamePassPanel) && !LoadingSceneManager::IsLoading())
            Key("Escape");
    }

    void Key(const char* key) {
        std::printf("    %s at %s\n", key, OpenWindows().c_str());
        player_.Press(key);
    }

    /// After each loss he tries the next order of the targets, and begins a little later.
    void Fight() {
        constexpr int mostLosses = 8, mostRounds = 3;
        constexpr double secondsLater = 3;
        const std::string mission = GameController::Instance()->CurMissionEntity()->id;
        if (mission != case_->mission)
            Study(mission);
        std::vector<const Person*> targets = level_->Targets();
        for (int i = 0; i < losses_; ++i)
            std::ranges::next_permutation(targets);
        const double began = player_.Now();
        std::vector<Shot> order;
        for (const Person* target : targets)
            order.push_back({target, began + losses_ * secondsLater});

        for (int round = 0; round < mostRounds && !player_.IsOver(); ++round) // a weak rifle only wounds
            player_.Follow(order);
        const std::optional<MissionFailType> loss = player_.AwaitLoss(2 * case_->Seconds());
        if (!player_.IsOver())
            throw std::runtime_error(mission + " does not end");
        std::printf("%s %s after %.0f s; %d energy, %d coins\n", mission.c_str(), loss ? "lost" : "won",
                    player_.Now() - began, player_.Count(ItemType::Power), player_.Count(ItemType::Coin));
        CheckLog();
        if (loss && ++losses_ == mostLosses)
            throw std::runtime_error("he cannot win " + mission);
    }

    const LogWatch log_;
    Faults faults_;
    Stock stock_{CONTENT, faults_};
    std::optional<Level> level_;
    std::optional<Case> case_;
    int losses_ = 0;                   ///< in this level
    std::map<const Habit*, int> done_; ///< since the last fight
    std::set<PanelName> seen_;         ///< of the finale
    Trial player_;
};

} // namespace
} // namespace levels

int main(int count, char** words) try {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    levels::Walk(count > 1 ? words[1] : "").ToTheEnd();
    std::puts("The chapter is passed.");
} catch (const std::exception& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 1;
}
