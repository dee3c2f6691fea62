/*
 * Sets up the managers of items, weapons and missions on a fresh World, so that rules can be
 * tested without playing. Saves outlive a restart through the members outside the world.
 */
#pragma once

#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TestTables.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"

/// What a player owns and has reached, with the game's tables and without any scene or window. Can be
/// restarted.
class PlayersGame {
public:
    PlayersGame() { Start(); }

    void Restart() {
        world.reset();
        Start();
    }

    ItemManager& Items() const { return *ItemManager::Instance(); }
    WeaponManager& Weapons() const { return *WeaponManager::Instance(); }
    MissionsManager& Missions() const { return *MissionsManager::Instance(); }

    PackedTables tables;
    Preferences preferences;
    std::optional<World> world;
    Date today = Date::From({2026, 12, 26, 10, 0, 0, 0});

private:
    void Start() {
        // The order counts: the managers are asked for in this world, the tables are there before
        // the save is read, and the weapons are initialised from both.
        world.emplace();
        world->clock.date = today;
        ConfigManager::Instance()->Load();
        SaveManager::Instance()->Init({&Items(), &Missions(), &Weapons()});
        SaveManager::Instance()->Load();
        Weapons().Init();
    }
};
