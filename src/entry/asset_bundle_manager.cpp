/*
 * Keeps the table of languages to choose from. OnCreate fills it from a file under the publisher's
 * data path, and a patch configuration can replace it. Both loaders set the table first and call
 * GameOption::SetAppliedLanguage last.
 */
#include "entry/asset_bundle_manager.h"

#include <nlohmann/json.hpp>

#include "core/game_option.h"
#include "core/log_mgr.h"
#include "engine/kind.h"
#include "tables/text_tables.h"

COMPONENT(AssetBundleManager);

void AssetBundleManager::OnCreate() {
  instance = *this;
  LoadSelectLanguageTable();
}

void AssetBundleManager::LoadSelectLanguageTable() {
  const auto path = fmt::format("NotBundle/Data/Table/GameData/{0}/Select_language",
                                GameSetting::GetInstance().GetPublisherDataPath());
  tableDataSelectLanguage = TableParser<TableDataSelectLanguage>(path);
  LogMgr::Log(LogEnum::AssetBundleManager, "LoadSelectLanguageTable({0})", path);
  GameOption::SetAppliedLanguage();
}

void AssetBundleManager::LoadSelectLanguageTable(const nlohmann::json& patchConfig) {
  const auto languages = patchConfig.find("selectLanguages");
  // A missing key, or a value that isn't an array, leaves the table that was loaded before.
  if (languages != patchConfig.end() && languages->is_array())
    tableDataSelectLanguage = TableParser<TableDataSelectLanguage>::FromJson(*languages);
  LogMgr::Log(LogEnum::AssetBundleManager, patchConfig.dump());
  GameOption::SetAppliedLanguage();
}
