/*
 * Plays duels and team matches in their arenas, from the first shot to the points, tokens and
 * ladder that follow. Begin loads an arena and returns when shooting is possible. Hits are mostly
 * dealt through Hit, which skips aiming, and scores, timers or damage are set by hand to reach a
 * late moment quickly. Both kinds of match are reached through their controllers' Instance, so
 * Duel and Teams can be used once a fitting arena is loaded. Several tests leave or close the game
 * midway, because a result must count once however the player goes.
 */
#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "core/Layers.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "engine/physics/Colliders.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/sound/Source.h"
#include "engine/ui/contents/Holder.h"
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "gameplay/pvp/PvpMultiVirtualPlayerCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "gameplay/pvp/PvpSoloCtrl.h"
#include "gameplay/pvp/PvpSoloVirtualPlayerCtrl.h"
#include "main/Game.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/pvp/PvpMgr.h"
#include "support/GameTest.h"
#include "support/Outfit.h"

namespace {

using namespace std::chrono_literals;
using enum PanelName;

constexpr auto Head = HitPos::Head, Body = HitPos::Body;

class MatchTest : public GameTest {
protected:
    // No tokens, so a payout can be compared as a plain sum; the diamonds pay for coming back into
    // a team match.
    MatchTest() : GameTest({.save = "passed up to 2-3, 0 of Token, 100 diamonds"}) {}

    // Neither this nor Teams checks for null. Here the arenas ending in 01 and 03 go with Duel,
    // those ending in 02 and 04 with Teams.
    static PvpSoloCtrl& Duel() { return *PvpSoloCtrl::Instance; }
    static PvpMultiCtrl& Teams() { return *PvpMultiCtrl::Instance; }
    void AwaitRound() {
        Wait(
            "the fight", [] { return MissionCtrl::IsSniping(); }, 20);
    }
    // Hides the base fixture's Begin inside these tests, so the name here means loading an arena.
    void Begin(const char* arena) {
        LoadMission(arena);
        AwaitRound();
        RunFrames(2);
    }
    // A template, because the player and the two kinds of opponent are different classes that
    // share the shape of OnHit. The default damage fells anybody who can be hurt; a damage of 1
    // merely wounds.
    template <class Fighter> static void Hit(Fighter& fighter, HitPos pos, float damage = 1e6f) {
        fighter.OnHit(damage, {}, nullptr, 0, {}, pos, HitType::Bullet);
    }
    // True just while the sound plays, so it has to be asked right after the hit, before time runs
    // on.
    static bool HearsHit() {
        return std::ranges::any_of(GetWorld().FindAll<sound::Source>(), [](const sound::Source* each) {
            return each->clip == "HitNpc" && each->IsPlaying();
        });
    }
    /// Of the sides of a team match, in the order in which they were made.
    static std::vector<PvpMultiVirtualPlayerCtrl*> Side(PvpCamp side) {
        std::vector<PvpMultiVirtualPlayerCtrl*> found = GetWorld().FindAll<PvpMultiVirtualPlayerCtrl>();
        // Keeps the order of those that remain, so an index means the same fighter as long as the
        // world's list does not change.
        std::erase_if(found, [side](const auto* each) { return each->CurCamp() != side; });
        return found;
    }
};

TEST_F(MatchTest, ADuelIsWonWithTwoPointsAndClimbsTheLadder) {
    Begin("Pvp_01_01");
    Hit(*Duel().otherCtrl, Body, 1);
    EXPECT_TRUE(HearsHit());
    Duel().otherCtrl->curHp = 100; // the rifle is a new one
    // Real shots at the head, a second apart, until he falls. After five without success the loop
    // ends and the wait below fails.
    for (int shots = 0; Duel().otherCtrl->IsAlive() && shots < 5; ++shots, Run(1))
        ShootAt(HeadOf(*Duel().otherCtrl));
    AwaitWindow(PvpSoloGetScoreWindow);
    const auto& signs = FairyUIManager::Instance()->GetPanelObj(KillNodePanel)->Children();
    // The first group among the children is the sign of the kill. It has to begin beyond the end
    // of the two heads, or it would cover the score.
    const auto banner = std::ranges::find_if(
        signs, [](const auto& each) { return dynamic_cast<const ui::Group*>(&*each) != nullptr; });
    ASSERT_NE(banner, signs.end());
    EXPECT_GT((*banner)->Position().y, Child(PvpScoreInfoPanel, "head").InRoot().End().y);
    EXPECT_EQ(Duel().selfKillNum, 1);
    // Kept for its address alone: the next round makes a new player, and the old one must not be
    // used after that.
    const PvpPlayerCtrl* firstLife = Duel().selfCtrl.Get();
    AwaitWindow(PvpMissionBiefingPanel);
    EXPECT_NE(Duel().selfCtrl.Get(), firstLife);
    EXPECT_TRUE(Duel().otherCtrl->IsAlive());

    AwaitRound();
    RunFrames(2);
    Hit(*Duel().selfCtrl, Body); // both fall: the first one counts
    Hit(*Duel().otherCtrl, Body);
    Run(2.5);
    EXPECT_EQ(Duel().selfKillNum + Duel().otherKillNum, 2);
    // One point came from the first round, and one fall counts in the second, so it stands 2:0 or
    // 1:1. At 1:1 a third round has to decide.
    if (Duel().selfKillNum == 1) {
        AwaitRound();
        RunFrames(2);
        Hit(*Duel().otherCtrl, Body);
    }
    AwaitWindow(PvpAccomplishWindow);
    const int change = Duel().GetSelfScore();
    EXPECT_EQ(change, Duel().otherKillNum == 0 ? 30 : 25);
    const int place = Duel().otherKillNum == 0 ? 360 : 310, sum = 220 + place + 10; // one by the head
    // At 2:0 the sum is 220 + 360 + 10 = 590, and four tenths more make 826. At 2:1 it is 540 and
    // becomes 756.
    EXPECT_EQ(Count(ItemType::Token), sum + sum * 4 / 10);
    Run(0.5);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), change);
    Minimise(1s);
    Run(0.5);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), change) << "nothing can be left any more";

    Tap(PvpAccomplishWindow, "btn_next");
    AwaitWindow(PVPupPanel);
}

