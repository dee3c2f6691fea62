#include "gameplay/missions/ModeRules.h"

#include "app/GameController.h"
#include "gameplay/missions/MissionCtrl.h"

const ModeRules& ModeRules::Current() {
    using enum PanelName;
    static constexpr std::array gun{FightingPanel, KillNodePanel};
    static constexpr std::array any{FightingPanel, RacingFightPanel, KillNodePanel, HuodongTipInfoPanel};
    // clang-format off
    static constexpr auto rows = std::to_array<ModeRules>({ // in the order of MissionType
        // pause restart quits to     fights in  hint   upgrade level  campaign gun
        {true,   1,  NewChoosePanel,  any,       true,  true,   true,  true,  true},  // Main
        {true,   1,  NewChoosePanel,  any,       false, true,   true,  true,  true},  // Special
        {false,  {}, NewChoosePanel,  gun,       true,  true,   false, false, false}, // Pvp
        {true,   0,  ActivityPanel,   gun,       true,  true,   false, false, false}, // Target
        {true,   0,  ActivityPanel,   gun,       true,  true,   false, false, false}, // Agent
        {true,   0,  NewChoosePanel,  any,       false, false,  true,  false, false}, // Photo
        {true,   0,  NewChoosePanel,  any,       false, true,   false, false, false}, // Tower
        {true,   0,  NewChoosePanel,  any,       false, false,  false, false, false}, // Racing
        {false,  {}, NewChoosePanel,  gun,       true,  true,   false, false, false}, // Gamble
        {true,   1,  NewChoosePanel,  any,       false, false,  true,  true,  false}, // Main, with the camera
    });
    // clang-format on
    static_assert(rows.size() == NamesOf(MissionType{}).size() + 1);
    const MissionType mode = GameController::Instance()->missionType;
    const MissionCtrl* mission = MissionCtrl::Current();
    const bool hasCamera = mode == MissionType::Main && mission && mission->CheckPlayerPhoto();
    return hasCamera ? rows.back() : rows[static_cast<std::size_t>(mode)];
}
