#include "engine/base/Words.h"

std::vector<std::string> Split(std::string_view text, char mark) {
    std::vector<std::string> parts;
    for (std::size_t end = 0; end != std::string_view::npos;
         text.remove_prefix(std::min(end + 1, text.size()))) {
        end = text.find(mark);
        parts.emplace_back(text.substr(0, end));
    }
    return parts;
}

std::vector<std::string> WordsOf(std::string_view text, char mark) {
    std::vector<std::string> words = Split(text, mark);
    std::erase(words, "");
    return words;
}
