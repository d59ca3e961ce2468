#pragma once
#include <optional>
#include <string>
#include <vector>

#include "player/stats/character_status.h"
#include "player/stats/monster_status.h"
#include "player/stats/status_buff.h"
#include "player/stats/status_sources.h"
#include "tables/rows/kinds/status_option_type.h"

struct Receive_Hero_StatWindow_AllInfos;

// Sources of a hero's totals. TCP: the base, items and other bonuses of the server's stat-window message.
// WEB: the base, leader, runes and buffs of a hero's record. The demon form counts in both.
enum class eStatusData_Type : std::int32_t { NONE, TCP, WEB };

// Calculates the stats of one fighting unit. A hero's totals are sums over his sources, calculated with each
// call, without allocating memory. Any other unit has a record with all values. A copy is independent, so it
// can serve for previews.
class StatusData {
 public:
  void Activate(const Receive_Hero_StatWindow_AllInfos& window, const CharacterStatus& hero);
  // Derives nothing from the body stats: call UpdateBaseStatusData or CalculateBodyStat for that.
  void Activate(const CharacterStatus& hero, UnitDataType type, std::string name, std::int32_t uniqueId);
  // `level` only counts if the table doesn't have the monster.
  void Activate_Monster(std::int32_t monsterId, std::int32_t level, UnitDataType type);
  void Activate_LeaderOption(const CharacterStatus& hero, std::int32_t leaderClass);
  void Deactive_LeaderOption() { leaderStatus.ClearStatusData(); }
  // The first function keeps buffs and the demon form.
  void ClearBaseStatusData();
  void ClearStatusData();

  void UpdateBaseStatusData(std::int32_t str, std::int32_t dex, std::int32_t intel, std::int32_t vit);
  // Both functions calculate all other stats from the given body stats, but keep the stored body stats.
  void CalculateBodyStat(float str, float dex, float intel, float vit);
  void CalculateAddBodyStat(float str, float dex, float intel, float vit);

  float GetStrength() const;
  float GetDexterity() const;
  float GetIntelligence() const;
  float GetVital() const;

  float GetMaxHP() const;
  float DefaultHP() const { return GetMaxHP(); }
  float GetHP_RegenValue() const;
  float GetHP_RegenPercent() const; // in points of health, despite its name
  float GetHP_RegenDelayTime_Second() const;
  float GetStealHP_Percent() const;

  float GetMinDamage() const;
  float GetMaxDamage() const;
  float GetBaseDamage() const; // random, between lowest and greatest damage
  float GetAddNormalDamage() const;
  float GetAddSkillDamage() const;
  float GetAddDamage_CommonMonster() const;
  float GetReduceHitDamage_CommonMonster() const;
  float GetAddDamage_BossMonster() const;
  float GetReduceHitDamage_BossMonster() const;

  float GetCriticalChance() const;
  float GetMinCriticalDamage_Percent() const;
  float GetMaxCriticalDamage_Percent() const;
  float GetCriticalDamage() const; // random, between lowest and greatest critical damage
  float GetCriticalPercentageResist_Percent() const;
  float GetCriticalDamageResist_Percent() const;

  float GetDefencePoint() const;
  float GetHit_Immune() const;
  float GetHit_Avoid() const;
  float GetHit_ReflectRate() const;
  float GetResist_Poison() const;
  float GetResist_Bleed() const;
  float GetResist_Freeze() const;
  float GetResist_Slow() const;
  float GetResist_Stun() const;

  float GetAttackSpeed() const;
  float GetMoveSpeed() const;
  float GetBase_DecreaseCooltiem_Percent() const;
  float GetAttack_DecreaseCooltiem_Percent() const;

  float GetItem_IncreaseRate() const;
  float GetGold_IncreaseRate() const;
  float GetExp_IncreaseRate() const;
  float GetBuff_ResultItemDrop() const;
  float GetBuff_ResultBead() const;
  float GetBuff_ResultCollect() const;
  float GetBUff_GuildExpGold() const;
  float GetReturnSoul() const;
  float GetPK_Attack() const;
  float GetPK_Defence() const;

  float GetTotalPower(bool serverPower) const;
  float GetCalculateTotalPower() const;
  // Returns the sheet that this hero would have with these stats from equipment, without buffs.
  StatusData With(const Status_Item& equipment, const CharacterStatus& hero) const;

  float GetAroundCheckTime() const; // how often a monster looks for somebody to attack
  float GetDemonformLifeTime() const { return demonformStatus.GetDemonform_LifeTime(); }
  const DropOrbInfo* GetOrbInfo() const; // a random drop, or null if nothing drops
  float GetConditionData(std::int32_t id) const;
  // Attributes are only valid until the calculator changes, so read them at once. These functions append to
  // `list`.
  using Attributes = std::vector<const AttributeData*>;
  const AttributeData* GetAttributePoint(std::int32_t id) const;
  Attributes& GetAttributeList(Attributes& list) const;
  Attributes& GetAttributelistType(Attributes& list, std::int32_t type) const;

  // Returns the value within the limits of the stat's row, in the row's units.
  static float CalculateLimit(StatusOptionType type, float value);

  std::optional<Status_Unit_Monster> unitStatus; // `nullopt` for a hero
  Status_Base baseStatus;
  Status_Base etcStatus;
  Status_Item itemStatus;
  Status_Buff buffStatus;
  Status_DemonForm demonformStatus;
  Status_Rune runeStatus;
  Status_Leader leaderStatus;

  std::int32_t uniqueUnitID = 0; // for a hero: position in the team
  std::int32_t unitID = 0;
  std::string unitName;
  std::int32_t unitLevel = 0;
  std::int32_t attribute = 0;
  std::int32_t totalPower_Server = 0;
  UnitDataType unitType = UnitDataType::NONE;
  CharacterStatus originStatus; // copy of the record with which it was activated
  eStatusData_Type status_data_type = eStatusData_Type::NONE;

 private:
  using Field = Status_Info_Player::Field;
  using Sources = unsigned; // a bit for each source

  void TakeHero(const CharacterStatus& hero, UnitDataType type, std::string name, std::int32_t uniqueId);
  void DeriveFromBody(); // only for the mode TCP
  bool IsHero() const { return unitType == UnitDataType::PLAYER; }
  bool IsHeroIn(eStatusData_Type mode) const { return IsHero() && status_data_type == mode; }
  // Returns the record of a unit that isn't a hero, or null for a hero.
  const S2::Status* Other() const { return !IsHero() && unitStatus ? &*unitStatus : nullptr; }
  const Status_Player* AttributeSource() const;

  // Adds up a field over the sources that count for it in the present mode. Returns 0 for everything except
  // activated heroes.
  float Sum(Field field, Sources inWindow, Sources inRecord) const;
  // Adds up the field of that stat over these sources, and keeps the sum within the stat's limits.
  float Total(StatusOptionType stat, Sources inWindow, Sources inRecord) const;
  // For a hero, includes his resistance to all effects.
  float Resistance(StatusOptionType stat, float (S2::Status::*ofOthers)() const) const;
  static float Limited(StatusOptionType stat, float total);
  float Damage(Field field, float levelBonus) const;
  float CriticalDamage(Field field) const;
};
