/*
 * Cuts level texts into trimmed lines that remember their file and line number, and reads the
 * files they come from. LinesOf feeds a text through Trimmed, and a Line can later refuse its own
 * content by throwing with its source in front. Faults catches such exceptions step by step, so
 * that work goes on after one.
 */
#include "levels/text/Line.h"

#include "engine/base/Words.h"
#include "engine/files/Files.h"

namespace levels {

namespace {

std::string_view Trimmed(std::string_view text) {
    // Text of nothing but blanks ends up empty: npos is clamped to the size here, and below npos +
    // 1 wraps round to 0. Tabs stay.
    text.remove_prefix(std::min(text.find_first_not_of(" \r"), text.size()));
    return text.substr(0, text.find_last_not_of(" \r") + 1);
}

} // namespace

void Line::Refuse(const std::string& problem) const { throw std::runtime_error(source + ": " + problem); }

std::vector<Line> LinesOf(std::string_view text, const std::string& file) {
    std::vector<Line> lines;
    for (int number = 1; !text.empty(); ++number) {
        const std::string_view whole = text.substr(0, text.find('\n'));
        // The last line may lack its newline, and then size + 1 would lie past the end.
        text.remove_prefix(std::min(whole.size() + 1, text.size()));
        // Cut at " #", so "a#b" stays whole; a line that starts with # keeps nothing. "  walk #
        // slow" gives "walk" with indent 2.
        const std::string_view said = Trimmed(whole.substr(0, whole.starts_with('#') ? 0 : whole.find(" #")));
        if (!said.empty())
            lines.push_back(
                {file + ":" + std::to_string(number), whole.find_first_not_of(' '), std::string(said)});
    }
    return lines;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts = separator == ' ' ? WordsOf(text) : ::Split(text, separator);
    for (std::string& part : parts)
        part = Trimmed(part);
    return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view between) {
    std::string all;
    for (const std::string& part : parts)
        all.append(&part == parts.data() ? "" : between).append(part);
    return all;
}

void Faults::Add(const std::string& fault) {
    if (std::ranges::find(all, fault) == all.end())
        all.push_back(fault);
}

bool Faults::Attempt(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& fault) {
        // A what() of several lines counts as several faults.
        for (const std::string& line : Split(fault.what(), '\n'))
            Add(line);
        return false;
    }
}

std::string Content::Read(const std::string& file) const {
    if (auto text = ReadFile((folder / file).string()))
        return *text;
    throw std::runtime_error("there is no file " + file);
}

std::vector<std::string> Content::Below(const std::string& part, std::string_view extension) const {
    std::vector<std::string> files;
    // A missing folder gives an empty list, not a fault.
    if (std::filesystem::is_directory(folder / part))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / part))
            if (entry.path().extension() == extension)
                files.push_back(entry.path().lexically_relative(folder).string());
    std::ranges::sort(files);
    return files;
}

std::vector<std::string> Content::FilesOfTable(const std::string& table) const {
    std::vector<std::string> files = Below("tables/" + table, ".tsv");
    if (const std::string one = "tables/" + table + ".tsv"; std::filesystem::exists(folder / one))
        files.push_back(one);
    return files;
}

} // namespace levels
