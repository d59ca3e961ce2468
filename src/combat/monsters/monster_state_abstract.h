#pragma once
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/hash_data.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"

// One state of a stage's monster.
class MonsterState_Abstract : public Component {
 public:
  static void Describe(Kind<MonsterState_Abstract>&) {}

  // Tells the animator the state's number.
  virtual void ActivateState();
  virtual void DeactivateState() {}
  virtual void StateUpdate();
  // A state that doesn't override it takes no damage.
  virtual void StateHit(const Hit_Data& /*hitData*/) {}
  virtual void ChangeIsMove(bool /*st*/) {}
  virtual void Move() {}

  int GetAttackTypeHash(E_Monster_Attack_Type type) const;

  Ref<MonsterStateManager> stateMgr;

 protected:
  MonsterController& controller() const { return *stateMgr->unit; }
  UnitData& unitData() const { return *controller().unitData; }
  const BattleAttribute& battleAttribute() const { return *stateMgr->battleAttribute; }
  const MonsterHashData& hashData() const { return *controller().hashData; }
  Animator& animator() const { return *controller().animator; }
  Agent& navMeshAgent() const { return *controller().navMeshAgent; }
  Ref<SceneObject> target() const { return controller().target(); }

  void ChangeState(E_MonsterState state) const { stateMgr->ChangeState(state); }
  void TakeHit(const Hit_Data& hit, const HitRules& rules) const {
    controller().ShowHit(controller().TakeHit(hit, rules));
  }
  bool PlayedThrough(int animation) const { return animator().HasPlayed(animation); }
  // The animation of the skill state that it is in.
  int SkillAnimation() const;
  // Turns to the target: at once, or a little.
  void UpdateDirection() const;
  void Rotate() const;
  // Where the target stands, on the ground below his mount; only with a target.
  Vec3 TargetPoint() const;
  float TargetDistance() const; // infinite without one
  float SpeedFactor() const; // below 1 while it is slowed
};

bool IsSummonSkill(std::int32_t skillId);
