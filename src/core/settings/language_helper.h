#pragma once
#include <string>

class LanguageHelper {
 public:
  // What chat is translated into.
  static std::string Get2LetterISOCodeFromSystemLanguage();
};
