#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

using ByteView = std::span<const std::uint8_t>;
using Bytes = std::vector<std::uint8_t>;

inline ByteView BytesOf(std::string_view text) {
  return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

enum class DigestKind { Md5, Sha256 };
Bytes Digest(DigestKind kind, ByteView bytes);

std::string ToHex(ByteView bytes);
std::string ToBase64(ByteView bytes);
// Returns `nullopt` if the text isn't Base64. Ignores white space.
std::optional<Bytes> FromBase64(std::string_view text);

// AES with a 128-bit key, in CBC mode. The last block is padded with zeros. Decrypt doesn't remove them,
// because they may belong to the message.
struct Aes {
  std::array<std::uint8_t, 16> key{};
  std::array<std::uint8_t, 16> start{};

  Bytes Encrypt(ByteView message) const;
  // Returns `nullopt` if the size isn't a multiple of the block size.
  std::optional<Bytes> Decrypt(ByteView cipher) const;
};

// A new pair of RSA keys, as PEM texts.
struct RsaKeys {
  std::string publicKey;
  std::string privateKey;
};
RsaKeys MakeRsaKeys();

// RSA with PKCS #1 version 1.5 padding. Returns `nullopt` if the key isn't a PEM text of the right kind, or
// the message is too long.
std::optional<Bytes> RsaEncrypt(std::string_view publicKey, ByteView message);
std::optional<Bytes> RsaDecrypt(std::string_view privateKey, ByteView cipher);
