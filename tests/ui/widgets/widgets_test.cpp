/*
 * Checks the helpers that set sprites, update widgets by path, look widgets up in a window and
 * attach effects. Assets are small files or templates written by each test, so names, sizes and
 * offsets are known. Failures that should be reported are either announced beforehand with
 * ExpectError or looked up in the log.
 */
#include <gtest/gtest.h>

#include "core/helpers/widgets_by_path.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"
#include "ui/widgets/ngui_container.h"
#include "ui/widgets/sprites_and_widgets.h"

namespace CM = CommonMethod;

namespace {

class WidgetHelpersTest : public HeadlessGame {
 public:
  AssetFiles files;
};

} // namespace

TEST_F(WidgetHelpersTest, SpritesBringTheirAtlasAlong) {
  ExpectError("No/Atlas.atlas");
  files.Write("UI/prefab/HUD.atlas",
              R"(<atlas><sprite name="coin" size="20 20"/><sprite name="gem" size="30 30"/></atlas>)");
  // One sprite goes through all cases, so their order matters. The first path names an atlas, and
  // the bare names after it are found in that atlas, even after a failed path has blanked the
  // sprite.
  Sprite& sprite = NewObject("Icon").Add<Sprite>();
  const struct {
    const char* path;
    const char* name;
    float width;
  } cases[] = {
      {"UI/prefab/HUD/coin", "coin", 20},
      {"gem", "gem", 30},
      {"No/Atlas/coin", " ", 0},
      {"coin", "coin", 20},
      {"", " ", 0},
  };
  for (const auto& [path, name, width] : cases) {
    CM::SetSprite(sprite, path);
    EXPECT_EQ(sprite.Name(), name) << path;
    EXPECT_EQ(sprite.NaturalSize().x, width) << path;
  }
}

TEST_F(WidgetHelpersTest, WidgetsAreUpdatedByPath) {
  const Ref<SceneObject> window = Template(R"(<template name="Window">
    <label at="Frame/Title"/>
    <object at="Frame/Empty"/>
  </template>)")
                                      ->Copy();
  // Hidden first, to show that updating the text also makes the label visible.
  window->Find("Frame/Title")->SetActive(false);
  CM::UpdateUILabel(*window, "Frame/Title", "Hello");
  EXPECT_TRUE(window->Find("Frame/Title")->Shown());
  EXPECT_EQ(CM::GetUILabel(*window, "Frame/Title")->Text(), "Hello");
  // The object exists but carries no sprite, so the update ends in a log entry.
  CM::UpdateUISprite(*window, "Frame/Empty", "coin");
  EXPECT_TRUE(Logged("[CommonMethod : UpdateUISprite] Fial. UISprite Find. Transform Name = Empty,"));
}

TEST_F(WidgetHelpersTest, AWindowFindsItsWidgetsByNameOrPath) {
  const Ref<SceneObject> window = Template(R"(<template name="Window">
    <label at="Frame/Body/Title"/>
    <object at="Frame/Body/Empty"/>
  </template>)")
                                      ->Copy();
  NGUIContainer widgets(window);
  // The path may leave out its beginning: Body/Title finds Frame/Body/Title.
  const Ref<Label> title = widgets.GetNGUI<Label>("Body/Title");
  EXPECT_EQ(title, window->Find("Frame/Body/Title")->Get<Label>());
  EXPECT_EQ(widgets.GetNGUI<Label>("Title"), title);
  // The name is found, but the object has no widget of this kind, so the result is empty.
  EXPECT_FALSE(widgets.GetNGUI<Sprite>("Title"));
  ExpectError("there is no widget Window(Clone)/Nowhere");
  EXPECT_FALSE(widgets.GetNGUI<Label>("Nowhere"));
  // After this a search for the old name would find nothing, so success shows that the earlier
  // result was remembered.
  title->Object().name = "Renamed";
  EXPECT_EQ(widgets.GetNGUI<Label>("Title"), title); // found again without a search
  EXPECT_FALSE(NGUIContainer().GetNGUI<Label>("Title"));
}

TEST_F(WidgetHelpersTest, AnEffectIsAttachedOnce) {
  ExpectError("FX_Missing");
  // The template sits at x = 2, so a position of 0 below shows that attaching resets it.
  files.Write("Prefabs/Effect/FX_Glow.template", R"(<template name="FX_Glow" x="2"/>)");
  const Ref<SceneObject> hero = NewObject("Hero");
  const Ref<SceneObject> glow = CM::AttachEffect(hero, "FX_Glow");
  ASSERT_TRUE(glow);
  EXPECT_EQ(glow->LocalPosition(), Vec3(0));
  // Attaching the same effect again returns the child already there, and the hero keeps one child.
  EXPECT_EQ(CM::AttachEffect(hero, "FX_Glow"), glow);
  EXPECT_EQ(hero->ChildCount(), 1u);
  EXPECT_FALSE(CM::AttachEffect(hero, "FX_Missing"));
}
