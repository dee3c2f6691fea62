/*
 * Puts short levels in the court, and some level files, before the judge and compares its
 * complaints with the expected ones. Most cases are rows of a table that check themselves; levels
 * about pictures need another kind of id, so their test reads them and builds the verdict itself.
 * Other tests weigh a level against a list of its fellows, or write a draw into a level's text.
 * The files come last and may raise no complaint at all. The tests share constant texts only, and
 * each builds its own court or game.
 */
#include "Played.h"
#include "Unfair.h"
#include "engine/physics/Body.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "levels/judge/ShotDown.h"

namespace {

// The second text ends with a line break, so a row can go on from it: an indented line, such as
// "when lunch" in CalledBack, still belongs to Moro, and one without indent begins somebody else.
// Both texts have to stand above the table, which is built from them before the tests run.
const std::string brief = "limit 14\ncrowd 14\n", lone = "target Moro, waiter\n  left: wait\n";
// Several rows share a body and differ in one field, which is then what the rule depends on. Far
// and ABeamBeforeTheMuzzle have the same words and another roof: the attic is about 41 from Moro's
// spot and the spire about 93. Other rows turn on times: in TheLimitLeavesNoChance he goes behind
// the shed after 30 s, while the last ten seconds of a limit of 60 begin at 50. A row may expect
// several complaints, joined by "; " in the order in which they are raised.
const Unfair unfairLevels[]{
    {"Fair", brief + "target Moro, waiter, steady\n  left: wait", ""},
    {"BehindTheShed", brief + "target Moro, waiter\n  cover: wait", "Moro gives no chance of 2.5 s"},
    {"SomebodyBehindHim", brief + "spot behind -8.2 -1\n" + lone + "Nina, reader\n  behind: wait",
     "Moro gives no chance of 2.5 s"},
    {"OneShortChance", brief + "target Moro, waiter\n  shed door: wait 4\n  shed: wait",
     "Moro gives one chance only"},
    {"Late", "limit 78\ncrowd 0\ntarget Moro, waiter\n  shed: wait 60\n  left: wait",
     "Moro gives no chance in the first minute"},
    {"Far", brief + lone, "Moro gives no chance of 2.5 s; Moro is never 36 points high", "spire"},
    {"ABeamBeforeTheMuzzle", brief + lone, "Moro gives no chance of 2.5 s", "eaves"},
    {"Double", brief + lone + "Otto, waiter\n  right: wait", "Moro has a double"},
    {"NeverKnown", brief + "known by dance\n" + lone, "Moro gives no chance of 2.5 s"},
    {"KnownByWhatHisDoubleDoesToo", brief + "known by wait\n" + lone + "Otto, waiter\n  right: wait",
     "Moro gives no chance of 2.5 s"},
    {"NobodySaysThatTwoAreAlike",
     brief + "known by bow\ntarget Moro, waiter\n  left: bow\nOtto, waiter\n  right: wait",
     "Moro is not the only one who looks like the portrait"},
    {"InTheMiddle", brief + "target Moro, waiter\n  middle: wait", "the target stands in the middle"},
    {"SomebodyWalksIntoTheFirstCrosshair",
     brief + lone +
         "spot one -3 6\nspot two -2.4 6\nspot three 4 6\nlooks middle\nNina, reader, steady\n  one\n  two\n"
         "  three: wait",
     "who fires before he has moved the mouse hits Nina"},
    {"SomebodyStandsThereAndIsLookedPast",
     brief + "looks right\ntarget Moro, waiter, steady\n  left: wait\nNina, reader, steady\n  right: wait",
     ""},
    {"SomebodyMostlyBehindHim",
     "limit 40\ncrowd 14\nspot behind -8.2 -1\ntarget Moro, waiter, steady\n  left: wait\nNina, reader, "
     "steady\n"
     "  behind: wait 22\n  right: wait",
     "a clean hit on Moro mostly kills who stands behind him, such as Nina"},
    {"BehindAButton", brief + "looks left\nspot corner 17.5 8\ntarget Moro, waiter\n  corner: wait",
     "Moro is behind slider_gun"},
    {"BehindACarpet",
     brief + "spot airing -7.6 2.1 -3.6 facing 0\nCarpet, machine carpet at airing\n  wait\n" + lone,
     "Moro is behind capital/carpet"},
    {"ProofInCloth",
     brief + "has drum\nspot near it -5 -3\ntarget Moro, waiter, proof, steady\n  near it: wait",
     "Moro is proof, and wears nothing that stops a bullet"},
    {"NothingBegins", brief + lone, "nobody does anything in the first picture for six seconds", "attic",
     "Main_01_04", ""},
    {"AThingOutOfSight", "has flowers\nlooks gate\n" + brief + lone,
     "the first picture does not show flowers"},
    {"ItWaitsForACallerWhoHasFled",
     "crowd 14\ntarget Moro, waiter, steady\n  cover: wait\n  when lunch\n    left: sweep\n"
     "Nina, reader\n  right: wait 4, call lunch\n  wait 900",
     "an early shot frightens away"},
    {"Empty", "limit 14\ncrowd 3\n" + lone, "the first picture has 5 people, and this roof asks for 12"},
    {"NoOrder",
     brief + "target Moro, waiter, quick\n  shed door: wait\n  when Otto falls\n    run shed\n"
             "target Otto, cook, quick\n  gate mouth: wait\n  when Moro falls\n    run gate",
     "no order of loud shots wins; no order of muffled shots wins"},
    {"CalledBack",
     brief + lone + "  when lunch\n    wait 30\nOtto, cook, steady\n  right: wait 3, call lunch",
     "called back from the flight: Moro"},
    {"EndlessOnceItsPotHasFallen",
     "crowd 14\nhas flowers\nspot below -13 0.5\ntarget Moro, waiter, steady, careless, by accident\n"
     "  left: wait 8\n  below: wait 8",
     "can neither be won nor ends once this has fallen too early: flowers"},
    {"EndlessForWhoOnlyLooksOnAfterHisFirstShot",
     "crowd 14\ntarget Moro, waiter, steady\n  left: wait\ntarget Otto, cook, steady\n  right: wait\n"
     "  when Moro falls\n    sweep 20\n    cover: wait",
     "goes on for ever, with nobody and nothing left to shoot at, once this has fallen first: Moro"},
    {"TwoInOneSpot",
     brief + lone +
         "spot one 7 -2\nspot two 7.1 -2\nNina, reader, steady\n  one: wait\nOtto, cook, steady\n  two: "
         "wait",
     "stand inside each other: Nina and Otto"},
    {"EndlessOnceHeHides", "crowd 14\ntarget Moro, waiter, steady\n  left: wait 15\n  cover: wait",
     "can neither be won nor ends for who has only watched"},
    {"APotAboveWhomThatFindsHimGone",
     brief + "has flowers\nspot below -13 0.5\ntarget Moro, waiter, quick\n  below: wait\n"
             "  when frightened\n    run gate",
     "whom it should strike has gone: flowers above Moro"},
    {"ALongWayToVictory",
     "limit 60\ncrowd 14\n" + lone +
         "keep Nora, reader, partner\n  right: wait 9\n  gate, arrives\n"
         "  when all have fallen\n    wait 14\n    run gate, arrives",
     "is won only"},
    {"ALongWayToVictoryForWhoShootsAtOnce",
     "limit 60\ncrowd 14\nhas barrier\nkeep Nora, reader, steady\n  right: sweep 9\n  barrier: pass\n"
     "  line 3, arrives",
     "is won only"},
    {"ALongWayToTheLossAfterTheWrongOne",
     "limit 60\ncrowd 14\ntarget Moro, waiter, steady\n  right: wait 9, call lunch\n  wait\n"
     "target Otto, cook, steady\n  cover: wait\n  when lunch\n    left: sweep",
     "is lost long after the last thing that a player can do"},
    {"WonByItself", brief + "Nora, reader, steady\n  left: wait 1, arrives", "is won without a shot"},
    {"LostLongAfterSomebodyWasLetGo",
     "crowd 14\ntarget Moro, waiter, steady\n  right: sweep 12\n  gate: wait 40, gone\n"
     "target Otto, cook, steady\n  left: wait",
     "cannot be won any more, and goes on"},
    {"WonOutOfSight",
     "limit 60\ncrowd 14\n" + lone + "keep Nora, reader, steady\n  east: sweep 6\n  deck, arrives",
     "is won out of sight, by Nora"},
    {"SomebodyRunsInHisBack",
     brief + "spot behind -8.6 -2\n" + lone +
         "Nina, reader, steady\n  behind: sweep\n  when Moro is frightened\n    run gate",
     "who shoots at Moro on his way, a moment too late, mostly kills somebody else, such as Nina"},
    {"SomebodyRunsJustAheadOfHim",
     brief + "spot ahead -7.6 -1.9\ntarget Moro, waiter, quick\n  left: wait\n" +
         "Nina, reader, steady, quick\n  ahead: sweep\n  when Moro is frightened\n    run gate",
     "who shoots at Moro on his way, a moment too early, mostly kills somebody else, such as Nina"},
    {"TheLimitLeavesNoChance",
     "limit 60\ncrowd 14\ntarget Moro, waiter, steady\n  left: sweep 30\n  cover: wait",
     "the last ten seconds are announced when the last chance is over: Moro"},
    {"TheSecondRoundIsAnother",
     "crowd 14\ntarget Moro, waiter, watchful 30\n  left: sweep 20, facing west\n  read, facing right\n"
     "  when frightened\n    look 1, too late\n"
     "target Otto, cook, watchful 30\n  right: sweep 20, facing east\n  read, facing left\n"
     "  when frightened\n    look 1, too late",
     "is lost by who looks about first"},
    {"ACallComesFromElsewhereInTheNextRound",
     "crowd 14\ntarget Moro, waiter, steady\n  left: read\n  right: sweep\n  when lunch\n    go on\n"
     "Nina, reader, steady\n  west: sweep 8, call lunch\n  line 1: sweep 8, call lunch\n"
     "  east: sweep 8, call lunch",
     "a later round is not as the first: Nina is no longer there for Moro"},
    {"NeverLost", brief + lone + "keep Nora, reader, steady\n  shed: wait",
     "cannot be lost as it says: TargetDied"},
};

// The ladder is tried in two new games that differ only in whether its bodies are frozen. Loose it
// has to leave its place and frozen it must not, so the answer has to follow what the ladder
// really does.
TEST(ShotDownTest, ALadderThatIsHeldStillStands) {
    for (const bool isHeld : {false, true}) {
        Played game("has ladder\ntarget Moro, waiter\n  left: wait");
        // The loop freezes each body of the ladder, for a single loose one could still move. It
        // has to come before the question below.
        if (isHeld)
            for (physics::Body* half : game.trial.Thing("ladder").Object().GetAll<physics::Body>())
                half->Freeze();
        EXPECT_EQ(levels::ShotDown::LeavesItsPlace(game.trial, "ladder"), !isHeld);
    }
}

using JudgeTest = testing::TestWithParam<Unfair>;

// The row knows its level, roof, mission and complaint, so a new rule needs a new row and no new
// code here.
TEST_P(JudgeTest, EachRuleCanFail) { GetParam().Expect(); }
INSTANTIATE_TEST_SUITE_P(, JudgeTest, testing::ValuesIn(unfairLevels), Unfair::NameOf);

TEST(JudgeOfPicturesTest, WantsMomentsThatAreSeen) {
    // Osk waits 3 s and then bows for 6, which is more than the 4 s that a picture asks for. Rows
    // that add somebody or something to these lines therefore fail, if at all, through what they
    // add.
    const std::string head = "crowd 14\nlimit 20\n",
                      osk = "Osk, cook\n  right: wait 3\n  bow 6, picture Briefing.\n";
    // Short bows for 2 s, and so stays below the 4 s asked for. RefusedThoughHeDoesIt bows twice
    // but marks only the second bow, so the same sight is refused the first time. Endless has no
    // limit and lets Osk wait on after his bow.
    const Unfair cases[]{
        {"Fair", head + osk, ""},
        {"Short", head + "Osk, cook\n  right: bow 2, picture Briefing.\n  wait 3",
         "Osk gives no moment of 4 s"},
        {"Unseen", head + "Osk, cook\n  cover: wait 3\n  bow 6, picture", "Osk gives no moment of 4 s"},
        {"BehindSteam",
         head +
             "spot vent -7.7 -3.4\nVent, machine steam at vent\n  puff 60\nOsk, cook\n  left: wait, picture",
         "Osk gives no moment of 4 s; Osk can be taken while nobody sees it"},
        {"OnlyHisLegsBehindAWall", head + "spot wall 4 17.3\nOsk, cook\n  wall: sweep, picture", ""},
        {"TwoInTheFrame", head + osk + "spot beside 9 -2\nNina, reader\n  beside: wait, picture", ""},
        {"AnyMoment", "crowd 14\nlimit 30\nOsk, cook\n  right: sweep 5\n  bow 1, picture", ""},
        {"TooFarAway", head + "spot far 0 17\nOsk, cook\n  far: bow 1, picture\n  left: wait 20",
         "Osk fills"},
        {"RefusedThoughHeDoesIt", "crowd 14\nlimit 30\nOsk, cook\n  right: bow 5\n  bow 6, picture Briefing.",
         "Osk does what the picture is of, and is refused"},
        {"Endless", "crowd 14\nOsk, cook\n  right: bow 14, picture Briefing.\n  wait",
         "goes on after the last moment of Osk"},
    };
    Court court;
    for (const Unfair& one : cases) {
        // Read straight from the stock, because the court's own Read always gives the id
        // Main_01_04, and these levels need that of a picture. The heading has the same three
        // lines, and its third holds the words that some rows repeat after "picture".
        const levels::Level level =
            court.stock.Read("Photo_01_01", "Title\ncourt, noon, from attic\nBriefing.\n" + one.body);
        const levels::Verdict verdict(level, court.stock, level.id);
        // Joined into one text, so that a row can expect two complaints in their order, as
        // BehindSteam does.
        const std::string said = levels::Join(verdict.unfair, "; ");
        // Every text starts with an empty one, so the first half alone would let a fair row pass
        // with any complaint. The second half demands that there is none exactly where none is
        // expected.
        EXPECT_TRUE(said.starts_with(one.complaint) && said.empty() == one.complaint.empty())
            << one.name << ": " << said << "\n"
            << verdict.account;
    }
}

TEST(JudgeOfAllTest, AViewServesFourLevels) {
    const Court court;
    // Four equal levels, the first of which is also the one judged below: it counts among those
    // that share its view.
    std::vector all(4, court.Read(lone));
    // The fifth level looks elsewhere, so the view of the others still serves four, and nothing is
    // said.
    all.push_back(court.Read("looks gate\n" + lone));
    EXPECT_EQ(levels::ComplaintsOf(all.front(), all).size(), 0u);
    // The attic looks at (0, 1, 6) by itself, which is just above "middle" at (0, 6). Naming that
    // spot changes nothing, so this is the fifth level with the same view, and one complaint
    // follows.
    all.push_back(court.Read("looks middle\n" + lone));
    EXPECT_EQ(levels::ComplaintsOf(all.front(), all).size(), 1u);
}

TEST(JudgeOfAllTest, WritesTheDrawAmongTheSettings) {
    const Court court;
    const std::string head = "Title\ncourt, noon, from attic\nBriefing.\n";
    // A draw that is already there is replaced where it stands, 2 by 7, and the crowd of 5 is
    // kept. Without a line for the crowd, one is added as the last setting, before the empty line.
    // Its 17 is neither in the text nor in the call. All other lines have to come back unchanged.
    for (const auto& [before, after] : {std::pair("crowd 5 draw 2\nquiet\n\n", "crowd 5 draw 7\nquiet\n\n"),
                                        {"quiet\n\n", "quiet\ncrowd 17 draw 7\n\n"}})
        EXPECT_EQ(levels::WithDraw(head + before + lone, court.Read(before + lone), 7), head + after + lone);
}

/// Calls and a held thing; an order and a flight; a pot; pictures.
using ChapterTest = testing::TestWithParam<std::string>;

TEST_P(ChapterTest, IsFair) {
    // Needed for its stock, which reads the level files from the content.
    Court game;
    // The parameter is a path without its ending: "01/Main_01_08" becomes
    // "levels/01/Main_01_08.level".
    const std::string file = "levels/" + GetParam() + ".level";
    const levels::Level level = game.stock.Read(file, game.stock.content.Read(file));
    // The id is taken from the level as read, since the stock was given a whole path here and not
    // a bare id.
    const levels::Verdict verdict(level, game.stock, level.id);
    // Compared with an empty list, and not merely asked whether it is empty, so that a failure
    // prints the complaints themselves beside the judge's account.
    EXPECT_EQ(verdict.unfair, levels::Complaints()) << verdict.account;
}
// The names are cut after the slash, which GoogleTest does not allow in them: "photo/Photo_01_01"
// is shown as "Photo_01_01". Two files of the same name in different folders would therefore
// clash.
INSTANTIATE_TEST_SUITE_P(, ChapterTest,
                         testing::Values("01/Main_01_08", "01/Main_01_13", "01/Main_01_17",
                                         "photo/Photo_01_01"),
                         [](const auto& one) { return one.param.substr(one.param.find('/') + 1); });

} // namespace
