#pragma once
#include "combat/skills/skill_object.h"

// The area in which a hero's skill hits. Its children are the skill's effects. Events in the hero's
// animation trigger the hits.
class CommonSkill : public SkillObject {
 public:
  static void Describe(Kind<CommonSkill>& kind) { kind.Extends<SkillObject>(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  void Activate(UnitData& data) override;
  // Hits once. `angle` is in degrees, half to each side of where the owner looks.
  virtual void OneAttack(float angle);
  // Starts a series of hits, spread over the duration of the effects. It may have one hit more than `hitCnt`.
  using SkillObject::PlayContinuousAttack;
  void PlayContinuousAttack(int hitCnt);
  void StopContinuousAttack() { isContinuous = false; } // nothing calls this

 protected:
  virtual void UpdateContinuousHit();
  // Counts the time of the series. Returns true if the next hit is due.
  bool AdvanceSeries();

  bool isContinuous = false;

 private:
  void StrikeLiving(std::vector<Ref<SceneObject>> targets);

  std::int32_t skillId = 0;
  int hitCount = 0, curAttackCount = 0;
  float hitInterval = 0, hitTime = 0;
};

// The hit area of a skill in a field. Only tells the owner's skill runner when to show the hits that
// the server has sent.
class CommonSkill_World : public CommonSkill {
 public:
  static void Describe(Kind<CommonSkill_World>& kind) { kind.Extends<CommonSkill>(); }

  void Activate(UnitData& data) override;
  void OneAttack(float angle) override;

 private:
  void UpdateContinuousHit() override;
};
