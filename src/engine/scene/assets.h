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

// What ships with the client or comes in a bundle: texts, pictures, sounds, templates, state machines.
class Asset {
 public:
  virtual ~Asset() = default;
  virtual std::size_t MemorySize() const { return 0; } // bytes, of what is large in it
  std::string path; // as it was asked for first
};

class TextAsset : public Asset {
 public:
  std::string text;
};

// A tree of objects that is copied to make others. It can be read, measured and changed; no hook runs on it.
class TemplateAsset : public Asset {
 public:
  explicit TemplateAsset(std::unique_ptr<SceneObject> root);
  ~TemplateAsset() override;
  SceneObject& Root() const { return *root; }

 private:
  std::unique_ptr<SceneObject> root;
};

// The files of assets, found by a path that leaves the file's ending out and ignores letter case.
class AssetFolder {
 public:
  // What is there already comes first.
  void Add(const std::filesystem::path& folder);
  // An ending such as ".png" picks the kind of the file where several share a path; without one, any kind
  // that can be read will do.
  std::optional<std::filesystem::path> Find(std::string_view path, std::string_view ending = {}) const;

 private:
  std::map<std::string, std::vector<std::filesystem::path>> files; // by lower-case path
};

// The folders of what ships with the client, the first before the others.
void SetAssetFolders(std::vector<std::filesystem::path> folders);
void AddAssetFolder(const std::filesystem::path& folder);

// Asked for the files of assets that don't ship with the client.
using AssetSource =
    std::function<std::optional<std::filesystem::path>(std::string_view path, std::string_view ending)>;
void SetAssetSource(AssetSource source);

// The file of an asset; none when there is no such path.
std::optional<std::filesystem::path> FindAssetFile(std::string_view path, std::string_view ending = {});

// The same object serves every caller. A missing or unreadable asset is logged and reads as none.
std::shared_ptr<Asset> LoadAsset(std::string_view path, std::string_view ending = {});

// The kinds of assets that have a file ending of their own name it.
template <class T>
constexpr std::string_view EndingOf() {
  if constexpr (requires { T::ending; }) return T::ending;
  return {};
}

template <class T>
std::shared_ptr<T> LoadAssetAs(std::string_view path, std::string_view ending = EndingOf<T>()) {
  return std::dynamic_pointer_cast<T>(LoadAsset(path, ending));
}

// The root of the template at that path; none when there isn't any.
Ref<SceneObject> LoadTemplate(std::string_view path);

// Which function reads files of an ending. Called once for each, before the first asset loads.
using AssetReader = std::function<std::shared_ptr<Asset>(const std::filesystem::path& file)>;
bool RegisterAssetReader(std::string ending, AssetReader reader);

std::vector<std::shared_ptr<Asset>> LoadedAssets();
// Lets go of all loaded assets that nobody holds. Templates stay: they are referred to without being held.
void UnloadUnusedAssets();
void ForgetAssets();

std::optional<std::string> ReadTextFile(const std::filesystem::path& file);
