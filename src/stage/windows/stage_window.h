#pragma once
#include "engine/scene/event_listener.h"
#include "hud/in_game_events.h"
#include "ui/popups/popup.h"

class Button;

// A window over a stage. It talks with the stage's runner only through in-game events: it hears when to open
// and close, and each of its buttons raises one.
class StageWindow : public Popup, public EventListener {
 protected:
  void Listen(InGameEvent event, EventManager::EventFunc handler);
  // Hides it now, at the start of a stage, and at that event.
  void HideOn(InGameEvent close);
  // The path may start at any object below this one.
  Ref<Button> BindButton(std::string_view path, InGameEvent raised) const;
  // Skipped where the layout has no such label.
  void SetLabel(std::string_view path, std::string_view text) const;
  void Show() const { Object().SetActive(true); }
  void Hide() const { Object().SetActive(false); }

  // None for a value of another type.
  template <class T>
  static std::optional<T> PayloadOf(const EventParam& event) {
    if (event.param.FitFor<T>() != Value::Fit::Exact) return {};
    return event.param.As<T>();
  }
};
