#pragma once

#include <functional>
#include <string>

/// The host's files, by their paths below the folder of saves.
namespace desk::HostFile {

/// Hands over the text, if there is such a file. One that cannot be read, or at which `take` throws, is put
/// aside under a number, with a warning.
void Read(const std::string& name, const std::function<void(const std::string&)>& take);
/// In one step. False, with an error in the log, when the old one had to stay.
bool Replace(const std::string& name, const std::string& text);

} // namespace desk::HostFile
