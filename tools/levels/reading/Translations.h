#pragma once

#include "levels/reading/Level.h"

namespace levels {

/// The texts of a level in the other languages, from the file `*.texts` beside it. Each block is found by the
/// English that it was made from, so a text whose English has changed has no translation any more.
class Translations {
public:
    /// The columns of the table `Language`, in the order in which Row() fills them.
    static constexpr std::string_view Languages[]{"CN_s", "EN", "TC", "JP", "RU", "FR",
                                                  "DE",   "ES", "PT", "RI", "MY"};

    explicit Translations(const std::vector<Line>& lines);

    /// The row of `Language`. What is not translated stays empty, and is added to `missing`.
    std::string Row(const std::string& id, const Line& english, Faults& missing);
    /// Blocks for which no row has asked.
    void NameUnused(Faults& faults) const;

private:
    struct Block {
        Line english;
        std::map<std::string, std::string, std::less<>> texts;
        bool isUsed = false;
    };
    std::vector<Block> blocks_;
};

} // namespace levels
