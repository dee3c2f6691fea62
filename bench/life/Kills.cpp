/*
 * Does deeds that cost or bring something in a scripted game and ends the program at one write
 * after another, to see that the disk then holds the whole deed or nothing of it. A table gives
 * each deed its save, window, taps and expected change. For each deed an Unlucky first notes what
 * is owned and copies the disk, then does the deed undisturbed to learn its result and number of
 * writes, and then repeats it with one cut each time. The deed runs in a forked child, so the
 * parent learns of it through the disk and one shared number.
 */
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "life/Diary.h"
#include "life/DiskCopy.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "life/Writes.h"
#include "rules/liveops/gifts/Mail.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "screens/economy/wheels/NewSpinPanel.h"
#include "support/ScriptedPlayer.h"

#include <sys/wait.h>
#include <unistd.h>

namespace {

using enum PanelName;

// What is owned before and what each child does are both reckoned from this time, so that what
// comes back with the hours does not pass for a part of the deed.
constexpr const char* Morning = "2026-05-13 10:10:00";

/// Something that costs or brings something, done through its window. To add one, say how he begins and where
/// he taps; what it brings is named by the first run when it is left out, and belongs here once it is right.
struct Deed {
    const char* name;
    const char* save;
    // Shown with its payload only when open is null; otherwise open has to bring up the window
    // that the first tap needs.
    PanelName window;
    std::any payload{};
    void (*open)() = nullptr; ///< where showing the window is not enough
    // Each tap names its own window, since an earlier one may open the next: the jacket is chosen
    // in EquipmentPanel and paid for in EquipmentUpgradeWinow.
    std::vector<std::pair<PanelName, std::string>> taps;
    Possessions brings{}; ///< and takes, below 0: this and nothing else
    bool isDraw = false;  ///< it brings more than that, by chance
};

// The table is static, so the reference that an Unlucky keeps stays valid. An entry has to name
// its fields in the order in which Deed declares them.
const std::vector<Deed>& Deeds() {
    static const std::vector<Deed> deeds{
        {.name = "a weapon",
         .save = "passed up to 1-30, owns weapon 101, 99000 coins",
         .window = PanelName::WuqikuPanel,
         .taps = {{PanelName::WuqikuPanel, "list_weapon[3]"}, {PanelName::WuqikuPanel, "btn_coinCost"}},
         .brings = {{"Coin", -6000}, {"weapon 110", 1}}},
        {.name = "a part",
         .save = "passed up to 1-9, holds weapon 110, 9000 coins",
         .window = ShengjiPanel,
         .taps = {{ShengjiPanel, "btn_scope"}, {ShengjiPanel, "btn_upgrade_coin"}},
         .brings = {{"Coin", -280}, {"weapon 110 scope", 1}}},
        {.name = "a part for diamonds",
         .save = "passed up to 1-9, holds weapon 110, 900 diamonds",
         .window = ShengjiPanel,
         .taps = {{ShengjiPanel, "btn_muffler"}, {ShengjiPanel, "btn_upgrade_diam"}},
         .brings = {{"Diamond", -36}, {"weapon 110 muffler", 1}}},
        {.name = "a better jacket",
         .save = "passed up to 1-9, 5000 of Token, 900 diamonds",
         .window = PanelName::EquipmentPanel,
         .taps = {{PanelName::EquipmentPanel, "btn_body"}, {EquipmentUpgradeWinow, "btn_upgrade"}},
         .brings = {{"Token", -60}, {"gear 101", 1}}},
        {.name = "ten boxes",
         .save = "passed up to 1-9, 5000 diamonds",
         .window = CommonBoxPanel,
         .taps = {{CommonBoxPanel, "boxes.luxury.btn_ten"}},
         .brings = {{"Diamond", -1410}},
         .isDraw = true},
        {.name = "a box",
         .save = "passed up to 1-9, 3 of LuxuryBox",
         .window = CommonBoxPanel,
         .taps = {{CommonBoxPanel, "boxes.luxury.btn_one"}},
         .brings = {{"LuxuryBox", -1}},
         .isDraw = true},
        {.name = "the jackpot",
         .save = "passed up to 1-9, 500 diamonds",
         .window = JackPotWindow,
         .taps = {{JackPotWindow, "btn_ads"}},
         .isDraw = true},
        {.name = "the free wheel",
         .save = "passed up to 1-9",
         .window = NewSpinPanel,
         .payload = NewSpinPanelItem{1, 6},
         .taps = {{NewSpinPanel, "btn_lowspin"}},
         .isDraw = true},
        {.name = "a gift of the week",
         .save = "passed up to 1-9",
         .window = DaySevenPanel,
         .open = [] { SevenDayManager::Instance()->BtnClickAction(); },
         .taps = {{DaySevenPanel, "btn_receive"}},
         .brings = {{"Coin", 500}}},
        {.name = "a letter",
         .save = "passed up to 1-9",
         .window = MailWindows,
         .taps = {{MailWindows, "list_mail[0].btn_confirm"}},
         .brings = {{"letters", -1}, {"Coin", 500}, {"Diamond", 20}}},
        {.name = "candy's worth",
         .save = "passed up to 1-9, 900 of Candy",
         .window = SugarShopPanel,
         .taps = {{SugarShopPanel, "com_shoplist[0].btn_buy"}, {SugarShopBuyTipWindow, "btn_yes"}},
         .brings = {{"Candy", -900}, {"candy's worth 1", 1}}},
        {.name = "a pack",
         .save = "passed up to 1-30, 900 diamonds",
         .window = ShopPanel,
         .payload = ShopPanelItem{1},
         .taps = {{ShopPanel, "list_gift[1].btn_buy"}},
         .brings = {{"Diamond", -240}, {"LuxuryBox", 2}, {"Token", 1500}}},
        {.name = "energy",
         .save = "passed up to 1-9, 0 energy, 900 diamonds",
         .window = PowerWindow,
         .open = [] { FairyUIManager::Instance()->ShowPowerWindow({}); },
         .taps = {{PowerWindow, "lab_mid.btn_buy"}},
         .brings = {{"Diamond", -60}, {"Power", 10}}},
        {.name = "a ticket",
         .save = "passed up to 1-9, 0 of Ticket, 900 diamonds",
         .window = TicketWindow,
         .taps = {{TicketWindow, "lab_item.btn_buy"}},
         .brings = {{"Diamond", -10}, {"Ticket", 1}}},
        {.name = "coins",
         .save = "passed up to 1-9, 900 diamonds",
         .window = ShopPanel,
         .payload = ShopPanelItem{3},
         .taps = {{ShopPanel, "list_coin[0].btn_buy"}},
         .brings = {{"Diamond", -20}, {"Coin", 1600}}},
        {.name = "candy's change",
         .save = "passed up to 1-9, 900 of Candy",
         .window = SugarSwitchWindow,
         .taps = {{SugarSwitchWindow, "btn_claim"}},
         .brings = {{"Candy", -900}, {"Coin", 180}}},
    };
    return deeds;
}

/// Does one deed again and again, each time from the same disk, and ends the program in the middle of a
/// write.
class Unlucky {
public:
    Unlucky(const Deed& deed, std::uint64_t seed)
        : deed_(deed), diary_(std::string("killed while buying ") + deed.name),
          player_({.save = deed.save, .seed = seed, .framesPerSecond = 30}) {
        player_.RestartAt(Morning); // by then some energy has come back
        before_ = Owned();
        // The copy is taken between two programs, after the old one has written what it writes at
        // its end, so that it goes with what before_ holds.
        player_.Restart({}, [this] { disk_.emplace(); });
    }

