/*
 * Registers the messages for making items: the query for recipe limits as a plain pair, the making
 * itself with Costs.
 */
#include "protocol/items/item_making.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddItemMakingMessages(MessageTable& table) {
  table.Add<Request_MakeItemLimitInfo, Receive_MakeItemLimitInfo>(
      {{CM_MAKE_ITEM_LIMIT_INFO, SM_MAKE_ITEM_LIMIT_INFO}});
  table.Add<Request_MakeItem, Receive_MakeItem>({{CM_MAKE_ITEM, SM_MAKE_ITEM}}, Costs);
}
