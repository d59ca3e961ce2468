/*
 * Checks that NotifyChanged only marks a change and that the next frame tells the listeners, once
 * for both notices.
 */
#include "player/changes.h"

#include "engine/scene/kind.h"
#include "kit/headless_game.h"

namespace {

using Changes = HeadlessGame;

struct ChangeHearer : Component {
  static void Describe(Kind<ChangeHearer>&) {}
};
COMPONENT(ChangeHearer);

} // namespace

TEST_F(Changes, AreHeardOnceAFrameByWhoStillLivesAlsoWhileHidden) {
  SceneObject& shown = NewObject("shown");
  SceneObject& hidden = NewObject("hidden");
  SceneObject& gone = NewObject("gone");
  std::string heard;
  const auto listen = [&heard](SceneObject& hearer, Change what, char word) {
    OnChange(hearer.Add<ChangeHearer>(), what, [&heard, word] { heard += word; });
  };
  listen(shown, Change::Purse, 's');
  listen(shown, Change::Bag, 'b');
  listen(hidden, Change::Purse, 'h');
  listen(gone, Change::Purse, 'g');
  hidden.SetActive(false);
  gone.Destroy();
  Frame();

  NotifyChanged(Change::Purse);
  NotifyChanged(Change::Purse);
  EXPECT_EQ(heard, "");
  Frame();
  // The hidden object hears the change too. The listener for Bag stays silent, as does the one on
  // the destroyed object, and a further frame repeats nothing.
  EXPECT_EQ(heard, "sh");
  Frame();
  EXPECT_EQ(heard, "sh");
}
