#pragma once
#include <string_view>
#include <vector>

#include "core/helpers/log_mgr.h"
#include "engine/base/format.h"
#include "engine/scene/object.h"

// Returns a widget that a template may leave out, or null. Logs nothing.
template <class T>
Ref<T> FindWidget(const SceneObject& top, std::string_view path) {
  const Ref<SceneObject> object = top.Find(path);
  return object ? object->Get<T>() : nullptr;
}

// Shows or hides an object that a template may leave out.
inline void SetShown(Ref<SceneObject> object, bool shown) {
  if (object) object->SetActive(shown);
}
inline void SetShown(Ref<Component> widget, bool shown) {
  if (widget) widget->Object().SetActive(shown);
}

// Returns how full a gauge is. A gauge without a maximum is empty.
template <class Number>
float Share(Number value, Number most) {
  return most > 0 ? static_cast<float>(value) / static_cast<float>(most) : 0;
}

// Finds components of children by path. Logs an error if a child is missing.
template <class T>
class UI_Utility {
 public:
  static Ref<T> GetUIComponent(const SceneObject& t, std::string_view path) { return At(t, path, path); }

  // "Character_0{0}" with 2 stands for Character_01 and Character_02.
  static std::vector<Ref<T>> GetUIComponents(const SceneObject& t, int max, std::string_view path) {
    std::vector<Ref<T>> found;
    for (int i = 1; i <= max; ++i) found.push_back(At(t, Format(path, i), path));
    return found;
  }

  static std::vector<Ref<T>> GetUIComponents(const SceneObject& t, std::string_view path) {
    const Ref<SceneObject> child = Child(t, path, path);
    return child ? child->GetAll<T>() : std::vector<Ref<T>>();
  }

 private:
  static Ref<SceneObject> Child(const SceneObject& t, std::string_view path, std::string_view loggedAs) {
    const Ref<SceneObject> child = t.Find(path);
    if (!child) LogMgr::LogError(LogEnum::Default, "{} Is NONE...CHECK PATH", loggedAs);
    return child;
  }
  static Ref<T> At(const SceneObject& t, std::string_view path, std::string_view loggedAs) {
    const Ref<SceneObject> child = Child(t, path, loggedAs);
    return child ? child->Get<T>() : nullptr;
  }
};
