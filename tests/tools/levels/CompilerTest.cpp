/*
 * Checks what the level compiler makes of written levels and arenas: the faults it names, the JSON
 * it builds and the files it writes. Most tests read a short text against a Court, a small place
 * with its own stock, turn it into a template and look into the result. Faults are thrown while
 * reading or building, and Faults::Attempt gathers them as lines of text that begin with the file
 * and line number. One test runs the whole compiler over a temporary content folder and follows
 * how its output changes from run to run.
 */
#include "levels/Compiler.h"
#include "Court.h"
#include "engine/files/Files.h"
#include "levels/writing/Arena.h"
#include "levels/writing/Draft.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

namespace fs = std::filesystem;

std::string FaultsOf(Court& court, const std::string& body,
                     const std::string& where = "court, noon, from attic") {
    levels::Faults faults;
    // Reading and building share one Attempt, so faults of both come out together; the result is
    // empty when the level is right.
    faults.Attempt([&] { levels::TemplateOf(court.Read(body, where), court.stock); });
    return levels::Join(faults.all, "\n");
}

TEST(CompilerTest, NamesFileAndLineOfWhatIsWrong) {
    const std::string target = "target Moro, waiter\n  left: wait\n"; // lines 4 and 5
    const std::pair<std::string, std::string> cases[]{
        {target + "  juggle 3", "6: 'juggle 3' is no spot of court, and nothing that people do"},
        {target + "  moon: wait", "6: court has no spot 'moon'"},
        {target + "  right: wait 3 with piano", "6: nobody can hold 'piano'"},
        {target + "  right: unlock 3 with folder",
         "4: with a folder in the hand, 'unlock' is shown as 'haul'"},
        {target + "  right: wait 3, whistling", "6: a line cannot end with 'whistling'"},
        {target + "Nina, dragon\n  right: wait", "6: there is no figure 'dragon'"},
        {target + "Nina, reader, sleepy\n  right: wait", "6: nobody can be 'sleepy'"},
        {target + "Nina, reader girth=1.3\n  right: wait", "6: a look leaves the build as its body has it"},
        {target + "Nina, reader people/boss\n  right: wait", "6: people/boss changes the build of body 303"},
        {target + "Nina, reader jacket=tartan\n  right: wait", "6: "},
        {target + "Nina, reader sleeve=skinDark\n  right: wait", "6: reader has two skins"},
        {target + "Moro, reader\n  right: wait", "6: two are called Moro"},
        {target + "Nina, reader\n  left: wait", "6: Nina and Moro both begin at left"},
        {target + "Nina, reader\n  wait", "6: Nina stands nowhere"},
        {target + "4 readers\n  line: wait", "7: the row line is full"},
        {target + "  when lunch\n    wait 2", "6: nobody calls 'lunch'"},
        {target + "  when Nina falls\n    wait 2", "6: nobody and nothing here is called 'Nina'"},
        {target + "  cloud: wait", "6: no way leads from left to cloud"},
        {target + "  right: wait, call lunch", "6: a line without seconds never ends"},
        {target + "  right: wait 3\n  when frightened\n    west: wait 2", "8: Moro cannot find back"},
        {"has anvil\n" + target, "4: court has no thing 'anvil'"},
        {"Moro, waiter\n  left: wait", "1: nothing wins this level"},
    };
    Court court;
    // The court and the bare target have to be faultless first; otherwise a case could fail for a
    // reason of theirs and not for the line it adds.
    EXPECT_EQ(court.faults.all, std::vector<std::string>());
    EXPECT_EQ(FaultsOf(court, target), "");
    for (const auto& [body, fault] : cases)
        EXPECT_TRUE(FaultsOf(court, body).starts_with("Main_01_04:" + fault)) << FaultsOf(court, body);
    // One fault does not stop the reading: two from the line of the place and two from the body
    // come out in one go, in the order of their lines.
    EXPECT_EQ(FaultsOf(court, target + "  juggle\n  moon: wait", "court, teatime, from cellar"),
              "Main_01_04:2: there is no hour 'teatime'\n"
              "Main_01_04:2: court has no roof 'cellar'\n"
              "Main_01_04:6: 'juggle' is no spot of court, and nothing that people do\n"
              "Main_01_04:7: court has no spot 'moon'");
}

