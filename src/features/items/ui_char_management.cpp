/*
 * Sends the change of a quick slot to the server, under the lobby's id while a lobby instance
 * exists and under the field's otherwise.
 */
#include "features/items/ui_char_management.h"

#include "net/world_map_packet_manager.h"
#include "protocol/hero/skills.h"
#include "world/town/world_map_lobby.h"

COMPONENT(UI_CharManagement);

void UI_CharManagement::SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID) {
  using enum WorldMap_CM_Protocol;
  Request_QuickSlot_Change request(WorldMapLobby::instance ? LOBBY_CM_HERO_QUICKSLOTCHANGE
                                                           : FIELD_CM_HERO_QUICKSLOTCHANGE);
  request.slotID = slot;
  request.itemID = itemID;
  // Without a packet manager the change is dropped, and the caller isn't told.
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->SendPacket(request);
}
