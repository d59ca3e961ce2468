// Messages for panels of the HUD: raids and seal stones.
#include "features/raid/ui_dungeon_sign_board.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Opens the raid's board, unless the hero has left the gate meanwhile.
void OfferRaid(const Receive_Raid_Info& raid) {
  if (UI_WorldMap::instance && UI_WorldMap::instance->dungeonID != 0)
    UI_WorldMap::instance->OpenDungeonSignBoard(raid.raid_id, raid.remain_open_time, raid.nPlayCount,
                                                raid.nPlayMax, false);
}

void NoteSealStones(const Receive_Party_IndunInfo& dungeon) {
  if (const auto players = FieldPlayers()) players->Set_PartyDungeonInfo(dungeon);
  // Check which dungeon the board shows: this message also arrives when a seal stone of another one breaks.
  const auto board = UI_WorldMap::instance ? UI_WorldMap::instance->GetDungeonSignBoard() : nullptr;
  if (board && !dungeon.partyIndunInfo.isOpen &&
      board->Dungeon() == static_cast<std::int32_t>(dungeon.partyIndunInfo.indunID))
    UI_WorldMap::instance->CloseDungeonSignBoard();
}

const PacketFamily raids(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_Raid_Info>({SM_PORTAL_RAID_INFO}, OfferRaid);
});

const PacketFamily fieldPanels(PacketFamily::Field, [](PacketHandlers& handlers) {
  handlers.On<Receive_Party_IndunInfo>({FIELD_SM_PARTY_INDUNINFO}, NoteSealStones);
});

} // namespace
