// Checks the content of the build: check [Check ..] [word ..]. Names of checks run only those, other words
// only the files whose path holds one. Prints every fault and fails when there is one.

#include "Check.h"

#include "main/Register.h"

#include <cstdio>

int main(int count, char** arguments) try {
    std::vector<std::string> checks, words;
    for (const char* word : std::span(arguments + 1, arguments + count))
        (Check::All().contains(word) ? checks : words).emplace_back(word);
    RegisterEverything();
    Findings findings(words);
    for (const auto& [name, run] : Check::All())
        if (checks.empty() || std::ranges::count(checks, name) > 0)
            run(findings);
    for (const std::string& fault : findings.faults)
        std::puts(fault.c_str());
    if (!findings.HasMeantAny()) {
        std::puts("no check and no file has such a name");
        return 2;
    }
    std::printf("%zu faults in content\n", findings.faults.size());
    return !findings.faults.empty();
} catch (const std::exception& fault) { // what all others need is missing or broken
    std::puts(fault.what());
    return 1;
}
