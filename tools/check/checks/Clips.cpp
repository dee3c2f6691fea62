/*
 * Loads each clip file and machine that is meant; what the library throws, Each notes as a fault
 * of that file.
 */
#include "Check.h"

#include "engine/animation/machines/Library.h"

namespace {

const Check clipsCheck("Clips", [](Findings& findings) {
    animation::Library& library = animation::Library::Packed();
    findings.Each("clips", ".clips", [&](const std::string& name) { library.GetClips(name); });
    findings.Each("clips", ".machine", [&](const std::string& name) { library.GetMachine(name); });
});

} // namespace
