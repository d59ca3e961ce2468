/*
 * Sells and takes apart items through the bag window's own controls in a running town. Filters or
 * taps fill the window's list of picked items, the panel's button sends a request for them, and
 * the practice server's answer changes the bag and the gold. Answers arrive some frames later, so
 * results are awaited with InTime instead of being read at once.
 */
#include "app/developer/look_check.h"
#include "gear/bag/item_sale.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

constexpr std::string_view filters = "Popup_SelectType/Frame/";

// Selling and taking apart many pieces, against the practice server.
class BulkSale : public TownGame {
 public:
  void SetUp() override {
    // A fatal failure in the base SetUp would only leave that function. The macro ends this one
    // too, so that no window is opened without a town.
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    UI_CharManagement::Open(ItemCategory::ARMS);
    Frame(3, 0.2); // until the window's panels have slid in
  }
  static void Open(CHAR_MANAGEMENT_TAB tab) {
    Window().ShowTap(tab, true);
    Frame(3);
  }
  static UI_CharManagement& Window() { return *UI_CharManagement::instance; }
  // This is the window's live list, not a copy. It changes with each search and is empty after a
  // sale.
  static const SharedItems& Picked() { return Window().listMultiSelectedItems; }
  static void TapFilter(std::string_view name) { Tap(fmt::format("{}{}", filters, name)); }
};

} // namespace

