/*
 * Packs assets into one file and reads them back through a load that is spread over frames, then
 * tries cut and misplaced bundles. A load is asked once a frame whether it is done, and Take then
 * hands over the bundle or nothing.
 */
#include "engine/bundles/Bundle.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "support/TemporaryFolder.h"

namespace {

struct BundleTest : testing::Test {
    TemporaryFolder folder;
    std::string pack = (folder.path / "pack").string();
};

TEST_F(BundleTest, IsReadFromAnyOffsetAfterTheSameNumberOfFrames) {
    // Both assets end in the same name, so the first folder has to tell them apart. The explicit
    // length keeps the zero byte, at which a plain literal would end.
    const std::vector<Bundle::Asset> assets{{"templates/levels/Level_12", "twelve"},
                                            {"sounds/Level_12", std::string("\n\0\n", 3)}};
    WriteFile(pack, "something else" + Bundle::Pack(assets));
    // "something else" is 14 bytes long, so the bundle begins there.
    BundleLoad load(pack, 14);
    int frames = 1;
    while (!load.IsDone())
        ++frames;
    EXPECT_EQ(frames, BundleLoad::Frames);
    const auto bundle = load.Take();
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->Find("templates", "Level_12")->bytes, "twelve");
    EXPECT_EQ(bundle->Find("templates", "Level_12")->resource, "templates/levels/Level_12");
    EXPECT_EQ(bundle->Find("sounds", "Level_12")->bytes.size(), 3u);
    EXPECT_FALSE(bundle->Find("scenes", "Level_12"));
}

TEST_F(BundleTest, ThatIsDamagedGivesNoneAndIsNamedInTheLog) {
    const std::string whole = Bundle::Pack(std::vector<Bundle::Asset>{{"scenes/Title", "{}"}});
    // Tries each cut, from nothing at all to one byte short.
    for (std::size_t size = 0; size < whole.size(); ++size)
        EXPECT_THROW(Bundle("cut", whole.substr(0, size)), std::runtime_error) << size;
    WriteFile(pack, whole);
    EXPECT_TRUE(BundleLoad(pack).Take());
    LogWatch log;
    EXPECT_FALSE(BundleLoad(pack, 1).Take());
    EXPECT_FALSE(BundleLoad(pack, 1000).Take());
    EXPECT_FALSE(BundleLoad("").Take());
    EXPECT_EQ(log.Lines().size(), 3u);
    EXPECT_TRUE(log.Has(pack));
}

} // namespace
