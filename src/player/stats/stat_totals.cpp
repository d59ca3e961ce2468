/*
 * Computes a unit's stats on demand from the sheets that StatusData holds, and stores no result. A
 * typical getter names a stat and two source masks, one for each hero mode: Total finds the stat's
 * field, Sum adds it over the sources of the present mode, and Limited applies the table's limits.
 * Health, damage and defence apply rates between sum and limit. Where a getter asks Other() first,
 * a unit that isn't a hero gets its own record's value without these limits. A hero's mode and
 * sheets must be filled before his totals mean anything.
 */
#include "player/stats/status_data.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

// The sources that count for each total, and how they are added up.

namespace {

using enum eStatusData_Type;
using enum StatusOptionType;
using Sheet = Status_Info_Player;

// Each source is one bit, so masks can be joined with `|`: base | items | bonuses is 1 + 2 + 4 =
// 7. A new source needs the next free power of two and its own line in Sum.
constexpr unsigned nothing = 0, base = 1, items = 2, bonuses = 4, leader = 8, runes = 16, demonForm = 32,
                   buffs = 64;
// Sources of most stats: `window` for heroes of the mode TCP, `record` for those of the mode WEB.
constexpr unsigned window = base | items | bonuses;
// Leaves out items and bonuses, just as `window` leaves out runes and buffs, although activation
// from the stat window fills those two sheets as well. A getter that needs a further source adds
// its bit at the call.
constexpr unsigned record = base | leader | runes | buffs;

} // namespace

float StatusData::Sum(Field field, Sources inWindow, Sources inRecord) const {
  // The mode picks one mask, never both. Without a hero mode no sheet is read, so values left in
  // the sheets can't get into a total.
  const Sources counted = IsHeroIn(TCP) ? inWindow : IsHeroIn(WEB) ? inRecord : nothing;
  float sum = 0;
  if (counted & base) sum += baseStatus.status.*field;
  if (counted & items) sum += itemStatus.status.*field;
  if (counted & bonuses) sum += etcStatus.status.*field;
  if (counted & leader) sum += leaderStatus.status.*field;
  if (counted & runes) sum += runeStatus.status.*field;
  // The only source with a second condition: its bit alone isn't enough, the form must also be
  // active at the time of the call.
  if (counted & demonForm && demonformStatus.isActiveDemonForm) sum += demonformStatus.status.*field;
  if (counted & buffs) sum += buffStatus.status.*field;
  return sum;
}

// `value` must already be in the row's units. With limits of 0 and 5000, 6200 becomes 5000 and -10
// becomes 0. A max_limit of 0 doesn't mean "unlimited": it turns a positive value into 0. Without
// a row the value passes unchanged.
float StatusData::CalculateLimit(StatusOptionType type, float value) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(static_cast<std::int32_t>(type));
  if (!row) return value;
  const auto most = static_cast<float>(row->max_limit);
  return value > most ? most : std::max(value, static_cast<float>(row->min_limit));
}

// Totals hold rates as fractions, but the limits are in table units, so the total is converted for
// the comparison. At 10,000 units to 1, a rate of 0.62 is compared as 6200, and a max_limit of
// 5000 brings it back as 0.5.
float StatusData::Limited(StatusOptionType stat, float total) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(static_cast<std::int32_t>(stat));
  const float unit = row && row->type == "rate" ? perTenThousand : 1;
  const float inUnits = total / unit, limited = CalculateLimit(stat, inUnits);
  // If no limit applied, `total` itself is returned, which avoids the rounding error of dividing
  // and multiplying again.
  return limited == inUnits ? total : limited * unit;
}

// The limit applies to the sum and not to single sources: 0.4 from items and 0.3 from bonuses give
// 0.5 if that is the limit.
float StatusData::Total(StatusOptionType stat, Sources inWindow, Sources inRecord) const {
  return Limited(stat, Sum(Sheet::FieldOf(static_cast<std::int32_t>(stat)), inWindow, inRecord));
}

// Like the next three getters, this leaves out buffs in the mode WEB, so a buff on a body stat
// changes neither these totals nor what is calculated from them.
float StatusData::GetStrength() const {
  return Total(STR_VALUE, window, base | leader | runes);
}

float StatusData::GetDexterity() const {
  return Total(DEX_VALUE, window, base | leader | runes);
}

float StatusData::GetIntelligence() const {
  return Total(INT_VALUE, window, base | leader | runes);
}

