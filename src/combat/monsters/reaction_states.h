#pragma once
#include "combat/monsters/monster_state_abstract.h"

// What blows do to a monster.

// Flinches.
class MonsterState_Hit : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Hit>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
};

// Takes blows while its animation goes on.
class MonsterState_Hit_Nomotion : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Hit_Nomotion>&) {}
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
  void ActivateState() override {}
};

// Falls, lies and gets up: knocked down, knocked out or thrown into the air.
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
    int toLoop; // the value of "KnockDownState"; one more leads to the end
  };
  Phases PhasesNow() const;

  bool issturnst = false; // whether it could be stunned before
};

// Also slides away from the attacker while it falls.
class MonsterState_KnockOut : public MonsterState_Knock {
 public:
  static void Describe(Kind<MonsterState_KnockOut>&) {}
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  Vec3 targetpos{0};
};

// Slides to just before the attacker.
class MonsterState_Pulled : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Pulled>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
  void Move() override;
  void OnContactEnter(Collider& other) override;

 private:
  void Method01(const Hit_Data& hitData);

  Vec3 destination{0};
  bool ExitState = false;
};

class MonsterState_Stun : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Stun>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;
};

// Stands stiff, and is hurt when it thaws.
class MonsterState_Freeze : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Freeze>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  float speed = 1; // of its animation before
};

// Is grabbed, stabbed and thrown.
class MonsterState_BackHold : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_BackHold>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  void SetTouchable(bool touchable) const;

  bool isStab = false; // has taken the first blow
};

// Falls and dissolves, until the controller hands it back to its pool.
class MonsterState_Die : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Die>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;

 private:
  float f_DieShaderTime = 0;
};
