#pragma once
#include "engine/scene/object.h"

// Return the hero whom the player controls in a stage, or a component of his. Return null outside of stages.
Ref<SceneObject> StageHero();
template <class T>
Ref<T> OfStageHero() {
  const Ref<SceneObject> hero = StageHero();
  return hero ? hero->Get<T>() : nullptr;
}
