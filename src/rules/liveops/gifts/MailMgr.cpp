/*
 * Fetches the host's letters, remembers which were confirmed, and pays out their rewards. A reply
 * passes through Mail_Callback, and the caller hears of it only if a list could be read. The saved
 * confirmations, not the host's list, decide whether Claim pays, so an id is confirmed before its
 * rewards go out.
 */
#include "rules/liveops/gifts/MailMgr.h"

#include "app/loading/LoadingSceneManager.h"
#include "core/DebugUtil.h"
#include "core/HouseNews.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Preferences.h"
#include "host/HostJson.h"
#include "host/USDKUtils.h"
#include "rules/services/QVSDKManager.h"

FIELDS(MailMgr, mailAlertInterval, mailId)

namespace {

int StatusOf(const std::string& reply) {
    return JsonExtension::optInt(UCommonModule::Json::Deserialize(reply), "status", 0);
}

} // namespace

void MailMgr::OnFrame() {
    if (LoadingSceneManager::Instance()->loadType != LoadType::Ui)
        return;
    // The frame that reaches the interval only adds to the timer; the next one raises the alert
    // and starts again from 0. Outside the menus the count stands still.
    if (alertTimer_ < mailAlertInterval) {
        alertTimer_ += GetWorld().clock.delta;
        return;
    }
    alertTimer_ = 0;
    EngineNotifications::RaiseMailsAlert();
}

void MailMgr::GetMail(std::function<void(const Mails&)> answer) {
    USDKUtils::UMail::getMailList(WhileAlive([this, answer = std::move(answer)](const std::string& reply) {
        if (const std::optional<Mails> mails = Mail_Callback(reply); mails && answer)
            answer(*mails);
    }));
}

std::optional<MailMgr::Mails> MailMgr::Mail_Callback(const std::string& reply) {
    std::optional<Mails> mails = Mail::ReadList(reply);
    // An empty reply keeps the previous list, while a reply that cannot be read as a list clears
    // it.
    if (!reply.empty())
        mailsEditor = mails.value_or(Mails());
    const std::string line = "Mail Msg: status " + std::to_string(StatusOf(reply)) + ", " +
                             std::to_string(mails ? mails->size() : 0) + " mails";
    // The new line replaces the old one at once, so equal results in a row are logged a single
    // time.
    if (std::exchange(logged_, line) != line)
        Log::Information(line);
    return mails;
}

void MailMgr::CheckMailsAlert(std::function<void(bool)> answer) {
    GetMail([answer = std::move(answer)](const Mails& mails) { answer(CheckMailsAlert(mails)); });
}

bool MailMgr::CheckMailsAlert(const Mails& mails) { return std::ranges::any_of(mails, &Mail::CheckAlert); }

bool MailMgr::CheckMailConfirm(std::string_view id) const {
    return std::ranges::count(data_.mailDataList, id, &MailData::id) > 0;
}

void MailMgr::SetMailConfirm(const std::string& id) {
    const Preferences::OneFlush together;
    if (!CheckMailConfirm(id)) {
        data_.mailDataList.push_back({id, true});
        SaveManager::Instance()->Save(*this);
    }
    // Sent even for a letter confirmed before, so one that the host still lists is put up for
    // deletion again.
    USDKUtils::UMail::delMailList({&id, 1}, [id](const std::string& reply) {
        DebugUtil::LogTrace("Del Mail List Complete_______" + reply + "_______" + id);
    });
}

void MailMgr::Claim(const Mail& mail) {
    if (CheckMailConfirm(mail.id))
        return;
    const Preferences::OneFlush together;
    SetMailConfirm(mail.id);
    QVSDKManager::Instance()->GiveReward(mail.rewardList);
    EngineNotifications::RaiseMailsAlert();
}
