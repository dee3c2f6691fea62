#pragma once

#include "engine/base/Json.h"

#include <map>
#include <memory>

class World;

/// Authored objects, read once from JSON and never changed afterwards:
///     {"name": "Guard", "tag": "Enemy", "layer": 8, "active": true,
///      "position": [0, 1, 2], "angles": [0, 90, 0], "scale": [1, 1, 1],
///      "components": [{"type": "Health", "most": 100, "head": "@head"}],
///      "children": [{"id": "head", "name": "Head"}]}
/// "@head" means the object with that id in the same template, or its component where the field wants one. A
/// reference without @ means another template, which must have been loaded before.
class Templates {
public:
    /// `file` names the template from now on. Throws ContentError and then keeps nothing.
    SceneObject& Load(const std::string& file, std::string_view text);
    SceneObject& Get(std::string_view file) const; ///< throws std::invalid_argument when it was not loaded

    /// A copy that sleeps in `world`. References into the copied part of the template point into the copy,
    /// all others stay. `original` is a part of a template, or was itself cloned from one.
    static std::unique_ptr<SceneObject> Copy(const SceneObject& original, World& world);

private:
    class Loader;
    class Repointer;

    std::map<std::string, std::unique_ptr<SceneObject>, std::less<>> templates_;
};
