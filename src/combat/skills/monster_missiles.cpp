#include "combat/skills/monster_missiles.h"

#include "combat/units/unit_area.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

COMPONENT(Projectile);
COMPONENT(TowerProjectile);
COMPONENT(YachaSkillA);

void Projectile::Describe(Kind<Projectile>& kind) {
  kind.Member("targetTag", &Projectile::targetTag);
  kind.Member("aliveTime", &Projectile::aliveTime);
  kind.Member("moveSpeed", &Projectile::moveSpeed);
  kind.Member("targetAngle", &Projectile::targetAngle);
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
  CancelCalls();
  CallLater("Deactivate", aliveTime);
}

void Projectile::Deactivate() {
  CancelCalls();
  if (Enabled()) Object().SetActive(false);
}

void Projectile::OnFrame() {
  Object().SetPosition(Object().Position() + direction * moveSpeed * Time().delta);
}

void Projectile::OnTriggerEnter(Collider& other) {
  if (!Live() || !HasTag(other.Object(), TagOf(targetTag))) return;
  SendHit(other.Object(), hitData);
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  Deactivate();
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

void TowerProjectile::OnTriggerEnter(Collider& other) {
  if (HasTag(other.Object(), TagOf(targetTag))) ListOnce(lst_target, other.Object());
}

void TowerProjectile::OnTriggerExit(Collider& other) {
  std::erase(lst_target, Ref<SceneObject>(other.Object()));
}

void TowerProjectile::OnFrame() {
  constexpr float AttackRange = 2;
  if (isHit || std::exchange(time, time + Time().delta) < HitTime) return;
  isHit = true;
  for (const auto& target : std::vector(lst_target)) {
    if (target && glm::distance(target->Position(), Object().Position()) <= AttackRange)
      SendHit(*target, hitData);
  }
  SoundManager::Play(SoundDefine::FX::TOWERFIRE_BOMB);
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}

void YachaSkillA::Describe(Kind<YachaSkillA>& kind) {
  kind.Extends<SkillObject>();
  kind.Member("targetTag", &YachaSkillA::targetTag);
}

void YachaSkillA::Activate(UnitData& data) {
  unitData = data;
  sphereCol->Object().SetLocalPosition(Vec3(0));
}

void YachaSkillA::OnFrame() {
  SceneObject& wave = sphereCol->Object();
  wave.SetPosition(wave.Position() + wave.Forward() * moveSpeed * Time().delta);
}

void YachaSkillA::OnTriggerEnter(Collider& other) {
  if (unitData && other.Object().tag == targetTag) SendHit(other.Object(), {unitData, Object(), 0, false});
}
