#include "data/tables/Tables.h"
#include "Seeds.h"
#include "data/packing/TextTable.h"

namespace {

const Tables& All() {
    static const Tables tables;
    return tables;
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    std::map<std::string, std::string> good;
    for (const char* name : {"Emoji", "Vehicle", "SevenDay", "AgentNpc", "Scene"})
        good[name] = TextTable::Read(std::string(CONTENT "/tables/") + name + ".tsv").ToPlain();
    Seed(*count, *words, good);
    return 0;
}

/// An unpacked table, read as rows of a few classes.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    for (const char* name : {"Emoji", "Vehicle", "SevenDay", "AgentNpc"})
        for (const AnyTableList* table : All().all)
            if (table->Type().table == name)
                try {
                    const TableRows rows(table->Type(), {data, size});
                    rows.First("1");
                } catch (const std::runtime_error&) {
                    continue;
                }
    return 0;
}
