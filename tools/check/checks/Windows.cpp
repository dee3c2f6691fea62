/*
 * Hands the content folder and the language texts to the ui library's check of components, limited
 * to the files meant, and keeps each fault it returns.
 */
#include "Check.h"

#include "data/packing/Sources.h"
#include "engine/ui/Check.h"

namespace {

const Check windowsCheck("Windows", [](Findings& findings) {
    const std::filesystem::path& folder = findings.content.Folder();
    const auto texts = ui::ReadTextFiles({SourcesFolder() / "tables/Language"});
    const auto isMeant = [&](const std::string& file) { return findings.Means(file); };
    for (const std::string& fault : ui::CheckComponents(folder, texts, isMeant))
        findings.faults.insert(fault);
});

} // namespace
