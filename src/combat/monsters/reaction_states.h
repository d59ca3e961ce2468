#pragma once
#include "combat/monsters/monster_state_abstract.h"

// Reactions of a monster to hits.

// The monster flinches.
class MonsterState_Hit : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Hit>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
};

// The monster takes damage, but its present animation continues.
class MonsterState_Hit_Nomotion : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Hit_Nomotion>&) {}
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
  void ActivateState() override {}
};

// The monster falls, lies and gets up, because it was knocked down, knocked out or thrown into the air.
class MonsterState_Knock : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Knock>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 protected:
  bool IsFalling() const;

 private:
  struct Phases {
    int start, loop, end;
    // Value of the animation parameter "KnockDownState" that starts the loop; the next value starts the end.
    int toLoop;
  };
  Phases PhasesNow() const;

  bool couldBeStunned = false; // whether the monster could be stunned before it fell
};

// The monster was knocked out. It slides away from the attacker while it falls.
class MonsterState_KnockOut : public MonsterState_Knock {
 public:
  static void Describe(Kind<MonsterState_KnockOut>&) {}
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  Vec3 targetpos{0};
};

// The monster is pulled to a place in front of the attacker.
class MonsterState_Pulled : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Pulled>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
  void Move() override;
  void OnContactEnter(Collider& other) override;

 private:
  void ChooseDestination(const Hit_Data& hitData);

  Vec3 destination{0};
  bool exitState = false;
};

class MonsterState_Stun : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Stun>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
};

// The monster can't move, and takes damage when it thaws.
class MonsterState_Freeze : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Freeze>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  float speed = 1; // speed of the animation before the freeze
};

// A hero grabs, stabs and throws the monster.
class MonsterState_BackHold : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_BackHold>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  void SetTouchable(bool touchable) const;

  bool isStab = false; // the monster has taken the stab; the next hit is the throw
};

// The monster falls and dissolves, until the controller returns it to its pool.
class MonsterState_Die : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Die>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;

 private:
  float dieShaderTime = 0;
};
