#include <filesystem>

#include "engine/input.h"
#include "engine/label.h"
#include "engine/template.h"
#include "kit/headless_game.h"

namespace {

class AssetCheckTest : public HeadlessGame {
 public:
  // The paths of all files of a kind that ship with the client, without their ending.
  static std::vector<std::string> FilesOf(std::string_view ending) {
    std::vector<std::string> paths;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ASSETS)) {
      if (entry.path().extension() != ending) continue;
      paths.push_back(std::filesystem::relative(entry.path(), ASSETS).replace_extension().generic_string());
    }
    return paths;
  }
};

} // namespace

// A misspelt name in any of them is a logged error.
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

TEST_F(AssetCheckTest, TheShowroomPlays) {
  LoadScene("Showroom");
  Frame(3);
  Tap("UI/Window/Name");
  Type("Mira");
  Strike(Key::Return);
  EXPECT_EQ(FindObject("UI/News/Label")->Get<Label>()->Text(), "Welcome, Mira!");

  Wait(0.5); // for the window to open
  const Bitmap picture = Look();
  const std::uint8_t* grass = picture.At(300, 690);
  const std::uint8_t* button = picture.At(1060, 655); // blue
  EXPECT_GT(grass[1], grass[2] + 30);
  EXPECT_GT(button[2], button[0] + 60);
  EXPECT_THAT(log, testing::IsEmpty());
}
