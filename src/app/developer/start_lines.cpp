/*
 * Applies one line of start settings: some go into the client's options, others into the store or
 * into global settings. PrepareClient picks the case by the first word and passes on the rest of
 * the line.
 */
#include "app/developer/start_lines.h"

#include <charconv>
#include <cstdio>

#include "app/developer/step_list.h"
#include "core/settings/game_option.h"
#include "engine/host/application.h"
#include "engine/host/store.h"

namespace {

bool SetLanguage(std::optional<e_Game_language> language) {
  if (!language) return false;
  GameOption::appliedLanguage = *language;
  Store().SetInt("LANGUAGE", static_cast<int>(*language));
  return true;
}

void SaveSetting(std::string keyAndValue) {
  const std::string key = TakeWord(keyAndValue);
  const char* end = keyAndValue.data() + keyAndValue.size();
  int number = 0;
  // Stored as a number only if the digits reach the end of the text: "7" becomes the number 7, but
  // "7b" stays a text.
  if (std::from_chars(keyAndValue.data(), end, number).ptr == end) return Store().SetInt(key, number);
  Store().SetText(key, keyAndValue);
}

} // namespace

bool PrepareClient(std::string line, Client::Options& options) {
  const std::string what = TakeWord(line);
  if (what == "size") {
    glm::ivec2 size{0};
    const bool isRead = std::sscanf(line.c_str(), "%d %d", &size.x, &size.y) == 2;
    options.size = size;
    return isRead;
  }
  if (what == "language") return SetLanguage(ValueOf<e_Game_language>(line));
  if (what == "settings") return GameSetting::GetInstance().Read(line);
  if (what == "scene") {
    options.scene = line;
  } else if (what == "store") {
    SaveSetting(line);
  } else if (what == "developer") {
    hasDeveloperTools = true;
  } else {
    return false;
  }
  return true;
}
