/*
 * Draws the cards of the gift week for whichever window passes its group in. Show compares each
 * day with the next day to sign: earlier days are taken and stamped, that day may stand out, later
 * ones lie ahead. ShowGift fills the words and picture of a card from its table row. Nothing is
 * kept between calls, so a window calls Show again after a change.
 */
#include "screens/liveops/gifts/SignInWeek.h"

#include "app/Reward.h"
#include "app/ui/Texts.h"
#include "core/GameUtil.h"
#include "data/rows/Progress.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/gifts/SevenDayManager.h"

namespace {

struct SignInDay : ui::View {
    Ref<ui::Text> text_day, text_desc, text_candynumber;
    Ref<ui::Loader> icon;
    Ref<ui::Object> extra;
    Ref<ui::Controller> button;
    const FieldList& Fields() const;
};

FIELDS(SignInDay, text_day, text_desc, text_candynumber, icon, extra, button)

std::string DescriptionOf(const GetRewardItem& gift) {
    switch (gift.getRewardType) {
    case GetRewardType::Item: return ItemManager::GetItemTypeString(gift.getCount, gift.id, false);
    case GetRewardType::Weapon: return Texts::Say("signin_weapon", {WeaponManager::GetWeaponName(gift.id)});
    case GetRewardType::Equipment: return GearLooks::GetEQName(gift.id);
    default: return "";
    }
}

/// The gift that was taken, or what will come.
void ShowGift(const SignInDay& card, const SevenDayEntity& row, bool isTaken, bool withExtra) {
    // The first piece of the code is the gift itself, the second an extra that is shown only on
    // request.
    const std::vector<std::string> pieces = GameUtil::ToListString(row.code);
    const auto extra = withExtra && pieces.size() > 1 ? ItemManager::AnalysisCode(pieces[1]) : std::nullopt;
    card.text_day->SetText(Texts::Say("signin_day", {row.id}));
    const GetRewardItem gift = ItemManager::AnalysisCode(pieces.front()).value_or(GetRewardItem());
    // A gift still to come may be replaced by Exchange, and then the replacement gives both text
    // and icon. A taken day keeps the gift of its row.
    const auto instead = isTaken ? std::nullopt : Exchange::InPlaceOf(gift);
    card.text_desc->SetText(DescriptionOf(instead.value_or(gift)));
    card.icon->SetIcon(instead ? ItemManager::GetItemURL(instead->id) : row.url);
    card.extra->SetVisible(extra.has_value());
    card.text_candynumber->SetText(extra ? '+' + std::to_string(extra->getCount) : "");
}

} // namespace

void SignInWeek::Show(ui::Group& week, bool isGiftDue, bool withExtra) {
    const int next = SevenDayManager::Instance()->ReturnSignDay();
    for (int day = 1; day <= SevenDayManager::Days; ++day) {
        const auto card = ui::ViewOf<SignInDay>(week.Get<ui::Group>("btn_" + std::to_string(day)));
        if (const SevenDayEntity* row = ConfigManager::Instance()->GetSevenDayEntityById(std::to_string(day)))
            ShowGift(card, *row, day < next, withExtra);
        // With next at 4 and a gift due, 1 to 3 are taken, 4 is today and the rest ahead. With
        // none due, 4 is ahead as well.
        card.button->Turn(day < next ? "taken" : day == next && isGiftDue ? "today" : "ahead");
        Stamp(week, day, day < next);
    }
}

void SignInWeek::Stamp(ui::Group& week, int day, bool isStamped) {
    week.Get<ui::Object>("img_" + std::to_string(day) + "day").SetVisible(isStamped);
}
