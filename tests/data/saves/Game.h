#pragma once

#include "data/records/ModeRecords.h"
#include "data/records/PlayerRecords.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Preferences.h"

/// What owners were given, in order.
inline std::string story;

/// Keeps a number under a record of its own, and can fail.
template <class Record, int Record::*number> class Owner : public Referable, public ISaveAble<Record> {
public:
    int value = 0;
    bool failsToLoad = false;
    bool savesInLoad = false;

    Record Save() const override {
        Record record;
        record.*number = value;
        return record;
    }
    void Load(const Record* stored) override {
        story +=
            std::string(TypeName<Record>()) + (stored ? " " + std::to_string(stored->*number) : "") + ", ";
        value = stored ? stored->*number : 100;
        if (savesInLoad)
            SaveManager::Instance()->Save(*this);
        if (failsToLoad && stored)
            throw std::runtime_error("cannot take it");
    }
};

/// A started game on a store that outlives it.
struct Game {
    explicit Game(bool loads = true) {
        story.clear();
        SaveManager::Instance()->Init({&photos, &settings, &racing});
        if (loads)
            SaveManager::Instance()->Load();
    }

    World world;
    Owner<GameData, &GameData::countryId> settings;
    Owner<PhotoDatas, &PhotoDatas::day> photos;
    Owner<RacingDatas, &RacingDatas::bestScore> racing;
};
