/*
 * Computes what a hit does and applies its side effects. GetDamage chooses the formula for the
 * attacker, then handles immunity, reflection, the log and the stage's factor, in that order; it
 * returns the damage without taking it from the target's hp. HitDamage is what lowers hp, and here
 * it is called for reflected damage. On the way, the formulas may put state attributes on the
 * target, heal the attacker or shorten his cooldowns, so calling them is not a mere calculation.
 */
#include "combat/fight_director.h"
#include "combat/fight_teacher.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "player/account/played_stage.h"
#include "player/stats/status_data.h"
#include "protocol/field/damage_kinds.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr std::int32_t transformedForm = 10105001;
constexpr std::int32_t skillMutedInTutorial = 1405;

// Takes a fraction: 0.25 is passed on as 2500.
bool RollFraction(float chance) {
  return RollChance(chance * 10000);
}

// Returns the factor for a monster's damage. Monsters do more damage to heroes whose level is far lower.
float LevelFactor(int levelsAbove) {
  // Keep the thresholds in falling order, since the first match wins: 17 levels above skips 21 and
  // gives 3 at 16. Fewer than 4 levels, or a negative difference, gives 1.
  constexpr std::pair<int, float> factors[] = {{21, 4}, {16, 3}, {11, 2.5f}, {6, 2}, {4, 1.5f}};
  for (const auto& [from, factor] : factors) {
    if (levelsAbove >= from) return factor;
  }
  return 1;
}

float BonusAgainstMonster(const StatusData& attacker, const UnitData& target) {
  const auto monster = target.Object().Get<MonsterController>();
  if (!monster || target.unitType != UnitDataType::MONSTER) return 0;
  return monster->IsBoss() ? attacker.GetAddDamage_BossMonster() : attacker.GetAddDamage_CommonMonster();
}

// Returns by how much the hero's equipment reduces a monster's damage.
float SparedByHero(const UnitData& attacker, const UnitData& target) {
  const auto monster = attacker.Object().Get<MonsterController>();
  if (!monster || !target.IsHero()) return 0;
  const StatusData& hero = *target.statusData;
  return monster->IsBoss() ? hero.GetReduceHitDamage_BossMonster() : hero.GetReduceHitDamage_CommonMonster();
}

// In PVE and GUILD, both sides are scaled by their PK rates: 1000 damage with 0.1 against 200
// defence with 0.5 gives 1100 - 300 = 800. Elsewhere the plain defence is subtracted, and a
// negative one counts as 0. The result may be zero or less, which GetDamage_Player handles.
float AfterDefence(float damage, const StatusData& attacker, const UnitData& target) {
  const float defence = target.GetDefence();
  if (PlayedStage::type != E_StageEventType::PVE && PlayedStage::type != E_StageEventType::GUILD)
    return damage - std::max(defence, 0.0f);
  return damage * (1 + attacker.GetPK_Attack()) - defence * (1 + target.statusData->GetPK_Defence());
}

} // namespace

float UnitData::GetDamage(int combo, UnitData& targetData, float criticalDamage, std::int32_t skillID) {
  float damage = !IsHero()                   ? GetDamage_Monster(combo, targetData, criticalDamage, skillID)
                 : unitId == transformedForm ? GetDamage_Shinmu(combo, targetData)
                                             : GetDamage_Player(combo, targetData, criticalDamage, skillID);
  // Immunity lasts for one hit: reading the flag also clears it. With damage at 0, CheckReflect
  // fails, so an immune target reflects nothing.
  if (std::exchange(targetData.IsImmune, false)) damage = 0;
  if (CheckReflect(targetData, damage) && hp >= 1) TakeReflected(damage, criticalDamage);
  LogDamage(targetData, damage);
  // Applied last, so the reflected and the logged damage don't contain it. With a factor of 0.01,
  // a hit of 50 would be 0.5 and is raised to 1, while a hit of 0 stays 0.
  const auto factor = StageDamageFactor();
  if (!factor) return damage;
  // Even with a small factor, a hit that does damage takes at least one point.
  return std::max(damage * *factor, std::min(damage, 1.0f));
}

// Here the attacker is the one who gets hurt. The outcome is built before HitDamage, so that it
// holds the hp from before the hit; fractions of a point are cut off.
void UnitData::TakeReflected(float damage, float criticalDamage) {
  const HitOutcome outcome{hp, static_cast<int>(damage), criticalDamage};
  HitDamage(outcome.damage);
  if (unitType == UnitDataType::MONSTER) {
    if (const auto monster = Object().Get<MonsterController>()) monster->ShowHit(outcome);
  } else if (const auto hero = HeroController()) {
    hero->UpdateUIDamage(outcome.damage, false);
    AnnounceHeroHP();
    hero->Survives();
  }
}

