// What the server tells the panels of the HUD: raids, seal stones and wars for a castle.
#include "protocol/field/field_dungeons.h"
#include "protocol/guild/castles.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_castle_occupation.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Null if there is no world map and also if the map has no castle panel yet, so callers need a
// single check.
Ref<UI_WorldMapCastleOccupation> CastlePanel() {
  return UI_WorldMap::instance ? UI_WorldMap::instance->castleOccupationSc : nullptr;
}

// Without a world map the offer is dropped.
void OfferRaid(const Receive_Raid_Info& raid) {
  if (UI_WorldMap::instance)
    UI_WorldMap::instance->OpenDungeonSignBoard(raid.raid_id, raid.remain_open_time, raid.nPlayCount,
                                                raid.nPlayMax, false);
}

void NoteSealStones(const Receive_Party_IndunInfo& dungeon) {
  // The player manager is told first and in any case, whatever board is open.
  if (const auto players = FieldPlayers()) players->Set_PartyDungeonInfo(dungeon);
  // Also said of each seal stone that breaks, while the player may look at another dungeon's board.
  const auto board = UI_WorldMap::instance ? UI_WorldMap::instance->GetDungeonSignBoard() : nullptr;
  // All three conditions are needed. With the board of dungeon 7 open, a message about dungeon 5
  // leaves it alone, and so does one about dungeon 7 while that is still open.
  if (board && !dungeon.partyIndunInfo.isOpen && board->dungeon == dungeon.partyIndunInfo.indunID)
    UI_WorldMap::instance->CloseDungeonSignBoard();
}

void BeginWar(const Receive_CastleOccupyWarInfo& war) {
  // A panel that is already there is used again and gets the new data, so a repeated message
  // doesn't create a second one.
  if (UI_WorldMap::instance && !CastlePanel()) UI_WorldMap::instance->CreateCastleOccupation();
  // Fetched only now, because the line above may just have created it. It can still be null, for
  // example without a world map.
  const auto panel = CastlePanel();
  if (!panel) return;
  panel->InitializeData(war);
  if (const auto players = FieldPlayers()) players->RefreshCastleUserCount();
}

// Raids are offered in towns too. The family below is for fields alone.
const PacketFamily raids(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_Raid_Info>({SM_PORTAL_RAID_INFO}, OfferRaid);
});

const PacketFamily fieldPanels(PacketFamily::Field, [](PacketHandlers& handlers) {
  handlers.On<Receive_Party_IndunInfo>({FIELD_SM_PARTY_INDUNINFO}, NoteSealStones);
  handlers.On<Receive_CastleOccupyWarInfo>({SM_CASTLE_OCCUPY_WAR_INFO}, BeginWar);
  handlers.On<Receive_CastleOccupyWarPointChange>({SM_CASTLE_OCCUPY_WAR_POINT_CHANGE},
                                                  [](const auto& change) {
                                                    // Only BeginWar creates the panel. Points and
                                                    // winners that arrive before it find none and are
                                                    // dropped.
                                                    if (const auto panel = CastlePanel())
                                                      panel->UpdateGuildData(change);
                                                  });
  handlers.On<Receive_CastleOccupyWarWinnerNotify>({SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY},
                                                   [](const auto& winner) {
                                                     if (const auto panel = CastlePanel())
                                                       panel->FinishOccupation(winner);
                                                   });
});

} // namespace
