/*
 * Plays through turning pieces of gear and soul stones into higher ones, with a client window on
 * one side and a practice server's bag on the other. Most tests put a piece into the bag, open the
 * window on it, tap through the panel and wait with InTime until the answer has changed the
 * client's items. Amounts are read before the request, so that the exact difference shows what was
 * spent. The last two tests write the server's answer themselves and hand it to Handle, to set a
 * moment or a content that tapping wouldn't produce.
 */
#include <gmock/gmock.h>

#include "engine/widgets/tap_target.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"
#include "practice/items/random_options.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "tables/local_text.h"
#include "ui/popups/item_popups.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

// Objects are found by partial paths, so the tests also use shorter ones, such as
// "Materia_SoulStone/Title".
constexpr std::string_view combine = "Group_Combine/Popup/Frame/Btn_Combine",
                           make = "Group_Combine/Popup/Frame/Materials/Materia_SoulStone/Btn_Make",
                           rate = "Group_Combine/Popup/Frame/CombineInfoGroup/LB_Rate",
                           result = "UI_Popup_CombineResult/Frame/MainPopup",
                           confirm = "UI_Popup_CombineResult/Frame/MainPopup/Btn_Close";
constexpr std::int32_t fineSword = 11012001, rareSword = 11013001, firstStone = 41001001,
                       secondStone = 41002001, catalyst = 43001001;

class Combining : public UpgradeGame {
 public:
  // The level is captured by value, and the callback sets it on the new piece. The returned unique
  // id stays the same when the piece changes its grade, so tests can follow the piece by it.
  std::int64_t AddGrown(std::int32_t tableId, std::uint8_t level) {
    return AddPiece([level](CSPACKET_EQUIPITEMINFO& piece) { piece.level = level; }, tableId);
  }
};

} // namespace

TEST_F(Combining, MakesAGrownSwordIntoOneOfTheNextGrade) {
  // The second piece is there to be used up as an extra material.
  const std::int64_t sword = AddGrown(plainSword, 10), added = AddPiece();
  Open(sword, COMBINE);
  ExpectGoodLooks("Group_Combine");
  // The three stones named here are the same three that are missing from the bag at the end.
  EXPECT_THAT(TextAt("Materia_SoulStone/Title"), testing::EndsWith("/3"));
  EXPECT_EQ(TextAt(rate), "80.00%");
  const auto pick = [](std::int64_t id) {
    return Pick(*Window().combinePanel,
                [id](const CommonClass::ItemInfo& item) { return item.GetUniqueID() == id; });
  };
  ASSERT_TRUE(pick(catalyst));
  EXPECT_EQ(TextAt(rate), "85.00%");
  ASSERT_TRUE(pick(added));
  const int stones = GameItem::instance->GetItemAmount_UniqueID(firstStone);
  Tap(combine);
  // Called straight after the tap, with no frame between, so the answer to the first request can't
  // have been handled yet. A second request could show up below as more than three stones spent.
  Window().combinePanel->OnClick_CombineItem(); // must not send a second request
  // The piece keeps its unique id and gets a new table id. The test ends here if that fails, since
  // the rest looks at the result.
  ASSERT_TRUE(InTime([&] { return Mine(sword)->GetTableID() == fineSword; }));
  EXPECT_FALSE(Mine(added));
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(firstStone), stones - 3);
  ExpectSameAsServer(sword);
  ASSERT_TRUE(InTime([] { return IsShown(result); }));
  ExpectGoodLooks(result);
  const auto slots = FindShown("UI_Popup_CombineResult")->GetAllBelow<UI_ItemObjectSlot>(true);
  // This name hides the outer one: here it is a table id, there a unique id. The popup has to show
  // the old and the new grade exactly once each.
  for (const std::int32_t sword : {plainSword, fineSword})
    EXPECT_EQ(std::ranges::count(slots, sword, [](const auto& slot) { return slot->itemInfo->GetTableID(); }),
              1);
  Tap(confirm);
  EXPECT_TRUE(InTime([] { return !IsShown(result); }));
  // Closing the result leads to the bag and not to the combine tab, so a single step back then
  // closes the whole window.
  EXPECT_EQ(Window().CurTap, INVEN);
  Back();
  EXPECT_FALSE(Window().IsInventory);
}

