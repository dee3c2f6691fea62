/*
 * Plays the game through its windows, one deed at a time, until an aim is reached. WinStory and
 * Win give PlayUntil a test, and PlayUntil calls Act until it holds or too many deeds were in
 * vain. Act sees to loading, films, fights and the guide's hand first, then to the way into a
 * mode, then to the habit for the topmost window; where nothing helps, it leaves the window. The
 * habits share what they know: a new level clears isWeak_, a new fight isPaid_, a reward hasLost_.
 * Faults go to the diary, which Report counts.
 */
#include "life/Reader.h"

#include "app/ModeRules.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/PanelTable.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "host/HostService.h"
#include "main/Game.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/frontend/guide/GuidManager.h"
#include "support/Fights.h"

namespace {

using enum PanelName;

constexpr int EnoughDeeds = 300; ///< without a victory
constexpr int MostLessons = 3;   ///< for which the hand leads to buttons of one name
constexpr std::chrono::hours TimeAway{9}, Day{24};

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

// Adds unlike things, so the sum means nothing by itself; it only serves to be compared with an
// earlier one.
int Purse() {
    int sum = 0;
    for (const ItemType money : {ItemType::Coin, ItemType::Diamond, ItemType::Token, ItemType::Candy})
        sum += ScriptedPlayer::Count(money);
    return sum;
}

// An aim counts as reached only when this is false, so the next one starts in the menus and not in
// the middle of a fight or a loading screen.
bool IsAway() { return MissionCtrl::Current() || LoadingSceneManager::IsLoading(); }

} // namespace

// --- His aims

void Reader::WinStory(int chapter, int level) {
    PlayUntil("level " + std::to_string(chapter) + "-" + std::to_string(level),
              [=] { return MissionsManager::Instance()->CheckMissionPass(chapter, level) && !IsAway(); });
}

void Reader::Win(const Mode& mode) {
    if (!mode.isOpen())
        return Fault(std::string("closed: ") + mode.name);
    mode_ = &mode;
    step_ = 0;
    // The mode may have been won before, so the aim is one victory more than now and not merely
    // one at all.
    const int before = Won(mode.name);
    PlayUntil(mode.name, [&] { return Won(mode.name) > before && !IsAway(); });
    // Cleared even when he got stuck, because Act follows the door of a mode for as long as this
    // is set.
    mode_ = nullptr;
}

void Reader::Sleep() {
    Did("a day away");
    // Forgotten before the restart, so that the next fight is taken for a new one.
    fight_ = {};
    player_.Restart(Day);
}

void Reader::PlayUntil(const std::string& aim, const std::function<bool()>& isDone) {
    // Once he is stuck, nothing here sets him free, and each later aim ends before its first deed.
    // The counter is a member because TakePay and OpenNewDoor set it back to 0 when there is
    // progress; without that, deed after deed adds up until it passes EnoughDeeds.
    for (deeds_ = 0; !isStuck_ && !isDone(); ++deeds_) {
        isStuck_ = deeds_ > EnoughDeeds;
        if (isStuck_)
            return Fault("no way to " + aim + ", but " + Names(OpenWindows()));
        // The exchange stores the new id and returns the old one, so the block runs once for each
        // change of level. A new level may ask for more, and improving is worth a try again.
        if (const std::string next = Campaign::NextLevel().id; next != std::exchange(next_, next)) {
            isWeak_ = false;
            if (next.ends_with("_01"))
                doors_.clear(); // behind some there is more now
        }
        // An exception costs only this one deed: it is noted as a fault and the play goes on.
        try {
            Act();
        } catch (const std::exception& fault) {
            Fault(fault.what());
        }
        diary_.ReadLog();
    }
}

int Reader::Report() const {
    // Measured by the game's own clock, hours away included: 129,600 seconds are 1.5 days.
    const double days = player_.GetWorld().clock.date.SecondsSince(begin_) / 86'400;
    std::printf("%s: %.1f days; won", name_.c_str(), days);
    for (const auto& [what, times] : won_)
        std::printf(" %s %d,", what.c_str(), times);
    std::printf(" %d faults\n", diary_.Faults());
    std::fflush(stdout);
    return diary_.Faults();
}

