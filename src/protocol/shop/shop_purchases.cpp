/*
 * Registers the purchase messages in the message table. Four requests are paired with a reply, and
 * two messages come from the server alone. Only the mission-complete and limit-init pairs are
 * added with Costs.
 */
#include "protocol/shop/shop_purchases.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddShopPurchaseMessages(MessageTable& table) {
  table.Add<Request_Shop_Buy, Receive_Shop_Buy>({{CM_SHOP_BUY, SM_SHOP_BUY}});
  // Added as a request alone, without a reply type of its own.
  table.Add<Request_Shop_Buy_Billing>({CM_SHOP_BUY_BILLING});
  table.Add<Request_Shop_Buy_Pre_Check, Receive_Shop_Buy_Pre_Check>(
      {{CM_SHOP_BUY_PRE_CHECK, SM_SHOP_BUY_PRE_CHECK}});
  table.Add<Request_Shop_Mission_Complete, Receive_Shop_Mission_Complete>(
      {{CM_SHOP_MISSION_COMPLETE, SM_SHOP_MISSION_COMPLETE}}, Costs);
  table.Add<Receive_Shop_MissionPackage_Info_Change>({SM_SHOP_MISSIONPACKAGE_INFO_CHANGE});
  table.Add<Request_Shop_PPurChaseLimit_Init, Receive_Shop_PPurchaseLimit_Init>(
      {{CM_SHOP_PPURCHASELIMIT_INIT, SM_SHOP_PPURCHASELIMIT_INIT}}, Costs);
  table.Add<Receive_Shop_Refill_Ticket_Can_Use>({SM_SHOP_REFILLTICKET_CANUSE});
}
