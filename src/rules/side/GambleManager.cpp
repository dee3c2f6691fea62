/*
 * Keeps the stored state of one run of the gamble, from joining through continues to leaving with
 * the prizes or without them. StartGameData opens a run, the drawing methods carry it from round
 * to round, and ClearData closes it after a payout or a loss. The state lives in data_, and a
 * method that changes it ends in Store. The last round is paid before its window has told of it:
 * from then until CollectReward, granted_ holds the answer, and Save writes the run as already
 * ended.
 */
#include "rules/side/GambleManager.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/HouseNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"

FIELDS(GambleReset, resetTime, resetCost, FailProb)
FIELDS(GamebleGun, id, prob)
FIELDS(GambleManager, gambleResetList, gambleWeaponList, CashProb, Tokenporb, DiamondProb, SpecialGunProb,
       SuperRewardMultiple, CostGemJoinPrice, initNum, InitPosOffest, waitTime, alphaTime, flyTime,
       musicPlayTime)

namespace {

constexpr int LastRound = ConstsHelper::GambleMaxChapter;

// Other kinds of reward are refused because the weapon and item lists would leave them out, while
// JoinedRewards would still join them into the payout.
bool IsReadable(const std::string& code) {
    const auto prize = ItemManager::AnalysisCode(code);
    const bool isReadable =
        prize && prize->getCount > 0 &&
        (prize->getRewardType == GetRewardType::Item || prize->getRewardType == GetRewardType::Weapon);
    if (!isReadable)
        Log::Error("a stored prize of the gamble cannot be read: " + code);
    return isReadable;
}

// The marks that outlast a run stay as they are: those of the day's join, and FirstWin, which
// limits the refund to one run.
void EndRun(GambleSaveData& run) {
    run.InGame = run.NeedReplay = false;
    run.curGambleLevel = run.WinningTime = run.RestartTime = run.RestartCostDiamond = 0;
    run.rewardCodeList.clear();
    run.curType = GambleType::None;
}

void ReturnToMap() {
    FairyUIManager::Instance()->HidePanelNew(PanelName::GambleLoseWindow, {}, true);
    LoadingSceneManager::LoadUI(PanelName::NewChoosePanel);
}

void Send(StreamEventType event, const std::string& parameter = "") {
    QVSDKManager::Instance()->SendStreamEvent(event, parameter);
}

} // namespace

void GambleManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &GambleManager::GotServerTimeCallback);
}

void GambleManager::Load(const GambleSaveData* stored) {
    // Without a record the type begins as FREE, which gives the first run its longer safe start,
    // and the record is written at once.
    if (!stored) {
        data_.curType = GambleType::FREE;
        return Store();
    }
    data_ = *stored;
    std::erase_if(data_.rewardCodeList, [](const std::string& code) { return !IsReadable(code); });
    // A run under way stands at least in round 1, so a stored 0 becomes 1; outside a run 0 is
    // kept.
    data_.curGambleLevel = std::clamp(data_.curGambleLevel, data_.InGame ? 1 : 0, LastRound);
    // The bounds leave room for what is computed from these counts: the refund doubles
    // RestartCostDiamond, which makes 2'000'000 at most from a loaded record.
    for (int* count : {&data_.RestartTime, &data_.RestartCostDiamond, &data_.WinningTime})
        *count = std::clamp(*count, 0, 1'000'000);
}

GambleSaveData GambleManager::Save() const {
    GambleSaveData run = data_;
    // The prizes have already gone to ItemManager, so a record that still held them would pay them
    // again after a restart.
    if (granted_)
        EndRun(run);
    return run;
}

void GambleManager::Store() { SaveManager::Instance()->Save(*this); }

// --- Joining

void GambleManager::SaveFirstJoin() {
    data_.firstJoin = data_.watchAdTime = true;
    Store();
}

void GambleManager::FreeAdsJoinGame() {
    data_.watchAdTime = true;
    Store();
}

void GambleManager::CostGemJoinGame() {
    ++data_.costGemTime;
    data_.watchAdTime = true;
    Store();
}

int GambleManager::NextJoinPrice() const {
    // A price is due once the free run and the day's film are both used up; GotServerTimeCallback
    // gives the film back.
    return data_.firstJoin && data_.watchAdTime ? CostGemJoinPrice : 0;
}

void GambleManager::SaveJoinType(GambleType type) {
    data_.curType = type;
    Store();
}

/// The day is told by the start of the last run, not by the last join.
void GambleManager::GotServerTimeCallback() {
    const bool hasJoined = data_.watchAdTime || data_.costGemTime > 0;
    if (!hasJoined || data_.lastJoinTime.IsToday())
        return;
    data_.watchAdTime = false;
    data_.costGemTime = 0;
    Store();
}

void GambleManager::StartGameData() {
    // A run that was loaded from the disk goes on with its round, prizes and continues.
    if (data_.InGame)
        return;
    data_.curGambleLevel = 1;
    data_.WinningTime = data_.RestartTime = data_.RestartCostDiamond = 0;
    data_.rewardCodeList.clear();
    data_.InGame = true;
    data_.lastJoinTime = Daily::Today();
    // False tells the start of a run; WinRewardCodeStoreData raises the same event with true after
    // a won round.
    EngineNotifications::RaiseGambleAction(false);
    Store();
}

