#pragma once
#include "engine/scene/scene.h"

// Components that survive all scene changes, and exist only once.

// Returns the component of that class on the object of that name. Creates both on first use.
template <class T>
T& LastingInstance(const char* name) {
  static Ref<T> instance;
  if (!instance) {
    Ref<SceneObject> object = FindObject(name);
    if (!object) object = NewObject(name);
    object->SurviveSceneChanges();
    instance = object->GetOrAdd<T>();
  }
  return *instance;
}

// For a component that a template contains. The first one of its class becomes the instance. Returns false
// for a later one, which the caller has to destroy.
template <class T>
[[nodiscard]] bool BecomeLastingInstance(T& component, Ref<T>& instance) {
  if (instance && instance.Get() != &component) return false;
  instance = component;
  component.Object().SurviveSceneChanges();
  return true;
}
