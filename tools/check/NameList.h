#pragma once

#include <string>
#include <vector>

class Findings;

/// A line of a file in content/checks/; the README there tells the form.
struct NameRule {
    std::string place; ///< "checks/people.txt: line 3"
    bool isColumn = false;
    std::string owner; ///< a table or a component type
    std::string field; ///< a column, or the way to a field: "uiMusic.audioClip"
    std::string kind;  ///< of what is named: "template"
    std::string pattern = "*";
    std::vector<std::string> only; ///< patterns of row ids; none: all rows

    bool Follows(const std::string& rowId) const;
    /// What a cell or field names: nothing when it is empty, several when `|` or `,` stands between them.
    std::vector<std::string> NamesIn(std::string value) const;
};

/// Of all files. A line that makes no sense is reported.
std::vector<NameRule> ReadNameRules(Findings& findings);
