#include "engine/files/PreferenceDisk.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/file.h>
#include <system_error>
#include <unistd.h>

namespace preferences {

namespace {

constexpr std::size_t foldedFrom = 1 << 20; ///< bytes of journal
constexpr int OwnersAlone = 0600;           ///< rights of a file

bool WriteWhole(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR)
            return false;
        bytes.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
    }
    return true;
}

/// Nothing when there is no such file. One that the system refuses to read may be sound: that throws.
std::optional<std::string> ReadIfThere(const std::filesystem::path& file) {
    if (!std::filesystem::exists(file))
        return std::nullopt;
    if (auto bytes = ReadFile(file.string()))
        return bytes;
    throw std::system_error(errno, std::generic_category(), file.string());
}

/// Under a number that no earlier one has. A file of which nothing is of use is moved: that needs no room on
/// the disk.
void KeepAside(const std::filesystem::path& file, std::size_t understood) {
    std::string aside;
    for (int number = 1; aside.empty() || std::filesystem::exists(aside); ++number)
        aside = file.string() + ".damaged." + std::to_string(number);
    std::error_code problem;
    if (understood == 0)
        std::filesystem::rename(file, aside, problem);
    else
        std::filesystem::copy_file(file, aside, problem);
    Log::Warning(file.string() + " is damaged and " +
                 (problem ? "could not be kept: " + problem.message() : "is kept as " + aside));
}

bool ApplyWhole(const std::optional<std::string>& bytes, Content& content) {
    return bytes && !bytes->empty() && Apply(*bytes, content) == bytes->size();
}

} // namespace

Disk::Disk(std::filesystem::path file) : file_(std::move(file)) {
    Lock();
    try {
        const std::optional<std::string> journal = ReadIfThere(With(".journal"));
        LoadStore();
        LoadJournal(journal.value_or(""));
    } catch (...) {
        close(lock_);
        throw;
    }
    last_ = stored_.last;
    if (damage_ || journalSize_ > 0)
        Fold();
    thread_ = std::jthread([this](const std::stop_token& stop) { Work(stop); });
}

Disk::~Disk() {
    thread_.request_stop();
    thread_.join();
    if (!waiting_.empty() && !WriteWaiting())
        Log::Error(file_.string() + ": the last changes could not be saved");
    if (journalSize_ > 0)
        Fold();
    close(journal_);
    close(lock_);
}

void Disk::Lock() {
    lock_ = open(With(".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, OwnersAlone);
    if (lock_ >= 0 && flock(lock_, LOCK_EX | LOCK_NB) == 0)
        return;
    const int problem = errno;
    close(lock_);
    if (problem == EWOULDBLOCK)
        throw PreferencesInUse(file_.string() + ": another running game uses this");
    throw std::system_error(problem, std::generic_category(), With(".lock").string());
}

void Disk::LoadStore() {
    const std::optional<std::string> store = ReadIfThere(file_);
    if (ApplyWhole(store, stored_))
        return;
    const std::optional<std::string> spare = ReadIfThere(With(".spare"));
    if (!store && !spare)
        return;
    damage_ = ApplyWhole(spare, stored_) ? Trouble::Repaired : Trouble::Lost;
    if (store)
        KeepAside(file_, 0);
    if (spare && damage_ == Trouble::Lost)
        KeepAside(With(".spare"), 0);
}

/// Cuts off what cannot be understood, so that new batches follow good ones.
void Disk::LoadJournal(std::string_view bytes) {
    journalSize_ = Apply(bytes, stored_);
    if (journalSize_ == bytes.size())
        return;
    if (!IsUnfinished(bytes.substr(journalSize_), stored_.last + 1)) {
        damage_ = Trouble::Lost;
        KeepAside(With(".journal"), journalSize_);
    }
    std::error_code ignored;
    std::filesystem::resize_file(With(".journal"), journalSize_, ignored);
}

bool Disk::Append(std::string_view body) {
    const std::lock_guard lock(mutex_);
    const bool failedBefore = !waiting_.empty();
    waiting_ = MakeBatch(last_ + 1, false, body);
    const bool written = WriteWaiting();
    if (!written && !failedBefore)
        Log::Error(file_.string() + " cannot be saved (" + std::strerror(errno) +
                   "); trying again every second");
    changed_.notify_one();
    return written;
}

bool Disk::WriteWaiting() {
    if (journal_ < 0)
        journal_ = open(With(".journal").c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, OwnersAlone);
    if (journal_ < 0 || !WriteWhole(journal_, waiting_)) {
        const int problem = errno;
        if (journal_ >= 0 && ftruncate(journal_, static_cast<off_t>(journalSize_)) != 0)
            Log::Warning(file_.string() + ": half a change may remain in the journal");
        errno = problem;
        return false;
    }
    ++last_;
    journalSize_ += waiting_.size();
    unfolded_ += waiting_;
    waiting_.clear();
    synced_ = false;
    return true;
}

bool Disk::IsFull() {
    const std::lock_guard lock(mutex_);
    return !waiting_.empty();
}

void Disk::Work(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    while (!stop.stop_requested()) {
        const auto hasWork = [this] { return !synced_; };
        if (waiting_.empty())
            changed_.wait(lock, stop, [&] { return hasWork() || !waiting_.empty(); });
        else if (!changed_.wait_for(lock, stop, std::chrono::seconds(1), hasWork) && WriteWaiting())
            Log::Information(file_.string() + " is saved again");
        if (synced_)
            continue;
        synced_ = true;
        const bool grown = journalSize_ > foldedFrom;
        lock.unlock();
        if (fdatasync(journal_) != 0)
            Log::Error(file_.string() + " may not survive a power cut: " + std::strerror(errno));
        SyncFolder(file_.parent_path());
        if (grown)
            Fold();
        lock.lock();
    }
}

void Disk::Fold() {
    std::unique_lock lock(mutex_);
    const std::string batches = std::move(unfolded_);
    unfolded_.clear();
    lock.unlock();
    Apply(batches, stored_);
    try {
        const std::string all = MakeBatch(stored_.last, true, AllOf(stored_.values));
        WriteFile(file_, all, OwnersAlone);
        WriteFile(With(".spare"), all, OwnersAlone);
    } catch (const std::exception& problem) {
        Log::Warning(std::string("the journal of the preferences grows: ") + problem.what());
        return;
    }
    lock.lock();
    StartJournal();
}

/// With the batches that came during the fold.
void Disk::StartJournal() {
    const std::filesystem::path next = With(".journal.new");
    const int file = open(next.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, OwnersAlone);
    if (file < 0)
        return;
    if (!WriteWhole(file, unfolded_) || std::rename(next.c_str(), With(".journal").c_str()) != 0) {
        close(file);
        return;
    }
    close(journal_);
    journal_ = file;
    journalSize_ = unfolded_.size();
    synced_ = unfolded_.empty();
}

} // namespace preferences
