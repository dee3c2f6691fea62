/*
 * Turns the host's reply into a list of mails and tells which of them still call for attention.
 * ReadList checks the status and passes each object to ReadMail, which knows two forms of "value":
 * an object, or a text that holds JSON. Whether a mail was confirmed is not kept in it but asked
 * of MailMgr by id.
 */
#include "rules/liveops/gifts/Mail.h"

#include "core/GameUtil.h"
#include "core/JsonReaders.h"
#include "engine/base/DateText.h"
#include "rules/liveops/gifts/MailMgr.h"

namespace {

std::vector<std::string> RewardsIn(const nlohmann::json& value) {
    const nlohmann::json* entries = JsonExtension::optArray(value, "data");
    // One entry that is not a string voids the whole list, since the conversion below would throw
    // on it.
    if (!entries || !std::ranges::all_of(*entries, &nlohmann::json::is_string))
        return {};
    return entries->get<std::vector<std::string>>();
}

/// The host writes the time beside the value or into it.
std::string CreateTime(const nlohmann::json& mail, const nlohmann::json& value) {
    const nlohmann::json* time = JsonExtension::Find(value, "createTime");
    if (!time)
        time = JsonExtension::Find(mail, "createTime");
    // A missing time counts as 0 seconds and is still written as a date; only an unreadable one
    // gives an empty text.
    const std::optional<std::int32_t> seconds = time ? JsonExtension::ToInt(*time) : 0;
    return seconds ? WriteDate(LocalDate(*seconds)) : "";
}

Mail ReadMail(const nlohmann::json& object) {
    const auto text = [&](std::string_view key) { return JsonExtension::optString(object, key, ""); };
    Mail mail{text("id"), text("title"), text("content"), GameUtil::ToInt(text("type")), "", {}};
    if (const nlohmann::json* value = GameUtil::GetDictionary(object, "value")) {
        mail.time = CreateTime(object, *value);
        mail.rewardList = RewardsIn(*value);
    } else {
        const nlohmann::json written = UCommonModule::Json::Deserialize(text("value"));
        // The start time beside the value wins over the one written inside it.
        mail.time = JsonExtension::optString(object, "start_time",
                                             JsonExtension::optString(written, "start_time", ""));
        mail.rewardList = RewardsIn(written);
    }
    return mail;
}

} // namespace

bool Mail::CheckAlert() const { return !MailMgr::Instance()->CheckMailConfirm(id); }

std::optional<std::vector<Mail>> Mail::ReadList(std::string_view reply) {
    const nlohmann::json answer = UCommonModule::Json::Deserialize(reply);
    // Nothing means that the request failed, while an empty list means that it succeeded without
    // mails.
    if (JsonExtension::optInt(answer, "status", 0) != 1)
        return std::nullopt;
    std::vector<Mail> mails;
    if (const nlohmann::json* objects = JsonExtension::optArray(answer, "data"))
        for (const nlohmann::json& object : *objects)
            if (object.is_object())
                mails.push_back(ReadMail(object));
    return mails;
}
