/*
 * Writes a 44 byte header and then the samples unchanged.
 */
#include "sounds/Wav.h"

#include <fstream>

void WriteWav(const std::filesystem::path& file, std::span<const std::int16_t> samples, int channels) {
    std::ofstream out(file, std::ios::binary);
    // If opening has already failed, this line throws at once; later failures throw at the write
    // concerned.
    out.exceptions(std::ios::failbit | std::ios::badbit);
    const auto put = [&out](std::uint32_t value, int bytes) {
        // Writes the first bytes in memory, which on a little-endian machine are the low ones the
        // format wants: put(1, 2) gives 01 00.
        out.write(reinterpret_cast<const char*>(&value), bytes);
    };
    const auto sides = static_cast<std::uint32_t>(channels),
               bytes = static_cast<std::uint32_t>(samples.size_bytes());
    out << "RIFF", put(36 + bytes, 4), out << "WAVEfmt ", put(16, 4), put(1, 2), put(sides, 2),
        put(sound::Rate, 4);
    put(sound::Rate * sides * 2, 4), put(sides * 2, 2), put(16, 2), out << "data", put(bytes, 4);
    out.write(reinterpret_cast<const char*>(samples.data()), bytes);
}
