#include <filesystem>

#include "engine/base/unicode.h"
#include "engine/drawing/font.h"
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

// The machine's own font may have further signs, but other machines lack them.
TEST_F(AssetCheckTest, TheClientShipsTheColouredSignsOfAllAtlases) {
  constexpr char32_t firstPicture = 0x2000, shipped = U'⚔';
  const Font& ours = PictureFont(shipped);
  ASSERT_TRUE(ours.Has(shipped));
  for (const std::string& path : FilesOf(".atlas")) {
    for (const char32_t sign : ToUtf32(*ReadTextFile(*FindAssetFile(path, ".atlas")))) {
      const Font& font = PictureFont(sign);
      EXPECT_TRUE(sign < firstPicture || &font == &ours || !font.Has(sign))
          << path << " has " << ToUtf8(sign) << ": run tools/make_sign_font.py";
    }
  }
}
