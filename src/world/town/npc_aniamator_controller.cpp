#include "world/town/npc_aniamator_controller.h"

#include "engine/animation/animator.h"
#include "engine/physics/collider.h"

COMPONENT(NpcAniamatorController);

void NpcAniamatorController::Describe(Kind<NpcAniamatorController>& kind) {
  kind.Member("animator", &NpcAniamatorController::animator);
  kind.Member("paramName", &NpcAniamatorController::paramName);
}

void NpcAniamatorController::Notice(const Collider& other, bool isNear) {
  if (animator && other.Object().tag == "Player") animator->Set(paramName, isNear);
}
