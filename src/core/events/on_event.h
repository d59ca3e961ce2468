#pragma once
#include <utility>

#include "core/events/event_manager.h"
#include "engine/scene/component.h"

// Hears an event for as long as the window lives, also while it is hidden. What only some states of a window
// hear is registered with the event manager itself.
template <class Window>
void OnEvent(Window& window, eEventMainKey main, EventSubKey sub, EventManager::EventFunc handler) {
  EventManager& events = EventManager::instance();
  const int owner = EventOwner<Window>();
  events.CreateEventState(owner, 0, 0, window.Object(), [] { return true; });
  events.CreateEventObject(main, sub, window.Object()).SetEventFunc(owner, 0, std::move(handler));
}
