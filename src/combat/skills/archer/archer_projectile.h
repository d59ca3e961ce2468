#pragma once
#include "combat/skills/skill_object.h"

// The base of the archer's skill objects, which return to their pool when their aliveTime has run out.
class ArcherProjectile : public SkillObject {
 public:
  static void Describe(Kind<ArcherProjectile>& kind) { kind.Extends<SkillObject>(); }
  void OnFrame() override;
  virtual void Release();

  // Whether an area skill strikes what it has listed. SkillHitSend leads from a body collider to its unit.
  static bool IsLiveTarget(const SceneObject& target);
  // The same, whatever the letter case of its tag, and broken gadgets are spared too.
  static bool IsLiveTargetOrGadget(const SceneObject& target);
};

// Flies down to a height, and bursts there.
class JumpAttack_Arrow : public ArcherProjectile {
 public:
  static void Describe(Kind<JumpAttack_Arrow>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnFrame() override;

  void SetTargetPos(const Vec3& position) { target_pos = position; }

 private:
  Vec3 target_pos{0};
};

// Strikes all in its owner's reach once, a moment after it was fired. Its fetcher lets it return by itself.
class JumpAttack_Blast : public ArcherProjectile {
 public:
  static constexpr std::int32_t jumpAttackSkill = 1001;

  static void Describe(Kind<JumpAttack_Blast>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnFrame() override;

  void Activate(UnitData& data) override;
  void Fire(int grade) override;

 private:
  static constexpr float blast_time = 0.2f;

  float life_time = 0;
  bool attacked = false;
};
