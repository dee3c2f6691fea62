#pragma once

#include "engine/base/Event.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>

/// Account, mail and parameters of the host. What has a callback is answered later; without a host or the
/// internet at once, with false or an empty text.
namespace USDKUtils {

namespace UCommon {
bool IsHaveInternet(); ///< a setting: `HostService::haveInternet`
}

namespace UUser {
std::string NickName(); ///< with the country behind a star: "Falcon*7"
std::string UID();
void UpdateNickName(const std::string& nickname, const std::string& phone,
                    std::function<void(bool ok, const std::string& reply)> callback);
} // namespace UUser

namespace UMail {
/// `{"status": 1, "data": [{"id", "title", "content", "type", "value": {"data": [..], "createTime"}}]}`
void getMailList(std::function<void(const std::string&)> answer);
/// "status" is 1 when something was deleted. Nothing happens for no ids.
void delMailList(std::span<const std::string> ids, std::function<void(const std::string&)> answer);
} // namespace UMail

namespace UServerData {
/// Of the last parameter list that came.
std::string GetServerParamS(std::string_view key, std::string_view fallback);
} // namespace UServerData

namespace UListeners {
/// A parameter list has come, and its values can be asked for.
inline Event<> OnGotPackageListData;
} // namespace UListeners

} // namespace USDKUtils

namespace UZarvell {
/// The text of the next parameter list goes to `reply`, which replaces an earlier one. Asks for no list.
void getPackageListData(std::function<void(const std::string&)> reply);
} // namespace UZarvell