    int Play() {
        // The cuts count from 1, so 0 stands for a try without one. It has to come first, because
        // CheckTrade and Cut compare with its result and the loop needs its number of writes. With
        // 5 writes the deed is tried 6 times in all.
        after_ = Try(0);
        CheckTrade();
        // Copied, because a later try that reaches its end sets the shared number again.
        const int writes = *writes_;
        for (int write = 1; write <= writes; ++write)
            Cut(write);
        std::printf("%s: %s, in %d writes\n", deed_.name, Changes(before_, after_).c_str(), writes);
        return diary_.Faults();
    }

private:
    void CheckTrade() {
        if (after_ == before_)
            diary_.Fault("it changes nothing");
        // The names of both sides are joined, so that something which is wholly gone afterwards is
        // compared too. Only the names matter here; the counts come from Gain.
        Possessions names = after_;
        names.insert(before_.begin(), before_.end());
        for (const auto& [name, count] : names) {
            const int gain = Gain(before_, after_, name);
            const auto said = deed_.brings.find(name);
            // What the table does not name has to stay as it was, hence 0. In a draw the number is
            // a lower bound: ten boxes may take 1410 diamonds but not 1411, and what is not named
            // may grow but not shrink.
            const int meant = said == deed_.brings.end() ? 0 : said->second;
            if (deed_.isDraw ? gain < meant : gain != meant)
                diary_.Fault("it brings " + std::to_string(gain) + " of " + name + " and not " +
                             std::to_string(meant));
        }
    }

