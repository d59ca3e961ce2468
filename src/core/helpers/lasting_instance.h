#pragma once
#include "engine/scene/scene.h"

// What lives through all scenes, and is there once.

// The component of that class on the object of that name; made on first use.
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

// For a component that a template brings: the first of its class becomes the instance. False for a later one,
// which the caller does away with.
template <class T>
[[nodiscard]] bool BecomeLastingInstance(T& component, Ref<T>& instance) {
  if (instance && instance.Get() != &component) return false;
  instance = component;
  component.Object().SurviveSceneChanges();
  return true;
}
