// Downloads the lists of the patch server, and then the bundles that the device lacks.
#include <algorithm>

#include "core/helpers/log_mgr.h"
#include "core/resources/asset_bundle_manager.h"
#include "core/resources/bundle_cache.h"
#include "engine/base/archive.h"
#include "engine/base/log.h"
#include "engine/base/replaced.h"
#include "engine/host/web.h"

using CommonClass::VersionFile;
using CommonClass::VersionFileInfo;

namespace {

constexpr LogEnum group = LogEnum::AssetBundleManager;
// 16 << 20 is 16,777,216 bytes, the bound for the version list and the manifest. A bundle is
// bounded by its own listed size instead.
constexpr std::uint64_t largestList = 16 << 20;

// A web request that is cancelled if the routine that waits for it ends.
struct Request {
  Request(const std::string& url, std::uint64_t most) : call(SendWeb({.url = url, .mostBytes = most})) {}
  ~Request() { call->Cancel(); }

  Wait Answered() const {
    return Until([this] { return call->Finished(); });
  }

  // Shared, because `remoteWWW` holds the same call to show the progress and can outlive this
  // request.
  const std::shared_ptr<WebCall> call;
};

// Returns the bundle's path below the URL of the list, beginning with "/".
std::string PlaceOf(const VersionFileInfo& info) {
  // The slashes come first, because the prefix removed below is written with "/". For example,
  // "AssetBundles/android/ui/shop.manifest" becomes "/ui/shop.unity3d".
  const std::string path = Replaced(Replaced(info.file_name, "\\", "/"), "manifest", "unity3d");
  return Replaced(path, "AssetBundles/android", "");
}

// Returns true if the names are safe: they become parts of URLs and local paths, and must not lead out of
// their folders.
bool IsHarmless(const VersionFileInfo& info) {
  const std::string place = PlaceOf(info);
  // The test for "/" must stay in front, as `substr(1)` throws on an empty string.
  return place.starts_with('/') && IsPlainPath(place.substr(1)) && IsPlainPath(info.bundle_name_path) &&
         IsPlainPath(info.bundle_name) && info.bundle_name.find('/') == std::string::npos;
}

// One bad entry rejects the whole list. So does a repeated name, because `assetBundles` and the
// search in the shipped list identify a bundle by its name alone.
bool IsSound(const VersionFile& list) {
  std::set<std::string> names;
  return std::ranges::all_of(list.lst_version, [&](const VersionFileInfo& info) {
    return IsHarmless(info) && names.insert(info.bundle_name).second;
  });
}

void Append(AssetBundleManager::VersionInfos& list, std::string_view listName, const VersionFileInfo& info) {
  list.push_back(info);
  LogMgr::Log(group, "{} : {} {} {}", listName, list.size(), info.bundle_name, info.bundle_name_path);
}

} // namespace

// Starts over from empty lists, so it can run again. `damagedShippedBundles` isn't cleared:
// bundles in it are then taken from the cache or the server. The URL is a copy, because the
// routine can outlive the caller's string.
Routine AssetBundleManager::DownloadPatchInfoFiles(std::string url) {
  downloadSize = downloadingIndex = 0;
  stopDownloadException = false;
  for (auto* list : {&filedAssetBundles, &cachedAssetBundles, &remoteAssetBundles, &remoteVersionInfos})
    list->clear();
  downloadedFileSizeDictionary.clear();
  newSceneDictionary.clear();
  manifest.reset();
  co_await DownloadVersionFile(url, &remoteVersionInfos);
  if (!remoteVersionInfos.empty()) co_await DownloadManifestFile(url + GetManifestAssetBundleName());
  // An unusable version list also leads here without a manifest, so one check covers both
  // failures.
  if (manifest) {
    co_await ClassifyAssetBundles();
  } else {
    TellPatchServerFailed();
  }
}

