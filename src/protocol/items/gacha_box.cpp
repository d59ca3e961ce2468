#include "protocol/items/gacha_box.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGachaBoxMessages(MessageTable& table) {
  table.Add<Request_OpenGacha>({CM_INVEN_GACHA_BOX_OPEN});
  table.Add<Receive_OpenGacha>({SM_INVEN_GACHA_BOX_OPEN});
  table.Add<Request_GachaInventorySlot_Open>({CM_INVEN_MMO_BUYSLOT});
  table.Add<Receive_GachaInventorySlot_Open>({SM_INVEN_MMO_BUYSLOT});
}
