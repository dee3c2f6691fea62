#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

/// How preferences lie on the disk: a row of batches, one for each flush, numbered without a gap and each
/// with a checksum. The store file holds a single batch with everything; the journal holds those that
/// followed.
namespace preferences {

using Value = std::variant<int, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

struct Content {
    Values values;
    std::uint64_t last = 0; ///< number of the newest batch in it
};

/// The body of a batch grows entry by entry.
void AddValue(std::string& body, std::string_view key, const Value& value);
void AddDeletion(std::string& body, std::string_view key);
std::string AllOf(const Values& values);

/// `replacesAll`: the batch holds every key there is, instead of changes.
std::string MakeBatch(std::uint64_t number, bool replacesAll, std::string_view body);

/// Applies whole batches up to the first one that is damaged, cut off or out of line, and leaves out those
/// that `content` has already. Answers how many bytes it understood.
std::size_t Apply(std::string_view bytes, Content& content);

/// Whether bytes that Apply left are the beginning of the batch of this number: its writer was killed, or a
/// power cut has left zeros in place of the rest. A whole batch whose size is damaged is none.
bool IsUnfinished(std::string_view bytes, std::uint64_t number);

/// What the player should hear of.
enum class Trouble {
    Repaired,  ///< a file was damaged, and its spare had everything
    Lost,      ///< a file was damaged, and some or all of what it held is gone
    CannotSave ///< the disk has refused a flush
};

} // namespace preferences
