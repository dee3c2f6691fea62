/*
 * Judges one cell of a text table by the type of the field that it fills. ProblemOf finds a
 * function by the address of the field type, and for a cell with a form this function calls the
 * Problem overload of that form. An empty answer means that the cell fits. Forms that point to
 * rows of other tables look into the given ids, so these must be complete before cells are
 * checked.
 */
#include "data/packing/CellForms.h"

#include "core/GameUtil.h"
#include "core/Types.h"
#include "data/rows/Cells.h"
#include "data/tables/TableRows.h"

#include <charconv>
#include <cmath>

// Incomplete types are enough, since this code uses them only as template arguments.
struct CGEntity;
struct LevelEntity;
struct MissionEntity;
struct WantedManEntity;
struct WeaponEntity;

namespace {

// The number must fill the whole cell: "12" passes, while "12x" stops early, "" and "+5" do not
// start a number, and a value too large for the type sets an error.
template <class Number> bool IsNumber(std::string_view cell) {
    Number number{};
    const auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), number);
    // from_chars also takes "inf" and "nan" for floating point, and these are refused here. After
    // a failed parse the number is still 0, so the last line has to look at the error.
    if constexpr (std::floating_point<Number>)
        if (!std::isfinite(number))
            return false;
    return error == std::errc() && end == cell.data() + cell.size();
}

// A table without ids counts as one that lacks the id, so the answer is false and nothing is
// thrown.
bool Has(const TableIds& ids, std::string_view table, std::string_view id) {
    const auto found = ids.find(table);
    return found != ids.end() && found->second.contains(id);
}

/// One piece of a reward: "Item_Coin_500".
bool IsReward(const std::string& piece, const TableIds& ids) {
    const auto parts = GameUtil::ToListString(piece, '_');
    if (parts.size() != 3 || !IsNumber<int>(parts[2]))
        return false;
    // The first part picks the table in which the second must be an id. A kind outside the four
    // listed here is refused even when GetRewardType has it.
    const auto kind = MemberOf<GetRewardType>(parts[0]);
    return kind && ((*kind == GetRewardType::Item && Has(ids, "Item", parts[1])) ||
                    (*kind == GetRewardType::Weapon && Has(ids, "Weapon", parts[1])) ||
                    (*kind == GetRewardType::Equipment && Has(ids, "Equipment", parts[1])) ||
                    (*kind == GetRewardType::Car && Has(ids, "RacingCar", parts[1])));
}

std::string If(bool fits, std::string_view problem) { return fits ? "" : std::string(problem); }

template <class Row> std::string Problem(form::Id<Row>, std::string_view cell, const TableIds& ids) {
    const std::string table(TableName<Row>());
    return cell.empty() ? "is empty" : If(Has(ids, table, cell), "names no row of " + table);
}
template <class Row> std::string Problem(form::IdOrNone<Row>, std::string_view cell, const TableIds& ids) {
    return cell.empty() ? "" : Problem(form::Id<Row>(), cell, ids);
}
// The whole list is walked, but only the problem of the first bad id is kept. An empty cell is an
// empty list and fits.
template <class Row> std::string Problem(form::Ids<Row>, std::string_view cell, const TableIds& ids) {
    std::string problem;
    for (const std::string& id :
         cell.empty() ? std::vector<std::string>() : GameUtil::ToListString(cell, '|'))
        if (problem.empty())
            problem = Problem(form::Id<Row>(), id, ids);
    return problem;
}
template <class Enumeration>
std::string Problem(form::Name<Enumeration>, std::string_view cell, const TableIds&) {
    // An empty cell passes here.
    return If(cell.empty() || MemberOf<Enumeration>(cell), "is none of the names that it may have");
}
std::string Problem(form::Needed, std::string_view cell, const TableIds&) {
    return If(!cell.empty(), "is empty");
}
std::string Problem(form::Reward, std::string_view cell, const TableIds& ids) {
    if (!cell.empty())
        for (const std::string& piece : GameUtil::ToListString(cell, ','))
            if (!IsReward(piece, ids))
                return "grants what there is not: " + piece;
    return "";
}
// Unlike a reward, a payment may not be left out: an empty cell does not give two parts.
std::string Problem(form::Pay, std::string_view cell, const TableIds& ids) {
    const auto parts = GameUtil::ToListString(cell, ',');
    return If(parts.size() == 2 && Has(ids, "Item", parts[0]) && IsNumber<int>(parts[1]),
              "is no item and count");
}
std::string Problem(form::Range, std::string_view cell, const TableIds&) {
    const auto parts = GameUtil::ToListString(cell, '-');
    return If(parts.size() == 2 && IsNumber<int>(parts[0]) && IsNumber<int>(parts[1]), "is no range");
}
// With `between` the cell holds several groups, without it ('\0') the cell is one group. A count
// of 0 allows any amount of numbers. For <',', 2, '|'> the cell "1,2|3" splits into "1,2" and "3",
// and the second group gives "needs 2 numbers, has 1".
template <char separator, int count, char between>
std::string Problem(form::Numbers<separator, count, between>, std::string_view cell, const TableIds&) {
    if (cell.empty())
        return "";
    for (const std::string& group :
         between ? GameUtil::ToListString(cell, between) : std::vector{std::string(cell)}) {
        const auto parts = GameUtil::ToListString(group, separator);
        if (!std::ranges::all_of(parts, IsNumber<float>))
            return "holds what is no number";
        if (count && parts.size() != count)
            return "needs " + std::to_string(count) + " numbers, has " + std::to_string(parts.size());
    }
    return "";
}

