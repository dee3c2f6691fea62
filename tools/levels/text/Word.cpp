/*
 * Matches the words of a text against forms with the wildcards # and *, and finds phrases among
 * those matched before. Match splits both sides and lets Fits collect what the wildcards stand
 * for.
 */
#include "levels/text/Word.h"

#include "engine/base/Numbers.h"

namespace levels {

namespace {

using Rest = std::span<const std::string>;

bool Fits(Rest form, Rest said, std::vector<std::string>& values) {
    if (form.empty() || said.empty())
        return form.empty() && said.empty();
    if (form[0] != "*" && form[0] != "#")
        return form[0] == said[0] && Fits(form.subspan(1), said.subspan(1), values);
    // A # takes one word if it reads as a number, else none, while * tries the shortest run first.
    // "* falls" on "old roof falls" fails with "old", which is popped again, then fits with "old
    // roof".
    const std::size_t most = form[0] == "*" ? said.size() : ReadNumber<double>(said[0]).has_value();
    for (std::size_t count = 1; count <= most; ++count) {
        values.push_back(Join({said.begin(), said.begin() + static_cast<std::ptrdiff_t>(count)}, " "));
        if (Fits(form.subspan(1), said.subspan(count), values))
            return true;
        values.pop_back();
    }
    return false;
}

} // namespace

double Phrase::Number(std::size_t index) const { return ReadNumber<double>(values.at(index)).value(); }

std::optional<Phrase> Match(std::string_view form, std::string_view text, const Line& line) {
    std::vector<std::string> values;
    if (!Fits(Split(form), Split(text), values))
        return std::nullopt;
    return Phrase{line, form, std::move(values)};
}

std::size_t Exactness(std::string_view form) {
    return static_cast<std::size_t>(std::ranges::count_if(
        Split(form), [](const std::string& word) { return word != "*" && word != "#"; }));
}

const Phrase* FindPhrase(const std::vector<Phrase>& phrases, std::string_view form) {
    const auto found = std::ranges::find(phrases.rbegin(), phrases.rend(), form, &Phrase::form);
    // Points into `phrases`, so it holds until that vector changes.
    return found == phrases.rend() ? nullptr : &*found;
}

} // namespace levels