TEST(CompilerTest, WithTheCameraPicturesWin) {
    Court court;
    const auto read = [&](const std::string& body) {
        // Goes to the stock directly to give the level a Photo id; FaultsOf reads its levels as
        // Main_01_04.
        return court.stock.Read("Photo_01_01", "Title\ncourt, noon, from attic\nBriefing.\n" + body);
    };
    // Three pictures can be taken here: the middle of the court, Moro reading and Nina waiting.
    const std::string subjects =
        "picture middle\nMoro, waiter\n  left: read 6, picture, call lunch\n  wait 4\n"
        "Nina, reader\n  right: wait, picture\n  when lunch\n    eat 5\n"
        "  when Moro is photographed\n    bow 3\n";
    const levels::Json level = levels::TemplateOf(read("limit 60\npictures 2\n" + subjects), court.stock);
    const levels::Json& story = level["components"][0];
    // Two pictures win, although three can be taken, and the film has 2 + 3 = 5.
    EXPECT_EQ(story["photoPassElement"]["targetPhotoNum"], 2);
    EXPECT_EQ(story["photoPassElement"]["photoElementList"].size(), 3u);
    EXPECT_EQ(story["photoFilmAmount"], 5) << "three mistakes";
    EXPECT_EQ(story["photoFailElements"][0]["type"], "MissionTimeout");
    EXPECT_FALSE(story.contains("failElements"));
    EXPECT_GT(story["photoSightDisMin"], 25);
    // The same spot, 280 away, is refused in the last case below; here the picture is 9 tall.
    const std::string ship = "limit 60\nspot far 0 280\npicture far tall 9\n";
    EXPECT_NO_THROW(levels::TemplateOf(read(ship + subjects), court.stock)) << "it is seen from further off";

    const std::pair<std::string, std::string> cases[]{
        {"Nina, reader\n  right: wait", "1: nothing wins this level"},
        {"pictures 4\n" + subjects, "4: nothing wins this level: it has 3"},
        {"film 2\n" + subjects, "4: the film is too short for 3 pictures"},
        {"target Moro, waiter\n  left: wait", "4: nobody falls in a level with the camera"},
        {"Nina, reader\n  right, picture", "5: a picture shows what somebody does"},
        {"Nina, reader\n  right: read 5, picture\n  bow 5, picture", "5: of several pictures of somebody"},
        {"spot far 0 280\npicture far\n" + subjects, "2: a picture is too far away"},
    };
    for (const auto& [body, fault] : cases) {
        levels::Faults faults;
        faults.Attempt([&] { levels::TemplateOf(read(body), court.stock); });
        EXPECT_TRUE(levels::Join(faults.all, "\n").starts_with("Photo_01_01:" + fault))
            << levels::Join(faults.all, "\n");
    }
    // In a Main level even one picture is a fault.
    EXPECT_TRUE(
        FaultsOf(court, "Nina, reader\n  right: wait, picture").starts_with("Main_01_04:5: pictures need"));
}

TEST(CompilerTest, AHouseStandsOnlyWhereThePlayerIsOnItsRoof) {
    Court court;
    // The court gets a second roof, the loft, with a house that stands under it and a kit.
    // Replacing the place in the stock is enough, since the levels below look it up there by name.
    court.stock.places["court"] = levels::Place::Read(
        "court",
        levels::LinesOf(std::string(Court::Words) + "roof loft -25.86 6.5 -14 looks 8 1 -14 above 4\n"
                                                    "house port/quay-netLoft under loft\n"
                                                    "kit hands/kits/sea\n",
                        "court"),
        court.faults);
    EXPECT_EQ(court.faults.all, std::vector<std::string>());
    // Gives a copy of the child with this name, because the template ends with the call, and null
    // when there is none.
    const auto partOf = [&](const std::string& roof, const std::string& name) {
        const levels::Level level =
            court.Read("looks right\ntarget Moro, waiter\n  left: wait", "court, noon, from " + roof);
        const levels::Json written = levels::TemplateOf(level, court.stock);
        for (const levels::Json& child : written["children"])
            if (child.contains("name") && child["name"] == name)
                return child;
        return levels::Json();
    };
    EXPECT_TRUE(partOf("attic", "port/quay-netLoft").is_null());
    EXPECT_FALSE(partOf("loft", "port/quay-netLoft").is_null());
    EXPECT_TRUE(partOf("attic", "Kit").is_null()) << "it has no parapet";
    // The loft lies at -25.86 6.5 -14 and looks towards greater x. The kit is 1.12 further that
    // way, since -25.86 + 1.12 = -24.74, and 0.99 above the roof's 6.5.
    const levels::Json kit = partOf("loft", "Kit")["position"];
    EXPECT_NEAR(kit[0], -24.74, 0.1) << "on the outer half of the parapet";
    EXPECT_NEAR(kit[1], 7.49, 0.1);
    EXPECT_GT(kit[2], -14) << "left of the rifle";
}

