/*
 * Finds the suit that a piece or an outfit belongs to, and puts outfits together. A piece's Series
 * number goes through Suits to become a SeriesType, and the worn pieces in data_.BeEqulist are
 * judged the same way. Lookups use GetEntity, so an unknown id counts as the default piece of its
 * kind.
 */
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace {

constexpr int NoSuit = -1;

struct Suit {
    int series; ///< in the table
    SeriesType type;
};
constexpr Suit Suits[]{{3, SeriesType::Tembrix},
                       {4, SeriesType::Youngster},
                       {5, SeriesType::Grelmor},
                       {7, SeriesType::SantaClaus},
                       {6, SeriesType::Snowman}};

} // namespace

SeriesType EquipmentManager::GetSeriesType(Id id) {
    const EquipmentEntity* row = GetEntity(id);
    const Suit* suit = std::ranges::find(Suits, row ? row->Series : NoSuit, &Suit::series);
    return suit == std::end(Suits) ? SeriesType::None : suit->type;
}

// Needs exactly as many rows of one series as there are default pieces. A repeated row counts
// again.
SeriesType EquipmentManager::GetSeriesType(const Rows& rows) {
    for (const Suit& suit : Suits)
        if (std::ranges::count(rows, suit.series, &EquipmentEntity::Series) == std::ssize(DefaultPieces))
            return suit.type;
    return SeriesType::None;
}

// A suit piece brings every row of its series, worn or not. Any other piece comes first, then the
// worn clothing of other kinds: for a plain 104, worn 3 and 205 follow, but a worn 106 does not.
EquipmentManager::Rows EquipmentManager::GetSuitList(Id id) const {
    const EquipmentEntity* piece = GetEntity(id);
    if (!piece)
        return {};
    if (piece->Series != NoSuit)
        return ConfigManager::Instance()->lstEquipmentEntity.Where(
            [piece](const EquipmentEntity& row) { return row.Series == piece->Series; });
    Rows outfit{piece};
    for (const EquipmentEntity* worn : GetCurEquipmentEntityList())
        if (const EquimentType kind = GetEquimentType(worn->id);
            IsClothing(kind) && kind != GetEquimentType(id))
            outfit.push_back(worn);
    return outfit;
}

bool EquipmentManager::CheckEquipSeries(Id id) {
    const SeriesType series = GetSeriesType(id);
    return series == SeriesType::SantaClaus || series == SeriesType::Snowman;
}

// For an id outside the suits, this counts the worn pieces outside them.
int EquipmentManager::CheckNowhaveSertype(Id id) const {
    return static_cast<int>(std::ranges::count(
        data_.BeEqulist, GetSeriesType(id), [](const BeEquipData& worn) { return GetSeriesType(worn.id); }));
}

EquipmentManager::Rows EquipmentManager::GetRandomSuit(std::string_view outfits) {
    const Names choice = GameUtil::ToListString(outfits, '|');
    // The result is used as an index, so the upper bound has to be exclusive. A single outfit
    // needs no draw.
    const int chosen = choice.size() > 1 ? GameUtil::GetRandom(0, static_cast<int>(choice.size())) : 0;
    Rows outfit;
    const auto add = [&outfit](const EquipmentEntity* piece) {
        const auto kindOf = [](const EquipmentEntity* row) { return GetEquimentType(row->id); };
        // The first piece of a kind wins, so the listed ids must be added before the defaults,
        // which then fill only the kinds still open. With 104 and 106 listed, 106 is dropped.
        if (piece && IsClothing(kindOf(piece)) && !std::ranges::count(outfit, kindOf(piece), kindOf))
            outfit.push_back(piece);
    };
    for (const std::string& id : GameUtil::ToListString(choice[static_cast<std::size_t>(chosen)]))
        add(GetEntity(id));
    for (const Id id : DefaultPieces)
        add(GetDefaultEntity(id));
    return outfit;
}
