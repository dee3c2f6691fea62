#pragma once

#include "data/rows/Cells.h"

struct WeaponEntity;

struct NpcEntity {
    std::string id;
    std::string name;      ///< a note for authors
    std::string prefab;    ///< below "Prefabs/NpcModel/"
    bool download = false; ///< a note for authors

    const FieldList& Fields() const;
};

/// What can be hit of a body. The id is that of its model. A box is centre|size, a capsule along x
/// centre|radius|height, a sphere centre|radius. Right limbs take the shapes of the left ones.
struct NpcColliderEntity {
    std::string id;
    std::string hips;
    std::string leftUpperLeg, rightUpperLeg;
    std::string leftLowerLeg, rightLowerLeg;
    std::string spine;
    std::string leftUpperArm, rightUpperArm;
    std::string leftLowerArm, rightLowerArm;
    std::string head;
    std::string atkCollider; ///< spheres of what it strikes with, joined by "$"

    const FieldList& Fields() const;
};

/// What people carry. `equip_` and `trans_` say how a body holds it: 1 Man_Strong, 2 Man_Normal,
/// 3 Woman_Normal, 4 Man_Fat, 5 Man_Player.
struct NpcPropEntity {
    std::string id;
    std::string name;                                        ///< of the weapon that it stands for
    std::string prefab;                                      ///< below "Prefabs/NpcModel/"
    bool abandon = false;                                    ///< the living drop it too
    bool pvp = false;                                        ///< takes model and sound of the weapon `name`
    std::string equip_1, equip_2, equip_3, equip_4, equip_5; ///< "hand,animation|animation", empty: never
    std::string trans_1, trans_2;                            ///< position|angles|scale

    const FieldList& Fields() const;
};

/// Things of the scene that can be shot.
struct ScenePropEntity {
    std::string id;
    std::string name;    ///< a note for authors
    int category = 0;    ///< a note for authors
    std::string prefab;  ///< models below "Prefabs/PropModel/", joined by "|"
    std::string hitClip; ///< below "Audios/"

    const FieldList& Fields() const;
};

/// The id divided by 100 is the VehicleCategory.
struct VehicleEntity {
    std::string id;
    std::string name;    ///< a note for authors
    int category = 0;    ///< VehicleCategory
    std::string model;   ///< below "Prefabs/VehicleModel/"
    std::string audio;   ///< a note for authors
    bool random = false; ///< may be drawn when any of its kind will do

    const FieldList& Fields() const;
};
