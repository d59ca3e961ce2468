#pragma once
#include <cstdint>
#include <map>

#include "engine/scene/component.h"

template <class T>
class Kind;
class WorldMap_Gaget_Controller;
class WorldMap_GagetState_Abstract;

// The values are also parameters of the animation.
enum class e_StateWorldGadget : std::int32_t { NONE, IDLE, DIE, ON, OFF, HIT, ATTACK, MAX };

// Plays the animation of a gadget's state. Supports IDLE, ON, DIE and ATTACK, and only after OnStart.
class WorldMap_Gaget_StateManager : public Component {
 public:
  static void Describe(Kind<WorldMap_Gaget_StateManager>&) {}
  void OnCreate() override;
  void OnStart() override;

  // Does nothing if the gadget is in that state already or doesn't support it. After ATTACK, `nextState`
  // follows.
  void ChangeState(e_StateWorldGadget changeState, e_StateWorldGadget nextState = e_StateWorldGadget::IDLE);

  Ref<WorldMap_Gaget_Controller> unit;
  Ref<SceneObject> effectT; // nothing reads this
  // Nothing reads preState.
  e_StateWorldGadget curState = e_StateWorldGadget::NONE, preState = e_StateWorldGadget::NONE;

 private:
  std::map<e_StateWorldGadget, Ref<WorldMap_GagetState_Abstract>> states;
};
