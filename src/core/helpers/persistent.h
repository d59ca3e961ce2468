#pragma once
#include <string>

#include "engine/scene/scene.h"

// The one component of its class, on an object of that name that lives through all scenes; made on first use.
template <class T>
T& Persistent(const char* name) {
  static Ref<T> instance;
  if (!instance) {
    Ref<SceneObject> object = FindObject(name);
    if (!object) object = NewObject(name);
    object->SurviveSceneChanges();
    instance = object->GetOrAdd<T>();
  }
  return *instance;
}
