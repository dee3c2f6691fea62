#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// Keeps texts from being read and changed by accident, no more: a key of 56 bits is soon found.
namespace EncryptUtil {

/// The same text and key always give the same result, so names can be encrypted too.
std::string Encrypt(std::string_view text, std::string_view key);
/// Nothing when the text was not encrypted with this key or is damaged.
std::optional<std::string> Decrypt(std::string_view encrypted, std::string_view key);

/// The same two with AES-256, block by block. They throw std::invalid_argument unless the key has 32 bytes.
std::string EncryptAes(std::string_view text, std::string_view key);
std::optional<std::string> DecryptAes(std::string_view encrypted, std::string_view key);

/// 32 upper-case hexadecimal digits; empty for an empty text.
std::string Md5(std::string_view text);
/// Of the bytes of a file; empty when it cannot be read.
std::string GetFileMD5(const std::filesystem::path& file);

} // namespace EncryptUtil
