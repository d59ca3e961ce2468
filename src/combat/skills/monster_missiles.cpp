/*
 * Moves the shots of monsters and towers and decides when they hit. A stage shot keeps the hit
 * data from Activate and sends it to the unit it meets or, if it stands still, to the units its
 * trigger has listed. A field shot flies after its target and passes its stored packet to the
 * FightField on contact. OnCreate disables whichever of the two kinds doesn't fit the place. The
 * boss's wave is separate: it moves only its sphere and hits through its owner's unit data.
 */
#include "combat/skills/monster_missiles.h"

#include "combat/fight_field.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_controller.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

COMPONENT(Projectile);
COMPONENT(TowerProjectile);
COMPONENT(Tower_Projectile);
COMPONENT(Projectile_World);
COMPONENT(Projectile_AnimationMove);
COMPONENT(YachaSkillA);

void Projectile::Describe(Kind<Projectile>& kind) {
  kind.Member("targetTag", &Projectile::targetTag);
  kind.Member("aliveTime", &Projectile::aliveTime);
  kind.Member("moveSpeed", &Projectile::moveSpeed);
  kind.Member("targetAngle", &Projectile::targetAngle);
  // Activate schedules this operation by its name, so the two strings must stay the same.
  kind.Operation("Deactivate", &Projectile::Deactivate);
}

void Projectile::OnCreate() {
  if (GlobalUtil::GetCheckWorldmap()) SetEnabled(false);
}

void Projectile::Activate(const Hit_Data& data, const Vec3& dir) {
  if (!Enabled()) return;
  Object().SetActive(true);
  hitData = data;
  direction = dir;
  // Without this, a call left from an earlier flight could end a reused shot too soon.
  CancelCalls();
  CallLater("Deactivate", aliveTime);
}

void Projectile::Deactivate() {
  CancelCalls();
  if (Enabled()) Object().SetActive(false);
}

void Projectile::OnFrame() {
  // The direction is used as it was given, so moveSpeed is the true speed only if the direction
  // has length 1.
  Object().SetPosition(Object().Position() + direction * moveSpeed * Time().delta);
}

void Projectile::OnTriggerEnter(Collider& other) {
  if (!Live() || !HasTag(other.Object(), TagOf(targetTag))) return;
  SendHit(other.Object(), hitData);
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  Deactivate();
}

void StandingProjectile::OnTriggerEnter(Collider& other) {
  if (HasTag(other.Object(), TagOf(targetTag))) ListOnce(targets, other.Object());
}

void StandingProjectile::OnTriggerExit(Collider& other) {
  std::erase(targets, Ref<SceneObject>(other.Object()));
}

void StandingProjectile::StrikeAround() {
  constexpr float attackRange = 2;
  for (const auto& target : std::vector(targets)) {
    // Measures to the target's position, not to its collider. A listed unit 2.5 away is spared,
    // one at exactly 2 is hit.
    if (target && glm::distance(target->Position(), Object().Position()) <= attackRange)
      SendHit(*target, hitData);
  }
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}

void TowerProjectile::Describe(Kind<TowerProjectile>& kind) {
  kind.Extends<Projectile>();
  kind.Member("HitTime", &TowerProjectile::HitTime);
}

void TowerProjectile::Activate(const Hit_Data& data, const Vec3& dir) {
  Projectile::Activate(data, dir);
  time = 0;
  isHit = false;
}

void TowerProjectile::OnFrame() {
  // Compares the time before this frame. With a HitTime of 1 and frames of 0.4 s, it sees 0, 0.4,
  // 0.8 and 1.2, and hits in the fourth frame. isHit starts as true, so nothing happens before
  // Activate.
  if (isHit || std::exchange(time, time + Time().delta) < HitTime) return;
  isHit = true;
  StrikeAround();
  SoundManager::Play(SoundDefine::FX::TOWERFIRE_BOMB);
}

