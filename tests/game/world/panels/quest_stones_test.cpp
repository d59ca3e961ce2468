/*
 * Checks that collected quest stones turn into boxes in the small bag, that boxes can be opened,
 * and that memory fragments are counted. Collect() gives stones through the practice server's
 * debug command, while Boxes() and Stones() read the client's bag and the stone icons. A full row
 * is shown for a while before its box arrives, so the waits between these calls are part of what
 * is tested.
 */
#include "core/settings/game_option.h"
#include "engine/widgets/sprite.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "practice/world/debug_commands.h"
#include "world/panels/ui_inven_mmo.h"
#include "world/panels/ui_quest_stones.h"
#include "world/windows/ui_world_map.h"

namespace {

class QuestStones : public FieldGame {
 public:
  void Collect(int count) {
    for (int i = 0; i < count; ++i) practice::RunDebugCommand(server.world, "bead");
    Frame(3);
  }
  static int Boxes() { return UI_Inven_mmo::instance->GetItemBoxCount(); }
  static int Stones() {
    // A stone counts as collected when its sprite is enabled; the objects of all slots exist in
    // any case.
    const auto isSeen = [](int slot) {
      const auto stone = UI_QuestStones::instance->Object().Find(fmt::format("spt_QuestStone_{}", slot));
      return stone->Get<Sprite>()->Enabled();
    };
    return static_cast<int>(
        std::ranges::count_if(std::views::iota(0, UI_QuestStones::DRAGONBALL_MAX), isSeen));
  }
};

} // namespace

TEST_F(QuestStones, BringABoxIntoTheSmallBagRowAfterRow) {
  const int before = Boxes();
  Collect(7); // two of them belong to the next row
  // The row of five is shown first: its box must still be missing after 6.5 seconds and be there a
  // second later.
  Wait(6.5);
  EXPECT_EQ(Boxes(), before);
  Wait(1);
  EXPECT_EQ(Boxes(), before + 1);
  // The two left over and these three make the second row, the next five the third. That is 15
  // stones in all, and three boxes.
  Collect(3);
  Collect(5); // completes a second row while the first one is still shown
  Wait(8);
  EXPECT_EQ(Boxes(), before + 3);
}

// The main menu hides the stones, but the hunt continues.
TEST_F(QuestStones, AreNotHeldUpByTheMainMenu) {
  const int before = Boxes();
  Collect(5);
  UI_WorldMap::instance->FadeIN_MainCategory();
  Collect(2);
  UI_WorldMap::instance->FadeOUT_MainCategory();
  // There is no wait here: opening the menu must not delay the box, and the two later stones
  // already belong to a new row.
  EXPECT_EQ(Boxes(), before + 1);
  EXPECT_EQ(Stones(), 2);
  Collect(1);
  // Gives anything left over from the interrupted show time to run out. It must not clear the new
  // row's three stones.
  Wait(4.5);
  EXPECT_EQ(Stones(), 3);
}

TEST_F(QuestStones, BringBoxesThatCanBeOpenedInEitherEdition) {
  GameOption::instance->servermode = e_Server_Mode::KW; // this edition has no shortcut to the boxes
  Tap("QuickBag/Tabs/btn_Inven");
  Frame(2);
  Tap("btn_UnpackGachya");
  Frame(2);
  EXPECT_TRUE(IsShown("GachaInventory"));
  EXPECT_FALSE(IsShown("btn_UnpackGachya"));
}

TEST_F(QuestStones, MemoryFragmentsAreCountedAsTheServerDoes) {
  const auto count = [] { return UserInfo::instance().GetCurrentCharacterStatus().MFragment; };
  EXPECT_EQ(count(), 0);
  for (int i = 0; i < 2; ++i) practice::RunDebugCommand(server.world, "fragment");
  Frame(3);
  EXPECT_EQ(count(), 2);
  Wait(0.6);
  EXPECT_EQ(TextAt("UI/Field/Fragments/Count/Number"), "2");
}
