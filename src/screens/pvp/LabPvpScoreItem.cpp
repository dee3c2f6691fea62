/*
 * Draws one rung of the ladder as a stretch of score from least_ to end_, with its reward and, if
 * the player's score lies in it, a marker. Init has to come first, because Mark and ShowClaimed
 * work from the bounds it stores. Count then plays a change of score by calling Mark at each step.
 */
#include "screens/pvp/LabPvpScoreItem.h"

#include "app/ui/Texts.h"
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/pvp/RankLadder.h"

FIELDS(LabPvpScoreItem, gloader_bg, gloader_icon, text_num, text_reward, gloader_get, icon, title, text_num1,
       text_score, lable_add, lable_get, com_my, score_bar, result)

void LabPvpScoreItem::Init(int rung, PvpMode mode, int score) {
    const PvpRankEntity& rank = RankLadder::RungAt(rung);
    const bool isLast = rung + 1 == RankLadder::Rungs();
    least_ = RankLadder::LeastOf(rung);
    // The last rung has no next one to end at. Equal bounds stand for that: its bar is hidden and
    // Mark puts the marker in the middle.
    end_ = isLast ? least_ : RankLadder::LeastOf(rung + 1);
    const std::vector<std::string> reward = GameUtil::ToListString(rank.updradeReward, '_');
    gloader_bg->SetIcon(rank.updradeRewardBg);
    gloader_icon->SetIcon(rank.updradeRewardIcon);
    // The second part of the code names the reward and the third is its count. A part that is
    // absent leaves its text empty.
    text_reward->SetText(reward.size() > 1 ? ItemManager::GetItemDesc(reward[1]) : "");
    text_num->SetText(reward.size() > 2 ? "×" + reward[2] : "");
    icon->SetIcon(rank.iconUrl);
    title->SetTextId("pvp_rankName" + std::to_string(rank.level));
    text_num1->SetText(least_);
    ShowClaimed(mode);

    // A count still running on this item would go on moving the marker over the new values.
    ui::Tween::StopAll(*this);
    const bool isHere = RankLadder::RungOf(score) == rung;
    lable_get->SetVisible(isHere);
    com_my->SetVisible(isHere);
    score_bar->SetVisible(!isLast);
    // Measured from the start of the rung: between 200 and 300, a score of 250 gives 50 and one of
    // 400 gives 100.
    score_bar->SetValue(static_cast<float>(std::clamp(score, least_, end_) - least_));
    if (isHere)
        Mark(static_cast<float>(score));
    lable_add->SetVisible(false);
}

/// The marker stands above the end of the bar.
void LabPvpScoreItem::Mark(float score, int change) {
    // At least 1, so that the division below also works for a rung without length.
    const float length = static_cast<float>(std::max(end_ - least_, 1));
    const float share =
        end_ == least_ ? 0.5f : std::clamp((score - static_cast<float>(least_)) / length, 0.f, 1.f);
    const float room = Size().x - com_my->Size().x;
    // Centred on the score but kept inside the item: with a width of 200 and a marker of 40, a
    // share of 0 gives 0 and not -20, and a share of 1 gives 160 and not 180.
    com_my->SetX(std::clamp(share * Size().x - com_my->Size().x / 2, 0.f, room));
    text_score->SetText(static_cast<int>(score));
    lable_add->SetText((change >= 1 ? "+" : "") + std::to_string(change));
    result->Turn(change < 0 ? "lost" : "won");
    if (end_ != least_)
        score_bar->SetValue(share * length);
}

ui::Tween& LabPvpScoreItem::Count(Way score, Way change, float seconds) {
    for (const Ref<ui::Object>& sign : {com_my, lable_get})
        sign->SetVisible(true);
    lable_add->SetVisible(true);
    // Score and change ride on one tween as its two values, so they stay in step. The change is
    // cut to a whole number.
    const auto step = [this](ui::Tween& tween) { Mark(tween.Value(), static_cast<int>(tween.Value2().y)); };
    return ui::Tween::Run(glm::vec2(score.from, change.from), glm::vec2(score.to, change.to), seconds)
        .For(*this)
        .With(ui::Ease::Linear)
        .OnStep({this, step});
}

void LabPvpScoreItem::ShowClaimed(PvpMode mode) {
    // The rung is found again from its lowest score, so its level need not be stored.
    const int level = RankLadder::RungAt(RankLadder::RungOf(least_)).level;
    gloader_get->SetVisible(PvpMgr::CheckLevelUpReward(mode, level));
}

std::string LabPvpScoreItem::GetTitleStr(std::string_view code) {
    const std::vector<std::string> parts = GameUtil::ToListString(code, '_');
    if (parts.size() < 2)
        return "";
    // For a weapon the second part is looked up in the table, and an unknown one gives no title.
    // For other codes only Coin and Diamond have one.
    if (parts[0] == "Weapon") {
        const WeaponEntity* weapon = ConfigManager::Instance()->GetWeaponEntity(parts[1]);
        return weapon ? weapon->name : "";
    }
    return parts[1] == "Coin"      ? Texts::Say("pvp_shop_title02")
           : parts[1] == "Diamond" ? Texts::Say("pvp_shop_title03")
                                   : "";
}
