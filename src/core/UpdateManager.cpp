#include "core/UpdateManager.h"

#include "engine/world/World.h"

namespace {
Ref<UpdateManager> updateManager;
}

void UpdateManager::AddUpdate(std::string_view, const Handler<float>& func) {
    if (UpdateManager* updater = GetUpdater())
        updater->handlers_.push_back(func);
}

void UpdateManager::RemoveUpdate(std::string_view, const Handler<float>& func) {
    if (!updateManager)
        return;
    std::vector<Handler<float>>& handlers = updateManager->handlers_;
    if (const auto found = std::find(handlers.rbegin(), handlers.rend(), func); found != handlers.rend())
        handlers.erase(std::next(found).base());
}

float UpdateManager::Delta() { return World::Current().clock.delta; }

UpdateManager* UpdateManager::GetUpdater() {
    if (!updateManager && !World::Current().IsEnding()) {
        SceneObject& object = World::Current().Create("UpdateManager");
        object.LiveAcrossScenes();
        updateManager = &object.Add<UpdateManager>();
    }
    return updateManager.Get();
}

UpdateManager* UpdateManager::Get(SceneObject& object) {
    UpdateManager* present = object.Get<UpdateManager>();
    return present ? present : &object.Add<UpdateManager>();
}

void UpdateManager::OnFrame() {
    std::erase_if(handlers_, [](const auto& handler) { return !handler.Receiver(); });
    called_ = handlers_;
    for (const Handler<float>& handler : called_)
        if (const Referable* receiver = handler.Receiver())
            GetWorld().Try(*receiver, [&handler] { handler(Delta()); });
}
