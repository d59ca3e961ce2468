/*
 * Tests the window that offers lost equipment for a price. The fixture moves a piece from the bags
 * of both server and client into the server's lost items, opens the window by asking for that
 * list, and buys back the first entry through two questions. The tests then compare the returned
 * piece on both sides and check whether it is worn.
 */
#include <gmock/gmock.h>

#include "gear/hero/lost_items.h"
#include "gear/hero/ui_popup_restore.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"
#include "kit/window_game.h"
#include "practice/items/lost_equipment.h"
#include "ui/hub/open_windows.h"

namespace {

constexpr std::string_view window = "UI_PopupRestore(Clone)";

class Restoring : public UpgradeGame {
 public:
  // Removes an item from the bag, and returns its id.
  std::int64_t Lose() {
    const std::int64_t id = AddPiece();
    // The piece must be kept as lost before it is erased, because Servers looks it up in the bag.
    practice::KeepLost(server.world, Client(), Servers(id));
    ServersBag().pieces.erase(static_cast<std::uint64_t>(id));
    GameItem::instance->RemoveInventoryItemData(id);
    return id;
  }
  void Open() {
    AskForLostItems();
    ASSERT_TRUE(InTime([] { return IsShown(window); }));
    Frame(3);
  }
  // Returns after the last tap without waiting for the answer, so a test can close the window in
  // between.
  void RestoreFirst() {
    Tap("SpriteFrame/BuyButton");
    Frame(3);
    Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonOne");
    Frame(3);
    Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  }
  static std::size_t Listed() { return UI_PopupRestore::instance->RestoreAllItemList.size(); }
};

} // namespace

TEST_F(Restoring, APieceThatWasPaidForComesBackEvenWhenTheWindowIsClosed) {
  const std::int64_t first = Lose(), second = Lose();
  Open();
  ExpectGoodLooks(window);
  EXPECT_EQ(Listed(), 2);
  for (const std::int64_t piece : {first, second}) {
    RestoreFirst();
    // The second purchase is already on its way when the window closes, and the piece must still
    // arrive.
    if (piece == second) CloseUIAll();
    ASSERT_TRUE(InTime([piece] { return Mine(piece) != nullptr; }));
    Frame(3);
    ExpectSameAsServer(piece);
    if (piece == first) EXPECT_EQ(Listed(), 1);
  }
  EXPECT_FALSE(IsShown(window));
}

TEST_F(Restoring, AWornPieceIsWornAgainUnlessItsPlaceIsTaken) {
  const std::uint8_t set = ServersBag().chosenSet;
  // Puts the piece on at both server and client, as no request is sent that would bring them
  // together.
  const auto wear = [&](std::int64_t id) {
    ServersBag().Wear(ServersBag().pieces.at(static_cast<std::uint64_t>(id)), set);
    GameItem::instance->SetQuickEquipItemData(set, Mine(id));
  };
  const std::int64_t other = AddPiece();
  for (const bool isPlaceTaken : {false, true}) {
    SCOPED_TRACE(isPlaceTaken);
    const std::int64_t piece = AddPiece();
    wear(piece);
    practice::KeepLost(server.world, Client(), Servers(piece));
    ServersBag().pieces.erase(static_cast<std::uint64_t>(piece));
    GameItem::instance->RemoveInventoryItemData(piece);
    // The other piece takes the place after the loss, so the restored one has to stay in the bag:
    // set 0 on the server and -1 on the client.
    if (isPlaceTaken) wear(other);
    UI_CharManagement::Open(); // stays open below the window of lost items
    Open();
    RestoreFirst();
    ASSERT_TRUE(InTime([piece] { return Mine(piece) != nullptr; }));
    Frame(3);
    EXPECT_EQ(Servers(piece).equipSet, isPlaceTaken ? 0 : set);
    EXPECT_EQ(GameItem::instance->GetEquipItem_SlotNum(piece), isPlaceTaken ? -1 : set);
    EXPECT_THAT(TextAt("UI_Tooltip"), testing::HasSubstr(isPlaceTaken ? "in your bag" : "You have put on"));
    CloseUIAll();
    Frame(3);
  }
}
