#pragma once
#include "engine/scene/event_listener.h"
#include "hud/in_game_events.h"
#include "ui/popups/popup.h"

class Button;

// A window over a stage. It communicates with the InGameManager only by in-game events: they open and close
// the window, and each of its buttons sends one.
class StageWindow : public Popup, public EventListener {
 protected:
  void Listen(InGameEvent event, EventManager::EventFunc handler);
  // Hides the window now, at the start of a stage, and when that event is sent.
  void HideOn(InGameEvent close);
  // The path may start at any object below this one.
  Ref<Button> BindButton(std::string_view path, InGameEvent raised) const;
  // Does nothing if the layout has no such label.
  void SetLabel(std::string_view path, std::string_view text) const;
  void Show() const { Object().SetActive(true); }
  void Hide() const { Object().SetActive(false); }

  // Returns `nullopt` if the value has another type.
  template <class T>
  static std::optional<T> PayloadOf(const EventParam& event) {
    if (event.param.FitFor<T>() != Value::Fit::Exact) return {};
    return event.param.As<T>();
  }
};
