#pragma once

#include "engine/base/Json.h"

#include <map>
#include <memory>
#include <optional>
#include <set>

class World;

/// Authored objects, read from JSON when first asked for and never changed afterwards:
///     {"name": "Guard", "tag": "Enemy", "layer": "Layer_Npc", "active": true,
///      "position": [0, 1, 2], "angles": [0, 90, 0], "scale": [1, 1, 1],
///      "components": [{"type": "Health", "most": 100, "head": "@head", "hat": "res:hats/straw"}],
///      "children": [{"id": "head", "name": "Head"}, {"use": "guns/pistol", "name": "Gun"}]}
/// "@head" means the object with that id in the same file, or its component where the field wants one;
/// "@head/Eye" a child of it. "res:path" means another template. Where a field wants an object, `[x, y, z]`
/// makes one at that place, a child of the file's root. `angles` are (pitch, yaw, roll).
/// "use" begins with a copy of another template: what stands beside it is put on top, components are matched
/// by type and children by name. A component may say `"enabled": false`.
class Templates {
public:
    /// Answers the text of a packaged file such as "templates/guns/pistol.json", or nothing.
    std::function<std::optional<std::string>(const std::string& file)> readFile;

    /// The template of this path, such as "guns/pistol". Throws std::invalid_argument when there is none and
    /// ContentError when it is broken.
    SceneObject& Get(std::string_view path);
    SceneObject*
    Find(std::string_view path); ///< null when there is none; a broken one is logged and null too
    SceneObject& GetScene(std::string_view name); ///< its root's children are the scene's roots

    /// Reads a template from a text of your own. Keeps nothing when it throws ContentError.
    SceneObject& Load(const std::string& path, std::string_view text);

    /// Frees those of these files, such as "scenes/Harbour", that are not in use: no living object was cloned
    /// from them, no scene on its way in is one of them, and no template that stays names them.
    void FreeUnused(const std::set<std::string>& files, const World& world);
    bool Holds(std::string_view file) const { return templates_.contains(file); }

    /// A copy that sleeps in `world`. References into the copied part of the template point into the copy,
    /// all others stay. `original` is a part of a template, or was itself cloned from one.
    static std::unique_ptr<SceneObject> Copy(const SceneObject& original, World& world);

private:
    friend class TemplateLoader;
    class Repointer;
    struct Entry {
        std::unique_ptr<SceneObject> root;
        bool isBeingRead = false;
        std::set<std::string> names; ///< the files of other templates
    };

    SceneObject* FindFile(const std::string& file);
    SceneObject& LoadFile(const std::string& file, std::string_view text);
    static void CollectOriginals(const SceneObject& object, std::set<const SceneObject*>& roots);
    static std::unique_ptr<SceneObject> CopyAuthored(const SceneObject& original, World* world);

    std::map<std::string, Entry, std::less<>> templates_; ///< by file, without its extension
};
