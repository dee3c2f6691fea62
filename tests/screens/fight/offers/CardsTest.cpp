// Cards: how they are dealt, what stands on them, and how one gets into a mission.
#include "app/GameController.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardMgr.h"
#include "rules/progress/offers/CardTexts.h"
#include "screens/fight/MissionFixture.h"

#include <set>

namespace cards_test {

using enum PanelName;
using Kind = FightAddition::Type;

// CardMgr deals hands and remembers picks, CardTexts writes what stands on a card, and a picked
// card ends up in the staged mission or in CardSelected, depending on the mode. The first tests
// call these directly and narrow the manager's lists so that a random deal has a known outcome.
// The later ones go through the windows for choosing a card and for borrowing a weapon. The mode
// is read from the GameController, so it has to be set before a hand is dealt or a card used.
class CardsTest : public MissionTest {
protected:
    static void Play(MissionType mode) { GameController::Instance()->missionType = mode; }
    // The odds of 10 are the base from which the real odds of a run are worked out in the tests
    // below.
    static std::shared_ptr<FightAddition> RunCard(Kind type, CardQuality quality) {
        auto card = std::make_shared<FightAddition>(type, 1.f);
        card->quality = quality;
        card->odds = 10;
        card->showOn = true;
        return card;
    }
    static long CountOf(const CardMgr::Cards& hand, CardQuality quality) {
        return std::ranges::count(hand, quality, &CardEntity::quality);
    }
    // The mode is set after the mission is staged, so that the window and the mission act under
    // the one asked for.
    void Offer(MissionType mode, bool isFree) {
        StageMission("Main_01_04");
        Play(mode);
        Windows().ShowWeaponTrial(mode, std::make_shared<WeaponTrial>(102, 5), isFree, false);
    }

