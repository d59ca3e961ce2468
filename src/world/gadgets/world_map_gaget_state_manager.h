#pragma once
#include <cstdint>
#include <map>

#include "engine/scene/component.h"

template <class T>
class Kind;
class WorldMap_Gaget_Controller;
class WorldMap_GagetState_Abstract;

// The numbers also choose the animation.
enum class e_StateWorldGadget : std::int32_t { NONE, IDLE, DIE, ON, OFF, HIT, ATTACK, MAX };

// Turns a gadget's state into animation. It has IDLE, ON, DIE and ATTACK, and only once it has started.
class WorldMap_Gaget_StateManager : public Component {
 public:
  static void Describe(Kind<WorldMap_Gaget_StateManager>&) {}
  void OnCreate() override;
  void OnStart() override;

  // The current state and one that it lacks are refused. An attack goes on to the next state.
  void ChangeState(e_StateWorldGadget changeState, e_StateWorldGadget _nextState = e_StateWorldGadget::IDLE);

  Ref<WorldMap_Gaget_Controller> unit;
  Ref<SceneObject> effectT;
  e_StateWorldGadget curState = e_StateWorldGadget::NONE, preState = e_StateWorldGadget::NONE;

 private:
  std::map<e_StateWorldGadget, Ref<WorldMap_GagetState_Abstract>> dic_State;
};
