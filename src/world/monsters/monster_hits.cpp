// Effects of a hit on a monster in a field: health, knocks and reactions.
#include "combat/heroes/pc_state.h"
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/sound/sound_manager.h"
#include "engine/physics/agent.h"
#include "hud/ui_damage.h"
#include "player/stats/battle_attribute.h"
#include "protocol/field/combat.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"

using enum E_MonsterState;

namespace {

// Tests the flag and not the whole value, so a hit that joins SHIELD with another flag counts too.
bool IsOnShield(int damageType) {
  return HasFlag(damageType, HpType::SHIELD);
}

// The division drops remainders: 10 over 3 hits gives shares of 3. A `hitCount` of zero or less
// counts as one hit, which returns the values unchanged.
std::vector<int> Divided(std::span<const int> values, int hitCount) {
  std::vector<int> shares(values.begin(), values.end());
  for (int& share : shares) share /= std::max(hitCount, 1);
  return shares;
}

} // namespace

bool WorldMap_Monster_Controller::IsRaidBossUnit() const {
  return unitData->unitType == UnitDataType::BOSS;
}

// Returns true if the monster's own skill is about to kill it.
bool WorldMap_Monster_Controller::IsBursting() const {
  // `Hit` and `KnockDownHit` ask this when the reported health is zero. They then leave the death
  // to the skill and don't call `RequestDeath`. HIT_NOMOTION counts as well as the skill states.
  return SkillToDie() && (IsSkillState(state->curState) || state->curState == HIT_NOMOTION);
}

// Shows the hit, books it in `unitData`, then decides between death and a reaction. `hp` is what
// the hit has left: the shield's value for a shield hit, the monster's health otherwise.
// `KnockDownHit` also ends here for raid bosses and for actions that aren't knocks.
void WorldMap_Monster_Controller::Hit(Ref<SceneObject> attacker, std::uint32_t attackerID, int damageType,
                                      int damage, std::uint32_t hp, int hitCount, Elements elements,
                                      bool firstCh) {
  const bool onShield = IsOnShield(damageType);
  if (!IsDie) {
    UnitController::Hit();
    ShowImpact(onShield, attackerID);
  }
  if (hitCount > 0 && elements.empty()) LogMgr::LogWarning(LogEnum::Default, "WHAT?");
  if (hitCount > 0 && !elements.empty()) damage /= hitCount;
  // The health is read before `HitDamage` lowers it, so the hit that empties it still shows its
  // numbers.
  if (unitData->hp > 0) ShowNumbers(damage, Divided(elements, hitCount), damageType, attackerID);
  ShowCritical(damageType, attackerID);
  if (!onShield) ShowPlateHp(static_cast<int>(hp));
  ShowMonsterInfo(damageType, damage, attackerID, firstCh);
  // A shield hit stores the reported rest directly. A hit on health goes through `HitDamage`, with
  // the damage as divided above.
  onShield ? unitData->SetCurrentRechargeShieldHP(static_cast<int>(hp)) : unitData->HitDamage(damage);

  // A dying monster has still shown the hit, but from here on nothing may change its state.
  if (IsDie || (hp == 0 && IsBursting())) return;
  // Zero on a shield hit means that the shield is gone, not that the monster is dead, so such a
  // hit goes on to the reaction.
  if (hp == 0 && !onShield && !SkillToDie()) return RequestDeath();
  DropCounteredStrike(attacker);
  React(HitSource::Forced);
}

