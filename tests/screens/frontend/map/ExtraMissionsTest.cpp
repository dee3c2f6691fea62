/*
 * Follows the chain of extra missions on its strip of the map: which link is chosen, what it pays,
 * where a race leads back to and when the trike is handed over. OpenStrip brings the map to the
 * strip, Chosen reads the link from the window manager, and progress is made by one played race
 * and otherwise by Give. The chain keeps its own record, so the tests also check that the campaign
 * has not moved along with it.
 */
#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/racing/RacingCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/Fit.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/ExMissionMgr.h"
#include "screens/arsenal/library/WuqikuPanel.h"
#include "support/GameTest.h"

namespace extra_missions_test {

constexpr PanelName Map = PanelName::NewChoosePanel;

class ExtraMissionsTest : public GameTest {
protected:
    /// Or comes back to it.
    void OpenStrip() {
        TestNeed::Instance()->noGuid = true;
        QVSDKManager::Instance()->commentcontrol = false;
        Show(Map);
        // The button is tapped only if it is there, so the call works on a map that already stands
        // on the strip.
        if (Sees(Map, "btn_extra"))
            Tap(Map, "btn_extra");
    }
    // Ask only after the strip has been opened, for the entity is dereferenced as it is.
    static std::string Chosen() { return Windows().exEntity->id; }
    // Both the furthest level and the one played last must stay where the campaign left them,
    // whatever was won on the strip. The chapter is fixed to the first.
    void ExpectCampaignAt(const char* furthest, int lastWon) {
        const MissionsManager& missions = *MissionsManager::Instance();
        EXPECT_EQ(missions.GetMaxUnlockedLevel()->id, furthest);
        EXPECT_EQ(missions.GetLastPlayChapterAndLevel().chapter, 1);
        EXPECT_EQ(missions.GetLastPlayChapterAndLevel().level, lastWon);
    }
};

TEST_F(ExtraMissionsTest, AWonRaceLeadsBackToTheNextLink) {
    Give("passed up to 1-12, 5 energy");
    OpenStrip();
    EXPECT_EQ(Chosen(), "Task_01_01");
    EXPECT_EQ(TextOf(Map, "card.reward"), "3750");
    Tap(Map, "link2.btn_level");
    EXPECT_EQ(Chosen(), "Task_01_01") << "that one is closed";
    Run(4);
    Tap(Map, "card.btn_start", 2);
    AwaitFight();
    EXPECT_EQ(Count(ItemType::Power), 4);
    EXPECT_EQ(GameController::Instance()->CurRacingEntity()->id, "Racing_01_01");
    // Ends the race as won without driving it.
    RacingCtrl::Instance->SetCurMissionState(MissionState::Pass);
    Tap(PanelName::SuccessWindow, "btn_next");
    // The map can be in sight while the loading still runs, so both are asked.
    Wait("the map", [] { return Sees(Map) && !LoadingSceneManager::IsLoading(); });
    EXPECT_EQ(Chosen(), "Task_01_02");
    EXPECT_EQ(Windows().uiType, SelectType::Exmission);

    Press("Left");
    RunFrames(2);
    EXPECT_EQ(Chosen(), "Task_01_01");
    // A link that was won pays a tenth from then on: 3750 has become 375.
    EXPECT_EQ(TextOf(Map, "card.reward"), "375");
    // The first Escape leaves only the strip. The map stays, with the next level of the campaign
    // chosen.
    Press("Escape");
    RunFrames(2);
    EXPECT_TRUE(Sees(Map));
    EXPECT_EQ(Windows().curmissionEntity->id, "Main_01_13");
    ExpectCampaignAt("Main_01_12", 12);
}

TEST_F(ExtraMissionsTest, ItsCardKnowsWhetherBetterPartsWillDo) {
    // The rows are const for the game, so the test casts to raise the zoom asked for. Mission and
    // level have to agree on 11, which parts for weapon 110 do not reach. The button therefore
    // leads to the library instead of the upgrades.
    auto& mission = const_cast<MissionEntity&>(*ConfigManager::Instance()->GetMissionEntity("Main_11_01"));
    mission.maxZoom = 11;
    const_cast<LevelEntity&>(*ConfigManager::Instance()->GetLevelEntity(mission.level)).zoom = 11;
    Give("passed up to 1-12, holds weapon 110, passed Racing_01_01");
    OpenStrip();
    EXPECT_EQ(Chosen(), "Task_01_02");
    Tap(Map, "card.btn_upgrade");
    ASSERT_TRUE(Sees(PanelName::WuqikuPanel)) << "they would for 1-13";
    const auto& shown = WindowOf<WuqikuPanel>(PanelName::WuqikuPanel).SelectID();
    // The proposed weapon is judged at its highest level, as it need not be good enough in the
    // state in which it is found.
    EXPECT_TRUE(Fit::Of(*WeaponManager::InitWeaponData(shown, WeaponManager::MAX_LEVEL), mission).IsEnough())
        << shown;
}

TEST_F(ExtraMissionsTest, TheWholeChainPaysTheTrikeOnce) {
    Give("passed up to 1-12, 5 energy");
    const auto ownsTrike = [] { return RacingCarMgr::Instance()->CheckCarUnlock("102"); };
    // The trike comes on reaching the tenth link, so after nine wins: at place 9 there is no
    // reward window, at place 10 there is. Each link is passed only after the checks, since that
    // moves the chain on.
    for (int place = 1; place <= 10; ++place) {
        OpenStrip();
        const ExMissionEntity& link = *Windows().exEntity;
        EXPECT_EQ(ExMissionMgr::PlaceOf(link), std::to_string(place) + "/10");
        EXPECT_EQ(Sees(Map, "link9.prize"), place < 10);
        Run(1);
        EXPECT_EQ(Sees(PanelName::GetRewardWindow), place == 10);
        EXPECT_EQ(ownsTrike(), place == 10);
        Give("passed " + link.missionId);
        // Halfway the game starts anew, so the places after this depend on what was saved.
        if (place == 5)
            Restart();
    }
    Restart();
    OpenStrip();
    Run(1);
    EXPECT_FALSE(Sees(PanelName::GetRewardWindow));
    EXPECT_TRUE(ownsTrike());
    EXPECT_EQ(Chosen(), "Task_01_10");
    ExpectCampaignAt("Main_01_12", 12);
}

TEST_F(ExtraMissionsTest, TheRecordKeepsWhatTheTableHasLost) {
    // One id that the table does not know, one that it does, and that one a second time with its
    // flags at their defaults.
    const ExMissionDatas stored{{{"Task_09_99", true, true}, {"Task_01_02", false, true}, {"Task_01_02"}},
                                true};
    ExMissionMgr& links = *ExMissionMgr::Instance();
    links.Load(&stored);
    const ExMissionDatas kept = links.Save();
    // Ten links of the table and the unknown one. The repeated id adds no entry, and its empty
    // flags do not wipe those of the first, as the check of chain[1] shows.
    EXPECT_EQ(kept.exDatalist.size(), 11u);
    EXPECT_EQ(kept.exDatalist.front().id, "Task_09_99");
    EXPECT_TRUE(kept.exDatalist.front().pass && kept.FreeCarGet);
    const ExMissionMgr::Links chain = ExMissionMgr::GetExChapterList(1);
    EXPECT_TRUE(links.CheckLevlAniShow(*chain[1]));
    EXPECT_FALSE(links.CheckLevlAniShow(*chain[0]));
    EXPECT_FALSE(ExMissionMgr::CheckLevelPassLast(*chain[0]));
    EXPECT_TRUE(ExMissionMgr::GetExChapterList(2).empty());

    EXPECT_FALSE(ExMissionMgr::CheckTheFirstExIsPass());
    // With this switch the first link counts as passed although the record says otherwise.
    TestNeed::Instance()->testLevel = true;
    EXPECT_TRUE(ExMissionMgr::CheckTheFirstExIsPass());
}

} // namespace extra_missions_test
