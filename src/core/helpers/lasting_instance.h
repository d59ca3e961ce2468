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

// Makes a template's component the instance of its class, unless there is one already. Returns false if there
// is another one; the caller then has to destroy the component.
template <class T>
[[nodiscard]] bool BecomeLastingInstance(T& component, Ref<T>& instance) {
  if (instance && instance.Get() != &component) return false;
  instance = component;
  component.Object().SurviveSceneChanges();
  return true;
}
