#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/drawing/bitmap.h"
#include "protocol/account/sign_in.h"

namespace practice {

// The riddles that are open: each has a key, under which its picture can be fetched.
class Captchas {
 public:
  // One guest's way through the riddles.
  struct Trial {
    std::string key;
    std::uint16_t wrongAnswers = 0;
  };

  // In place of the trial's last riddle.
  Receive_Captcha_Key Ask(Trial& trial);
  // Each riddle takes one answer.
  Receive_Captcha_UserInput Judge(Trial& trial, const std::string& answer);

  // None for a key that isn't open.
  std::optional<std::string> Solution(const std::string& key) const;
  std::optional<Bitmap> Picture(const std::string& key) const;

 private:
  std::map<std::string, std::string> solutions;
};

} // namespace practice
