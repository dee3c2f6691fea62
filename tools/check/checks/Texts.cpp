/*
 * Puts each untranslated text of the source tables among the faults, if the language tables are
 * meant.
 */
#include "Check.h"

#include "data/packing/Sources.h"
#include "data/packing/TablePacker.h"

namespace {

const Check textsCheck("Texts", [](Findings& findings) {
    if (findings.Means("tables/Language"))
        for (const std::string& fault : UntranslatedTexts(SourcesFolder() / "tables"))
            findings.faults.insert("tables/" + fault);
});

} // namespace
