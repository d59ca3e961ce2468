#pragma once
#include "engine/scene/object.h"

// The hero that the player moves in a stage, and a component of his; none elsewhere.
Ref<SceneObject> StageHero();
template <class T>
Ref<T> OfStageHero() {
  const Ref<SceneObject> hero = StageHero();
  return hero ? hero->Get<T>() : nullptr;
}
