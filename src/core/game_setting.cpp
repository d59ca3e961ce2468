/*
 * Holds the one GameSetting, which is created by the first call of GetInstance.
 */
#include "core/game_setting.h"

GameSetting& GameSetting::GetInstance() {
  static GameSetting setting;
  return setting;
}
