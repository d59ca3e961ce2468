#pragma once
#include "core/events/event_manager.h"

enum class CommonEvent : std::int32_t;

// Events for the common windows, under the main key EMK_COMMON_UI.

// Posts an event. Its handlers run in the next frame.
void PostCommonEvent(CommonEvent event, Value param = {});
// Posts an event, and returns its payload to be filled.
template <class Param>
Param& CommonPayload(CommonEvent event, Value content = {}) {
  auto& param = EventManager::instance().CreateEventRegister<Param>(eEventMainKey::EMK_COMMON_UI, event);
  param = Param(); // payloads are reused
  param.param = std::move(content);
  return param;
}
// Calls the handler as long as both the listener and the common root exist, even while they are hidden.
void OnCommonEvent(Component& listener, CommonEvent event, EventManager::EventFunc handler);
// Removes the handler of this listener only.
void ForgetCommonEvent(Component& listener, CommonEvent event);
