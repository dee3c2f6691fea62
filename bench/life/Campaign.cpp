#include "rules/progress/Campaign.h"
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/PanelTable.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/MissionCtrl.h"
#include "life/Diary.h"
#include "life/Fingers.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/ScriptedPlayer.h"

#include <set>

namespace {

using enum PanelName;

constexpr int LastChapter = 10, EnoughTries = 300;
constexpr double Night = 9 * 3600;

/// Plays the story through the real windows, buys what its levels ask for, and looks behind every door once.
class Reader {
public:
    explicit Reader(const Order& order)
        : diary_("campaign"),
          player_(
              {.save = order.chapter > 1 ? "passed up to " + std::to_string(order.chapter - 1) + "-30" : "",
               .seed = order.seed,
               .framesPerSecond = 30}),
          lastChapter_(order.isShort ? order.chapter : LastChapter), pictures_(order.pictures) {}

    int Play() {
        while (
            !MissionsManager::Instance()->CheckMissionPass(lastChapter_, MissionsManager::LevelsOfChapter) &&
            tries_ < EnoughTries) {
            try {
                Act();
            } catch (const std::exception& fault) {
                diary_.Fault(fault.what());
            }
            diary_.ReadLog();
            NoteProgress();
        }
        if (tries_ >= EnoughTries)
            diary_.Fault("stuck at " + next_ + " with " + Names(OpenWindows()) + ", time x " +
                         std::to_string(player_.GetWorld().clock.scale));
        std::printf("campaign: at %s after %d days; won", next_.c_str(), days_);
        for (const auto& [mode, times] : won_)
            std::printf(" %s %d", mode.c_str(), times);
        std::puts("");
        return diary_.Faults();
    }

private:
    void NoteProgress() {
        const std::string next = Campaign::NextLevel().id;
        ++tries_;
        if (next.ends_with("_01") && next != next_)
            doors_.clear(); // behind some there is more now
        if (next != std::exchange(next_, next)) {
            tries_ = 0;
            isWeak_ = false;
        }
    }

    void Act() {
        if (LoadingSceneManager::IsLoading())
            return player_.Run(0.5);
        if (player_.Sees(GameTipWindow))
            return Leave(GameTipWindow);
        if (MissionCtrl::IsSniping()) {
            if (MissionCtrl::Current() != std::exchange(fight_, MissionCtrl::Current()))
                NoteWin(MissionCtrl::Current()->GetMissionID());
            if (tries_ % 50 == 49) // the gamble ends when he has enough
                return player_.Press("Escape");
            player_.Win(); // a race hears of it at its gate only
            return player_.Run(1);
        }
        if (ui::Object* pointed = GuidManager::Instance()->Target(); pointed)
            return Press(*pointed, "the hand's " + pointed->name);
        const PanelName window = Topmost();
        const auto habit = habits_.find(window);
        if (habit == habits_.end() || !(this->*habit->second)())
            Leave(window);
    }

    void NoteWin(const std::string& id) {
        Did("a win of " + id);
        ++won_[id.substr(0, id.find('_'))];
        tries_ = 0;
    }

    /// Of the windows in which something can be pressed.
    PanelName Topmost() const {
        const auto height = [](const Pressable& one) {
            const auto layer = PanelTable::LayerOf(one.window);
            return one.window == ZhuangtaiWindow || !layer ? 0 : PanelTable::PlaceOf(*layer).sortOrder;
        };
        const std::vector<Pressable> all = Pressables(player_.GetGame().root);
        return all.empty() ? CommonBgPanel : std::ranges::max_element(all, {}, height)->window;
    }

    // --- What he does anywhere: the main button once, and then the way back

    void Did(const std::string& what) {
        diary_.Did(what);
        if (pictures_.empty())
            return;
        const std::string name = std::to_string(++pictured_) + " " + next_ + " " + what;
        player_.SavePicture(pictures_ + "/" + name + ".png", {800, 450});
    }

