// The device's answers to requests for permissions.
#include "core/settings/game_option.h"

void GameOption::onRequestPermissionsResult(const std::string& result) {
  HandlePermissions(result);
}

void GameOption::PermissionCheckInfo() {
  ShowPermissions();
}
