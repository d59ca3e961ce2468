// What the device answers when the client asks for permissions.
#include "core/settings/game_option.h"
#include "entry/steps/entry_manager.h"
#include "entry/steps/opening_steps.h"

void GameOption::onRequestPermissionsResult(const std::string& result) {
  if (EntryManager::instance) EntryManager::instance->onRequestPermissionsResult(result);
}

void GameOption::PermissionCheckInfo() {
  const auto entry = EntryManager::instance;
  const auto step = entry ? entry->CurrentStep<EntryPermissionAOS>() : nullptr;
  if (step) step->PermissionInfoView();
}
