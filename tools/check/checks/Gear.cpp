// The number on a piece of gear follows what it does.
#include "Check.h"

#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "support/ScriptedPlayer.h"

#include <array>

namespace {

// The columns that are compared. Each is a text with one value per level, parted by '/'.
constexpr std::array Gains{&EquipmentEntity::up_hp, &EquipmentEntity::up_attack, &EquipmentEntity::up_defense,
                           &EquipmentEntity::up_CriDamage};

// One row of the table at one level.
struct Piece {
    const EquipmentEntity* row;
    int level, power;
    std::array<float, Gains.size()> gains{};

    /// In nothing less, and in something more.
    bool DoesMoreThan(const Piece& other) const {
        // Gains of {10, 5, 0, 0} do more than {10, 4, 0, 0}, but not more than {9, 6, 0, 0}, where
        // one value is lower. Equal gains do not count, so no piece does more than itself.
        return gains != other.gains && std::ranges::equal(gains, other.gains, std::greater_equal());
    }
};

// Gives a piece for each level from 0 to the highest, both included: a highest level of 5 makes
// six pieces of one row. For a row of another kind the loop ends before its first turn.
std::vector<Piece> PiecesOf(EquimentType kind) {
    std::vector<Piece> pieces;
    for (const EquipmentEntity& row : ConfigManager::Instance()->lstEquipmentEntity)
        for (int level = 0; EquipmentManager::GetEquimentType(row.id) == kind &&
                            level <= EquipmentManager::GetMaxLevel(row.id);
             ++level) {
            // With a capacity of 100 and an `everCapacity` of 10, level 3 has the power 130.
            Piece piece{&row, level, row.capacity + level * row.everCapacity};
            // `at` throws when a cell has fewer values than the gear has levels, instead of
            // reading past the list.
            for (std::size_t i = 0; i < Gains.size(); ++i)
                piece.gains[i] = GameUtil::ToFloat(
                    GameUtil::ToListString(row.*Gains[i], '/').at(static_cast<std::size_t>(level)));
            pieces.push_back(piece);
        }
    return pieces;
}

const Check gearCheck("Gear", [](Findings& findings) {
    if (!findings.Means("tables/Equipment"))
        return;
    const ScriptedPlayer game;
    // Pieces are compared only within their kind.
    for (const EquimentType kind : {EquimentType::Head, EquimentType::Top, EquimentType::Gloves,
                                    EquimentType::Pants, EquimentType::Modifier}) {
        const std::vector<Piece> pieces = PiecesOf(kind);
        // Compares each piece with all others, among them the other levels of its own row. Equal
        // power is no fault, however much the gains differ.
        for (const Piece& better : pieces)
            for (const Piece& other : pieces)
                if (better.power < other.power && better.DoesMoreThan(other))
                    findings.Report("tables/Equipment.tsv",
                                    "row " + better.row->id + ": it does more than " + other.row->id +
                                        " at level " + std::to_string(other.level) + ", and has less power");
    }
});

} // namespace
