/*
 * Ties the message numbers for travelling to their packet types. Towns and fields have separate
 * numbers for the same action, so several types are registered for both.
 */
#include "protocol/field/travel.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddTravelMessages(MessageTable& table) {
  table.Add<Request_AdjustStartPosition, Receive_AdjustStartPosition>(
      {{CM_ADJUST_START_POSITION, SM_ADJUST_START_POSITION}});
  // In a town the request names a map, in a field a portal, yet both are answered by
  // Receive_PortalWarp.
  table.Add<Request_ReserveField, Receive_PortalWarp>({{LOBBY_CM_MAP_PORTALWARP, LOBBY_SM_MAP_PORTALWARP}});
  table.Add<Request_PortalWarp, Receive_PortalWarp>({{FIELD_CM_POTAL_WARP, FIELD_SM_PORTAL_WARP}});
  // Reuses the portal request for another message; this number is registered without a reply of
  // its own.
  table.Add<Request_PortalWarp>({CM_PORTAL_RAID_INFO});
  table.Add<Receive_Zone_Warp>({FIELD_SM_ZONE_WARP});
  table.Add<Receive_Zone_Warp_In>({FIELD_SM_ZONE_WARP_IN});
  table.Add<Receive_Zone_Warp_Out>({FIELD_SM_ZONE_WARP_OUT});
  table.Add<Request_Portal_ReturnToTown>({FIELD_CM_PORTAL_RETURNTOTOWN});
  // With a single type the braces list numbers that share it, here town and field. With two types
  // each inner pair is a request and its reply.
  table.Add<Request_DirectMove>({LOBBY_CM_MAP_DIRECTMOVE, FIELD_CM_ACTION_DIRECTMOVE}, Costs);
  table.Add<Request_DungeonPortalWarp>({CM_MAP_DUNGEON_PORTALWARP});
  table.Add<Request_DungeonLeavePortalWarp>({CM_MAP_DUNGEON_LEAVE_PORTALWARP});
  // Each pair keeps to one side, town with town and field with field, so that a request is matched
  // with the reply from the same place.
  table.Add<Request_WayPointArrive, Receive_WayPointArrive>(
      {{LOBBY_CM_WAYPOINT_ARRIVE, LOBBY_SM_WAYPOINT_ARRIVE},
       {FIELD_CM_WAYPOINT_ARRIVE, FIELD_SM_WAYPOINT_ARRIVE}});
  table.Add<Request_WayPointMove>({LOBBY_CM_WAYPOINT_MOVE, FIELD_CM_WAYPOINT_MOVE}, Costs);
  table.Add<Receive_WayPointInfo>({LOBBY_SM_WAYPOINT_INFO, FIELD_SM_WAYPOINT_INFO});
  // A successful request for a boss is answered as a warp to a region, not by a boss message;
  // Receive_RANDOMBOSS_INFO below is registered separately.
  table.Add<Request_RandomBoss_Move, Receive_RegionWarp>(
      {{LOBBY_CM_MAP_RANDOMBOSS_MOVE, LOBBY_SM_REGION_WARP},
       {FIELD_CM_RANDOMBOSS_MOVE, FIELD_SM_REGION_WARP}},
      Costs);
  table.Add<Receive_RANDOMBOSS_INFO>({LOBBY_SM_MAP_RANDOMBOSS_INFO, FIELD_SM_MAP_RANDOMBOSS_INFO});
  table.Add<Request_Position_Sharing>({CM_POSITION_SHARING});
  table.Add<Request_Position_Sharing_Move>({CM_POSITION_SHARING_MOVE}, Costs);
  table.Add<Receive_PortalWarp_PartyMove_Ask>({SM_PORTAL_PARTYMOVE_ASK});
  table.Add<Request_Portal_PartyMove_Reply, Receive_PortalWarp_PartyMove_Reply>(
      {{CM_PORTAL_PARTYMOVE_REPLY, SM_PORTAL_PARTYMOVE_REPLY}});
  table.Add<Receive_PortalWarp_PartyMove_Timeout>({SM_PORTAL_PARTYMOVE_TIMEOUT});
}
