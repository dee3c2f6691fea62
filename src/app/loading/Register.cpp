#include "app/loading/Register.h"

#include "app/loading/ActivityLoadingPanel.h"
#include "app/loading/EmptyMission.h"
#include "app/loading/HomeController.h"
#include "app/loading/LoadingPanel.h"

void RegisterLoading() {
    RegisterComponent<EmptyMission>("EmptyMission");
    RegisterComponent<HomeController>("HomeController");
    RegisterWindow<LoadingPanel>(PanelName::LoadingPanel);
    RegisterWindow<ActivityLoadingPanel>(PanelName::ActivityLoadingPanel);
}
