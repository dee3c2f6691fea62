/*
 * Loads each model through the packed library; the loading itself is the test.
 */
#include "Check.h"

#include "engine/models/ModelLibrary.h"

namespace {

const Check modelsCheck("Models", [](Findings& findings) {
    findings.Each("models", ".model",
                  [](const std::string& name) { models::ModelLibrary::Packed().Get(name); });
});

} // namespace
