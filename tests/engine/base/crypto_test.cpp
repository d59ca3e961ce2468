/*
 * Checks digests, Base64, AES and RSA against known texts and by reading back what was written.
 * Input that can't be read gives no value instead of a partial one.
 */
#include "engine/base/crypto.h"

namespace {

Bytes Copy(std::string_view text) {
  const ByteView bytes = BytesOf(text);
  return {bytes.begin(), bytes.end()};
}

} // namespace

TEST(Crypto, DigestsAndWritesAsText) {
  EXPECT_EQ(ToHex(Digest(DigestKind::Md5, BytesOf("abc"))), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(ToHex(Digest(DigestKind::Sha256, BytesOf(""))),
            "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
}

TEST(Crypto, ReadsTheBase64ThatItWrites) {
  for (const auto& [plain, text] : std::map<std::string, std::string>{
           {"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"\xFB\xFF", "+/8="}}) {
    EXPECT_EQ(ToBase64(BytesOf(plain)), text);
    EXPECT_EQ(FromBase64(text), Copy(plain));
  }
  // Line breaks and spaces are skipped, but padding must be complete and stand at the end.
  EXPECT_EQ(FromBase64(" YW\r\nJj\n"), Copy("abc"));
  for (const auto* wrong : {"YQ", "YQ=", "Y===", "====", "YQ==YQ==", "YW=j", "Y*Jj"})
    EXPECT_EQ(FromBase64(wrong), std::nullopt) << wrong;
}

TEST(Crypto, EnciphersWholeBlocks) {
  Aes aes;
  std::ranges::copy(BytesOf("0123456789abcdef"), aes.key.begin());
  for (int i = 0; i < 16; ++i) aes.start[i] = static_cast<std::uint8_t>(i);
  const Bytes cipher = aes.Encrypt(BytesOf("hello"));
  EXPECT_EQ(ToHex(cipher), "2a02e5eb80999e43e75d04034b500972");
  // Encrypt fills the last block with zeros and Decrypt leaves them in, so the caller has to know
  // the length. The count of 16 is needed because the text would otherwise end at its first zero.
  EXPECT_EQ(aes.Decrypt(cipher), Copy({"hello\0\0\0\0\0\0\0\0\0\0\0", 16}));
  EXPECT_EQ(aes.Encrypt(BytesOf("0123456789abcdef")).size(), 16u);
  EXPECT_EQ(aes.Encrypt({}).size(), 0u);
  EXPECT_EQ(aes.Decrypt(ByteView(cipher).first(15)), std::nullopt);
}

TEST(Crypto, EnciphersForTheHolderOfAKey) {
  const RsaKeys keys = MakeRsaKeys();
  const auto cipher = RsaEncrypt(keys.publicKey, BytesOf("account"));
  ASSERT_TRUE(cipher);
  EXPECT_EQ(cipher->size(), 256u);
  EXPECT_EQ(RsaDecrypt(keys.privateKey, *cipher), Copy("account"));
  // Padding takes part of the 256 bytes, so 246 are already too many.
  EXPECT_EQ(RsaEncrypt(keys.publicKey, Bytes(246)), std::nullopt);
  EXPECT_EQ(RsaEncrypt("no key", BytesOf("account")), std::nullopt);
}
