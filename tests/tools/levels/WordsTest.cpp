// What people answer, notice and do with things, seen in the real game.
#include "Played.h"
#include "Unfair.h"
#include "gameplay/actors/Startled.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "levels/judge/Unmoved.h"

namespace {

// `sweep` has no seconds, yet Moro has to get to `text`, so his own call must end that line, and
// Nina greets on the same call. Seeing him sweep after `text` takes a second round, which Jory's
// call starts once he has played.
TEST(WordsTest, ACallEndsALineWithoutSeconds) {
    Played game(R"(
target Jory, musician
  middle: play 12, call next
Moro, waiter
  left: sweep, call left
  right: text
  when next
    go on
Nina, reader
  line 1: wait
  when left
    greet 2)");
    game.Await("Nina", "greet");
    game.Await("Moro", "text");
    game.Await("Moro", "sweep");
}

TEST(WordsTest, WhoAsksForABarrierGoesTheWayThatItLeaves) {
    const std::string body = "has barrier\nMoro, waiter\n  line 1: wait 1\n  line 3: sweep 2\n"
                             "  if barrier is down\n    left: dance\n  right: text\n";
    for (const bool isDown : {false, true}) {
        // The target comes after the shared body, so both rounds play the same words and differ
        // only in whether the barrier falls before Moro asks about it.
        Played game(body + "target Otto, cook\n  gate: wait\n");
        if (isDown) {
            ASSERT_TRUE(game.trial.Fell("barrier", 20));
        }
        game.Await("Moro", isDown ? "dance" : "text");
    }
}

TEST(WordsTest, OneOfManyFallsAndThenAll) {
    Played game(R"(
target 2 cooks, steady
  line: wait
Moro, waiter, steady
  left: wait
  when any cook falls
    cheer 1
Nina, reader, steady
  right: wait
  when all cooks fall
    dance 9)");
    // "2 cooks" are told apart by number. With cook 1 down, "any" holds and "all" does not, as
    // cook 2 still stands.
    ASSERT_TRUE(game.trial.Fell("cook 1", 20));
    game.Await("Moro", "cheer");
    // Two more seconds give Nina time to dance by mistake. Without them the next line would pass
    // before she could have answered at all.
    game.trial.Run(2);
    EXPECT_TRUE(game.Does("Nina", "wait"));
}

// Each feat has to carry its actor to where the next line is played: Moro from the ladder up to
// the deck, Nina over the ditch to the right, and Rook past the barrier, but only once it is down.
TEST(WordsTest, FeatsLeadOn) {
    Played game(R"(
has ladder, barrier, manhole
target Otto, cook, steady
  manhole: wait
Moro, waiter, steady
  ladder: climb
  deck: dance
Nina, reader, steady
  ditch: jump
  right: text
Rook, tourist, steady
  barrier: pass
  line 3: read)");
    // Catches Moro in the middle of the climb, above 1 on his way to the deck at 2.4.
    game.trial.Wait("Moro on the ladder", [&] { return game.Where("Moro").y > 1; });
    // His own height is passed as the expected one, so only the spot beside the ladder and the way
    // he faces are tested here.
    game.ExpectAt("Moro", {10.8f, game.Where("Moro").y, 20}, 90);
    game.Await("Moro", "dance");
    game.ExpectAt("Moro", {14, 2.4f, 21}, 270);
    game.Await("Nina", "text");
    // This must stand before the barrier falls. It shows that Rook was held up by it, and so gives
    // the later `read` its meaning.
    EXPECT_FALSE(game.Does("Rook", "read"));
    ASSERT_TRUE(game.trial.Fell("barrier", 20));
    game.Await("Rook", "read");
    ASSERT_TRUE(game.trial.Fell("manhole", 20));
    EXPECT_FALSE(game.trial.Person("Otto").IsAlive());
}

// The first jump ends at 4 2, where the second begins, so Moro can do both in a row without
// walking between them. The dance has no place of its own and is done where the last jump ends.
TEST(WordsTest, AnAnswerGoesOnAfterEachFeat) {
    Played game(R"(
spot first 2 2 beyond 4 2
spot second 4 2 beyond 6 2
target Otto, cook, steady
  left: wait 1, call hop
  sweep
Moro, waiter, steady
  right: wait
  when hop
    first: jump
    second: jump
    dance)");
    game.Await("Moro", "dance");
    // The two numbers of a spot are x and z, so "beyond 6 2" is {6, 0, 2}. Stopping after the
    // first jump would leave him at x = 4, about 2 away and well outside the 0.6.
    EXPECT_LT(glm::distance(game.Where("Moro"), {6, 0, 2}), 0.6f);
}

TEST(WordsTest, WhoStandsBesideSomebodyOnAThingFallsWithIt) {
    Played game(R"(
has manhole
target Otto, cook, steady
  manhole: wait
target Moro, waiter, steady
  line 1: wait, on manhole
Nina, reader, steady
  line 2: wait)");
    ASSERT_TRUE(game.trial.Fell("manhole", 20));
    EXPECT_FALSE(game.trial.Person("Otto").IsAlive());
    EXPECT_FALSE(game.trial.Person("Moro").IsAlive());
    EXPECT_TRUE(game.trial.Person("Nina").IsAlive());
}

TEST(WordsTest, WhoHasLeftAPlankDoesNotFallWithIt) {
    constexpr double oneFootOnIt = 0.3; // seconds
    // The numbers are positions along x, not distances walked. Past 4 Moro is not yet on the
    // plank, past 6 he is on it and falls, and past 7.5 he is leaving it.
    for (const auto& [metres, falls] : {std::pair(4.f, false), {6, true}, {7.5f, false}}) {
        Played game(
            "has plank\ntarget Otto, cook\n  left: wait\nMoro, waiter, steady\n  plank: cross\n  dance");
        game.trial.Wait("Moro on his way", [&] { return game.Where("Moro").x > metres; });
        // Only the 7.5 round gets this extra time, to take the last foot off before the plank
        // breaks.
        if (metres > 7)
            game.trial.Run(oneFootOnIt);
        game.trial.Thing("plank").Break(HitType::Bullet);
        game.trial.Run(0.2);
        EXPECT_EQ(game.trial.Person("Moro").IsAlive(), !falls) << metres;
    }
}

// Four tempers meet one shot: Otto is hit but proof and lives, Moro has no word to steady him and
// drops his sweeping in a jumpy mission, and Nina, who is watchful, goes on waiting.
TEST(WordsTest, NervesDecideWhoRuns) {
    Played game(R"(
jumpy
target Otto, cook, proof
  left: wait
  watch Nina
Nina, reader, watchful 12
  line 1: wait 2
  right: wait
Moro, waiter
  gate mouth: sweep)");
    game.trial.Run(14);
    const glm::vec3 way = glm::normalize(game.Where("Nina") - game.Where("Otto"));
    EXPECT_GT(glm::dot(game.trial.Person("Otto").GetPlace().Forward(), way), 0.97f);
    EXPECT_TRUE(game.trial.Hit(game.trial.Person("Otto"), 9));
    game.trial.Run(1);
    EXPECT_TRUE(game.trial.Person("Otto").IsAlive());
    EXPECT_FALSE(game.Does("Moro", "sweep"));
    EXPECT_TRUE(game.Does("Nina", "wait"));
}

TEST(WordsTest, WhoeverStandsBesideTheFallenNoticesIt) {
    Played game(R"(
spot opposite -5.5 -2 facing 270
spot facing him -5.8 -0.6 facing 270
spot near him -6 -3.4 facing 270
spot turned away -8 0.6 facing 0
spot behind him -9.4 -2 facing 270
spot aside -8 -5.5 facing 180
target Otto, cook
  left: wait
target Rook, cook
  gate mouth: wait
Moro, waiter, steady
  opposite: wait
Bram, waiter, steady
  facing him: wait
  when Rook falls
    dance
Ines, cook, steady
  near him: wait
  when Otto falls
    dance
Nina, reader, steady
  turned away: wait
Jory, musician
  behind him: wait
Vera, shopper
  aside: wait)");
    // False also for those who have no Startled at all, so a false answer alone does not tell
    // whether somebody could have started.
    const auto isStartled = [&](const char* name) {
        const auto* one = game.trial.Person(name).Object().Get<Startled>();
        return one && one->IsStartled();
    };
    game.trial.Run(0.5);
    // The damage is far beyond what a cook can bear, and a collision makes no shot that others
    // could hear. Whoever reacts must have noticed the fall itself.
    game.trial.Person("Otto").OnHit(1e5, {}, nullptr, 0, {}, HitPos::Body, HitType::Collide); // silently
    game.trial.Run(0.5);
    EXPECT_TRUE(isStartled("Moro"));
    EXPECT_TRUE(isStartled("Bram")) << "he waits for somebody else's fall";
    EXPECT_FALSE(isStartled("Ines")) << "she has her own way with this one";
    EXPECT_TRUE(game.Does("Ines", "dance"));
    EXPECT_FALSE(isStartled("Nina")) << "she looks away";
    // Jory and Vera are not steady, so their notice shows as panic and not as a start.
    EXPECT_TRUE(game.trial.Person("Jory").EffectedPanic());
    EXPECT_FALSE(game.trial.Person("Vera").EffectedPanic()) << "it is too far behind her";
    // A start has to pass: three seconds after the fall Moro is back at his line.
    game.trial.Run(2.5);
    EXPECT_FALSE(isStartled("Moro"));
    EXPECT_TRUE(game.Does("Moro", "wait"));
}

TEST(WordsTest, WhoeverComesUponTheFallenNoticesHimOnce) {
    Played game(R"(
spot before him -1 -2
spot past him -12 -2
target Otto, cook
  left: wait
Moro, waiter, steady
  before him: wait 1
  past him: wait)");
    int starts = 0;
    bool was = false;
    game.trial.Run(0.5);
    game.trial.Person("Otto").OnHit(1e5, {}, nullptr, 0, {}, HitPos::Body, HitType::Collide);
    // Looks ten times a second for 12 seconds, long enough for Moro to wait and then walk past the
    // fallen on his way from x = -1 to x = -12.
    for (int i = 0; i < 120; ++i, game.trial.Run(0.1)) {
        const bool is = game.trial.Person("Moro").Object().Get<Startled>()->IsStartled();
        // Counts only the change from calm to startled: calm, startled, startled, calm adds one. A
        // second start on the way past would make it two.
        starts += is && !was;
        was = is;
    }
    EXPECT_EQ(starts, 1);
}

TEST(WordsTest, TheJudgeSeesWhoDoesNotMindAFall) {
    Played game(R"(
spot opposite -5.5 -2 facing 270
spot facing him -5.8 -0.6 facing 270
target Otto, cook
  left: wait
target Rook, cook
  gate mouth: wait
Moro, waiter, steady
  opposite: wait
Bram, waiter, steady
  facing him: wait)");
    // Taken before the fall and held by reference, so the names gathered during the run can be
    // read at the end.
    const levels::Unmoved& eyes = levels::Unmoved::In(game.trial);
    // Without his Startled Bram cannot react, though he stands as well placed as Moro. Moro keeps
    // his and must stay out of the list.
    game.trial.Person("Bram").Object().Get<Startled>()->Destroy();
    game.trial.Run(0.5);
    game.trial.Person("Otto").OnHit(1e5, {}, nullptr, 0, {}, HitPos::Body, HitType::Collide);
    game.trial.Run(3);
    EXPECT_EQ(eyes.names, std::set<std::string>{"Bram"});
}

TEST(WordsTest, EachRowIsWonWithItsWeapon) {
    // Main_02_05 comes twice, so that the same mission is won both with and without the muffled
    // weapon.
    for (const auto& [mission, isMuffled] :
         {std::pair("Main_02_22", true), {"Main_03_24", true}, {"Main_02_05", false}, {"Main_02_05", true}}) {
        Played game("target Moro, waiter\n  left: wait", mission, isMuffled);
        EXPECT_TRUE(game.trial.Wins({{"Moro"}})) << mission;
    }
}

// --- What the judge makes of them

const std::string head = "limit 20\ncrowd 14\n", otto = "target Otto, cook\n  left: wait\n";
// Each row gives a name, the words and the verdict, and where the verdict hangs on them a place
// and a mission. Some rows are close pairs: a bottle that startles at 2 is tried again at 1, which
// is too far for Otto to have a chance. `head` and `otto` must stay above the table, because
// statics of one file are built in order.
const Unfair wordsOfJudge[]{
    {"DrumBesideHim",
     "limit 20\ncrowd 14 draw 2\nhas drum, far\ntarget Otto, cook by accident\n  line 1: wait", ""},
    {"DrumBesideOthers",
     head + "has drum, far\ntarget Otto, cook by accident\n  line 1: wait\nNina, reader\n  line 2: wait",
     "Otto gives no chance"},
    {"Lured", head + "has radio\ntarget Otto, cook\n  cover: wait\n  when radio falls\n    left: listen", ""},
    {"StartledOverAnEdge",
     head + "has bottle\ntarget Otto, cook by accident\n  edge: wait\n  when startled by bottle 2\n    edge: "
            "fall",
     ""},
    {"StartledTooFarAway",
     head + "has bottle\ntarget Otto, cook by accident\n  edge: wait\n  when startled by bottle 1\n    edge: "
            "fall",
     "Otto gives no chance"},
    {"SheArrivesLate", head + "has barrier\nNina, reader\n  barrier: pass\n  gate, arrives", "is won only "},
    {"ADrumBehindHim",
     head + "has drum\nspot before -5.7 -4.7\nspot beside -7.6 -2.4\ntarget Otto, cook\n  before: wait\n"
            "Nina, reader\n  beside: wait",
     "Otto gives no chance"},
    {"FallsWithHisFriend",
     "limit 20\ncrowd 0\nspot cellar -6 -3 -4\ntarget Ferro, bomber, armed parcel\n  line 1: wait\n"
     "  when Ferro falls\n    blow up 1\ntarget Otto, cook, steady\n  cellar: wait",
     "the first picture has"},
    {"GasThatStays",
     "limit 40\ncrowd 14\nhas leak\nspot before -7 4\nspot inside -7 1\ntarget Otto, cook, steady\n  before: "
     "wait\n"
     "target Moro, tourist, steady\n  right: wait\nNina, reader, steady\n  middle: wait\n"
     "  when leak falls\n    look 8\n    inside: wait",
     "somebody who has to live still dies of leak"},
    {"Proof", head + "target Otto, cook, proof\n  left: wait", "Otto gives no chance"},
    {"SeesThroughAWall", head + otto + "Nina, reader, watchful 12\n  cover: wait, facing left",
     "Nina seems to see through a wall at cover"},
    {"OnceWithoutWarning", head + "once\ntarget Otto, cook\n  cover: wait 3\n  left: wait 4\n  shed: wait",
     "Otto gives its one chance before anybody sees it coming"},
    {"BeatOfTwo", head + "beat\ntarget Otto, cook\n  line 1: wait 5\n  shed: wait 4",
     "Otto comes less than four times"},
    {"CrowdOfOne", head + otto, "the mission asks for a clip of 6, and 1 have to fall", "attic",
     "Main_03_13"},
    {"NobodyShootsBack", head + otto, "the mission asks for health", "attic", "Main_02_04"},
    {"RocketAmongPeople", head + otto, "Otto gives no chance", "attic", "Main_03_24"},
};

using JudgeOfWordsTest = testing::TestWithParam<Unfair>;
TEST_P(JudgeOfWordsTest, EachRuleCanFail) { GetParam().Expect(); }
// The first field of a row becomes the name of its test, so it has to be unique and made of
// letters and digits.
INSTANTIATE_TEST_SUITE_P(, JudgeOfWordsTest, testing::ValuesIn(wordsOfJudge), Unfair::NameOf);

} // namespace
