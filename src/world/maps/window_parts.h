/*
 * Looks up widgets by their paths in one window and remembers whether a lookup has failed, so that
 * a caller can fetch and bind everything first and test `IsWhole` once at the end.
 */
#pragma once
#include "core/helpers/log_mgr.h"
#include "engine/widgets/button.h"
#include "ui/widgets/ui_utility.h"

// Finds the widgets of a window for the component that controls it. Logs the first one that is missing.
template <class Owner>
class WindowParts {
 public:
  WindowParts(Owner& owner, SceneObject& window, std::string_view maker)
      : owner(owner), window(window), maker(maker) {}

  bool IsWhole() const { return isWhole; }

  Ref<SceneObject> Find(std::string_view path) { return Checked(window.Find(path), path); }
  template <class T>
  Ref<T> Get(std::string_view path) {
    return Checked(FindWidget<T>(window, path), path);
  }
  Ref<Button> Bind(std::string_view path, void (Owner::*handler)()) {
    const Ref<Button> button = Get<Button>(path);
    if (button) button->click.Add(owner, std::bind(handler, &owner));
    return button;
  }

 private:
  template <class T>
  Ref<T> Checked(Ref<T> found, std::string_view path) {
    // `exchange` returns the old flag while clearing it, so a second missing path finds it false
    // already and isn't logged.
    if (!found && std::exchange(isWhole, false))
      LogMgr::LogError(LogEnum::Default, "{} - {} is null", maker, path);
    return found;
  }

  Owner& owner;
  SceneObject& window;
  std::string_view maker;
  bool isWhole = true;
};
