// Messages about the map. Towns and fields handle them alike, but with different ids.
#include "net/packet_handlers.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "world/maps/way_point_window.h"
#include "world/messages/receivers.h"

namespace {

using enum WorldMap_SM_Protocol;

// Each handler is registered once with both ids, so town and field can't drift apart. The first
// message brings the known way points as a list, the second adds a single one by its index.
// Without the window both are dropped, and nothing is stored here for later.
const PacketFamily map(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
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
