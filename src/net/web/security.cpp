/*
 * Turns text into Base64 of its AES cipher and back. Both directions build the cipher anew from
 * the current settings, so a changed key applies from the next call on.
 */
#include "net/web/security.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/crypto.h"

namespace {

Aes Cipher() {
  if (Security::keySource.empty()) throw std::logic_error("No key is set");
  Aes aes;
  std::ranges::copy(Digest(DigestKind::Md5, BytesOf(Security::keySource)), aes.key.begin());
  std::ranges::copy(Digest(DigestKind::Md5, BytesOf(Security::startSource)), aes.start.begin());
  return aes;
}

} // namespace

std::string Security::Encrypt(std::string_view text) {
  return ToBase64(Cipher().Encrypt(BytesOf(text)));
}

std::string Security::Decrypt(std::string_view text) {
  if (text.empty()) throw std::invalid_argument("there is nothing to decrypt");
  const auto cipher = FromBase64(text);
  // Text that isn't Base64 and bytes that AES turns down both become null here, so callers get the
  // same exception.
  const auto plain = cipher ? Cipher().Decrypt(*cipher) : std::nullopt;
  if (!plain) throw std::invalid_argument("The text is no cipher");
  return {plain->begin(), plain->end()};
}
