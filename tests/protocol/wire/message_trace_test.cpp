/*
 * Compares the log lines that TraceOf makes of messages built in memory. Some traces also tell a
 * position after each field, as if the message were just being read, and the tests work these
 * positions out from the lengths of the fields. Secret texts must not appear, though their lengths
 * may.
 */
#include "protocol/wire/message_trace.h"

#include <gtest/gtest.h>

#include "protocol/account/adverts_and_coupons.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"

using Lines = std::vector<std::string>;

TEST(MessageTrace, TellsTheFieldsButNoSecrets) {
  Request_Shop_Buy purchase(WorldMap_CM_Protocol::CM_SHOP_BUY);
  purchase.m_nShopID = 7;
  purchase.m_nShopType = ShopType::PACKAGE;
  EXPECT_EQ(TraceOf(purchase).group, "Default");
  EXPECT_EQ(
      TraceOf(purchase).lines,
      Lines{
          "_protocol : CM_SHOP_BUY, m_nShopVersion_ : 0, m_nShopID_ : 7, m_nShopType_ : 2, m_nPayType_ : 0"});

  RequestNftMintInfo mint(WorldMap_CM_Protocol::CM_NFT_MINT_INFO);
  mint.wstrUserSignature = mint.wstrAccessToken = "secret";
  // at(0) throws if nothing was traced, so a missing line can't pass for a hidden secret.
  EXPECT_EQ(TraceOf(mint).lines.at(0).find("secret"), std::string::npos);

  ReceiveNftTokensInfo tokens(WorldMap_SM_Protocol::SM_NFT_TOKENS_INFO);
  // The tokens keep the order of the list: 5 stays before 2.
  tokens.mapTokens = {{5, "five"}, {2, "two"}};
  EXPECT_EQ(TraceOf(tokens).lines,
            (Lines{" protocol : SM_NFT_TOKENS_INFO", " [mapTokens] tokenCount : 2",
                   " index : 0 itemID : 5 token : five", " index : 1 itemID : 2 token : two"}));
  EXPECT_TRUE(TraceOf(Receive_FT_Exchange_Info()).lines.empty());
}

TEST(MessageTrace, TellsHowFarAMessageWasRead) {
  ReceiveAdReward reward(WorldMap_SM_Protocol::SM_ADVERTISEMENT_REWARD);
  // Nothing was decoded, so the length for the trace is set by hand. The positions start behind
  // the header at 8, and the fields take four and eight bytes: 8 + 4 = 12, 12 + 8 = 20.
  reward.header.m_size = 20;
  reward.nAdvertisementRewardID = 7;
  reward.nRewardTime = 9;
  EXPECT_EQ(TraceOf(reward).lines,
            (Lines{" protocol : SM_ADVERTISEMENT_REWARD length : 20 startPoint : 8",
                   " nAdvertisementRewardID : 7 startPoint : 12", " nRewardTime : 9 startPoint : 20"}));

  ReceiveInvenEquipNftUnlockInfo unlocked(WorldMap_SM_Protocol::SM_INVEN_EQUIP_NFT_UNLOCK_INFO);
  unlocked.mapEquipInvenItemsNFTUnlock.resize(1);
  unlocked.mapTokens = {{5, "five"}};
  const std::size_t size = Encode(unlocked).value().size();
  // After the last field the position equals the length of the whole message.
  EXPECT_EQ(TraceOf(unlocked).lines.back(),
            " index : 0 itemID : 5 token : five startPoint : " + std::to_string(size));

  Request_Shop_InApp_Huawei_Sdk_Complete purchase(WorldMap_CM_Protocol::CM_SHOP_INAPP_HUAWEISDK_COMPLETE);
  purchase.wstrPurchaseToken = "secret";
  // Each line tells a text's length with its NUL and the position behind it. The token has 6 + 1 =
  // 7 characters, and a two-byte count precedes them: 8 + 2 + 7 * 2 = 24. An empty text adds 2 + 2
  // = 4.
  EXPECT_EQ(TraceOf(purchase).lines,
            (Lines{"wstrPurchaseToken : 7, 24", "wstrDevelopPayload : 1, 28", "wstrProductID : 1, 32"}));
}
