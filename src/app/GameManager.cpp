/*
 * Keeps the player's settings and the values that begin anew each day. Settings live in data_:
 * Load fills it from a save or from defaults, and each setter goes through Change, which saves the
 * whole object at once. The daily values live in the preferences instead: OnCreated compares the
 * stored date with today, notes today and reads them, and ResetDay puts them back when a new day
 * was found. That happens in OnEnabled on the first start of a day, or when the server time
 * arrives and the date has changed.
 */
#include "app/GameManager.h"

#include "app/Languages.h"
#include "app/UpperFloors.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "core/settings/ConstsHelper.h"
#include "data/saves/SaveManager.h"
#include "engine/base/DateText.h"
#include "engine/files/Machine.h"
#include "host/USDKUtils.h"

namespace {

constexpr std::string_view LastLogIn = "LastLogIn";

/// Eight digits.
std::string TodayText() {
    // "2024-03-05" becomes "20240305". The text is compared for equality and nothing else.
    std::string text = Daily::Today().Text();
    std::erase(text, '-');
    return text;
}

} // namespace

/// Some are known though the game has no texts in them.
std::optional<std::string> GameManager::LanguageNamed(std::string_view code) {
    static const std::map<std::string_view, std::string> others{
        {"ko", "Korean"}, {"it", "Italian"}, {"tr", "Turkish"}, {"pl", "Polish"}};
    // The spoken languages are asked first, then the others. "de" gives "German" from the list,
    // "ko" gives "Korean" from the map. The code must match exactly: "zh" alone finds nothing, as
    // the list has "zh-Hans" and "zh-Hant".
    if (const auto spoken = std::ranges::find(Languages, code, &SpokenLanguage::code);
        spoken != Languages.end())
        return std::string(spoken->name);
    const auto other = others.find(code);
    return other == others.end() ? std::nullopt : std::optional(other->second);
}

// The present value is the fallback, so a key that was never written leaves the default in place.
template <> void DailyValue<int>::Read() { value_ = Preferences::Current().GetInt(key_, value_); }
template <> void DailyValue<std::string>::Read() { value_ = Preferences::Current().GetText(key_, value_); }

template <> void DailyValue<int>::Set(int value) {
    value_ = value;
    Preferences::Current().SetInt(key_, value);
    Preferences::Current().Flush();
}
// The text is written from value_, since `value` has been moved from by then.
template <> void DailyValue<std::string>::Set(std::string value) {
    value_ = std::move(value);
    Preferences::Current().SetText(key_, value_);
    Preferences::Current().Flush();
}

void GameManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &GameManager::GotServerTimeCallback);
    // Must come before NoteToday, which stores today's date and so makes IsNewDay answer false
    // from then on.
    isCurDayFirstRun = IsNewDay();
    NoteToday();
    // These two defaults are known only at run time, so the values are built anew here. It has to
    // happen before the loops below, because Read falls back on what the value holds.
    BeforeTrailEquipWeaponId = {"BeforeTrailEquipWeaponId", UpperFloors::Get().CurrentWeapon()};
    LastShowBallonTime = {"LastShowBallonTime", WriteDate(TimeMgr::Instance()->NowTime())};
    for (DailyValue<int>* value : {&IsFreeUpgraded, &IsWatchVideoGetCoin, &IsWatchVideoGetDiamond,
                                   &TodayUpgradedTimeByVideo, &WeaponTrialTimes, &IsShowBalloon,
                                   &IsClickBallonGift, &SignInDayIsAdd, &IsNormalSignIn, &IsDoubleSignIn})
        value->Read();
    for (DailyValue<std::string>* value : {&UpgradedPartsName, &TodayUpgradedRecordByVideo,
                                           &BeforeTrailEquipWeaponId, &LastShowBallonTime, &SignInDayLog})
        value->Read();
}

bool GameManager::IsNewDay() { return Preferences::Current().GetText(LastLogIn) != TodayText(); }
void GameManager::NoteToday() { Preferences::Current().SetText(LastLogIn, TodayText()); }

/// A run that passes midnight begins the day as a start does.
void GameManager::GotServerTimeCallback() {
    if (!IsNewDay())
        return;
    // Each Set in ResetDay flushes by itself. The guard lives to the end of the function and so
    // spans the noted date and the eleven values together.
    const Preferences::OneFlush together;
    NoteToday();
    ResetDay();
}

