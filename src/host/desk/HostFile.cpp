/*
 * Reads and replaces whole files in the folder of saves, turning failures into log entries. A file
 * that cannot be used is renamed, so that the next Replace does not write over it.
 */
#include "host/desk/HostFile.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace desk {
namespace {

void PutAside(const std::filesystem::path& file, const std::string& why) {
    std::error_code error;
    std::string aside;
    // Takes the first free number: beside an existing ".damaged1" the file becomes ".damaged2".
    for (int number = 1; aside.empty() || std::filesystem::exists(aside, error); ++number)
        aside = file.string() + ".damaged" + std::to_string(number);
    // With an error code a failed renaming does not throw, and the warning gives the system's
    // reason in place of the new path.
    std::filesystem::rename(file, aside, error);
    Log::Warning(file.string() + " is begun anew (" + why +
                 "); the old one: " + (error ? error.message() : aside));
}

} // namespace

void HostFile::Read(const std::string& name, const std::function<void(const std::string&)>& take) {
    const std::filesystem::path file = Folders::Saves() / name;
    // A path that the system cannot examine also counts as no file.
    if (std::error_code error; !std::filesystem::exists(file, error))
        return;
    const std::optional<std::string> text = ReadFile(file.string());
    if (!text)
        return PutAside(file, "it cannot be read");
    try {
        take(*text);
    } catch (const std::exception& fault) {
        PutAside(file, fault.what());
    }
}

bool HostFile::Replace(const std::string& name, const std::string& text) {
    try {
        const std::filesystem::path file = Folders::Saves() / name;
        // File system errors are system errors, so a folder that cannot be made ends in the catch
        // below.
        std::filesystem::create_directories(file.parent_path());
        WriteFile(file, text);
        return true;
    } catch (const std::system_error& fault) {
        Log::Error(name + " cannot be written: " + fault.what());
        return false;
    }
}

} // namespace desk
