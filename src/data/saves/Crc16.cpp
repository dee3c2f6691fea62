/*
 * Works the checksum out bit by bit, lowest bit first, without a table.
 */
#include "data/saves/Crc16.h"

std::uint16_t Crc16::CalculateCrc16(std::string_view bytes) {
    std::uint32_t sum = 0xFFFF;
    for (const char byte : bytes) {
        sum ^= static_cast<std::uint8_t>(byte);
        for (int bit = 0; bit < 8; ++bit)
            sum = sum & 1 ? sum >> 1 ^ 0xA001 : sum >> 1;
    }
    // A sum of 0x4B37 becomes 0x4B374B, of which the cast keeps 0x374B.
    return static_cast<std::uint16_t>(sum << 8 | sum >> 8);
}
