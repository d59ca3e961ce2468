#include "protocol/items/item_making.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddItemMakingMessages(MessageTable& table) {
  table.Add<Request_MakeItemLimitInfo>({CM_MAKE_ITEM_LIMIT_INFO});
  table.Add<Receive_MakeItemLimitInfo>({SM_MAKE_ITEM_LIMIT_INFO});
  table.Add<Request_MakeItem>({CM_MAKE_ITEM});
  table.Add<Receive_MakeItem>({SM_MAKE_ITEM});
}