// --- One deed

void Reader::Act() {
    // The first case that applies is the whole deed, so the order decides. While something loads
    // or a film runs, no window is judged; a fight goes before the hand, and the hand before any
    // habit.
    if (LoadingSceneManager::IsLoading())
        return player_.Run(0.5);
    if (HostService::Current()->films.IsRunning())
        return player_.WatchFilm();
    if (player_.Sees(GameTipWindow))
        return Leave(GameTipWindow);
    if (MissionCtrl::IsSniping())
        return Fight();
    if (ui::Object* pointed = GuidManager::Instance()->Target(); pointed)
        return FollowHand(*pointed);
    PanelName window = Topmost();
    if (window == ZhuangtaiWindow || window == CommonBgPanel) { // a frame alone: what stands in it rests
        player_.Run(0.6);
        window = Topmost();
    }
    // Asked before the habits, since these would press the campaign's buttons in the same windows.
    if (mode_ && FollowDoor(window))
        return;
    // A habit returns false when it could press nothing. Then he leaves by key, just as in a
    // window that has no habit.
    const auto habit = Habits().find(window);
    if (habit == Habits().end() || !habit->second(*this))
        Leave(window);
}

/// A lesson that was followed is over.
void Reader::FollowHand(ui::Object& target) {
    // Counted by the button's name. The fourth time is a fault, and so is each one after it, but
    // he presses all the same, so that the lesson can still go on.
    if (++led_[target.name] > MostLessons)
        Fault("the hand leads again and again to " + target.name);
    Press(target, "the hand's " + target.name);
}

void Reader::Fight() {
    MissionCtrl& fight = *MissionCtrl::Current();
    // A different object means a new fight. The purse is noted now, before anything is earned,
    // because TakePay compares with it at the end.
    if (&fight != fight_.Get()) {
        fight_ = &fight;
        purse_ = Purse();
        isPaid_ = false;
        Did("into " + fight.GetMissionID());
    }
    // Levels in RifleLevels are really aimed and shot, unless the last try was lost; then he
    // hurries through like anywhere else until a reward clears hasLost_.
    isShot_ = std::ranges::count(RifleLevels, fight.GetMissionID()) > 0 && !hasLost_;
    if (isShot_)
        ShootTarget(player_);
    else
        HurryFight(player_);
}

/// Whatever comes between the presses is left as anywhere. On the map he begins anew.
bool Reader::FollowDoor(PanelName window) {
    const std::vector<Mode::Step> door = mode_->door();
    // The size is tested before the index, here and below, because step_ equals the size once the
    // whole door has been walked.
    if (window == NewChoosePanel && (step_ == door.size() || door[step_].window != window))
        step_ = 0;
    if (step_ == door.size() || door[step_].window != window)
        return false;
    // Only a press that worked moves on. Later steps just wait half a second for their button; the
    // first one tries btn_back, and waits if that cannot be pressed either. True is returned in
    // all these cases, so that no habit interferes.
    if (Press(window, door[step_].path))
        ++step_;
    else if (step_ > 0 || !Press(window, "btn_back")) // the strip of extra missions lies above the map
        player_.Run(0.5);
    return true;
}

/// Of the windows in which something can be pressed.
PanelName Reader::Topmost() const {
    // ZhuangtaiWindow and windows without a layer get 0, so whatever stands higher wins over them.
    const auto height = [](const Pressable& one) {
        const auto layer = PanelTable::LayerOf(one.window);
        return one.window == ZhuangtaiWindow || !layer ? 0 : PanelTable::PlaceOf(*layer).sortOrder;
    };
    const std::vector<Pressable> all = Pressables(player_.GetGame().root);
    // With nothing to press there is no maximum to read. CommonBgPanel stands in for it, which
    // makes Act wait a moment and look again.
    return all.empty() ? CommonBgPanel : std::ranges::max_element(all, {}, height)->window;
}

