#include "app/ui/FairyUIManager.h"
#include "core/settings/TestNeed.h"
#include "engine/files/Folders.h"
#include "life/Diary.h"
#include "life/Runs.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "support/ScriptedPlayer.h"

#include <csignal>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

namespace {

using enum PanelName;
namespace fs = std::filesystem;

constexpr const char* Morning = "2026-05-13 10:10:00";

/// Something that costs or brings something, done through its window.
struct Deed {
    const char* name;
    const char* save;
    PanelName window;
    std::vector<std::pair<PanelName, std::string>> taps;
    std::any payload{};
    void (*open)() = nullptr; ///< where showing the window is not enough
};

const std::vector<Deed>& Deeds() {
    static const std::vector<Deed> deeds{
        {"a weapon",
         "passed up to 1-30, owns weapon 101, 99000 coins",
         PanelName::WuqikuPanel,
         {{PanelName::WuqikuPanel, "list_weapon[3]"}, {PanelName::WuqikuPanel, "btn_coinCost"}}},
        {"a part",
         "passed up to 1-9, holds weapon 110, 9000 coins",
         ShengjiPanel,
         {{ShengjiPanel, "btn_scope"}, {ShengjiPanel, "btn_upgrade_coin"}}},
        {"a part for diamonds",
         "passed up to 1-9, holds weapon 110, 900 diamonds",
         ShengjiPanel,
         {{ShengjiPanel, "btn_muffler"}, {ShengjiPanel, "btn_upgrade_diam"}}},
        {"a better jacket",
         "passed up to 1-9, 5000 of Token, 900 diamonds",
         PanelName::EquipmentPanel,
         {{PanelName::EquipmentPanel, "btn_body"}, {EquipmentUpgradeWinow, "btn_upgrade"}}},
        {"ten boxes",
         "passed up to 1-9, 5000 diamonds",
         CommonBoxPanel,
         {{CommonBoxPanel, "boxes.luxury.btn_ten"}}},
        {"a box",
         "passed up to 1-9, 3 of LuxuryBox",
         CommonBoxPanel,
         {{CommonBoxPanel, "boxes.luxury.btn_one"}}},
        {"the jackpot", "passed up to 1-9, 500 diamonds", JackPotWindow, {{JackPotWindow, "btn_ads"}}},
        {"the free wheel",
         "passed up to 1-9",
         NewSpinPanel,
         {{NewSpinPanel, "btn_lowspin"}},
         NewSpinPanelItem{1, 6}},
        {"a gift of the week",
         "passed up to 1-9",
         DaySevenPanel,
         {{DaySevenPanel, "btn_receive"}},
         {},
         [] { SevenDayManager::Instance()->BtnClickAction(); }},
        {"a letter", "passed up to 1-9", MailWindows, {{MailWindows, "list_mail[0].btn_confirm"}}},
        {"candy's worth",
         "passed up to 1-9, 900 of Candy",
         SugarShopPanel,
         {{SugarShopPanel, "com_shoplist[0].btn_buy"}, {SugarShopBuyTipWindow, "btn_yes"}}},
        {"a pack",
         "passed up to 1-30, 900 diamonds",
         ShopPanel,
         {{ShopPanel, "list_gift[1].btn_buy"}},
         ShopPanelItem{1}},
        {"energy",
         "passed up to 1-9, 0 energy, 900 diamonds",
         PowerWindow,
         {{PowerWindow, "lab_mid.btn_buy"}},
         {},
         [] { FairyUIManager::Instance()->ShowPowerWindow({}); }},
    };
    return deeds;
}

/// All that can be bought, in words.
std::string Possessions() {
    std::ostringstream said;
    for (int item = 1; item < static_cast<int>(NamesOf(ItemType{}).size()); ++item)
        said << NamesOf(ItemType{})[static_cast<std::size_t>(item)] << ' '
             << ItemManager::Instance()->GetItem(static_cast<ItemType>(item)) << ", ";
    for (const auto& weapon : WeaponManager::Instance()->All())
        if (const UpgradeData& levels = *weapon->upgradeData; levels.isUnlock)
            said << "weapon " << weapon->id << ' ' << levels.ammoLevel << levels.bodyLevel << levels.clipLevel
                 << levels.muzzleLevel << levels.scopeLevel << levels.mufflerLevel << ", ";
    for (const EquipMentData& piece : EquipmentManager::Instance()->EquipMentDataList())
        if (piece.isUnlock)
            said << "gear " << piece.id << ' ' << piece.level << ", ";
    return said.str();
}

/// Does one deed again and again, each time from the same disk, and ends the program in the middle.
class Unlucky {
public:
    Unlucky(const Deed& deed, std::uint64_t seed)
        : deed_(deed), diary_(std::string("killed while buying ") + deed.name), chance_(seed),
          player_({.save = deed.save, .seed = seed, .framesPerSecond = 30}) {
        player_.RestartAt(Morning); // by then some energy has come back
        before_ = Possessions();
        player_.Restart({}, [this] { fs::copy(Home(), Copy(), fs::copy_options::recursive); });
    }
    ~Unlucky() { fs::remove_all(Copy()); }

