#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "engine/scene/object.h"

template <class T>
class Kind;

// The groups of the vehicle table.
enum class VehicleType : std::int32_t { HORSE = 1000, WOLF = 2000, TIGER = 3000, FOX = 4000, KIRIN = 5000 };

// A mount; without an id there is none.
struct VehicleInfo {
  std::int32_t id = 0;
  std::string prefabName{};
};

// The mounts of a scene: their models, which it keeps for the next rider, and how a rider sits on them.
class VehicleManager : public Component {
 public:
  static constexpr std::string_view vehicleName = "Vehicle"; // of the model below its rider

  static void Describe(Kind<VehicleManager>&) {}
  void Initialize();

  // The mounts that the player owns. Not built yet.
  VehicleInfo GetVehicleInfo(std::int32_t /*id*/) const { return {}; }

  // Hidden, for the rider to place; none without a row or a template.
  Ref<SceneObject> LoadVehicle(SceneObject& parent, std::int32_t id);
  void ReleaseVehicle(Ref<SceneObject> vehicle, std::int32_t id);
  static Ref<SceneObject> FindVehicle(const SceneObject& rider) { return rider.Find(vehicleName); }

  int GetGroupID(std::int32_t id) const;
  static Vec3 GetVechielPosition(std::int32_t /*id*/) { return Vec3(0); }
  static Quat GetVehicleRotation(std::int32_t /*id*/) { return noRotation; }
  static float GetVehicleNavOffset(std::int32_t /*id*/) { return 0; }
  // The rider's capsule; it goes by the scene and the player's class.
  static Vec3 GetPlayerCenter(std::int32_t id);
  static float GetCharacterControllerHeight(std::int32_t id);
  std::string GetStepSound(std::int32_t id, std::size_t groundType) const; // one of three

 private:
  std::map<std::int32_t, std::deque<Ref<SceneObject>>> dic_vehiclePool;
  Ref<SceneObject> vehicleParent;
};