TEST_F(Combining, APieceWithAllOptionsIsPromisedNoFurtherOne) {
  // RollOption runs once and its value is copied into all places of the list, which leaves no
  // place free. The level is 10, as in the test above that shows 80.00%, so it isn't a low level
  // that brings the rate to zero.
  const std::int64_t sword = AddPiece([](CSPACKET_EQUIPITEMINFO& piece) {
    piece.level = 10;
    piece.list_random_option.fill(practice::RollOption());
  });
  Open(sword, COMBINE);
  EXPECT_EQ(TextAt(rate), "0.00%");
  EXPECT_EQ(TextAt("CombineInfoGroup/LB_Text"), Text("IDS_Stone_EquipSlotErr"));
}

TEST_F(Combining, StonesThatAreMissingAreMadeFromLowerOnes) {
  const std::int64_t sword = AddGrown(fineSword, 20);
  // Server and client both have to start without these stones. The wait for exactly 3 below counts
  // from zero, and the comparison with the server needs both sides to agree.
  ServersBag().stacks.erase(secondStone);
  GameItem::instance->AddInventoryItemData(MakeItem(CSPACKET_INVEN_COUNT_INFO{secondStone, 0}), true);
  Open(sword, COMBINE);
  Tap(make);
  ASSERT_TRUE(InTime([] { return GameItem::instance->GetItemAmount_UniqueID(secondStone) == 3; }));
  ExpectSameAsServer(sword);
  // The panel needs frames to notice that nothing is missing any more and to hide the button.
  Frame(2);
  EXPECT_FALSE(IsShown(make));
  Tap(combine);
  EXPECT_TRUE(InTime([&] { return Mine(sword)->GetTableID() == rareSword; }));
}

TEST_F(Combining, StonesBecomeHigherOnesInTheBagToo) {
  UI_CharManagement::Open(ItemCategory::STONE);
  Frame(3, 0.2); // until the window's panels have slid in
  ASSERT_TRUE(Pick(*Window().invenPanel, [](const auto& item) { return item.GetTableID() == firstStone; }));
  // The count starts at zero, so two taps ask for two higher stones. At five lower ones each, that
  // costs 2 * 5 = 10.
  for (int i = 0; i < 2; ++i) Tap("Group_UpgradeCostItem/Frame/SubInfo/Count/Btn_Plus");
  ExpectGoodLooks("Group_UpgradeCostItem");
  const int stones = GameItem::instance->GetItemAmount_UniqueID(firstStone);
  Tap("Group_UpgradeCostItem/Frame/Btn_Upgrade");
  EXPECT_TRUE(
      InTime([&] { return GameItem::instance->GetItemAmount_UniqueID(firstStone) == stones - 2 * 5; }));
  Frame(3);
  const auto news = FindShown("UI_Tooltip_Item");
  ASSERT_TRUE(news);
  // The tooltip tells of the two stones that were made, not of the ten that were spent.
  EXPECT_EQ(news->GetBelow<UI_ItemObjectSlot>()->itemInfo->GetAmount(), 2);
  // No piece takes part here, hence 0 instead of a piece's id.
  ExpectSameAsServer(0);
  Back();
  EXPECT_FALSE(IsShown("Group_UpgradeCostItem"));
}

