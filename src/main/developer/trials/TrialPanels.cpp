/*
 * Lets two panels call each other up through Panel_Mgr, which clones a panel's template when it is
 * first shown and afterwards only switches the pooled copy on and off. Each panel fills its
 * container when it is enabled, so coming back to a pooled panel loads its model anew. To change
 * over, a panel looks up the managers in the world and does not keep a reference to one.
 */
#include "main/developer/trials/TrialPanels.h"

#include "core/DebugUtil.h"
#include "core/PanelName.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/arsenal/models/WeaponModels.h"
#include "rules/liveops/festivals/FestivalManager.h"

FIELDS(Panel_Mgr, uiRoot)
FIELDS(Panel_1, modelContainer, destroyPanel)
FIELDS(Panel_2, gunContainer)

void Panel_Mgr::ShowPanel(PanelName panel) {
    // A panel that was not shown before has an empty entry, which leads on to the cloning below.
    if (const Ref<SceneObject> pooled = pool_[panel])
        return pooled->SetActive(true);
    const SceneObject& original =
        GetWorld().templates.Get(panel == PanelName::Panel_1 ? "trials/Panel_1" : "trials/Panel_2");
    pool_[panel] = &GetWorld().Clone(original, uiRoot ? uiRoot.Get() : &Object());
}

void Panel_Mgr::HidePanel(PanelName panel, bool destroy) {
    if (const Ref<SceneObject> pooled = pool_[panel])
        destroy ? pooled->DestroyNow() : pooled->SetActive(false);
}

void Panel_1::OnCreated() {
    AddButton("50 times", [this] {
        for (int load = 0; load < 50; ++load)
            LoadModel();
    });
    AddButton("Panel_2", [this] { GoOn(); });
}

void Panel_1::OnEnabled() {
    // This override replaces the one that shows the buttons, so it has to call it.
    TrialButtons::OnEnabled();
    DebugUtil::Log("Panel_1 is enabled");
    LoadModel();
}

void Panel_1::LoadModel() const {
    // The old figure goes first, so fifty loads in a row do not pile up fifty figures.
    GameObjectUtil::ClearChilds(*modelContainer);
    SceneObject& figure = GearLooks::GetPlayerSuitPlayer(FestivalManager::Instance()->HalloweenEquipmentPath);
    figure.SetParent(modelContainer.Get(), Keep::Local);
    GameObjectUtil::SetLayer(figure, "Layer_Weapon");
}

void Panel_1::GoOn() const {
    for (Panel_Mgr* panels : GetWorld().FindAll<Panel_Mgr>()) {
        panels->HidePanel(Panel_Mgr::PanelName::Panel_1, destroyPanel);
        panels->ShowPanel(Panel_Mgr::PanelName::Panel_2);
    }
}

void Panel_2::OnCreated() {
    // The lambda keeps a copy of the pointer, which stays valid because it points to a string
    // literal.
    for (const char* id : {"103", "104"})
        AddButton(id, [this, id] { ShowWeapon(id); });
    AddButton("Panel_1", [this] { GoBack(); });
}

void Panel_2::OnEnabled() {
    TrialButtons::OnEnabled();
    ShowWeapon("103");
}

void Panel_2::ShowWeapon(std::string_view id) const {
    GameObjectUtil::ClearChilds(*gunContainer);
    // For an id without a shop model the container, cleared above, stays empty.
    if (const SceneObject* weapon = WeaponModels::GetShopWeapon(id))
        GameObjectUtil::Clone(*weapon, gunContainer.Get(), glm::vec3(0), glm::vec3(1000), {0, 90, 0});
}

void Panel_2::GoBack() const {
    for (Panel_Mgr* panels : GetWorld().FindAll<Panel_Mgr>()) {
        panels->ShowPanel(Panel_Mgr::PanelName::Panel_1);
        // Panel_2 is only hidden, so its next showing reuses the same copy.
        panels->HidePanel(Panel_Mgr::PanelName::Panel_2, false);
    }
}
