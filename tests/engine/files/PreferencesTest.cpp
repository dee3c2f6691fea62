/*
 * Checks that preferences survive kills, power cuts, damage and a full disk. Changes stay in
 * memory until a flush appends them to the journal as one batch; the next start folds the journal
 * into the store, which has a spare copy. Children are forked and killed so that no destructor can
 * tidy up, and the parent then reads the files or opens them again. One object at a time may hold
 * a file, hence the many short scopes.
 */
#include "engine/files/Preferences.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "support/Killing.h"
#include "support/TemporaryFolder.h"

#include <chrono>
#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

using preferences::Trouble;

struct PreferencesTest : testing::Test {
    TemporaryFolder folder;
    std::filesystem::path file = folder.path / "preferences";
    std::filesystem::path journal = folder.path / "preferences.journal";

    /// What a power cut would leave.
    preferences::Values OnDisk() const {
        preferences::Content content;
        preferences::Apply(ReadFile(file.string()).value_or(""), content);
        preferences::Apply(ReadFile(journal.string()).value_or(""), content);
        return content.values;
    }
};

/// What stands on the disk after a flush whose process was killed at once.
void FlushAndDie(const std::filesystem::path& file, const std::function<void(Preferences&)>& change) {
    const pid_t child = fork();
    if (child == 0) {
        Preferences preferences(file);
        change(preferences);
        // SIGKILL cannot be caught, so no destructor flushes or folds. The parent waits for the
        // child's end before it opens the same files.
        raise(SIGKILL);
    }
    waitpid(child, nullptr, 0);
}

TEST_F(PreferencesTest, AnswerWithTheFallbackUnlessTheKeyHoldsSuchAValue) {
    Preferences preferences;
    preferences.SetInt("coins", 7);
    EXPECT_EQ(preferences.GetInt("coins", 1), 7);
    EXPECT_EQ(preferences.GetText("coins", "none"), "none");
    EXPECT_EQ(preferences.GetInt("gems", 3), 3);
    // A key holds one value of one type, so the text replaces the number and GetInt falls back.
    preferences.SetText("coins", "many");
    EXPECT_EQ(preferences.GetInt("coins", 1), 1);
    preferences.Delete("coins");
    EXPECT_FALSE(preferences.Has("coins"));
}

TEST_F(PreferencesTest, KeepWhatAFlushWroteAndNothingElseWhenTheProcessIsKilled) {
    FlushAndDie(file, [](Preferences& preferences) {
        preferences.SetInt("level", 12);
        // The length of 6 counts two bytes for ë and includes the zero byte, which must not end
        // the text.
        preferences.SetText("name", std::string("Zoë\0x", 6));
        preferences.SetInt("gone", 1);
        preferences.Flush();
        // A deletion has to reach the journal as well, or the earlier batch would bring the key
        // back.
        preferences.Delete("gone");
        preferences.Flush();
        preferences.SetInt("level", 13);
    });
    Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("level"), 12);
    EXPECT_EQ(preferences.GetText("name"), std::string("Zoë\0x", 6));
    EXPECT_FALSE(preferences.Has("gone"));
}

TEST_F(PreferencesTest, BelongToOneRunningGame) {
    Preferences first(file);
    EXPECT_THROW(Preferences second(file), PreferencesInUse);
    EXPECT_EQ(&Preferences::Current(), &first);
}

TEST_F(PreferencesTest, StandAsSomeFlushLeftThemWhereverAPowerCutEndsTheJournal) {
    FlushAndDie(file, [](Preferences& preferences) {
        for (int flush = 1; flush <= 5; ++flush) {
            preferences.SetInt("a", flush);
            preferences.SetInt("b", flush);
            preferences.Flush();
        }
    });
    const std::string whole = ReadFile(journal.string()).value();
    for (std::size_t size = 0; size <= whole.size(); ++size) {
        preferences::Content content;
        preferences::Apply(std::string_view(whole).substr(0, size), content);
        // The five batches are equally long, as their numbers have one digit, so this is the count
        // of whole ones: a cut at half the journal gives 2. Before the first, the lookup creates a
        // default value, which equals 0.
        ASSERT_EQ(content.values["a"], preferences::Value(static_cast<int>(size * 5 / whole.size())));
        ASSERT_EQ(content.values["a"], content.values["b"]) << "cut at " << size;
    }
    // One byte short spoils the fifth batch, so 4 remains. The next game has to write its own
    // batch where a later reader still finds it, not behind the torn rest.
    WriteFile(journal, whole.substr(0, whole.size() - 1));
    FlushAndDie(file, [](Preferences& preferences) {
        preferences.SetInt("c", 6);
        preferences.Flush();
    });
    EXPECT_EQ(OnDisk(), (preferences::Values{{"a", 4}, {"b", 4}, {"c", 6}}));
}

