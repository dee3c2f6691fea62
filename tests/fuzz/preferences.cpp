/*
 * Applies the input to the preference store twice: as raw bytes, and cut into bodies wrapped in
 * valid batches, which gets past the checksum. The resulting values are then written as one store,
 * which must be consumed whole and yield equally many values.
 */
#include "Seeds.h"
#include "engine/files/PreferenceFile.h"

#include <cstdlib>

namespace {

/// Fuzzers do not guess checksums: every batch gets the right one, and its body is what they choose.
std::string AsBatches(std::string_view bytes) {
    std::string batches;
    for (std::uint64_t number = 1; !bytes.empty(); ++number) {
        // The first byte is the body's length, capped by what is left: with 05 61 62 the size is 2
        // and three bytes are consumed. Size 0 still consumes one, so the loop ends.
        const auto size = std::min<std::size_t>(static_cast<unsigned char>(bytes[0]), bytes.size() - 1);
        batches += preferences::MakeBatch(number, size % 7 == 0, bytes.substr(1, size));
        bytes.remove_prefix(size + 1);
    }
    return batches;
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    const std::string all = preferences::AllOf({{"coins", 120}, {"name", "café"}});
    std::string change;
    preferences::AddDeletion(change, "coins");
    // The second seed has the layout that AsBatches cuts, so its bodies must stay under 256 bytes.
    Seed(*count, *words,
         {{"store and journal",
           preferences::MakeBatch(1, true, all) + preferences::MakeBatch(2, false, change)},
          {"bodies", static_cast<char>(all.size()) + all + static_cast<char>(change.size()) + change}});
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    preferences::Content raw, content;
    preferences::Apply({data, size}, raw);
    preferences::Apply(AsBatches({data, size}), content);
    preferences::Content again;
    const std::string store = preferences::MakeBatch(1, true, preferences::AllOf(content.values));
    if (preferences::Apply(store, again) != store.size() || again.values.size() != content.values.size())
        std::abort();
    return 0;
}
