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

// Registers the component that runs a state. Define one below the component's class. The list contains the
// hero classes that use this component; without a list, all classes without a component of their own use it:
//   const HeroState shield(E_PC_State::ROLL, KindOf<PC_State_Roll_Macho>, {E_CHARACTER::Macho});
struct HeroState {
  HeroState(E_PC_State state, const KindInfo& (*kind)(), std::initializer_list<E_CHARACTER> classes = {});
};

// Registers the component that runs skills: a whole family, or single skills, which take precedence.
struct HeroSkill {
  HeroSkill(std::initializer_list<E_PC_State> families, const KindInfo& (*kind)());
  HeroSkill(std::initializer_list<E_PC_SKILL> skills, const KindInfo& (*kind)());
};

// The state machine of a hero in a stage. Everything that wants to change the hero's state has to ask here,
// and may be refused.
class PC_StateManager : public Component {
 public:
  static void Describe(Kind<PC_StateManager>& kind);
  void OnCreate() override;
  // When the hero is shown, he enters with the animation of a swap.
  void OnEnable() override;
  void OnFrame() override;

  // Returns true if the state has changed. `force` only skips the check of CanCancel.
  bool SetState(E_PC_State nextState, bool force = false);
  // Changes the state without any check. If the hero is in this state already, it restarts.
  void SetStateForce(E_PC_State nextState);
  bool CanCancel(E_PC_State nextState) const;
  bool CanMove() const;
  bool IsRiding() const { return state == E_PC_State::VEHICLE_IDLE || state == E_PC_State::VEHICLE_MOVE; }
  bool CheckPossibleDemonform() const;

  // StateHit and StateAddHP pass the event to the current state.
  void StateHit(const Hit_Data& hitData);
  void StateAddHP(int value, bool isskill);
  void ResetAniSpeed();

  // Stores a state for the hero's next change of state. Used if the demon form ends in the middle of an
  // action.
  void SetReserveState(E_PC_State reserveState) { reservedStates.push(reserveState); }
  E_PC_State CheckReserveState() const;
  E_PC_State GetReserveState();

  // Returns null if the hero doesn't have this state.
  Ref<PC_AbstractState> GetState(E_PC_State wanted) const;
  // Returns the component that runs the skill, created for this state machine. All special skills of a family
  // share one component.
  Ref<PC_AbstractState> GetSkillComponent(E_PC_SKILL skill);
  Ref<PC_AbstractState> GetSkillComponent(int id) { return GetSkillComponent(E_PC_SKILL{id}); }

  E_PC_State state = E_PC_State::NONE, preState = E_PC_State::NONE;
  E_CHARACTER characterType{};
  std::vector<E_PC_State> lst_RegisterState;
  E_PC_SKILL tag_Attack = E_PC_SKILL::NONE;
  GadgetInfo gadgetObject; // gadget at which the hero stands
  Ref<PlayerUnitController2> unit;

 private:
  void RegistryState();
  Ref<PC_AbstractState> AddState(const KindInfo& kind);
  void SwitchTo(E_PC_State nextState);

  std::map<E_PC_State, Ref<PC_AbstractState>> states;
  std::map<E_PC_State, Ref<PC_AbstractState>> specialSkills; // by family
  std::queue<E_PC_State> reservedStates;
};
