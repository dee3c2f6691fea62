#pragma once

#include "engine/base/Event.h"
#include "engine/world/SceneObject.h"

#include <deque>

enum class SceneKind { Single, Additional }; ///< replaces all others, or joins them

/// The objects that came with a scene or were made while it was the current one.
struct Scene {
    std::string name;
    std::vector<std::unique_ptr<SceneObject>> roots;
};

/// A scene on its way in. Readable until the next load is asked for.
class SceneLoad : public Referable {
public:
    SceneLoad(std::string scene, SceneKind sceneKind) : name(std::move(scene)), kind(sceneKind) {}

    const std::string name;
    const SceneKind kind;
    bool mayActivate = true; ///< false lets it rest at 0.9

    float Progress() const { return progress_; } ///< grows between frames; 1 when the scene stands
    bool IsDone() const { return progress_ >= 1 || failed_; }
    bool HasFailed() const { return failed_; } ///< the reason is in the log

private:
    friend class Scenes;
    float progress_ = 0;
    bool failed_ = false;
    std::unique_ptr<SceneObject> content_; ///< sleeps until activation
};

/// Loads scenes by name, one after the other in the order asked, each over a fixed number of frames. When one
/// is activated, the objects of those it replaces end first; then the hooks of its own run. Objects that live
/// across scenes belong to none.
class Scenes {
public:
    explicit Scenes(World& world) : world_(world) {}

    Ref<SceneLoad> Load(std::string name, SceneKind kind = SceneKind::Single);
    void Unload(std::string_view name);
    bool IsLoaded(std::string_view name) const;
    bool IsComing(std::string_view name) const;                   ///< asked for, and not yet done
    bool Exists(std::string_view name) const;                     ///< whether there is content of this name
    const std::string& Current() const { return current_->name; } ///< new objects belong to it

    /// Raised when a scene's created hooks have run.
    Event<const std::string&, SceneKind> loaded;

private:
    friend class SceneObject;
    friend class World;

    void Work(); ///< one step of the first load that is not done
    void Prepare(SceneLoad& load);
    void Activate(SceneLoad& load);
    static std::vector<Ref<SceneObject>> MoveIn(SceneObject& content, Scene& scene);
    void Clear(Scene& scene);
    void ClearAll();

    World& world_;
    std::vector<std::unique_ptr<Scene>> scenes_;
    Scene lasting_{"", {}}; ///< what lives across scenes
    Scene first_{"", {}};   ///< what was made before any scene
    Scene* current_ = &first_;
    std::deque<std::unique_ptr<SceneLoad>> loads_;
};
