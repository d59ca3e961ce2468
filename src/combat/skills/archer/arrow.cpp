/*
 * Moves arrows, detects what they hit and returns them to their effect pool. FetchArrow prepares a
 * pooled arrow with attacker, pool and owner; SetDirection then aims it and restarts its flight
 * time. Each frame turns and moves it until it expires or a collision leads to Strike and Release.
 * A charge arrow fetches further arrows in the same way before it is released.
 */
#include "combat/skills/archer/arrow.h"

#include "combat/units/unit_controller.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/physics/collider.h"

COMPONENT(Arrow);
COMPONENT(ChargeArrow);

void Arrow::Describe(Kind<Arrow>& kind) {
  kind.Member("speed", &Arrow::speed);
  kind.Member("existTime", &Arrow::existTime);
  kind.Member("effect_type", &Arrow::effect_type);
  kind.Operation("SetAttacker", &Arrow::SetAttackerOnly);
  kind.Operation("SetPower", &Arrow::SetPower);
  kind.Operation("SetDirection", &Arrow::SetDirection);
}

void Arrow::OnCreate() {
  if (!GlobalUtil::GetCheckWorldmap()) return;
  SetEnabled(false);
  Remove();
}

// Enabling clears the skill, so SetTurretAttack has to be called after the arrow was fetched.
void Arrow::OnEnable() {
  accumulateTime = 0;
  skillID = 0;
}

void Arrow::SetAttacker(Ref<SceneObject> object, EffectType pool) {
  attacker = object;
  effect_type = pool;
}

// Without an owner IsTarget is false for everything, so the arrow hits nothing.
void Arrow::SetPower(Ref<UnitData> owner) {
  unitData = owner;
  if (owner) targetTag = owner->targetTag;
}

void Arrow::SetTurretAttack(std::int32_t skillId) {
  turretAttack = true;
  skillID = skillId;
}

// The arrow starts along its present heading and turns towards `direction` in OnFrame.
// SetDirection here passes the present heading, so a plain arrow flies straight.
void Arrow::Aim(const Vec3& direction) {
  lifeTime = 0;
  initRotForward = LookRotation(Object().Forward());
  rotForward = LookRotation(direction, initRotForward);
  Object().SetRotation(initRotForward);
}

void Arrow::OnFrame() {
  constexpr float turnRate = 1.5f, acceleration = 1.2f;
  lifeTime += Time().delta;
  // The blend factor reaches 1 after about 0.67 seconds, when the turn is complete.
  if (lifeTime <= 1) Object().SetRotation(Blend(initRotForward, rotForward, turnRate * lifeTime));
  if (accumulateTime >= existTime) return Release();
  // The pace grows with the square of the time: 1.3 times `speed` after half a second, 2.2 times
  // after one.
  const float pace = speed * (1 + acceleration * lifeTime * lifeTime);
  Object().SetPosition(Object().Position() + Object().Forward() * pace * Time().delta);
  accumulateTime += Time().delta;
}

void Arrow::OnTriggerEnter(Collider& other) {
  if (!Live() || !unitData) return;
  SceneObject& target = other.Object();
  // Gadgets don't need the target tag, but only a player's arrow breaks them.
  const bool breaksGadget = IsGadget(target) && unitData->unitType == UnitDataType::PLAYER;
  if (!(breaksGadget || IsTarget(target)) || target.layer == LayerNamed("Skill_Turret")) return;
  // Arrows fly through dead units.
  if (const auto unit = target.Get<UnitController>(); unit && unit->IsDead()) return;

  Strike(target, skillID);
  // Tells the target's parent who shot, with the shooter as its new target.
  if (unitData->unitType == UnitDataType::AI_PLAYER && target.Parent())
    target.Parent()->Send("SetTarget", Ref(unitData->Object()));
  Release();
}

void Arrow::OnContactEnter(Collider& other) {
  if (!Live() || !IsTarget(other.Object())) return;
  Strike(other.Object(), skillID);
  Release();
}

void Arrow::Strike(SceneObject& target, std::int32_t skillId) const {
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  SendHit(target, {unitData, attacker, skillId, false});
}

void Arrow::Release() {
  // `effect_type` must name the pool from which the arrow came.
  if (EffectManager::instance) EffectManager::instance->Release(effect_type, Object());
}

void ChargeArrow::OnTriggerEnter(Collider& other) {
  constexpr std::int32_t turretSkill = 3203;
  SceneObject& target = other.Object();
  // IsTarget also makes sure that there is an owner, whose rotation is needed below.
  if (!Object().Shown() || !IsTarget(target)) return;
  Strike(target, turretAttack ? turretSkill : 0);
  for (const float degrees : {0.0f, 30.0f, -30.0f, 60.0f, -60.0f}) {
    // The fan is centred on the shooter's heading, not the arrow's. A shooter facing 90 degrees
    // sends arrows at 90, 120, 60, 150 and 30.
    const Quat heading = unitData->Object().Rotation() * FromEuler(up * degrees);
    const auto arrow =
        FetchArrow(EffectType::ARCHER_NORMAL_ARROW, target.Position(), heading, Object(), unitData);
    if (arrow) arrow->SetDirection();
  }
  Release();
}

Ref<Arrow> FetchArrow(EffectType type, const Vec3& position, const Quat& rotation, SceneObject& attacker,
                      Ref<UnitData> owner) {
  const auto effect = UnitController::FetchEffectOptionIgnore(type, position, rotation, false);
  const auto arrow = effect ? effect->Get<Arrow>() : nullptr;
  if (!arrow) return {};
  arrow->SetAttacker(attacker, type);
  arrow->SetPower(owner);
  return arrow;
}
