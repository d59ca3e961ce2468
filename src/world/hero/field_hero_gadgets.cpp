#include "core/helpers/log_mgr.h"
#include "protocol/field/field_objects.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_gadget_action_button.h"

void WorldMap_PC_Controller::StateChange_Gadget(WorldMap_Gaget_Controller& gadget, E_PC_State state) {
  const auto button = UI_Gadget_ActionButton::instance;
  const bool stillWantsIt = !isLocalPlayer || (button && button->gimmickID != 0);
  if (gadget.gadgetWorldType == e_GagetWorldType::ONANDOFF && stillWantsIt) pcState->ChangeState(state);
}

void WorldMap_PC_Controller::GadgetComplete() {
  const E_GADGET_INTERACT_TYPE use = pcState->gadgetInteractType;
  if (use == E_GADGET_INTERACT_TYPE::WAIT || use == E_GADGET_INTERACT_TYPE::LOOP)
    pcState->ChangeState(E_PC_State::IDLE);
  gadgetController = {};
}

// Returns the hero's next action at a box. If it isn't a soul box, the record has no state.
WorldMap_PlayerState WorldMap_PC_Controller::BoxRecord(const Receive_Use_Object& use) const {
  WorldMap_FieldManager& field = *WorldMap_FieldManager::instance;
  if (!field.GetTriggerOnGagetController(use.userObjectID)) field.GadgetTriggerOn(use.useObjectID, objectID);
  const auto gadget = field.GetTriggerOnGagetController(use.userObjectID);
  WorldMap_PlayerState record;
  if (!gadget || gadget->gimmickType != E_GimmickType::SOULBOX) return record;
  LogMgr::Log(LogEnum::Default, "Network Character Box Open");
  record.nextState = E_PC_State::BOX_OPEN;
  record.objectID = use.useObjectID;
  return record;
}