// Works like `Hit`, but ends in a knock to `newPos`. Damage and display come first, so a monster
// that can't be knocked at this moment still loses the health.
void WorldMap_Monster_Controller::KnockDownHit(Ref<SceneObject> attacker, std::uint32_t attackerID,
                                               const vector2& newPos, int damageType, int damage,
                                               std::uint32_t hp, int hitCount, int actionType,
                                               Elements elements) {
  if (IsRaidBossUnit() || actionType < Knock::down || actionType > Knock::pulled)
    return Hit(attacker, attackerID, damageType, damage, hp, hitCount, elements, true);
  // A critical hit on the shield has another type, and doesn't count as a hit on the shield here.
  const bool onShield = damageType == static_cast<int>(HpType::SHIELD);
  UnitController::Hit();
  ShowImpact(onShield, attackerID);
  // One message stands for `hitCount` hits and each call books one share: 90 over 3 hits gives 30.
  // The lower bound of 1 prevents a division by zero.
  damage /= std::max(hitCount, 1);
  ShowNumbers(damage, Divided(elements, hitCount), damageType, attackerID);
  OpenInfoBar(attackerID);
  if (onShield) {
    ShowShieldGauge();
    unitData->HitRechargeShieldDamage(damage);
  } else {
    // Without the CRITICAL flag, a critical hit on health compares equal to HEALTH and shows its
    // loss like a plain one.
    const int target = damageType & ~static_cast<int>(HpType::CRITICAL);
    if (target == static_cast<int>(HpType::HEALTH) && unitData->hp > 0) ShowLoss(damage);
    ShowPlateHp(static_cast<int>(hp));
    unitData->HitDamage(damage);
  }

  // A monster in BACKHOLD is held by a grab (see `Grab`). It takes the damage, but the knock must
  // not pull it out of that state.
  if (IsDie || state->curState == BACKHOLD || (hp == 0 && IsBursting())) return;
  if (hp == 0 && !onShield && !SkillToDie()) return RequestDeath();
  // Set before the state changes, because `KnockBack` moves the monster towards this point.
  // `newPos` has no height, so the monster keeps its own.
  m_KnockBackNewPos = AtOwnHeight(newPos.x, newPos.z);
  if (attacker) LookAttackTarget(*attacker);
  if (actionType == Knock::pulled) return BePulled(attacker, m_KnockBackNewPos);
  // The range was checked at the top and `pulled` has just returned, so whatever is neither `down`
  // nor `out` lifts the monster into the air.
  state->ChangeState(actionType == Knock::down  ? KNOCKDOWN
                     : actionType == Knock::out ? KNOCKOUT
                                                : KNOCKFLOATAIR);
}

// Applies the hit. Returns false if it has killed the monster.
bool WorldMap_Monster_Controller::TakeDetail(const WorldMap_HitInfo_Detail& hit) {
  // Both `HitEvent` and `NoneOwnerHitEvent` start with this and stop if it returns false. The
  // numbers come before `HitDamage`, while the old health still tells whether the monster was
  // alive.
  if (unitData->hp > 0) ShowNumbers(hit.damage, hit.lst_ElementDamage, hit.damageType, hit.attackerID);
  ShowMonsterInfo(hit);
  ShowImpact(IsOnShield(hit.damageType), hit.attackerID);
  // A shield hit replaces the shield's value with the reported one and can't kill, so it returns
  // true even when nothing of the shield is left.
  if (IsOnShield(hit.damageType)) {
    unitData->SetCurrentRechargeShieldHP(static_cast<int>(hit.hp));
    return true;
  }
  UnitController::Hit();
  unitData->HitDamage(hit.damage);
  ShowPlateHp(unitData->hp);
  // Death depends on the health that `HitDamage` has left in `unitData`, not on `hit.hp`.
  if (unitData->hp >= 1) return true;
  RequestDeath();
  return false;
}

