#pragma once
#include <map>

#include "combat/gadgets/gadget_controller.h"

class GadgetState_Abstract;

enum class E_GadgetState : std::int32_t { NONE, IDLE, DIE, ON, OFF, HIT, MAX };

// Takes a gadget from standing through blows to broken. It adds its three states itself.
class GadgetStateManager : public Component {
 public:
  static void Describe(Kind<GadgetStateManager>&) {}
  void OnCreate() override;

  // Dropped for a state that it lacks or is in.
  void ChangeState(E_GadgetState changeState);

  Ref<GadgetController> unit;
  Ref<SceneObject> effectT;
  E_GadgetState curState = E_GadgetState::IDLE, preState = E_GadgetState::NONE;

 private:
  template <class State>
  void Install(E_GadgetState number);

  std::map<E_GadgetState, Ref<GadgetState_Abstract>> dic_State;
};
