#pragma once

#include "engine/files/PreferenceFile.h"

#include <filesystem>
#include <memory>
#include <set>
#include <stdexcept>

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
    /// Reads `file` and keeps other processes from it. A file that cannot be understood is put aside with a
    /// warning, and the store starts empty. Throws PreferencesInUse.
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

private:
    void Set(std::string_view key, preferences::Value value);
    template <class T> const T* Find(std::string_view key) const;

    preferences::Values values_;
    std::set<std::string, std::less<>> changed_; ///< keys since the last flush, deleted ones included
    std::unique_ptr<preferences::Disk> disk_;
    Preferences* previous_;
};
