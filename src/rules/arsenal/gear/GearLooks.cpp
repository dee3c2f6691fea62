/*
 * Turns gear ids, kinds, qualities and attributes into words and picture addresses. Names and
 * descriptions are text keys passed to Texts::Say; most pictures come from Pictured, which uses
 * the enumeration's number as a place in a list. The order of each list must therefore follow its
 * enumeration, and a new member needs an entry at its own place. Nothing here changes any state.
 */
#include "rules/arsenal/gear/GearLooks.h"

#include "app/ui/Texts.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"

#include <charconv>

namespace {

/// The picture that stands at the place of a member of an enumeration; empty beyond the list.
template <class Enumeration>
std::string Pictured(Enumeration member, std::initializer_list<const char*> ids) {
    // A member of -1 wraps to the largest std::size_t, so the single test below covers both ends.
    // Gloves, which is 2, takes the third entry.
    const auto place = static_cast<std::size_t>(member);
    return place < ids.size() ? std::string("ui://") + ids.begin()[place] : "";
}

} // namespace

// GetEntity steps in for an unknown id, so this gives the name of the default piece of that kind.
// GetUrl asks the table directly and stays empty instead.
std::string GearLooks::GetEQName(Id id) {
    const EquipmentEntity* row = EquipmentManager::GetEntity(id);
    return row ? Texts::Say(row->equipName) : "";
}

std::string GearLooks::GetEQDesc(Id id) {
    const EquipmentEntity* row = EquipmentManager::GetEntity(id);
    return row ? Texts::Say(row->equipTitle) : "";
}

// Only these two suits have a text; the same two make CheckEquipSeries true.
std::string GearLooks::GetSuitEquipDesc(Id id) {
    const SeriesType series = EquipmentManager::GetSeriesType(id);
    return series == SeriesType::SantaClaus ? Texts::Say("suitbonus_santa")
           : series == SeriesType::Snowman  ? Texts::Say("suitbonus_snowman")
                                            : "";
}

std::string GearLooks::PrimeDescGet(float value, AttributeprimeType type) {
    if (type < AttributeprimeType::HpPercentUp || type > AttributeprimeType::TokenDropPercentUp)
        return "";
    char digits[64];
    // Without a precision, to_chars writes the fewest digits that read back as the same float: 2.5
    // gives "2.5" and 250 gives "250". The fixed form avoids exponents, and even the largest
    // float, with 39 digits, fits the buffer.
    const std::string number(digits,
                             std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr);
    return type == AttributeprimeType::HpUp || type == AttributeprimeType::DefenseUp ? number : number + "%";
}

// The amount and the percentage of health share a name, as do those of defence. TokenDropPercentUp
// is 6, just past the six names, and so gives an empty text; GetPrimeUrl leaves it out in the same
// way.
std::string GearLooks::GetPrimeUrlDesc(AttributeprimeType type) {
    constexpr std::array names{"equip_health",  "equip_health",  "equip_damage",
                               "equip_defence", "equip_defence", "equip_critical"};
    const auto place = static_cast<std::size_t>(type);
    return place < names.size() ? Texts::Say(names[place]) : "";
}

std::string GearLooks::GetUrl(Id id) {
    const EquipmentEntity* row = ConfigManager::Instance()->GetEquipmentEntity(id);
    return row ? row->url : "";
}

std::string GearLooks::GetPrimeUrl(AttributeprimeType type) {
    return Pictured(type, {"dbglzfg7b8jp1si4p0w", "dbglzfg7b8jp1si4p0w", "dbglzfg7b8jp1si4p0z",
                           "dbglzfg7b8jp1si4p0y", "dbglzfg7b8jp1si4p0y", "dbglzfg7b8jp1si4p0x"});
}

std::string GearLooks::GetLockUrl(EquimentType kind) {
    return Pictured(kind, {"dbglzfg7txnk1si4owy", "dbglzfg7txnk1si4owv", "dbglzfg7txnk1si4oww",
                           "dbglzfg7txnk1si4owx", "dbglzfg7txnk1si4owz"});
}

std::string GearLooks::GetEquipSuitUrl(Id id) {
    const EquimentType kind = EquipmentManager::GetEquimentType(id);
    // Whatever is not clothing takes the last picture, so an id that cannot be read looks like a
    // modifier here.
    return Pictured(EquipmentManager::IsClothing(kind) ? kind : EquimentType::Modifier,
                    {"dbglzfg7txnk1si4ox3", "dbglzfg7txnk1si4ox0", "dbglzfg7txnk1si4ox1",
                     "dbglzfg7txnk1si4ox2", "dbglzfg7txnk1si4ox4"});
}

// An empty cell has its own frame, chosen before the id is looked at, so the id may then be
// anything.
std::string GearLooks::GetEquimentQualityIcon(Id id, bool isEmpty) {
    if (isEmpty)
        return "ui://dbglzfg7txnk1si4own";
    return Pictured(EquipmentManager::GetEquimentQuality(id), {"dbglzfg7txnk1si4owm", "dbglzfg7txnk1si4owl",
                                                               "dbglzfg7txnk1si4owk", "dbglzfg7txnk1si4owj"});
}

std::string GearLooks::GetItemUrl(EquipmentQuality quality) {
    return Pictured(quality, {"dbglzfg7bu621si4p2l", "dbglzfg7r6s21si4opy", "dbglzfg7r6s21si4opx",
                              "dbglzfg7r6s21si4opw"});
}

std::string GearLooks::GetBGItemURL(EquipmentQuality quality) {
    return Pictured(quality, {"dbglzfg7eyzy1si4p53", "dbglzfg7eyzy1si4p53", "dbglzfg7eyzy1si4p52",
                              "dbglzfg7eyzy1si4p51"});
}

std::string GearLooks::GetRewardItemUrl(EquipmentQuality quality) {
    return Pictured(quality, {"dbglzfg7bu621si4p2l", "ixnu9pqkivef1si4ocd", "ixnu9pqkif931si4ojx",
                              "ixnu9pqkif931si4ojw"});
}