// --- What he does anywhere

void Reader::Did(const std::string& what) {
    diary_.Did(what);
    if (pictures_.empty())
        return;
    // Gives "12 Main_01_02 HomePanel.btn_campaign", for instance. The deed becomes part of a file
    // name, so it must not contain a slash.
    const std::string name = std::to_string(++pictured_) + " " + next_ + " " + what;
    player_.SavePicture(pictures_ + "/" + name + ".png", {800, 450});
}

/// By Enter the first time, by Escape the next.
void Reader::Leave(PanelName window) {
    // Counted for each window on its own: visits 0, 2 and 4 press Enter, 1 and 3 Escape. A window
    // that ignores one key thus gets the other next time.
    const bool isNew = visits_[window]++ % 2 == 0;
    Did((isNew ? "Enter in " : "Escape in ") + std::string(NameOf(window)));
    player_.Press(isNew ? "Return" : "Escape");
    player_.Run(0.6);
}

void Reader::Press(ui::Object& object, const std::string& name) {
    // Noted before the tap, so the picture shows the button as he saw it, and the object is not
    // touched again once the tap may have removed it.
    Did(name);
    player_.TapAt(object);
    player_.Run(0.4);
}

bool Reader::Press(PanelName window, std::string_view path) {
    if (!player_.CanTap(window, path))
        return false;
    Press(player_.Child(window, path), std::string(NameOf(window)) + "." + std::string(path));
    return true;
}

bool Reader::PressAny(PanelName window, std::initializer_list<const char*> paths) {
    // Stops at the first button that can be pressed, so the order of the paths is an order of
    // preference.
    return std::ranges::any_of(paths, [&](const char* path) { return Press(window, path); });
}

bool Reader::OpenNewDoor(PanelName window) {
    // The insertion comes last in the condition, so a name is remembered only when it is about to
    // be pressed. A new door counts as progress and resets the deeds, which cannot go on for ever,
    // since each name works once until doors_ is cleared. He returns right after the press,
    // because the other pointers in the list may be stale by then.
    for (const Pressable& one : Pressables(player_.GetGame().root))
        if (isCurious && one.window == window && one.name.find("btn_back") == one.name.npos &&
            doors_.insert(one.name).second) {
            deeds_ = 0;
            Press(*one.object, one.name);
            return true;
        }
    return false;
}

// --- Windows that he knows

bool Reader::TakePay(PanelName window, const char* button) {
    // The button may not be ready yet. Waiting counts as done, or Act would leave the window by
    // key and the reward would go unchecked.
    if (!Press(window, button)) {
        player_.Run(0.5);
        return true;
    }
    // Only the first press in a fight is counted; should the window take another, the victory is
    // not counted twice.
    if (std::exchange(isPaid_, true))
        return true;
    // The purse has to be fuller than when the fight began: 900 before and 900 now is a fault. The
    // victory is counted even so.
    if (Purse() <= purse_)
        Fault("no reward in " + std::string(NameOf(window)));
    ++won_[mode_ && step_ > 0 ? mode_->name : isShot_ ? WithRifle : "levels"];
    hasLost_ = false;
    deeds_ = 0;
    return true;
}

bool Reader::ChooseLevel() {
    if (OpenNewDoor(NewChoosePanel))
        return true;
    // Nothing may be chosen yet. Then, as with any level other than the next, he goes back instead
    // of starting it.
    const MissionEntity* chosen = Windows().curmissionEntity;
    const bool isNext = chosen && chosen->id == Campaign::NextLevel().id;
    return Press(NewChoosePanel, isNext ? "card.btn_start" : "btn_back");
}

