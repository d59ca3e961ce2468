#include "engine/base/crypto.h"

#include <fmt/ranges.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <memory>
#include <stdexcept>
#include <string>

namespace {

struct FreeOpenSsl {
  void operator()(BIO* text) const { BIO_free(text); }
  void operator()(EVP_PKEY* key) const { EVP_PKEY_free(key); }
  void operator()(EVP_PKEY_CTX* context) const { EVP_PKEY_CTX_free(context); }
  void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};
template <class T>
using Owned = std::unique_ptr<T, FreeOpenSsl>;

constexpr std::size_t blockSize = 16;

// Throws OpenSSL's error message. For example, the machine's settings may forbid MD5.
[[noreturn]] void ThrowOpenSslError(const char* action) {
  char reason[256];
  ERR_error_string_n(ERR_get_error(), reason, sizeof(reason));
  throw std::runtime_error(fmt::format("OpenSSL refuses to {}: {}", action, reason));
}

// Encrypts whole blocks if `encipher` is 1, decrypts them if it is 0.
Bytes RunAes(const Aes& aes, Bytes blocks, int encipher) {
  const Owned<EVP_CIPHER_CTX> context(EVP_CIPHER_CTX_new());
  Bytes result(blocks.size() + blockSize);
  int size = 0;
  if (EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, aes.key.data(), aes.start.data(),
                        encipher) != 1 ||
      EVP_CIPHER_CTX_set_padding(context.get(), 0) != 1 ||
      EVP_CipherUpdate(context.get(), result.data(), &size, blocks.data(), static_cast<int>(blocks.size())) !=
          1)
    ThrowOpenSslError(encipher ? "encrypt" : "decrypt");
  result.resize(size);
  return result;
}

using StartRsa = int (*)(EVP_PKEY_CTX*);
using PerformRsa = int (*)(EVP_PKEY_CTX*, unsigned char*, std::size_t*, const unsigned char*, std::size_t);

std::optional<Bytes> RunRsa(const Owned<EVP_PKEY>& key, ByteView message, StartRsa start,
                            PerformRsa perform) {
  if (!key) return std::nullopt;
  const Owned<EVP_PKEY_CTX> context(EVP_PKEY_CTX_new(key.get(), nullptr));
  if (!context || start(context.get()) <= 0 ||
      EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0)
    return std::nullopt;
  Bytes result(EVP_PKEY_get_size(key.get()));
  std::size_t size = result.size();
  if (perform(context.get(), result.data(), &size, message.data(), message.size()) <= 0) return std::nullopt;
  result.resize(size);
  return result;
}

Owned<BIO> ReaderOf(std::string_view pem) {
  return Owned<BIO>(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())));
}

std::string TextIn(const Owned<BIO>& memory) {
  char* text = nullptr;
  const long size = BIO_get_mem_data(memory.get(), &text);
  return {text, static_cast<std::size_t>(size)};
}

} // namespace

Bytes Digest(DigestKind kind, ByteView bytes) {
  const EVP_MD* digests[] = {EVP_md5(), EVP_sha256()};
  const EVP_MD* digest = digests[static_cast<int>(kind)];
  Bytes result(EVP_MD_get_size(digest));
  if (EVP_Digest(bytes.data(), bytes.size(), result.data(), nullptr, digest, nullptr) != 1)
    ThrowOpenSslError("make a digest");
  return result;
}

std::string ToHex(ByteView bytes) {
  return fmt::format("{:02x}", fmt::join(bytes, ""));
}

std::string ToBase64(ByteView bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  // EVP_EncodeBlock also writes a NUL behind the text. That is safe, because the string has its own NUL
  // there.
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(),
                  static_cast<int>(bytes.size()));
  return text;
}

std::optional<Bytes> FromBase64(std::string_view spaced) {
  std::string text(spaced);
  std::erase_if(text, [](char letter) { return letter == ' ' || (letter >= '\t' && letter <= '\r'); });
  if (text.size() % 4 != 0) return std::nullopt;
  const std::size_t letters = std::min(text.find('='), text.size());
  if (text.size() - letters > 2 || text.find_first_not_of('=', letters) != text.npos) return std::nullopt;
  Bytes bytes(text.size() / 4 * 3);
  if (EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                      static_cast<int>(text.size())) < 0)
    return std::nullopt;
  bytes.resize(bytes.size() - (text.size() - letters));
  return bytes;
}

Bytes Aes::Encrypt(ByteView message) const {
  Bytes blocks(message.begin(), message.end());
  blocks.resize((blocks.size() + blockSize - 1) / blockSize * blockSize);
  return RunAes(*this, std::move(blocks), 1);
}

std::optional<Bytes> Aes::Decrypt(ByteView cipher) const {
  if (cipher.size() % blockSize != 0) return std::nullopt;
  return RunAes(*this, {cipher.begin(), cipher.end()}, 0);
}

RsaKeys MakeRsaKeys() {
  const Owned<EVP_PKEY> pair(EVP_RSA_gen(2048));
  if (!pair) ThrowOpenSslError("make a pair of keys");
  const Owned<BIO> publicKey(BIO_new(BIO_s_mem()));
  const Owned<BIO> privateKey(BIO_new(BIO_s_mem()));
  PEM_write_bio_PUBKEY(publicKey.get(), pair.get());
  PEM_write_bio_PrivateKey(privateKey.get(), pair.get(), nullptr, nullptr, 0, nullptr, nullptr);
  return {TextIn(publicKey), TextIn(privateKey)};
}

std::optional<Bytes> RsaEncrypt(std::string_view publicKey, ByteView message) {
  const Owned<EVP_PKEY> key(PEM_read_bio_PUBKEY(ReaderOf(publicKey).get(), nullptr, nullptr, nullptr));
  return RunRsa(key, message, &EVP_PKEY_encrypt_init, &EVP_PKEY_encrypt);
}

std::optional<Bytes> RsaDecrypt(std::string_view privateKey, ByteView cipher) {
  const Owned<EVP_PKEY> key(PEM_read_bio_PrivateKey(ReaderOf(privateKey).get(), nullptr, nullptr, nullptr));
  return RunRsa(key, cipher, &EVP_PKEY_decrypt_init, &EVP_PKEY_decrypt);
}
