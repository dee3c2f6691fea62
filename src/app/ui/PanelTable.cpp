/*
 * Holds the fixed facts about windows: the layer and package of each, the sort order and side of
 * each layer, and which windows count as screens or pages. Lookups by panel go through Find over
 * the groups; lookups by layer or package index an array with the enum value. FairyUIManager asks
 * here when it picks a parent layer, when it sweeps one side away, and when it decides whether a
 * window goes through Navigation.
 */
#include "app/ui/PanelTable.h"

#include "core/PanelName.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

using enum PanelName;
using enum GComNodeType;
using enum UIPackageName;

// Windows that share both a layer and a package. An empty package means that none is on record,
// and the window can still be shown; its layer is known all the same.
struct Group {
    std::optional<GComNodeType> layer;
    std::optional<UIPackageName> package;
    std::vector<PanelName> panels;
};

// The table is built at the first lookup and not changed afterwards, so pointers into it stay
// valid. A new window belongs in exactly one group: the search stops at the first hit, and a
// second entry would have no effect. The order of groups, and of panels within one, does not
// decide what lies on top.
const std::vector<Group>& Groups() {
    static const std::vector<Group> groups{
        {FrontInGame,
         Fight,
         {FightingPanel, GambleFightPanel, CameraFightPanel, RacingFightPanel, KillNodePanel,
          MissionBiefingPanel, GambleInStartWindow, PvpMissionBiefingPanel, ActivityWeaponWindow,
          ActivityRandomWindow}},
        {FrontInGame, Common, {WeaponFreeWindow}},
        {FrontInGameTip,
         Fight,
         {PvpScoreInfoPanel, HuodongTipInfoPanel, PauseWindow, GambleQuitWindow, AgentPauseWindow,
          SuccessWindow, RacingPauseWindow, FailedWindow, PvpSoloGetScoreWindow, PvpTabWindow,
          DBSuccessWindow, AgentSuccessWindow, AgentFailedWindow, DBFailedWindow, RandomAttWindow}},
        {FrontInGameTip,
         UI,
         {PvpLevelUpPanel, ChapterOverPanel, ChapterStartPanel, PvpAccomplishWindow, PvpDisconnectedWindow}},
        {FrontInGameTip, Common, {WeaponWindow}},
        {Front1, UI, {StartPanel}},
        {Front2, Common, {CommonBgPanel, ChoosePanel, NewChoosePanel}},
        {Front2,
         UI,
         {MissionPanel, ShopPanel, ArsenalPanel, HomePanel, WuqikuPanel, GamePassPanel, SugarShopPanel,
          NewrankPanel, ShengjiPanel, PVPPanel, PvpShopPanel, TouxiangWindow, ActivityPanel, SupplyBoxPanel,
          CommonBoxPanel, EquipmentPanel, BoxProbabilityPanel}},
        {Front2, RacingGarage, {RacingGaragePanel}},
        {Front2, std::nullopt, {JingjichangPanel, GradeWindow}},
        {Front3,
         Common,
         {GuidPanel, ZhuangtaiWindow, StartQuitWindow, UserDetailWindow, PowerWindow, PartAdsWindow}},
        {Front3, Fight, {PartUpWindow}},
        {Front3,
         UI,
         {BuyTipPanel, DaySevenPanel, ChrisDaySevenPanel, PVPupPanel, CountryWindow, RenameWindow,
          EquipmentUpgradeWinow, SpinWindow, HalloweenSignWindow, NewSpinPanel, JackPotWindow,
          SugarSwitchWindow, SetWindow, VisionLowWindow}},
        {Front3,
         std::nullopt,
         {GuidePlusPanel, PowerAddWindow, FreeDiamondWindow, GPSWindow, SkipTimeWindow, UpDiscountWindow,
          PvpRankWindow, PvpRankAwardWindow}},
        {FrontTips,
         Common,
         {GambleLoseWindow, GambleQuitConfirmWindow, GameTipWindow, GetRewardWindow, DiamondWindow,
          MoneyWindow, TicketWindow, NewWeaponShow, MissOutWindow, TipWindow, GameTipPlusWindow}},
        {FrontTips, Fight, {ActivityWindow, BagWindow, Com_GambleGetGun, AirDropWindow}},
        {FrontTips, UI, {GambleOutStartWindow, AdsWindow,
                         AdsSugarWindow,       LevelTipPanel,
                         LevelEquipTipWindow,  WeaponTipPanel,
                         WeapontypeWindow,     ChrisCharacterWindow,
                         ActivityInfoWindow,   FirstPanel,
                         SupplyBoxOpenPanel,   MailWindows,
                         AnnoWindow,           EquipmentWindow,
                         TembrixWindow,        PvpMatchingWindow,
                         PvpShopBuyTipWindow,  SugarShopBuyTipWindow,
                         EquipChooseWindow,    EvaluationWindow,
                         DescWindow,           ActivityWarningWindow}},
        {FrontMask, Common, {CGPanel, CGMaskPanel, BuyBgWindow}},
        {FrontNet, Common, {FitiosPanel}},
        {FrontLoad, Common, {LoadingPanel, ActivityLoadingPanel}},
    };
    return groups;
}

