/*
 * Returns the texts that the table packer finds untranslated, without repeats.
 */
#include "Checks.h"

#include "data/packing/TablePacker.h"

Faults CheckTexts(const Resources& content) {
    const std::vector<std::string> faults = UntranslatedTexts(content.Folder() / "tables");
    return {faults.begin(), faults.end()};
}
