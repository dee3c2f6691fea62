/*
 * Fills one row of the mail list from a letter and claims its rewards. Init keeps a copy of the
 * letter and derives all texts, both controllers and the button from it. Claim hands that copy to
 * MailMgr and runs Init again, so the row shows the state after the claim. Reward entries become
 * words through ShowTitle, GetTypeTitle and GetItemId in turn.
 */
#include "screens/liveops/gifts/MailListItem.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/TimeMgr.h"
#include "data/rows/Economy.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "host/USDKUtils.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/gifts/MailMgr.h"

FIELDS(MailListItem, btn_confirm, text_title, text_reward, text_desc, text_time, ifreward, ifclaim)

void MailListItem::Init(const Mail& mail) {
    mail_ = mail;
    const bool isNew = mail.CheckAlert();
    ifclaim->Turn(isNew ? 0 : 1);
    ifreward->Turn(mail.rewardList.empty() ? 1 : 0);
    // A title that is a key of the language table is translated; any other is shown as it came.
    text_title->SetText(ConfigManager::Instance()->GetLanguageEntity(mail.title) ? Texts::Say(mail.title)
                                                                                 : mail.title);
    text_desc->SetText(mail.content);
    text_time->SetText(CheckTime(mail.time));
    text_reward->SetText(ShowTitle(mail.rewardList));
    // A letter without rewards has nothing to claim, so its button stays off even while it is new.
    btn_confirm->SetEnabled(isNew && !mail.rewardList.empty());
    btn_confirm->SetTextId(isNew ? "achieve_get" : "mail_confirmed");
    btn_confirm->clicked.Set({this, &MailListItem::Claim});
}

void MailListItem::Claim() {
    if (!USDKUtils::UCommon::IsHaveInternet())
        return FairyUIManager::Instance()->ShowTipWindow("netbreak_tip");
    AudioManager::Instance()->PlaySound(UISound::Click);
    MailMgr::Instance()->Claim(mail_);
    Init(mail_);
}

std::string MailListItem::CheckTime(const std::string& time) {
    const std::optional<Date> sent = ReadDate(time);
    if (!sent)
        return "";
    // A date ahead of the clock counts as 0 minutes. From one day on only whole days are told:
    // 1500 minutes give 1 day, while 135 minutes give 2 hours and 15 minutes.
    const std::int64_t minutes =
        std::max<std::int64_t>(TimeMgr::Instance()->NowTime().ticks - sent->ticks, 0) / Date::PerSecond / 60;
    if (const std::int64_t days = minutes / 60 / 24; days > 0)
        return Texts::Say("mail_time2", {std::to_string(days)});
    return Texts::Say("mail_time1", {std::to_string(minutes / 60), std::to_string(minutes % 60)});
}

std::string MailListItem::ShowTitle(std::span<const std::string> rewards) {
    std::string line;
    for (const std::string& entry : rewards) {
        // An entry needs three parts: the middle one names the reward, the last is its count.
        // Entries of another shape or without a name are left out.
        const std::vector<std::string> parts = GameUtil::ToListString(entry, '_');
        if (const std::string name = parts.size() == 3 ? GetTypeTitle(parts[1]) : ""; !name.empty())
            line += (line.empty() ? "" : ",  ") + name + parts[2];
    }
    return line;
}

/// The hundreds of the id tell its kind.
std::string MailListItem::GetTypeTitle(const std::string& rewardId) {
    const std::string id = GetItemId(rewardId);
    // The kind comes from the reward id, the name from the item id of its row: 205 / 100 is 2, a
    // weapon. An id without a row has kind 0 and so no name.
    const int kind = id.empty() ? 0 : GameUtil::ToInt(rewardId) / 100;
    const std::string name = kind == 1   ? ItemManager::GetItemDesc(id)
                             : kind == 2 ? WeaponManager::GetWeaponName(id)
                             : kind == 3 ? GearLooks::GetEQName(id)
                                         : "";
    return name.empty() ? "" : name + "×";
}

std::string MailListItem::GetItemId(const std::string& rewardId) {
    const CDKEntity* gift = ConfigManager::Instance()->GetCDKEntityById(rewardId);
    return gift ? gift->itemId : "";
}
