#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"

class SceneObject;

// A file that ships with the client or is in a bundle: text, picture, sound, template or state machine.
class Asset {
 public:
  virtual ~Asset() = default;
  virtual std::size_t MemorySize() const { return 0; } // approximate size in bytes
  std::string path; // path with which the asset was first requested
};

class TextAsset : public Asset {
 public:
  std::string text;
};

// A tree of objects that is copied to create others. It can be read, measured and changed, but
// no hooks run on it.
class TemplateAsset : public Asset {
 public:
  explicit TemplateAsset(std::unique_ptr<SceneObject> root);
  ~TemplateAsset() override;
  SceneObject& Root() const { return *root; }

 private:
  std::unique_ptr<SceneObject> root;
};

// Finds asset files by their path. Paths have no file extension, and ignore letter case.
class AssetFolder {
 public:
  // Adds the files in the folder. Files that were added earlier take precedence.
  void Add(const std::filesystem::path& folder);
  // If several files share a path, an extension such as ".png" selects one. Without one, returns any file
  // that can be read.
  std::optional<std::filesystem::path> Find(std::string_view path, std::string_view ending = {}) const;

 private:
  std::map<std::string, std::vector<std::filesystem::path>> files; // by path in lower case
};

// Set the folders with the files that ship with the client. Earlier folders take precedence.
void SetAssetFolders(std::vector<std::filesystem::path> folders);
void AddAssetFolder(const std::filesystem::path& folder);

// Finds files of assets that don't ship with the client.
using AssetSource =
    std::function<std::optional<std::filesystem::path>(std::string_view path, std::string_view ending)>;
void SetAssetSource(AssetSource source);

// Returns the file of an asset, or `nullopt` if there is none.
std::optional<std::filesystem::path> FindAssetFile(std::string_view path, std::string_view ending = {});

// Returns the same object to all callers. If the asset is missing or can't be read, logs an
// error and returns null.
std::shared_ptr<Asset> LoadAsset(std::string_view path, std::string_view ending = {});

// Returns the file extension of a class of assets, or "" if it has none of its own.
template <class T>
constexpr std::string_view EndingOf() {
  if constexpr (requires { T::ending; }) return T::ending;
  return {};
}

template <class T>
std::shared_ptr<T> LoadAssetAs(std::string_view path, std::string_view ending = EndingOf<T>()) {
  return std::dynamic_pointer_cast<T>(LoadAsset(path, ending));
}

// Returns the root of the template, or null if there is none.
Ref<SceneObject> LoadTemplate(std::string_view path);

// Registers the function that reads files with that extension. Call it once for each extension, before the
// first asset is loaded.
using AssetReader = std::function<std::shared_ptr<Asset>(const std::filesystem::path& file)>;
bool RegisterAssetReader(std::string ending, AssetReader reader);

std::vector<std::shared_ptr<Asset>> LoadedAssets();
// Deletes all loaded assets that no other code uses. Keeps templates, because code refers to them
// without owning them.
void UnloadUnusedAssets();
void ForgetAssets();

std::optional<std::string> ReadTextFile(const std::filesystem::path& file);
