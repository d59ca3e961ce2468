#pragma once
#include "combat/monsters/monster_state_abstract.h"

// States in which a monster acts on its own.

// Decisions that the states for waiting and chasing share.
class MonsterState_Hunting : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Hunting>&) {}

 protected:
  // TryAttack and TrySkill start their action if it is ready. They return true if the monster has nothing
  // else to decide in this frame.
  bool TryAttack() const;
  bool TrySkill(std::size_t slot, std::string_view caller) const;
};

// Waits, and chooses between an attack, the short skill and pursuit.
class MonsterState_BattleIdle : public MonsterState_Hunting {
 public:
  static void Describe(Kind<MonsterState_BattleIdle>&) {}
  void ActivateState() override;
  void StateUpdate() override;
};

// Steps back between two attacks. No monster uses this.
class MonsterState_Back : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Back>&) {}
  void DeactivateState() override;
  void StateUpdate() override;
  void Move() override;
};

// Steps around the target between two attacks. No monster uses this.
class MonsterState_BattleMove : public MonsterState_Back {
 public:
  static void Describe(Kind<MonsterState_BattleMove>&) {}
  void ActivateState() override;
  void StateUpdate() override;
  void Move() override;

 private:
  float stepDirection = 0; // direction of the step: 1 or -1
};

class MonsterState_Chase : public MonsterState_Hunting {
 public:
  static void Describe(Kind<MonsterState_Chase>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;
  void StateHit(const Hit_Data& hitData) override;

 private:
  void ApplySlow() const;

  float speed = 1.5f, animSpeed = 1; // speeds before this state changed them
};

class MonsterState_Attack : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Attack>& kind);
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;

 private:
  void AttackEffect(EffectType type) { ShowEffect(type, stateMgr->effectT); }
  void PreEffect(EffectType type) { ShowEffect(type, stateMgr->preEffectT); }
  void AfterEffect(EffectType type) { ShowEffect(type, stateMgr->afterEffectT); }
  void ShowEffect(EffectType type, Ref<SceneObject> place) const;
};

class MonsterState_Appear : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Appear>&) {}
  void StateUpdate() override;
};

// Waits until the target comes near.
class MonsterState_Idle : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_Idle>&) {}
  void StateUpdate() override;
};

// Runs away from the target.
class MonsterState_EscapeChase : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_EscapeChase>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;

 private:
  Vec3 FindFleePoint() const;
  bool TargetBlocks(const NavigationPath& path) const;
};

class MonsterState_TowerAbstract : public MonsterState_Abstract {
 public:
  static void Describe(Kind<MonsterState_TowerAbstract>&) {}
  void StateHit(const Hit_Data& hitData) override;
};

class MonsterState_TowerIdle : public MonsterState_TowerAbstract {
 public:
  static void Describe(Kind<MonsterState_TowerIdle>&) {}
  void ActivateState() override;
  void DeactivateState() override;
  void StateUpdate() override;

 private:
  Ref<SceneObject> effect;
  float time = 0;
};

class MonsterState_TowerAttack : public MonsterState_TowerAbstract {
 public:
  static void Describe(Kind<MonsterState_TowerAttack>&) {}
  void ActivateState() override;
  void StateUpdate() override;
};

using MonsterState_EscapeIdle = MonsterState_Idle;
