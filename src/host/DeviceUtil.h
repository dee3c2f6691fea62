#pragma once

#include <string>

namespace DeviceUtil {

/// 32 hexadecimal digits that stand for this device. Kept in the preferences: what is stored under keys made
/// from it must be found again when the folders have moved.
std::string DeviceIdentifier();

} // namespace DeviceUtil
