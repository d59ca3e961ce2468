// Messages about the map. Towns and fields handle them alike, but with different ids.
#include "features/chat/system_notice.h"
#include "net/packet_handlers.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "world/maps/way_point_window.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

const PacketFamily map(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_Map_Hero_Info>({LOBBY_SM_MAP_HEROINFO, FIELD_SM_ZONE_HEROINFO}, [](const auto& other) {
    if (UI_WorldMap::instance)
      UI_WorldMap::instance->OpenPlayerInfo_Simple(other.heroInfo.objectID, other.heroInfo.power);
  });
  handlers.On<Receive_RANDOMBOSS_INFO>(
      {LOBBY_SM_MAP_RANDOMBOSS_INFO, FIELD_SM_MAP_RANDOMBOSS_INFO},
      [](const auto& boss) { AnnounceBoss(static_cast<std::int32_t>(boss.BossID)); });
  handlers.On<Receive_WayPointInfo>({LOBBY_SM_WAYPOINT_INFO, FIELD_SM_WAYPOINT_INFO}, [](const auto& known) {
    if (WayPointWindow::instance) WayPointWindow::instance->WayPointInfoSetting(known.arrWayPoint);
  });
  handlers.On<Receive_WayPointArrive>({LOBBY_SM_WAYPOINT_ARRIVE, FIELD_SM_WAYPOINT_ARRIVE},
                                      [](const auto& found) {
                                        if (WayPointWindow::instance)
                                          WayPointWindow::instance->AddWayPointInfo(found.nWayPointIndex);
                                      });
});

} // namespace
