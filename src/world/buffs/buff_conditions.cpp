// States that act on a unit's body: they stop, tint, hurt and heal it. The server decides each tick. Only
// healing over time and taunts are timed by the client.
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/pools/pool_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_state.h"
#include "world/skills/world_map_unit_data.h"

using enum StateAttribute;
using Buffs = WorldMap_BuffState;
using FX = SoundDefine::FX;

namespace {

// One row serves the whole life of a state: ApplyCondition and ReleaseCondition read the effect,
// node and sound, and UpdateCondition reads the last three fields. SLOW leaves those three at
// their defaults because its entry in the handler table has no update handler.
struct Condition {
  StateAttribute state;
  EffectType effect;
  std::string_view node, sound;
  // Kind of the damage number that a tick shows.
  E_DAMAGE_TPYE damageType{};
  E_PoolObjectType onHero{}, onMonster{};
};

// The result of the search is used without a test, so the state must be one of the five listed
// here. A state whose handlers go through ApplyCondition, ReleaseCondition or UpdateCondition
// needs a row in this table first.
const Condition& ConditionOf(StateAttribute state) {
  using enum E_PoolObjectType;
  using Damage = E_DAMAGE_TPYE;
  // The table is static so that the returned reference stays valid after the function ends.
  static constexpr Condition conditions[] = {
      {SLOW, EffectType::SLOW_APPLY, "Slow", FX::Slow},
      {POISON_DOT, EffectType::POISON_APPLY, "Poison", FX::Poison, Damage::POSION, UI_POSIONDAMAGE,
       UI_POSIONDAMAGE_MONSTER},
      {BLEEDING, EffectType::BLEEDING_APPLY, "Bleeding", FX::Bleed, Damage::BLEEDING, UI_BLEEDINGDAMAGE,
       UI_BLEEDINGDAMAGE_MONSTER},
      {FREEZE, EffectType::FREEZE_APPLY, "Freeze", FX::Freeze, Damage::FREEZE, UI_FREEZDAMAGE,
       UI_FREEZDAMAGE_MONSTER},
      {ELECTRIC, EffectType::ELECTRIC_APPLY, "Electric", FX::Electric, Damage::ELETRIC, UI_ELECTRICDAMAGE,
       UI_ELECTRICDAMAGE_MONSTER},
  };
  return *std::ranges::find(conditions, state, &Condition::state);
}

// Returns true if the monster is neither dead nor held by a hero.
bool IsFree(Ref<WorldMap_Monster_State> monster) {
  // Null counts as not free, so callers can pass the result of MonsterState() straight in.
  return monster && monster->curState != E_MonsterState::BACKHOLD && monster->curState != E_MonsterState::DIE;
}

constexpr std::string_view healFlash = "Add_HP_UP_SKILL";
constexpr Color healTint{1, 0.92f, 0.016f, 1};

} // namespace

// The sound plays for whatever unit has the state, but the tint and the icon need a fighter. A
// hero in a town has none, so the method stops halfway there.
void Buffs::ApplyCondition(const BuffInfo& info) {
  const Condition& condition = ConditionOf(info.buffType);
  SetEffect(condition.effect, condition.node, "", true, 1);
  SoundManager::Play(condition.sound);
  const auto fighter = Fighter();
  if (!fighter) return;
  fighter->SetConditionColor(ConditionColorOf(info.buffType));
  ApplyDefaultBuff(info);
}

void Buffs::ReleaseCondition(StateAttribute state) {
  const Condition& condition = ConditionOf(state);
  // The effect is found again by its node name, so this must be the same row that ApplyCondition
  // used.
  SetEffect(condition.effect, condition.node, "", false, 1);
  const auto fighter = Fighter();
  if (!fighter) return;
  // The state is still in dic_ActiveBuff here when ReleaseBuffForce is the caller, because that
  // method erases it after the handler returns.
  fighter->SetNextConditionColor(state);
  if (state == SLOW) ReleaseIconAtOnce(state);
  ReleaseDefaultBuff(state);
}

void Buffs::UpdateCondition(const BuffInfo& info) {
  const Condition& condition = ConditionOf(info.buffType);
  // For a tick, BuffStrike puts the damage into info.value. Heroes and monsters take their damage
  // numbers from different pools.
  DotDamage(IsPlayer() ? condition.onHero : condition.onMonster, condition.damageType,
            static_cast<int>(info.value));
}

