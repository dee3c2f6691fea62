// Writes what the levels in words become: compile_levels <content> <generated>. With --texts it also fails
// for what is not translated.

#include "levels/Compiler.h"

#include <cstdio>

int main(int count, char** words) try {
    const bool mindsTexts = count == 4 && words[3] == std::string_view("--texts");
    if (count != 3 && !mindsTexts)
        return std::fprintf(stderr, "compile_levels <content> <generated> [--texts]\n"), 2;
    levels::Report report = levels::Compile(words[1], words[2]);
    if (mindsTexts)
        for (const std::string& fault : report.untranslated.all)
            report.faults.Add(fault);
    for (const std::string& fault : report.faults.all)
        std::fprintf(stderr, "%s\n", fault.c_str());
    return !report.faults.all.empty();
} catch (const std::exception& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 1;
}