TEST_F(MatchTest, ABulletMeetsAllThatIsDrawnOfTheOpponent) {
    Begin("Pvp_01_01");
    const PvpSoloVirtualPlayerCtrl& other = *Duel().otherCtrl;
    // The cross product of up and the line of sight lies level and square to that line, so the
    // grid below faces the camera wherever the two stand.
    const glm::vec3 eye = MissionCtrl::Player()->playerCamera->GetPlace().Position(), chest = ChestOf(other),
                    right = glm::normalize(glm::cross(glm::vec3(0, 1, 0), chest - eye));
    int drawn = 0, hit = 0;
    // A grid in steps of 0.04, 1.2 wide and 1 high from the chest upwards, about 750 points.
    // Points where the sight line meets no visible part are passed over.
    for (float x = -0.6f; x < 0.6f; x += 0.04f)
        for (float y = 0; y < 1; y += 0.04f) {
            const glm::vec3 point = chest + right * x + glm::vec3(0, y, 0);
            if (std::ranges::none_of(other.Object().GetAll<picture::ModelRenderer>(), [&](const auto* part) {
                    return part->IsActive() && part->Shown() &&
                           picture::HitSkin(*part, eye, glm::normalize(point - eye));
                }))
                continue;
            ++drawn;
            // Adds at most one for a point, however often he is found along the line, so that hit
            // and drawn can be compared.
            hit += std::ranges::count(InLine(eye, point), &other) > 0;
        }
    // Without this the test would also pass when nothing was drawn, as 0 equals 0.
    EXPECT_GT(drawn, 50);
    EXPECT_EQ(hit, drawn);
}

TEST_F(MatchTest, WhoFallsWhileHeReloadsSeesHisOpponentWithoutTheScope) {
    Begin("Pvp_01_01");
    const picture::Camera& eye = *MissionCtrl::Player()->playerCamera;
    // Taken before the scope is raised; a smaller angle later means that the scope is in use.
    const float view = eye.fieldOfView;
    Run(1);
    Press("MouseRight");
    Run(1);
    EXPECT_LT(eye.fieldOfView, view);
    Press("MouseLeft");
    Run(2);
    Press("R");
    Run(1.5);
    Hit(*Duel().selfCtrl, Body);
    RunFrames(2);
    // Looks 25 times, a tenth of a second apart, since the scope might return for a moment when
    // the reload would have ended. The angle has to be exactly the first one.
    for (int looks = 0; looks < 25; ++looks, Run(0.1))
        ASSERT_EQ(eye.fieldOfView, view) << looks;
}

