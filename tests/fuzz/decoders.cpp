/*
 * Feeds arbitrary bytes to the entry cipher and the table packer, and aborts when encoding
 * followed by decoding does not give the input back. The start-up hook seeds an empty corpus
 * folder with well-formed encodings. A run then goes through both checks in turn.
 */
#include "Seeds.h"
#include "data/saves/EncryptUtil.h"
#include "data/tables/TableFile.h"

#include <cstdlib>

namespace {

constexpr std::string_view key = "0123456789abcdef";

void Decrypt(std::string_view bytes) {
    if (EncryptUtil::Decrypt(EncryptUtil::Encrypt(bytes, key), key) != bytes)
        std::abort();
    // Failing to decrypt is fine, but a plain text must be shorter than its cipher text; equal
    // length already aborts.
    if (const auto plain = EncryptUtil::Decrypt(bytes, key); plain && plain->size() >= bytes.size())
        std::abort();
}

void Unpack(std::string_view bytes) {
    if (table_file::Unpack(table_file::Pack(std::string(bytes))) != bytes)
        std::abort();
    // Any exception other than std::runtime_error escapes and ends the run.
    try {
        table_file::Unpack(bytes);
    } catch (const std::runtime_error&) {
    }
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** words) {
    Seed(*count, *words,
         {{"name", EncryptUtil::Encrypt("GameData", key)},
          {"record", EncryptUtil::Encrypt(R"({"language":3,"countryId":"café 你好"})", key)},
          {"short table", table_file::Pack("a few cells")},
          {"long table", table_file::Pack(std::string(5000, 'a'))}});
    return 0;
}

/// The bytes as an encrypted entry and as a packed table; and what is encoded decodes to the same again.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    Decrypt({data, size});
    Unpack({data, size});
    return 0;
}