float StatusData::GetVital() const {
  return Total(VIT_VALUE, window, base | leader | runes);
}

float StatusData::GetMaxHP() const {
  if (const auto* other = Other()) return other->HP();
  // The rates of equipment or leader raise only this part. Runes and buffs add their points
  // afterwards, so the order of the two steps matters.
  const float led = Sum(&Sheet::healthPoint, window, base | leader) *
                    (Sum(&Sheet::healthPoint_addRate, items | bonuses, leader) + 1);
  // For the mode WEB, 1200 points with a leader rate of 0.1, then 80 points from runes and buffs
  // and a buff rate of 0.5, give (1200 * 1.1 + 80) * 1.5 = 2100. In the mode TCP this step adds 0
  // and multiplies by 1.
  return Limited(HP_VALUE, (led + Sum(&Sheet::healthPoint, nothing, runes | buffs)) *
                               (Sum(&Sheet::healthPoint_addRate, nothing, buffs) + 1));
}

float StatusData::GetHP_RegenValue() const {
  return Total(HP_REGEN_VALUE, window, record);
}

float StatusData::GetHP_RegenPercent() const {
  // The rate applies to the maximum after its limits: 2000 points at 0.01 give 20.
  return GetMaxHP() * Total(HP_REGEN_RATE, window, record);
}

float StatusData::GetHP_RegenDelayTime_Second() const {
  // This sum doesn't go through Limited, so the table's limits have no effect on it.
  return Sum(&Sheet::hpRegen_delayTime, window, base);
}

float StatusData::GetStealHP_Percent() const {
  return Total(HP_STEAL_RATE, window, base | buffs);
}

float StatusData::Damage(Field field, float levelBonus) const {
  const float transformed = demonformStatus.GetDemonform_AttackDamage_AddRate() + 1;
  // `levelBonus` is added before the rates, so they raise it too. The mode TCP needs no more than
  // this and the demon form's factor.
  const float raised = (Sum(field, window, base | leader) + levelBonus) *
                       (Sum(&Sheet::attackDamage_addRate, items | bonuses, leader) + 1);
  if (!IsHeroIn(WEB)) return raised * transformed;
  // The rate of the buffs counts twice: before their own damage is added, and after.
  const Sheet& buff = buffStatus.status;
  // With 100 raised damage, 20 from runes, no demon form, a buff rate of 0.5 and 10 points from
  // buffs, the result is (120 * 1.5 + 10) * 1.5 = 285.
  const float buffed = buff.attackDamage_addRate + 1;
  return ((raised + runeStatus.status.*field) * transformed * buffed + buff.*field + buff.attackDamage) *
         buffed;
}

float StatusData::GetMinDamage() const {
  return Limited(ATK_DMG_MIN_VALUE, Damage(&Sheet::minAttackDamage, 0));
}

float StatusData::GetMaxDamage() const {
  // The row of the hero's level raises only the greatest damage, and only in the mode TCP. Without
  // a row the bonus is 0.
  const auto* level =
      IsHeroIn(TCP) ? TableManager::instance->tableStatusInfo.GetData(unitID, baseStatus.level) : nullptr;
  return Limited(ATK_DMG_MAX_VALUE,
                 Damage(&Sheet::maxAttackDamage, level ? static_cast<float>(level->attack_damage_max) : 0));
}

// Each call rolls again, so keep the result if one hit needs it twice. Both ends of a hero's range
// have been limited before the roll.
float StatusData::GetBaseDamage() const {
  if (const auto* other = Other()) return other->GetBaseDamage() * (other->GetAttackDamage_AddRate() + 1);
  return Random(GetMinDamage(), GetMaxDamage());
}

float StatusData::GetAddNormalDamage() const {
  return Total(DMG_BONUS_VALUE, window, record);
}

float StatusData::GetAddSkillDamage() const {
  return Total(SKILL_BONUS_VALUE, window, record);
}

float StatusData::GetAddDamage_CommonMonster() const {
  return Total(DMG_BONUS_MOB_VALUE, window, record);
}

float StatusData::GetReduceHitDamage_CommonMonster() const {
  return Total(DMG_REDUCE_MOB_VALUE, window, record);
}

float StatusData::GetAddDamage_BossMonster() const {
  return Total(DMG_BONUS_BOSS_VALUE, window, record);
}

float StatusData::GetReduceHitDamage_BossMonster() const {
  return Total(DMG_REDUCE_BOSS_VALUE, window, record);
}

