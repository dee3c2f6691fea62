/*
 * Stores each owner's record as one encrypted entry of the preferences and hands it back at the
 * start. Init has to run first, because loading and writing both work on the entries it builds.
 * Load then goes through them in the sequence of Order, and Write accepts only an owner whose
 * loading has begun. Entry names and contents are encrypted with the same key, which depends on
 * the UID kept in the preferences, so losing that UID makes every entry unreachable.
 */
#include "data/saves/SaveManager.h"

#include "data/saves/EncryptUtil.h"
#include "engine/base/Log.h"
#include "engine/files/Preferences.h"
#include "host/DeviceUtil.h"

static_assert(sizeof SAVE_KEY == 17, "the key has 16 characters");

std::span<const std::string_view> SaveManager::Order() {
    static constexpr auto order = std::to_array<std::string_view>(
        {"GameData",       "ItemDatas",      "MissionDatas",   "WeaponDatas",   "ShopData",
         "SevenDayData",   "TargetSaveData", "GambleSaveData", "PermitDatas",   "DailyTaskDatas",
         "LotteryDatas",   "PlayerSpins",    "FestivalDatas",  "WeekTaskDatas", "AgentSaveData",
         "EquipMentDatas", "ActivityDatas",  "MailDatas",      "PhotoDatas",    "SugarShopDatas",
         "TowerData",      "SideTaskDatas",  "ExMissionDatas", "RacingDatas",   "RacingCarDatas"});
    return order;
}

void SaveManager::Init(std::vector<Ref<SaveOwner>> owners) {
    // A name that Order lacks is found at the end, at place 25, so its owner goes after all listed
    // ones, and the stable sort keeps several such owners as they were given. The two calls of
    // Order can be subtracted because both spans view the same static array.
    std::ranges::stable_sort(owners, {}, [](const Ref<SaveOwner>& owner) {
        return std::ranges::find(Order(), owner->RecordName()) - Order().begin();
    });
    entries_.clear();
    // New entries start with loadHasBegun false, so after another Init writes are refused again
    // until the next Load.
    for (const Ref<SaveOwner>& owner : owners)
        entries_.push_back({owner});
}

void SaveManager::Load() {
    for (Entry& entry : entries_)
        if (entry.owner)
            Load(entry);
}

void SaveManager::Load(Entry& entry) {
    Preferences& store = Preferences::Current();
    SaveOwner& owner = *entry.owner;
    const std::string stored = store.GetText(EntryOf(owner.RecordName()));
    // The owner may write over its record before its Load ends, or fails.
    const std::string copy = EntryOf(std::string(owner.RecordName()) + " kept");
    // Taken before the copy is replaced, so that a successful read can put back what an earlier
    // failure left there. With A kept and B stored, the copy becomes B, then A again on success,
    // but stays B on failure.
    const std::string olderCopy = store.GetText(copy);
    if (!stored.empty())
        store.SetText(copy, stored);
    // Set before Read, so that an owner can already save from within its ReadText. It stays set
    // after a failure, which lets the defaults be saved later.
    entry.loadHasBegun = true;
    if (Read(owner, stored)) {
        if (!stored.empty())
            olderCopy.empty() ? store.Delete(copy) : store.SetText(copy, olderCopy);
    } else if (!stored.empty()) {
        // Empty text reaches the owner as nullopt, from which it takes its defaults.
        Read(owner, "");
    }
}

bool SaveManager::Read(SaveOwner& owner, const std::string& stored) {
    try {
        // An empty entry means that there is no record yet, which is no damage; only text that
        // fails to decrypt is.
        auto json = stored.empty() ? std::nullopt : EncryptUtil::Decrypt(stored, Key());
        if (!stored.empty() && !json)
            throw std::runtime_error("the entry is damaged");
        owner.ReadText(json && !json->empty() ? json : std::nullopt);
        return true;
    } catch (const std::exception& error) {
        Log::Error("save " + std::string(owner.RecordName()) + ": " + error.what());
        return false;
    }
}

void SaveManager::Save(const SaveOwner& owner) {
    if (Write(owner))
        Preferences::Current().Flush();
}

void SaveManager::SaveAll() {
    for (const Entry& entry : entries_)
        if (entry.owner)
            Write(*entry.owner);
    // One flush serves all the writes; a refused owner is logged and does not stop the others.
    Preferences::Current().Flush();
}

bool SaveManager::Write(const SaveOwner& owner) {
    // Compares addresses, so the owner must be the very object that was given to Init, not a copy
    // of it.
    const auto isIts = [&owner](const Entry& entry) { return entry.owner.Get() == &owner; };
    const auto entry = std::ranges::find_if(entries_, isIts);
    if (entry == entries_.end() || !entry->loadHasBegun) {
        Log::Error("save " + std::string(owner.RecordName()) + ": refused, it is not loaded yet");
        return false;
    }
    // Only sets the entry; flushing is left to Save and SaveAll.
    Preferences::Current().SetText(EntryOf(owner.RecordName()),
                                   EncryptUtil::Encrypt(owner.WriteText(), Key()));
    return true;
}

// An entry is found again only if Encrypt gives the same text for the same record and key each
// time.
std::string SaveManager::EntryOf(std::string_view record) { return EncryptUtil::Encrypt(record, Key()); }

/// Stays the same when the device changes its identifier.
std::string SaveManager::Key() {
    Preferences& store = Preferences::Current();
    if (!store.Has("UID"))
        store.SetText("UID", DeviceUtil::DeviceIdentifier());
    return store.GetText("UID") + SAVE_KEY;
}