// Handles one waiting hit per call, the oldest. The hit leaves the queue before it is applied, so
// an early return below doesn't bring it back.
void WorldMap_Monster_Controller::HitEvent() {
  if (que_Hit.empty() || !unitData) return;
  const WorldMap_HitInfo_Detail hit = TakeOldest(que_Hit);
  ShowCritical(hit.damageType, hit.attackerID);
  if (hit.isSound) SoundManager::PlayOneOf("Hit");
  // A trap loses health like the others, but never flinches or gets knocked.
  if (!TakeDetail(hit) || monsterType == e_MonsterType::TRAP) return;

  const auto attacker = WorldMap_FieldManager::instance->GetPlayer(hit.attackerID);
  // When the attacker can't be found, a monster in the middle of a normal attack carries on with
  // it.
  if (state->curState == BATTLE_ATTACK && !attacker) return;
  // Must come before the state changes below: it looks for BATTLE_ATTACK, which a reaction or a
  // knock would have replaced.
  DropCounteredStrike(attacker);
  if (hit.actionType < Knock::down || hit.actionType > Knock::pulled) return React(HitSource::Queued);
  // A monster with `returnMove` set isn't knocked, and neither is one whose attacker can't be
  // found, as there is nobody to face.
  if (returnMove || !attacker) return;
  const Vec3 place = AtOwnHeight(hit.newPos.x, hit.newPos.z);
  if (hit.actionType == Knock::pulled) return BePulled(attacker, place);
  m_KnockBackNewPos = place;
  LookAttackTarget(*attacker);
  // Unlike in `KnockDownHit`, each knock from the queue that isn't a pull ends as KNOCKOUT.
  state->ChangeState(KNOCKOUT);
}

// For hits without an attacker to look at. Any action other than `none` knocks the monster out,
// with no check of the range.
void WorldMap_Monster_Controller::NoneOwnerHitEvent(const WorldMap_HitInfo_Detail& hit) {
  if (!TakeDetail(hit)) return;
  if (hit.actionType == Knock::none) return React(HitSource::Ownerless);
  m_KnockBackNewPos = AtOwnHeight(hit.newPos.x, hit.newPos.z);
  // Mirrors the destination through the monster, so it faces away from where it will fly. Standing
  // at x = 5 and thrown to x = 8, it looks at x = 2.
  FaceOnGround(Object(), 2.0f * Object().Position() - m_KnockBackNewPos);
  state->ChangeState(KNOCKOUT);
}

// Chooses the flinch, or none, from the current state and from where the hit came. A state in the
// first test ignores all three sources; the next two tests add states for queued and forced hits.
void WorldMap_Monster_Controller::React(HitSource source) {
  const E_MonsterState now = state->curState;
  const bool passesHits = battleAttribute->hitType == E_Monster_Hit_Type::HIT_PASS;
  if (returnMove || IsKnockedOrStunned(now) || IsSkillState(now) || now == HIT_NOMOTION) return;
  // A queued hit interrupts a normal attack only if the monster's hit type is HIT_PASS.
  if (source == HitSource::Queued && now == BATTLE_ATTACK && !passesHits) return;
  if (source == HitSource::Forced &&
      (now == BACKHOLD || now == BATTLE_ATTACK || now == GROGGY || now == APPEAR || now == ANGRY))
    return;
  // Raid bosses always take HIT_NOMOTION. A HIT_PASS monster does so too, except in CHASE: the
  // same queued hit gives HIT_NOMOTION during BATTLE_ATTACK but HIT during CHASE.
  state->ChangeState(IsRaidBossUnit() || (passesHits && now != CHASE) ? HIT_NOMOTION : HIT);
}

// If the attacker is a hero who is countering, the oldest strike waiting in `que_HitPlayer` is
// cancelled. One call removes one strike; later ones stay queued.
void WorldMap_Monster_Controller::DropCounteredStrike(Ref<SceneObject> attacker) {
  if (state->curState != BATTLE_ATTACK || !attacker || que_HitPlayer.empty()) return;
  const auto hero = attacker->Get<WorldMap_PC_Controller>();
  if (hero && hero->GetState() == E_PC_State::SKILL_MACHO_COUNTERATTACK) que_HitPlayer.pop_front();
}

Vec3 WorldMap_Monster_Controller::AtOwnHeight(float x, float z) const {
  return {x, Object().Position().y, z};
}

// The destination travels inside the record, so a pull doesn't depend on `m_KnockBackNewPos`.
void WorldMap_Monster_Controller::BePulled(Ref<SceneObject> puller, const Vec3& place) {
  WorldMap_MonsterState record;
  record.nextState = PULLED;
  record.targetObject = puller;
  record.curPos = Object().Position();
  record.destnation = place;
  state->ChangeState(record);
}

