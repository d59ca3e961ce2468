/*
 * Finds asset files by path, reads them with the reader for their extension and shares the
 * results. LoadAsset asks FindAssetFile for the file, then looks in the cache, and only then calls
 * a reader, which may itself load further assets. Folders, readers and cache are in one store
 * without a lock, so calls must not overlap between threads.
 */
#include "engine/scene/assets.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <set>

#include "engine/base/log.h"
#include "engine/base/unicode.h"
#include "engine/scene/asset_faults.h"
#include "engine/scene/object.h"
#include "engine/scene/template.h"

namespace {

struct AssetStore {
  AssetFolder shipped;
  AssetSource source;
  std::map<std::string, AssetReader> readers; // by file extension
  std::map<std::filesystem::path, std::shared_ptr<Asset>> loaded;
  std::set<std::filesystem::path> loading;
};

// Created at the first call, since RegisterAssetReader may run from static initializers of other
// files before this file's own have run.
AssetStore& Store() {
  static AssetStore store;
  return store;
}

std::shared_ptr<Asset> ReadTextAsset(const std::filesystem::path& file) {
  auto text = ReadTextFile(file);
  if (!text) return nullptr;
  auto asset = std::make_shared<TextAsset>();
  asset->text = std::move(*text);
  return asset;
}

std::shared_ptr<Asset> ReadTemplateAsset(const std::filesystem::path& file) {
  const auto text = ReadTextFile(file);
  return text ? std::make_shared<TemplateAsset>(TemplateReader(*text, file.string()).Finish()) : nullptr;
}

template <class... Values>
std::shared_ptr<Asset> Fail(fmt::format_string<Values...> format, Values&&... values) {
  AssetFaults::Report(fmt::format(format, std::forward<Values>(values)...));
  return nullptr;
}

const bool readersRegistered =
    RegisterAssetReader(".template", &ReadTemplateAsset) && RegisterAssetReader(".csv", &ReadTextAsset) &&
    RegisterAssetReader(".txt", &ReadTextAsset) && RegisterAssetReader(".glsl", &ReadTextAsset) &&
    RegisterAssetReader(".json", &ReadTextAsset) && RegisterAssetReader(".xml", &ReadTextAsset);

} // namespace

TemplateAsset::TemplateAsset(std::unique_ptr<SceneObject> root) : root(std::move(root)) {}
TemplateAsset::~TemplateAsset() = default;

std::optional<std::string> ReadTextFile(const std::filesystem::path& file) {
  std::error_code error;
  const auto size = std::filesystem::file_size(file, error);
  std::ifstream stream(file, std::ios::binary);
  // After an error the size isn't usable, so this check must come before the string is allocated.
  if (error || !stream) return std::nullopt;
  std::string text(size, '\0');
  stream.read(text.data(), static_cast<std::streamsize>(size));
  return text;
}

bool RegisterAssetReader(std::string ending, AssetReader reader) {
  return Store().readers.emplace(std::move(ending), std::move(reader)).second;
}

void AssetFolder::Add(const std::filesystem::path& folder) {
  std::error_code error;
  std::vector<std::filesystem::path> found;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
    if (entry.is_regular_file()) found.push_back(entry.path());
  }
  if (error) return LogError("the asset folder {} can't be read: {}", folder.string(), error.message());
  // Directory order is unspecified. Sorting fixes which of several files with one path comes
  // first, such as door.csv before door.txt.
  std::sort(found.begin(), found.end());
  for (const auto& file : found) {
    // Art/Door.png below the folder gets the key art/door.
    const auto path = file.lexically_relative(folder).replace_extension();
    files[LowerCase(path.generic_string())].push_back(file);
  }
}

std::optional<std::filesystem::path> AssetFolder::Find(std::string_view path, std::string_view ending) const {
  const auto found = files.find(LowerCase(path));
  if (found == files.end()) return std::nullopt;
  for (const auto& file : found->second) {
    // Without an ending, files that have no reader are passed over: for notes.bak and notes.txt,
    // the second is returned.
    const bool known =
        ending.empty() ? Store().readers.contains(file.extension()) : file.extension() == ending;
    if (known) return file;
  }
  return std::nullopt;
}

void SetAssetFolders(std::vector<std::filesystem::path> folders) {
  Store().shipped = {};
  for (const auto& folder : folders) AddAssetFolder(folder);
}

void AddAssetFolder(const std::filesystem::path& folder) {
  Store().shipped.Add(folder);
}

void SetAssetSource(AssetSource source) {
  Store().source = std::move(source);
}

std::optional<std::filesystem::path> FindAssetFile(std::string_view path, std::string_view ending) {
  auto file = Store().shipped.Find(path, ending);
  if (!file && Store().source) file = Store().source(path, ending);
  return file;
}

std::shared_ptr<Asset> LoadAsset(std::string_view path, std::string_view ending) {
  const auto file = FindAssetFile(path, ending);
  if (!file) {
    AssetFaults::ReportMissing(fmt::format("{}{}", path, ending));
    return nullptr;
  }
  // The key is the file, not the requested path, so requests that differ in letter case or ending
  // share one object.
  if (const auto found = Store().loaded.find(*file); found != Store().loaded.end()) return found->second;
  const auto reader = Store().readers.find(file->extension());
  if (reader == Store().readers.end()) return Fail("no kind of asset has the ending of {}", file->string());
  // If template A contains B and B contains A, the inner request for A is stopped here, because A
  // isn't in the cache yet, and gets null instead of recursing endlessly.
  if (!Store().loading.insert(*file).second) return Fail("{} contains itself", file->string());
  auto asset = reader->second(*file);
  Store().loading.erase(*file);
  if (!asset) return Fail("{} can't be read", file->string());
  asset->path = path;
  Store().loaded.emplace(*file, asset);
  return asset;
}

Ref<SceneObject> LoadTemplate(std::string_view path) {
  // The result doesn't own the asset. The root stays alive because the store keeps templates until
  // ForgetAssets.
  const auto asset = LoadAssetAs<TemplateAsset>(path, ".template");
  return asset ? Ref<SceneObject>(asset->Root()) : nullptr;
}

std::vector<std::shared_ptr<Asset>> LoadedAssets() {
  std::vector<std::shared_ptr<Asset>> assets;
  for (const auto& [file, asset] : Store().loaded) assets.push_back(asset);
  return assets;
}

void UnloadUnusedAssets() {
  std::erase_if(Store().loaded, [](const auto& entry) {
    // A count of 1 is the store's own pointer. An asset that was held only by one erased later in
    // this pass stays until the next call.
    return entry.second.use_count() == 1 && !std::dynamic_pointer_cast<TemplateAsset>(entry.second);
  });
}

// Unlike UnloadUnusedAssets, drops templates too. Assets held elsewhere live on, but a later load
// makes a second object.
void ForgetAssets() {
  Store().loaded.clear();
}
