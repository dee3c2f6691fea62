#pragma once

#include "engine/base/Event.h"

#include <functional>
#include <string>
#include <string_view>

/// What the host answers at once.
namespace USDKUtils {

namespace UCommon {
bool IsHaveInternet(); ///< as the system sees it; asks nobody else
}

namespace UUser {
std::string NickName(); ///< with the country behind a star: "Falcon*7"
std::string UID();
} // namespace UUser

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
