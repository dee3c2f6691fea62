#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace ui {

/// Where the words of text ids come from. `find` answers null when there is no such text.
struct TextSource {
    std::vector<std::string> languages; ///< `EN` shows until another is chosen, or the first one
    std::function<const std::string*(std::string_view id, std::string_view language)> find;
};

/// Tables of texts as they stand in `content`: the first row names the languages, the first column the ids,
/// and tabs stand between the cells. `&` is a line break. A missing cell is English; where two tables have
/// the same id the first one counts.
TextSource ReadTexts(const std::vector<std::string>& tables);
/// The same from files, or folders of them; a missing one holds no texts.
TextSource ReadTextFiles(const std::vector<std::string>& paths);

} // namespace ui