TEST_F(MatchTest, ADuelShowsTheTwoWhoFightBeforeAndAfterIt) {
    Give("owns gear 4, wears 4");
    LoadMission("Pvp_01_01");
    AwaitWindow(PvpMissionBiefingPanel);
    // Dresses a figure from the opponent's list of gear and describes it in the same way as the
    // one in the window, so the two texts can be compared.
    const std::string opponent =
        OutfitOf(GearLooks::CreateSuitPlay(PvpMgr::Instance()->pvpPlayerList.front()->equipEntityList));
    const auto expectBoth = [&](PanelName window) {
        const auto worn = [&](const char* who) {
            return OutfitOf(*Child<ui::Holder>(window, who).Held()->Children().front());
        };
        EXPECT_EQ(worn("faces.own"), "sailor office office office ");
        EXPECT_EQ(worn("faces.other"), opponent);
    };
    expectBoth(PvpMissionBiefingPanel);
    AwaitRound();
    Duel().OnSelfWin();
    AwaitWindow(PvpAccomplishWindow);
    expectBoth(PvpAccomplishWindow);
}

TEST_F(MatchTest, WhoeverLeavesADuelHasLostItOnce) {
    // Points are needed first, because a score stops at 0 and a loss would not show. Leaving costs
    // 2: 50 becomes 48, and closing the game in the second duel makes it 46.
    PvpMgr::UploadScore(50, PvpMode::Solo, {});
    Begin("Pvp_01_03");
    GetGame().input.SetFocus(false);
    Run(1);
    EXPECT_NE(Duel().CurMissionState(), MissionState::Paused) << "he may look at another window";
    // Left twice within one duel, which must still cost 2 once. The long run afterwards makes sure
    // that no new round begins behind the notice.
    Minimise(1s);
    Minimise(1s);
    AwaitWindow(PvpDisconnectedWindow);
    Run(12);
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 48);
    EXPECT_EQ(Duel().CurMissionState(), MissionState::Paused);
    EXPECT_FALSE(Sees(PvpMissionBiefingPanel));
    Tap(PvpDisconnectedWindow, "btn_close", 2);
    AwaitWindow(PVPPanel);

    Run(1);
    Begin("Pvp_01_03");
    GetGame().Close();
    Restart();
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 46);
}

TEST_F(MatchTest, WhatIsDecidedCountsAtOnceAndOnce) {
    for (const bool wins : {true, false})
        for (const double later : {0.05, 1.5, 4.0}) {
            SCOPED_TRACE((wins ? "won, and left after " : "lost, and left after ") + std::to_string(later));
            // Uploads the difference, which brings the score to 50 whatever the case before left:
            // after a win at 80 it sends -30.
            PvpMgr::UploadScore(50 - PvpMgr::GetScore(PvpMode::Solo), PvpMode::Solo, {});
            Give("0 of Token");
            // With one point entered by hand, a single fall gives the second and decides the duel.
            Begin("Pvp_01_01");
            (wins ? Duel().selfKillNum : Duel().otherKillNum) = 1;
            if (wins)
                Hit(*Duel().otherCtrl, Body);
            else
                Hit(*Duel().selfCtrl, Body);
            Run(later);
            Minimise(1s);
            Run(8);
            EXPECT_TRUE(Sees(PvpAccomplishWindow));
            EXPECT_FALSE(Sees(PvpDisconnectedWindow));
            GetGame().Close();
            Restart();
            Run(0.2);
            // 50 + 30 for the win, 50 - 4 for the loss. A mere leaving would have cost 2, so 46
            // also shows that the decided result was the one that counted.
            EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), wins ? 80 : 46);
            EXPECT_EQ(Count(ItemType::Token) > 650, wins);
            EXPECT_GT(Count(ItemType::Token), 0);
        }
}

TEST_F(MatchTest, ADuelWhosePlacesSeeNobodyGoesOn) {
    Begin("Pvp_01_01");
    // A place normally lists the points it can see. With those lists empty the next round must
    // still find somewhere to put both fighters.
    for (PvpSoloCtrl::SelfElement& place : Duel().selfElementList)
        place.relationPointList.clear();
    Hit(*Duel().otherCtrl, Body);
    Run(2.5);
    AwaitRound();
    EXPECT_TRUE(Duel().otherCtrl->IsAlive());
}

