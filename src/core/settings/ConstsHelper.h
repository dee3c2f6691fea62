#pragma once

#include <array>
#include <string_view>

/// Numbers, ids, paths and keys that the whole game goes by.
namespace ConstsHelper {

// Physics forces
inline constexpr float NpcBulletForce = 20.0f;
inline constexpr float NpcAttackForce = 30.0f;
inline constexpr float VehicleForce = 10.0f;
inline constexpr float DropPropForce = 50.0f;

// Fixed table ids
inline constexpr std::string_view GUIDE_WEAPONID = "117";
inline constexpr std::string_view PHOTOGRAPH_CAMERA_ID = "301";
inline constexpr std::string_view GAMBLE_GUN = "124";
inline constexpr std::string_view GUIDE_RACINGCAR_ID = "101";
inline constexpr std::string_view RACING_LEVEL_INFINITE = "Racing_01_03";

// Names and paths
inline constexpr std::string_view PackageName = "UI";
inline constexpr std::string_view RacingCarPath = "Prefabs/Racing/CarModel/UI/";
inline constexpr std::string_view RACING_CAMERA_NAME = "CameraRacing";
inline constexpr std::string_view RACING_TRACK_NAME = "Track_01";
inline constexpr std::string_view GOLDBOX_EFFECTPATH = "particles/UI/Boxequip_gold";
inline constexpr std::string_view PURPLEBOX_EFFECTPATH = "particles/UI/Boxequip_purple";

// Weapon stat ceilings
inline constexpr float Max_Damage = 1996.0f;
inline constexpr float Max_Range = 2738.0f;
inline constexpr float Max_Stability = 1000.0f;
inline constexpr float Max_ZoomLevels = 16.0f;
inline constexpr float Max_ClipSize = 11.0f;
inline constexpr float Max_ReloadTime = 5.59f;
inline constexpr float GunDamageRatio_Range = 0.8f;
inline constexpr float WEAPON_RELOAD_SPEED_MAX = 2.0f;
inline constexpr int WEAPON_PUSH_DISCOUNT = 70;

// Items and costs
inline constexpr int Max_Power = 50;
inline constexpr int Max_PvpTicket = 50;
inline constexpr int Max_PvpTicket_Normal = 6;
inline constexpr int Max_PvpTicket_VIP = 8;
inline constexpr int PowerCost_Main = 1;
inline constexpr int PowerCost_Special = 1;
inline constexpr int Pvp_NeedTicket = 1;
inline constexpr int ResetDiamond = 200;
inline constexpr float ResetDiamondCoefficient = 0.2f;
inline constexpr int FailMaxCoefficient = 1000;
inline constexpr int FailMinCoefficient = 200;

// Campaign size
inline constexpr int MaxLevelCount = 30;
inline constexpr int MaxChapterCount = 10;
inline constexpr int GambleMaxChapter = 100;

// Daily play counts
inline constexpr int HD_TargetCount = 1;
inline constexpr int HD_TargetCount_VIP = 1;
inline constexpr int HD_TargetCount_AD = 1;
inline constexpr int HD_AgentNormalCount_Free = 3;
inline constexpr int HD_AgentNormalCount_AD = 2;
inline constexpr int HD_AgentLoopCount_Free = 3;
inline constexpr int HD_AgentLoopCount_AD = 2;

// Agent mode
inline constexpr int AGENT_NORMAL_MAX_REGION = 4;
inline constexpr float AGENT_PLAYER_MAX_HP = 100.0f;
inline constexpr float AGENT_HP_WARN_PERCENT = 25.0f;
inline constexpr float AGENT_HP_ERROR = 10.0f;
inline constexpr float AGENT_HEAD_DAMAGE_BUFF = 0.0f;
inline constexpr int AGENT_COIN_DROP_ODDS = 10;
inline constexpr int AGENT_DIAMOND_DROP_ODDS = 1;
inline constexpr int AGENT_TOKEN_DROP_0DDS = 10;
inline constexpr int AGENT_GOLDBOX_TIMES = 10000;
inline constexpr float AGENT_NORMAL_NPC_HP_RATIO = 20.0f;
inline constexpr float AGENT_LOOP_NPC_HP_RATIO = 20.0f;
inline constexpr float AGENT_NORMAL_NPC_ATK_RATIO = 15.0f;
inline constexpr float AGENT_LOOP_NPC_ATK_RATIO = 15.0f;
inline constexpr float BOSS_HURT_MAX_PERCENT = 30.0f;
inline constexpr float PLAYER_REVIVE_INVINCIBLE_DURATION = 10.0f;
inline constexpr int AGENT_TRIAL_LEVEL_PUSH = 2;
inline constexpr int AGENT_TRIAL_LEVEL_LIMIT = 3;

// PvP scoring
inline constexpr float RATIO_DAMAGE = 0.0f;
inline constexpr float RATIO_KILL = 30.0f;
inline constexpr float RATIO_HEAD_KILL = 50.0f;
inline constexpr float RATIO_PROP_KILL = 50.0f;
inline constexpr float RATIO_SPECIALWEAPON_KILL = 50.0f;
inline constexpr float RATIO_VICTORY = 1.0f;
inline constexpr float RATIO_DEFEATED = 0.6f;
inline constexpr int KILL_LIMIT_MAX = 10;

// View and controls
inline constexpr float FOVDefault = 45.0f;
inline constexpr float FOVDefault_Gamble = 60.0f;
inline constexpr float FOVMax = 40.0f;
/// By the level of the scope, 0 to 5, like the sensitivity.
inline constexpr std::array FOVMin{30.0f, 25.0f, 20.0f, 15.0f, 10.0f, 5.0f};
inline constexpr float SensitivityMax = 1.0f;
inline constexpr std::array SensitivityMin{0.8f, 0.7f, 0.6f, 0.4f, 0.3f, 0.2f};
inline constexpr float ROLE_SENSITIVITY = 2.0f;
inline constexpr float ROLE_DAMPER = 10.0f;

// Photo missions
inline constexpr int PHOTO_LEVEL_NUM_DAILY = 3;
inline constexpr int PHOTO_ZOOM_MAX = 8;
inline constexpr float PHOTO_DIS_MAXSCORE = 70.0f;
inline constexpr float PHOTO_DIS_MINSCORE = 200.0f;
inline constexpr int PHOTO_SCORE_MAX = 100;
inline constexpr int PHOTO_SCORE_MIN = 50;
inline constexpr int PHOTO_SCORE_AWARD_RATIO = 1;
inline constexpr int PHOTO_AWARD_RATIO = 2;

// Candy defence
inline constexpr int TowerDefenseMaxCandy = 300;
inline constexpr int TowerDefenseMaxMoney = 600;
/// For each present that was kept.
inline constexpr int TowerDefenseMoneyPerGift = 2;
/// Once for the round, and for each ten presents that were kept.
inline constexpr int TowerDefenseBaseCandy = 30, TowerDefenseCandyPerTenGifts = 7;

// Racing
inline constexpr int RACING_KillMaxCount = 50;
inline constexpr float RACING_VIEW_DISTANCE_MAX = 350.0f;
inline constexpr float RACING_VIEW_OBJ_MAX = 300.0f;
inline constexpr float RACING_VIEW_DISTANCE_MIN = 250.0f;
inline constexpr float RACING_VIEW_OBJ_MIN = 200.0f;
inline constexpr float RACING_SCORE_DIS_RATIO = 0.5f;
inline constexpr float RACING_SCORE_ZOMBIE_LEVEL_1_RATIO = 10.0f;
inline constexpr float RACING_SCORE_ZOMBIE_LEVEL_2_RATIO = 30.0f;
inline constexpr int RACING_INFINITE_TOKEN_BASE = 100;
inline constexpr int RACING_INFINITE_TOKEN_ADD_LIMIT = 5000;
inline constexpr float RACING_INFINITE_TOKEN_ADD_RATIO = 10.0f;

// Memory of the device, in megabytes
inline constexpr int SystemMemorySize_Min = 3072;
inline constexpr int GraphicsMemorySize_Min = 512;
inline constexpr int SystemMemoryLow = 2048;
inline constexpr int SystemMemoryMid = 4096;

// Animator parameters
inline constexpr std::string_view StateID = "StateID";
inline constexpr std::string_view IdleAction = "IdleAction";
inline constexpr std::string_view WalkAction = "WalkAction";
inline constexpr std::string_view AttackAction = "AttackAction";
inline constexpr std::string_view HurtAction = "HurtAction";
inline constexpr std::string_view DieAction = "DieAction";
inline constexpr std::string_view SpecialAction = "SpecialAction";
inline constexpr std::string_view ClimbAction = "ClimbAction";
inline constexpr std::string_view RunAction = "RunAction";
inline constexpr std::string_view DropAction = "DropAction";
inline constexpr std::string_view JumpAction = "JumpAction";

// Death animation ids
inline constexpr std::string_view NormalDieAnim = "502";
inline constexpr std::string_view HitDieAnim = "506";
inline constexpr std::string_view ElectricDieAnim = "501";
inline constexpr std::string_view HipDieAnim = "505";
inline constexpr std::string_view GasDieAnim = "507";

// Fonts
inline constexpr std::array<std::string_view, 2> FONT_ARRAYS{"LITHOSPRO-BLACK", "SOURCEHANSANSCN-MEDIUM"};

// Limits
inline constexpr int FAIL_ALLFREEGPSCOUNT = 2;

// Keys of preferences
inline constexpr std::string_view COME_ACTIVITY_TIME = "COME_ACTIVITY_TIME";
inline constexpr std::string_view COME_AGENT_TIME = "COME_AGENT_TIME";
inline constexpr std::string_view COME_PVP_TIME = "COME_PVP_TIME";
inline constexpr std::string_view COME_ACTIVITY_ANI = "COME_ACTIVITY_ANI";
inline constexpr std::string_view GUID_MEIRI_SHOW = "GUID_MEIRI_SHOW";
inline constexpr std::string_view GUID_SHOTRANGE_SHOW = "GUID_SHOTRANGE_SHOW";
inline constexpr std::string_view GUID_PVP_SHOW = "GUID_PVP_SHOW";
inline constexpr std::string_view GUID_GAMBLE_SHOW = "GUID_GAMBLE_SHOW";
inline constexpr std::string_view GUID_RACING_BTN_GARAGE = "GUID_RACING_BTN_GARAGE";
inline constexpr std::string_view GUID_EXMISSION_SHOW = "GUID_EXMISSION_SHOW";
inline constexpr std::string_view GAMEPASS_VERSION = "GAMEPASS_VERSION";
inline constexpr std::string_view GAMEPASS_SETDATA = "GAMEPASS_SETDATA";
inline constexpr std::string_view SJ_NORMAL_KEY = "SJ_NORMAL_KEY";
inline constexpr std::string_view TIP_UNLOCKCHAPTER_KEY = "TIP_UNLOCKCHAPTER_KEY";
inline constexpr std::string_view VTM_MISSIONFAILTIMES_KEY = "VTM_MISSIONFAILTIMES_KEY";
inline constexpr std::string_view FREE_FREEUPCLIP_KEY = "FREE_FREEUPCLIP_KEY";
inline constexpr std::string_view FAIL_UPGRADETIP_KEY = "FAIL_UPGRADETIP_KEY";
inline constexpr std::string_view FAIL_LEVELFREEGPSCOUNT_KEY = "FAIL_LEVELFREEGPSCOUNT_KEY";
inline constexpr std::string_view FAIL_ALLFREEGPSCOUNT_KEY = "FAIL_ALLFREEGPSCOUNT_KEY";
inline constexpr std::string_view VTM_MISSIONSUCCESSTIMES_KEY = "VTM_MISSIONSUCCESSTIMES_KEY";
inline constexpr std::string_view VTM_MISSIONSUCCESS_KEY = "VTM_MISSIONSUCCESS_KEY";
inline constexpr std::string_view VTM_HALLOWEENFIRSTSHOW = "VTM_HALLOWEENFIRSTSHOW";
inline constexpr std::string_view VTM_CHRISTMASFIRSTSHOW = "VTM_CHRISTMASFIRSTSHOW";
inline constexpr std::string_view VTM_GAMETIPTIMES_KEY = "VTM_GAMETIPTIMES_KEY";
inline constexpr std::string_view TIP_SCOREWINDOW_KEY = "TIP_SCOREWINDOW_KEY";
inline constexpr std::string_view TIP_SCOREWINDOW_KEY_EXTRA = "TIP_SCOREWINDOW_KEY_EXTRA";
inline constexpr std::string_view AGENT_PASSTIME = "AGENT_PASSTIME";
inline constexpr std::string_view VTM_MEIRIPASS_KEY = "VTM_MEIRIPASS_KEY";
inline constexpr std::string_view GUIDE_STEP_KET = "GUIDE_STEP_KET";
inline constexpr std::string_view GUID_AGENT_SHOW = "GUID_BACHANG_SHOW";
/// Of all missions together: the bare key; each mission puts its id behind it.
inline constexpr std::string_view FREE_FREEUPCLIPALL_KEY = "FREE_FREEUPCLIP_KEY";
inline constexpr std::string_view MAX_UNLOCKLEVEL_KEY = "MAXUNLOCKLEVEL_KEY";
inline constexpr std::string_view SHOP_DAYDISCOUNT_ITEMANDWEAPON_KEY = "SHOP_DAYDISCOUNT_ITANDWP_KEY";

/// Of the settings.
namespace LocalRecorderKey {
inline constexpr std::string_view Sound_Key = "Sound_Key";
inline constexpr std::string_view Music_Key = "Music_Key";
inline constexpr std::string_view Language_Key = "Language_Key";
} // namespace LocalRecorderKey

} // namespace ConstsHelper
