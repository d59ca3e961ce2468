#pragma once
#include <functional>
#include <string>

// Translates chat lines into the language of the device, with the web service that the settings name.
class GoogleTranslate {
 public:
  static bool IsAvailable();
  // Calls `done` on the main thread in a later frame, with the translation, or with "" if the service has
  // failed.
  static void TranslateText(const std::string& text, std::function<void(const std::string&)> done);
};
