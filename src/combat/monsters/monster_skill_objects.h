#pragma once
#include "combat/skills/skill_object.h"

// Base of the objects that monsters' skills create. In fields they are only visible; the server decides.
class Mon_SkillObject : public SkillObject {
 public:
  static void Describe(Kind<Mon_SkillObject>& kind) { kind.Extends<SkillObject>(); }
  void OnEnable() override;
  void OnDisable() override;
  void Activate(UnitData& data) override;

 protected:
  void SetSensing(bool on);
  // Hits all targets that are still alive.
  void StrikeLiving(std::vector<Ref<SceneObject>> targets);

  std::int32_t skillId = 0;
  bool inField = false;
};

// Hits everybody in a cone once, or everybody near it several times while its effect lasts.
class Mon_CommonSkill : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_CommonSkill>& kind);

  void MonOneAttack(float angle) override;
  void PlayContinuousAttack() override;
  void StopContinuousAttack() { volleys.Stop(); }

  int hitCount = 0; // number of repeated hits, minus one

 private:
  Routine UpdateContinuousHit();

  RoutineHandle volleys;
};

// A missile that follows its target, and hits nobody else.
class Mon_GuidedSkill : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_GuidedSkill>& kind);
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  void MonSkill_Target(Ref<SceneObject> target, Ref<SceneObject>) override { target_transform = target; }

  EffectType _blasteffect = EffectType::NONE;
};

// Hits the first enemies whom a rushing monster meets, and ends the rush.
class Mon_PassactionSkill : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_PassactionSkill>& kind) { kind.Extends<Mon_SkillObject>(); }
  void OnFrame() override;

  void MonOneAttack(float angle) override { skillAngle = angle; }

 private:
  float skillAngle = 0;
};

// A missile that is moved by its own animation. Events in the animation decide when it hits.
class Mon_Skill_Projectile : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_Skill_Projectile>& kind);

  void CheckHitTarget();
};

// The explosion of a monster that blows itself up. Events in its own animation decide when it hits.
class Mon_Skill_TimeAttack : public Mon_SkillObject {
 public:
  static void Describe(Kind<Mon_Skill_TimeAttack>& kind);

  void TimeAttack();
};