TEST_F(PreferencesTest, MakeTheFlushesOfAScopeOne) {
    Preferences preferences(file);
    {
        const Preferences::OneFlush purchase;
        {
            const Preferences::OneFlush payment;
            preferences.SetInt("coins", 0);
            // Held back, as a scope is open. The end of the inner scope writes nothing either;
            // when the outer one ends, price and goods reach the disk together.
            preferences.Flush();
        }
        EXPECT_EQ(OnDisk(), preferences::Values{});
        preferences.SetInt("rifle", 1);
    }
    EXPECT_EQ(OnDisk(), (preferences::Values{{"coins", 0}, {"rifle", 1}}));
    preferences.SetInt("coins", 5);
    preferences.Flush();
    EXPECT_EQ(OnDisk()["coins"], preferences::Value(5));
}

TEST_F(PreferencesTest, FoldTheJournalOfAKilledGameAtTheNextStart) {
    // The second start folds the 5 into the store, so the journal then holds the 6 alone.
    for (const int coins : {5, 6})
        FlushAndDie(file, [coins](Preferences& preferences) {
            preferences.SetInt("coins", coins);
            preferences.Flush();
        });
    std::string flipped = ReadFile(journal.string()).value();
    // Spoils the batch with the 6. Had the 5 still stood first in the journal, this byte would
    // have hit it instead.
    flipped[10] ^= 1;
    WriteFile(journal, flipped);
    EXPECT_EQ(Preferences(file).GetInt("coins"), 5);
}

TEST_F(PreferencesTest, AreTheirOwnersAlone) {
    FlushAndDie(file, [](Preferences& preferences) { preferences.SetInt("coins", 5); });
    Preferences(file).SetInt("coins", 6);
    for (const auto& entry : std::filesystem::directory_iterator(folder.path))
        EXPECT_EQ(entry.status().permissions() & std::filesystem::perms(077), std::filesystem::perms::none)
            << entry.path();
}

TEST_F(PreferencesTest, LoseNothingToADamagedStoreAndKeepEveryDamagedOne) {
    { Preferences(file).SetText("record", std::string(2000, 'x')); }
    const std::string whole = ReadFile(file.string()).value();
    std::string flipped = whole;
    flipped[whole.size() / 2] ^= 1;
    // Half a store, a text of another format, one flipped bit and an empty file.
    const std::vector<std::string> broken{whole.substr(0, whole.size() / 2), "{}", flipped, ""};
    for (int round = 1; const std::string& bytes : broken) {
        // The journal gets a fresh number in each round, which must survive along with the record
        // although the store is then overwritten.
        FlushAndDie(file, [&](Preferences& preferences) {
            preferences.SetInt("in the journal", round);
            preferences.Flush();
        });
        WriteFile(file, bytes);
        {
            const Preferences preferences(file);
            EXPECT_EQ(preferences.GetText("record").size(), 2000u);
            EXPECT_EQ(preferences.GetInt("in the journal"), round++);
            EXPECT_EQ(preferences.Troubles(), std::vector{Trouble::Repaired});
        }
        // The repair was written back, so the next start finds nothing to complain of.
        EXPECT_TRUE(Preferences(file).Troubles().empty());
    }
    for (int number = 1; const std::string& bytes : broken)
        EXPECT_EQ(ReadFile(file.string() + ".damaged." + std::to_string(number++)), bytes);
}

TEST_F(PreferencesTest, StartEmptyWhenTheSpareIsDamagedToo) {
    { Preferences(file).SetInt("coins", 5); }
    WriteFile(file, "one");
    // With both copies unreadable there is nothing to restore from. The start is empty and
    // reported as lost, but later changes are saved as usual.
    WriteFile(file.string() + ".spare", "two");
    {
        Preferences preferences(file);
        EXPECT_FALSE(preferences.Has("coins"));
        EXPECT_EQ(preferences.Troubles(), std::vector{Trouble::Lost});
        preferences.SetInt("next", 1);
    }
    EXPECT_EQ(ReadFile(file.string() + ".spare.damaged.1"), "two");
    EXPECT_EQ(Preferences(file).GetInt("next"), 1);
}

TEST_F(PreferencesTest, TellAnyFlippedBitOfTheJournalFromAKilledWriter) {
    std::string whole;
    for (int number = 1; number <= 2; ++number)
        whole += preferences::MakeBatch(number, false, preferences::AllOf({{"level", number}}));
    // Applies whatever batches are whole and asks whether the rest could be the beginning of the
    // next one. That needs the number that would follow the last batch understood.
    const auto looksKilled = [](std::string_view bytes) {
        preferences::Content content;
        const std::size_t understood = preferences::Apply(bytes, content);
        return preferences::IsUnfinished(bytes.substr(understood), content.last + 1);
    };
    for (std::size_t bit = 0; bit < whole.size() * 8; ++bit) {
        std::string flipped = whole;
        // Flips one bit at a time: bit 13 is bit 5 of byte 1.
        flipped[bit / 8] ^= static_cast<char>(1 << bit % 8);
        ASSERT_FALSE(looksKilled(flipped)) << "bit " << bit;
        const std::string cut = whole.substr(0, bit / 8);
        ASSERT_TRUE(looksKilled(cut)) << "cut at " << bit / 8;
        // After a power cut a file may have its new length but zeros in place of the data, so this
        // too has to pass for an unfinished write.
        ASSERT_TRUE(looksKilled(cut + std::string(4096, '\0'))) << "zeros from " << bit / 8;
    }
    // Both batches are equally long, so the second begins in the middle. The first is still
    // applied, and the journal is kept as it was found.
    whole[whole.size() / 2 + 2] ^= 1; // in the size of the second
    WriteFile(journal, whole);
    const Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("level"), 1);
    EXPECT_EQ(preferences.Troubles(), std::vector{Trouble::Lost});
    EXPECT_EQ(ReadFile(journal.string() + ".damaged.1"), whole);
}

