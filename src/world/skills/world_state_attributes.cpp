/*
 * Starts and ends the states that skills put on a unit, such as stun, slow, poison or a barrier.
 * AddStateAttribute records the state in `m_SkillAttribute`, shows its effect and sets the
 * matching value in `m_unitstate_skill`; DelStateAttribute undoes this. Poison and bleeding also
 * get a repeated call that leads to Tick, which counts the time down, does the damage and at last
 * deletes the state.
 */
#include "core/effects/effect_type.h"
#include "core/pools/pool_manager.h"
#include "tables/rows/kinds/state_attribute.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

namespace {

struct Look {
  StateAttribute type;
  EffectType effect;
  std::string_view node; // name of the state's effect below "SkillEffectParent"
  std::string_view tick{}; // operation that is called each second
};
// A state without a row, such as STAMINA_BARRIER, shows no effect here. With an empty `tick`,
// nothing is called each second.
constexpr Look looks[] = {
    {StateAttribute::STUN, EffectType::STUN_APPLY, "Stun"},
    {StateAttribute::SLOW, EffectType::SLOW_APPLY, "Slow"},
    {StateAttribute::POISON_DOT, EffectType::POISON_APPLY, "Posion", "World_PoisonProcess"},
    {StateAttribute::BLEEDING, EffectType::BLEEDING_APPLY, "Bleeding", "World_BleedingProcess"},
    {StateAttribute::FREEZE, EffectType::FREEZE_APPLY, "Freeze"},
};

const Look* LookOf(StateAttribute type) {
  const auto found = std::ranges::find(looks, type, &Look::type);
  return found == std::end(looks) ? nullptr : found;
}

} // namespace

void WorldMap_UnitData::AddStateAttribute(int buffID, float duration, float value_) {
  using enum StateAttribute;
  const auto type = static_cast<StateAttribute>(buffID);
  if (type == NONE) return;
  // An entry that exists stays as it is, so the value is read back from it and may differ from
  // `value_`.
  const auto [entry, isNew] = m_SkillAttribute.try_emplace(buffID, AttrbuteInfo{buffID, duration, value_, 1});
  const float value = entry->second.m_Value;
  if (const Look* look = LookOf(type)) {
    SetDurationEffect(buffID, look->effect, "", look->node, true);
    // Only a new entry starts the calls. Otherwise a second poison would tick twice each second.
    if (isNew && !look->tick.empty()) CallRepeating(std::string(look->tick), 1, 1);
  }
  UnitState_Skill& state = m_unitstate_skill;
  if (type == STUN) state.IsSturn = true;
  // A percentage: 30 becomes 0.3. The barrier's value below is a plain factor instead: 0.25 of
  // 2000 hp gives 500.
  if (type == SLOW) state.IsSlowvalue = value * 0.01f;
  if (type == FREEZE) state.IsSlowAttackValue = value * 0.01f;
  if (type == SLOW || type == FREEZE) StartRoutine(DelayProcess(duration, type));
  if (type == STAMINA_BARRIER) {
    state.IsStaminabarrier = true;
    state.barrierHP = static_cast<int>(static_cast<float>(hp) * value);
  }
}

void WorldMap_UnitData::DelStateAttribute(int buffID) {
  using enum StateAttribute;
  const auto type = static_cast<StateAttribute>(buffID);
  const Look* look = LookOf(type);
  // `erase` returns 0 if the state isn't active, so a second call has no effect. States that
  // aren't handled here keep their entries.
  if ((!look && type != STAMINA_BARRIER) || m_SkillAttribute.erase(buffID) == 0) return;
  if (!look) return BreakBarrier(buffID);
  SetDurationEffect(0, look->effect, "", look->node, false);
  if (!look->tick.empty()) CancelCalls(look->tick);
  if (type == STUN) m_unitstate_skill.IsSturn = false;
  if (type == SLOW) m_unitstate_skill.IsSlowvalue = 0;
  if (type == FREEZE) m_unitstate_skill.IsSlowAttackValue = 0;
}

void WorldMap_UnitData::World_BleedingProcess() {
  Tick(StateAttribute::BLEEDING);
}

void WorldMap_UnitData::World_PoisonProcess() {
  Tick(StateAttribute::POISON_DOT);
}

void WorldMap_UnitData::Tick(StateAttribute type) {
  using enum E_PoolObjectType;
  AttrbuteInfo* entry = FindStateAttribute(type);
  if (!entry) return;
  // Time is counted in ticks: 3 goes to 2, 1, 0 and -1, so the fourth tick is the last, and it
  // still does damage.
  const bool over = --entry->m_LifeTime < 0;
  const int shield = rechargeShieldHp > 0, damage = static_cast<int>(entry->m_Value);
  const bool bleeds = type == StateAttribute::BLEEDING;
  const E_DAMAGE_TPYE kind = bleeds ? E_DAMAGE_TPYE::BLEEDING : E_DAMAGE_TPYE::POSION;
  bool taken = false;
  if (unitType == UnitDataType::MONSTER) {
    const auto monster = Object().Get<WorldMap_Monster_Controller>();
    taken = monster && monster->DotDamage(shield, damage,
                                          bleeds ? UI_BLEEDINGDAMAGE_MONSTER : UI_POSIONDAMAGE_MONSTER, kind);
  } else if (const auto hero = Object().Get<WorldMap_PC_Controller>()) {
    taken = hero->DotDamage(shield, damage, bleeds ? UI_BLEEDINGDAMAGE : UI_POSIONDAMAGE, kind);
  }
  // The state also ends early if the unit has no controller or DotDamage returns false.
  if (over || !taken) DelStateAttribute(type);
}
