#pragma once
#include <map>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>

#include "engine/base/missing.h"
#include "engine/scene/object.h"
#include "ui/popups/ui_common.h"

// Finds the widgets of a window by name or path, and remembers them.
class NGUIContainer {
 public:
  explicit NGUIContainer(Ref<SceneObject> root = {}) : transform(root) {}

  // Returns null if the object has no such component. If there is no such object, logs an error and returns a
  // stand-in of the common UI. For widgets that a template may leave out, use FindWidget.
  template <class T>
  Ref<T> GetNGUI(std::string_view name) {
    if (!transform) return {};
    const std::pair key(std::string(name), std::type_index(typeid(T)));
    if (const auto known = widgets.find(key); known != widgets.end()) return known->second.template As<T>();
    const Ref<SceneObject> found = transform->name == name ? transform : FindTransform(*transform, name);
    if (!found) {
      const bool hasLayout = transform->ChildCount() > 0;
      if (hasLayout) ReportMissing("widget", fmt::format("{}/{}", transform->name, name));
      return UI_Common::instance ? UI_Common::instance->GetExceptionNGUI<T>() : Ref<T>();
    }
    const Ref<T> widget = found->Get<T>();
    widgets[key] = widget;
    return widget;
  }

  // The path may start at any object below `top`.
  static Ref<SceneObject> FindTransform(const SceneObject& top, std::string_view path);

 private:
  Ref<SceneObject> transform;
  std::map<std::pair<std::string, std::type_index>, Ref<Component>> widgets;
};
