#pragma once

#include "rules/arsenal/gear/EquipmentManager.h"

/// How gear looks: on figures, in words and as pictures.
namespace GearLooks {

using Id = EquipmentManager::Id;
using Rows = EquipmentManager::Rows;

// --- Figures. Whoever asks for one destroys it. They carry an EqimentPlayerCtrl and stand on the layer UI.
SceneObject& InitPlayer(); ///< in what the player wears
/// Dresses `model`, which is any person, or a new figure. Where a piece or its model is missing, it wears the
/// default one.
SceneObject& CreateSuitPlay(const Rows& rows, SceneObject* model = nullptr);
/// The colours of what is worn on the arms, for a model of them: "sleeve=navy hand=ink trim=sun".
std::string GetArmSettings();
/// Another player's figure, from a text like that of `EquipmentManager::GetCurEquipments`. It may hold
/// anything.
SceneObject& GetPlayerSuitPlayer(std::string_view ids);
std::string GetEquipFix(std::string_view ids); ///< a fixed outfit when they name unknown clothes

// --- Words, and addresses of pictures. Empty where there are none.
std::string GetEQName(Id id);
std::string GetEQDesc(Id id);
std::string GetSuitEquipDesc(Id id);
std::string PrimeDescGet(float value, AttributeprimeType type); ///< "250", "2.5%"
std::string GetPrimeUrlDesc(AttributeprimeType type);           ///< its name
std::string GetUrl(Id id);
std::string GetPrimeUrl(AttributeprimeType type);
std::string GetLockUrl(EquimentType kind); ///< in an empty cell
std::string GetEquipSuitUrl(Id id);
std::string GetEquimentQualityIcon(Id id, bool isEmpty = false); ///< the frame of its cell
std::string GetItemUrl(EquipmentQuality quality);                ///< the frame of a prize
std::string GetBGItemURL(EquipmentQuality quality);              ///< the ground of a prize
std::string GetRewardItemUrl(EquipmentQuality quality);          ///< in the window of rewards

} // namespace GearLooks