// Books the hit under the player's totals, from the side of whoever struck: monsters and enemy
// heroes add to the damage taken, other heroes to the damage done. In PVE the opposing hero's
// totals are kept as well. Other kinds of attackers are not logged.
void UnitData::LogDamage(const UnitData& target, float damage) const {
  const auto logs = CharacterManager::instance;
  if (!logs) return;
  if (unitType == UnitDataType::MONSTER) return logs->SetPlayerTotalHitDamege(target.unitId, damage);
  const auto hero = HeroController();
  if (!IsHero() || !hero) return;
  const bool arena = PlayedStage::type == E_StageEventType::PVE;
  if (hero->isEnemy) {
    logs->SetPlayerTotalHitDamege(target.unitId, damage);
    if (arena) logs->SetEnemyPlayerTotalAttackDamege(unitId, damage);
  } else {
    logs->SetPlayerTotalAttackDamege(unitId, damage);
    if (arena) logs->SetEnemyPlayerTotalHitDamege(target.unitId, damage);
  }
}

// Example outside PVE and GUILD: 100 after the skill, with a combo bonus of 0.2, makes 120; a
// critical 0.5 and 10 added normal damage make 190; 5 added skill damage and 15 against monsters
// make 210; 50 defence leaves 160.
float UnitData::GetDamage_Player(int combo, UnitData& targetData, float criticalDamage,
                                 std::int32_t skillID) {
  const StatusData& status = *statusData;
  const auto hero = HeroController();
  float damage = GetApplySkillDamage(status.GetBaseDamage(), skillID, targetData);
  // Only a plain attack gets here, and not during isDemonAni. It leaves the damage as it is and
  // may just put attributes on the target.
  if (skillID == 0 && hero && !hero->isDemonAni) GetApplyNormalDamage(damage, targetData);
  damage *= 1 + GetNormalAttackdam(combo);
  damage += damage * criticalDamage + status.GetAddNormalDamage();
  if (skillID > 0) damage += status.GetAddSkillDamage();
  damage = AfterDefence(damage + BonusAgainstMonster(status, targetData), status, targetData);
  // A defence above the damage still lets a small random hit through.
  if (damage <= 0) damage = static_cast<float>(Random(1, 6));

  // Only heal a living attacker: an object that he left behind may still hit after his death.
  if (const int stolen = static_cast<int>(damage * status.GetStealHP_Percent()); stolen >= 1 && hp > 0) {
    // Only whole points count: 30 damage at 0.03 would steal 0.9, which is cut to 0 and heals
    // nothing.
    AddHP(stolen);
    AnnounceHeroHP();
  }
  if (hero && !hero->isAutoChar && RollFraction(status.GetAttack_DecreaseCooltiem_Percent()))
    hero->AllSkillCoolTimeDown(secondsSavedByHit);
  return damage;
}

float UnitData::GetDamage_Shinmu(int combo, const UnitData& targetData) const {
  float damage = statusData->GetBaseDamage() * increaseDamage;
  if (const float defence = targetData.GetDefence(); defence > 0 && damage >= defence) damage -= defence;
  // Each combo step after the first adds 5 percent: 70 becomes 77 at combo 3.
  return damage * (1 + 0.05f * static_cast<float>(combo - 1));
}

// Example: 100 with a critical 0.5 from a monster 7 levels above the target gives 100 * 1.5 * 2 =
// 300; 40 defence and 10 spared by equipment leave 250. The combo plays no part.
float UnitData::GetDamage_Monster(int, UnitData& targetData, float criticalDamage, std::int32_t skillID) {
  float damage = GetApplySkillDamage(statusData->GetBaseDamage(), skillID, targetData);
  damage *= (1 + criticalDamage) * LevelFactor(statusData->unitLevel - targetData.statusData->unitLevel);
  damage -= std::max(targetData.GetDefence(), 0.0f) + SparedByHero(*this, targetData);
  return damage > 0 ? damage : static_cast<float>(Random(1, 51));
}

// Returns the share that a critical hit adds, or 0 for a normal hit. The target's resistances
// lower both chance and share: 0.5 less 0.25 leaves 0.25, so rolls up to 2500 are critical.
// Without a target nothing is subtracted.
float UnitData::GetCriticalDamage(const UnitData* target) const {
  float chance = statusData->GetCriticalChance();
  if (target) chance -= target->statusData->GetCriticalPercentageResist_Percent();
  if (Random(0, 10001) > static_cast<int>(chance * 10000)) return 0;
  float factor = statusData->GetCriticalDamage();
  if (target) factor -= target->statusData->GetCriticalDamageResist_Percent();
  // A critical hit must not return 0, as that stands for a normal one.
  return factor > 0 ? factor : 0.01f;
}