void GameManager::OnEnabled() {
    if (isCurDayFirstRun)
        ResetDay();
}

// IsFreeUpgraded, BeforeTrailEquipWeaponId, LastShowBallonTime and SignInDayLog are left out and
// carry over to the next day.
void GameManager::ResetDay() {
    UpgradedPartsName.Set("");
    TodayUpgradedRecordByVideo.Set("");
    // Starts the day at 3, where the other numbers go to zero.
    WeaponTrialTimes.Set(totalWeaponTrialTimes);
    for (DailyValue<int>* value :
         {&IsWatchVideoGetCoin, &IsWatchVideoGetDiamond, &TodayUpgradedTimeByVideo, &IsShowBalloon,
          &IsClickBallonGift, &SignInDayIsAdd, &IsNormalSignIn, &IsDoubleSignIn})
        value->Set(0);
}

void GameManager::Load(const GameData* stored) {
    if (stored) {
        data_ = *stored;
        // A save without a quality gets the one that fits this machine's memory, and is written
        // again through Change.
        if (data_.pictureQuality == PictureQualityType::None)
            SetPictureQuality(GetPerformance());
        return;
    }
    // Without a save the language follows the machine, and an unknown code gives English. The
    // values go in by position, so their order must stay that of GameData's fields.
    data_ = {LanguageNamed(Machine::This().language).value_or("English"),
             1.5f,
             1,
             GetWorld().random.Range(0, 10),
             0,
             GetPerformance()};
    SaveManager::Instance()->Save(*this);
}

// T is deduced from both arguments, so the value must have exactly the type of the field. The
// field is set before saving, because Save() hands out data_.
template <class T> void GameManager::Change(T GameData::*setting, T value) {
    data_.*setting = std::move(value);
    SaveManager::Instance()->Save(*this);
}

void GameManager::SetLanguage(std::string language) {
    // Language() prefers spoken_ while it is not empty, so it would hide the player's choice if it
    // stayed.
    spoken_.clear();
    Change(&GameData::language, std::move(language));
}
void GameManager::SetSensitivityNormal(float sensitivity) {
    Change(&GameData::sensitivityNormal, sensitivity);
}
void GameManager::SetSensitivityScope(float sensitivity) { Change(&GameData::sensitivityScope, sensitivity); }
void GameManager::SetCountryId(int id) { Change(&GameData::countryId, id); }
void GameManager::SetGameLayout(int layout) { Change(&GameData::gameLayout, layout); }
void GameManager::SetPictureQuality(PictureQualityType quality) {
    Change(&GameData::pictureQuality, quality);
}

int GameManager::GetLanguageIndex() const {
    constexpr std::string_view Malay = "Afrikaans"; // stands for all that are not spoken
    // A language outside the list, such as "Korean", gives 10, the place of "Afrikaans". That row
    // is looked up and dereferenced on every call, even when the language was found, so it must
    // stay in the list.
    return static_cast<int>(PlaceOfLanguage(Language()).value_or(*PlaceOfLanguage(Malay)));
}

PictureQualityType GameManager::GetPerformance() {
    const int memory = Machine::This().memory;
    // Both limits belong to the lower class: memory equal to SystemMemoryLow is Low, and equal to
    // SystemMemoryMid is Mid.
    if (memory <= ConstsHelper::SystemMemoryLow)
        return PictureQualityType::Low;
    return memory > ConstsHelper::SystemMemoryMid ? PictureQualityType::High : PictureQualityType::Mid;
}

bool GameManager::CheckHighPerformance() {
    const Machine& machine = Machine::This();
    return machine.graphicsMemory >= ConstsHelper::GraphicsMemorySize_Min &&
           machine.memory >= ConstsHelper::SystemMemorySize_Min;
}

const std::string& GameManager::NickName() {
    // The host is asked on the first call at most. A name given by SetNickName before that is
    // kept, and the host is not asked at all.
    if (!nickName_)
        nickName_ = GameUtil::ToNickName(USDKUtils::UUser::NickName());
    return *nickName_;
}

std::string GameManager::UID() { return USDKUtils::UUser::UID(); }

int GameManager::GetSubSeconds(Date start, Date end) {
    // The order of the two dates does not matter, and a started second is dropped: 1.9 seconds
    // give 1.
    return static_cast<int>(std::abs(end.ticks - start.ticks) / Date::PerSecond);
}
