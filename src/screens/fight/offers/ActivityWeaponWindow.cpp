#include "screens/fight/offers/ActivityWeaponWindow.h"

#include "app/ui/FairyUIManager.h"
#include "host/VXRSDK.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardMgr.h"
#include "rules/services/QVSDKManager.h"
#include "screens/fight/offers/FightSoon.h"

FIELDS(ActivityWeaponWindow, graph_weapon, graph_effect, loader_bg, text_weapon, btn_ads, btn_quit, mode,
       price, close)

namespace {

constexpr int AgentFilm = -14, TowerFilm = -21;

} // namespace

void ActivityWeaponWindow::OnAddEvent() {
    OnDecision(btn_ads, &ActivityWeaponWindow::Take);
    OnDecision(btn_quit, &ActivityWeaponWindow::Refuse, UISound::Cancel);
    loader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath("AgentRpg"));
}

void ActivityWeaponWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    item_ = PayloadOrDefault<ActivityWeaponWindowItem>();
    if (!item_.weaponTrial)
        return;
    ShowMode();
    CreateRPG();
}

void ActivityWeaponWindow::ShowMode() {
    const bool isTower = item_.missionType == MissionType::Tower,
               isAgent = item_.missionType == MissionType::Agent;
    const bool isRefill = isAgent && item_.isReplenish;
    mode->Turn(isTower ? "tower" : isRefill ? "refill" : isAgent ? "agent" : "story");
    price->Turn(!item_.isFree ? "film" : isTower ? "free" : "forced");
    loader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath(isTower ? "CharacterWindowBG" : "AgentRpg"));
    text_weapon->SetText(isRefill ? TranslateText("adweapon2_desc2")
                                  : WeaponManager::GetWeaponName(std::to_string(item_.weaponTrial->id)));
}

void ActivityWeaponWindow::CreateRPG() {
    if (graph_weapon.Show(std::to_string(item_.weaponTrial->id)))
        Swing();
    HoldEffect(*graph_effect, "particles/UI/UI_HJT");
}

void ActivityWeaponWindow::OnFrame() {
    if (graph_weapon.HasArrived())
        Swing();
}

void ActivityWeaponWindow::Swing() const { graph_weapon.Swing({-8, 90, 0}, {-8, 130, 0}, 13); }

void ActivityWeaponWindow::Take() {
    const MissionType type = item_.missionType;
    const bool knowsFilms = type == MissionType::Agent || type == MissionType::Tower;
    if (item_.weaponTrial && item_.isFree && (knowsFilms || type == MissionType::Main))
        return Lend();
    UndoDecision(); // the film decides
    if (item_.weaponTrial && knowsFilms)
        QVSDKManager::Instance()->ShowAdAndVideo(type == MissionType::Agent ? AgentFilm : TowerFilm,
                                                 WhileAlive([this] { Lend(); }));
}

void ActivityWeaponWindow::Lend() {
    if (item_.missionType == MissionType::Agent) {
        AgentMgr::Instance()->CollectCard(item_.weaponTrial);
        return OnClose();
    }
    const Card card = item_.weaponTrial;
    DestoryCurPanel();
    CardMgr::Instance()->Use(card);
}

void ActivityWeaponWindow::Refuse() {
    if (VXRSDK::isVideoRunning())
        return UndoDecision();
    if (item_.missionType == MissionType::Tower)
        return DestoryCurPanel();
    if (item_.missionType == MissionType::Agent)
        AgentMgr::Instance()->RemoveCard(item_.weaponTrial); // a refill that is refused
    OnClose();
}

void ActivityWeaponWindow::OnClose() {
    HideAfter(close, [this] {
        DestoryCurPanel();
        FightSoon();
        EngineNotifications::RaiseCardUsed();
    });
}