// Returns the damage raised by the skill's bonus and tries the skill's two effects on the target,
// each with its own check. Skill 0 and skills missing from dic_skillInfo change nothing and have
// no effects.
float UnitData::GetApplySkillDamage(float damage, std::int32_t skillID, UnitData& target) {
  const auto known = dic_skillInfo.find(skillID);
  if (skillID == 0 || known == dic_skillInfo.end()) return damage;
  const Skill_Info& skill = known->second;
  // A bonus of 2500 turns 100 into 125. This has to precede the effects, because apply captures
  // damage by reference and derives their values from the raised amount.
  damage += static_cast<float>(skill.adddmg_per) * perTenThousand * damage;

  const auto apply = [&](int attribute, float time, float value) {
    target.AddStateAttribute(*this, skillID, attribute, DurationTime(attribute, time, target),
                             DurationValue(attribute, value, target, damage));
  };
  const bool muted = skillID == skillMutedInTutorial && FightTeacher::Running();
  if (skill.duration != 0 && SkillDuration(skill, target, false) && !muted)
    apply(skill.duration, skill.durationlifetime, skill.durationvalue);
  if (skill.duration_skillbook != 0 && SkillDuration(skill, target, true))
    apply(skill.duration_skillbook, static_cast<float>(skill.durationlifetime_skillbook),
          skill.durationvalue_skillbook);
  return damage;
}

void UnitData::GetApplyNormalDamage(float damage, UnitData& target) {
  using enum StateAttribute;
  // Each attribute has a negative number that replaces the skill's id.
  constexpr std::pair<StateAttribute, std::int32_t> attributes[] = {
      {SLOW, -1}, {POISON_DOT, -10}, {BLEEDING, -100}, {FREEZE, -100}, {ELECTRIC, -1000}};
  constexpr float seconds = 3, share = 0.05f;
  // Each attribute has its own check, so one hit can cause several. A hit of 200 passes 10 as the
  // base value, for 3 seconds, to the functions that settle the final value and time.
  for (const auto& [type, skill] : attributes) {
    if (!NormalDuration(type, target)) continue;
    const int num = static_cast<int>(type);
    target.AddStateAttribute(*this, skill, num, DurationTime(num, seconds, target),
                             DurationValue(num, damage * share, target, damage));
  }
}

// Returns the fraction added for a combo number, which is the index into the table: 1 to 4 are the
// atk values, 5 to 7 the batk ones, 10 the charge and 11 and 12 the catches. Other numbers and
// units without a row give 0.
float UnitData::GetNormalAttackdam(int comb) const {
  const auto* row = TableManager::instance->tableDataSingleAtk.GetData(statusData->unitID);
  if (!row) return 0;
  const float bonuses[] = {
      0,           row->atk_1, row->atk_2, row->atk_3,     row->atk_4,      row->batk_1,    row->batk_2,
      row->batk_3, 0,          0,          row->chargeatk, row->catchdam_1, row->catchdam_2};
  return comb >= 0 && comb < std::ssize(bonuses) ? bonuses[comb] : 0;
}

std::vector<AttibuteDamage> UnitData::GetRaceDamage(float damage, const UnitData& targetData) const {
  constexpr int attacking = 1, defending = 2;
  StatusData::Attributes attacks, defences;
  if (statusData->GetAttributelistType(attacks, attacking).empty()) return {};
  targetData.statusData->GetAttributelistType(defences, defending);

  std::vector<AttibuteDamage> entries;
  for (const AttributeData* attack : attacks) {
    // A defence counts if its ID is the attack's AdvantageID. Its rate is subtracted: 0.5 against
    // 0.25 leaves 0.25, or 25 for 100 damage. If nothing is left, the entry is dropped.
    const auto defence = std::ranges::find(defences, attack->AdvantageID, &AttributeData::ID);
    const bool resisted = defence != defences.end();
    const float rate = attack->Rate - (resisted ? (*defence)->Rate : 0);
    if (!resisted || rate > 0) entries.push_back({attack->ID, rate * damage});
  }
  return entries;
}

float UnitData::GetDefence() const {
  return statusData->GetDefencePoint();
}

bool UnitData::CheckAvoid() const {
  return RollFraction(statusData->GetHit_Avoid());
}

bool UnitData::CheckImmune() const {
  return RollFraction(statusData->GetHit_Immune());
}

// Called on the attacker, but the chance is that of the target.
bool UnitData::CheckReflect(const UnitData& targetData, float damage) {
  return RollFraction(targetData.statusData->GetHit_ReflectRate()) && damage > 0;
}

void UnitData::HitDamage(int damage) {
  if (CharacterManager::instance && CharacterManager::instance->GetEndStage())
    return LogMgr::Log(LogEnum::Default, "Stage End, No Damage");
  if (m_unitstate_skill.IsStaminabarrier) {
    // The barrier takes what it can and the rest goes on to hp: 50 damage against a barrier of 30
    // costs 20 hp and removes the barrier.
    const int soaked = std::min(damage, m_unitstate_skill.barrierHP);
    m_unitstate_skill.barrierHP -= soaked;
    damage -= soaked;
    if (m_unitstate_skill.barrierHP < 1) DelStateAttribute(StateAttribute::STAMINA_BARRIER);
  }
  // Avoid an overflow: in fields, the damage comes from the server.
  hp = std::max(Convert<int>(std::int64_t{hp} - damage), 0);
  // During the tutorial, the player is back at full hp after each hit and so can't die.
  if (unitType == UnitDataType::PLAYER && FightTeacher::Running()) hp = maxHp;
}
