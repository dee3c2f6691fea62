/*
 * Answers the requests of the game inside the process, keeps the latest parameter list and writes
 * events to the log. `Start` finds or adds the component and schedules the first list; the frame
 * hooks then watch the date and move films on. A request takes its text from a script or from the
 * server and is answered by a timer. Lists enter through `DeliverPackageList`, which stores the
 * list before it tells anyone, so listeners can already read the new values.
 */
#include "host/HostService.h"

#include "engine/base/DateText.h"
#include "engine/base/Log.h"
#include "engine/world/World.h"
#include "host/HostJson.h"
#include "host/USDKUtils.h"
#include "host/answers/Receivers.h"

namespace {

Ref<HostService> startedHost;
nlohmann::json packageList; ///< the last one
std::function<void(const std::string&)> packageListReply;

void WriteLine(std::string_view kind, std::string_view event, const HostService::GameLog& texts) {
    // The ordered kind keeps the texts in the order the caller gave them.
    nlohmann::ordered_json line = nlohmann::ordered_json::object();
    for (const auto& [name, text] : texts)
        line[name] = text;
    // Bytes that are not valid UTF-8 are replaced; by default `dump` throws on them.
    Log::Information(std::string(kind) + ' ' + std::string(event) + ' ' +
                     line.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace));
}

} // namespace

FIELDS(HostService, haveInternet, parameters, server)

HostService& HostService::Start() {
    if (!startedHost) {
        const std::vector<HostService*> placed = World::Current().FindAll<HostService>();
        SceneObject& link = SDKLinkUI::Get();
        startedHost = placed.empty() ? &link.Add<HostService>() : placed.front();
        // The list lives outside the component, so one left from an earlier host is dropped here.
        packageList = nullptr;
        startedHost->AfterFrames(2, &HostService::SendPackageList);
    }
    return *startedHost;
}

HostService* HostService::Current() { return startedHost.Get(); }

void HostService::OnFrame() {
    // The day is empty until the first list has gone out, so nothing is sent ahead of it. During a
    // film the old day stays noted, and the change is noticed on the first frame after.
    if (!listDay_ || films.IsRunning())
        return;
    const bool wasWrong = date_.Follow(GetWorld().clock);
    if (wasWrong || listDay_ != GetWorld().clock.date.Midnight())
        SendPackageList();
}

void HostService::OnAfterFrame() { films.Step(GetWorld().clock); }

void HostService::Ask(std::string_view action, const desk::Fields& fields, desk::Reply reply) {
    if (!reply)
        reply = [](const std::string&) {};
    if (!haveInternet)
        return reply("");
    const auto found = scripts.find(action);
    // A copy, so that the server's text filled in below does not stick to the script. A script
    // that sets only `seconds` thus delays the server's answer.
    Script script = found == scripts.end() ? Script() : found->second;
    if (!script.text)
        script.text = server.Answer(action, fields, USDKUtils::UUser::UID(), GetWorld().clock.date);
    // With `Never` no timer is set and the reply is dropped. Otherwise the text is already fixed
    // now, not when the time is up.
    if (script.seconds != Script::Never)
        AfterRealSeconds(script.seconds, [reply = std::move(reply), text = *script.text] { reply(text); });
}

void HostService::SendPackageList() {
    const Date now = GetWorld().clock.date;
    // Without this note `OnFrame` would send a list again on each frame of a new day.
    listDay_ = now.Midnight();
    DeliverPackageList(
        nlohmann::json{{"status", 1}, {"param", parameters}, {"datetimes", WriteDate(now)}}.dump());
}

void HostService::DeliverPackageList(std::string_view reply) {
    packageList = UCommonModule::Json::Deserialize(reply);
    if (packageListReply)
        packageListReply(std::string(reply));
    USDKUtils::UListeners::OnGotPackageListData.Raise();
}

void HostService::SendGameLog(std::string_view event, const GameLog& texts) {
    WriteLine("game log", event, texts);
}

void HostService::SendEvent(std::string_view event, const GameLog& texts) {
    WriteLine("event", event, texts);
}

void UZarvell::getPackageListData(std::function<void(const std::string&)> reply) {
    packageListReply = std::move(reply);
}

std::string USDKUtils::UServerData::GetServerParamS(std::string_view key, std::string_view fallback) {
    const nlohmann::json* parameters = JsonExtension::Find(packageList, "param");
    // Remote values under "param" win over the outer fields. With `{"status": 1, "param":
    // {"logDebug": 1}}`, "logDebug" is found inside and "status" outside. Before the first list
    // both lookups fail and the fallback is returned.
    const bool isParameter = parameters && JsonExtension::Find(*parameters, key);
    return JsonExtension::optString(isParameter ? *parameters : packageList, key, fallback);
}
