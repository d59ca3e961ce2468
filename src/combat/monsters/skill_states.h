#pragma once
#include "combat/monsters/monster_state_abstract.h"

// Both play the short skill or the long one, by the number under which they are installed.

class MonsterState_BossSkill : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_BossSkill>&) {}
  void StateUpdate() override;
};

// That of an ordinary monster, which may rush at its target or blow itself up.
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

  bool SkillToDie = false; // this one ends in death
  float ScaleFactor = 0, ColorFactor = 0;
  Vec3 size{1}; // before it swelled
  bool passes = false; // the rush ends the skill
  bool isMove = false, checktarget = false; // rushes, and has aimed
  Vec3 targetpos{0};
  float rushSpeed = 0;
};
