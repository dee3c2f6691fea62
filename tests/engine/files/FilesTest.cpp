/*
 * Checks reading files by address, looking up packed content by name and choosing the folders for
 * saves and logs. The tests work in a temporary folder and change environment variables, on which
 * the choice of folders depends when it is made.
 */
#include "engine/files/Files.h"
#include "engine/base/Log.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "support/TemporaryFolder.h"

#include <unistd.h>

namespace {

struct FilesTest : testing::Test {
    void Write(const std::string& name, std::string_view text) {
        std::filesystem::create_directories((folder.path / name).parent_path());
        WriteFile(folder.path / name, text);
    }
    TemporaryFolder folder;
};

TEST_F(FilesTest, AreReadByPathAddressOrPlaceInThePackage) {
    Write("Bundles/one", "1");
    const std::string path = folder.path.string();
    // Three spellings of one file: a plain path, a file address, and the form with "!assets" in
    // which the package stands before the mark and the place within it after.
    for (const std::string& address :
         {path + "/Bundles/one", "file://" + path + "/Bundles/one", path + "!assets/Bundles/one"})
        EXPECT_EQ(ReadFile(address), "1") << address;
    EXPECT_EQ(ReadFile(path + "/Bundles/two"), std::nullopt);
    EXPECT_EQ(ReadFile(path), std::nullopt) << "a folder is no file";
}

TEST_F(FilesTest, OfThePackageAreFoundByNameOnly) {
    Write("content/templates/effects/107.json", "{}");
    Write("content/templates/effects/20.json", "{}");
    Write("secret.json", "{}");
    const Resources resources(folder.path / "content");
    // The object that lives now is the one that the static access returns.
    EXPECT_EQ(&Resources::Packed(), &resources);
    EXPECT_EQ(resources.Read("templates/effects/107"), "{}");
    EXPECT_EQ(resources.FileOf("templates/effects/107").filename(), "107.json");
    EXPECT_EQ(resources.Read("templates/effects/107.json"), "{}");
    // Sorted as text, so 107 comes before 20, and without endings.
    EXPECT_EQ(resources.Below("templates"),
              (std::vector<std::string>{"templates/effects/107", "templates/effects/20"}));
    // This file exists, so the refusal is not for want of one. Joining a folder with an absolute
    // path gives just the absolute path, which would lead out of the content.
    const std::string outside = (folder.path / "secret").string();
    for (const std::string& name :
         {std::string("templates/effects/108"), std::string("../secret"), outside, std::string()})
        EXPECT_EQ(resources.Read(name), std::nullopt) << name;
}

TEST_F(FilesTest, OfTheGameLieInTheHomeFolderOrWhereTheSystemWantsThem) {
    EXPECT_EQ(Folders::Saves(), folder.path / "saves");
    unsetenv("STILL_AIR_HOME");
    setenv("XDG_STATE_HOME", folder.path.c_str(), 1);
    EXPECT_EQ(Folders::Logs(), folder.path / "still-air");
    // A relative state folder is passed over, and the usual place below HOME is used and created.
    setenv("XDG_STATE_HOME", "relative", 1);
    setenv("HOME", folder.path.c_str(), 1);
    EXPECT_EQ(Folders::Logs(), folder.path / ".local/state/still-air");
    EXPECT_TRUE(std::filesystem::is_directory(Folders::Logs()));
}

TEST_F(FilesTest, OfTheGameNeverDependOnTheFolderInWhichItStarts) {
    unsetenv("STILL_AIR_HOME");
    unsetenv("XDG_STATE_HOME");
    for (const char* home : {"", "relative"}) {
        setenv("HOME", home, 1);
        const std::filesystem::path logs = Folders::Logs();
        EXPECT_TRUE(logs.is_absolute()) << logs;
        rmdir(logs.c_str()); // unless somebody has used it
    }
}

TEST_F(FilesTest, CanDoWithoutALogButNotWithoutSaves) {
    // A plain file where a folder should be makes its creation fail, also for root. Logging goes
    // on without its file, but saves that cannot be kept are an error.
    WriteFile(folder.path / "logs", "in the way");
    WriteFile(folder.path / "saves", "in the way");
    EXPECT_NO_THROW(Log::OpenFile(Folders::Logs() / "log.txt"));
    EXPECT_THROW(Folders::Saves(), std::system_error);
}

} // namespace
