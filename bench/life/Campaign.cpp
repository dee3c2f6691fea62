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

constexpr int LastChapter = 10, EnoughTries = 600;
constexpr double Night = 9 * 3600;

/// Plays the story through the real windows, buys what its levels ask for, and looks behind every door once.
class Reader {
public:
    explicit Reader(const Order& order)
        : diary_("campaign"), player_({.seed = order.seed, .framesPerSecond = 30}),
          lastChapter_(order.isShort ? 1 : LastChapter) {}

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
            diary_.Fault("stuck at " + next_ + " with " + Names(OpenWindows()));
        std::printf("campaign: at %s after %d days; won", next_.c_str(), days_);
        for (const auto& [mode, times] : won_)
            std::printf(" %s %d", mode.c_str(), times);
        std::printf("; doors:");
        for (const std::string& door : doors_)
            std::printf(" %s", door.c_str());
        std::puts("");
        return diary_.Faults();
    }

private:
    void NoteProgress() {
        const std::string next = Campaign::NextLevel().id;
        ++tries_;
        if (next != std::exchange(next_, next)) {
            tries_ = 0;
            isWeak_ = false;
        }
    }

    void Act() {
        if (LoadingSceneManager::IsLoading())
            return player_.Run(0.5);
        if (MissionCtrl::IsSniping()) {
            const std::string id = MissionCtrl::Current()->GetMissionID();
            diary_.Did("a win of " + id);
            ++won_[id.substr(0, id.find('_'))];
            player_.Win();
            return player_.Run(1);
        }
        if (ui::Object* pointed = GuidManager::Instance()->Target(); pointed && !player_.Sees(GameTipWindow))
            return Press(*pointed, "the hand's " + pointed->name);
        const PanelName window = Topmost();
        const auto habit = habits_.find(window);
        if (habit == habits_.end() || !(this->*habit->second)())
            Leave(window);
    }

    PanelName Topmost() const {
        std::vector<PanelName> open = OpenWindows();
        const auto height = [](PanelName window) {
            const auto layer = PanelTable::LayerOf(window);
            return window == ZhuangtaiWindow || window == CommonBgPanel || !layer
                       ? 0
                       : PanelTable::PlaceOf(*layer).sortOrder;
        };
        return open.empty() ? StartPanel : *std::ranges::max_element(open, {}, height);
    }

    // --- What he does anywhere: the main button once, and then the way back

    void Leave(PanelName window) {
        const bool isNew = visits_[window]++ % 2 == 0;
        diary_.Did((isNew ? "Enter in " : "Escape in ") + std::string(NameOf(window)));
        player_.Press(isNew ? "Return" : "Escape");
        player_.Run(0.6);
    }
    void Press(ui::Object& object, const std::string& name) {
        diary_.Did(name);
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
                Press(*one.object, one.name);
                return true;
            }
        return false;
    }
    bool LeaveHome() { return OpenNewDoor(HomePanel) || Press(HomePanel, "btn_campaign"); }

    bool ChooseLevel() {
        if (OpenNewDoor(NewChoosePanel))
            return true;
        if (Campaign::NextLevel().id != Windows().curmissionEntity->id)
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
    std::string next_;
    std::map<std::string, int> won_; ///< by the first word of a mission
    std::set<std::string> doors_;
    std::map<PanelName, int> visits_;
    int tries_ = 0; ///< deeds since the last new level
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
    };
};

} // namespace

int PlayCampaign(const Order& order) {
    return SideBySide(1, [&](int) { return Reader(order).Play(); });
}