/// A folder in its place fails as a file does that one may not read, also for root.
TEST_F(PreferencesTest, TouchNothingWhenTheSystemRefusesToReadAFile) {
    { Preferences(file).SetInt("coins", 5); }
    // Counts the entries of the folder, so a new journal, spare or damaged copy would show.
    const auto count = [&] { return std::distance(std::filesystem::directory_iterator(folder.path), {}); };
    for (const std::filesystem::path& refused : {file, journal}) {
        const std::string bytes = ReadFile(refused.string()).value();
        std::filesystem::remove(refused);
        std::filesystem::create_directory(refused);
        const auto before = count();
        // A file that cannot be read is not a damaged one: starting empty or from the spare here
        // could overwrite good data.
        EXPECT_THROW(Preferences{file}, std::system_error);
        EXPECT_EQ(count(), before);
        std::filesystem::remove(refused);
        WriteFile(refused, bytes);
    }
    EXPECT_EQ(Preferences(file).GetInt("coins"), 5);
}

TEST_F(PreferencesTest, KeepTheOldContentOnAFullDiskAndTryAgain) {
    // By default this signal kills a process that writes beyond the limit; ignored, it lets the
    // write fail with an error, as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // No file may grow beyond 1000 bytes. The hard limit stays as it was, so that the soft one can
    // be raised again afterwards.
    const rlimit full{1000, limit.rlim_max};
    {
        Preferences preferences(file);
        preferences.SetInt("coins", 5);
        preferences.Flush();
        std::this_thread::sleep_for(std::chrono::milliseconds(200)); // the disk's thread is at rest
        LogWatch log;
        setrlimit(RLIMIT_FSIZE, &full);
        preferences.SetText("record", std::string(5000, 'x'));
        preferences.Flush();
        // This small change would fit, but it comes after the record that did not. Saving it alone
        // would mix two states, so the disk must still say 5.
        preferences.SetInt("coins", 6);
        preferences.Flush();
        const preferences::Values kept = OnDisk(); // as long as the thread tries in vain
        setrlimit(RLIMIT_FSIZE, &limit);
        // Two flushes and the repeated attempts give one error, not one for each failure.
        EXPECT_EQ(log.Errors().size(), 1u);
        EXPECT_EQ(preferences.Troubles(), std::vector{Trouble::CannotSave});
        EXPECT_EQ(kept, (preferences::Values{{"coins", 5}}));
        while (!log.Has("saved again"))
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    Preferences preferences(file);
    EXPECT_EQ(preferences.GetInt("coins"), 6);
    EXPECT_EQ(preferences.GetText("record").size(), 5000u);
}

/// Flushes for ever and tells the number of the last flush that returned.
[[noreturn]] void FlushWithoutEnd(const std::filesystem::path& file, const Killing::Tell& tell) {
    Preferences preferences(file);
    // Continues from the number found on the disk, so the count keeps rising through all the
    // kills.
    for (int number = preferences.GetInt("first") + 1;; ++number) {
        preferences.SetInt("first", number);
        // The record between the two numbers makes a batch long enough to be hit in the middle.
        // Thirty names in turn limit the content to about 120 kB.
        preferences.SetText("record" + std::to_string(number % 30), std::string(4000, 'x'));
        preferences.SetInt("last", number);
        preferences.Flush();
        tell(number);
    }
}

/// 200 kills, or as many as fit into five seconds; KILLS in the environment asks for a longer run.
TEST_F(PreferencesTest, LoseAndMixNothingWhenKilledAtAnyMoment) {
    const char* wanted = std::getenv("KILLS");
    const int kills = wanted ? std::atoi(wanted) : 200;
    // A run with KILLS set may take up to an hour.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(wanted ? 3600 : 5);
    Killing killing;
    for (int kill = 0; kill < kills && std::chrono::steady_clock::now() < end; ++kill) {
        killing.Run([&](const Killing::Tell& tell) { FlushWithoutEnd(file, tell); });
        auto values = OnDisk();
        // The kill can fall between the flush and the telling, so the disk may be ahead of what
        // was told, but not behind it.
        ASSERT_GE(values["first"], preferences::Value(killing.told));
        // The first and the last change of a batch agree just if it was applied whole or not at
        // all.
        ASSERT_EQ(values["first"], values["last"]);
    }
    // Guards against a run in which no flush ever returned and the checks above compared zeros.
    EXPECT_GT(killing.told, 0);
}

} // namespace
