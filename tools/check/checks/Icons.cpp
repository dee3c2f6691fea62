// One icon for one thing: `content/ui/icons.txt` gives icons their meaning.
#include "Check.h"

#include "data/packing/Sources.h"
#include "engine/base/Words.h"
#include "engine/ui/files/Texts.h"

#include <sstream>

namespace {

// Each text has at most one icon, while one icon may serve many texts.
struct Meanings {
    std::map<std::string, std::string> iconOf; ///< by text id
    // Holds also an icon whose line names no text. Such an icon is known, so it may stand beside
    // no text at all.
    std::set<std::string> icons;

    // The first word of a line is the icon, the others are the ids of its texts. Empty lines and
    // lines that begin with '#' are left out.
    explicit Meanings(const std::string& table) {
        std::istringstream lines(table);
        for (std::string line; std::getline(lines, line);) {
            const std::vector<std::string> words = WordsOf(line);
            if (words.empty() || line.starts_with('#'))
                continue;
            icons.insert(words[0]);
            // `try_emplace` keeps the first entry and says that nothing was added. So a text
            // listed twice throws, even if both lines give it the same icon.
            for (const std::string& text : std::span(words).subspan(1))
                if (!iconOf.try_emplace(text, words[0]).second)
                    throw std::runtime_error(text + " has two icons");
        }
    }

    /// What one thing of a window shows: an icon and a text.
    void Compare(const std::string& icon, const std::string& text) const {
        // A listed text needs its own icon. A text that is not listed may have any icon that is
        // not listed either. If the table says "coin PRICE", then PRICE beside "gem" is a fault,
        // and so is an unlisted SHOP beside "coin".
        const auto meant = iconOf.find(text);
        if (meant == iconOf.end() ? icons.contains(icon) : meant->second != icon)
            throw std::runtime_error(
                text + " stands beside the icon " + icon + ", which ui/icons.txt " +
                (meant == iconOf.end() ? "gives another meaning" : "replaces by " + meant->second));
    }
};

const Check iconsCheck("Icons", [](Findings& findings) {
    // Without the file the table is empty, and then no pair is a fault.
    const Meanings meanings(findings.content.Read("ui/icons").value_or(""));
    const ui::TextSource texts = ui::ReadTextFiles({SourcesFolder() / "tables/Language"});
    const auto isIcon = [&](const std::string& word) {
        return !findings.content.FileOf("art/icons/" + word).empty();
    };
    // A word that is both counts as an icon, so it can never be compared with itself.
    const auto isText = [&](const std::string& word) { return !isIcon(word) && texts.find(word, "EN"); };
    findings.Each("ui", ".ui", [&](const std::string& name) {
        std::istringstream lines(findings.content.Read("ui/" + name).value_or(""));
        for (std::string line; std::getline(lines, line);) {
            const std::vector<std::string> words = WordsOf(line);
            if (words.empty() || line.starts_with('#'))
                continue;
            // The first word of a line is not looked at. Of the rest only the first icon and the
            // first text are compared, and a line that lacks one of them passes.
            const std::span shown = std::span(words).subspan(1);
            const auto icon = std::ranges::find_if(shown, isIcon);
            const auto text = std::ranges::find_if(shown, isText);
            if (icon != shown.end() && text != shown.end())
                meanings.Compare(*icon, *text);
        }
    });
});

} // namespace
