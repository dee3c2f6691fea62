// Enter spends nothing: what it presses asks for no more than the energy or the ticket of a start.
#include "Check.h"

#include "engine/base/Words.h"

#include <sstream>

namespace {

const Check pricesCheck("Prices", [](Findings& findings) {
    findings.Each("ui", ".ui", [&](const std::string& name) {
        constexpr std::string_view tag = ".price";
        std::istringstream lines(findings.content.Read("ui/" + name).value_or(""));
        std::set<std::string> pressed, paid;
        for (std::string line; std::getline(lines, line);) {
            const std::vector<std::string> words = WordsOf(line);
            const auto says = [&](std::string_view word) { return std::ranges::count(words, word) > 0; };
            if (words.empty() || line.starts_with('#'))
                continue;
            // In a page of a controller the page's name comes first.
            if (says("main"))
                for (const std::string& name : words | std::views::take(2))
                    pressed.insert(name);
            const auto price =
                std::ranges::find_if(words, [&](const std::string& word) { return word.ends_with(tag); });
            if (price != words.end() && says("shown") && !says("energy") && !says("ticket"))
                paid.insert(price->substr(0, price->size() - tag.size()));
        }
        for (const std::string& button : pressed)
            if (paid.contains(button))
                throw std::runtime_error(button + " takes money and is `main`: Enter would spend it");
    });
});

} // namespace
