#pragma once

#include "core/TSingleton.h"

/// Turns a text into code and back, for a developer's eyes: AES-256, block by block, in Base64. Nothing in
/// the game uses it. Both operations throw std::invalid_argument and then change nothing.
class SecurityMgr : public TSingleton<SecurityMgr> {
public:
    std::string keyValue = "12345678901234567890123456789012"; ///< 32 bytes
    std::string realValue, virtualValue;                       ///< plain, and in code

    void EncryptionEditor();
    void DecryptEditor();

    const FieldList& Fields() const override;
};
