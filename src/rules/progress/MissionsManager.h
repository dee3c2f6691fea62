#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "core/settings/ConstsHelper.h"
#include "data/records/PlayerRecords.h"
#include "data/saves/ISaveAble.h"

#include <map>

struct MissionEntity;

/// The sheet of a chapter on the map.
struct MissionSprite {
    int currChapterid = 0;
    std::string url;      ///< of its picture
    std::string lang_key; ///< of the sentence that goes with it
    const FieldList& Fields() const;
};

/// How far the player has come: the missions won, and what they have opened. What an id says by itself, such
/// as chapter and level, answers MissionId.
class MissionsManager : public TSingleton<MissionsManager>, public ISaveAble<MissionDatas> {
public:
    static constexpr int Chapters = ConstsHelper::MaxChapterCount;
    static constexpr int LevelsOfChapter = ConstsHelper::MaxLevelCount; ///< those above are side missions
    using Id = std::string_view;

    bool CheckMissionPass(Id id) const;
    /// These two hold for every mission while TestNeed::testLevel is on.
    bool CheckMissionPass(int chapter, int level, MissionType type = MissionType::Main) const;
    /// The mission before this one; never for the first of a chapter.
    bool CheckMissionLastPass(int chapter, int level, MissionType type = MissionType::Main) const;
    /// After every story or special mission that was won, also again.
    void RegisterMainPass(Id id, bool pass = true);
    bool RegisterMissionExperience(Id id); ///< marks it as known; answers whether that is new

    /// Whether the map has shown that the mission is open.
    bool CheckMissionPrograssPass(int chapter, int level, MissionType type) const;
    void SetMissionPrograssShow(int chapter, int level, MissionType type);

    int GetPassMaxChapter() const; ///< the last one that is open
    void SetPassMaxChapter(int chapter);
    const MissionEntity* GetMaxUnlockedLevel() const;  ///< the last story level won; 1-1 before the first win
    void SaveMaxUnlockedLevel(int chapter, int level); ///< never goes back
    static void SetMaxUnlockedLevel(Id id);            ///< whatever it is
    int GetMaxLevel() const;                           ///< the one after it in its chapter; 1 after the last

    struct Played {
        int chapter, level;
    };
    Played GetLastPlayChapterAndLevel() const; ///< of the story, won last
    bool hasWonSinceStart = false;             ///< a level of the story, so that he goes on from there
    Played GetLastPlaySideChapterAndLevel() const;

    static int GetLevelPlayCount(Id id); ///< times lost
    static void SetLevelPlayCount(Id id);
    static int GetLevelPlayCountByStartMission(Id id); ///< times begun from the map
    static void SetLevelPlayCountByStartMission(Id id);

    int GetDynamicReward() const;     ///< coins of the last ordinary story level won
    int GetNowChapter1Reward() const; ///< coins of the first level in the last open chapter
    int GetMissionReward(const MissionEntity& mission) const; ///< less for a story level that was won before
    static bool GetNextMissionEntityHaveSpins(const MissionEntity& mission);
    /// Of the men wanted in a mission, "1003|1001"; "1001" where there is none.
    static std::array<std::string, 3> GetMissionPhotoUrl(std::string_view wantedMen);

    static std::vector<const MissionEntity*> GetSpecialListByChapter(int chapter);
    /// Each of the chapter comes once before any comes again. Null when it has none.
    const MissionEntity* GetSpecialRandom(int chapter);

    /// The one that the map offers in a chapter: the same until it is begun. Null as above.
    const MissionEntity* GetOddJob(int chapter);
    void OddJobBegun(int chapter);
    static int SpecialLevelCount(); ///< how many were begun

    // Weapon and gear against a level: the weapon with which the player will fight there, be it lent or his
    // own. The answers stand in the order tier, damage, range, zoom, clip and health; equal is enough. A
    // level without a row asks for nothing. Readiness has all of it together.
    using Flags = std::vector<bool>;
    Flags ContrastWeaponAndChapterData(int chapter, int level) const; ///< as it is
    Flags ContrastWeaponAndChapterData(const MissionEntity& mission) const;
    Flags ContrastWeaponMaxAndChapterData(int chapter, int level) const; ///< with all parts at their top
    Flags ContrastWeaponMaxAndChapterData(const MissionEntity& mission) const;
    /// Any weapon, without health and without its exemptions. One that does not exist meets nothing.
    Flags ContrastNewWeaponAndChapterData(int chapter, int level, Id weapon) const;
    bool CheckWeaponAccordLevel(Id weapon, Id mission) const; ///< in its four stats, whatever its tier
    bool CheckWeaponAccordNextLevel(Id weapon) const;         ///< the one after the furthest that was won
    static WeaponClassify NowLevelNeedClassify(int chapter, int level); ///< his own where any will do
    static WeaponClassify NowLevelNeedClassify(const MissionEntity& mission);
    static bool NeedChangeWeapon(int chapter, int level); ///< never for a camera, which is handed out
    static bool NeedCheckEquipment(int chapter, int level);
    static bool RecomIsEmpty(int chapter, int level);

    /// People and things of a level: `templates/Bundles/MissionPrefabs`, or its bundle. Null when there is
    /// none, or when its bundle is not loaded yet.
    static SceneObject* GetLevelPrefabByName(Id name);
    static SceneObject* GetMainOrSpecialLevelPrefab(Id mission);

    void MissionChosen();                      ///< counts the missions between two advertisements
    bool pushReady = false;                    ///< one is due
    std::string chooseChapterAndLevel = "1_0"; ///< chosen last on the map

    std::vector<MissionSprite> missionSpriteList; ///< authored
    const FieldList& Fields() const override;

    /// After a story or special mission for which a push is due: by chance the offer of a film, at most seven
    /// tries a day. Never above a tip or the question for a rating.
    void TryPushVipOrAD(MissionType type);
    static bool CheckGuideTip();           ///< one of those two shows
    static int LevelEndPushCount();        ///< tries on the day of the last one
    static std::string LevelEndPushDate(); ///< "2026-12-26"; empty before the first
    bool sugarPushReady = false;           ///< the offer of candy is due

    MissionDatas Save() const override { return data_; }
    void Load(const MissionDatas* stored) override;

private:
    const MissionData* Find(Id id) const;
    MissionData* Find(Id id);
    void RegisterFirstPass(MissionData& mission, bool pass);
    void OpenNextChapter(int chapter);

    MissionDatas data_;
    std::vector<const MissionEntity*> randomSpecialList_; ///< not yet offered
    std::map<int, const MissionEntity*> oddJobs_;         ///< by chapter
};
