#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/drawing/bitmap.h"

namespace practice {

// The riddles that are open: each has a key, under which its picture can be fetched.
class Captchas {
 public:
  // Returns its key.
  std::string Make();
  void Forget(const std::string& key) { solutions.erase(key); }

  // None for a key that isn't open.
  std::optional<std::string> Solution(const std::string& key) const;
  std::optional<Bitmap> Picture(const std::string& key) const;

 private:
  std::map<std::string, std::string> solutions;
};

} // namespace practice
