#include "core/scene/Register.h"

#include "core/EventsManager.h"
#include "core/Layers.h"
#include "core/TimeMgr.h"
#include "core/scene/AnimEventTools.h"
#include "core/scene/DontDestroyGameObject.h"
#include "core/scene/FPSPrinter.h"
#include "core/scene/RotationController.h"
#include "core/settings/TestNeed.h"

void RegisterCore() {
    NameLayers();
    RegisterComponent<EventsManager>("EventsManager");
    RegisterComponent<TimeMgr>("TimeMgr");
    RegisterComponent<TestNeed>("TestNeed");
    RegisterComponent<DontDestroyGameObject>("DontDestroyGameObject");
    RegisterComponent<RotationController>("RotationController");
    RegisterComponent<FPSPrinter>("FPSPrinter");
    RegisterComponent<AnimEventTools>("AnimEventTools");
}
