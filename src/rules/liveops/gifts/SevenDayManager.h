#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"

struct SevenDayEntity;

/// A gift on each of the first seven days on which the player comes, twice as much for a film. A missed day
/// costs nothing, and energy that would not fit waits for another. What was taken today stands in
/// GameManager, and is forgotten on another day.
class SevenDayManager : public TSingleton<SevenDayManager>, public ISaveAble<SevenDayData> {
public:
    static constexpr int Days = 7;

    int ReturnSignDay() const { return data_.signInDay; } ///< that of the next gift; 8 after the last
    bool NeedSignIn() const;           ///< no gift was laid out yet on this day of the game's clock
    bool RedPointShow() const;         ///< also after the last day
    void SetReset();                   ///< back to the first day, once ever
    static void GetSevenDayReward() {} ///< the screens' chance to hand a gift over unasked; none is

    /// Opens the window and lays out the day's gift, which lies there until it or the game ends.
    void BtnClickAction();
    static bool IsNormalSignIn();
    static bool IsDoubleSignIn();
    bool CanSignIn() const { return sevenDayEntity_ && !IsNormalSignIn(); }
    bool CanDouble() const { return sevenDayEntity_ && !IsDoubleSignIn(); }
    void OnClickSignInNew();
    /// Shows a film. Then the gift comes doubled, or once more when it was taken before, and `granted` runs.
    void OnClickDoubleSinginNew(std::function<void()> granted = {});
    /// The Christmas window has no buttons: its gift comes as it closes.
    void HideSevenDayPanel();

    void OnCreated() override;

    SevenDayData Save() const override { return data_; }
    void Load(const SevenDayData* stored) override;

private:
    bool IsGiftDue() const { return data_.signInDay == 1 || NeedSignIn(); }
    void GotServerTimeCallback();
    void LayOut();
    std::string CodeForFilm() const;
    void Take(const std::string& code);

    SevenDayData data_{1, {}, false};
    const SevenDayEntity* sevenDayEntity_ = nullptr;
};
