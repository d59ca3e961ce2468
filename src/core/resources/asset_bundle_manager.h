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

// Updates the asset bundles, and keeps them loaded. Assets that don't ship with the client are loaded through
// this class. The last folder of their path is the name of the bundle.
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
  using VersionInfos = std::vector<CommonClass::VersionFileInfo>; // in the order of the list

  static inline Ref<AssetBundleManager> instance;

  static void Describe(Kind<AssetBundleManager>&) {}
  void OnCreate() override;

  // Returns null if there is no such asset, or if it is of another kind.
  template <class T = Asset>
  static std::shared_ptr<T> Load(std::string_view path) {
    return LoadAssetAs<T>(path);
  }
  // Loads the scene's bundle first, if it has one.
  void LoadScene(std::string_view sceneName);

  const AssetBundleObject* GetAssetBundle(std::string_view bundleName) const;
  // Returns an empty list for a path without folders.
  static std::vector<std::string_view> SplitAssetBundlePath(std::string_view path);
  // Starts to load the bundle and those on which it depends.
  void LoadDependencies(std::string_view bundleName);

  // Patching, in this order. DownloadPatchInfoFiles reads the server's lists. It sorts the bundles into those
  // that ship with the client, those in the cache, and those to download. If there are no valid lists, it
  // notifies the entry manager.
  Routine DownloadPatchInfoFiles(std::string url);
  bool HasPatchInfo() const { return manifest.has_value(); }
  bool IsLocalDownload() const { return remoteAssetBundles.empty(); }
  // Downloads the bundles one after the other. After a failure, calls `callbackDownloadException` and waits
  // until `stopDownloadException` is false.
  Routine DownloadRemoteAssetBundles();
  // A failure sets `stopDownloadException`. The next attempt downloads that bundle.
  Routine LoadLocalAssetBundles();
  // Loads the bundle from the cache, or else from the server.
  Routine DownloadAssetBundle(CommonClass::VersionFileInfo info);

  // Progress of the download.
  std::int32_t GetRemoteAssetBundleCount() const {
    return static_cast<std::int32_t>(remoteAssetBundles.size());
  }
  const CommonClass::VersionFileInfo* GetCurrentDownloadingVersionInfo() const;
  std::int64_t GetCurrentDownloadingFileDownloadedSize() const; // size of the bundle that is being downloaded
  std::int64_t GetCurrentDownloadingAssetBundleBytes() const; // bytes of that bundle that have been received
  static std::string GetManifestAssetBundleName() {
    return fmt::format("/{}", AssetBundleManifest::fileName);
  }

  // The languages that the player can choose: those of this build, or those in the patch configuration.
  void LoadSelectLanguageTable();
  void LoadSelectLanguageTable(const nlohmann::json& patchConfig);

  std::optional<TableParser<TableDataSelectLanguage>> tableDataSelectLanguage;

  std::map<std::string, AssetBundleObject, std::less<>> assetBundles; // by bundle name
  VersionInfos remoteVersionInfos;
  // name of the bundle for each scene, such as "Login.unity"
  std::map<std::string, std::string, std::less<>> newSceneDictionary;

  std::string streamingAssetsPath; // folder of the bundles that ship with the client, with their version list
  VersionInfos filedAssetBundles, cachedAssetBundles, remoteAssetBundles;
  std::int64_t downloadSize = 0; // size of all bundles to download
  std::int32_t downloadingIndex = 0;
  std::optional<BundleRequest> remoteWWW;
  // bytes that have been received, by URL
  std::map<std::string, std::int64_t> downloadedFileSizeDictionary;
  bool stopDownloadException = false;
  std::function<void()> callbackDownloadException;

 private:
  // Changes `versionInfos` only if the whole list is valid.
  Routine DownloadVersionFile(std::string url, VersionInfos* versionInfos);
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
