/*
 * Brings the managers up in stages: events, tables and the host's supplies come first, then the
 * owners of saved records with the records themselves, and last an Init for the managers that need
 * one. Game::Boot calls it and keeps the text of a TableError. Before the last stage an exception
 * ends the whole boot, while an Init that throws there costs its own manager and not those after
 * it.
 */
#include "main/Boot.h"

#include "app/GameManager.h"
#include "app/effects/EffectManager.h"
#include "app/effects/EmojiMgr.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/EventsManager.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/held/NpcPropManager.h"
#include "rules/agent/ActivityManager.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/EntryFee.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/RefillTimer.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/economy/draws/SpinManager.h"
#include "rules/economy/shop/ShopManager.h"
#include "rules/economy/shop/SugarShopMgr.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/SideTaskManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "rules/services/HostSupplies.h"
#include "rules/side/ExMissionMgr.h"
#include "rules/side/GambleManager.h"
#include "rules/side/PhotoMgr.h"
#include "rules/side/TargetManager.h"
#include "rules/side/TowerDefenseMgr.h"
#include "screens/common/dialogs/SaveTroubleTeller.h"

namespace {

/// One that throws is logged by its name, and the next one runs.
template <class Manager> void SetUp() {
    // Fetched outside Try, which takes the manager as an argument, so an exception from its
    // creation is not held here and ends the boot.
    Manager* manager = Manager::Instance();
    World::Current().Try(*manager, [&] { manager->Init(); });
}

} // namespace

void BootGame() {
    EventsManager::Instance()->Init();
    // Stands before the saves: when a table is broken, the TableError leaves here with no record
    // loaded.
    ConfigManager::Instance()->Load();
    SupplyHost();

    // Fetching an owner creates it. Records are loaded in the order that SaveManager::Order tells.
    SaveManager& saves = *SaveManager::Instance();
    saves.Init({
        GameManager::Instance(),      ItemManager::Instance(),     WeaponManager::Instance(),
        EquipmentManager::Instance(), LotteryManager::Instance(),  SpinManager::Instance(),
        MissionsManager::Instance(),  ShopManager::Instance(),     SugarShopMgr::Instance(),
        TaskMgr::Instance(),          WeekTaskMgr::Instance(),     SideTaskManager::Instance(),
        PermitManager::Instance(),    SevenDayManager::Instance(), GambleManager::Instance(),
        MailMgr::Instance(),          TargetManager::Instance(),   AgentMgr::Instance(),
        PhotoMgr::Instance(),         RacingMgr::Instance(),       RacingCarMgr::Instance(),
        ActivityManager::Instance(),  FestivalManager::Instance(), TowerDefenseMgr::Instance(),
        ExMissionMgr::Instance(),
    });
    saves.Load();
    // The results are dropped, since fetching is what creates these managers.
    PowerManager::Instance();
    TicketManager::Instance();
    EntryFee::Instance();
    RankMgr::Instance(); // seasons begin with the game, before a score counts for them
    SaveTroubleTeller::Instance();

    // Runs after saves.Load, so that an Init finds the records in place. WeaponManager,
    // LotteryManager, SpinManager, TowerDefenseMgr and RacingCarMgr are also in the owners' list
    // above: there they are fetched for their records, here they get their Init.
    SetUp<EffectManager>();
    SetUp<WeaponManager>();
    SetUp<BoxManager>();
    SetUp<LotteryManager>();
    SetUp<SpinManager>();
    SetUp<NpcPropManager>();
    SetUp<EmojiMgr>();
    SetUp<LoadingSceneManager>();
    SetUp<TowerDefenseMgr>();
    SetUp<RacingCarMgr>();
}
