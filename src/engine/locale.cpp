/*
 * Reports the language to use: one stored by SetDeviceLocale wins, otherwise SDL is asked anew on
 * each call, and the result is an empty Locale if SDL knows none.
 */
#include "engine/locale.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>

#include <memory>
#include <utility>

namespace {

Locale& Chosen() {
  static Locale chosen;
  return chosen;
}

std::string TextOf(const char* text) {
  return text ? text : "";
}

} // namespace

Locale DeviceLocale() {
  if (!Chosen().language.empty()) return Chosen();
  const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), &SDL_free);
  return preferred ? Locale{TextOf(preferred->language), TextOf(preferred->country)} : Locale{};
}

void SetDeviceLocale(Locale locale) {
  Chosen() = std::move(locale);
}