TEST(CompilerTest, NoSignOfFrightPointsOutWhoIsHidden) {
    Court court;
    const auto hasSign = [&](const std::string& settings) {
        // With nobody in the crowd, a sign found in the template cannot come from a passer-by.
        const levels::Level level = court.Read(settings + "crowd 0\ntarget Moro, waiter\n  left: wait");
        return levels::TemplateOf(level, court.stock).dump().find("Emoji") != std::string::npos;
    };
    // The first line proves that the search can find a sign at all; without it the second would
    // hold for a misspelt word, too.
    EXPECT_TRUE(hasSign(""));
    EXPECT_FALSE(hasSign("known by steal\n"));
}

TEST(CompilerTest, ThePlayerCanAimAtWhoeverLooksLikeTheTarget) { // or those he can aim at are the answer
    Court court;
    // Gives how far the view may turn to one side. The other person stands at the same spot in
    // both calls and only the figure differs, so a difference comes from the likeness to the
    // target.
    const auto widest = [&](const std::string& other) {
        const levels::Level level =
            court.Read("crowd 0\nlooks left\nspot aside 16 -8\ntarget Moro, waiter, steady\n"
                       "  left: wait\n" +
                       other + "\n  aside: wait");
        // The player and the view are found by their order among the children, not by name, so
        // another order in the template breaks these lines.
        const levels::Json player = levels::TemplateOf(level, court.stock)["children"][0]["children"][0];
        const levels::Json view = player["children"][0]["children"][0];
        return double(view["components"][0]["horizontalRange"]["max"]);
    };
    // A second waiter has to be within reach of the rifle, as he might be the target; a reader
    // does not widen the view.
    EXPECT_GT(widest("Otto, waiter"), widest("Nina, reader") + 5);
}

TEST(CompilerTest, TheSameWordsAndDrawGiveTheSameTemplate) {
    const auto written = [](int draw, int drawBefore) {
        Court court;
        const levels::Level level = court.Read("crowd 20\ntarget Moro, waiter\n  left: wait");
        // The first result is thrown away. It is built from the same court to show that an earlier
        // draw leaves nothing behind that changes the next template.
        levels::TemplateOf(level, court.stock, drawBefore);
        return levels::TemplateOf(level, court.stock, draw);
    };
    EXPECT_EQ(written(3, 1)["children"].back()["children"].size(), 21u);
    // Equal draws match whatever came before them; the line after shows that the draw matters, so
    // the match is not an empty one.
    EXPECT_TRUE(written(3, 1) == written(3, 2));
    EXPECT_FALSE(written(3, 1) == written(4, 1));
}

TEST(CompilerTest, WritesRowsAndTextsAndFollowsChanges) {
    const TemporaryFolder folder;
    const fs::path content = folder.path / "content", generated = folder.path / "generated";
    for (const char* made : {"levels", "places"})
        fs::create_directories(content / made);
    // The real content is linked and not copied. The links need absolute targets, as a relative
    // one would be sought from the temporary folder; levels and places are real folders, because
    // the test writes into them.
    for (const char* kept : {"models", "templates", "tables", "effects", "clips", "glossary"})
        fs::create_directory_symlink(fs::absolute(CONTENT) / kept, content / kept);
    fs::copy(CONTENT "/levels/words", content / "levels/words");
    WriteFile(content / "places/court.place", Court::Words);
    // Writes the level anew and compiles the whole folder, so levels and texts of earlier steps
    // take part again. The fate goes behind the target's look.
    const auto compile = [&](const std::string& id, const std::string& title, const std::string& fate = "") {
        WriteFile(content / "levels" / (id + ".level"),
                  title + "\ncourt, night, from attic\nBriefing.\nhas flowers\ntarget Moro, waiter hat=cap" +
                      fate + "\n  left: wait\n");
        return levels::Compile(content, generated);
    };
    const auto holds = [&](const char* file, const char* text) {
        // A file that does not exist counts as one without the text.
        return ReadFile((generated / file).string()).value_or("").find(text) != std::string::npos;
    };
    const std::string rest = "  CN_s TC JP RU FR ES PT RI MY: x\n";
    // Each English text stands above its translations and has to be the same as in the level; this
    // is how the two are matched.
    WriteFile(content / "levels/Main_01_05.texts",
              "Title\n  DE: Titel\n" + rest + "Briefing.\n  DE: x\n" + rest + "Moro\n  DE: x\n" + rest);

    levels::Report report = compile("Main_01_05", "Title");
    EXPECT_EQ(report.faults.all, std::vector<std::string>());
    EXPECT_EQ(report.untranslated.all, std::vector<std::string>());
    EXPECT_TRUE(holds("tables/Language/written.tsv", "Main_01_05_name\tx\tTitle\tx\tx\tx\tx\tTitel\t"));
    EXPECT_TRUE(holds("tables/Level.tsv", "\tCourt_Night\tMain_01_05\t1\t"));
    EXPECT_TRUE(holds("templates/portraits/Main_01_05.json", "hat=cap"));
    EXPECT_TRUE(holds("scenes/Court_Night.json", "land/court"));
    // The same words again write nothing.
    EXPECT_EQ(compile("Main_01_05", "Title").written, 0);

    report = compile("Main_01_05", "Another");
    EXPECT_EQ(report.written, 1);
    // The new title has no translation, and the old one in the texts belongs to no English any
    // more. The count is asserted because the next line reads the second entry.
    ASSERT_EQ(report.untranslated.all.size(), 2u);
    EXPECT_TRUE(report.untranslated.all[1].starts_with("levels/Main_01_05.texts:1: translates an English"));
    EXPECT_FALSE(holds("tables/Language/written.tsv", "Titel"));

    // The German briefing speaks of bad luck and passes. The English one and the French "x" do
    // not, and languages without a briefing here are not named.
    WriteFile(content / "levels/Main_01_05.texts", "Briefing.\n  DE: Es soll nach Pech aussehen.\n  FR: x\n");
    EXPECT_EQ(
        compile("Main_01_05", "Title", " by accident").faults.all,
        std::vector<std::string>{"levels/Main_01_05.level:3: a target has to fall by accident, and the "
                                 "briefing does not say so in EN FR: glossary/accident.words has the words"});

    // Written by hand, since compile puts a waiter into each level. A target that is a vehicle is
    // shown by its model.
    WriteFile(content / "levels/Main_01_05.level",
              "Title\ncourt, night, from attic\nBriefing.\nroad drive: 9 8, stop 9 -3, kerb 9 -9\n"
              "target Van, van on drive\n  stop: wait\n");
    EXPECT_EQ(levels::Compile(content, generated).faults.all, std::vector<std::string>());
    EXPECT_TRUE(holds("tables/WantedMan/written.tsv", "model://photo/Prefabs/VehicleModel/Van"));

    fs::remove(content / "levels/Main_01_05.level");
    EXPECT_EQ(compile("Main_99_01", "Title").faults.all,
              std::vector<std::string>{"levels/Main_99_01.level:1: the table Level has no row Main_99_01"});
    // What the removed level had written goes, even though this run has a fault. The scene goes
    // with it, as the one level left at the court by night has failed.
    EXPECT_FALSE(fs::exists(generated / "templates/Bundles/MissionPrefabs/Main_01_05.json"));
    EXPECT_FALSE(fs::exists(generated / "scenes/Court_Night.json"));
}