bool Reader::Upgrade() {
    for (const char* button : {"btn_quickUpgrade", "btn_upgrade_coin", "btn_upgrade_diam"})
        if (const int purse = Purse(); Press(ShengjiPanel, button) && purse != Purse())
            return true;
    // Means that there is nothing left to improve, not that he lost: from now on the windows
    // before a level are answered with start, until the next level is due.
    isWeak_ = true;
    return Press(ShengjiPanel, "btn_return");
}

/// The best that he has or can pay for.
bool Reader::BuyWeapon() {
    const std::string& chosen = player_.WindowOf<::WuqikuPanel>(PanelName::WuqikuPanel).SelectID();
    const auto weapons = ::WuqikuPanel::WeaponsOf(WeaponManager::GetWeaponType(chosen));
    // Counts down from the last, the best: with 3 weapons i is 2, 1, 0, and with none the loop is
    // skipped.
    for (int i = static_cast<int>(weapons.size()); i-- > 0;) {
        const WeaponData& weapon = *weapons[static_cast<std::size_t>(i)];
        // What follows is no better than the rifle he carries, so the search ends here.
        if (weapon.id == WeaponManager::Instance()->GetCurWeaponID())
            break;
        // A locked weapon without a price in coins, or with one above what he has, is passed over;
        // one that he owns needs no price.
        const int price = LibraryPrice(weapon).coin;
        if (!weapon.IsUnlock() && (price <= 0 || price > player_.Count(ItemType::Coin)))
            continue;
        if (Press(PanelName::WuqikuPanel, "list_weapon[" + std::to_string(i) + "]") &&
            PressAny(PanelName::WuqikuPanel, {"btn_equip", "btn_coinCost"}))
            return true;
    }
    isWeak_ = true;
    return Press(PanelName::WuqikuPanel, "btn_return");
}

/// One piece of clothing after the other.
bool Reader::ChooseGear() {
    static constexpr std::array slots{"btn_head", "btn_body", "btn_hand", "btn_leg"};
    // Moves on even when the press fails, so a slot that cannot be opened does not hold him up.
    // After the fourth he starts over and counts as done improving.
    if (slot_ < slots.size())
        return Press(PanelName::EquipmentPanel, slots[slot_++]);
    slot_ = 0;
    isWeak_ = true;
    return Press(PanelName::EquipmentPanel, "btn_return");
}

bool Reader::UpgradeGear() {
    const int tokens = player_.Count(ItemType::Token);
    // The press has worked if tokens went or if a question came up, which its own habit answers
    // with yes. Otherwise he closes the window, or he would press the same button again and again.
    if (Press(EquipmentUpgradeWinow, "btn_upgrade") &&
        (tokens != player_.Count(ItemType::Token) || player_.Sees(PvpShopBuyTipWindow)))
        return true;
    return Press(EquipmentUpgradeWinow, "btn_close");
}

/// What is used up comes back by itself, some of it with the first start on another day.
bool Reader::ComeBackLater() {
    Did("hours away");
    fight_ = {};
    player_.Restart(TimeAway);
    return true;
}

