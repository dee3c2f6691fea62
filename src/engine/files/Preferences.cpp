/*
 * Holds the values in memory, notes which keys changed and hands them to the disk as one body a
 * flush. Set and Delete work on `values_` and `changed_`; Flush builds its entries from both, and
 * OneFlush holds it back through `scopes_` until the outermost scope ends. The instances are
 * chained through `previous_` with `newest` at the head, so they must end in the reverse order of
 * their making.
 */
#include "engine/files/Preferences.h"

#include "engine/files/PreferenceDisk.h"

namespace {
Preferences* newest = nullptr;
}

Preferences::Preferences() : previous_(newest) { newest = this; }

Preferences::Preferences(const std::filesystem::path& file)
    : disk_(std::make_unique<preferences::Disk>(file)), previous_(newest) {
    values_ = disk_->Loaded();
    if (const auto damage = disk_->Damage())
        troubles_.push_back(*damage);
    // Comes last: if the Disk throws, no destructor runs that could set `newest` back.
    newest = this;
}

Preferences::~Preferences() {
    Flush();
    newest = previous_;
}

Preferences& Preferences::Current() {
    if (!newest)
        throw std::logic_error("there are no preferences: make a Preferences first");
    return *newest;
}

template <class T> const T* Preferences::Find(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
}

int Preferences::GetInt(std::string_view key, int fallback) const {
    const int* value = Find<int>(key);
    return value ? *value : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) const {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(fallback);
}

void Preferences::Set(std::string_view key, preferences::Value value) {
    changed_.emplace(key);
    values_.insert_or_assign(std::string(key), std::move(value));
}

void Preferences::Delete(std::string_view key) {
    const auto found = values_.find(key);
    if (found == values_.end())
        return;
    changed_.emplace(key);
    values_.erase(found);
}

void Preferences::Flush() {
    // Remembers a flush asked for inside a scope; outside of one it clears the mark.
    isFlushDue_ = scopes_ > 0;
    if (isFlushDue_ || !disk_ || changed_.empty())
        return;
    std::string body;
    // Each key gives one entry with its final state: set to 1, then to 2, then deleted, it is
    // written as one deletion.
    for (const std::string& key : changed_) {
        if (const auto found = values_.find(key); found != values_.end())
            preferences::AddValue(body, key, found->second);
        else
            preferences::AddDeletion(body, key);
    }
    if (disk_->Append(body))
        changed_.clear();
    else if (troubles_.empty() || troubles_.back() != preferences::Trouble::CannotSave)
        troubles_.push_back(preferences::Trouble::CannotSave);
}

bool Preferences::CannotSave() const { return disk_ && disk_->IsFull(); }

Preferences::OneFlush::~OneFlush() {
    if (--store_.scopes_ == 0 && store_.isFlushDue_)
        store_.Flush();
}
