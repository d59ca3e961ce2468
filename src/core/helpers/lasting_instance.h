#pragma once
#include "engine/scene/object.h"

// Makes the first component of its class the instance, on an object that lives through all scenes. False for
// a later one, which the caller does away with.
template <class T>
[[nodiscard]] bool BecomeLastingInstance(T& component, Ref<T>& instance) {
  if (instance && instance.Get() != &component) return false;
  instance = component;
  component.Object().SurviveSceneChanges();
  return true;
}
