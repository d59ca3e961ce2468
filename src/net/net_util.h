#pragma once
#include <string>

class NetUtil {
 public:
  // The chat server's, as PEM text. A setting of the program.
  static inline std::string publicKey;
};
