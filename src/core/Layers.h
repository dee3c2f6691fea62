#pragma once

#include <string_view>

/// The layers of the world. Their numbers and names are those that scenes and templates use.
enum class LayerType {
    UI = 5,        ///< models shown in windows
    Layer_Npc = 8, ///< with what they carry
    Layer_Weapon,  ///< in the player's hands
    Layer_Prop,
    Layer_Ground,
    Layer_Building, ///< stops feet and bodies, but no shot; also the track of a race
    Layer_Vehicle,
    Layer_Collider, ///< stops a shot
    Layer_Scene,    ///< scenery, cutscenes, the trigger zones of vehicles
    Layer_Player,
    Layer_CrossHair,
    Layer_Particle,
    Layer_Sky,
    Layer_Dead,    ///< can no longer be hit
    Layer_Special, ///< speech bubbles
    Layer_Display, ///< the weapon on show in the arsenal
    Layer_Missile,
    Layer_Obstacle,
    Layer_PlayerJump,
    Layer_ObstaclePass
};

/// What was hit. A scene object's tag is the member's name.
enum class TagType {
    Tag_Npc, ///< a bullet passes; it is the bones that are hit
    Tag_NpcHead,
    Tag_Ground,
    Tag_CG,
    Tag_NpcBody,
    Tag_Vehicle,
    Tag_Prop,
    Tag_Building,
    Tag_Glass,
    Tag_VehicleOff, ///< only a trigger
    Tag_Missile,
    Tag_VitalPart,
    Tag_Obstacle,
    Tag_RacingWall
};

std::string_view NameOf(LayerType layer);
std::string_view NameOf(TagType tag);

/// Tells the engine the names of all layers. Once, before anything is loaded.
void NameLayers();
