#include "engine/files/Machine.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

#include <cstdlib>
#include <random>
#include <unistd.h>

namespace {

std::string NewId() {
    std::random_device source;
    std::string id;
    while (id.size() < 32)
        id += "0123456789abcdef"[source() % 16];
    return id;
}

std::string ReadDeviceId() {
    try {
        const auto file = Folders::Saves() / "device";
        if (auto id = ReadFile(file.string()); id && id->size() == 32)
            return *id;
        std::string id = NewId();
        WriteFile(file, id);
        return id;
    } catch (const std::exception& problem) {
        Log::Warning(std::string("the device identifier lasts for this run only: ") + problem.what());
        return NewId();
    }
}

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
        return Machine{ReadDeviceId(), ReadLanguage(), memory, memory / 4};
    }();
    return machine;
}
