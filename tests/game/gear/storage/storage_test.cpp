/*
 * Moves pieces, stacks and gold between the bag and the storage, and buys more slots. Each test
 * starts with the storage's window open in town. A move is a request: the click returns at once,
 * and item and amounts change on the client when the answer comes, so the tests wait for the
 * result with `InTime`. Several of them close the window or lose the connection in between,
 * because a move must not depend on the window that began it.
 */
#include <gmock/gmock.h>

#include "engine/widgets/tap_target.h"
#include "engine/widgets/widget.h"
#include "gear/bag/ui_char_management.h"
#include "gear/storage/ui_storage.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/stored_items.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"

namespace {

constexpr std::string_view confirm = "CountPopup/Frame/Btn_Confirm";
constexpr std::string_view notice = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK";

// The storage's window against the practice server.
class StorageWindow : public TownGame {
 public:
  static constexpr std::int32_t herb = 52001003;

  // If the window doesn't open, the fatal failure in `Open` also keeps the test's body from
  // running.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    Open();
  }
  // Finds the window again on every call, so a test that has closed it must call this before it
  // uses `window`. The global function needs its `::`, as this method hides it.
  void Open() {
    ::Open(Page::Storage);
    ASSERT_TRUE(InTime([&] {
      window = SupportManager::instance->Object().GetBelow<UI_Storage>();
      return window != nullptr;
    }));
    Frame(3);
  }

  static GameItem& Bag() { return *GameItem::instance; }
  static StoredItems& Stored() { return *StoredItems::instance; }
  // Looks at both places, so a piece that is in the storage but has also stayed in the bag does
  // not count.
  static bool IsStored(const SharedItem& item) {
    return Stored().GetStorageItem(item->GetUniqueID()) && !Bag().GetInventoryItem(item->GetUniqueID());
  }
  // Returns the first sword that is neither locked nor marked with `isUseWarehouse`, or null if
  // there is none.
  static SharedItem SpareSword() {
    const SharedItems swords = UI_CharManagement::instance->SortListData(ItemCategory::ARMS);
    const auto spare = std::ranges::find_if(
        swords, [](const SharedItem& sword) { return !sword->isUseWarehouse && !sword->GetLock(); });
    return spare == swords.end() ? nullptr : *spare;
  }

  Ref<UI_Storage> window;
};

} // namespace

TEST_F(StorageWindow, APieceGoesThereAndBackEvenIfTheWindowCloses) {
  ExpectGoodLooks("UI_Storage(Clone)");
  const SharedItem sword = SpareSword();
  ASSERT_TRUE(sword);
  window->InventorySlotClickSuccess(sword);
  EXPECT_TRUE(InTime([&] { return IsStored(sword); }));
  Frame(3);
  EXPECT_TRUE(TextAt("Storage/LB_Count").starts_with("1/"));

  window->StorageSlotClickSuccess(sword);
  // Closes the window right after the click, before the piece has come back.
  Back();
  EXPECT_FALSE(IsOpen(Page::Storage) || SupportManager::instance->IsPopup());
  EXPECT_TRUE(InTime([&] { return Bag().GetInventoryItem(sword->GetUniqueID()) != nullptr; }));
  Open();
  EXPECT_TRUE(IsShown("Storage/EmptyLabel"));
}

TEST_F(StorageWindow, NoTouchIsLostWhileAnotherPieceIsOnItsWayOrTheWindowCloses) {
  constexpr std::int32_t plainSword = 11011001; // three of one kind differ only in their own ids
  SharedItems swords;
  for (int i = 0; i < 3; ++i)
    Bag().AddInventoryItemData(std::vector{Client().player->Leader().bag.AddPiece(plainSword)}, &swords);
  for (const SharedItem& sword : swords) {
    // The second touch hits a piece that is already on its way. Six touches must still move three
    // pieces, once each.
    for (int touch = 0; touch < 2; ++touch) window->InventorySlotClickSuccess(sword);
  }
  Back();
  EXPECT_TRUE(InTime([&] { return std::ranges::all_of(swords, IsStored); }));
  EXPECT_EQ(Stored().GetCurStorageCount(), 3);
}

TEST_F(StorageWindow, ShowsWhatWasMovedWhenTheConnectionWasLost) {
  const SharedItem sword = SpareSword();
  ASSERT_TRUE(sword);
  // The server moves the sword, but its answer gets lost. The client learns of the move only from
  // the data it receives after connecting again.
  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_AWAREHOUSE_EQUIP_KEEP"});
  window->InventorySlotClickSuccess(sword);
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  ASSERT_TRUE(InTime([&] { return !Bag().GetInventoryItem(sword->GetUniqueID()); }));
  Open();
  EXPECT_TRUE(InTime([&] { return IsStored(sword); }));
}

TEST_F(StorageWindow, ANoticeOnItsBarLeavesTitleAndPurseToBeRead) {
  ShowTooltipText("IDS_Difficult_Locked");
  Frame(2);
  const auto corners = [](std::string_view path) { return FindShown(path)->Get<Widget>()->Corners(); };
  const auto text = FindShown("UI_Tooltip")->FindNamed("LabelContent")->Get<Widget>()->Corners();
  const auto title = corners("Panel_TopMenu/BackGroup/Btn_Back");
  // Corner 0 is the lower left one and corner 2 the upper right one. The notice must start right
  // of the title and end left of the purse, or lie entirely below the title.
  const bool isBetween =
      text[0].x > title[2].x && text[2].x < corners("Panel_TopMenu/InfoGroup/Group_PKPoint")[0].x;
  EXPECT_TRUE(isBetween || text[2].y < title[0].y) << "nor is it below";
}

