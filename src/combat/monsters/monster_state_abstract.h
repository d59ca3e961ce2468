#pragma once
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/hash_data.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"

// One state of a monster in a stage.
class MonsterState_Abstract : public Component {
 public:
  static void Describe(Kind<MonsterState_Abstract>&) {}

  // Starts the animation of the state.
  virtual void ActivateState();
  virtual void DeactivateState() {}
  virtual void StateUpdate();
  // Called when the monster is hit. This default takes no damage.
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
  // Returns the animation of the skill that the monster uses.
  int SkillAnimation() const;
  // Turn to the target: at once, or by a small step.
  void UpdateDirection() const;
  void Rotate() const;
  // Returns the target's position on the ground, below his mount. There must be a target.
  Vec3 TargetPoint() const;
  float TargetDistance() const; // infinite if there is no target
  float SpeedFactor() const; // below 1 while the monster is slowed
};

bool IsSummonSkill(std::int32_t skillId);