void Tower_Projectile::Describe(Kind<Tower_Projectile>& kind) {
  kind.Extends<Projectile>();
  kind.Member("elert_effect_type", &Tower_Projectile::elert_effect_type);
  kind.Member("attack_effect_type", &Tower_Projectile::attack_effect_type);
}

void Tower_Projectile::Activate(const Hit_Data& data, const Vec3& dir) {
  Projectile::Activate(data, dir);
  UnitController::FetchEffectOptionIgnore(elert_effect_type, Object().Position() + up * 0.1f, noRotation,
                                          true);
}

// The delayed call from Projectile::Activate ends up here because the method is virtual, so
// aliveTime is the wait before the hit. The strike must come before the base call, which hides the
// object, as OnDisable empties the target list.
void Tower_Projectile::Deactivate() {
  StrikeAround();
  UnitController::FetchEffectOptionIgnore(attack_effect_type, Object().Position(), noRotation, true);
  Projectile::Deactivate();
}

void Projectile_World::Describe(Kind<Projectile_World>& kind) {
  kind.Member("targetTag", &Projectile_World::targetTag);
  kind.Member("aliveTime", &Projectile_World::aliveTime);
  kind.Member("moveSpeed", &Projectile_World::moveSpeed);
  kind.Member("targetAngle", &Projectile_World::targetAngle);
  kind.Operation("Deactivate", &Projectile_World::Deactivate);
}

void Projectile_World::OnCreate() {
  if (!GlobalUtil::GetCheckWorldmap()) SetEnabled(false);
}

void Projectile_World::Activate_Network(std::shared_ptr<const Receive_Archer_NormalAttack> packet,
                                        Ref<SceneObject> destpos) {
  Object().SetActive(true);
  hitPacket = std::move(packet);
  targetTransform = destpos;
}

void Projectile_World::OnFrame() {
  if (!targetTransform) return;
  // Worked out anew in each frame, so the shot follows a moving target. It aims 0.5 above the
  // target's position.
  const Vec3 way = DirectionTo(Object().Position(), targetTransform->Position() + up * 0.5f);
  Object().SetPosition(Object().Position() + way * moveSpeed * Time().delta);
}

void Projectile_World::OnTriggerEnter(Collider& other) {
  // Compares names, so the shot passes through everything that isn't named like its target.
  if (!Live() || !targetTransform || other.Object().name != targetTransform->name) return;
  if (const auto field = FightField::instance; field && hitPacket) field->PlayerArrowAttackHits(*hitPacket);
  Deactivate();
}

void Projectile_AnimationMove::OnTriggerEnter(Collider& other) {
  // Makes the same choice by place as the OnCreate methods, so the collision reaches the kind of
  // shot that is enabled there.
  if (GlobalUtil::GetCheckWorldmap()) {
    if (const auto shot = Object().GetAbove<Projectile_World>()) shot->OnTriggerEnter(other);
  } else if (const auto shot = Object().GetAbove<Projectile>()) {
    shot->OnTriggerEnter(other);
  }
}

void YachaSkillA::Describe(Kind<YachaSkillA>& kind) {
  kind.Extends<SkillObject>();
  kind.Member("targetTag", &YachaSkillA::targetTag);
}

void YachaSkillA::Activate(UnitData& data) {
  unitData = data;
  // OnFrame slides the sphere away from its parent, so each new wave has to start from the centre
  // again.
  sphereCol->Object().SetLocalPosition(Vec3(0));
}

void YachaSkillA::OnFrame() {
  SceneObject& wave = sphereCol->Object();
  wave.SetPosition(wave.Position() + wave.Forward() * moveSpeed * Time().delta);
}

void YachaSkillA::OnTriggerEnter(Collider& other) {
  // A hit doesn't end the wave, so it can go on to strike more units.
  if (unitData && other.Object().tag == targetTag) SendHit(other.Object(), {unitData, Object(), 0, false});
}
