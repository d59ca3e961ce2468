#include <filesystem>

#include "engine/scene/template.h"
#include "kit/headless_game.h"

namespace {

class AssetCheckTest : public HeadlessGame {
 public:
  // Returns the paths of all files of that kind, shipped or in bundles, without their ending.
  static std::vector<std::string> FilesOf(std::string_view ending) {
    std::vector<std::string> paths;
    for (const char* folder : {ASSETS, "bundles"}) {
      for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ending) continue;
        paths.push_back(std::filesystem::relative(entry.path(), folder).replace_extension().generic_string());
      }
    }
    return paths;
  }
};

} // namespace

// Loads all templates, scenes, atlases and animation states. A misspelt name in one of them logs an error,
// which fails the test.
TEST_F(AssetCheckTest, AllThatPeopleWroteIsSound) {
  for (const std::string& path : FilesOf(".template")) EXPECT_TRUE(LoadTemplate(path)) << path;
  for (const std::string& path : FilesOf(".scene")) {
    TemplateReader(*ReadTextFile(*FindAssetFile(path, ".scene")), path).Finish();
  }
  for (const std::string ending : {".atlas", ".states"}) {
    for (const std::string& path : FilesOf(ending)) EXPECT_TRUE(LoadAsset(path, ending)) << path;
  }
  EXPECT_THAT(log, testing::IsEmpty());
}
