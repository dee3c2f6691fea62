/*
 * Keeps the register that Check objects fill before main runs, and gathers what the checks throw
 * or report as a set of lines, each led by its file.
 */
#include "Check.h"

// Built at the first call, because a Check in another file may register before the statics of this
// one exist.
std::map<std::string, Check::Run>& Check::All() {
    static std::map<std::string, Run> all;
    return all;
}

bool Findings::Means(std::string_view file) {
    const bool isMeant = words_.empty() || std::ranges::any_of(words_, [&](const std::string& word) {
                             return file.find(word) != file.npos;
                         });
    hasMeantAny_ |= isMeant;
    return isMeant;
}

void Findings::Each(const std::string& folder, std::string_view extension,
                    const std::function<void(const std::string& name)>& check) {
    std::vector<std::string> resources = content.Below(folder);
    // Drops only equal neighbours, so it relies on Below giving equal names one after another.
    resources.erase(std::unique(resources.begin(), resources.end()), resources.end());
    for (const std::string& resource : resources) {
        const std::string file = resource + std::string(extension);
        if (!Means(file) || content.FileOf(file).empty())
            continue;
        try {
            // Cuts the folder and its slash: "templates/people/Cook" becomes "people/Cook".
            check(resource.substr(folder.size() + 1));
        } catch (const std::exception& fault) {
            Report(file, fault.what());
        }
    }
}

void Findings::Report(const std::string& file, const std::string& fault) {
    faults.insert(fault.starts_with(file) ? fault : file + ": " + fault);
}
