#include "engine/files/Machine.h"

#include <cstdlib>
#include <sys/timex.h>
#include <unistd.h>

namespace {

/// Of a locale such as "de_AT.UTF-8".
std::string ReadLanguage() {
    std::string_view locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value && locale.empty())
            locale = value;
    const std::string language(locale.substr(0, locale.find_first_of("_.@")));
    if (language == "zh") {
        const bool traditional = locale.starts_with("zh_TW") || locale.starts_with("zh_HK");
        return traditional ? "zh-Hant" : "zh-Hans";
    }
    return language.size() == 2 || language.size() == 3 ? language : "en"; // "C" and "POSIX" are no languages
}

} // namespace

Machine& Machine::This() {
    static Machine machine = [] {
        const long long bytes = static_cast<long long>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGE_SIZE);
        const int memory = static_cast<int>(bytes >> 20);
        return Machine{ReadLanguage(), memory, memory / 4};
    }();
    return machine;
}

MachineTime MachineTime::Read() {
    timex state{}; // sets nothing
    const bool isKnown = ntp_adjtime(&state) != -1;
    return {Date::LocalNow(), isKnown && (state.status & STA_UNSYNC) == 0};
}
