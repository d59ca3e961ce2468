#pragma once
#include "combat/skills/skill_object.h"

// What the skill objects of monsters share. In a field they only show: the server says who is hit.
class Mon_SkillObject : public SkillObject {
 public:
  static void Describe(Kind<Mon_SkillObject>& kind) { kind.Extends<SkillObject>(); }
  void OnEnable() override;
  void OnDisable() override;
  void Activate(UnitData& data) override;

 protected:
  void SetSensing(bool on);
  // Strikes those of them that aren't dead.
  void StrikeLiving(std::vector<Ref<SceneObject>> targets);

  std::int32_t skillId = 0;
  bool inField = false;
};

// One blow in a cone, or volleys over the time of its effect.
class Mon_CommonSkill : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_CommonSkill>& kind);

  void MonOneAttack(float angle) override;
  void PlayContinuousAttack() override;
  void StopContinuousAttack() { volleys.Stop(); }

  int hitCount = 0; // one less than its volleys

 private:
  Routine UpdateContinuousHit();

  RoutineHandle volleys;
};

// A missile that follows its target, and strikes nobody else.
class Mon_GuidedSkill : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_GuidedSkill>& kind);
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  void MonSkill_Target(Ref<SceneObject> _target, Ref<SceneObject>) override { target_transform = _target; }

  EffectType _blasteffect = EffectType::NONE;
};

// Strikes those whom a rushing monster meets first, and ends the rush.
class Mon_PassactionSkill : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_PassactionSkill>& kind) { kind.Extends<Mon_SkillObject>(); }
  void OnFrame() override;

  void MonOneAttack(float angle) override { skillAngle = angle; }

 private:
  float skillAngle = 0;
};

// Is carried forward by its own clip, which says when it strikes.
class Mon_Skill_Projectile : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_Skill_Projectile>& kind);

  void CheckHitTarget();
};

// The blast of a monster that blows itself up; its own clip says when.
class Mon_Skill_TimeAttack : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_Skill_TimeAttack>& kind);

  void TimeAttack();
};
