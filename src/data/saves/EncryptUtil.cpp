/*
 * Turns texts into Base64 ciphertext and back, with DES in CBC mode or with AES-256, and makes MD5
 * digests of texts and files. Both ciphers share one path: Sealed pads, encrypts in place and
 * encodes, while Unsealed decodes, decrypts in place and checks the padding before cutting it off.
 * The two have to agree on block size and padding, or stored texts no longer open. An unusable key
 * throws, whereas a text that does not open gives nothing.
 */
#include "data/saves/EncryptUtil.h"

#include "engine/files/Files.h"

#include <nettle/aes.h>
#include <nettle/base64.h>
#include <nettle/cbc.h>
#include <nettle/des.h>
#include <nettle/md5.h>

#include <cstring>

namespace {

struct Cipher CBC_CTX(des_ctx, DES_BLOCK_SIZE);

const std::uint8_t* Bytes(std::string_view text) {
    return reinterpret_cast<const std::uint8_t*>(text.data());
}
std::uint8_t* Bytes(std::string& text) { return reinterpret_cast<std::uint8_t*>(text.data()); }

/// Sixteen bytes of the key, round and round: eight are the cipher's key and eight its first block.
Cipher CipherFor(std::string_view key) {
    // An empty key has no first byte to look at, and the modulo below would divide by zero.
    if (key.empty())
        throw std::invalid_argument("an empty key");
    const std::size_t first = static_cast<std::uint8_t>(key[0]);
    // The value of the first byte is also the place to start, if the key is that long. "abcdefgh"
    // has 8 bytes and 'a' is 97, so it starts at 0 and both halves are "abcdefgh".
    const std::size_t start = first < key.size() ? first : 0;
    std::array<std::uint8_t, DES_KEY_SIZE + DES_BLOCK_SIZE> bytes{};
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const auto byte = static_cast<std::uint8_t>(key[(start + i) % key.size()]);
        // This goes by bytes, so one two-byte UTF-8 letter becomes two question marks.
        bytes[i] = byte < 128 ? byte : '?';
    }
    Cipher cipher{};
    des_set_key(&cipher.ctx, bytes.data());
    CBC_SET_IV(&cipher, bytes.data() + DES_KEY_SIZE);
    return cipher;
}

std::string Md5Of(std::string_view data) {
    md5_ctx context;
    md5_init(&context);
    md5_update(&context, data.size(), Bytes(data));
    std::array<std::uint8_t, MD5_DIGEST_SIZE> bytes{};
    md5_digest(&context, bytes.size(), bytes.data());
    std::string text;
    for (const std::uint8_t byte : bytes)
        for (const int digit : {byte >> 4, byte & 15})
            text += "0123456789ABCDEF"[digit];
    return text;
}

const std::uint8_t* AesKey(std::string_view key) {
    // The key setup takes a bare pointer and reads 32 bytes from it, so the length has to be
    // checked here.
    if (key.size() != AES256_KEY_SIZE)
        throw std::invalid_argument("the key must have 32 bytes");
    return Bytes(key);
}

/// Pads the text to whole blocks, lets `encrypt` work on them in place, and writes them as Base64.
std::string Sealed(std::string_view text, std::size_t block, const auto& encrypt) {
    std::string padded(text);
    // From 1 to a whole block, never 0. With blocks of 8, five bytes get three bytes of value 3,
    // and eight bytes get eight of value 8, so the last byte tells how much to cut.
    const std::size_t padding = block - text.size() % block;
    padded.append(padding, static_cast<char>(padding));
    encrypt(padded.size(), Bytes(padded));
    std::string encrypted(BASE64_ENCODE_RAW_LENGTH(padded.size()), '\0');
    base64_encode_raw(encrypted.data(), padded.size(), Bytes(padded));
    return encrypted;
}

std::optional<std::string> Unsealed(std::string_view encrypted, std::size_t block, const auto& decrypt) {
    base64_decode_ctx decoder;
    base64_decode_init(&decoder);
    std::string text(BASE64_DECODE_LENGTH(encrypted.size()), '\0');
    std::size_t size = text.size();
    // The ciphers work on whole blocks, and back() below needs at least one byte, so both are
    // checked before decrypting.
    if (!base64_decode_update(&decoder, &size, Bytes(text), encrypted.size(), encrypted.data()) ||
        !base64_decode_final(&decoder) || size == 0 || size % block != 0)
        return std::nullopt;
    text.resize(size);
    decrypt(text.size(), Bytes(text));
    const auto padding = static_cast<std::size_t>(static_cast<std::uint8_t>(text.back()));
    // Each byte of the padding has to hold its length: an end of 3, 3, 3 passes and 1, 3, 3 does
    // not.
    if (padding == 0 || padding > block ||
        text.find_first_not_of(text.back(), text.size() - padding) != std::string::npos)
        return std::nullopt;
    return text.substr(0, text.size() - padding);
}

} // namespace

std::string EncryptUtil::Encrypt(std::string_view text, std::string_view key) {
    Cipher cipher = CipherFor(key);
    return Sealed(text, DES_BLOCK_SIZE, [&](std::size_t size, std::uint8_t* bytes) {
        CBC_ENCRYPT(&cipher, des_encrypt, size, bytes, bytes);
    });
}

std::optional<std::string> EncryptUtil::Decrypt(std::string_view encrypted, std::string_view key) {
    return Unsealed(encrypted, DES_BLOCK_SIZE, [&](std::size_t size, std::uint8_t* bytes) {
        // The key is first looked at here, after decoding, so broken Base64 gives nothing even
        // with an empty key. DecryptAes checks its key first.
        Cipher cipher = CipherFor(key);
        CBC_DECRYPT(&cipher, des_decrypt, size, bytes, bytes);
    });
}

std::string EncryptUtil::EncryptAes(std::string_view text, std::string_view key) {
    aes256_ctx cipher;
    aes256_set_encrypt_key(&cipher, AesKey(key));
    return Sealed(text, AES_BLOCK_SIZE, [&](std::size_t size, std::uint8_t* bytes) {
        aes256_encrypt(&cipher, size, bytes, bytes);
    });
}

std::optional<std::string> EncryptUtil::DecryptAes(std::string_view encrypted, std::string_view key) {
    aes256_ctx cipher;
    // AES decrypts with a key schedule of its own, so the one made for encrypting cannot be used
    // here.
    aes256_set_decrypt_key(&cipher, AesKey(key));
    return Unsealed(encrypted, AES_BLOCK_SIZE, [&](std::size_t size, std::uint8_t* bytes) {
        aes256_decrypt(&cipher, size, bytes, bytes);
    });
}

std::string EncryptUtil::Md5(std::string_view text) { return text.empty() ? "" : Md5Of(text); }

std::string EncryptUtil::GetFileMD5(const std::filesystem::path& file) {
    // An empty file that can be read still gets a digest, unlike an empty text given to Md5.
    const auto bytes = file.empty() ? std::nullopt : ReadFile(file.string());
    return bytes ? Md5Of(*bytes) : "";
}
