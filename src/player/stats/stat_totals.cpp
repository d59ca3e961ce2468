#include "player/stats/status_data.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

// Which sources count for each total, and how.

namespace {

using enum eStatusData_Type;
using Sheet = Status_Info_Player;

constexpr unsigned nothing = 0, base = 1, items = 2, bonuses = 4, leader = 8, runes = 16, demonForm = 32,
                   buffs = 64;
// Most stats come from all sources of their mode.
constexpr unsigned window = base | items | bonuses;
constexpr unsigned record = base | leader | runes | buffs;

} // namespace

float StatusData::Sum(Field field, Sources inWindow, Sources inRecord) const {
  const Sources counted = IsHeroIn(TCP) ? inWindow : IsHeroIn(WEB) ? inRecord : nothing;
  float sum = 0;
  if (counted & base) sum += baseStatus.status.*field;
  if (counted & items) sum += itemStatus.status.*field;
  if (counted & bonuses) sum += etcStatus.status.*field;
  if (counted & leader) sum += leaderStatus.status.*field;
  if (counted & runes) sum += runeStatus.status.*field;
  if (counted & demonForm && demonformStatus.isActiveDemonForm) sum += demonformStatus.status.*field;
  if (counted & buffs) sum += buffStatus.status.*field;
  return sum;
}

float StatusData::GetStrength() const {
  return Sum(&Sheet::strength, window, base | leader | runes);
}

float StatusData::GetDexterity() const {
  return Sum(&Sheet::dexterity, window, base | leader | runes);
}

float StatusData::GetIntelligence() const {
  return Sum(&Sheet::intelligence, window, base | leader | runes);
}

float StatusData::GetVital() const {
  return Sum(&Sheet::vital, window, base | leader | runes);
}

float StatusData::GetMaxHP() const {
  if (const auto* other = Other()) return other->HP();
  const float led = Sum(&Sheet::healthPoint, window, base | leader) *
                    (Sum(&Sheet::healthPoint_addRate, items | bonuses, leader) + 1);
  return (led + Sum(&Sheet::healthPoint, nothing, runes | buffs)) *
         (Sum(&Sheet::healthPoint_addRate, nothing, buffs) + 1);
}

float StatusData::GetHP_RegenValue() const {
  return Sum(&Sheet::hpRegen_value, window, record);
}

float StatusData::GetHP_RegenDelayTime_Second() const {
  return Sum(&Sheet::hpRegen_delayTime, window, base);
}

float StatusData::GetStealHP_Percent() const {
  return Sum(&Sheet::stealHP_rate, window, base | buffs);
}

float StatusData::Damage(Field field, float levelBonus) const {
  const float transformed = demonformStatus.GetDemonform_AttackDamage_AddRate() + 1;
  const float raised = (Sum(field, window, base | leader) + levelBonus) *
                       (Sum(&Sheet::attackDamage_addRate, items | bonuses, leader) + 1);
  if (!IsHeroIn(WEB)) return raised * transformed;
  // The rate of the buffs counts twice: before their own damage is added, and after.
  const Sheet& buff = buffStatus.status;
  const float buffed = buff.attackDamage_addRate + 1;
  return ((raised + runeStatus.status.*field) * transformed * buffed + buff.*field + buff.attackDamage) *
         buffed;
}

float StatusData::GetMinDamage() const {
  return Damage(&Sheet::minAttackDamage, 0);
}

float StatusData::GetMaxDamage() const {
  const auto* level =
      IsHeroIn(TCP) ? TableManager::instance->tableStatusInfo.GetData(unitID, baseStatus.level) : nullptr;
  return Damage(&Sheet::maxAttackDamage, level ? static_cast<float>(level->attack_damage_max) : 0);
}

float StatusData::GetBaseDamage() const {
  if (const auto* other = Other()) return other->GetBaseDamage() * (other->GetAttackDamage_AddRate() + 1);
  return Random(GetMinDamage(), GetMaxDamage());
}

float StatusData::GetAddNormalDamage() const {
  return Sum(&Sheet::normalAttack_addDamage, window, record);
}

float StatusData::GetAddSkillDamage() const {
  return Sum(&Sheet::skillAttack_addDamage, window, record);
}

float StatusData::GetAddDamage_CommonMonster() const {
  return Sum(&Sheet::commonMonster_addDamage, window, record);
}

float StatusData::GetReduceHitDamage_CommonMonster() const {
  return Sum(&Sheet::comonMonster_reduceHitDamage, window, record);
}

float StatusData::GetAddDamage_BossMonster() const {
  return Sum(&Sheet::boss_addDamage, window, record);
}

float StatusData::GetReduceHitDamage_BossMonster() const {
  return Sum(&Sheet::boss_reduceHitDamage, window, record);
}

float StatusData::GetCriticalChance() const {
  if (const auto* other = Other()) return other->GetCriticalChance();
  return Sum(&Sheet::criticalChance, window | demonForm, record | demonForm);
}

float StatusData::CriticalDamage(Field field) const {
  return Sum(field, window | demonForm, record | demonForm) +
         Sum(&Sheet::criticalDamage_addRate, base, runes | buffs);
}

float StatusData::GetMinCriticalDamage_Percent() const {
  return CriticalDamage(&Sheet::minCriticalDamage);
}

float StatusData::GetMaxCriticalDamage_Percent() const {
  return CriticalDamage(&Sheet::maxCriticalDamage);
}

float StatusData::GetCriticalDamage() const {
  if (const auto* other = Other()) return other->GetCriticalDamage();
  return Random(GetMinCriticalDamage_Percent(), GetMaxCriticalDamage_Percent());
}

float StatusData::GetCriticalPercentageResist_Percent() const {
  return Sum(&Sheet::criticalpPercentageRegist, window, base | buffs);
}