Routine AssetBundleManager::DownloadVersionFile(std::string url, VersionInfos* versionInfos) {
  const std::string address = fmt::format("{0}/{1}", url, VersionFile::fileName);
  WebAnswer answer;
  if (url == streamingAssetsPath) {
    answer.body = ReadTextFile(address).value_or("");
  } else {
    const Request request(address, largestList);
    co_await request.Answered();
    answer = request.call->Answer();
  }
  auto list = answer.Ok() ? VersionFile::Read(answer.body) : std::nullopt;
  // Nothing is appended unless the whole list passes. The caller recognizes a failure by its list
  // staying empty.
  if (!list || !IsSound(*list)) {
    const auto line =
        fmt::format("VersionFile Error : {0} {1}", url, answer.Ok() ? "no sound list" : answer.error);
    url == streamingAssetsPath ? LogMgr::Log(group, line)
                               : LogError("{}", line); // the client's own folder may lack bundles
    co_return;
  }
  for (VersionFileInfo& info : list->lst_version) {
    // Must follow `IsSound`, which examines the path as listed. For a remote list, `file_name` is
    // now the download URL and the key of `downloadedFileSizeDictionary`.
    info.file_name = url + PlaceOf(info);
    LogMgr::Log(group, "VersionFile {0} {1} {2} {3}", url, info.bundle_name, info.bundle_name_path,
                info.file_name);
    versionInfos->push_back(std::move(info));
  }
}

Routine AssetBundleManager::DownloadManifestFile(std::string url) {
  const Request request(url, largestList);
  co_await request.Answered();
  const WebAnswer& answer = request.call->Answer();
  if (answer.Ok()) manifest = AssetBundleManifest::Read(answer.body);
  if (!manifest)
    LogError("DownloadManifestFile Error : {0} {1}", url, answer.Ok() ? "damaged" : answer.error);
}

// Puts each bundle of the server in one of three lists: shipped, cached or to be downloaded. If
// the shipped list can't be read, `shipped` stays empty and they all go to `ClassifyByHash`.
Routine AssetBundleManager::ClassifyAssetBundles() {
  VersionInfos shipped;
  co_await DownloadVersionFile(streamingAssetsPath, &shipped);
  for (VersionFileInfo& info : remoteVersionInfos) {
    for (const std::string& scene : info.lst_scene) newSceneDictionary.try_emplace(scene, info.bundle_name);
    const auto own = std::ranges::find(shipped, info.bundle_name, &VersionFileInfo::bundle_name);
    const bool ships = own != shipped.end() && own->crc == info.crc && own->file_size == info.file_size;
    if (ships && !damagedShippedBundles.contains(info.bundle_name)) {
      // `LoadAssetBundle` reads the file from this path, so it replaces the server's address.
      info.file_name = fmt::format("{0}/{1}.unity3d", streamingAssetsPath, info.bundle_name_path);
      Append(filedAssetBundles, "filedAssetBundles", info);
    } else {
      ClassifyByHash(info);
    }
  }
}

void AssetBundleManager::ClassifyByHash(VersionFileInfo& info) {
  // Must come before the cache is built, because `BundleCache` takes `info` by value.
  if (manifest) info.hash = manifest->hashes[info.bundle_name_path];
  const BundleCache cache(info);
  // A bundle without a hash isn't counted as a download. `DownloadAssetBundle` asks the cache
  // again later, and fetches the bundle if it isn't there.
  if (info.hash.empty() || cache.IsCached()) return Append(cachedAssetBundles, "cachedAssetBundles", info);
  cache.ClearOtherVersions();
  downloadedFileSizeDictionary[info.file_name] = 0;
  downloadSize += info.file_size;
  Append(remoteAssetBundles, "remoteAssetBundles", info);
}

