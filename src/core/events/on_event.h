#pragma once
#include <utility>

#include "core/events/event_manager.h"
#include "engine/scene/component.h"

// Calls the handler for an event as long as the window exists, even while it is hidden. For handlers that
// depend on the window's states, use the event manager itself.
template <class Window>
void OnEvent(Window& window, eEventMainKey main, EventSubKey sub, EventManager::EventFunc handler) {
  EventManager& events = EventManager::instance();
  const int owner = EventOwner<Window>();
  events.CreateEventState(owner, 0, 0, window.Object(), [] { return true; });
  events.CreateEventObject(main, sub, window.Object()).SetEventFunc(owner, 0, std::move(handler));
}