TEST_F(MatchTest, TheOpponentAnswersAndWins) {
    Begin("Pvp_01_01");
    Duel().otherCtrl->aiEntity.damage = 1e6f;
    Wait(
        "his shot", [this] { return Duel().otherKillNum == 1; }, 20);
    AwaitRound();
    // Set again for the second round, because the first setting went to the opponent of the round
    // before.
    Duel().otherCtrl->aiEntity.damage = 1e6f;
    AwaitWindow(PvpAccomplishWindow);
    EXPECT_EQ(Duel().GetSelfScore(), -4);
    EXPECT_FALSE(Duel().IsWin(PvpCamp::Allied));
}

TEST_F(MatchTest, SomebodyWhoFellComesBackAfterAWhileOrForDiamonds) {
    Begin("Pvp_01_02");
    ASSERT_EQ(Side(PvpCamp::Enemy).size(), 4u);
    // Three and not four, because the player himself fills the last place and is of another class.
    ASSERT_EQ(Side(PvpCamp::Allied).size(), 3u);
    PvpMultiVirtualPlayerCtrl &enemy = *Side(PvpCamp::Enemy)[0], &friendly = *Side(PvpCamp::Allied)[0];
    // A hit from one's own side neither hurts nor sounds, even with a damage that would fell an
    // enemy.
    Hit(friendly, Head);
    EXPECT_TRUE(friendly.IsAlive());
    EXPECT_FALSE(HearsHit());
    Hit(enemy, Body, 1);
    EXPECT_TRUE(HearsHit());
    Hit(enemy, Head);
    EXPECT_EQ(Teams().GetKills(PvpCamp::Allied), 1);
    EXPECT_EQ(Teams().headShootNum, 1);
    // He is still down after 7.5 seconds and back by 8.5. For a while after that he cannot be
    // hurt, so the next hit has no effect.
    Run(7.5);
    EXPECT_FALSE(enemy.IsAlive());
    Run(1);
    EXPECT_TRUE(enemy.IsInvincible());
    Hit(enemy, Head);
    EXPECT_TRUE(enemy.IsAlive());

    // Waits until the player can be hurt again; a hit before that would be lost and the window
    // would never come.
    const auto fall = [&] {
        while (Teams().selfCtrl->IsInvincible())
            Run(0.2);
        Hit(*Teams().selfCtrl, Body);
    };
    fall();
    AwaitWindow(PvpTabWindow);
    const int diamonds = Count(ItemType::Diamond);
    // Two taps cost 10 diamonds once. The player is back within three frames, protected like the
    // others after a return.
    Tap(PvpTabWindow, "btn_re", 2);
    RunFrames(3);
    EXPECT_EQ(Count(ItemType::Diamond), diamonds - 10);
    EXPECT_TRUE(Teams().selfCtrl->IsAlive());
    EXPECT_TRUE(Teams().selfCtrl->IsInvincible());
    AwaitWindow(FightingPanel);
    EXPECT_FALSE(Sees(PvpTabWindow));
}

TEST_F(MatchTest, NobodyAimsThroughAHouse) {
    Begin("Pvp_01_02");
    PvpMultiVirtualPlayerCtrl& enemy = *Side(PvpCamp::Enemy)[0];
    // Counts in how many of 40 searches he finds a target, as a single search may end without one.
    // A count above 0 in the open gives the later 0 its meaning.
    const auto found = [&] {
        int times = 0;
        for (int i = 0; i < 40; ++i) {
            enemy.SeekTarget();
            times += enemy.killTarget ? 1 : 0;
        }
        return times;
    };
    EXPECT_GT(found(), 0);
    for (const glm::vec3 side : {glm::vec3(1, 0, 0), {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}}) {
        SceneObject& wall = GetWorld().Create("Wall");
        wall.SetLayer(static_cast<int>(LayerType::Layer_Collider));
        // Each wall stands 3 away and is 1 thick: for (1, 0, 0) the size is (7, 40, 7) - (6, 0, 0)
        // = (1, 40, 7). With a length of 7 the four reach 3.5 to each side and meet at the
        // corners.
        wall.place.SetPosition(enemy.GetPlace().Position() + side * 3.f);
        wall.Add<physics::BoxCollider>().SetSize(glm::vec3(7, 40, 7) - glm::abs(side) * 6.f);
    }
    RunFrames(2);
    EXPECT_EQ(found(), 0);
}