void Buffs::DotDamage(E_PoolObjectType objectType, E_DAMAGE_TPYE damageType, int damage) {
  // A fighter exists only if unitData is set, so unitData needs no test of its own. The first
  // argument is 1 while the unit still has a recharging shield and 0 otherwise.
  if (const auto fighter = Fighter())
    fighter->DotDamage(unitData->rechargeShieldHp > 0 ? 1 : 0, damage, objectType, damageType);
}

// At most one of the two branches runs, since MonsterState() is null for heroes and Hero() is null
// for monsters.
void Buffs::ApplyFreeze(const BuffInfo& info) {
  if (const auto monster = MonsterState()) monster->ChangeState(E_MonsterState::FREEZE);
  if (const auto hero = Hero()) {
    hero->pcState->ChangeState(E_PC_State::IDLE);
    if (hero->isCharge) hero->CancelCharge();
  }
  ApplyCondition(info);
}

// A thawed unit goes into its hit state, not straight back to idle. Monsters that died or were
// grabbed while frozen keep their state, as the forced change would otherwise pull them out of it.
void Buffs::ReleaseFreeze(StateAttribute state) {
  SoundManager::Play(FX::Freeze_Break);
  if (const auto monster = MonsterState(); IsFree(monster)) monster->ChangeStateForce(E_MonsterState::HIT);
  if (const auto hero = Hero()) hero->pcState->ChangeState(E_PC_State::HIT);
  ReleaseCondition(state);
}

// Handles the ticks of both ELECTRIC and FREEZE. An electric tick makes a hero flinch, while a
// freeze tick keeps him idle; a living monster goes to HIT in both cases. UpdateCondition then
// picks the damage number by the state, so a freeze tick still shows the freeze kind.
void Buffs::UpdateElectric(const BuffInfo& info) {
  if (const auto monster = MonsterState(); monster && monster->curState != E_MonsterState::DIE)
    monster->ChangeStateForce(E_MonsterState::HIT);
  if (const auto hero = Hero(); hero && !hero->IsDead())
    hero->pcState->ChangeStateForce(info.buffType == FREEZE ? E_PC_State::IDLE : E_PC_State::HIT, true);
  UpdateCondition(info);
}

void Buffs::ApplyStun(const BuffInfo&) {
  SetEffect(EffectType::STUN_APPLY, "Stun", "TopEffect", true, 1);
  SoundManager::Play(FX::Stun);
  if (const auto monster = MonsterState()) monster->ChangeState(E_MonsterState::STUN);
  if (const auto hero = Hero()) {
    // A charge in progress is cancelled before the hero enters the stun.
    if (hero->isCharge) hero->CancelCharge();
    hero->pcState->ChangeState(E_PC_State::STUN);
  }
}

void Buffs::ReleaseStun(StateAttribute) {
  // The node names must match those in ApplyStun, or the effect isn't found and stays visible.
  SetEffect(EffectType::STUN_APPLY, "Stun", "TopEffect", false, 1);
  if (const auto monster = MonsterState(); IsFree(monster)) monster->ChangeState(E_MonsterState::IDLE);
  // Leave other states alone: if the hero was knocked down, that ended the stun already.
  if (const auto hero = Hero(); hero && hero->GetState() == E_PC_State::STUN)
    hero->pcState->ChangeState(E_PC_State::IDLE);
}

// Starts a timer that ends the taunt, because the server never does.
void Buffs::ApplyAggro(const BuffInfo&) {
  if (!IsPlayer()) SetEffect(EffectType::AGGRO_APPLY, "Aggro", "", true, 1);
  // A renewed taunt drops the pending call first; otherwise two countdowns would run side by side
  // and use up the time twice as fast.
  CancelCalls("Aggro");
  Aggro();
}

void Buffs::ReleaseAggro(StateAttribute) {
  if (!IsPlayer()) SetEffect(EffectType::AGGRO_APPLY, "Aggro", "", false, 1);
}

// Counts the taunt down by calling itself again each second. With a duration of 3, the calls at 0,
// 1 and 2 seconds lower the time to 2, 1 and 0, and the call at 3 seconds ends the taunt.
void Buffs::Aggro() {
  if (CheckBuffEnd(AGGRO)) {
    // CheckBuffEnd also returns true if the state is no longer active, and then it has called no
    // release handler, so the effect is hidden here as well.
    ReleaseAggro(AGGRO);
    // CheckBuffEnd leaves the state in the list, so it has to be erased here.
    dic_ActiveBuff.erase(AGGRO);
    return;
  }
  UpdateBuffTime(AGGRO, 1);
  CallLater("Aggro", 1);
}