    void Leave(PanelName window) {
        const bool isNew = visits_[window]++ % 2 == 0;
        Did((isNew ? "Enter in " : "Escape in ") + std::string(NameOf(window)));
        player_.Press(isNew ? "Return" : "Escape");
        player_.Run(0.6);
    }
    void Press(ui::Object& object, const std::string& name) {
        Did(name);
        player_.TapAt(object);
        player_.Run(0.4);
    }
    bool Press(PanelName window, std::string_view path) {
        if (!player_.CanTap(window, path))
            return false;
        Press(player_.Child(window, path), std::string(NameOf(window)) + "." + std::string(path));
        return true;
    }

    // --- Windows that he knows

    bool Begin() { return Press(StartPanel, "btn_start"); }
    bool GoOn() { return Press(SuccessWindow, "btn_next"); }
    bool TryAgain() { return Press(FailedWindow, "btn_restart"); }
    bool TakeReward() { return Press(GetRewardWindow, "btn_close"); }

    /// A door that was not there before is opened, and whatever lies behind it left again.
    bool OpenNewDoor(PanelName window) {
        for (const Pressable& one : Pressables(player_.GetGame().root))
            if (one.window == window && one.name.find("btn_back") == one.name.npos &&
                doors_.insert(one.name).second) {
                tries_ = 0;
                Press(*one.object, one.name);
                return true;
            }
        return false;
    }
    bool LeaveHome() { return OpenNewDoor(HomePanel) || Press(HomePanel, "btn_campaign"); }

    bool ChooseLevel() {
        if (OpenNewDoor(NewChoosePanel))
            return true;
        if (const MissionEntity* chosen = Windows().curmissionEntity;
            !chosen || chosen->id != Campaign::NextLevel().id)
            return Press(NewChoosePanel, "btn_back");
        return Press(NewChoosePanel, "card.btn_start");
    }
    static FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

    // --- What a level asks for

    bool HearOfWeapon() { return Press(LevelTipPanel, isWeak_ ? "btn_start" : "btn_improve"); }
    bool HearOfGear() { return Press(LevelEquipTipWindow, isWeak_ ? "btn_start" : "btn_improve"); }
    bool HearOfClass() { return Press(WeaponTipPanel, isWeak_ ? "btn_strat" : "btn_arsenal"); }

    bool Upgrade() {
        for (const char* button : {"btn_free", "btn_quickUpgrade", "btn_upgrade_coin", "btn_upgrade_diam"}) {
            const int coins = player_.Count(ItemType::Coin), diamonds = player_.Count(ItemType::Diamond);
            if (Press(ShengjiPanel, button) &&
                (coins != player_.Count(ItemType::Coin) || diamonds != player_.Count(ItemType::Diamond)))
                return true;
        }
        isWeak_ = true;
        return Press(ShengjiPanel, "btn_return");
    }
    /// The best that he can pay for.
    bool BuyWeapon() {

        const auto weapons = ::WuqikuPanel::WeaponsOf(Windows().uIweaponType);

        for (int i = static_cast<int>(weapons.size()); i-- > 0;) {
            const WeaponData& weapon = *weapons[static_cast<std::size_t>(i)];
            const int price = LibraryPrice(weapon).coin;
            if (weapon.IsUnlock() || price <= 0 || price > player_.Count(ItemType::Coin))
                continue;
            if (Press(PanelName::WuqikuPanel, "list_weapon[" + std::to_string(i) + "]") &&
                Press(PanelName::WuqikuPanel, "btn_coinCost"))
                return true;
        }
        isWeak_ = true;
        return Press(PanelName::WuqikuPanel, "btn_return");
    }
    /// Each mode behind this window once in a chapter.
    bool PlayModes(PanelName window, std::initializer_list<const char*> modes, const char* start) {
        for (const char* mode : modes)
            if (doors_.insert(std::string(NameOf(window)) + "." + mode).second)
                return Press(window, mode) && Press(window, start);
        return Press(window, "btn_return");
    }
    bool PlayEvents() {
        return PlayModes(ActivityPanel, {"list_mode[0]", "list_mode[1]", "list_mode[2]", "list_mode[3]"},
                         "btn_play");
    }
    bool PlayDuels() { return PlayModes(PVPPanel, {"btn_danren", "btn_duoren"}, "btn_start"); }
    bool LeaveRun() { return Press(AgentSuccessWindow, "btn_quit"); }
    bool AwaitMatch() { return player_.Run(2), true; }
    bool TakeCard() {
        return Press(ActivityRandomWindow, "btn_close") || Press(ActivityRandomWindow, "list_ranAtt[0]");
    }
    bool TakeAttribute() {
        return Press(RandomAttWindow, "btn_start") || Press(RandomAttWindow, "list_ranAtt[0]");
    }
    /// One piece of clothing after the other.
    bool ChooseGear() {
        static constexpr std::array slots{"btn_head", "btn_body", "btn_hand", "btn_leg"};
        if (slot_ < slots.size())
            return Press(PanelName::EquipmentPanel, slots[slot_++]);
        slot_ = 0;
        isWeak_ = true;
        return Press(PanelName::EquipmentPanel, "btn_return");
    }
    bool UpgradeGear() {
        const int tokens = player_.Count(ItemType::Token);
        if (Press(EquipmentUpgradeWinow, "btn_upgrade") && tokens != player_.Count(ItemType::Token))
            return true;
        return Press(EquipmentUpgradeWinow, "btn_close");
    }
    bool Quit() {
        for (const PanelName pause : {GambleQuitConfirmWindow, GambleQuitWindow, PauseWindow})
            if (player_.Sees(pause))
                return Press(pause, "btn_quit") || Press(pause, "btn_ok");
        return false;
    }
    bool SleepForEnergy() {
        if (!player_.CanTap(PowerWindow, "btn_close"))
            player_.Press("Escape");
        else
            Press(PowerWindow, "btn_close");
        diary_.Did("a night");
        player_.Skip(std::chrono::seconds(static_cast<int>(Night)));
        player_.Run(1);
        ++days_;
        return true;
    }

