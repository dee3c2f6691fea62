/*
 * Turns preference values into numbered, checksummed batches of bytes and plays such batches back
 * into a Content. On the way out, AddValue and AddDeletion grow a body, and MakeBatch sets a Head
 * before it. On the way in, Apply walks the bytes through a Reader, checks one batch after the
 * other and hands its body to ApplyBatch, which raises `last` once the body is applied. Numbers
 * are copied straight from memory, so the files keep the byte order of the machine.
 */
#include "engine/files/PreferenceFile.h"

#include <cstring>
#include <optional>
#include <zlib.h>

namespace preferences {

namespace {

// These values lie on the disk. Int and Text follow the order of the alternatives in Value,
// because AddValue writes index() + 1: 1 for an int, 2 for a string.
enum class Kind : std::uint8_t { Deleted, Int, Text };

// Copied to and from the bytes as it lies in memory: 4 + 4 + 8 + 8 = 24 bytes, with no padding
// between.
struct Head {
    std::uint32_t size;     ///< of the body
    std::uint32_t checksum; ///< of all that follows this number
    std::uint64_t number;
    std::uint64_t replacesAll;
};
constexpr std::size_t checkedFrom = offsetof(Head, number);

std::uint32_t Checksum(std::string_view bytes) {
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

template <class T> void Add(std::string& bytes, T value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

void AddText(std::string& bytes, std::string_view text) {
    Add(bytes, static_cast<std::uint32_t>(text.size()));
    bytes += text;
}

/// Takes values off the front. Once something is missing, `good` stays false.
struct Reader {
    std::string_view rest;
    bool good = true;

    std::string_view Take(std::size_t size) {
        // Asking for 8 bytes when 7 are left takes nothing, and every later Take gives nothing
        // either, so callers may read on and test `good` at the end.
        good = good && size <= rest.size();
        const std::string_view taken = rest.substr(0, good ? size : 0);
        rest.remove_prefix(taken.size());
        return taken;
    }
    template <class T> T Plain() {
        T value{};
        if (const auto bytes = Take(sizeof value); good)
            std::memcpy(&value, bytes.data(), sizeof value);
        return value;
    }
    std::string Text() { return std::string(Take(Plain<std::uint32_t>())); }
};

bool ApplyBody(std::string_view body, Values& values) {
    Reader reader{body};
    while (reader.good && !reader.rest.empty()) {
        const auto kind = reader.Plain<Kind>();
        const std::string key = reader.Text();
        if (kind == Kind::Deleted)
            values.erase(key);
        else if (kind == Kind::Int)
            values[key] = reader.Plain<int>();
        else if (kind == Kind::Text)
            values[key] = reader.Text();
        else
            return false;
    }
    return reader.good;
}

bool ApplyBatch(const Head& head, std::string_view body, Content& content) {
    // A batch that is already in counts as a success, so that Apply goes on behind it: with `last`
    // at 7, batches 6 and 7 are passed over and 8 is applied.
    if (head.number <= content.last)
        return true;
    // A batch with everything may jump to any higher number, while changes fit only on the state
    // directly before them.
    if (head.replacesAll)
        content.values.clear();
    else if (head.number != content.last + 1)
        return false;
    if (!ApplyBody(body, content.values))
        return false;
    content.last = head.number;
    return true;
}

/// Whether some beginning of `batch` fits the checksum, which does not cover the size.
bool EndsEarlier(std::string_view batch, std::uint32_t checksum) {
    // Starts with the sum of an empty body, then lengthens it byte by byte. Needs a whole Head in
    // `batch`, which IsUnfinished makes sure of first.
    uLong sum = Checksum(batch.substr(checkedFrom, sizeof(Head) - checkedFrom));
    for (std::size_t i = sizeof(Head); i < batch.size() && sum != checksum; ++i)
        sum = crc32_z(sum, reinterpret_cast<const Bytef*>(&batch[i]), 1);
    return sum == checksum;
}

} // namespace

void AddValue(std::string& body, std::string_view key, const Value& value) {
    Add(body, static_cast<Kind>(value.index() + 1));
    AddText(body, key);
    if (const auto* number = std::get_if<int>(&value))
        Add(body, *number);
    else
        AddText(body, std::get<std::string>(value));
}

void AddDeletion(std::string& body, std::string_view key) {
    Add(body, Kind::Deleted);
    AddText(body, key);
}

std::string AllOf(const Values& values) {
    std::string body;
    for (const auto& [key, value] : values)
        AddValue(body, key, value);
    return body;
}

std::string MakeBatch(std::uint64_t number, bool replacesAll, std::string_view body) {
    const Head head{static_cast<std::uint32_t>(body.size()), 0, number, replacesAll};
    std::string batch;
    batch.reserve(sizeof head + body.size());
    Add(batch, head);
    batch += body;
    // Covers the number up to the end of the body. The checksum's own place lies before that, so
    // filling it in does not change the sum.
    const std::uint32_t checksum = Checksum(std::string_view(batch).substr(checkedFrom));
    std::memcpy(batch.data() + offsetof(Head, checksum), &checksum, sizeof checksum);
    return batch;
}

std::size_t Apply(std::string_view bytes, Content& content) {
    Reader reader{bytes};
    std::size_t understood = 0;
    while (!reader.rest.empty()) {
        const std::string_view batch = reader.rest;
        const Head head = reader.Plain<Head>();
        const std::string_view body = reader.Take(head.size);
        // `good` has to be tested first: substr throws when fewer bytes are left than it skips.
        if (!reader.good ||
            Checksum(batch.substr(checkedFrom, sizeof head - checkedFrom + head.size)) != head.checksum ||
            !ApplyBatch(head, body, content))
            break;
        // Moves on only after a whole batch, so a break answers where the first unusable one
        // begins.
        understood = bytes.size() - reader.rest.size();
    }
    return understood;
}

bool IsUnfinished(std::string_view bytes, std::uint64_t number) {
    // When there are only zeros, npos + 1 makes this 0.
    const std::size_t written = bytes.find_last_not_of('\0') + 1;
    if (bytes.size() - written >= sizeof(Head)) // no batch ends in so many
        bytes = bytes.substr(0, written);
    Reader reader{bytes};
    const Head head = reader.Plain<Head>();
    // Too few bytes for a Head count as a beginning whatever they hold. If the checksum already
    // fits a shorter body, the size is what is wrong, and nothing was cut off.
    return !reader.good ||
           (head.number == number && head.size > reader.rest.size() && !EndsEarlier(bytes, head.checksum));
}

} // namespace preferences