// Built at the first call and shared by all readers, so the entries keep no state and work on the
// reader they are given. WuqikuPanel is written with its scope because a class has the same name.
const std::map<PanelName, Reader::Habit>& Reader::Habits() {
    static const std::map<PanelName, Habit> habits{
        {StartPanel, [](Reader& his) { return his.Press(StartPanel, "btn_start"); }},
        {HomePanel,
         [](Reader& his) { return his.OpenNewDoor(HomePanel) || his.Press(HomePanel, "btn_campaign"); }},
        {NewChoosePanel, [](Reader& his) { return his.ChooseLevel(); }},
        {ActivityPanel, [](Reader& his) { return his.Press(ActivityPanel, "btn_return"); }},
        {PVPPanel, [](Reader& his) { return his.Press(PVPPanel, "btn_return"); }},
        {GetRewardWindow, [](Reader& his) { return his.Press(GetRewardWindow, "btn_close"); }},

        // What a level asks for.
        {LevelTipPanel,
         [](Reader& his) {
             // Improves only when the window urges him to and he has not yet tried all he can;
             // without the second test he would go round between this window and the arsenal.
             const bool isUrged = ScriptedPlayer::IsOnPage(LevelTipPanel, "best", "improve");
             return his.Press(LevelTipPanel, isUrged && !his.isWeak_ ? "btn_improve" : "btn_start");
         }},
        {LevelEquipTipWindow,
         [](Reader& his) {
             return his.Press(LevelEquipTipWindow, his.isWeak_ ? "btn_start" : "btn_improve");
         }},
        {WeaponTipPanel,
         [](Reader& his) { return his.Press(WeaponTipPanel, his.isWeak_ ? "btn_strat" : "btn_arsenal"); }},
        {ShengjiPanel, [](Reader& his) { return his.Upgrade(); }},
        {PanelName::WuqikuPanel, [](Reader& his) { return his.BuyWeapon(); }},
        {PanelName::EquipmentPanel, [](Reader& his) { return his.ChooseGear(); }},
        {EquipmentUpgradeWinow, [](Reader& his) { return his.UpgradeGear(); }},
        {PvpShopBuyTipWindow, [](Reader& his) { return his.Press(PvpShopBuyTipWindow, "btn_yes"); }},
        {PowerWindow, [](Reader& his) { return his.ComeBackLater(); }},
        {TicketWindow, [](Reader& his) { return his.ComeBackLater(); }},

        // The ends of fights.
        {SuccessWindow, [](Reader& his) { return his.TakePay(SuccessWindow, "btn_next"); }},
        {DBSuccessWindow, [](Reader& his) { return his.TakePay(DBSuccessWindow, "btn_next"); }},
        {PvpAccomplishWindow, [](Reader& his) { return his.TakePay(PvpAccomplishWindow, "btn_next"); }},
        {GambleQuitWindow, [](Reader& his) { return his.TakePay(GambleQuitWindow, "btn_quit"); }},
        {AgentSuccessWindow,
         [](Reader& his) {
             // An endless run has to be quit to bring its pay home, while others go on to the
             // next. Whether it is endless is asked only when the mode is a run.
             const bool isEndless = ModeRules::Current().isRun && AgentMgr::Instance()->IsEndless();
             return his.TakePay(AgentSuccessWindow, isEndless ? "btn_quit" : "btn_next");
         }},
        {ActivityWindow, [](Reader& his) { return his.Press(ActivityWindow, "btn_quit"); }},
        {FailedWindow,
         [](Reader& his) {
             // Set before the restart, so that the next try is hurried through even on a level
             // that he would shoot with the rifle.
             his.hasLost_ = true;
             return his.Press(FailedWindow, "btn_restart");
         }},
        {PauseWindow, [](Reader& his) { return his.Press(PauseWindow, "btn_quit"); }},

        // The ways into them.
        {GambleOutStartWindow,
         [](Reader& his) {
             // Starting, or a film instead, is tried first; if neither can be pressed, he returns
             // hours later.
             return his.PressAny(GambleOutStartWindow, {"btn_start", "btn_adscontinue"}) ||
                    his.ComeBackLater(); // or pay diamonds
         }},
        {WeapontypeWindow, [](Reader& his) { return his.Press(WeapontypeWindow, "btn_shenji"); }},
        {PvpMatchingWindow, [](Reader& his) { return his.player_.Run(2), true; }},
        {ActivityWarningWindow,
         [](Reader& his) {
             return his.PressAny(ActivityWarningWindow, {"btn_continue", "btn_zuo"});
         }},
        {ActivityRandomWindow,
         [](Reader& his) {
             // Closes as soon as that is possible; until then he picks the first entry offered.
             return his.PressAny(ActivityRandomWindow, {"btn_close", "list_ranAtt[0]"});
         }},
        {RandomAttWindow,
         [](Reader& his) {
             return his.PressAny(RandomAttWindow, {"btn_start", "list_ranAtt[0]"});
         }},
    };
    return habits;
}
