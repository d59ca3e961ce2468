#pragma once
#include <map>
#include <queue>
#include <vector>

#include "combat/gadgets/gadget_object.h"
#include "combat/heroes/pc_skill.h"
#include "combat/units/hit_data.h"
#include "tables/rows/kinds/hero_class.h"

class PC_AbstractState;
class PlayerUnitController2;

// Says which component plays a state. It stands once beside the state's class, for some classes or, without a
// list, for all that have none of their own:
//   const HeroState shield(E_PC_State::ROLL, KindOf<PC_State_Roll_Macho>, {E_CHARACTER::Macho});
struct HeroState {
  HeroState(E_PC_State state, const KindInfo& (*kind)(), std::initializer_list<E_CHARACTER> classes = {});
};

// The same for the skills that the states of the slots run: a whole family, or one skill, which goes first.
struct HeroSkill {
  HeroSkill(std::initializer_list<E_PC_State> families, const KindInfo& (*kind)());
  HeroSkill(std::initializer_list<E_PC_SKILL> skills, const KindInfo& (*kind)());
};

// The state machine of a hero in a stage. All that changes what he does asks here, and may be refused.
class PC_StateManager : public Component {
 public:
  static void Describe(Kind<PC_StateManager>& kind);
  void OnCreate() override;
  // Each time that he is shown, he enters by his swap.
  void OnEnable() override;
  void OnFrame() override;

  // True when the state has changed. Force lifts only what CanCancel forbids.
  bool SetState(E_PC_State nextState, bool force = false);
  // Without any rule; the current state begins anew.
  void SetStateForce(E_PC_State nextState);
  bool CanCancel(E_PC_State nextState) const;
  bool CanMove() const;
  bool IsRiding() const { return state == E_PC_State::VEHICLE_IDLE || state == E_PC_State::VEHICLE_MOVE; }
  bool CheckPossibleDemonform() const;

  // For the current state.
  void StateHit(const Hit_Data& hitData);
  void StateAddHP(int value, bool isskill);
  void ResetAniSpeed();

  // The end of the demon form waits here for the next change of state.
  void SetReserveState(E_PC_State reserveState) { queue_ReserveState.push(reserveState); }
  E_PC_State CheckReserveState() const;
  E_PC_State GetReserveState();

  // None for a state that he doesn't have.
  Ref<PC_AbstractState> GetState(E_PC_State wanted) const;
  // A new component, bound to this machine; the special skills of a family share one.
  Ref<PC_AbstractState> GetSkillComponent(E_PC_SKILL skill);
  Ref<PC_AbstractState> GetSkillComponent(int id) { return GetSkillComponent(E_PC_SKILL{id}); }

  E_PC_State state = E_PC_State::NONE, preState = E_PC_State::NONE;
  E_CHARACTER characterType{};
  std::vector<E_PC_State> lst_RegisterState;
  E_PC_SKILL tag_Attack = E_PC_SKILL::NONE;
  GadgetInfo gadgetObject; // at which he stands
  Ref<PlayerUnitController2> unit;

 private:
  void RegistryState();
  Ref<PC_AbstractState> AddState(const KindInfo& kind);
  void SwitchTo(E_PC_State nextState);

  std::map<E_PC_State, Ref<PC_AbstractState>> dic_state;
  std::map<E_PC_State, Ref<PC_AbstractState>> specialSkills; // by family
  std::queue<E_PC_State> queue_ReserveState;
};
