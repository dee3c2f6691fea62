#pragma once

#include <cstdint>
#include <string_view>

namespace Crc16 {

/// The checksum of Modbus with its two bytes swapped: 0x374B for "123456789".
std::uint16_t CalculateCrc16(std::string_view bytes);

} // namespace Crc16
