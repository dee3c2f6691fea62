/*
 * Splits a text file into lines of words, each with its name and number for messages, and drops
 * comments and blank lines.
 */
#include "engine/models/text/TextFile.h"

#include <fstream>
#include <sstream>

namespace models {

std::vector<TextLine> ReadLines(const std::string& folder, const std::string& name) {
    std::ifstream file(folder + "/" + name);
    if (!file)
        throw FormatError("there is no file " + name + " in " + folder);
    std::vector<TextLine> lines;
    std::string text;
    // Counts dropped lines too, so the number matches the file. One with nothing but comments
    // counts as empty.
    for (int number = 1; std::getline(file, text); ++number) {
        std::istringstream words(text.substr(0, text.find('#')));
        TextLine line{name + ":" + std::to_string(number), {}};
        for (std::string word; words >> word;)
            line.words.push_back(word);
        if (!line.words.empty())
            lines.push_back(std::move(line));
    }
    if (lines.empty())
        throw FormatError(name + " is empty");
    return lines;
}

} // namespace models
