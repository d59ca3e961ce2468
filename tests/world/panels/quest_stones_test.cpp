/*
 * Checks that news from the practice server reaches the bag and the counters: beads fill rows that
 * bring boxes, and fragments are counted. News is sent first, then frames and waiting let it
 * arrive and be shown.
 */
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "practice/world/news.h"
#include "world/panels/ui_inven_mmo.h"

namespace {

class QuestStones : public FieldGame {
 public:
  void Collect(int count) {
    for (int i = 0; i < count; ++i) practice::TellNews(server.world, "bead");
    Frame(3);
  }
  static int Boxes() { return UI_Inven_mmo::instance->GetItemBoxCount(); }
};

} // namespace

TEST_F(QuestStones, BringABoxIntoTheSmallBagRowAfterRow) {
  const int before = Boxes();
  Collect(7); // two are of the next row
  Wait(6.5);
  EXPECT_EQ(Boxes(), before);
  Wait(1);
  EXPECT_EQ(Boxes(), before + 1);
  // Five beads make a row: 2 + 3 fill the second, and the next five the third.
  Collect(3);
  Collect(5); // a second row while the first is still shown
  Wait(8);
  EXPECT_EQ(Boxes(), before + 3);
}

TEST_F(QuestStones, MemoryFragmentsAreCountedAsTheServerDoes) {
  const auto count = [] { return UserInfo::instance().GetCurrentCharacterStatus().MFragment; };
  EXPECT_EQ(count(), 0);
  for (int i = 0; i < 2; ++i) practice::TellNews(server.world, "fragment");
  Frame(3);
  EXPECT_EQ(count(), 2);
  Wait(0.6);
  EXPECT_EQ(TextAt("UI/Field/Fragments/Count/Number"), "2");
}
