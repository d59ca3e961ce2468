#pragma once
#include "engine/scene/component.h"

class WorldMap_Gadget;

enum class e_StateWorldGadget : std::int32_t { NONE, IDLE, DIE, ON, OFF, HIT, ATTACK };
enum class e_GagetWorldType : std::int32_t { NONE, ONANDOFF };
enum class E_GimmickType : std::int32_t { NONE, SOULBOX = 3 };

// Not built yet.
class WorldMap_Gaget_StateManager : public Component {
 public:
  e_StateWorldGadget curState = e_StateWorldGadget::NONE;
};

// A gadget of a field.
// Not built yet.
class WorldMap_Gaget_Controller : public Component {
 public:
  std::uint32_t gimmickID = 0;
  E_GimmickType gimmickType{};
  e_GagetWorldType gagetWorldType{};
  bool used = false;
  Ref<WorldMap_Gaget_StateManager> stateMgr;
  Ref<WorldMap_Gadget> gadgetWorldObject;
  std::uint32_t objectID = 0;
};
