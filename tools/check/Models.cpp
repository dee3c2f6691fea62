/*
 * Loads every model through one library and gathers those whose format is broken.
 */
#include "Checks.h"

#include "engine/models/ModelLibrary.h"

Faults CheckModels(const Resources& content) {
    Faults faults;
    models::ModelLibrary library((content.Folder() / "models").string());
    for (const std::string& name : content.Below("models"))
        if (content.FileOf(name).extension() == ".model")
            try {
                library.Get(name.substr(name.find('/') + 1));
            } catch (const models::FormatError& fault) {
                // Only a FormatError counts against the one model; anything else leaves the
                // function and ends the whole check.
                faults.insert(fault.what());
            }
    return faults;
}