TEST_F(BulkSale, FiltersPickTheWorstAndTheirPriceIsPaid) {
  Open(SELL_ITEM);
  ExpectGoodLooks("Panel_SellItem(Clone)");
  TapFilter("Category_Btn_Weapon/Btn_Weapon");
  TapFilter("Btn_Search");
  Frame(2);
  ASSERT_FALSE(Picked().empty());
  EXPECT_LE(std::ssize(Picked()), UI_CharManagement::GetMaxSelectItemCount());
  // Id, gold and price are noted before the sale, because the picks can't be read afterwards.
  const auto sold = Picked().front()->GetUniqueID();
  const std::int64_t gold = UserInfo::instance().GetGold();
  std::int64_t price = 0;
  for (const SharedItem& item : Picked()) price += SalePrice(*item);
  EXPECT_EQ(TextAt("Btn_Sell/LabelCost"), CommonMethod::GetCommaText(price));
  Tap("Group_SellItem/Btn_Sell");
  TapWhenShown("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  // The sum must match exactly, which ties three values together: the price on the button, the sum
  // of SalePrice over the picks and what the server pays.
  EXPECT_TRUE(InTime([&] { return UserInfo::instance().GetGold() == gold + price; }));
  EXPECT_FALSE(GameItem::instance->GetInventoryItem(sold));
  EXPECT_TRUE(Picked().empty());

  // The page returns to the category that it showed before.
  Tap("Taps/Btn_2");
  // Btn_2 has switched the page to PROTECTOR. Going to the inventory and back must keep that
  // choice instead of starting with weapons again.
  Window().GotoInven();
  Open(SELL_ITEM);
  EXPECT_EQ(Window().category_selltab, ItemCategory::PROTECTOR);
  // Going back closes only the sale panel and leaves the bag itself open.
  Back();
  EXPECT_FALSE(Window().panel_SellItem->isActivePanel);
  EXPECT_TRUE(Window().IsInventory);
}

TEST_F(BulkSale, ASearchNeedsAFilterAndLeavesNothingOfTheLastChoice) {
  Open(SELL_ITEM);
  TapFilter("Category_Btn_Weapon/Btn_Weapon");
  TapFilter("Btn_Search");
  EXPECT_FALSE(Picked().empty());
  // The second tap switches the same filter off. A search without a filter finds nothing and must
  // also drop the earlier picks, or the player could sell items that no filter shows as chosen.
  TapFilter("Category_Btn_Weapon/Btn_Weapon");
  TapFilter("Btn_Search");
  EXPECT_TRUE(Picked().empty());
}

TEST_F(BulkSale, WhatIsFoundMeanwhileIsListedAndThePicksStayMarked) {
  constexpr std::string_view slots = "List_SellItems/Scroll View";
  const auto countMarked = [&] {
    int marked = 0;
    // Slots are named by their index from 0, so the first name that isn't shown ends the count.
    for (int slot = 0; IsShown(fmt::format("{}/{}", slots, slot)); ++slot)
      marked += IsShown(fmt::format("{}/{}/SelectCheck", slots, slot));
    return marked;
  };
  Open(SELL_ITEM);
  Tap(fmt::format("{}/1", slots));
  ASSERT_EQ(countMarked(), 1);
  constexpr std::string_view count = "Group_SellItem/Taps/Btn_1/LB_Count";
  const std::string before = TextAt(count);
  // The piece is added in the server's world first and then sent to the client, like something
  // found while the window is open.
  const practice::Gains gains = practice::Give(server.world, Client(), {practice::ItemAmount(11015001)});
  practice::SendUnlisted(server.world, Client(), gains);
  // The changed count proves that the new piece has arrived. Only then does the number of marks
  // say anything about the rebuilt list.
  EXPECT_TRUE(InTime([&] { return TextAt(count) != before; }));
  Frame(3);
  EXPECT_EQ(countMarked(), 1);
}

TEST_F(BulkSale, ManyPiecesAreTakenApartAtOnce) {
  Open(ALL_DISASSEMBLE);
  ExpectGoodLooks("Panel_SellItem(Clone)");
  EXPECT_TRUE(FindText(Text("IDS_Slot_ForJournal"))) << "the journal takes a plain sword";
  TapFilter("Group_Btn_Grade/Btn_Grade_1");
  TapFilter("Btn_Search");
  ASSERT_FALSE(Picked().empty());
  const auto gone = Picked().front()->GetUniqueID();
  Tap("Group_SellItem/Btn_Disassemble");
  Window().panel_SellItem->OnClick_Disassemble(); // must not send a second request
  // The piece goes first and the panel closes after it, without another tap, which brings the
  // player back to the inventory.
  EXPECT_TRUE(InTime([&] { return !GameItem::instance->GetInventoryItem(gone); }));
  EXPECT_TRUE(InTime([] { return !Window().panel_SellItem->isActivePanel; }));
  EXPECT_TRUE(Window().IsInventory);
}

TEST_F(BulkSale, OneStackIsSoldInPart) {
  constexpr std::int32_t ore = 52001001;
  const SharedItem stack = GameItem::instance->GetInventoryItem(ore);
  ASSERT_TRUE(stack);
  const int held = stack->GetAmount();
  Window().OpenSellCostItem(stack->item_category, stack);
  ASSERT_TRUE(InTime([] { return IsShown("UI_PanelSelectUseItem"); }));
  ExpectGoodLooks("UI_PanelSelectUseItem");
  // The slider starts at the full amount, so one step down sells all but one: of 20 pieces, 19
  // would go and 1 would stay.
  Tap("UI_PanelSelectUseItem/Frame/InfoGroup/Slider/Btn_Minus");
  Tap("UI_PanelSelectUseItem/Frame/ActionButton");
  EXPECT_TRUE(InTime([&] { return GameItem::instance->GetItemAmount_UniqueID(ore) == 1; })) << held;
  EXPECT_FALSE(IsShown("UI_PanelSelectUseItem"));
}

TEST_F(BulkSale, WhatIsGoneTakesItsOwnPopupAlong) {
  constexpr std::int32_t merchantsRing = 17002003;
  // This list keeps its own hold on the rings, so the id of the first one can still be read after
  // the bag has removed it.
  const SharedItems rings = GameItem::instance->GetFindItemsFromTableID(merchantsRing);
  ASSERT_FALSE(rings.empty());
  Window().OpenEtcItemPopup(rings.front());
  Window().OpenSellCostItem(ItemCategory::ACCESSORY, rings.front());
  // The amount isn't changed here, so everything is sold and the ring's open popup has nothing
  // left to show.
  TapWhenShown("UI_PanelSelectUseItem/Frame/ActionButton");
  EXPECT_TRUE(InTime([] { return !Window().etcItemPopup->IsOpen(); }));
  EXPECT_FALSE(GameItem::instance->GetInventoryItem(rings.front()->GetUniqueID()));

  SharedItems swords = Window().SortListData(ItemCategory::ARMS);
  // Only normal swords are kept, and two are needed: one to lose and one to look at.
  std::erase_if(swords, [](const SharedItem& sword) { return sword->item_variety != ItemVariety::NORMAL; });
  ASSERT_GE(swords.size(), 2u);
  Request_Inven_Equip_Disassemble request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_DISASSEMBLE);
  request.listEquips = {static_cast<std::uint64_t>(swords[0]->GetUniqueID())};
  // The request bypasses the window, so the popup of the second sword opens before the answer
  // about the first one. Its removal must not close a popup that shows another item.
  SendRequest(request);
  Window().OpenSelectPopup(swords[1]);
  EXPECT_TRUE(InTime([&] { return !GameItem::instance->GetInventoryItem(swords[0]->GetUniqueID()); }));
  EXPECT_TRUE(Window().selectPopup->IsOpen());
}
