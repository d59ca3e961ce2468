/*
 * Checks where AssetBundleManager finds an asset: among the shipped files or in a downloaded
 * bundle that is picked by the path's last folder. Shipped files and bundles live in separate
 * temporary folders, so the text that comes back tells which source has answered. Scenes take
 * another way, through a dictionary from scene name to bundle.
 */
#include "core/resources/asset_bundle_manager.h"

#include <gmock/gmock.h>

#include <fstream>

#include "core/settings/game_setting.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"
#include "kit/temporary_folder.h"

using testing::ElementsAre;

namespace {

class AssetBundleTest : public HeadlessGame {
 public:
  AssetBundleTest() : manager(NewObject("Bundles").Add<AssetBundleManager>()) {
    // The settings are a singleton and one test switches bundles off, so they are put back to
    // their defaults before each test.
    GameSetting::GetInstance() = {};
    AllowErrors("Select_language is not exist");
    shipped.Write("Data/Skill/Shipped.txt", "shipped");
  }

  // Can be called repeatedly for one bundle: the folder and the dictionary entry are made on first
  // use, and the file has to be written before the folder is added.
  void AddBundle(const std::string& name, std::string_view file, std::string_view text) {
    std::filesystem::create_directories(downloads.path / name);
    std::ofstream(downloads.path / name / file) << text;
    manager.assetBundles[name].assetBundle.Add(downloads.path / name);
  }
  static std::string Text(std::string_view path) {
    const auto asset = AssetBundleManager::Load<TextAsset>(path);
    return asset ? asset->text : "none";
  }

  AssetFiles shipped;
  TemporaryFolder downloads;
  AssetBundleManager& manager;
};

} // namespace

TEST_F(AssetBundleTest, SplitsPathsAtTheirFolders) {
  // Slashes win over backslashes, which split a path only if it has no slash. Empty parts are
  // kept, and a path without any folder gives an empty list.
  EXPECT_THAT(AssetBundleManager::SplitAssetBundlePath("A/B//c\\d"), ElementsAre("A", "B", "", "c\\d"));
  EXPECT_THAT(AssetBundleManager::SplitAssetBundlePath("A\\b"), ElementsAre("A", "b"));
  EXPECT_THAT(AssetBundleManager::SplitAssetBundlePath("A"), ElementsAre());
}

TEST_F(AssetBundleTest, TheLastFolderNamesTheBundle) {
  ExpectError("there is no asset");
  AddBundle("skill", "fireball.txt", "hot");
  AddBundle("skill", "shipped.txt", "newer");
  EXPECT_EQ(Text("Prefabs/Skill/FireBall"), "hot");
  EXPECT_EQ(Text("Prefabs\\Skill\\FireBall"), "hot");
  // The skill bundle has a file of this name too, but the shipped one goes first.
  EXPECT_EQ(Text("Data/Skill/Shipped"), "shipped");
  for (const char* missing : {"FireBall", "Prefabs/Skill/", "Prefabs/Monster/FireBall", ""}) {
    EXPECT_EQ(Text(missing), "none") << missing;
  }
  GameSetting::GetInstance().useAssetBundle = false;
  EXPECT_EQ(Text("Prefabs/Skill/FireBall"), "none");
}

TEST_F(AssetBundleTest, ScenesComeFromTheirBundle) {
  AddBundle("forest", "level_a.scene", R"(<scene name="Level_A"><object at="Tree"/></scene>)");
  // The dictionary's key carries the .unity ending, while LoadScene is given the bare name.
  manager.newSceneDictionary["Level_A.unity"] = "forest";
  manager.LoadScene("Level_A");
  Frame();
  EXPECT_TRUE(FindObject("Tree"));
}
