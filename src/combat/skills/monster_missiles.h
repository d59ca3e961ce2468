#pragma once
#include "combat/skills/skill_object.h"
#include "combat/units/target_tag.h"

// The shot of a monster in a stage: it flies straight, and strikes the first of the other side that it meets.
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
  float targetAngle = 0; // within which the shooter turns to his target

 protected:
  Hit_Data hitData;
  Vec3 direction{0};
};

// A tower's shot: it appears on its target, and a while later strikes all who still stand there.
class TowerProjectile : public Projectile {
 public:
  static void Describe(Kind<TowerProjectile>& kind);
  void OnFrame() override;
  void OnDisable() override { lst_target.clear(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void Activate(const Hit_Data& data, const Vec3& dir) override;

  float HitTime = 0;

 private:
  std::vector<Ref<SceneObject>> lst_target;
  float time = 0;
  bool isHit = true;
};

// A boss's wave along the ground: its sphere slides forward and strikes all that it meets.
class YachaSkillA : public SkillObject {
 public:
  static void Describe(Kind<YachaSkillA>& kind);
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  void Activate(UnitData& data) override;
};
