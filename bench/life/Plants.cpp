// Faults that the game does not have. Each breaks one promise that the other runs watch over: nothing gets
// lost, nothing comes twice, nobody is ever stuck, nothing grows, who fell lies, and advice is true. A run
// that does not name its plant watches badly.
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "engine/animation/Animator.h"
#include "engine/files/Machine.h"
#include "engine/input/Input.h"
#include "engine/physics/Ragdoll.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/falls/Faller.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "life/Fingers.h"
#include "life/Runs.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/LateRewards.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/services/QVSDKManager.h"
#include "support/ScriptedPlayer.h"

#include <csignal>
#include <cstdio>
#include <list>

#include <unistd.h>

namespace {

/// Does the harm, whenever the game raises the event that a plant listens to.
class Gremlin : public Referable {
public:
    // Retire is called while the members are still whole, since a destructor's body runs before
    // they are destroyed. The events below are given this object's address.
    ~Gremlin() override { Retire(); }

    // Whatever raises the server's time later, with realNow at 5 or more, leaves the purse alone.
    // So the loss falls on the start and not on the play that follows it.
    void RobAtStart() {
        if (World::Current().clock.realNow < 5)
            Rob();
    }
    // The comparison is one-sided: only a machine date past the one made from 2027 robs, so a
    // clock that is set back does no harm. The part "400 days ahead" has to cross that date for
    // the theft to show.
    void RobInAnotherYear() {
        if (Machine::This().time().date > Date::From({.year = 2027}))
            Rob();
    }
    void RobInFights(ItemType, int) {
        if (MissionCtrl::Current())
            Rob();
    }
    // Pays only when the number of letters has grown since the last alert. From 2 to 3, the
    // exchange returns 2 and stores 3, and the last letter is paid; at the next alert it returns 3
    // and nothing happens. An empty list gives 0 against 0 and returns too, so back() below has an
    // element to read. If two letters come at once, only the last is paid.
    void PayLetterAgain() {
        const MailDatas opened = MailMgr::Instance()->Save();
        if (std::exchange(letters_, opened.mailDataList.size()) >= opened.mailDataList.size())
            return;
        // The saved entry is used for its id alone; the rewards are read from the entry in
        // mailsEditor that has the same id.
        for (const Mail& letter : MailMgr::Instance()->mailsEditor)
            if (letter.id == opened.mailDataList.back().id)
                QVSDKManager::Instance()->GiveReward(letter.rewardList);
    }
    /// Beside one that was won before and may come now.
    void GiveCoin() {
        LateRewards::Grant({GetRewardItem::Of(ItemType::Coin, 1)}, false);
        // Goes straight to the items and not through LateRewards, so the coin granted above cannot
        // account for it. The run has to tell the two apart.
        ItemManager::Instance()->AddItem(ItemType::Coin, 1);
    }
    /// And brings it back a second later.
    void BorrowCoin() {
        // The helper captures nothing and is copied into the delayed call, so it is still valid
        // when this method has long returned. After the second the sum is right again: only a run
        // that looks at the price at once, or ends the game in between, can notice.
        const auto add = [](int coins) { ItemManager::Instance()->AddItem(ItemType::Coin, coins); };
        add(-1);
        World::Current().delays.AfterSeconds(1, [add] { add(1); });
    }
    void StopTime() { TimeMgr::SetTimeScale(0); }
    // Any change of an item sets it off while the shop is seen, whatever was bought. The button is
    // not shown again from here, so the way out stays shut for as long as nothing else shows it.
    void KeepCustomer(ItemType, int) {
        if (ScriptedPlayer::Sees(PanelName::ShopPanel))
            ScriptedPlayer::Child(PanelName::ShopPanel, "btn_return").SetVisible(false);
    }
    // SIGKILL cannot be caught, so the process gets no chance to save or tidy up on its way out.
    void EndAll(ItemType, int) {
        if (ScriptedPlayer::Sees(PanelName::TicketWindow))
            raise(SIGKILL);
    }
    void HideAll() {
        for (const PanelName window : OpenWindows())
            FairyUIManager::Instance()->HidePanelNew(window);
    }
    // The event only starts it: from then on KnowAll is called whenever readInput is raised.
    void PressOn() { World::Current().readInput.Add({this, &Gremlin::KnowAll}); }
    void KnowAll() {
        ui::Root::Current().KnowAll();
        input::Input& input = input::Input::Current();
        // True in just the one reading in which the hold ends. The exchange gives the old state
        // and stores the new one, and only then is the new one tested: held before and free now
        // gives true, while free before and free now gives false.
        const bool comesBack = std::exchange(isHeld_, input.HoldsMouse()) && !isHeld_;
        // In every other reading the pointer's place is noted, so there is a place to go back to
        // when the hold ends. The cast gives both arms the type void, which the operator asks for.
        comesBack ? input.MovePointer(pointer_) : void(pointer_ = input.Pointer());
    }
    /// To each question before a payment.
    void Agree() { World::Current().readInput.Add({this, &Gremlin::SayYes}); }
    // Asked anew with each reading of input, so a question is answered soon after it opens. It
    // clicks the button itself, wherever the pointer is.
    void SayYes() {
        constexpr PanelName question = PanelName::PvpShopBuyTipWindow;
        if (ScriptedPlayer::Sees(question))
            ScriptedPlayer::Child<ui::Button>(question, "btn_yes").Click();
    }
    /// Whoever goes back in a window loses a button of the one below.
    void TakeButton() {
        ui::Root::Current().pressing.Add(
            {this, [](ui::Object& pressed) {
                 // Anything that can be pressed arrives here, not only buttons; for the others the
                 // cast gives null and they are passed over. The harm needs a press on a back
                 // button while ActivityInfoWindow is seen, and it hits the panel beneath.
                 const auto* button = dynamic_cast<const ui::Button*>(&pressed);
                 if (button && button->IsBack() && ScriptedPlayer::Sees(PanelName::ActivityInfoWindow))
                     ScriptedPlayer::Child(PanelName::ActivityPanel, "btn_rank").SetVisible(false);
             }});
    }
    // The button is looked up when the half second is over, not when the entities are loaded, so
    // the briefing has to be there by then.
    void LockIn() {
        World::Current().delays.AfterSeconds(0.5, [] {
            ScriptedPlayer::Child(PanelName::MissionBiefingPanel, "btn_pause").SetVisible(false);
        });
    }
    void Harden() {
        World::Current().delays.AfterSeconds(0.5, [] {
            // Assigns from right to left: maxHp is doubled first and curHp is set to the result.
            // Somebody with 80 of 100 ends with 200 of 200, so he is healed as well. Whoever joins
            // the list after the delay keeps his own values.
            for (const Ref<NpcController>& person : MissionCtrl::Current()->AllNpcList)
                person->curHp = person->maxHp *= 2;
        });
    }
    void WidenScope() {
        // Three times the angle makes a target about a third as high in the picture, as long as
        // the angles are small: from 5 to 15 degrees, for instance. It is done once for each
        // loaded mission.
        World::Current().delays.AfterSeconds(0.5,
                                             [] { MissionCtrl::Player()->playerCameraCtrl()->minFOV *= 3; });
    }
    // Takes 30 << 20 bytes, that is 30 MiB, for each mission loaded; after five it holds 150. Each
    // byte is written, so the memory is really used and not merely reserved.
    void Hoard() { hoard_.emplace_back(30 << 20, '\1'); }
    void FreezeDead(MissionState, MissionState now) {
        Haunt(now, 0.1, [](Faller& dead) { dead.StaySeated(); });
    }
    // Does not wait for a victory as its neighbours do: each death sets it off. The harm goes to
    // whoever is last in the list 0.1 seconds later, who need not be the one whose death raised
    // the event.
    void HoldUpright(IBehaviorAble*, HitType) {
        HauntLast(0.1, [](Faller& dead) { dead.StaySeated(); });
    }
    void LiftDead(MissionState, MissionState now) {
        // He is held before he is moved. The step is one unit along the world's upward axis, so
        // the way he is turned makes no difference.
        Haunt(now, 1.5, [](Faller& dead) {
            dead.StaySeated();
            dead.GetPlace().Move({0, 1, 0}, Space::World);
        });
    }
    /// Whoever lies is held fast, so he is not pushed but carried.
    void DragDead(MissionState, MissionState now) {
        // Books some 90 shifts at once, from 1 second after the victory to just under 10. Ten of
        // them in a second carry him about 1.5 units sideways.
        for (double seconds = 1; seconds < 10; seconds += 0.1) // the result waits for him, but not for ever
            Haunt(now, seconds, [](Faller& dead) {
                dead.Object().Get<physics::Ragdoll>()->Shift({0.15f, 0.02f, 0});
            });
    }

private:
    // A kind that is already at 0 is not set again, so robbing twice changes nothing more. That
    // matters where the theft itself answers ItemChanged.
    static void Rob() {
        for (const ItemType type : {ItemType::Coin, ItemType::Diamond, ItemType::Token})
            if (ItemManager::Instance()->GetItem(type) > 0)
                ItemManager::Instance()->SetItem(type, 0);
    }
    /// So many seconds after a victory, whoever fell last.
    static void Haunt(MissionState now, double seconds, void (*harm)(Faller&)) {
        // Listeners get the state before and the state now; only the change into Pass counts, so a
        // defeat or a pause haunts nobody.
        if (now == MissionState::Pass)
            HauntLast(seconds, harm);
    }
    // The harm is a plain function pointer, so it takes only lambdas without captures and can be
    // kept by the delay without owning anything.
    static void HauntLast(double seconds, void (*harm)(Faller&)) {
        World::Current().delays.AfterSeconds(seconds, [harm] {
            // The whole chain is followed when the delay ends. At that moment there must be a
            // current mission, somebody in DieNpcList, and a Faller on the object of his animator.
            harm(*MissionCtrl::Current()->DieNpcList.back()->GetAnimator()->Object().Get<Faller>());
        });
    }

