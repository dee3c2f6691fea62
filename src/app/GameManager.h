#pragma once

#include "core/TSingleton.h"
#include "data/records/PlayerRecords.h"
#include "data/saves/ISaveAble.h"
#include "engine/files/Preferences.h"

/// Where the trial of a weapon was begun.
enum class WeaponTrailEntrance { None, BiefingPopWindow, Nomal };

/// A value in the preferences that windows change during a day. Each change is flushed.
template <class T> class DailyValue {
public:
    DailyValue(const char* key, T fallback) : key_(key), value_(std::move(fallback)) {}

    void Read();
    const T& Get() const { return value_; }
    void Set(T value);

private:
    const char* key_;
    T value_;
};

/// The player's settings, saved with every change, and what is counted anew each day.
class GameManager : public TSingleton<GameManager>, public ISaveAble<GameData> {
public:
    static constexpr int totalWeaponTrialTimes = 3; ///< a day

    /// "English", "ChineseSimplified"
    const std::string& Language() const { return spoken_.empty() ? data_.language : spoken_; }
    void SetLanguage(std::string language); ///< raise OnLanageChange afterwards
    /// Until the player chooses another, and not saved.
    void Speak(std::string language) { spoken_ = std::move(language); }
    /// By the code that machines have for it: "de" is "German". Nothing for one that the game does not know.
    static std::optional<std::string> LanguageNamed(std::string_view code);
    /// Place in the list of the settings; that of Malay for a language without texts.
    int GetLanguageIndex() const;
    float SensitivityNormal() const { return data_.sensitivityNormal; }
    void SetSensitivityNormal(float sensitivity);
    float SensitivityScope() const { return data_.sensitivityScope; }
    void SetSensitivityScope(float sensitivity);
    int CountryId() const { return data_.countryId; }
    void SetCountryId(int id);
    int GameLayout() const { return data_.gameLayout; }
    void SetGameLayout(int layout);
    PictureQualityType PictureQuality() const { return data_.pictureQuality; }
    void SetPictureQuality(PictureQualityType quality); ///< counts from the next start on
    static PictureQualityType GetPerformance();         ///< what this machine's memory allows
    static bool CheckHighPerformance();

    const std::string& NickName(); ///< the host's, once
    void SetNickName(std::string name) { nickName_ = std::move(name); }
    static std::string UID();
    static int GetSubSeconds(Date start, Date end); ///< whole seconds between them

    bool isCurDayFirstRun = false; ///< this is the first start of the day

    DailyValue<int> IsFreeUpgraded{"IsFreeUpgraded", 0};
    DailyValue<std::string> UpgradedPartsName{"UpgradedPartsName", ""};
    DailyValue<int> IsWatchVideoGetCoin{"IsWatchVideoGetCoin", 0};
    DailyValue<int> IsWatchVideoGetDiamond{"IsWatchVideoGetDiamond", 0};
    DailyValue<std::string> TodayUpgradedRecordByVideo{"TodayUpgradedRecordByVideo", ""};
    DailyValue<int> TodayUpgradedTimeByVideo{"TodayUpgradedTimeByVideo", 0};
    DailyValue<int> WeaponTrialTimes{"WeaponTrialTimes", totalWeaponTrialTimes};
    DailyValue<std::string> BeforeTrailEquipWeaponId{"BeforeTrailEquipWeaponId", ""};
    DailyValue<int> IsShowBalloon{"IsShowBalloon", 0};
    DailyValue<int> IsClickBallonGift{"IsClickBallonGift", 0};
    DailyValue<std::string> LastShowBallonTime{"LastShowBallonTime", ""};
    DailyValue<int> SignInDayIsAdd{"SignInDayIsAdd", 0};
    DailyValue<int> IsNormalSignIn{"IsNormalSignIn", 0};
    DailyValue<int> IsDoubleSignIn{"IsDoubleSignIn", 0};
    DailyValue<std::string> SignInDayLog{"SignInDayLog", ""};

    // What windows hand each other.
    int showUpgradeLevelId = 5; ///< from this story level on a won mission offers better parts
    bool isShowPartUpWindow = true;
    std::vector<std::string> upgradePropertyName; ///< of the last better part: "damage", "range"
    bool isOnTrail = false;
    bool weaponTrailWindowShow = false;
    WeaponTrailEntrance trailEntrance = WeaponTrailEntrance::None;

    void OnCreated() override;
    void OnEnabled() override;
    GameData Save() const override { return data_; }
    void Load(const GameData* stored) override;

private:
    void GotServerTimeCallback();
    static bool IsNewDay(); ///< and not noted yet
    static void NoteToday();
    void ResetDay();
    template <class T> void Change(T GameData::*setting, T value);

    GameData data_{"English", 1.5f, 1, 0, 0, PictureQualityType::None};
    std::string spoken_;
    std::optional<std::string> nickName_;
};