    int Play(int times) {
        after_ = Try([](pid_t child) { waitpid(child, nullptr, 0); });
        if (after_ == before_)
            diary_.Fault("it changes nothing: " + before_);
        int bought = 0;
        for (int i = 0; i < times; ++i) {
            const std::string now = Try([this, i](pid_t child) {
                std::this_thread::sleep_for(
                    std::chrono::microseconds(chance_.Range(0, i % 2 ? 3000 : 30'000)));
                kill(child, SIGKILL);
                waitpid(child, nullptr, 0);
            });
            bought += now == after_;
            if (now != after_ && now != before_)
                diary_.Fault("it left " + now + "\n  and not " + after_ + "\n  nor " + before_);
        }
        std::printf("%s: %d times of %d bought\n", deed_.name, bought, times);
        return diary_.Faults();
    }

private:
    static fs::path Home() { return std::getenv("STILL_AIR_HOME"); }
    static fs::path Copy() { return Home().string() + "-copy"; }

    /// Answers what the next program finds.
    std::string Try(const std::function<void(pid_t)>& end) {
        player_.Restart({}, [&] {
            for (const auto& entry : fs::directory_iterator(Home()))
                fs::remove_all(entry);
            fs::copy(Copy(), Home(), fs::copy_options::recursive | fs::copy_options::overwrite_existing);
            int ends[2];
            if (pipe(ends) != 0)
                throw std::runtime_error("no pipe");
            const pid_t child = fork();
            if (child == 0)
                Buy(ends[1]);
            close(ends[1]);
            char sign = 0;
            (void)!read(ends[0], &sign, 1); // until the window stands
            end(child);
            close(ends[0]);
        });
        return Possessions();
    }
    [[noreturn]] void Buy(int pipe) noexcept {
        try {
            player_.RestartAt(Morning);
            TestNeed::Instance()->noGuid = true;
            if (deed_.open)
                deed_.open();
            else
                player_.Show(deed_.window, deed_.payload);
            player_.Run(1);
            (void)!write(pipe, "!", 1);
            for (const auto& [window, path] : deed_.taps)
                player_.Tap(window, path);
            player_.Run(12);
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "%s: %s\n", deed_.name, fault.what());
        }
        _exit(0);
    }

    const Deed& deed_;
    Diary diary_;
    Random chance_;
    ScriptedPlayer player_;
    std::string before_, after_;
};

} // namespace

int KillWhileBuying(const Order& order) {
    const auto count = static_cast<int>(Deeds().size());
    return SideBySide(count, [&](int deed) {
        return Unlucky(Deeds()[static_cast<std::size_t>(deed)], order.seed)
            .Play(order.isShort ? 5 : 1000 / count + 1);
    });
}
