#pragma once

#include "engine/files/PreferenceFile.h"

#include <filesystem>
#include <memory>
#include <set>
#include <stdexcept>
#include <vector>

namespace preferences {
class Disk;
}

/// Another running game holds the store.
struct PreferencesInUse : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Small values by key that outlive the game. A change counts at once for this process and lasts from the
/// next Flush on: then it survives a kill of the process immediately and a power cut a second later. All
/// changes between two flushes last together or not at all. For the main thread only.
class Preferences {
public:
    Preferences(); ///< in memory: forgets everything with its end
    /// Reads `file` and keeps other processes from it. A damaged file is put aside under a number, and its
    /// spare takes over; without one the store starts empty. Throws PreferencesInUse, and std::system_error
    /// when the system refuses to read a file: then nothing is touched.
    explicit Preferences(const std::filesystem::path& file);
    ~Preferences(); ///< flushes
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;

    static Preferences& Current(); ///< the one that was made last; throws when there is none

    /// The fallback when there is no such key, or a value of another kind.
    int GetInt(std::string_view key, int fallback = 0) const;
    std::string GetText(std::string_view key, std::string_view fallback = "") const;

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

    bool Has(std::string_view key) const { return values_.contains(key); }
    void Delete(std::string_view key);

    /// Costs its caller microseconds: call it after every change that matters. When the disk is full, the old
    /// content stays, an error is logged, and the store tries again every second.
    void Flush();

    /// Makes all flushes inside its scope one, at its end, so that a payment and its goods last together:
    ///     const Preferences::OneFlush together;
    /// Scopes may nest. Never keep one across frames.
    class OneFlush {
    public:
        OneFlush() : store_(Current()) { ++store_.scopes_; }
        ~OneFlush();
        OneFlush(const OneFlush&) = delete;
        OneFlush& operator=(const OneFlush&) = delete;

    private:
        Preferences& store_;
    };

    /// What has gone wrong since the start, each kind once, in the order in which it came.
    const std::vector<preferences::Trouble>& Troubles() const { return troubles_; }
    /// What changed last would be gone if the game ended now.
    bool CannotSave() const;

private:
    void Set(std::string_view key, preferences::Value value);
    template <class T> const T* Find(std::string_view key) const;

    preferences::Values values_;
    std::set<std::string, std::less<>> changed_; ///< keys since the last flush, deleted ones included
    std::unique_ptr<preferences::Disk> disk_;
    std::vector<preferences::Trouble> troubles_;
    int scopes_ = 0;          ///< of OneFlush
    bool isFlushDue_ = false; ///< at the end of the outermost
    Preferences* previous_;
};
