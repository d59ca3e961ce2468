// A new language closes the game's windows, loads the texts and leads back to the sign-in.
#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "entry/steps/create_dont_destroy.h"
#include "entry/steps/entry_manager.h"
#include "tables/table_manager.h"

// Applies a language and saves it before the interface is destroyed and the texts are loaded
// again, then returns to the sign-in and reloads the prefabs. The other two methods go through
// this one. Without a TableManager, no texts are loaded here.
void GameOption::ChangeLanguage(e_Game_language language) {
  appliedLanguage = language;
  SaveIntKey(E_OptionKeyName::LANGUAGE, static_cast<int>(language));
  CreateDontDestroy::Destroy_MMOUI();
  if (TableManager::instance) {
    TableManager::instance->LoadLocalizedTable();
    TableManager::instance->LoadPublisherAndLocalizedTable();
  }
  EntryManager::GoToLogin();
  CreateDontDestroy::ReloadPrefabs();
}

void GameOption::ChangeLanguage(std::string_view nationCode) {
  ChangeLanguage(GetLanguage(nationCode));
}

void GameOption::ResetLanguage() {
  ChangeLanguage(GameSetting::GetInstance().language);
  // ChangeLanguage has just saved the default as if the player had chosen it, so the deletion has
  // to follow it.
  Store().Delete(NameOf(E_OptionKeyName::LANGUAGE));
}
