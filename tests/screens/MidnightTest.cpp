// What stands open over midnight shows the new day, as if it had just been opened.
#include "WindowsTest.h"
#include "app/GameManager.h"
#include "core/PanelName.h"
#include "data/records/ModeRecords.h"
#include "rules/side/GambleManager.h"
#include "rules/side/PhotoMgr.h"
#include "rules/side/TowerDefenseMgr.h"

#include <regex>

namespace {

using enum PanelName;
using namespace std::chrono_literals;

// Compares a window that stayed open over midnight with the same window opened afresh, by reading
// both into maps from the way of each element to what it shows.
class MidnightTest : public WindowsTest {
protected:
    // The day starts at 10 o'clock, which the time skipped below counts on.
    MidnightTest() : WindowsTest(10) {}

    using Shown = std::map<std::string, std::string>;

    /// Whatever a day counts is used up.
    static void UseUpToday() {
        GameManager& game = *GameManager::Instance();
        for (DailyValue<int>* value :
             {&game.IsWatchVideoGetCoin, &game.IsWatchVideoGetDiamond, &game.IsNormalSignIn})
            value->Set(1);
        game.TodayUpgradedTimeByVideo.Set(3);
        // Used up means 0 here, unlike the values above.
        game.WeaponTrialTimes.Set(0);
        const TowerData full{
            .prevPlayDate = "2026-05-13", .todayCandyNum = 300, .todayMoneyNum = 600, .showAdsTime = 2};
        TowerDefenseMgr::Instance()->Load(&full);
        GambleManager::Instance()->SaveFirstJoin();
        PhotoMgr::Instance()->RegisterTouristComplete(); // or the first jobs stay
    }
    /// Texts, pictures and pages, by the way to them. Clocks run on.
    static void Read(const ui::Object& object, const std::string& way, Shown& shown) {
        // Running clocks differ between two readings, so a digit followed later by a colon, " h"
        // or " min" is read as "a time", as in "12:30" or "5 h".
        static const std::regex clock("\\d.*(:| h| min).*");
        if (!object.IsVisible())
            return;
        const auto* group = dynamic_cast<const ui::Group*>(&object);
        if (!group) {
            const std::string text = object.GetText();
            shown[way] = (std::regex_search(text, clock) ? "a time" : text) + "|" + object.GetIcon();
            return;
        }
        // Pages are joined under the group's own way: two controllers on pages 0 and 2 give
        // "|0|2".
        for (const auto& controller : group->Controllers())
            shown[way] += "|" + std::to_string(controller->Page());
        // The index keeps siblings of the same name apart, which would otherwise overwrite each
        // other in the map.
        for (std::size_t i = 0; i < group->Children().size(); ++i)
            Read(*group->Children()[i], way + "." + group->Children()[i]->name + std::to_string(i), shown);
    }
    static Shown Read(PanelName window) {
        Shown shown;
        Read(*WindowOf(window).mainUI, "", shown);
        return shown;
    }
};

TEST_F(MidnightTest, AnOpenWindowShowsTheNewDay) {
    constexpr int photos = 4;
    // These two would differ between any two openings, midnight or not.
    const std::set<PanelName> drawnAnew{SupplyBoxOpenPanel, EquipmentUpgradeWinow}; // at each show
    for (const PanelName window : AllOf(PanelSide::OutGame)) {
        if (drawnAnew.contains(window))
            continue;
        // Each window needs its own fresh start, since the one before has already crossed
        // midnight.
        Begin();
        UseUpToday();
        // Leads from 10:00:00 to 23:59:50, so the 12 seconds run below end just after midnight
        // with the window open.
        Skip(13h + 59min + 50s);
        Windows().PassIndex = photos;
        Open(window);
        Run(12);
        if (!Sees(window))
            continue;
        const Shown before = Read(window);
        Windows().HidePanelNew(window);
        // Set again so that the second opening asks for the same page as the first.
        Windows().PassIndex = photos;
        Open(window);
        Run(1);
        // Differences are added as failures one by one, so a single run names every element that
        // kept the old day.
        for (const auto& [way, what] : Read(window))
            if (const auto old = before.find(way); old == before.end() || old->second != what)
                ADD_FAILURE() << NameOf(window) << way << ": " << (old == before.end() ? "-" : old->second)
                              << " -> " << what;
    }
}

} // namespace