// Searches group by group and gives null for a panel that stands in none. WeaponFreeWindow, for
// example, is not in the first group and is found in the second, with FrontInGame and Common.
const Group* Find(PanelName panel) {
    const auto holds = [panel](const Group& group) {
        return std::ranges::find(group.panels, panel) != group.panels.end();
    };
    const auto found = std::ranges::find_if(Groups(), holds);
    return found == Groups().end() ? nullptr : &*found;
}

} // namespace

std::string_view PanelTable::NameOf(UIPackageName package) {
    // The enum value is the index, so the names have to stand in the order of UIPackageName. A
    // package added there needs its name here at the same place.
    static constexpr std::array<std::string_view, 6> names{"Common", "Fight",        "MonthlyCard",
                                                           "UI",     "RacingGarage", "NewGiftPack"};
    return names[static_cast<std::size_t>(package)];
}

std::string_view PanelTable::NameOf(GComNodeType layer) {
    // In the order of GComNodeType, like the places below. A name left out would not stop the
    // build: the array would end in an empty string.
    static constexpr std::array<std::string_view, LayerCount> names{
        "FrontInGame", "FrontInGameTip", "Front1",   "Front2",   "Front3",
        "FrontTips",   "FrontMask",      "FrontNet", "FrontLoad"};
    return names[static_cast<std::size_t>(layer)];
}

LayerPlace PanelTable::PlaceOf(GComNodeType layer) {
    using enum PanelSide;
    // The sort orders rise with the enum, with gaps between them. The sides do not follow that
    // order: FrontMask, at 600, is InGame although the layers around it are OutGame, so it is
    // swept away together with the fight. Loading stands apart, and a sweep of either other side
    // leaves it alone.
    static constexpr std::array<LayerPlace, LayerCount> places{{{100, InGame},
                                                                {150, InGame},
                                                                {200, OutGame},
                                                                {300, OutGame},
                                                                {400, OutGame},
                                                                {500, OutGame},
                                                                {600, InGame},
                                                                {700, OutGame},
                                                                {800, Loading}}};
    return places[static_cast<std::size_t>(layer)];
}

// Empty in two cases: the panel is in no group, or its group names no package. GPSWindow is of the
// second kind, with the layer Front3 and no package.
std::optional<UIPackageName> PanelTable::PackageOf(PanelName panel) {
    const Group* group = Find(panel);
    return group ? group->package : std::nullopt;
}

// Each group in the table names a layer, so an empty result means that the panel is not listed at
// all.
std::optional<GComNodeType> PanelTable::LayerOf(PanelName panel) {
    const Group* group = Find(panel);
    return group ? group->layer : std::nullopt;
}

// Being listed here changes how a window opens: it goes onto the way of Navigation, and opening it
// hides the other screens. The layer alone does not do that; MissionPanel lies in Front2 like all
// of these and is no screen. The span points to a static array and stays valid.
std::span<const PanelName> PanelTable::Screens() {
    static constexpr std::array panels{
        ShengjiPanel,   WuqikuPanel,         PVPPanel,       ArsenalPanel,      ActivityPanel, GamePassPanel,
        EquipmentPanel, HomePanel,           SupplyBoxPanel, CommonBoxPanel,    NewrankPanel,  PvpShopPanel,
        NewChoosePanel, BoxProbabilityPanel, SugarShopPanel, RacingGaragePanel, ShopPanel,     ChoosePanel};
    return panels;
}

// Opening one of these sets curPage, and other windows leave it as it was. StartPanel,
// FightingPanel and WeaponWindow are pages without being screens, so they are not on the way; the
// rest are both.
std::span<const PanelName> PanelTable::Pages() {
    static constexpr std::array panels{StartPanel,    HomePanel,    ShopPanel,     WuqikuPanel,
                                       ShengjiPanel,  PVPPanel,     PvpShopPanel,  ArsenalPanel,
                                       FightingPanel, WeaponWindow, NewChoosePanel};
    return panels;
}
