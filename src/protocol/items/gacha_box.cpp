/*
 * Registers the two box messages, opening and buying room. Both have the Costs mark, even though a
 * box can also be opened for free.
 */
#include "protocol/items/gacha_box.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGachaBoxMessages(MessageTable& table) {
  table.Add<Request_OpenGacha, Receive_OpenGacha>({{CM_INVEN_GACHA_BOX_OPEN, SM_INVEN_GACHA_BOX_OPEN}},
                                                  Costs);
  table.Add<Request_GachaInventorySlot_Open, Receive_GachaInventorySlot_Open>(
      {{CM_INVEN_MMO_BUYSLOT, SM_INVEN_MMO_BUYSLOT}}, Costs);
}
