/*
 * Fills the message table with the token shop's messages, each request entered together with its
 * reply as a pair of a CM id and an SM id. The field layouts live in the message types, so the
 * entries only tie ids to types.
 */
#include "protocol/shop/token_shop.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddTokenShopMessages(MessageTable& table) {
  table.Add<Request_Ferl_Market_Price_Info, Receive_Ferl_Market_Price_Info>(
      {{CM_FERL_MARKET_PRICE_INFO, SM_FERL_MARKET_PRICE_INFO}});
  table.Add<Request_Redruby_Market_Price_Info, Receive_Redruby_Market_Price_Info>(
      {{CM_REDRUBY_MARKET_PRICE_INFO, SM_REDRUBY_MARKET_PRICE_INFO}});
  table.Add<Request_Shop_Buy_Ferl, Receive_Shop_Buy_Ferl>({{CM_SHOP_BUY_FERL, SM_SHOP_BUY_FERL}});
  table.Add<Request_Shop_Buy_ByFerl, Receive_Shop_Buy_ByFerl>({{CM_SHOP_BUY_BYFERL, SM_SHOP_BUY_BYFERL}});
  table.Add<Request_Shop_Buy_Ferl_Amount, Receive_Shop_Buy_Ferl_Amount>(
      {{CM_SHOP_BUY_FERL_AMOUNT, SM_SHOP_BUY_FERL_AMOUNT}});
  // These two types inherit all their fields from the Ferl amount messages but are entered as
  // types of their own, so each type here belongs to exactly one id.
  table.Add<Request_Shop_Buy_ByFerl_Amount, Receive_Shop_Buy_ByFerl_Amount>(
      {{CM_SHOP_BUY_BYFERL_AMOUNT, SM_SHOP_BUY_BYFERL_AMOUNT}});
  table.Add<Request_Shop_Buy_Redruby, Receive_Shop_Buy_Redruby>({{CM_SHOP_BUY_REDRUBY, SM_SHOP_BUY_REDRUBY}});
}
