// The mounts that the player owns. Messages about mounting and dismounting are in hero_look_messages.cpp.
#include "core/global_util.h"
#include "gear/rewards/ui_common_item_info.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"

namespace {

using enum WorldMap_SM_Protocol;

// Wraps a handler so that it gets the scene's manager together with the message. When OfScene()
// gives no manager, the message is dropped silently, so the handlers can take a reference and need
// no test of their own.
template <class Message>
void OnVehicles(PacketHandlers& handlers, WorldMap_SM_Protocol id,
                void (*handle)(VehicleManager&, const Message&)) {
  handlers.On<Message>({id}, [handle](const Message& message) {
    if (const auto vehicles = VehicleManager::OfScene()) handle(*vehicles, message);
  });
}

void Present(const CSPACKET_VEHICLE& vehicle) {
  UI_CommonItemInfo::OpenMount(vehicle.id);
}

void List(VehicleManager& vehicles, const Receive_VehicleInfo& owned) {
  vehicles.UpdateVehicleInfo(owned);
}

// Registered directly, not through OnVehicles, so a riding hero gets off even when no manager is
// found.
void Choose(const Receive_Vehicle_Change& change) {
  // Must come before Change, so that the hero has left the old mount when the new choice is
  // applied.
  if (auto* hero = WorldHero(); hero && hero->IsRiding()) hero->ReleaseVehicle();
  if (const auto vehicles = GlobalUtil::GetVehicleManager()) vehicles->Change(change);
}

void LevelUp(VehicleManager& vehicles, const Receive_Vehicle_LevelUp& grown) {
  vehicles.LevelUp(grown.vehicleInfo);
}

void Upgrade(VehicleManager& vehicles, const Receive_Vehicle_Upgrade& upgraded) {
  Present(upgraded.vehicleInfo);
  vehicles.Upgrade(upgraded.vehicleInfo);
}

// Adds a new mount. If it is the player's first one, the hero will ride it.
void Summon(VehicleManager& vehicles, const Receive_Vehicle_Summon& summoned) {
  Present(summoned.vehicleInfo);
  vehicles.UpdateItemInfo(summoned.vehicleInfo, false);
  // Read after the update above, so a count of 1 stands for the new mount alone. From 2 on, the
  // hero's present choice stays as it is.
  if (vehicles.GetVehicleCount() > 1) return;
  // An id of 0 means that no mount is set. A hero that already has one keeps it.
  if (auto* hero = WorldHero(); hero && hero->vehicleID == 0) hero->SetVehicleID(summoned.vehicleInfo.id);
}

const PacketFamily vehicles(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  OnVehicles(handlers, SM_VEHICLE_INFO, List);
  handlers.On<Receive_Vehicle_Change>({SM_VEHICLE_CHANGE}, Choose);
  OnVehicles(handlers, SM_VEHICLE_LEVELUP, LevelUp);
  OnVehicles(handlers, SM_VEHICLE_UPGRADE, Upgrade);
  OnVehicles(handlers, SM_VEHICLE_SUMMON, Summon);
});

} // namespace
