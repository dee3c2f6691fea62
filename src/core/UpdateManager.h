#pragma once

#include "engine/base/Event.h"
#include "engine/world/Component.h"

/// Calls handlers once a frame with its game seconds: `UpdateManager::AddUpdate("HomePanel", {this,
/// &HomePanel::Count})`. The name only tells readers who it is. A handler that throws is logged, and the
/// later ones still run.
class UpdateManager : public Component {
public:
    static void AddUpdate(std::string_view name, const Handler<float>& func); ///< twice: called twice a frame
    /// The last equal one. In the pass under way it is still called.
    static void RemoveUpdate(std::string_view name, const Handler<float>& func);
    static float Delta(); ///< game seconds of this frame

    static UpdateManager* GetUpdater(); ///< made on first use; null when nothing can be made any more
    static UpdateManager* Get(SceneObject& object); ///< that of the object, added when it has none

    void OnFrame() override;

private:
    std::vector<Handler<float>> handlers_;
    std::vector<Handler<float>> called_; ///< as they stood when the pass began
};