float StatusData::GetCriticalChance() const {
  if (const auto* other = Other()) return other->GetCriticalChance();
  return Total(CRI_CHANCE_RATE, window | demonForm, record | demonForm);
}

// The add rate is a further summand here and not a factor: 1.5 with a rate of 0.2 gives 1.7. Its
// sources differ from those of the field: only the base in the mode TCP, only runes and buffs in
// the mode WEB.
float StatusData::CriticalDamage(Field field) const {
  return Sum(field, window | demonForm, record | demonForm) +
         Sum(&Sheet::criticalDamage_addRate, base, runes | buffs);
}

float StatusData::GetMinCriticalDamage_Percent() const {
  return Limited(CRI_DAMAGE_MIN_RATE, CriticalDamage(&Sheet::minCriticalDamage));
}

float StatusData::GetMaxCriticalDamage_Percent() const {
  return Limited(CRI_DAMAGE_MAX_RATE, CriticalDamage(&Sheet::maxCriticalDamage));
}

float StatusData::GetCriticalDamage() const {
  if (const auto* other = Other()) return other->GetCriticalDamage();
  return Random(GetMinCriticalDamage_Percent(), GetMaxCriticalDamage_Percent());
}

float StatusData::GetCriticalPercentageResist_Percent() const {
  return Total(CRITICAL_PERCENTAGE_REGIST, window, base | buffs);
}

float StatusData::GetCriticalDamageResist_Percent() const {
  return Total(CRITICAL_DAMAGE_REGIST, window, base | buffs);
}

float StatusData::GetDefencePoint() const {
  if (const auto* other = Other()) return other->GetDefencePoint() * (other->GetDefense_AddRate() + 1);
  // The limit comes after the rate: 400 points with a rate of 0.25 are compared as 500.
  return Limited(DEF_VALUE, Sum(&Sheet::defencePoint, window, record) *
                                (Sum(&Sheet::defencePoint_addRate, items | bonuses, buffs) + 1));
}

float StatusData::GetHit_Immune() const {
  if (const auto* other = Other()) return other->GetHit_ImmuneRate();
  return Total(IMMUNE_RATE, window, base | buffs);
}

float StatusData::GetHit_Avoid() const {
  if (const auto* other = Other()) return other->GetHit_AvoidRate();
  return Total(AVOID_RATE, window, base | buffs);
}

float StatusData::GetHit_ReflectRate() const {
  if (const auto* other = Other()) return other->GetHit_ReflectRate();
  return Total(REFLECT_RATE, window, base | buffs);
}

// `ofOthers` must name the getter for the same effect as `stat`, since it replaces the whole
// calculation for other units. For a hero, 0.1 against one effect and 0.05 against all give 0.15,
// limited as one value.
float StatusData::Resistance(StatusOptionType stat, float (S2::Status::*ofOthers)() const) const {
  if (const auto* other = Other()) return (other->*ofOthers)();
  const Field own = Sheet::FieldOf(static_cast<std::int32_t>(stat));
  return Limited(stat, Sum(own, window, record) + Sum(&Sheet::resistRate_all, window, record));
}

float StatusData::GetResist_Poison() const {
  return Resistance(RES_POISON_RATE, &S2::Status::GetResist_Poison);
}

float StatusData::GetResist_Bleed() const {
  return Resistance(RES_BLEED_RATE, &S2::Status::GetResist_Bleed);
}

float StatusData::GetResist_Freeze() const {
  return Resistance(RES_FREEZE_RATE, &S2::Status::GetResist_Freeze);
}

float StatusData::GetResist_Slow() const {
  return Resistance(RES_SLOW_RATE, &S2::Status::GetResist_Slow);
}

float StatusData::GetResist_Stun() const {
  return Resistance(RES_STUN_RATE, &S2::Status::GetResist_Stun);
}

float StatusData::GetAttackSpeed() const {
  if (const auto* other = Other()) {
    // Converts the record's points to a factor: 6 points give 0.6 + 1.4 = 2, and an add rate of
    // 0.5 makes that 3.
    return (other->GetAttackSpeed() * 0.1f + 1.4f) * (other->GetAttackSpeed_AddRate() + 1);
  }
  return Total(ATK_SPD_RATE, window | demonForm, record | demonForm);
}

