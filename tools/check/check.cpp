// Checks all content: check [folder]. Prints every fault and fails when there is one.

#include "Checks.h"

#include "data/packing/Sources.h"
#include "main/Register.h"

#include <cstdio>

int main(int count, char** words) try {
    const Resources content(count > 1 ? words[1] : SourcesFolder());
    RegisterEverything();
    std::set<std::string> faults; // a broken template is reported by all that use it
    for (const auto check : {CheckTexts, CheckScenes, CheckModels, CheckEffects, CheckInterface})
        faults.merge(check(content));
    for (const std::string& fault : faults)
        std::puts(fault.c_str());
    std::printf("%zu faults in content\n", faults.size());
    return !faults.empty();
} catch (const std::exception& fault) { // what all others need is missing or broken
    std::puts(fault.what());
    return 1;
}
