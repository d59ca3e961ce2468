#pragma once
#include "combat/skills/skill_object.h"

// The hit area of a hero's skill that is made of effects. The events of his clip make it strike.
class CommonSkill : public SkillObject {
 public:
  static void Describe(Kind<CommonSkill>& kind) { kind.Extends<SkillObject>(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  void Activate(UnitData& data) override;
  // Once, within half the angle of where the owner looks.
  virtual void OneAttack(float angle);
  // A series over the time of its effects, of one strike more at most.
  using SkillObject::PlayContinuousAttack;
  void PlayContinuousAttack(int hitCnt);
  void StopContinuousAttack() { isContinuous = false; }

 protected:
  virtual void UpdateContinuousHit();
  // Counts the series on; true when a strike is due.
  bool AdvanceSeries();

  bool isContinuous = false;

 private:
  void StrikeLiving(std::vector<Ref<SceneObject>> targets);

  std::int32_t skillId = 0;
  int hitCount = 0, curAttackCount = 0;
  float hitInterval = 0, hitTime = 0;
};

// The same in a field, where it only tells the owner's skill runner when to show the server's blows.
class CommonSkill_World : public CommonSkill {
 public:
  static void Describe(Kind<CommonSkill_World>& kind) { kind.Extends<CommonSkill>(); }

  void Activate(UnitData& data) override;
  void OneAttack(float angle) override;

 private:
  void UpdateContinuousHit() override;
};
