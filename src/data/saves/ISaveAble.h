#pragma once

#include "data/records/RecordJson.h"
#include "engine/base/TypeName.h"

#include <optional>

/// What the store knows of the owner of a record; owners derive from ISaveAble below.
class SaveOwner {
public:
    virtual ~SaveOwner() = default;

private:
    friend class SaveManager;

    virtual std::string_view RecordName() const = 0;
    virtual std::string WriteText() const = 0;
    /// With nothing stored the owner sets its defaults. Throws what the reading or the owner throws.
    virtual void ReadText(const std::optional<std::string>& json) = 0;
};

/// A manager with a record that outlives the game:
///     class ItemManager : public TSingleton<ItemManager>, public ISaveAble<ItemDatas>
/// After every change of what it keeps it calls `SaveManager::Instance()->Save(*this)`.
template <class Record> class ISaveAble : public SaveOwner {
public:
    /// A new record of the state as it is.
    virtual Record Save() const = 0;
    /// Called once at the start. Null when nothing is stored: the owner sets its defaults.
    virtual void Load(const Record* stored) = 0;

private:
    std::string_view RecordName() const final { return TypeName<Record>(); }
    std::string WriteText() const final {
        Record record = Save();
        return WriteRecord(record);
    }
    void ReadText(const std::optional<std::string>& json) final {
        if (!json)
            return Load(nullptr);
        Record record;
        ReadRecord(record, *json);
        Load(&record);
    }
};
