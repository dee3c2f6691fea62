#pragma once

#include "engine/world/SceneObject.h"

class LoadingWindow;
class SceneLoad;

/// One switch of scenes: shows the loading window, loads, and waits until the new scene's own controller says
/// that its content stands. Then the windows of the side that was left go, and it ends.
class LoadingController : public Component {
public:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    Routine Load();
    Routine LoadBundles(std::string scene);
    std::string SceneName() const;
    void StartMusic(const std::string& scene) const;
    void ReturnToMenus(); ///< when the scene cannot be loaded
    void MissionEntitiesLoadedCallback();
    void Complete();
    LoadingWindow* Window() const;

    int currentProgress_ = 0;
    bool isEntering_ = false; ///< whoever says earlier that all is loaded belongs to the scene before
};
