#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/helpers/hook.h"
#include "engine/scene/assets.h"
#include "engine/scene/component.h"
#include "protocol/patch/patch_lists.h"
#include "tables/rows/table_parser.h"

template <class T>
class Kind;
class WebCall;
struct TableDataSelectLanguage;

// Brings the asset bundles up to date, and keeps them loaded. All loading of assets by path comes through
// here for what doesn't ship with the client: the path's last folder names the bundle.
class AssetBundleManager : public Component {
 public:
  struct AssetBundleObject {
    AssetFolder assetBundle;
    std::int32_t version = 0;
    std::string url; // the bundle's name
  };

  struct BundleRequest {
    std::string url;
    std::shared_ptr<WebCall> call;
  };
  using VersionInfos = std::vector<CommonClass::VersionFileInfo>; // in the order of their list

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

  // Patching, in this order. First the server's lists are read, and each bundle is found shipped, cached or
  // remote; the entry manager hears when there are no sound lists.
  Routine DownloadPatchInfoFiles(std::string url);
  bool HasPatchInfo() const { return manifest.has_value(); }
  bool IsLocalDownload() const { return remoteAssetBundles.empty(); }
  // One after the other. A failure calls back, and holds it until stopDownloadException is cleared.
  Routine DownloadRemoteAssetBundles();
  // A failure sets stopDownloadException, and the next attempt counts that bundle as remote.
  Routine LoadLocalAssetBundles();
  // From the cache, or else from the server.
  Routine DownloadAssetBundle(CommonClass::VersionFileInfo info);

  // How far the download has come.
  std::int32_t GetRemoteAssetBundleCount() const {
    return static_cast<std::int32_t>(remoteAssetBundles.size());
  }
  const CommonClass::VersionFileInfo* GetCurrentDownloadingVersionInfo() const;
  std::int64_t GetCurrentDownloadingFileDownloadedSize() const; // all of that bundle
  std::int64_t GetCurrentDownloadingAssetBundleBytes() const; // what has come of it
  static std::string GetManifestAssetBundleName() {
    return fmt::format("/{}", AssetBundleManifest::fileName);
  }

  // The languages that the player can choose: those of this build, or those that the patch configuration
  // names.
  void LoadSelectLanguageTable();
  void LoadSelectLanguageTable(const nlohmann::json& patchConfig);

  std::optional<TableParser<TableDataSelectLanguage>> tableDataSelectLanguage;

  std::map<std::string, AssetBundleObject, std::less<>> assetBundles; // by bundle name
  VersionInfos remoteVersionInfos;
  std::map<std::string, std::string, std::less<>> newSceneDictionary; // "Login.unity" to its bundle's name

  std::string streamingAssetsPath; // of the bundles that ship, with a version list
  VersionInfos filedAssetBundles, cachedAssetBundles, remoteAssetBundles;
  std::int64_t downloadSize = 0; // of all remote ones
  std::int32_t downloadingIndex = 0;
  std::optional<BundleRequest> remoteWWW;
  std::map<std::string, std::int64_t> downloadedFileSizeDictionary; // bytes that have come, by address
  bool stopDownloadException = false;
  std::function<void()> callbackDownloadException;

 private:
  // Leaves `versionInfos` as it is unless the whole list is sound.
  Routine DownloadVersionFile(std::string url, VersionInfos& versionInfos);
  Routine DownloadManifestFile(std::string url);
  Routine ClassifyAssetBundles();
  void ClassifyByHash(CommonClass::VersionFileInfo& info);
  void LoadAssetBundle(const CommonClass::VersionFileInfo& info);

  std::optional<std::filesystem::path> FindFile(std::string_view path, std::string_view ending) const;
  std::optional<std::filesystem::path> FindInBundle(std::string_view path, std::string_view ending) const;

  std::optional<AssetBundleManifest> manifest;
  std::set<std::string> damagedShippedBundles;
};

inline constinit Hook<void()> TellPatchServerFailed;
