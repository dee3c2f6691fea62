#include "core/TSingleton.h"

SceneObject& MakeManagerObject(std::string_view typeName) {
    SceneObject& object = World::Current().Create(std::string(typeName) + "__Singleton");
    object.LiveAcrossScenes();
    object.SetActive(false);
    return object;
}
