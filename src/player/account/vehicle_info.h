#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The groups of the vehicle table. The ids of horses are 1001 to 1999, and so on, from the lowest grade up.
enum class VehicleType : std::int32_t { HORSE = 1000, WOLF = 2000, TIGER = 3000, FOX = 4000, KIRIN = 5000 };

struct VehicleStatusValue {
  std::int32_t status = 0;
  float value = 0;
};

// A mount at a grade and a level. `id` 0 means that there is none.
struct VehicleInfo {
  static constexpr std::uint64_t notOwned = 999999;

  std::int32_t id = 0;
  std::uint64_t idx = 0; // id of the mount on the server
  std::int32_t groupId = 0;
  std::string name, spriteName, prefabName;
  std::int32_t grade = 0, level = 0, levelLimite = 0;
  bool summon = false; // the player owns it
  bool isRide = false; // the player has chosen it for riding
  std::int32_t unlockLevel = 0, unlockItemID = 0, unlockItemCount = 0;
  std::int32_t boardingStatusRate = 0, unloadStatusRate = 0; // nothing reads boardingStatusRate
  std::int32_t upgradeItemID = 0, upgradeItemCount = 0, nextGradeID = 0; // nothing reads nextGradeID
  float moveSpeed = 0;
  std::vector<VehicleStatusValue> lst_status; // empty if the table has no row for the level
};
