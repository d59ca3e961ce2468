#pragma once
#include <map>
#include <memory>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/scene/object.h"

// Stores released objects for reuse, by class. A class has a list only after its first CreateObject; until
// then, ReleaseObject logs an error.
class MemoryPool {
 public:
  template <class T>
  static std::shared_ptr<T> CreateObject() {
    const auto released = Take<std::shared_ptr<void>>(typeid(T));
    return released ? std::static_pointer_cast<T>(released) : std::make_shared<T>();
  }
  // Returns an active scene object: a released one of that class, or a copy of the template.
  template <class T>
  static Ref<SceneObject> CreateObject(Ref<SceneObject> prefab) {
    if (!prefab) return {};
    Ref<SceneObject> object = Take<Ref<SceneObject>>(typeid(T));
    if (!object) object = prefab->Copy();
    object->SetActive(true);
    return object;
  }
  template <class T>
  static void ReleaseObject(std::shared_ptr<T> releaseObject) {
    Release(typeid(T), std::shared_ptr<void>(std::move(releaseObject)));
  }
  template <class T>
  static void ReleaseObject(Ref<SceneObject> releaseObject) {
    Release(typeid(T), releaseObject);
  }

 private:
  using Pooled = std::variant<std::shared_ptr<void>, Ref<SceneObject>>;

  // Returns the object that was released last and still exists, or null.
  template <class Held>
  static Held Take(std::type_index type) {
    std::vector<Pooled>& list = objects[type];
    for (auto last = list.end(); last != list.begin();) {
      if (!std::holds_alternative<Held>(*--last)) continue;
      const Held held = std::get<Held>(*last);
      last = list.erase(last);
      if (held) return held;
    }
    return {};
  }
  static void Release(std::type_index type, const Pooled& object);

  static inline std::map<std::type_index, std::vector<Pooled>> objects;
};
