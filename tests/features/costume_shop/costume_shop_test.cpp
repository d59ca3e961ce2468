/*
 * Drives the costume shop's window against the practice server and compares what it shows with the
 * account's catalogue and bag. A purchase picks a row, taps buy and confirms the cost, then polls
 * with InTime, since the answer comes later. The hero starts with the first costume, so tests that
 * buy go through the fixture's Open, which takes its hats away first; those about owned goods call
 * the global ::Open instead.
 */
#include "features/costume_shop/costume_item_data.h"
#include "features/shop/ui_store_manager.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/world/debug_commands.h"
#include "protocol/items/account_storage.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "ui/hub/page.h"

namespace {

constexpr std::int32_t swordsman = 10101001;
constexpr std::string_view buy = "Btn_Buy", off = "Btn_Buy/Btn_Image/img_dimmed",
                           row = "List/Grid/UI_CostumeShopListItem(Clone)",
                           pay = "UI_Popup_TowButton_Cost/Frame/ConfirmButton";

class CostumeShop : public TownGame {
 public:
  // A grown hero has the first costume, which can't be bought before he has lost a piece of it.
  void LoseHats() {
    // The server's bag and the client's inventory each hold their own record of a hat. Both have
    // to lose it, or one side would still count the costume as owned.
    for (const SharedItem& hat : GameItem::instance->GetFindItemsFromTableID(32011009)) {
      Client().player->Leader().bag.pieces.erase(static_cast<std::uint64_t>(hat->GetUniqueID()));
      GameItem::instance->RemoveInventoryItemData(hat->GetUniqueID());
    }
  }
  void Open() {
    LoseHats();
    ::Open(Page::CostumeShop);
    ASSERT_TRUE(InTime([] { return IsShown("UI_CostumeShop"); }));
    Frame(3);
  }
  // Looks the entry up at each call, so a lambda under InTime sees the newest state even after the
  // catalogue has changed.
  static const CostumeItemData& FirstCostume() {
    return ThisAccount().Of<CostumeCatalogue>().byClass[swordsman].begin()->second;
  }
  static std::size_t Hats() {
    return GameItem::instance->GetFindItem_Category(ItemCategory::COSTUME_HEAD).size();
  }
  // Stops at the cost popup, so the caller still decides what happens before the payment. A failed
  // ASSERT_TRUE leaves only this helper, not the test.
  void AskForTheFirst() {
    Tap(row);
    Frame(2);
    Tap(buy);
    ASSERT_TRUE(InTime([] { return IsShown(pay); }));
  }
};

} // namespace

TEST_F(CostumeShop, SellsWhatWasTriedOnOnceAndToItsOwnClassOnly) {
  Open();
  ExpectGoodLooks("UI_CostumeShop");
  const std::size_t hats = Hats();
  const std::int64_t rubies = UserInfo::instance().GetGoods(WealthType::Crystal);
  Tap("Tabs/Archer");
  Frame(2);
  Tap(row);
  Frame(2);
  EXPECT_TRUE(IsShown(off));

  Tap("Tabs/Warrior");
  Frame(2);
  AskForTheFirst();
  Tap(pay);
  EXPECT_TRUE(InTime([] { return FirstCostume().IsBuy; }));
  EXPECT_EQ(Hats(), hats + 1);
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::Crystal), rubies - 500);
  Frame(3);
  EXPECT_TRUE(IsShown("Owned"));
  EXPECT_TRUE(IsShown(off));

  // The window stays open here. Once the piece is gone the same costume must be for sale again,
  // without a new visit.
  LoseHats();
  Frame(3);
  Tap(buy);
  ASSERT_TRUE(InTime([] { return IsShown(pay); }));
  Tap(pay);
  EXPECT_TRUE(InTime([] { return Hats() > 0; }));
}

