/*
 * Holds one constant row of rules for each mission type and picks the row that applies. Callers
 * ask Current(), which looks at the running game and hands on to Of() with its mission type; a
 * story level played with the camera is the one exception and has a row outside the table. The
 * rows are never changed, so the references that are handed out stay valid while the program runs.
 */
#include "app/ModeRules.h"

#include "app/GameController.h"

namespace {

// The rows hold spans into these two arrays and do not copy them, so the arrays must live as long
// as the rows.
constexpr std::array GunWindows{PanelName::FightingPanel, PanelName::KillNodePanel};
constexpr std::array AnyWindows{PanelName::FightingPanel, PanelName::RacingFightPanel,
                                PanelName::KillNodePanel, PanelName::HuodongTipInfoPanel};

// Used for the Main row, as the base of StoryWithCamera, and as the answer when there is no game
// controller. A change here reaches all three.
constexpr ModeRules Story{
    .restartPrice = 1,
    .fightsIn = AnyWindows,
    .choiceTab = 0,
    .winPage = PageType::MainLevelWinPage,
    .hasHint = true,
    .hasUpgrade = true,
    .hasLevel = true,
    .isCampaign = true,
    .isStory = true,
    .isGunLevel = true,
    .takesCard = true,
    .healthBars = HealthBars::Few,
    .hasOutlines = true,
    .gear = GearUse::Health,
    .isShotFelt = true,
};

// Copied from Story and then changed, so that a new rule for the story counts here too unless it
// is switched off below. Cards, health bars and outlines stay as in Story.
constexpr ModeRules StoryWithCamera = [] {
    ModeRules rules = Story;
    rules.hasHint = rules.hasUpgrade = rules.isGunLevel = rules.hasWeapon = false;
    return rules;
}();

// Indexed by the value of MissionType, so the rows must stand in the order of that enum. A field
// that a row leaves out keeps the default from the header: without restartPrice a restart is
// offered for 0 energy, while an explicit {} means that there is none. Within a row the fields
// must follow the order of their declaration.
constexpr auto Rows = std::to_array<ModeRules>({
    // Main
    Story,
    // Special
    {
        .restartPrice = 1,
        .fightsIn = AnyWindows,
        .choiceTab = 1,
        .winPage = PageType::CashLevelWinPage,
        .hasUpgrade = true,
        .hasLevel = true,
        .isCampaign = true,
        .isGunLevel = true,
        .hand = CardHand::Mixed,
        .takesCard = true,
        .gear = GearUse::Health,
        .isShotFelt = true,
    },
    // Pvp
    {
        .canPause = false,
        .restartPrice = {},
        .fightsIn = GunWindows,
        .hasTitle = false,
        .hasHint = true,
        .hasUpgrade = true,
        .levelWord = "pvp",
        .hasOutlines = true,
        .showsDamage = true,
        .holdsFire = true,
        .tracerSeconds = 0.06f,
        .gear = GearUse::All,
        .showsWeaponAtOnce = true,
        .turnsAround = true,
        .killCameraWins = false,
    },
    // Target
    {
        .quitsTo = PanelName::ActivityPanel,
        .fightsIn = GunWindows,
        .hasTitle = false,
        .hasHint = true,
        .hasUpgrade = true,
        .hand = CardHand::Weapons,
        .takesCard = true,
        .levelWord = "target",
    },
    // Agent
    {
        .quitsTo = PanelName::ActivityPanel,
        .fightsIn = GunWindows,
        .hasHint = true,
        .hasUpgrade = true,
        .isRun = true,
        .levelWord = "agent spawn",
        .healthBars = HealthBars::All,
        .showsDamage = true,
        .clearsGround = true,
        .loan = {.page = "agent", .film = -14},
        .gear = GearUse::All,
        .isShotFelt = true,
    },
    // Photo
    {
        .isFree = true,
        .quitsTo = PanelName::ChoosePanel,
        .fightsIn = AnyWindows,
        .choiceTab = 4,
        .winPage = PageType::PhotoLevelWinPage,
        .hasLevel = true,
        .hasWeapon = false,
    },
    // Tower
    {
        .isFree = true,
        .quitsTo = PanelName::ChoosePanel,
        .fightsIn = AnyWindows,
        .choiceTab = 5,
        .winPage = PageType::ChristmasLevelWinPage,
        .hasTitle = false,
        .hasUpgrade = true,
        .paysCandy = true,
        .takesCard = true,
        .music = FightMusic::Candy,
        .levelWord = "tower",
        .clearsGround = true,
        .loan = {.page = "tower", .picture = "CharacterWindowBG", .film = -21, .isForced = false},
    },
    // Racing
    {
        .fightsIn = AnyWindows,
        .winPage = PageType::RacingLevelWinPage,
        .music = FightMusic::Racing,
        .levelWord = "racing",
        .hasWeapon = false,
    },
    // Gamble
    {
        .canPause = false,
        .restartPrice = {},
        .fightsIn = GunWindows,
        .hasHint = true,
        .hasUpgrade = true,
        .music = FightMusic::None,
        .levelWord = "gamble",
        .weapon = ConstsHelper::GAMBLE_GUN,
        .isClipEndless = true,
        .fieldOfView = ConstsHelper::FOVDefault_Gamble,
    },
});
// Catches a mission type that was added without a row. Two rows in the wrong order would still
// pass.
static_assert(Rows.size() == NamesOf(MissionType{}).size());

} // namespace

const ModeRules& ModeRules::Current() {
    if (!GameController::HasInstance())
        return Story;
    const GameController& game = *GameController::Instance();
    // missionCtrl may be null, and then the mission type alone decides.
    const bool hasCamera = game.missionCtrl && game.missionCtrl->IsPhotoMission();
    // The camera matters for Main alone. A mission of type Photo gets its own row from the table,
    // whatever IsPhotoMission answers.
    return hasCamera && game.missionType == MissionType::Main ? StoryWithCamera : Of(game.missionType);
}

// There is no range check: `mode` must be one of the named types.
const ModeRules& ModeRules::Of(MissionType mode) { return Rows[static_cast<std::size_t>(mode)]; }