    CardMgr& cards = *CardMgr::Instance();
};

TEST_F(CardsTest, PlannedHandsComeFirstAndThenEveryChapterDealsThreeWithATrial) {
    Play(MissionType::Special);
    for (const CardMgr::CardPlan& plan : cards.cardPlanList) {
        const CardMgr::Cards hand = cards.GetCards(MissionType::Special);
        // The cards of a plan may be dealt in any order, so only the contents are compared.
        EXPECT_TRUE(std::ranges::is_permutation(hand, cards.ParseCardPlan(plan)));
        // A pick is what moves the manager on to the next plan. Without it the next pass would not
        // meet the hand it expects.
        cards.SelectCard(hand.at(0));
    }
    for (const CardMgr::CardPlan& plan : cards.cardPlanList2)
        EXPECT_EQ(cards.ParseCardPlan(plan).size(), 3u);
    for (int chapter = 1; chapter <= MissionsManager::Chapters; ++chapter) {
        // The highest chapter passed decides which weapons can be lent, so each chapter is tried
        // with its own pool.
        MissionsManager::Instance()->SetPassMaxChapter(chapter);
        const CardMgr::Trials able = cards.GetWeaponTrialListAble();
        EXPECT_GE(able.size(), 3u) << chapter;
        const CardMgr::Cards hand = cards.GetCards(MissionType::Special);
        // A set drops duplicates, so three entries mean three different cards.
        EXPECT_EQ(std::set(hand.begin(), hand.end()).size(), 3u);
        EXPECT_NE(std::ranges::find_first_of(hand, able), hand.end());
    }
    // Only the middle kind has any odds left, and its list is cut to one card. The hand must then
    // stay short at two, without repeating a card or searching forever.
    cards.cardsOdds = {0, 1, 0};
    cards.fightAddList.resize(1);
    EXPECT_EQ(cards.GetCards(MissionType::Special).size(), 2u) << "an empty pool ends the hand";
    EXPECT_TRUE(cards.GetCards(MissionType::Main).empty());
}

TEST_F(CardsTest, TheRangeLendsNoLauncher) {
    Play(MissionType::Target);
    // One pick for each plan uses up the planned hands, so that the next hand is drawn from the
    // lists.
    for (const CardMgr::CardPlan& plan : cards.cardPlanList2)
        cards.SelectCard(cards.ParseCardPlan(plan).at(0));
    // Only the last three loans stay, 203 at the very end. The hand then has two cards where three
    // are usual, because no loan fits this mode. The list must hold at least three entries for
    // this erase to be valid.
    cards.weaponTrialList.erase(cards.weaponTrialList.begin(), cards.weaponTrialList.end() - 3);
    EXPECT_EQ(cards.weaponTrialList.back()->id, 203);
    EXPECT_EQ(cards.GetCards(MissionType::Target).size(), 2u);
}

TEST_F(CardsTest, TheMissionGetsABareCopyExceptInAModeWithoutCards) {
    StageMission("Main_01_04");
    const auto card = cards.fightAddList.at(1);
    Play(MissionType::Gamble);
    cards.Use(card);
    EXPECT_FALSE(mission->CardEquiped);
    // In this mode the card waits in CardSelected and the mission stays without one. In the story
    // it is handed over, and CardSelected is emptied.
    EXPECT_EQ(cards.CardSelected, card);
    Play(MissionType::Main);
    cards.Use(card);
    const FightAddition* copy = mission->GetFightAdd(card->type);
    ASSERT_TRUE(copy);
    // The copy carries the type and the value. Odds and quality matter only for dealing and are
    // left at their defaults.
    EXPECT_TRUE(copy->value == card->value && copy->odds == 0 && copy->quality == CardQuality::Blue);
    EXPECT_FALSE(cards.CardSelected);
    EXPECT_EQ(cards.GetCardSelectedTimes(MissionType::Main), 0) << "no hand is dealt there";
}

TEST_F(CardsTest, ARunDrawsByLevelFilmAndWhatItHolds) {
    using enum CardQuality;
    // A weight's place in its row decides the quality, not the name written beside it: first Blue,
    // then Purple, then Gold. So the first row deals Blue although it says Gold, and the second
    // deals Gold although it says Blue three times. Levels past the end use the last row.
    cards.agentQualityList = {{1, {{Gold, 1}}}, {2, {{Blue, 0}, {Blue, 0}, {Blue, 1}}}};
    EXPECT_EQ(CountOf(cards.GetAgentCardsFight(false, {}), Blue), 3) << "the position counts";
    // A purple card that is due takes one place in the hand, and a film adds another.
    EXPECT_EQ(CountOf(cards.GetAgentCardsFight(false, {.isPurpleDue = true}), Purple), 1);
    EXPECT_EQ(CountOf(cards.GetAgentCardsFight(true, {.isPurpleDue = true}), Purple), 2);
    EXPECT_EQ(CountOf(cards.GetAgentCardsFight(true, {.level = 9}), Gold), 3) << "the last row";

    const auto shield = RunCard(Kind::MaxShield, Blue), mending = RunCard(Kind::ShieldRegen, Purple);
    mending->relatesSet = {{0, 7}, {99, 1000}};
    cards.agentFightList = {shield, mending};
    // This level asks for Gold, but the list holds no gold card, so a lower quality is dealt. The
    // purple card stays out, as nothing it relates to is held yet.
    EXPECT_EQ(cards.GetAgentCardsFight(false, {.level = 1}), CardMgr::Cards{shield}) << "gold gives way";
    const CardMgr::Run run{.held = {shield, RunCard(Kind::MaxShield, Blue), RunCard(Kind::MaxShield, Gold)}};
    EXPECT_EQ(cards.GetAgentCardsFight(false, run).size(), 2u);
    // 24 is the card's own 10 plus twice the 7 of its first relation. The relation to 99 adds
    // nothing, because no such card is held.
    EXPECT_EQ(cards.GetRealOdds(*mending, run), 24);

    mending->disposable = true;
    mending->SetUsedTimes(1);
    // Only the blue shield is left. The empty entry, the single-use card that has been used, the
    // gold card and the weapon are all passed over.
    EXPECT_EQ(cards.GetBuffEntity({nullptr, mending, shield, run.held[2], cards.GetAgentCardWeapon("202")}),
              CardMgr::Cards{shield});
}

TEST_F(CardsTest, ARunLendsOnlyWhatHitsHarder) {
    // The weapon held is taken at its highest level, so a loan has to beat the best that it can
    // become.
    const auto drawn = [&](const char* held) {
        return cards.DrawAgentWeapon(*WeaponManager::InitWeaponData(held, ComponentData::MAX_LEVEL));
    };
    EXPECT_FALSE(drawn("203"));
    // The draw is random, so it is repeated to give a weaker weapon the chance to turn up.
    for (int draw = 0; draw < 20; ++draw)
        EXPECT_EQ(std::set({202, 207}).count(drawn("112")->id), 1u) << "the others are weaker";
}

TEST_F(CardsTest, ValuesAreWrittenByTypeInTheChoiceAndByTheirRowInARun) {
    FightAddition card(Kind::EnemyDamageDown, 1 / 3.f);
    // The value is written as it stands, without being multiplied by 100, and with seven digits.
    EXPECT_EQ(CardTexts::GetCardValue(&card), "-0.3333333%");
    card = {Kind::InstantHeal, 5};
    EXPECT_EQ(CardTexts::GetDesc(&card) + CardTexts::GetCardValue(&card), "");
    // The form follows the row number alone, while type and value stay the same. The loop starts
    // from the default number and goes one past the last known form, and both ends give an empty
    // text.
    for (const char* written : {"", "+5%", "-5%", "+5", "-5", "5", "+5s", "-5s", ""}) {
        EXPECT_EQ(CardTexts::GetCardValueDesc(&card), written);
        ++card.cardType;
    }
    const SettlementAddition coins(SettlementAddition::Type::CoinBonus, 20);
    EXPECT_EQ(CardTexts::GetDesc(&coins), "20% more coins");
}

TEST_F(CardsTest, StartWaitsForAPickAndActsOnce) {
    StageMission("Main_01_04");
    Play(MissionType::Special);
    Show(RandomAttWindow, RandomAttWindowItem{4});
    Run(1);
    EXPECT_FALSE(CanTap(RandomAttWindow, "btn_start"));
    Tap(RandomAttWindow, "list_ranAtt[1]");
    // The card is still turning after 0.15 seconds and shows its face by 0.3. The others stay
    // closed.
    Run(0.15);
    EXPECT_FALSE(Sees(RandomAttWindow, "list_ranAtt[1].lable_info"));
    Run(0.15);
    EXPECT_TRUE(Sees(RandomAttWindow, "list_ranAtt[1].lable_info")) << "past its edge before half the time";
    EXPECT_FALSE(Sees(RandomAttWindow, "list_ranAtt[0].lable_info"));
    // The hand is random, so the text is noted while the window is open, to be compared with the
    // card that the mission receives.
    const std::string picked = TextOf(RandomAttWindow, "list_ranAtt[1].text_desc");
    Tap(RandomAttWindow, "btn_start", 2);
    EXPECT_EQ(CardTexts::GetDesc(mission->CardEquiped.get()), picked);
    EXPECT_EQ(cards.GetCardSelectedTimes(MissionType::Special), 1);
    // The mission is left right after the start. A step still waiting to run must not bring it
    // back into the fight.
    mission->SetCurMissionState(MissionState::None);
    RunFrames(2);
    EXPECT_EQ(mission->CurMissionState(), MissionState::None) << "it was left meanwhile";
}

TEST_F(CardsTest, CardsTurnOneAfterTheOtherWhileGameTimeStands) {
    StageMission("Main_01_04");
    Play(MissionType::Target);
    Show(RandomAttWindow, RandomAttWindowItem{3});
    // With the game clock stopped, the cards can turn only if their timing ignores it.
    GetWorld().clock.scale = 0;
    const auto isOpen = [](int card) {
        return Sees(RandomAttWindow, "list_ranAtt[" + std::to_string(card) + "].lable_info");
    };
    // After these 21 frames each card gets 24: the first is open by frame 45, the second by 69 and
    // the third by 93. Each is checked just before its time as well, so two cards turning together
    // would fail.
    RunFrames(21);
    for (int card = 0; card < 3; ++card) {
        EXPECT_FALSE(isOpen(card)) << card;
        RunFrames(24);
        EXPECT_TRUE(isOpen(card)) << card;
    }
    Press("2");
    EXPECT_TRUE(CanTap(RandomAttWindow, "btn_start")) << "a number takes its card";
}

TEST_F(CardsTest, InARunTheLoanLeadsIntoTheFightWhetherTakenOrRefused) {
    for (const bool isTaken : {true, false}) {
        Offer(MissionType::Agent, isTaken);
        Tap(ActivityWeaponWindow, isTaken ? "btn_ads" : "btn_quit", 2);
        // Both answers first go to the briefing, and the fight follows without another press. The
        // mission carries no card either way, unlike in the story.
        EXPECT_EQ(mission->CurMissionState(), MissionState::Briefing);
        Wait(
            "the fight", [&] { return mission->CurMissionState() == MissionState::Sniping; }, 2);
        EXPECT_FALSE(Sees(ActivityWeaponWindow) || mission->CardEquiped);
    }
}

TEST_F(CardsTest, ALoanIsForcedInTheStoryAndCostsAFilmInTheCandyYard) {
    Give("passed up to 1-3");
    Offer(MissionType::Main, true);
    // Without this button the loan cannot be refused, so the only way on puts the card into the
    // mission.
    EXPECT_FALSE(Sees(ActivityWeaponWindow, "btn_quit"));
    Tap(ActivityWeaponWindow, "btn_ads", 2);
    EXPECT_EQ(CardTexts::GetDesc(mission->CardEquiped.get()), "Trial: Curlew");
    EXPECT_EQ(mission->CurMissionState(), MissionState::Briefing);

    Offer(MissionType::Tower, true);
    Tap(ActivityWeaponWindow, "btn_quit");
    // Here even a free loan can be refused, and the mission then stays without a card.
    EXPECT_FALSE(Sees(ActivityWeaponWindow) || mission->CardEquiped);

    Give("speaks de");
    // The language is changed before the window opens, so its text is built in the new one.
    Offer(MissionType::Agent, true);
    EXPECT_EQ(TextOf(ActivityWeaponWindow, "text_round"), "3 Level");
    // This loan is not free: the press alone equips nothing, and the card arrives only once the
    // film has been watched.
    Offer(MissionType::Tower, false);
    Tap(ActivityWeaponWindow, "btn_ads", 2);
    EXPECT_FALSE(mission->CardEquiped);
    WatchFilm();
    EXPECT_TRUE(mission->CardEquiped && !Sees(ActivityWeaponWindow));
}

} // namespace cards_test
