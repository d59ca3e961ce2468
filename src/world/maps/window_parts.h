#pragma once
#include "engine/widgets/button.h"
#include "ui/hub/support_manager.h"
#include "ui/widgets/ui_utility.h"

// Looks up the widgets of a window that the hub runs itself. The first one that is missing is logged.
class WindowParts {
 public:
  WindowParts(SupportManager& hub, SceneObject& window, std::string_view maker)
      : hub(hub), window(window), maker(maker) {}

  bool IsWhole() const { return isWhole; }

  Ref<SceneObject> Find(std::string_view path) { return Checked(window.Find(path), path); }
  template <class T>
  Ref<T> Get(std::string_view path) {
    return Checked(FindWidget<T>(window, path), path);
  }
  Ref<Button> Bind(std::string_view path, void (SupportManager::*handler)()) {
    const Ref<Button> button = Get<Button>(path);
    if (button) button->click.Add(hub, std::bind(handler, &hub));
    return button;
  }

 private:
  template <class T>
  Ref<T> Checked(Ref<T> found, std::string_view path) {
    if (!found && std::exchange(isWhole, false))
      LogMgr::LogError(LogEnum::Default, "{} - {} is null", maker, path);
    return found;
  }

  SupportManager& hub;
  SceneObject& window;
  std::string_view maker;
  bool isWhole = true;
};