void Buffs::ApplyHeal(const BuffInfo& info) {
  if (!IsPublicTown(GlobalUtil::GetApplicationLoaded_SceneType())) HealHero(info.value, HEAL);
}

void Buffs::ReleaseHeal(StateAttribute state) {
  // CheckBuffEnd calls this at the end of the heal flash but erases nothing itself. Without this
  // line, a heal whose time is up would stay listed as active.
  if (IsPlayer()) dic_ActiveBuff.erase(state);
}

void Buffs::ApplyHealDot(const BuffInfo& info) {
  // A renewed buff must not leave the old repeating call running, or the hero would be healed
  // twice per pulse.
  CancelCalls("HealDot");
  CallRepeating("HealDot", 1, 1);
  UpdateHealDot(info);
}

// Also runs on a server tick. It renews the effect and the icon but heals nothing; the healing
// comes from the repeating HealDot.
void Buffs::UpdateHealDot(const BuffInfo& info) {
  SetEffect(EffectType::HP_APPLY, "DotHeal", "", true, 1);
  ApplyDefaultBuff(info);
}

void Buffs::ReleaseHealDot(StateAttribute state) {
  SetEffect(EffectType::HP_APPLY, "DotHeal", "", false, 1);
  CancelCalls("HealDot");
  // The release can come while a heal flash still tints the body, so the normal colour is put back
  // here.
  if (unitData) SkinnedMeshColorChange(unitData->normalColor);
  ReleaseDefaultBuff(state);
}

void Buffs::HealDot() {
  const auto entry = FindActive(HEAL_DOT);
  // While the unit is hidden, the whole pulse is skipped, so the remaining time doesn't go down
  // either.
  if (!entry || !Object().Shown()) return;
  // The time goes down before the heal so that the check at the end of the flash sees the new
  // value. With a duration of 3, the third pulse leaves 0, and the flash it starts then releases
  // the state.
  UpdateBuffTime(HEAL_DOT, 1);
  HealHero(entry->value, HEAL_DOT);
}

void Buffs::HealHero(float value, StateAttribute kind) {
  const auto hero = Hero();
  if (!hero) return;
  // The fraction is cut off: a value of 12.7 heals 12.
  hero->Heal(static_cast<int>(value));
  if (Object().Shown()) StartRoutine(SetHealDotEffect(UnitController::m_Hit03fSecond, kind));
}

// Plays one heal flash and then checks whether the state that caused it is over. The kind is HEAL
// or HEAL_DOT, and the release handler that CheckBuffEnd calls depends on it.
Routine Buffs::SetHealDotEffect(float wait, StateAttribute kind) {
  constexpr EffectType type = EffectType::ADD_HP_UP_SKILL;
  SoundManager::Play("Health");
  if (const auto flash = skillEffectParent ? skillEffectParent->Find(healFlash) : nullptr) {
    flash->SetActive(true);
    // Starts a separate routine that hands the flash back once its particles have played, so the
    // tint below doesn't wait for that.
    StartRoutine(_Release(type, flash));
  } else if (skillEffectParent && EffectManager::instance) {
    const Vec3 place = skillEffectParent->Position() + Vec3(0, 0.5f, 0);
    if (const auto fetched =
            EffectManager::instance->Fetch(type, place, skillEffectParent->Rotation(), true)) {
      fetched->SetParent(skillEffectParent);
      // The name is what lets the next heal find this object and reuse it instead of fetching
      // another.
      fetched->name = healFlash;
    }
  }
  SkinnedMeshColorChange(healTint);
  co_await Seconds(wait);
  SkinnedMeshColorChange(unitData->normalColor);
  CheckBuffEnd(kind);
}

void Buffs::ApplyReturnSoul(const BuffInfo& info) {
  SetEffect(EffectType::ADD_RETURNUP, "ReturnSoul", "", true, 1);
  // This method is also the update handler, so each tick registers the icon again. The effect
  // isn't duplicated, because SetEffect finds the existing node.
  if (Hero()) ApplyDefaultBuff(info);
}

void Buffs::ReleaseReturnSoul(StateAttribute state) {
  SetEffect(EffectType::ADD_RETURNUP, "ReturnSoul", "", false, 1);
  ReleaseDefaultBuff(state);
}
