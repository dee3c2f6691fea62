// The week of masks and the winter fair, with all that hangs on their dates.
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "engine/ui/Ui.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/side/PhotoMgr.h"
#include "rules/side/TowerDefenseMgr.h"
#include "support/GameTest.h"

namespace {

using namespace std::chrono_literals;
using enum PanelName;
constexpr PanelName Masks = HalloweenSignWindow, Fair = ChrisCharacterWindow;

struct FestivalsTest : GameTest {
    static FestivalManager& Festivals() { return *FestivalManager::Instance(); }
    // Returns with the success window up. The tests that use it go on with CloseReward, since a
    // reward window comes with the win.
    void WinPhotoJob(const char* job) {
        StartMission(job);
        Win();
        AwaitWindow(SuccessWindow);
    }
    void CloseReward() {
        Tap(GetRewardWindow, "btn_close");
        AwaitGone(GetRewardWindow);
    }
    // Writes down the page of the first three gifts in order, a space after each, as in "due due
    // waiting ". A cell on none of the four pages adds nothing, so the text comes out too short
    // and the comparison fails.
    std::string States() const {
        std::string pages;
        for (const char* cell : {"list_giftgroup[0]", "list_giftgroup[1]", "list_giftgroup[2]"})
            for (const char* page : {"locked", "waiting", "due", "taken"})
                if (IsOnPage(Masks, std::string(cell) + ".state", page))
                    pages += std::string(page) + " ";
        return pages;
    }
};

TEST_F(FestivalsTest, EachDayWithAPictureHasAGiftThatWaits) {
    Give("passed up to 1-4");
    Show(Masks);
    EXPECT_EQ(States(), "waiting locked locked ");
    Tap(Masks, "list_giftgroup[0]");
    EXPECT_FALSE(Festivals().IsRewardGot(0)) << "nothing was done for it";

    // Two days with one picture job each, and the gifts are left lying. On the third day both are
    // due and the third one waits for its own job.
    WinPhotoJob("Photo_01_01");
    CloseReward();
    EXPECT_EQ(Count(ItemType::LuxuryBox), 1) << "the first box ever is the good one";
    Restart(24h);
    WinPhotoJob("Photo_01_02");
    CloseReward();
    Restart(24h);

    Show(Masks);
    EXPECT_EQ(States(), "due due waiting ");
    const int coins = Count(ItemType::Coin);
    Tap(Masks, "list_giftgroup[0]", 2);
    EXPECT_FALSE(CanTap(Masks, "list_giftgroup[1]") || CanTap(Masks, "btn_close")) << "while it is claimed";
    EXPECT_TRUE(IsOnPage(Masks, "UIstate", "day3")) << "still today";
    CloseReward();
    EXPECT_EQ(Count(ItemType::Coin), coins + 1500);
    EXPECT_EQ(States(), "taken due waiting ");
    EXPECT_EQ(Child(Masks, "list_giftgroup[0].gloader_reward").Turn(), 0) << "it no longer rocks";
    // The restart shows that the claim was saved, and saved for the first gift alone.
    Restart();
    EXPECT_TRUE(Festivals().IsRewardGot(0) && !Festivals().IsRewardGot(1));

    WinPhotoJob("Photo_01_03");
    CloseReward();
    Show(Masks);
    const int boxes = Count(ItemType::AirdropBox);
    // The third gift is taken before the second, so the order of claiming must not matter. Only
    // one of the two holds an airdrop box, hence one more in the end.
    for (const char* gift : {"list_giftgroup[2]", "list_giftgroup[1]"}) {
        Tap(Masks, gift);
        CloseReward();
    }
    EXPECT_EQ(States(), "taken taken taken ");
    EXPECT_EQ(Count(ItemType::AirdropBox), boxes + 1);
}

TEST_F(FestivalsTest, TheChainGoesOnByOneDayAndEndsWithItsLast) {
    Festivals().SetTaskComplete();
    EngineNotifications::RaiseGotServerTime();
    EXPECT_EQ(Festivals().CurrentDay(), 0) << "the same day";
    // Three days away move the chain by one day, not by three: it goes on from the last completed
    // day, whatever time has passed.
    Restart(72h);
    EXPECT_EQ(Festivals().CurrentDay(), 1);
    FestivalDatas record = Festivals().Save();
    // A saved record that doesn't fit: day 99 with a list of one entry. Loading has to bring it
    // back to 6, the last of seven days counted from 0.
    record.GetRewardTime = 99;
    record.HalloTaskCompletelist = {true};
    Festivals().Load(&record);
    EXPECT_EQ(Festivals().CurrentDay(), 6) << "from a time with other days";
    // Completing the last day and adding one more must not lead beyond 6.
    Festivals().SetTaskComplete();
    Festivals().TestAddDay();
    EXPECT_EQ(Festivals().CurrentDay(), 6);
}

TEST_F(FestivalsTest, TheHubLeadsToTheMasksAndAfterTheirLastGiftToTheJobs) {
    TestNeed::Instance()->noGuid = true;
    Give("passed up to 2-1");
    Show(HomePanel);
    EXPECT_TRUE(Sees(HomePanel, "btn_masks.badge"));
    Tap(HomePanel, "btn_masks");
    Tap(Masks, "btn_close");
    AwaitGone(Masks);
    EXPECT_FALSE(Sees(HomePanel, "btn_masks.badge"));
    Skip(std::chrono::hours(24));
    EXPECT_TRUE(Sees(HomePanel, "btn_masks.badge")) << "he was there at midnight";
    Tap(HomePanel, "btn_masks");
    Tap(Masks, "btn_play");
    AwaitWindow(ChoosePanel);
    EXPECT_TRUE(IsOnPage(ChoosePanel, "tab", "photos"));
    FestivalDatas record = Festivals().Save();
    // With all seven gifts taken the masks have nothing left to give, so the hub's button skips
    // their window and opens the photo jobs directly.
    record.halloRewardGetlist.assign(7, true);
    Festivals().Load(&record);
    Tap(ChoosePanel, "btn_back");
    Tap(HomePanel, "btn_masks");
    AwaitWindow(ChoosePanel);
    EXPECT_TRUE(IsOnPage(ChoosePanel, "tab", "photos"));
}

TEST_F(FestivalsTest, TheFairIsThereUntilItsLastHour) {
    // The fair closes when January 10 begins. At 22:55 the day before, 65 minutes are left, and
    // the text rounds them down to "0 d 1 h".
    Begin({.save = "passed up to 1-3, owns weapon 101", .date = "2022-01-09 22:55:00"});
    Show(HomePanel);
    AwaitWindow(Fair); // by itself
    EXPECT_EQ(TextOf(Fair, "text_endtime"), "0 d 1 h left");
    // The holder gets its figures some time after the window opens. The next line follows the
    // pointer, so it has to wait for them.
    Wait("the pair", [] { return Child<ui::Holder>(Fair, "Ggraph_mode_axis").Held() != nullptr; });
    const SceneObject& pair = *Child<ui::Holder>(Fair, "Ggraph_mode_axis").Held();
    // The rotation is copied, because pair refers to the living object, which turns on while the
    // frames run.
    const glm::quat before = pair.place.Rotation();
    RunFrames(3);
    EXPECT_NE(pair.place.Rotation(), before);
    Tap(Fair, "btn_close");
    AwaitGone(Fair);
    // The first entry names std::pair so that the loop can tell the type of the list; the others
    // may then be bare braces.
    for (const auto& [button, leadsTo] : {std::pair{"btn_sugarshop", SugarShopPanel},
                                          {"btn_lottery", CommonBoxPanel},
                                          {"btn_event", ChoosePanel}}) {
        Show(HomePanel);
        Tap(HomePanel, "btn_christmas");
        AwaitWindow(Fair);
        Tap(Fair, button);
        AwaitWindow(leadsTo);
        AwaitGone(Fair);
        EXPECT_FALSE(Sees(HomePanel));
        // Each round has to begin on the home panel again, so the panel that the button led to is
        // put away.
        Windows().HidePanelNew(leadsTo);
    }
    RestartAt("2022-01-10 00:00:00");
    Show(HomePanel);
    Run(1);
    EXPECT_FALSE(Sees(Fair) || Sees(HomePanel, "btn_christmas"));
}

TEST_F(FestivalsTest, TwoFilmsADayAreOfferedForMoreCandy) {
    // Films 0 and 1 are offered and counted as 1 and 2. The third push must open nothing, so the
    // round ends before a tap on a window that isn't there.
    for (int film = 0; film < 3; ++film) {
        MissionsManager::Instance()->TryPushVipOrAD(MissionType::Tower);
        EXPECT_EQ(Sees(AdsSugarWindow), film < 2);
        if (film == 2)
            break;
        Tap(AdsSugarWindow, "btn_ads");
        WatchFilm();
        CloseReward();
        EXPECT_EQ(TowerDefenseMgr::Instance()->Today().showAdsTime, film + 1);
    }
}

} // namespace
