/*
 * Remembers the name of the settings file, so that it can be read again before a new sign-in.
 */
#include "app/connection/settings_file.h"

#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "engine/base/log.h"
#include "engine/scene/assets.h"
#include "entry/patching/entry_asset_bunddle.h"
#include "net/network_manager.h"

namespace {

std::string taken; // the file's name; empty without the option

bool Read() {
  const auto text = ReadTextFile(taken);
  return text && GameSetting::GetInstance().Read(*text);
}

const DefineHook renewal(RenewAddresses, RenewSettings);

} // namespace

bool TakeSettings(const std::string& file) {
  // Keep the name even if reading fails, so that a later renewal tries the file again.
  taken = file;
  if (Read()) return true;
  LogError("Can't read the settings in {}", file);
  GameSetting::GetInstance().unreadFile = file;
  return false;
}

void RenewSettings() {
  // After a failed read, leave the address and the server mode alone, because both follow from the
  // settings.
  if (taken.empty() || !Read()) return;
  NetworkManager::instance().SetConnectUrl();
  if (GameOption::instance) GameOption::instance->servermode = GameSetting::GetInstance().servermode;
}
