/*
 * Converts between a packed table file and its plain run of cells, and walks through those cells.
 * Pack scrambles first and compresses afterwards, so Unpack has to inflate first and unscramble
 * afterwards, with the same key. Cells copies nothing: the views it hands out point into the
 * unpacked text, which has to outlive them.
 */
#include "data/tables/TableFile.h"

#include <zlib.h>

#include <cstring>
#include <stdexcept>

namespace table_file {

// sizeof also counts the closing zero of the text.
static_assert(sizeof TABLE_KEY == 23, "the key has 22 characters");

std::string_view Key() { return TABLE_KEY; }

void Scramble(std::string& bytes, std::string_view key) {
    // The key, repeated until whole words fit: eight bytes at once are six times as fast as one.
    std::string pattern;
    // The key must not be empty, or this never ends. One of 22 characters is repeated four times,
    // since 88 is its first multiple that eight divides.
    while (pattern.empty() || pattern.size() % sizeof(std::uint64_t) != 0)
        pattern += key;
    std::size_t at = 0;
    for (; at + pattern.size() <= bytes.size(); at += pattern.size())
        for (std::size_t i = 0; i < pattern.size(); i += sizeof(std::uint64_t)) {
            std::uint64_t word = 0;
            std::uint64_t mask = 0;
            // Copied rather than cast, because the text need not be aligned for 64-bit words.
            std::memcpy(&word, &bytes[at + i], sizeof word);
            std::memcpy(&mask, &pattern[i], sizeof mask);
            word ^= mask;
            std::memcpy(&bytes[at + i], &word, sizeof word);
        }
    // Fewer bytes than one pattern are left, and they start at its beginning again: of 100 bytes,
    // 88 went by words and the last 12 take pattern[0] to pattern[11].
    for (std::size_t i = 0; at < bytes.size(); ++at, ++i)
        bytes[at] = static_cast<char>(bytes[at] ^ pattern[i]);
}

std::string Unpack(std::string_view file, std::string_view key) {
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK)
        throw std::runtime_error("no memory to unpack the table");
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(file.data()));
    stream.avail_in = static_cast<uInt>(file.size());
    std::string plain;
    int result = Z_OK;
    while (result == Z_OK) {
        // A file of 100 bytes starts with room for 664 and doubles from there. Growing may move
        // the text, so next_out is worked out anew from total_out each time.
        plain.resize(std::max(plain.size() * 2, file.size() * 6 + 64));
        stream.next_out = reinterpret_cast<Bytef*>(&plain[stream.total_out]);
        stream.avail_out = static_cast<uInt>(plain.size() - stream.total_out);
        // Z_OK means that more room or input is wanted. A file that was cut short ends the loop
        // with Z_BUF_ERROR, as no progress is possible.
        result = inflate(&stream, Z_NO_FLUSH);
    }
    plain.resize(stream.total_out);
    // Comes before the check, so that the stream is freed on failure too.
    inflateEnd(&stream);
    if (result != Z_STREAM_END)
        throw std::runtime_error("the file is damaged");
    Scramble(plain, key);
    return plain;
}

std::string Pack(std::string plain, std::string_view key) {
    Scramble(plain, key);
    uLongf size = compressBound(plain.size());
    std::string file(size, '\0');
    compress2(reinterpret_cast<Bytef*>(file.data()), &size, reinterpret_cast<const Bytef*>(plain.data()),
              plain.size(), Z_BEST_COMPRESSION);
    file.resize(size);
    return file;
}

// Members are set in the order of their declaration: rest_ has to come first, because each Count
// takes its bytes from it, rows before columns.
Cells::Cells(std::string_view plain) : rest_(plain), rows_(Count()), columns_(Count()) {
    // Every cell takes two bytes at least.
    const auto most = static_cast<std::int64_t>(rest_.size() / 2);
    // Multiplied in 64 bits, as two large counts would overflow an int. Rows without columns are
    // refused separately, since their product of 0 would let any row count through.
    if (rows_ < 0 || columns_ < 0 || std::int64_t{rows_} * columns_ > most || (columns_ == 0 && rows_ > 0))
        Refuse();
}

int Cells::Count() {
    std::int32_t count = 0;
    if (rest_.size() < sizeof count)
        Refuse();
    std::memcpy(&count, rest_.data(), sizeof count);
    rest_.remove_prefix(sizeof count);
    return count;
}

void Cells::Refuse() { throw std::runtime_error("the table is damaged"); }

} // namespace table_file
