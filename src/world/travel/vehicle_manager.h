#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <string>

#include "engine/scene/object.h"
#include "player/account/vehicle_info.h"

struct CSPACKET_VEHICLE;
struct Receive_Vehicle_Change;
struct Receive_VehicleInfo;
struct TableDataVehicleInfo;
struct TableDataVehicleStatus;

// The mounts of a scene: those that the player owns, and unused models, which are kept for the next riders.
// Also knows how a rider sits on each mount.
class VehicleManager : public Component {
 public:
  static constexpr std::string_view vehicleName = "Vehicle"; // name of the model below its rider

  static void Describe(Kind<VehicleManager>&) {}
  void Initialize();

  static Ref<VehicleManager> OfScene(); // the field's, or else the town's

  // The mounts that the server has listed (owned_vehicles.cpp): one for each group, even if the player
  // doesn't own it. For other ids, returns an empty record or 0.
  VehicleInfo GetVehicleInfo(std::int32_t id) const;
  std::int32_t GetVehicleID(std::uint64_t index) const;
  // id of the grade that the mount's group has reached
  std::int32_t GetVehicleIDToGroup(std::int32_t id) const;
  int GetVehicleCount() const; // number of mounts that the player owns
  // Returns true if the player can summon the mount or raise its level now. All red dots of mounts use this.
  static bool CanImprove(const VehicleInfo& info);
  bool CanImproveAny() const;
  bool IsEnableLevelUp() const; // returns true if a mount of the player can rise now; nothing calls this

  // Asks the server for the mounts, for the red dot, unless they were listed in this scene. The answer opens
  // no window.
  void LearnMounts();
  void OpenWindowWithList() { opensWindow = true; } // the player wants to see the next list
  // Messages from the server. They also update the window of the mounts, if it is open.
  void UpdateVehicleInfo(const Receive_VehicleInfo& owned); // also opens the window
  void UpdateItemInfo(const CSPACKET_VEHICLE& vehicle, bool itemIDChange);
  void LevelUp(const CSPACKET_VEHICLE& vehicle);
  void Upgrade(const CSPACKET_VEHICLE& vehicle) { UpdateItemInfo(vehicle, true); }
  void Change(const Receive_Vehicle_Change& change);

  // Data from the tables.
  static VehicleInfo CreateVehicleInfo(const TableDataVehicleInfo* row, int level, bool summon);
  static std::vector<VehicleStatusValue> GetStatus(std::int32_t id, int level);
  static std::vector<VehicleStatusValue> GetStatus(const TableDataVehicleStatus& row);
  static std::vector<VehicleStatusValue> GetAddStatus(std::int32_t id, int newLevel) {
    return GetStatus(id, newLevel);
  }
  static std::int32_t GetLevelUpCostID(std::int32_t id, int level);
  static int GetLEvelUpCost(std::int32_t id, int level);

  // Returns a hidden mount, which the caller places and shows. Returns null if there is no row or template.
  Ref<SceneObject> LoadVehicle(SceneObject& parent, std::int32_t id);
  void ReleaseVehicle(Ref<SceneObject> vehicle, std::int32_t id);
  static Ref<SceneObject> FindVehicle(const SceneObject& rider);

  static int GetGroupID(std::int32_t id);
  // Always 0: all mounts stand where their template puts them.
  static Vec3 GetVechielPosition(std::int32_t /*id*/) { return Vec3(0); }
  static Quat GetVehicleRotation(std::int32_t /*id*/) { return noRotation; }
  static float GetVehicleNavOffset(std::int32_t /*id*/) { return 0; }
  // The rider's collider. It depends on the kind of scene and on the player's class.
  static Vec3 GetPlayerCenter(std::int32_t /*id*/);
  static float GetCharacterControllerHeight(std::int32_t /*id*/);
  // returns one of three sounds at random
  std::string GetStepSound(std::int32_t id, std::size_t groundType) const;

 private:
  void SaveBaseData();
  void UpdateInfo(const CSPACKET_VEHICLE& vehicle);

  std::map<std::int32_t, VehicleInfo> vehicleInfos;
  std::map<std::int32_t, std::int32_t> groups; // id of the mount in each group
  std::map<std::int32_t, std::deque<Ref<SceneObject>>> vehiclePools;
  Ref<SceneObject> vehicleParent;
  bool hasAsked = false; // true from the first list or the request for it
  bool opensWindow = true; // false while the answer to `LearnMounts` is pending
};