TEST_F(MatchTest, TheOfferToComeBackStays) {
    Begin("Pvp_01_02");
    while (Teams().selfCtrl->IsInvincible())
        Run(0.2);
    // Tab opens and closes the table. Here it is already open when the player falls, and the
    // second press must not take the offer away.
    Press("Tab");
    Hit(*Teams().selfCtrl, Body);
    Run(0.65);
    Press("Tab");
    Run(2);
    EXPECT_TRUE(CanTap(PvpTabWindow, "btn_re"));
    Teams().PvpEndTest(true);
    RunFrames(2);
    EXPECT_FALSE(CanTap(PvpTabWindow, "btn_re")) << "the match is decided";
}

TEST_F(MatchTest, EqualKillsBringOvertimeAndLateOnesCountForNothing) {
    // The fighters' damage is set to 0 so that none of them scores and the 0:0 holds until the
    // time is up.
    Begin("Pvp_01_04");
    for (PvpMultiVirtualPlayerCtrl* fighter : GetWorld().FindAll<PvpMultiVirtualPlayerCtrl>())
        fighter->aiEntity.damage = 0;
    Press("Tab");
    EXPECT_TRUE(Sees(PvpTabWindow));
    Press("Tab");
    AwaitGone(PvpTabWindow);
    Teams().timer = 0.1f;
    Run(0.3);
    EXPECT_TRUE(Teams().isOT);
    // The clock starts again at otTime; the margin covers the part of the 0.3 seconds that
    // overtime has already used.
    EXPECT_NEAR(Teams().timer, PvpMultiCtrl::otTime, 0.3f);
    // A kill in overtime scores but does not end the match; that happens when the clock runs out
    // at 1:0.
    Hit(*Side(PvpCamp::Enemy)[0], Body);
    EXPECT_TRUE(MissionCtrl::IsSniping());
    Teams().timer = 0.1f;
    Run(0.3);
    EXPECT_EQ(Teams().CurMissionState(), MissionState::Pass);
    // Both fall after the end, so neither side's count may move.
    Hit(*Side(PvpCamp::Enemy)[1], Body);
    Hit(*Teams().selfCtrl, Body);
    EXPECT_EQ(Teams().GetKills(PvpCamp::Allied), 1);
    EXPECT_EQ(Teams().GetKills(PvpCamp::Enemy), 0);
    AwaitWindow(PvpAccomplishWindow);
    EXPECT_EQ(Teams().GetSelfRank(), 1);
    EXPECT_EQ(TextOf(PvpAccomplishWindow, "text_blue"), "1");
}

TEST_F(MatchTest, TheLobbyLeadsThroughBothMatchesAndTheLadderBack) {
    // One ticket for each of the two matches, which leaves 0 at the end.
    Give("2 of Ticket");
    for (const char* tip : {"tip024", "tip027"})
        VariousTimesManager::Instance()->SetGameTipTimes(tip);
    Show(PVPPanel);
    const auto enter = [&](const char* mode) {
        Run(1);
        Tap(PVPPanel, mode);
        Tap(PVPPanel, "btn_start");
        Wait(
            "the match", [] { return MissionCtrl::IsSniping(); }, 60);
        RunFrames(2);
    };
    // A reward window may lie over the ladder, depending on the ranks reached, and has to be
    // closed before Escape can lead back to the lobby.
    const auto goBack = [&] {
        Tap(PvpAccomplishWindow, "btn_next");
        Wait(
            "the ladder", [] { return Sees(PVPupPanel, "btn_next"); }, 10);
        if (Sees(GetRewardWindow))
            Tap(GetRewardWindow, "btn_close");
        Run(1);
        Press("Escape");
        AwaitWindow(PVPPanel);
    };
    enter("btn_danren");
    Hit(*Duel().otherCtrl, Body);
    Run(2.5);
    AwaitRound();
    Hit(*Duel().otherCtrl, Body);
    goBack();
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Solo), 30);
    enter("btn_duoren");
    // Ends the team match as won without playing it. Its 30 points go to a score of their own,
    // apart from the duel's 30.
    Teams().PvpEndTest(true);
    goBack();
    EXPECT_EQ(PvpMgr::GetScore(PvpMode::Multi), 30);
    EXPECT_EQ(Count(ItemType::Ticket), 0);
}

} // namespace
