#pragma once

#include "data/rows/Cells.h"

/// A text that players see, in every language. "&" is a new line.
struct LanguageEntity {
    std::string id;
    NeededText CN_s; ///< Chinese, simplified
    NeededText EN;
    NeededText TC; ///< Chinese, traditional
    NeededText JP;
    NeededText RU;
    NeededText FR;
    NeededText DE;
    NeededText ES;
    NeededText PT;
    NeededText RI; ///< Indonesian
    NeededText MY; ///< Malay

    const FieldList& Fields() const;
};

struct GameTipEntity {
    std::string id;
    std::string desc; ///< a note for authors
    std::string icon;
    TextId title;
    TextId info;

    const FieldList& Fields() const;
};

/// A country that a player can choose.
struct CountryEntity {
    std::string id;   ///< a number
    std::string name; ///< a note for authors
    int index = 0;    ///< place in the list
    std::string photoF;
    std::string photoY; ///< a note for authors

    const FieldList& Fields() const;
};
