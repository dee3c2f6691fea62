#include "engine/base/Random.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "engine/files/Resources.h"
#include "life/Diary.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/Game.h"
#include "main/given/EnterMission.h"
#include "main/given/Give.h"
#include "support/TemporaryFolder.h"

#include <cstring>
#include <filesystem>

#include <sys/wait.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

constexpr std::size_t MostText = 1 << 20;
constexpr unsigned LongestStart = 60; ///< seconds of work

/// Starts a game of which one file of the content is damaged, and then the sound one: it finds all that the
/// player had.
class Reinstaller {
public:
    explicit Reinstaller(int number, std::uint64_t seed)
        : diary_("content " + std::to_string(number)),
          chance_(seed * 1000 + static_cast<std::uint64_t>(number)) {
        std::vector<fs::path> files;
        for (const auto& entry : fs::recursive_directory_iterator(packed_))
            if (entry.is_regular_file() && entry.file_size() > 0)
                files.push_back(entry.path().lexically_relative(packed_));
        std::ranges::sort(files);
        for (const fs::path& file : files) {
            fs::create_directories((spoilt_.path / file).parent_path());
            fs::create_symlink(packed_ / file, spoilt_.path / file);
            if (kinds_.empty() || *kinds_.back().begin()->begin() != *file.begin())
                kinds_.emplace_back();
            kinds_.back().push_back(file);
        }
    }

    int Play(int times) {
        Start(packed_, [] { Give("passed up to 4-15, 5000 coins, 300 diamonds, owns weapon 110"); });
        const std::string owned = owned_;
        if (owned.empty())
            diary_.Fault("the sound game does not start");
        int refused = 0;
        for (int i = 0; i < times; ++i) {
            const fs::path& file = AnyOf(AnyOf(kinds_));
            Spoil(file);
            diary_.Did(file.string());
            const int end = Start(spoilt_.path, &EnterLevel);
            refused += WIFEXITED(end) && WEXITSTATUS(end) != 0;
            if (WIFSIGNALED(end))
                diary_.Fault("ended by signal " + std::to_string(WTERMSIG(end)));
            Start(packed_, [] {});
            if (!*owned_)
                diary_.Fault("the sound game does not start any more");
            else if (owned != owned_)
                diary_.Fault(std::string("he had ") + owned + "\n    and has " + owned_);
            fs::remove(spoilt_.path / file);
            fs::create_symlink(packed_ / file, spoilt_.path / file);
        }
        std::printf("%d of %d spoilt files keep the game from starting\n", refused, times);
        return diary_.Faults();
    }

private:
    template <class T> const T& AnyOf(const std::vector<T>& list) {
        return list[static_cast<std::size_t>(chance_.Range(0, static_cast<int>(list.size())))];
    }
    void Spoil(const fs::path& file) {
        std::string bytes = *ReadFile((packed_ / file).string());
        const auto place = static_cast<std::size_t>(chance_.Range(0, static_cast<int>(bytes.size())));
        if (chance_.Range(0, 2) == 0)
            bytes.resize(place);
        else
            bytes[place] ^= 4;
        fs::remove(spoilt_.path / file);
        WriteFile(spoilt_.path / file, bytes);
    }

    /// It reads most kinds of files. One that cannot be entered leads back to the menus.
    static void EnterLevel() {
        EnterMission("Main_01_02");
        World::Current().Run(5, 1.0 / 30);
    }

    /// In a process of its own, which has read no other content. Answers how it ended.
    int Start(const fs::path& content, void (*act)()) {
        owned_[0] = '\0';
        const pid_t child = fork();
        if (child == 0) {
            setenv("STILL_AIR_CONTENT", content.c_str(), 1);
            setenv("STILL_AIR_HOME", home_.path.c_str(), 1);
            GiveUpAfter(LongestStart);
            Run(act);
        }
        int end = 0;
        waitpid(child, &end, 0);
        return end;
    }
    /// That a game refuses to start with a message is as it should be.
    [[noreturn]] void Run(void (*act)()) noexcept {
        (void)!std::freopen("/dev/null", "w", stderr);
        try {
            Preferences preferences(Folders::Saves() / "preferences");
            Game game(1);
            game.world.Run(5, 1.0 / 30);
            if (!game.Fault().empty()) // the program ends with it
                _exit(1);
            act();
            std::strncpy(owned_, Changes({}, OwnedNow()).c_str(), MostText - 1);
        } catch (const std::exception&) {
            _exit(1);
        }
        _exit(0);
    }

    const fs::path packed_ = fs::absolute(Resources::PackedFolder());
    const TemporaryFolder home_, spoilt_;
    std::vector<std::vector<fs::path>> kinds_; ///< by their folder: there are few tables, and many pictures
    Diary diary_;
    Random chance_;
    char* const owned_ = Shared<char>(MostText); ///< at the end of the last start; empty without one
};

} // namespace

int StartWithSpoiltContent(const Order& order) {
    return SideBySide(
        8, [&](int number) { return Reinstaller(number, order.seed).Play(order.isShort ? 1 : 30); });
}