// --- After a bomb

const GambleReset& GambleManager::CurReset() const {
    const auto tries = static_cast<std::size_t>(data_.RestartTime);
    // With three entries, 0, 1 and 2 continues take places 0, 1 and 2, and 5 continues take place
    // 2 again. The list must not be empty, or at() throws.
    return gambleResetList.at(std::min(tries, gambleResetList.size() - 1));
}

int GambleManager::ReturnResetDiamond() const { return CurReset().resetCost; }

void GambleManager::StoreResetDiamond(int diamonds) {
    // This moves CurReset on, so a price asked for afterwards is that of the next continue.
    ++data_.RestartTime;
    data_.RestartCostDiamond += diamonds;
    Store();
}

void GambleManager::StoreWatchAdReset() {
    ++data_.RestartTime;
    // The film is shared with joining: one watched for a continue is gone for the next join of
    // that day.
    data_.watchAdTime = true;
    Store();
}

void GambleManager::SetNeedReplay(bool need) {
    data_.NeedReplay = need;
    Store();
}

// --- Leaving

void GambleManager::SettleLastRound() {
    const Preferences::OneFlush together;
    // StoreRefund and JoinedRewards may clear curRewardStr_, but the prize of the last round has
    // still to fly after this.
    std::string announced = curRewardStr_;
    StoreRefund();
    granted_ = ItemManager::Instance()->AddAllReward(JoinedRewards());
    curRewardStr_ = std::move(announced);
}

RewardList GambleManager::CollectReward() {
    const Preferences::OneFlush together;
    // The last round has usually settled already, and settling again would grant the prizes twice.
    if (!granted_)
        SettleLastRound();
    // Taken out before ClearData, which resets granted_.
    RewardList rewards = *std::move(granted_);
    ClearData();
    return rewards;
}

void GambleManager::ExitGame(const RewardList& rewards) {
    Send(StreamEventType::Gamble_Reward);
    ItemManager::ShowRewardWindow(rewards, &ReturnToMap);
}

bool GambleManager::CollectRewardAndExit(bool win) {
    if (data_.NeedReplay)
        return false;
    const Preferences::OneFlush together;
    // The refund joins the prizes as one more item, so it has to come before they are joined.
    if (win)
        StoreRefund();
    const std::string code = JoinedRewards();
    if (code.empty()) { // nobody has shot yet: the run, and what it cost, wait for him
        ReturnToMap();
        return true;
    }
    // The run is closed before the reward window opens; the prizes live on in code, which is a
    // copy.
    ClearData();
    ItemManager::Instance()->AddAllReward(code, true, [] {
        Send(StreamEventType::Gamble_Reward);
        ReturnToMap();
    });
    return true;
}

void GambleManager::FailExitGame(bool leaveScene) {
    ClearData();
    if (leaveScene)
        LoadingSceneManager::LoadUI(PanelName::NewChoosePanel);
    for (const PanelName window : {PanelName::GambleQuitConfirmWindow, PanelName::GambleLoseWindow})
        FairyUIManager::Instance()->HidePanelNew(window);
}

void GambleManager::ClearData() {
    // The reports read the counts that EndRun sets to 0, so they go first.
    Send(StreamEventType::Gamble_EndLevel, std::to_string(data_.curGambleLevel));
    Send(StreamEventType::Gamble_GemCost, std::to_string(data_.RestartCostDiamond));
    Send(StreamEventType::Gamble_ReplayTime, std::to_string(data_.RestartTime));
    EndRun(data_);
    // If it stayed set, Save would write the next run as ended too.
    granted_.reset();
    Store();
}

// --- Questions

GambleChapter GambleManager::GetLevelChapter(int round) {
    // Asked first, as these rounds are multiples of 5 as well: 50 is Super, 55 Special and 56
    // Normal.
    if (round == 25 || round == 50 || round == 75 || round == 100)
        return GambleChapter::Super;
    return round % 5 == 0 ? GambleChapter::Special : GambleChapter::Normal;
}

int GambleManager::GetNowSuperLevel() const {
    // The next one lies strictly ahead: round 24 gives 25, and round 25 gives 50.
    return data_.curGambleLevel < LastRound ? (data_.curGambleLevel / 25 + 1) * 25 : 0;
}

std::string GambleManager::GetGambleUrl(int round) {
    switch (GetLevelChapter(round)) {
    case GambleChapter::Super: return "ui://itrw55czt7a71si4ptp";
    case GambleChapter::Special: return "ui://itrw55czt7a71si4pv5";
    default: return "ui://itrw55czt7a71si4pto";
    }
}

// --- For developers

void GambleManager::SetTest() {
    data_.curGambleLevel = 98;
    // With no streak, the chance of a bomb starts from its lowest value.
    data_.WinningTime = 0;
    Store();
}

void GambleManager::SaveFirstTest() {
    data_.firstJoin = true;
    Store();
}