    Diary diary_;
    ScriptedPlayer player_;
    const int lastChapter_;
    const std::string pictures_;
    int pictured_ = 1000; ///< so that they stand in their order
    std::string next_;
    Ref<MissionCtrl> fight_;         ///< the last one that he has won
    std::map<std::string, int> won_; ///< by the first word of a mission
    std::set<std::string> doors_;
    std::map<PanelName, int> visits_;
    std::size_t slot_ = 0; ///< of the clothes, to be looked at next
    int tries_ = 0;        ///< deeds since the last new level
    int days_ = 0;
    bool isWeak_ = false; ///< nothing can be bought that would help with this level

    const std::map<PanelName, bool (Reader::*)()> habits_{
        {StartPanel, &Reader::Begin},
        {SuccessWindow, &Reader::GoOn},
        {FailedWindow, &Reader::TryAgain},
        {GetRewardWindow, &Reader::TakeReward},
        {HomePanel, &Reader::LeaveHome},
        {NewChoosePanel, &Reader::ChooseLevel},
        {LevelTipPanel, &Reader::HearOfWeapon},
        {LevelEquipTipWindow, &Reader::HearOfGear},
        {WeaponTipPanel, &Reader::HearOfClass},
        {ShengjiPanel, &Reader::Upgrade},
        {PanelName::WuqikuPanel, &Reader::BuyWeapon},
        {PowerWindow, &Reader::SleepForEnergy},
        {PanelName::EquipmentPanel, &Reader::ChooseGear},
        {EquipmentUpgradeWinow, &Reader::UpgradeGear},
        {GambleQuitWindow, &Reader::Quit},
        {GambleQuitConfirmWindow, &Reader::Quit},
        {PauseWindow, &Reader::Quit},
        {ActivityRandomWindow, &Reader::TakeCard},
        {ActivityPanel, &Reader::PlayEvents},
        {PVPPanel, &Reader::PlayDuels},
        {PvpMatchingWindow, &Reader::AwaitMatch},
        {AgentSuccessWindow, &Reader::LeaveRun},
        {RandomAttWindow, &Reader::TakeAttribute},
    };
};

} // namespace

int PlayCampaign(const Order& order) {
    return SideBySide(1, [&](int) { return Reader(order).Play(); });
}
