#pragma once
#include "combat/skills/skill_object.h"
#include "combat/units/target_tag.h"

struct Receive_Archer_NormalAttack;

// A monster's shot in a stage. Flies straight, and hits the first enemy on its way.
class Projectile : public Component {
 public:
  static void Describe(Kind<Projectile>& kind);
  void OnCreate() override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  virtual void Activate(const Hit_Data& data, const Vec3& dir);
  virtual void Deactivate();

  E_TagDefine targetTag = E_TagDefine::PLAYER;
  float aliveTime = 0, moveSpeed = 0;
  float targetAngle = 0; // angle within which the monster turns to its target

 protected:
  Hit_Data hitData;
  Vec3 direction{0};
};

// A shot that stays in its place, and later hits everybody who is still there.
class StandingProjectile : public Projectile {
 public:
  void OnFrame() override {}
  void OnDisable() override { targets.clear(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

 protected:
  void StrikeAround();

 private:
  std::vector<Ref<SceneObject>> targets;
};

// A tower's shot. Appears at its target, and hits after `HitTime`.
class TowerProjectile : public StandingProjectile {
 public:
  static void Describe(Kind<TowerProjectile>& kind);
  void OnFrame() override;

  void Activate(const Hit_Data& data, const Vec3& dir) override;

  float HitTime = 0;

 private:
  float time = 0;
  bool isHit = true;
};

// A monster's shot that stays in one place. Shows a warning first, and hits when its time has run out.
class Tower_Projectile : public StandingProjectile {
 public:
  static void Describe(Kind<Tower_Projectile>& kind);

  void Activate(const Hit_Data& data, const Vec3& dir) override;
  void Deactivate() override;

 private:
  EffectType elert_effect_type = EffectType::NONE, attack_effect_type = EffectType::NONE;
};

// A monster's shot in a field. Follows its target, and shows the server's hit when it arrives.
class Projectile_World : public Component {
 public:
  static void Describe(Kind<Projectile_World>& kind);
  void OnCreate() override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  void Activate_Network(std::shared_ptr<const Receive_Archer_NormalAttack> packet, Ref<SceneObject> destpos);
  void Deactivate() { Object().SetActive(false); }

  E_TagDefine targetTag = E_TagDefine::PLAYER;
  float aliveTime = 0, moveSpeed = 1, targetAngle = 0;

 private:
  std::shared_ptr<const Receive_Archer_NormalAttack> hitPacket;
  Ref<SceneObject> targetTransform;
};

// An animated part of a monster's shot. Reports its collisions to the shot.
class Projectile_AnimationMove : public Component {
 public:
  static void Describe(Kind<Projectile_AnimationMove>&) {}
  void OnTriggerEnter(Collider& other) override;
};

// A boss's wave along the ground. Its sphere slides forward, and hits everybody on its way.
class YachaSkillA : public SkillObject {
 public:
  static void Describe(Kind<YachaSkillA>& kind);
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  void Activate(UnitData& data) override;
};
