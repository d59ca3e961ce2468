/*
 * Finds asset files in the loaded bundles and starts to load the bundles that a scene needs.
 * OnCreate registers FindFile as the asset source, and FindFile passes each path to FindInBundle
 * if bundles are in use. LoadScene looks up the scene's bundle and has LoadDependencies start a
 * routine for it and for its dependencies. The list of languages comes from a table file at first,
 * and a patch configuration can replace it.
 */
#include "core/resources/asset_bundle_manager.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "engine/host/device.h"
#include "engine/scene/object.h"
#include "engine/scene/scene.h"
#include "tables/rows/text_tables.h"

COMPONENT(AssetBundleManager);

void AssetBundleManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  streamingAssetsPath = (ShippedFolder() / "assets/StreamingAssets").string();
  // Goes through `instance` instead of capturing `this`, so a lookup without a manager finds no
  // file.
  SetAssetSource([](std::string_view path, std::string_view ending) {
    return instance ? instance->FindFile(path, ending) : std::nullopt;
  });
  LoadSelectLanguageTable();
}

std::vector<std::string_view> AssetBundleManager::SplitAssetBundlePath(std::string_view path) {
  // The slash is tried first, and the backslash only if there was no slash: `a/b\c` gives `a` and
  // `b\c`.
  for (const char separator : {'/', '\\'}) {
    auto parts = SplitAt(path, separator);
    if (parts.size() > 1) return parts;
  }
  return {};
}

const AssetBundleManager::AssetBundleObject* AssetBundleManager::GetAssetBundle(
    std::string_view bundleName) const {
  const auto found = assetBundles.find(bundleName);
  return found == assetBundles.end() ? nullptr : &found->second;
}

std::optional<std::filesystem::path> AssetBundleManager::FindFile(std::string_view path,
                                                                  std::string_view ending) const {
  // With `useAssetBundle` off, no bundle is searched and the lookup is logged as an error.
  auto file = GameSetting::GetInstance().useAssetBundle ? FindInBundle(path, ending) : std::nullopt;
  if (!file) LogMgr::LogError(LogEnum::AssetBundleManager, "Load{} Error({})", ending.empty() ? 1 : 2, path);
  return file;
}

std::optional<std::filesystem::path> AssetBundleManager::FindInBundle(std::string_view path,
                                                                      std::string_view ending) const {
  const auto parts = SplitAssetBundlePath(path);
  // A path that ends in a separator has an empty last part and names no asset.
  if (parts.empty() || parts.back().empty()) return std::nullopt;
  const std::string assetName = LowerCase(parts.back());
  // There are at least two parts here, so the index is in range. `Prefabs/InGame/Damage` gives the
  // bundle `ingame` and the asset `damage`.
  std::string bundleName = LowerCase(parts[parts.size() - 2]);
  // A scene may be in a bundle with any name.
  const auto scene = newSceneDictionary.find(std::string(parts.back()) + ".unity");
  // The key for the scene keeps its upper case, unlike the two names above: `Login` is looked up
  // as `Login.unity`.
  if (ending == ".scene" && scene != newSceneDictionary.end()) bundleName = scene->second;
  const AssetBundleObject* bundle = GetAssetBundle(bundleName);
  LogMgr::Log(LogEnum::AssetBundleManager,
              "Load{} Success assetName({}), bundleName({}), assetBundleObject({})", ending.empty() ? 1 : 2,
              assetName, bundleName, bundle ? bundle->url : "");
  return bundle ? bundle->assetBundle.Find(assetName, ending) : std::nullopt;
}

void AssetBundleManager::LoadScene(std::string_view sceneName) {
  const auto bundle = newSceneDictionary.find(std::string(sceneName) + ".unity");
  if (bundle != newSceneDictionary.end()) LoadDependencies(bundle->second);
  ::LoadScene(sceneName);
}

void AssetBundleManager::LoadDependencies(std::string_view bundleName) {
  // Returns the entry as well, because the dependencies are read from it. A name that isn't listed
  // starts nothing.
  const auto start = [this](std::string_view name) {
    const auto listed =
        std::ranges::find(remoteVersionInfos, name, &CommonClass::VersionFileInfo::bundle_name);
    // The routine takes the entry by value, so it doesn't depend on the list afterwards.
    if (listed != remoteVersionInfos.end()) StartRoutine(DownloadAssetBundle(*listed));
    return listed;
  };
  const auto bundle = start(bundleName);
  if (bundle == remoteVersionInfos.end()) return;
  // Goes one level deep. If A lists B and B lists C, a call for A starts A and B, so the list has
  // to name C under A too.
  for (const std::string& name : bundle->lst_dependencies) start(name);
}

void AssetBundleManager::LoadSelectLanguageTable() {
  const auto path = fmt::format("NotBundle/Data/Table/GameData/{0}/Select_language",
                                GameSetting::GetInstance().GetPublisherDataPath());
  tableDataSelectLanguage = TableParser<TableDataSelectLanguage>(path);
  LogMgr::Log(LogEnum::AssetBundleManager, "LoadSelectLanguageTable({0})", path);
  GameOption::SetAppliedLanguage();
}

void AssetBundleManager::LoadSelectLanguageTable(const nlohmann::json& patchConfig) {
  // Without an array under this key, the languages loaded before stay, but the language is still
  // applied below.
  const auto languages = patchConfig.find("selectLanguages");
  if (languages != patchConfig.end() && languages->is_array())
    tableDataSelectLanguage = TableParser<TableDataSelectLanguage>::FromJson(*languages);
  std::string text = patchConfig.dump();
  // Only the logged text loses its braces. The table was built from the JSON itself.
  std::erase_if(text, [](char c) { return c == '{' || c == '}'; });
  LogMgr::Log(LogEnum::AssetBundleManager, "LoadSelectLanguageTable({0})", text);
  GameOption::SetAppliedLanguage();
}
