/*
 * Keeps track of the players within reach of a gadget and carries it through a use. Trigger events
 * are filtered down to players and handed to Enter and Exit, which note the player and then set or
 * clear his link to the gadget and, for the local hero, the action button. GadgetReady, followed
 * by GadgetComplete or GadgetCancel, keeps the controller's used flag in step with the work.
 * Activate has to come first on each reuse, as it sets the ids that the rest relies on.
 */
#include "world/gadgets/world_map_gadget.h"

#include "core/helpers/log_mgr.h"
#include "engine/physics/collider.h"
#include "tables/rows/field_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_gadget_action_button.h"

COMPONENT(WorldMap_Gadget);

void WorldMap_Gadget::Describe(Kind<WorldMap_Gadget>& kind) {
  kind.Member("TargetName", &WorldMap_Gadget::TargetName);
  kind.Operation("GadgetComplete", &WorldMap_Gadget::GadgetComplete);
}

void WorldMap_Gadget::Activate(std::uint32_t gimmickID_, std::uint32_t objectID_, int count) {
  gimmickID = gimmickID_;
  objectID = objectID_;
  userObjectID = 0;
  if (const auto* row = GimmickRow(gimmickID)) {
    // The table holds milliseconds: 1500 becomes 1.5 seconds.
    holdTime = static_cast<float>(row->holdtime) * 0.001f;
    ChangeState(e_StateWorldGadget::IDLE);
    isComplete = false;
    remainCount = count;
  } else {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_Gadget : Activate] Not Found Table Data. Gimmick ID = {0}", gimmickID);
  }
  Object().SetActive(true);
}

void WorldMap_Gadget::GadgetReady(Ref<SceneObject>, float, std::uint32_t userObjectID_) {
  userObjectID = userObjectID_;
  if (const auto controller = GetGadgetController()) controller->used = true;
}

void WorldMap_Gadget::GadgetComplete() {
  isComplete = true;
  if (const auto controller = GetGadgetController()) controller->used = false;
}

void WorldMap_Gadget::GadgetCancel(const WorldMap_PC_Controller& user) {
  // Check the id: this is also called when a hero has finished, and by then the button may show the next
  // gadget.
  const auto button = UI_Gadget_ActionButton::instance;
  if (button && button->gimmickObjectID == objectID && user.IsLocalPlayer()) button->GadgetInteractionStop();
  if (const auto controller = GetGadgetController()) controller->used = false;
}

Ref<WorldMap_PC_Controller> WorldMap_Gadget::PlayerOf(const Collider& other) const {
  // The result is also null if the tag fits but the object has no player controller.
  return other.Object().tag == TargetName ? other.Object().Get<WorldMap_PC_Controller>() : nullptr;
}

void WorldMap_Gadget::OnTriggerEnter(Collider& other) {
  if (const auto player = PlayerOf(other)) Enter(*player);
}

void WorldMap_Gadget::OnTriggerExit(Collider& other) {
  if (const auto player = PlayerOf(other)) Exit(*player);
}

void WorldMap_Gadget::Enter(WorldMap_PC_Controller& player) {
  if (NoteEntry(player)) Offer(player);
}

void WorldMap_Gadget::Exit(WorldMap_PC_Controller& player) {
  // The state is tested first, so a hero at work isn't struck off the list and keeps his link.
  if (player.GetState() != E_PC_State::ACTIVATE_GADGET && NoteExit(player)) Withdraw(player);
}

// If one player's events arrive as enter, enter, exit, exit, this and NoteExit return true, false,
// true, false. Callers that heed the result therefore link and unlink him once.
bool WorldMap_Gadget::NoteEntry(WorldMap_PC_Controller& player) {
  const Ref<WorldMap_PC_Controller> entering = player;
  // Any entry empties the whole exit list, not just this player's record.
  lsTriggerExit.clear();
  if (std::ranges::count(lsTriggerEnter, entering) > 0) return false;
  lsTriggerEnter.push_back(entering);
  return true;
}

bool WorldMap_Gadget::NoteExit(WorldMap_PC_Controller& player) {
  const Ref<WorldMap_PC_Controller> leaving = player;
  if (std::ranges::count(lsTriggerExit, leaving) == 0) lsTriggerExit.push_back(leaving);
  return std::erase(lsTriggerEnter, leaving) > 0;
}

void WorldMap_Gadget::Clear_TriggerObject() {
  lsTriggerEnter.clear();
  lsTriggerExit.clear();
}

void WorldMap_Gadget::Offer(WorldMap_PC_Controller& player) const {
  player.gadgetController = GetGadgetController();
  if (player.IsLocalPlayer()) CreateInteractionButton();
}

// Reaches can overlap, so a hero may enter gadget B before he leaves A. Leaving A must then not
// cut his link to B, hence the comparison. The button is given A's id for the same reason.
void WorldMap_Gadget::Withdraw(WorldMap_PC_Controller& player) const {
  if (player.gadgetController == GetGadgetController()) player.gadgetController = {};
  if (player.IsLocalPlayer()) RemoveInteractionButton();
}

void WorldMap_Gadget::CreateInteractionButton() const {
  const auto field = WorldMap_FieldManager::instance;
  const auto button = UI_Gadget_ActionButton::instance;
  // A completed gadget gets no button until isComplete is reset.
  if (field && button && !isComplete) button->AddGadgetController(field->GetActivateGadget(objectID));
}

void WorldMap_Gadget::RemoveInteractionButton() const {
  if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->ReleaseController(objectID);
}

bool WorldMap_Gadget::IsUserLocal() const {
  return WorldMap_FieldManager::instance && WorldMap_FieldManager::instance->CheckLocalPlayer(userObjectID);
}

void WorldMap_Gadget::StartGaugeForLocalUser(float seconds) const {
  if (UI_Gadget_ActionButton::instance && IsUserLocal())
    UI_Gadget_ActionButton::instance->GadgetInteractionStart(seconds);
}

void WorldMap_Gadget::ChangeState(e_StateWorldGadget state) const {
  // Without a state manager on the object, the change of state is simply skipped.
  if (const auto machine = Object().Get<WorldMap_Gaget_StateManager>()) machine->ChangeState(state);
}

Ref<WorldMap_Gaget_Controller> WorldMap_Gadget::GetGadgetController() const {
  const auto controller = Object().Get<WorldMap_Gaget_Controller>();
  if (!controller) {
    LogMgr::LogWarning(
        LogEnum::Default,
        "[WorldMap_Gaget : GetGadgetController] Not Found WorldMap_Gaget_Controller Component");
  }
  return controller;
}

// An unknown id gives an empty path, which CollectionSpot takes to mean that there is no effect.
std::string WorldMap_Gadget::GetEffectType(std::uint32_t id) {
  const auto* row = GimmickRow(id);
  return row ? row->effectPath : "";
}
