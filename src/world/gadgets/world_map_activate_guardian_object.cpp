/*
 * Takes a stone through a hero's work: GadgetReady shows one effect and starts the gauge, then
 * GadgetComplete swaps it for the other or GadgetCancel hides both. The collider is part of the
 * state: completion turns it off, so that no further entry is reported, and Deactivate turns it on
 * again. Deactivate runs on reuse and, through the gadget manager, some seconds after the server
 * has switched the stone off.
 */
#include "world/gadgets/world_map_activate_guardian_object.h"

#include "engine/physics/collider.h"
#include "engine/widgets/progress_bar.h"
#include "ui/widgets/ui_utility.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/world_map_pc_controller.h"

using Guardian = WorldMap_ActivateGuardianObject;

COMPONENT(WorldMap_ActivateGuardianObject);

void Guardian::Describe(Kind<Guardian>& kind) {
  kind.Extends<WorldMap_Gadget>();
  kind.Member("slider", &Guardian::slider);
  kind.Member("activateEffect", &Guardian::activateEffect);
  kind.Member("completeEffect", &Guardian::completeEffect);
}

void Guardian::OnCreate() {
  col = Object().Get<CapsuleCollider>();
}

void Guardian::Activate(std::uint32_t gimmickID, std::uint32_t objectID, int count) {
  Deactivate(); // a reused object may still be switched on
  WorldMap_Gadget::Activate(gimmickID, objectID, count);
}

// Players in reach are all noted, but only the local hero is linked, and that again on each entry,
// whatever NoteEntry returns.
void Guardian::Enter(WorldMap_PC_Controller& player) {
  NoteEntry(player);
  if (player.IsLocalPlayer()) Offer(player);
}

void Guardian::Exit(WorldMap_PC_Controller& player) {
  NoteExit(player);
  if (player.IsLocalPlayer()) Withdraw(player);
}

void Guardian::GadgetReady(Ref<SceneObject>, float holdTime, std::uint32_t userObjectID_) {
  // Must be set before the gauge starts, since StartGaugeForLocalUser checks it against the local
  // player.
  userObjectID = userObjectID_;
  SetShown(activateEffect, true);
  IsActive = true;
  StartGaugeForLocalUser(holdTime);
}

void Guardian::GadgetComplete() {
  WorldMap_Gadget::GadgetComplete();
  ChangeState(e_StateWorldGadget::ON);
  SetShown(activateEffect, false);
  SetShown(completeEffect, true);
  IsActive = false;
  // Clear the list here, because a disabled collider doesn't report exits.
  if (col) col->SetEnabled(false);
  lsTriggerEnter.clear();
  RemoveInteractionButton();
}

void Guardian::GadgetCancel(const WorldMap_PC_Controller& user) {
  WorldMap_Gadget::GadgetCancel(user);
  SetShown(slider, false);
  HideEffects();
}

void Guardian::Deactivate() {
  HideEffects();
  if (col) col->SetEnabled(true);
}

void Guardian::HideEffects() {
  SetShown(activateEffect, false);
  SetShown(completeEffect, false);
  IsActive = false;
}
