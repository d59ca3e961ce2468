#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/assets.h"
#include "engine/scene/component.h"
#include "tables/table_parser.h"

template <class T>
class Kind;
struct TableDataSelectLanguage;

namespace CommonClass {

// A bundle as the patch server lists it.
struct VersionFileInfo {
  std::string bundle_name;
  std::vector<std::string> lst_dependencies; // bundles that it needs
};

} // namespace CommonClass

// Keeps the asset bundles that were downloaded. All loading of assets by path comes through here for what
// doesn't ship with the client: the path's last folder names the bundle.
class AssetBundleManager : public Component {
 public:
  struct AssetBundleObject {
    AssetFolder assetBundle;
    std::int32_t version = 0;
    std::string url; // the bundle's name
  };

  static inline Ref<AssetBundleManager> instance;

  static void Describe(Kind<AssetBundleManager>&) {}
  void OnCreate() override;

  // None when there is no such asset, or it is of another kind.
  template <class T = Asset>
  static std::shared_ptr<T> Load(std::string_view path) {
    return LoadAssetAs<T>(path);
  }
  // Loads the scene's bundle first, if it has one.
  void LoadScene(std::string_view sceneName);

  const AssetBundleObject* GetAssetBundle(std::string_view bundleName) const;
  // Empty for a path without folders.
  static std::vector<std::string_view> SplitAssetBundlePath(std::string_view path);
  // Starts to load the bundle and those that it needs.
  void LoadDependencies(std::string_view bundleName);
  Routine DownloadAssetBundle(CommonClass::VersionFileInfo versionInfo);

  // The languages that the player can choose: those of this build, or those that the patch configuration
  // names.
  void LoadSelectLanguageTable();
  void LoadSelectLanguageTable(const nlohmann::json& patchConfig);

  std::optional<TableParser<TableDataSelectLanguage>> tableDataSelectLanguage;

  std::map<std::string, AssetBundleObject, std::less<>> assetBundles; // by bundle name
  std::map<std::string, CommonClass::VersionFileInfo, std::less<>> remoteVersionInfos; // by bundle name
  std::map<std::string, std::string, std::less<>> newSceneDictionary; // "Login.unity" to its bundle's name

 private:
  std::optional<std::filesystem::path> FindFile(std::string_view path, std::string_view ending) const;
  std::optional<std::filesystem::path> FindInBundle(std::string_view path, std::string_view ending) const;
};
