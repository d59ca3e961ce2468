#pragma once
#include <string>
#include <vector>

#include "player/stats/unit_stat_records.h"

struct TableDataBaseItem;
struct TableDataItemInfo;
struct TableDataMonsterInfo;

// Values of a StatusInfo that are reset with each new level.
struct StatusInfoValues {
  float healthPoint = 0, staminaPoint = 0, manaPoint = 0;
  float minAttackDamage = 0, maxAttackDamage = 0;
  float criticalChance = 0, minCriticalDamage = 0, maxCriticalDamage = 0;
  float attackSpeed = 0, moveSpeed = 0, defencePoint = 0;
  float resistFire = 0, resistIce = 0, resistLightning = 0, resistPoison = 0;
  float fireAttack = 0, IceAttack = 0, lightningAttack = 0, posionAttack = 0; // nothing reads these
};

// A stat sheet that is filled from the row of an item, an equipment item or a monster. Fights use StatusData
// instead.
struct StatusInfo : StatusInfoValues {
  void StatusInitialize() { static_cast<StatusInfoValues&>(*this) = {}; }
  // Adds the stats of that many items.
  void UpdateStatusData(const TableDataItemInfo& item, std::int32_t count);
  void UpdateStatusData(const TableDataBaseItem& /*equipment*/);
  void UpdateStatusData(const TableDataMonsterInfo& monster);

  float GetBaseDamage() const;
  float GetCriticalDamage() const; // nothing calls this
  // Returns true if the orb drops. Its chance is in tenths here.
  bool GetOrbDrop(std::int32_t index) const;
  // Returns the id of one of the orbs whose chance succeeds, or 0 if there is none.
  std::int32_t GetOrbIndex() const;
  std::int32_t GetOrbMount(std::int32_t id) const;
  const DropOrbInfo* GetOrbInfo(std::int32_t id) const;

  std::string unitName; // nothing reads this
  std::int32_t levelLimit = 0;
  std::int32_t attribute = 0;
  std::vector<DropOrbInfo> lst_dropOrb;
};

// Stats with the level and experience of a unit.
struct StatusInfoData : StatusInfo {
  // Does nothing for heroes.
  void Initialize(std::int32_t index, std::int32_t level, std::int32_t unitType);
  void UpdateMonsterStatus(std::int32_t index, std::int32_t level);
  std::int64_t GetNextLevelExp() const; // -1 beyond the highest level
  void AddExp(std::int32_t exp);
  void LevelUp();

  std::int32_t unitId = 0;
  std::int32_t unitLevel = 0;
  std::int32_t experience = 0;
};

// Stats of the weapon that a class starts with.
struct ItemInfoData : StatusInfo {
  void Initialize(std::int32_t classId, std::int32_t level);

  std::int32_t itemIndex = 0;
  std::int32_t itemLevel = 0;
};