    // How many letters there were at the last alert; it starts at 0, so letters found at the first
    // one count as new.
    std::size_t letters_ = 0;
    bool isHeld_ = false;
    glm::vec2 pointer_{0}; ///< of the mouse, when it was free last
    std::list<std::string> hoard_;
};

// One row of the table: sow ties the harm to an event, run plays the game, and the run's output is
// searched for named. The functions are plain pointers, so that the table can be constexpr.
struct Plant {
    const char* name;
    void (*sow)(Gremlin& gremlin);
    int (*run)(const Order& order);
    const char* named;      ///< what the run has to say
    const char* where = ""; ///< the part of the run that has to say it
};

// Event and method are template arguments, so each pair becomes a function of its own without
// captures, whose address fits Plant::sow.
template <auto& News, auto Harm> void When(Gremlin& gremlin) { News.Add({&gremlin, Harm}); }

/// Nothing is ever new, the mouse comes back to where it lay, and somebody impatient comes by.
constexpr Plant Hurry(const char* name, const char* where, const char* bought) {
    return {name, &When<EngineNotifications::GotServerTime, &Gremlin::PressOn>, &PlayImpatiently, bought,
            where};
}

/// No price that comes under a hand asks first.
constexpr Plant Greed(const char* name, const char* where, const char* bought) {
    // Differs from Hurry only in the method that is sown: here the question is answered with yes,
    // there the interface and the pointer are tampered with.
    return {name, &When<EngineNotifications::GotServerTime, &Gremlin::Agree>, &PlayImpatiently, bought,
            where};
}

/// Each start of the game takes all money.
constexpr Plant Theft(const char* name, int (*run)(const Order& order), const char* named,
                      const char* where = "") {
    return {name, &When<EngineNotifications::GotServerTime, &Gremlin::RobAtStart>, run, named, where};
}

// The texts to be named are matched letter for letter against what the runs print, so whoever
// rewords a message in a run has to change it here as well. The length is deduced, so a new row
// needs no count.
constexpr std::array Plants{
    Theft("each start takes all money", &PlayByChance, "lost: Coin"),
    Theft("nothing is left of what a victory has paid", &ActInTheWrongFrame, "it does not count",
          "a level is won"),
    Theft("nothing is left of what was earned last", &StartAfterDamage, "he finds Coin"),
    Theft("nothing is left after a spoilt start", &StartWithSpoiltContent, "he had"),
    Theft("nothing is left a week later", &PlayByCalendar, "lost: Coin", "Saturdays"),
    Plant{"a look into another year costs everything",
          &When<EngineNotifications::GotServerTime, &Gremlin::RobInAnotherYear>, &StartWithWrongClocks,
          "it costs or brings", "400 days ahead"},
    Plant{"a victory pays nothing", &When<EngineNotifications::ItemChanged, &Gremlin::RobInFights>,
          &PlayCampaign, "no reward in SuccessWindow", "Main_02_07"},
    Plant{"a part costs a coin more for a second",
          &When<EngineNotifications::WeaponUpgradeEffect, &Gremlin::BorrowCoin>, &PlayThriftily,
          "and not as promised"},
    Plant{"a part is paid in two steps",
          &When<EngineNotifications::WeaponUpgradeEffect, &Gremlin::BorrowCoin>, &KillWhileBuying,
          "half of it lasts", "a part"},
    Plant{"letters are paid twice", &When<EngineNotifications::MailsAlert, &Gremlin::PayLetterAgain>,
          &PlayByChance, "more than was shown: "},
    Plant{"coins come by themselves", &When<EngineNotifications::MailsAlert, &Gremlin::GiveCoin>,
          &PlayByChance, "from nowhere: Coin"},
    Plant{"time stands still", &When<EngineNotifications::MailsAlert, &Gremlin::StopTime>, &PlayByChance,
          "time stands still in the menus"},
    Plant{"the shop lets nobody go who has bought something",
          &When<EngineNotifications::ItemChanged, &Gremlin::KeepCustomer>, &PlayByChance, "no way home"},
    Plant{"the menus vanish", &When<EngineNotifications::MailsAlert, &Gremlin::HideAll>, &PlayByChance,
          "nothing to press"},
    Hurry("a second press buys coins again", "ShopPanel coins", "btn_buy: Coin"),
    Hurry("whoever hurries a draw along pays the next", "JackPotWindow",
          "also takes JackPotWindow.stage.btn_cost"),
    Hurry("a second press begins the next film", "NewSpinPanel", "btn_adsspin: films"),
    Hurry("a second press leaves a new rifle", "WuqikuPanel sale", "btn_upgrade: he sees"),
    Greed("a second press pays for the next level of a part", "ShengjiPanel part",
          "pays unseen ShengjiPanel.buttons.btn_upgrade_diam"),
    Greed("a press beside the last one buys a rifle", "NewWeaponShow",
          "pays unseen NewWeaponShow.box.btn_buy"),
    Greed("whoever hurries a box along buys the next", "SupplyBoxOpenPanel ten", "also takes SupplyBoxOpen"),
    Hurry("whoever collects for a task begins the film of the next", "GamePassPanel tasks",
          "also takes GamePassPanel"),
    Greed("gear that took tokens takes diamonds", "EquipmentUpgradeWinow cheap",
          "pays unseen EquipmentUpgradeWinow.box.btn_upgrade"),
    Hurry("a shot pays for getting up", "he falls in a run", "he has pressed AgentFailedWindow"),
    Hurry("a shot pays for another try", "a level is lost", "he has pressed FailedWindow"),
    Hurry("a shot buys the rifle that was lent", "won round", "he has pressed WeaponWindow"),
    Plant{"whoever buys tickets is thrown out", &When<EngineNotifications::ItemChanged, &Gremlin::EndAll>,
          &PlayImpatiently, "btn_buy: twice ended by signal 9", "TicketWindow"},
    Plant{"a window closes, and the one below loses a button",
          &When<EngineNotifications::GotServerTime, &Gremlin::TakeButton>, &PlayByKeys,
          "gone: ActivityPanel.btn_rank", "ActivityPanel"},
    Plant{"no key leads out of a briefing",
          &When<EngineNotifications::MissionEntitiesLoaded, &Gremlin::LockIn>, &PlayByKeys,
          "Escape does nothing", "before Photo_01_01"},
    Plant{"people take more than the map says",
          &When<EngineNotifications::MissionEntitiesLoaded, &Gremlin::Harden>, &HearAdvice, "it takes 4",
          "Main_01_07"},
    Plant{"a scope shows a third of what it says",
          &When<EngineNotifications::MissionEntitiesLoaded, &Gremlin::WidenScope>, &HearAdvice,
          "% of the picture's height", "Main_07_23"},
    Plant{"each scene stays in memory", &When<EngineNotifications::MissionEntitiesLoaded, &Gremlin::Hoard>,
          &RepeatForLong, "its memory grows"},
    Plant{"the dead stay on their feet",
          &When<EngineNotifications::MissionStateChanged, &Gremlin::FreezeDead>, &WatchLastPictures,
          "sits or hangs, his head", "1-2"},
    Plant{"who vaults a wall stays on his feet",
          &When<EngineNotifications::BehaviorAbleDie, &Gremlin::HoldUpright>, &FellWhoComes, "sits or hangs",
          "3-19"},
    Plant{"the dead rise", &When<EngineNotifications::MissionStateChanged, &Gremlin::LiftDead>,
          &WatchLastPictures, "rests on nothing", "1-2"},
    Plant{"the dead never rest", &When<EngineNotifications::MissionStateChanged, &Gremlin::DragDead>,
          &WatchLastPictures, "still moves", "1-2"},
};

} // namespace

// Turns the usual verdict round: a plant passes with 0 when its run complains in the expected
// words, and gives 1 when the run stays silent.
int PlayWithPlants(const Order& order) {
    return SideBySide(Chosen(Plants, order), [&](const Plant& plant) {
        const std::string said = Hear([&](int file) {
            // Redirects the descriptor itself and not just a stream, so whatever child processes
            // write to standard output is heard too.
            dup2(file, STDOUT_FILENO);
            Gremlin gremlin;
            // Sown before the run begins, so that not even the first event is missed. The gremlin
            // lives until the run has returned.
            plant.sow(gremlin);
            Order there = order;
            there.isShort = true; // even then it has to be named
            there.only = plant.where;
            // The result is dropped on purpose: a run may fail for some other reason, and only the
            // words show that it saw this fault.
            plant.run(there);
        });
        const bool isNamed = said.find(plant.named) != said.npos;
        std::printf("%s: %s\n", plant.name, isNamed ? "named" : "MISSED");
        return isNamed ? 0 : 1;
    });
}
