#include "engine/base/Log.h"

#include "engine/base/OverlookedErrors.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <mutex>

namespace {

struct Shared {
    std::mutex mutex;
    std::FILE* file = nullptr;
    std::vector<LogWatch*> watches;
    std::vector<std::vector<std::string>*> overlooked;
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

/// Never destroyed: what ends after main may still log.
Shared& All() {
    static Shared& shared = *new Shared;
    return shared;
}

bool IsFault(const LogLine& line) { return line.level == LogLevel::Error && !line.byDesign; }

void Notice(const LogLine& line) {
    for (std::vector<std::string>* errors : All().overlooked)
        std::erase(*errors, line.text);
}

const char* Mark(const LogLine& line) {
    if (line.level == LogLevel::Information)
        return "";
    if (line.level == LogLevel::Warning)
        return "warning: ";
    return line.byDesign ? "error by design: " : "error: ";
}

} // namespace

void Log::OpenFile(const std::string& path) {
    const std::lock_guard lock(All().mutex);
    if (All().file)
        std::fclose(All().file);
    All().file = std::fopen(path.c_str(), "we");
}

void Log::Write(const LogLine& line) {
    Shared& all = All();
    const std::lock_guard lock(all.mutex);
    if (line.level != LogLevel::Information && !line.byDesign)
        std::fprintf(stderr, "%s%s\n", Mark(line), line.text.c_str());
    if (all.file) {
        const std::chrono::duration<double> since = std::chrono::steady_clock::now() - all.start;
        std::fprintf(all.file, "%.3f %s%s\n", since.count(), Mark(line), line.text.c_str());
        std::fflush(all.file);
    }
    for (LogWatch* watch : all.watches)
        watch->lines_.push_back(line);
    if (IsFault(line))
        for (std::vector<std::string>* errors : all.overlooked)
            errors->push_back(line.text);
}

LogWatch::LogWatch() {
    const std::lock_guard lock(All().mutex);
    All().watches.push_back(this);
}

LogWatch::~LogWatch() {
    const std::lock_guard lock(All().mutex);
    std::erase(All().watches, this);
}

std::vector<LogLine> LogWatch::Lines() const {
    const std::lock_guard lock(All().mutex);
    std::ranges::for_each(lines_, Notice);
    return lines_;
}

std::vector<std::string> LogWatch::Errors() const {
    std::vector<std::string> errors;
    for (LogLine& line : Lines())
        if (IsFault(line))
            errors.push_back(std::move(line.text));
    return errors;
}

bool LogWatch::Has(std::string_view part) const {
    const std::lock_guard lock(All().mutex);
    bool has = false;
    for (const LogLine& line : lines_)
        if (line.text.find(part) != std::string::npos) {
            Notice(line);
            has = true;
        }
    return has;
}

OverlookedErrors::OverlookedErrors() {
    const std::lock_guard lock(All().mutex);
    All().overlooked.push_back(&texts_);
}

OverlookedErrors::~OverlookedErrors() {
    const std::lock_guard lock(All().mutex);
    std::erase(All().overlooked, &texts_);
}

std::vector<std::string> OverlookedErrors::Texts() const {
    const std::lock_guard lock(All().mutex);
    return texts_;
}
