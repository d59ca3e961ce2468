/*
 * Lends mount models to riders and keeps returned ones in a pool for each mount id. LoadVehicle
 * prefers an idle model to a new copy and puts it below the rider under a fixed name, by which
 * FindVehicle finds it; ReleaseVehicle hides it and queues it again. The other methods read the
 * vehicle table or derive the rider's collider from the scene and the current character.
 */
#include "world/travel/vehicle_manager.h"

#include "core/global_util.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/town/world_map_lobby.h"

namespace {

struct Capsule {
  E_CHARACTER hero{};
  float center = 0.5f, height = 1;
};
constexpr Capsule townCapsules[] = {{E_CHARACTER::LONG_SWARD, 0.48f, 0.94f},
                                    {E_CHARACTER::Macho, 0.8f, 1.455f},
                                    {E_CHARACTER::BOW, 0.7f, 1.34f},
                                    {E_CHARACTER::SORCERER, 0.59f, 1.12f}};

// In the field each hero gets the default capsule, with centre 0.5 and height 1. Elsewhere the
// current character picks the entry: Macho gives 0.8 and 1.455, and a hero without an entry gets
// the default too.
Capsule RidersCapsule() {
  if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD) return {};
  const E_CHARACTER hero{UserInfo::instance().GetCurrentCharacterStatus().ID};
  const auto found = std::ranges::find(townCapsules, hero, &Capsule::hero);
  return found == std::end(townCapsules) ? Capsule() : *found;
}

} // namespace

void VehicleManager::Initialize() {
  // Searches for an existing pool object before making one, so repeated calls don't add another.
  if (!vehicleParent) vehicleParent = FindObject("Vehicle_Pool");
  if (!vehicleParent) vehicleParent = NewObject("Vehicle_Pool");
}

Ref<VehicleManager> VehicleManager::OfScene() {
  // The field's answer is final: if its manager has no vehicleManager, the result is null and the
  // town isn't asked.
  if (WorldMap_FieldManager::instance) return WorldMap_FieldManager::instance->vehicleManager;
  return WorldMapLobby::instance ? WorldMapLobby::instance->vehicleManager : nullptr;
}

Ref<SceneObject> VehicleManager::LoadVehicle(SceneObject& parent, std::int32_t id) {
  // Indexing creates an empty pool for a new id. An idle model is reused even if the table has no
  // row for it; the row is needed only for a new copy.
  Ref<SceneObject> vehicle = TakeIdle(vehiclePools[id]);
  const auto* row = TableManager::instance->tableDataVehicleInfo.GetData(id);
  if (!vehicle && row) vehicle = CopyOf(row->prefabName);
  if (!vehicle) return {};
  vehicle->SetActive(false);
  vehicle->SetParent(parent);
  vehicle->name = vehicleName;
  return vehicle;
}

// `id` has to be the one that the model was loaded with, because it alone chooses the pool. With
// another id, the model would later be lent out as the wrong mount.
void VehicleManager::ReleaseVehicle(Ref<SceneObject> vehicle, std::int32_t id) {
  if (!vehicle) return;
  Initialize();
  vehicle->SetActive(false);
  vehicle->SetParent(vehicleParent);
  vehicle->name = std::to_string(id);
  vehiclePools[id].push_back(vehicle);
}

Ref<SceneObject> VehicleManager::FindVehicle(const SceneObject& rider) {
  const auto vehicle = rider.Find(vehicleName);
  if (!vehicle) LogMgr::LogWarning(LogEnum::Default, "AAAA");
  return vehicle;
}

Vec3 VehicleManager::GetPlayerCenter(std::int32_t) {
  return up * RidersCapsule().center;
}

float VehicleManager::GetCharacterControllerHeight(std::int32_t) {
  return RidersCapsule().height;
}

std::string VehicleManager::GetStepSound(std::int32_t id, std::size_t groundType) const {
  const auto* row = TableManager::instance->tableDataVehicleInfo.GetData(id);
  if (!row || groundType >= row->lst_groundStepSoundType.size()) return {};
  // Random leaves out its upper bound, so an entry "Grass" gives Grass1, Grass2 or Grass3.
  return fmt::format("{}{}", row->lst_groundStepSoundType[groundType], Random(1, 4));
}

int VehicleManager::GetGroupID(std::int32_t id) {
  if (const auto* vehicle = TableManager::instance->tableDataVehicleInfo.GetData(id)) return vehicle->groupID;
  LogMgr::LogWarning(LogEnum::Default, "[VehicleManager : GetGroupID] Not Found Table Data.{}", id);
  return 0;
}
