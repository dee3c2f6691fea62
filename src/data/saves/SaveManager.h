#pragma once

#include "core/TSingleton.h"
#include "data/saves/ISaveAble.h"

/// Keeps the records of the managers, each in an entry of its own among the preferences, encrypted.
class SaveManager : public TSingleton<SaveManager> {
public:
    /// The records of all owners, in the order in which they are loaded.
    static std::span<const std::string_view> Order();

    /// Sets the owners, in any order.
    void Init(std::vector<Ref<SaveOwner>> owners);

    /// Hands every owner its record. One that cannot be read, or whose owner throws, is logged and kept under
    /// a second key, its owner goes on with defaults, and so do the others.
    void Load();

    /// Writes the owner's record and flushes the preferences. Refused, with an error in the log, until the
    /// owner's Load has begun: it would replace a record that nobody has read yet.
    void Save(const SaveOwner& owner);
    void SaveAll();

    /// The key of a record among the preferences.
    static std::string EntryOf(std::string_view record);

private:
    struct Entry {
        Ref<SaveOwner> owner;
        bool loadHasBegun = false;
    };

    static std::string Key();
    static void Load(Entry& entry);
    static bool Read(SaveOwner& owner, const std::string& stored);
    bool Write(const SaveOwner& owner);

    std::vector<Entry> entries_;
};