Routine AssetBundleManager::DownloadRemoteAssetBundles() {
  // The index advances only after a success. If the bundle at index 2 fails, the loop waits until
  // `stopDownloadException` is cleared elsewhere, and then tries index 2 again.
  for (downloadingIndex = 0; downloadingIndex < GetRemoteAssetBundleCount();) {
    co_await DownloadAssetBundle(remoteAssetBundles[downloadingIndex]);
    if (!stopDownloadException) {
      ++downloadingIndex;
      continue;
    }
    if (callbackDownloadException) callbackDownloadException();
    co_await Until([this] { return !stopDownloadException; });
  }
  remoteWWW.reset();
}

Routine AssetBundleManager::DownloadAssetBundle(VersionFileInfo info) {
  if (assetBundles.contains(info.bundle_name)) co_return;
  const BundleCache cache(info);
  std::optional<AssetFolder> assets;
  std::string error = "it is damaged, or can't be stored";
  if (cache.IsCached()) {
    // `Load` deletes a damaged archive, so the next attempt downloads it.
    assets = cache.Load();
  } else {
    const Request request(info.file_name, info.file_size);
    remoteWWW = BundleRequest{info.file_name, request.call};
    co_await request.Answered();
    const WebAnswer& answer = request.call->Answer();
    if (answer.Ok()) assets = cache.StoreAndLoad(answer.body);
    if (!answer.Ok()) error = answer.error;
  }
  if (!assets) {
    LogError("DownloadAssetBundle Error : {0} {1}", info.file_name, error);
    stopDownloadException = true;
    remoteWWW.reset();
    co_return;
  }
  downloadedFileSizeDictionary[info.file_name] = info.file_size;
  assetBundles[info.bundle_name] = {std::move(*assets), info.version, info.bundle_name};
  LogMgr::Log(group, "DownloadAssetBundle Success : {0} {1} {2}", info.file_name, info.bundle_name,
              info.version);
}

Routine AssetBundleManager::LoadLocalAssetBundles() {
  for (const VersionFileInfo& info : filedAssetBundles) LoadAssetBundle(info);
  // Loops over a copy, because `cachedAssetBundles` can change while the routine waits. The loop
  // above doesn't wait and needs none.
  for (const VersionFileInfo& info : VersionInfos(cachedAssetBundles)) co_await DownloadAssetBundle(info);
}

void AssetBundleManager::LoadAssetBundle(const VersionFileInfo& info) {
  auto assets = BundleCache(info).Unpack(ReadTextFile(info.file_name).value_or(""));
  if (!assets) {
    LogError("LoadAssetBundle Error : {0}", info.file_name);
    // The next `ClassifyAssetBundles` passes over the shipped copy because of this entry.
    damagedShippedBundles.insert(info.bundle_name);
    stopDownloadException = true;
    return;
  }
  assetBundles[info.bundle_name] = {std::move(*assets), info.version, info.bundle_name};
  LogMgr::Log(group, "LoadAssetBundle Success : {0}", info.bundle_name);
}

// The pointer leads into `remoteAssetBundles`, so it is only valid until that list changes. The
// result is null for a bundle that `LoadLocalAssetBundles` fetches, unless the remote list has its
// address too.
const VersionFileInfo* AssetBundleManager::GetCurrentDownloadingVersionInfo() const {
  if (!remoteWWW) return nullptr;
  const auto found = std::ranges::find(remoteAssetBundles, remoteWWW->url, &VersionFileInfo::file_name);
  return found == remoteAssetBundles.end() ? nullptr : &*found;
}

// Returns the full listed size of the current bundle, not the bytes received so far. Those come
// from `GetCurrentDownloadingAssetBundleBytes`.
std::int64_t AssetBundleManager::GetCurrentDownloadingFileDownloadedSize() const {
  const VersionFileInfo* info = GetCurrentDownloadingVersionInfo();
  return info ? info->file_size : 0;
}

std::int64_t AssetBundleManager::GetCurrentDownloadingAssetBundleBytes() const {
  return remoteWWW ? static_cast<std::int64_t>(remoteWWW->call->Received()) : 0;
}
