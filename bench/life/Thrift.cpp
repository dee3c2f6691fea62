#include "app/GameManager.h"
#include "core/settings/TestNeed.h"
#include "life/Diary.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "support/ScriptedPlayer.h"

namespace {

using enum PanelName;
using namespace std::chrono_literals;

constexpr std::array Parts{"ammo", "body", "clip", "muzzle", "scope"};

/// Pays for better parts and waits for them, while victories, losses and films bring others and midnight
/// passes. Whatever he has paid for he has in the end, to the coin.
class ThriftyPlayer {
public:
    explicit ThriftyPlayer(std::uint64_t seed)
        : player_({.save = "passed up to 1-8, holds weapon 110, 90000 coins, 50 energy",
                   .date = "2026-05-13 20:00:00",
                   .seed = seed,
                   .framesPerSecond = 30}) {
        TestNeed::Instance()->noGuid = true;
    }

    int Play() {
        for (int day = 0; day < 3; ++day) {
            for (const char* part : Parts)
                BuyUntilItWaits(part);
            Fight("Main_01_09", true);
            Fight("Main_01_20", false);
            player_.Show(HomePanel);
            player_.Skip(14h);
            player_.Run(2);
            for (const char* part : Parts)
                Collect(part);
        }
        diary_.ReadLog();
        return diary_.Faults();
    }

private:
    /// Does it, and compares what came of it.
    void Expect(const std::string& deed, const Possessions& gains, const std::function<void()>& act) {
        diary_.Did(deed);
        const Possessions before = OwnedNow();
        act();
        player_.Run(0.5);
        const Possessions after = OwnedNow();
        for (const auto& [name, gain] : gains)
            if (Gain(before, after, name) != gain)
                diary_.Fault(deed + " brings " + std::to_string(Gain(before, after, name)) + " of " + name +
                             " and not " + std::to_string(gain));
    }
    static std::string NameOf(const std::string& part) { return "weapon 110 " + part; }
    static int Levels(const Possessions& all) {
        int sum = 0;
        for (const char* part : Parts)
            sum += Gain({}, all, NameOf(part));
        return sum;
    }

    void Choose(const std::string& part) {
        player_.Show(ShengjiPanel);
        player_.Tap(ShengjiPanel, "btn_" + part);
        player_.Run(0.5);
    }
    void BuyUntilItWaits(const std::string& part) {
        Choose(part);
        while (player_.CanTap(ShengjiPanel, "btn_upgrade_coin")) {
            const int price = std::stoi(ScriptedPlayer::TextOf(ShengjiPanel, "btn_upgrade_coin.price"));
            if (price > ScriptedPlayer::Count(ItemType::Coin))
                return;
            Expect("a better " + part, {{"Coin", -price}, {NameOf(part), 1}},
                   [&] { player_.Tap(ShengjiPanel, "btn_upgrade_coin", 2); });
        }
    }
    void Collect(const std::string& part) {
        Choose(part);
        if (player_.CanTap(ShengjiPanel, "btn_equip"))
            Expect("fitting the " + part, {{"Coin", 0}, {NameOf(part), 0}},
                   [&] { player_.Tap(ShengjiPanel, "btn_equip", 2); });
    }

    /// And takes each part that is offered afterwards.
    void Fight(const std::string& level, bool isWon) {
        player_.StartMission(level);
        if (isWon)
            player_.Win();
        else
            player_.Lose(MissionFailType::TargetArrived);
        player_.AwaitWindow(isWon ? SuccessWindow : FailedWindow);
        player_.Run(2);
        for (const auto& [window, offer] :
             {std::pair(SuccessWindow, "list_partAds[0]"), {PartUpWindow, "list_partup[0]"}})
            while (player_.CanTap(window, offer))
                Take(window, offer);
    }
    void Take(PanelName window, const std::string& offer) {
        diary_.Did("taking a part after a fight");
        const int before = Levels(OwnedNow());
        const bool isFilm = GameManager::Instance()->IsFreeUpgraded.Get() != 0;
        player_.Tap(window, offer);
        if (isFilm)
            player_.WatchFilm();
        player_.Tap(PartAdsWindow, "btn_close");
        player_.Run(1);
        if (Levels(OwnedNow()) != before + 1)
            diary_.Fault("a part that was a gift has cost one that was paid for");
    }

    Diary diary_{"a thrifty player"};
    ScriptedPlayer player_;
};

} // namespace

int PlayThriftily(const Order& order) {
    return SideBySide(1, [&](int) { return ThriftyPlayer(order.seed).Play(); });
}
