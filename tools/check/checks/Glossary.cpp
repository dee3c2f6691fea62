// All texts keep to the words and marks of their language: content/glossary/.
#include "Check.h"

#include "core/GameUtil.h"
#include "data/packing/Sources.h"
#include "data/packing/TextTable.h"

#include <clocale>
#include <cstdlib>
#include <cwctype>

namespace {

// Turns UTF-8 into one wchar_t per sign, which needs the locale that the check sets first. A text
// never has more signs than bytes, so the buffer is large enough and is cut to the true length
// afterwards.
std::wstring Wide(const std::string& text) {
    std::wstring wide(text.size(), L'\0');
    const std::size_t size = std::mbstowcs(wide.data(), text.c_str(), wide.size());
    if (size == static_cast<std::size_t>(-1))
        throw std::runtime_error("glossary: no UTF-8: " + text);
    wide.resize(size);
    return wide;
}

/// Chinese and Japanese have no spaces, so there a word may end at every sign.
bool IsLetter(wchar_t sign) { return sign < 0x2E80 && std::iswalnum(static_cast<std::wint_t>(sign)) != 0; }

// `at` is the gap before the sign of that index. The gaps at both ends of the text are never
// inside a word.
bool IsInsideWord(const std::wstring& text, std::size_t at) {
    return at > 0 && at < text.size() && IsLetter(text[at - 1]) && IsLetter(text[at]);
}

// Looks for a word of the glossary as a whole word. A '*' at its front or end lifts the demand for
// a word's border on that side: "shot*" is found in "shots", "shot" is not.
bool Holds(const std::wstring& text, std::wstring_view word) {
    const bool mayBeginLate = word.starts_with(L'*'), mayGoOn = word.ends_with(L'*');
    // The two flags count as 0 or 1, so just the stars are cut off: "*shot*" has six signs and
    // leaves the four from index 1.
    word = word.substr(mayBeginLate, word.size() - mayBeginLate - mayGoOn);
    // The first sign is compared by itself, so that "ammo" also finds "Ammo" at the start of a
    // sentence. The rest must match exactly: "AMMO" is not found, and a capital in the glossary
    // asks for a capital in the text.
    const std::wstring_view rest = word.substr(1);
    // `at` is where the rest begins, so the word begins at `at - 1`. Starting the search at 1
    // makes sure that this sign exists.
    for (std::size_t at = text.find(rest, 1); at != text.npos; at = text.find(rest, at + 1)) {
        const wchar_t first = text[at - 1];
        if ((first == word.front() ||
             std::towlower(static_cast<std::wint_t>(first)) == std::wint_t(word.front())) &&
            (mayBeginLate || !IsInsideWord(text, at - 1)) &&
            (mayGoOn || !IsInsideWord(text, at + rest.size())))
            return true;
    }
    return false;
}

/// A cell of a glossary: `|` stands between its words.
class Words {
public:
    // Keeps each word twice, as written for the report and wide for the search. Empty pieces are
    // dropped, so an empty cell gives an empty list.
    explicit Words(const std::string& cell) {
        for (const std::string& word : GameUtil::ToListString(cell, '|'))
            if (!word.empty())
                all_.emplace_back(word, Wide(word));
    }

    bool IsEmpty() const { return all_.empty(); }
    // Only for a list that is not empty.
    const std::string& First() const { return all_.front().first; }
    /// The first that `text` holds, or nullptr.
    const std::string* In(const std::wstring& text) const {
        // First means the order in the cell, not in the text. The pointer leads into `all_` and is
        // good as long as this object lives.
        const auto found =
            std::ranges::find_if(all_, [&](const auto& word) { return Holds(text, word.second); });
        return found == all_.end() ? nullptr : &found->first;
    }

private:
    std::vector<std::pair<std::string, std::wstring>> all_;
};

// Takes the first three cells of a row, which must exist.
struct Term {
    explicit Term(const std::vector<std::string>& row) : english(row[0]), says(row[1]), never(row[2]) {}

    /// Empty when `text` keeps to it.
    std::string FaultOf(const std::wstring& text, const std::wstring& inEnglish) const {
        const std::string* named = english.In(inEnglish);
        // The term concerns a text only if the English one names it. Without English words it
        // concerns every text.
        if (!named && !english.IsEmpty())
            return "";
        // A forbidden word is told before a lacking one, and only one fault is given per term.
        if (const std::string* word = never.In(text))
            return "has \"" + *word + "\"";
        if (!says.IsEmpty() && !says.In(text))
            return "lacks \"" + says.First() + "\" for \"" + *named + "\"";
        return "";
    }

    Words english, says, never;
};

void CheckTexts(Findings& findings, const TextTable& texts, const std::string& language,
                const std::vector<Term>& terms) {
    // For a column that does not exist this gives the number of columns, an index past the last
    // one. The comparison with the size of the row below catches it.
    const auto columnOf = [&](const std::string& name) {
        return static_cast<std::size_t>(std::ranges::find(texts.columns, name) - texts.columns.begin());
    };
    const std::size_t own = columnOf(language), english = columnOf("EN");
    for (std::size_t i = 0; i < texts.rows.size(); ++i) {
        const auto& row = texts.rows[i];
        if (std::max(own, english) >= row.size() || row[own].empty())
            continue; // not translated
        const std::wstring text = Wide(row[own]), inEnglish = Wide(row[english]);
        for (const Term& term : terms)
            if (const std::string fault = term.FaultOf(text, inEnglish); !fault.empty())
                findings.faults.insert("tables/" + texts.PlaceOf(i) + language + " " + fault);
    }
}

const Check glossaryCheck("Glossary", [](Findings& findings) {
    if (!findings.Means("tables/Language"))
        return;
    // The conversion to wide text and the tests for letters and capitals all follow this locale,
    // so it is set before the first text is read.
    std::setlocale(LC_CTYPE, "C.UTF-8");
    const std::vector<TextTable> texts = TextTable::ReadFiles(SourcesFolder() / "tables", "Language");
    for (const TextTable& glossary : TextTable::ReadFiles(SourcesFolder(), "glossary")) {
        std::vector<Term> terms;
        // A copy, because it is brought to the full number of columns: cells left out at the end
        // of a row then count as empty.
        for (std::vector<std::string> row : glossary.rows) {
            row.resize(glossary.columns.size());
            terms.emplace_back(row);
        }
        // The glossary's file name without its ending is the name of the language's column in the
        // texts.
        for (const TextTable& file : texts)
            CheckTexts(findings, file, std::filesystem::path(glossary.file).stem(), terms);
    }
});

} // namespace
