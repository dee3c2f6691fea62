#pragma once

#include "core/TSingleton.h"
#include "core/Types.h"
#include "data/records/ModeRecords.h"
#include "data/saves/ISaveAble.h"

/// What became of the agent in his run.
enum class AgentState { None = -1, Idle, Fail, Victory };

/// The agent mode: what outlives a run, and the run itself. Its values stand in content/templates/managers/.
class AgentMgr : public TSingleton<AgentMgr>, public ISaveAble<AgentSaveData> {
public:
    /// LOOP is the endless run.
    enum class Mode { NORMAL, LOOP };

    static constexpr int Regions = 4;
    struct NormalElement {
        int region = 0;
        std::string title;   ///< shown as it is in every language
        int recommendCE = 0; ///< the fight power that suits it
        std::string paths;   ///< one for each turn, by their places in the list of paths: "0-3"
        const FieldList& Fields() const;
    };
    std::vector<NormalElement> normals; ///< authored; the regions in ascending order

    const NormalElement* GetNormalElement(int region) const; ///< null when there is none
    int GetAgentRegionMin() const { return normals.at(0).region; }
    int GetAgentRegionMax() const { return normals.at(normals.size() - 1).region; }
    /// The one after those that were passed in a row.
    int GetMaxUnlockRegion() const;
    static bool CheckRegionPass(int region);
    static void RegisterRegionPass(int region);

    // Today's starts in a region: three are free, two more cost a film each. Whoever starts one asks first.
    int agentFreeCount = 0;
    int agentADCount = 0;
    int ShowPanelTime = 0;         ///< how often the event hub has made its offer
    void RegisterDailyPlayTimes(); ///< counts one; an endless run costs nothing of this
    void SaveCount();              ///< after a change of `ShowPanelTime`
    Mode curMode = Mode::NORMAL;   ///< of the current run
    int curRegion = 1;             ///< of the last run in a region

    // Of the player's whole life. Stored at once.
    static int PlayTimes(); ///< runs begun in regions
    static void SetPlayTimes(int times);
    static int WeaponTrialTimes(); ///< weapons taken on trial
    static void SetWeaponTrialTimes(int times);
    static int MaxScoreLoop(); ///< of this season's endless runs
    static void SetMaxScoreLoop(int score);
    static int MaxRoundLoop();
    static void SetMaxRoundLoop(int round);

    AgentSaveData Save() const override;
    void Load(const AgentSaveData* stored) override;
    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void GotServerTimeCallback();
    void BeginDay();

    Date firstLoginTimeForDay_; ///< to which the counts belong
};
