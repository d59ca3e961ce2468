#pragma once
#include <map>
#include <optional>
#include <string>

#include "engine/drawing/bitmap.h"
#include "protocol/account/sign_in.h"

namespace practice {

// Open captchas. Each has a key, with which the client fetches its picture.
class Captchas {
 public:
  // State of one client: the key of its open captcha, and its wrong answers in a row.
  struct Trial {
    std::string key;
    std::uint16_t wrongAnswers = 0;
  };

  // Replaces the client's open captcha by a new one.
  Receive_Captcha_Key Ask(Trial& trial);
  // Checks the answer. Each captcha can be answered only once.
  Receive_Captcha_UserInput CheckAnswer(Trial& trial, const std::string& answer);

  // `Solution` and `Picture` return `nullopt` if no captcha with that key is open.
  std::optional<std::string> Solution(const std::string& key) const;
  std::optional<Bitmap> Picture(const std::string& key) const;

 private:
  std::map<std::string, std::string> solutions;
};

} // namespace practice
