/*
 * Sends item, shop and buff traffic through a running client and a practice world, then compares
 * what the client holds and shows with what was there before. The catalogue test needs no game: it
 * hands two replies straight to the cache. The others send a request or let time pass, run a few
 * frames so that the answer can arrive, and then read the bag, the windows or the hero's buffs.
 */
#include "features/costume_shop/costume_item_data.h"
#include "gear/hero/lost_items.h"
#include "gear/hero/ui_popup_restore.h"
#include "gear/items/item_tabs.h"
#include "kit/field_game.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/field/buffs.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/ui_popup_exit.h"

namespace {

using enum WorldMap_SM_Protocol;
using ItemResults = TownGame;

TEST(CostumeCatalogue, KeepsItsGoodsUntilTheServerSendsNewOnes) {
  Receive_Shop_Costume_Infos reply(SM_SHOP_COSTUME_INFOS);
  reply.nShopVersion = 7;
  reply.nNewVersion = 1;
  reply.listCostume.resize(2);
  // Both goods get the same job and the IDs 1 and 2, so that the lookups below can miss by job
  // (10102001) and tell the two apart by ID.
  for (std::uint32_t id = 0; auto& goods : reply.listCostume) {
    goods.nID = ++id;
    goods.m_nBuy_Job = 10101001;
  }
  reply.listPurchaselimit.push_back({.m_nID = 2});
  CostumeCatalogue catalogue;
  catalogue.Keep(reply);
  // The second reply says that nothing is new and carries an empty list. Keep has to leave the
  // first goods alone, or the lookups that are dereferenced below would find nothing.
  reply.nNewVersion = 0;
  reply.listCostume.clear();
  catalogue.Keep(reply);
  EXPECT_EQ(catalogue.version, 7);
  EXPECT_FALSE(catalogue.Find(10102001, 1));
  EXPECT_FALSE(catalogue.Find(10101001, 1)->IsBuy);
  EXPECT_TRUE(catalogue.Find(10101001, 2)->IsBuy);
}

TEST_F(ItemResults, WhatIsTakenApartOrUnpackedIsShownAndLostItemsOnlyWhenAskedFor) {
  SupportManager& hub = *SupportManager::instance;
  const auto pieces = [] { return GameItem::instance->GetFindItem_Category(ItemCategory::ARMS).size(); };
  const std::size_t before = pieces();
  const int stones = GameItem::instance->GetItemAmount_UniqueID(41001001),
            potions = GameItem::instance->GetItemAmount_UniqueID(54001001);
  const auto& bag = Client().player->Leader().bag.pieces;
  const auto spare =
      std::ranges::find_if(bag, [](const auto& piece) { return piece.second.itemID == 11011001; });
  Request_Inven_Equip_Disassemble parts(WorldMap_CM_Protocol::CM_INVEN_EQUIP_DISASSEMBLE);
  // The key is copied before the request goes out. The iterator isn't used afterwards, because the
  // piece it points to is the one that is taken apart.
  parts.listEquips = {spare->first};
  SendRequest(parts);
  Frame(4);
  EXPECT_EQ(pieces(), before - 1);
  EXPECT_GT(GameItem::instance->GetItemAmount_UniqueID(41001001), stones);
  EXPECT_TRUE(IsShown("UI_DirectGetItem"));
  CloseUIAll();
  Frame(3);

  bool isClosed = false;
  BackEntry mail;
  mail.Open(UI_STATE::MAIL, {hub, [&] { isClosed = true; }});
  Request_ItemBox_Open box(WorldMap_CM_Protocol::CM_ITEMBOX_OPEN);
  box.itemID = 55300001;
  SendRequest(box);
  Frame(4);
  EXPECT_FALSE(isClosed) << "what has been opened since stays";
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(55300001), 98);
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(54001001), potions + 5);
  EXPECT_TRUE(IsShown("UI_DirectGetItem"));
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);

  Receive_Inven_Equip_RestoreBox_List lost(SM_INVEN_EQUIP_RESTOREBOX_LIST);
  // The same list arrives here without having been asked for, so no popup may appear. It may
  // appear only after AskForLostItems.
  Handle(lost);
  EXPECT_FALSE(UI_PopupRestore::instance);
  AskForLostItems();
  EXPECT_TRUE(InTime([] { return bool(UI_PopupRestore::instance); }));
  CloseUIAll();
}

TEST_F(ItemResults, TheServerSellsACostumeToEachClass) {
  Open(Page::CostumeShop);
  Frame(4);
  const auto& goods = ThisAccount().Of<CostumeCatalogue>().byClass[10103001];
  ASSERT_FALSE(goods.empty());
  EXPECT_EQ(goods.begin()->second.Data.m_nGoods_Value[0], 32031009);
}

using ContinuedBuffs = FieldGame;

TEST_F(ContinuedBuffs, TheItemOfABuffThatEndsIsUsedAgain) {
  constexpr std::uint16_t tonic = 7;
  practice::Zone zone = Zone();
  const std::uint32_t hero = Client().player->location.objectId;
  // The buff is gone 1.3 seconds later, and 0.5 seconds after that it is back, because the client
  // has used the item again by itself.
  practice::GiveBuff(zone, hero, {tonic, 1});
  Wait(1.3);
  EXPECT_FALSE(practice::HasBuff(zone, hero, tonic));
  Wait(0.5);
  EXPECT_TRUE(practice::HasBuff(zone, hero, tonic));
  EXPECT_EQ(Client().player->Leader().bag.Count(54003001), 98);
}

} // namespace
