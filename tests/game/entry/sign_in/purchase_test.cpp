/*
 * Checks a purchase and an account switch through the channel in a running game. The purchase is
 * reserved at the server before it is paid, and the goods are announced after the payment.
 */
#include <gmock/gmock.h>

#include "engine/host/host.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "features/shop/purchases.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/client_network.h"
#include "net/world_map_packet_manager.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"

using ChannelPurchase = TownGame;
using ChosenAccount = TownGame;

TEST_F(ChannelPurchase, IsCompleteWhenTheServerSaysSo) {
  Request_Shop_InApp_Reserve order(WorldMap_CM_Protocol::CM_SHOP_INAPP_RESERVE);
  order.info.wstrProductID = "ware-7001";
  WorldMap_PacketManager::instance->SendPacket(order);
  // Keeps the answer to the payment question, so that the test decides when the payment happens.
  // Until pay(0) is called, no tooltip may appear.
  std::function<void(std::size_t)> pay;
  SetAskPerson([&pay](const auto&, const auto&, const auto& answer) { pay = answer; });
  StoreData::StoreItem goods;
  goods.title = "IDS_Goods_50000001";
  PayAtChannel("order-1", "ware-7001", goods);
  Wait(1);
  EXPECT_FALSE(IsShown("UI_Tooltip"));
  pay(0);
  ASSERT_TRUE(InTime([] { return IsShown("UI_Tooltip"); }));
  EXPECT_THAT(TextAt("UI_Tooltip"), testing::HasSubstr("Received"));
}

TEST_F(ChosenAccount, InTheChannelsOwnWindowSignsInByItself) {
  QuickSDKEventHandler::instance->OnSwitchAccountSuccess({"2", "Player 2", "desk"});
  ASSERT_TRUE(
      Within(60, [] { return IsShown("UI Root/PanelLogin/ServerSelectKestrix/Select/ButtonTouch"); }));
  EXPECT_EQ(ClientNetwork::Instance().userInfoForQuickSDK.uid, "2");
  // The stored account is used up by the sign-in, so it can't start another one.
  EXPECT_FALSE(QuickSDKEventHandler::instance->GetSwitchAccountUserInfo());
}
