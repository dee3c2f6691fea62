#pragma once

#include <optional>
#include <span>
#include <string_view>

enum class PanelName;

enum class UIPackageName { Common, Fight, MonthlyCard, UI, RacingGarage, NewGiftPack };

/// The layers of windows, from back to front.
enum class GComNodeType {
    FrontInGame,
    FrontInGameTip,
    Front1,
    Front2,
    Front3,
    FrontTips,
    FrontMask,
    FrontNet,
    FrontLoad
};

/// What a scene switch does with a window depends on its side.
enum class PanelSide { InGame, Loading, OutGame };

struct LayerPlace {
    int sortOrder;
    PanelSide side;
};

/// Where windows come from and where they stand.
namespace PanelTable {

std::string_view NameOf(UIPackageName package);
std::string_view NameOf(GComNodeType layer);
inline constexpr int LayerCount = 9;
LayerPlace PlaceOf(GComNodeType layer);

std::optional<UIPackageName> PackageOf(PanelName panel); ///< nothing: Common stands in
std::optional<GComNodeType> LayerOf(PanelName panel);    ///< nothing: FrontInGame stands in

std::span<const PanelName> Screens(); ///< that fill the view: see Navigation
std::span<const PanelName> Pages();   ///< of which logs tell the one shown last

} // namespace PanelTable
