#pragma once
#include <map>

#include "combat/gadgets/gadget_controller.h"

class GadgetState_Abstract;

enum class E_GadgetState : std::int32_t { NONE, IDLE, DIE, ON, OFF, HIT, MAX };

// The state machine of a gadget: idle, hit and broken. Adds these three states itself.
class GadgetStateManager : public Component {
 public:
  static void Describe(Kind<GadgetStateManager>&) {}
  void OnCreate() override;

  // Does nothing if the gadget lacks this state or is already in it.
  void ChangeState(E_GadgetState changeState);

  Ref<GadgetController> unit;
  Ref<SceneObject> effectT; // nothing reads this
  E_GadgetState curState = E_GadgetState::IDLE, preState = E_GadgetState::NONE; // nothing reads preState

 private:
  template <class State>
  void Install(E_GadgetState number);

  std::map<E_GadgetState, Ref<GadgetState_Abstract>> states;
};
