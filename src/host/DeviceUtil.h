#pragma once

#include <string>

namespace DeviceUtil {

/// 32 hexadecimal digits that stand for this device. Drawn once and kept nowhere but in the preferences,
/// whose keys are made from it: it moves with them, and is as safe as they are.
std::string DeviceIdentifier();

} // namespace DeviceUtil
