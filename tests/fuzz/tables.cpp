/*
 * Reads the input as rows of a table whose row type the first byte chooses, then looks up one id.
 * The row types are gathered once from the program's own catalogues. Seeds and runs index the same
 * list, so a seed's first byte fits its table.
 */
#include "data/tables/Tables.h"
#include "Seeds.h"
#include "data/packing/TextTable.h"

namespace {

const std::vector<const RowType*>& AllTypes() {
    // The Tables object dies with the lambda, so the row types pointed to must outlive it.
    static const auto types = [] {
        const Tables tables;
        std::vector<const RowType*> all;
        for (const auto& catalogue : {tables.all, tables.later})
            for (const AnyTableList* table : catalogue)
                all.push_back(&table->Type());
        return all;
    }();
    return types;
}

/// The first rows of the real table.
std::string Sample(const RowType& type) {
    TextTable table = TextTable::Read(CONTENT "/tables", std::string(type.table));
    // The minimum keeps resize from padding a table that has fewer than three rows.
    table.rows.resize(std::min<std::size_t>(table.rows.size(), 3));
    return table.ToPlain();
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    std::map<std::string, std::string> good;
    for (std::size_t i = 0; i < AllTypes().size(); ++i)
        good[std::string(AllTypes()[i]->table)] = static_cast<char>(i) + Sample(*AllTypes()[i]);
    Seed(*count, *words, good);
    return 0;
}

/// A byte that chooses the class of the rows, then an unpacked table.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    if (size == 0)
        return 0;
    try {
        const TableRows rows(*AllTypes()[static_cast<unsigned char>(data[0]) % AllTypes().size()],
                             {data + 1, size - 1});
        rows.First("1");
    } catch (const std::runtime_error&) {
    }
    return 0;
}
