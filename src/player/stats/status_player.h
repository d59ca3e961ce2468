#pragma once
#include <cstdint>
#include <span>
#include <string_view>

#include "player/stats/stat_value.h"
#include "player/stats/status_info_player.h"
#include "tables/rows/kinds/chance.h"

struct CharacterStatus;
struct CSPACKET_HERO_STATWINDOW_ALLINFO;
struct CSPACKET_STATUS_INFO;
struct TableDataStatusID;

// One source of a hero's stats, with a sheet of its own. StatusData adds the sheets up.
class Status_Player {
 public:
  Status_Player() = default;
  Status_Player(const Status_Player&) = default;
  Status_Player& operator=(const Status_Player&) = default;
  virtual ~Status_Player() = default;

  // Fill the sheet with stats. All clear it first, except the one that adds a single stat. The one with
  // `leaderClass` is only for Status_Leader, and does nothing here.
  void Activate() { status.ClearData(); }
  virtual void Activate(const CharacterStatus& hero);
  void Activate(std::int32_t classId, std::int32_t heroLevel);
  void Activate(std::int32_t statId, float value) { Add(statId, value); }
  virtual void Activate(const std::vector<CSPACKET_STATUS_INFO>& stats);
  void Activate(std::int32_t classId, std::int32_t heroLevel, const OrderedMap<std::int32_t, float>& stats);
  virtual void Activate(const CharacterStatus& /*hero*/, std::int32_t /*leaderClass*/) {}
  virtual void ClearStatusData();

  // `rate` scales the stats that the table calls rates. A stat that the table doesn't have is ignored.
  virtual void UpdateAbilityStatusData(std::int32_t id, float value, float rate);
  // Replaces a field. But for attributes and conditions, the value is added.
  void SetAbilityStatusData(std::int32_t id, float value, float rate);

  const AttributeData* GetAttributeValue(std::int32_t id) const;
  const AttributeMap& GetAttributeDic() const { return status.attributeData; }
  float GetConditionData(std::int32_t id) const;

  // Most of these getters have no caller, because the windows read StatusData.
  float GetStrength() const { return status.strength; }
  float GetDexterity() const { return status.dexterity; }
  float GetIntelligence() const { return status.intelligence; }
  float GetVital() const { return status.vital; }
  float GetMinAttackDamage() const { return status.minAttackDamage; }
  float GetMaxAttackDamage() const { return status.maxAttackDamage; }
  float GetAttackDamage_AddRate() const { return status.attackDamage_addRate; }
  float GetCriticalChance() const { return status.criticalChance; }
  float GetDefencePoint() const { return status.defencePoint; }
  float GetDefense_AddRate() const { return status.defencePoint_addRate; }
  float GetHealthPoint() const { return status.healthPoint; }
  float GetAttackSpeed() const { return status.attackSpeed; }
  float GetMoveSpeed() const { return status.moveSpeed; }
  float GetAddNormalDamage() const { return status.normalAttack_addDamage; }
  float GetAddSkillDamage() const { return status.skillAttack_addDamage; }
  float GetHP_RegenValue() const { return status.hpRegen_value; }
  float GetHP_DelayTime() const { return status.hpRegen_delayTime; }
  float GetStealHP_Percent() const { return status.stealHP_rate; }
  float GetCriticalPercentageResist_Percent() const { return status.criticalpPercentageRegist; }
  float GetCriticalDamageResist_Percent() const { return status.criticalpDamageRegist; }
  float GetBase_DecreaseCooltiem_Percent() const { return status.base_decreaseCooltime_rate; }
  float GetAttack_DecreaseCooltiem_Percent() const { return status.attack_decreaseCooltime_rate; }
  float GetHit_ImmuneRate() const { return status.immuneRate; }
  float GetHit_AvoidRate() const { return status.avoidRate; }
  float GetHit_ReflectRate() const { return status.reflectDamage_rate; }
  float GetItem_IncreaseRate() const { return status.getItem_increaseRate; }
  float GetGold_IncreaseRate() const { return status.getGold_increaseRate; }
  float GetExp_IncreaseRate() const { return status.getExp_increaseRate; }
  float GetReturnSoul() const { return status.soul_up; }
  float GetPK_Attack() const { return status.pk_attack; }
  float GetPK_Defence() const { return status.pk_defence; }

  std::int32_t ID = 0; // the hero's class
  std::int32_t level = 0;
  Status_Info_Player status;

 protected:
  static float Scaled(const TableDataStatusID& stat, float value, float rate);

  void Add(std::int32_t id, float value) { UpdateAbilityStatusData(id, value, perTenThousand); }
  void Add(std::span<const StatV> stats);
  // Replaces all other stats by what the body stats give a hero of that class.
  void ConvertBodyStats(std::int32_t classId, float str, float dex, float intel, float vit);
  // Sets the greatest damage to the lowest plus `attack`, and the same for critical damage. `critical` is in
  // ten-thousandths.
  void SpreadDamage(float attack, float critical);
  void SpreadDamageByLevel(std::int32_t classId);

 private:
  void AddToMaps(const TableDataStatusID& stat, float value);
  void AttributeSetting(const TableDataStatusID& stat, float value);
  void ConditionSetting(std::int32_t id, float value) { status.conditionData[id] += value; }
};

// A hero's own stats, and everything that follows from strength, dexterity, intelligence and vitality.
class Status_Base : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(std::int32_t classId, std::int32_t heroLevel, const CSPACKET_HERO_STATWINDOW_ALLINFO& body);
  // Clears everything else on the sheet.
  void UpdateBaseStatusData(std::int32_t str, std::int32_t dex, std::int32_t intel, std::int32_t vit);
  // These calculate all other stats again. The difference between lowest and greatest damage comes from the
  // server in the first function, and from the level table in the second.
  void CalculateBodyStat(std::int32_t unitID, std::int32_t str, std::int32_t dex, std::int32_t intel,
                         std::int32_t vit, std::int32_t maxDamageCorrection,
                         std::int32_t maxCriticalCorrection);
  void CalculateBodyStat(std::int32_t unitID, float str, float dex, float intel, float vit);

  // From the server: how far the greatest damage and critical damage are above the lowest.
  std::int32_t correction_max_atk = 0;
  std::int32_t correction_max_cri = 0;

 private:
  void DeriveFromBody(std::int32_t classId, float str, float dex, float intel, float vit);
  void AddClassStats(std::int32_t classId);
};

// The body stats of a hero's record.
class Status_Unit_Player : public Status_Player {
 public:
  using Status_Player::Activate;
  void Activate(const CharacterStatus& hero) override;
  void InitState(const CharacterStatus& hero);
  // Returns the lowest damage.
  float CalculateBodyStat(std::int32_t unitID, float str, float dex, float intel, float vit);
};
