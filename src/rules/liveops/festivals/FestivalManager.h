#pragma once

#include "app/Reward.h"
#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"

#include <glm/vec3.hpp>

#include <functional>

/// The guests of the year. In the week of masks each day has a gift for a picture that was taken: a won photo
/// job marks the current day, and a later day of the game's clock opens the next one. What was not claimed
/// stays there. The winter fair ends on a fixed date. Its values stand in content/templates/managers/.
class FestivalManager : public TSingleton<FestivalManager>, public ISaveAble<FestivalDatas> {
public:
    struct FestivalGift {
        std::string rewardCode;
        const FieldList& Fields() const;
    };

    // Authored.
    std::vector<FestivalGift> HallweenGiftList; ///< one for each day
    std::vector<int> halloScareProlist;         ///< weights of the frights after a picture
    int photoFirstRewardLuxxPro = 0, photoFirstRewardNormalPro = 0; ///< weights of the two boxes
    std::string HalloweenEquipmentPath;                             ///< "6*106*206*306"
    glm::vec3 halloweenScale{1}, halloweenRotate{0};                ///< of who wears it
    glm::vec3 snowmanScale{1}, fatherChristmasScale{1};             ///< of the pair at the fair
    glm::vec3 SnowmanEulerAngles{0}, fatherChristmasAngles{0};
    float RotateValue = 0; ///< degrees by which the pair turns in a frame

    // --- The week of masks. Days count from 0.
    int Days() const { return static_cast<int>(HallweenGiftList.size()); }
    int CurrentDay() const { return data_.GetRewardTime; }
    bool IsTaskComplete(int day) const { return Has(data_.HalloTaskCompletelist, day); }
    bool IsRewardGot(int day) const { return Has(data_.halloRewardGetlist, day); }
    bool HasGiftLeft() const; ///< due or not
    bool HasNews() const;     ///< a gift is due, or one is left and nobody has looked in today
    bool GetNowDayTaskComplete() const { return IsTaskComplete(CurrentDay()); }

    void SetTaskComplete(); ///< a photo job was won
    void CheckRefresh();    ///< goes on by one day at most
    /// Grants the gift of that day in the window of rewards and marks it. Whoever asks has seen to it that it
    /// is due.
    void GetHallReward(int day, const std::function<void()>& action = {});
    void SaveTodayJoinHall(); ///< the player has looked in
    void CheckJoinHallTime();
    void TestAddDay(); ///< for developers: the next day, whatever the date

    // --- Photo jobs
    GetRewardItem GetPhotoFirstReward(bool isFirst) const; ///< a box; the very first one is the good one
    int GetHalloPlayAni() const;                           ///< which fright comes

    // --- The winter fair
    double GetChristmasEndTime() const; ///< seconds until its end; below 0 after it

    FestivalDatas Save() const override;
    void Load(const FestivalDatas* stored) override;
    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    static bool Has(const std::vector<Flag>& days, int day) {
        return day >= 0 && day < std::ssize(days) && days[static_cast<std::size_t>(day)];
    }
    static void Mark(std::vector<Flag>& days, int day) {
        if (day >= 0 && day < std::ssize(days))
            days[static_cast<std::size_t>(day)] = true;
    }
    void GotServerTimeCallback();
    void Store();

    FestivalDatas data_;
};
