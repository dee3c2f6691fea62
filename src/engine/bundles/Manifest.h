#pragma once

#include "engine/base/Fields.h"

#include <string>
#include <string_view>
#include <vector>

/// One file of content that can be loaded and closed by itself.
struct ManifestBundle {
    std::string Name; ///< also of its pack and, in small letters, of its file
    std::uint32_t Crc = 0;
    std::int64_t Size = 0;           ///< bytes
    bool Included = false;           ///< came with the game
    bool Preload = false;            ///< loaded at the start, never closed
    bool IsScene = false;            ///< holds scenes; otherwise templates and the like
    std::vector<std::string> Assets; ///< their last names
    std::vector<std::string> Dependences;

    const FieldList& Fields() const;
};

/// All bundles of the game. The first that fits is the one that counts.
struct Manifest {
    std::vector<ManifestBundle> Bundles;

    const ManifestBundle* Get(std::string_view name) const;
    const ManifestBundle* FindBundleAsset(std::string_view asset) const;
    const ManifestBundle* FindBundleScene(std::string_view scene) const;

    const FieldList& Fields() const;
};
