#pragma once

#include "data/rows/Cells.h"

struct EffectEntity {
    std::string id;
    std::string name;   ///< a note for authors
    std::string prefab; ///< below "particles/Scene/"
    int layer = 0;

    const FieldList& Fields() const;
};

/// An effect inside a window.
struct EffectUIEntity {
    std::string id;
    std::string name; ///< a note for authors
    std::string prefab;
    VectorText rotate;
    VectorText scale;

    const FieldList& Fields() const;
};

struct EmojiEntity {
    std::string id;
    std::string name;     ///< a note for authors
    std::string material; ///< below "Materials/Emoji/"
    std::string icon;     ///< a note for authors

    const FieldList& Fields() const;
};

/// A material that has a finer form: its name is part of the names it stands for.
struct MaterialEntity {
    std::string id;
    std::string name;

    const FieldList& Fields() const;
};

/// Effects as authors plan them; the game does not load this table.
struct GameEffectEntity {
    std::string id, name, prefab;

    const FieldList& Fields() const;
};
