/*
 * Passes `isNear` on to the object's animator, as the parameter named by `paramName`. Without an
 * animator, SetNear does nothing.
 */
#include "world/town/npc_aniamator_controller.h"

#include "engine/animation/animator.h"

COMPONENT(NpcAniamatorController);

void NpcAniamatorController::Describe(Kind<NpcAniamatorController>& kind) {
  kind.Member("paramName", &NpcAniamatorController::paramName);
}

void NpcAniamatorController::OnCreate() {
  animator = Object().Get<Animator>();
}

void NpcAniamatorController::SetNear(bool isNear) const {
  if (animator) animator->Set(paramName, isNear);
}
