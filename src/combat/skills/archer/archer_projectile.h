#pragma once
#include "combat/skills/skill_object.h"

// Base of the archer's skill objects. They return to their pool when `aliveTime` has run out.
class ArcherProjectile : public SkillObject {
 public:
  static void Describe(Kind<ArcherProjectile>& kind) { kind.Extends<SkillObject>(); }
  void OnFrame() override;
  virtual void Release();

  // Returns true if an area skill should hit the listed object, which is a unit or its body collider.
  static bool IsLiveTarget(const SceneObject& target);
  // Like IsLiveTarget, but ignores the letter case of the tag, and returns false for broken gadgets.
  static bool IsLiveTargetOrGadget(const SceneObject& target);
};

// Flies down to a given height, and explodes there.
class JumpAttack_Arrow : public ArcherProjectile {
 public:
  static void Describe(Kind<JumpAttack_Arrow>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnFrame() override;

  void SetTargetPos(const Vec3& position) { targetPos = position; } // nothing calls this

 private:
  Vec3 targetPos{0};
};

// Hits everybody within its owner's range once, shortly after Fire. The caller fetches it as an effect that
// returns to its pool automatically.
class JumpAttack_Blast : public ArcherProjectile {
 public:
  static constexpr std::int32_t jumpAttackSkill = 1001;

  static void Describe(Kind<JumpAttack_Blast>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnFrame() override;

  void Activate(UnitData& data) override;
  void Fire(int grade) override;

 private:
  static constexpr float blast_time = 0.2f;

  float lifeTime = 0;
  bool attacked = false;
};