using Check = std::string (*)(std::string_view cell, const TableIds& ids);

// Makes one entry for each form. The lambdas capture nothing, so they convert to the plain
// function pointer of Check.
template <class... Form> std::map<const FieldType*, Check> ChecksOf() {
    return {{&fieldType<Cell<Form>>,
             [](std::string_view cell, const TableIds& ids) { return Problem(Form(), cell, ids); }}...};
}

// The map is built at the first call and then shared. A form that a row type uses must stand in
// this list, or ProblemOf finds no check for it.
const std::map<const FieldType*, Check>& Checks() {
    using namespace form;
    static const auto checks = [] {
        auto all =
            ChecksOf<Id<LanguageEntity>, IdOrNone<LanguageEntity>, Id<LevelEntity>, Id<MissionEntity>,
                     Id<WeaponEntity>, IdOrNone<WeaponEntity>, IdOrNone<WantedManEntity>,
                     form::Ids<WantedManEntity>, IdOrNone<CGEntity>, Name<ComponentCategory>,
                     Name<DayDiscountType>, Name<GetRewardType>, Name<MissionType>, Name<ShopCategory>,
                     Name<ShopCountType>, Name<ShopPriceType>, Name<WeaponClassify>, Needed, Reward, Pay,
                     form::Range, form::Numbers<'/', 0, '\0'>, form::Numbers<'/', 2, '\0'>,
                     form::Numbers<'/', 5, '\0'>, form::Numbers<'/', 3, ','>, form::Numbers<'|', 0, '\0'>,
                     form::Numbers<'|', 0, ','>, form::Numbers<',', 0, '\0'>, form::Numbers<',', 3, '\0'>,
                     form::Numbers<',', 2, '|'>, form::Numbers<',', 3, '|'>, form::Numbers<',', 4, '|'>>();
        // Plain types have no form and get their checks by hand. Text takes whatever it is given.
        all[&fieldType<std::string>] = [](std::string_view, const TableIds&) { return std::string(); };
        // The spelling must be exact: "true", "1" and an empty cell are refused.
        all[&fieldType<bool>] = [](std::string_view cell, const TableIds&) {
            return If(cell == "True" || cell == "False", "is neither True nor False");
        };
        all[&fieldType<int>] = [](std::string_view cell, const TableIds&) {
            return If(IsNumber<int>(cell), "is no whole number");
        };
        all[&fieldType<float>] = [](std::string_view cell, const TableIds&) {
            return If(IsNumber<float>(cell), "is no number");
        };
        return all;
    }();
    return checks;
}

} // namespace

// Throws std::out_of_range for a field type that Checks() does not list.
std::string ProblemOf(std::string_view cell, const FieldType& type, const TableIds& ids) {
    return Checks().at(&type)(cell, ids);
}
