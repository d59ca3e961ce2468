/*
 * Builds messages in memory and compares the log lines that TraceOf makes of them. Nothing is
 * encoded or decoded here.
 */
#include "protocol/message_trace.h"

#include <gtest/gtest.h>

#include "protocol/shop_purchases.h"
#include "protocol/token_wallet.h"

using Lines = std::vector<std::string>;

TEST(MessageTrace, TellsTheFieldsButNoSecrets) {
  Request_Shop_Buy purchase(WorldMap_CM_Protocol::CM_SHOP_BUY);
  purchase.m_nShopID = 7;
  purchase.m_nShopType = ShopType::PACKAGE;
  EXPECT_EQ(TraceOf(purchase).group, "Default");
  // The id is told by its name, but the shop type by its number: PACKAGE is 2.
  EXPECT_EQ(
      TraceOf(purchase).lines,
      Lines{
          "_protocol : CM_SHOP_BUY, m_nShopVersion_ : 0, m_nShopID_ : 7, m_nShopType_ : 2, m_nPayType_ : 0"});

  RequestNftMintInfo mint(WorldMap_CM_Protocol::CM_NFT_MINT_INFO);
  mint.wstrUserSignature = mint.wstrAccessToken = "secret";
  // at(0) throws if there are no lines, so an empty trace can't pass as one without secrets.
  EXPECT_EQ(TraceOf(mint).lines.at(0).find("secret"), std::string::npos);

  ReceiveNftTokensInfo tokens(WorldMap_SM_Protocol::SM_NFT_TOKENS_INFO);
  tokens.mapTokens = {{5, "five"}};
  EXPECT_EQ(TraceOf(tokens).lines, (Lines{" protocol : SM_NFT_TOKENS_INFO", " [mapTokens] tokenCount : 1",
                                          " index : 0 itemID : 5 token : five"}));
  EXPECT_TRUE(TraceOf(Receive_FT_Exchange_Info()).lines.empty());
}
