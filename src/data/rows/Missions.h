#pragma once

#include "core/Types.h"
#include "data/rows/Cells.h"

struct CGEntity;
struct LevelEntity;
struct WantedManEntity;
struct WeaponEntity;

/// A mission that can be played. The first word of its id is its MissionType: "Main_01_07" is level 7 of
/// chapter 1, and "Photo" inside marks a mission with the camera.
struct MissionEntity {
    std::string id;
    RowId<LevelEntity> level;
    float range = 0;     ///< asked of the weapon, like the four below
    float damage = 0;    ///< also the hit points of a target that is no boss
    float stability = 0; ///< for the balance of the campaign only
    float clipSize = 0;
    float maxZoom = 0;
    NameOrNone<WeaponClassify> recomWeapon;
    float equipHealth = 0; ///< hit points asked of the gear, 0 for none
    Cell<form::Pay> rewards;
    bool freeGPS = false;                     ///< a hint may be offered after a failure
    NameOrNone<ComponentCategory> upDiscount; ///< the part offered cheaper afterwards
    RowIdOrNone<CGEntity> cg;                 ///< leads over to the next chapter
    RowIds<WantedManEntity> wantedManId;      ///< on the cards between two chapters
    bool open = false;                        ///< a photo mission is offered
    std::string getSpin;                      ///< anything: the map offers a spin once this is passed
    std::string fullPower;                    ///< anything: the map fills energy up once
    RewardCode getItem;                       ///< given once on the map
    std::string getItemIcon;

    const FieldList& Fields() const;
};

/// The place and the people of a mission. Its template is named after the mission.
struct LevelEntity {
    std::string id;
    std::string name, desc, title, tip; ///< notes for authors
    std::string scene;
    RowIdOrNone<WantedManEntity> wantedManId; ///< in briefing and pause
    int hits = 1;   ///< that fell whoever has to fall, by what the mission asks; 0 where none can or may
    float zoom = 0; ///< from which on whoever has to fall is large wherever he stands; 0: nobody tells
    RowIdOrNone<CGEntity> cgStart;
    RowIdOrNone<CGEntity> cgEnd;
    RowIdOrNone<WeaponEntity> trialWeapon; ///< lent in the briefing
    int showMission = 0;                   ///< not 0: an elite or boss keeps its own pictures on the map
    int whichMission = 0;                  ///< 0 normal, 1 elite, 2 boss
    TextIdOrNone bossName;
    std::string lockIcon, passIcon;
    std::string spinAnime, characterModel; ///< notes for authors

    const FieldList& Fields() const;
};

struct SceneEntity {
    std::string id;
    std::string name; ///< what levels call it
    std::string bundle;

    const FieldList& Fields() const;
};

/// A cutscene.
struct CGEntity {
    std::string id;
    std::string name; ///< of its template
    std::string desc; ///< a note for authors
    std::string addScene;
    bool player = false; ///< a note for authors

    const FieldList& Fields() const;
};

/// The person on the card of a level or chapter.
struct WantedManEntity {
    std::string id;
    TextId name;
    std::string age;
    TextId occupation;
    std::string photo; ///< a note for authors
    std::string money;
    std::string preview; ///< a note for authors
    TextIdOrNone desc;   ///< a line about him
    std::string npcphoto;

    const FieldList& Fields() const;
};

/// A stage of the shooting range.
struct TargetEntity {
    std::string id;
    int region = 0; ///< a note for authors
    std::string prefab;
    std::string scene;
    TextId title;
    TextId desc;
    RewardCode rewardCode;

    const FieldList& Fields() const;
};
