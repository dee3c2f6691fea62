/*
 * Reads the lines that say which column or field names what, and turns the value of a cell or
 * field into the names it stands for. ReadNameRules makes one rule for each field of a line;
 * Follows then picks the rows, and NamesIn gives the names to look up.
 */
#include "NameList.h"

#include "Check.h"
#include "core/GameUtil.h"

#include <fnmatch.h>
#include <sstream>

namespace {

/// False when the words make no sense.
bool ReadRule(std::istream& words, NameRule& rule) {
    std::string what, way, word;
    words >> what >> way >> rule.kind;
    const std::size_t dot = way.find('.');
    if (!words || dot == way.npos || (what != "column" && what != "field"))
        return false;
    rule.isColumn = what == "column";
    rule.owner = way.substr(0, dot);
    rule.field = way.substr(dot + 1);
    // The pattern may be left out: after the kind comes either "only" or a pattern, which "only"
    // may follow. If the words end here, the stream has failed and the rule is complete without
    // ids.
    if (words >> word && word != "only") {
        rule.pattern = word;
        words >> word;
    }
    if (!words)
        return rule.pattern.find('*') != std::string::npos;
    rule.only.assign(std::istream_iterator<std::string>(words), {});
    // Ids belong to rows, so "only" is refused for a field, and also when no id follows it.
    return word == "only" && rule.isColumn && !rule.only.empty() &&
           rule.pattern.find('*') != std::string::npos;
}

} // namespace

bool NameRule::Follows(const std::string& rowId) const {
    return only.empty() || std::ranges::any_of(only, [&](const std::string& ids) {
               return fnmatch(ids.c_str(), rowId.c_str(), 0) == 0;
           });
}

std::vector<std::string> NameRule::NamesIn(std::string value) const {
    std::ranges::replace(value, ',', '|');
    std::vector<std::string> names;
    for (const std::string& name : GameUtil::ToListString(value, '|'))
        if (!name.empty())
            names.push_back(std::string(pattern).replace(pattern.find('*'), 1, name));
    return names;
}

std::vector<NameRule> ReadNameRules(Findings& findings) {
    std::vector<NameRule> rules;
    for (const std::string& resource : findings.content.Below("checks")) {
        const std::string file = resource + ".txt";
        std::istringstream lines(findings.content.Read(file).value_or(""));
        int number = 0;
        for (std::string line; std::getline(lines, line);) {
            NameRule rule;
            rule.place = file + ": line " + std::to_string(++number);
            std::istringstream words(line.substr(0, line.find('#')));
            // Empty lines and mere remarks are passed over, but they have been counted, so the
            // places still fit the file.
            if ((words >> std::ws).eof())
                continue;
            if (!ReadRule(words, rule))
                findings.Report(rule.place,
                                "expected 'column|field Owner.name,.. kind [pattern with *] [only ids ..]'");
            else
                for (const std::string& field : GameUtil::ToListString(std::string(rule.field))) {
                    rule.field = field;
                    rules.push_back(rule);
                }
        }
    }
    return rules;
}
