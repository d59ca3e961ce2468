#pragma once
#include <string>
#include <string_view>

// Enciphers texts for the web server: AES, as Base64 text.
class Security {
 public:
  // Key and first block are the MD5 digests of these two. Settings of the program; both operations throw
  // std::logic_error while there is no key.
  static inline std::string keySource;
  static inline std::string startSource;

  static std::string Encrypt(std::string_view text);
  // The result may end in the zeros that filled its last block. Throws when the text is empty, or no cipher.
  static std::string Decrypt(std::string_view text);
};
