/*
 * Drives the services behind the town's windows in a running game: start questions, event buffs,
 * the cool-down for ads, the costume shop, item results and the renewal of buffs. The tests send
 * requests or hand over server messages, let frames or seconds pass, and then look at the shared
 * managers, the open windows and the practice server's own records. Waiting matters throughout,
 * since answers arrive some frames after a request and timers run with the game. The cases differ
 * mainly in how much of the game they need, from a bare catalogue to a hero in a field.
 */
#include <fstream>

#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "features/costume_shop/costume_item_data.h"
#include "features/hero/lost_items.h"
#include "features/hero/ui_popup_restore.h"
#include "features/items/item_tabs.h"
#include "kit/field_game.h"
#include "kit/temporary_folder.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/field/buffs.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/begining_notice_manager.h"
#include "ui/hub/page.h"

namespace {

using enum WorldMap_SM_Protocol;
using HubServices = WindowGame;
using StartNotices = RoadGame;
using ItemResults = TownGame;

TEST_F(StartNotices, TheQuestionTimesOutAsNoAndTheChainEnds) {
  // A stored answer would keep the question from being asked, so it is deleted before the town is
  // entered.
  Store().Delete("notifAutoQuestProcess_Veteran_10101001");
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
  const auto isOver = [] { return !BeginingNoticeManager::instance && !IsShown("UI_TitlePopup_TwoButton"); };
  // Together these two waits place the timeout between 50 and 65 seconds.
  EXPECT_FALSE(Within(50, isOver, 0.2)); // he can read it at leisure
  EXPECT_TRUE(Within(15, isOver, 0.2));
  EXPECT_FALSE(GameOption::instance->isAutoQuestProcess);
  EXPECT_FALSE(SupportManager::CheckOneTimePerCharacter());

  // Another hero is asked as he enters.
  Store().Delete(SupportManager::GetNotifyAutoQuestProcessKey());
  SupportManager::instance->EnterGame();
  Confirm();
  // After a yes the option has to hold for longer than the timeout of the question, which must no
  // longer switch it off.
  EXPECT_FALSE(Within(65, [] { return !GameOption::instance->isAutoQuestProcess; }, 0.2));
}

TEST_F(HubServices, OneSpecialBuffIsShownAtATimeAndOutlastsTheScene) {
  // Buff 1 is shown before buff 3, although 3 stands first in the list.
  hub.SetSpecialEventBuffs(std::array{CSPACKET_SPECIALBUFFINFO{3, 9, 0}, CSPACKET_SPECIALBUFFINFO{1, 4, 0}});
  hub.AddSpecialEventBuff({2, 50, 0});
  EXPECT_EQ(hub.currentEventBuffInfo.AffectTime, 3);
  // The time must go on through a change of scene.
  LoadScene("Empty");
  Wait(2.2);
  EXPECT_EQ(hub.currentEventBuffInfo.AffectTime, 1);
  // Ending a buff that only waits does not disturb the one on show. It does leave the queue, so 2
  // and not 3 follows when 1 runs out.
  hub.EndSpecialEventBuff(3);
  EXPECT_EQ(hub.currentEventBuffInfo.buffID, 1);
  Wait(2);
  EXPECT_EQ(hub.currentEventBuffInfo.buffID, 2);
  // About 4 of its 50 seconds went by while buff 1 was shown.
  EXPECT_NEAR(hub.currentEventBuffInfo.AffectTime, 46, 1) << "it ran while it waited";
  // A new list replaces the old one, including the remaining time of a buff that is in both.
  hub.SetSpecialEventBuffs(std::array{CSPACKET_SPECIALBUFFINFO{2, 9, 0}});
  EXPECT_EQ(hub.currentEventBuffInfo.AffectTime, 9);
  hub.SetSpecialEventBuffs({}); // another account
  EXPECT_EQ(hub.currentEventBuffInfo.buffID, 0);
}

TEST_F(HubServices, ARunningAdCoolDownIsNotBegunAgain) {
  hub.SetAdCoolTime(2);
  Wait(1);
  // The first cool-down has a second left, so the 20 must be ignored.
  hub.SetAdCoolTime(20);
  EXPECT_NEAR(hub.ad_curcooltime, 1, 0.1);
  Wait(1.2);
  EXPECT_EQ(hub.ad_curcooltime, 0);
}

TEST(CostumeCatalogue, KeepsItsGoodsUntilTheServerSendsNewOnes) {
  Receive_Shop_Costume_Infos reply(SM_SHOP_COSTUME_INFOS);
  reply.nShopVersion = 7;
  reply.nNewVersion = 1;
  reply.listCostume.resize(2);
  // Makes goods 1 and 2 for the same hero class.
  for (std::uint32_t id = 0; auto& goods : reply.listCostume) {
    goods.nID = ++id;
    goods.m_nBuy_Job = 10101001;
  }
  reply.listPurchaselimit.push_back({.m_nID = 2});
  CostumeCatalogue catalogue;
  catalogue.Keep(reply);
  // Without the new-version mark an empty list means that nothing has changed, so the goods from
  // the first reply must survive it.
  reply.nNewVersion = 0;
  reply.listCostume.clear();
  catalogue.Keep(reply);
  EXPECT_EQ(catalogue.version, 7);
  // Goods are kept by class, so the same id is not found under another one.
  EXPECT_FALSE(catalogue.Find(10102001, 1));
  // Only good 2 has an entry in the purchase limits, and that entry is what sets IsBuy.
  EXPECT_FALSE(catalogue.Find(10101001, 1)->IsBuy);
  EXPECT_TRUE(catalogue.Find(10101001, 2)->IsBuy);
}

TEST_F(HubServices, TheProductKeyIsTheLastOfTheFirstEntryThatHasOne) {
  // Without the file there is no key, which is told by -1.
  EXPECT_EQ(SupportManager::GetChannelSdkProductKey(), -1);
  const TemporaryFolder folder;
  const auto file = folder.path / "NotBundle/Sdk/Channel.xml";
  std::filesystem::create_directories(file.parent_path());
  // The first entry has no key, so the second decides, and its last key counts. If that is no
  // number the answer is -1: neither the 1 before it nor the 3 in the next entry takes its place.
  for (const auto& [text, key] : {std::pair("42", 42), {"4x", -1}, {"", -1}}) {
    std::ofstream(file) << "<resources><string/><string><product_key>1</product_key><product_key>" << text
                        << "</product_key></string><string><product_key>3</product_key></string></resources>";
    AddAssetFolder(folder.path);
    EXPECT_EQ(SupportManager::GetChannelSdkProductKey(), key) << text;
  }
}

TEST_F(ItemResults, WhatIsTakenApartOrUnpackedIsShownAndLostItemsOnlyWhenAskedFor) {
  SupportManager& hub = *SupportManager::instance;
  const auto pieces = [] { return GameItem::instance->GetFindItem_Category(ItemCategory::ARMS).size(); };
  const std::size_t before = pieces();
  const int stones = GameItem::instance->GetItemAmount_UniqueID(41001001),
            potions = GameItem::instance->GetItemAmount_UniqueID(54001001);
  const auto& bag = Guest().player->Leader().bag.pieces;
  // Any piece of this item will do. The request names the piece by its key in the bag, not by its
  // item id.
  const auto spare =
      std::ranges::find_if(bag, [](const auto& piece) { return piece.second.itemID == 11011001; });
  Request_Inven_Equip_Disassemble parts(WorldMap_CM_Protocol::CM_INVEN_EQUIP_DISASSEMBLE);
  parts.listEquips = {spare->first};
  SendRequest(parts);
  Frame(4);
  EXPECT_EQ(pieces(), before - 1);
  EXPECT_GT(GameItem::instance->GetItemAmount_UniqueID(41001001), stones);
  EXPECT_TRUE(IsShown("UI_DirectGetItem"));
  hub.CloseUIAll();
  Frame(3);

  bool isClosed = false;
  // The window is opened with a callback for its closing, which shows whether the result of the
  // box shuts it.
  hub.OpenUI(UI_STATE::MAIL, {hub, [&] { isClosed = true; }});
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
  // A list that arrives unasked must not open the popup. Only the question below does that.
  Hear(lost);
  EXPECT_FALSE(UI_PopupRestore::instance);
  AskForLostItems();
  EXPECT_TRUE(InTime([] { return bool(UI_PopupRestore::instance); }));
  hub.CloseUIAll();
}

TEST_F(ItemResults, TheServerSellsACostumeToEachClass) {
  Open(Page::CostumeShop);
  // The goods come with the server's answer to opening the page, so a few frames must pass before
  // they are read.
  Frame(4);
  const auto& goods = ThisAccount().Of<CostumeCatalogue>().byClass[10103001];
  ASSERT_FALSE(goods.empty());
  EXPECT_EQ(goods.begin()->second.Data.m_nGoods_Value[0], 32031009);
}

using ContinuedBuffs = FieldGame;

TEST_F(ContinuedBuffs, TheItemOfABuffThatEndsIsUsedAgain) {
  constexpr std::uint16_t tonic = 7;
  practice::Zone zone = Zone();
  const std::uint32_t hero = Guest().player->placing.objectId;
  // The buff lasts one second. It is gone at 1.3, and by 1.8 the game has used another of the
  // items, which brings it back and leaves 98.
  practice::GiveBuff(zone, hero, {tonic, 1});
  Wait(1.3);
  EXPECT_FALSE(practice::HasBuff(zone, hero, tonic));
  Wait(0.5);
  EXPECT_TRUE(practice::HasBuff(zone, hero, tonic));
  EXPECT_EQ(Guest().player->Leader().bag.Count(54003001), 98);
}

} // namespace
