/*
 * Two states in which a hero uses something on the field: he opens a box, or works at a gadget.
 * The constants of type FieldHeroState register the classes. Opening a box ends with its clip, as
 * does a gadget of the type IMMEDIATELY. GadgetState sets the gadget's `used` and the machine's
 * interaction type in Begin and takes both back in End.
 */
#include "combat/heroes/enchant_glow.h"
#include "combat/units/unit_target.h"
#include "engine/animation/animator.h"
#include "tables/rows/field_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gadget.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/player_state.h"
#include "world/hero/world_map_pc_controller.h"

namespace {

using enum E_PC_State;

class BoxOpenState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(BOX_OPEN);
    animator.Play("BoxOpen");
    const auto field = WorldMap_FieldManager::instance;
    const auto box = field ? field->GetTriggerOnGagetController(hero.objectID) : nullptr;
    const auto gadget = box ? box->gadgetWorldObject : nullptr;
    // Without a gadget the clip still plays, and Frame leads back to IDLE.
    if (!gadget) return;
    gadget->GadgetRun(Body());
    field->GadgetTriggerOff(gadget->objectID, hero.objectID);
  }
  void End(Record) override { machine.ResetAttack(true); }
  void Frame() override { IdleAfter("Base Layer.BoxOpen"); }
};
const FieldHeroState boxOpen({BOX_OPEN}, MakeState<BoxOpenState>);

constexpr std::string_view miningAnimation = "Mining_Progress";

// The result goes into the animator's parameter "GadgetState", so the numbers must match the
// animator's. Any other name, even an empty one, gives 1.
int GetGadgetAnimation(std::string_view name) {
  return name == miningAnimation ? 3 : name == "Box_Open" ? 2 : 1;
}

// The hero works at a gadget. If this takes time, the gadget ends the state.
class GadgetState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    const auto gadget = hero.gadgetController;
    const auto* row = gadget ? TableManager::instance->tableDataWorldGimmick.GetData(
                                   static_cast<std::int32_t>(gadget->gimmickID))
                             : nullptr;
    // Leaves before the gadget is marked as used. The cast drops the result of ChangeState, since
    // Begin returns nothing.
    if (!row) return static_cast<void>(machine.ChangeState(IDLE));
    machine.gadgetInteractType = E_GADGET_INTERACT_TYPE{row->interactType};
    gadget->used = true;
    machine.ChangeAnimation(ACTIVATE_GADGET);
    animator.Set("GadgetState", GetGadgetAnimation(row->animationName));
    animator.Play("Gadget_Action");
    HoldPick(row->animationName == miningAnimation);
    FaceOnGround(Body(), gadget->Object().Position());
  }

  void End(Record) override {
    HoldPick(false);
    machine.gadgetInteractType = E_GADGET_INTERACT_TYPE::NONE;
    const auto gadget = hero.gadgetController;
    if (!gadget) return;
    // A gadget that has left IDLE isn't cancelled when the hero goes. `used` is cleared in both
    // cases.
    if (gadget->stateMgr->curState == e_StateWorldGadget::IDLE) gadget->gadgetWorldObject->GadgetCancel(hero);
    gadget->used = false;
  }

  void UpdateInfo(const WorldMap_PlayerState&) override {
    if (hero.gadgetController) hero.gadgetController->used = true;
  }

  void Frame() override {
    // For the other types this does nothing, so their work may outlast the clip.
    if (machine.gadgetInteractType == E_GADGET_INTERACT_TYPE::IMMEDIATELY) IdleAfter("Gadget_Action");
  }

 private:
  // Shows either the pick or the weapon with its glow.
  void HoldPick(bool holds) {
    // Pick and weapon are opposites, so HoldPick(false) in End brings the weapon back whether or
    // not the hero was mining.
    SetShown(machine.mining, holds);
    SetShown(Body().Find("ActorParts/Weapon"), !holds);
    SetShown(Body().Find(EnchantGlow::weaponBone), !holds);
  }
};
const FieldHeroState activateGadget({ACTIVATE_GADGET}, MakeState<GadgetState>);

} // namespace
