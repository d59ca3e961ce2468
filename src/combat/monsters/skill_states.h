#pragma once
#include "combat/monsters/monster_state_abstract.h"

// A skill of a boss. This class and the next one run the short or the long skill, depending on the state for
// which they were added.

class MonsterState_BossSkill : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_BossSkill>&) {}
  void StateUpdate() override;
};

// A skill of an ordinary monster, which may rush at its target or blow itself up.
class MonsterState_GSkill : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_GSkill>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
  void ChangeIsMove(bool st) override;

 private:
  void Rush();

  bool diesAfterSkill = false; // the monster dies at the end of this skill
  float scaleFactor = 0, colorFactor = 0;
  Vec3 size{1}; // scale of the monster before it started to swell
  bool passes = false; // the skill ends as soon as the monster's rush ends
  bool isMove = false, hasChosenTarget = false; // the monster rushes; it has chosen the target of the rush
  Vec3 targetpos{0};
  float rushSpeed = 0;
};