TEST_F(Combining, AStoneTakesThePlaceOfThePopupOfAPiece) {
  UI_CharManagement::Open(ItemCategory::ARMS);
  Frame(3, 0.2); // until the window's panels have slid in
  // Stacks have no equip_item, so this finds a piece of gear, whose popup the stones then have to
  // replace.
  ASSERT_TRUE(Pick(*Window().invenPanel, [](const auto& item) { return item.equip_item != nullptr; }));
  EXPECT_TRUE(Window().selectPopup->IsOpen());
  Tap("Taps/Btn_Stone");
  Frame(2);
  for (const std::int32_t stone : {firstStone, secondStone}) {
    ASSERT_TRUE(Pick(*Window().invenPanel, [=](const auto& item) { return item.GetTableID() == stone; }));
    EXPECT_FALSE(Window().selectPopup->IsOpen());
    // The second stone has to replace the first one in the selection. If choices piled up, the
    // size would be 2 in the second pass. The check also guards the access to the first element.
    ASSERT_EQ(Window().listMultiSelectedItems.size(), 1);
    EXPECT_EQ(Window().listMultiSelectedItems[0]->GetTableID(), stone);
    EXPECT_TRUE(IsShown("Group_UpgradeCostItem"));
  }
}

TEST_F(Combining, TheBackKeyClosesAResultThatIsStillRevealed) {
  // The popup is opened directly, without a request. One piece serves as both the old and the new
  // one, as their contents don't matter here.
  const SharedItem piece = MakeItem(plainSword);
  CommonMethod::CreateEventOpenPopupCombineResult(piece->equip_item, piece->equip_item);
  Frame(3);
  EXPECT_TRUE(IsShown("UI_Popup_CombineResult/Ani"));
  Back();
  // Time for whatever the reveal had still planned, which must neither bring the popup back nor
  // leave the input locked.
  Wait(3);
  EXPECT_FALSE(IsShown("UI_Popup_CombineResult"));
  EXPECT_FALSE(IsShown("UI_ControllInputLimitation"));
}

TEST_F(Combining, AStackIsNoPieceThatCouldBecomeAnother) {
  Open(AddPiece(), COMBINE);
  Receive_Inven_Equip_Upgrade answer(WorldMap_SM_Protocol::SM_INVEN_EQUIP_UPGRADE);
  // The id is that of a stack of stones, while the answer speaks of a piece. The client must show
  // no result for it and stay on the panel.
  answer.info.item_DB_index = firstStone;
  answer.info.item_new_index = fineSword;
  Handle(answer);
  EXPECT_FALSE(IsShown("UI_Popup_CombineResult"));
  EXPECT_TRUE(IsShown("Group_Combine"));
}

TEST_F(Combining, LateAnswersLeaveThePieceAloneThatThePlayerTurnedTo) {
  using enum WorldMap_SM_Protocol;
  // The answers below concern the first and the third piece, while the window is open on the
  // second one.
  const std::int64_t combined = AddGrown(plainSword, 10), sword = AddPiece(), used = AddPiece();
  Open(sword, REINFORCE);
  Receive_Inven_Count_UpgradeItem_Combine stones(SM_INVEN_COUNT_UPGRADEITEM_COMBINE);
  stones.info = {.item_id = firstStone, .item_value = 5, .new_item_id = secondStone, .new_item_value = 9};
  Handle(stones);
  // The answer about stones must not clear the selection, which is dereferenced further down.
  ASSERT_TRUE(Window().SelectedItem);
  Receive_Inven_Equip_Upgrade answer(SM_INVEN_EQUIP_UPGRADE);
  answer.info.item_DB_index = static_cast<std::uint64_t>(combined);
  answer.info.item_new_index = fineSword;
  answer.info.resourceItem_DB_index = {static_cast<std::uint64_t>(used), 0};
  // The answer is made up, so the server's bag has to be brought to the matching state by hand,
  // and before Handle runs.
  ServersBag().pieces.at(answer.info.item_DB_index).itemID = fineSword; // the client reads its bag again
  ServersBag().pieces.erase(static_cast<std::uint64_t>(used));
  Handle(answer);
  EXPECT_EQ(Mine(combined)->GetTableID(), fineSword);
  EXPECT_EQ(Window().SelectedItem->GetUniqueID(), sword);
  // The piece that was used up must be gone from the list of materials too, or the player could
  // still pick it.
  EXPECT_FALSE(Pick(*Window().reinforcePanel,
                    [used](const CommonClass::ItemInfo& item) { return item.GetUniqueID() == used; }));
}
