#pragma once

#include "engine/files/PreferenceFile.h"

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <optional>
#include <thread>

namespace preferences {

/// The files of a store, locked against other processes. A flush appends to `<file>.journal`; a thread
/// brings that to the disk and, when it has grown, folds it into the store file and into `<file>.spare`; so
/// do start and end. The journal is begun anew only when both stand, so either of them and the journal hold
/// everything. All are their owner's alone.
class Disk {
public:
    explicit Disk(std::filesystem::path file); ///< throws what the constructor of Preferences throws
    ~Disk();                                   ///< folds
    Disk(const Disk&) = delete;
    Disk& operator=(const Disk&) = delete;

    const Values& Loaded() const { return stored_.values; }   ///< valid until the first Append
    std::optional<Trouble> Damage() const { return damage_; } ///< that was found at the start

    /// The batch survives the process when this returns true. False: the disk takes nothing now. The thread
    /// then tries again until the next Append, whose batch must hold the same changes too.
    bool Append(std::string_view body);
    bool IsFull(); ///< it has refused the last batch, and has not taken it since

private:
    std::filesystem::path With(const char* ending) const { return file_.string() + ending; }
    void Lock();
    void LoadStore();
    void LoadJournal(std::string_view bytes);
    bool WriteWaiting();
    void StartJournal();
    void Fold();
    void Work(const std::stop_token& stop);

    std::filesystem::path file_;
    int lock_ = -1;
    std::optional<Trouble> damage_;
    Content stored_; ///< what the store file holds after the next fold; belongs to the thread

    std::mutex mutex_; ///< for all that follows
    std::condition_variable_any changed_;
    int journal_ = -1;
    std::size_t journalSize_ = 0;
    std::uint64_t last_ = 0; ///< number of the newest written batch
    std::string unfolded_;   ///< written batches that `stored_` misses
    std::string waiting_;    ///< a batch that is not written yet
    bool synced_ = true;

    std::jthread thread_;
};

} // namespace preferences
