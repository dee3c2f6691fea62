/*
 * Plays one save for six rounds, or three in a short run, and checks what the player owns against
 * the prices and gifts known beforehand. A round buys levels for four of the six parts, wins one
 * fight, loses another, earns coins by a film, lets 14 hours pass and fits what is ready.
 * Purchases, films, free parts and fittings go through `Expect`, which takes stock before and
 * after and writes a difference into the diary; what a fight itself pays does not. The game
 * carries on from round to round, and the diary's count of faults is the answer.
 */
#include "app/ui/Texts.h"
#include "core/settings/TestNeed.h"
#include "life/Diary.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "rules/economy/shop/RewardManager.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "support/ScriptedPlayer.h"

namespace {

using enum PanelName;
using namespace std::chrono_literals;

constexpr std::array Parts{"muffler", "ammo", "body", "clip", "muzzle", "scope"};

/// Pays for better parts and waits for them, while victories, losses and films bring others and midnight
/// passes. Whatever he has paid for he has in the end, to the coin.
class ThriftyPlayer {
public:
    explicit ThriftyPlayer(std::uint64_t seed)
        : player_({.save = "passed up to 1-8, holds weapon 110, 90000 coins, 900 diamonds, 50 energy",
                   .date = "2026-05-13 20:00:00",
                   .seed = seed,
                   .framesPerSecond = 30}) {
        TestNeed::Instance()->noGuid = true;
    }

    int Play(int days) {
        for (int day = 0; day < days; ++day) {
            // Two parts are left out in each round: `muffler` and `clip` in round 0, `ammo` and
            // `muzzle` in round 1, `body` and `scope` in round 2, then from the start again.
            for (std::size_t i = 0; i < Parts.size(); ++i)
                if (i % 3 != static_cast<std::size_t>(day) % 3) // the others are left to the offers
                    Buy(Parts[i]);
            Fight("Main_01_09", true);
            Fight("Main_01_20", false);
            EarnByFilm();
            // A round is shorter than a day. From 20:00 the skips lead to about 10:00, 0:00, 14:00
            // and 4:00, so some rounds pass midnight and others don't.
            player_.Skip(14h);
            player_.Run(2);
            for (const char* part : Parts)
                Collect(part);
        }
        diary_.ReadLog();
        return diary_.Faults();
    }

private:
    /// Does it, and compares what came of it: these and nothing else.
    void Expect(const std::string& deed, const Possessions& gains, const std::function<void()>& act) {
        diary_.Did(deed);
        // Stock is taken before the deed and the gains are added, costs being negative: 90000
        // coins and a price of 500 make 89500 wanted. Anything else that changes is a fault too.
        Possessions wanted = OwnedNow();
        for (const auto& [name, gain] : gains)
            wanted[name] += gain;
        act();
        // Gives the game half a second to book what the deed brings before stock is taken again.
        player_.Run(0.5);
        Possessions after = OwnedNow();
        for (Possessions* all : {&wanted, &after})
            std::erase_if(*all, [](const auto& one) { return IsRefilled(one.first); });
        if (const std::string wrong = Changes(wanted, after); !wrong.empty())
            diary_.Fault(deed + ", and not as promised: " + wrong);
    }
    static std::string NameOf(const std::string& part) { return "weapon 110 " + part; }
    // The button has to begin with a plain number: `stoi` stops at the first other character, and
    // throws if there is no number at all.
    static int PriceOn(const std::string& button) {
        return std::stoi(ScriptedPlayer::TextOf(ShengjiPanel, button + ".price"));
    }

