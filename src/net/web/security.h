#pragma once
#include <string>
#include <string_view>

// Encrypts texts for the web server with AES, and encodes them as Base64.
class Security {
 public:
  // The key is the MD5 digest of the first text, and the initial block that of the second one. Both are
  // settings of the program. Encrypt and Decrypt throw std::logic_error if there is no key.
  static inline std::string keySource;
  static inline std::string startSource;

  static std::string Encrypt(std::string_view text);
  // The result may end with zeros, which fill up the last block. Throws if the text is empty or isn't
  // encrypted.
  static std::string Decrypt(std::string_view text);
};
