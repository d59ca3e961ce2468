#pragma once
#include <string>

// The language that the player's device is set to: "ko", with the country as "KR" where it says one.
struct Locale {
  std::string language;
  std::string country;
};

Locale DeviceLocale();
// For tests, and for trying the client in another language. Without a language the device's own counts again.
void SetDeviceLocale(Locale locale);