    void Choose(const std::string& part) {
        player_.Show(ShengjiPanel);
        player_.Tap(ShengjiPanel, "btn_" + part);
        player_.Run(0.5);
    }
    /// One level after the other, until one has to be waited for. What costs diamonds he buys once.
    void Buy(const std::string& part) {
        Choose(part);
        // Diamonds are spent only where coins are not taken. The price is read while the arguments
        // of `Expect` are made, thus before the tap, after which the button may show another.
        if (player_.CanTap(ShengjiPanel, "btn_upgrade_diam") &&
            !player_.CanTap(ShengjiPanel, "btn_upgrade_coin"))
            Expect("a " + part, {{"Diamond", -PriceOn("btn_upgrade_diam")}, {NameOf(part), 1}},
                   [&] { player_.Tap(ShengjiPanel, "btn_upgrade_diam", 2); });
        // Price and purse are read anew for each level, and the price only while the button can be
        // tapped.
        while (player_.CanTap(ShengjiPanel, "btn_upgrade_coin") &&
               PriceOn("btn_upgrade_coin") <= ScriptedPlayer::Count(ItemType::Coin))
            Expect("a better " + part, {{"Coin", -PriceOn("btn_upgrade_coin")}, {NameOf(part), 1}},
                   [&] { player_.Tap(ShengjiPanel, "btn_upgrade_coin", 2); });
    }
    void Collect(const std::string& part) {
        Choose(part);
        // A level counts as owned from the moment it is paid for, so fitting it must change
        // nothing.
        if (player_.CanTap(ShengjiPanel, "btn_equip"))
            Expect("fitting the " + part, {}, [&] { player_.Tap(ShengjiPanel, "btn_equip", 2); });
    }
    void EarnByFilm() {
        player_.Show(ShengjiPanel);
        // The amount is asked for before the film, since afterwards it may be that of the next
        // one.
        Expect("a film for coins", {{"Coin", RewardManager::Instance()->NextAmount(ItemType::Coin)}}, [&] {
            player_.Tap(ShengjiPanel, "btn_adscoin");
            player_.WatchFilm();
        });
    }

    /// And takes each part that is offered afterwards.
    void Fight(const std::string& level, bool isWon) {
        player_.StartMission(level);
        if (isWon)
            player_.Win();
        else
            player_.Lose(MissionFailType::TargetArrived);
        const PanelName result = isWon ? SuccessWindow : FailedWindow;
        player_.AwaitWindow(result);
        player_.Run(2);
        // The first place of each list is tried again after each taking, until it can't be tapped.
        // A window that isn't seen, like that of a victory after a loss, is passed over.
        for (const auto& [window, offer] :
             {std::pair(SuccessWindow, "list_partAds[0]"), {PartUpWindow, "list_partup[0]"}})
            while (ScriptedPlayer::Sees(window) && player_.CanTap(window, offer))
                Take(window, offer);
        if (ScriptedPlayer::Sees(PartUpWindow))
            player_.Tap(PartUpWindow, "btn_quit");
        player_.Tap(result, isWon ? "btn_next" : "btn_quit");
        player_.AwaitGone(result);
    }
    void Take(PanelName window, const std::string& offer) {
        // The offer shows only a text, so the part is found by comparing it with the text that the
        // game has for each.
        const std::string name = ScriptedPlayer::TextOf(window, offer);
        const auto part = std::ranges::find_if(Parts, [&](const char* each) {
            return Texts::Say("popup_confirm_" + std::string(each)) == name;
        });
        // Asked before the tap, because taking the part may use up the free offer. In
        // `PartUpWindow` a film is always due.
        const bool isFilm = window == PartUpWindow || !UpgradeOffers::IsFree();
        Expect("a free " + std::string(*part), {{NameOf(*part), 1}}, [&] {
            player_.Tap(window, offer);
            if (isFilm)
                player_.WatchFilm();
            player_.Tap(PartAdsWindow, "btn_close");
        });
    }

    Diary diary_{"a thrifty player"};
    ScriptedPlayer player_;
};

} // namespace

// Three rounds are the fewest in which each part is once left out of the buying; six do it twice.
int PlayThriftily(const Order& order) { return ThriftyPlayer(order.seed).Play(order.isShort ? 3 : 6); }
