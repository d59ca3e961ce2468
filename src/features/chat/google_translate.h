#pragma once
#include <functional>
#include <string>

// Lines of the chat in the language of the device, from the web service that the settings name.
class GoogleTranslate {
 public:
  static bool IsAvailable();
  // The function gets the text on the main thread, in a later frame; "" when the service has failed.
  static void TranslateText(const std::string& text, std::function<void(const std::string&)> done);
};
