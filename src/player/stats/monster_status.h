#pragma once
#include <string>

#include "player/stats/unit_data_type.h"
#include "player/stats/unit_stat_records.h"

struct TableDataMonsterInfo;

namespace S2 {

// Stats of a unit that isn't a hero.
class Status {
 public:
  Status() = default;
  Status(const Status&) = default;
  Status(Status&&) = default;
  Status& operator=(const Status&) = default;
  Status& operator=(Status&&) = default;
  virtual ~Status() = default;

  virtual void Activate(std::int32_t id, std::int32_t unitLevel);
  // Nothing calls this.
  void Activate(std::int32_t id, std::int32_t unitLevel, UnitDataType /*type*/) {
    Status::Activate(id, unitLevel);
  }

  float HP() const { return status.healthPoint; }
  float MP() const { return status.manaPoint; } // nothing calls this
  float SP() const { return status.staminaPoint; } // nothing calls this

  // These three return a new random result with each call. GetDropOrbInfo returns the first orb whose chance
  // succeeds.
  float GetBaseDamage() const;
  float GetCriticalDamage() const;
  const DropOrbInfo* GetDropOrbInfo() const;

  float GetDefencePoint() const { return status.defencePoint; }
  float GetCriticalChance() const { return status.criticalChance; }
  float GetAttackSpeed() const { return status.attackSpeed; }
  float GetMoveSpeed() const { return status.moveSpeed; }
  float GetAroundCheckTime() const { return status.around_checktime; }
  float GetResist_Poison() const { return status.resistRate_poison; }
  float GetResist_Bleed() const { return status.resistRate_bleed; }
  float GetResist_Freeze() const { return status.resistRate_freeze; }
  float GetResist_Slow() const { return status.resistRate_slow; }
  float GetResist_Stun() const { return status.resistRate_stun; }
  float GetHit_ImmuneRate() const { return status.immuneRate; }
  float GetHit_AvoidRate() const { return status.avoidRate; }
  float GetHit_ReflectRate() const { return status.reflectRate; }
  const AttributeMap& GetAttributeDic() const { return *status.attributeData; }
  float GetConditionData(std::int32_t id) const;

  // Rates that effects from outside add.
  float GetAttackDamage_AddRate() const { return status.attackDamage_addRate; }
  float GetDefense_AddRate() const { return status.defencePoint_addRate; }
  float GetAttackSpeed_AddRate() const { return status.attackSpeed_addRate; }
  float GetMoveSpeed_AddRate() const { return status.moveSpeed_addRate; }
  void SetAttackSpeed_AddRate(float rate) { status.attackSpeed_addRate = rate; } // nothing calls this

  std::int32_t ID = 0;
  std::int32_t level = 0;
  Status_Info status;
};

} // namespace S2

// Stats from the monster table. If two orbs or attributes have the same id, the first one counts.
class Status_Unit_Monster : public S2::Status {
 public:
  using Status::Activate;
  void Activate(std::int32_t id, std::int32_t unitLevel) override;
  void AttributeSetting(const TableDataMonsterInfo& row);
  void ConditionSetting(const TableDataMonsterInfo& row);

  static std::string GetStatusName(std::int32_t id);
  // Returns what an attribute is strong against if `type` is 0, or else what it is weak against.
  static std::int32_t GetAttributeId(std::int32_t id, std::int32_t type);
};