TEST_F(StorageWindow, PartOfAStackIsMoved) {
  const SharedItem herbs = Bag().GetInventoryItem(herb);
  ASSERT_TRUE(herbs);
  const int held = herbs->GetAmount();
  window->TabClick(herbs->item_category);
  window->InventorySlotClickSuccess(herbs);
  Frame(2);
  ExpectGoodLooks("CountPopup");
  Tap("CountPopup/Frame/Slider/Btn_Plus");
  Tap(confirm);
  EXPECT_FALSE(IsShown("CountPopup"));
  ASSERT_TRUE(InTime([&] { return Stored().GetStorageItemAmount(herb) > 0; }));
  // Read from the storage rather than assumed, because the amount at which the slider begins
  // depends on the size of the stack.
  const int stored = Stored().GetStorageItemAmount(herb);
  EXPECT_TRUE(InTime([&] { return Bag().GetItemAmount_UniqueID(herb) == held - stored; }));

  window->StorageSlotClickSuccess(Stored().GetCategoryStorageItems(herbs->item_category).front());
  // A single piece moves without asking for an amount, so the popup appears only for more.
  if (stored > 1) {
    Frame(2);
    Tap("CountPopup/Frame/Btn_Max");
    Tap(confirm);
  }
  EXPECT_TRUE(InTime([&] { return Bag().GetItemAmount_UniqueID(herb) == held; }));
  EXPECT_EQ(Stored().GetCurStorageCount(), 0);
}

// The server lists them as tokens, so that crystals can be sent with notes.
TEST_F(StorageWindow, TakesExchangeTickets) {
  constexpr std::int32_t ticket = 58001005;
  const SharedItem tickets = Bag().GetInventoryItem(ticket);
  ASSERT_TRUE(tickets);
  window->InventorySlotClickSuccess(tickets);
  Frame(2);
  Tap("CountPopup/Frame/Btn_Max");
  Tap(confirm);
  EXPECT_TRUE(InTime([&] { return Stored().GetStorageItemAmount(ticket) > 0; }));
}

// The slider begins at a hundredth of the amount, and the buttons go below that.
TEST_F(StorageWindow, TheButtonsReachEveryAmount) {
  const SharedItem herbs = Bag().GetInventoryItem(herb);
  ASSERT_TRUE(herbs);
  // Only the client's item is changed. That is enough, as nothing is confirmed and so no request
  // is sent.
  herbs->SetAmount(300);
  window->InventorySlotClickSuccess(herbs);
  Frame(2);
  const auto amount = [] { return TextAt("CountPopup/Frame/Slider/LB_Count"); };
  // A hundredth of 300 is 3, and each tap on minus takes off exactly one, down to 0.
  EXPECT_EQ(amount(), "3");
  for (const std::string_view expected : {"2", "1", "0"}) {
    Tap("CountPopup/Frame/Slider/Btn_Minus");
    EXPECT_EQ(amount(), expected);
  }
}

// The player has more gold than fits into 32 bits, and more than a slider can represent exactly.
TEST_F(StorageWindow, AllGoldIsMovedToTheLastPiece) {
  const std::int64_t gold = UserInfo::instance().GetGold();
  // The first round puts all gold into the storage and the second takes it out again. A single
  // coin lost to rounding would show in either.
  for (const bool keeps : {true, false}) {
    Tap(keeps ? "Inventory/Btn_Gold" : "Storage/Btn_Gold");
    Frame(2);
    Tap("CountPopup/Frame/Btn_Max");
    Tap(confirm);
    EXPECT_TRUE(InTime([&] { return Stored().StorageGold == (keeps ? gold : 0); }));
  }
  EXPECT_EQ(UserInfo::instance().GetGold(), gold);
}

TEST_F(StorageWindow, AFullStorageOffersMoreSlots) {
  const int size = Stored().MaxStorageSize;
  // With no room at all, the click finds the storage full. The true size is put back at once,
  // since the purchase builds on it.
  Stored().MaxStorageSize = 0;
  window->InventorySlotClickSuccess(SpareSword());
  Stored().MaxStorageSize = size;
  TapWhenShown(notice);
  ASSERT_TRUE(InTime([] { return IsShown("Panel_BuyInvenBag/Group_BuyInvenBag"); }));
  ExpectGoodLooks("Panel_BuyInvenBag");
  EXPECT_THAT(TextAt("InfoGroup_Upgrade/lb_BuyDesc"), testing::HasSubstr("From slot 51 on, Storage Tickets"));
  // The amount begins at 1, so eleven taps make 12.
  for (int i = 1; i < 12; ++i) Tap("Group_BuyInvenBag/Frame/InfoGroup_Upgrade/Slider/Btn_Plus");
  EXPECT_EQ(TextAt("BuyButton/lb_cost_value"), "140"); // ten slots at 10, two at 20
  Tap("Group_BuyInvenBag/Frame/BuyButton");
  TapWhenShown(notice);
  EXPECT_TRUE(InTime([&] { return Stored().MaxStorageSize == size + 12; }));
  EXPECT_FALSE(IsShown("Group_BuyInvenBag"));
}
