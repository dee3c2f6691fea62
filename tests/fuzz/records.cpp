#include "Seeds.h"
#include "data/saves/ArsenalRecords.h"
#include "data/saves/EconomyRecords.h"
#include "data/saves/EncryptUtil.h"
#include "data/saves/ProgressRecords.h"
#include "data/saves/RecordJson.h"

#include <cstdlib>

namespace {

constexpr std::string_view key = "0123456789abcdef";

/// What was read can be written, and reads back the same.
template <class Record> void Read(std::string_view json) {
    Record record;
    try {
        ReadRecord(record, json);
    } catch (const std::invalid_argument&) {
        return;
    }
    const std::string written = WriteRecord(record);
    Record again;
    ReadRecord(again, written);
    if (WriteRecord(again) != written)
        std::abort();
}

template <class Record> std::string Sample() {
    Record record;
    return WriteRecord(record);
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    WeaponDatas weapons;
    weapons.lstUpgradeData.emplace_back("101", 3).upgradeDic["clip"] = "later";
    FestivalDatas festival;
    festival.halloRewardGetlist = {true, false};
    Seed(*count, *words,
         {{"weapons", WriteRecord(weapons)},
          {"festival", WriteRecord(festival)},
          {"shop", Sample<ShopData>()},
          {"encrypted", EncryptUtil::Encrypt("a save", key)}});
    return 0;
}

/// JSON of a record, and the same bytes as an encrypted entry.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    const std::string_view text(data, size);
    Read<WeaponDatas>(text);
    Read<FestivalDatas>(text);
    Read<ShopData>(text);
    if (const auto plain = EncryptUtil::Decrypt(text, key))
        if (EncryptUtil::Decrypt(EncryptUtil::Encrypt(*plain, key), key) != plain)
            std::abort();
    return 0;
}
