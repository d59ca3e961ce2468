#pragma once
#include <map>

#include "combat/monsters/monster_controller.h"
#include "combat/monsters/monster_state.h"

class MonsterState_Abstract;
class Projectile;

// The state machine of a monster in a stage. Adds the states for the monster's type, and handles the events
// of its animations.
class MonsterStateManager : public Component {
 public:
  static void Describe(Kind<MonsterStateManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // Does nothing if the monster lacks this state or is already in it.
  void ChangeState(E_MonsterState nextState);
  bool HasState(E_MonsterState state) const { return states.contains(state); }
  void StateHit(const Hit_Data& hitData);
  void ActiveBossState();

  // Defined in monster_attacks.cpp.
  void NormalAttack(float angle);
  void ShortAttack(float angle);
  void LongAttack(float /*angle*/);
  void StartSkill();
  void AniMonsetSkill_ShortAttack(float angle) { StrikeWithSkill(MonsterController::shortSkill, angle); }
  void AniMonsetSkill_LongAttack(float angle) { StrikeWithSkill(MonsterController::longSkill, angle); }
  void SummonMonsterSpawn(int index, int count);
  // Returns the skill slot that the current state uses.
  std::size_t SkillSlot() const {
    return curState == E_MonsterState::BATTLE_LONG_SKILL ? MonsterController::longSkill
                                                         : MonsterController::shortSkill;
  }

  Ref<MonsterController> unit;
  Ref<BattleAttribute> battleAttribute;
  Ref<SceneObject> effectT, preEffectT, afterEffectT, SkillEffectT;
  E_MonsterState curState = E_MonsterState::NONE, preState = E_MonsterState::NONE;
  bool IsActivate = false; // while false, the monster stands still and can't be hit

 private:
  template <class State>
  void Install(std::initializer_list<E_MonsterState> numbers);
  void InstallStates();
  Ref<MonsterState_Abstract> Current() const;
  void EnterFirst(E_MonsterState state);
  E_MonsterState FilterForTutorial(E_MonsterState request);

  Vec3 Aim(const SceneObject& target, float targetAngle);
  Ref<Projectile> FetchMissile();
  void BeginSkillKind(std::int32_t id, SceneObject& object);
  void StrikeWithSkill(std::size_t slot, float angle);
  void Summon(std::size_t slot);
  void SetRush(bool on);

  void AniEventAttack() {}
  void AniEventAttackEffect();
  void AniEventTowerShortAttackEffect();
  void AniEventMon_ShortSkillEffect();
  void AniEventLongSkillEffect();
  void AniEventSound(EffectType type);
  void AniEventMonSoundGroup(const std::string& groupName);
  void AniEventMonSound(const std::string& name);
  void ShakeCamera(float power) { ShakeStageCamera(power == 0 ? 0.25f : power); }

  std::map<E_MonsterState, Ref<MonsterState_Abstract>> states;
  std::vector<Ref<Projectile>> missiles; // hidden missiles are used again
};
