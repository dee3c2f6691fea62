/*
 * Reads a text file into a map from each action to its keys, in the order in which they stand on
 * the line. The constructor passes line after line to Read, which refuses a bad one with
 * std::invalid_argument; the constructor catches that, puts file and line number before the reason
 * and throws std::runtime_error.
 */
#include "engine/input/Actions.h"

#include "engine/input/Keys.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace input {

Actions::Actions(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in)
        throw std::runtime_error("cannot read " + file.string());
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        ++number;
        try {
            // Without a `#`, find gives npos and the whole line stays. A line with only a comment
            // becomes empty, and Read skips it.
            Read(line.substr(0, line.find('#')));
        } catch (const std::invalid_argument& error) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
}

void Actions::Read(const std::string& line) {
    std::istringstream words(line);
    std::string action;
    if (!(words >> action))
        return;
    const auto [entry, isNew] = keys_.try_emplace(action);
    if (!isNew)
        throw std::invalid_argument("a second '" + action + "'");
    for (std::string key; words >> key;) {
        if (!IsKey(key))
            throw std::invalid_argument("no key is called '" + key + "'");
        entry->second.push_back(key);
    }
    if (entry->second.empty())
        throw std::invalid_argument("'" + action + "' has no key");
}

const std::vector<std::string>& Actions::Keys(std::string_view action) const {
    const auto found = keys_.find(action);
    if (found == keys_.end())
        throw std::invalid_argument("no action is called '" + std::string(action) + "'");
    return found->second;
}

} // namespace input
