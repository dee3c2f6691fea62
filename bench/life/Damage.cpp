#include "engine/base/Random.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "life/Diary.h"
#include "life/DiskCopy.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "main/given/Give.h"
#include "support/ScriptedPlayer.h"

#include <filesystem>

#include <sys/wait.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

/// What a bad disk, a power cut or somebody else does to one file.
struct Damage {
    const char* name;
    void (*toBytes)(std::string& bytes, std::size_t place);
    bool canLose = true; ///< the only copy of something
    bool isSeen = true;  ///< it can be told from a write that never ended
};

constexpr std::array Damages{
    Damage{"a flipped bit", [](std::string& bytes, std::size_t place) { bytes[place] ^= 4; }},
    Damage{"an early end", [](std::string& bytes, std::size_t place) { bytes.resize(place); }, true, false},
    Damage{"a lost block",
           [](std::string& bytes, std::size_t place) {
               const std::size_t length = std::min<std::size_t>(512, bytes.size() - place);
               bytes.replace(place, length, length, '\0');
           }},
    Damage{"zeros behind it", [](std::string& bytes, std::size_t) { bytes.append(4096, '\0'); }, false},
};

/// Finds one of his files damaged at every start.
class Victim {
public:
    Victim(bool isKilled, std::uint64_t seed)
        : isKilled_(isKilled), diary_(isKilled ? "damage after a crash" : "damage after an end"),
          chance_(seed), player_({.save = "passed up to 4-15, 5000 coins, 300 diamonds, owns weapon 110",
                                  .seed = seed,
                                  .framesPerSecond = 30}) {}

    int Play(int times) {
        Leave();
        for (const fs::path& file : Files())
            for (const Damage& damage : Damages)
                for (int i = 0; i < times; ++i)
                    Start(file, damage);
        return diary_.Faults();
    }

private:
    /// Keeps the disk as he leaves it, with his last coins just earned.
    void Leave() {
        player_.Restart();
        states_.push_back(OwnedNow());
        Earn();
        if (isKilled_)
            disk_.emplace(); // nothing is folded
        else
            player_.Restart({}, [this] { disk_.emplace(); });
    }
    void Earn() {
        for (const char* coins : {"6000 coins", "7000 coins", "8000 coins"}) {
            Give(coins);
            states_.push_back(OwnedNow());
        }
    }

    std::vector<fs::path> Files() const {
        std::vector<fs::path> files;
        for (const auto& entry : fs::recursive_directory_iterator(disk_->Folder()))
            if (entry.is_regular_file() && entry.file_size() > 0)
                files.push_back(entry.path().lexically_relative(disk_->Folder()));
        std::ranges::sort(files);
        return files;
    }

    /// After a crash the end of what he did may be lost with its only copy, and then he is told.
    void Start(const fs::path& file, const Damage& damage) {
        player_.Restart({}, [&] {
            disk_->Restore();
            std::string bytes = *ReadFile((DiskCopy::Home() / file).string());
            damage.toBytes(bytes, static_cast<std::size_t>(chance_.Range(0, static_cast<int>(bytes.size()))));
            WriteFile(DiskCopy::Home() / file, bytes);
        });
        diary_.Did(std::string(damage.name) + " in " + file.string());
        const Possessions now = OwnedNow();
        const std::vector<preferences::Trouble>& troubles = Preferences::Current().Troubles();
        const bool isTold = std::ranges::count(troubles, preferences::Trouble::Lost) > 0;
        const bool isOld = std::ranges::find(states_, now) != states_.end();
        const bool mayLose = isKilled_ && damage.canLose && isOld && (isTold || !damage.isSeen);
        if (now != states_.back() && !mayLose)
            diary_.Fault("he finds " + Changes(states_.back(), now) +
                         (isTold ? ", and is told" : ", untold"));
        if (isTold && !damage.canLose)
            diary_.Fault("he is told of a loss, and has lost nothing");
        diary_.ReadLog();
    }

    const bool isKilled_;
    Diary diary_;
    Random chance_;
    ScriptedPlayer player_;
    std::optional<DiskCopy> disk_;    ///< as he leaves it
    std::vector<Possessions> states_; ///< what he had, the last at the end
};

} // namespace

int StartAfterDamage(const Order& order) {
    return SideBySide(2,
                      [&](int life) { return Victim(life == 1, order.seed).Play(order.isShort ? 2 : 40); });
}