TEST(CompilerTest, AnArenaKnowsWhoSeesWhom) {
    Court court;
    std::string words = "duel, court, noon\n";
    for (const char* x : {"0", "2", "4", "6", "8", "10", "12", "14"}) {
        words += std::string("other balloon ") + x + " 40 6\n";
        words += std::string("self kite ") + x + " 60 36\n";
    }
    const auto read = [&](const std::string& more) {
        const std::string file = "arenas/Pvp_99_01.arena";
        levels::Arena arena = levels::Arena::Read(file, levels::LinesOf(words + more, file), court.stock);
        arena.FindViews(court.stock);
        return arena;
    };
    EXPECT_EQ(read("").self[0].sees.size(), 8u);
    // From x 0 the others lie between 180 degrees, straight ahead, and 155, where x is 14 at a
    // distance of 30. Halfway is 167.5; aiming at their mean place, x 7, would give 166.9.
    EXPECT_NEAR(read("").self[0].facing, 167.5, 0.1) << "to the middle of those whom he sees";
    // The ninth stands at 90 degrees, far from the 155 to 180 of the rest, so one picture cannot
    // hold them together and the count stays at 8.
    EXPECT_EQ(read("other aside 60 40 36").self[0].sees.size(), 8u) << "not in the first picture";
    EXPECT_EQ(read("cover street/umbrella -1 40 6.9").self[0].sees.size(), 7u)
        << "of one he sees but the legs";
    levels::Faults faults;
    faults.Attempt([&] { read("self cellar 0 -40 6"); });
    faults.Attempt([&] { read("self hide 30 60 36\ncover street/van 30.6 60 33 facing 90"); });
    // The lambda holds words by reference, so the arena read next is one for teams.
    words.replace(0, std::strlen("duel"), "teams");
    // This is nearly the middle between both rows: x 7 is halfway from 0 to 14, from 2 to 12 and
    // so on, and z 21 halfway from 36 to 6. One line of fire for each of the eight passes here.
    faults.Attempt([&] { read("self between 7 50.5 21"); });
    EXPECT_EQ(faults.all,
              (std::vector<std::string>{
                  "arenas/Pvp_99_01.arena:18: from here one sees only 0 of the others in one picture:",
                  "arenas/Pvp_99_01.arena:18: something stands right before his face",
                  "arenas/Pvp_99_01.arena:1: a mate stands in 8 lines of fire of one side"}));
}

} // namespace