float StatusData::GetMoveSpeed() const {
  if (const auto* other = Other()) {
    // Same conversion as for attack speed, but starting from 1: 5 points and an add rate of 0.2
    // give 1.5 * 1.2 = 1.8.
    return (other->GetMoveSpeed() * 0.1f + 1) * (other->GetMoveSpeed_AddRate() + 1);
  }
  return Total(MOV_SPD_RATE, window | demonForm, record | demonForm);
}

float StatusData::GetBase_DecreaseCooltiem_Percent() const {
  return Total(REDUCE_BASE_COOLTIME_RATE, window, base | runes);
}

float StatusData::GetAttack_DecreaseCooltiem_Percent() const {
  return Total(REDUCE_ATTACK_COOLTIME_RATE, window, base);
}

float StatusData::GetItem_IncreaseRate() const {
  return Total(GETITEM_ITEMDROP_RATE, window, base | buffs);
}

float StatusData::GetGold_IncreaseRate() const {
  return Total(GETITEM_GOLD_RATE, window, base | buffs);
}

float StatusData::GetExp_IncreaseRate() const {
  // Runes count here in both modes, unlike in the other totals of the mode TCP.
  return Total(GETITEM_EXP_RATE, window | runes, base | runes | buffs);
}

float StatusData::GetBuff_ResultItemDrop() const {
  // In the mode WEB this and the next three totals start from 0, as no source counts for them.
  return Total(BUFF_RESULT_ITEMDROP, items | bonuses, nothing);
}

float StatusData::GetBuff_ResultBead() const {
  return Total(BUFF_RESULT_BEAD, items | bonuses, nothing);
}

float StatusData::GetBuff_ResultCollect() const {
  return Total(BUFF_RESULT_COLLECT, items | bonuses, nothing);
}

float StatusData::GetBUff_GuildExpGold() const {
  return Total(BUFF_GUILD_EXP_GOLD, items | bonuses, nothing);
}

float StatusData::GetReturnSoul() const {
  return Total(BUFF_RETURN_SOUL, base | bonuses, base | buffs);
}

float StatusData::GetPK_Attack() const {
  return Total(PK_ATTACK, window, base);
}

float StatusData::GetPK_Defence() const {
  return Total(PK_DEFENCE, window, base);
}

float StatusData::GetTotalPower(bool serverPower) const {
  // A unit that isn't a hero gets 0 either way, because the request for the server's number is
  // only met for heroes.
  return IsHero() && serverPower ? static_cast<float>(totalPower_Server) : GetCalculateTotalPower();
}

float StatusData::GetCalculateTotalPower() const {
  if (!IsHero()) return 0;
  return GetMinDamage() + GetCriticalChance() * 40'000 + GetMinCriticalDamage_Percent() * 10'000 +
         GetDefencePoint() * 3 + GetMaxHP() * 0.2f + GetHP_RegenValue() * 2.5f + GetAttackSpeed() * 50'000 +
         GetAddNormalDamage() + GetAddSkillDamage() + GetAddDamage_CommonMonster() +
         GetReduceHitDamage_CommonMonster() + GetAddDamage_BossMonster() + GetReduceHitDamage_BossMonster();
}

float StatusData::GetAroundCheckTime() const {
  return Other() ? Other()->GetAroundCheckTime() : 0;
}

const DropOrbInfo* StatusData::GetOrbInfo() const {
  return Other() ? Other()->GetDropOrbInfo() : nullptr;
}

float StatusData::GetConditionData(std::int32_t id) const {
  // Conditions have their own sources, independent of the masks: buffs and leader don't count in
  // either mode.
  if (IsHeroIn(WEB)) return baseStatus.GetConditionData(id) + runeStatus.GetConditionData(id);
  if (IsHeroIn(TCP))
    return itemStatus.GetConditionData(id) + runeStatus.GetConditionData(id) + etcStatus.GetConditionData(id);
  return Other() ? Other()->GetConditionData(id) : 0;
}

// Attributes come from one sheet and are not added up: the items in the mode TCP, the base in the
// mode WEB. The result is null for other units, so callers must check it.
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
  // Unlike the two functions above, this also serves units with their own record. The check
  // ensures that the loop has a dictionary to read.
  if (!Other() && !AttributeSource()) return list;
  for (const auto& [id, entry] :
       Other() ? Other()->GetAttributeDic() : AttributeSource()->GetAttributeDic()) {
    if (entry.Type == type) list.push_back(&entry);
  }
  return list;
}
