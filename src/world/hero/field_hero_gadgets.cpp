/*
 * Carries out a field hero's use of gadgets and boxes and the beads he wins from monsters. Gadget
 * changes go through pcState, and GadgetComplete reads the interact type kept there to decide
 * whether the hero must go back to idle. A box message becomes a record that the caller acts on.
 * beadInfo holds the slots as last received, so a new message is compared with it before it
 * replaces it.
 */
#include "core/helpers/log_mgr.h"
#include "protocol/field/field_objects.h"
#include "protocol/items/inventory.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/any_field_hero.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/windows/ui_gadget_action_button.h"

void AnyFieldHero::StateChange_Gadget(WorldMap_Gaget_Controller& gadget, E_PC_State state) {
  const auto button = UI_Gadget_ActionButton::instance;
  // Only the local player has a button to ask. If it is gone or its gimmickID is 0, the state
  // change is dropped.
  const bool stillWantsIt = !isLocalPlayer || (button && button->gimmickID != 0);
  if (gadget.gadgetWorldType == e_GagetWorldType::ONANDOFF && stillWantsIt) pcState->ChangeState(state);
}

void AnyFieldHero::GadgetComplete() {
  const E_GADGET_INTERACT_TYPE use = pcState->gadgetInteractType;
  // Other interact types keep their state; only the gadget is let go.
  if (use == E_GADGET_INTERACT_TYPE::WAIT || use == E_GADGET_INTERACT_TYPE::LOOP)
    pcState->ChangeState(E_PC_State::IDLE);
  gadgetController = {};
}

// Returns the hero's next action at a box. If it isn't a soul box, the record has no state.
WorldMap_PlayerState AnyFieldHero::BoxRecord(const Receive_Use_Object& use) const {
  WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  // The second lookup relies on this: it registers the box for this hero when the user has no
  // gadget yet. The result can still be null.
  if (!field.GetTriggerOnGagetController(use.userObjectID)) field.GadgetTriggerOn(use.useObjectID, objectID);
  const auto gadget = field.GetTriggerOnGagetController(use.userObjectID);
  WorldMap_PlayerState record;
  if (!gadget || gadget->gimmickType != E_GimmickType::SOULBOX) return record;
  LogMgr::Log(LogEnum::Default, "Network Character Box Open");
  record.nextState = E_PC_State::BOX_OPEN;
  record.objectID = use.useObjectID;
  return record;
}

int AnyFieldHero::GetNewBeadType(const Receive_BeadInfo& beads) const {
  for (std::size_t slot = 0; slot < beadInfo.size(); ++slot) {
    // With 3, 0 held and 3, 5 received, this returns 5. Emptied slots are skipped, and if several
    // slots changed, only the first counts.
    if (beads.Bead[slot] != 0 && beads.Bead[slot] != beadInfo[slot]) return beads.Bead[slot];
  }
  return 0;
}

void AnyFieldHero::UpdateBeadInfo(const Receive_BeadInfo& beads) {
  ShowBead(GetNewBeadType(beads), beads.pos, beads.objectID);
  beadInfo = beads.Bead;
}

void AnyFieldHero::LastGetBead(int grade, const vector2& pos, std::uint32_t targetObjectID) {
  ShowBead(grade, pos, targetObjectID);
  beadInfo = {};
}

// Shows the bead now, or when the monster falls if it is still alive.
void AnyFieldHero::ShowBead(int grade, const vector2& pos, std::uint32_t monsterID) {
  const auto monster = WorldMap_FieldManager::instance->GetMonsterController(monsterID);
  const bool stands = monster && monster->unitData->hp != 0 &&
                      monster->state->curState != E_MonsterState::DIE &&
                      monster->state->curState != E_MonsterState::DIE2;
  // Only the grade is queued; the position from the message is not kept.
  if (stands) return monster->que_newBead.push_back(grade);
  DropBead(*this, grade, AtOwnHeight(pos));
}