// Applies one tick of lasting damage. Returns true only if a number was shown, so false doesn't
// always mean death: hidden effects or a missing target mark give it too.
bool WorldMap_Monster_Controller::DotDamage(int hpType, int damage, E_PoolObjectType pool, E_DAMAGE_TPYE) {
  if (IsDie || !unitData) return false;
  // A monster that dies by its own skill can stand at zero health for a while. Its state
  // attributes are removed then, and the tick does nothing more.
  if (SkillToDie() && unitData->hp < 1) {
    unitData->AllDelStateAttribute();
    return false;
  }
  UnitController::Hit();
  if (hpType == static_cast<int>(HpType::SHIELD)) {
    ShowShieldGauge();
    unitData->HitRechargeShieldDamage(damage);
  } else {
    ShowLoss(damage);
    unitData->HitDamage(damage);
    ShowPlateHp(unitData->hp);
    // Zero health alone doesn't kill here. Unless `receiveDie` is set already, the monster stays
    // as it is and the number is still shown.
    if (unitData->hp == 0 && receiveDie && state) {
      RequestDeath();
      return false;
    }
  }
  return targetMark && IsEffectVisible() && ShowNumber({damage, pool}, targetMark->Position());
}

bool WorldMap_Monster_Controller::Grab(Ref<SceneObject>) {
  if (IsDead()) return false;
  state->ChangeState(BACKHOLD);
  return true;
}

// `hpShown` goes to the plate as given, while `unitData` is lowered by `damage`. The caller must
// pass a health that fits this one hit.
void WorldMap_Monster_Controller::TakeGrabHit(int damage, int hpShown, std::uint32_t attackerID) {
  UnitController::Hit();
  ShowPlateHp(hpShown);
  OpenInfoBar(attackerID);
  ShowLoss(damage);
  unitData->HitDamage(damage);
}

// Shows one of the grab's two hits. `hp` is the health after both.
void WorldMap_Monster_Controller::GrabHit(int damage1, int damage2, std::uint32_t hp, Elements elements1,
                                          Elements elements2, std::uint32_t attackerID) {
  // `grabHitCount` switches between 0 and 1, so two calls with the same message show its first and
  // then its second hit.
  const bool isFirst = grabHitCount == 0;
  const Elements elements = isFirst ? elements1 : elements2;
  const int damage = isFirst ? damage1 : damage2;
  UIRaceDamageMMO(std::vector<int>(elements.begin(), elements.end()));
  UpdateUIDamage(damage, 0, attackerID);
  // The first hit must not show the loss of the second yet, so that damage is added back. With
  // `hp` 50 and `damage2` 30, the plate shows 80 and then 50.
  TakeGrabHit(damage, static_cast<int>(hp + static_cast<std::uint32_t>(isFirst ? damage2 : 0)), attackerID);
  grabHitCount = 1 - grabHitCount;
}

// The agent gets the new place as its goal too, so it doesn't head back to an older one.
void WorldMap_Monster_Controller::SlideTo(const Vec3& place) {
  navMeshAgent->SetEnabled(true);
  Object().SetPosition(place);
  navMeshAgent->GoTo(place);
}

// `factor` runs from 0 at `start` to 1 at `m_KnockBackNewPos`. A monster without `m_KnockBackIs`
// stays where it is.
void WorldMap_Monster_Controller::KnockBack(const Vec3& start, float factor) {
  if (m_KnockBackIs) SlideTo(Blend(start, m_KnockBackNewPos, factor));
}

// Slides the monster to where the knock ends. It arrives at half of the clip, and doesn't turn on the way.
void WorldMap_Monster_Controller::KnockBackOut_LerpAnimTime(const Vec3& start, float t) {
  // Turning comes back only in a call with `t` of 1 or more, so the caller must go on to the end
  // of the clip even though the slide is over earlier.
  if (m_KnockBackIs) navMeshAgent->turnSpeed = t >= 1 ? 120 : 0;
  // Doubling makes the arrival early: `t` of 0.25 is half of the way, and 0.5 is all of it.
  KnockBack(start, 2 * t);
}
