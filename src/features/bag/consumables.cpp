// Quick slots, and what is used up for its buff.
#include "features/bag/ui_char_management.h"

#include "net/send_request.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

// Only sends the request; nothing on the client changes here.
void UI_CharManagement::SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID) {
  using enum WorldMap_CM_Protocol;
  // Town and field have a protocol number each for the same request, and an existing WorldMapLobby
  // means town.
  Request_QuickSlot_Change request(WorldMapLobby::instance ? LOBBY_CM_HERO_QUICKSLOTCHANGE
                                                           : FIELD_CM_HERO_QUICKSLOTCHANGE);
  request.slotID = slot;
  request.itemID = itemID;
  SendRequest(request);
}

// Goes from the item's row through consum_statusID to the buff's row, and compares both its
// reference_id and its groupID with what is on the hero. An item without either row counts as not
// active.
bool UI_CharManagement::CheckGroupBuffID(std::int32_t tableID) {
  const auto* item = TableManager::instance->tableMaterialItem.GetData(tableID);
  const auto* buff =
      item ? TableManager::instance->tableDataWorldBuff.GetData(item->consum_statusID) : nullptr;
  if (!buff) return false;
  if (const auto hero = TownHero()) return hero->CheckGroupBuffID(buff->reference_id, buff->groupID);
  const auto hero = FieldHero();
  // In the field, a missing hero or one without a buffState also counts as not active.
  return hero && hero->buffState && hero->buffState->CheckGroupBuffID(buff->reference_id, buff->groupID);
}
