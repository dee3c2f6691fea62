/*
 * Encrypts realValue into virtualValue and decrypts it back under the same keyValue, so a round
 * trip needs the key left alone in between.
 */
#include "main/developer/trials/SecurityMgr.h"

#include "data/saves/EncryptUtil.h"

FIELDS(SecurityMgr, keyValue, realValue, virtualValue)

void SecurityMgr::EncryptionEditor() { virtualValue = EncryptUtil::EncryptAes(realValue, keyValue); }

void SecurityMgr::DecryptEditor() {
    const auto text = EncryptUtil::DecryptAes(virtualValue, keyValue);
    if (!text)
        throw std::invalid_argument("virtualValue was not encrypted with this key");
    realValue = *text;
}
