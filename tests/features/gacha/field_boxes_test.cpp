/*
 * Plays the window for boxes collected in the field by tapping its buttons in a practice game, and
 * compares what the client shows with what the practice server holds. The boxes exist twice: in
 * the client's GameItem, which Boxes() counts, and in the Leader of the practice player. Each test
 * starts with Open(), and where boxes are opened, Take() dismisses the reward at the end.
 */
#include "features/gacha/ui_world_map_inventory.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "practice/world/debug_commands.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "world/windows/ui_world_map.h"

namespace {

constexpr std::string_view freeButton = "ButtonGroup/btn_Free", cashButton = "ButtonGroup/btn_Cash";
constexpr std::string_view accept = "DirectItemSlot/Btn_Confirm", skip = "DirectItemSlot/Btn_Skip";

// The veteran's boxes: two with materials and one with a piece of equipment.
class FieldBoxes : public FieldGame {
 public:
  // The fatal check leaves just this function, so a test that calls Open() plainly runs on after a
  // failure.
  void Open() {
    UI_WorldMap::instance->OpenGachaInventory();
    Frame(15);
    ASSERT_TRUE(Window() && Window()->isInventoryOpen());
  }
  static Ref<UI_WorldMap_Inventory> Window() { return UI_WorldMap_Inventory::instance; }
  static GameItem& Bag() { return *GameItem::instance; }
  static std::size_t Boxes() { return Bag().userGachaInventoryInfo.lstItem.size(); }
  // Five beads make one box: with no boxes left, CollectBeads(5) brings Boxes() to 1.
  void CollectBeads(int count) {
    for (int i = 0; i < count; ++i) practice::RunDebugCommand(server.world, "bead");
    Frame(3);
  }
  // Takes the reward that is shown.
  void Take() {
    // The skip button appears some time after the boxes are gone, so it has to be awaited before
    // the tap.
    ASSERT_TRUE(InTime([] { return IsShown(skip); }));
    Tap(skip);
    Tap(accept);
    Wait(0.5);
    EXPECT_FALSE(IsShown(accept));
  }
};

} // namespace

TEST_F(FieldBoxes, OpenForFreeAndThenForAPrice) {
  Open();
  ExpectGoodLooks("GachaInventory");
  EXPECT_FALSE(IsShown(cashButton)); // nobody has to pay now
  const int pieces = Bag().GetInventoryAllItemCount();
  Tap(freeButton);
  ASSERT_TRUE(InTime([] { return Boxes() == 0; }));
  Tap(IsShown(cashButton) ? cashButton : freeButton); // the second touch of a double one
  Frame(3);
  EXPECT_FALSE(IsShown("UI_Tooltip")) << "it would say that there are no boxes";
  // Three boxes are opened but the count rises by one, as just one of them holds a piece of
  // equipment.
  EXPECT_EQ(Bag().GetInventoryAllItemCount(), pieces + 1);
  ASSERT_NO_FATAL_FAILURE(Take());
  EXPECT_EQ(server.world.TimesReceived(WorldMap_CM_Protocol::FIELD_CM_ITEM_OPEN), 1);
  EXPECT_FALSE(SupportManager::instance->IsPopup());

  CollectBeads(5);
  EXPECT_EQ(Boxes(), 1u);
  Open();
  // The free opening was used moments ago, so a little less than four hours are left. Leaving out
  // the seconds gives the check up to a minute of tolerance.
  EXPECT_TRUE(TextAt("btn_Free/lbl_Time").starts_with("03:59:"));
  const std::int64_t gold = UserInfo::instance().GetGold();
  Tap(cashButton);
  ASSERT_TRUE(InTime([] { return Boxes() == 0; }));
  EXPECT_NE(UserInfo::instance().GetGold(), gold);
  // If the window is closed during the opening, it shows the contents at once.
  Back();
  ASSERT_NO_FATAL_FAILURE(Take());
  Open();
  // A paid opening doesn't change the time of the free one.
  EXPECT_TRUE(TextAt("btn_Free/lbl_Time").starts_with("03:59:"));
}

TEST_F(FieldBoxes, AreKeptWhenTheAnswerComesLateOrIsRefused) {
  Open();
  // Moves the free opening a minute ahead on the server alone. The client still offers it, the
  // server refuses, and the three boxes must stay.
  Client().player->Leader().freeOpening = server.world.SecondsSince1970() + 60;
  Tap(freeButton);
  Frame(10);
  EXPECT_EQ(Boxes(), 3u);

  const int pieces = Bag().GetInventoryAllItemCount();
  Tap(cashButton);
  Back(); // before the answer
  ASSERT_TRUE(InTime([] { return Boxes() == 0; }));
  EXPECT_EQ(Bag().GetInventoryAllItemCount(), pieces + 1);
  ASSERT_NO_FATAL_FAILURE(Take());
}

TEST_F(FieldBoxes, ArriveWhileTheBagIsOpenAndNeedRoom) {
  Open();
  CollectBeads(1);
  // A single bead lights the first place. The fifth turns the beads into a box, so the light is
  // out again further down.
  EXPECT_TRUE(InTime([] { return IsShown("spt_BeadBG_01/spt_BeadIcon"); }));
  CollectBeads(4);
  Wait(5);
  EXPECT_EQ(Boxes(), 4u);
  EXPECT_TRUE(IsShown("Item_04/spt_Item_Icon"));
  EXPECT_FALSE(IsShown("spt_BeadBG_01/spt_BeadIcon"));

  Tap("Item_04");
  EXPECT_TRUE(IsShown("Frame/SelectReward"));
  // A second tap on the same box closes its list of rewards.
  Tap("Item_04");
  EXPECT_FALSE(IsShown("Frame/SelectReward"));

  Tap("Item_12");
  Frame(5);
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  EXPECT_TRUE(InTime([] { return Bag().userGachaInventoryInfo.inventorySize == 11; }));

  // Fills client and server alike up to the new size of 11. Five more beads would make a twelfth
  // box, which neither side may add.
  Bag().userGachaInventoryInfo.lstItem.assign(11, 101);
  Client().player->Leader().boxes.assign(11, 101);
  CollectBeads(5);
  Wait(5);
  EXPECT_EQ(Boxes(), 11u);
  EXPECT_EQ(Client().player->Leader().boxes.size(), 11u);
}

TEST_F(FieldBoxes, ALevelFromThemLetsTheHuntGoOn) {
  practice::Hero& hero = Client().player->Leader();
  const int level = hero.Level();
  // One point short of the next level, so the experience from the boxes is enough to reach it.
  hero.totalExp = practice::ExpOfLevel(level + 1) - 1;
  Hero()->AutoStart(QuestTitleType::MONSTER, 20010002);
  Open();
  Tap(freeButton);
  ASSERT_TRUE(InTime([level] { return UserInfo::instance().GetLevel() == level + 1; }));
  ASSERT_TRUE(InTime([] { return IsShown(skip); }));
  // The automatic hunt pauses while the reward is on show and must resume by itself after Take().
  EXPECT_TRUE(Hero()->IsAutoPause());
  ASSERT_NO_FATAL_FAILURE(Take());
  EXPECT_TRUE(Hero()->IsAuto() && !Hero()->IsAutoPause());
}