    // For "a weapon" the next program may find 6000 coins fewer and weapon 110, or neither; the
    // coins gone without the weapon are a fault. A draw is held to the exact result of the first
    // try as well, so its prize must not vary between tries.
    void Cut(int write) {
        const Possessions now = Try(write);
        if (now != after_ && now != before_)
            diary_.Fault("half of it lasts when write " + std::to_string(write) +
                         " is cut: " + Changes(before_, now) + "\n  and not " + Changes(before_, after_));
    }

    /// Answers what the next program finds.
    Possessions Try(int fatalWrite) {
        // The parent forks between two programs, with the disk put back. It waits for the child
        // and only then starts its next program, which reads what the child has left. The exit
        // status is not asked for, as an early end is expected.
        player_.Restart({}, [&] {
            disk_->Restore();
            const pid_t child = fork();
            // Buy does not return; otherwise the child would go on with the work of the parent.
            if (child == 0)
                Buy(fatalWrite);
            waitpid(child, nullptr, 0);
        });
        return Owned();
    }
    [[noreturn]] void Buy(int fatalWrite) noexcept {
        try {
            player_.RestartAt(Morning);
            TestNeed::Instance()->noGuid = true;
            if (deed_.open)
                deed_.open();
            else
                player_.Show(deed_.window, deed_.payload);
            player_.Run(1);
            // The count starts once the window has been open for a second, so the writes of
            // starting and of showing it are not among those that are cut.
            Writes::Count(fatalWrite);
            for (const auto& [window, path] : deed_.taps)
                player_.Tap(window, path);
            // Gives what the taps have begun twelve seconds to finish before the program ends.
            player_.Run(12);
            player_.Restart({}, [this] { // the end of the program writes, too
                *writes_ = Writes::Counted();
                // Unlike exit, _exit runs no destructors of statics and does not flush output
                // buffers inherited from the parent, whose text would otherwise appear twice.
                _exit(0);
            });
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "%s: %s\n", deed_.name, fault.what());
        }
        _exit(0);
    }

    /// With the letters that wait to be opened.
    Possessions Owned() {
        // The entry is there even at 0, so two states without letters compare as equal. The table
        // uses the same name: opening one letter is -1.
        Possessions all = OwnedNow();
        all["letters"] = static_cast<int>(std::ranges::count_if(LettersOf(player_), &Mail::CheckAlert));
        return all;
    }

    const Deed& deed_;
    Diary diary_;
    ScriptedPlayer player_;
    std::optional<DiskCopy> disk_;       ///< before the deed
    // The child sets it and the parent reads it, so it has to lie in memory that both share; a
    // plain member would change only in the copy of the child.
    int* const writes_ = Shared<int>(1); ///< of the last deed that was done to its end
    Possessions before_, after_;
};

} // namespace

int KillWhileBuying(const Order& order) {
    return SideBySide(Chosen(Deeds(), order),
                      [&](const Deed& deed) { return Unlucky(deed, order.seed).Play(); });
}
