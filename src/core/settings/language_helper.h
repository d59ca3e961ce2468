#pragma once
#include <string>

class LanguageHelper {
 public:
  // Language into which the chat is translated.
  static std::string Get2LetterISOCodeFromSystemLanguage();
};
