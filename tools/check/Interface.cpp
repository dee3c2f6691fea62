/*
 * Gives the language tables and the sample texts to the check of the components, and returns its
 * list as a set without repeats.
 */
#include "Checks.h"

#include "engine/ui/Check.h"

Faults CheckInterface(const Resources& content) {
    const std::string folder = content.Folder().string();
    const std::vector<std::string> faults = ui::CheckComponents(
        folder, ui::ReadTextFiles({folder + "/tables/Language", folder + "/ui/Samples/texts.tsv"}));
    return {faults.begin(), faults.end()};
}
