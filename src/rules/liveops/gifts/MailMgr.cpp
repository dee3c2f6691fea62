#include "rules/liveops/gifts/MailMgr.h"

#include "app/loading/LoadingSceneManager.h"
#include "core/DebugUtil.h"
#include "core/EngineNotifications.h"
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
    if (!reply.empty())
        mailsEditor = mails.value_or(Mails());
    const std::string line = "Mail Msg: status " + std::to_string(StatusOf(reply)) + ", " +
                             std::to_string(mails ? mails->size() : 0) + " mails";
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

void MailMgr::SetMailConfirm(const std::string& id, std::function<void()> confirmed,
                             std::function<void()> refused) {
    const auto answered = [this, id, confirmed = std::move(confirmed),
                           refused = std::move(refused)](const std::string& reply) {
        DebugUtil::LogTrace("Del Mail List Complete_______" + reply + "_______" + id);
        if (CheckMailConfirm(id))
            return;
        if (StatusOf(reply) != 1)
            return refused ? refused() : void();
        const Preferences::OneFlush together;
        data_.mailDataList.push_back({id, true});
        SaveManager::Instance()->Save(*this);
        if (confirmed)
            confirmed();
    };
    USDKUtils::UMail::delMailList({&id, 1}, WhileAlive(answered));
}

void MailMgr::Claim(const Mail& mail, std::function<void(bool)> done) {
    const auto pay = [rewards = mail.rewardList, done] {
        QVSDKManager::Instance()->GiveReward(rewards);
        done(true);
        EngineNotifications::RaiseMailsAlert();
    };
    SetMailConfirm(mail.id, pay, [done] { done(false); });
}
