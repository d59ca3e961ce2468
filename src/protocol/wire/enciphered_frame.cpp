/*
 * Packs one message, encrypted with an RSA public key, into a frame, and unpacks such a frame with
 * the private key.
 */
#include "protocol/wire/enciphered_frame.h"

#include <cstring>

#include "engine/base/crypto.h"

std::optional<std::vector<std::uint8_t>> EncipherFrame(std::string_view publicKey,
                                                       std::span<const std::uint8_t> message) {
  const auto cipher = RsaEncrypt(publicKey, message);
  if (!cipher) return std::nullopt;
  // A cipher of 256 bytes gives a length of 260.
  const auto length = static_cast<std::uint32_t>(sizeof(std::uint32_t) + cipher->size());
  std::vector<std::uint8_t> frame(length);
  std::memcpy(frame.data(), &length, sizeof length);
  std::memcpy(frame.data() + sizeof length, cipher->data(), cipher->size());
  return frame;
}

std::optional<std::vector<std::uint8_t>> DecipherFrame(std::string_view privateKey,
                                                       std::span<const std::uint8_t> frame) {
  if (frame.size() <= sizeof(std::uint32_t)) return std::nullopt;
  // Everything after the length goes to RsaDecrypt, so the caller must pass exactly one frame.
  return RsaDecrypt(privateKey, frame.subspan(sizeof(std::uint32_t)));
}