TEST_F(CostumeShop, ShowsTheLoweredPriceWhileASaleRuns) {
  Open();
  EXPECT_EQ(TextAt("Price"), "500");
  // The open window has to follow by itself; a tenth comes off, 500 to 450.
  practice::RunDebugCommand(server.world, "special-buff");
  EXPECT_TRUE(InTime([] { return TextAt("Price") == "450"; }));
}

TEST_F(CostumeShop, LeadsToTheCurrencyThatIsMissing) {
  Open();
  auto& costume = ThisAccount().Of<CostumeCatalogue>().byClass[swordsman].begin()->second.Data;
  // Set before the row is tapped, so the purchase asks for more gold than the hero has and the
  // popup's button leads to the store.
  costume.m_nWealth_Type = static_cast<std::uint32_t>(WealthType::Gold);
  costume.m_nWealth_Value = 2'000'000'000;
  Tap(row);
  Frame(2);
  Tap(buy);
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(InTime([] {
    return UI_StoreManager::instance && UI_StoreManager::instance->selected_category == goldCategory;
  }));
}

TEST_F(CostumeShop, SellsNothingThatTheHeroHas) {
  ::Open(Page::CostumeShop);
  ASSERT_TRUE(InTime([] { return IsShown("UI_CostumeShop"); }));
  Frame(3);
  EXPECT_TRUE(IsShown("Owned"));
  Tap(row);
  Frame(2);
  Tap(off);
  EXPECT_EQ(TextAt("UI_Tooltip"), "You have this already. Put it on in the bag, under Costumes.");
}

// Only the server knows what lies in the storage.
TEST_F(CostumeShop, SellsNothingThatLiesInTheStorage) {
  const SharedItems hats = GameItem::instance->GetFindItemsFromTableID(32011009);
  ASSERT_FALSE(hats.empty());
  for (const SharedItem& hat : hats) {
    const auto id = static_cast<std::uint64_t>(hat->GetUniqueID());
    Client().player->Leader().bag.pieces.at(id).equipSet = 0; // only spare pieces can be stored
    Request_Awarehouse_Equip_Keep request(WorldMap_CM_Protocol::CM_AWAREHOUSE_EQUIP_KEEP);
    request.nItemDBIdx = id;
    SendRequest(request);
  }
  // The hats must have left the inventory before the page opens, else the costume would count as
  // owned for that reason alone.
  ASSERT_TRUE(InTime([] { return GameItem::instance->GetFindItemsFromTableID(32011009).empty(); }));
  ::Open(Page::CostumeShop);
  ASSERT_TRUE(InTime([] { return IsShown("UI_CostumeShop"); }));
  Frame(3);
  EXPECT_TRUE(FirstCostume().IsOwned());
  EXPECT_TRUE(IsShown("Owned"));
}

TEST_F(CostumeShop, SellsOnWhenItsGoodsHaveChanged) {
  Open();
  const int version = ThisAccount().Of<CostumeCatalogue>().version;
  practice::RunDebugCommand(server.world, "new-goods");
  AskForTheFirst();
  Tap(pay); // refused
  // The second attempt waits for the newer catalogue, since the first was made with the old one.
  ASSERT_TRUE(InTime([version] { return ThisAccount().Of<CostumeCatalogue>().version > version; }));
  Frame(3);
  Tap(buy);
  ASSERT_TRUE(InTime([] { return IsShown(pay); }));
  Tap(pay);
  EXPECT_TRUE(InTime([] { return FirstCostume().IsBuy; }));
}

TEST_F(CostumeShop, WhatIsBoughtComesThoughTheWindowHasClosed) {
  Open();
  const std::size_t hats = Hats();
  AskForTheFirst();
  Tap(pay);
  // Closes the window before the answer is awaited, so the piece must arrive without it.
  Back();
  EXPECT_TRUE(InTime([&] { return Hats() == hats + 1; }));
  ::Open(Page::CostumeShop);
  EXPECT_TRUE(InTime([] { return FirstCostume().IsBuy; }));
}
