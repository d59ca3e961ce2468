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

enum class DigestKind { Md5, Sha1, Sha256 };
Bytes Digest(DigestKind kind, ByteView bytes);

std::string ToHex(ByteView bytes);
std::string ToBase64(ByteView bytes);
// None when the text is no Base64. White space between the letters is ignored.
std::optional<Bytes> FromBase64(std::string_view text);

// AES with a key of 128 bits, in CBC mode. The last block is filled up with zeros, which deciphering can't
// tell from the message's own: they stay.
struct Aes {
  std::array<std::uint8_t, 16> key{};
  std::array<std::uint8_t, 16> start{};

  Bytes Encrypt(ByteView message) const;
  // None when the size is no multiple of a block's.
  std::optional<Bytes> Decrypt(ByteView cipher) const;
};

// A new pair of RSA keys, as PEM texts.
struct RsaKeys {
  std::string publicKey;
  std::string privateKey;
};
RsaKeys MakeRsaKeys();

// RSA with PKCS #1 version 1.5 padding. None when the key is no PEM text of its kind, or the message doesn't
// fit.
std::optional<Bytes> RsaEncrypt(std::string_view publicKey, ByteView message);
std::optional<Bytes> RsaDecrypt(std::string_view privateKey, ByteView cipher);
