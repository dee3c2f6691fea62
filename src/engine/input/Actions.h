#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace input {

/// What the player can do, with the keys and buttons for it (`IsKey` knows their names). A text file with one
/// action a line:
///     fire MouseLeft Space
class Actions {
public:
    /// Throws std::runtime_error that names file, line and reason.
    explicit Actions(const std::filesystem::path& file);

    /// The first one is shown to the player. Throws std::invalid_argument for an unknown action.
    const std::vector<std::string>& Keys(std::string_view action) const;

private:
    void Read(const std::string& line);

    std::map<std::string, std::vector<std::string>, std::less<>> keys_;
};

} // namespace input