float StatusData::GetCriticalDamageResist_Percent() const {
  return Sum(&Sheet::criticalpDamageRegist, window, base | buffs);
}

float StatusData::GetDefencePoint() const {
  if (const auto* other = Other()) return other->GetDefencePoint() * (other->GetDefense_AddRate() + 1);
  return Sum(&Sheet::defencePoint, window, record) *
         (Sum(&Sheet::defencePoint_addRate, items | bonuses, buffs) + 1);
}

float StatusData::GetHit_Immune() const {
  if (const auto* other = Other()) return other->GetHit_ImmuneRate();
  return Sum(&Sheet::immuneRate, window, base | buffs);
}

float StatusData::GetHit_Avoid() const {
  if (const auto* other = Other()) return other->GetHit_AvoidRate();
  return Sum(&Sheet::avoidRate, window, base | buffs);
}

float StatusData::GetHit_ReflectRate() const {
  if (const auto* other = Other()) return other->GetHit_ReflectRate();
  return Sum(&Sheet::reflectDamage_rate, window, base | buffs);
}

float StatusData::GetAttackSpeed() const {
  if (const auto* other = Other()) {
    return (other->GetAttackSpeed() * 0.1f + 1.4f) * (other->GetAttackSpeed_AddRate() + 1);
  }
  return Sum(&Sheet::attackSpeed, window | demonForm, record | demonForm);
}

float StatusData::GetMoveSpeed() const {
  if (const auto* other = Other()) {
    return (other->GetMoveSpeed() * 0.1f + 1) * (other->GetMoveSpeed_AddRate() + 1);
  }
  return Sum(&Sheet::moveSpeed, window | demonForm, record | demonForm);
}

float StatusData::GetBase_DecreaseCooltiem_Percent() const {
  return Sum(&Sheet::base_decreaseCooltime_rate, window, base | runes);
}

float StatusData::GetAttack_DecreaseCooltiem_Percent() const {
  return Sum(&Sheet::attack_decreaseCooltime_rate, window, base);
}

float StatusData::GetItem_IncreaseRate() const {
  return Sum(&Sheet::getItem_increaseRate, window, base | buffs);
}

float StatusData::GetGold_IncreaseRate() const {
  return Sum(&Sheet::getGold_increaseRate, window, base | buffs);
}

float StatusData::GetExp_IncreaseRate() const {
  return Sum(&Sheet::getExp_increaseRate, window | runes, base | runes | buffs);
}

float StatusData::GetBuff_ResultItemDrop() const {
  return Sum(&Sheet::buff_result_itemDrop, items | bonuses, nothing);
}

float StatusData::GetBuff_ResultBead() const {
  return Sum(&Sheet::buff_result_bead, items | bonuses, nothing);
}

float StatusData::GetBuff_ResultCollect() const {
  return Sum(&Sheet::buff_result_collect, items | bonuses, nothing);
}

float StatusData::GetBUff_GuildExpGold() const {
  return Sum(&Sheet::buff_guild_exp_gold, items | bonuses, nothing);
}

float StatusData::GetReturnSoul() const {
  return Sum(&Sheet::soul_up, base | bonuses, base | buffs);
}

float StatusData::GetPK_Attack() const {
  return Sum(&Sheet::pk_attack, window, base);
}

float StatusData::GetPK_Defence() const {
  return Sum(&Sheet::pk_defence, window, base);
}

float StatusData::GetTotalPower(bool serverPower) const {
  return IsHero() && serverPower ? static_cast<float>(totalPower_Server) : GetCalculateTotalPower();
}

float StatusData::GetCalculateTotalPower() const {
  if (!IsHero()) return 0;
  return GetMinDamage() + GetCriticalChance() * 40'000 + GetMinCriticalDamage_Percent() * 10'000 +
         GetDefencePoint() * 3 + GetMaxHP() * 0.2f + GetHP_RegenValue() * 2.5f + GetAttackSpeed() * 50'000 +
         GetAddNormalDamage() + GetAddSkillDamage() + GetAddDamage_CommonMonster() +
         GetReduceHitDamage_CommonMonster() + GetAddDamage_BossMonster() + GetReduceHitDamage_BossMonster();
}

const DropOrbInfo* StatusData::GetOrbInfo() const {
  return Other() ? Other()->GetDropOrbInfo() : nullptr;
}

float StatusData::GetConditionData(std::int32_t id) const {
  if (IsHeroIn(WEB)) return baseStatus.GetConditionData(id) + runeStatus.GetConditionData(id);
  if (IsHeroIn(TCP))
    return itemStatus.GetConditionData(id) + runeStatus.GetConditionData(id) + etcStatus.GetConditionData(id);
  return Other() ? Other()->GetConditionData(id) : 0;
}

const Status_Player* StatusData::AttributeSource() const {
  if (IsHeroIn(TCP)) return &itemStatus;
  return IsHeroIn(WEB) ? &baseStatus : nullptr;
}

const AttributeData* StatusData::GetAttributePoint(std::int32_t id) const {
  return AttributeSource() ? AttributeSource()->GetAttributeValue(id) : nullptr;
}

StatusData::Attributes& StatusData::GetAttributeList(Attributes& list) const {
  if (!AttributeSource()) return list;
  for (const auto& [id, entry] : AttributeSource()->GetAttributeDic()) list.push_back(&entry);
  return list;
}

StatusData::Attributes& StatusData::GetAttributelistType(Attributes& list, std::int32_t type) const {
  if (!Other() && !AttributeSource()) return list;
  for (const auto& [id, entry] :
       Other() ? Other()->GetAttributeDic() : AttributeSource()->GetAttributeDic()) {
    if (entry.Type == type) list.push_back(&entry);
  }
  return list;
}
