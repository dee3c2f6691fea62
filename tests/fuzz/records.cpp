/*
 * Reads JSON into one of many record types and checks that the result can be written, and that
 * reading this text again writes the same. A table pairs the name of a type with its sample writer
 * and its reader as plain function pointers, and the first input byte picks the entry. Seeds are
 * made from the same table, so their first byte leads back to their own type.
 */
#include "Seeds.h"
#include "data/records/ArsenalRecords.h"
#include "data/records/EconomyRecords.h"
#include "data/records/ModeRecords.h"
#include "data/records/PlayerRecords.h"
#include "data/records/ProgressRecords.h"
#include "data/records/RecordJson.h"
#include "engine/base/TypeName.h"

#include <cstdlib>

namespace {

/// Puts an element into every empty list, so that a sample names the members of all records within.
class Filler : public FieldVisitor {
public:
    void Value(std::map<std::string, std::string>& values) override { values["clip"] = "später"; }
    std::size_t BeginList(std::size_t size) override { return std::max<std::size_t>(size, 1); }
};

template <class Record> std::string Sample() {
    Record record;
    Filler().Record(&record, record.Fields());
    return WriteRecord(record);
}

/// What was read can be written, and reads back the same.
template <class Record> void Read(std::string_view json) {
    Record record;
    try {
        ReadRecord(record, json);
    } catch (const std::invalid_argument&) {
        return;
    }
    // From here on nothing is caught: a throw while the program's own output is read back ends the
    // run.
    const std::string written = WriteRecord(record);
    Record again;
    ReadRecord(again, written);
    if (WriteRecord(again) != written)
        std::abort();
}

struct Kind {
    std::string_view name;
    std::string (*sample)();
    void (*read)(std::string_view json);
};

template <class... Records>
constexpr std::array kindsOf{Kind{TypeName<Records>(), Sample<Records>, Read<Records>}...};

// The position here is the selector byte, so inserting or reordering types changes what a stored
// corpus entry reaches.
constexpr auto kinds =
    kindsOf<GameData, ItemDatas, MissionDatas, WeaponDatas, ShopData, SevenDayData, TargetSaveData,
            GambleSaveData, PermitDatas, DailyTaskDatas, LotteryDatas, PlayerSpins, FestivalDatas,
            WeekTaskDatas, AgentSaveData, EquipMentDatas, ActivityDatas, MailDatas, PhotoDatas,
            SugarShopDatas, TowerData, SideTaskDatas, ExMissionDatas, RacingDatas, RacingCarDatas>;

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    std::map<std::string, std::string> good;
    for (std::size_t i = 0; i < kinds.size(); ++i)
        good[std::string(kinds[i].name)] = static_cast<char>(i) + kinds[i].sample();
    Seed(*count, *words, good);
    return 0;
}

/// A byte that chooses the record, then its JSON.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    // The modulo gives any byte a type: with 25 entries, byte 27 chooses index 2, MissionDatas.
    if (size > 0)
        kinds[static_cast<unsigned char>(data[0]) % kinds.size()].read({data + 1, size - 1});
    return 0;
}
