// How strong the others are, and how good the player was.
#include "core/DebugUtil.h"
#include "data/rows/Modes.h"
#include "data/tables/ConfigManager.h"
#include "host/USDKUtils.h"
#include "rules/agent/AgentMgr.h"
#include "rules/leaderboards/RankMgr.h"

float AgentMgr::Grown(float basic, float ratio) const {
    // The cast keeps the fraction: level 10 with a ratio of 20 gives 1.5, and a basic value of 100
    // grows to 337. Without a level the step is 1 and the basic value stays, cut to a whole
    // number.
    const float step = static_cast<float>(GetMode_Loop()) / ratio + 1;
    return std::trunc(step * step * step * basic);
}

float AgentMgr::GetNpcHp(NpcType type) const {
    constexpr float Ratio = 20; ///< levels in which the root of the health grows by as much as it was
    const AgentNpcEntity* row = ConfigManager::Instance()->GetAgentNpcEntity(type);
    return row ? Grown(row->basicHp, Ratio) : 0;
}

float AgentMgr::GetNpcATK(NpcType type) const {
    constexpr float Ratio = 15, EndlessRatio = 3; ///< an endless run has to end
    const AgentNpcEntity* row = ConfigManager::Instance()->GetAgentNpcEntity(type);
    // At level 3 a basic damage of 10 becomes 80 in an endless run, but 17 in the first region.
    return row ? Grown(row->basicDamage, IsEndless() ? EndlessRatio : Ratio) : 0;
}

int AgentMgr::GetStatistics(AgentStatisticsType what) const {
    // Damage has fractions, so the sum is cut only once, at the end.
    double sum = 0;
    if (CurAgentMission)
        for (const AgentTurn& turn : CurAgentMission->turnList)
            for (const AgentLevel& level : turn.levelList)
                sum += level.Counted(what);
    return static_cast<int>(sum);
}

int AgentMgr::GetScore(bool won) const {
    int tenths = 0;
    if (CurAgentMission)
        for (const AgentTurn& turn : CurAgentMission->turnList)
            for (const AgentLevel& level : turn.levelList)
                tenths += level.Score();
    // AgentLevel::Score counts in tenths. A total of 3000 gives 300 for a win and 180, six tenths
    // of that, for a defeat.
    return won ? tenths / 10 : tenths * 6 / 100;
}

void AgentMgr::KeepBestScore(int score) {
    // Once IsSettled holds for the board, even a lower score replaces the kept one.
    if (score <= MaxScoreLoop() && !RankMgr::IsSettled(RankMode::AGENT_Normal))
        return;
    // Kept before the upload, which returns without sending when there is no network.
    SetMaxScoreLoop(score);
    UploadScore(score, Mode::LOOP);
}

void AgentMgr::UploadScore(int score, Mode mode, std::function<void()> done) {
    // `done` isn't called in this case, nor when the answer below is negative, so nobody may wait
    // for it alone.
    if (!USDKUtils::UCommon::IsHaveInternet())
        return;
    const std::string profile = RankMgr::GetUserInfo();
    // Holds copies of score, mode and profile, because the answer may come after this function has
    // returned.
    const auto answered = [=, done = std::move(done)](float stored, float, const std::string&, RankMode) {
        if (stored < 0)
            return;
        if (done)
            done();
        DebugUtil::LogTrace(std::string("AgentUploadScoreComplete______模式:") +
                            (mode == Mode::LOOP ? "LOOP" : "NORMAL") + " 分数:" + std::to_string(score) +
                            " 信息:" + profile);
    };
    RankMgr::SetRanks(RankMgr::GetRankMode(mode), static_cast<float>(score), 0, profile, "", answered);
}
