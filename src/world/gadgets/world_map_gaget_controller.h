#pragma once
#include "world/gadgets/world_map_gadget.h"
#include "world/gadgets/world_map_gaget_state_manager.h"

class Animator;
struct TableDataWorld_Gimmick;

enum class e_StateWorldGadget_Object : std::int32_t { NONE = 0, ACTIVE = 2, INACTIVE, DISAPPEAR };
enum class e_GagetWorldType : std::int32_t { NONE, ONANDOFF };
enum class E_GimmickType : std::uint8_t {
  NONE,
  CATAPULT,
  SUPPORTARROW,
  SOULBOX,
  SEALSTONE,
  COLLECT_MINE,
  COLLECT_CORPSE,
  COLLECT_CAGE,
  COLLECT_MONSTER_EGG
};
enum class E_Gimmick_MapIcon : std::int32_t { NONE, MINE, GRASS, SKULL, TREASURE, QEUST, SEALSTONE = 10 };

// Returns null if the id is unknown.
const TableDataWorld_Gimmick* GimmickRow(std::uint32_t gimmickID);

// The state of a gadget, for its manager, the players and the action button.
class WorldMap_Gaget_Controller : public Component {
 public:
  static void Describe(Kind<WorldMap_Gaget_Controller>&) {}
  void OnCreate() override;

  void TakeRow(const TableDataWorld_Gimmick& row);
  void Release();

  Ref<WorldMap_Gaget_StateManager> stateMgr;
  Ref<Animator> animator;
  Ref<WorldMap_Gadget> gadgetWorldObject;
  e_GagetWorldType gadgetWorldType = e_GagetWorldType::NONE;
  e_StateWorldGadget_Object stateInfo = e_StateWorldGadget_Object::NONE; // as last received from the server
  float holdTime = 0; // seconds
  std::uint32_t objectID = 0;
  std::uint32_t gimmickID = 0;
  bool used = true; // a hero is working at it
  E_GimmickType gimmickType = E_GimmickType::NONE;
  E_Gimmick_MapIcon eMapIcon = E_Gimmick_MapIcon::NONE;
};
